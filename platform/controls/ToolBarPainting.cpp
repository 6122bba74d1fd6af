/*
 * Draws the bar from the items and states kept by the rest of the class and changes none of them.
 * Paint lays down the background and walks the items by Area, the same geometry that decides what
 * the mouse hits. PaintButton works out whether a button is down or hot, then has the frame drawn
 * before the picture that lies on it.
 */
#include "controls/ToolBar.h"

#include "controls/ImageList.h"
#include "gdi/Objects.h"

namespace controls {

void ToolBar::Paint(HDC dc) const
{
    RECT client = Client();
    Fill(dc, client, GetSysColor(COLOR_BTNFACE));
    if (!Has(CCS_NODIVIDER))
        DrawEdge(dc, &client, EDGE_ETCHED, BF_TOP);
    for (int i = 0; i < static_cast<int>(m_items.size()); ++i) {
        const RECT area = Area(i);
        if (RectVisible(dc, &area) && !m_items[i].Is(TBSTATE_HIDDEN))
            PaintButton(dc, i);
    }
}

void ToolBar::PaintButton(HDC dc, int index) const
{
    const Item& item = m_items[index];
    RECT area = Area(index);
    if (item.IsSeparator()) {
        if (IsFlat() && item.width <= kGap) { // a wider one is some control's place
            area.left += Width(area) / 2 - 1;
            DrawEdge(dc, &area, EDGE_ETCHED, BF_LEFT);
        }
        return;
    }
    const bool isDown = (index == m_pressed && m_isDown) || item.Is(TBSTATE_PRESSED),
               isHot = index == m_hot && IsEnabled();
    PaintFrame(dc, area, item, isDown, isHot);
    // A picture of 16 by 15 in a button of 23 by 22 begins at 3, 3, and at 4, 4 when pressed or
    // checked.
    const int shift = isDown || item.Is(TBSTATE_CHECKED);
    PaintPicture(
        dc,
        {area.left + (Width(area) - m_picture.cx) / 2 + shift, area.top + (Height(area) - m_picture.cy) / 2 + shift},
        item, isHot);
}

void ToolBar::PaintFrame(HDC dc, RECT area, const Item& item, bool isDown, bool isHot) const
{
    const bool isChecked = item.Is(TBSTATE_CHECKED);
    if (!IsFlat()) {
        DrawFrameControl(dc, &area, DFC_BUTTON,
                         DFCS_BUTTONPUSH | (isDown ? DFCS_PUSHED : 0) | (isChecked ? DFCS_CHECKED : 0));
        return;
    }
    if (isChecked && !isDown && !isHot) {
        // GDI draws a monochrome pattern brush in the text and background colours of the DC, so
        // these are set for the fill and then put back.
        const COLORREF text = SetTextColor(dc, GetSysColor(COLOR_3DFACE)),
                       back = SetBkColor(dc, GetSysColor(COLOR_3DHIGHLIGHT));
        FillRect(dc, &area, gdi::CheckeredBrush());
        SetTextColor(dc, text);
        SetBkColor(dc, back);
    }
    if (isDown || isChecked)
        DrawEdge(dc, &area, BDR_SUNKENOUTER, BF_RECT);
    else if (isHot)
        DrawEdge(dc, &area, BDR_RAISEDINNER, BF_RECT);
}

// A disabled button without a picture of its own for that looks engraved.
void ToolBar::PaintPicture(HDC dc, POINT at, const Item& item, bool isHot) const
{
    const bool isEnabled = item.Is(TBSTATE_ENABLED) && IsEnabled();
    // A disabled button may get Hot or Normal here, but Engrave works from the normal picture in
    // either case.
    const int kind = !isEnabled && m_images[Disabled] ? Disabled : isHot && m_images[Hot] ? Hot : Normal;
    if (isEnabled || kind == Disabled)
        ImageList_Draw(m_images[kind], item.image, dc, at.x, at.y, ILD_TRANSPARENT);
    else
        Engrave(dc, at, item.image);
}

// Pictures without a mask bring the buttons' face along: neither it nor white leaves a trace.
void ToolBar::Engrave(HDC dc, POINT at, int image) const
{
    const MemoryPicture picture(m_picture);
    const HBITMAP shape = CreateBitmap(m_picture.cx, m_picture.cy, 1, 1, nullptr);
    const HDC stencil = CreateCompatibleDC(nullptr);
    if (picture && shape) {
        const Selected selected(stencil, shape);
        Fill(picture.Context(), {0, 0, m_picture.cx, m_picture.cy}, GetSysColor(COLOR_BTNFACE));
        ImageList_Draw(m_images[Normal], image, picture.Context(), 0, 0, ILD_TRANSPARENT);
        // Copied to one bit per pixel, what equals the background colour becomes 1 and all else 0.
        // The first pass marks the button face and overwrites the new bitmap's undefined bits; the
        // second adds white to the marks. What is still 0 is the shape to engrave.
        for (const auto& [clear, operation] :
             {std::pair(GetSysColor(COLOR_BTNFACE), SRCCOPY), std::pair(DWORD(RGB(255, 255, 255)), SRCPAINT)}) {
            SetBkColor(picture.Context(), clear);
            BitBlt(stencil, 0, 0, m_picture.cx, m_picture.cy, picture.Context(), 0, 0, operation);
        }
    }
    // A bitmap can be selected into only one DC at a time, so the stencil goes before DrawState
    // uses the shape.
    DeleteDC(stencil);
    DrawState(dc, nullptr, nullptr, reinterpret_cast<LPARAM>(shape), 0, at.x, at.y, m_picture.cx, m_picture.cy,
              DST_BITMAP | DSS_DISABLED);
    DeleteObject(shape);
}
}
