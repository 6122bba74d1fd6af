// The report page as a host builds it and a trader reads it, and its lists in the spreadsheet.
#include "testing/Repaint.h"
#include "testing/ScratchFolder.h"
#include "testing/Spreadsheet.h"
#include "testing/Testing.h"

#include "automation/Excel.h"
#include "controls/ColorEdit.h"
#include "outside/Opener.h"
#include "pages/ScrollContainer.h"
#include "reports/VList.h"

namespace {

// Each test starts with an empty page of 500 by 400 pixels, a child of the host window. Adding a
// window does not place it: that waits for AdjustAllWnd or for a setter called with TRUE, so
// places are read only after one of these.
class ReportPageTest : public DesktopTest
{
protected:
    // The page's own title and that of each window are 30 high unless a test changes them, so the
    // first window begins at 2 * 30 = 60.
    static constexpr int kTitle = 30, kBar = 16, kMargin = 10;
    // Held by pointer because some tests destroy or replace the page in the middle of its work.
    std::unique_ptr<ScrollContainer> page = std::make_unique<ScrollContainer>();

    ReportPageTest() { page->Create(&host, CRect(0, 0, 500, 400), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 1); }

    // Rows are 18 pixels high, the heads one of them.
    VList* AddList(const char* title, int records, int insertAt = -1, short width = 60)
    {
        // AddWnd wants a variable for the id, but the tests find a window by its index in the
        // page. An insertAt of -1 puts the list last.
        int id = -1;
        auto* list = dynamic_cast<VList*>(page->AddWnd(title, EWndType::List, id, kTitle, -1, -1, insertAt));
        sg_head head;
        strcpy(head.title, "代码");
        head.width = width;
        list->InsertHead(&head);
        // The codes count up from 600000, so a row can be told by its text.
        for (int row = 0; row < records; ++row)
            list->SetCellData({{}, CString(std::to_string(600000 + row).c_str())}, 0, row);
        return list;
    }
    // The rectangle is in page coordinates and takes no account of scrolling. The id must exist,
    // since GetWndCell gives null for an unknown one.
    CRect Place(int id) { return page->GetWndCell(id)->windowRect; }
    std::string Titles()
    {
        std::string all;
        for (int id = 0; id < page->GetWndCount(); ++id) {
            CString title;
            page->GetWndCell(id)->title->GetWindowText(title);
            all += std::string(title) + " ";
        }
        return all;
    }
};

TEST_F(ReportPageTest, WindowsStackFromTopToBottom)
{
    VList* first = AddList("甲", 4);
    VList* second = AddList("乙", 500);
    // Put in at index 1, this list pushes the second one to index 2.
    AddList("丙", 1, 1);
    EXPECT_EQ(Titles(), "甲 丙 乙 ");
    EXPECT_EQ(page->GetIDByWnd(second), 2);
    CRect rect;
    first->GetWindowRect(rect);
    EXPECT_TRUE(rect.IsRectEmpty()) << "Nothing moves before the page is laid out.";

    page->AdjustAllWnd();
    const int height = first->GetVirtualHeight(), width = first->GetVirtualWidth() + kBar;
    EXPECT_EQ(Place(0), CRect(CPoint(kMargin, 2 * kTitle), CSize(width, height)));
    EXPECT_EQ(Place(1).top, Place(0).bottom + kTitle);
    // 500 rows and the head would need 501 * 18 = 9018 pixels, but the page gives only 400 - 30 -
    // 16 - 10 = 344.
    EXPECT_EQ(Place(2).Height(), 400 - kTitle - kBar - 10) << "A long list is as high as the page shows.";
    EXPECT_EQ(page->GetTotalSize().cy, Place(2).bottom + 10);

    EXPECT_TRUE(page->DeleteWnd(0));
    // With one of three windows gone the indices are 0 and 1, so 2 is refused.
    EXPECT_FALSE(page->DeleteWnd(2));
    EXPECT_EQ(Titles(), "丙 乙 ");
    // A cx of 0 stands for the list's own width, unless the width asked for is 0 as well. A height
    // of 5000 is cut to 2000, and a width of 2500 ends as the list's own.
    const struct
    {
        int height, width;
        CSize size;
    } cases[] = {{5000, 2500, {0, 2000}}, {0, 100, {100, 0}}, {70, 0, {0, 70}}};
    for (const auto& c : cases) {
        // FALSE leaves the layout to the next call, whose TRUE applies height and width together.
        page->SetWndHigth(0, c.height, FALSE);
        page->SetWndWidth(0, c.width, TRUE);
        EXPECT_EQ(Place(0).Height(), c.size.cy);
        EXPECT_EQ(Place(0).Width(), c.size.cx ? c.size.cx : c.width ? width : 0);
    }
    page->SetWndHigth(99, 1, TRUE);
    EXPECT_EQ(page->GetWndCell(99), nullptr);
}

TEST_F(ReportPageTest, EachSizeLaysThePageOutOnce)
{
    for (int i = 0; i < 3; ++i)
        AddList("表", 10, -1, 300);
    int id = -1;
    CWnd* text = page->AddWnd("说明", EWndType::Text, id);
    page->AdjustAllWnd();
    // Logging starts after the first layout, so it sees only what MoveWindow causes. A second
    // layout pass that resized the text again would raise the count to 2.
    MessageLog log(text, {WM_SIZE});
    page->MoveWindow(0, 0, 450, 300);
    Pump();
    EXPECT_EQ(log.Count("WM_SIZE"), 1);
    CRect client;
    page->GetClientRect(client);
    EXPECT_EQ(client.Width(), 450 - kBar) << "the bar always shows";
}

TEST_F(ReportPageTest, TheWheelTurnsALongListOrElseThePage)
{
    AddList("长", 500);
    AddList("短", 3);
    page->AdjustAllWnd();
    const auto scrolled = [&] { return page->GetScrollPosition().y; };
    const auto turn = [&](int x, int y) {
        CPoint point(x, y);
        page->ClientToScreen(&point);
        // The message carries screen coordinates, and the turn in its high word; -120 is one notch
        // downwards.
        page->SendMessage(WM_MOUSEWHEEL, MAKEWPARAM(0, static_cast<WORD>(-120)), MAKELPARAM(point.x, point.y));
        return scrolled();
    };
    EXPECT_EQ(turn(30, 100), 0);
    // The point at x = 400 is to the right of the list, whose single column is 60 wide, so the
    // page itself scrolls.
    EXPECT_GT(turn(400, 100), 0);
}

TEST_F(ReportPageTest, KeysTurnThePage)
{
    // A list of 18 records is 19 * 18 = 342 high, just under the limit of 344, so three of them
    // reach far beyond the page.
    for (const char* title : {"行情", "资讯", "交易"})
        AddList(title, 18);
    page->AdjustAllWnd();
    page->SetFocus();
    const int end = page->GetTotalSize().cy;
    // Each key must move further than the one before, so VK_END has to come last.
    for (const int key : {VK_DOWN, VK_NEXT, VK_END}) {
        const int before = page->GetScrollPosition().y;
        Press(key);
        EXPECT_GT(page->GetScrollPosition().y, before) << key;
    }
    EXPECT_GT(page->GetScrollPosition().y + 400, end - 1);
    Press(VK_HOME);
    EXPECT_EQ(page->GetScrollPosition().y, 0);
}

TEST_F(ReportPageTest, OutsideWindowsStayTheHosts)
{
    CEdit edit;
    edit.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 10, 10), &host, 5);
    int id = -1;
    EXPECT_EQ(page->AddNormalWnd(&edit, "备注", id), &edit);
    EXPECT_EQ(edit.GetParent(), page.get());
    EXPECT_EQ(page->AddNormalWnd(nullptr, "", id), nullptr);
    page->AdjustAllWnd();
    // An outside window added without a height gets all that the page can show, 344.
    EXPECT_EQ(Place(0).Height(), 400 - kTitle - kBar - 10);
    page->DeleteWnd(0);
    EXPECT_TRUE(IsWindow(edit.m_hWnd));

    auto other = std::make_unique<CEdit>();
    other->Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 10, 10), &host, 6);
    page->AddNormalWnd(other.get(), "备注", id);
    AddList("甲", 3);
    other.reset(); // without a word to the page
    page->AdjustAllWnd();
    // The destroyed window keeps its index and its title but takes no height: 30 for the page, 30
    // for it and 30 for this list make 90.
    EXPECT_EQ(Place(1).top, 3 * kTitle);
}

