// Device contexts and their handles, and what they draw by several calls.
#include "framework/ThreadState.h"
#include "gdi/Objects.h"

using framework::Thread;

IMPLEMENT_DYNCREATE(CDC, CObject)
IMPLEMENT_DYNAMIC(CPaintDC, CDC)
IMPLEMENT_DYNAMIC(CClientDC, CDC)
IMPLEMENT_DYNAMIC(CWindowDC, CDC)

CDC* CDC::FromHandle(HDC handle)
{
    CDC* dc = Thread().contexts.Find(handle);
    // A found wrapper that has no attribute handle yet takes the drawing handle for its queries as
    // well.
    if (dc && !dc->m_hAttribDC)
        dc->m_hAttribDC = handle;
    return dc;
}

void CDC::DeleteTempMap() { Thread().contexts.DropPassing(); }

BOOL CDC::Attach(HDC handle)
{
    if (!handle)
        return FALSE;
    // m_hDC is set while the arguments are evaluated, before the map does its work, so if the map
    // throws, ~CDC still finds the handle to give back.
    Thread().contexts.Attach(m_hDC = handle, this);
    SetAttribDC(handle);
    return TRUE;
}

HDC CDC::Detach()
{
    if (m_hDC)
        Thread().contexts.Detach(m_hDC, this);
    ReleaseAttribDC();
    return std::exchange(m_hDC, nullptr);
}

CDC::~CDC()
{
    // The destructors of the derived classes below have detached by now, so they end their handles
    // in their own way and leave nothing here.
    if (!m_hDC)
        return;
    const HDC handle = Detach();
    if (!::ReleaseDC(nullptr, handle)) // a window's, when there was no memory left to attach it
        ::DeleteDC(handle);
}

BOOL CDC::DeleteDC() { return m_hDC && ::DeleteDC(Detach()); }

CWnd* CDC::GetWindow() const { return CWnd::FromHandle(::WindowFromDC(m_hDC)); }

static void scale(SIZE& size, SIZE by, SIZE per)
{
    // The signs are dropped so that a flipped axis still gives a positive size: with a window
    // extent of 100 and a viewport extent of -200, 10 device units become 5 logical ones.
    size = {MulDiv(size.cx, abs(by.cx), abs(per.cx)), MulDiv(size.cy, abs(by.cy), abs(per.cy))};
}

void CDC::DPtoLP(LPSIZE size) const { scale(*size, GetWindowExt(), GetViewportExt()); }
void CDC::LPtoDP(LPSIZE size) const { scale(*size, GetViewportExt(), GetWindowExt()); }

void CDC::Draw3dRect(int x, int y, int width, int height, COLORREF topLeft, COLORREF bottomRight)
{
    // The second colour owns the shared corners. For 10 by 5 at the origin, the top line covers x
    // 0 to 8 and the left one y 0 to 3, while the right column and the bottom row run their full
    // length.
    FillSolidRect(x, y, width - 1, 1, topLeft);
    FillSolidRect(x, y, 1, height - 1, topLeft);
    FillSolidRect(x + width - 1, y, 1, height, bottomRight);
    FillSolidRect(x, y + height - 1, width, 1, bottomRight);
}

CBrush* CDC::GetHalftoneBrush()
{
    static CBrush* const brush = [] {
        auto* checkered = new CBrush;
        checkered->Attach(gdi::CheckeredBrush());
        return checkered;
    }();
    return brush;
}

CPaintDC::CPaintDC(CWnd* window) : m_hWnd(window->m_hWnd)
{
    if (!Attach(::BeginPaint(m_hWnd, &m_ps)))
        AfxThrowResourceException();
}

CPaintDC::~CPaintDC()
{
    // The handle leaves the map before EndPaint makes it invalid.
    Detach();
    ::EndPaint(m_hWnd, &m_ps);
}

// Without a window, GetDC gives the context of the whole screen.
CClientDC::CClientDC(CWnd* window) : m_hWnd(window ? window->m_hWnd : nullptr)
{
    if (!Attach(::GetDC(m_hWnd)))
        AfxThrowResourceException();
}

CClientDC::~CClientDC() { ::ReleaseDC(m_hWnd, Detach()); }

CWindowDC::CWindowDC(CWnd* window) : m_hWnd(window ? window->m_hWnd : nullptr)
{
    if (!Attach(::GetWindowDC(m_hWnd)))
        AfxThrowResourceException();
}

CWindowDC::~CWindowDC() { ::ReleaseDC(m_hWnd, Detach()); }
