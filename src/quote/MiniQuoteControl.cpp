/*
 * Draws a five-level order book at the places of a dialog template's items and turns presses on it
 * into messages to the parent or a menu. Prices() and Volumes() make the texts from m_quote:
 * SetQuote compares them before and after a change to repaint what differs, OnPaint draws them,
 * and Press takes the pressed price from them. The mouse handlers share m_hot, the id of the item
 * under the pointer or 0, which DrawFigure frames and Press acts on. OnInitDialog fetches the
 * system's gradient function and OnDestroy gives it back, so one object can be created again.
 */
#include "quote/MiniQuoteControl.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "text/Figures.h"
#include "windows/StillThere.h"
#include "windows/PointerWatch.h"
#include "windows/WindowHelpers.h"

static constexpr int kShownLevels = 5;
static constexpr COLORREF kLight = 0xFFFFFF, kShade = 0xDCDCDC, kFrame = 0xA2A2A2;
// A COLORREF has red in its lowest byte: 0x0000FF is red, 0xFF0000 blue.
static constexpr COLORREF kRise = 0x0000FF, kFall = 0x008000, kBids = 0x0000FF, kAsks = 0xFF0000, kBottom = 0x00C000;

// The placeholders of the templates. Captions run from the fifth ask to the fifth bid, then the current price.
static constexpr int kFirstCaption = 7015, kNowCaption = 7025, kLastCaption = 7028;
static constexpr int kNow = 7049, kClose = 7050, kTop = 7051, kBottomPrice = 7052;
// Ask ids count down as the level goes up: the best ask is 7033, the fifth 7029. Bids count up,
// from 7039 to 7043.
static constexpr int AskPrice(int level) { return 7034 - level; }
static constexpr int AskVolume(int level) { return 7039 - level; }
static constexpr int BidPrice(int level) { return 7038 + level; }
static constexpr int BidVolume(int level) { return 7043 + level; }

// Funds and bonds are quoted in thousandths. A larger number knows no more than its cents.
static int Decimals(float price) { return price < 10000 ? DecimalsOf(price, 2, 3) : 2; }

// Zero and negative prices count as none. PriceColour passes differences through the same margin
// to tell a rise or fall from an equal price.
static bool IsPositive(float value) { return value > 0.000001; }

MiniQuoteData::MiniQuoteData()
{
    // The mask keeps the product small, at most 32767 * 10, and the remainder leaves 0 to 999.
    const auto volume = [](int level) { return (rand() & 0x7FFF) * level % 1000; };
    for (int level = 1; level <= kLevels; ++level) {
        // m_fNow already has its default from the class here. The first bid and ask both equal it,
        // 5.69; the fifth are 5.65 and 5.73.
        m_fBuyPrice[level - 1] = m_fNow - (level - 1) * 0.01f;
        m_fSellPrice[level - 1] = m_fNow + (level - 1) * 0.01f;
        m_nBuyVolume[level - 1] = volume(level);
        m_nSellVolume[level - 1] = volume(level);
    }
}

IMPLEMENT_DYNAMIC(CMiniQuoteControl, CDialog)

BEGIN_MESSAGE_MAP(CMiniQuoteControl, CDialog)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_LBUTTONDOWN()
    ON_WM_RBUTTONDOWN()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