TEST_F(ReportPageTest, ANewWindowAtTheAddressOfOneThatHasGoneStandsInItsOwnPlace)
{
    // Building both edits in the same storage forces the second to have the address of the first.
    alignas(CEdit) std::byte place[sizeof(CEdit)];
    int id = -1;
    for (int time = 0; time < 2; ++time) {
        CEdit* edit = new (place) CEdit;
        edit->Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 10, 10), &host, 5);
        page->AddNormalWnd(edit, "备注", id, kTitle, 50);
        page->AdjustAllWnd();
        EXPECT_EQ(page->GetIDByWnd(edit), time);
        // The second edit belongs at 3 * 30 = 90. Were the first cell taken for alive again, its
        // height of 50 would push this to 140.
        EXPECT_EQ(Place(time).top, (2 + time) * kTitle);
        edit->~CEdit();
    }
}

TEST_F(ReportPageTest, TitlesTakeTheirHeightsAtOnce)
{
    AddList("甲", 3);
    page->SetTitleStr("年报");
    // The titles first grow and then shrink, so pixels are both newly covered and given up.
    for (const int height : {60, 10}) {
        page->SetTitleHigth(height, TRUE);
        page->SetWndTitleHigth(0, height, TRUE);
        ExpectNothingStale(*page, std::to_string(height));
    }
    CRect title;
    page->GetTitleWnd()->GetWindowRect(title);
    EXPECT_EQ(title.Height(), 10);
}

