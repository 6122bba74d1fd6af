/*
 * Turns a page's windows into workbooks, and their pictures into files or clipboard content, by
 * driving Excel. Both exports parse a comma-separated list of ids, let AskForFile settle open
 * edits, the path and overwriting, then fill the sheets inside a callback given to the excel
 * helpers, and answer the path or "". The dialogs let messages run, so AskForFile compares the
 * windows' lives before and after them, and nothing is written unless they agree.
 * ContainerSaveExcel goes through FillSheets and writes looks and pictures, while Grid_SaveAsExcel
 * writes plain texts.
 */
#include "container/families/ExportFamily.h"

#include "chart/EXChartCtrl.h"
#include "diagrams/PieChartWnd.h"
#include "grid/CellDrawing.h"
#include "grid/SheetCells.h"
#include "text/PrivateFile.h"
#include "text/StringSplit.h"

#include "afxdlgs.h"

// Keeps the order and the repeats of the list. An item that is no number becomes 0, as atoi
// answers, and stays in the result.
static std::vector<int> IdsOf(const std::string& ids)
{
    std::vector<int> numbers;
    for (const std::string& id : zam_string_split(ids, ","))
        numbers.push_back(atoi(id.c_str()));
    return numbers;
}

// All sheets of one export share the title, so the number tells them apart; Excel refuses two
// sheets of one name.
static CString SheetName(const std::string& title, int number)
{
    return excel::SheetName(title.c_str(), std::to_string(number).c_str());
}

// The set is walked in ascending order, so two results for the same ids can be compared item by
// item.
std::vector<int> ExportFamily::LivesOf(const std::set<int>& ids) const
{
    std::vector<int> lives;
    for (const int id : ids) {
        const ZAM_WNDCELL* cell = Cell(id);
        lives.push_back(cell && cell->m_bUsing ? cell->m_nLives : 0);
    }
    return lives;
}

bool ExportFamily::AskForFile(std::string& path, const std::string& title, const std::set<int>& ids)
{
    // Must exist before the first call that can run foreign code. It is tested ahead of each use
    // of a member below, because the page may be destroyed during an edit's end or a dialog.
    const StillThere here(this);
    const std::vector<int> before = LivesOf(ids);
    for (const int id : ids) // what is typed in a cell belongs to what is saved
        if (CGridCtrl* grid = here ? Window<CGridCtrl>(id, WT_Grid) : nullptr)
            grid->FinishEdit();
    if (!here)
        return false;
    // A path from the caller skips the dialog. A chosen one is written back through the reference,
    // which is how the caller of Grid_SaveAsExcel learns it.
    if (path.empty()) {
        CFileDialog dialog(FALSE, "xls", title.c_str(), 0, excel::kFilter);
        if (dialog.DoModal() != IDOK || !here)
            return false;
        path = dialog.GetPathName();
    }
    // Opening for reading is the test for existence. The temporary closes the file at the end of
    // this statement, so it is not held open while Excel writes.
    const bool exists = CFile().Open(path.c_str(), CFile::modeRead);
    // The order matters: the question comes first, then the page is tested, and then LivesOf may
    // read its members.
    return (!exists || MessageBox("文件已存在，是否覆盖？", "提示", MB_YESNO) == IDYES) && here
           && LivesOf(ids) == before;
}

// --- the whole page ---

std::string ExportFamily::ContainerSaveExcel(const std::string& list, const std::string& title)
{
    const std::vector<int> ids = IdsOf(list);
    std::string path;
    // The set serves the checks alone; the sheets follow the vector, so "3,3" gives two sheets of
    // window 3.
    if (ids.empty() || !AskForFile(path, title, {ids.begin(), ids.end()}))
        return {};
    CString error;
    const BOOL saved = excel::Run(error, [&](excel::Application& application) {
        // FillSheets takes sheets by number and adds none, so there must be one for each id from
        // the start.
        application.SetSheetsInNewWorkbook(static_cast<LONG>(ids.size()));
        // SaveCopyAs leaves the open workbook itself unsaved, and Close would otherwise stop to
        // ask about it.
        application.SetDisplayAlerts(FALSE);
        excel::Workbooks workbooks = application.GetWorkbooks();
        excel::Workbook workbook = workbooks.Add();
        excel::Sheets sheets = workbook.GetSheets();
        workbook.SetSaved(TRUE);
        FillSheets(application, sheets, ids, title);
        workbook.SaveCopyAs(path.c_str());
        workbook.Close();
        workbooks.Close();
    });
    return saved ? path : "";
}

