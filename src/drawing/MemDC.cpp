#include "drawing/MemDC.h"

CMemDC::CMemDC(CDC* target, const CRect* area) : m_target(target), m_offScreen(!target->IsPrinting())
{
    CRect painted;
    if (area)
        painted = *area;
    else
        target->GetClipBox(painted);
    if (m_offScreen)
        m_offScreen = OpenBitmap(painted);
    if (!m_offScreen)
        BorrowTarget();
    FillSolidRect(painted, target->GetBkColor());
}

// Only what the target's clip lets through needs a picture. It counts as the target does, moved by whole pixels: so
// every unit falls on the same pixel in both.
bool CMemDC::OpenBitmap(CRect area)
{
    CRect clip;
    m_target->GetClipBox(clip);
    for (CRect* rect : {&area, &clip}) {
        m_target->LPtoDP(*rect);
        rect->NormalizeRect();
    }
    m_pixels = area & clip;
    if (!m_bitmap.CreateCompatibleBitmap(m_target, std::max(1, m_pixels.Width()), std::max(1, m_pixels.Height())))
        return false;

    CreateCompatibleDC(m_target);
    m_oldBitmap = SelectObject(&m_bitmap);
    SetMapMode(m_target->GetMapMode());
    SetWindowExt(m_target->GetWindowExt());
    SetViewportExt(m_target->GetViewportExt());
    SetWindowOrg(m_target->GetWindowOrg());
    SetViewportOrg(m_target->GetViewportOrg() - CSize(m_pixels.TopLeft()));
    SetBrushOrg(m_target->GetBrushOrg() - CSize(m_pixels.TopLeft())); // patterns go on where the last paint left them
    return true;
}

void CMemDC::BorrowTarget()
{
    m_bPrinting = m_target->m_bPrinting;
    SetOutputDC(m_target->m_hDC);
    SetAttribDC(m_target->m_hAttribDC);
}

CMemDC::~CMemDC()
{
    if (!m_offScreen) {
        m_hDC = m_hAttribDC = nullptr; // the target keeps them
        return;
    }
    const int saved = m_target->SaveDC();
    for (CDC* dc : {m_target, static_cast<CDC*>(this)}) {
        dc->SetMapMode(MM_TEXT);
        dc->SetWindowOrg(0, 0);
        dc->SetViewportOrg(0, 0);
    }
    m_target->BitBlt(m_pixels.left, m_pixels.top, m_pixels.Width(), m_pixels.Height(), this, 0, 0, SRCCOPY);
    m_target->RestoreDC(saved);
    SelectObject(m_oldBitmap);
}