CMiniQuoteControl::CMiniQuoteControl(BYTE wide, CWnd* parent) : CDialog(wide ? 10003u : 10002u, parent), m_wide(wide)
{
    m_font.CreateFont(12, 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
}

CMiniQuoteControl::~CMiniQuoteControl() = default;

BOOL CMiniQuoteControl::OnInitDialog()
{
    CDialog::OnInitDialog();
    // If the library or the function can't be had, m_gradientFill stays null and FillGradient
    // draws bands instead.
    m_gradientLibrary = AfxLoadLibrary("msimg32.dll");
    if (m_gradientLibrary)
        m_gradientFill = reinterpret_cast<decltype(m_gradientFill)>(
            reinterpret_cast<void*>(GetProcAddress(m_gradientLibrary, "GradientFill")));
    m_tip.DestroyWindow(); // of an earlier window
    m_tip.Create(this, TTS_ALWAYSTIP);
    m_tip.Activate(TRUE);
    m_tip.SetTipBkColor(0xFFFFFF);
    m_tip.SetTipTextColor(0xC80000);
    m_tip.SetDelayTime(TTDT_INITIAL, 100);
    m_tip.SetDelayTime(TTDT_AUTOPOP, 5000);
    m_tip.AddTool(this, "鼠标左键单击这里可以设置对此价格进行跟盘操作");
    CRect client;
    GetClientRect(client);
    // The size at creation is kept: GetReqSize goes on giving it when the window is resized.
    m_size = client.Size();
    return TRUE;
}

void CMiniQuoteControl::OnDestroy()
{
    CDialog::OnDestroy();
    m_hot = 0;
    // The pointer leads into the library, so it goes before the library does.
    m_gradientFill = nullptr;
    if (m_gradientLibrary)
        AfxFreeLibrary(std::exchange(m_gradientLibrary, nullptr));
}

// --- what it shows ---

void CMiniQuoteControl::SetQuote(const MiniQuoteData& quote)
{
    // Both lists read m_quote, so the old ones must be taken before it is replaced. Without a
    // window the quote is just kept for the first paint.
    const std::vector<Figure> prices = Prices(), volumes = Volumes();
    m_quote = quote;
    if (!m_hWnd)
        return;
    // The lists have the same length and order for every quote, so entries can be compared by
    // index. Colour counts as well: when the close goes from 5.69 to 5.70, a price of 5.69 keeps
    // its text but turns green and is repainted.
    const auto repaint = [this](const std::vector<Figure>& before, const std::vector<Figure>& now) {
        for (size_t i = 0; i < now.size(); ++i)
            if (!(before[i] == now[i]))
                Repaint(now[i].place);
    };
    repaint(prices, Prices());
    repaint(volumes, Volumes());
}

COLORREF CMiniQuoteControl::PriceColour(float price) const
{
    if (IsPositive(price - m_quote.m_fPreClose))
        return kRise;
    return IsPositive(m_quote.m_fPreClose - price) ? kFall : GetSysColor(COLOR_WINDOWTEXT);
}

std::vector<CMiniQuoteControl::Figure> CMiniQuoteControl::Prices() const
{
    const MiniQuoteData& q = m_quote;
    std::vector<Figure> all;
    const auto add = [&](int place, float price, COLORREF colour, Align align = Align::Left) {
        CString text;
        if (!q.m_nStatus && (IsPositive(price) || (place == kClose && IsPositive(-price))))
            text.Format("%.*f", Decimals(price), price);
        // A figure without text is listed too. That keeps the indexes steady for SetQuote and gets
        // the place repainted when its text vanishes.
        all.push_back({place, text, colour, align, price});
    };
    for (int level = 1; level <= kShownLevels; ++level)
        add(BidPrice(level), q.m_fBuyPrice[level - 1], PriceColour(q.m_fBuyPrice[level - 1]));
    for (int level = 1; level <= kShownLevels; ++level)
        add(AskPrice(level), q.m_fSellPrice[level - 1], PriceColour(q.m_fSellPrice[level - 1]));
    add(kNow, q.m_fNow, PriceColour(q.m_fNow), Align::Centre);
    add(kClose, q.m_fPreClose, GetSysColor(COLOR_WINDOWTEXT), Align::Centre);
    add(kTop, q.m_fTop, kRise);
    add(kBottomPrice, q.m_fBottom, kBottom);
    return all;
}

std::vector<CMiniQuoteControl::Figure> CMiniQuoteControl::Volumes() const
{
    std::vector<Figure> all;
    const auto add = [&](int place, float price, int volume, COLORREF colour) {
        CString text;
        // The level's price decides, not the volume: a volume of 0 at a real price is shown as 0.
        if (!m_quote.m_nStatus && IsPositive(price))
            text.Format("%d", volume);
        all.push_back({place, text, colour, Align::Right});
    };
    for (int level = 1; level <= kShownLevels; ++level) {
        add(BidVolume(level), m_quote.m_fBuyPrice[level - 1], m_quote.m_nBuyVolume[level - 1], kBids);
        add(AskVolume(level), m_quote.m_fSellPrice[level - 1], m_quote.m_nSellVolume[level - 1], kAsks);
    }
    return all;
}

// --- painting ---

void CMiniQuoteControl::Repaint(int placeholder)
{
    constexpr int kOverhang = 2, kLonger = 24; // texts are a little higher than their places, and long ones run on
    CRect place = Place(placeholder);
    place.InflateRect(kOverhang, kOverhang, kLonger, kOverhang);
    InvalidateRect(place, FALSE);
}

CRect CMiniQuoteControl::Place(int placeholder) const
{
    CRect place(0, 0, 0, 0), client;
    if (const CWnd* item = GetDlgItem(placeholder))
        item->GetWindowRect(place);
    // Without such an item the rectangle stays empty, so nothing is drawn there and no point hits
    // it.
    ScreenToClient(place);
    GetClientRect(client);
    return place & client;
}

void CMiniQuoteControl::OnPaint()
{
    CPaintDC paint(this);
    CMemDC dc(&paint);
    // Has to fill the whole client area, as OnEraseBkgnd paints nothing, and has to come first, as
    // the texts have no background of their own.
    DrawBackground(dc);
    dc.SetBkMode(TRANSPARENT);
    const Selected font(&dc, &m_font);
    // The wording comes from the template's items. Captions after kNowCaption are drawn but don't
    // react to the pointer.
    for (int caption = kFirstCaption; caption <= kLastCaption; ++caption) {
        CString text;
        GetDlgItemText(caption, text);
        DrawFigure(dc, {caption, text, GetSysColor(COLOR_WINDOWTEXT)});
    }
    for (const std::vector<Figure>& figures : {Prices(), Volumes()})
        for (const Figure& figure : figures)
            DrawFigure(dc, figure);
}

void CMiniQuoteControl::DrawBackground(CDC& dc) const
{
    constexpr int kHead = 18;
    CRect client;
    GetClientRect(client);
    CRect head = client, rest = client;
    // On a panel lower than the head, the rest becomes empty instead of getting a negative height.
    head.bottom = rest.top = std::min(client.top + kHead, client.bottom);
    FillGradient(dc, head, kLight, kShade);
    FillGradient(dc, rest, kShade, kLight);
    CBrush frame(kFrame);
    dc.FrameRect(client, &frame);
}

void CMiniQuoteControl::FillGradient(CDC& dc, const CRect& rect, COLORREF top, COLORREF bottom) const
{
    if (m_gradientFill) {
        const auto corner = [](int x, int y, COLORREF c) {
            // TRIVERTEX channels have 16 bits, so 0xDC becomes 0xDC00.
            return TRIVERTEX {x, y, WORD(GetRValue(c) << 8), WORD(GetGValue(c) << 8), WORD(GetBValue(c) << 8), 0};
        };
        TRIVERTEX corners[] = {corner(rect.left, rect.top, top), corner(rect.right, rect.bottom, bottom)};
        GRADIENT_RECT whole = {0, 1};
        m_gradientFill(dc.m_hDC, corners, 2, &whole, 1, GRADIENT_FILL_RECT_V);
        return;
    }
    constexpr int kBand = 4;
    dc.FillSolidRect(rect, bottom);
    // With a height of 18, `last` is 14: bands start at 0, 4, 8 and 12, and the two rows left over
    // keep the bottom colour. At 4 or less the loop doesn't run, so MulDiv never divides by zero.
    const int last = rect.Height() - kBand;
    for (int at = 0; at < last; at += kBand) {
        const auto mix = [=](int from, int to) { return from + MulDiv(to - from, at, last); };
        dc.FillSolidRect(CRect(rect.left, rect.top + at, rect.right, rect.top + at + kBand),
                         RGB(mix(GetRValue(top), GetRValue(bottom)), mix(GetGValue(top), GetGValue(bottom)),
                             mix(GetBValue(top), GetBValue(bottom))));
    }
}

void CMiniQuoteControl::DrawFigure(CDC& dc, const Figure& figure) const
{
    const CRect place = Place(figure.place);
    if (place.IsRectEmpty() || figure.text.IsEmpty())
        return;
    CPoint at = place.TopLeft();
    // The text moves with the sunken frame. A price without text has returned above and gets no
    // frame.
    if (figure.place == m_hot && !IsCaption(m_hot)) {
        DrawFrame(dc, place);
        at.Offset(1, 1);
    }
    const CSize text = dc.GetTextExtent(figure.text);
    const int spare = place.Width() - text.cx;
    // A text of 30 in a place of 50 has 20 to spare: centred it moves by 10, on the right it stops
    // a blank short of the edge. One that doesn't fit starts a pixel early and runs on to the
    // right, into the margin that Repaint adds.
    if (spare <= 0)
        --at.x;
    else if (figure.align == Align::Centre)
        at.x += spare / 2;
    else if (figure.align == Align::Right)
        at.x += spare - dc.GetTextExtent(" ").cx;
    if (text.cy >= place.Height())
        --at.y;
    dc.SetTextColor(figure.colour);
    dc.TextOut(at.x, at.y, figure.text);
}

// Sunken: the price is about to be pressed.
void CMiniQuoteControl::DrawFrame(CDC& dc, CRect place) const
{
    CRect client;
    GetClientRect(client);
    // Each comparison adds 0 or 1: a place that touches the panel's edge draws in one pixel more,
    // clear of the panel's own frame.
    place.DeflateRect(1 + (place.left == client.left), 1 + (place.top == client.top), 1 + (place.right == client.right),
                      1 + (place.bottom == client.bottom));
    CPen dark(PS_SOLID, 1, 0x808080), light(PS_SOLID, 1, 0xFFFFFF);
    const CPoint from(place.left, place.bottom), to(place.right, place.top);
    {
        const Selected pen(&dc, &dark);
        dc.MoveTo(from);
        dc.LineTo(place.TopLeft());
        dc.LineTo(to);
    }
    // No MoveTo here: the light lines go on from the top right corner, where the dark ones ended.
    const Selected pen(&dc, &light);
    dc.LineTo(place.BottomRight());
    dc.LineTo(from);
}

// --- the mouse ---

bool CMiniQuoteControl::IsCaption(int place) const { return place >= kFirstCaption && place <= kNowCaption; }

int CMiniQuoteControl::PlaceAt(CPoint point) const
{
    // The first hit wins, so prices go before captions. Volumes, the close and the limits are left
    // out and never become hot.
    std::vector<int> places;
    for (int level = 1; level <= kShownLevels; ++level)
        places.push_back(BidPrice(level));
    for (int level = 1; level <= kShownLevels; ++level)
        places.push_back(AskPrice(level));
    places.push_back(kNow);
    for (int caption = kFirstCaption; caption <= kNowCaption; ++caption)
        places.push_back(caption);
    const auto found =
        std::find_if(places.begin(), places.end(), [&](int place) { return Place(place).PtInRect(point); });
    return found != places.end() ? *found : 0;
}

void CMiniQuoteControl::Highlight(int place)
{
    // Repaints one place only, so either m_hot or `place` must be 0, as in its callers. Repaint
    // merely marks the area; the painting comes later and sees the new m_hot.
    Repaint(m_hot ? m_hot : place);
    m_hot = place;
}

// Straight from one to the next, the first move leaves and the second enters.
void CMiniQuoteControl::OnMouseMove(UINT keys, CPoint point)
{
    CDialog::OnMouseMove(keys, point);
    if (m_hot) {
        if (!Place(m_hot).PtInRect(point))
            Highlight(0);
    } else if (const int place = PlaceAt(point)) {
        Highlight(place);
        // Once outside, the pointer sends the panel no more moves, and the last place would stay
        // framed.
        TellWhenPointerLeaves(m_hWnd);
    }
}

LRESULT CMiniQuoteControl::OnMouseLeave(WPARAM, LPARAM)
{
    if (m_hot)
        Highlight(0);
    return 0;
}

void CMiniQuoteControl::Press(UINT message)
{
    if (!m_hot)
        return;
    if (IsCaption(m_hot)) {
        // After false the object may be gone, so nothing may touch it, not even Default().
        if (!ShowFollowMenu(m_hot - kFirstCaption))
            return;
    } else {
        // The half rounds to the nearest thousandth: 5.68 as a float lies just below 5.68, and
        // cutting 5679.9998 would give 5679 instead of 5680.
        for (const Figure& figure : Prices())
            if (figure.place == m_hot && !figure.text.IsEmpty()) // else no price is shown
                GetParent()->PostMessage(m_message, static_cast<WPARAM>(figure.price * 1000.0 + 0.5), message);
    }
    Default();
}

bool CMiniQuoteControl::ShowFollowMenu(int caption)
{
    // Who follows a bid sells into it; the level is named by its distance from the best.
    static constexpr const char* kLevels[] = {"卖五", "卖四", "卖三", "卖二", "卖一", "卖一",
                                              "卖二", "卖三", "卖四", "卖五", "卖五"};
    // From here to the end of the function MFC works with the application's module state, where
    // the menu is looked for.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    CMenu menu;
    CMenu* popup = menu.LoadMenu(10004) ? menu.GetSubMenu(0) : nullptr;
    if (!popup)
        return true;
    // With the first entry gone the second moves up to position 0. It gets the new text but keeps
    // its id, so its command stays the same.
    popup->RemoveMenu(0, MF_BYPOSITION);
    popup->ModifyMenu(0, MF_BYPOSITION | MF_STRING, popup->GetMenuItemID(0),
                      CString("卖出自动跟盘,锁定") + kLevels[caption]);
    CRect place = Place(m_hot);
    ClientToScreen(place);
    const StillThere here(this); // a host may close the page meanwhile
    popup->TrackPopupMenu(TPM_LEFTALIGN, place.left, place.bottom + 2, this);
    // The pointer may have cleared m_hot while the menu was open, so the place is found from
    // `caption` again.
    if (here)
        ForgetPress(m_hWnd, Place(kFirstCaption + caption));
    return static_cast<bool>(here);
}
