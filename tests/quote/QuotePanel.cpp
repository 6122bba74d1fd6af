/*
 * Checks a small quote panel by what it paints and what it tells its parent. A test passes a
 * MiniQuoteData to SetQuote, pumps so that it is painted, then counts colours or compares
 * pictures; placeholder ids say where each figure stands. In the other direction, pressing a shown
 * price posts it to the host in thousandths. The last test reaches the panels through a page
 * container, which hands them out and takes them back.
 */
#include "testing/Repaint.h"

#include "container/Container.h"
#include "quote/MiniQuoteControl.h"

class QuotePanel : public DesktopTest
{
protected:
    CMiniQuoteControl panel {FALSE};

    void SetUp() override
    {
        ASSERT_TRUE(panel.Create(panel.GetTemplate(), &host));
        Pump();
    }
    // Placeholder controls in the dialog mark where the figures are painted; their rectangles come
    // in screen coordinates and are turned into the panel's.
    CRect Place(int placeholder)
    {
        CRect rect;
        panel.GetDlgItem(placeholder)->GetWindowRect(rect);
        panel.ScreenToClient(rect);
        return rect;
    }
    void Point(int placeholder)
    {
        MoveTo(panel, Place(placeholder).CenterPoint().x, Place(placeholder).CenterPoint().y);
    }
    int Red(int placeholder) { return Count(panel, Place(placeholder), RGB(255, 0, 0)); }
    int Green(int placeholder) { return Count(panel, Place(placeholder), RGB(0, 128, 0)); }
};

// Asks count down from kAsk1 as the level rises, bids count up from kBid1.
enum { kAsk5 = 7029, kAsk1 = 7033, kBid1 = 7039, kBid2 = 7040, kBid3Caption = 7022, kNow = 7049 };

TEST_F(QuotePanel, PricesAreColouredAgainstTheLastClose)
{
    // No quote has been set yet, so this judges the figures the panel starts with.
    EXPECT_GT(Green(kBid1), 0);
    EXPECT_EQ(Red(kBid1) + Red(kAsk5) + Green(kAsk5), 0) << "the fifth ask stands at the last close";

    MiniQuoteData quote;
    quote.m_fBuyPrice[0] = 5.80f;
    MessageLog paints(panel, {WM_PAINT});
    panel.SetQuote(quote);
    Pump();
    EXPECT_GT(Red(kBid1), 0);
    // Status 1 takes the red and green away.
    quote.m_nStatus = 1;
    panel.SetQuote(quote);
    Pump();
    EXPECT_EQ(Red(kBid1) + Green(kNow), 0);
    paints.Take();
    panel.SetQuote(quote);
    Pump();
    EXPECT_EQ(paints.Take(), "");
}

TEST_F(QuotePanel, PricesHaveAsManyDecimalsAsTheyNeed)
{
    MiniQuoteData quote;
    const auto ink = [&](float price) {
        // A last close this low makes each tested price a rise, so the price is red.
        quote.m_fPreClose = 0.001f;
        quote.m_fBuyPrice[0] = price;
        panel.SetQuote(quote);
        Pump();
        return Picture(panel).pixels;
    };
    EXPECT_NE(ink(3.985f), ink(3.984f)) << "a fund";
    EXPECT_EQ(ink(3.98f), ink(3.9800001f));
    // Near 45678 a float moves in steps of about 0.004, so a third decimal would show digits it
    // does not hold.
    EXPECT_EQ(ink(45678.93f), ink(45678.934f)) << "no more than is known of it";
    // Starts after four characters of 6 pixels, the room of 3.98; the last digit of 3.985 falls
    // into it.
    const CRect place = Place(kBid1), behind(place.left + 4 * 6, place.top, place.right, place.bottom);
    ink(3.98f);
    EXPECT_EQ(Count(panel, behind, RGB(255, 0, 0)), 0) << "whole cents have two";
    ink(3.985f);
    EXPECT_GT(Count(panel, behind, RGB(255, 0, 0)), 0);
}

TEST_F(QuotePanel, LongFiguresLeaveNothingBehind)
{
    panel.DestroyWindow();
    for (const BYTE wide : {FALSE, TRUE}) {
        CMiniQuoteControl book(wide);
        ASSERT_TRUE(book.Create(book.GetTemplate(), &host));
        // Long and short prices alternate, so that a short one has to wipe out the longer before
        // it. The largest volume, about 1.11 billion, still fits an int.
        for (const float price : {45678.91f, 5.69f, 123456.78f, 123.985f, 1689.12f}) {
            MiniQuoteData quote;
            quote.m_fNow = quote.m_fTop = quote.m_fBottom = quote.m_fPreClose = price;
            for (int level = 0; level < 5; ++level) {
                quote.m_fBuyPrice[level] = quote.m_fSellPrice[level] = price;
                quote.m_nBuyVolume[level] = quote.m_nSellVolume[level] = static_cast<int>(price * 9000);
            }
            book.SetQuote(quote);
            ExpectNothingStale(book, std::to_string(price));
            const CRect client(CPoint(), book.GetReqSize());
            MoveTo(book, client.right / 4, client.bottom - 10);
            ExpectNothingStale(book, "pointed at");
            MoveTo(host, 700, 500);
            ExpectNothingStale(book, "left");
        }
    }
}

TEST_F(QuotePanel, ANewWindowLooksLikeTheOneBefore)
{
    const auto before = Picture(panel);
    // The window is destroyed while a price is pointed at; the next window must not inherit the
    // frame around it.
    Point(kNow);
    panel.DestroyWindow();
    MoveTo(host, 700, 500);
    ASSERT_TRUE(panel.Create(panel.GetTemplate(), &host));
    Pump();
    EXPECT_TRUE(Picture(panel).pixels == before.pixels);
}

