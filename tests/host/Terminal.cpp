// The example terminal, used as a person uses it. It links the library as every host does.
#include "testing/Repaint.h"
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "Terminal.h"
#include "grid/GridCtrl.h"
#include "text/ClipboardText.h"

#include <set>
#include <sstream>

namespace {

// The page list takes the left of the window, so tests that click in terminal coordinates add this
// to an x measured from the page's own left edge.
constexpr int kPageLeft = PageList::kWidth;

// Gives each test a terminal of its own, with its settings in a scratch folder, so nothing one
// test saves is there for the next.
class TerminalTest : public DesktopTest
{
protected:
    explicit TerminalTest(const char* page = "Gallery")
    {
        // Set before Start, so that the terminal made there already works with this test's
        // settings.
        AfxGetApp()->m_strProfile = folder / "terminal.ini";
        Start(page);
    }
    // The window goes first, while the settings path is still set; the folder is a member and so
    // outlives this body. The Terminal object ends with its window and must not be deleted here.
    ~TerminalTest() override
    {
        terminal->DestroyWindow();
        AfxGetApp()->m_strProfile.Empty();
    }
    // Also called by a test for a second start. The earlier terminal must have been destroyed by
    // then, since its pointer is overwritten here.
    void Start(const char* page)
    {
        terminal = new Terminal; // ends with its window
        terminal->Create(*Page::Find(page));
        Pump();
    }

    // The list shows the pages in the order of Page::All(), so a page's position there is its
    // item's index. A name that isn't in it would give an index one past the last item.
    void ClickName(const char* page)
    {
        const auto& all = Page::All();
        const size_t item = std::find(all.begin(), all.end(), Page::Find(page)) - all.begin();
        Click(terminal->List(), 30, terminal->List().ItemRect(item).CenterPoint().y);
    }

