/*
 * Shows a row of tabs with scroll arrows at the left and a splitter at the right, and tells the
 * grid which one was clicked. Each tab keeps its measured width, and places are summed up from
 * these widths and the scroll offset, for painting and for the mouse alike. So whatever changes a
 * label, the font or the window's size has to renew the widths or the scroll limit before the next
 * paint. The grid must set m_ctrl and m_sheet before the window paints or gets mouse input.
 */
#include "sheet/SheetTabs.h"

#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

#include <numeric>

namespace {
constexpr int kMostTabs = 64, kNarrowestArea = 40;
constexpr UINT kArrowsId = 100;
}

BEGIN_MESSAGE_MAP(CUGTab, CWnd)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_HSCROLL()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_RBUTTONDOWN()
    ON_WM_CAPTURECHANGED()
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
END_MESSAGE_MAP()

CUGTab::CUGTab() : m_arrowsWidth(2 * GetSystemMetrics(SM_CXHSCROLL))
{
    m_defaultFont.CreateFont(14, 0, 0, 0, 500, 0, 0, 0, 0, 0, 0, 0, 0, "Arial");
}
// The window goes here, while the members its handlers use still exist; the base class would
// destroy it after they are gone.
CUGTab::~CUGTab() { DestroyWindow(); }

BOOL CUGTab::PreCreateWindow(CREATESTRUCT& create)
{
    // OnPaint fills the whole client area, and without this style it would paint over the arrows.
    create.style |= WS_CLIPCHILDREN;
    return CWnd::PreCreateWindow(create);
}

int CUGTab::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    CRect client;
    GetClientRect(client);
    m_arrows.Create(WS_CHILD | WS_VISIBLE | SBS_HORZ, CRect(0, 0, m_arrowsWidth, client.bottom), this, kArrowsId);
    // Tabs can be added before there is a window; their widths and the scroll limit are worked out
    // again now.
    Measure();
    return 0;
}

void CUGTab::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    CRect client;
    GetClientRect(client);
    if (m_arrows.m_hWnd)
        m_arrows.MoveWindow(CRect(0, 1, m_arrowsWidth, client.bottom));
    AdjustScrollBars();
}

void CUGTab::Update()
{
    if (!m_hWnd)
        return;
    Invalidate();
    UpdateWindow();
}

// --- tabs ---
int CUGTab::AddTab(CString label, long id)
{
    if (GetTabCount() == kMostTabs)
        return 1;
    m_tabs.push_back(NewTab(label, id));
    AdjustScrollBars();
    if (m_hWnd)
        Invalidate();
    return 0;
}

CUGTab::Tab CUGTab::NewTab(const CString& label, long id)
{
    return {label,        GetTabItemWidth(label), id, GetSysColor(COLOR_WINDOWTEXT), GetSysColor(COLOR_BTNFACE),
            RGB(0, 0, 0), RGB(255, 255, 255)};
}

int CUGTab::InsertTab(int index, CString label, long id)
{
    if (index < 0 || index > GetTabCount() || GetTabCount() == kMostTabs)
        return 1;
    if (index == GetTabCount())
        return AddTab(label, id);
    m_tabs.insert(m_tabs.begin() + index, NewTab(label, id));
    // The same tab stays current: with tab 2 current, one inserted at 1 or 2 makes it tab 3, one
    // at 3 changes nothing.
    m_current += index <= m_current;
    AdjustScrollBars();
    Repaint(*this);
    return 0;
}

int CUGTab::DeleteTab(long id)
{
    const int index = GetTabIndex(id);
    if (index < 0)
        return 1;
    m_tabs.erase(m_tabs.begin() + index);
    AdjustScrollBars();
    if (index == m_current) {
        // Set first, because without any tab left GetTabID gives -1 and SetCurrentTab returns
        // before it sets a position. The grid is not told of the new current tab.
        m_current = 0;
        SetCurrentTab(GetTabID(0));
    } else {
        m_current -= index < m_current;
    }
    Repaint(*this);
    return 0;
}

bool CUGTab::HasTab(int index) const { return index >= 0 && index < static_cast<int>(m_tabs.size()); }
long CUGTab::GetTabID(int index) { return HasTab(index) ? m_tabs[index].id : -1; }

