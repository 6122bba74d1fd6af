#include "docking/TabCtrlService.h"

// --- measures ---

CRect TabCtrl::Service::GetCtrlAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return control->GetLayout() == TAB_LAYOUT_TOP ? CRect(3, 1, 3, 2) : CRect(3, 2, 3, 1);
}

int TabCtrl::Service::GetTabMinWidth(TabCtrl* control, ITabCtrlRecalc*)
{
    CSize normal, disabled;
    control->GetImageSizes(&normal, &disabled);
    const CRect padding = control->GetTabPadding();
    return padding.left + std::max(normal.cx, disabled.cx) + padding.right;
}

// --- what lies under the pointer ---

_HTAB* TabCtrl::Service::HitTest(TabCtrl* control, ITabCtrlBehavior*, CPoint client)
{
    if (!CRect(control->GetTabsArea()).PtInRect(client))
        return nullptr;
    for (int i = 0; i < control->GetCount(); ++i) {
        CRect rect;
        control->GetTabRect(control->GetTab(i), rect);
        if (rect.PtInRect(client))
            return control->GetTab(i);
    }
    return nullptr;
}

bool TabCtrl::Service::SetCursor(TabCtrl* control, ITabCtrlBehavior*)
{
    CPoint pointer;
    GetCursorPos(&pointer);
    control->ScreenToClient(&pointer);
    if (!control->GetCursor() || !control->HitTest(pointer))
        return false;
    ::SetCursor(control->GetCursor());
    return true;
}

CToolTipCtrl* TabCtrl::Service::CreateToolTip(TabCtrl* control, ITabCtrlToolTip*)
{
    m_toolTip.DestroyWindow(); // of an earlier window of the control
    if (!m_toolTip.Create(control, TTS_ALWAYSTIP))
        return nullptr;
    SetClassLong(m_toolTip, GCL_STYLE, GetClassLong(m_toolTip, GCL_STYLE) | CS_DROPSHADOW);
    return &m_toolTip;
}

// --- passing on ---

int TabCtrlRecalcStub::GetBorderWidth(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetBorderWidth(control, nullptr);
}

CRect TabCtrlRecalcStub::GetCtrlAreaPadding(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetCtrlAreaPadding(control, nullptr);
}

CRect TabCtrlRecalcStub::GetWndsAreaPadding(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetWndsAreaPadding(control, nullptr);
}

CRect TabCtrlRecalcStub::GetTabHorzMargin(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetTabHorzMargin(control, nullptr);
}

CRect TabCtrlRecalcStub::GetTabPadding(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetTabPadding(control, nullptr);
}

int TabCtrlRecalcStub::GetTabImageTextGap(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetTabImageTextGap(control, nullptr);
}

int TabCtrlRecalcStub::GetTabMinWidth(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetTabMinWidth(control, nullptr);
}

CRect TabCtrlRecalcStub::GetLeftScrollButtonHorzMargin(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetLeftScrollButtonHorzMargin(control, nullptr);
}

CRect TabCtrlRecalcStub::GetRightScrollButtonHorzMargin(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetRightScrollButtonHorzMargin(control, nullptr);
}

CRect TabCtrlRecalcStub::GetMenuButtonHorzMargin(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetMenuButtonHorzMargin(control, nullptr);
}

CRect TabCtrlRecalcStub::GetCloseButtonHorzMargin(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetCloseButtonHorzMargin(control, nullptr);
}

int TabCtrlRecalcStub::GetTabExtraWidth(TabCtrl* control, ITabCtrlRecalc* base, _HTAB* tab)
{
    return base->GetTabExtraWidth(control, nullptr, tab);
}

_HTAB* TabCtrlBehaviorStub::HitTest(TabCtrl* control, ITabCtrlBehavior* base, CPoint client)
{
    return base->HitTest(control, nullptr, client);
}

bool TabCtrlBehaviorStub::SetCursor(TabCtrl* control, ITabCtrlBehavior* base)
{
    return base->SetCursor(control, nullptr);
}
