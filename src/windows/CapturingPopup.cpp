#include "windows/CapturingPopup.h"

#include "windows/StillThere.h"

constexpr UINT kPageHidden = WM_APP + 1;

// Looks after a window that holds the owner.
class CapturingPopup::PageWatch : public CSubclassWnd
{
public:
    explicit PageWatch(CapturingPopup& popup) : m_popup(popup) {}

private:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        CapturingPopup& popup = m_popup; // this may go meanwhile
        const StillThere there(popup);
        const LRESULT result = CSubclassWnd::WindowProc(message, wParam, lParam);
        if (there && message == WM_WINDOWPOSCHANGED)
            popup.CheckPage();
        return result;
    }
    CapturingPopup& m_popup;
};

CapturingPopup::CapturingPopup() = default;
CapturingPopup::~CapturingPopup() = default;

// Closes the pop-up when its owner can't be seen any more: a window around it was hidden, or has no size, as those have
// that go back to a page's pool. Posted, as that window may be ending: the pop-up then ends with it, and tells nobody.
void CapturingPopup::CheckPage()
{
    bool isSeen = ::IsWindowVisible(m_owner);
    CRect place;
    for (HWND each = m_owner; isSeen && each; each = ::GetAncestor(each, GA_PARENT))
        isSeen = ::GetWindowRect(each, place) && !place.IsRectEmpty();
    if (!isSeen)
        PostMessage(kPageHidden);
}

bool CapturingPopup::HoldMouse(HWND owner)
{
    m_owner = owner;
    for (HWND each = owner; each && each != ::GetDesktopWindow(); each = ::GetAncestor(each, GA_PARENT))
        m_pages.emplace_back(std::make_unique<PageWatch>(*this))->HookWindow(each);
    const StillThere here(this);
    TakeMouseBack();
    if (!here)
        return false;
    m_state = Open;
    return m_ownsItself = true;
}

void CapturingPopup::TakeMouseBack()
{
    if (m_hWnd && ::GetCapture() != m_hWnd)
        SetCapture();
}

void CapturingPopup::LeaveMouse()
{
    if (::GetCapture() != m_hWnd)
        return;
    const StillThere here(this);
    if (m_state == Open)
        m_state = LeavingMouse;
    ReleaseCapture();
    if (here && m_state == LeavingMouse)
        m_state = Open;
}

void CapturingPopup::Close(std::function<void()> tell)
{
    if (m_state == Closing)
        return;
    const StillThere here(this);
    m_state = Closing;
    LeaveMouse();
    if (here && tell)
        tell();
    if (here)
        DestroyWindow();
}

LRESULT CapturingPopup::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    const StillThere here(this);
    if (message == WM_DESTROY)
        m_state = Closing;
    if (message == kPageHidden) {
        if (m_state == Open)
            OnPageHidden();
        return 0;
    }
    const LRESULT result = CWnd::WindowProc(message, wParam, lParam);
    if (message == WM_CAPTURECHANGED && here && m_state == Open)
        OnMouseTaken();
    return result;
}

void CapturingPopup::PostNcDestroy()
{
    CWnd::PostNcDestroy();
    if (m_ownsItself)
        delete this;
}
