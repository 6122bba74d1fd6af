/*
 * Runs the page's navigation bar, whose labels stand for titles and scroll the page to them. Each
 * entry of m_vecNavInfo ties a title's id to a label on the bar and to a message number, by which
 * OnNavChanged finds the title again. InitWndPool makes the bar before the pool is filled,
 * Navigate_ShowWnd rebuilds its labels from the entries and shows it, and ForgetPage hides it
 * between pages. EndPage discards it.
 */
#include "container/families/TitleFamily.h"

#include "controls/SwitchEx.h"

void TitleFamily::InitWndPool(int count)
{
    // The bar comes first because AddNavInfo does nothing without one; if it cannot be made, the
    // pool is not filled either.
    if (!m_pNavigate && !CreateNavigate())
        return;
    PluginFamily::InitWndPool(count);
    // Numbers the entries from 0 in their order: three of them get 0, 1 and 2, and the next title
    // gets 3.
    RenumberNavigate();
}

bool TitleFamily::CreateNavigate()
{
    auto bar = std::make_unique<CSwitchEx>(m_hWnd, nullptr);
    if (!static_cast<CWnd&>(*bar).Create("SwitchEx", "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 0, 0), this, 13000))
        return false;
    bar->SetFontColorSchema(0x000000, 0x000080, 0x000000, 0x2D2D2D, 0x808080, 0x969696, 0xFFFF00, 0x00FFFF, 110, 14,
                            "宋体");
    bar->SetStyle(SWITCH_BUTTON);
    // Until here a failure deletes the bar by itself; from now on the member holds it until
    // EndPage.
    m_pNavigate = bar.release();
    return true;
}

void TitleFamily::EndPage()
{
    // The member is null before the window goes, so a call that comes in meanwhile finds no bar.
    DiscardWindow(std::exchange(m_pNavigate, nullptr));
    PluginFamily::EndPage();
}

void TitleFamily::ForgetPage()
{
    PluginFamily::ForgetPage();
    RenumberNavigate();
    m_rcNavigate.SetRectEmpty();
    if (!m_pNavigate)
        return;
    m_pNavigate->SetCurLabel(0);
    Hide(m_pNavigate);
}

void TitleFamily::EnableNavigate(bool enable)
{
    if (m_pNavigate)
        m_pNavigate->ShowWindow(enable ? SW_SHOW : SW_HIDE);
}

void TitleFamily::Navigate_SetFontColorSchema(COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4, COLORREF c5,
                                              COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, int fontHeight,
                                              const std::string& face)
{
    if (m_pNavigate)
        m_pNavigate->SetFontColorSchema(c1, c2, c3, c4, c5, c6, c7, c8, c9, fontHeight, face.c_str());
}

void TitleFamily::Navigate_SetStyle(int style)
{
    if (!m_pNavigate)
        return;
    // A style outside the range becomes the nearest valid one, so the cast never makes an unknown
    // SwitchStyle.
    m_pNavigate->SetStyle(static_cast<SwitchStyle>(std::clamp<int>(style, SWITCH_TAB, SWITCH_SPECIAL_V)));
    LayOutAnew(m_pNavigate, ClientRect(m_rcNavigate));
}

void TitleFamily::Navigate_ShowWnd(int x, int y, int width, int height)
{
    if (!m_pNavigate)
        return;
    // Hidden while its labels are rebuilt, so that no half-filled bar is seen.
    m_pNavigate->ShowWindow(SW_HIDE);
    Navigate_Refresh();
    m_rcNavigate = CRect(CPoint(x, y), CSize(width, height));
    LayOutAnew(m_pNavigate, ClientRect(m_rcNavigate));
    m_pNavigate->ShowWindow(SW_SHOW);
}

// Expects a bar; Navigate_ShowWnd has checked for one.
void TitleFamily::Navigate_Refresh()
{
    m_pNavigate->ClearAllLabel();
    int label = 0;
    for (NavInfo& entry : m_vecNavInfo) {
        // Labels count only the shown entries: shown, hidden, shown gives 0, kNoLabel, 1. Message
        // numbers stay as they are, so the two can differ.
        entry.label = entry.shown ? label++ : kNoLabel;
        if (entry.shown)
            m_pNavigate->InsertSwitchLabel(entry.label, entry.text, "", kNavigate, entry.message, 0, TRUE, 0);
    }
}

// Between pages: the labels on the bar stand for nothing until it is shown again.
void TitleFamily::RenumberNavigate()
{
    m_nextNavMessage = 0;
    for (NavInfo& entry : m_vecNavInfo) {
        entry.message = m_nextNavMessage++;
        entry.label = kNoLabel;
    }
}

TitleFamily::NavInfo* TitleFamily::FindNavInfo(int id)
{
    const auto found =
        std::find_if(m_vecNavInfo.begin(), m_vecNavInfo.end(), [id](const NavInfo& entry) { return entry.id == id; });
    return found == m_vecNavInfo.end() ? nullptr : &*found;
}

void TitleFamily::AddNavInfo(int id, const std::string& text)
{
    if (!m_pNavigate)
        return;
    // GetTabNum is read before the label goes in, so it is the place at the end that the new label
    // will take. A title made for the pool counts as not shown, and the next Navigate_Refresh
    // leaves it off the bar.
    NavInfo entry {id, m_nextNavMessage++, !IsFillingPool(), NavText(text), m_pNavigate->GetTabNum()};
    m_pNavigate->InsertSwitchLabel(entry.label, text.c_str(), kNavigate, entry.message, 0, TRUE, 0);
    m_vecNavInfo.push_back(std::move(entry));
    LayOutAnew(m_pNavigate, ClientRect(m_rcNavigate));
}

void TitleFamily::DeleteNavInfo(int id)
{
    if (const NavInfo* entry = FindNavInfo(id))
        m_vecNavInfo.erase(m_vecNavInfo.begin() + (entry - m_vecNavInfo.data()));
}

// Cuts the text to at most 60 bytes without splitting a double-byte character. After 59 single
// bytes, a two-byte character would end at 61, so the text stops at 59.
CString TitleFamily::NavText(const std::string& text)
{
    constexpr int kBytes = 60;
    const char* end = text.c_str();
    while (*end && CharNext(end) - text.c_str() <= kBytes)
        end = CharNext(end);
    return {text.c_str(), static_cast<int>(end - text.c_str())};
}

LRESULT TitleFamily::OnNavChanged(WPARAM message, LPARAM)
{
    constexpr int kAbove = 8; // a little of what is above the title shows
    for (const NavInfo& entry : m_vecNavInfo) {
        if (entry.message != static_cast<int>(message))
            continue;
        const int top = GetCtrlRect(entry.id).top;
        // A title at 100 scrolls the page to 92; one at 8 or less is taken as it is, so the
        // position does not go below zero through the subtraction.
        ScrollToPosition(CPoint(0, top > kAbove ? top - kAbove : top));
    }
    return -1;
}

LRESULT TitleFamily::OnGoBack(WPARAM, LPARAM)
{
    GoHome();
    if (m_pNavigate)
        m_pNavigate->SetCurLabel(0);
    return 0;
}
