/*
 * Makes the pictures a button draws, and the toned versions of them. An icon stays a single
 * handle, while a bitmap gets a one-bit mask at construction and has its clear pixels blackened to
 * suit. Drawing relies on that pair: the mask cuts a hole in the target with AND, then the bitmap
 * fills it with OR. Both tones keep black as it is, so a toned bitmap can work with a copy of the
 * first one's mask.
 */
#include "buttons/ButtonPictures.h"

#include "drawing/MappedBitmap.h"
#include "drawing/Selected.h"

COLORREF Darker(COLORREF colour)
{
    // The cast drops the fraction: 200 becomes 150, and 255 becomes 191.
    const auto less = [](BYTE channel) { return BYTE(channel - channel * 0.25); };
    return RGB(less(GetRValue(colour)), less(GetGValue(colour)), less(GetBValue(colour)));
}

COLORREF Grey(COLORREF colour)
{
    const BYTE grey = BYTE(0.299 * GetRValue(colour) + 0.587 * GetGValue(colour) + 0.114 * GetBValue(colour));
    return RGB(grey, grey, grey);
}

IconPicture::IconPicture(HICON icon) : m_icon(icon)
{
    ICONINFO info {};
    if (!GetIconInfo(icon, &info))
        return;
    m_size = SizeOf(info.hbmColor ? info.hbmColor : info.hbmMask);
    // GetIconInfo hands out copies of the icon's bitmaps, which are ours to delete.
    DeleteObject(info.hbmColor);
    DeleteObject(info.hbmMask);
}

HICON IconPicture::Toned(Tone tone) const
{
    ICONINFO info {};
    if (!GetIconInfo(m_icon, &info))
        return nullptr;
    const HBITMAP colours = std::exchange(info.hbmColor, MapColours(info.hbmColor, tone));
    // The new icon gets its own copies of the bitmaps, so all three can go afterwards.
    const HICON icon = info.hbmColor ? CreateIconIndirect(&info) : nullptr;
    DeleteObject(colours);
    DeleteObject(info.hbmColor);
    DeleteObject(info.hbmMask);
    return icon;
}

MaskedPicture::MaskedPicture(HBITMAP bitmap, COLORREF transparent) : m_bitmap(bitmap), m_size(SizeOf(bitmap))
{
    if (m_size != CSize())
        m_mask = CreateBitmap(m_size.cx, m_size.cy, 1, 1, nullptr);
    if (!m_mask)
        return;
    CDC image, shape;
    image.CreateCompatibleDC(nullptr);
    shape.CreateCompatibleDC(nullptr);
    const Selected first(image, m_bitmap), second(shape, m_mask);
    // In a blit to one bit per pixel, source pixels of the background colour turn white and all
    // others black.
    image.SetBkColor(transparent);
    shape.BitBlt(0, 0, m_size.cx, m_size.cy, &image, 0, 0, SRCCOPY);
    // On the way back white mask bits take the background colour and black ones the text colour,
    // so AND clears just the transparent pixels.
    image.SetBkColor(RGB(0, 0, 0));
    image.SetTextColor(RGB(255, 255, 255));
    image.BitBlt(0, 0, m_size.cx, m_size.cy, &shape, 0, 0, SRCAND);
}

MaskedPicture::MaskedPicture(const MaskedPicture& other, Tone tone)
    : m_bitmap(MapColours(other.m_bitmap, tone)),
      m_mask(m_bitmap ? static_cast<HBITMAP>(CopyImage(other.m_mask, IMAGE_BITMAP, 0, 0, LR_MONOCHROME)) : nullptr),
      m_size(SizeOf(m_bitmap))
{
}

MaskedPicture::~MaskedPicture()
{
    DeleteObject(m_bitmap);
    DeleteObject(m_mask);
}

void MaskedPicture::Draw(CDC* dc, const CRect& place) const
{
    CDC source;
    source.CreateCompatibleDC(dc);
    // The mask has no colours of its own: the target's text colour stands for its black bits, the
    // background colour for its white ones.
    const COLORREF text = dc->SetTextColor(RGB(0, 0, 0)), back = dc->SetBkColor(RGB(255, 255, 255));
    for (const auto& [bitmap, operation] : {std::pair(m_mask, SRCAND), std::pair(m_bitmap, SRCPAINT)}) {
        const Selected selected(source, bitmap);
        dc->BitBlt(place.left, place.top, place.Width(), place.Height(), &source, 0, 0, operation);
    }
    dc->SetTextColor(text);
    dc->SetBkColor(back);
}

void MaskedPicture::DrawEmbossed(CDC* dc, CPoint at) const
{
    CBitmap work;
    work.CreateCompatibleBitmap(dc, m_size.cx, m_size.cy);
    {
        PictureDC sheet(dc, work);
        const CRect all(CPoint(0, 0), m_size);
        sheet.FillSolidRect(all, RGB(255, 255, 255));
        Draw(&sheet, all);
    }
    dc->DrawState(at, m_size, &work, DSS_DISABLED);
}
