// Cells with a check box, a list, a date, digits or a link.
#include "GridFixture.h"

#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCellNumeric.h"
#include "grid/GridURLCell.h"
#include "outside/Opener.h"
#include "testing/Repaint.h"

class SpecialCellTest : public GridTest
{
protected:
    SpecialCellTest() { grid.SetFocus(); }

    template <class Cell> Cell& Make(int row, int col)
    {
        grid.SetCellType(row, col, Cell().GetRuntimeClass());
        grid.SetFocusCell(row, col);
        Pump();
        owner.Take();
        return static_cast<Cell&>(*grid.GetCell(row, col));
    }
};

// --- check boxes ---

TEST_F(SpecialCellTest, AClickOnTheBoxTogglesIt)
{
    auto& cell = Make<CGridCellCheck>(3, 3);
    cell.SetTextAlign(DT_LEFT);
    grid.SetColumnWidth(3, 90);
    Pump();
    CRect rect;
    grid.GetCellRect(3, 3, rect);
    const CPoint box(rect.left + static_cast<int>(cell.GetMargin()) + 8, rect.CenterPoint().y);
    const CRect inside(box - CSize(4, 4), CSize(9, 9));
    EXPECT_EQ(Count(grid, inside, 0), 0);
    Click(grid, box.x, box.y);
    EXPECT_TRUE(cell.GetCheck());
    EXPECT_GT(Count(grid, inside, 0), 5);
    EXPECT_EQ(owner.Take(),
              "SELCHANGING 3,3\nSELCHANGED 3,3\nselected 3,3\nchecked\nNM_CLICK 3,3\nclicked 3,3\nWM_COMMAND");

    EXPECT_TRUE(cell.SetCheck(FALSE));
    Pump();
    EXPECT_EQ(Count(grid, inside, 0), 0);
    ClickCell(5, 5);
    Click(grid, rect.right - 8, box.y); // beside it
    EXPECT_FALSE(cell.GetCheck());
}

TEST_F(SpecialCellTest, TheBoxStaysInsideALowRow)
{
    for (const int height : {20, 14, 9}) {
        grid.SetRowHeight(3, height);
        auto& cell = Make<CGridCellCheck>(3, 3);
        cell.SetTextAlign(DT_LEFT);
        grid.SetItemText(3, 3, "");
        grid.SetFocusCell(9, 9);
        grid.Invalidate();
        Pump();
        CRect rect;
        grid.GetCellRect(3, 3, rect);
        const auto whole = Picture(grid);
        grid.SetItemText(2, 3, ""), grid.SetItemText(4, 3, "");
        grid.Invalidate();
        Pump();
        const CRect above(rect.left, rect.top - 19, rect.right, rect.top - 1),
            below(rect.left, rect.bottom + 1, rect.right, rect.bottom + 15);
        EXPECT_EQ(Count(grid, above, GetSysColor(COLOR_WINDOW)), above.Width() * above.Height()) << height;
        EXPECT_EQ(Count(grid, below, GetSysColor(COLOR_WINDOW)), below.Width() * below.Height()) << height;
        Click(grid, rect.left + static_cast<int>(cell.GetMargin()) + height / 3, rect.CenterPoint().y);
        EXPECT_TRUE(cell.GetCheck()) << height;
    }
}

// --- lists ---

class ListCellTest : public SpecialCellTest
{
protected:
    CGridCellCombo& cell = Make<CGridCellCombo>(3, 3);

    ListCellTest()
    {
        CStringArray options;
        for (const char* option :
             {"限价", "市价", "限价止损", "a very long option that does not fit into any list", "IOC"})
            options.Add(option);
        cell.SetOptions(options);
        grid.SetItemText(3, 3, "市价");
        owner.Take();
    }
};

