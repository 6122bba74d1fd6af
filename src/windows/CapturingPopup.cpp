#include "windows/CapturingPopup.h"

#include "windows/StillThere.h"

constexpr UINT kPageHidden = WM_APP + 1;

CapturingPopup::CapturingPopup() = default;
CapturingPopup::~CapturingPopup() = default;

bool CapturingPopup::HoldMouse(HWND owner)
{
    m_page = std::make_unique<PageWatch>(owner, [popup = m_hWnd] { ::PostMessage(popup, kPageHidden, 0, 0); });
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
