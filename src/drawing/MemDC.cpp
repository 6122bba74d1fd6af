#include "drawing/MemDC.h"

CMemDC::CMemDC(CDC* target, const CRect* area) : m_target(target), m_offScreen(!target->IsPrinting())
{
    if (area)
        m_area = *area;
    else
        target->GetClipBox(m_area);
    if (m_offScreen)
        m_offScreen = OpenBitmap();
    if (!m_offScreen)
        BorrowTarget();
    FillSolidRect(m_area, target->GetBkColor());
}

// Only what the target's clip lets through needs a picture.
bool CMemDC::OpenBitmap()
{
    CRect device = m_area, clip;
    m_target->LPtoDP(device);
    m_target->GetClipBox(clip);
    m_target->LPtoDP(clip);
    device.NormalizeRect();
    clip.NormalizeRect();
    device.IntersectRect(device, clip);
    if (!m_bitmap.CreateCompatibleBitmap(m_target, std::max(1, device.Width()), std::max(1, device.Height())))
        return false;

    CreateCompatibleDC(m_target);
    m_oldBitmap = SelectObject(&m_bitmap);
    SetMapMode(m_target->GetMapMode());
    SetWindowExt(m_target->GetWindowExt());
    SetViewportExt(m_target->GetViewportExt());
    m_area = device;
    m_target->DPtoLP(m_area);
    SetWindowOrg(m_area.TopLeft());
    const CPoint brush = m_target->GetBrushOrg();
    SetBrushOrg(brush.x - device.left, brush.y - device.top); // patterns go on where the last paint left them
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
    m_target->BitBlt(m_area.left, m_area.top, m_area.Width(), m_area.Height(), this, m_area.left, m_area.top, SRCCOPY);
    SelectObject(m_oldBitmap);
}
