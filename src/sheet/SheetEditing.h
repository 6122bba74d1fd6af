// The edit that goes on in an extended grid.
#pragma once

#include "sheet/SheetCell.h"

struct SheetEditing
{
    bool isOn = false;
    bool isEnding = false; // while the host hears of it and the editor goes
    int col = -1;
    long row = -1;
    CUGCell cell;              // as shown when the edit began
    CString text;              // the editor began with it: left as it is, nothing is stored
    CWnd* editor = nullptr;    // the sheet's, the one for masks or the host's own
    CWnd* window = nullptr;    // in which it stands: the cell area or a heading
    RECT place {};             // there, as the cell has it; the editor may have grown
    CRect border {0, 0, 0, 0}; // how far the cell's own reaches into it from each side
};