    const ScratchFolder folder;
    Terminal* terminal;
};

// Showing a page must not give up the old one before the new one is complete. Both pages are tried
// with the first and with the second window creation failing, four cases in all, and each time the
// old page has to be current and still visible.
TEST_F(TerminalTest, APageThatCannotBeMadeLeavesTheOneBefore)
{
    CWnd* const before = terminal->CurrentPage();
    for (const char* page : {"Market", "Desk"})
        for (const int window : {1, 2}) { // the page's own, and one in it
            FailNext(Fault::CreateWindow, window);
            terminal->Show(*Page::Find(page));
            EXPECT_EQ(terminal->CurrentPage(), before);
            EXPECT_TRUE(before->IsWindowVisible());
        }
}

// The typed letter leaves the text unsaved, and then another page is shown, so the question at
// closing must also come for a page that is out of sight.
TEST_F(TerminalTest, ATextThatWasNotSavedKeepsItOpen)
{
    terminal->Show(*Page::Find("RichText"));
    terminal->CurrentPage()->SetFocus();
    Type("a");
    terminal->Show(*Page::Find("Gallery"));
    // Arranged before the close, because SendMessage returns only when WM_CLOSE has been handled,
    // question included.
    Answer(IDCANCEL);
    // The handle is copied because the Terminal object ends with its window; had it closed, asking
    // the object itself would touch freed memory.
    const HWND window = terminal->m_hWnd;
    terminal->SendMessage(WM_CLOSE);
    ASSERT_TRUE(IsWindow(window));
}

// Nothing clicks into the page between choosing it and turning the wheel, so choosing alone must
// be enough for the wheel to reach it.
TEST_F(TerminalTest, TheWheelTurnsAPageThatWasJustChosen)
{
    ClickName("Market");
    const auto before = Picture(*terminal->CurrentPage());
    Wheel(*terminal, kPageLeft + 1000, 600, -1);
    EXPECT_NE(Picture(*terminal->CurrentPage()).pixels, before.pixels);
}

TEST_F(TerminalTest, TheMarketStaysSortedWhilePricesMove)
{
    terminal->Show(*Page::Find("Market"));
    Pump();
    // Only the strip with the headings is compared, since the prices under it change by
    // themselves. The clicks at x 240, y 105 fall inside it, on its middle line.
    const CRect heading(kPageLeft + 13, 95, kPageLeft + 400, 115);
    const auto unsorted = screen::Read(heading).pixels;
    Click(*terminal, kPageLeft + 240, 105);
    const auto sorted = screen::Read(heading).pixels;
    EXPECT_NE(sorted, unsorted);
    Advance(3000);
    EXPECT_EQ(screen::Read(heading).pixels, sorted);
    Click(*terminal, kPageLeft + 240, 105);
    EXPECT_NE(screen::Read(heading).pixels, sorted) << "the other way";
}

// Coloured edits share one colour for what is typed, and these stand on a dark ground.
TEST_F(TerminalTest, ATypedQuantityCanBeReadInEveryLook)
{
    terminal->Show(*Page::Find("Skins"));
    Pump();
    // The click lands inside the rectangle counted below: 290 lies between 272 and 382, and 38
    // between 26 and 54.
    Click(*terminal, kPageLeft + 290, 38);
    Type("1200");
    // Looks for the light text colour itself: text drawn dark on the dark ground would leave too
    // few such pixels.
    EXPECT_GT(Count(*terminal, {kPageLeft + 272, 26, kPageLeft + 382, 54}, RGB(214, 219, 226)), 20);
}

TEST_F(TerminalTest, EveryPageOpens)
{
    // F6 puts the focus on the list and Home on its first item. From there each Down at the end of
    // the loop opens the next page, so the loop and the list must keep the same order.
    Press(VK_F6);
    Press(VK_HOME);
    for (const Page* page : Page::All()) {
        SCOPED_TRACE(page->name);
        EXPECT_EQ(GetFocus(), terminal->List().m_hWnd) << "the arrows go through all pages";
        ASSERT_TRUE(terminal->CurrentPage());
        EXPECT_TRUE(terminal->CurrentPage()->IsWindowVisible());
        const auto picture = Picture(*terminal->CurrentPage());
        const auto first = picture.pixels.front();
        // A page of one single colour counts as not drawn; one pixel unlike the first is enough to
        // pass.
        EXPECT_TRUE(std::any_of(picture.pixels.begin(), picture.pixels.end(), [=](uint32_t p) { return p != first; }));
        Press(VK_DOWN);
    }
    // The last Down had no item left to go to, so this is still the last page. It is used again
    // after the switch, which means a page that is left must be hidden and not destroyed.
    CWnd* const last = terminal->CurrentPage();
    ClickName(Page::All().front()->name);
    EXPECT_NE(terminal->CurrentPage(), last);
    EXPECT_FALSE(last->IsWindowVisible());
}

TEST_F(TerminalTest, APageThatScrollsTakesItsPixelsAlong)
{
    // Small enough that larger pages have to scroll.
    terminal->SetWindowPos(nullptr, 0, 0, 700, 400, SWP_NOZORDER);
    for (const Page* page : Page::All()) {
        terminal->Show(*page);
        Pump();
        // The page's parent does the scrolling, so the messages go there and not to the page.
        CWnd* const stage = terminal->CurrentPage()->GetParent();
        terminal->CurrentPage()->SetFocus(); // a caret comes along too
        // For WM_HSCROLL the codes SB_LINEDOWN and SB_LINEUP have the values of SB_LINERIGHT and
        // SB_LINELEFT. The first element is written as a pair to give the list its type.
        for (const auto& [message, code] : {std::pair(WM_VSCROLL, SB_LINEDOWN),
                                            {WM_HSCROLL, SB_LINEDOWN},
                                            {WM_VSCROLL, SB_PAGEDOWN},
                                            {WM_HSCROLL, SB_LINEUP},
                                            {WM_VSCROLL, SB_LINEUP}}) {
            stage->SendMessage(message, code);
            stage->SendMessage(message, code); // before it has painted
            ExpectNothingStale(*terminal, page->name);
        }
    }
}

// When a window is activated again, Windows by default gives the focus to the window itself. The
// terminal has to remember the field and pass the focus on.
TEST_F(TerminalTest, AfterAnotherWindowThePersonGoesOnWhereHeWas)
{
    ClickName("OrderForm");
    for (int field = 0; field < 4; ++field)
        Press(VK_TAB);
    const HWND field = GetFocus();
    CWnd other;
    // Owned by the terminal, so that destroying it makes the terminal the active window again.
    other.CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 50, 50), terminal, 0);
    other.SetFocus();
    EXPECT_NE(GetFocus(), field);
    other.DestroyWindow();
    EXPECT_EQ(GetFocus(), field);
}

