// Cells of an extended grid as text, for the clipboard and for dragging: tabs between cells, line breaks between rows.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "text/ClipboardText.h"

// --- copying ---
// Of whole rows the selection names only the first cells, but all are copied.
void CUGCtrl::CreateSelectedString(CString& string, int cutFlag)
{
    const SheetThere there(this);
    const bool areRows = m_sheet->m_multiSelect->SelectsRows();
    std::string text;
    int col;
    long row, lastRow = 0;
    bool isFirst = true;
    CUGCell cell;
    for (int end = EnumFirstSelected(&col, &row); !end && there; end = EnumNextSelected(&col, &row))
        for (const int endCol = areRows ? GetNumberCols() - 1 : col; col <= endCol; ++col) {
            if (!IsCell(col, row)) // there is no current one
                continue;
            if (!std::exchange(isFirst, false))
                text += row == lastRow ? '\t' : '\n';
            lastRow = row;
            GetCellIndirect(col, row, &cell);
            if (!there)
                return;
            if (const LPCSTR shown = cell.GetText())
                text += shown;
            if (cutFlag && !cell.GetReadOnly())
                EmptyCell(col, row);
            if (!there)
                return;
        }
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

// Nothing is emptied before its text lies on the clipboard.
int CUGCtrl::CopySelected(int cutFlag)
{
    const SheetThere there(this);
    FinishEdit();
    CString text;
    if (there)
        CreateSelectedString(text, FALSE);
    if (!there || CopyToClipBoard(&text) != 0)
        return 1;
    if (cutFlag)
        CreateSelectedString(text, TRUE);
    if (!there)
        return 0;
    ClearSelections();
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
    return CopyFromClipBoard(&text) != 0 || Paste(text) != 0;
}

// From the current cell on; 1 without one. What has no place in the grid is left out.
int CUGCtrl::Paste(CString& string)
{
    const SheetThere there(this);
    const int startCol = GetCurrentCol();
    const long startRow = GetCurrentRow();
    if (startCol < 0 || startRow < 0)
        return 1;
    int col = startCol, endCol = startCol;
    long row = startRow, endRow = startRow;
    const std::string text(string); // the host may change it meanwhile
    std::string_view rest = text;
    for (CutCell field {"", '\n'}; field.end == '\t' || !rest.empty();) {
        field = CutCellOff(rest);
        if (IsGridCol(col) && row >= 0 && row < m_sheet->m_numberRows) {
            PasteCell(col, row, CString(field.text.data(), static_cast<int>(field.text.size())));
            if (!there)
                return 0;
            if (!field.text.empty())
                endCol = std::max(endCol, col), endRow = std::max(endRow, row);
        }
        if (field.end == '\t')
            ++col;
        else
            col = startCol, ++row;
    }
    ClearSelections();
    SelectRange(startCol, startRow, endCol, endRow);
    if (there)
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
    CString text;
    if (there)
        CreateSelectedString(text, FALSE);
    const HGLOBAL memory = there ? TextInMemory(LPCSTR(text)) : nullptr;
    if (!memory)
        return 0;
    m_dragSource.CacheGlobalData(CF_TEXT, memory);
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
