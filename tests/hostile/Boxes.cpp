/*
 * Puts the library's input controls on a test page, one Joins entry for each kind, with a name and
 * a function that makes it. The function adds the control to the page, creates its window with
 * partly varied styles, and hands page.May further calls that change it. Below(n) gives a number
 * from 0 to n - 1, so the values differ from run to run and often lie outside what a control
 * expects. The page holds the controls, which is why the calls given to May can refer to them
 * after the function has returned.
 */
#include "tests/hostile/Hostile.h"

#include "controls/TextProgressCtrl.h"
#include "controls/colourpicker/ColourPicker.h"
#include "controls/combos/CheckComboBox.h"
#include "controls/combos/XComboBox.h"
#include "controls/combotree/ComboTree.h"
#include "controls/dates/XDateTimeCtrl.h"
#include "controls/dates/XMonthCalCtrl.h"
#include "controls/numeric/NumericEdit.h"
#include "controls/paging/PagingCtrl.h"
#include "controls/paging/XPagingCtrl.h"

static const Joins picker("colour picker", [](Page& page) {
    auto& picker = page.Add<CColourPicker>();
    // Both settings come before Create, so the window starts with them. The mode is 1 or 2, never
    // 0.
    picker.SetTrackSelection(Below(2));
    picker.SetSelectionMode(1 + Below(2));
    picker.Create("", kShown | WS_TABSTOP, kPlace, &page, kControl);
    page.May([&] { picker.SetColour(Below(2) ? CLR_DEFAULT : RGB(255, 0, 0)); });
});

// Shared by the two kinds of combo box, which need only offer the same four calls. The lambdas
// capture the control the page holds, not a local of this function.
template <class Combo> static void fill(Page& page, Combo& combo)
{
    for (const char* item : {"限价", "市价", "止损"})
        combo.AddString(item);
    page.May([&combo] { combo.AddString("撤单"); });
    // Index 0 to 2 fits the three items added above, but can lie past the end once items were
    // deleted or the list was reset.
    page.May([&combo] { combo.DeleteString(Below(3)); });
    page.May([&combo] { combo.ResetContent(); });
    page.May([&combo] { combo.ShowDropDown(Below(2)); });
}

static const Joins combo("combo box with notices", [](Page& page) {
    auto& combo = page.Add<CXComboBox>();
    // Only CBS_DROPDOWN has an edit field, so the edit notices registered below can come in that
    // case alone. Each notice has its own message number, which keeps them apart at the page.
    combo.Create(kShown | CBS_HASSTRINGS | (Below(2) ? CBS_DROPDOWN : CBS_DROPDOWNLIST), kPlace, &page, kControl);
    combo.RegisterSelChangeNotify(page, WM_USER + 10, 0);
    combo.RegisterFocusNotify(page, WM_USER + 17, 0);
    combo.RegisterEditChangeNotify(page, WM_USER + 24);
    fill(page, combo);
});

static const Joins checkCombo("check combo box", [](Page& page) {
    auto& combo = page.Add<CCheckComboBox>();
    combo.Create(kShown | CBS_HASSTRINGS, kPlace, &page, kControl);
    combo.RegisterItemClickNotify(page, WM_USER + 11);
    combo.RegisterUpDown(page, WM_USER + 23, WM_USER + 22);
    fill(page, combo);
    page.May([&] { combo.CheckAll(Below(2)); });
});

static const Joins comboTree("combo tree", [](Page& page) {
    auto& combo = page.Add<ComboTree>();
    combo.SetHasCheckboxes(Below(2));
    combo.Create(CRect(0, 30, 300, 54), 300, 200, &page, kControl);
    combo.RegisterLListTreeDblClkMsg(page, WM_USER + 18, 0, 0);
    combo.RegisterListTreeCheckMsg(page, WM_USER + 19, 0, 0);
    // The first two paths share 沪深/金融 and the third has a single part, so there are both nested
    // and plain entries.
    for (const char* path : {"沪深/金融/银行", "沪深/金融/券商", "港股"})
        combo.AddString(path);
    page.May([&] { combo.AddString("沪深/能源"); });
    // The selection is read when the call is made, not when it is listed, as other calls may have
    // changed it by then. The same goes for the root item below.
    page.May([&] { combo.DeleteString(combo.GetCurSel()); });
    page.May([&] { combo.ResetContent(); });
    page.May([&] { combo.SetCheck(combo.GetTree().GetRootItem(), Below(2)); });
    page.May([&] { combo.ShowDropDown(Below(2)); });
});

static const Joins number("numeric edit", [](Page& page) {
    auto& number = page.Add<CNumericEdit>();
    // Varies the four lowest style bits. For an edit control these are centred, right-aligned,
    // multiline and upper case, in any mixture.
    number.Create(kShown | Below(16), CRect(0, 30, 300, 60), &page, kControl);
    // From -50 to 149, so the value can lie on either side of the range.
    page.May([&] { number.SetPos(Below(200) - 50, Below(2)); });
    // The lower end runs from -10 to 9 and the upper from 0 to 199, so they can be the wrong way
    // round, such as 9 and 0.
    page.May([&] { number.SetRange(Below(20) - 10, Below(200)); });
    page.May([&] { number.ModifyStyle(Below(16), Below(16)); });
});

static const Joins date("date field", [](Page& page) {
    auto& field = page.Add<CXDateTimeCtrl>();
    // The lowest style bit is DTS_UPDOWN, which gives the field arrows in place of the drop-down
    // calendar.
    field.Create(kShown | Below(2), CRect(0, 30, 200, 54), &page, kControl);
    // Month 1 to 12 and the first day, so the date itself is always a real one.
    page.May([&] { field.SetTime(COleDateTime(2024, 1 + Below(12), 1, 0, 0, 0)); });
});

static const Joins calendar("month calendar", [](Page& page) {
    auto& calendar = page.Add<CXMonthCalCtrl>();
    // MCS_DAYSTATE makes the calendar ask which days are bold, which the days added below depend
    // on.
    calendar.Create(kShown | MCS_DAYSTATE, kPlace, &page, kControl);
    // Months 0 to 13 and days 0 to 32: impossible dates are meant to occur, such as day 32 of
    // month 13.
    page.May([&] { calendar.AddBoldDay(2024, Below(14), Below(33), TRUE); });
    page.May([&] { calendar.SelToday(); });
    page.May([&] { calendar.Flush(); });
});

static const Joins paging("paging bar", [](Page& page) {
    auto& bar = page.Add<CPagingCtrl>();
    bar.Create("", kShown, kPlace, &page, kControl);
    // Zero pages is among the values.
    page.May([&] { bar.SetTotalPageNum(Below(50)); });
    page.May([&] { bar.SetMaxPagenumber(Below(10)); });
});

static const Joins pager("pager", [](Page& page) {
    auto& pager = page.Add<CXPagingCtrl>();
    pager.Create(&page, kPlace, kShown, kControl);
    pager.SetTotalPageNum(50);
    page.May([&] { pager.SetTotalPageNum(Below(50)); });
    page.May([&] { pager.SetTextFont(90 + Below(40), "Arial"); });
    page.May([&] { pager.RestoreInitialState(); });
});

static const Joins progress("progress bar with a text", [](Page& page) {
    auto& bar = page.Add<CTextProgressCtrl>();
    bar.Create(kShown, kPlace, &page, kControl);
    // From -50 to 149, beyond both ends of a progress bar's usual 0 to 100.
    page.May([&] { bar.SetPos(Below(200) - 50); });
});