TEST_F(TerminalTest, FromTheListTabAndLettersReachThePageAndF6LeadsBack)
{
    ClickName("Company");
    EXPECT_TRUE(IsChild(terminal->CurrentPage()->m_hWnd, GetFocus())) << "who clicks on a page uses its keys next";
    Press(VK_F6);
    Press(VK_TAB);
    EXPECT_TRUE(IsChild(terminal->CurrentPage()->m_hWnd, GetFocus()));
    Press(VK_F6);
    EXPECT_EQ(CWnd::GetFocus(), &terminal->List());
    const auto before = Picture(*terminal->CurrentPage()).pixels;
    // Pressed while the list has the focus: the page's letter must work from there too.
    Press(VK_MENU, 'R'); // turns rows into columns
    EXPECT_NE(Picture(*terminal->CurrentPage()).pixels, before);

    // Whatever control Tab reaches on a page, F6 must lead out of it again.
    for (const Page* page : Page::All()) {
        ClickName(page->name);
        Press(VK_TAB);
        Press(VK_F6);
        EXPECT_EQ(CWnd::GetFocus(), &terminal->List()) << page->name;
    }
}

// A price is a price; other programs get several figures with their security.
TEST_F(TerminalTest, ACopiedPriceIsPastedAsAPriceAndAWrongAlarmRefused)
{
    terminal->Show(*Page::Find("Grid"));
    Pump();
    CWnd& page = *terminal->CurrentPage();
    // The grid is the second child in z-order. The cast to a reference throws if another window
    // stands there, so a changed page fails here and not in the checks below.
    auto& table = dynamic_cast<CGridCtrl&>(*page.GetTopWindow()->GetNextWindow());
    constexpr int kRow = 4, kPrice = 2, kAlarm = 12, kNote = 13;
    table.SetFocus();
    table.SetFocusCell(kRow, kPrice);
    // The focus cell and the selection are set separately; both must name the same cell before a
    // copy or a paste.
    table.SetSelectedRange(kRow, kPrice, kRow, kPrice);
    const CString price = table.GetItemText(kRow, kPrice), note = table.GetItemText(kRow, kNote);
    Press(VK_CONTROL, 'C');
    // A single cell is copied as its bare text, without the security's code.
    EXPECT_EQ(ClipboardText(nullptr).value_or(""), LPCSTR(price));
    table.SetFocusCell(kRow, kAlarm);
    table.SetSelectedRange(kRow, kAlarm, kRow, kAlarm);
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(table.GetItemText(kRow, kAlarm), price);
    EXPECT_EQ(table.GetItemText(kRow, kNote), note);
    // Not a number, so after Enter the cell must show the price pasted before.
    Type("12x");
    Press(VK_RETURN);
    EXPECT_EQ(table.GetItemText(kRow, kAlarm), price);
    // Two cells make several figures, and then the copied text begins with the six characters of
    // column 0.
    table.SetSelectedRange(kRow, kAlarm, kRow, kNote);
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(ClipboardText(nullptr).value_or("").substr(0, 6), LPCSTR(table.GetItemText(kRow, 0)));
    table.SetFocusCell(kRow + 1, kAlarm);
    table.SetSelectedRange(kRow + 1, kAlarm, kRow + 1, kAlarm);
    // The clipboard now holds the code, the alarm and the note, yet the alarm cell may take only
    // the price out of them.
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(table.GetItemText(kRow + 1, kAlarm), price);
}

