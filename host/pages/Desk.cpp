// The system's own means at work: a scrolling child with a thousand painted cells, a line that takes typed text, and
// a half transparent note that wanders over them.
#include "Page.h"

namespace {

constexpr COLORREF kBack = RGB(0, 0, 0), kLine = RGB(48, 48, 48), kPlain = RGB(192, 192, 192), kUp = RGB(255, 80, 80),
                   kDown = RGB(80, 220, 80), kName = RGB(255, 255, 0);

struct Column
{
    const char* title;
    int width;
    UINT align;
};
constexpr Column kColumns[] = {{"代码", 70, DT_LEFT}, {"名称", 90, DT_LEFT}, {"现价", 80, DT_RIGHT}, {"涨跌", 70, DT_RIGHT},
                               {"涨幅%", 70, DT_RIGHT}, {"买一", 80, DT_RIGHT}, {"卖一", 80, DT_RIGHT}, {"总手", 90, DT_RIGHT},
                               {"金额", 100, DT_RIGHT}, {"换手%", 70, DT_RIGHT}};
constexpr int kRows = 100, kRowHeight = 20;

// One security; the numbers come from its row alone, so every picture is the same.
struct Quote
{
    int row;
    double Close() const { return 5 + row * 37 % 91 * 0.73; }
    double Change() const { return (row * 53 % 41 - 20) * 0.01 * Close() / 4; }
    double Price() const { return Close() + Change(); }
    int Volume() const { return 1200 + row * 7919 % 90000; }

    CString Text(int column) const
    {
        static const char* const names[] = {"浦发银行", "白云机场", "武钢股份", "东风汽车", "中国国贸",
                                            "首创股份", "上海机场", "包钢股份", "华能国际", "皖通高速"};
        CString text;
        switch (column) {
        case 0: text.Format("%06d", 600000 + row * 3); break;
        case 1: text = names[row % std::size(names)]; break;
        case 2: text.Format("%.2f", Price()); break;
        case 3: text.Format("%+.2f", Change()); break;
        case 4: text.Format("%+.2f", Change() / Close() * 100); break;
        case 5: text.Format("%.2f", Price() - 0.01); break;
        case 6: text.Format("%.2f", Price() + 0.01); break;
        case 7: text.Format("%d", Volume()); break;
        case 8: text.Format("%.0f", Volume() * Price()); break;
        case 9: text.Format("%.2f", Volume() / 25000.0); break;
        }
        return text;
    }
    COLORREF Colour(int column) const
    {
        if (column == 1)
            return kName;
        return column < 2 || column > 6 || Change() == 0 ? kPlain : Change() > 0 ? kUp : kDown;
    }
};

// --- the scrolling child ---
class Quotes : public CWnd
{
public:
    BOOL Create(CWnd* parent, UINT id)
    {
        m_font.CreateFont(-12, 0, 0, 0, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_VSCROLL, CRect(), parent, id);
    }

private:
    int Top() const { return GetScrollPos(SB_VERT); }

    void ScrollTo(int top)
    {
        const int before = Top();
        SetScrollPos(SB_VERT, top);
        ScrollWindow(0, before - Top());
    }

    void OnSize(UINT, int, int height)
    {
        SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE, 0, (kRows + 1) * kRowHeight - 1, UINT(height), 0, 0};
        const int before = Top();
        SetScrollInfo(SB_VERT, &info);
        if (Top() != before)
            Invalidate();
    }

    void OnVScroll(UINT code, UINT, CScrollBar*)
    {
        SCROLLINFO info {};
        GetScrollInfo(SB_VERT, &info);
        switch (code) {
        case SB_LINEUP: ScrollTo(info.nPos - kRowHeight); break;
        case SB_LINEDOWN: ScrollTo(info.nPos + kRowHeight); break;
        case SB_PAGEUP: ScrollTo(info.nPos - int(info.nPage)); break;
        case SB_PAGEDOWN: ScrollTo(info.nPos + int(info.nPage)); break;
        case SB_THUMBTRACK: ScrollTo(info.nTrackPos); break;
        case SB_TOP: ScrollTo(info.nMin); break;
        case SB_BOTTOM: ScrollTo(info.nMax); break;
        }
    }

    BOOL OnMouseWheel(UINT, short delta, CPoint)
    {
        ScrollTo(Top() - delta * 3 * kRowHeight / WHEEL_DELTA);
        return TRUE;
    }

