// Every notice reaches the host: what a person does, and what the host hears of it.
#include "ContainerFixture.h"

namespace {

// Collects the names of the notices in one string, in the order in which they come, and drops
// their arguments. A case can therefore ask whether a notice came, but not with which values.
class Ears : public QuietListener
{
public:
    std::string heard;
// #event turns the name into text, and the space after it marks where the name ends: a search for
// "OnRichEditTextChanged " does not stop at OnRichEditTextChangedTwo. override makes the compiler
// refuse a row whose types differ from those of the base class; without it such a row would be a
// new function that no notice reaches.
#define HEAR(event, ...) \
    void event(__VA_ARGS__) override { heard += #event " "; }
    HEAR(OnSize, UINT, int, int)
    HEAR(LButtonDblClkNotify, int, int, int)
    HEAR(CheckCellClicked, int, int, int)
    HEAR(ComboCellSelChange, int, int, int, const std::string&)
    HEAR(CellEndEdit, int, const std::string&, int, int, const std::string&)
    HEAR(OnComboFocus, int, int)
    HEAR(OnComboEditChange, int)
    HEAR(OnCheckComboItemClick, int, int, const std::string&, bool)
    HEAR(OnCheckComboItemUp, int)
    HEAR(OnCheckComboItemDown, int)
    HEAR(OnDateTimeChanged, int, const std::string&, const std::string&)
    HEAR(OnRichEditTextChangedTwo, int, const std::string&)
    HEAR(OnRichEditTextChanged, int, LPARAM)
    HEAR(OnRichEditEnterKeyDown, int)
    HEAR(OnRichEditSetfocus, int)
    HEAR(OnRichEditKillfocus, int)
    HEAR(OnPagingIndexChanged, int, int)
    HEAR(OnMonthCalSelChanged, int, const std::string&)
    HEAR(OnKeyEventPlotArea, int, KeyEvent, char)
    HEAR(OnRClicked, int, int, long, int, bool)
    HEAR(OnMouseMove, int, int, long, UINT, bool)
    HEAR(OnTH_RClicked, int, int, long, int, bool)
    HEAR(OnTH_DClicked, int, int, long, bool)
    HEAR(OnSH_LClicked, int, int, long, int, bool)
    HEAR(OnSH_RClicked, int, int, long, int, bool)
    HEAR(OnSH_DClicked, int, int, long, bool)
    HEAR(OnCB_LClicked, int, int, bool)
    HEAR(OnCB_RClicked, int, int, bool)
    HEAR(OnCB_DClicked, int, bool)
    HEAR(OnKeyUp, int, UINT, bool)
    HEAR(OnCharDown, int, UINT, bool)
    HEAR(OnTabSelected, int, int)
    HEAR(OnCheckBoxCellNotify, int, long, int, long, long, long)
    HEAR(OnDateTimeCellNotify, int, long, int, long, long, long)
    HEAR(OnRadioCellNotify, int, long, int, long, long, long)
    HEAR(OnEllipsisCellNotify, int, long, int, long, long, long)
    HEAR(OnSpinCellNotify, int, long, int, long, long, long)
    HEAR(OnSliderCellNotify, int, long, int, long, long, long)
    HEAR(OnComboTreeDblClk, int, const std::string&)
#undef HEAR
};

class Events : public ContainerTest
{
protected:
    // The body runs after ears has been constructed, although ears is declared further down, so
    // the container is given a finished listener.
    Events() { container->RegisterContainerListener(&ears); }
    Ears ears;

