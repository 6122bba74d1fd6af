// A cell of an extended grid is edited in place: an editor stands over it, has its text and the focus, and hands the
// text back when it loses that. It follows its cell wherever that goes, and ends when the cell does.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTopHeading.h"
#include "windows/WindowHelpers.h"

int CUGCtrl::StartEdit() { return StartEdit(0); }
int CUGCtrl::StartEdit(int key) { return StartEdit(GetCurrentCol(), GetCurrentRow(), key); }

int CUGCtrl::StartEdit(int col, long row, int key)
{
    if (m_editing.isOn || !m_hWnd || !HasPlace(col, row) || (col < 0 && row < 0))
        return 1;
    const SheetThere there(this);
    GetJoinStartCell(&col, &row);
    if (!there)
        return 1;
    m_editing.isOn = true;
    m_editing.col = col;
    m_editing.row = row;
    DropSelection(col, row);
    const auto show = [&] {
        const bool isCurrent = col == GetCurrentCol() && row == GetCurrentRow();
        return isCurrent ? ScrollToTarget(true) : GotoCell(col, row);
    };
    if (there && show() != 0 && there) {
        m_editing.isOn = false;
        RedrawCell(col, row); // with its frame, which an edit hides
        return 2;
    }
    if (!there || !m_editing.isOn)
        return 1;
    GetCellIndirect(col, row, &m_editing.cell);
    if (!there)
        return 1;
    if (!TypeOf(m_editing.cell)->CanTextEdit() || m_editing.cell.GetReadOnly()) {
        m_editing.isOn = false;
        RedrawCell(col, row);
        return 1;
    }
    m_editing.window = col < 0   ? static_cast<CWnd*>(m_sideHeading.get())
                       : row < 0 ? static_cast<CWnd*>(m_topHeading.get())
                                 : m_cellArea.get();
    m_editing.editor = EditorOf(m_editing.cell);
    const bool isAllowed = m_sheet->m_defDataSource->OnEditStart(col, row, &m_editing.editor) && there
                           && OnEditStart(col, row, &m_editing.editor) && there;
    if (!there || !m_editing.isOn)
        return 1;
    if (!isAllowed || !m_editing.editor) {
        m_editing.isOn = false;
        RedrawCell(col, row);
        return 1;
    }
    OpenEditor(key);
    return 0;
}

// The cell that is edited is the only one that counts.
void CUGCtrl::DropSelection(int col, long row)
{
    int left, right;
    long top, bottom;
    const bool isThere = m_sheet->m_multiSelect->GetTotalRange(&left, &top, &right, &bottom) == 0;
    ClearSelections();
    if (isThere && (left != right || top != bottom || left != col || top != row))
        RedrawRange(left, top, right, bottom);
}

// A host's own editor serves masks as well.
CWnd* CUGCtrl::EditorOf(CUGCell& cell)
{
    CWnd* const plain = m_sheet->m_editCtrl;
    CWnd* const masked = m_sheet->m_maskedEditCtrl;
    if (!cell.IsPropertySet(ugpMask))
        return plain;
    return masked == &m_maskedEdit && plain != &m_edit ? plain : masked;
}

void CUGCtrl::OpenEditor(int key)
{
    const SheetThere there(this);
    CWnd& editor = *m_editing.editor;
    const LPCSTR text = m_editing.cell.GetText();
    editor.SetWindowText(text ? text : "");
    CFont* const own = m_editing.cell.GetFont();
    if (CFont* font = own ? own : m_sheet->m_defFont)
        editor.SetFont(font);
    editor.SetParent(m_editing.window);
    if (!there || !m_editing.isOn)
        return;
    m_editing.place = {};
    PlaceEditor();
    if (!there || !m_editing.isOn) // the host was asked for the cell
        return;
    editor.SetWindowPos(&wndTop, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_SHOWWINDOW);
    editor.SetFocus();
    if (!there || !m_editing.isOn)
        return;
    editor.GetWindowText(m_editing.text); // a mask may have changed it
    constexpr int kOneByte = 256;
    if (key > 0)
        editor.SendMessage(key < kOneByte ? WM_CHAR : WM_IME_CHAR, key);
}

// --- following its cell ---
CRect CUGCtrl::EditPlace()
{
    CRect place;
    int col = m_editing.col;
    long row = m_editing.row;
    if (GetCellRect(&col, &row, place) != 0)
        return place; // the grid has gone
    place.right = std::max(place.left, place.right - 1);
    place.bottom = std::max(place.top, place.bottom - 1);
    CUGCellType& type = *TypeOf(m_editing.cell);
    m_editing.border = type.BorderWidths(m_editing.cell.GetBorder());
    m_editing.border.DeflateRect(0, 0, 1, 1);
    type.GetEditArea(place);
    return place;
}

// An editor that has grown with its text stays as it is while the cell does.
void CUGCtrl::PlaceEditor()
{
    if (!m_editing.isOn || !m_editing.editor || !m_editing.window)
        return;
    const SheetThere there(this);
    const CRect place = EditPlace();
    if (!there || place == CRect(m_editing.place))
        return;
    m_editing.place = place;
    m_editing.editor->MoveWindow(place);
}

// The editor, and what else is open.
void CUGCtrl::FollowCells()
{
    const SheetThere there(this);
    PlaceEditor();
    if (there)
        m_places.FollowOpened();
}

