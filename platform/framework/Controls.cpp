// The few members of the basic controls that are more than a message.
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

// Owner-drawn lists draw, measure, compare and delete through their own members.
template <class List> static bool answerAsList(List& list, UINT message, LPARAM lParam, LRESULT* result)
{
    switch (message) {
    case WM_DRAWITEM: list.DrawItem(reinterpret_cast<LPDRAWITEMSTRUCT>(lParam)); return true;
    case WM_MEASUREITEM: list.MeasureItem(reinterpret_cast<LPMEASUREITEMSTRUCT>(lParam)); return true;
    case WM_COMPAREITEM: *result = list.CompareItem(reinterpret_cast<LPCOMPAREITEMSTRUCT>(lParam)); return true;
    case WM_DELETEITEM: list.DeleteItem(reinterpret_cast<LPDELETEITEMSTRUCT>(lParam)); return true;
    }
    return false;
}

BOOL CListBox::OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    return answerAsList(*this, message, lParam, result) || CWnd::OnChildNotify(message, wParam, lParam, result);
}

BOOL CComboBox::OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    return answerAsList(*this, message, lParam, result) || CWnd::OnChildNotify(message, wParam, lParam, result);
}

int CEdit::GetLine(int line, LPSTR text, int size) const
{
    *reinterpret_cast<WORD*>(text) = static_cast<WORD>(size); // EM_GETLINE reads the room there
    return static_cast<int>(SendMessage(EM_GETLINE, line, (LPARAM)text));
}

template <class Control> static void readItem(const Control& control, int length, UINT message, int item, CString& text)
{
    if (length < 0) {
        text.Empty();
        return;
    }
    control.SendMessage(message, item, (LPARAM)text.GetBuffer(length));
    text.ReleaseBuffer();
}

void CListBox::GetText(int item, CString& text) const { readItem(*this, GetTextLen(item), LB_GETTEXT, item, text); }
void CComboBox::GetLBText(int item, CString& text) const
{
    readItem(*this, GetLBTextLen(item), CB_GETLBTEXT, item, text);
}

UINT CListBox::ItemFromPoint(CPoint p, BOOL& outside) const
{
    const LRESULT found = SendMessage(LB_ITEMFROMPOINT, 0, MAKELPARAM(p.x, p.y));
    outside = HIWORD(found) != 0;
    return LOWORD(found);
}
