// A cell with a small pie of the numbers of other cells. Its text names them in four lines, each closed by a line feed:
// start column and row, end column and row. A slice has the highlight's back colour of its cell.
//
// The same type draws those cells, when they say so: their text with a swatch of the slice's colour. With a new number
// or colour there the pie is painted anew.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGPieChartType : public CUGCellType
{
public:
    enum Option : long { Separated = 0x10, DataCell = 0x40, SwatchAtLeft = 0x80 }; // in the extended type value

    CUGPieChartType();

    int SetSeparation(int pixels); // how far slices are pushed out; 1: not 0 to 64
    int DrawPieSlice(CDC* dc, RECT* rect, int start, int end, int separation, unsigned long color); // degrees
    void OnDrawChartData(CDC* dc, RECT* rect, CUGCell* cell, int selected, int current);

    LPCSTR GetName() override { return "Pie Chart"; }
    const UGID* GetUGID() override;
    int GetEditArea(RECT* rect) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

private:
    struct Slice
    {
        double value;
        COLORREF color;
        bool operator==(const Slice&) const = default;
    };
    using Slices = std::map<std::pair<int, long>, Slice>; // by their cells, column by column
    Slices SlicesOf(CUGCell*);
    static Slice SliceOf(CUGCell&);
    void RepaintCharts(int col, long row, CUGCell&); // that show this data cell as it was

    std::map<std::pair<int, long>, Slices> m_charts; // as drawn last, by their own cells

    int m_swatchWidth; // pixels
    int m_separation = 0;
};
