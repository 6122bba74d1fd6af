// The page with the types of cells, on screen and on paper.
#include "testing/Testing.h"

#include "Page.h"

TEST_F(DesktopTest, ThePageOfCellTypesIsPrintedAsItShows)
{
    CWnd* const page = Page::Find("CellTypes")->create(&host);
    ASSERT_TRUE(page);
    page->MoveWindow(0, 0, 800, 600);
    page->SetFocus();
    Pump();
    Printer().folder.clear();
    Meanwhile([] { Press(VK_RETURN); });
    Press(VK_CONTROL, 'P');
    ASSERT_EQ(LastPrinted().pages.size(), 1u);
    for (const char* text : {"限价", "收盘后撤单", "下单", "% 60", "3,200 股", "交易台", "投资组合"})
        EXPECT_TRUE(LastPrinted().pages[0].Has(text)) << text;
    page->DestroyWindow();
}
