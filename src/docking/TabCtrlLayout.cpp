// Where the tabs, the buttons and the page stand.
#include "docking/TabCtrl.h"

#include "windows/WindowHelpers.h"

#include <numeric>

void TabCtrl::Update(bool redraw)
{
    if (redraw)
        Repaint(*this);
    Recalc(redraw);
}

void TabCtrl::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    Update(true);
}

bool TabCtrl::IsStripHidden() const { return m_tabs.empty() || (GetCount() == 1 && m_hideSingleTab); }

bool TabCtrl::Recalc(bool redraw)
{
    if (!m_hWnd)
        return true;
    GetClientRect(m_windowsArea);
    if (m_showBorder)
        m_windowsArea.DeflateRect(GetBorderWidth(), GetBorderWidth());
    m_ctrlArea = m_tabsArea = CRect();
    for (CRect& button : m_buttonRects)
        button = CRect();
    const bool hasStrip = !IsStripHidden();
    if (hasStrip)
        SplitOffCtrlArea();
    _HTAB* const disabled = RepairSelection();
    if (hasStrip)
        LayOutStrip();
    else if (GetCount() == 1)
        m_tabs[0]->rect = CRect(), m_tabs[0]->width = 0;
    PlaceToolTip();
    return ShowPage(redraw) && HidePage(GetTabWnd(disabled)); // the one that has come gets the focus
}

void TabCtrl::SplitOffCtrlArea()
{
    const int height = CalcCtrlAreaHeight();
    m_ctrlArea = m_windowsArea;
    if (m_layout == TAB_LAYOUT_TOP) {
        m_ctrlArea.bottom = m_windowsArea.top = m_ctrlArea.top + height;
        m_windowsArea.bottom = std::max(m_windowsArea.bottom, m_windowsArea.top);
    } else {
        m_ctrlArea.top = m_windowsArea.bottom = m_ctrlArea.bottom - height;
        m_windowsArea.top = std::min(m_windowsArea.top, m_windowsArea.bottom);
    }
}

// A disabled tab gives way to its nearest neighbour. Answers the one that is no longer selected.
_HTAB* TabCtrl::RepairSelection()
{
    _HTAB* const before = m_selected;
    if (!before)
        m_selected = GetFirstEnableTab();
    if (!IsDisable(before))
        return nullptr;
    _HTAB* const next = GetNextEnableTab(before);
    m_selected = next ? next : GetPrevEnableTab(before);
    return before;
}

// --- the strip ---

void TabCtrl::LayOutStrip()
{
    m_tabsArea = m_ctrlArea;
    m_tabsArea.DeflateRect(GetCtrlAreaPadding());
    CalcTabsWidth(); // a look may ask for the height of the tabs' area meanwhile

    if (HasButton(Close))
        PlaceButton(Close, GetCloseButtonHorzMargin());
    if (HasButton(Menu))
        PlaceButton(Menu, GetMenuButtonHorzMargin());
    if (HasButton(ScrollLeft)) {
        PlaceButton(ScrollRight, GetRightScrollButtonHorzMargin());
        PlaceButton(ScrollLeft, GetLeftScrollButtonHorzMargin());
    }

    const int visible = std::max(0, m_tabsArea.Width() - 1), full = GetFullTabsWidth();
    m_maxScrollOffset = std::max(0, full - visible);
    m_partialView = m_maxScrollOffset > 0;
    ScrollToWished();
    m_scrollOffset = std::clamp(m_scrollOffset, 0, m_maxScrollOffset);
    if (m_behavior == TAB_BEHAVIOR_SCROLL)
        PlaceTabs(NaturalWidths(), m_tabsArea.left - m_scrollOffset);
    else
        PlaceTabs(full <= visible ? NaturalWidths() : NarrowedWidths(visible, full), m_tabsArea.left);
}

bool TabCtrl::HasButton(Button button)
{
    if (!m_glyphs.HasImages())
        return false;
    switch (button) {
    case Close: return m_showClose && m_ability->CanShowCloseButton(this);
    case Menu: return m_showMenu && m_ability->CanShowMenuButton(this);
    default: return m_behavior == TAB_BEHAVIOR_SCROLL && m_showScroll && m_ability->CanShowScrollButtons(this);
    }
}

// At the right end of the tabs' area, which gives its room to it.
void TabCtrl::PlaceButton(Button button, const CRect& margin)
{
    const CSize size = GetSystemImageSize();
    const CPoint corner(m_tabsArea.right - margin.right - size.cx, (m_tabsArea.top + m_tabsArea.bottom - size.cy) / 2);
    m_buttonRects[button] = CRect(corner, size);
    m_tabsArea.right = corner.x - margin.left;
}

