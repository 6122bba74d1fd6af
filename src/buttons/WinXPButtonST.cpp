/*
 * Gives a CButtonST a filled, outlined face while it is hot and a separate picture while it is
 * disabled. The setters store their values and ask for a repaint; the drawing overrides read them
 * later. Where their special case does not apply, both overrides hand over to CButtonST.
 */
#include "buttons/WinXPButtonST.h"

#include "drawing/Selected.h"

DWORD CWinXPButtonST::SetRounded(COLORREF outline, BOOL rounded, BOOL repaint)
{
    m_clrOutline = outline;
    m_bRoundedCorners = rounded;
    Repaint(repaint);
    return kDone;
}

DWORD CWinXPButtonST::SetDisableBitmap(HBITMAP bitmap, COLORREF transparent)
{
    Repaint();
    if (m_DisabledBitmap && m_DisabledBitmap->Handle() == bitmap) // its clear pixels are black already
        return kDone;
    m_DisabledBitmap = bitmap ? std::make_shared<const MaskedPicture>(bitmap, transparent) : nullptr;
    if (!bitmap || m_DisabledBitmap->HasMask())
        return kDone;
    // The refused picture is taken out of the member before its size is read, so later drawing
    // falls back to CButtonST.
    return std::exchange(m_DisabledBitmap, nullptr)->Size() == CSize() ? kUnreadable : kNoMask;
}

DWORD CWinXPButtonST::SetDisableBitmap(int bitmapId, COLORREF transparent)
{
    const LPCSTR name = MAKEINTRESOURCE(bitmapId);
    const auto bitmap = LoadImage(AfxFindResourceHandle(name, RT_BITMAP), name, IMAGE_BITMAP, 0, 0, 0);
    const DWORD result = SetDisableBitmap(static_cast<HBITMAP>(bitmap), transparent);
    // A failed load passes null on, which drops the former picture; its kDone must not hide the
    // failure.
    return bitmap ? result : DWORD(kUnreadable);
}

DWORD CWinXPButtonST::OnDrawBackground(CDC* dc, CRect* rect)
{
    if (!IsHot())
        return CButtonST::OnDrawBackground(dc, rect);
    CBrush face(m_aColors[kBackHot]);
    CPen outline(PS_SOLID, 1, m_clrOutline);
    const Selected filled(dc, &face), framed(dc, &outline);
    if (m_bRoundedCorners)
        dc->RoundRect(*rect, CPoint(8, 8));
    else
        dc->Rectangle(*rect);
    return kDone;
}

void CWinXPButtonST::DrawTheBitmap(CDC* dc, BOOL hasTitle, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled)
{
    if (!isDisabled || !m_bEmbossDisabledBitmap || !m_DisabledBitmap)
        return CButtonST::DrawTheBitmap(dc, hasTitle, item, caption, isPressed, isDisabled);
    // Room is reckoned from the regular picture's size, not the disabled one's.
    const CSize size = ShownBitmap(isPressed).Size();
    m_DisabledBitmap->Draw(dc, PrepareImageRect(hasTitle, *item, caption, isPressed, size));
}
