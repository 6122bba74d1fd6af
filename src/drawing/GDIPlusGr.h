// Smooth drawing off screen: a surface with transparency that is drawn onto its target when it goes out of scope.
#pragma once

#include "ZAMCommon.h"

#include "gdiplus.h"

class CGDIPlusGr
{
public:
    CGDIPlusGr(CDC* target, const RECT& area); // in the target's coordinates; without a target it does nothing
    virtual ~CGDIPlusGr();
    CGDIPlusGr(const CGDIPlusGr&) = delete;
    CGDIPlusGr& operator=(const CGDIPlusGr&) = delete;

    // Draws in the target's coordinates too. Null when there is no surface to draw on.
    Gdiplus::Graphics* GetGraphics() const { return m_graphics.get(); }

private:
    std::unique_ptr<Gdiplus::Bitmap> m_bitmap; // of the area alone
    std::unique_ptr<Gdiplus::Graphics> m_graphics;
    const CRect m_area;
    CDC* const m_target;
};
