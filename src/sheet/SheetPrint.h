// An extended grid on paper: strips of columns and bands of rows that fit between the margins, numbered across, then
// down. PrintInit lays the pages out, PrintPage draws one of them, from 1:
//
//     CPrintDialog dialog(FALSE);
//     CDC printer;
//     if (dialog.DoModal() != IDOK || !printer.Attach(dialog.GetPrinterDC()))
//         return;
//     const int pages = grid.PrintInit(&printer, &dialog, 0, 0, grid.GetNumberCols() - 1, grid.GetNumberRows() - 1);
//     printer.StartDoc("持仓");
//     for (int page = 1; page <= pages; ++page) {
//         printer.StartPage();
//         grid.PrintPage(&printer, page);
//         printer.EndPage();
//     }
//     printer.EndDoc();
#pragma once

#include "ZAMCommon.h"

class CPrintDialog;
class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS CUGPrint : public CObject
{
public:
    enum Option { TopHeading = 1, SideHeading, LeftMargin, TopMargin, RightMargin, BottomMargin, FrameLines = 10 };

    CUGPrint();
    ~CUGPrint() override;

    int PrintInit(CDC* printer, CPrintDialog* dialog, int startCol, long startRow, int endCol, long endRow); // pages
    int PrintPage(CDC* printer, int page); // 1: there is no such page
    int PrintSetMargin(int option, int value) { return PrintSetOption(option, value); }
    int PrintSetScale(int scale);                // 1 to 5000 percent
    int PrintSetOption(int option, long value);  // an Option; margins in millimetres
    int PrintGetOption(int option, long* value); // 1: there is no such option
    float GetPrintVScale(CDC*) { return 1; }     // units a pixel: on paper, too, cells are drawn in the screen's pixels
    float GetPrintHScale(CDC*) { return 1; }
    int PrintSideHeading() const { return m_hasSideHeading; }

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

private:
    struct Page
    {
        int startCol, endCol;
        long startRow, endRow;
    };
    template <class Item> struct Line // a column or row on the page, in pixels of the screen
    {
        Item item;
        int start, end;
    };
    template <class Item, class Length>
    static std::vector<Line<Item>> Lines(Item headings, Item first, Item last, int at, Length length);

    int Width(int col) const; // of heading columns, too
    int Height(long row) const;
    void UsePixels(CDC*) const;
    int* Place(int option); // null: there is no such option
    void PrintCell(CDC*, const Line<int>& col, const Line<long>& row, const std::vector<Line<int>>& cols,
                   const std::vector<Line<long>>& rows);
    void InternPrintCell(CDC*, RECT* rect, int col, long row);

    std::vector<Page> m_pages;
    double m_vScale = 1, m_hScale = 1; // the page's units a pixel of the screen
    int m_left = 0, m_top = 0;         // of the printable area, in pixels of the screen
    int m_deviceFactor = 1;            // printer's pixels a unit of the page
    bool m_isScaledContext = false;
    int m_scale = 100;
    int m_margins[4] = {25, 25, 25, 25}; // left, top, right, bottom
    int m_hasFrame = 1, m_hasTopHeading = 0, m_hasSideHeading = 0;
};
