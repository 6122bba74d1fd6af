// Tool tips of the tabs and buttons.
#include "docking/BadAllocation.h"
#include "docking/TabCtrlService.h"

static constexpr UINT_PTR kTool = 1; // the strip of tabs and buttons

void TabCtrl::SetButtonTip(Button button, const char* text)
{
    docking::Allocating([=, this] { m_buttonTips[button] = text; });
}

// False: the tip is there but cannot be used.
bool TabCtrl::CreateToolTip()
{
    static constexpr const char* kUsual[ButtonCount] = {"Close", "Menu", "Scroll Left", "Scroll Right"};
    m_toolTip = m_toolTipManager->CreateToolTip(this, m_service.get());
    if (!m_toolTip || !m_toolTip->m_hWnd)
        return true; // it works without
    if (!m_toolTip->AddTool(this, LPSTR_TEXTCALLBACK, CRect(), kTool))
        return false;
    try {
        for (const Button button : {Close, Menu, ScrollLeft, ScrollRight})
            if (m_buttonTips[button].IsEmpty())
                SetButtonTip(button, kUsual[button]);
        return true;
    } catch (const std::bad_alloc&) {
        return false;
    }
}

void TabCtrl::PlaceToolTip() const
{
    if (m_toolTip && m_toolTip->m_hWnd)
        m_toolTip->SetToolRect(const_cast<TabCtrl*>(this), kTool, m_ctrlArea);
}

BOOL TabCtrl::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    if (m_toolTips && m_toolTip && m_toolTip->m_hWnd)
        m_toolTip->RelayEvent(message);
    return !here || CWnd::PreTranslateMessage(message);
}

// The pointer came to another item: the next tip is about that one, and it waits from this move on.
bool TabCtrl::RestartToolTip()
{
    if (!m_toolTip || !m_toolTip->m_hWnd)
        return true;
    MSG move = *GetCurrentMessage();
    const StillThere here(this);
    m_toolTip->Pop();
    if (here && m_toolTips)
        m_toolTip->RelayEvent(&move);
    return static_cast<bool>(here);
}

// The host hears what the pages say, their own tips' questions too.
BOOL TabCtrl::OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    const auto& notice = *reinterpret_cast<const NMHDR*>(lParam);
    if (m_toolTip && notice.hwndFrom == m_toolTip->m_hWnd && notice.code == TTN_NEEDTEXT) {
        m_tipText = TipText();
        reinterpret_cast<TOOLTIPTEXT*>(lParam)->lpszText = m_tipText.GetBuffer(0);
        *result = 0;
    } else {
        *result = ::SendMessage(::GetParent(m_hWnd), WM_NOTIFY, wParam, lParam);
    }
    return TRUE;
}

CString TabCtrl::TipText() const
{
    if (m_hover.IsButton())
        return m_buttonTips[m_hover.button];
    const Tab& tab = Look(m_hover.tab);
    const int shown = std::min(tab.rect.right, m_tabsArea.right) - std::max(tab.rect.left, m_tabsArea.left);
    if (shown <= 0)
        return {};
    return !tab.toolTip.IsEmpty() || shown >= tab.width ? tab.toolTip : tab.text;
}
