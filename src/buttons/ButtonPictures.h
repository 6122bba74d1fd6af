// The icons and bitmaps of a button. Each takes over what it is made from; a button's two places may share one.
#pragma once

#include "ZAMCommon.h"

// What makes the second picture out of the first. Black stays black.
typedef COLORREF (*Tone)(COLORREF);
COLORREF Darker(COLORREF); // by a quarter
COLORREF Grey(COLORREF);

class IconPicture
{
public:
    explicit IconPicture(HICON icon); // unreadable: the size is empty
    ~IconPicture() { DestroyIcon(m_icon); }
    IconPicture(const IconPicture&) = delete;
    IconPicture& operator=(const IconPicture&) = delete;

    HICON Handle() const { return m_icon; }
    CSize Size() const { return m_size; }
    HICON Toned(Tone) const; // the caller's

private:
    HICON m_icon;
    CSize m_size;
};

// A bitmap of which one colour is clear: those pixels are black once it is made, and white in the mask.
class MaskedPicture
{
public:
    MaskedPicture(HBITMAP, COLORREF transparent);
    MaskedPicture(const MaskedPicture&, Tone);
    ~MaskedPicture();
    MaskedPicture& operator=(const MaskedPicture&) = delete;

    HBITMAP Handle() const { return m_bitmap; }
    CSize Size() const { return m_size; } // empty: unreadable
    bool HasMask() const { return m_mask; }

    void Draw(CDC*, const CRect&) const; // from its upper left corner
    void DrawEmbossed(CDC*, CPoint) const;

private:
    HBITMAP m_bitmap, m_mask = nullptr;
    CSize m_size;
};
