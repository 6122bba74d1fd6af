// The three looks of scroll bars side by side: an order list with an edit in every line above a splitter, and the
// four gradients below it.
#include "Page.h"

#include "controls/ColorEdit.h"
#include "desk/Exchange.h"
#include "drawing/Gradient.h"
#include "scrolling/ScrollWnd.h"
#include "StartUp.h"
#include "scrolling/StaticSplitterWnd.h"

namespace {

// Shows the same order list and the same gradients three times, each time in other colours and
// with another scroll bar skin. Skins sets three columns side by side; a Column paints its title
// and holds a splitter with Orders above Gradients. Both panes refer to the column's font and to
// an entry of the table of looks, so these have to outlive them. Each list has its own feed, which
// names the securities traded, and only their lines are repainted.
struct Look
{
    int skin;
    const char* title;
    COLORREF back, line, text, number, edit, up, down, headFrom, headTo;
};
constexpr Look kLooks[] = {
    {1, "石墨", RGB(12, 14, 17), RGB(38, 43, 50), RGB(214, 219, 226), RGB(240, 200, 90), RGB(30, 34, 40),
     RGB(255, 92, 92), RGB(70, 210, 120), RGB(58, 65, 75), RGB(24, 27, 32)},
    {2, "晴空", RGB(255, 255, 255), RGB(218, 229, 242), RGB(30, 52, 82), RGB(60, 100, 150), RGB(240, 246, 253),
     RGB(208, 32, 32), RGB(16, 128, 64), RGB(205, 224, 246), RGB(244, 249, 254)},
    {3, "素白", RGB(255, 255, 255), RGB(236, 236, 234), RGB(60, 64, 70), RGB(120, 126, 134), RGB(247, 247, 245),
     RGB(196, 48, 48), RGB(40, 140, 84), RGB(238, 238, 236), RGB(250, 250, 249)}};

// The edits reach from 272 to 382, between the percentage, which ends at 258, and the lots, which
// start at 400.
constexpr int kLines = 40, kLineHeight = 28, kWidth = 520, kEditLeft = 272, kEditWidth = 110;
constexpr UINT kFirstEdit = 1000;

// --- the order list: one line a security ---
class Orders : public CScrollWnd
{
public:
    Orders(const Look& look, CFont& font) : m_look(look), m_font(font) {}

private:
    // The lines show consecutive securities of the exchange, beginning with m_first.
    size_t SecurityIn(int line) const { return m_first + line; }
    // The binary search needs the traded securities in ascending order.
    void Show(const Feed::Traded& traded)
    {
        for (int line = 0; line < kLines; ++line)
            if (std::ranges::binary_search(traded, SecurityIn(line))) {
                CRect place(CPoint(0, line * kLineHeight), CSize(kWidth, kLineHeight));
                place -= GetScrollPosition();
                InvalidateRect(place);
            }
    }

    void OnInitialUpdate() override
    {
        SetScrollSizes(MM_TEXT, CSize(kWidth, kLines * kLineHeight), CSize(100, 5 * kLineHeight),
                       CSize(20, kLineHeight));
        for (int i = 0; i < kLines; ++i) {
            const CRect place(CPoint(kEditLeft, i * kLineHeight + 5), CSize(kEditWidth, 17));
            // The id carries the line, which OnEditFocused computes back from it.
            m_edits[i].Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP | ES_AUTOHSCROLL, place, this, kFirstEdit + i);
            m_edits[i].SetEditFont(12, "宋体", FALSE);
            m_edits[i].SetMargins(4, 4);
            m_edits[i].SetBkColor(m_look.edit);
            m_edits[i].SetTipText("委托数量");
            m_edits[i].SetTextColor(RGB(128, 128, 128), FALSE);
        }
    }

    // Coloured edits share the colour to which they return when their tip goes: each look brings its own. The keys
    // reach lines out of sight, too.
    void OnEditFocused(UINT id)
    {
        const int top = static_cast<int>(id - kFirstEdit) * kLineHeight;
        CRect client;
        GetClientRect(client);
        CPoint at = GetScrollPosition();
        if (top < at.y || top + kLineHeight > at.y + client.Height()) {
            at.y = top < at.y ? top : top + kLineHeight - client.Height();
            ScrollToPosition(at);
        }
        m_edits[id - kFirstEdit].SetTextColor(m_look.text, TRUE);
    }
    void OnSetFocus(CWnd*) { m_edits[0].SetFocus(); }

