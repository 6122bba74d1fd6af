// Each order is for what the trader saw when he sent it.
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "Terminal.h"
#include "grid/GridCtrl.h"
#include "sheet/SheetControl.h"

namespace {

// Sends orders through the pages of a terminal, or straight to the exchange, and compares what
// arrives there with what the page showed. Turn brings up a page and returns it for clicking, and
// Sent puts the new orders into words. The pages follow the exchange as time passes, so tests call
// Advance before they read a table again.
class OrdersTest : public DesktopTest
{
protected:
    OrdersTest()
    {
        AfxGetApp()->m_strProfile = folder / "terminal.ini";
        terminal->Create(*Page::Find("Gallery"));
    }
    ~OrdersTest() override
    {
        terminal->DestroyWindow();
        AfxGetApp()->m_strProfile.Empty();
    }
    CWnd& Turn(const char* page)
    {
        terminal->Show(*Page::Find(page));
        terminal->CurrentPage()->SetFocus();
        Pump();
        return *terminal->CurrentPage();
    }
    // What was sent since the last call: "600519 buy 300".
    std::string Sent()
    {
        std::string all;
        const std::vector<Order> orders = exchange->Orders();
        // The position is kept between calls, so each order is reported once. It counts within the
        // current day's list, which starts anew the next day; tests that go past the close
        // therefore read Orders themselves.
        for (; seen < orders.size(); ++seen) {
            const Order& order = orders[seen];
            all += (all.empty() ? "" : ", ") + (*exchange)[order.security].code + (order.buys ? " buy " : " sell ")
                   + std::to_string(order.count);
        }
        return all;
    }