int CUGTab::GetTabIndex(long id)
{
    // Adding does not compare ids; of several tabs with the same one the first is found.
    const auto tab = std::find_if(m_tabs.begin(), m_tabs.end(), [id](const Tab& each) { return each.id == id; });
    return tab == m_tabs.end() ? -1 : static_cast<int>(tab - m_tabs.begin());
}

int CUGTab::SetTabLabel(int id, CString label)
{
    const int index = GetTabIndex(id);
    if (index < 0)
        return 1;
    m_tabs[index].label = label;
    m_tabs[index].width = GetTabItemWidth(label);
    AdjustScrollBars();
    Update();
    return 0;
}

int CUGTab::GetTabLabel(int id, CString& label)
{
    const int index = GetTabIndex(id);
    if (index < 0)
        return 1;
    label = m_tabs[index].label;
    return 0;
}

CString CUGTab::GetTabLabel(int index) { return HasTab(index) ? m_tabs[index].label : CString(); }

// Scrolls it into view.
int CUGTab::SetCurrentTab(long id)
{
    const int index = GetTabIndex(id);
    if (index < 0)
        return 1;
    m_current = index;
    // The offset moves only as far as needed. With a tab area of 200 and three tabs of 50, room is
    // 90 and the third tab's left is 100 - 5 = 95, so an offset of 0 becomes 5, if the limit
    // allows it.
    const int width = m_tabs[index].width, room = m_sheet->m_tabWidth - 2 * width - 10;
    const int left = std::max(0, TabLeft(index) - TabLeft(0) - 5);
    if (left < m_offset)
        m_offset = left;
    else if (left > m_offset + room)
        m_offset = left - room;
    m_offset = std::max(0, std::min(m_offset, m_maxOffset));
    Repaint(*this);
    return 0;
}

// --- looks ---
int CUGTab::SetColour(long id, COLORREF Tab::*which, COLORREF colour)
{
    const int index = GetTabIndex(id);
    if (index < 0)
        return 1;
    // The exchange hands back the old colour, so setting the same one again repaints nothing.
    if (std::exchange(m_tabs[index].*which, colour) != colour && m_hWnd)
        Invalidate();
    return 0;
}

int CUGTab::SetTabBackColor(long id, COLORREF colour) { return SetColour(id, &Tab::back, colour); }
int CUGTab::SetTabTextColor(long id, COLORREF colour) { return SetColour(id, &Tab::text, colour); }
int CUGTab::SetTabHBackColor(long id, COLORREF colour) { return SetColour(id, &Tab::currentBack, colour); }
int CUGTab::SetTabHTextColor(long id, COLORREF colour) { return SetColour(id, &Tab::currentText, colour); }

int CUGTab::SetTabFont(CFont* font)
{
    if (font)
        m_font = font;
    // All widths depend on the font, so they are measured before the tabs are painted again.
    Measure();
    Repaint(*this);
    return 0;
}

void CUGTab::LetGo(const CFont* font)
{
    if (font == m_font)
        SetTabFont(&m_defaultFont);
}

void CUGTab::ShowScrollbars(bool show)
{
    if (m_arrows.m_hWnd)
        m_arrows.ShowWindow(show ? SW_SHOW : SW_HIDE);
}

// --- sizes ---
int CUGTab::GetTabItemWidth(CString label)
{
    CClientDC dc(this);
    CFont* const old = dc.SelectObject(m_font);
    const int width = dc.GetTextExtent(label).cx;
    dc.SelectObject(old);
    // DrawTab starts the label 10 pixels from the tab's left, so a label of 30 gives a width of 40
    // and ends where the width ends.
    return width + 10;
}

void CUGTab::Measure()
{
    for (Tab& tab : m_tabs)
        tab.width = GetTabItemWidth(tab.label);
    AdjustScrollBars();
}

int CUGTab::TabLeft(int index)
{
    const auto add = [](int sum, const Tab& tab) { return sum + tab.width; };
    // The index may be the count but not more. With arrows of 34, an offset of 20 and widths of 50
    // and 60, tab 1 starts at 64 and the last one ends at 124.
    return std::accumulate(m_tabs.begin(), m_tabs.begin() + index, m_arrowsWidth - m_offset, add);
}

