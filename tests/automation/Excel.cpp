// Exports through the wrappers, up to the file.
#include "testing/Spreadsheet.h"
#include "testing/Testing.h"

#include "automation/Excel.h"
#include "kernel/Text.h"
#include "testing/ScratchFolder.h"

#include <zlib.h>

namespace {

// The text of one file within a workbook's; empty when there is none.
std::string partOf(const std::string& file, const std::string& name)
{
    std::ifstream in(file, std::ios::binary);
    const std::string zip(std::istreambuf_iterator<char>(in), {});
    // Reads a little-endian field of 2 or 4 bytes. The value starts at zero, so the bytes that are
    // not copied stay clear; this counts on a little-endian machine.
    const auto number = [&](size_t at, int bytes) {
        size_t value = 0;
        memcpy(&value, zip.data() + at, bytes);
        return value;
    };
    // Walks the central directory, whose entries begin with this signature, and not the local
    // headers, which may leave the sizes out. The search goes on 4 bytes later, just behind the
    // signature.
    for (size_t at = zip.find("PK\1\2"); at != zip.npos; at = zip.find("PK\1\2", at + 4)) {
        // In an entry the length of the name stands at 28 and the name itself at 46. A result
        // other than zero means another name.
        if (zip.compare(at + 46, number(at + 28, 2), name))
            continue;
        const size_t packed = number(at + 20, 4), size = number(at + 24, 4), local = number(at + 42, 4);
        // The local header has 30 fixed bytes, then a name and an extra field with lengths of
        // their own. For a header at 0, a name of 24 characters and no extra field, the data
        // begins at 54.
        const size_t start = local + 30 + number(local + 26, 2) + number(local + 28, 2);
        std::string text(size, 0);
        z_stream stream {};
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(zip.data() + start));
        stream.avail_in = static_cast<uInt>(packed);
        stream.next_out = reinterpret_cast<Bytef*>(text.data());
        stream.avail_out = static_cast<uInt>(size);
        // Negative window bits tell zlib to expect bare deflate data, since a zip entry has no
        // zlib header or checksum.
        inflateInit2(&stream, -MAX_WBITS);
        // The output has exactly the size that the directory gives, so a single call must reach
        // the end of the stream.
        EXPECT_EQ(inflate(&stream, Z_FINISH), Z_STREAM_END);
        inflateEnd(&stream);
        return text;
    }
    return {};
}

// MFC throws its exceptions as pointers, so the handler catches a pointer and must Delete it. An
// exception of an unrelated type passes through to the test.
template <class Exception, class Call> bool throws(Call call)
{
    try {
        call();
        return false;
    } catch (Exception* e) {
        e->Delete();
        return true;
    }
}

class ExcelTest : public DesktopTest
{
protected:
    // Fills the only sheet of a new workbook.
    BOOL Export(const std::function<void(_Worksheet&)>& fill)
    {
        // Sheets are counted from 1. The callback runs inside excel::Export, so what fill throws
        // is met there, and its outcome shows in the result and in error.
        return excel::Export(1, File(), error, [&](excel::Sheets& sheets) {
            _Worksheet sheet = sheets.GetItem(1);
            fill(sheet);
        });
    }
    CString File() const { return folder / "报表.xls"; }
    std::string Part(const char* name) const { return partOf(kernel::ToMachinePath(File()), name); }

    ScratchFolder folder;
    Spreadsheet spreadsheet;
    // Only WM_NULL is asked for, which keeps the window's ordinary messages from mixing with the
    // calls that NoteCalls writes here.
    MessageLog log {host, {WM_NULL}};
    CString error;
};

