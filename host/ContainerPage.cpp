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
    CRect room;
    GetClientRect(room);
    if (m_page)
        Container().MoveWindow(room);
}

void ContainerPage::OnDestroy()
{
    DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
    PageWindow::OnDestroy();
}

int AddText(IZAMContainer& page, const std::string& text, const CRect& place, COLORREF colour, bool bold)
{
    return page.AddBkText(text, place, "宋体", -12, colour, bold, false, false, 0);
}

void AddCard(IZAMContainer& page, const CRect& place, const char* title)
{
    page.AddBkRegion(place, kWhite, kWhite, 0);
    page.AddLine(place.TopLeft(), CPoint(place.right, place.top), kBlue, 2, PS_SOLID);
    AddText(page, title, CRect(place.left + 12, place.top + 6, place.right, place.top + 26), kBlue, true);
}