    void OnKeyDown(UINT key, UINT, UINT)
    {
        constexpr struct
        {
            UINT key, code;
        } keys[] = {{VK_UP, SB_LINEUP}, {VK_DOWN, SB_LINEDOWN}, {VK_PRIOR, SB_PAGEUP},
                    {VK_NEXT, SB_PAGEDOWN}, {VK_HOME, SB_TOP}, {VK_END, SB_BOTTOM}};
        for (const auto& each : keys)
            if (each.key == key)
                OnVScroll(each.code, 0, nullptr);
    }

    void OnLButtonDown(UINT, CPoint) { SetFocus(); }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }

    void OnPaint()
    {
        CPaintDC dc(this);
        dc.SelectObject(&m_font);
        const CRect stale = dc.m_ps.rcPaint;
        const int first = std::max<int>(0, (stale.top + Top()) / kRowHeight);
        const int last = std::min<int>(kRows, (stale.bottom - 1 + Top()) / kRowHeight);
        for (int line = first; line <= last; ++line)
            PaintLine(dc, line, line * kRowHeight - Top());
        CRect rest(stale);
        rest.top = std::max<int>(rest.top, (kRows + 1) * kRowHeight - Top());
        if (!rest.IsRectEmpty())
            dc.FillSolidRect(rest, kBack);
    }

    // Line 0 has the titles.
    void PaintLine(CDC& dc, int line, int y)
    {
        int x = 0;
        for (int column = 0; column < int(std::size(kColumns)); ++column) {
            const Column& layout = kColumns[column];
            CRect cell(x, y, x + layout.width, y + kRowHeight);
            dc.FillSolidRect(cell, line ? kBack : kLine);
            dc.FillSolidRect(cell.left, cell.bottom - 1, cell.Width(), 1, kLine);
            cell.DeflateRect(5, 0);
            const Quote quote {line - 1};
            dc.SetBkMode(TRANSPARENT);
            dc.SetTextColor(line ? quote.Colour(column) : kPlain);
            dc.DrawText(line ? quote.Text(column) : CString(layout.title), cell,
                        layout.align | DT_SINGLELINE | DT_VCENTER);
            x += layout.width;
        }
        CRect client;
        GetClientRect(client);
        if (x < client.right)
            dc.FillSolidRect(x, y, client.right - x, kRowHeight, kBack);
    }

    DECLARE_MESSAGE_MAP()
    CFont m_font;
};

BEGIN_MESSAGE_MAP(Quotes, CWnd)
    ON_WM_SIZE()
    ON_WM_VSCROLL()
    ON_WM_MOUSEWHEEL()
    ON_WM_KEYDOWN()
    ON_WM_LBUTTONDOWN()
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
END_MESSAGE_MAP()

// --- a line that takes typed text ---
class TypedLine : public CWnd
{
public:
    BOOL Create(CWnd* parent, UINT id)
    {
        m_font.CreateFont(-16, 0, 0, 0, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(), parent, id);
    }

private:
    static constexpr int kMargin = 8, kCaretHeight = 18;

    // A double-byte character comes as two, and goes as one.
    void OnChar(UINT character, UINT, UINT)
    {
        if (character == VK_BACK) {
            const int end = m_text.GetLength();
            m_text =
                m_text.Left(end - (end && CharPrev(m_text, (LPCSTR)m_text + end) < (LPCSTR)m_text + end - 1 ? 2 : 1));
        } else if (character >= ' ') {
            m_text += static_cast<char>(character);
        }
        Invalidate();
        PlaceCaret();
    }

    void PlaceCaret()
    {
        CClientDC dc(this);
        CFont* before = dc.SelectObject(&m_font);
        SetCaretPos(CPoint(kMargin + dc.GetTextExtent(m_text).cx, kMargin));
        dc.SelectObject(before);
    }

    void OnSetFocus(CWnd*)
    {
        CreateSolidCaret(2, kCaretHeight);
        PlaceCaret();
        ShowCaret();
    }
    void OnKillFocus(CWnd*) { DestroyCaret(); }
    void OnLButtonDown(UINT, CPoint) { SetFocus(); }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }

    void OnPaint()
    {
        CPaintDC dc(this);
        CRect client;
        GetClientRect(client);
        dc.FillSolidRect(client, RGB(255, 255, 255));
        dc.SelectObject(&m_font);
        dc.SetTextColor(m_text.IsEmpty() ? RGB(150, 150, 150) : RGB(0, 0, 0));
        dc.TextOut(kMargin, kMargin, m_text.IsEmpty() ? CString("在此输入") : m_text);
    }

    DECLARE_MESSAGE_MAP()
    CFont m_font;
    CString m_text;
};

