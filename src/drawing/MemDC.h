// Paints off screen and copies the picture to its target when it goes out of scope:
//
//     CPaintDC paint(this);
//     CMemDC dc(&paint);
//     dc->TextOut(...);
//
// Drawing uses the target's own coordinates and starts on its background colour. A printer is drawn on directly.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CMemDC : public CDC
{
public:
    // Without an area: what the target's clip leaves. Not filled, it waits for whoever paints every pixel of it.
    explicit CMemDC(CDC* target, const CRect* area = nullptr, BOOL filled = TRUE);
    ~CMemDC() override;

    CMemDC* operator->() { return this; }
    operator CMemDC*() { return this; }

private:
    bool OpenBitmap(CRect area);
    void BorrowTarget(); // a printer, or a screen when there is no memory for a picture

    CBitmap m_bitmap;
    CBitmap* m_oldBitmap = nullptr;
    CDC* m_target;
    CRect m_pixels; // of the target, that the picture stands for
    BOOL m_offScreen;
};