TEST_F(ListCellTest, AnOptionIsChosenWithTheMouse)
{
    for (const DWORD style : {CBS_DROPDOWNLIST, CBS_DROPDOWN}) {
        grid.SetItemText(3, 3, "市价");
        cell.SetStyle(style);
        ClickCell(3, 3);
        ASSERT_EQ(Shown(), "市价");
        auto* list = static_cast<CComboBox*>(Editor());
        EXPECT_TRUE(list->GetDroppedState());
        EXPECT_EQ(list->GetDroppedWidth(), 200);
        EXPECT_EQ(!cell.GetEditWnd(), style == CBS_DROPDOWNLIST);
        CRect dropped;
        list->GetDroppedControlRect(&dropped);
        CRect closed;
        list->GetWindowRect(&closed);
        Click({}, dropped.left + 10, closed.bottom + 5); // the first
        EXPECT_EQ(Shown(), "限价");
        Press(VK_RETURN);
        EXPECT_EQ(owner.Take(),
                  "BEGINEDIT 3,3\nclicked 3,3\nWM_COMMAND\nchose 3,3 限价\nENDEDIT 3,3\nCOMBO ended 3,3 限价");
        EXPECT_EQ(Text(3, 3), "限价");
        EXPECT_EQ(Shown(), "(none)");
        EXPECT_EQ(::GetFocus(), grid.m_hWnd);
    }
}

// The list may be lower than its cell, and the arrow as wide as it.
TEST_F(ListCellTest, ItComesAndGoesWithoutATrace)
{
    grid.SetColumnWidth(3, 18);
    Press(VK_F2);
    grid.SetRowHeight(3, 50);
    grid.Invalidate();
    ExpectNothingStale(grid, "opening it");
    for (const int key : {VK_ESCAPE, VK_ESCAPE, VK_DOWN}) { // the first may close the list alone
        Press(key);
        ExpectNothingStale(grid, "key " + std::to_string(key));
    }
}

TEST_F(ListCellTest, LeavingItAloneChangesNothing)
{
    struct Case
    {
        DWORD style;
        const char *text, *shown;
        int leaveBy;
    };
    const Case cases[] = {
        {CBS_DROPDOWN, "限", "限", VK_RETURN},          {CBS_DROPDOWN, "", "", VK_RETURN},
        {CBS_DROPDOWN, "ioc", "ioc", VK_RETURN},        {CBS_DROPDOWNLIST, "ioc", "IOC", VK_RETURN},
        {CBS_DROPDOWN, "限价止损", "限价止损", VK_TAB}, {CBS_DROPDOWNLIST, "", "", VK_RETURN},
        {CBS_DROPDOWNLIST, "限", "限价", VK_TAB},       {CBS_DROPDOWNLIST, "其他", "", VK_ESCAPE},
    };
    for (const Case& c : cases) {
        cell.SetStyle(c.style);
        grid.SetItemText(3, 3, c.text);
        grid.SetModified(FALSE, 3, 3);
        grid.SetFocusCell(3, 3);
        Press(VK_F2);
        EXPECT_EQ(Shown(), c.shown);
        cell.SetText("a live value"); // arrives meanwhile
        Press(c.leaveBy);
        EXPECT_EQ(Text(3, 3), "a live value");
        EXPECT_FALSE(grid.GetModified(3, 3));
        grid.EndEditing(); // of the next cell, after Tab
        Pump();
    }
}

// What the owner writes while it hears of the end must stay.
TEST_F(ListCellTest, ItReportsOnceAndTheOwnerHasTheLastWord)
{
    owner.react = [&](const std::string& told) {
        if (told == "ENDEDIT 3,3")
            grid.SetItemText(3, 4, "seen");
        return 0;
    };
    Type("9");
    EXPECT_EQ(Shown(), "9");
    Type("0涨");
    EXPECT_EQ(Shown(), "90涨");
    ClickCell(9, 1); // closes the list
    ClickCell(9, 1);
    grid.SetItemText(3, 3, "host");
    Pump();
    EXPECT_EQ(Text(3, 3), "host");
    const std::string told = owner.Take();
    EXPECT_EQ(told.find("COMBO ended"), told.rfind("COMBO ended")) << told;
    EXPECT_NE(told.find("COMBO ended 3,3 90涨"), std::string::npos) << told;
}

TEST_F(ListCellTest, ATypedPriceIsTakenInPlaceOfAnOption)
{
    Type("12.5");
    Press(VK_RETURN);
    EXPECT_EQ(Text(3, 3), "12.5");
    EXPECT_NE(owner.Take().find("COMBO ended 3,3 12.5"), std::string::npos);
}