TEST_F(ReportPageTest, APageLaidOutAnewWhileItIsScrolledStaysWhereItIs)
{
    VList* first = AddList("甲", 18);
    VList* second = AddList("乙", 18);
    page->AdjustAllWnd();
    page->ScrollToPosition({0, 150});
    page->SetWndTitleHigth(1, 40, TRUE);
    EXPECT_EQ(page->GetScrollPosition().y, 150);
    const auto top = [&](VList* list) {
        CRect rect;
        list->GetWindowRect(rect);
        page->ScreenToClient(rect);
        return rect.top;
    };
    // The first list begins at 60 on the page, so scrolling by 150 puts it at -90 in the client
    // area.
    EXPECT_EQ(top(first), 2 * kTitle - 150);
    EXPECT_EQ(top(second), Place(1).top - 150);
    EXPECT_EQ(Place(1).top, Place(0).bottom + 40);
    ExpectNothingStale(*page, "scrolled");
}

TEST_F(ReportPageTest, AHostMayEndThePageWhenItIsAskedHowToPaintIt)
{
    // Static because the member functions of a local class cannot reach the fixture or the test's
    // other locals.
    static std::unique_ptr<ScrollContainer>* ending;
    struct Page : ScrollContainer
    {
        UINT last = 0;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message != last)
                return ScrollContainer::WindowProc(message, wParam, lParam);
            // This destroys the very object whose WindowProc is running, so nothing after it may
            // touch a member.
            ending->reset();
            return 0;
        }
    };
    ending = &page;
    for (const UINT last : {WM_ERASEBKGND, WM_CTLCOLORSCROLLBAR}) {
        auto own = std::make_unique<Page>();
        Page& created = *own;
        page = std::move(own);
        page->Create(&host, CRect(0, 0, 500, 400), WS_CHILD | WS_VISIBLE, 1);
        AddList("甲", 50);
        page->AdjustAllWnd();
        Pump();
        // Set only once the page is built and painted, so that creation runs undisturbed.
        created.last = last;
        page->Invalidate();
        page->RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_FRAME | RDW_ERASE);
        Pump();
        // The page must be gone after WM_ERASEBKGND. WM_CTLCOLORSCROLLBAR need not arrive, so
        // there the page may survive.
        EXPECT_TRUE(!page || last == WM_CTLCOLORSCROLLBAR) << last;
    }
}

