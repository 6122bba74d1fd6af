// A cell with a caption, its label text, in a strip at its top; its text has the room below.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGLabeledType : public CUGCellType
{
public:
    CUGLabeledType();

    int SetLabelFont(int height, int weight, LPCTSTR faceName, COLORREF color); // the strip is as high; 1: no such font

    LPCSTR GetName() override { return "Labeled"; }
    const UGID* GetUGID() override;
    int GetEditArea(RECT* rect) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

private:
    void DrawLabel(CDC*, const CRect& strip, LPCSTR label);

    int m_labelHeight = 12;
    CFont m_labelFont;
    COLORREF m_labelColor = 0;
};
