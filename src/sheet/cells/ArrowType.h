// A cell that shows an arrow and no text. The extended type value says which; none is Right.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGArrowType : public CUGCellType
{
public:
    enum Arrow : long { Right = 0x10, Left = 0x20, TwoRight = 0x40, TwoLeft = 0x80 }; // the first one set counts

    CUGArrowType() { m_canTextEdit = m_canOverLap = 0; }

    LPCSTR GetName() override { return "Side Arrows"; }
    const UGID* GetUGID() override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;
};
