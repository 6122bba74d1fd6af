// No figure reads like another one, however little room a cell leaves it: it is whole, or ends in dots.
#include "tests/sheet/CellsFixture.h"

#include "drawing/Selected.h"
#include "sheet/cells/CellTypes.h"
#include "testing/Repaint.h"

// Draws figures in many kinds of cell and checks by their pixels that one too wide for its room
// ends in dots. Read takes the picture of the full text through Look, then searches for a shorter
// beginning with dots that gives the same pixels. Each look writes its text into the cell, so the
// cell is left with the last text tried and not with the one under test. The paper test compares
// no pixels but reads the texts of the printed page.
class SheetFigures : public CellsTest
{
protected:
    // Up to the next column.
    std::vector<uint32_t> Look(int col, long row, const std::string& text)
    {
        sheet.QuickSetText(col, row, text.c_str());
        sheet.QuickSetLabelText(col, row, (text + (row < 0 ? "" : "\n")).c_str()); // choices are closed lines
        sheet.RedrawAll();
        Pump();
        const auto picture = row < 0 ? Picture(sheet.TopHeading()) : Picture(sheet.CellArea());
        const CRect cell = RectOf(col, row);
        std::vector<uint32_t> pixels;
        // The strip goes on to the left edge of column 4, past the cell's own right edge, so what
        // a text draws over its neighbours is compared as well.
        for (int y = cell.top; y < cell.bottom; ++y)
            for (int x = cell.left; x < RectOf(4, row).left; ++x)
                pixels.push_back(picture.pixels[y * picture.width + x]);
        return pixels;
    }

    // What a person reads: a beginning of the text and dots that have room there. Empty: neither.
    std::string Read(int col, long row, const std::string& text, int room)
    {
        CClientDC dc(&sheet);
        const Selected font(&dc, sheet.Sheet().m_defFont);
        const auto look = Look(col, row, text);
        // The longest beginning is tried first and the dots alone last: for "1234567" from
        // "123456..." down to "...".
        for (size_t length = text.size(); length-- > 0;) {
            const std::string read = text.substr(0, length) + "...";
            // A candidate wider than the room could be cut down to the same picture as the full
            // text, so its width rules it out before it is drawn.
            if (dc.GetTextExtent(read.c_str()).cx <= room && Look(col, row, read) == look)
                return read;
        }
        return "";
    }
};

TEST_F(SheetFigures, NoneReadsLikeAnotherOne)
{
    constexpr struct
    {
        const char* name;
        long type, ex = 0, row = 3;
    } kPlaces[] = {
        {"a cell", 0},
        {"a wrapped cell", 0, kCellWordWrap},
        {"a shortened cell", 0, kCellEllipsis},
        {"a heading", 0, 0, -1},
        {"a list", 1},
        {"a tick", 2},
        {"a button", ButtonCellKind},
        {"a choice", RadioCellKind},
        {"a sorted heading", SortArrowCellKind, 0, -1},
        {"a text in several fonts", MultiFontCellKind},
        {"a bar", ProgressCellKind, 2},
        {"a bar with sections", AdvProgressCellKind, 1},
    };
    for (const auto& place : kPlaces) {
        std::unique_ptr<CUGCellType> type(MakeCellType(place.type));
        // Where MakeCellType gives nothing, the number itself is the kind; otherwise the sheet
        // knows the kind by the number AddCellType returns.
        const long kind = type ? sheet.AddCellType(type.get()) : place.type;
        for (const short align : {ugaLeft, ugaCenter, ugaRight})
            for (const char* text : {"-295,400.00", "12345678901", "(1,234,567.89)"}) {
                if (place.type == MultiFontCellKind && align != ugaLeft) // where a cut one begins in any case
                    continue;
                sheet.QuickSetCellType(2, place.row, kind);
                sheet.QuickSetCellTypeEx(2, place.row, place.ex);
                sheet.QuickSetAlignment(2, place.row, align);
                // The x closes column 3, which leaves the text the 60 pixels of its own column.
                sheet.QuickSetText(3, place.row, "x");
                sheet.SetColWidth(2, 60);
                EXPECT_NE(Read(2, place.row, text, 60), "") << text << " in " << place.name << ", side " << align;
            }
    }
}

TEST_F(SheetFigures, OneThatRunsOnEndsBeforeTheNextText)
{
    for (const int col : {1, 2, 3})
        sheet.SetColWidth(col, 40), sheet.QuickSetAlignment(col, 3, ugaLeft);
    sheet.QuickSetText(3, 3, "x");
    const std::string whole = "1234567", cut = "12,345,678,901,234";
    // Empty means drawn whole here: the text may run over the empty column 2, and two columns of
    // 40 make 80 pixels.
    EXPECT_EQ(Read(1, 3, whole, 80), "");
    const std::string read = Read(1, 3, cut, 80);
    // The dots count too, so at least five characters of the text itself must be seen, as in
    // "12,34...".
    EXPECT_GT(read.size(), whole.size());
    // Read left a shortened candidate in the cell, so the long text has to go back in.
    sheet.QuickSetText(1, 3, cut.c_str());
    sheet.RedrawAll();
    // An empty text gives the long one more room and a letter takes it away, so its end moves
    // although only the cell in column 3 is redrawn.
    for (const char* text : {"", "x", "", "y"}) { // live, each in its cell alone
        sheet.QuickSetText(3, 3, text);
        sheet.RedrawCell(3, 3);
        ExpectNothingStale(sheet, std::string("a text behind it: ") + text);
    }
}

TEST_F(SheetFigures, OnPaperTheyEndInDotsToo)
{
    sheet.SetColWidth(1, 40);
    for (const auto& [row, align] : {std::pair(0, ugaLeft), {1, ugaCenter}, {2, ugaRight}})
        sheet.QuickSetText(1, row, "-295,400.00"), sheet.QuickSetAlignment(1, row, align);
    CDC printer;
    printer.CreateDC(nullptr, "", nullptr, nullptr);
    printer.m_bPrinting = TRUE;
    printer.StartDoc("sheet");
    sheet.PrintInit(&printer, nullptr, 0, 0, 2, 3);
    printer.StartPage();
    sheet.PrintPage(&printer, 1);
    printer.EndPage();
    printer.EndDoc();
    const auto& texts = LastPrinted().pages.at(0).texts;
    // One for each alignment; the count is exact, so any further dotted text on the page fails it
    // too.
    EXPECT_EQ(std::ranges::count_if(texts, [](const auto& text) { return text.text.ends_with("..."); }), 3);
}
