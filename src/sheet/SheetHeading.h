// What the headings above and beside an extended grid's cells do alike. A heading consists of lines, -1 next to the
// cells to -n: rows above them, columns beside them. Dragging an edge sizes a line, or the grid's column or row there.
#pragma once

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetPart.h"
#include "sheet/SheetTracker.h"

class AFX_EXT_CLASS SheetHeading : public SheetPart
{
public:
    void Update(); // at once; the outermost line takes what the others leave

protected:
    enum class Edge { None, Column, Row };

    struct Kind // what of the grid belongs to a heading
    {
        using DoubleClicked = void (CUGCtrl::*)(int col, long row, RECT*, POINT*, int processed);

        SheetSection section;
        Edge lineEdge;                        // between its lines
        std::vector<int> CUGGridInfo::*lines; // their sizes
        int CUGGridInfo::*size;               // the heading's own
        int (CUGCtrl::*maySize)();
        int (CUGCtrl::*sizing)(int*);
        int (CUGCtrl::*sized)(int*);
        GridClicked leftClicked, rightClicked;
        DoubleClicked doubleClicked;
    };
    explicit SheetHeading(const Kind& kind) : SheetPart(kind.section), m_kind(kind) {}

    // --- lines ---
    std::vector<int>& Lines() const;
    int LineSize(int line) const;  // 0 for one that is none of -1 to -n
    int LineStart(int line) const; // of 0: where the cells begin
    int LineAt(int place) const;   // 0: none

    // --- painting ---
    void OnPaint();
    virtual void DrawCells(CPaintDC&) = 0;
    bool DrawCell(CPaintDC&, int col, long row); // false: this window has gone
    void FillRest(CPaintDC&, const CRect&);      // behind the last cell
    virtual bool IsDragged(int col) const { return false; }

    // --- edges: one is found whether or not it may be dragged ---
    void FindEdge(CPoint);
    virtual bool FindColumnEdge(int x) = 0;
    virtual bool FindRowEdge(int y) = 0;
    virtual void SizeColumn(int x) = 0;
    virtual void SizeRow(int y) = 0;
    void FoundEdge(Edge, long index, int size, int at);
    bool FindLineEdge(int at);
    void SizeLine(int at);
    void ShowSizing(const CRect& edge); // of a column or row, over the cells
    virtual void CellsSized() = 0;      // the column or row has its last size
    void EndSizing();

    // --- what the mouse does ---
    void ClickCell(CPoint, int isDown, TypeClicked, GridClicked);
    void DoubleClick(CPoint);
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnMouseMove(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnCaptureChanged(CWnd* next);
    DECLARE_MESSAGE_MAP()

    static constexpr int kGrab = 3; // pixels from an edge, exclusive
    const Kind m_kind;
    struct
    {
        Edge edge = Edge::None;                         // under the pointer, or dragged
        bool isOn = false;                              // from the press until the button is let go
        int startSize = 0, startAt = 0, startWhole = 0; // as the edge was found
        SheetPlace held;                                // the line, column or row; the other number is -1
    } m_sizing;
    SheetTracker m_tracker;
    CUGDrawHint m_drawHint; // which cells are painted already: joined ones are drawn once
};