    void OnDraw(CDC* dc) override
    {
        CRect dirty;
        dc->GetClipBox(dirty);
        dc->FillSolidRect(dirty, m_look.back);
        dc->SetBkMode(TRANSPARENT);
        CFont* before = dc->SelectObject(&m_font);
        const int first = std::max(0, int(dirty.top) / kLineHeight);
        for (int i = first; i < kLines && i * kLineHeight < dirty.bottom; ++i) {
            const int y = i * kLineHeight;
            const Security& s = (*m_exchange)[SecurityIn(i)];
            // Trend has to give -1, 0 or 1, as it picks one of three colours: a fall gives index
            // 0, the down colour.
            const COLORREF colours[] = {m_look.down, m_look.text, m_look.up}, colour = colours[1 + Trend(s.Change())];
            Write(dc, s.code.c_str(), 12, 60, y, m_look.number, DT_LEFT);
            Write(dc, s.name.c_str(), 72, 70, y, m_look.text, DT_LEFT);
            Write(dc, Text("%.2f", s.price), 140, 55, y, colour, DT_RIGHT);
            Write(dc, Signed(s.Percent()) + "%", 200, 58, y, colour, DT_RIGHT);
            Write(dc, Text("%d 手", s.lots), 400, 100, y, m_look.text, DT_RIGHT);
            // The rule takes the lowest pixel row of the line and goes on to the right edge of a
            // window wider than the list.
            dc->FillSolidRect(0, y + kLineHeight - 1, std::max<int>(kWidth, dirty.right), 1, m_look.line);
            dc->SetBkMode(TRANSPARENT);
        }
        // The font belongs to the column, so it must not stay selected in a device context.
        dc->SelectObject(before);
    }

    static void Write(CDC* dc, const CString& text, int x, int width, int y, COLORREF colour, UINT align)
    {
        dc->SetTextColor(colour);
        // One pixel less than the line is high, which leaves the rule free.
        dc->DrawText(text, CRect(x, y, x + width, y + kLineHeight - 1), align | DT_VCENTER | DT_SINGLELINE);
    }

    DECLARE_MESSAGE_MAP()
    Feed m_exchange {*this, [this](const Feed::Traded& traded) { Show(traded); }};
    // Members are initialised in the order of their declaration, so this has to stay below
    // m_exchange, which it asks.
    const size_t m_first = m_exchange->Find("600000");
    const Look& m_look;
    CFont& m_font;
    CColorEdit m_edits[kLines];
};

BEGIN_MESSAGE_MAP(Orders, CScrollWnd)
    ON_WM_SETFOCUS()
    ON_CONTROL_RANGE(EN_SETFOCUS, kFirstEdit, kFirstEdit + kLines - 1, OnEditFocused)
END_MESSAGE_MAP()

// --- the gradients ---
class Gradients : public CScrollWnd
{
public:
    Gradients(const Look& look, CFont& font) : m_look(look), m_font(font) {}

private:
    static constexpr int kHeight = 70;
    void OnInitialUpdate() override { SetScrollSizes(MM_TEXT, CSize(260, 4 * kHeight + 10), CSize(60, kHeight)); }

    void OnDraw(CDC* dc) override
    {
        static const char* const names[] = {"从左到右", "从上到下", "两侧到中间", "上下到中间"};
        CRect client;
        GetClientRect(client);
        // Drawing is in document coordinates, so the visible rectangle is moved by the scroll
        // position before it is filled.
        client += GetScrollPosition();
        dc->FillSolidRect(client, m_look.back);
        dc->SetBkMode(TRANSPARENT);
        dc->SetTextColor(m_look.text);
        CFont* before = dc->SelectObject(&m_font);
        // The bands never get narrower than the 260 for which the window scrolls, but they grow
        // with a wider one.
        const int right = std::max(260, int(client.right));
        for (int i = 0; i < 4; ++i) {
            // Band 1 runs from 80 to 140, so there are 10 between one band and the next.
            CRect band(10, 10 + i * kHeight, right - 10, (i + 1) * kHeight);
            // The index doubles as the gradient's type, so the names have to stand in the order of
            // that enumeration.
            CGradient::DrawGradient(dc, band, m_look.headFrom, m_look.headTo, EGradientType(i));
            dc->DrawText(names[i], band, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
        }
        dc->SelectObject(before);
    }

    const Look& m_look;
    CFont& m_font;
};

// --- one look: its title, and both windows around a splitter ---
class Column : public CWnd
{
public:
    explicit Column(const Look& look) : m_look(look), m_orders(look, m_font), m_gradients(look, m_font) {}