TEST_F(ExcelTest, AnExportMakesTheseCalls)
{
    spreadsheet.NoteCalls(log);
    EXPECT_TRUE(Export([](_Worksheet& sheet) {
        sheet.SetName("行情");
        // Column 28 is AB, as 26 + 2. In a COLORREF red is the lowest byte, so the colour arrives
        // as 255.
        excel::PutCell(sheet, 2, 28,
                       {.text = "600000", .colour = RGB(255, 0, 0), .bold = true, .columnWidth = 8, .format = "@"});
    }));
    // The order counts as much as the calls: the workbook is marked as saved before it is filled,
    // the number format is set before the value, and Quit comes last.
    EXPECT_EQ(log.Take(), "Application.SheetsInNewWorkbook = I4 1\n"
                          "Application.DisplayAlerts = BOOL false\n"
                          "Application.Workbooks\n"
                          "Workbooks.Add(missing)\n"
                          "Workbook.Sheets\n"
                          "Workbook.Saved = BOOL true\n"
                          "Sheets.Item(I2 1)\n"
                          "Worksheet.Name = BSTR 行情\n"
                          "Worksheet.Range(BSTR AB2, BSTR AB2)\n"
                          "Range.Font\n"
                          "Font.Color = I4 255\n"
                          "Font.Bold = I2 1\n"
                          "Range.ColumnWidth = R4 8\n"
                          "Range.NumberFormat = BSTR @\n"
                          "Range.Value2 = BSTR 600000\n"
                          "Workbook.SaveCopyAs(BSTR "
                              + std::string(File())
                              + ")\n"
                                "Application.Quit");
    EXPECT_EQ(spreadsheet.File(), std::string(File()));
    EXPECT_EQ(spreadsheet.Names(), "行情");
}

TEST_F(ExcelTest, TheFileHoldsWhatTheSheetShows)
{
    EXPECT_TRUE(Export([](_Worksheet& sheet) {
        sheet.SetName("行情");
        excel::PutCell(sheet, 1, 1, {.text = "沪深"});
        // The merge further down covers this cell, and its text must not reach the file.
        excel::PutCell(sheet, 1, 2, {.text = "gone"});
        // The text format keeps the leading zeros; the apostrophe in the next cell does the same
        // and is not shown. Without either, 1,234.50 becomes the number 1234.5.
        excel::PutCell(sheet, 2, 1, {.text = "000001", .format = "@"});
        excel::PutCell(sheet, 2, 2, {.text = "'000002"});
        excel::PutCell(sheet, 2, 3, {.text = "1,234.50", .colour = RGB(1, 2, 3), .bold = true, .columnWidth = 20});
        excel::Range head = excel::CellsOf(sheet, 1, 1, 1, 3);
        head.GetInterior().SetColor(COleVariant(LONG(RGB(16, 32, 48))));
        head.SetHorizontalAlignment(COleVariant(excel::xlCenter));
        head.SetMergeCells(COleVariant(SHORT(1)));
        sheet.Activate();
    }));
    // Tabs part the columns and line feeds the rows. The merged cells B1 and C1 come out empty,
    // hence the two tabs at the end of the first row.
    EXPECT_EQ(spreadsheet.Sheet(1), "沪深\t\t\n000001\t000002\t1234.5");

    // The parts of the workbook are UTF-8, whereas the literals compared with here are in GBK.
    const std::string sheet = kernel::Convert(Part("xl/worksheets/sheet1.xml"), CP_UTF8, kernel::kGbk);
    EXPECT_NE(sheet.find("<t>沪深</t>"), sheet.npos) << sheet;
    EXPECT_NE(sheet.find("<t>000001</t>"), sheet.npos);
    EXPECT_NE(sheet.find("<v>1234.5</v>"), sheet.npos);
    EXPECT_EQ(sheet.find("gone"), sheet.npos) << "A merged area shows its first value only.";
    EXPECT_NE(sheet.find("<mergeCell ref=\"A1:C1\"/>"), sheet.npos);
    // The stored width includes the padding of a cell: 5 pixels at 7 pixels a digit, cut down to
    // 256ths, is 182/256 or 0.7109375.
    EXPECT_NE(sheet.find("<col min=\"3\" max=\"3\" width=\"20.7109375\""), sheet.npos);
    const std::string styles = Part("xl/styles.xml");
    // Colours are stored as opaque ARGB in hexadecimal: 16, 32, 48 becomes FF102030.
    for (const char* part : {"FF102030", "FF010203", "horizontal=\"center\"", "<b/>"})
        EXPECT_NE(styles.find(part), styles.npos) << part;
}

