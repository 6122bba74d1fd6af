/*
 * Lays a pager out as a list of item rectangles, and paints and handles the mouse from that list.
 * ReCalculate builds it from the total, the current page and the number limit; the setters of
 * these three reach it through LayOut. A press keeps a copy of the item it hit, the release within
 * that item's rectangle carries it out, and Report then lays out again and posts the page to the
 * parent. Enter in the field takes the same way through GoToTypedPage and Report.
 */
#include "controls/paging/XPagingCtrl.h"

#include "RegisteredMessages.h"
#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "text/ChineseText.h"
#include "windows/PointerWatch.h"
#include "windows/StillThere.h"
#include "windows/WindowClass.h"

// In pixels, but for the id. kPadding is for both sides together, 7 on each.
static constexpr int kHeight = 20, kGap = 4, kPadding = 14, kEditWidth = 30, kEditId = 30000;

BEGIN_MESSAGE_MAP(CXPagingCtrl, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SIZE()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_LBUTTONUP()
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

CXPagingCtrl::CXPagingCtrl()
{
    // Create names this class, so it has to be registered before.
    if (!RegisterControlClass("XPagingCtrl"))
        AfxThrowResourceException();
    RestoreInitialState();
}

BOOL CXPagingCtrl::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CWnd::Create("XPagingCtrl", "", style, rect, parent, id);
}

// Lays nothing out: the items stay empty until the next LayOut. In the constructor the field has
// no window yet, and emptying it does nothing.
void CXPagingCtrl::RestoreInitialState()
{
    m_backColour = 0xFFFFFF;
    m_totalColour = 0x333333;
    // Each look is back, border, text. A COLORREF has red in its lowest byte, so 0x0066FF is an
    // orange of red 255, green 102, blue 0.
    m_looks[Normal] = {0xFFFFFF, 0xCFBFB2, 0xBF6503};
    m_looks[Current] = {0x9C611D, 0xBD7219, 0xFFFFFF};
    m_looks[Hot] = {0xE9FFFF, 0xA87D57, 0x0066FF};
    m_mostNumbers = 10;
    m_total = m_current = 0;
    m_hotCode = 0;
    m_pressed.reset();
    m_items.clear();
    m_editRect.SetRectEmpty();
    ClearPageInputInfo();
}

int CXPagingCtrl::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    // SetTextFont may have been called before Create; its fonts are kept then. 90 is 9 points.
    if (!m_font.m_hObject)
        MakeFonts(90, _FFONT("宋体"));
    // The empty rectangle is only a start, since ReCalculate moves the field to its place.
    if (!m_edit.Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP | ES_NUMBER | ES_AUTOHSCROLL, CRect(0, 0, 0, 0), this,
                       kEditId))
        return -1;
    m_edit.ModifyStyleEx(0, WS_EX_CLIENTEDGE);
    m_edit.SetFont(&m_font);
    if (m_toolTip.Create(&m_edit)) {
        m_toolTip.AddTool(&m_edit, _F("输入数字 回车跳转"));
        m_toolTip.SetMargin(CRect(2, 1, 2, 1));
        m_toolTip.SetDelayTime(300);
        m_toolTip.Activate(TRUE);
    }
    // Comes last because it measures with the fonts and moves the field, which both have to exist.
    m_required = ReCalculate();
    return 0;
}

void CXPagingCtrl::OnDestroy()
{
    // Asked again before each member is used, as the calls in between can run code that ends the
    // pager.
    const StillThere here(this);
    CWnd::OnDestroy();
    if (here)
        m_edit.DestroyWindow();
    if (here)
        m_toolTip.DestroyWindow(); // it belongs to the frame, and would stay
}

void CXPagingCtrl::MakeFonts(int pointSize, LPCSTR face)
{
    CFont before; // the field's until it has the new one
    before.Attach(m_font.Detach());
    m_font.CreatePointFont(pointSize, face);
    LOGFONT look;
    // The bold font is derived from the normal one, so that face and size agree.
    m_font.GetLogFont(&look);
    look.lfWeight = FW_BOLD;
    m_boldFont.DeleteObject();
    m_boldFont.CreateFontIndirect(&look);
    if (m_edit.m_hWnd)
        m_edit.SetFont(&m_font);
}