TEST_F(QuotePanel, APressOnAPriceTellsTheParentWhatIsShownThere)
{
    panel.SetNotifyMessage(WM_APP + 5);
    Point(kNow);
    EXPECT_GT(Count(panel, Place(kNow), 0x808080), 0) << "a sunken frame";
    const auto partly = Picture(panel);
    panel.Invalidate();
    Pump();
    EXPECT_EQ(Picture(panel).pixels, partly.pixels) << "a full repaint changes nothing";
    MiniQuoteData quote;
    quote.m_fNow = 5.75f;
    panel.SetQuote(quote); // while the pointer rests there
    MessageLog told(host, {WM_APP + 5});
    Click(panel, Place(kNow).CenterPoint().x, Place(kNow).CenterPoint().y);
    EXPECT_EQ(told.Count("5750"), 1) << told.Take();
    quote.m_fNow = 0; // nothing is shown any more
    panel.SetQuote(quote);
    Click(panel, Place(kNow).CenterPoint().x, Place(kNow).CenterPoint().y);
    EXPECT_EQ(told.Count("posted"), 1);
    quote.m_fNow = 5.75f;
    panel.SetQuote(quote);
    Pump();

    MoveTo(host, 700, 500);
    EXPECT_EQ(Count(panel, Place(kNow), 0x808080), 0) << "the pointer left the panel";
    Point(kBid1);
    // Going straight from one price to the next only takes the first frame away; the second price
    // gets none from this move.
    Point(kBid2); // leaves the first
    EXPECT_EQ(Count(panel, Place(kBid2), 0x808080), 0);
}

TEST_F(QuotePanel, EveryPriceCanBePressedAsLongAsThereAreQuotes)
{
    panel.SetNotifyMessage(WM_APP + 5);
    MiniQuoteData quote;
    std::map<int, int> prices {{kNow, 6000}}; // in thousandths, by where they stand
    quote.m_fNow = 6;
    for (int level = 0; level < 5; ++level) {
        quote.m_fSellPrice[level] = 6.01f + 0.01f * level;
        quote.m_fBuyPrice[level] = 5.99f - 0.01f * level;
        prices[kAsk1 - level] = 6010 + 10 * level;
        prices[kBid1 + level] = 5990 - 10 * level;
    }
    for (const int status : {0, 1}) {
        quote.m_nStatus = status;
        panel.SetQuote(quote);
        for (const auto& [place, price] : prices) {
            MessageLog told(host, {WM_APP + 5});
            MoveTo(host, 700, 500);
            Click(panel, Place(place).CenterPoint().x, Place(place).CenterPoint().y);
            EXPECT_EQ(told.Count(std::to_string(price).c_str()), status ? 0 : 1) << place << ": " << told.Take();
            // The test sets no last close and counts on a default of 5.73. Its prices run from
            // 5.95 to 6.05, so all are red unless the status is 1.
            EXPECT_EQ(Red(place) > 0, !status && price > 5730) << place;
        }
    }
}

TEST_F(QuotePanel, ACaptionOpensItsMenuEachTime)
{
    Point(kBid3Caption);
    for (int time = 0; time < 2; ++time) {
        int items = 0;
        CString first;
        MessageLog commands(panel, {WM_COMMAND});
        // The menu runs its own message loop and Click does not return until it closes, so the
        // keys have to come from here: down to the first item, then choose it.
        Meanwhile([&] {
            const HMENU menu = reinterpret_cast<HMENU>(SendMessage(FindWindow("#32768", nullptr), 0x01E1, 0, 0));
            items = GetMenuItemCount(menu);
            GetMenuString(menu, 0, first.GetBuffer(100), 100, MF_BYPOSITION);
            first.ReleaseBuffer();
            Press(VK_DOWN);
            Press(VK_RETURN);
        });
        Click(panel, Place(kBid3Caption).CenterPoint().x, Place(kBid3Caption).CenterPoint().y);
        EXPECT_EQ(items, 2);
        EXPECT_EQ(first, "卖出自动跟盘,锁定卖三");
        EXPECT_EQ(commands.Count("WM_COMMAND"), 1);
    }
}

TEST_F(QuotePanel, APageMayCloseWhileItsMenuIsOpen)
{
    panel.DestroyWindow();
    const CRect rect(0, 0, 600, 400);
    IZAMContainer* page = CreateZAMContainerInstance(&host, &rect, 0);
    int tall = -1, wide = -1, again = -1, width = 0, height = 0;
    ASSERT_TRUE(page->Trade_Quote_AddWnd(0, 0, 170, 220, tall, false));
    // The tall panel goes back for reuse. The wide request must not get it, but the next tall one
    // does.
    page->RecycleWnd(tall);
    ASSERT_TRUE(page->Trade_Quote_AddWnd(0, 0, 280, 120, wide, true));
    EXPECT_NE(wide, tall) << "a panel keeps its layout";
    ASSERT_TRUE(page->Trade_Quote_AddWnd(0, 130, 170, 220, again, false));
    EXPECT_EQ(again, tall);
    EXPECT_TRUE(page->Trade_Quote_GetReqSize(wide, width, height));
    EXPECT_GT(width, height * 2);

    MoveTo(host, 12, 8);
    // Deletes the page and its panels while the click below is still inside the menu, which opens
    // at this point of the wide panel.
    Meanwhile([&] { DeleteZAMContainerInstance(page); });
    Click(host, 12, 8);
}
