// Smooth drawing: a day's curve on crisp grid lines, and a gauge of the market's mood, which is saved as a file of each
// kind, read back, and shown beneath.
#include "Page.h"
#include "text/PrivateFile.h"

#include "gdiplus.h"
#include "olectl.h"

#include <array>
#include <cmath>

using namespace Gdiplus;

namespace {

const Color kBack(16, 20, 28), kPanel(24, 30, 41), kGrid(44, 53, 69), kText(214, 222, 235), kDim(128, 141, 162),
    kUp(240, 80, 80), kDown(46, 189, 133), kLine(86, 156, 255), kGold(245, 190, 80);

constexpr int kMargin = 16, kGap = 12, kHead = 40, kMinutes = 240;
constexpr SIZE kGauge {300, 180};

Color withAlpha(const Color& c, BYTE alpha) { return {alpha, c.GetRed(), c.GetGreen(), c.GetBlue()}; }

// A day of an index, minute by minute.
REAL indexAt(int minute)
{
    const double t = minute / double(kMinutes);
    return REAL(3052 + 26 * std::sin(t * 5.2) + 9 * std::sin(t * 17) + 4 * std::sin(t * 61) + 2 * std::sin(t * 140)
                + 14 * t);
}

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

std::u16string wide(const CString& text)
{
    std::u16string result(text.GetLength(), 0);
    result.resize(::MultiByteToWideChar(CP_ACP, 0, text, text.GetLength(), result.data(), int(result.size())));
    return result;
}

std::u16string number(const char* format, double value)
{
    CString text;
    text.Format(format, value);
    return wide(text);
}

// --- the day's curve ---
void drawCurve(Graphics& graphics, const RectF& panel)
{
    constexpr REAL kLow = 3020, kHigh = 3100, kStep = 20, kRight = 64, kBottom = 26;
    const RectF plot(panel.X + 16, panel.Y + kHead, panel.Width - 16 - kRight, panel.Height - kHead - kBottom);
    const auto across = [&](int minute) { return plot.X + plot.Width * minute / kMinutes; };
    const auto down = [&](REAL value) { return plot.Y + plot.Height * (kHigh - value) / (kHigh - kLow); };

    const Pen grid(kGrid);
    for (REAL value = kLow; value <= kHigh; value += kStep) {
        const REAL y = std::round(down(value));
        graphics.DrawLine(&grid, plot.X, y, plot.X + plot.Width, y);
        write(graphics, number("%.0f", value).c_str(), {plot.X + plot.Width + 8, y - 8, kRight, 16}, kDim, 9,
              StringAlignmentNear, u"Arial");
    }
    const WCHAR* const hours[] = {u"09:30", u"10:30", u"11:30/13:00", u"14:00", u"15:00"};
    for (int i = 0; i < 5; ++i) {
        const REAL x = std::round(across(i * kMinutes / 4));
        graphics.DrawLine(&grid, x, plot.Y, x, plot.Y + plot.Height);
        const REAL left = std::clamp(x - 40, plot.X, plot.X + plot.Width - 80); // the outer ones stay within
        write(graphics, hours[i], {left, plot.Y + plot.Height + 5, 80, 16}, kDim, 9,
              left > x - 40   ? StringAlignmentNear
              : left < x - 40 ? StringAlignmentFar
                              : StringAlignmentCenter,
              u"Arial");
    }

    GraphicsPath curve, area;
    area.AddLine(plot.X, plot.Y + plot.Height, across(0), down(indexAt(0)));
    for (int minute = 1; minute <= kMinutes; ++minute) {
        const PointF from(across(minute - 1), down(indexAt(minute - 1))), to(across(minute), down(indexAt(minute)));
        curve.AddLine(from, to);
        area.AddLine(from, to);
    }
    area.AddLine(across(kMinutes), plot.Y + plot.Height, plot.X, plot.Y + plot.Height);
    const LinearGradientBrush glow(plot, withAlpha(kLine, 130), withAlpha(kLine, 0), LinearGradientModeVertical);
    graphics.FillPath(&glow, &area);
    const Pen line(kLine, 1.6f);
    graphics.DrawPath(&line, &curve);

    const REAL last = indexAt(kMinutes);
    const SolidBrush badge(kLine), dot(Color(255, 255, 255));
    graphics.FillPie(&badge, {across(kMinutes) - 5, down(last) - 5, 10, 10}, 0, 360);
    graphics.FillPie(&dot, {across(kMinutes) - 2, down(last) - 2, 4, 4}, 0, 360);
    fillRounded(graphics, {plot.X + plot.Width + 6, down(last) - 10, 54, 20}, 4, badge);
    write(graphics, number("%.2f", last).c_str(), {plot.X + plot.Width + 6, down(last) - 10, 54, 20},
          Color(255, 255, 255), 9, StringAlignmentCenter, u"Arial");
}

// --- the market's mood, on a clear ground ---
void drawGauge(Graphics& graphics)
{
    constexpr REAL kRadius = 130, kRim = 26, kFromAngle = 180, kPart = 36, kMood = 0.68f;
    const PointF middle(kGauge.cx / 2, kGauge.cy - 32);
    const RectF whole(middle.X - kRadius, middle.Y - kRadius, 2 * kRadius, 2 * kRadius);
    const Color parts[] = {kDown, Color(120, 200, 130), kGold, Color(245, 140, 80), kUp};
    for (int i = 0; i < 5; ++i) {
        GraphicsPath ring;
        ring.AddArc(whole, kFromAngle + i * kPart + 1, kPart - 2);
        ring.AddArc({whole.X + kRim, whole.Y + kRim, whole.Width - 2 * kRim, whole.Height - 2 * kRim},
                    kFromAngle + (i + 1) * kPart - 1, 2 - kPart);
        const LinearGradientBrush brush({0, whole.Y}, {0, middle.Y}, parts[i], withAlpha(parts[i], 170));
        graphics.FillPath(&brush, &ring);
    }
    const double angle = M_PI * (1 + kMood);
    const PointF tip(middle.X + REAL(std::cos(angle)) * 112, middle.Y + REAL(std::sin(angle)) * 112),
        aside(REAL(-std::sin(angle)) * 5, REAL(std::cos(angle)) * 5);
    const PointF needle[] = {{middle.X + aside.X, middle.Y + aside.Y}, tip, {middle.X - aside.X, middle.Y - aside.Y}};
    const SolidBrush light(Color(120, 134, 158));
    graphics.FillPolygon(&light, needle, 3);
    graphics.FillPie(&light, {middle.X - 9, middle.Y - 9, 18, 18}, 0, 360);
    write(graphics, u"市场情绪 68 偏热", {0, middle.Y + 10, REAL(kGauge.cx), 22}, Color(214, 140, 40), 12,
          StringAlignmentCenter);
}

// --- one file of each kind ---
struct PictureFile
{
    const char* extension;
    const WCHAR *mimeType, *caption;
};
constexpr PictureFile kFiles[] = {{"png", u"image/png", u"PNG  边缘半透明"},
                                  {"gif", u"image/gif", u"GIF  256 色, 整像素透明"},
                                  {"jpg", u"image/jpeg", u"JPEG  白底, 有损压缩"},
                                  {"bmp", u"image/bmp", u"BMP  白底, 不压缩"}};

CLSID encoderOf(const WCHAR* mimeType)
{
    UINT count = 0, bytes = 0;
    GetImageEncodersSize(&count, &bytes);
    std::vector<ImageCodecInfo> encoders(count);
    GetImageEncoders(count, bytes, encoders.data());
    for (const ImageCodecInfo& encoder : encoders)
        if (!std::u16string_view(encoder.MimeType).compare(mimeType))
            return encoder.Clsid;
    return {};
}

struct Loaded
{
    IPicture* picture = nullptr;
    int kilobytes = 0;

