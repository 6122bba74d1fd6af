// Smooth drawing: a day's curve on crisp grid lines, and a gauge of the market's mood, which is saved as a file of each
// kind, read back, and shown beneath. Each card can be chosen and copied, as a picture or as text.
#include "Page.h"
#include "desk/Exchange.h"
#include "controls/pictures/SystemPicture.h"
#include "drawing/ClipboardPicture.h"
#include "text/ClipboardText.h"
#include "text/PrivateFile.h"

#include "gdiplus.h"

#include <array>
#include <cmath>

using namespace Gdiplus;

namespace {

// Colours carry over into all the drawing below: kUp is red and kDown green, and the gauge runs
// from kDown at its left to kUp at its right.
const Color kBack(16, 20, 28), kPanel(24, 30, 41), kGrid(44, 53, 69), kText(214, 222, 235), kDim(128, 141, 162),
    kUp(240, 80, 80), kDown(46, 189, 133), kLine(86, 156, 255), kGold(245, 190, 80);

constexpr int kMargin = 16, kGap = 12, kHead = 40, kMinutes = Exchange::kMinutes;
// In pixels, and also the proportion 5:3 that CardRect and GaugeRect keep when they shrink the
// picture to a card.
constexpr SIZE kGauge {300, 180};

Color withAlpha(const Color& c, BYTE alpha) { return {alpha, c.GetRed(), c.GetGreen(), c.GetBlue()}; }

// Rounds outwards, so that the whole-pixel rectangle covers the card's partly touched edge pixels
// too: X 10.4 with width 20.2 gives left 10 and right 31. Hit testing, invalidating and copying
// all take their rectangle from here.
CRect around(const RectF& r)
{
    return {int(std::floor(r.X)), int(std::floor(r.Y)), int(std::ceil(r.X + r.Width)), int(std::ceil(r.Y + r.Height))};
}

// Lays four quarter circles clockwise from the top left; GDI+ joins one arc to the next with a
// straight line, which gives three of the sides. The left side stays open. Filling closes it by
// itself, but an outline needs CloseFigure first.
void addRounded(GraphicsPath& path, const RectF& r, REAL radius)
{
    const REAL d = 2 * radius, right = r.X + r.Width, bottom = r.Y + r.Height;
    path.AddArc({r.X, r.Y, d, d}, 180, 90);
    path.AddArc({right - d, r.Y, d, d}, 270, 90);
    path.AddArc({right - d, bottom - d, d, d}, 0, 90);
    path.AddArc({r.X, bottom - d, d, d}, 90, 90);
}

void fillRounded(Graphics& graphics, const RectF& r, REAL radius, const Brush& brush)
{
    GraphicsPath path;
    addRounded(path, r, radius);
    graphics.FillPath(&brush, &path);
}

// Puts one line of text in the middle of the rectangle's height, without wrapping. The size is in
// points, since Font takes that unit when none is given, while the rectangle is in pixels. The
// text must end in a null, as its length is passed as -1.
void write(Graphics& graphics, const WCHAR* text, const RectF& r, const Color& colour, REAL points = 9,
           StringAlignment across = StringAlignmentNear, const WCHAR* face = u"宋体", int style = FontStyleRegular)
{
    StringFormat format(StringFormatFlagsNoWrap);
    format.SetAlignment(across);
    format.SetLineAlignment(StringAlignmentCenter);
    const Font font(face, points, style);
    const SolidBrush brush(colour);
    graphics.DrawString(text, -1, &font, r, &format, &brush);
}

// A character of the ANSI code page takes at least as many bytes as it gives UTF-16 units, so the
// byte count is room enough; the string is then cut to the count that was really written. Empty
// text gives an empty string.
std::u16string wide(const CString& text)
{
    std::u16string result(text.GetLength(), 0);
    result.resize(::MultiByteToWideChar(CP_ACP, 0, text, text.GetLength(), result.data(), int(result.size())));
    return result;
}

// The format must hold exactly one conversion, and that for a double, such as "%.2f".
std::u16string number(const char* format, double value)
{
    CString text;
    text.Format(format, value);
    return wide(text);
}

// --- the day's curve ---
void drawCurve(Graphics& graphics, const RectF& panel, const Security& index, const std::vector<Minute>& minutes)
{
    constexpr REAL kRight = 64, kBottom = 26;
    // The step is a multiple of 5, and low and high move outwards to multiples of the step. With a
    // day between 3050 and 3120, 70 / 25 rounds up to 3, so the step is 15 and the grid runs from
    // 3045 to 3120 in six lines.
    const REAL step = REAL(std::ceil((index.high - index.low) / 25) * 5), // for about five lines
        low = REAL(std::floor(index.low / step)) * step, high = REAL(std::ceil(index.high / step)) * step;
    // Keeps kRight free beside the plot for the values and the price label, and kBottom beneath it
    // for the hours.
    const RectF plot(panel.X + 16, panel.Y + kHead, panel.Width - 16 - kRight, panel.Height - kHead - kBottom);
    const auto across = [&](int minute) { return plot.X + plot.Width * minute / kMinutes; };
    // Window coordinates grow downwards, so high lands on the plot's top and low on its bottom.
    const auto down = [&](REAL value) { return plot.Y + plot.Height * (high - value) / (high - low); };

    const Pen grid(kGrid);
    for (REAL value = low; value <= high; value += step) {
        // A thin line between two pixels would be smeared over both by the smoothing; on a whole
        // number it stays sharp.
        const REAL y = std::round(down(value));
        graphics.DrawLine(&grid, plot.X, y, plot.X + plot.Width, y);
        write(graphics, number("%.0f", value).c_str(), {plot.X + plot.Width + 8, y - 8, kRight, 16}, kDim, 9,
              StringAlignmentNear, u"Arial");
    }
    const WCHAR* const hours[] = {u"09:30", u"10:30", u"11:30/13:00", u"14:00", u"15:00"};
    for (int i = 0; i < 5; ++i) {
        // The axis counts minutes of trading, not of the clock, so the noon break takes no width
        // and 11:30 and 13:00 share the middle line.
        const REAL x = std::round(across(i * kMinutes / 4));
        graphics.DrawLine(&grid, x, plot.Y, x, plot.Y + plot.Height);
        // A label is 80 wide and centred on its line unless that would cross the plot's edge.
        // Where the clamp has moved it, the alignment below changes as well: the first text then
        // starts at its line and the last one ends at its line.
        const REAL left = std::clamp(x - 40, plot.X, plot.X + plot.Width - 80); // the outer ones stay within
        write(graphics, hours[i], {left, plot.Y + plot.Height + 5, 80, 16}, kDim, 9,
              left > x - 40   ? StringAlignmentNear
              : left < x - 40 ? StringAlignmentFar
                              : StringAlignmentCenter,
              u"Arial");
    }

    // The same points go into two paths: curve is just the line to be stroked, while area also
    // runs down to the plot's bottom at both ends, so that it can be filled.
    GraphicsPath curve, area;
    PointF from(plot.X, down(REAL(index.open)));
    area.AddLine(plot.X, plot.Y + plot.Height, from.X, from.Y);
    for (size_t minute = 0; minute < minutes.size(); ++minute) {
        // The opening price stands at minute 0, so the price of a minute is drawn at that minute's
        // end. The last minute of the day, with index kMinutes - 1, thus reaches the right edge
        // exactly.
        const PointF to(across(int(minute) + 1), down(REAL(minutes[minute].price)));
        curve.AddLine(from, to);
        area.AddLine(from, to);
        from = to;
    }
    area.AddLine(from.X, plot.Y + plot.Height, plot.X, plot.Y + plot.Height);
    // The gradient spans the plot and not the curve, so the glow is as strong at a given height
    // whatever the day's shape, and fades out at the bottom.
    const LinearGradientBrush glow(plot, withAlpha(kLine, 130), withAlpha(kLine, 0), LinearGradientModeVertical);
    graphics.FillPath(&glow, &area);
    const Pen line(kLine, 1.6f);
    graphics.DrawPath(&line, &curve);

    const SolidBrush badge(kLine), dot(Color(255, 255, 255));
    // After the loop, from is the curve's last point, or the opening point while there are no
    // minutes yet. The label to the right takes its height from there too.
    graphics.FillPie(&badge, {from.X - 5, from.Y - 5, 10, 10}, 0, 360);
    graphics.FillPie(&dot, {from.X - 2, from.Y - 2, 4, 4}, 0, 360);
    fillRounded(graphics, {plot.X + plot.Width + 6, from.Y - 10, 54, 20}, 4, badge);
    write(graphics, number("%.2f", index.price).c_str(), {plot.X + plot.Width + 6, from.Y - 10, 54, 20},
          Color(255, 255, 255), 9, StringAlignmentCenter, u"Arial");
}

// --- the market's mood, on a clear ground ---
void drawGauge(Graphics& graphics)
{
    // Angles are in degrees, clockwise from the right as GDI+ counts them: five parts of 36 from
    // 180 fill the upper half circle. The ground is never filled, so what lies outside the shapes
    // stays transparent in the bitmap.
    constexpr REAL kRadius = 130, kRim = 26, kFromAngle = 180, kPart = 36, kMood = 0.68f;
    const PointF middle(kGauge.cx / 2, kGauge.cy - 32);
    const RectF whole(middle.X - kRadius, middle.Y - kRadius, 2 * kRadius, 2 * kRadius);
    const Color parts[] = {kDown, Color(120, 200, 130), kGold, Color(245, 140, 80), kUp};
    // A part is the outer arc forwards and the inner arc backwards, which the path joins into a
    // piece of a ring. One degree is left out at either end as a gap: part 0 runs outside from 181
    // to 215, then inside from 215 back to 181.
    for (int i = 0; i < 5; ++i) {
        GraphicsPath ring;
        ring.AddArc(whole, kFromAngle + i * kPart + 1, kPart - 2);
        ring.AddArc({whole.X + kRim, whole.Y + kRim, whole.Width - 2 * kRim, whole.Height - 2 * kRim},
                    kFromAngle + (i + 1) * kPart - 1, 2 - kPart);
        const LinearGradientBrush brush({0, whole.Y}, {0, middle.Y}, parts[i], withAlpha(parts[i], 170));
        graphics.FillPath(&brush, &ring);
    }
    // Mood 0 points left, 0.5 straight up and 1 right. 0.68 gives 1.68 pi, or 302.4 degrees, which
    // lies in the fourth part, from 288 to 324.
    const double angle = M_PI * (1 + kMood);
    // The offset aside is at right angles to the needle and 5 long, so the needle is a triangle 10
    // wide at the middle that narrows to its tip. The disc drawn after it covers the blunt end.
    const PointF tip(middle.X + REAL(std::cos(angle)) * 112, middle.Y + REAL(std::sin(angle)) * 112),
        aside(REAL(-std::sin(angle)) * 5, REAL(std::cos(angle)) * 5);
    const PointF needle[] = {{middle.X + aside.X, middle.Y + aside.Y}, tip, {middle.X - aside.X, middle.Y - aside.Y}};
    const SolidBrush light(Color(120, 134, 158));
    graphics.FillPolygon(&light, needle, 3);
    graphics.FillPie(&light, {middle.X - 9, middle.Y - 9, 18, 18}, 0, 360);
    // The number in this text is written out and not taken from kMood. When the mood changes,
    // kMood, this text and the one in CopyText must change together.
    write(graphics, u"市场情绪 68 偏热", {0, middle.Y + 10, REAL(kGauge.cx), 22}, Color(214, 140, 40), 12,
          StringAlignmentCenter);
}

// --- one file of each kind ---
struct PictureFile
{
    const char* extension;
    const WCHAR *mimeType, *name, *remark;
};
constexpr PictureFile kFiles[] = {{"png", u"image/png", u"PNG", u"边缘半透明"},
                                  {"gif", u"image/gif", u"GIF", u"256 色，整像素透明"},
                                  {"jpg", u"image/jpeg", u"JPEG", u"白底，有损压缩"},
                                  {"bmp", u"image/bmp", u"BMP", u"白底，不压缩"}};
// Card n shows kFiles[n - 1] and m_loaded[n - 1], a shift by one that the drawing below relies on.
constexpr int kIndex = 0, kCards = 1 + std::size(kFiles); // the index above, then a card for each file

CLSID encoderOf(const WCHAR* mimeType)
{
    UINT count = 0, bytes = 0;
    GetImageEncodersSize(&count, &bytes);
    std::vector<ImageCodecInfo> encoders(count);
    GetImageEncoders(count, bytes, encoders.data());
    for (const ImageCodecInfo& encoder : encoders)
        if (!std::u16string_view(encoder.MimeType).compare(mimeType))
            return encoder.Clsid;
    // Without a match the result is a zeroed CLSID. The constructor doesn't look for that; it goes
    // by what Save returns.
    return {};
}

// One file as it was read back. Until that has succeeded, kilobytes is 0 and the card still shows
// its name and remark.
struct Loaded
{
    SystemPicture picture;
    size_t kilobytes = 0;
};

class Pictures : public PageWindow
{
public:
    // Draws the gauge once, then writes the same bitmap in the four formats, so the cards differ
    // just by what a format does to it. A format that can't be saved or opened is passed over and
    // leaves its entry in m_loaded as it was; Draw tests for a missing picture.
    Pictures() // saves them, and loads them
    {
        Bitmap gauge(kGauge.cx, kGauge.cy);
        Graphics graphics(&gauge);
        graphics.SetSmoothingMode(SmoothingModeHighQuality);
        drawGauge(graphics);
        for (size_t i = 0; i < std::size(kFiles); ++i) {
            const PrivateFile file(CString("mood.") + kFiles[i].extension);
            const CString name = file.Path();
            const CLSID encoder = encoderOf(kFiles[i].mimeType);
            CFile saved;
            // The order matters: the file is opened for reading after Save has written it, and not
            // at all if Save failed.
            if (gauge.Save(wide(name).c_str(), &encoder) != Ok || !saved.Open(name, CFile::modeRead))
                continue;
            const std::vector<BYTE> bytes = ReadBytes(saved);
            // Rounds up to whole kilobytes: 1024 bytes give 1 and 1025 give 2, so a small file
            // never shows as 0.
            m_loaded[i] = {ReadPicture(bytes), (bytes.size() + 1023) / 1024};
        }
    }

private:
    // The single source of the layout, for painting, hit testing and copying alike. In a client
    // area of 620 by 400 a tile is (588 - 36) / 4 = 138 wide, its gauge 126 by 75.6 and the card
    // 131.6 high. The row of cards then begins at 252.4 and the index card gets 224.4. In a low
    // window the index card keeps 120 and the row runs out below the edge instead.
    RectF CardRect(int card) const
    {
        CRect client;
        GetClientRect(client);
        const REAL width = REAL(client.Width() - 2 * kMargin), tile = (width - 3 * kGap) / 4,
                   gauge = std::clamp<REAL>(tile - 12, 1, kGauge.cx) * kGauge.cy / kGauge.cx,
                   height = kHead + gauge + 16,
                   top = std::max<REAL>(client.Height() - kMargin - height, kMargin + 120 + kGap);
        if (card == kIndex)
            return {kMargin, kMargin, width, top - kGap - kMargin};
        return {kMargin + (card - 1) * (tile + kGap), top, tile, height};
    }
    // Centres the gauge under the card's two lines of text, at its own size at most, with 6 pixels
    // or more free at either side. The height follows from the width: 126 gives 126 * 180 / 300 =
    // 75.
    CRect GaugeRect(int card) const
    {
        const RectF r = CardRect(card);
        const int width = std::clamp<int>(int(r.Width) - 12, 1, kGauge.cx);
        return {CPoint(int(r.X + (r.Width - width) / 2), int(r.Y) + kHead),
                CSize(width, width * kGauge.cy / kGauge.cx)};
    }

