/*
 * Drives a numeric edit control with simulated keys, mouse moves and window messages, and checks
 * its value, its text, its colours and what its parent hears. The fixture puts a Parent window
 * into the host and the control into that; the parent writes down the value of each NEN_CHANGED
 * and can run one prepared action in the middle of a notification. A test sets that action first,
 * then types, clicks or drags, and reads the result with GetPos, Text, IsMarked and Told. Told
 * empties the record, so it shows only what came since the last call.
 */
#include "testing/Testing.h"

#include "RegisteredMessages.h"
#include "controls/numeric/NumericEdit.h"

namespace {
constexpr DWORD kAll = NUMEDIT_SPIN | NUMEDIT_POPUP | NUMEDIT_METER;

struct Parent : CWnd
{
    std::string told;
    std::function<void()> meanwhile, meanwhileLeft; // once it is told a value, or that the keys leave a field
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        // The action is taken out of its member before it runs, so a notification that it causes
        // itself finds none and cannot recurse.
        if (message == WM_COMMAND && HIWORD(wParam) == EN_KILLFOCUS && meanwhileLeft)
            std::exchange(meanwhileLeft, nullptr)();
        if (message != NEN_CHANGED)
            return CWnd::WindowProc(message, wParam, lParam);
        // A blank follows each value, so -1 and then -12 read as "-1 -12 ", and counting blanks
        // counts messages.
        told += std::to_string(static_cast<int>(wParam)) + " ";
        if (meanwhile)
            std::exchange(meanwhile, nullptr)();
        return 0;
    }
};

class NumericEditTest : public DesktopTest
{
protected:
    NumericEditTest()
    {
        parent.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 700, 500), &host, 1);
        Make();
    }
    void Make()
    {
        number = std::make_unique<CNumericEdit>();
        number->Create(WS_VISIBLE | WS_TABSTOP | kAll, CRect(300, 100, 450, 128), &parent, 7);
        Pump();
    }
    CWnd* Part(int id) { return CWnd::FromHandle(::GetDlgItem(*number, id)); } // 1 the button, 2 the field, 3 arrows
    std::string Text()
    {
        CString text;
        Part(2)->GetWindowText(text);
        return std::string(text);
    }
    // Pumps first so that painting is done, then counts the light red pixels; more than 100 of the
    // 2000 are enough, since digits cover some.
    bool IsMarked() { return Pump(), Count(*Part(2), {0, 0, 100, 20}, RGB(0xFF, 0x80, 0x80)) > 100; }
    std::string Told() { return std::exchange(parent.told, {}); }

    Parent parent;
    // Declared after parent, so it is destroyed before the window it lives in.
    std::unique_ptr<CNumericEdit> number;
};
}

TEST_F(NumericEditTest, TellsWhatIsTyped)
{
    number->SetRange(-100, 1000000);
    number->SetFocus();
    Type("-1");
    number->SetFocus(); // the host, which cannot wait
    Type("2a");
    EXPECT_EQ(Told(), "-1 -12 ") << "a sign waits for its digits, a letter is refused";
    Part(2)->SendMessage(EM_SETSEL, 0, -1);
    Type("100000");
    EXPECT_EQ(number->GetPos(), 100000);
    // Without the 1 the field holds 00000, and those zeros must survive until the 2 is typed in
    // front of them.
    Part(2)->SendMessage(EM_SETSEL, 0, 1); // the 1 becomes a 2
    Press(VK_DELETE);
    Type("2");
    EXPECT_EQ(Text(), "200000");
    EXPECT_EQ(number->GetPos(), 200000);
    Press(VK_UP);
    EXPECT_EQ(Text(), "200001");
    Click(*Part(3), 5, 20);
    EXPECT_EQ(number->GetPos(), 200000);
}

// As tables and other programs show figures.
TEST_F(NumericEditTest, TakesWhatIsPasted)
{
    number->SetRange(0, 1000000);
    // The text, its value and whether it is marked. Grouping commas and outer blanks are skipped;
    // 1,234.56 counts as 1234, but as the rest is not understood the field is marked and keeps the
    // text.
    const std::tuple<const char*, int, bool> cases[] = {{"1,234", 1234, false},
                                                        {" 12,345 ", 12345, false},
                                                        {"1,234.56", 1234, true},
                                                        {"1,x", 1, true},
                                                        {"500", 500, false}};
    for (const auto& [text, value, marked] : cases) {
        Part(2)->SendMessage(EM_SETSEL, 0, -1);
        Part(2)->SendMessage(EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(text));
        EXPECT_EQ(number->GetPos(), value) << text;
        EXPECT_EQ(Text(), text);
        EXPECT_EQ(IsMarked(), marked) << text;
    }
}

