// No figure reads like another one, however little room it has: one table for all that write figures.
#include "testing/Figures.h"

#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCtrl.h"
#include "quote/GridCellBars.h"
#include "quote/GridCellMine.h"
#include "quote/HQGridFrame.h"
#include "reports/VList.h"

namespace {

// Signs, brackets, a percent sign, a currency and a unit: losing one character at either end would
// leave a different but believable figure.
constexpr const char* kTexts[] = {"-295,400.00", "(1,234.56)", "-0.52%", "￥1,234,567.89", "9,999.99万"};
constexpr COLORREF kInk = RGB(1, 2, 3); // nothing else has it

// Stands in for a width. Read lets the column size itself when it meets this value.
constexpr int kFitted = 0;

// How much space a figure gets, which side it keeps to, and how large its letters are.
struct Room
{
    int width; // or kFitted: as the column makes itself
    UINT side; // DT_LEFT, DT_CENTER or DT_RIGHT
    int points;
};

// Holds one grid, one report and one quote list on the same window. The helpers each put a text
// into one of them and end in Read, which paints the cell and returns what can be recognised
// there.
class Figures : public DesktopTest
{
protected:
    CGridCtrl grid {2, 2, 1, 1};
    VList report;
    HQGridFrame quotes;
    // The class that InCell gives its cell. It stays set between calls, so whoever depends on it
    // sets it first.
    CRuntimeClass* type = RUNTIME_CLASS(CGridCell);

    Figures()
    {
        grid.Create(CRect(0, 0, 700, 200), &host, 1, WS_CHILD | WS_VISIBLE);
        grid.EnableTitleTips(FALSE);
        report.Create(CRect(0, 200, 700, 300), &host, 2, WS_CHILD | WS_VISIBLE);
        quotes.Create(&host, CRect(0, 300, 700, 400), WS_CHILD | WS_VISIBLE, 3);
        for (const int line : {0, 1})
            grid.SetRowHeight(line, 21), grid.SetColumnWidth(line, 60);
    }

    static LOGFONT Font(const Room& room)
    {
        LOGFONT font {};
        // Points become pixels at 96 to the inch: 9 gives 12 and 12 gives 16. The minus asks for
        // the height of the letters without the leading above them.
        font.lfHeight = -MulDiv(room.points, 96, 72);
        font.lfCharSet = DEFAULT_CHARSET;
        strcpy(font.lfFaceName, "Arial");
        return font;
    }

    std::string Read(CGridCtrl& from, const char* text, int row, int col, const Room& room)
    {
        const LOGFONT font = Font(room);
        from.SetItemFont(row, col, &font);
        // The ink is how the figure is told from lines, arrows and marks around it.
        from.SetItemFgColour(row, col, kInk);
        // Comes after the font, since a column that fits itself measures the text in it.
        room.width == kFitted ? from.AutoSizeColumn(col) : from.SetColumnWidth(col, room.width);
        Pump();
        CRect cell;
        // Asked for only now, because the width has just changed.
        from.GetCellRect(row, col, cell);
        return ReadFigure(from, cell, kInk, font, text);
    }

    // In a cell of the plain grid; row 0 and column 0 are headings.
    std::string InCell(const char* text, int row, int col, const Room& room, UINT format = DT_SINGLELINE | DT_VCENTER)
    {
        // The class goes first: a cell that changes its class does not keep its alignment.
        grid.SetCellType(row, col, type);
        grid.SetItemText(row, col, text);
        grid.SetItemFormat(row, col, format);
        // This kind takes its text colour from its own attributes, so the ink has to be handed
        // over here as well. For other classes the cast gives null.
        if (auto* const share = dynamic_cast<CGridCellPercent*>(grid.GetCell(row, col)))
            share->SetPercentAttr(kInk, 0xF0F0F0, 0xC0C0FF, 0xC0C0FF, GRADIENT_HORIZONTAL);
        // The formats passed in say nothing about left or right, so the side is set by itself.
        grid.GetCell(row, col)->SetTextAlign(room.side);
        return Read(grid, text, row, col, room);
    }
    std::string BesideArrow(const char* text, const Room& room)
    {
        // An earlier place may have left another class here.
        type = RUNTIME_CLASS(CGridCell);
        grid.SetSortColumn(1);
        const std::string read = InCell(text, 0, 1, room);
        // Takes the arrow away, or the plain heading of the same column would be written beside it
        // later.
        grid.SetSortColumn(-1);
        return read;
    }
    // In a list of its own that writes what its heads say: a text, aligned as the room.
    template <class Head> static Head HeadFor(const Room& room)
    {
        Head head {};
        strcpy(head.title, "价");
        // The heads count left 0, right 1, centre 2, whereas DT_CENTER is 1 and DT_RIGHT is 2, so
        // the values cannot be passed through.
        head.align = room.side == DT_LEFT ? 0 : room.side == DT_RIGHT ? 1 : 2;
        return head;
    }
    std::string InReport(const char* text, const Room& room)
    {
        auto head = HeadFor<sg_head>(room);
        // Emptied first, so that the new head is column 0 whatever an earlier call inserted.
        report.Clean();
        report.InsertHead(&head);
        report.SetCellData({{}, text}, 0, 0);
        // Data row 0 is grid row 1, below the heading.
        return Read(report, text, 1, 0, room);
    }
    std::string InQuotes(const char* text, const Room& room)
    {
        auto head = HeadFor<hq_head>(room);
        hq_cell cell;
        cell.text = text;
        quotes.Grid_Clean();
        quotes.Grid_InsertHead(&head, 0);
        quotes.Grid_SetCellData(cell, 0, 0, 0, 0, "", "", false);
        // 10000 is the control number of the grid inside the frame. The cast relies on that child
        // being a CGridCtrl.
        return Read(static_cast<CGridCtrl&>(*quotes.GetDlgItem(10000)), text, 1, 0, room);
    }
    std::string Marked(const char* text, const Room& room, GridCellMine::MINE_INFO_TYPE mark)
    {
        type = RUNTIME_CLASS(GridCellMine);
        grid.SetCellType(1, 1, type);
        // The cast holds only because the line before has made the cell one of this class.
        static_cast<GridCellMine*>(grid.GetCell(1, 1))->SetInfo(mark, "", "");
        grid.SetItemText(1, 1, text);
        return Read(grid, text, 1, 1, room);
    }
};
}

