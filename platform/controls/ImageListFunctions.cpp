// The functions of image lists, and their handles.

#include "controls/ImageList.h"
#include "kernel/Handles.h"

using controls::ImageList;
using controls::Pixels;

namespace {

ImageList* Find(HIMAGELIST list) { return kernel::Find<ImageList>(list, kernel::Kind::ImageList); }

// Once registered, the list belongs to its handle and lives until ImageList_Destroy deletes it;
// without a handle the unique_ptr frees it here.
HIMAGELIST Give(std::unique_ptr<ImageList> list)
{
    if (!list->IsWhole())
        return nullptr;
    const HANDLE handle = kernel::Register(kernel::Kind::ImageList, list.get());
    if (handle)
        list.release();
    return static_cast<HIMAGELIST>(handle);
}
}

HIMAGELIST ImageList_Create(int width, int height, UINT flags, int count, int grow)
{
    // Reserve and Append divide by the picture size, so a zero must not get through.
    if (width <= 0 || height <= 0 || count < 0)
        return nullptr;
    return Give(std::make_unique<ImageList>(SIZE {width, height}, flags, count, grow));
}

BOOL ImageList_Destroy(HIMAGELIST handle)
{
    const auto list = Find(handle);
    if (!list)
        return FALSE;
    // The handle goes first, so that it does not outlast the list it leads to.
    kernel::Unregister(handle);
    delete list;
    return TRUE;
}

int ImageList_GetImageCount(HIMAGELIST handle)
{
    const auto list = Find(handle);
    return list ? list->Count() : 0;
}

BOOL ImageList_SetImageCount(HIMAGELIST handle, UINT count)
{
    const auto list = Find(handle);
    // A count too large for int turns negative, which Resize refuses.
    return list && list->Resize(static_cast<int>(count));
}

int ImageList_Add(HIMAGELIST handle, HBITMAP bitmap, HBITMAP mask)
{
    const auto list = Find(handle);
    // A null mask gives empty Pixels, and the new pictures stay opaque. Both bitmaps are only
    // copied from and remain the caller's.
    return list ? list->Add(Pixels(bitmap), Pixels(mask)) : -1;
}

int ImageList_AddMasked(HIMAGELIST handle, HBITMAP bitmap, COLORREF transparent)
{
    const auto list = Find(handle);
    return list ? list->Add(Pixels(bitmap), transparent) : -1;
}

int ImageList_ReplaceIcon(HIMAGELIST handle, int image, HICON icon)
{
    const auto list = Find(handle);
    if (!list || (image != -1 && !list->Has(image)))
        return -1;
    const int at = image == -1 ? list->Count() : image;
    // PutIcon writes into a picture that exists, so a new one is added first and taken away again
    // below if the icon cannot be read.
    if (image == -1 && !list->Resize(at + 1))
        return -1;
    if (list->PutIcon(at, icon))
        return at;
    if (image == -1)
        list->Resize(at);
    return -1;
}

BOOL ImageList_Replace(HIMAGELIST handle, int image, HBITMAP bitmap, HBITMAP mask)
{
    const auto list = Find(handle);
    return list && list->Replace(image, Pixels(bitmap), Pixels(mask));
}

BOOL ImageList_Remove(HIMAGELIST handle, int image)
{
    const auto list = Find(handle);
    if (!list)
        return FALSE;
    // -1 stands for all pictures and has to be handled before Has, which would refuse it.
    if (image == -1)
        return list->Resize(0);
    if (!list->Has(image))
        return FALSE;
    list->Remove(image);
    return TRUE;
}

BOOL ImageList_Draw(HIMAGELIST handle, int image, HDC dc, int x, int y, UINT style)
{
    // The zero size draws the whole picture; CLR_DEFAULT takes the list's background and, for
    // blending, the system's highlight colour.
    return ImageList_DrawEx(handle, image, dc, x, y, 0, 0, CLR_DEFAULT, CLR_DEFAULT, style);
}

BOOL ImageList_DrawEx(HIMAGELIST handle, int image, HDC dc, int x, int y, int width, int height, COLORREF back,
                      COLORREF fore, UINT style)
{
    const auto list = Find(handle);
    if (!list || !list->Has(image))
        return FALSE;
    list->Draw(image, dc, {x, y}, {width, height}, back == CLR_DEFAULT ? list->Back() : back, fore, style);
    return TRUE;
}

COLORREF ImageList_SetBkColor(HIMAGELIST handle, COLORREF colour)
{
    const auto list = Find(handle);
    return list ? list->SetBack(colour) : CLR_NONE;
}

COLORREF ImageList_GetBkColor(HIMAGELIST handle)
{
    const auto list = Find(handle);
    return list ? list->Back() : CLR_NONE;
}

HICON ImageList_GetIcon(HIMAGELIST handle, int image, UINT)
{
    const auto list = Find(handle);
    // The icon is newly made, and the caller has to destroy it.
    return list && list->Has(image) ? list->Icon(image) : nullptr;
}

BOOL ImageList_GetIconSize(HIMAGELIST handle, int* width, int* height)
{
    const auto list = Find(handle);
    if (!list || !width || !height)
        return FALSE;
    *width = list->Size().cx;
    *height = list->Size().cy;
    return TRUE;
}

BOOL ImageList_GetImageInfo(HIMAGELIST handle, int image, IMAGEINFO* info)
{
    const auto list = Find(handle);
    if (!list || !list->Has(image) || !info)
        return FALSE;
    // The bitmaps handed out remain the list's; the mask is deleted at the next change to the
    // pictures.
    list->Describe(image, *info);
    return TRUE;
}

// width: of one image, 0 for square ones; the height is the picture's.
HIMAGELIST ImageList_LoadImage(HINSTANCE module, LPCSTR name, int width, int grow, COLORREF mask, UINT kind, UINT flags)
{
    if (kind != IMAGE_BITMAP)
        return nullptr;
    const auto bitmap = static_cast<HBITMAP>(LoadImage(module, name, IMAGE_BITMAP, 0, 0, flags));
    BITMAP facts {};
    if (!bitmap || !GetObject(bitmap, sizeof facts, &facts))
        return nullptr;
    // A bitmap 80 wide and 16 high with width 0 gives squares of 16, thus room for 5.
    const int each = width ? width : facts.bmHeight;
    const HIMAGELIST list = ImageList_Create(each, facts.bmHeight, ILC_COLOR24 | (mask == CLR_NONE ? 0 : ILC_MASK),
                                             facts.bmWidth / each, grow);
    // Creating the list only reserved room; the pictures come in here.
    if (list)
        ImageList_AddMasked(list, bitmap, mask);
    // The list has copied the pixels, so the bitmap is freed whether or not a list was made.
    DeleteObject(bitmap);
    return list;
}

HIMAGELIST ImageList_Duplicate(HIMAGELIST handle)
{
    const auto list = Find(handle);
    // The copy has its own pixels and handle and must be destroyed separately.
    return list ? Give(std::make_unique<ImageList>(*list)) : nullptr;
}