    const ScratchFolder folder;
    Terminal* const terminal = new Terminal; // ends with its window
    Feed exchange {host};
    size_t seen = 0;
};

enum Field { Tree = 66, Name = 102, Price = 174, Lots = 210, Send = 356 }; // their heights in the form

TEST_F(OrdersTest, TheFormSendsTheShareThatWasChosenLast)
{
    CWnd& form = Turn("OrderForm");
    const auto chooseInTree = [&] {
        Click(form, 200, Tree);
        // Home goes to the first branch, Left and Right leave it open however it stood before, and
        // two steps down reach its second share.
        for (const int key : {VK_F4, VK_HOME, VK_LEFT, VK_RIGHT, VK_DOWN, VK_DOWN, VK_RETURN})
            Press(key);
    };
    const auto send = [&] {
        Advance(1000);
        Click(form, 150, Send);
        // Just the code of the share; it stays empty if nothing was sent.
        return Sent().substr(0, 6);
    };
    const std::string second = (*exchange)[exchange->Watched()[1]].code;
    chooseInTree();
    EXPECT_EQ(send(), second);
    Click(form, 150, Name);
    Press(VK_CONTROL, 'A');
    Type("601166");
    EXPECT_EQ(send(), "601166");
    // The tree still has this share selected from the first time, so choosing it changes no
    // selection there, and yet it has to replace the typed code.
    chooseInTree();
    EXPECT_EQ(send(), second) << "the same once more";
}

TEST_F(OrdersTest, ADoubleClickOrAHeldKeySendsOneOrder)
{
    CWnd& form = Turn("OrderForm");
    DoubleClick(form, 150, Send);
    Click(form, 150, Send);
    EXPECT_EQ(exchange->Orders().size(), 1u);
    Advance(1000);
    // Five repeats with 700 between them last longer than the pause of 1000 that lets the form
    // send again. One order is still right, because the key was never let go.
    for (int repeat = 0; repeat < 5; ++repeat, Advance(700))
        HoldKey(VK_RETURN);
    LetKeyGo(VK_RETURN);
    EXPECT_EQ(exchange->Orders().size(), 2u);
}

TEST_F(OrdersTest, TheFormSendsWhatStandsInItOrNothing)
{
    CWnd& form = Turn("OrderForm");
    const Security& s = (*exchange)[exchange->Watched()[0]];
    // The limit with a comma after its first digit: 1712.55 would be typed as 1,712.55.
    const CString limit = Text("%.2f", s.Highest()), parted = limit.Left(1) + "," + limit.Mid(1);
    struct Case
    {
        Field field;
        CString typed;
        std::string sent;
    };
    // The cases share one form, so the 3 lots typed in the third still stand there when the prices
    // are tried.
    for (const auto& [field, typed, sent] :
         {Case {Lots, "20000", ""}, Case {Lots, "0", ""}, Case {Lots, "3", s.code + " buy 300"},
          Case {Price, "1e3", ""}, Case {Price, parted, s.code + " buy 300"}}) {
        Advance(1000);
        Click(form, 150, field);
        Press(VK_CONTROL, 'A');
        Press(VK_DELETE);
        Type(typed);
        Click(form, 150, Send);
        EXPECT_EQ(Sent(), sent) << typed;
    }
    EXPECT_EQ(exchange->Orders().back().price, s.Highest());
}

TEST_F(OrdersTest, WhatIsSoldIsWhatWasAsked)
{
    CWnd& market = Turn("Market");
    const size_t security = exchange->Held().front();
    const Security& s = (*exchange)[security];
    // Taken before the question opens, since the purchase made meanwhile raises the holding by
    // 100.
    const std::string held = std::to_string(s.held);
    for (int notch = 0; notch < 10; ++notch) // to the holdings
        Wheel(market, 1255, 600, -1);
    Meanwhile([&] {
        EXPECT_EQ(exchange->Send({security, true, 0, 100}), ""); // bought while the question is open
        // Takes the purchase out of the report, so that the last check sees the sale alone.
        Sent();
        Press(VK_RETURN);
    });
    Click(*FindInside<CUGCtrl>(market), 1175, 56);
    EXPECT_EQ(Sent(), s.code + " sell " + held);
}

TEST_F(OrdersTest, ARefusedFigureIsNotSentAsTheOneBefore)
{
    enum Column { Ticked, Amount = 5, State };
    CWnd& page = Turn("Cells");
    auto& sheet = *FindInside<CGridCtrl>(page);
    constexpr int kRow = 3;
    CRect tick;
    sheet.GetCellRect(kRow, Ticked, tick);
    Click(sheet, tick.left + 8, tick.CenterPoint().y);
    sheet.SetFocusCell(kRow, Amount);
    Type("250"); // no whole lots
    // Pressed while the figure is still being typed: the sheet has to finish the entry first, and
    // must not fall back on the amount that stood there before.
    Press(VK_CONTROL, VK_RETURN);
    EXPECT_EQ(Sent(), "");
    EXPECT_NE(sheet.GetItemText(kRow, State), "");
}

// Orders of another day leave the sheet; those of today all stand there, with what was paid.
TEST_F(OrdersTest, TheSheetShowsTheOrdersOfItsDay)
{
    CWnd& page = Turn("Cells");
    auto& sheet = *FindInside<CGridCtrl>(page);
    const size_t security = exchange->Watched()[0];
    EXPECT_EQ(exchange->Send({security, true, 0, 100}), "");
    // The day is copied once, and time runs until the exchange has another date.
    for (const COleDateTime day = exchange->Date(); exchange->Date() == day;)
        Advance(10000);
    EXPECT_EQ(exchange->Send({security, true, (*exchange)[security].Highest(), 200}), "");
    Advance(1000);
    EXPECT_EQ(sheet.GetItemText(1, 5), "200");
    EXPECT_EQ(sheet.GetItemText(1, 4), Text("%.2f", exchange->Orders()[0].paid));
    EXPECT_EQ(sheet.GetItemText(2, 6), "") << "yesterday's has gone";
}

TEST_F(OrdersTest, NobodySpendsWhatHeDoesNotHave)
{
    const size_t security = exchange->Watched()[0];
    const double price = (*exchange)[security].Lowest(); // waits
    // The whole lots that half the money buys. With 100,000 at a price of 10, 100,000 / 10 / 200
    // is 50 lots, or 5,000 shares for 50,000. Rounding down keeps both orders within the cash.
    const int half = static_cast<int>(exchange->Cash() / price / 200) * 100;
    EXPECT_EQ(exchange->Send({security, true, price, half}), "");
    EXPECT_EQ(exchange->Send({security, true, price, half}), "");
    EXPECT_NE(exchange->Send({security, true, 0, 100}), "") << "the money waits with them";
    // Takes back the second of the two orders, which frees its money for the purchase below.
    exchange->Cancel(1);
    const double before = exchange->Cash();
    EXPECT_EQ(exchange->Send({security, true, 0, 100}), "");
    EXPECT_EQ(exchange->Cash(), before - 100 * exchange->Orders().back().paid);
}

// 27 orders need a second page; the next day shows what has become of them.
TEST_F(OrdersTest, TheHistoryGoesOn)
{
    const size_t security = exchange->Watched()[0];
    const auto order = [&](int count) {
        for (; count; --count)
            EXPECT_EQ(exchange->Send({security, true, (*exchange)[security].Lowest(), 100}), "");
    };
    order(26);
    CWnd& page = Turn("History");
    auto& list = *FindInside<CGridCtrl>(page);
    // The page is already open when this one is sent, so it has to add the second page by itself.
    order(1);
    Advance(1000);
    Click(page, 65, 249); // "2"
    EXPECT_EQ(list.GetItemText(1, 1), "27");
    for (const COleDateTime day = exchange->Date(); exchange->Date() == day;)
        Advance(10000);
    Advance(1000);
    EXPECT_EQ(list.GetItemText(1, 8), "已撤单");
}

TEST_F(OrdersTest, TheWorkbookFollowsOrdersAndMoney)
{
    CWnd& page = Turn("Workbook");
    auto& book = *FindInside<CUGCtrl>(page);
    const auto lastBalance = [&] { return CString(book.QuickGetText(3, book.GetNumberRows() - 1)); };
    book.SetSheetNumber(2);
    Advance(1000);
    const CString before = lastBalance();
    // Compared as a number, because the cell holds formatted text.
    EXPECT_EQ(FigureIn(before), exchange->Cash());
    EXPECT_EQ(exchange->Send({exchange->Watched()[0], true, 0, 100}), "");
    Advance(1000);
    EXPECT_NE(lastBalance(), before);
    for (const COleDateTime day = exchange->Date(); exchange->Date() == day;)
        Advance(10000);
    Advance(1000);
    EXPECT_NEAR(FigureIn(lastBalance()), exchange->Cash(), 0.01);
}

}
