// One market behind all pages: its prices, its days and the trader's orders.
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "Kept.h"
#include "Terminal.h"
#include "grid/GridCellCheck.h"
#include "grid/GridCtrl.h"
#include "text/ClipboardText.h"

#include <set>

namespace {

// Runs a whole terminal on the exchange that its pages share, and checks that prices, orders and
// notes agree wherever they are read. Turn changes the page and gives it the focus; Grids then
// finds its tables, whose cells are compared as text. The profile lies in a scratch folder and is
// set before the first Start, so a test can destroy the terminal, call Start again and find what
// was written.
class MarketTest : public DesktopTest
{
protected:
    MarketTest()
    {
        AfxGetApp()->m_strProfile = folder / "terminal.ini";
        Start();
    }
    ~MarketTest() override
    {
        terminal->DestroyWindow();
        // Cleared after the window has gone, so that notes written on closing still go to the
        // scratch folder.
        AfxGetApp()->m_strProfile.Empty();
    }
    // Also serves as a restart in the middle of a test. The destructor closes whichever terminal
    // is current, so a test that destroys one has to start another.
    void Start()
    {
        terminal = new Terminal; // ends with its window
        terminal->Create(*Page::Find("Gallery"));
    }
    void Turn(const char* page)
    {
        terminal->Show(*Page::Find(page));
        terminal->CurrentPage()->SetFocus();
        Pump();
    }
    // The grids on the page.
    std::vector<CGridCtrl*> Grids() const
    {
        std::vector<CGridCtrl*> grids;
        // The callback can capture nothing if it is to be a plain function pointer, so the vector
        // travels through the LPARAM. Grandchildren are visited as well.
        EnumChildWindows(
            terminal->CurrentPage()->m_hWnd,
            [](HWND window, LPARAM all) {
                // Windows without a permanent CWnd give null here, and the cast leaves null as it
                // is, so they are passed over.
                if (auto* grid = dynamic_cast<CGridCtrl*>(CWnd::FromHandlePermanent(window)))
                    reinterpret_cast<std::vector<CGridCtrl*>*>(all)->push_back(grid);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(&grids));
        return grids;
    }

    const ScratchFolder folder;
    Terminal* terminal;
    Feed exchange {host};
};

TEST_F(MarketTest, ADayIsOneWhole)
{
    for (const size_t security : {exchange->Watched()[0], exchange->Find("600001"), Exchange::Indices()[0]}) {
        // A copy, not a reference: if Today moved the price, the comparison below would show it.
        const double before = (*exchange)[security].price; // told before it was asked how it came about
        const Course& today = exchange->Today(security);
        const Security& s = (*exchange)[security];
        EXPECT_EQ(s.price, before);
        EXPECT_EQ(today.minutes.back().price, s.price);
        EXPECT_EQ(today.trades.back().price, s.price);
        // Both start from the opening price, which belongs to the day's range even if no trade was
        // made at it.
        double low = s.open, high = s.open;
        int lots = 0, ofMinutes = 0;
        for (const Trade& trade : today.trades)
            low = std::min(low, trade.price), high = std::max(high, trade.price), lots += trade.lots;
        for (const Minute& minute : today.minutes)
            ofMinutes += minute.lots;
        EXPECT_EQ(low, s.low);
        EXPECT_EQ(high, s.high);
        EXPECT_EQ(lots, s.lots);
        EXPECT_EQ(ofMinutes, s.lots);
        EXPECT_TRUE(s.low >= s.Lowest() && s.high <= s.Highest()) << s.low << " " << s.high;
    }
}

TEST_F(MarketTest, AfterTheCloseANewDayBegins)
{
    const size_t security = exchange->Watched()[0];
    const COleDateTime day = exchange->Date();
    exchange->Today(security);
    const double never = (*exchange)[security].Lowest(); // is it filled
    EXPECT_EQ(exchange->Send({security, true, never, 100}), "");
    // The span is days, hours, minutes, seconds, so this order ends after one minute; the one
    // below it lasts 14 days, and the first has no end of its own.
    EXPECT_EQ(exchange->Send({security, true, never, 200, 0, exchange->Now() + COleDateTimeSpan(0, 0, 1, 0)}), "");
    EXPECT_EQ(exchange->Send({security, true, never, 300, 0, day + COleDateTimeSpan(14)}), "");
    // An end that has already come is refused, so this order takes no place in the list and the
    // indices below stay 0 and 1.
    EXPECT_NE(exchange->Send({security, true, never, 400, 0, exchange->Now()}), "");
    Advance(20000); // more than a minute of trading
    EXPECT_EQ(exchange->Orders()[0].state, Order::Waiting);
    EXPECT_EQ(exchange->Orders()[1].state, Order::Cancelled);
    // The second condition ends the loop if the day never changes; the check of DaysAgo then fails
    // instead of the test running forever.
    while (exchange->Date() == day && exchange->Today(security).minutes.size() <= Exchange::kMinutes)
        Advance(10000);
    const Security& s = (*exchange)[security];
    EXPECT_EQ(exchange->DaysAgo(day), 1);
    EXPECT_LT(exchange->Today(security).minutes.size(), 5u);
    EXPECT_EQ(exchange->Days(security).back().close, s.close);
    // Orders(1) is the list of the day before. An order without an end of its own is cancelled
    // when its day is over.
    EXPECT_EQ(exchange->Orders(1).front().state, Order::Cancelled);
    ASSERT_EQ(exchange->Orders().size(), 1u); // goes on waiting
    EXPECT_EQ(exchange->Orders()[0].count, 300);
    EXPECT_EQ(exchange->Orders()[0].state, Order::Waiting);
}

TEST_F(MarketTest, AllPagesShowOnePrice)
{
    const size_t security = exchange->Find("600036");
    for (const char* page : {"Desk", "Quotes", "Grid", "Market", "Menus"}) {
        Turn(page);
        // Three looks with time passing between them catch a page that shows the right price once
        // and then does not follow it.
        for (int moment = 0; moment < 3; ++moment, Advance(2000)) {
            const CString price = Text("%.2f", (*exchange)[security].price);
            int found = 0;
            for (CGridCtrl* grid : Grids())
                for (int row = 0; row < grid->GetRowCount(); ++row) {
                    CString all;
                    for (int col = 0; col < std::min(8, grid->GetColumnCount()); ++col)
                        all += grid->GetItemText(row, col) + " ";
                    if (all.Find("600036") < 0 || all.Find(":") > 0) // a trade has the price of its time
                        continue;
                    // The spaces make the whole cell match: 5.10 is not found in a cell with
                    // 15.10.
                    EXPECT_GE(all.Find(" " + price + " "), 0) << page << ": " << LPCSTR(all) << LPCSTR(price);
                    ++found;
                }
            // Without this a page that did not show the share at all would pass.
            EXPECT_GT(found, 0) << page;
        }
    }
}

// What is sent from the form is among the holdings, on the order sheet and in the history; by keys alone.
TEST_F(MarketTest, AnOrderGoesFromTheFormToTheHoldings)
{
    const size_t security = exchange->Find("601166");
    ASSERT_EQ((*exchange)[security].held, 0);
    Turn("OrderForm");
    Type("601166");
    for (int field = 0; field < 4; ++field)
        Press(VK_TAB);
    Type("3"); // lots
    for (int field = 0; field < 4; ++field)
        Press(VK_TAB);
    Press(VK_RETURN);
    // Three lots of 100 shares each.
    EXPECT_EQ((*exchange)[security].held, 300);
    for (int field = 0; field < 3; ++field)
        Press(VK_SHIFT, VK_TAB);
    Press(VK_DOWN); // the next account
    for (int field = 0; field < 3; ++field)
        Press(VK_TAB);
    // Time passes before the second order, because the form takes two sends in quick succession
    // for one.
    Advance(1000);
    Press(VK_RETURN);
    EXPECT_EQ((*exchange)[security].held, 600);
    EXPECT_EQ(exchange->Orders().back().account, 1);
    // The order sheet and the history list each order with its own 300, while the desk adds both
    // accounts up to 600.
    for (const auto& [page, count] : {std::pair("Cells", " 300 "), {"History", " 300 "}, {"Desk", " 600 "}}) {
        Turn(page);
        bool isThere = false;
        for (CGridCtrl* grid : Grids())
            for (int row = 1; row < grid->GetRowCount(); ++row) {
                CString all;
                for (int col = 0; col < grid->GetColumnCount(); ++col)
                    all += grid->GetItemText(row, col) + " ";
                isThere |= all.Find("兴业银行") >= 0 && all.Find(count) > 0;
            }
        EXPECT_TRUE(isThere) << page;
    }
}

TEST_F(MarketTest, WhatIsTickedIsSentOnce)
{
    Turn("Cells");
    Press(VK_CONTROL, VK_RETURN);
    EXPECT_EQ(exchange->Orders().size(), 0u) << "nobody has ticked any";
    // Ticks rows 1, 10, 19 and so on, directly in the cells and without the mouse.
    for (int row = 1; row < Grids()[0]->GetRowCount(); row += 9)
        static_cast<CGridCellCheck*>(Grids()[0]->GetCell(row, 0))->SetCheck(TRUE);
    Press(VK_CONTROL, VK_RETURN);
    Advance(1000);
    std::set<size_t> sent;
    // The insertion fails for a share that is already in the set, which is how a second order for
    // it is noticed.
    for (const Order& order : exchange->Orders())
        EXPECT_TRUE(sent.insert(order.security).second) << (*exchange)[order.security].name;
    // Makes sure that orders were sent at all; the loop above would also pass on an empty list.
    EXPECT_GT(sent.size(), 3u);
    Press(VK_CONTROL, VK_RETURN);
    EXPECT_EQ(exchange->Orders().size(), sent.size());
}

TEST_F(MarketTest, AnOrderThatCannotBeIsRefused)
{
    const size_t security = exchange->Find("600036");
    const Security& s = (*exchange)[security];
    // In turn: no share, a price below zero, one above the day's limit, one that is no number, a
    // count that is not in whole lots, and more than is held. NAN needs its own case because
    // comparisons such as "greater than the limit" are false for it.
    for (const Order& order : {Order {Exchange::kNone, true, 0, 100}, Order {security, true, -1, 100},
                               Order {security, true, s.Highest() + 0.01, 100}, Order {security, true, NAN, 100},
                               Order {security, true, 0, 150}, Order {security, false, 0, s.held + 100}})
        EXPECT_NE(exchange->Send(order), "") << order.price << " " << order.count;
    // The shares are still held while this waits, but they are promised, so the next sale has none
    // left to offer.
    EXPECT_EQ(exchange->Send({security, false, s.Highest(), s.held}), ""); // waits
    EXPECT_NE(exchange->Send({security, false, 0, 100}), "") << "all are on offer already";
}

TEST_F(MarketTest, WhatWasWrittenIsThereAfterARestart)
{
    constexpr int kAlarm = 12;
    Turn("Grid");
    Grids()[0]->SetFocusCell(5, kAlarm);
    Type("12.5");
    Press(VK_RETURN);
    // The code is kept to show after the restart that row 5 is still the same share, and the alarm
    // therefore its own.
    const CString code = Grids()[0]->GetItemText(5, 0);
    Turn("Workbook");
    Click(*terminal->CurrentPage(), 714, 75); // where selling begins
    Type("6.5");
    Press(VK_RETURN);
    Turn("Desk");
    Click(*terminal->CurrentPage(), 90, 634); // the memo's tab
    Press(VK_CONTROL, VK_HOME);
    Type("看");
    Press(VK_RETURN);

    terminal->DestroyWindow();
    Start();
    Turn("Grid");
    EXPECT_EQ(Grids()[0]->GetItemText(5, 0), code);
    EXPECT_EQ(Grids()[0]->GetItemText(5, kAlarm), "12.50");
    Turn("Workbook");
    Click(*terminal->CurrentPage(), 714, 75);
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(ClipboardText(nullptr).value_or("").substr(0, 4), "6.50");
    Turn("Desk");
    Click(*terminal->CurrentPage(), 90, 634);
    CString text;
    CWnd::GetFocus()->GetWindowText(text);
    // Four bytes: two for the character and two for the line break that Enter made.
    EXPECT_EQ(text.Left(4), "看\r\n");
}

// Two terminals are open: what was written last in one of them stays when the other one closes.
TEST_F(MarketTest, AnotherTerminalsNotesStay)
{
    // Both are made before either saves, so the second knows nothing of the first one's note.
    // Saving all it knows in place of what is stored would lose that note.
    KeptNotes one("Grid", ""), other("Grid", "");
    one.Set("600036", 1, "等回调\r\n再买\t一半");
    one.Save();
    other.Set("600519", 0, "12.50");
    other.Save();
    const KeptNotes later("Grid", "");
    EXPECT_EQ(later.Get("600036", 1), "等回调\r\n再买\t一半");
    EXPECT_EQ(later.Get("600519", 0), "12.50");

    Turn("Desk");
    Click(*terminal->CurrentPage(), 90, 634); // the memo's tab
    // Written past the open page, as another terminal would do it. Closing the desk must not put
    // its older memo back.
    Keep("Desk", "Memo", "看");
    terminal->DestroyWindow();
    EXPECT_EQ(Kept("Desk", "Memo", ""), "看");
    // The destructor needs a window to destroy.
    Start();
}

}
