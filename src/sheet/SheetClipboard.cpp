// Cells of an extended grid as text, for the clipboard and for dragging: tabs between cells, line breaks between rows.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "text/ClipboardText.h"

// --- copying ---
namespace {
struct CopiedCells
{
    std::string text, forGrids;

    void Add(long row, LPCSTR shown)
    {
        const bool isNewRow = std::exchange(m_row, row) != row;
        if (!forGrids.empty()) {
            text += isNewRow ? '\n' : '\t';
            forGrids += isNewRow ? kRowEnd : "";
        }
        text += shown;
        forGrids.append(shown).append(kCellEnd);
    }
    bool IsEmpty() const { return forGrids == kRowEnd; } // not even a cell without a text

private:
    long m_row = 0;
};

// What is selected and seen. `see` gets each cell once its text is taken. Of whole rows the selection names only the
// first cells, but all are copied.
template <class See> CopiedCells TakeSelected(CUGCtrl& grid, See see)
{
    const SheetThere there(&grid);
    const bool areRows = grid.Sheet().m_multiSelect->SelectsRows();
    CopiedCells copied;
    int col;
    long row;
    CUGCell cell;
    for (int end = grid.EnumFirstSelected(&col, &row); there && !end; end = there && grid.EnumNextSelected(&col, &row))
        for (const int endCol = areRows ? grid.GetNumberCols() - 1 : col; there && col <= endCol; ++col) {
            const bool isCorner = col < 0 && row < 0;
            if (isCorner || !grid.IsShown(col, row) || grid.GetCellIndirect(col, row, &cell) != 0 || !there)
                continue;
            const LPCSTR shown = cell.GetText();
            copied.Add(row, shown ? shown : "");
            see(col, row, cell);
        }
    copied.forGrids += kRowEnd;
    return copied;
}
}

void CUGCtrl::CreateSelectedString(CString& string, int cutFlag)
{
    const SheetThere there(this);
    const std::string text = TakeSelected(*this, [&](int col, long row, CUGCell& cell) {
                                 if (cutFlag && !cell.GetReadOnly())
                                     EmptyCell(col, row);
                             }).text;
    if (there)
        string = CString(text.data(), static_cast<int>(text.size()));
}

// Its looks stay, and so does the kind of its values.
void CUGCtrl::EmptyCell(int col, long row)
{
    CUGCell cell;
    if (GetCell(col, row, &cell) != 0)
        return;
    cell.SetTextAs(cell.GetDataType(), "");
    SetCell(col, row, &cell);
}

// Nothing is emptied before its text lies on the clipboard. What is selected stays so: a key that is pressed again, or
// held, copies the same, and a cut of emptied cells leaves there what was cut.
int CUGCtrl::CopySelected(int cutFlag)
{
    const SheetThere there(this);
    FinishEdit();
    if (!there)
        return 1;
    bool holdsText = false, isEmptied = false;
    const CopiedCells copied = TakeSelected(*this, [&](int, long, CUGCell& cell) {
        if (!cell.GetReadOnly())
            (cell.IsPropertySet(ugpText) ? holdsText : isEmptied) = true;
    });
    if (there && cutFlag && isEmptied && !holdsText)
        return 0;
    if (!there || copied.IsEmpty() || !PutOnClipboard(m_hWnd, copied.text, copied.forGrids))
        return 1;
    if (!cutFlag)
        return 0;
    CString text;
    CreateSelectedString(text, TRUE);
    if (there)
        RedrawAll();
    return 0;
}

int CUGCtrl::CutSelected() { return CopySelected(TRUE); }

int CUGCtrl::CopyToClipBoard(CString* string) { return !PutOnClipboard(m_hWnd, LPCSTR(*string)); }

int CUGCtrl::CopyFromClipBoard(CString* string)
{
    const auto text = ClipboardText(m_hWnd);
    if (text)
        *string = text->c_str();
    return !text;
}