static bool HasSize(const CRect& client) { return client.Width() > 0 && client.Height() > 0; }

bool ExportFamily::SavePicture(int id, const CString& file) const
{
    constexpr char kTitle[] = "Quorvan资讯";
    CWnd* const window = GetWnd(id);
    CEXChartCtrl* const chart = Window<CEXChartCtrl>(id, WT_Chart);
    CPieChartWnd* const pie = Window<CPieChartWnd>(id, WT_Pie);
    // A chart window without its inner control has nothing to draw and counts as no chart. Past
    // this test the id has a window, so the pointer can be used.
    if (!pie && (!chart || !chart->GetChartCtrl()))
        return false;
    CRect client;
    window->GetClientRect(client);
    // A window with no area, say 0 by 200, is drawn at 800 by 300 instead.
    const CSize size = HasSize(client) ? client.Size() : CSize(800, 300);
    if (chart)
        chart->GetChartCtrl()->SaveAsBmp(size.cx, size.cy, LPCSTR(file), kTitle);
    else
        pie->SaveImage(size.cx, size.cy, file, kTitle);
    return true;
}

static void PutPicture(_Worksheet& sheet, const CString& file)
{
    excel::Shapes shapes = sheet.GetShapes();
    excel::Range frame = excel::CellsOf(sheet, 2, 2, 22, 13); // B2 to M22
    // The 0 and 1 mean not linked but stored in the workbook, which is why FillSheets may delete
    // the file right afterwards.
    shapes.AddPicture(file, 0, 1, static_cast<FLOAT>(frame.GetLeft()), static_cast<FLOAT>(frame.GetTop()),
                      static_cast<FLOAT>(frame.GetWidth()), static_cast<FLOAT>(frame.GetHeight()));
    excel::ShapeRange shape = shapes.GetRange(COleVariant(LONG(1)));
    shape.SetHeight(300);
    shape.SetWidth(800);
}

// Windows of other kinds take no sheet: as many stay empty at the end.
void ExportFamily::FillSheets(excel::Application& application, excel::Sheets& sheets, const std::vector<int>& ids,
                              const std::string& title)
{
    const PrivateFile picture("picture.bmp");
    // Counts the sheets taken, not the ids. If the second of "3,1,7" is of another kind, 3 gets
    // sheet 1, 7 gets sheet 2, and sheet 3 stays empty.
    SHORT number = 1;
    for (const int id : ids) {
        const CGridCtrl* const grid = Window<CGridCtrl>(id, WT_Grid);
        if (!grid && !SavePicture(id, picture.Path()))
            continue;
        _Worksheet sheet = sheets.GetItem(number);
        sheet.SetName(SheetName(title, number++));
        if (grid) {
            // The first cell that scrolls, counted from 1: one fixed row and two fixed columns
            // give row 2, column 3.
            excel::Range first = excel::CellOf(sheet, grid->GetFixedRowCount() + 1, grid->GetFixedColumnCount() + 1);
            excel::Window window = application.GetActiveWindow();
            // Excel selects cells on the active sheet alone and freezes at the selection, so these
            // three calls must keep their order.
            sheet.Activate();
            first.Select();
            window.SetFreezePanes(TRUE);
            Grid_SaveByExcel2(id, grid, &sheet);
        } else {
            PutPicture(sheet, picture.Path());
            DeleteFile(picture.Path()); // or the next window that fails to draw would show this one
        }
    }
}

void ExportFamily::ContainerClipboard(int id)
{
    if (CEXChartCtrl* chart = Window<CEXChartCtrl>(id, WT_Chart); chart && chart->GetChartCtrl())
        chart->GetChartCtrl()->SaveClipBoard();
    else if (CPieChartWnd* pie = Window<CPieChartWnd>(id, WT_Pie))
        pie->SaveClipBoard();
}

// --- grids ---

std::string ExportFamily::Grid_SaveAsExcel(const std::string& list, std::string& path, const std::string& title)
{
    const std::vector<int> listed = IdsOf(list);
    // Sorts and drops repeats: "3,1,3" gives a sheet for 1 and then one for 3.
    const std::set<int> ids(listed.begin(), listed.end());
    // One id that is no grid refuses the whole export, whereas ContainerSaveExcel passes over such
    // windows.
    const bool areGrids =
        std::all_of(ids.begin(), ids.end(), [this](int id) { return Window<CGridCtrl>(id, WT_Grid); });
    if (ids.empty() || !areGrids || !AskForFile(path, title, ids))
        return {};
    CString error;
    const BOOL saved = excel::Export(static_cast<int>(ids.size()), path.c_str(), error, [&](excel::Sheets& sheets) {
        SHORT number = 1;
        for (const int id : ids) {
            _Worksheet sheet = sheets.GetItem(number);
            sheet.SetName(SheetName(title, number++));
            Grid_SaveByExcel(Window<CGridCtrl>(id, WT_Grid), &sheet, 0);
        }
    });
    return saved ? path : "";
}