// --- the desk ---

class DeskTest : public TerminalTest
{
protected:
    // The control ids of the page windows, counted up from 201 to 207, by which Within finds them.
    enum PageId { Quotes = 201, Positions, Chart, OrderBook, Trades, News, Notes };

    DeskTest() : TerminalTest("Desk") {}
    // The page must have a window somewhere on the desk, since the result is dereferenced. Hidden
    // behind a tab or closed is fine: the window is still there.
    CWnd& At(PageId id) const { return *CWnd::FromHandle(Within(*terminal->CurrentPage(), id)); }
    // Searches depth first, because pages lie at differing depths under the panes: each child is
    // compared by id, then searched itself, and the first match ends the loop.
    static HWND Within(HWND parent, int id)
    {
        HWND found = nullptr;
        for (HWND w = GetWindow(parent, GW_CHILD); w && !found; w = GetWindow(w, GW_HWNDNEXT))
            found = GetDlgCtrlID(w) == id ? w : Within(w, id);
        return found;
    }
    // In screen coordinates. A page behind another tab or closed gives an empty rectangle, which
    // is how the tests ask whether it is seen.
    CRect Place(PageId id) const
    {
        CRect place;
        At(id).GetWindowRect(place);
        return At(id).IsWindowVisible() ? place : CRect();
    }
    // Above a page that is seen stand the tabs, the menu button and the close button.
    void ClickTab(PageId seen, int x) { Click({}, Place(seen).left + x, Place(seen).top - 10); }
    // Place gives screen coordinates, so Click gets no window. The page must be seen: an empty
    // place would put the click near the corner of the screen.
    void ClickMenu(PageId seen) { Click({}, Place(seen).right - 26, Place(seen).top - 10); }
    void ClickClose(PageId seen) { Click({}, Place(seen).right - 10, Place(seen).top - 10); }
};

TEST_F(DeskTest, ANoteTakesWhatIsTyped)
{
    // Notes shares a pane with News, and its tab lies 70 pixels from the left edge.
    ClickTab(News, 70);
    ASSERT_FALSE(Place(Notes).IsRectEmpty());
    Press(VK_CONTROL, VK_END);
    const auto before = Picture(At(Notes)).pixels;
    // Each of the two characters takes several bytes in a narrow string; two Backspaces must
    // remove them whole, with no odd byte left.
    Type("中文");
    EXPECT_NE(Picture(At(Notes)).pixels, before);
    Press(VK_BACK);
    Press(VK_BACK);
    EXPECT_EQ(Picture(At(Notes)).pixels, before) << "a Chinese character goes whole";
}

TEST_F(DeskTest, TheChosenSecurityShowsInTheOtherPages)
{
    // Taken before the click, so that any difference comes from choosing another row.
    const auto chart = Picture(At(Chart)).pixels, book = Picture(At(OrderBook)).pixels;
    Click(At(Quotes), 100, 70);
    EXPECT_NE(Picture(At(Chart)).pixels, chart);
    EXPECT_NE(Picture(At(OrderBook)).pixels, book);
}

TEST_F(DeskTest, AClosedPageLeavesItsPlaceToOthersAndOpensAgain)
{
    const CRect trades = Place(Trades), book = Place(OrderBook);
    ClickClose(Trades);
    EXPECT_TRUE(Place(Trades).IsRectEmpty());
    // Nothing else was in that pane, so the order book grows down to where the trades ended.
    EXPECT_EQ(Place(OrderBook).bottom, trades.bottom);
    // The keys are arranged before the click, because the menu holds up ClickMenu until something
    // is chosen. Up in a freshly opened menu goes to its last entry.
    Meanwhile([] { Press(VK_UP); });
    Meanwhile([] { Press(VK_RETURN); }); // the last in the menu
    ClickMenu(OrderBook);
    EXPECT_EQ(Place(Trades).TopLeft(), book.TopLeft());
    EXPECT_TRUE(Place(OrderBook).IsRectEmpty()) << "behind it";
}

