/*
 * Shows a picture stretched over a window of its own class. Loading, unloading or a new colour
 * only asks for a paint, and OnPaint then fills the client area with the colour and draws the
 * picture over it.
 */
#include "controls/pictures/XPictureEx.h"

#include "drawing/MemDC.h"
#include "windows/StillThere.h"
#include "windows/WindowClass.h"
#include "windows/WindowHelpers.h"

static constexpr char kClass[] = "ZAMPicture";

BEGIN_MESSAGE_MAP(CXPictureEx, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

CXPictureEx::CXPictureEx() { RegisterWindowClass(); }

BOOL CXPictureEx::RegisterWindowClass()
{
    // A system colour stands for a class brush when 1 is added to its index.
    const auto face = reinterpret_cast<HBRUSH>(COLOR_BTNFACE + 1);
    if (!RegisterControlClass(kClass, CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW, face))
        AfxThrowResourceException();
    return TRUE;
}

BOOL CXPictureEx::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    return CWnd::Create(kClass, "", style, rect, parent, id);
}

BOOL CXPictureEx::Load(const char* path)
{
    // Without this check Invalidate could run on a window that was destroyed while the message box
    // was open.
    const StillThere here(this); // its message box may see this window's end
    const BOOL isLoaded = m_picture.LoadFromFile(path);
    if (here)
        Invalidate(FALSE); // else the one before would pass for it
    return isLoaded;
}

void CXPictureEx::UnLoad()
{
    m_picture.ReleasePicture();
    Repaint(*this);
}

void CXPictureEx::SetBkColor(COLORREF colour)
{
    // The colour is kept even without a window, for the first paint later on.
    if (std::exchange(m_back, colour) != colour && m_hWnd)
        Invalidate(FALSE);
}

void CXPictureEx::OnPaint()
{
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint);
    dc->FillSolidRect(client, m_back);
    m_picture.RenderToRect(dc, client);
}

void CXPictureEx::OnDestroy()
{
    CWnd::OnDestroy();
    m_picture.ReleasePicture();
}
