// Smooth drawing off screen: an ARGB surface that is drawn onto its target when it goes out of scope.
#pragma once

#include "StdAfx.h"

#include "gdiplus.h"

class CGDIPlusGr
{
public:
    CGDIPlusGr(CDC* target, const RECT& area); // in the target's coordinates; without a target it does nothing
    virtual ~CGDIPlusGr();
    CGDIPlusGr(const CGDIPlusGr&) = delete;
    CGDIPlusGr& operator=(const CGDIPlusGr&) = delete;

    Gdiplus::Graphics* GetGraphics() const { return m_graphics; } // null when there is no surface to draw on

private:
    Gdiplus::Bitmap* m_bitmap = nullptr;
    Gdiplus::Graphics* m_graphics = nullptr;
    RECT m_area;
    CDC* m_target;
};
