#include "windows/CapturingPopup.h"

#include "windows/StillThere.h"

bool CapturingPopup::HoldMouse()
{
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
