// What the six standard controls share: a font, the colours that their parent chooses, and WM_COMMAND as the
// way to tell it something.
#pragma once

#include "controls/Control.h"

#include <string>

namespace controls {

class StandardControl : public Control
{
protected:
    using Control::Control;

    // WM_SETFONT, WM_GETFONT and WM_ENABLE, which all of them handle alike; then the system's own handling.
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;

    // False when the parent destroyed the control in answer.
    bool Command(UINT code) const;

    // Lets the parent set the context's colours; returns the brush for the background.
    HBRUSH Colours(HDC, UINT message) const;

    HFONT Font() const { return m_font ? m_font : static_cast<HFONT>(GetStockObject(SYSTEM_FONT)); }
    bool HasFocus() const { return GetFocus() == m_window; }
    bool IsEnabled() const { return IsWindowEnabled(m_window); }
    std::string Text() const;

private:
    HFONT m_font = nullptr;
};

// The window's context, for measuring and drawing outside WM_PAINT.
class WindowContext
{
public:
    explicit WindowContext(HWND window) : m_window(window), m_dc(GetDC(window)) {}
    ~WindowContext() { ReleaseDC(m_window, m_dc); }
    WindowContext(const WindowContext&) = delete;
    WindowContext& operator=(const WindowContext&) = delete;
    operator HDC() const { return m_dc; }

private:
    HWND m_window;
    HDC m_dc;
};

// The context of WM_PAINT.
class Painting
{
public:
    explicit Painting(HWND window) : m_window(window) { BeginPaint(window, &m_paint); }
    ~Painting() { EndPaint(m_window, &m_paint); }
    Painting(const Painting&) = delete;
    Painting& operator=(const Painting&) = delete;
    operator HDC() const { return m_paint.hdc; }

private:
    HWND m_window;
    PAINTSTRUCT m_paint {};
};

// What was typed, a character at a time: a double-byte one comes as two WM_CHAR.
class TypedCharacter
{
public:
    std::string Take(WPARAM character); // empty while its second byte is missing
    void Forget() { m_lead = 0; }

private:
    char m_lead = 0;
};

inline POINT PointOf(LPARAM lParam) { return {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}; }
inline bool IsKeyDown(int key) { return GetKeyState(key) < 0; }
}
