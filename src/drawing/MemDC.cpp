#include "drawing/MemDC.h"

static bool CountsPixels(const CDC* dc) { return dc->GetMapMode() == MM_TEXT; }

CMemDC::CMemDC(CDC* target, const CRect* area, BOOL filled) : m_target(target), m_offScreen(!target->IsPrinting())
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
    if (filled)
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
    if (!CountsPixels(m_target)) {
        SetMapMode(m_target->GetMapMode());
        SetWindowExt(m_target->GetWindowExt());
        SetViewportExt(m_target->GetViewportExt());
    }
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
    const int saved = CountsPixels(m_target) ? 0 : m_target->SaveDC();
    if (saved) {
        m_target->SetMapMode(MM_TEXT);
        SetMapMode(MM_TEXT);
    }
    CRect area = m_pixels;
    m_target->DPtoLP(area);
    m_target->BitBlt(area.left, area.top, area.Width(), area.Height(), this, area.left, area.top, SRCCOPY);
    if (saved)
        m_target->RestoreDC(saved);
    SelectObject(m_oldBitmap);
}