    // --- painting ---
    void Draw(CDC& dc)
    {
        CRect client;
        GetClientRect(client);
        // The page is composed in memory and copied over in one go, so half-painted states don't
        // show. That is also why OnEraseBkgnd can leave the background alone.
        Bitmap picture(client.Width(), client.Height());
        Graphics graphics(&picture);
        graphics.SetSmoothingMode(SmoothingModeHighQuality);
        const SolidBrush back(kBack), panel(kPanel);
        graphics.FillRectangle(&back, 0, 0, REAL(client.Width()), REAL(client.Height()));

        const RectF index = CardRect(kIndex);
        fillRounded(graphics, index, 8, panel);
        write(graphics, u"上证指数  分时", {index.X + 16, index.Y, 200, kHead}, kText, 12);
        drawCurve(graphics, index, (*m_exchange)[m_index], m_exchange->Today(m_index).minutes);
        for (int card = 1; card < kCards; ++card) {
            const RectF r = CardRect(card);
            const LinearGradientBrush ground({r.X, r.Y}, {r.X + r.Width, r.Y + r.Height}, Color(34, 44, 66), kPanel);
            fillRounded(graphics, r, 8, ground);
            const RectF name(r.X + 12, r.Y + 4, r.Width - 24, 16), remark(name.X, name.Y + 16, name.Width, 16);
            write(graphics, kFiles[card - 1].name, name, kText);
            // Shares the rectangle of the name: the name stands at its left end and the size at
            // its right.
            write(graphics, number("%.0f KB", double(m_loaded[card - 1].kilobytes)).c_str(), name, kDim, 9,
                  StringAlignmentFar, u"Arial");
            write(graphics, kFiles[card - 1].remark, remark, kDim);
        }
        // Width and height are given, as GDI+ would otherwise scale the bitmap by its resolution
        // against that of the target. The Graphics is a temporary and gone by the end of the
        // statement, before the file pictures are drawn straight on dc over the copied page.
        Graphics(dc).DrawImage(&picture, 0, 0, client.Width(), client.Height());
        for (int card = 1; card < kCards; ++card)
            if (const SystemPicture& picture = m_loaded[card - 1].picture)
                DrawWhole(*picture, dc, GaugeRect(card));
    }
    // Adds the frame around the chosen card, and only while the window has the focus. It is drawn
    // here and not in Draw because CopyPicture uses Draw as well, and a copied card should not
    // carry the frame.
    void OnPaint()
    {
        CPaintDC dc(this);
        Draw(dc);
        if (GetFocus() != this)
            return;
        Graphics graphics(dc);
        graphics.SetSmoothingMode(SmoothingModeHighQuality);
        GraphicsPath frame;
        addRounded(frame, CardRect(m_chosen), 8);
        // Without this the outline would lack its left side, which addRounded leaves open.
        frame.CloseFigure();
        const Pen pen(kLine, 1.6f);
        graphics.DrawPath(&pen, &frame);
    }

