// A cell with a group of radio buttons, one a line: the lines of its label text, the last one closed by a line feed
// too. The cell's number is the chosen one, from 0. A click chooses, the space bar takes the next; the grid hears 100
// with the choice.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGRadioType : public CUGCellType
{
public:
    CUGRadioType();

    LPCSTR GetName() override { return "Radio Button"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnKeyDown(int col, long row, UINT* vcKey) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

private:
    void Choose(int col, long row, int option, bool isNew);
    void DrawButton(CDC*, const CRect& box, bool isChosen, UGXPThemeState);
};
