#include "docking/Drawing.h"
#include "docking/TabCtrl.h"
#include "windows/WindowHelpers.h"

using docking::VirtualWindow;

void TabCtrl::OnPaint()
{
    CPaintDC paint(this);
    if (!m_draw)
        return;
    VirtualWindow dc(&paint, this);
    m_draw->DrawBegin(this, &dc);
    if (!m_ctrlArea.IsRectEmpty()) {
        m_draw->DrawCtrlAreaBack(this, &dc, &m_ctrlArea);
        PaintTabs(&dc);
        PaintButtons(&dc);
    }
    PaintWindowsArea(&dc);
    CRect client;
    GetClientRect(client);
    if (m_showBorder && GetBorderWidth() > 0)
        m_draw->DrawBorder(this, &dc, &client);
    m_draw->DrawEnd(this, &dc);
}

// The selected tab lies on top of all others.
void TabCtrl::PaintTabs(CDC* dc)
{
    const CRect visible(m_tabsArea.left, m_tabsArea.top, std::max(m_tabsArea.left, m_tabsArea.right),
                        m_tabsArea.bottom);
    docking::RgnEx clip(&visible);
    dc->SelectClipRgn(&clip, RGN_COPY);
    CFont* const before = dc->GetCurrentFont();
    m_font.SelectInto(dc);
    const bool straight = m_draw->IsStraightOrder(this);
    for (int i = 0; i < GetCount(); ++i) {
        _HTAB* const tab = GetTab(straight ? i : GetCount() - 1 - i);
        if (tab != m_selected && IsTabVisible(tab, nullptr))
            m_draw->DrawTab(this, dc, tab, &clip);
    }
    if (m_selected) {
        if (m_active || !m_watchActivity)
            m_selectFont.SelectInto(dc);
        m_draw->DrawTab(this, dc, m_selected, &clip);
    }
    dc->SelectClipRgn(nullptr, RGN_COPY);
    dc->SelectObject(before);
}

void TabCtrl::PaintButtons(CDC* dc)
{
    const auto paint = [&](Button button, auto draw, auto... more) {
        const Item item {nullptr, button};
        const bool hover = m_hover == item && (!m_pushed || m_pushed == item);
        if (!m_buttonRects[button].IsRectEmpty())
            (m_draw->*draw)(this, dc, &m_buttonRects[button], hover, m_pushed == item, more...);
    };
    paint(ScrollLeft, &TabCtrlDraw::DrawButtonScrollLeft, m_scrollOffset > 0);
    paint(ScrollRight, &TabCtrlDraw::DrawButtonScrollRight, m_scrollOffset < m_maxScrollOffset);
    paint(Menu, &TabCtrlDraw::DrawButtonMenu, m_partialView);
    paint(Close, &TabCtrlDraw::DrawButtonClose);
}

void TabCtrl::PaintWindowsArea(CDC* dc)
{
    const CRect padding = GetWndsAreaPadding();
    if (!m_selected || !padding.IsRectNull())
        m_draw->DrawWndsAreaBack(this, dc, &m_windowsArea);
    const HWND page = Look(m_selected).page;
    if (m_selected && (!::IsChild(m_hWnd, page) || !IsShownWithin(m_hWnd, page))) { // it is gone
        CRect hole = m_windowsArea;
        hole.DeflateRect(padding);
        docking::FillSolidRect(dc, &hole, GetSysColor(COLOR_WINDOW));
    }
}