BEGIN_MESSAGE_MAP(TypedLine, CWnd)
    ON_WM_CHAR()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_LBUTTONDOWN()
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
END_MESSAGE_MAP()

// --- the wandering note: hold it to keep it still ---
class Note : public CWnd
{
public:
    static constexpr int kWidth = 200, kHeight = 70;

    BOOL Create(CWnd* owner)
    {
        if (!CreateEx(WS_EX_LAYERED | WS_EX_TOOLWINDOW, nullptr, "", WS_POPUP, 0, 0, kWidth, kHeight, owner->m_hWnd,
                      nullptr))
            return FALSE;
        SetLayeredWindowAttributes(m_hWnd, 0, 128, LWA_ALPHA);
        return TRUE;
    }

    void Appear(const CRect& room) // on the screen
    {
        m_room = room;
        PlaceAtStep();
        ShowWindow(SW_SHOWNOACTIVATE);
        SetTimer(1, 40, nullptr);
    }
    void Vanish()
    {
        KillTimer(1);
        ShowWindow(SW_HIDE);
    }

private:
    // To the right edge and back, once in 20 seconds.
    void PlaceAtStep()
    {
        constexpr int kHalf = 250;
        const int way = std::max(0, m_room.Width() - kWidth);
        const int step = m_step < kHalf ? m_step : 2 * kHalf - m_step;
        SetWindowPos(nullptr, m_room.left + way * step / kHalf, m_room.top + m_room.Height() / 3, 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        m_step = (m_step + 1) % (2 * kHalf);
    }

    void OnTimer(UINT_PTR)
    {
        if (GetCapture() != this)
            PlaceAtStep();
    }
    int OnMouseActivate(CWnd*, UINT, UINT) { return MA_NOACTIVATE; }
    void OnLButtonDown(UINT, CPoint) { SetCapture(); }
    void OnLButtonUp(UINT, CPoint) { ReleaseCapture(); }

    void OnPaint()
    {
        CPaintDC dc(this);
        CRect client;
        GetClientRect(client);
        dc.FillSolidRect(client, RGB(255, 240, 160));
        dc.DrawEdge(client, EDGE_RAISED, BF_RECT);
        dc.SetBkMode(TRANSPARENT);
        dc.DrawText("半透明的浮动窗口", client, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
    }

    DECLARE_MESSAGE_MAP()
    CRect m_room;
    int m_step = 100;
};

BEGIN_MESSAGE_MAP(Note, CWnd)
    ON_WM_TIMER()
    ON_WM_MOUSEACTIVATE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_PAINT()
END_MESSAGE_MAP()

// --- the page ---
class Desk : public CWnd
{
public:
    BOOL Create(CWnd* parent)
    {
        return CWnd::Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(), parent, 0) && m_typed.Create(this, 1)
            && m_quotes.Create(this, 2) && m_note.Create(this);
    }

private:
    static constexpr int kTypedHeight = 34;

    void OnSize(UINT, int width, int height)
    {
        m_typed.MoveWindow(0, 0, width, kTypedHeight);
        m_quotes.MoveWindow(0, kTypedHeight, width, height - kTypedHeight);
        if (IsWindowVisible())
            m_note.Appear(Room());
    }

    CRect Room() const
    {
        CRect client;
        GetClientRect(client);
        ClientToScreen(client);
        return client;
    }

    void OnShowWindow(BOOL shown, UINT)
    {
        if (shown)
            m_note.Appear(Room());
        else
            m_note.Vanish();
    }

    void OnSetFocus(CWnd*) { m_typed.SetFocus(); }

    // The wheel's message begins at the focus: what the typed line leaves comes up here.
    BOOL OnMouseWheel(UINT, short, CPoint)
    {
        const MSG* wheel = GetCurrentMessage();
        return static_cast<BOOL>(m_quotes.SendMessage(wheel->message, wheel->wParam, wheel->lParam));
    }
    void PostNcDestroy() override { delete this; }

    DECLARE_MESSAGE_MAP()
    TypedLine m_typed;
    Quotes m_quotes;
    Note m_note;
};

BEGIN_MESSAGE_MAP(Desk, CWnd)
    ON_WM_SIZE()
    ON_WM_SHOWWINDOW()
    ON_WM_SETFOCUS()
    ON_WM_MOUSEWHEEL()
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    auto* desk = new Desk;
    return desk->Create(parent) ? desk : nullptr;
}
const Page page("Desk", "桌面", create);

}
