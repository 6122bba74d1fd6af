/*
 * Ends the edit of a cell once and tells the grid's window what came of it. LeaveBy notes the key
 * and gives the focus away; losing it brings an InPlace editor to EndEdit, which sends the result
 * and then closes the window. Abandon closes without a report. Both set m_ended, so whichever
 * comes first decides and a second call does nothing.
 */
#include "grid/CellEditor.h"

#include "grid/GridCtrl.h"

CellEditor::CellEditor(const char* kind, int row, int col, const CString& text, UINT start)
    : m_initialText(text), m_kind(kind), m_row(row), m_col(col),
      m_startKey(IsEndKey(start) && GetKeyState(static_cast<int>(start)) < 0 ? start : 0)
{
}

bool CellEditor::IsReleaseOfStart(UINT key)
{
    if (key != m_startKey)
        return false;
    m_startKey = 0;
    return true;
}

void CellEditor::LeaveBy(UINT key)
{
    m_lastKey = key;
    Window()->GetParent()->SetFocus();
}

// The grid may open the next editor, and its owner may end any window, before the report returns: from there on only
// what is held here counts.
void CellEditor::EndEdit()
{
    // Set before the notice goes out, because a handler that moves the focus, or the closing
    // itself, can lead back here.
    if (std::exchange(m_ended, true))
        return;
    const HWND window = Window()->m_hWnd, owner = ::GetParent(window);
    const bool closesAtOnce = m_closesAtOnce;
    const std::string kind = m_kind;
    GV_DISPINFO end;
    end.hdr = {window, static_cast<UINT_PTR>(Window()->GetDlgCtrlID()), GRIDN_ENDEDIT};
    GV_ITEM& item = end.item;
    item.text = Result();
    // An unchanged text goes without GV_MASK_TEXT; CellEndEdit then gets what the cell holds after
    // the notice.
    item.mask = GV_MASK_PARAM | (IsChanged(item.text) ? GV_MASK_TEXT : 0);
    item.row = m_row, item.col = m_col;
    item.data = m_lastKey;

    ::SendMessage(owner, WM_NOTIFY, end.hdr.idFrom, reinterpret_cast<LPARAM>(&end));
    auto* grid = DYNAMIC_DOWNCAST(CGridCtrl, CWnd::FromHandlePermanent(owner));
    if (grid && grid->GetGridNotifyMsg()) {
        const CString left = item.mask & GV_MASK_TEXT ? item.text : grid->GetItemText(item.row, item.col);
        grid->GetGridNotifyMsg()->CellEndEdit(grid, kind, item.row, item.col, LPCSTR(left));
    }
    if (IsWindow(window))
        closesAtOnce ? ::SendMessage(window, WM_CLOSE, 0, 0) : ::PostMessage(window, WM_CLOSE, 0, 0);
}

void CellEditor::Abandon()
{
    if (!std::exchange(m_ended, true))
        ::PostMessage(Window()->m_hWnd, WM_CLOSE, 0, 0);
}
