// A press takes the focus from a field. The host hears of that first, and may end what was pressed.
#include "testing/Testing.h"

#include "buttons/ButtonST.h"
#include "buttons/HyperButtonEx.h"
#include "buttons/XButton.h"
#include "chart/ChartStandardAxis.h"
#include "chart/EXChartCtrl.h"
#include "container/Container.h"
#include "docking/TabCtrl.h"
#include "docking/looks/TabStyleBase.h"
#include "quote/HQGridFrame.h"
#include "reports/TListTree.h"
#include "reports/VList.h"
#include "scrolling/StaticSplitterWnd.h"

namespace {

constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
// Starts below the field, so that a press in here is never a press on the field.
const CRect kPlace(0, 50, 300, 250);

// A parent that owns one control and ends it in the middle of something: either when its field
// loses the focus, or when a chosen message arrives. The control's own code is then often still
// running further up the stack and must not touch its members afterwards.
class Host : public CWnd
{
public:
    CEdit field;
    std::unique_ptr<CWnd> control;
    // 0 stands for none; then only the loss of the focus ends the control.
    UINT endsAt = 0; // the message that it ends the control in answer to

    explicit Host(CWnd* parent)
    {
        Create(nullptr, "", kShown, CRect(0, 0, 400, 300), parent, 1);
        field.Create(kShown, CRect(0, 0, 100, 20), this, 1);
    }
    // The window has to go here, while the members and the overrides below are still there for the
    // messages that destruction sends. In the base class's destructor it would be too late for
    // them.
    ~Host() override { DestroyWindow(); }
    BOOL OnCommand(WPARAM notice, LPARAM from) override
    {
        // The notice comes from the field while the press is still being handled, so the control
        // is deleted inside its own click.
        if (HIWORD(notice) == EN_KILLFOCUS && from == LPARAM(field.m_hWnd))
            control.reset();
        return CWnd::OnCommand(notice, from); // the control hears of itself
    }
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        // Ends the control before the message is passed on. Should the message come again, there
        // is nothing left to delete, and reset does nothing.
        if (message == endsAt)
            control.reset();
        return CWnd::WindowProc(message, wParam, lParam);
    }
};

// Makes a control of the given type, lets the function create its window and fill it, and returns
// it as a plain CWnd, whose virtual destructor ends it properly.
template <class Control> std::unique_ptr<CWnd> Created(auto create)
{
    auto control = std::make_unique<Control>();
    create(*control);
    return control;
}

}

class LeavingAField : public DesktopTest
{
protected:
    // Gives the grid cells to press on. It is called once the window exists.
    static void AddRows(CGridCtrl& grid)
    {
        grid.SetRowCount(9);
        grid.SetColumnCount(5);
    }
};