    // --- copying ---
    void CopyPicture()
    {
        const CRect card = around(CardRect(m_chosen));
        CClientDC screen(this);
        CDC dc;
        CBitmap picture;
        // The bitmap must be made to match the screen: a new memory context holds a monochrome
        // bitmap of one pixel, and one made to match that would be black and white.
        if (!dc.CreateCompatibleDC(&screen) || !picture.CreateCompatibleBitmap(&screen, card.Width(), card.Height()))
            return;
        CBitmap* const before = dc.SelectObject(&picture);
        // Draw paints the whole page in window coordinates. The shifted origin puts the card's
        // corner at 0, 0 of the bitmap, and what lies outside the bitmap is cut off.
        dc.SetViewportOrg(-card.left, -card.top);
        Draw(dc);
        // A bitmap has to be out of the context before it is handed on. Detach then keeps the
        // destructor of picture from deleting what has been given away.
        dc.SelectObject(before);
        PutOnClipboard(m_hWnd, static_cast<HBITMAP>(picture.Detach()));
    }
    void CopyText()
    {
        // Tabs part the columns and line ends the rows, so a spreadsheet takes the text as cells.
        CString text = "市场情绪\t68\t偏热";
        if (m_chosen == kIndex) {
            text = "时间\t上证指数";
            // Counts minutes in spite of its name: the first row asks TimeOf for 60, the next for
            // 120. Being raised before use, it labels a price with its minute's end, as the curve
            // does.
            int second = 0;
            for (const Minute& minute : m_exchange->Today(m_index).minutes)
                text += "\r\n" + TimeOf(60 * ++second).Left(5) + Text("\t%.2f", minute.price);
        }
        PutOnClipboard(m_hWnd, LPCSTR(text));
    }
    void OnContextMenu(CWnd*, CPoint at)
    {
        // Windows sends -1, -1 when the menu was called from the keyboard. It then opens over the
        // chosen card's middle, turned into screen coordinates as TrackPopupMenu wants them.
        if (at == CPoint(-1, -1)) { // the menu key
            at = around(CardRect(m_chosen)).CenterPoint();
            ClientToScreen(&at);
        } else {
            // at stays in screen coordinates for the menu, and a copy is converted for the hit
            // test. The card under the pointer is chosen first, so that the menu's words and the
            // copy concern that one.
            CPoint inside(at);
            ScreenToClient(&inside);
            ChooseAt(inside);
        }
        CMenu menu;
        menu.CreatePopupMenu();
        menu.AppendMenu(0, 1, "复制图片(&C)\tCtrl+C");
        menu.AppendMenu(0, 2, m_chosen == kIndex ? "复制数据(&D)" : "复制文字(&D)");
        // TPM_RETURNCMD makes the call return the number of the item instead of posting a command;
        // 0, when the menu is dismissed, matches no case.
        switch (::TrackPopupMenu(menu, TPM_RETURNCMD, at.x, at.y, 0, m_hWnd, nullptr)) {
        case 1: return CopyPicture();
        case 2: return CopyText();
        }
    }

