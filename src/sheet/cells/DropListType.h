// A cell with a button that opens a list below it; what is chosen there becomes the cell's text. The choices are the
// cell's label text, one a line, the last one closed by a line feed too.
//
// The grid hears 100 with the choices (a CStringList) before the list opens, and may change or refuse them; then what
// the list tells (SheetListBox.h).
#pragma once

#include "sheet/SheetListBox.h"
#include "sheet/cells/CellParts.h"

class AFX_EXT_CLASS CUGDropListType : public SheetButtonCell
{
public:
    CUGDropListType();
    ~CUGDropListType() override;

    LPCSTR GetName() override { return "DropList"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override { return PressAgain(col, row, rect, point); }
    int OnKeyDown(int col, long row, UINT* vcKey) override;
    int OnCharDown(int col, long row, UINT* vcKey) override;
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override;

protected:
    int StartDropList(); // 1: nothing was opened

private:
    bool MakeList(const CRect& cell, const CStringList& choices, CFont*); // null: the system's
    int ItemHeight(CFont*);
    CRect PlaceBelow(const CRect& cell, CSize);
    void Follow(); // its cell, unless that no longer shows
    void Close();

    SheetPlace m_open;  // the cell whose list it is: the list puts -1 here after a choice, -2 without one
    int m_lastCol = -1; // the cell whose list was opened last
    long m_lastRow = -1;
    CUGLstBox m_listBox; // has a window while it is open
};
