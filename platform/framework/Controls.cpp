// The classes of the basic controls: owner-drawing reaches the control's own members first, texts come as CString.
#include "framework.h"

IMPLEMENT_DYNAMIC(CStatic, CWnd)
IMPLEMENT_DYNAMIC(CButton, CWnd)
IMPLEMENT_DYNAMIC(CEdit, CWnd)
IMPLEMENT_DYNAMIC(CListBox, CWnd)
IMPLEMENT_DYNAMIC(CComboBox, CWnd)
IMPLEMENT_DYNAMIC(CScrollBar, CWnd)

BOOL CButton::OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    if (message != WM_DRAWITEM)
        return CWnd::OnChildNotify(message, wParam, lParam, result);
    DrawItem(reinterpret_cast<LPDRAWITEMSTRUCT>(lParam));
    return TRUE;
}

int CEdit::GetLine(int line, LPSTR text, int size) const
{
    const WORD room = static_cast<WORD>(size);
    memcpy(text, &room, sizeof room);
    return static_cast<int>(SendMessage(EM_GETLINE, line, reinterpret_cast<LPARAM>(text)));
}

// What list and combo boxes alike are asked about their items.
template <class Box> static bool HandleItem(Box& box, UINT message, LPARAM lParam, LRESULT* result)
{
    switch (message) {
    case WM_DRAWITEM: box.DrawItem(reinterpret_cast<LPDRAWITEMSTRUCT>(lParam)); return true;
    case WM_MEASUREITEM: box.MeasureItem(reinterpret_cast<LPMEASUREITEMSTRUCT>(lParam)); return true;
    case WM_DELETEITEM: box.DeleteItem(reinterpret_cast<LPDELETEITEMSTRUCT>(lParam)); return true;
    case WM_COMPAREITEM: {
        const int order = box.CompareItem(reinterpret_cast<LPCOMPAREITEMSTRUCT>(lParam));
        if (result)
            *result = order;
        return true;
    }
    default: return false;
    }
}

BOOL CListBox::OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    return HandleItem(*this, message, lParam, result) || CWnd::OnChildNotify(message, wParam, lParam, result);
}

BOOL CComboBox::OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    return HandleItem(*this, message, lParam, result) || CWnd::OnChildNotify(message, wParam, lParam, result);
}

void CListBox::GetText(int item, CString& text) const
{
    const int length = GetTextLen(item);
    if (length < 0) {
        text.Empty();
        return;
    }
    GetText(item, text.GetBuffer(length));
    text.ReleaseBuffer(length);
}

void CComboBox::GetLBText(int item, CString& text) const
{
    const int length = GetLBTextLen(item);
    if (length < 0) {
        text.Empty();
        return;
    }
    GetLBText(item, text.GetBuffer(length));
    text.ReleaseBuffer(length);
}

UINT CListBox::ItemFromPoint(CPoint point, BOOL& outside) const
{
    const auto found = static_cast<DWORD>(SendMessage(LB_ITEMFROMPOINT, 0, MAKELPARAM(point.x, point.y)));
    outside = HIWORD(found) != 0;
    return LOWORD(found);
}