    Loaded() = default;
    Loaded(const Loaded&) = delete;
    ~Loaded()
    {
        if (picture)
            picture->Release();
    }

    void Read(const char* name)
    {
        CFile file;
        if (!file.Open(name, CFile::modeRead))
            return;
        const UINT size = UINT(file.GetLength());
        const HGLOBAL memory = ::GlobalAlloc(GMEM_MOVEABLE, size);
        file.Read(::GlobalLock(memory), size);
        ::GlobalUnlock(memory);
        IStream* stream = nullptr;
        if (::CreateStreamOnHGlobal(memory, TRUE, &stream) != S_OK)
            return;
        ::OleLoadPicture(stream, LONG(size), FALSE, IID_IPicture, reinterpret_cast<void**>(&picture));
        stream->Release();
        kilobytes = int(size + 1023) / 1024;
    }

    void Show(CDC& dc, const CRect& at) const
    {
        OLE_XSIZE_HIMETRIC width = 0;
        OLE_YSIZE_HIMETRIC height = 0;
        if (!picture)
            return;
        picture->get_Width(&width);
        picture->get_Height(&height);
        picture->Render(dc, at.left, at.top, at.Width(), at.Height(), 0, height, width, -height, nullptr);
    }
};

class Pictures : public CWnd
{
public:
    BOOL Create(CWnd* parent)
    {
        SaveAndLoad();
        return CWnd::Create(nullptr, "", WS_CHILD, CRect(), parent, 0);
    }

private:
    void SaveAndLoad()
    {
        Bitmap gauge(kGauge.cx, kGauge.cy);
        Graphics graphics(&gauge);
        graphics.SetSmoothingMode(SmoothingModeHighQuality);
        drawGauge(graphics);
        for (size_t i = 0; i < std::size(kFiles); ++i) {
            const PrivateFile file(CString("mood.") + kFiles[i].extension);
            const CString name = file.Path();
            const CLSID encoder = encoderOf(kFiles[i].mimeType);
            if (gauge.Save(wide(name).c_str(), &encoder) == Ok)
                m_loaded[i].Read(name);
        }
    }