TEST_F(ExcelTest, HeadsAreFrozenAboveAndLeftOfTheSelection)
{
    CoInitialize();
    {
        // This scope lets go of all the wrappers before CoUninitialize, since interfaces must not
        // be released after it.
        excel::Application application;
        ASSERT_TRUE(application.CreateDispatch("Excel.Application"));
        EXPECT_FALSE(application.GetActiveWindow()) << "no workbook yet";
        // With two sheets the second is not active at first, which the refused Select below needs.
        application.SetSheetsInNewWorkbook(2);
        excel::Workbook workbook = application.GetWorkbooks().Add();
        _Worksheet second = workbook.GetSheets().GetItem(2);
        excel::Range cell = excel::CellOf(second, 3, 2);
        EXPECT_TRUE(throws<COleDispatchException>([&] { cell.Select(); })) << "its sheet is not the active one";
        second.Activate();
        cell.Select();
        // The panes freeze at the selected cell B3, leaving one column to its left and two rows
        // above it: xSplit 1, ySplit 2.
        application.GetActiveWindow().SetFreezePanes(TRUE);
        workbook.SaveCopyAs(File());
        workbook.Close();
        EXPECT_TRUE(throws<COleException>([&] { second.Activate(); })) << "its workbook is closed";
        application.Quit();
    }
    CoUninitialize();
    EXPECT_NE(Part("xl/worksheets/sheet2.xml").find("xSplit=\"1\" ySplit=\"2\" topLeftCell=\"B3\""), std::string::npos);
}

TEST_F(ExcelTest, APictureIsReadBeforeItsFileGoes)
{
    const CString file = folder / "cache.bmp";
    // The header takes 14 + 40 = 54 bytes (0x36), and one pixel padded to 4 bytes makes 58 (0x3a).
    // The lengths are given because the literals contain null characters. Pixels are stored blue,
    // green, red.
    folder.Write("cache.bmp", std::string("BM\x3a\0\0\0\0\0\0\0\x36\0\0\0\x28\0\0\0\1\0\0\0\1\0\0\0\1\0\x18\0", 30)
                                  + std::string(24, 0) + std::string("\0\0\xff\0", 4)); // one red pixel
    EXPECT_TRUE(Export([&](_Worksheet& sheet) {
        excel::Range frame = excel::CellsOf(sheet, 2, 2, 22, 13); // B2 to M22
        // One column of 48 points lies to the left of B2 and one row of 15 above it. B to M are 12
        // columns, 2 to 22 are 21 rows.
        EXPECT_EQ(frame.GetLeft(), 48);
        EXPECT_EQ(frame.GetTop(), 15);
        EXPECT_EQ(frame.GetWidth(), 12 * 48);
        EXPECT_EQ(frame.GetHeight(), 21 * 15);
        excel::Shapes shapes = sheet.GetShapes();
        shapes.AddPicture(file, 0, 1, FLOAT(frame.GetLeft()), FLOAT(frame.GetTop()), FLOAT(frame.GetWidth()),
                          FLOAT(frame.GetHeight()));
        // The file goes while the workbook is still unsaved, so the picture must have been read by
        // AddPicture itself.
        DeleteFile(file);
        excel::ShapeRange shape = shapes.GetRange(COleVariant(LONG(1)));
        shape.SetHeight(300);
        shape.SetWidth(800);
        EXPECT_TRUE(throws<COleDispatchException>([&] { shapes.AddPicture(file, 0, 1, 0, 0, 9, 9); })) << "it is gone";
    }));
    // A PNG begins with a byte that is no letter, followed by these three.
    EXPECT_EQ(Part("xl/media/image1.png").substr(1, 3), "PNG");
    const std::string drawing = Part("xl/drawings/drawing1.xml");
    // The drawing counts columns and rows from 0, so B2 is column 1, row 1.
    EXPECT_NE(drawing.find("<xdr:from><xdr:col>1</xdr:col><xdr:colOff>0</xdr:colOff><xdr:row>1</xdr:row>"),
              drawing.npos);
    // A point is 12700 units here: 800 gives 10160000 and 300 gives 3810000. Setting the width has
    // not altered the height set before it.
    EXPECT_NE(drawing.find("<a:ext cx=\"10160000\" cy=\"3810000\"/>"), drawing.npos) << drawing; // 800 x 300 points
}