// --- pasting ---
int CUGCtrl::Paste()
{
    CString text;
    if (const auto cells = ClipboardText(m_hWnd, CellsFormat()))
        text = cells->c_str();
    else if (CopyFromClipBoard(&text) != 0)
        return 1;
    return Paste(text);
}

// From the current cell on; 1 without one, or when none is shown there. Hidden cells are stepped over; what has no
// place in the grid is left out.
int CUGCtrl::Paste(CString& string)
{
    const SheetThere there(this);
    const auto shownCol = [this](int col) {
        while (IsGridCol(col) && !IsShown(col, -1))
            ++col;
        return col;
    };
    const auto shownRow = [this](long row) {
        while (row < m_sheet->m_numberRows && !IsShown(-1, row))
            ++row;
        return row;
    };
    if (GetCurrentCol() < 0 || GetCurrentRow() < 0)
        return 1;
    const int startCol = shownCol(GetCurrentCol());
    const long startRow = shownRow(GetCurrentRow());
    if (!IsGridCol(startCol) || startRow >= m_sheet->m_numberRows)
        return 1;
    int col = startCol, endCol = startCol;
    long row = startRow, endRow = startRow;
    const std::string text(string); // the host may change it meanwhile
    const bool isFromGrid = text.ends_with(kRowEnd);
    const std::string ends = isFromGrid ? std::string(kCellEnd) + kRowEnd : "\t\r\n";
    std::string_view rest = text;
    for (CutCell field {"", '\n'}; field.end == '\t' || !rest.empty();) {
        field = CutCellOff(rest, ends.c_str());
        const bool endsRow = field.end != ends[0], isCell = !isFromGrid || !endsRow;
        if (isCell && IsGridCol(col) && row < m_sheet->m_numberRows) {
            PasteCell(col, row, CString(field.text.data(), static_cast<int>(field.text.size())));
            if (!there)
                return 0;
            if (!field.text.empty())
                endCol = std::max(endCol, col), endRow = std::max(endRow, row);
        }
        if (endsRow)
            col = startCol, row = shownRow(row + 1);
        else
            col = shownCol(col + 1);
    }
    if (!IsShown(GetCurrentCol(), GetCurrentRow()))
        GotoCell(startCol, startRow);
    if (there)
        ClearSelections();
    if (there)
        SelectRange(startCol, startRow, endCol, endRow);
    if (!there)
        return 0;
    m_sheet->EndMove();
    RedrawAll();
    return 0;
}

// Among figures a figure stays one. Read-only is what says so itself, not what its column does.
void CUGCtrl::PasteCell(int col, long row, const CString& text)
{
    CUGCell cell;
    GetCell(col, row, &cell);
    if (cell.GetReadOnly())
        return;
    const SheetThere there(this);
    CUGCell shown;
    GetCellIndirect(col, row, &shown);
    if (!there)
        return;
    cell.SetTextAs(shown.GetDataType(), text);
    SetCell(col, row, &cell);
}

// --- dragging ---
int CUGCtrl::StartDragDrop()
{
    const SheetThere there(this);
    ReleaseCapture();
    CopiedCells copied;
    if (there)
        copied = TakeSelected(*this, [](int, long, CUGCell&) {});
    const HGLOBAL memory = there ? TextInMemory(copied.text) : nullptr;
    if (!memory)
        return 0;
    m_dragSource.CacheGlobalData(CF_TEXT, memory);
    if (const HGLOBAL forGrids = TextInMemory(copied.forGrids))
        m_dragSource.CacheGlobalData(CellsFormat(), forGrids);
    m_dragSource.DoDragDrop(DROPEFFECT_COPY);
    if (there)
        m_dragSource.Empty();
    return 0;
}

int CUGCtrl::DragDropTarget(BOOL state)
{
    if (state)
        m_dropTarget.Register(m_cellArea.get());
    else
        m_dropTarget.Revoke();
    return 0;
}