    // A grid whose first cell below the heading is of a type.
    int EditableGrid(int type)
    {
        const int grid = AddGrid(0, 0);
        page->Grid_SetEditable(grid, true);
        page->Grid_SetCellType(grid, 1, 0, type);
        return grid;
    }
    // The side heading takes x 0 to 60 and the top heading y 0 to 20, so cell (0, 0) covers x 60
    // to 160 and y 20 to 50. By the same sums (100, 60) is in row 1, (30, 10) in the corner where
    // the headings meet, and y 292 among the tabs at the bottom. The cases click at such fixed
    // places, so a changed size here moves what they hit.
    void Sheet(int kind = 0) // its cells 100 x 30 from (60, 20)
    {
        int sheet = -1;
        page->UGrid_AddWnd(0, 0, 500, 300, sheet, "");
        page->UGrid_SetSH_Width(sheet, 60);
        page->UGrid_SetDefColWidth(sheet, 100);
        page->UGrid_SetDefRowHeight(sheet, 30);
        page->UGrid_SetNumberCols(sheet, 3, false);
        page->UGrid_SetNumberRows(sheet, 5, false);
        page->UGrid_QuickSetText(sheet, 0, 0, "0");
        page->UGrid_QuickSetLabelText(sheet, 0, 0, "买入\n卖出\n"); // what radio buttons offer
        // The cell gets the number that UGrid_AddCellType answers with, not kind itself, because a
        // grid may know a kind by another number.
        page->UGrid_Cell_SetType(sheet, 0, 0, page->UGrid_AddCellType(sheet, kind));
        page->UGrid_SetTabWidth(sheet, 200);
        page->UGrid_AddTab(sheet, "沪深", 1);
        page->UGrid_AddTab(sheet, "港股", 2);
        // Sizes, counts and tabs are set before the parts are laid out, and Pump lets waiting
        // messages through before a case clicks.
        page->UGrid_AdjustComponentSizes(sheet);
        page->UGrid_RedrawAll(sheet);
        Pump();
    }
};

TEST_F(Events, ReachTheHost)
{
    // The lambdas hold id by reference, so the number that an add call writes here is the one that
    // the later steps of the same case use.
    int id = -1;
    // events names the notices that does must bring about, parted by spaces. The comma operators
    // in a case run its steps strictly from left to right.
    const struct
    {
        const char* events;
        std::function<void()> does;
    } cases[] = {
        {"OnSize", [&] { container->MoveWindow(0, 0, 600, 400); }},
        {"LButtonDblClkNotify", [&] { DoubleClick(Child(AddGrid(0, 0)), 30, 40); }},
        {"CheckCellClicked", [&] { Click(Child(EditableGrid(1)), 8, 31); }},
        {"CellEndEdit", [&] { Click(Child(EditableGrid(6)), 30, 31), Press(VK_F2), Type("7"), Press(VK_RETURN); }},
        {"ComboCellSelChange",
         [&] {
             const int grid = EditableGrid(2);
             page->Grid_CellCombo_AddItem(grid, 1, 0, "限价");
             page->Grid_CellCombo_AddItem(grid, 1, 0, "市价");
             Click(Child(grid), 30, 31), Press(VK_F2), Press(VK_DOWN), Press(VK_RETURN);
         }},
        {"OnComboFocus OnComboEditChange",
         [&] {
             page->Combo_AddWnd(0, 0, 100, 20, id, false);
             // Both notices are switched on before the focus is set, since the focus arrives once
             // and would otherwise pass unheard.
             page->Combo_EnableFocusMsg(id, true), page->Combo_EnableEditChangeMsg(id, true);
             page->SetFocusWnd(id);
             Type("6");
         }},
        {"OnCheckComboItemDown OnCheckComboItemClick OnCheckComboItemUp",
         [&] {
             page->CheckCombo_AddWnd(0, 0, 100, 20, id, "");
             page->CheckCombo_AddString(id, "上证");
             page->CheckCombo_EnableUpDownMsg(id, true);
             // The box is 20 high, so the click at y 30 falls below it, in the list that the first
             // click has opened.
             Click({}, 90, 10), Click({}, 8, 30), Press(VK_ESCAPE);
         }},
        {"OnDateTimeChanged",
         [&] { page->DateTime_AddWnd(0, 0, 120, 24, id, 0, false), page->SetFocusWnd(id), Press(VK_UP); }},
        {"OnRichEditSetfocus OnRichEditTextChanged OnRichEditTextChangedTwo OnRichEditEnterKeyDown OnRichEditKillfocus",
         [&] {
             page->Edit_AddWnd(0, 0, 200, 100, id, "");
             page->Edit_SetReadOnly(id, false);
             page->Edit_EnableMessageNotify(id, true, true, true), page->Edit_EnableFocusMessageNotify(id, true, true);
             // The click brings the focus, the two keys bring the changes and the Enter notice,
             // and handing the focus to the container brings the last notice.
             Click({}, 20, 10), Press('6'), Press(VK_RETURN), container->SetFocus();
         }},
        {"OnPagingIndexChanged",
         [&] {
             page->Paging_AddWnd(0, 0, 200, 20, id), page->Paging_SetTotalPageNum(id, 9), Pump(), Click({}, 60, 8);
         }},
        {"OnMonthCalSelChanged", [&] { page->MonthCal_AddWnd(0, 0, 240, 200, id), Pump(), Click({}, 90, 110); }},
        {"OnKeyEventPlotArea",
         [&] {
             page->Chart_AddWnd(0, 0, 300, 200, id, "");
             page->Chart_EnableKeyDownMsg(id, true);
             Click({}, 100, 100), Press(VK_RIGHT);
         }},
        {"OnMouseMove OnRClicked", [&] { Sheet(), MoveTo({}, 100, 60), RightClick({}, 100, 60); }},
        {"OnTH_RClicked OnTH_DClicked", [&] { Sheet(), RightClick({}, 100, 10), DoubleClick({}, 100, 10); }},
        {"OnSH_LClicked OnSH_RClicked OnSH_DClicked",
         [&] { Sheet(), Click({}, 30, 40), RightClick({}, 30, 40), DoubleClick({}, 30, 70); }},
        {"OnCB_LClicked OnCB_RClicked OnCB_DClicked",
         [&] { Sheet(), Click({}, 30, 10), RightClick({}, 30, 10), DoubleClick({}, 30, 10); }},
        {"OnKeyUp OnCharDown", [&] { Sheet(), Click({}, 200, 60), Press(VK_DOWN), Type("a"); }},
        {"OnTabSelected", [&] { Sheet(), Click({}, 60, 292); }},
        {"OnCheckBoxCellNotify", [&] { Sheet(2), Click({}, 68, 35); }},
        {"OnDateTimeCellNotify", [&] { Sheet(4), Meanwhile([] { Press(VK_ESCAPE); }), Click({}, 152, 35); }},
        {"OnRadioCellNotify", [&] { Sheet(6), Click({}, 68, 42); }},
        {"OnEllipsisCellNotify", [&] { Sheet(7), Click({}, 152, 35); }},
        {"OnSpinCellNotify", [&] { Sheet(8), Click({}, 152, 28); }},
        {"OnSliderCellNotify",
         [&] {
             Sheet(9), Drag({}, {64, 35}, {140, 35});
         }},
        {"OnComboTreeDblClk",
         [&] {
             page->ComboTree_AddWnd(0, 0, 200, 22, id, false);
             page->ComboTree_AddString(id, "沪深");
             // The box is 200 wide and 22 high: x 190 is at its right end, and y 32 is already in
             // the list below it.
             Click({}, 190, 8), DoubleClick({}, 40, 32);
         }},
    };
    // The cases share one page and one listener, so the string is emptied before each case.
    // Advance gives late notices time to arrive before the string is searched.
    for (const auto& c : cases) {
        ears.heard.clear();
        c.does();
        Advance(20);
        std::istringstream events(c.events);
        // Each name is looked for by itself: neither the order of the notices nor additional ones
        // make a case fail. A missing name is reported with all that was heard instead.
        for (std::string event; events >> event;)
            EXPECT_NE(ears.heard.find(event + " "), std::string::npos) << event << ", only " << ears.heard;
        // The cases put their windows at the same corner, so the old ones have to go or they would
        // lie where the next case clicks.
        page->DeleteWndPool();
    }
}

}
