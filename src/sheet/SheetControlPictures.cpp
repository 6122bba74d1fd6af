// The pictures of an extended grid's cells, its own; and how cells let go of what the grid deletes.
#include "sheet/SheetControl.h"

#include "sheet/SheetHint.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTabs.h"

// Loads bitmaps, keeps them under numbers, and deletes them again together with every mention of
// them that the grid can find. KeepBitmap hands a bitmap over to m_bitmaps, and removing goes
// through DeleteObjects, which calls LetGo before it deletes. Fonts are deleted the same way.
int CUGCtrl::AddBitmap(UINT resourceID, LPCSTR resourceName)
{
    auto bitmap = std::make_unique<CBitmap>();
    if (resourceName)
        bitmap->LoadBitmap(resourceName);
    else
        bitmap->LoadBitmap(resourceID);
    return KeepBitmap(std::move(bitmap));
}

int CUGCtrl::AddBitmap(LPCSTR fileName)
{
    const HANDLE image = LoadImage(nullptr, fileName, IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE);
    if (!image)
        return -1;
    auto bitmap = std::make_unique<CBitmap>();
    // From here on the CBitmap owns the handle and frees it when it is destroyed.
    bitmap->Attach(static_cast<HBITMAP>(image));
    return KeepBitmap(std::move(bitmap));
}

int CUGCtrl::KeepBitmap(std::unique_ptr<CBitmap> bitmap)
{
    // The list holds a plain pointer; if it does not take the bitmap, the unique_ptr still owns it
    // and deletes it.
    const int index = m_bitmaps.AddPointer(bitmap.get());
    if (index >= 0)
        bitmap.release();
    return index;
}

int CUGCtrl::RemoveBitmap(int index)
{
    DeleteObjects({GetBitmap(index)});
    return m_bitmaps.DeletePointer(index);
}

int CUGCtrl::ClearAllBitmaps()
{
    std::vector<CGdiObject*> bitmaps;
    for (int i = 0; i < m_bitmaps.GetMaxCount(); ++i)
        bitmaps.push_back(GetBitmap(i));
    DeleteObjects(bitmaps);
    return m_bitmaps.EmptyList();
}

CBitmap* CUGCtrl::GetBitmap(int index) { return static_cast<CBitmap*>(m_bitmaps.GetPointer(index)); }

void CUGCtrl::DeleteObjects(const std::vector<CGdiObject*>& objects)
{
    // Must come first: LetGo compares the pointers with those in cells and uses dynamic_cast on
    // the objects, which have to be alive for that.
    LetGo(objects);
    for (CGdiObject* object : objects)
        delete object;
}

void CUGCtrl::LetGo(const std::vector<CGdiObject*>& objects)
{
    // The list may contain null for an empty slot; without this test, a cell that has no font or
    // bitmap would match it.
    const auto goes = [&](const CGdiObject* object) {
        return object && std::find(objects.begin(), objects.end(), object) != objects.end();
    };
    const auto clean = [&](CUGCell& cell) {
        if (goes(cell.GetFont()))
            cell.ClearProperty(ugpFont);
        if (goes(cell.GetBitmap()))
            cell.ClearProperty(ugpBitmap);
        if (goes(cell.GetBorderColor()))
            cell.ClearProperty(ugpBorderColor);
    };
    // All sheets are gone through, not just the current one, since the numbers belong to the grid
    // as a whole.
    for (auto& sheet : m_sheets) {
        if (goes(sheet->m_defFont))
            sheet->m_defFont = nullptr;
        clean(sheet->m_gridDefault);
        clean(sheet->m_headingDefault);
        for (SheetColumn& column : sheet->m_columns) {
            if (column.defaultCell)
                clean(*column.defaultCell);
        }
        sheet->m_ownSource.LetGo(objects);
    }
    clean(m_editing.cell);
    for (const CGdiObject* object : objects) {
        // Tabs and hint are told only of fonts, so pens and bitmaps are passed over.
        if (const auto font = dynamic_cast<const CFont*>(object)) {
            m_tabs->LetGo(font);
            m_hint->LetGo(font);
        }
    }
}
