// The report list as a workbook.

#include "reports/VListParts.h"

#include "grid/SheetCells.h"

#include "afxdlgs.h"
#include "shellapi.h"

// Saves the list to a file that the person picks. Save asks for the path and goes by its last four
// characters, SaveAsExcel runs the export and opens the finished workbook, and SaveByExcel fills
// the sheet cell by cell before it merges and colours ranges.
int VList::Save(CString& error)
{
    CFileDialog dialog(FALSE, "xls", "report", 0, "Excel文件 (*.xls)|*.xls|QuorvanXML文件 (*.xml)|*.xml||");
    // The dialog runs its own message loop, in which the list may be destroyed, so this is asked
    // before going on.
    const StillThere here(this);
    if (dialog.DoModal() != IDOK || !here) {
        error = "保存被取消";
        return 0;
    }
    const CString path = dialog.GetPathName(), kind = path.Right(4);
    if (path.GetLength() > 4 && !kind.CompareNoCase(".xls"))
        return SaveAsExcel(path, error);
    if (path.GetLength() > 4 && !kind.CompareNoCase(".xml") && SaveAsXML(path, error))
        return 1;
    error = "不支持保存为此类型的文件：" + path;
    return 0;
}

int VList::SaveAsExcel(const CString& path, CString& error)
{
    if (!FinishEdit())
        return FALSE;
    const BOOL saved = excel::Export(1, path, error, [this](excel::Sheets& sheets) {
        _Worksheet sheet = sheets.GetItem(1);
        sheet.SetName("数据分析");
        SaveByExcel(&sheet, 0);
    });
    if (saved)
        ShellExecute(nullptr, "open", path, nullptr, nullptr, SW_SHOWNORMAL);
    return saved;
}

int VList::SaveAsXML(const CString&, CString&) { return 0; }

int VList::SaveByExcel(_Worksheet* sheet, int rowOffset)
{
    if (!sheet)
        return 0;
    // New values may still be waiting for the posted message; without this call the sheet would
    // get the old sums.
    RenewSummaries();
    const SheetCells cells(*this, rowOffset);
    for (int row = 0; row < cells.Rows(); ++row)
        for (int col = 0; col < cells.Columns(); ++col)
            if (GetCell(row, col))
                cells.Put(*sheet, row, col, {.text = "'" + cells.TextOf(row, col)}); // a text, whatever it reads as
    cells.EachMerge(*sheet, [this](excel::Range& range) {
        range.GetInterior().SetColor(COleVariant(static_cast<LONG>(GetFixedBkColor())));
        range.SetMergeCells(COleVariant(SHORT(1)));
    });
    return 1;
}
