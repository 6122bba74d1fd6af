/*
 * Checks what leaves the report list: workbooks, copied text, printed pages, and the reason when
 * nothing is saved. A test fills the list, saves it and reads the result back from the Spreadsheet
 * object, where tabs part the cells and line ends the rows. The fixture also catches the name of
 * the file that is opened after a save, and its log takes the calls to the spreadsheet once
 * NoteCalls has been given it.
 */
#include "ReportFixture.h"

#include "automation/Excel.h"
#include "outside/Opener.h"
#include "testing/ScratchFolder.h"
#include "testing/Spreadsheet.h"
#include "text/ClipboardText.h"

class ReportWorkbookTest : public ReportTest
{
protected:
    ReportWorkbookTest()
    {
        // The opener holds this fixture, so the destructor takes it out again.
        outside::SetOpener([this](const std::string& target) { return opened = target, true; });
    }
    ~ReportWorkbookTest() override { outside::SetOpener(nullptr); }

    ScratchFolder folder;
    Spreadsheet spreadsheet;
    MessageLog log {host, {WM_NULL}};
    std::string opened;
    CString error;
};

TEST_F(ReportWorkbookTest, AllCellsGoOutAsTextsWithTheirMerges)
{
    AddHeads({Head("代码", VALUE_TEXT), Head("利润|收入"), Head("利润|成本")});
    list->SetCellData(Text("000001"), 0, 0);
    Fill({{-1}, {7}, {5}});
    // A column of width 0 still goes out, as the 5 in the sheet shows.
    list->SetColumnWidth(2, 0); // hidden
    spreadsheet.NoteCalls(log);
    const CString file = folder / "REPORT.XLS";
    AnswerFile(file);
    EXPECT_EQ(list->Save(error), 1) << error;
    EXPECT_EQ(spreadsheet.Names(), "数据分析");
    EXPECT_EQ(spreadsheet.Sheet(1), "代码\t利润\t\n\t收入\t成本\n000001\t7\t5");
    EXPECT_TRUE(log.Has("Worksheet.Range(BSTR B1, BSTR C1)"));
    EXPECT_EQ(opened, std::string(file));
}

TEST_F(ReportWorkbookTest, TotalsGoOutAsNewAsTheirFigures)
{
    AddHeads({Head("名称", VALUE_TEXT), Head("数量")});
    Fill({{}, {1, 2}});
    list->AddSumaryRow({"数量"}, SG_TOTAL);
    list->SetCellData(Int(5), 1, 1);
    EXPECT_TRUE(list->SaveAsExcel(folder / "a.xls", error)) << error;
    // The total was 3 when it was added; 1 + 5 makes 6 without a new call.
    EXPECT_EQ(spreadsheet.Sheet(1), "名称\t数量\n\t1\n\t5\n合计\t6");

    list->SetCellData(Int(50), 1, 1);
    // Row 3 is the total, below the head and two records.
    list->SetSelectedRange(3, 1, 3, 1);
    list->OnEditCopy();
    COleDataObject copied;
    ASSERT_TRUE(copied.AttachClipboard());
    EXPECT_EQ(TextOf(copied, CF_TEXT), "51");

    list->SetCellData(Int(700), 1, 2); // a new record
    Answer(IDOK);
    list->Print();
    EXPECT_TRUE(LastPrinted().pages.at(0).Has("751"));
}

TEST_F(ReportWorkbookTest, WhatIsNotSavedHasAReason)
{
    Answer(IDCANCEL);
    EXPECT_EQ(list->Save(error), 0);
    EXPECT_STREQ(error, "保存被取消");
    for (const char* name : {"a.xml", "a.pdf"}) {
        AnswerFile(folder / name);
        error.Empty();
        EXPECT_EQ(list->Save(error), 0);
        EXPECT_EQ(error.Find("不支持"), 0) << name;
    }
    EXPECT_EQ(opened, "");
}

TEST_F(ReportWorkbookTest, ASheetTakesWhatItHasRoomFor)
{
    CGridCtrl& grid = *list;
    // A sheet ends at row 65536, which is index 65535 here: the text after it is left out, the
    // first merge is cut off there, and the second lies wholly beyond.
    grid.SetRowCount(65540);
    grid.SetColumnCount(1);
    grid.SetFixedRowCount(65539);
    grid.SetItemText(65535, 0, "last");
    grid.SetItemText(65536, 0, "beyond");
    grid.MergeFixedCells(65530, 0, 65538, 0, 65530, 0);
    grid.MergeFixedCells(65539, 0, 65539, 0, 65539, 0);
    spreadsheet.NoteCalls(log);
    EXPECT_TRUE(list->SaveAsExcel(folder / "a.xls", error)) << error;
    const std::string calls = log.Take();
    EXPECT_NE(calls.find("Worksheet.Range(BSTR A65531, BSTR A65536)"), calls.npos);
    EXPECT_EQ(calls.find("beyond"), calls.npos);
}
