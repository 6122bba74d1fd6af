/*
 * Lets a control use an image list, font or cursor either as its own duplicate or through the
 * host's pointer. In each holder, m_used is what the control works with and m_own is what the
 * holder has to free; after a successful copy, m_used points to m_own. Taking a new one frees the
 * old copy, unless the pointer borrowed is that of m_own itself.
 */
#include "docking/SharedLooks.h"

#include "StartUp.h"

namespace docking {

// --- image lists ---

bool HostImageList::Use(CImageList* list)
{
    m_used = list;
    m_size = {};
    int width, height;
    if (!list || !ImageList_GetIconSize(*list, &width, &height))
        return !list;
    m_size = {width, height};
    return true;
}

bool HostImageList::Copy(CImageList* list)
{
    const HIMAGELIST copy = list ? ImageList_Duplicate(*list) : nullptr;
    m_own.DeleteImageList();
    // Use(nullptr) succeeds even when the duplication failed, so the last test makes that case
    // false; asking for none stays true.
    return Use(copy && m_own.Attach(copy) ? &m_own : nullptr) && !list == !copy;
}

void HostImageList::Borrow(CImageList* list)
{
    if (list != &m_own)
        m_own.DeleteImageList();
    Use(list);
}

std::unique_ptr<CImageList> MakeButtonGlyphs()
{
    constexpr UINT kGlyphs = 10034;
    constexpr int kWidth = 14;
    auto list = std::make_unique<CImageList>();
    list->Attach(ImageList_LoadImage(LibraryModule(), MAKEINTRESOURCE(kGlyphs), kWidth, 0, RGB(255, 0, 255),
                                     IMAGE_BITMAP, LR_DEFAULTCOLOR));
    return list->m_hImageList ? std::move(list) : nullptr;
}

// --- fonts ---

bool HostFont::Copy(const LOGFONT* font)
{
    CFont copy; // the caller's record may be that of the font that goes
    if (font)
        copy.CreateFontIndirect(font);
    m_own.DeleteObject();
    m_used = m_own.Attach(copy.Detach()) ? &m_own : nullptr;
    return m_used;
}

bool HostFont::Copy(CFont* font)
{
    LOGFONT record;
    return Copy(font && font->GetLogFont(&record) ? &record : nullptr);
}

void HostFont::Borrow(CFont* font)
{
    if (font != &m_own)
        m_own.DeleteObject();
    m_used = font;
}

void HostFont::SelectInto(CDC* dc) const
{
    if (m_used && m_used->m_hObject)
        dc->SelectObject(m_used);
    else
        dc->SelectStockObject(SYSTEM_FONT);
}

// --- cursors ---

void HostCursor::Destroy()
{
    if (m_own)
        DestroyCursor(std::exchange(m_own, nullptr));
    m_used = nullptr;
}

bool HostCursor::Own(HCURSOR cursor)
{
    Destroy();
    m_own = cursor;
    m_used = cursor ? &m_own : nullptr;
    return cursor;
}

bool HostCursor::Load(HINSTANCE module, UINT id)
{
    return Own(id ? LoadCursor(module, MAKEINTRESOURCE(id)) : nullptr) || !id;
}

bool HostCursor::Copy(HCURSOR cursor)
{
    // The copy is made before Own destroys the previous cursor, so the holder's own handle may be
    // passed in.
    return Own(cursor ? static_cast<HCURSOR>(CopyImage(cursor, IMAGE_CURSOR, 0, 0, 0)) : nullptr) || !cursor;
}

// Keeps the address of the host's handle, not its value, so Get follows when the host changes it.
void HostCursor::Borrow(HCURSOR* cursor)
{
    if (cursor != &m_own)
        Destroy();
    m_used = cursor;
}
}
