#include "buttons/TrueColorToolBar.h"

#include "drawing/MappedBitmap.h"
#include "drawing/Selected.h"

CXTrueColorToolBar::~CXTrueColorToolBar() { DestroyWindow(); } // before the lists that it shows

static std::function<COLORREF(COLORREF)> Replacing(COLORREF from, COLORREF to)
{
    return [=](COLORREF colour) { return colour == from ? to : colour; };
}

void CXTrueColorToolBar::AttachToolbarImages(UINT bitmapId, int imageCount, int kind)
{
    const LPCSTR name = MAKEINTRESOURCE(bitmapId);
    CBitmap loaded, images;
    loaded.Attach(static_cast<HBITMAP>(LoadImage(AfxFindResourceHandle(name, RT_BITMAP), name, IMAGE_BITMAP, 0, 0,
                                                 LR_CREATEDIBSECTION | LR_DEFAULTSIZE)));
    if (!images.Attach(MapColours(loaded, Replacing(m_clrBackground, GetSysColor(COLOR_BTNFACE)))))
        return;

    CImageList list;
    list.Create(m_imageSize.cx, m_imageSize.cy, ILC_COLOR24, imageCount, 0);
    list.Add(&images, static_cast<CBitmap*>(nullptr));
    switch (kind) { // the bar lets go of the old one before it ends
    case kHot: SetHotImageList(&list); break;
    case kDisabled: SetDisabledImageList(&list); break;
    default: SetImageList(&list); kind = kNormal;
    }
    m_ilImages[kind].Attach(list.Detach());
}

// A picture of a list as the button shows it.
static void Copy(CImageList& list, int image, CSize size, CBitmap& copy)
{
    CClientDC screen(nullptr);
    copy.CreateCompatibleBitmap(&screen, size.cx, size.cy);
    PictureDC dc(&screen, copy);
    dc.FillSolidRect(CRect(CPoint(0, 0), size), GetSysColor(COLOR_BTNFACE));
    list.Draw(&dc, image, CPoint(0, 0), ILD_TRANSPARENT);
}

static void Colour(CImageList& list, int image, CSize size, const CBitmap& marks, COLORREF colour)
{
    constexpr DWORD kBrushWhereWhite = 0xE20746;
    CBitmap picture;
    Copy(list, image, size, picture);
    {
        CBrush brush(colour);
        PictureDC dc(nullptr, picture), where(nullptr, marks);
        const Selected colouring(&dc, &brush);
        dc.BitBlt(0, 0, size.cx, size.cy, &where, 0, 0, kBrushWhereWhite);
    }
    list.Replace(image, &picture, nullptr);
}

BOOL CXTrueColorToolBar::CreateTemplate(COLORREF mask)
{
    m_clrMask = mask;
    m_ilTemplate.DeleteImageList();
    CImageList* const images = GetImageList();
    return images && m_ilTemplate.Create(images);
}

void CXTrueColorToolBar::SetColorButton(UINT commandId, COLORREF colour)
{
    CImageList* const images = GetImageList();
    TBBUTTON button;
    IMAGEINFO info;
    if (!images || !GetButton(CommandToIndex(commandId), &button) || !m_ilTemplate.GetImageInfo(button.iBitmap, &info))
        return;
    // What the template marks is marked in the picture under the pointer too.
    const CSize size = CRect(info.rcImage).Size();
    CBitmap marks;
    marks.CreateBitmap(size.cx, size.cy, 1, 1, nullptr);
    {
        CBitmap marked;
        Copy(m_ilTemplate, button.iBitmap, size, marked);
        PictureDC from(nullptr, marked), to(nullptr, marks);
        from.SetBkColor(m_clrMask);
        to.BitBlt(0, 0, size.cx, size.cy, &from, 0, 0, SRCCOPY);
    }
    const auto hot = reinterpret_cast<HIMAGELIST>(SendMessage(TB_GETHOTIMAGELIST));
    for (CImageList* const list : {images, CImageList::FromHandle(hot)})
        if (list && button.iBitmap < list->GetImageCount())
            Colour(*list, button.iBitmap, size, marks, colour);
    m_clrColorButton = colour;
    RedrawWindow();
}