void CXPagingCtrl::SetTextFont(int pointSize, const std::string& face)
{
    MakeFonts(pointSize, face.c_str());
    // Other fonts make other text widths, and so other rectangles.
    LayOut();
}

// One loop serves back, border and text: `part` says which member to set. The colours are indexed
// by ItemState, so callers must give them as normal, current, hot.
void CXPagingCtrl::SetColours(COLORREF Look::*part, const std::array<COLORREF, StateCount>& colours)
{
    for (int state = 0; state < StateCount; ++state)
        m_looks[state].*part = colours[state];
    Repaint(*this);
}

// --- the pages ---

void CXPagingCtrl::SetTotalPageNum(int total)
{
    m_total = std::max(0, total);
    // A total of 0 leaves the current page alone: page 7 is still 7 when the total goes from 10 to
    // 0 and then to 20, but becomes 5 with a total of 5.
    if (m_total > 0)
        m_current = std::min(m_current, m_total);
    LayOut();
}

void CXPagingCtrl::SetMaxPageCount(int count)
{
    m_mostNumbers = std::max(0, count);
    LayOut();
}

BOOL CXPagingCtrl::SetCurrentPageNo(int page)
{
    // The sign is tested before the cast, which would make a huge number of -1. Page 0 is
    // accepted; the layout turns it into 1 as soon as there are pages.
    if (page < 0 || static_cast<UINT>(page) > m_total)
        return FALSE;
    m_current = page;
    LayOut();
    return TRUE;
}

void CXPagingCtrl::ClearPageInputInfo()
{
    if (m_edit.m_hWnd)
        m_edit.SetWindowText("");
}

// Keeps the current page near the middle and the row full at both ends. With 20 pages and 10
// numbers, page 5 gives 1 to 10, page 12 gives 7 to 16 and page 18 gives 11 to 20. The unsigned
// subtraction needs a current page within the total; a total of 0 has returned before it.
UINT CXPagingCtrl::GetFirstPageItemNo() const
{
    const UINT half = m_mostNumbers / 2;
    if (m_mostNumbers >= m_total || m_current <= half)
        return 1;
    return m_total - m_current < half ? m_total - m_mostNumbers + 1 : m_current - half;
}

// --- the items ---

CString CXPagingCtrl::GetPageItemText(const tagPageItem& item) const
{
    // Indexed by ItemType, so the order must match the enum; the entry for PageNumber only holds
    // its place. The total is passed for the texts without a %d too, which ignore it.
    static constexpr const char* kTexts[] = {"总页数 %d", "首页", "上一页", "%d", "下一页", "尾页", "跳转"};
    CString text;
    text.Format(item.type == PageNumber ? "%d" : _F(kTexts[item.type]), item.type == PageNumber ? item.code : m_total);
    return text;
}

// From left to right; answers the size that they need.
CSize CXPagingCtrl::ReCalculate()
{
    // 0 stands for no page chosen yet.
    if (m_total > 0 && m_current == 0)
        m_current = 1;
    CRect client;
    GetClientRect(client);
    const int y = std::max(0, (client.Height() - kHeight) / 2);
    int x = 2;
    CClientDC dc(this);
    m_items.clear();
    // Measures with the font that DrawPageItem uses, else the text would not fit its box. Each
    // call moves x on, so the order of the calls is the order on the screen.
    const auto append = [&](ItemType type, int code) {
        tagPageItem item {type, code, {}};
        const Selected font(&dc, FontOf(type));
        item.rect = CRect(CPoint(x, y), CSize(dc.GetTextExtent(GetPageItemText(item)).cx + kPadding, kHeight));
        x = item.rect.right + kGap;
        m_items.push_back(item);
    };
    // The codes below 0 differ from each other, from any page and from 0, which means no hot item.
    append(TotalPages, -1);
    const bool hasPages = m_total > 0; // else there is nowhere to go, and the current page waits for them
    if (hasPages && m_current != 1)
        append(FirstPage, -2);
    if (hasPages && m_current > 1)
        append(PreviousPage, -3);
    // Three pages with a limit of 10 give three numbers; a total of 0 gives none.
    const UINT first = GetFirstPageItemNo(), count = std::min(m_mostNumbers, m_total);
    for (UINT page = first; page < first + count; ++page)
        append(PageNumber, static_cast<int>(page));
    if (m_current < m_total)
        append(NextPage, -4);
    if (hasPages && m_current != m_total)
        append(LastPage, -5);
    // The field is a window of its own and not in m_items, so its room is reserved by hand.
    m_editRect = CRect(x, y + 2, x + kEditWidth, y + kHeight - 1);
    m_edit.MoveWindow(m_editRect);
    x += kEditWidth + kGap;
    append(GoTo, -6);
    return {x + 2, kHeight};
}

