// A page's windows in the spreadsheet and on the clipboard.
#include "ContainerFixture.h"

#include "grid/GridCtrl.h"
#include "testing/ScratchFolder.h"
#include "testing/Spreadsheet.h"

#include "StartUp.h"

#include <filesystem>
#include <fstream>

namespace {

class ExportTest : public ContainerTest
{
protected:
    ScratchFolder folder;
    Spreadsheet spreadsheet;
    MessageLog log {host, {WM_NULL}};
    // Made from folder, so it has to stay declared after it: members are initialised in the order
    // of their declaration.
    const std::string file {folder / "行情.xls"};

    ExportTest()
    {
        InitGDIPlus();
        // temp_directory_path looks at TMPDIR, so LeftBehind counts in this test's own folder. The
        // exported workbook may lie there too, as its name does not start with "zam".
        setenv("TMPDIR", folder / "", 1); // other programs leave their files in the machine's
    }
    // The variable belongs to the process and would otherwise still point later tests to this
    // folder.
    ~ExportTest() override { unsetenv("TMPDIR"); }
    int AddPie()
    {
        int id = -1;
        EXPECT_TRUE(page->Pie_AddWnd(0, 300, 200, 150, id, ""));
        return id;
    }
    int AddChart()
    {
        int id = -1;
        EXPECT_TRUE(page->Chart_AddWnd(300, 0, 300, 200, id, ""));
        return id;
    }
    int AddQuotes()
    {
        const int id = AddGrid(0, 0);
        page->Grid_SetRowCount(id, 2);
        // Both "000001" and "=平安" are texts that a spreadsheet would like to read as something
        // else, a number and a formula. The tests expect them back unchanged.
        const char* const cells[2][3] = {{"代码", "名称", "现价"}, {"000001", "=平安", "12.5"}};
        for (int row = 0; row < 2; ++row)
            for (int col = 0; col < 3; ++col)
                page->Grid_SetItemText(id, row, col, cells[row][col]);
        return id;
    }
    // Puts two commas after each number, so 3 and 5 become "3,,5,,". The calls thus also have to
    // pass over the empty places between and after the ids.
    std::string Ids(std::vector<int> ids)
    {
        std::string list;
        for (const int id : ids)
            list += std::to_string(id) + ",,";
        return list;
    }
    static size_t LeftBehind() // pictures on their way
    {
        size_t count = 0;
        for (const auto& entry : std::filesystem::directory_iterator(std::filesystem::temp_directory_path()))
            count += entry.path().filename().string().starts_with("zam");
        return count;
    }
};

TEST_F(ExportTest, APageBecomesAWorkbookInTheOrderOfTheIds)
{
    // The chart is made first, but the grid comes first in the list and so becomes sheet 1. Five
    // ids give five sheets: grid, chart and pie account for the three names, from which the slash
    // is dropped, and the other two sheets keep the names Sheet4 and Sheet5.
    const int chart = AddChart(), grid = AddQuotes(), field = AddSwitch(0, 250), pie = AddPie();
    page->Grid_SetColumnType(grid, 2, VSL_GRIDCOL_FLOAT);
    page->Grid_SetColumnWidth(grid, 1, 3000);
    page->Grid_MergeFixedCells(grid, 0, 0, 0, 1, 0, 1); // the second cell shows in both
    page->Grid_SetItem(grid, 0, 2, RGB(0, 0, 128), RGB(255, 255, 255), "现价", 0);
    // The answer has to be ready before the call, which does not return until its file dialog is
    // closed.
    AnswerFile(file.c_str());
    spreadsheet.NoteCalls(log);
    EXPECT_EQ(page->ContainerSaveExcel(Ids({grid, field, chart, 999, pie}), "行情/自选"), file);
    EXPECT_EQ(spreadsheet.Names(), "行情自选1, 行情自选2, 行情自选3, Sheet4, Sheet5");
    EXPECT_EQ(spreadsheet.Sheet(1), "名称\t\t现价\n000001\t=平安\t12.5");
    EXPECT_EQ(log.Count("Shapes.AddPicture("), 2);
    EXPECT_EQ(log.Count("Window.FreezePanes = BOOL true"), 1);
    EXPECT_EQ(log.Count("Font.Color = I4 16777215"), 0) << "white on white";
    // The 3000 given to the column above ends as 255, the widest that a spreadsheet column can be.
    EXPECT_EQ(log.Count("Range.ColumnWidth = R4 255"), 2);
    EXPECT_EQ(log.Count("Range.NumberFormat = BSTR 0.00"), 2);
    EXPECT_EQ(LeftBehind(), 0);

    // A spreadsheet takes a leading apostrophe as a mark for text and hides it, so one must
    // survive here. The file exists by now, hence a second answer for the question whether to
    // overwrite it.
    for (const char* text : {"'t Hart", "'", "''"}) {
        page->Grid_SetItemText(grid, 1, 1, text);
        AnswerFile(file.c_str());
        Answer(IDYES);
        page->ContainerSaveExcel(Ids({grid}), "表");
        EXPECT_EQ(spreadsheet.Sheet(1), "名称\t\t现价\n000001\t" + std::string(text) + "\t12.5");
    }
}

TEST_F(ExportTest, AFigureKeepsTheDecimalsThatItShows)
{
    const int grid = AddQuotes();
    page->Grid_SetColumnType(grid, 2, VSL_GRIDCOL_FLOAT);
    // The format has as many decimals as the text, but at least two: "0.0512" gives four,
    // "-0.125%" gives three and the sign, while "12.5" and "1,234" both give 0.00.
    const std::pair<const char*, const char*> cases[] = {
        {"12.5", "0.00"}, {"0.0512", "0.0000"}, {"-0.125%", "0.000%"}, {"1,234", "0.00"}};
    spreadsheet.NoteCalls(log);
    for (const auto& [text, format] : cases) {
        page->Grid_SetItemText(grid, 1, 2, text);
        // With the old file gone, no question about overwriting comes up.
        DeleteFile(file.c_str());
        AnswerFile(file.c_str());
        log.Take();
        page->ContainerSaveExcel(Ids({grid}), "表");
        // The line break ends the format, or "0.00" would also be found in "0.0000". One is added
        // to the log so that its last line can match too.
        EXPECT_NE((log.Take() + "\n").find(std::string("BSTR ") + format + "\n"), std::string::npos) << text;
    }
}

TEST_F(ExportTest, WhatSomebodyTypesIsSavedAndCopiedAsWell)
{
    const int id = AddQuotes();
    auto& grid = dynamic_cast<CGridCtrl&>(*Child(id));
    grid.SetEditable(TRUE);
    // Leaves the cell's editor open with the new price in it: Ctrl+A selects the old text so that
    // typing replaces it, and the check of the focus shows that the editor still has it. Saving or
    // copying must therefore take over the unfinished entry.
    const auto type = [&](const char* price) {
        grid.SetFocusCell(1, 2);
        page->SetFocusWnd(id);
        Press(VK_F2);
        Press(VK_CONTROL, 'A');
        Type(price);
        EXPECT_NE(GetFocus(), grid.m_hWnd);
    };
    type("77.25");
    // A path that is filled in beforehand takes the place of the file dialog, so no answer is
    // arranged.
    std::string path = file;
    EXPECT_EQ(page->Grid_SaveAsExcel(Ids({id}), path, "表"), file);
    EXPECT_EQ(spreadsheet.Sheet(1), "代码\t名称\t现价\n000001\t=平安\t77.25");

    type("78.50");
    const CString text = folder / "quotes.txt";
    ASSERT_TRUE(grid.Save(text));
    std::stringstream saved;
    saved << std::ifstream(LPCSTR(text)).rdbuf();
    EXPECT_NE(saved.str().find(",78.50"), std::string::npos) << saved.str();

    type("79.75");
    grid.SetSelectedRange(1, 2, 1, 2);
    grid.OnEditCopy();
    EXPECT_EQ(grid.GetItemText(1, 2), "79.75");
}

TEST_F(ExportTest, GridsBecomeSheetsByTheirNumbers)
{
    const int first = AddQuotes(), second = AddGrid(0, 110), chart = AddChart();
    page->Grid_SetItemText(second, 0, 0, "第二");
    std::string path;
    EXPECT_EQ(page->Grid_SaveAsExcel(Ids({first, chart}), path, "表"), "") << "not a grid: nobody is asked";
    AnswerFile(file.c_str());
    // The sheets follow the numbers of the grids, not the order asked for, and the repeated one
    // counts once: first is sheet 1 of two. The name is cut to 30 letters, which with the digit
    // makes 31, the longest name a sheet can have.
    EXPECT_EQ(page->Grid_SaveAsExcel(Ids({second, first, second}), path, std::string(40, 'x')), file);
    EXPECT_EQ(path, file);
    EXPECT_EQ(spreadsheet.Names(), std::string(30, 'x') + "1, " + std::string(30, 'x') + "2");
    EXPECT_EQ(spreadsheet.Sheet(1), "代码\t名称\t现价\n000001\t=平安\t12.5");

    Answer(IDNO);
    EXPECT_EQ(page->Grid_SaveAsExcel(Ids({first}), path, "表"), "");
    EXPECT_EQ(Asked().text, "文件已存在，是否覆盖？");
    Answer(IDYES);
    EXPECT_EQ(page->Grid_SaveAsExcel(Ids({first}), path, "表"), file);
}

TEST_F(ExportTest, AFailureIsToldAndTheProgramEnds)
{
    const int grid = AddQuotes();
    // Both ways of saving fail alike: the answer is an empty path, and a message box, closed by
    // IDOK, names the exception. path is new in each round, so the file dialog has to be answered
    // again.
    for (const bool whole : {true, false}) {
        AnswerFile(file.c_str());
        Answer(IDOK);
        spreadsheet.FailAt("Range.Value2", DISP_E_EXCEPTION, 4);
        std::string path;
        EXPECT_EQ(whole ? page->ContainerSaveExcel(Ids({grid}), "表") : page->Grid_SaveAsExcel(Ids({grid}), path, "表"),
                  "");
        EXPECT_EQ(Asked().caption, "COleDispatchException");
    }
    EXPECT_EQ(page->ContainerSaveExcel(",", "表"), "");
}

TEST_F(ExportTest, NothingIsSavedWhenAnotherPageHasTheNumbers)
{
    int grid = AddQuotes();
    // Runs while the file dialog is open. The windows are recycled and grids added until one has
    // the number asked for, so the id is valid again but means another window, which must not be
    // saved in place of the first.
    Meanwhile([&] {
        const int asked = grid;
        page->RecycleWndPool(true);
        for (grid = -1; grid != asked;)
            ASSERT_TRUE(page->Grid_AddWnd(0, 0, 300, 100, grid, ""));
        Press(VK_RETURN);
    });
    EXPECT_EQ(page->ContainerSaveExcel(Ids({grid}), "表"), "");
}

TEST_F(ExportTest, AHostMayEndThePageWhileAFileIsChosen)
{
    const int grid = AddQuotes();
    Meanwhile([&] {
        // The page goes while its own call is still waiting for the dialog, so the rest of that
        // call must do without it. exchange empties the fixture's pointer first, and nothing uses
        // the page through it again.
        DeleteZAMContainerInstance(std::exchange(page, nullptr));
        Press(VK_RETURN);
    });
    std::string path;
    EXPECT_EQ(page->Grid_SaveAsExcel(Ids({grid}), path, "表"), "");
}

TEST_F(ExportTest, ChartsAndPiesGoToTheClipboardAsPictures)
{
    const int chart = AddChart(), pie = AddPie(), grid = AddGrid(0, 0);
    for (const int id : {chart, pie, grid}) {
        // Without emptying the clipboard, the chart's picture would pass for the pie's, and the
        // pie's would still be there when the plain grid is expected to leave none.
        ASSERT_TRUE(OpenClipboard(host.m_hWnd));
        EmptyClipboard();
        CloseClipboard();
        page->ContainerClipboard(id);
        EXPECT_EQ(IsClipboardFormatAvailable(CF_BITMAP), id != grid);
    }
}
}
