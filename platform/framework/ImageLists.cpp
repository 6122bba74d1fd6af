#include "afxcmn.h"

#include <memory>
#include <unordered_map>

IMPLEMENT_DYNCREATE(CImageList, CObject)

namespace {

struct ListObjects
{
    std::unordered_map<HIMAGELIST, CImageList*> made;
    std::unordered_map<HIMAGELIST, std::unique_ptr<CImageList>> passing;
};

// Outlives every static object that holds a list.
ListObjects& Objects()
{
    static auto& objects = *new ListObjects;
    return objects;
}
}

CImageList* CImageList::FromHandle(HIMAGELIST list)
{
    if (!list)
        return nullptr;
    ListObjects& objects = Objects();
    if (const auto made = objects.made.find(list); made != objects.made.end())
        return made->second;
    auto& passing = objects.passing[list];
    if (!passing) {
        passing = std::make_unique<CImageList>();
        passing->m_hImageList = list;
    }
    return passing.get();
}

void CImageList::DeleteTempMap()
{
    for (auto& [list, object] : Objects().passing)
        object->m_hImageList = nullptr; // the list is not theirs
    Objects().passing.clear();
}

BOOL CImageList::Attach(HIMAGELIST list)
{
    if (!list)
        return FALSE;
    DeleteImageList();
    m_hImageList = list;
    Objects().made[list] = this;
    return TRUE;
}

HIMAGELIST CImageList::Detach()
{
    Objects().made.erase(m_hImageList);
    return std::exchange(m_hImageList, nullptr);
}

BOOL CImageList::DeleteImageList()
{
    return m_hImageList && ImageList_Destroy(Detach());
}

BOOL CImageList::Create(UINT bitmapId, int width, int grow, COLORREF mask)
{
    const LPCSTR name = MAKEINTRESOURCE(bitmapId);
    return Attach(ImageList_LoadImage(AfxFindResourceHandle(name, RT_BITMAP), name, width, grow, mask, IMAGE_BITMAP, LR_DEFAULTCOLOR));
}
