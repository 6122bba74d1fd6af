// A page of several sections: each title can have a label on the navigation bar, which scrolls to it.
#include "container/Container.h"

#include "controls/SwitchEx.h"

static constexpr UINT kNavigate = WM_USER + 1;

bool CZAMContainer::CreateNavigate()
{
    // The bar belongs to the unique_ptr until it is complete, so a failed Create deletes it and
    // leaves m_pNavigate as it was.
    auto bar = std::make_unique<CSwitchEx>(m_hWnd, nullptr);
    if (!static_cast<CWnd&>(*bar).Create("SwitchEx", "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 0, 0), this, 13000))
        return false;
    bar->SetFontColorSchema(0x000000, 0x000080, 0x000000, 0x2D2D2D, 0x808080, 0x969696, 0xFFFF00, 0x00FFFF, 110, 14,
                            "宋体");
    bar->SetStyle(SWITCH_BUTTON);
    m_pNavigate = bar.release();
    return true;
}

// The member is null before the window goes, so the null checks of the other methods already hold
// while it is being discarded.
void CZAMContainer::Navigate_Delete() { DiscardWindow(std::exchange(m_pNavigate, nullptr)); }

void CZAMContainer::EnableNavigate(bool enable)
{
    if (m_pNavigate)
        m_pNavigate->ShowWindow(enable ? SW_SHOW : SW_HIDE);
}

void CZAMContainer::Navigate_SetFontColorSchema(COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4, COLORREF c5,
                                                COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, int fontHeight,
                                                const std::string& face)
{
    if (m_pNavigate)
        m_pNavigate->SetFontColorSchema(c1, c2, c3, c4, c5, c6, c7, c8, c9, fontHeight, face.c_str());
}

void CZAMContainer::Navigate_SetStyle(int style)
{
    if (m_pNavigate)
        m_pNavigate->SetStyle(static_cast<SwitchStyle>(style));
}

void CZAMContainer::Navigate_ShowWnd(int x, int y, int width, int height)
{
    if (!m_pNavigate)
        return;
    // Hidden while its labels are rebuilt. The refresh does not lay them out, since the old
    // rectangle is still in place; that follows once, with the new one.
    m_pNavigate->ShowWindow(SW_HIDE);
    Navigate_Refresh(false);
    m_rcNavigate.SetRect(x, y, x + width, y + height);
    Navigate_Resize();
    m_pNavigate->ShowWindow(SW_SHOW);
}

void CZAMContainer::Navigate_Refresh(bool resize)
{
    if (!m_pNavigate)
        return;
    m_pNavigate->ClearAllLabel();
    int label = 0;
    for (NavInfo& entry : m_vecNavInfo) {
        // Labels are numbered without gaps and hidden titles get none: with the second of three
        // hidden they are 0, kNoLabel, 1. The message numbers stay, so a click still finds its own
        // title.
        entry.label = entry.shown ? label++ : kNoLabel;
        if (entry.shown)
            m_pNavigate->InsertSwitchLabel(entry.label, entry.text, "", kNavigate, entry.message, 0, TRUE, 0);
    }
    if (resize)
        Navigate_Resize();
}

void CZAMContainer::Navigate_Resize()
{
    LayOutAnew(m_pNavigate, ClientRect(m_rcNavigate));
}

bool CZAMContainer::Navigate_Flush()
{
    if (!m_pNavigate)
        return false;
    m_vecNavInfo.clear();
    m_pNavigate->ClearAllLabel();
    Hide(m_pNavigate);
    m_rcNavigate.SetRectEmpty();
    return true;
}

// Between pages: the labels on the bar stand for nothing until it is shown again.
void CZAMContainer::RenumberNavigate()
{
    int message = 0;
    for (NavInfo& entry : m_vecNavInfo) {
        entry.message = message++;
        entry.label = kNoLabel;
    }
}

void CZAMContainer::AddNavInfo(int id, const CRect& place, const std::string& text)
{
    if (!m_pNavigate)
        return;
    // With 0, 1 and 2 given and title 1 deleted, the next number is 3; the count of entries would
    // give 2 again.
    int message = 0; // never one in use, also after a title has gone
    for (const NavInfo& entry : m_vecNavInfo)
        message = std::max(message, entry.message + 1);
    const int label = m_pNavigate->GetTabNum();
    m_pNavigate->InsertSwitchLabel(label, text.c_str(), kNavigate, message, 0, TRUE, 0);
    // A title made while the pool is being filled is entered as not shown, so the next
    // Navigate_Refresh leaves its label out.
    m_vecNavInfo.push_back(
        {label, id, message, place.left, place.top, !s_fillingPool, FormatStr(text, kNavigationText)});
    Navigate_Resize();
}

// Takes the title out of the list alone. Its label stays on the bar until Navigate_Refresh, and a
// click on it meanwhile finds no entry and scrolls nowhere.
void CZAMContainer::DeleteNavInfo(const int& id)
{
    const auto found =
        std::find_if(m_vecNavInfo.begin(), m_vecNavInfo.end(), [id](const NavInfo& entry) { return entry.id == id; });
    if (found != m_vecNavInfo.end())
        m_vecNavInfo.erase(found);
}

CString CZAMContainer::FormatStr(const std::string& text, int bytes)
{
    // Steps by whole characters, so a double-byte one is not cut in half. With a limit of 5 bytes,
    // three two-byte characters become two: 2 and 4 fit, 6 does not.
    const char* end = text.c_str();
    while (*end && CharNext(end) - text.c_str() <= bytes)
        end = CharNext(end);
    return {text.c_str(), static_cast<int>(end - text.c_str())};
}

LRESULT CZAMContainer::OnNavChanged(WPARAM message, LPARAM)
{
    constexpr int kAbove = 8; // a little of what is above the title shows
    // A title at y 100 scrolls to 92; one at 5 scrolls to 5, as 5 - 8 would lie above the page.
    for (const NavInfo& entry : m_vecNavInfo)
        if (entry.message == static_cast<int>(message))
            ScrollToPosition(CPoint(0, entry.y > kAbove ? entry.y - kAbove : entry.y));
    return -1;
}

LRESULT CZAMContainer::OnGoBack(WPARAM, LPARAM)
{
    GoHome();
    if (m_pNavigate)
        m_pNavigate->SetCurLabel(0);
    return 0;
}
