// The headings above an extended grid's cells: rows -1 at the bottom to -n at the top. Edges can be dragged to size
// columns and heading rows, headings to move columns. Section 2 in the grid's notices.
#pragma once

#include "sheet/SheetHeading.h"

class AFX_EXT_CLASS CUGTopHdg : public SheetHeading
{
public:
    CUGTopHdg();
    ~CUGTopHdg() override;

    void Moved();

    // --- geometry, in this window's points ---
    int GetCellRect(int col, long row, RECT* rect) const;
    int GetCellRect(int* col, long* row, RECT* rect) const;                    // a join's start and whole place
    int GetCellFromPoint(CPoint* point, int* col, int* row, RECT* rect) const; // 1: on no heading, col and row are -1
    int GetJoinRange(int* col, int* row, int* endCol, int* endRow) const;      // 1: in no join
    int GetTHRowHeight(int row) const { return LineSize(row); }                // 0 for a row that is none of -1 to -n
    void CheckForUserResize(CPoint* point) { FindEdge(*point); }               // arms when the point lies on an edge

protected:
    Spot SpotAt(CPoint) const override;
    void OnPaint();
    void DrawCells(CPaintDC&) override;
    bool IsDragged(int col) const override { return m_swapped.IsAt(col, -1) && m_beside.IsThere(); }

    bool FindColumnEdge(int x) override;
    bool FindRowEdge(int y) override { return FindLineEdge(y); }
    void SizeColumn(int x) override;
    void SizeRow(int y) override { SizeLine(y); }
    void CellsSized() override;

    void OnMouseMove(UINT flags, CPoint);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnCaptureChanged(CWnd* next);
    void OnTimer(UINT_PTR id);
    DECLARE_MESSAGE_MAP()

private:
    void DragColumn();
    void ShowDrop();
    void FollowDrop();
    void DropColumn();

    SheetPlace m_swapped; // the column whose heading is dragged
    SheetPlace m_beside;  // the one next to which it will stand
    bool m_isBehind = false;
    CPoint m_dragged;
};