int CUGTab::TabAt(int x)
{
    for (int i = 0; i < GetTabCount(); ++i) {
        // Neighbours overlap by a little, and the left one wins there: a tab at 34 with width 50
        // takes 34 to 86, though the next starts at 84.
        if (x >= TabLeft(i) && x <= TabLeft(i) + m_tabs[i].width + 2)
            return i;
    }
    return -1;
}

int CUGTab::AdjustScrollBars()
{
    m_maxOffset = 0;
    if (m_tabs.empty())
        return 1;
    CRect client;
    GetClientRect(client);
    // The offset cancels out in the difference. Tabs of 300 in a client area of 234 with arrows of
    // 34 are 100 too wide, so the limit is 120; the extra 20 clear the last tab's slanted edge and
    // the splitter.
    const int tooWide = TabLeft(GetTabCount()) - TabLeft(0) - (client.right - m_arrowsWidth);
    if (tooWide >= 1)
        m_maxOffset = tooWide + 20;
    // Shorter labels or a wider window can lower the limit below the present offset.
    m_offset = std::min(m_offset, m_maxOffset);
    return 0;
}

void CUGTab::OnTabSizing(int width)
{
    // SizeTabs gets no width handed over, so the sheet must have the new one first.
    m_sheet->m_tabWidth = std::max(kNarrowestArea, width);
    m_ctrl->SizeTabs();
}

// --- painting ---
void CUGTab::OnPaint()
{
    if (!m_sheet->m_paintMode) {
        // Without this the area would stay invalid and WM_PAINT would come again and again.
        ValidateRect(nullptr);
        return;
    }
    CPaintDC dc(this);
    const int saved = dc.SaveDC();
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, GetSysColor(COLOR_BTNFACE));
    dc.SelectObject(m_font);
    dc.SetBkMode(TRANSPARENT);
    for (int i = 0; i < GetTabCount(); ++i) {
        if (i != m_current)
            DrawTab(dc, i, client.bottom - 1, m_tabs[i].text, m_tabs[i].back);
    }
    if (HasTab(m_current)) { // over its neighbours, and open to the cells above
        const Tab& tab = m_tabs[m_current];
        DrawTab(dc, m_current, client.bottom - 1, tab.currentText, tab.currentBack);
        const int left = TabLeft(m_current);
        // This wipes out the outline's upper edge between its two corners.
        dc.FillSolidRect(CRect(left + 1, 0, left + tab.width + 9, 1), tab.currentBack);
    }
    DrawSplitter(dc, client);
    if (m_arrows.m_hWnd) { // or everything would be painted
        m_arrows.Invalidate();
        m_arrows.UpdateWindow();
    }
    // OnSize puts the arrows one pixel down, which leaves this row free for the line.
    dc.FillSolidRect(CRect(0, 0, m_arrowsWidth + 1, 1), RGB(0, 0, 0));
    dc.RestoreDC(saved);
}

void CUGTab::DrawTab(CDC& dc, int index, int bottom, COLORREF text, COLORREF back)
{
    const int left = TabLeft(index), right = left + m_tabs[index].width;
    // The shape is wider above than below and reaches past the tab's width: left 34 and width 50
    // give 34 to 93 at the top and 41 to 86 at the bottom.
    const POINT outline[] = {{left, 0}, {left + 7, bottom}, {right + 2, bottom}, {right + 9, 0}};
    CBrush brush(back);
    CBrush* const old = dc.SelectObject(&brush);
    dc.Polygon(outline, static_cast<int>(std::size(outline)));
    dc.SelectObject(old);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextColor(text);
    dc.TextOut(left + 10, 1, m_tabs[index].label);
}

void CUGTab::DrawSplitter(CDC& dc, const CRect& client)
{
    const COLORREF face = GetSysColor(COLOR_BTNFACE);
    // From the right edge inwards, one pixel each. OnMouseMove takes the same six pixels as the
    // splitter: in a client area of 200 they are 194 to 199.
    const COLORREF lines[] = {RGB(0, 0, 0), GetSysColor(COLOR_BTNSHADOW), face, face, RGB(255, 255, 255), face};
    int x = client.right;
    for (const COLORREF line : lines) {
        --x;
        dc.FillSolidRect(CRect(x, 0, x + 1, client.bottom), line);
    }
}

