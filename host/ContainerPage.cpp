#include "ContainerPage.h"

BEGIN_MESSAGE_MAP(ContainerPage, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

int ContainerPage::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    m_page = CreateZAMContainerInstance(this, CRect(0, 0, 900, 600), 0);
    if (!m_page)
        return -1;
    dynamic_cast<CZAMContainer*>(m_page)->RegisterContainerListener(this);
    Build();
    return 0;
}

void ContainerPage::OnSize(UINT, int, int)
{
    CRect room;
    GetClientRect(room);
    if (CWnd* container = dynamic_cast<CWnd*>(m_page))
        container->MoveWindow(room);
}

void ContainerPage::OnDestroy()
{
    DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
    CWnd::OnDestroy();
}
