#include "grid/EditorEnd.h"

#include "grid/GridCtrl.h"

void ReportEndOfEdit(const CWnd& editor, const char* kind, int row, int col, const CString& text, UINT key)
{
    const HWND owner = ::GetParent(editor.m_hWnd);
    GV_DISPINFO end;
    end.hdr = {editor.m_hWnd, static_cast<UINT_PTR>(editor.GetDlgCtrlID()), GRIDN_ENDEDIT};
    end.item.mask = GV_MASK_TEXT | GV_MASK_PARAM;
    end.item.row = row, end.item.col = col;
    end.item.text = text;
    end.item.data = key;

    // The grid may open the next editor before this returns, and its owner may end any window: from here on only what
    // is held here counts.
    ::SendMessage(owner, WM_NOTIFY, end.hdr.idFrom, reinterpret_cast<LPARAM>(&end));
    auto* grid = DYNAMIC_DOWNCAST(CGridCtrl, CWnd::FromHandlePermanent(owner));
    if (grid && grid->GetGridNotifyMsg())
        grid->GetGridNotifyMsg()->CellEndEdit(grid, kind, end.item.row, end.item.col, LPCSTR(end.item.text));
}