// --- mouse ---
void CUGTab::OnLButtonDown(UINT flags, CPoint point)
{
    // Choosing a tab calls into the grid, which may destroy this window; after that call, members
    // may be used only if it is still there.
    const StillThere here(this);
    if (m_isOverSplitter) {
        // With the capture the drag goes on when the mouse leaves the narrow window.
        SetCapture();
        m_isSplitting = true;
    } else if (const int tab = TabAt(point.x); tab >= 0) {
        m_current = tab;
        CRect client;
        GetClientRect(client);
        // A tab that is cut off is scrolled in with a little of its neighbour. In a client area of
        // 234, a tab at 200 with width 50 has its right at 269, so the offset grows by 35, up to
        // the limit.
        const int left = TabLeft(tab) - 5, right = TabLeft(tab) + m_tabs[tab].width + 19;
        if (left < m_arrowsWidth)
            m_offset = std::max<int>(0, m_offset - (m_arrowsWidth - left));
        else if (right > client.right)
            m_offset = std::min<int>(m_maxOffset, m_offset + right - client.right);
        Invalidate();
        m_ctrl->OnTabSelected(m_tabs[tab].id);
    }
    if (here)
        CWnd::OnLButtonDown(flags, point);
}

void CUGTab::OnMouseMove(UINT, CPoint point)
{
    if (m_isSplitting) {
        // The window starts at 0, so the mouse's x is the new width; OnTabSizing raises small and
        // negative ones. The splitter flag is left alone meanwhile, which keeps the resize cursor.
        OnTabSizing(point.x);
        return;
    }
    CRect client;
    GetClientRect(client);
    m_isOverSplitter = point.x > client.right - 7;
}

BOOL CUGTab::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(m_isOverSplitter ? m_sheet->m_WEResizeCursor : LoadCursor(nullptr, IDC_ARROW));
    // TRUE keeps the default handling from setting another cursor.
    return TRUE;
}

void CUGTab::OnLButtonUp(UINT, CPoint)
{
    m_isSplitting = false;
    if (GetCapture() == this)
        ReleaseCapture();
}

void CUGTab::OnCaptureChanged(CWnd* next)
{
    CWnd::OnCaptureChanged(next);
    // The capture can be lost without a button release, and later mouse moves would then go on
    // resizing.
    m_isSplitting = false;
}

void CUGTab::OnHScroll(UINT code, UINT position, CScrollBar* bar)
{
    constexpr int kStep = 5;
    const int before = m_offset;
    // The other scroll codes move nothing. To the right a step is made while more than 5 pixels
    // are left, so the offset stays below the limit.
    if (code == SB_LINELEFT)
        m_offset = std::max(0, m_offset - kStep);
    else if (code == SB_LINERIGHT && m_offset < m_maxOffset - kStep)
        m_offset += kStep;
    if (m_offset != before)
        Invalidate();
    CWnd::OnHScroll(code, position, bar);
}

void CUGTab::OnRButtonDown(UINT, CPoint point)
{
    if (!m_sheet->m_enableMenu)
        return;
    // TabAt needs the client position, the menu the one on the screen, so the tab is looked up
    // before the point is converted. It is -1 beside the tabs.
    const int tab = TabAt(point.x);
    ClientToScreen(&point);
    m_ctrl->StartMenu(tab, 0, &point, TabSection);
}

// --- help ---
LRESULT CUGTab::OnHelpHitTest(WPARAM, LPARAM)
{
    // The answer depends on the current cell and not on the arguments, which is why OnHelpInfo can
    // pass zeros.
    return m_ctrl->OnGetContextHelpID(m_sheet->m_currentCol, m_sheet->m_currentRow, TabSection);
}

BOOL CUGTab::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    AfxGetApp()->WinHelp(OnHelpHitTest(0, 0), HELP_CONTEXT);
    return TRUE;
}
