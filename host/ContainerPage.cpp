/*
 * Keeps one container as large as the page's client area, and puts texts, cards and grids on it.
 * Creation makes the container, registers the page as its listener and only then calls Build, so a
 * derived page finds m_page ready. The free functions work on the container they are given and
 * keep nothing themselves.
 */
#include "ContainerPage.h"

BEGIN_MESSAGE_MAP(ContainerPage, PageWindow)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

int ContainerPage::OnCreate(LPCREATESTRUCT create)
{
    if (PageWindow::OnCreate(create) == -1)
        return -1;
    m_page = CreateZAMContainerInstance(this, CRect(0, 0, 1280, 900), 0);
    if (!m_page)
        return -1;
    Container().RegisterContainerListener(this);
    m_page->SetBkClr(kPaper);
    Build();
    return 0;
}

void ContainerPage::OnSize(UINT, int, int)
{
    // The sizes passed in go unused: the call may come from the window or from the container, and
    // the client area is right for both.
    CRect room;
    GetClientRect(room);
    if (m_page)
        Container().MoveWindow(room);
}

void ContainerPage::OnDestroy()
{
    // m_page is already null while the container is being deleted, so a size message in between
    // leaves it alone.
    DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
    PageWindow::OnDestroy();
}

void ContainerPage::Say(int& text, const std::string& news, const CRect& place, bool bold, int align)
{
    // -1 stands for no text yet. Otherwise the old one is removed first, or the two would lie on
    // top of each other.
    if (text != -1)
        m_page->DeleteBkText(text);
    text = AddText(*m_page, news, place, kBlue, bold, align);
    // Only the text's own place is repainted.
    m_page->InvalidateRect32(place.left, place.top, place.Width(), place.Height(), true, false);
}

int AddText(IZAMContainer& page, const std::string& text, const CRect& place, COLORREF colour, bool bold, int align)
{
    return page.AddBkText(text, place, "宋体", -12, colour, bold, false, false, align);
}

void AddCard(IZAMContainer& page, const CRect& place, const char* title)
{
    page.AddBkRegion(place, kWhite, kWhite, 0);
    page.AddLine(place.TopLeft(), CPoint(place.right, place.top), kBlue, 2, PS_SOLID);
    AddText(page, title, CRect(place.left + 12, place.top + 6, place.right, place.top + 26), kBlue, true);
}

void AddGrid(IZAMContainer& page, int& id, const CRect& place, int heads, int rows, int columns)
{
    page.Grid_AddWnd(place.left, place.top, place.Width(), place.Height(), id, "");
    page.Grid_SetGridBkColor(id, kWhite);
    page.Grid_SetGridLineColor(id, kLine);
    page.Grid_SetFixedBkColor(id, kHead);
    page.Grid_SetFixedTextColor(id, kQuiet);
    page.Grid_SetSelColor(id, RGB(209, 225, 247));
    page.Grid_SetFixedRowFont(id, 90, "宋体");
    page.Grid_SetNonFixedRowFont(id, 90, "宋体");
    // The head rows are part of the row count: 2 heads and 10 rows make 12.
    page.Grid_SetRowCount(id, heads + rows);
    page.Grid_SetColumnCount(id, columns);
    page.Grid_SetFixedRowCount(id, heads);
    page.Grid_SetListMode(id, true);
    page.Grid_SetSingleRowSelection(id, true);
    for (int row = 0; row < heads + rows; ++row)
        page.Grid_SetRowHeight(id, row, kRowHeight);
}