void CXPagingCtrl::LayOut()
{
    // Without a window there is nothing to measure; OnCreate lays out what was set until then.
    if (!m_hWnd)
        return;
    m_required = ReCalculate();
    Repaint(*this);
}

void CXPagingCtrl::RedrawXPageCtrl(bool erase)
{
    LayOut();
    if (m_hWnd && erase)
        Invalidate();
}

// Only puts the field back at its place. The items are not centred anew until RedrawXPageCtrl or
// another layout.
void CXPagingCtrl::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    if (m_edit.m_hWnd)
        m_edit.MoveWindow(m_editRect);
}

// --- painting ---

CXPagingCtrl::ItemState CXPagingCtrl::StateOf(const tagPageItem& item) const
{
    // Tested first, so the current page keeps its look under the pointer too.
    if (item.type == PageNumber && static_cast<UINT>(item.code) == m_current)
        return Current;
    return item.type != TotalPages && item.code == m_hotCode ? Hot : Normal;
}

void CXPagingCtrl::DrawPageItem(CDC* dc, const tagPageItem& item)
{
    Look look = m_looks[StateOf(item)];
    // The bold items take only their background from the state, so a hot GoTo changes there and
    // not in border or text.
    if (IsBold(item.type))
        look = {look.back, m_looks[Normal].border, m_totalColour};
    const ContextScope scope(dc);
    const Selected font(dc, FontOf(item.type));
    CRect rect = item.rect;
    // The border is what remains of this fill once the inside, one pixel smaller, is painted over
    // it.
    dc->FillSolidRect(rect, look.border);
    rect.DeflateRect(1, 1);
    dc->FillSolidRect(rect, look.back);
    dc->SetBkMode(TRANSPARENT);
    dc->SetTextColor(look.text);
    dc->DrawText(GetPageItemText(item), rect, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}

void CXPagingCtrl::OnPaint()
{
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    dc.FillSolidRect(client, m_backColour);
    for (const tagPageItem& item : m_items)
        DrawPageItem(&dc, item);
}

// --- what the person does ---

const CXPagingCtrl::tagPageItem* CXPagingCtrl::ItemAt(CPoint point) const
{
    // The answer points into m_items and is good only until the next ReCalculate. The gaps between
    // items belong to none.
    for (const tagPageItem& item : m_items)
        if (item.rect.PtInRect(point))
            return &item;
    return nullptr;
}

void CXPagingCtrl::SetHot(int code)
{
    if (std::exchange(m_hotCode, code) != code)
        Invalidate(FALSE);
}

void CXPagingCtrl::OnMouseMove(UINT keys, CPoint point)
{
    const tagPageItem* item = ItemAt(point);
    const bool isChoice = item && item->type != TotalPages;
    if (isChoice)
        SetCursor(LoadCursor(nullptr, IDC_HAND));
    SetHot(isChoice ? item->code : 0);
    TellWhenPointerLeaves(m_hWnd);
    CWnd::OnMouseMove(keys, point);
}

LRESULT CXPagingCtrl::OnMouseLeave(WPARAM, LPARAM)
{
    m_pressed.reset();
    SetHot(0);
    return 0;
}

// Each choice moves the items: presses that follow each other at once mean the same one, whatever stands there by now.
void CXPagingCtrl::OnLButtonDown(UINT keys, CPoint point)
{
    // The unsigned difference stays right when the message time wraps around.
    const DWORD now = GetMessageTime(), pause = now - std::exchange(m_pressTime, now);
    // After "next" the numbers may get wider and push the item aside; a second quick press at the
    // same point still means "next". The pause counts from the latest press, so a long series
    // holds together.
    if (!m_pressed || !m_pressed->rect.PtInRect(point) || pause > GetDoubleClickTime()) {
        const tagPageItem* item = ItemAt(point);
        // A copy, because the release rebuilds m_items.
        m_pressed = item ? std::optional(*item) : std::nullopt;
    }
    CWnd::OnLButtonDown(keys, point);
}

void CXPagingCtrl::OnLButtonUp(UINT keys, CPoint point)
{
    // m_pressed is kept afterwards, as a quick further press needs it.
    if (m_pressed && m_pressed->rect.PtInRect(point)) {
        switch (m_pressed->type) {
        case TotalPages: return;
        case FirstPage: m_current = 1; break;
        // The limits here matter because a quick press can repeat a choice whose item has gone:
        // "next" on page 10 of 10 stays at 10.
        case PreviousPage: m_current = std::max(1u, m_current - 1); break;
        case PageNumber: m_current = std::min<UINT>(m_total, m_pressed->code); break;
        case NextPage: m_current = std::min(m_total, m_current + 1); break;
        case LastPage: m_current = m_total; break;
        case GoTo:
            if (!GoToTypedPage())
                return;
            break;
        }
        Report();
        // The layout may have put another item under a pointer that has not moved.
        const tagPageItem* item = ItemAt(point);
        SetHot(item && item->type != TotalPages ? item->code : 0);
    }
    CWnd::OnLButtonUp(keys, point);
}

// The keyboard's way to a page is the field.
void CXPagingCtrl::OnSetFocus(CWnd* before)
{
    // Focus that comes back from the field itself leaves its selection alone; from elsewhere all
    // is selected, so that typing replaces it.
    const bool comesFromOutside = !before || before->m_hWnd != m_edit.m_hWnd;
    const StillThere here(this);
    CWnd::OnSetFocus(before);
    if (here)
        m_edit.SetFocus();
    if (here && comesFromOutside)
        m_edit.SetSel(0, -1);
}

bool CXPagingCtrl::GoToTypedPage()
{
    CString typed;
    m_edit.GetWindowText(typed);
    typed.TrimLeft(); // a pasted one
    // Takes the leading digits only: "12a" is 12, while "-3" and an empty field give 0 and are
    // refused. A number too long for the type becomes its largest value, which is beyond any
    // total.
    const unsigned long long page = strtoull(typed.SpanIncluding("0123456789"), nullptr, 10);
    if (page == 0 || page > m_total) {
        // Messages are handled while the box is open, and the pager may end meanwhile. Callers
        // must not touch members after a false without asking first.
        MessageBox(_F("无效页码"), _F("提示"), MB_ICONERROR);
        return false;
    }
    m_current = static_cast<UINT>(page);
    return true;
}

// Also when the person chose the page where he was.
void CXPagingCtrl::Report()
{
    RedrawXPageCtrl(false);
    if (const HWND parent = ::GetParent(m_hWnd))
        ::PostMessage(parent, XPAGE_ITEMCLICKED, m_current, reinterpret_cast<LPARAM>(m_hWnd));
}

BOOL CXPagingCtrl::PreTranslateMessage(MSG* message)
{
    // Caught before a dialog can take Enter for its default button. TRUE keeps the key from going
    // further, also after a refused number.
    if (message->message == WM_KEYDOWN && message->wParam == VK_RETURN && message->hwnd == m_edit.m_hWnd) {
        const StillThere here(this);
        if (GoToTypedPage())
            Report();
        if (here)
            m_edit.SetSel(0, -1); // for the next one
        return TRUE;
    }
    // The tool tip has to see the field's mouse messages to know when to show.
    if (m_toolTip.m_hWnd)
        m_toolTip.RelayEvent(message);
    return CWnd::PreTranslateMessage(message);
}
