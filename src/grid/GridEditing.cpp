// Editing cells. A cell opens its editor, which reports back at its end; cutting, clearing and pasting change cells by
// the same rules. The owner may refuse each change before and after it is made.

#include "grid/GridCtrl.h"
#include "windows/HeldKey.h"

void CGridCtrl::OnEditCell(int row, int col, CPoint point, UINT start)
{
    HideTitleTip();
    if (m_finishing || !IsValid(row, col) || !IsCellEditable(row, col))
        return;
    const StillThere here(this);
    EnsureVisible(row, col);
    CRect rect;
    if (!here || !IsCellVisible(row, col) || !GetShownRect(row, col, rect)
        || SendMessageToParent(row, col, GRIDN_BEGINEDIT) < 0 || !here)
        return;
    m_editedCell = CCellID(row, col); // whoever loses the focus may end the edit while it begins
    InvalidateCellRect(row, col);     // it looks otherwise under an editor, which may be smaller
    if (CGridCellBase* cell = GetCell(row, col))
        cell->Edit(row, col, rect, point, GRID_EDITOR_ID, start);
}

// The cell under edit is nearly always the focus cell, but the host may have moved the focus since.
void CGridCtrl::EndEditing()
{
    const StillThere here(this);
    const CCellID edited = std::exchange(m_editedCell, CCellID());
    if (CGridCellBase* cell = GetCell(edited.row, edited.col))
        cell->EndEdit();
    if (CGridCellBase* cell = here && !m_virtual ? GetCell(m_focus.row, m_focus.col) : nullptr)
        cell->EndEdit();
}

bool CGridCtrl::FinishEdit()
{
    if (!m_hWnd)
        return true;
    const StillThere here(this);
    const bool outer = std::exchange(m_finishing, true);
    NoteTyping();
    const LONG lastMessage = GetMessageTime();
    EndEditing();
    if (!here)
        return false;
    if (GetMessageTime() != lastMessage) // the owner has asked the person something, who begins anew after it
        m_interrupted = {};
    m_finishing = outer;
    return true;
}

// --- somebody may be typing still when the grid ends an edit, as for a row that comes: the next key belongs to it ---

CEdit* CGridCtrl::OpenTextEditor() const
{
    const CGridCellBase* cell = m_virtual ? nullptr : GetCell(m_editedCell.row, m_editedCell.col);
    return DYNAMIC_DOWNCAST(CEdit, cell ? cell->GetEditWnd() : nullptr);
}

void CGridCtrl::NoteTyping()
{
    const CEdit* editor = OpenTextEditor();
    if (!editor)
        return;
    m_interrupted = {.cell = m_editedCell, .before = GetItemText(m_editedCell.row, m_editedCell.col)};
    m_interrupted.time = GetTickCount();
    editor->GetWindowText(m_interrupted.text);
    editor->GetSel(m_interrupted.from, m_interrupted.to);
}

// Opens the editor again as it was, with the focus. False: nobody was typing there, or not lately.
bool CGridCtrl::ResumeEdit()
{
    constexpr DWORD kPause = 3000; // milliseconds
    if (m_finishing)
        return false;
    const Interrupted typing = m_interrupted;
    const CCellID& cell = m_interrupted.cell;
    const bool choseAnother = IsValid(m_focus) && m_focus != cell;
    if (!IsValid(cell) || choseAnother || GetTickCount() - typing.time > kPause) {
        m_interrupted = {};
        return false;
    }
    const StillThere here(this);
    const bool holdsHalf = typing.text != typing.before && GetItemText(cell.row, cell.col) == typing.text;
    if (holdsHalf) // Escape still leads back to the whole figure
        ValidateAndModifyCellContents(cell.row, cell.col, typing.before);
    if (!here)
        return false;
    const CCellID now = std::exchange(m_interrupted, {}).cell;
    SetFocusCell(now);
    OnEditCell(now.row, now.col, CPoint(-1, -1), VK_RETURN);
    CEdit* editor = here ? OpenTextEditor() : nullptr;
    if (!editor)
        return false;
    editor->SetWindowText(typing.text);
    editor->SetSel(typing.from, typing.to);
    return true;
}

void CGridCtrl::OnKillFocus(CWnd*)
{
    m_interrupted = {};
    Default();
}