TEST_F(ListCellTest, KeysLeadThroughCellsOfEveryKind)
{
    grid.SetCellType(3, 4, RUNTIME_CLASS(CGridCellDateTime));
    grid.SetItemText(3, 4, "2024-02-29");
    grid.SetFocusCell(3, 2);
    Type("x");
    Press(VK_TAB); // its release must not end the list that it opened
    EXPECT_EQ(Focus(), "3,3");
    EXPECT_EQ(Shown(), "市价");
    Press(VK_TAB);
    EXPECT_EQ(Shown(), "2024-2-29");
    Press(VK_TAB);
    EXPECT_EQ(Shown(), "3,5");
    Press(VK_ESCAPE);
    grid.SetFocusCell(3, 3);
    Press(VK_RETURN);
    EXPECT_EQ(Shown(), "市价");
    Press(VK_CONTROL, VK_DOWN);
    EXPECT_EQ(Focus(), "4,3");
    EXPECT_EQ(Shown(), "4,3");
}

// --- dates and times ---

TEST_F(SpecialCellTest, ADateAndATimeKeepTheirForms)
{
    auto& cell = Make<CGridCellDateTime>(3, 3);
    struct Case
    {
        DWORD style;
        const char *text, *typed, *result;
    };
    const Case cases[] = {{DTS_SHORTDATEFORMAT, "2024-01-02", "2025-3-4", "2025-03-04"},
                          {DTS_TIMEFORMAT, "09:30:00", "14:5:6", "14:05:06"}};
    for (const Case& c : cases) {
        cell.Init(c.style);
        EXPECT_EQ(Text(3, 3), c.text);
        grid.SetFocusCell(3, 3);
        owner.Take();
        Type(c.typed);
        Press(VK_RETURN);
        EXPECT_EQ(owner.Take(), std::string("BEGINEDIT 3,3\nENDEDIT 3,3\nDATETIME ended 3,3 ") + c.result);
        EXPECT_EQ(Text(3, 3), c.result);
        EXPECT_EQ(cell.GetTime()->Format(c.style ? "%H:%M:%S" : "%Y-%m-%d"), CString(c.result));
        EXPECT_EQ(Shown(), "(none)");
    }
    cell.Init(DTS_SHORTDATEFORMAT);
    grid.SetItemText(3, 3, "1999-3-7"); // as it would give any cell its text
    Press(VK_F2);
    Type("2001");
    grid.SendMessage(WM_VSCROLL, SB_LINEDOWN); // ends it amid a field
    EXPECT_EQ(Text(3, 3), "2001-03-07");
}

TEST_F(SpecialCellTest, AnEmptyDateStaysEmptyUntilSomebodyTakesOne)
{
    Make<CGridCellDateTime>(3, 3);
    struct Case
    {
        const char* typed;
        int leaveBy;
        const char* left;
    };
    const Case cases[] = {
        {"", VK_TAB, ""}, {"", VK_ESCAPE, ""}, {"2024", VK_TAB, "2024-01-02"}, {"", VK_RETURN, "2024-01-02"}};
    for (const Case& c : cases) {
        grid.SetItemText(3, 3, "");
        grid.SetFocusCell(3, 3);
        Press(VK_F2);
        EXPECT_EQ(Shown(), "2024-1-2"); // today
        Type(c.typed);
        Press(c.leaveBy);
        EXPECT_EQ(Text(3, 3), c.left) << c.typed << " " << c.leaveBy;
        grid.EndEditing(); // of the next cell, after Tab
        Pump();
    }
}

TEST_F(SpecialCellTest, TheGridMayEndWithTheEditOfADate)
{
    Make<CGridCellDateTime>(3, 3);
    Type("2001");
    owner.react = [&](const std::string&) { return grid.DestroyWindow(), 0; };
    grid.EndEditing();
    EXPECT_FALSE(grid.m_hWnd);
}

// --- digits ---

TEST_F(SpecialCellTest, ANumericCellTakesDigitsOnly)
{
    auto& cell = Make<CGridCellNumeric>(3, 3);
    Type("1a2-3");
    EXPECT_EQ(Shown(), "123");
    Press(VK_RETURN);
    EXPECT_EQ(Text(3, 3), "123");
    cell.SetState(cell.GetState() | GV_STATE_MASKED);
    Press(VK_F2);
    EXPECT_TRUE(Editor()->GetStyle() & ES_PASSWORD);
}

