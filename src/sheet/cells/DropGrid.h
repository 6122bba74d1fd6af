// A cell with a button that opens a whole grid below it. A double click or Return there picks: the cell takes that
// text. Escape closes it, and so does whatever takes the focus.
//
// The grid that has the cell hears 100 with a CreateDropDownGrid, to fill what opens; 102 with a SelectedGridItem
// before the pick is stored; and 101 once it has closed. 0 refuses the first two.
#pragma once

#include "sheet/cells/CellParts.h"

class CDropDownCug;
class CUGCTDropGrid;

struct CreateDropDownGrid
{
    RECT rect;          // where it opens, in the client points of the grid that has the cell; may be changed
    CDropDownCug* grid; // to be filled
    CWnd* window;       // around it
};

struct SelectedGridItem
{
    int col; // what was picked
    long row;
    CUGCell* cell; // about to be stored, with the picked text; may be changed
    CUGCtrl* grid; // that opened
};

// The grid that opens.
class AFX_EXT_CLASS CDropDownCug : public CUGCtrl
{
public:
    void Serve(CUGCTDropGrid* type) { m_cellType = type; } // null: nobody, any more

protected:
    void OnKeyDown(UINT* vcKey, int processed) override;
    void OnDClicked(int col, long row, RECT* rect, POINT* point, int processed) override;
    void OnKillFocus(int section, CWnd* newWnd) override;
    void OnKillFocus(int section) override;

private:
    void Pick();

    CUGCTDropGrid* m_cellType = nullptr;
};

class AFX_EXT_CLASS CUGCTDropGrid : public SheetButtonCell
{
public:
    static constexpr long kMayLeaveGrid = 2; // in the cell's extended type value: it opens below the last row, too

    CUGCTDropGrid();
    ~CUGCTDropGrid() override;

    int ShowPopupGridWnd(); // for the cell pressed last; 1: refused

    LPCSTR GetName() override { return "Drop down grid"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override { return PressAgain(col, row, rect, point); }
    int OnKeyDown(int col, long row, UINT* vcKey) override;
    int OnCharDown(int col, long row, UINT* vcKey) override;
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override;

    virtual int OnSelectedGridItem(SelectedGridItem* item); // null: what is current in the grid. 1: nothing was stored
    virtual void OnClosePopup();

private:
    CRect PlaceOf(CUGCell&);
    void Follow(); // its cell; it closes when that no longer shows
    void DiscardGrid();
    void Vanish(); // its owner has gone: nobody hears of it

    SheetPlace m_cell; // whose grid is open, or about to open
    bool m_isOpen = false;
    bool m_isDown = false; // its button, while it is open: unless the press has slid off
    int m_lastCol = -1;    // the cell whose grid closed last, and the press, as the cell area counts, that closed it
    long m_lastRow = -1;
    int m_closedByPress = -1;

    CPoint m_shift;                 // from where it would open to where the grid wants it
    CWnd m_popup;                   // made when it is first needed
    CDropDownCug* m_grid = nullptr; // its own; ends after its notices
};
