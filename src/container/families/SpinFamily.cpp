#include "container/families/SpinFamily.h"

#include "RegisteredMessages.h"

BEGIN_MESSAGE_MAP(SpinFamily, ButtonFamily)
    ON_REGISTERED_MESSAGE(NEN_CHANGED, OnSpinPosChanged)
END_MESSAGE_MAP()

SpinFamily::SpinFamily()
{
    Of(WT_Spin).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->Spin_AddWnd(x, y, width, height, id);
    };
}

LRESULT SpinFamily::OnSpinPosChanged(WPARAM value, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnSpinPosChanged, static_cast<int>(value));
}