TEST_F(NumericEditTest, MarksWhatIsBeyondTheRange)
{
    // No range was set, so the default upper end of 100 applies: the value is cut to it and told
    // as 100, while the text keeps 150.
    number->SetPos(150, TRUE);
    EXPECT_EQ(Told(), "100 ");
    EXPECT_EQ(Text(), "150");
    EXPECT_TRUE(IsMarked());
    // The field does not have the focus, so the new range may replace its text: 100 is cut to 20.
    number->SetRange(10, 20);
    EXPECT_EQ(Text(), "20");
    EXPECT_FALSE(IsMarked());
    number->SetFocus();
    Part(2)->SendMessage(EM_SETSEL, 0, -1);
    Press(VK_DELETE);
    EXPECT_FALSE(IsMarked());
    host.SetFocus();
    EXPECT_EQ(Text(), "10") << "an empty field shows its value again";
    number->EnableWindow(FALSE);
    Pump();
    EXPECT_EQ(Pixel(*Part(2), 80, 5), GetSysColor(COLOR_BTNFACE));
}

// What the host sets meanwhile must not run into the digits that are still to come.
TEST_F(NumericEditTest, AFigureThatIsBeingTypedStaysWhole)
{
    const struct
    {
        const char* what;
        int min, max; // from now on
        const char *text, *more;
        // GetPos after the range has changed, and again after more is typed. In the first case 15
        // counts as 10 under a top of 10, and so does 1500. In the second, the 1500 typed under a
        // top of 1000 counts in full once the top is 5000, and 15000 is cut to 5000.
        int value, then;
        bool isMarked;
    } cases[] = {
        {"less than is typed", 0, 10, "15", "00", 10, 10, true},
        {"more", 0, 5000, "1500", "0", 1500, 5000, true},
        {"as much as it needs", 0, 2000, "15", "00", 15, 1500, false},
        {"more at least", 100, 1000, "5", "00", 100, 500, false},
        {"nothing is typed yet", 100, 1000, "", "500", 100, 500, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        number->SetRange(0, 1000);
        number->SetPos(7, FALSE);
        number->SetFocus();
        Press(VK_DELETE);
        Type(each.text);
        number->SetRange(each.min, each.max);
        EXPECT_EQ(Text(), each.text);
        EXPECT_EQ(number->GetPos(), each.value);
        Type(each.more);
        EXPECT_EQ(Text(), std::string(each.text) + each.more);
        EXPECT_EQ(number->GetPos(), each.then);
        EXPECT_EQ(IsMarked(), each.isMarked);
        host.SetFocus();
        number->SetRange(0, 5);
        EXPECT_EQ(Text(), "5") << "nobody types any more";
    }
}

TEST_F(NumericEditTest, ShowsWhatItIsSetTo)
{
    number->SetRange(100, 1000);
    number->SetFocus();
    parent.meanwhile = [&] { number->SetPos(number->GetPos(), TRUE); }; // what it hears
    Press(VK_CONTROL, 'A');
    Type("50");
    EXPECT_EQ(Text(), "50") << "it may become 500";
    Told();
    // The 50 lies below the minimum and already counts as 100, so this call changes the text but
    // not the value.
    number->SetPos(100, TRUE);
    EXPECT_EQ(Text(), "100");
    EXPECT_FALSE(IsMarked());
    EXPECT_EQ(Told(), "") << "the value is the same";
}

TEST_F(NumericEditTest, TheSliderTellsItsEnd)
{
    for (const DWORD live : {DWORD(0), DWORD(NUMEDIT_LIVEUPDATE)}) {
        number->SetPos(0, FALSE);
        // ModifyStyle removes first and adds afterwards, so the flag ends up set exactly when live
        // holds it.
        number->ModifyStyle(NUMEDIT_LIVEUPDATE, live);
        Hold(*Part(1), 5, 5);
        // The open slider holds the mouse capture, which is how the test gets at its window.
        const CWnd* slider = CWnd::GetCapture();
        ASSERT_NE(slider, nullptr);
        CRect client;
        slider->GetClientRect(client);
        MoveTo(slider, client.right / 2, 5);
        MoveTo(slider, 1000, 5);
        LetGo();
        EXPECT_EQ(number->GetPos(), 100);
        const std::string told = Told();
        EXPECT_EQ(std::count(told.begin(), told.end(), ' '), live ? 3 : 1) << told;
        EXPECT_EQ(GetFocus(), Part(2)->m_hWnd);
        EXPECT_FALSE(Part(1)->SendMessage(BM_GETSTATE) & BST_PUSHED);
    }
    Hold(*Part(1), 5, 5);
    number->SetRange(0, 500); // it has less money than it seemed, or more
    MoveTo(CWnd::GetCapture(), 1000, 5);
    EXPECT_EQ(number->GetPos(), 500);
    number->SetRange(0, 100);
    Told();
    host.SetCapture();
    EXPECT_EQ(Told(), "100 ") << "whoever takes the mouse closes it";
    ReleaseCapture();
    LetGo();
}

TEST_F(NumericEditTest, ADialogsDefaultButtonStaysTheOne)
{
    struct Dialog : CWnd
    {
        // Gives the window a dialog's keyboard handling and its care for the default button, whose
        // frame can move to a push button that gets the focus.
        BOOL PreTranslateMessage(MSG* message) override { return ::IsDialogMessage(m_hWnd, message); }
    } dialog;
    CButton order;
    CNumericEdit amount;
    dialog.CreateEx(0, "#32770", "", WS_CHILD | WS_VISIBLE, CRect(0, 200, 400, 300), &host, 2);
    amount.Create(WS_VISIBLE | WS_TABSTOP | kAll, CRect(0, 0, 150, 28), &dialog, 7);
    order.Create("买入", WS_CHILD | WS_VISIBLE | BS_DEFPUSHBUTTON, CRect(200, 0, 300, 28), &dialog, IDOK);
    Pump();
    const auto before = Picture(order).pixels;
    Click(CWnd::FromHandle(::GetDlgItem(amount, 1)));
    EXPECT_TRUE(Picture(order).pixels == before) << "its frame says what the Return key does";
    dialog.DestroyWindow();
}

TEST_F(NumericEditTest, TheSliderStaysOnTheScreen)
{
    const CSize screen(GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN));
    for (const CPoint corner : {CPoint(screen.cx, 200), CPoint(150, 200), CPoint(screen.cx, screen.cy)}) {
        // 450 and 128 are the control's right and bottom in Make, so its lower right corner goes
        // to the point. With x = 150 the host moves to -300 and the control, 300 into it, begins
        // at the left edge of the screen.
        host.MoveWindow(corner.x - 450, corner.y - 128, 800, 600);
        number->SetPos(corner.x == 150 ? 90 : 20, FALSE);
        const int before = number->GetPos();
        Hold(*Part(1), 8, 5);
        CWnd* slider = CWnd::GetCapture();
        ASSERT_NE(slider, nullptr);
        CRect place, button, client;
        slider->GetWindowRect(place);
        slider->GetClientRect(client);
        Part(1)->GetWindowRect(button);
        // A rectangle that equals its own intersection with the screen lies wholly inside it.
        EXPECT_EQ(place, place & CRect({0, 0}, screen));
        EXPECT_TRUE((place & button).IsRectEmpty());
        MoveTo(*Part(1), 9, 5);
        EXPECT_EQ(number->GetPos(), before) << "the hand only trembled";
        for (const int x : {0, client.right / 2, static_cast<int>(client.right)})
            MoveTo(slider, x, 5);
        LetGo();
        EXPECT_EQ(number->GetPos(), 100);
    }
}

