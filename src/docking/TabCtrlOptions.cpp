// Managers, what the recalc manager answers, and image lists.
#include "docking/TabCtrlService.h"

void TabCtrl::InstallStyle(ITabCtrlStyle* style)
{
    SetDrawManager(style->GetDrawManager());
    SetRecalcManager(style->GetRecalcManager());
    SetBehaviorManager(style->GetBehaviorManager());
    SetToolTipManager(style->GetToolTipManager());
}

void TabCtrl::SetRecalcManager(ITabCtrlRecalc* manager) { m_recalc = manager ? manager : m_service.get(); }
void TabCtrl::SetBehaviorManager(ITabCtrlBehavior* manager) { m_behaviorManager = manager ? manager : m_service.get(); }
void TabCtrl::SetToolTipManager(ITabCtrlToolTip* manager) { m_toolTipManager = manager ? manager : m_service.get(); }

// --- measures: what a manager is asked is the control's to change, so it gets no const one ---

static TabCtrl* Asked(const TabCtrl* control) { return const_cast<TabCtrl*>(control); }

int TabCtrl::GetBorderWidth() const { return m_recalc->GetBorderWidth(Asked(this), m_service.get()); }
CRect TabCtrl::GetCtrlAreaPadding() const { return m_recalc->GetCtrlAreaPadding(Asked(this), m_service.get()); }
CRect TabCtrl::GetWndsAreaPadding() const { return m_recalc->GetWndsAreaPadding(Asked(this), m_service.get()); }
CRect TabCtrl::GetTabHorzMargin() const { return m_recalc->GetTabHorzMargin(Asked(this), m_service.get()); }
CRect TabCtrl::GetTabPadding() const { return m_recalc->GetTabPadding(Asked(this), m_service.get()); }
int TabCtrl::GetTabImageTextGap() const { return m_recalc->GetTabImageTextGap(Asked(this), m_service.get()); }
int TabCtrl::GetTabExtraWidth(_HTAB* tab) const
{
    return m_recalc->GetTabExtraWidth(Asked(this), m_service.get(), tab);
}
int TabCtrl::GetTabMinWidth() const { return m_recalc->GetTabMinWidth(Asked(this), m_service.get()); }
CRect TabCtrl::GetCloseButtonHorzMargin() const
{
    return m_recalc->GetCloseButtonHorzMargin(Asked(this), m_service.get());
}
CRect TabCtrl::GetMenuButtonHorzMargin() const
{
    return m_recalc->GetMenuButtonHorzMargin(Asked(this), m_service.get());
}
CRect TabCtrl::GetLeftScrollButtonHorzMargin() const
{
    return m_recalc->GetLeftScrollButtonHorzMargin(Asked(this), m_service.get());
}
CRect TabCtrl::GetRightScrollButtonHorzMargin() const
{
    return m_recalc->GetRightScrollButtonHorzMargin(Asked(this), m_service.get());
}

_HTAB* TabCtrl::HitTest(CPoint client) const
{
    return m_behaviorManager->HitTest(Asked(this), m_service.get(), client);
}

// --- images ---

bool TabCtrl::SetImageLists(CImageList* normal, CImageList* disabled)
{
    const bool copied = m_images.Copy(normal);
    return m_disabledImages.Copy(disabled) && copied;
}

void TabCtrl::SetImageListsRef(CImageList* normal, CImageList* disabled)
{
    m_images.Borrow(normal);
    m_disabledImages.Borrow(disabled);
}

void TabCtrl::GetImageLists(CImageList** normal, CImageList** disabled) const
{
    if (normal)
        *normal = m_images.Get();
    if (disabled)
        *disabled = m_disabledImages.Get();
}

void TabCtrl::GetImageSizes(CSize* normal, CSize* disabled) const
{
    if (normal)
        *normal = m_images.ImageSize();
    if (disabled)
        *disabled = m_disabledImages.ImageSize();
}

bool TabCtrl::SetDefaultSystemImageList()
{
    const auto glyphs = docking::MakeButtonGlyphs();
    return glyphs && SetSystemImageList(glyphs.get());
}
