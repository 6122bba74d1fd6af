// The headings left of an extended grid's cells: columns -1 at the right to -n at the left. Edges can be dragged to
// size rows and heading columns. Section 3 in the grid's notices.
#pragma once

#include "sheet/SheetHeading.h"

class AFX_EXT_CLASS CUGSideHdg : public SheetHeading
{
public:
    CUGSideHdg();
    ~CUGSideHdg() override;

    void Moved();

    // --- geometry, in this window's points ---
    int GetCellRect(int col, long row, RECT* rect) const;
    int GetCellRect(int* col, long* row, RECT* rect) const;                     // a join's start and whole place
    int GetCellFromPoint(CPoint* point, int* col, long* row, RECT* rect) const; // 1: on no heading, col and row are -1
    int GetSHColWidth(int col) const { return LineSize(col); } // 0 for a column that is none of -1 to -n

protected:
    Spot SpotAt(CPoint) const override;
    void DrawCells(CPaintDC&) override;

    bool FindColumnEdge(int x) override { return FindLineEdge(x); }
    bool FindRowEdge(int y) override;
    void SizeColumn(int x) override { SizeLine(x); }
    void SizeRow(int y) override;
    void CellsSized() override;

    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    DECLARE_MESSAGE_MAP()
};
