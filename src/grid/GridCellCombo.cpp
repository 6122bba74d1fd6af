/*
 * Edits a cell through a drop-down list and paints an arrow while none is open. Edit hands the
 * options, the style and the present text to a new list. Draw takes the arrow's room from the
 * rectangle before the painter gets it, and GetCellExtent adds a scroll bar's width for it.
 */
#include "grid/GridCellCombo.h"

#include "grid/CellPainter.h"
#include "grid/GridCtrl.h"

IMPLEMENT_DYNCREATE(CGridCellCombo, CGridCell)

void CGridCellCombo::SetOptions(const CStringArray& options) { m_options.Copy(options); }

std::vector<CString> CGridCellCombo::GetOptions()
{
    std::vector<CString> options;
    for (int i = 0; i < m_options.GetSize(); ++i)
        options.push_back(m_options[i]);
    return options;
}

BOOL CGridCellCombo::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
{
    return OpenEditor(
        start, [&] { return new CInPlaceList(GetGrid(), rect, m_style, id, row, col, m_options, GetText(), start); });
}

CWnd* CGridCellCombo::GetEditWnd() const
{
    const CWnd* list = CGridCell::GetEditWnd();
    // The cell's own editor window is the list, so the text box is looked up as its child; a list
    // that only chooses has none and gives null.
    return list ? list->GetDlgItem(CInPlaceList::EditId) : nullptr;
}

CSize CGridCellCombo::GetCellExtent(CDC* dc)
{
    const CSize size = CGridCell::GetCellExtent(dc);
    return {size.cx + GetSystemMetrics(SM_CXVSCROLL), std::max<int>(size.cy, GetSystemMetrics(SM_CYHSCROLL))};
}

// An arrow shows where a list would open. Under an open one there is no text.
BOOL CGridCellCombo::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    const int arrowHeight = GetSystemMetrics(SM_CYHSCROLL);
    const bool fits = arrowHeight < rect.Width() && arrowHeight < rect.Height();
    if (dc && fits && !IsEditing() && GetGrid() && GetGrid()->IsCellEditable(row, col)) {
        CRect arrow = Covered(rect);
        // With a bar 17 wide, a cell from 100 to 199 has its arrow begin at 180 and its text end
        // at 179.
        arrow.left = std::max<int>(rect.left, rect.right - GetSystemMetrics(SM_CXVSCROLL) - 2);
        dc->DrawFrameControl(arrow, DFC_SCROLL, DFCS_SCROLLDOWN);
        rect.right = arrow.left - 1;
    }
    CellPainter painter(*this, dc, row, col, rect);
    if (IsEditing())
        painter.ShowText("");
    return painter.Paint(eraseBackground);
}