    BOOL Create(CWnd* parent, UINT id)
    {
        m_font.CreateFont(12, 0, 0, 0, FW_NORMAL, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        // The skin is set just for the windows made below. The chain of && stops at the first
        // failure but does not leave the method, so the setting returns to 0 in either case.
        ZAMSetScrollBarType(m_look.skin);
        const DWORD pane = WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN;
        // Each window is the parent of the next ones, which is why the column comes first, then
        // the splitter, then the panes.
        const BOOL made = CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(), parent, id)
                          && m_splitter.CreateHorizonal(this, pane, 1) && m_orders.Create(&m_splitter, CRect(), pane, 2)
                          && m_gradients.Create(&m_splitter, CRect(), pane, 3);
        ZAMSetScrollBarType(0);
        m_splitter.SetSplitterPanes(&m_orders, &m_gradients);
        for (CWnd* holder : {static_cast<CWnd*>(this), static_cast<CWnd*>(&m_splitter), static_cast<CWnd*>(&m_orders)})
            holder->ModifyStyleEx(0, WS_EX_CONTROLPARENT); // Tab goes through the edits in it
        return made;
    }

private:
    static constexpr int kTitle = 26;

    void OnSize(UINT, int width, int height)
    {
        m_splitter.MoveWindow(0, kTitle, width, std::max(0, height - kTitle));
        // Splits the panes two to one, once, as soon as there is any height: 326 less the title
        // leaves 300, so the splitter goes to 200. Later sizes do not set it again, and a position
        // that was refused is tried at the next size.
        if (!m_placed && height > kTitle)
            m_placed = m_splitter.SetSplitterPos((height - kTitle) * 2 / 3);
    }

    void OnPaint()
    {
        CPaintDC dc(this);
        CRect title;
        GetClientRect(title);
        title.bottom = kTitle;
        CGradient::DrawGradient(&dc, title, m_look.headFrom, m_look.headTo, GRADIENT_VERTICAL);
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextColor(m_look.text);
        dc.SelectObject(&m_font);
        title.left = 12;
        dc.DrawText(m_look.title, title, DT_VCENTER | DT_SINGLELINE);
    }
    // The title and the splitter cover the whole column, so erasing it first would only make it
    // flicker.
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSetFocus(CWnd*) { m_orders.SetFocus(); }
    DECLARE_MESSAGE_MAP()

    const Look& m_look;
    // Stands before the panes that refer to it, and so is destroyed after them.
    CFont m_font;
    CStaticSplitterWnd m_splitter;
    Orders m_orders;
    Gradients m_gradients;
    BOOL m_placed = FALSE;
};

BEGIN_MESSAGE_MAP(Column, CWnd)
    ON_WM_SETFOCUS()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

class Skins : public PageWindow
{
public:
    Skins() : PageWindow(RGB(160, 166, 174)) {}
    BOOL Open(CWnd* parent)
    {
        // The page's own window has to exist first, being the parent of the columns.
        if (!PageWindow::Open(parent))
            return FALSE;
        for (Column& column : m_columns)
            if (!column.Create(this, 1))
                return FALSE;
        return TRUE;
    }

private:
    static constexpr int kGap = 6;

    void OnSize(UINT, int width, int height)
    {
        // The gap is added once because the last column has none after it: 1080 gives (1080 + 6) /
        // 3 = 362, so the columns start at 0, 362 and 724 and are 356 wide. The last one also
        // takes the pixels lost in the division.
        const int count = int(std::size(m_columns)), step = (width + kGap) / count;
        for (int i = 0; i < count; ++i)
            m_columns[i].MoveWindow(i * step, 0, i + 1 < count ? step - kGap : width - i * step, height);
    }
    void OnSetFocus(CWnd*) { m_columns[0].SetFocus(); }
    DECLARE_MESSAGE_MAP()

    Column m_columns[3] = {Column(kLooks[0]), Column(kLooks[1]), Column(kLooks[2])};
};

BEGIN_MESSAGE_MAP(Skins, PageWindow)
    ON_WM_SETFOCUS()
    ON_WM_SIZE()
END_MESSAGE_MAP()

const Page page("Skins", "滚动条外观", OpenPage<Skins>, {1080, 400});
}