// An editor is at its end. After Tab and the navigation keys the next cell is edited.
void CGridCtrl::OnEndInPlaceEdit(NMHDR* notice, LRESULT* result)
{
    if (!IsWindow(m_hWnd))
        return;
    const GV_ITEM& item = reinterpret_cast<GV_DISPINFO*>(notice)->item;
    const StillThere here(this);
    OnEndEditCell(item.row, item.col, item.mask & GV_MASK_TEXT ? item.text : GetItemText(item.row, item.col));
    *result = 0;

    const UINT key = static_cast<UINT>(item.data);
    const bool navigates = key >= VK_PRIOR && key <= VK_DOWN;
    if (!here || (key != VK_TAB && !navigates))
        return;
    OnKeyDown(key, 0, 0);
    if (here)
        EditFocusCell(CPoint(-1, -1), navigates ? key | GRID_KEY : key);
}

void CGridCtrl::OnEndEditCell(int row, int col, CString text)
{
    CGridCellBase* cell = GetCell(row, col);
    if (!cell)
        return;
    if (m_editedCell == CCellID(row, col))
        m_editedCell = CCellID();
    const StillThere here(this);
    const CellWatch watch(*cell);
    if (cell->GetText() != text)
        ChangeText(row, col, text);
    if (here && watch && Find(cell, row, col)) {
        InvalidateCellRect(row, col);
        cell->OnEndEdit();
    }
}

// Where a cell is after the owner was told something: rows may have come, gone or been sorted.
bool CGridCtrl::Find(const CGridCellBase* cell, int& row, int& col) const
{
    if (GetCell(row, col) == cell)
        return true;
    for (size_t at = 0; at < m_rows.size(); ++at) {
        const auto found = std::find(m_rows[at].begin(), m_rows[at].end(), cell);
        if (found != m_rows[at].end()) {
            row = static_cast<int>(at), col = static_cast<int>(found - m_rows[at].begin());
            return true;
        }
    }
    return false;
}

void CGridCtrl::ValidateAndModifyCellContents(int row, int col, LPCSTR text)
{
    const StillThere here(this);
    if (!IsCellEditable(row, col) || SendMessageToParent(row, col, GRIDN_BEGINEDIT) < 0 || !here)
        return;
    if (GetItemText(row, col) != text)
        ChangeText(row, col, text);
}

// The owner sees the new text in the cell. If it refuses, the cell is as it was: not modified, and its column as sorted
// as before. What the owner wrote there meanwhile stays: it may be another record's.
void CGridCtrl::ChangeText(int row, int col, LPCSTR text)
{
    CGridCellBase* cell = GetCell(row, col);
    if (!cell)
        return;
    const StillThere here(this);
    const CString old = cell->GetText();
    cell->SetText(text);
    const CellWatch watch(*cell);
    const bool accepted = ValidateEdit(row, col, text) && SendMessageToParent(row, col, GRIDN_ENDEDIT) >= 0;
    if (!here || !watch || !Find(cell, row, col))
        return;
    if (accepted) {
        SetModified(TRUE, row, col);
        ShowChange(row, col);
    } else if (watch.HasItsText()) {
        cell->SetText(old);
    }
}

BOOL CGridCtrl::ValidateEdit(int row, int col, LPCSTR text)
{
    CGridCellBase* cell = GetCell(row, col);
    return !cell || cell->ValidateEdit(text);
}

// --- typing starts an edit ---

void CGridCtrl::OnChar(UINT character, UINT, UINT flags)
{
    const StillThere here(this);
    const bool movesOn = character == VK_TAB && m_handleTab;
    const bool hasEndedEdit = character == VK_RETURN && IsHeld(flags); // it would open it again
    if (!movesOn && !hasEndedEdit)
        EditByTyping(character);
    if (here)
        Default();
}

LRESULT CGridCtrl::OnImeChar(WPARAM character, LPARAM)
{
    EditByTyping(static_cast<UINT>(character));
    return 0;
}

void CGridCtrl::EditByTyping(UINT character)
{
    const StillThere here(this);
    ResumeEdit();
    if (CEdit* editor = here ? OpenTextEditor() : nullptr) // also when the key before the character has opened it
        editor->SendMessage(character < 128 ? WM_CHAR : WM_IME_CHAR, character);
    else if (here && GetKeyState(VK_CONTROL) >= 0 && m_mouseMode == Idle && character != VK_ESCAPE)
        EditFocusCell(CPoint(-1, -1), character);
}

void CGridCtrl::EditFocusCell(CPoint point, UINT start)
{
    const CCellID cell = DrawingCell(m_focus);
    if (!IsCellFixed(cell.row, cell.col))
        OnEditCell(cell.row, cell.col, point, start);
}
