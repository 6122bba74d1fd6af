// Cells that the system's visual styles draw.
#include "tests/sheet/CellsFixture.h"

#include "sheet/SheetThemes.h"
#include "sheet/cells/CellTypes.h"
#include "testing/VisualStyles.h"

namespace {
// Draws cells with the visual styles switched on and checks what reaches the screen. One test
// reads the parts and texts that VisualStyles recorded, two count pixels of a colour, and the last
// asks a type of its own what it was told. The constructor turns themes on before any drawing and
// makes 1,1 the current cell, whose look the expected parts describe.
class ThemedCellsTest : public CellsTest
{
protected:
    VisualStyles styles;

    ThemedCellsTest()
    {
        UGXPThemes::UseThemes(true);
        sheet.SetColWidth(1, 200);
        sheet.GotoCell(1, 1);
    }
    ~ThemedCellsTest() override
    {
        // The switch is static and not the sheet's, so it is put back here, or later tests in the
        // same process would draw with themes.
        UGXPThemes::CleanUp();
        UGXPThemes::UseThemes(false);
    }
};
}

TEST_F(ThemedCellsTest, EachTypeHasItsPart)
{
    const struct
    {
        int kind;
        const char* parts; // of the current cell
    } cases[] = {
        {NormalCellKind, "TAB 1 3, \"1\""},
        {DropListCellKind, "COMBOBOX 1 0, TAB 1 3, \"1\""},
        {CheckBoxCellKind, "BUTTON 3 10"},
        {DateTimeCellKind, "COMBOBOX 1 0, TAB 1 3, \"1\""},
        {ButtonCellKind, "BUTTON 1 2, \"1\""},
        {RadioCellKind, "BUTTON 2 2, \"buy\", BUTTON 2 6, \"sell\""},
        {EllipsisCellKind, "BUTTON 1 2"},
        {SpinButtonCellKind, "SPIN 1 2, SPIN 2 2"},
        {SliderCellKind, "TRACKBAR 3 2, TRACKBAR 4 2"},
        {SortArrowCellKind, "SPIN 2 2"},
        {ProgressCellKind, "PROGRESS 3 0, \"% 1\", PROGRESS 1 1, \"% 1\""},
    };
    for (const auto& each : cases) {
        // Null means that the sheet has this kind built in, and then the kind itself serves as the
        // cell's type number.
        const std::unique_ptr<CUGCellType> type = MakeCellType(each.kind);
        sheet.QuickSetCellType(1, 1, type ? sheet.AddCellType(type.get()) : each.kind);
        sheet.QuickSetLabelText(1, 1, "buy\nsell\n");
        sheet.QuickSetNumber(1, 1, 1);
        sheet.RedrawAll();
        // Drops what the full redraw recorded, so that the text below comes from the one cell.
        styles.Drawn();
        sheet.RedrawCell(1, 1);
        const std::string drawn = styles.Drawn();
        EXPECT_NE(drawn.find(each.parts), std::string::npos) << each.kind << " drew " << drawn;
    }
}

TEST_F(ThemedCellsTest, NothingIsLeftBetweenATextAndItsButton)
{
    for (const int kind : {DropListCellKind, DateTimeCellKind, EllipsisCellKind}) {
        const std::unique_ptr<CUGCellType> type = MakeCellType(kind);
        sheet.RedrawAll();
        sheet.QuickSetCellType(1, 1, type ? sheet.AddCellType(type.get()) : kind);
        CRect before = RectOf(1, 1);
        // Fills the cell with a colour that no part uses. Whatever the redraw leaves out, such as
        // a gap beside the button, keeps it and is counted.
        CClientDC(&sheet.CellArea()).FillSolidRect(before, RGB(255, 0, 255));
        sheet.RedrawCell(1, 1);
        EXPECT_EQ(Count(before, RGB(255, 0, 255)), 0) << kind;
    }
}

// The highlight's white would not show on what the styles paint.
TEST_F(ThemedCellsTest, ASelectedTextKeepsItsColourOnAThemedGround)
{
    const std::unique_ptr<CUGCellType> type = MakeCellType(MarqueeCellKind);
    Add(*type, 2, 2);
    sheet.QuickSetText(2, 2, "news of today");
    CUGCell cell;
    sheet.GetCell(2, 2, &cell);
    cell.SetParam(90);
    cell.SetTextColor(RGB(200, 0, 0));
    sheet.SetCell(2, 2, &cell);
    sheet.SetMultiSelectMode(1);
    sheet.SelectRange(2, 2, 2, 2);
    sheet.RedrawAll();
    EXPECT_GT(Count(RectOf(2, 2), RGB(200, 0, 0)), 20);
}

TEST_F(ThemedCellsTest, AHostsOwnTypeFollowsWhatTheCellWants)
{
    struct OwnType : CUGCellType
    {
        std::string drawn;
        void OnDraw(CDC*, RECT*, int, long, CUGCell*, int, int) override
        {
            // One object serves both cells, so UseThemes() has to answer for the cell being drawn:
            // column 1 wants themes, column 2 does not.
            drawn += UseThemes() ? "themed " : "plain ";
        }
    } type;
    for (const int col : {1, 2}) {
        CUGCell cell;
        cell.SetCellType(sheet.AddCellType(&type));
        cell.UseThemes(col == 1);
        sheet.SetCell(col, 1, &cell);
    }
    sheet.RedrawAll();
    EXPECT_EQ(type.drawn, "themed plain ");
}