void CUGCtrl::FollowRows(const SheetChange& change)
{
    m_places.RowsChanged(change);
    if (m_editing.isOn && !change.Follow(m_editing.row))
        EditCancel();
}

void CUGCtrl::FollowCols(const SheetChange& change)
{
    m_places.ColsChanged(change);
    if (m_editing.isOn && !change.Follow(m_editing.col))
        EditCancel();
}

// --- the end ---
void CUGCtrl::FinishEdit()
{
    if (m_editing.isOn && m_editing.editor && HoldsFocus(*m_editing.editor))
        m_cellArea->SetFocus();
}

// The editor calls this as it loses the focus; hiding it, or the next edit, may lead here again.
int CUGCtrl::EditCtrlFinished(LPCSTR string, BOOL cancelFlag, BOOL continueFlag, int continueCol, long continueRow)
{
    if (m_editing.isEnding || !m_editing.editor)
        return 1;
    const SheetThere there(this);
    const bool wasOn = m_editing.isOn;
    const CString text(string);
    if (!wasOn)
        cancelFlag = TRUE;
    CWnd* const editor = m_editing.editor;
    const StillThere isThere(editor);
    m_editing.isEnding = true;
    const bool mayEnd =
        m_sheet->m_defDataSource->OnEditFinish(m_editing.col, m_editing.row, editor, text, cancelFlag) == 1 && there
        && OnEditFinish(m_editing.col, m_editing.row, editor, text, cancelFlag);
    if (!there)
        return 1;
    m_editing.isEnding = false;
    if (wasOn && !m_editing.isOn) // the host has cancelled it
        return 1;
    if (wasOn && !mayEnd)
        return 0;

    m_editing.isEnding = true;
    if (isThere) // it may be the host's own
        editor->ShowWindow(SW_HIDE);
    if (!there)
        return 1;
    m_editing.isEnding = m_editing.isOn = false;
    const int col = m_editing.col;
    const long row = m_editing.row;
    const bool isInCells = m_editing.window == m_cellArea.get();
    m_editing.editor = nullptr;
    if (!cancelFlag && text != m_editing.text)
        StoreText(col, row, text);
    if (!there)
        return 1;
    if (wasOn && continueFlag && isInCells && ContinueIn(col, row, continueCol, continueRow))
        return 1;
    if (there)
        RedrawCell(col, row);
    if (there && !isInCells) // the current one had no frame meanwhile
        RedrawCell(GetCurrentCol(), GetCurrentRow());
    return 1;
}

// The text becomes what the cell held before: a number, a date, an amount. Pasting does the same.
void CUGCtrl::StoreText(int col, long row, const CString& text)
{
    const SheetThere there(this);
    CUGCell cell;
    GetCellIndirect(col, row, &cell);
    if (!there)
        return;
    cell.SetTextAs(cell.GetDataType(), text);
    SetCell(col, row, &cell);
}

// The next place that shows, round the edges; where none does, the next one.
template <class Place, class Size> static Place NextShown(Place from, Place next, Place count, Size size)
{
    const auto wrapped = [count](Place place) { return place < 0 ? count - 1 : place >= count ? 0 : place; };
    Place place = wrapped(next);
    for (Place seen = 0; seen < count && size(place) == 0; ++seen)
        place = wrapped(place + (next < from ? -1 : 1));
    return place;
}

// Where the keys lead to, past joins and hidden cells. False: the edit does not go on.
bool CUGCtrl::ContinueIn(int col, long row, int nextCol, long nextRow)
{
    const SheetThere there(this);
    int startCol = nextCol, endCol;
    long startRow = nextRow, endRow;
    if (IsGridCol(nextCol) && nextRow >= 0 && nextRow < m_sheet->m_numberRows
        && GetJoinRange(&startCol, &startRow, &endCol, &endRow) == 0) {
        if (col != startCol)
            nextCol = startCol;
        else if (nextCol > startCol && nextCol <= endCol)
            nextCol += endCol - startCol;
        if (row != startRow)
            nextRow = startRow;
        else if (nextRow > startRow && nextRow <= endRow)
            nextRow += endRow - startRow;
    }
    if (!there)
        return true;
    nextCol = NextShown(col, nextCol, m_sheet->m_numberCols, [this](int c) { return GetColWidth(c); });
    nextRow = NextShown(row, nextRow, m_sheet->m_numberRows, [this](long r) { return GetRowHeight(r); });
    if (m_sheet->m_defDataSource->OnEditContinue(col, row, &nextCol, &nextRow) != 1 || !there
        || !OnEditContinue(col, row, &nextCol, &nextRow) || !there)
        return !there;
    RedrawCell(col, row);
    if (there)
        StartEdit(nextCol, nextRow, 0);
    return true;
}

int CUGCtrl::EditCancel()
{
    if (!m_editing.isOn)
        return 0;
    const SheetThere there(this);
    m_editing.isOn = false;
    CWnd* const editor = m_editing.editor;
    if (!editor)
        return 0;
    const StillThere isThere(editor);
    if (GetFocus() == editor)
        m_cellArea->SetFocus();
    if (there && isThere)
        editor->ShowWindow(SW_HIDE);
    return 0;
}

int CUGCtrl::ContinueEdit(int, long) { return 0; }
