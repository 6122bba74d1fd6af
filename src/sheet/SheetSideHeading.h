// The headings left of an extended grid's cells: columns -1 at the right to -n at the left. Edges can be dragged to
// size rows and heading columns. Section 3 in the grid's notices.
#pragma once

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetTip.h"
#include "sheet/SheetTracker.h"

class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS CUGSideHdg : public CWnd
{
public:
    CUGSideHdg();
    ~CUGSideHdg() override;
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    INT_PTR OnToolHitTest(CPoint, TOOLINFO*) const override;

    void Update(); // at once; the leftmost column takes what the others leave of the width
    void Moved();

    // --- geometry, in this window's points ---
    int GetCellRect(int col, long row, RECT* rect);
    int GetCellRect(int* col, long* row, RECT* rect);                     // a join's start and whole place
    int GetCellFromPoint(CPoint* point, int* col, long* row, RECT* rect); // 1: on no heading, col and row are -1
    int GetSHColWidth(int col);                                           // 0 for a column that is none of -1 to -n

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
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    BOOL OnNeedTipText(UINT id, NMHDR*, LRESULT*);
    DECLARE_MESSAGE_MAP()

private:
    struct Spot // under the pointer; beside the headings col and row are -1
    {
        int col = -1;
        long row = -1;
        RECT rect {};
        bool isCell = false;
    };
    Spot SpotAt(CPoint);
    int ColLeft(int col);
    void DrawCell(CDC&, int col, long row, CRect);

    void FindEdge(CPoint);
    bool FindColumnEdge(CPoint);
    void FindRowEdge(CPoint);
    void SizeColumn(int x);
    void SizeRow(int y);
    void EndSizing();

    enum class Edge { None, Column, Row };
    struct Sizing
    {
        Edge edge = Edge::None;                         // under the pointer, or dragged
        bool isOn = false;                              // from the press until the button is let go
        long index = 0;                                 // the row; of columns 0 is -1
        int startSize = 0, startAt = 0, startWidth = 0; // as the edge was found
        int rowsAbove = 0;                              // the pointer, while all rows are of one height
    } m_sizing;
    SheetTracker m_tracker;
    CUGDrawHint m_drawHint; // which joined headings are painted already
};