    void OnPaint()
    {
        CPaintDC dc(this);
        CRect client;
        GetClientRect(client);
        Bitmap picture(client.Width(), client.Height());
        Graphics graphics(&picture);
        graphics.SetSmoothingMode(SmoothingModeHighQuality);
        const SolidBrush back(kBack), panel(kPanel);
        graphics.FillRectangle(&back, 0, 0, REAL(client.Width()), REAL(client.Height()));

        const REAL width = REAL(client.Width() - 2 * kMargin), tile = (width - 3 * kGap) / 4,
                   scale = std::clamp(tile / (kGauge.cx + 12), 0.1f, 1.0f), tiles = kGauge.cy * scale + kHead + 16,
                   top = REAL(client.Height()) - kMargin - tiles;
        const RectF upper(kMargin, kMargin, width, std::max(top - kMargin - kGap, 120.0f));
        fillRounded(graphics, upper, 8, panel);
        write(graphics, u"上证指数  分时", {upper.X + 16, upper.Y, 200, kHead}, kText, 12);
        drawCurve(graphics, upper);

        const CSize gauge(int(kGauge.cx * scale), int(kGauge.cy * scale));
        for (int i = 0; i < 4; ++i) {
            const RectF r(kMargin + i * (tile + kGap), upper.Y + upper.Height + kGap, tile, tiles);
            const LinearGradientBrush ground({r.X, r.Y}, {r.X + r.Width, r.Y + r.Height}, Color(34, 44, 66), kPanel);
            fillRounded(graphics, r, 8, ground);
            write(graphics, kFiles[i].caption, {r.X + 14, r.Y, r.Width - 28, kHead}, kText);
            if (r.Width > 220) // room for both
                write(graphics, number("%.0f KB", m_loaded[i].kilobytes).c_str(), {r.X + 14, r.Y, r.Width - 28, kHead},
                      kDim, 9, StringAlignmentFar, u"Arial");
            m_places[i] = CRect(CPoint(int(r.X + (r.Width - gauge.cx) / 2), int(r.Y) + kHead), gauge);
        }
        Graphics(dc).DrawImage(&picture, 0, 0, client.Width(), client.Height());
        for (int i = 0; i < 4; ++i)
            m_loaded[i].Show(dc, m_places[i]);
    }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT, int, int) { Invalidate(FALSE); } // all of it has another place
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    std::array<Loaded, 4> m_loaded;
    CRect m_places[4];
};

BEGIN_MESSAGE_MAP(Pictures, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SIZE()
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    const auto page = new Pictures;
    return page->Create(parent) ? page : nullptr;
}
const Page page("Pictures", "大盘分时", create);
}
