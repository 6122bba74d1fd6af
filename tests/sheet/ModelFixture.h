// A sheet with its cells and its selection, without any window.
#pragma once

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetOwner.h"
#include "sheet/SheetState.h"

#include <gtest/gtest.h>

// Gives the model tests a sheet they can fill, read and select in without a window, by standing in
// as its owner. The constructor enters the fixture as owner of both the cells and the selection,
// so their calls come back to the overrides here: selection changes are recorded in told, and sort
// comparisons go to compare. A test calls Shape first, and sets compare before it sorts, since an
// empty function throws.
struct SheetWithoutGrid : testing::Test, SheetOwner
{
    std::unique_ptr<CUGGridInfo> sheet = std::make_unique<CUGGridInfo>();
    // Both references point into the sheet, so it must be declared before them, and they are dead
    // once a test resets it.
    CUGMem& cells = sheet->m_ownSource;
    CUGMultiSelect& selection = *sheet->m_multiSelect;
    CUGDrawHint hints;
    std::function<int(CUGCell*, CUGCell*, int)> compare;
    std::vector<std::vector<long>> told; // of the selection

    SheetWithoutGrid()
    {
        cells.SetOwner(this);
        selection.SetOwner(this, sheet.get());
    }
    void Shape(int cols, long rows)
    {
        sheet->m_numberCols = cols;
        sheet->m_numberRows = rows;
        sheet->m_columns.resize(cols);
        // Each grid column shows the source column of the same number until columns are inserted
        // or deleted.
        for (int i = 0; i < cols; ++i)
            sheet->m_columns[i].translation = i;
    }
    void Put(int col, long row, LPCSTR text)
    {
        CUGCell cell;
        // With the flags cleared, the text is the one thing the written cell has set.
        cell.SetPropertyFlags(0);
        cell.SetText(text);
        cells.SetCell(col, row, &cell);
    }
    std::string At(int col, long row) // "-": no cell was written
    {
        CUGCell cell;
        cell.SetPropertyFlags(0);
        if (cells.GetCell(col, row, &cell))
            return "-";
        return cell.GetText() ? cell.GetText() : "";
    }
    std::string Column(int col)
    {
        std::string all;
        // Goes by the rows the source keeps, which can be fewer than Shape announced.
        for (long row = 0; row < cells.GetNumRows(); ++row)
            all += At(col, row) + " ";
        return all;
    }

    CUGGridInfo* CurrentSheet() override { return sheet.get(); }
    CUGDrawHint* CellHints() override { return &hints; }
    CString ShownText(int col, long row) override { return At(col, row).c_str(); }
    void OnSelectionChanged(int right, long top, int left, long bottom, int block) override
    {
        told.push_back({right, top, left, bottom, block});
    }
    void RowsSorted(long, const std::vector<int>&) override {}
    int OnSortEvaluate(CUGCell* first, CUGCell* second, int flags) override { return compare(first, second, flags); }
};