TEST_F(DeskTest, TheWatchListStaysSortedAndKeepsItsSecurity)
{
    const auto copied = [] { return ClipboardText(nullptr).value_or(""); };
    Click(At(Quotes), 100, 70);
    Press(VK_CONTROL, 'C');
    const std::string name = copied().substr(0, 6); // its code
    Click(At(Quotes), 300, 8);                      // by the change in percent, the highest first
    // Prices move and rows change places meanwhile; the selection must follow the security and not
    // the row number.
    Advance(5000);
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(copied().substr(0, 6), name);
    Press(VK_CONTROL, 'A');
    Press(VK_CONTROL, 'C');
    double last = 100;
    std::istringstream rows(copied());
    for (std::string line; std::getline(rows, line);) {
        std::istringstream cells(line);
        std::string cell;
        // Reads five cells and keeps the last, the change in percent. A row of 2.75 may follow one
        // of 3.10 or of 2.75, but not the other way round from 2.75 to 3.10.
        for (int col = 0; col <= 4; ++col)
            std::getline(cells, cell, '\t');
        EXPECT_LE(atof(cell.c_str()), last) << line;
        last = atof(cell.c_str());
    }
}

TEST_F(DeskTest, ATradeStaysSelectedAsNewOnesPushItDown)
{
    const auto copied = [] {
        Press(VK_CONTROL, 'C');
        return ClipboardText(nullptr).value_or("");
    };
    Click(At(Trades), 30, 90);
    const std::string trade = copied();
    const auto before = Picture(At(Trades)).pixels;
    Advance(3000);
    // Shows that new trades did arrive; without them the next check would prove nothing.
    EXPECT_NE(Picture(At(Trades)).pixels, before);
    EXPECT_EQ(copied(), trade);
}

TEST_F(DeskTest, TabGoesFromPaneToPaneAndTheBookIsCopied)
{
    At(Quotes).SetFocus();
    std::set<HWND> stops;
    // Each stop is noted before Tab is pressed, so ten different windows and a return to the
    // quotes mean one full round with no stop visited twice.
    for (int i = 0; i < 10; ++i) {
        stops.insert(GetFocus());
        Press(VK_TAB);
    }
    EXPECT_EQ(stops.size(), 10u) << "six panes, and the bar above them";
    EXPECT_EQ(CWnd::GetFocus(), &At(Quotes));
    Click(At(OrderBook));
    Press(VK_CONTROL, 'C');
    const std::string book = ClipboardText(nullptr).value_or("");
    // The labels are the first ask and the fifth bid, so both sides of the book must be in the
    // text.
    EXPECT_TRUE(book.find("卖一\t") != book.npos && book.find("买五\t") != book.npos) << book;
}

TEST_F(DeskTest, TheDeskIsTheSameAtTheNextStart)
{
    const CRect quotes = Place(Quotes), book = Place(OrderBook);
    // The order book is dragged by its tab, 10 pixels above the page, and then covers the same
    // place as the quotes.
    Drag({}, {book.left + 20, book.top - 10}, quotes.CenterPoint()); // to the pane's other tabs
    ClickClose(News);
    const CRect moved = Place(OrderBook), notes = Place(Notes);
    EXPECT_EQ(moved.TopLeft(), quotes.TopLeft());
    EXPECT_FALSE(notes.IsRectEmpty());

    // Ends the terminal as closing does; Start then reads the same settings. Only rectangles are
    // kept across this, since every window and the object itself are replaced.
    terminal->DestroyWindow();
    Start("Desk");
    EXPECT_EQ(Place(OrderBook), moved);
    EXPECT_EQ(Place(Notes), notes);
    EXPECT_TRUE(Place(News).IsRectEmpty());
}

}