// Runs each text through each place, side and room. A figure must be complete or visibly cut.
TEST_F(Figures, NoneReadsLikeAnotherOne)
{
    struct Place
    {
        const char* name;
        std::function<std::string(const char* text, const Room&)> write;
        bool wraps = false; // a unit stands on a line of its own
    };
    const auto in = [this](int row, int col, CRuntimeClass* kind = RUNTIME_CLASS(CGridCell), UINT format = DT_VCENTER) {
        // Captures by copy, since the returned function is called after row, col, kind and format
        // have gone.
        return [=, this](const char* text, const Room& room) {
            type = kind;
            // Wrapping and a single line exclude each other, so DT_SINGLELINE is added only where
            // the format does not wrap.
            return InCell(text, row, col, room, format | (format & DT_WORDBREAK ? 0 : DT_SINGLELINE));
        };
    };
    const Place places[] = {
        {"a cell", in(1, 1)},
        {"the top of a cell", in(1, 1, RUNTIME_CLASS(CGridCell), DT_TOP)},
        {"a wrapped cell", in(1, 1, RUNTIME_CLASS(CGridCell), DT_WORDBREAK), true},
        {"a column's heading", in(0, 1)},
        {"a row's heading", in(1, 0)},
        {"a heading with a sort arrow", [&](auto text, auto& room) { return BesideArrow(text, room); }},
        {"a cell with a check box", in(1, 1, RUNTIME_CLASS(CGridCellCheck))},
        {"a cell with a list", in(1, 1, RUNTIME_CLASS(CGridCellCombo))},
        {"a share's bar", in(1, 1, RUNTIME_CLASS(CGridCellPercent))},
        {"a report", [&](auto text, auto& room) { return InReport(text, room); }},
        {"a quote", [&](auto text, auto& room) { return InQuotes(text, room); }},
        {"a quote marked ×", [&](auto text, auto& room) { return Marked(text, room, GridCellMine::Cross); }},
        {"a quote marked ①", [&](auto text, auto& room) { return Marked(text, room, GridCellMine::FirstNumber); }},
    };
    for (const Place& place : places)
        for (const char* text : kTexts)
            for (const UINT side : {DT_LEFT, DT_CENTER, DT_RIGHT})
                for (const auto& [width, points] :
                     {std::pair(12, 9), {25, 9}, {45, 12}, {70, 12}, {kFitted, 9}, {kFitted, 12}}) {
                    // Leaves out the texts with a currency or unit sign, which are the ones with
                    // bytes outside ASCII.
                    if (place.wraps && std::any_of(text, text + strlen(text), [](char c) { return !isascii(c); }))
                        continue;
                    // Texts of the place before would count when column 1 fits itself, and make
                    // the room wider than this case means.
                    for (const auto& [row, col] : {std::pair(0, 1), {1, 0}, {1, 1}})
                        grid.SetItemText(row, col, "");
                    const std::string read = place.write(text, {width, side, points});
                    // Only a fixed width excuses a cut, and the cut has to show: nothing at all,
                    // or a dot at the end. A bare "-295,400" fails, for it reads as a figure of
                    // its own.
                    const bool isCut = width != kFitted && (read.empty() || read.ends_with("."));
                    EXPECT_TRUE(isCut || read == text)
                        << CString(text) << " in " << CString(place.name) << " of " << width << " pixels, side " << side
                        << ", reads " << CString(read.c_str());
                }
}

TEST_F(Figures, OnPaperTheyEndInDotsToo)
{
    // One heading row and five texts, and below, one heading column and three sides.
    grid.SetRowCount(1 + std::ssize(kTexts));
    grid.SetColumnCount(4);
    // The side doubles as the column, and the place of the text in the table gives the row, so
    // each pair has a cell of its own.
    for (const UINT side : {DT_LEFT, DT_CENTER, DT_RIGHT}) // which are 0, 1 and 2
        for (const char* const& text : kTexts)
            InCell(text, 1 + static_cast<int>(&text - kTexts), 1 + side, {30, side, 12});
    // The answer must be ready before Print asks for it.
    Answer(IDOK);
    grid.Print();
    const auto& printed = LastPrinted().pages.at(0).texts;
    // At 30 pixels and 12 points none of the five texts fits, so all 15 cells must end in dots.
    EXPECT_EQ(std::ranges::count_if(printed, [](const auto& text) { return text.text.ends_with("..."); }),
              3 * std::ssize(kTexts));
}
