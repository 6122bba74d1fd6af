#include "container/families/MenuFamily.h"

BEGIN_MESSAGE_MAP(MenuFamily, ContainerCore)
    ON_COMMAND_RANGE(kFirstItem, kLastItem, OnMenuRClick)
END_MESSAGE_MAP()

void MenuFamily::OnMenuRClick(UINT command)
{
    Tell(&CContainerListener::OnMenuRClick, static_cast<int>(command) - kFirstItem);
}