    // --- choosing a card ---
    void Choose(int card)
    {
        m_chosen = card;
        Invalidate(FALSE);
    }
    void ChooseAt(CPoint point)
    {
        // Takes the focus even when the point lies between the cards, which leaves the choice as
        // it was. Without the focus neither the frame nor the keys would work.
        SetFocus();
        for (int card = 0; card < kCards; ++card)
            if (around(CardRect(card)).PtInRect(point))
                return Choose(card);
    }
    void OnLButtonDown(UINT, CPoint point) { ChooseAt(point); }
    void OnKeyDown(UINT key, UINT, UINT)
    {
        // Going back is done by adding kCards - 1 before the remainder, which never goes below
        // zero: with five cards, card 0 goes to (0 + 4) % 5 = 4. Tab goes round in the same way.
        const bool back = key == VK_LEFT || key == VK_UP || (key == VK_TAB && GetKeyState(VK_SHIFT) < 0);
        if (key == 'C' && GetKeyState(VK_CONTROL) < 0)
            CopyPicture();
        else if (back || key == VK_RIGHT || key == VK_DOWN || key == VK_TAB)
            Choose((m_chosen + (back ? kCards - 1 : 1)) % kCards);
        else
            Default();
    }

    // TRUE says that the background is done with; Draw covers the whole client area anyway, and
    // erasing first would flicker.
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT, int, int) { Invalidate(FALSE); } // all of it has another place
    void OnSetFocus(CWnd*) { Invalidate(FALSE); }
    void OnKillFocus(CWnd*) { Invalidate(FALSE); }
    DECLARE_MESSAGE_MAP()

    void Show(const Feed::Traded& traded)
    {
        // The binary search needs traded in ascending order. The other cards don't depend on
        // prices, so just the index card is painted again.
        if (std::ranges::binary_search(traded, m_index))
            InvalidateRect(around(CardRect(kIndex)), FALSE);
    }

    Feed m_exchange {*this, [this](const Feed::Traded& traded) { Show(traded); }};
    const size_t m_index = Exchange::Indices().front();
    std::array<Loaded, std::size(kFiles)> m_loaded;
    int m_chosen = kIndex;
};

BEGIN_MESSAGE_MAP(Pictures, PageWindow)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_LBUTTONDOWN()
    ON_WM_CONTEXTMENU()
END_MESSAGE_MAP()

const Page page("Pictures", "大盘分时", OpenPage<Pictures>, {620, 400});
}
