// A cell with a check box before its text.
#pragma once

#include "grid/GridCell.h"

class AFX_EXT_CLASS CGridCellCheck : public CGridCell
{
    DECLARE_DYNCREATE(CGridCellCheck)
public:
    void operator=(const CGridCellCheck&);
    using CGridCell::operator=;

    BOOL SetCheck(BOOL); // the state before
    BOOL GetCheck() { return m_checked; }

    BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE) override;
    BOOL GetTextRect(LPRECT) override;
    CSize GetCellExtent(CDC*) override;

protected:
    void OnClick(CPoint) override;
    void OnScrolled(CSize by) override { m_rect.OffsetRect(by); }
    CRect GetCheckPlacement(); // in the grid's client area, where the cell was last drawn

    BOOL m_checked = FALSE;
    CRect m_rect; // where it was last drawn
};