// --- links ---

class LinkCellTest : public SpecialCellTest
{
protected:
    std::vector<std::string> opened;

    LinkCellTest()
    {
        outside::SetOpener([this](const std::string& target) { return opened.push_back(target), true; });
        grid.SetColumnWidth(1, 240);
        grid.SetRowHeight(3, 60);
    }
    ~LinkCellTest() override { outside::SetOpener(nullptr); }

    bool HasInk(const CRect& area) { return Count(grid, area, GetSysColor(COLOR_HIGHLIGHT)) > 0; }
    // Where the text begins on its first line and ends on its last, as one sees it.
    std::pair<CPoint, CPoint> Ends(const CRect& cell)
    {
        int top = cell.top, bottom = cell.bottom, left = cell.left, right = cell.right;
        while (!HasInk({cell.left, top, cell.right, top + 1}))
            ++top;
        while (!HasInk({cell.left, bottom - 1, cell.right, bottom}))
            --bottom;
        while (!HasInk({left, top, left + 1, top + 9}))
            ++left;
        while (!HasInk({right - 1, bottom - 9, right, bottom}))
            --right;
        return {{left, top + 4}, {right, bottom - 4}};
    }
};

TEST_F(LinkCellTest, TheWordUnderThePointerOpensWhereverItIsDrawn)
{
    struct Case
    {
        const char* what;
        DWORD format, align;
    };
    const Case cases[] = {{"left", DT_SINGLELINE, DT_LEFT},
                          {"centred by its alignment", DT_SINGLELINE, DT_CENTER},
                          {"right", DT_SINGLELINE | DT_RIGHT, DT_LEFT},
                          {"wrapped", DT_WORDBREAK, DT_LEFT}};
    for (const Case& c : cases) {
        auto& cell = Make<CGridURLCell>(3, 1);
        cell.SetFormat(c.format);
        cell.SetTextAlign(c.align);
        grid.SetItemText(3, 1, "www.a.cn or http://b.cn/?c&d=2");
        grid.SetColumnWidth(1, c.format & DT_WORDBREAK ? 160 : 240);
        ClickCell(7, 1);
        CRect rect;
        grid.GetCellRect(3, 1, rect);
        const auto [begin, end] = Ends(rect);
        for (const CPoint at : {begin - CSize(4, 0), begin + CSize(3, 0), end + CSize(4, 0), end - CSize(3, 0)}) {
            MoveTo(grid, at.x, at.y);
            const bool isHand = GetCursor() == CGridURLCell::GetHandCursor();
            const size_t before = opened.size();
            Click(grid, at.x, at.y);
            EXPECT_EQ(isHand, opened.size() > before) << c.what;
        }
        EXPECT_EQ(std::exchange(opened, {}), (std::vector<std::string> {"www.a.cn", "http://b.cn/?c&d=2"})) << c.what;
    }
}

TEST_F(LinkCellTest, AClickOnALinkThatIsCutMeansWhatIsSeen)
{
    Make<CGridURLCell>(3, 1).SetTextAlign(DT_CENTER);
    grid.SetItemText(3, 1, "www.1.cn www.2.cn www.3.cn");
    grid.SetColumnWidth(1, 70);
    CRect rect;
    grid.GetCellRect(3, 1, rect);
    Click(grid, rect.left + 25, rect.top + 10);
    EXPECT_EQ(opened, std::vector<std::string> {"www.1.cn"});
}

TEST_F(LinkCellTest, ALinkOpensWithEveryClickAndIsNeverEdited)
{
    auto& cell = Make<CGridURLCell>(3, 1);
    cell.SetTextAlign(DT_LEFT);
    grid.SetItemText(3, 1, "www.sse.com.cn");
    Pump();
    CRect rect;
    grid.GetCellRect(3, 1, rect);
    for (int i = 0; i < 2; ++i)
        Click(grid, rect.left + 20, rect.top + 8);
    EXPECT_EQ(opened, (std::vector<std::string> {"www.sse.com.cn", "www.sse.com.cn"}));
    Type("x");
    EXPECT_FALSE(Editor());
    cell.SetAutoLaunchUrl(FALSE);
    Click(grid, rect.left + 20, rect.top + 8);
    EXPECT_EQ(opened.size(), 2u);
}
