#include "drawing/GDIPlusGr.h"

CGDIPlusGr::CGDIPlusGr(CDC* target, const RECT& area) : m_area(area), m_target(target)
{
    if (!target)
        return;
    m_bitmap = std::make_unique<Gdiplus::Bitmap>(m_area.Width(), m_area.Height());
    if (m_bitmap->GetLastStatus() != Gdiplus::Ok)
        return;
    m_graphics = std::make_unique<Gdiplus::Graphics>(m_bitmap.get());
    m_graphics->SetSmoothingMode(Gdiplus::SmoothingModeHighQuality);
    m_graphics->TranslateTransform(-m_area.left, -m_area.top);
}

CGDIPlusGr::~CGDIPlusGr()
{
    if (m_graphics)
        Gdiplus::Graphics(m_target->m_hDC)
            .DrawImage(m_bitmap.get(), m_area.left, m_area.top, m_area.Width(), m_area.Height());
}
