#include "container/Container.h"

#include "windows/WindowClass.h"
#include "windows/WindowHelpers.h"

IZAMContainer* CreateZAMContainerInstance(CWnd* parent, const RECT* rect, int poolSize)
{
    auto container = std::make_unique<CZAMContainer>(poolSize);
    if (!container->Create(parent, *rect, WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0))
        return nullptr;
    return container.release();
}

void DeleteZAMContainerInstance(IZAMContainer* instance)
{
    auto container = dynamic_cast<CZAMContainer*>(instance);
    if (!container)
        return;
    container->ForgetListener(); // the host may free it now, also within a report
    DiscardWindow(container);
}

CZAMContainer::CZAMContainer(int poolSize)
{
    m_nInitPoolSize = poolSize;
    const auto face = reinterpret_cast<HBRUSH>(static_cast<INT_PTR>(COLOR_BTNFACE + 1));
    if (!RegisterControlClass("ZAMVessel", CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS, IDC_ARROW, face))
        AfxThrowResourceException();
}

CZAMContainer::~CZAMContainer() { EndWindow(*this); }

BOOL CZAMContainer::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CScrollWnd::Create(parent, rect, style, id);
}
