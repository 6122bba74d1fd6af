// Contexts of windows that are given back at the end of their scope, also when there is no memory to go on.
#pragma once

#include "win/user.h"

#include <utility>

namespace user {

class LentContext
{
public:
    explicit LentContext(HDC dc) : m_dc(dc) {}
    ~LentContext() { ReleaseDC(nullptr, m_dc); }
    LentContext(const LentContext&) = delete;
    LentContext& operator=(const LentContext&) = delete;
    operator HDC() const { return m_dc; }
    HDC Keep() { return std::exchange(m_dc, nullptr); } // it stays open

private:
    HDC m_dc;
};

class Painting // that of WM_PAINT
{
public:
    explicit Painting(HWND window) : m_window(window) { BeginPaint(window, &m_paint); }
    ~Painting() { EndPaint(m_window, &m_paint); }
    Painting(const Painting&) = delete;
    Painting& operator=(const Painting&) = delete;
    operator HDC() const { return m_paint.hdc; }
    const RECT& Area() const { return m_paint.rcPaint; }

private:
    HWND m_window;
    PAINTSTRUCT m_paint {};
};
}
