// The members of the tree view that are more than a message, and the progress bar.
#include "afxcmn.h"

IMPLEMENT_DYNAMIC(CTreeCtrl, CWnd)
IMPLEMENT_DYNAMIC(CProgressCtrl, CWnd)

static TVITEM itemOf(HTREEITEM handle, UINT mask, LPCSTR text, int image, int selectedImage, UINT state, UINT stateMask,
                     LPARAM data)
{
    // The length of the text buffer is 0 here because it counts only when the control writes text
    // out; GetItemText sets it itself. The cast is there for the struct's sake: inserting and
    // setting just read the text.
    return {mask, handle, state, stateMask, const_cast<LPSTR>(text), 0, image, selectedImage, 0, data};
}

HTREEITEM CTreeCtrl::InsertItem(UINT mask, LPCSTR text, int image, int selectedImage, UINT state, UINT stateMask,
                                LPARAM data, HTREEITEM parent, HTREEITEM after)
{
    TVINSERTSTRUCT insert {parent, after, itemOf(nullptr, mask, text, image, selectedImage, state, stateMask, data)};
    return InsertItem(&insert);
}

BOOL CTreeCtrl::SetItem(HTREEITEM handle, UINT mask, LPCSTR text, int image, int selectedImage, UINT state,
                        UINT stateMask, LPARAM data)
{
    TVITEM item = itemOf(handle, mask, text, image, selectedImage, state, stateMask, data);
    return SetItem(&item);
}

// Not for TVIF_TEXT, as there is no buffer for the text. The other values start at zero, which is
// what the caller sees if the control fills nothing in.
TVITEM CTreeCtrl::Get(HTREEITEM handle, UINT mask, UINT stateMask) const
{
    TVITEM item = itemOf(handle, mask, nullptr, 0, 0, 0, stateMask, 0);
    GetItem(&item);
    return item;
}

// Doubles the buffer until the text clearly fits. A text of 300 characters fills the first 256 up
// to 255, which is not below 254, so it is read again with 512. The buffer is emptied before each
// try, so that a failed query counts as length 0 and ends the loop.
CString CTreeCtrl::GetItemText(HTREEITEM handle) const
{
    CString text;
    TVITEM item = itemOf(handle, TVIF_TEXT, nullptr, 0, 0, 0, 0, 0);
    int room = 128, got;
    do {
        room *= 2;
        item.pszText = text.GetBuffer(room);
        item.pszText[0] = '\0';
        item.cchTextMax = room;
        GetItem(&item);
        got = lstrlen(item.pszText);
        text.ReleaseBuffer();
    } while (got >= room - 2); // a double-byte character is not cut in two
    return text;
}

BOOL CTreeCtrl::GetItemImage(HTREEITEM handle, int& image, int& selectedImage) const
{
    TVITEM item = itemOf(handle, TVIF_IMAGE | TVIF_SELECTEDIMAGE, nullptr, 0, 0, 0, 0, 0);
    // The images are handed out even when this fails, and are then the zeros from itemOf.
    const BOOL found = GetItem(&item);
    image = item.iImage;
    selectedImage = item.iSelectedImage;
    return found;
}

BOOL CTreeCtrl::GetItemRect(HTREEITEM item, LPRECT rect, BOOL textOnly) const
{
    *reinterpret_cast<HTREEITEM*>(rect) = item; // the message reads the item there
    return Ask(TVM_GETITEMRECT, textOnly, rect);
}

HTREEITEM CTreeCtrl::HitTest(CPoint point, UINT* flags) const
{
    TVHITTESTINFO hit {point, 0, nullptr};
    HitTest(&hit);
    if (flags)
        *flags = hit.flags;
    // Null if the point is on no item.
    return hit.hItem;
}
