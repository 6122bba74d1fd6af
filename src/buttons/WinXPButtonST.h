// A flat image button that gets a coloured face with an outline under the pointer, and may have a picture of its own
// while it is disabled.
#pragma once

#include "buttons/ButtonST.h"

class AFX_EXT_CLASS CWinXPButtonST : public CButtonST
{
public:
    DWORD SetRounded(COLORREF outline, BOOL rounded, BOOL repaint = TRUE);
    DWORD SetDisableBitmap(HBITMAP, COLORREF transparent); // the button deletes it; null: none
    DWORD SetDisableBitmap(int bitmapId, COLORREF transparent);

protected:
    DWORD OnDrawBackground(CDC*, CRect*) override;
    DWORD OnDrawBorder(CDC*, CRect*) override { return kDone; }
    void DrawTheBitmap(CDC*, BOOL hasTitle, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled) override;

private:
    BOOL m_bRoundedCorners = FALSE;
    COLORREF m_clrOutline = 0;
    std::shared_ptr<const MaskedPicture> m_DisabledBitmap;
};