TEST_F(LeavingAField, MayEndWhateverWasPressed)
{
    // The tabs show these pages but do not own them. They are static and get new windows for each
    // host, as the windows of the last one may still be around or already gone.
    static CWnd pages[2];
    const std::pair<const char*, std::function<std::unique_ptr<CWnd>(CWnd*)>> controls[] = {
        {"a grid",
         [](CWnd* host) {
             return Created<CGridCtrl>([&](auto& grid) { grid.Create(kPlace, host, 2, kShown), AddRows(grid); });
         }},
        {"a report",
         [](CWnd* host) {
             return Created<VList>([&](auto& list) { list.Create(kPlace, host, 2, kShown), AddRows(list); });
         }},
        {"quotes",
         [](CWnd* host) {
             return Created<HQGridFrame>([&](auto& quotes) { quotes.Create(host, kPlace, kShown, 2); });
         }},
        {"a page",
         [](CWnd* host) { return Created<CZAMContainer>([&](auto& page) { page.Create(host, kPlace, kShown, 2); }); }},
        {"a tree",
         [](CWnd* host) {
             return Created<TListTree>([&](auto& tree) {
                 tree.Create(host, kPlace, kShown, 2);
                 for (int i = 0; i < 20; ++i)
                     tree.AddItem(static_cast<TListTreeItem*>(nullptr), TRUE)->SetText("item");
             });
         }},
        {"a chart",
         [](CWnd* host) {
             return Created<CChartCtrl>([&](auto& chart) {
                 chart.Create(host, kPlace, 2, kShown);
                 chart.CreateStandardAxis(CChartCtrl::LeftAxis);
                 chart.CreateStandardAxis(CChartCtrl::BottomAxis);
             });
         }},
        {"a chart with tools",
         [](CWnd* host) {
             return Created<CEXChartCtrl>([&](auto& chart) {
                 chart.SetShowChartShift(true);
                 chart.Create(host, kPlace, 2, kShown);
             });
         }},
        {"tabs",
         [](CWnd* host) {
             return Created<TabCtrl>([&](auto& tabs) {
                 // Static because the tabs are given its address and outlive this function.
                 static TabCtrlStyle_base look;
                 tabs.SetDefaultSystemImageList();
                 tabs.InstallStyle(&look);
                 tabs.Create(host, kShown, kPlace, 2);
                 for (CWnd& page : pages) {
                     page.DestroyWindow();
                     page.Create(nullptr, "", kShown, CRect(0, 0, 9, 9), host, 3);
                     tabs.Add(page, "page", -1);
                 }
                 tabs.Update(true);
             });
         }},
        {"a button",
         [](CWnd* host) {
             return Created<CButtonST>([&](auto& button) { button.Create("", kShown, kPlace, host, 2); });
         }},
        {"a plain button",
         [](CWnd* host) {
             return Created<CXButton>([&](auto& b) { b.Create("", kShown, kPlace, host, 2, XBUTTON_PUSH); });
         }},
        {"a link",
         [](CWnd* host) {
             return Created<CHyperButtonEx>([&](auto& button) { button.Create("", kShown, kPlace, host, 2); });
         }},
    };
    // Six rounds for each control: three buttons at two points, one near its top left corner and
    // one well inside. Each round has a fresh host, since the control may be gone after the first
    // press.
    for (const auto& [what, create] : controls)
        for (const auto button : {Button::Left, Button::Right, Button::Middle})
            for (const CPoint at : {CPoint(20, 60), CPoint(150, 150)}) {
                SCOPED_TRACE(what);
                Host page(&host);
                page.control = create(&page);
                Pump();
                // The field must have the focus before the press, or there would be no loss of it
                // and nothing would end the control.
                page.field.SetFocus();
                Click(page, at.x, at.y, button);
                // The control may have ended at the click before. The double click then falls on
                // the bare host, and that must work as well. There is no value to check: the test
                // passes if all of this runs to its end.
                DoubleClick(page, at.x, at.y, button);
                Pump();
                // A control that did not take the focus is still here. It is ended while its
                // parent's window exists.
                page.control.reset();
            }
}

// Each of these tells the page something on its way, and the page ends it there.
TEST_F(LeavingAField, APageMayEndWhatTellsItAnything)
{
    // The message by which the button tells its parent that its menu is about to open.
    constexpr UINT kMenuOpens = WM_USER + 3;
    const auto grid = [](CWnd* host) {
        return Created<CGridCtrl>([&](auto& g) { g.Create(kPlace, host, 2, kShown), AddRows(g); });
    };
    // A virtual grid keeps no contents. It asks its parent for each cell with WM_NOTIFY while
    // painting, so the parent can end it in the middle of that.
    const auto virtualGrid = [](CWnd* host) {
        return Created<CGridCtrl>(
            [&](auto& g) { g.Create(kPlace, host, 2, kShown), g.SetVirtualMode(TRUE), AddRows(g); });
    };
    const auto button = [](CWnd* host) {
        // Only a button with a menu sends the callback, so it needs both.
        return Created<CButtonST>([&](auto& b) {
            b.Create("", kShown, kPlace, host, 2), b.SetMenu(10004, *host), b.SetMenuCallback(*host, kMenuOpens, 0);
        });
    };
    const auto splitter = [](CWnd* host) {
        return Created<CStaticSplitterWnd>([&](auto& s) { s.CreateVertical(host, kShown, 2), s.MoveWindow(kPlace); });
    };
    // Each case names the message on which the page ends the control, how to make the control, and
    // what to do to it so that the message is sent.
    const struct
    {
        const char* what;
        UINT message;
        std::function<std::unique_ptr<CWnd>(CWnd*)> create;
        std::function<void(CWnd&)> does;
    } cases[] = {
        {"the right button", WM_CONTEXTMENU, grid, [](CWnd& w) { RightClick(w, 20, 60); }},
        {"the menu key", WM_CONTEXTMENU, grid, [](CWnd& w) { w.SetFocus(), Press(VK_APPS); }},
        {"a cell to paint", WM_NOTIFY, virtualGrid, [](CWnd& w) { w.Invalidate(), Pump(); }},
        {"a menu about to open", kMenuOpens, button, [](CWnd& w) { Click(w, 20, 60); }},
        {"the first click", WM_MOUSEACTIVATE, splitter, [](CWnd& w) { Click(w, 20, 60); }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Host page(&host);
        page.control = each.create(&page);
        // Set after the control has been made, so that a message sent during its creation does not
        // end it too early.
        page.endsAt = each.message;
        each.does(*page.control);
        Pump();
        // Null shows that the message really came and the control was ended there. Without this
        // check, a case that never sends its message would pass unnoticed.
        EXPECT_EQ(page.control, nullptr);
    }
}
