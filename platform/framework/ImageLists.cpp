/*
 * Ties image list handles to their objects through one map shared by the whole process. Attach and
 * Detach keep m_hImageList and the map in step, and creation and destruction go through them.
 */
#include "framework/ObjectMap.h"

#include "afxcmn.h"

IMPLEMENT_DYNCREATE(CImageList, CObject)

namespace {

// Outlives every static object that holds a list.
auto& Lists()
{
    static auto& lists = *new framework::ObjectMap<CImageList, &CImageList::m_hImageList>;
    return lists;
}
}

CImageList* CImageList::FromHandle(HIMAGELIST list) { return Lists().Find(list); }
void CImageList::DeleteTempMap() { Lists().DropPassing(); }

BOOL CImageList::Attach(HIMAGELIST list)
{
    if (!list)
        return FALSE;
    // The list held so far is destroyed, so the new handle must not be the one already attached.
    DeleteImageList();
    m_hImageList = list;
    Lists().Attach(list, this);
    return TRUE;
}

HIMAGELIST CImageList::Detach()
{
    Lists().Detach(m_hImageList, this);
    return std::exchange(m_hImageList, nullptr);
}

BOOL CImageList::DeleteImageList() { return m_hImageList && ImageList_Destroy(Detach()); }

BOOL CImageList::Create(UINT bitmapId, int width, int grow, COLORREF mask)
{
    const LPCSTR name = MAKEINTRESOURCE(bitmapId);
    // width is that of a single image; the number of images follows from the width of the bitmap.
    return Attach(ImageList_LoadImage(AfxFindResourceHandle(name, RT_BITMAP), name, width, grow, mask, IMAGE_BITMAP,
                                      LR_DEFAULTCOLOR));
}