TEST_F(ReportPageTest, AHostMayEndAnythingWhileThePageIsLaidOut)
{
    struct Ending : CEdit
    {
        std::function<void()> meanwhile;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            const LRESULT result = CEdit::WindowProc(message, wParam, lParam);
            // The exchange empties the member before the step runs, so a further WM_SIZE during
            // the step does not start it again.
            if (auto step = message == WM_SIZE ? std::exchange(meanwhile, nullptr) : nullptr)
                step();
            return result;
        }
    } edit;
    edit.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 10, 10), &host, 5);
    int id = -1;
    AddList("甲", 3);
    page->AddNormalWnd(&edit, "备注", id);
    AddList("乙", 3);
    // Index 2 goes first because deleting 0 would renumber the rest. The edit being sized is then
    // left without both its neighbours.
    edit.meanwhile = [&] {
        page->DeleteWnd(2);
        page->DeleteWnd(0);
    };
    page->AdjustAllWnd();
    EXPECT_EQ(Titles(), "备注 ");
    edit.meanwhile = [&] { page.reset(); };
    // The new height differs from the present one, so WM_SIZE arrives and the page ends inside its
    // own setter.
    page->SetWndHigth(0, 50, TRUE);
    EXPECT_FALSE(page);
}

// --- the workbook ---

class PageWorkbookTest : public ReportPageTest
{
protected:
    ScratchFolder folder;
    Spreadsheet spreadsheet;
    // Built from folder, which must therefore be declared before it.
    const std::string file {folder / "report.xls"};
    std::string opened;
    CString error;

    PageWorkbookTest()
    {
        // The comma first records the target and then yields true, so the save counts as opened
        // without any program being started.
        outside::SetOpener([this](const std::string& target) { return opened = target, true; });
    }
    // The opener captured this fixture and must not outlive it.
    ~PageWorkbookTest() override { outside::SetOpener(nullptr); }
    BOOL Save()
    {
        // The answer has to be ready before SaveAsExcel asks for the file.
        AnswerFile(file.c_str());
        return page->SaveAsExcel(error);
    }
};

TEST_F(PageWorkbookTest, EachListHasASheetNamedByItsTitle)
{
    int id = -1;
    page->AddWnd("图", EWndType::BarChart, id);
    AddList("沪/深*主板", 2);
    dynamic_cast<CColorEdit*>(page->AddWnd("说明", EWndType::Text, id))->SetWindowText("x");
    AddList("沪深主板", 1);
    AddList("???", 1);
    page->AddWnd("另类", static_cast<EWndType>(7), id);
    error = "保存被取消"; // the last time
    EXPECT_TRUE(Save()) << error;
    EXPECT_EQ(spreadsheet.Names(), "沪深主板, 沪深主板2, Sheet3");
    EXPECT_EQ(spreadsheet.Sheet(1), "代码\n600000\n600001");
    EXPECT_EQ(opened, file);
    EXPECT_STREQ(error, "");
}

TEST_F(PageWorkbookTest, WhatFailsIsSaidAndNothingIsOpened)
{
    Answer(IDOK);
    EXPECT_FALSE(page->SaveAsExcel(error));
    EXPECT_EQ(Asked().text, "没有需要保存的表格");
    EXPECT_STREQ(error, "没有需要保存的表格");

    AddList("同名", 1);
    AddList("同名", 1);
    Answer(IDCANCEL);
    EXPECT_FALSE(page->SaveAsExcel(error));
    EXPECT_STREQ(error, "保存被取消");
    Answer(IDOK);
    EXPECT_FALSE(Save());
    EXPECT_EQ(error.Find("COleDispatchException.SCODE:000003ec"), 0) << error;
    // Joined, the two are empty only if nothing was opened and no file was written.
    EXPECT_EQ(opened + spreadsheet.File(), "");
}
}
