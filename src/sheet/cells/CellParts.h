// What cells of several types have in common: colours, where their texts begin, a button at the right edge, and the
// press that the mouse keeps on it.
#pragma once

#include "sheet/SheetControl.h"

// --- colours and texts ---
// Whether the cell shows in the highlight's colours.
bool IsLit(CUGCellType&, int selected, int current);

// The whole rectangle in the cell's colour. Answers the colour that its text takes on it, which is set.
COLORREF FillCell(CUGCellType&, CDC*, RECT* rect, int col, long row, CUGCell*, int selected, int current);

// What its border leaves free of the cell, as it is drawn.
CRect InnerOf(CUGCellType&, const RECT& cell, CUGCell&);

// Where a text of this size begins, by the UGAlignment bits; so far from the edges.
constexpr int kTextMargin = 3;
CPoint TextStart(const CRect& room, CSize text, int alignment);

// A value as a share of 100: the cell's number without its fraction, 0 without one.
int PercentOf(CUGCell*);
CString PercentText(CUGCell*); // "% 60"

void DrawClipped(CDC*, const CRect& part, CPoint at, const CString& text, COLORREF); // only what lies in the part
void FillPolygon(CDC*, std::initializer_list<POINT>, COLORREF = 0);                  // without an outline
// With the pen of the context, without its last point. The points are distances from `origin`.
void DrawPolyline(CDC*, std::initializer_list<POINT> points, CPoint origin = {});

// All parts of the grid are painted anew, later: also from a cell that is being painted.
void InvalidateGrid(CUGCtrl*);

// --- the mouse ---
// The press of a button in a cell. An object of a type serves many cells, and tracks one press for all of them. It ends
// with the release, wherever that is, and when the mouse is taken away.
class CellPress
{
public:
    void Begin(CUGCtrl*, int col, long row, const CRect& button); // it is down
    void End() { m_isDown = false, m_cell.Clear(); }

    bool IsHeld() const;
    bool IsDown() const { return m_isDown && IsHeld(); } // and not slid off
    bool IsDownOn(int col, long row) const { return m_cell.IsAt(col, row) && IsDown(); }
    int Col() const { return m_cell.col; }
    long Row() const { return m_cell.row; }
    const CRect& Rect() const { return m_button; }

    // While the mouse moves and its button is held: whether it is on the cell's. That looks pressed or not accordingly.
    bool Follow(POINT);

private:
    SheetPlace m_cell;
    CUGCtrl* m_grid = nullptr; // as long as the place is there
    int m_press = 0;           // the cell area's number of it
    CRect m_button;
    bool m_isDown = false;
};

// --- buttons ---
// A cell that shows its text and, at its right edge, a button as wide as a scroll bar.
class AFX_EXT_CLASS SheetButtonCell : public CUGCellType
{
public:
    int GetEditArea(RECT* rect) override; // beside the button
    void GetBestSize(CDC*, CSize*, CUGCell*) override;

protected:
    SheetButtonCell();

    static constexpr long kOnCurrentCellOnly = 0x200; // in the cell's extended type value: other cells show no button
    static bool ShowsButton(CUGCell*, int current);

    bool IsOnButton(const RECT& cell, POINT point) const { return point.x > cell.right - m_buttonWidth; }
    CRect ButtonOf(const RECT& cell) const { return {cell.right - m_buttonWidth, cell.top, cell.right, cell.bottom}; }

    // The second press of a double click on a button that opens something. It is dealt with, whatever the press
    // answers: the grid would edit the text below what has opened.
    int PressAgain(int col, long row, RECT* rect, POINT* point);

    CRect DrawFrame(CDC*, CRect button, CUGCell*, bool isPressed); // answers what it leaves free
    void DrawFace(CDC*, const CRect& button, const CRect& face);   // and the line that parts it from the text
    void DrawDropArrow(CDC*, const CRect& button, bool isReadOnly);
    bool DrawThemedDropButton(CDC*, const CRect& button, int selected, int current);
    // Up to the line, or to the button when the visual styles drew that: it has no line then.
    void DrawTextBeside(CDC*, const RECT& inner, int col, long row, CUGCell*, int selected, int current,
                        bool isThemed = false);

    int m_buttonWidth; // pixels
    CellPress m_press;
};

// Where a cell lies in the cell area's points, in a heading too: above or to the left of it. Empty: the grid has gone.
CRect PlaceInCells(CUGCtrl&, int col, long row);

// Whether any of the cell that lies there shows.
bool IsInView(CUGCtrl&, const CRect& cell);

// What drops below a cell: moved up or to the left when it would reach beyond; larger than the room, it loses the rest.
CRect KeptInside(CRect place, const CRect& room);

// Small triangles of three rows: the first is a point when it shows up.
void DrawSmallArrow(CDC*, int x, int y, bool isUp, COLORREF);
