// The headings above an extended grid's cells: rows -1 at the bottom to -n at the top. Edges can be dragged to size
// columns and heading rows, headings to move columns. Section 2 in the grid's notices.
#pragma once

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetTip.h"
#include "sheet/SheetTracker.h"

class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS CUGTopHdg : public CWnd
{
public:
    CUGTopHdg();
    ~CUGTopHdg() override;
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    INT_PTR OnToolHitTest(CPoint, TOOLINFO*) const override;

    void Update(); // at once; the topmost row takes what the others leave of the height
    void Moved();

    // --- geometry, in this window's points ---
    int GetCellRect(int col, long row, RECT* rect);
    int GetCellRect(int* col, long* row, RECT* rect);                    // a join's start and whole place
    int GetCellFromPoint(CPoint* point, int* col, int* row, RECT* rect); // 1: on no heading, col and row are -1
    int GetJoinRange(int* col, int* row, int* endCol, int* endRow);      // 1: in no join
    int GetTHRowHeight(int row);                                         // 0 for a row that is none of -1 to -n
    void CheckForUserResize(CPoint* point);                              // arms when the point lies on an edge

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    void OnPaint();
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnMouseMove(UINT flags, CPoint);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnCaptureChanged(CWnd* next);
    void OnTimer(UINT_PTR id);
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    BOOL OnNeedTipText(UINT id, NMHDR*, LRESULT*);
    DECLARE_MESSAGE_MAP()

private:
    struct Spot // under the pointer; beside the headings col and row are -1
    {
        int col = -1, row = -1;
        RECT rect {};
        bool isCell = false;
    };
    Spot SpotAt(CPoint);
    int RowTop(int row);
    void DrawCell(CDC&, int col, long row, const CRect& stale);

    bool FindColumnEdge(CPoint);
    bool FindRowEdge(CPoint);
    void SizeColumn(int x);
    void SizeRow(int y);
    void ColumnSized(int col);
    void EndSizing();
    void DragColumn();
    void DropColumn();

    enum class Edge { None, Column, Row };
    struct Sizing
    {
        Edge edge = Edge::None;                          // under the pointer, or dragged
        bool isOn = false;                               // from the press until the button is let go
        int index = 0;                                   // the column; of rows 0 is -1
        int startSize = 0, startAt = 0, startHeight = 0; // as the edge was found
    } m_sizing;
    int m_swapCol = -1; // whose heading is dragged
    int m_dropCol = -1; // the column that it will stand before
    CPoint m_dragged;
    SheetTracker m_tracker;
    CUGDrawHint m_drawHint; // which joined headings are painted already
};
