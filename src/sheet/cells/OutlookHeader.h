// A heading with large white text on a blue gradient.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGCTOutlookHeader : public CUGCellType
{
public:
    CUGCTOutlookHeader();
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

private:
    CFont m_font;
};
