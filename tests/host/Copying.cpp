// What a page shows can be taken along.
#include "testing/Testing.h"

#include "Page.h"
#include "text/ClipboardText.h"

// Opens one page at a time in the host window, selects something by key or mouse and compares the
// text or picture that reaches the clipboard. Open has to come first, because the later steps and
// the destructor use the page it leaves in the fixture. Copied presses Ctrl+C itself, so the tests
// of menus and of cutting read the clipboard directly.
class CopyingTest : public DesktopTest
{
protected:
    void Open(const char* name)
    {
        if (page)
            page->DestroyWindow();
        page = Page::Find(name)->create(&host);
        page->MoveWindow(0, 0, 1200, 700);
        page->ShowWindow(SW_SHOW);
        page->SetFocus();
        Pump();
    }
    ~CopyingTest() override { page->DestroyWindow(); }
    static std::string Copied()
    {
        Press(VK_CONTROL, 'C');
        return ClipboardText(nullptr).value_or("");
    }

    CWnd* page = nullptr;
};

TEST_F(CopyingTest, AMarketPictureIsCopiedAsItIsSeenOrAsFigures)
{
    Open("Pictures");
    Press(VK_RIGHT); // from the index to the first gauge
    // No text is expected here: the gauge is copied as a bitmap, and Copied turns missing text
    // into "".
    EXPECT_EQ(Copied(), "");
    ASSERT_TRUE(OpenClipboard(nullptr));
    BITMAP picture {};
    // The handle stays the clipboard's own, so the picture is measured before the clipboard is
    // closed and is not deleted.
    GetObject(static_cast<HBITMAP>(GetClipboardData(CF_BITMAP)), sizeof picture, &picture);
    CloseClipboard();
    EXPECT_TRUE(picture.bmWidth > 200 && picture.bmWidth < 300) << picture.bmWidth;

    Press(VK_LEFT);
    // The choice is arranged before the menu is opened, since an open menu holds the test until
    // something is chosen.
    Meanwhile([] { Press('D'); });
    Press(VK_APPS);
    const std::string figures = ClipboardText(nullptr).value_or("");
    EXPECT_EQ(figures.substr(0, figures.find("\r\n")), "时间\t上证指数");
    EXPECT_NE(figures.find("\r\n13:01\t"), figures.npos);
    EXPECT_EQ(figures.find("\r\n12:"), figures.npos) << "noon";
}

TEST_F(CopyingTest, ACopiedReportHasItsNames)
{
    Open("Reports");
    // Lengths are in bytes, two for a Chinese character: 8 for the name, 1 for the tab and 6 for
    // the code make 15.
    EXPECT_EQ(Copied().substr(0, 15), "招商银行\t600036");
    Press(VK_CONTROL, 'A');
    EXPECT_NE(Copied().find("\r\n兴业银行\t601166\t"), std::string::npos);
    Click(*page, 440, 20); // companies in columns
    Press(VK_CONTROL, 'A');
    EXPECT_EQ(Copied().substr(0, 22), "名称\t招商银行\t兴业银行");
}

TEST_F(CopyingTest, AReportStaysSortedInAnotherUnit)
{
    Open("Reports");
    Click(*page, 580, 70); // by what the sales cost, the highest first
    Press(VK_DOWN);
    EXPECT_EQ(Copied().substr(0, 13), "比亚迪\t002594");
    Click(*page, 220, 22); // yuan
    EXPECT_EQ(Copied().substr(0, 13), "比亚迪\t002594") << "still selected";
    // Going up from the kept selection shows that the order of the rows has survived too, not just
    // the selected row.
    Press(VK_UP);
    EXPECT_EQ(Copied().substr(0, 15), "中国平安\t601318") << "still above it";
}

TEST_F(CopyingTest, APlannedPriceCanBeCutOut)
{
    Open("Workbook");
    Click(*page, 714, 75); // where selling begins
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(ClipboardText(nullptr).value_or("").substr(0, 4), "6.20");
    EXPECT_EQ(Copied().find("6.20"), std::string::npos);
}

TEST_F(CopyingTest, WhatIsPastedIntoAPlanIsCheckedLikeWhatIsTyped)
{
    Open("Workbook");
    // The cases build on each other: "soon" is refused, so the date pasted just before it stays.
    for (const auto& [x, pasted, kept] : {std::tuple(790, "2027-13-45", ""),
                                          {790, "2027-03-15", "2027-03-15"},
                                          {790, "soon", "2027-03-15"},
                                          {714, "12x", "6.20"},
                                          {714, "12.5", "12.50"},
                                          {714, "1,712.55", "1,712.55"}}) {
        Click(*page, x, 75);
        PutOnClipboard(nullptr, pasted);
        Press(VK_CONTROL, 'V');
        const std::string text = Copied();
        EXPECT_EQ(text.substr(0, text.find_first_of("\t\r")), kept) << pasted;
    }
}

TEST_F(CopyingTest, ARightClickOffersWhatItPointsAt)
{
    struct Case
    {
        const char* page;
        CPoint at;
        const char* copied;
    };
    const Case cases[] = {{"Quotes", {400, 105}, "4\t000004\t"},
                          {"Quotes", {60, 105}, "4\t000004\t"}, // where columns stay
                          {"Cells", {100, 81}, "002142 宁波银行"},
                          {"History", {500, 68}, "\t2\t600887\t伊利股份\t"}};
    for (const Case& c : cases) {
        Open(c.page);
        Meanwhile([] { Press('C'); });
        RightClick(*page, c.at.x, c.at.y);
        EXPECT_NE(ClipboardText(nullptr).value_or("").find(c.copied), std::string::npos)
            << c.page << ": " << ClipboardText(nullptr).value_or("");
    }
}