TEST_F(NumericEditTest, TheMeterCanBeDragged)
{
    CRect client;
    number->GetClientRect(client);
    // The meter lies along the bottom edge and ends 32 pixels before the right one; with a client
    // width of 150, x = 59 is the middle of 118 and gives about 50.
    Drag(*number, {0, client.bottom - 2}, {(client.right - 32) / 2, client.bottom - 2});
    EXPECT_NEAR(number->GetPos(), 50, 2);
    const int before = number->GetPos();
    host.SetFocus();
    // The click adds one and must also bring the focus from the host into the control, or the key
    // would not add the second.
    Click(*Part(3), 5, 3);
    Press(VK_UP); // the key is for the number that was just changed
    EXPECT_EQ(number->GetPos(), before + 2);
}

TEST_F(NumericEditTest, HostsMayAnswerOrEndIt)
{
    number->SetRange(0, 1000);
    // Runs inside the notification of 150; the 200 set here must outlast the outer SetPos.
    parent.meanwhile = [&] { number->SetPos(200, FALSE); }; // to whole lots
    number->SetPos(150, TRUE);
    EXPECT_EQ(number->GetPos(), 200);
    // Each way leads to a NEN_CHANGED whose handler deletes the control while the control's own
    // code is still on the stack.
    const std::function<void()> ways[] = {
        [] { Press(VK_UP); },
        [&] { Click(*Part(3), 5, 3); },
        [&] { Click(*Part(1), 5, 5); }, // as the slider closes
        [&] { Hold(*Part(1), 5, 5), MoveTo(CWnd::GetCapture(), 150, 5), LetGo(); },
        [&] {
            Drag(*number, {20, 22}, {60, 22});
        },
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(&way - ways);
        Make();
        number->SetFocus();
        parent.meanwhile = [&] { number.reset(); };
        way();
        EXPECT_EQ(number, nullptr);
        EXPECT_EQ(GetCapture(), nullptr);
    }
    // Before that: the press takes the keys from a field whose page closes then.
    Make();
    CEdit price;
    price.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 20), &parent, 8);
    price.SetFocus();
    // The click takes the focus from price, whose EN_KILLFOCUS runs this in the middle of the
    // press on the button.
    parent.meanwhileLeft = [&] { number.reset(); };
    Click(*Part(1), 5, 5);
    EXPECT_EQ(number, nullptr);
    EXPECT_EQ(GetCapture(), nullptr);
}