int ExportFamily::Grid_SaveByExcel(const CGridCtrl* grid, _Worksheet* sheet, int rowOffset)
{
    if (!grid || !sheet)
        return 0;
    const SheetCells cells(*grid, rowOffset);
    for (int row = 0; row < cells.Rows(); ++row)
        for (int col = 0; col < cells.Columns(); ++col)
            if (grid->GetCell(row, col))
                cells.Put(*sheet, row, col, {.text = excel::AsRead(cells.TextOf(row, col))});
    // Says that there were a grid and a sheet, not that the cells were written.
    return 1;
}

// As many decimals as the text has, or the sheet would show another figure.
static CString FormatOfFigure(const CString& text)
{
    constexpr size_t kLeast = 2, kMost = 30; // as the program takes them
    const int point = text.ReverseFind('.');
    // "12.345" has three digits after the point and gives "0.000"; "7" has none and is raised to
    // "0.00"; "1.5%" counts one, since the count stops at the sign, and gives "0.00%".
    const size_t written = point < 0 ? 0 : strspn(LPCSTR(text) + point + 1, "0123456789");
    return "0." + CString('0', static_cast<int>(std::clamp(written, kLeast, kMost)))
           + (text.Right(1) == "%" ? "%" : "");
}

// "" asks for no format at all, and "@" is Excel's text format, which keeps a code such as
// "000123" from losing its zeros.
static CString FormatOf(VSL_GridColType type, const CString& text)
{
    switch (type) {
    case VSL_GRIDCOL_INT:
    case VSL_GRIDCOL_DATE: return "";
    case VSL_GRIDCOL_FLOAT: return FormatOfFigure(text);
    default: return "@";
    }
}

static COLORREF ColourOf(const CGridCellBase& cell) // on white: the ground stays behind
{
    const CGridCellBase* const standard = cell.GetDefaultCell();
    // A cell without a colour of its own takes that of its default cell; a faint result becomes 0,
    // black.
    const COLORREF text = cell.GetTextClr() == CLR_DEFAULT && standard ? standard->GetTextClr() : cell.GetTextClr();
    return IsFaint(text) ? 0 : text;
}

int ExportFamily::Grid_SaveByExcel2(int id, const CGridCtrl* grid, _Worksheet* sheet) const
{
    if (!grid || !sheet)
        return 0;
    constexpr FLOAT kPixelsInCharacter = 8.5, kWidest = 255; // characters
    const SheetCells cells(*grid);
    for (int col = 0; col < cells.Columns(); ++col) {
        excel::Cell look;
        const VSL_GridColType type = Grid_GetColumnType(id, col);
        // 170 pixels make 20 characters. Excel accepts no column wider than 255.
        look.columnWidth = std::min(kWidest, grid->GetColumnWidth(col) / kPixelsInCharacter);
        for (int row = 0; row < cells.Rows(); ++row) {
            const CGridCellBase* const cell = grid->GetCell(row, col);
            if (!cell)
                continue;
            const CString text = cells.TextOf(row, col), format = FormatOf(type, text);
            const bool isText = format == "@";
            // Points into the local string, which therefore has to live until Put has run.
            look.format = format.IsEmpty() ? nullptr : LPCSTR(format);
            const LOGFONT* const font = cell->GetFont();
            // Excel reads a leading apostrophe as a prefix and hides it. An empty text is allowed
            // here, as index 0 is then its terminator.
            look.text = isText && text[0] != '\'' ? text : excel::AsRead(text); // it would be taken for a mark
            look.colour = ColourOf(*cell);
            look.bold = font && font->lfWeight == FW_BOLD;
            cells.Put(*sheet, row, col, look);
        }
    }
    // Comes after the cells are written, because a merge in Excel keeps the upper left value and
    // discards the others.
    cells.EachMerge(*sheet, [](excel::Range& range) {
        range.SetHorizontalAlignment(COleVariant(excel::xlCenter));
        range.SetMergeCells(COleVariant(SHORT(1)));
    });
    return 1;
}
