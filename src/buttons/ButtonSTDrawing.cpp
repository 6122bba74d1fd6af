#include "buttons/ButtonST.h"

#include "drawing/Selected.h"

void CButtonST::DrawItem(LPDRAWITEMSTRUCT item)
{
    CDC* const dc = CDC::FromHandle(item->hDC);
    m_bPressedState = item->itemState & ODS_SELECTED || (m_bCheckBoxMode ? m_nCheckState : m_bMenuShown);
    m_bFocusState = (item->itemState & ODS_FOCUS) != 0;
    m_bDisabledState = (item->itemState & ODS_DISABLED) != 0;

    CRect rect = item->rcItem, caption = item->rcItem;
    dc->SetBkMode(TRANSPARENT);
    if (m_bTransparentBack) {
        if (!(m_isBackGiven ? m_back.Complete(*this) : m_back.Renew(*this)))
            return;
        m_back.Draw(dc, rect);
    } else {
        OnDrawBackground(dc, &rect);
    }
    OnDrawBorder(dc, &rect);

    CString title;
    GetWindowText(title);
    const BOOL hasTitle = !title.IsEmpty();
    if (m_pictures.icons[0])
        DrawTheIcon(dc, hasTitle, &item->rcItem, &caption, m_bPressedState, m_bDisabledState);
    if (m_pictures.bitmaps[0])
        DrawTheBitmap(dc, hasTitle, &item->rcItem, &caption, m_bPressedState, m_bDisabledState);
    if (hasTitle)
        DrawTheText(dc, title, &item->rcItem, &caption, m_bPressedState, m_bDisabledState);

    if (m_bFocusState && (!m_bFlatLook || m_bFlatFocus)) {
        rect.DeflateRect(3, 3);
        dc->DrawFocusRect(rect);
    }
}

DWORD CButtonST::OnDrawBackground(CDC* dc, CRect* rect)
{
    if (!m_bFlatLook && (m_bFocusState || m_bDefaultButton)) {
        CBrush black(RGB(0, 0, 0));
        dc->FrameRect(*rect, &black);
        rect->DeflateRect(1, 1);
    }
    dc->FillSolidRect(*rect, m_aColors[IsHot() ? kBackHot : m_bFocusState ? kBackFocus : kBack]);
    return kDone;
}

DWORD CButtonST::OnDrawBorder(CDC* dc, CRect* rect)
{
    const COLORREF light = GetSysColor(COLOR_BTNHIGHLIGHT), shadow = GetSysColor(COLOR_BTNSHADOW);
    if (m_bFlatLook) {
        if (m_bFlatBorder && IsHot())
            dc->Draw3dRect(*rect, m_bPressedState ? shadow : light, m_bPressedState ? light : shadow);
    } else if (m_bPressedState) {
        CBrush brush(shadow);
        dc->FrameRect(*rect, &brush);
    } else {
        CRect inner = *rect;
        inner.DeflateRect(1, 1);
        dc->Draw3dRect(*rect, light, GetSysColor(COLOR_3DDKSHADOW));
        dc->Draw3dRect(inner, GetSysColor(COLOR_3DLIGHT), shadow);
    }
    return kDone;
}

CRect CButtonST::PrepareImageRect(BOOL hasTitle, const CRect& item, CRect* caption, BOOL isPressed, CSize picture) const
{
    CPoint at(item.left + (item.Width() - picture.cx) / 2, item.top + (item.Height() - picture.cy) / 2);
    if (m_nImageAlign == kOver) {
        at = item.TopLeft();
    } else if (hasTitle && m_nImageAlign == kLeft) {
        at.x = item.left + m_ptImageMargin.x;
        caption->left += picture.cx + m_ptImageMargin.x;
    } else if (hasTitle && m_nImageAlign == kAbove) {
        at.y = m_ptImageMargin.y;
        caption->top += picture.cy;
    } else if (hasTitle && m_nImageAlign == kRight) {
        at.x = item.right - picture.cx - m_ptImageMargin.x;
        caption->right = caption->Width() - picture.cx - m_ptImageMargin.x;
        caption->left = m_ptImageMargin.x;
    } else if (m_nImageAlign == kRight) {
        at.y = item.top;
    }
    if (isPressed && !m_bCheckBoxMode)
        at += m_ptPressShift;
    return {at, picture};
}

void CButtonST::DrawTheIcon(CDC* dc, BOOL hasTitle, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled)
{
    const IconPicture& icon = *m_pictures.icons[m_pictures.icons[1] && ShowsSecond(isPressed)];
    const CRect place = PrepareImageRect(hasTitle, *item, caption, isPressed, icon.Size());
    dc->DrawState(place.TopLeft(), place.Size(), icon.Handle(), isDisabled ? DSS_DISABLED : DSS_NORMAL);
}

void CButtonST::DrawTheBitmap(CDC* dc, BOOL hasTitle, RECT* item, CRect* caption, BOOL isPressed, BOOL isDisabled)
{
    const MaskedPicture& bitmap = ShownBitmap(isPressed);
    const CRect place = PrepareImageRect(hasTitle, *item, caption, isPressed, bitmap.Size());
    if (isDisabled && m_bEmbossDisabledBitmap)
        bitmap.DrawEmbossed(dc, place.TopLeft());
    else
        bitmap.Draw(dc, place);
}

void CButtonST::DrawTheText(CDC* dc, LPCSTR title, RECT*, CRect* caption, BOOL isPressed, BOOL isDisabled)
{
    constexpr UINT kFormat = DT_WORDBREAK | DT_CENTER;
    if (isPressed && !m_bCheckBoxMode)
        caption->OffsetRect(m_ptPressShift);
    const CRect room = *caption;
    dc->DrawText(title, -1, caption, kFormat | DT_CALCRECT);
    caption->OffsetRect((room.Width() - caption->Width()) / 2, (room.Height() - caption->Height()) / 2);

    const auto write = [&](COLORREF colour) {
        dc->SetTextColor(colour);
        dc->DrawText(title, -1, caption, kFormat);
    };
    dc->SetBkMode(TRANSPARENT);
    if (isDisabled) { // engraved
        caption->OffsetRect(1, 1);
        write(GetSysColor(COLOR_3DHILIGHT));
        caption->OffsetRect(-1, -1);
        write(GetSysColor(COLOR_3DSHADOW));
        return;
    }
    write(m_aColors[IsHot() ? kTextHot : m_bFocusState ? kTextFocus : kText]);
}