int TabCtrl::CalcCtrlAreaHeight() const
{
    CClientDC dc(const_cast<TabCtrl*>(this));
    int text = 0;
    for (const auto* font : {&m_font, &m_selectFont}) {
        font->SelectInto(&dc);
        text = std::max(text, dc.GetTextExtent("H", 1).cy);
    }
    const int image = std::max(m_images.ImageSize().cy, m_disabledImages.ImageSize().cy);
    const CRect tab = GetTabPadding(), area = GetCtrlAreaPadding();
    return area.top + std::max(tab.top + std::max(text, image) + tab.bottom, GetSystemImageSize().cy) + area.bottom;
}

// --- widths ---

int TabCtrl::CalcTabWidth(CDC* dc, Tab& tab) const
{
    const docking::HostImageList& images = tab.disabled ? m_disabledImages : m_images;
    const int image = tab.image != -1 && images.HasImages() ? images.ImageSize().cx + GetTabImageTextGap() : 0;
    int text = 0;
    for (const auto* font : {&m_font, &m_selectFont}) {
        font->SelectInto(dc);
        text = std::max(text, dc->GetTextExtent(tab.text).cx);
    }
    const CRect padding = GetTabPadding();
    return padding.left + image + text + GetTabExtraWidth(&tab) + padding.right;
}

void TabCtrl::CalcTabsWidth()
{
    const int least = GetTabMinWidth();
    int widest = least;
    CClientDC dc(this);
    for (const auto& tab : m_tabs) {
        tab->width = std::max(least, CalcTabWidth(&dc, *tab));
        widest = std::max(widest, tab->width);
    }
    if (m_equalTabs)
        for (const auto& tab : m_tabs)
            tab->width = widest;
}

std::vector<int> TabCtrl::NaturalWidths() const
{
    std::vector<int> widths;
    for (const auto& tab : m_tabs)
        widths.push_back(tab->width);
    return widths;
}

int TabCtrl::GetFullTabsWidth() const
{
    const std::vector<int> widths = NaturalWidths();
    const CRect margin = GetTabHorzMargin();
    return std::accumulate(widths.begin(), widths.end(), GetCount() * (margin.left + margin.right));
}

// Tabs wider than the average share what there is too much, each by its excess; the last one ends with the strip.
std::vector<int> TabCtrl::NarrowedWidths(int visible, int full) const
{
    const int least = GetTabMinWidth(), count = GetCount();
    const CRect horizontal = GetTabHorzMargin();
    const int margins = horizontal.left + horizontal.right;
    const int average = std::max(1, (visible - count * margins) / count);
    if (m_equalTabs)
        return std::vector<int>(count, std::max(least, average));

    std::vector<int> widths = NaturalWidths();
    int excess = 0;
    for (const int width : widths)
        excess += std::max(0, width - average);
    int end = m_tabsArea.left;
    for (int i = 0; i < count - 1; ++i) {
        int& width = widths[i];
        if (width > average) {
            const double cut = static_cast<double>(full - visible) * (width - average) / excess;
            width = std::max(least, width - static_cast<int>(cut + 0.5));
        }
        end += width + margins;
    }
    widths.back() = std::max(least, m_tabsArea.right - 1 - end - margins);
    return widths;
}

void TabCtrl::PlaceTabs(const std::vector<int>& widths, int x)
{
    const CRect margin = GetTabHorzMargin();
    for (int i = 0; i < GetCount(); ++i) {
        x += margin.left;
        m_tabs[i]->rect = CRect(x, m_tabsArea.top, x + widths[i], m_tabsArea.bottom);
        x += widths[i] + margin.right;
    }
}

// --- scrolling ---

// A tab that has just come has no place yet: the next layout that has room for tabs brings it into view.
void TabCtrl::EnsureVisible(_HTAB* tab)
{
    if (m_behavior == TAB_BEHAVIOR_SCROLL && IsExist(tab))
        m_wished = tab;
}

void TabCtrl::ScrollToWished()
{
    if (!m_wished || m_tabsArea.Width() <= 0)
        return;
    const CRect margin = GetTabHorzMargin();
    int left = margin.left;
    for (int i = 0; i < GetIndex(m_wished); ++i)
        left += m_tabs[i]->width + margin.right + margin.left;
    const int right = left + Look(std::exchange(m_wished, nullptr)).width;
    if (left < m_scrollOffset)
        m_scrollOffset = left;
    else if (right > m_scrollOffset + m_tabsArea.Width())
        m_scrollOffset = right - m_tabsArea.Width();
}

void TabCtrl::ScrollToBegin()
{
    if (m_behavior == TAB_BEHAVIOR_SCROLL)
        m_scrollOffset = 0, m_wished = nullptr;
}

void TabCtrl::ScrollToEnd()
{
    if (m_behavior == TAB_BEHAVIOR_SCROLL)
        m_scrollOffset = m_maxScrollOffset, m_wished = nullptr;
}

bool TabCtrl::IsTabVisible(_HTAB* tab, bool* partially) const
{
    const CRect& rect = Look(tab).rect;
    const bool visible = rect.right > m_tabsArea.left && rect.left < m_tabsArea.right;
    if (partially)
        *partially = visible && (rect.left < m_tabsArea.left || rect.right > m_tabsArea.right);
    return visible;
}
