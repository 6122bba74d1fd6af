// Guards for what a device context holds.
#pragma once

#include "ZAMCommon.h"

// What is changed of a context lasts until the end of the block: objects, colours, modes, clip and mapping. Texts and
// hatched lines leave the ground between them alone.
//
//     const ContextScope scope(dc, plot); // drawing stays within the plot
class ContextScope
{
public:
    explicit ContextScope(CDC* dc) : m_dc(dc), m_saved(dc->SaveDC()) { dc->SetBkMode(TRANSPARENT); }
    ContextScope(CDC* dc, const CRect& clip) : ContextScope(dc) { dc->IntersectClipRect(clip); }
    ~ContextScope() { m_dc->RestoreDC(m_saved); }
    ContextScope(const ContextScope&) = delete;
    ContextScope& operator=(const ContextScope&) = delete;

private:
    CDC* m_dc;
    int m_saved;
};

// Selects an object into a context until the end of the block. None: the context keeps what it has.
class Selected
{
public:
    Selected(HDC dc, HGDIOBJ object) : m_dc(dc), m_previous(object ? SelectObject(dc, object) : nullptr) {}
    Selected(const CDC* dc, const CGdiObject* object) : Selected(dc->m_hDC, object ? object->m_hObject : nullptr) {}
    ~Selected()
    {
        if (m_previous)
            SelectObject(m_dc, m_previous);
    }
    Selected(const Selected&) = delete;
    Selected& operator=(const Selected&) = delete;

private:
    HDC m_dc;
    HGDIOBJ m_previous;
};

// A context in memory that holds a picture until the end of the block: to copy from, or to draw into.
class PictureDC : public CDC
{
public:
    PictureDC(CDC* like, const CBitmap& picture)
    {
        CreateCompatibleDC(like);
        m_previous = ::SelectObject(m_hDC, picture.m_hObject);
    }
    ~PictureDC() override { ::SelectObject(m_hDC, m_previous); }

private:
    HGDIOBJ m_previous;
};