TEST_F(ExcelTest, WhatTheProgramRefusesTheUserIsToldAndNothingIsSaved)
{
    const struct
    {
        const char* what;
        std::function<void(_Worksheet&)> fill;
    } cases[] = {
        {"an empty name", [](_Worksheet& sheet) { sheet.SetName(""); }},
        {"a name of 32 characters", [](_Worksheet& sheet) { sheet.SetName(CString('x', 32)); }},
        {"an illegal name", [](_Worksheet& sheet) { sheet.SetName("A/B"); }},
        {"a row too far", [](_Worksheet& sheet) { excel::CellOf(sheet, 65537, 1); }},
        {"a column too far", [](_Worksheet& sheet) { excel::CellOf(sheet, 1, 257); }},
    };
    for (const auto& c : cases) {
        // The answer must be ready before the export, which shows its message box before it
        // returns.
        Answer(IDOK);
        EXPECT_FALSE(Export(c.fill)) << c.what;
        // The code 3ec is 1004 in hexadecimal. Find must give 0, so the error begins with this
        // text.
        EXPECT_EQ(error.Find("COleDispatchException.SCODE:000003ec,Description: \""), 0) << c.what << error;
        EXPECT_EQ(Asked().text, std::string(error));
    }
    // Two bytes of GBK make one character, so this name has 32 bytes but 31 characters and is
    // still allowed. The next line takes the last cell that a sheet has.
    EXPECT_TRUE(Export([](_Worksheet& sheet) { sheet.SetName(CString("字").Left(2) + CString('x', 30)); }));
    EXPECT_TRUE(Export([](_Worksheet& sheet) { excel::CellOf(sheet, 65536, 256); }));

    Answer(IDOK);
    // Two sheets of one workbook may not share a name.
    EXPECT_FALSE(excel::Export(2, File(), error, [](excel::Sheets& sheets) {
        sheets.GetItem(1).SetName("行情");
        sheets.GetItem(2).SetName("行情");
    }));
}

TEST_F(ExcelTest, EveryWayOutEndsTheProgram)
{
    const auto nothing = [](_Worksheet&) {};
    spreadsheet.FailAt("Workbook.SaveCopyAs", RPC_E_CALL_REJECTED);
    Answer(IDOK);
    EXPECT_FALSE(Export(nothing));
    EXPECT_STREQ(error, "COleException.SCODE:80010001.");
    EXPECT_EQ(spreadsheet.File(), "");

    spreadsheet.FailAt("Application.Quit");
    EXPECT_TRUE(Export(nothing)) << "The file is there all the same.";

    Answer(IDOK);
    // This is no MFC exception, so it ends in the handler of last resort, whose box has this
    // caption.
    EXPECT_FALSE(Export([](_Worksheet&) { throw std::bad_alloc(); }));
    EXPECT_EQ(Asked().caption, "Catch-All");

    // The file of an earlier export must stay as it was when an export to a folder that does not
    // exist fails.
    const std::string before = Part("xl/workbook.xml");
    Answer(IDOK);
    EXPECT_FALSE(excel::Export(1, folder / "none/x.xls", error, [](excel::Sheets&) {}));
    EXPECT_EQ(Part("xl/workbook.xml"), before);

    spreadsheet.Uninstall();
    Answer(IDOK);
    EXPECT_FALSE(Export(nothing));
    EXPECT_EQ(Asked().text, "请安装Microsoft的Excel");
    EXPECT_STREQ(error, "初始化Excel实例失败");
}
}
