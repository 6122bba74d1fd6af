/*
 * Registers the plain controls, one static Joins for each. Its constructor stores the lambda under
 * the control's name before main() starts, and the lambda runs later: once when a Page is
 * constructed, and again when the host makes the control anew. So a lambda builds all it needs
 * from page: it hands the control over with Add, creates the window with kControl as its id, and
 * may leave changes with May for the page to pick from. Random choices go through Below, so that a
 * seed repeats them.
 */
#include "tests/hostile/Hostile.h"

#include "buttons/ButtonST.h"
#include "buttons/HyperButtonEx.h"
#include "buttons/XButton.h"
#include "controls/CheckBoxList.h"
#include "controls/ColorEdit.h"
#include "controls/ColorTitle.h"
#include "controls/SwitchEx.h"
#include "scrolling/StaticSplitterWnd.h"

static const Joins button("button", [](Page& page) {
    auto& button = page.Add<CButtonST>();
    button.Create("买入", kShown, kPlace, &page, kControl);
    button.SetTooltipText("买入");
    if (Below(2)) {
        button.SetMenu(10004, page); // orders that follow the quotes
        // Page::WindowProc takes messages from WM_USER upwards as notices, so this one ends in
        // Hear().
        button.SetMenuCallback(page, WM_USER + 3, 0);
    }
    // The change refers to the button itself, which the page owns. Page::EndControl clears the
    // changes before it lets go of the control, so none is left that refers to an old one.
    page.May([&] { button.SetCheck(Below(2)); });
    page.May([&] { button.EnableWindow(Below(2)); });
});

static const Joins plainButton("plain button", [](Page& page) {
    auto& button = page.Add<CXButton>();
    const auto kind = Below(2) ? XBUTTON_PUSH : XBUTTON_CHECK;
    button.Create("买入", kShown, kPlace, &page, kControl, kind);
});

static const Joins hyperlink("link", [](Page& page) {
    auto& link = page.Add<CHyperButtonEx>();
    link.Create("公告", kShown, kPlace, &page, kControl);
});

static const Joins field("field", [](Page& page) {
    auto& field = page.Add<CColorEdit>();
    field.Create(kShown | WS_BORDER, kPlace, &page, kControl);
    page.May([&] { field.SetWindowText("600000"); });
});

static const Joins title("title", [](Page& page) {
    auto& title = page.Add<CColorTitle>();
    title.Create(&page, kPlace, kControl);
});

static const Joins labels("label bar", [](Page& page) {
    // This is a direct call and no message, so Page::WindowProc does not see it and the lambda
    // must call Hear() itself.
    const auto menu = [](CWnd*, CWnd*, int, int, int, int, UINT, UINT, long) { Hear(); };
    auto& bar = page.Add<CSwitchEx>(page.m_hWnd, &page);
    bar.SetMenuCallBack(menu);
    for (const char* caption : {"自选", "沪深", "港股"})
        bar.InsertSwitchLabel(bar.GetTabNum(), caption, caption, WM_USER + 1, 0, 0, Below(2), 0);
    bar.Create("SwitchEx", "", kShown, kPlace, &page, kControl);
    page.May([&] { bar.SetCurLabel(Below(3)); });
});

static const Joins list("check-box list", [](Page& page) {
    auto& list = page.Add<CZAMCheckBoxList>();
    list.SetSingleMode(Below(2));
    list.SetMessageHandle(page, WM_USER + 25);
    list.SetShowTitle(Below(2));
    list.Create(&page, kPlace, kControl, kShown);
    for (int i = 0; i < 30; ++i)
        list.AddItem("中信证券");
    // The index runs from 0 to 29, for the 30 items added above. After one deletion, 29 already
    // lies past the end.
    page.May([&] { list.DeleteItem(Below(30)); });
    page.May([&] { list.AddItem("中信证券"); });
});

struct Splitter : CStaticSplitterWnd // its panes go with it
{
    CStatic left, right;
    // The body runs before left and right are destroyed, so their windows go while the C++ objects
    // are still there to take the last messages.
    ~Splitter() override { DestroyWindow(); }
};

static const Joins splitter("splitter", [](Page& page) {
    auto& splitter = page.Add<Splitter>();
    splitter.CreateVertical(&page, kShown, kControl);
    for (CStatic* pane : {&splitter.left, &splitter.right})
        pane->Create("", kShown, CRect(), &splitter);
    splitter.SetSplitterPanes(&splitter.left, &splitter.right);
    // CreateVertical got no rectangle and the panes begin with empty ones, so the size comes last,
    // when both panes are set.
    splitter.MoveWindow(kPlace);
});
