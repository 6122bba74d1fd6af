// A cell whose number, 0 to 100, is a bar from the left in the highlight's colours, with the number on it.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGProgressType : public CUGCellType
{
public:
    static constexpr long kShowsLabel = 2; // the cell's extended type value: its label instead of the number

    CUGProgressType() { m_canOverLap = 0; }

    LPCSTR GetName() override { return "Progress Bar"; }
    const UGID* GetUGID() override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

private:
    static CString CaptionOf(CUGCell*);
};
