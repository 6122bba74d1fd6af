/*
 * Prints through a CDC onto a configured printer, then reads the last document back as pixels,
 * texts and a file. The settings are global: the fixture puts them in place before it creates the
 * context and resets them at the end. The tests keep to the order StartDoc, StartPage, drawing,
 * EndPage, EndDoc, and also cover a call out of that order, failures on the way and a printer that
 * is not there.
 */
#include "Sheet.h"

#include "gdi/Printer.h"
#include "kernel/Faults.h"
#include "testing/ScratchFolder.h"

#include <filesystem>

namespace {

class PrintingTest : public ::testing::Test
{
protected:
    PrintingTest()
    {
        gdi::Printer() = {true, {400, 300}, 100, true, folder, true};
        printer.CreateDC("WINSPOOL", "Printer", nullptr, nullptr);
        printer.SelectStockObject(DEFAULT_GUI_FONT);
    }
    ~PrintingTest() override
    {
        printer.DeleteDC();
        gdi::Printer() = {};
    }
    // Stands before folder, which is made from it, and therefore outlives it.
    const ScratchFolder scratch;
    const std::string folder = LPCSTR(scratch / "printed");
    CDC printer;
};

TEST_F(PrintingTest, PagesCanBeLookedAt)
{
    EXPECT_EQ(CSize(printer.GetDeviceCaps(HORZRES), printer.GetDeviceCaps(VERTRES)), CSize(400, 300));
    EXPECT_EQ(printer.GetDeviceCaps(LOGPIXELSX), 100);
    EXPECT_EQ(printer.GetTextExtent("中"), CSize(12, 12)); // before there is any page
    // A page needs a document, so this fails.
    EXPECT_LE(printer.StartPage(), 0);
    EXPECT_GT(printer.StartDoc("日报"), 0);
    for (int page = 1; page <= 2; ++page) {
        EXPECT_GT(printer.StartPage(), 0);
        // At x 10 on the first page and 20 on the second, so a mark carried over would show at 10.
        printer.FillSolidRect(10 * page, 10, 5, 5, RGB(0, 0, 255));
        CString text;
        text.Format("Page %d of 2", page);
        printer.DrawText(text, CRect(0, 100, 400, 120), DT_CENTER);
        EXPECT_GT(printer.EndPage(), 0);
    }
    EXPECT_GT(printer.EndDoc(), 0);

    const gdi::PrintedDocument& document = gdi::LastPrinted();
    EXPECT_EQ(document.name, "日报");
    EXPECT_TRUE(document.isEnded);
    ASSERT_EQ(document.pages.size(), 2u);
    EXPECT_TRUE(document.pages[1].Has("Page 2 of 2"));
    EXPECT_EQ(document.pages[1].At(20, 10), RGB(0, 0, 255));
    EXPECT_EQ(document.pages[1].At(10, 10), RGB(255, 255, 255)); // each begins empty
    EXPECT_GT(std::filesystem::file_size(document.file), 500u);
}

// Most of a long report are lines, short texts and the same few icons.
TEST_F(PrintingTest, ATableTakesLittleRoom)
{
    printer.StartDoc("Table");
    printer.StartPage();
    CDC memory;
    memory.CreateCompatibleDC(&printer);
    CBitmap icon;
    icon.CreateCompatibleBitmap(&printer, 12, 12);
    memory.SelectObject(&icon);
    // Gives 144 different colours: the largest product, 143 * 77'777 = 11'122'111, is still below
    // the mask.
    for (int i = 0; i < 144; ++i)
        memory.SetPixel(i % 12, i / 12, i * 77'777 & 0xFFFFFF);
    CPen pen(PS_SOLID, 3, RGB(200, 200, 200));
    printer.SelectObject(&pen);
    for (int y = 0; y < 300; y += 15) {
        for (int x = 0; x < 400; x += 40) {
            // IntersectClipRect can only shrink the region. Without restoring it, the second cell
            // would have nothing left to draw in.
            const int saved = printer.SaveDC();
            printer.IntersectClipRect(x, y, x + 40, y + 15);
            printer.FillSolidRect(x, y, 40, 15, RGB(255, 255, 255));
            printer.MoveTo(x + 39, y);
            printer.LineTo(x + 39, y + 14);
            printer.LineTo(x, y + 14);
            printer.BitBlt(x, y, 12, 12, &memory, 0, 0, SRCCOPY);
            printer.TextOut(x + 13, y + 1, "10.8");
            printer.RestoreDC(saved);
        }
    }
    printer.EndPage();
    printer.EndDoc();
    EXPECT_EQ(gdi::LastPrinted().pages[0].At(39, 7), RGB(200, 200, 200));
    // Leaves 75 bytes for each of the 200 cells, while one icon alone is 432 bytes of plain colour
    // values.
    EXPECT_LT(std::filesystem::file_size(gdi::LastPrinted().file), 15'000u);
}

// The file system knows no names of more than 255 bytes.
TEST_F(PrintingTest, ADocumentMayHaveALongName)
{
    const std::string name = [] {
        std::string all;
        // Gives 390 bytes in UTF-8, and still 260 at two bytes a character.
        for (int i = 0; i < 130; ++i)
            all += "报";
        return all;
    }();
    EXPECT_GT(printer.StartDoc(name.c_str()), 0);
    printer.StartPage();
    printer.EndPage();
    EXPECT_GT(printer.EndDoc(), 0);
    EXPECT_EQ(gdi::LastPrinted().name, name);
    EXPECT_TRUE(std::filesystem::exists(gdi::LastPrinted().file));
}

TEST_F(PrintingTest, AFailingPageLetsTheDocumentBeGivenUp)
{
    printer.StartDoc("Quotes");
    printer.StartPage();
    kernel::FailAt(kernel::Fault::PrinterPage);
    // The failed page does not end the document. AbortDoc still has to succeed and leave no file
    // behind.
    EXPECT_LE(printer.EndPage(), 0);
    EXPECT_GT(printer.AbortDoc(), 0);
    EXPECT_TRUE(gdi::LastPrinted().isAborted);
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(PrintingTest, AFileThatCannotBeWrittenIsNoPrint)
{
    const auto print = [&] {
        if (printer.StartDoc("Quotes") <= 0)
            return false;
        printer.StartPage();
        printer.EndPage();
        return printer.EndDoc() > 0;
    };
    kernel::FailAt(kernel::Fault::File); // the disk is full
    EXPECT_FALSE(print());
    EXPECT_FALSE(gdi::LastPrinted().isEnded);
    EXPECT_TRUE(std::filesystem::is_empty(folder));
    // One failed print uses up the fault, and the same context can print again.
    EXPECT_TRUE(print());

    // A folder cannot be made beneath a plain file, so this failure lasts.
    scratch.Write("taken", "");
    gdi::Printer().folder = scratch / "taken/folder";
    printer.DeleteDC();
    printer.CreateDC("WINSPOOL", "Printer", nullptr, nullptr);
    EXPECT_FALSE(print());
}

TEST_F(PrintingTest, NoPrinterNoContext)
{
    gdi::Printer().isThere = false;
    // The fixture's context was created while the printer was there, so this takes a new one.
    CDC none;
    EXPECT_FALSE(none.CreateDC("WINSPOOL", "Printer", nullptr, nullptr));
}

}
