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
    const CSize size = CRect(info.rcImage).Size();
    CClientDC screen(nullptr);
    CBitmap picture, recoloured;
    picture.CreateCompatibleBitmap(&screen, size.cx, size.cy);
    {
        PictureDC dc(&screen, picture);
        dc.FillSolidRect(CRect(CPoint(0, 0), size), GetSysColor(COLOR_BTNFACE));
        m_ilTemplate.Draw(&dc, button.iBitmap, CPoint(0, 0), ILD_TRANSPARENT);
    }
    recoloured.Attach(MapColours(picture, Replacing(m_clrMask, colour)));
    images->Replace(button.iBitmap, &recoloured, nullptr);
    m_clrColorButton = colour;
    RedrawWindow();
}
