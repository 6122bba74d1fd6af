/*
 * Drives a tooltip control with a simulated pointer and clock, and checks when it appears, what it
 * says, where it stands and how it looks. The fixture's window relays its messages to the tip and
 * notes text requests, shows and pops in one string. Tests move the pointer, advance the time,
 * then read the visible text or the pixels. Waiting starts again with a move, so the order of
 * moves and advances decides the outcome.
 */
#include "testing/Testing.h"

#include "afxcmn.h"

namespace {

class ToolTipTest : public DesktopTest
{
protected:
    // Two tools in the left half, one in the right half, which is a window of its own.
    class Owner : public CWnd
    {
    public:
        CToolTipCtrl tip;
        CStatic part;
        std::string told;
        std::function<void()> onShow;

        BOOL PreTranslateMessage(MSG* message) override
        {
            // Messages also pass here before the tip is created and after a test has destroyed it.
            if (tip.m_hWnd)
                tip.RelayEvent(message);
            return CWnd::PreTranslateMessage(message);
        }

    protected:
        BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT*) override
        {
            auto& question = *reinterpret_cast<TOOLTIPTEXT*>(lParam);
            if (question.hdr.code == TTN_NEEDTEXT) {
                told += "text? ";
                // The two callback tools share this window and differ only by id, so the id picks
                // the text.
                lstrcpy(question.szText, question.hdr.idFrom == 1 ? "first" : "second");
            } else if (question.hdr.code == TTN_SHOW) {
                told += "show ";
                if (onShow)
                    onShow();
            } else if (question.hdr.code == TTN_POP) {
                told += "pop ";
            }
            return TRUE;
        }
    };
    Owner owner;

    ToolTipTest()
    {
        owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 200, 100), &host, 1);
        owner.part.Create("part", WS_CHILD | WS_VISIBLE | SS_NOTIFY, CRect(100, 0, 200, 100), &owner, 2);
        owner.tip.Create(&owner);
        owner.tip.AddTool(&owner, LPSTR_TEXTCALLBACK, CRect(0, 0, 50, 100), 1);
        owner.tip.AddTool(&owner, LPSTR_TEXTCALLBACK, CRect(50, 0, 100, 100), 2);
        // This tool brings its own text, so it causes no "text? " entry. Its ampersand is a prefix
        // and is not shown: "说明 &R" reads "说明 R".
        owner.tip.AddTool(&owner.part, "说明 &R");
        Pump();
    }
    ~ToolTipTest() override
    {
        owner.tip.DestroyWindow();
        owner.DestroyWindow();
    }

    std::string Shown() const
    {
        CString text;
        owner.tip.GetWindowText(text);
        // A hidden tip keeps its window text, so visibility decides whether that text counts.
        return owner.tip.IsWindowVisible() ? static_cast<LPCSTR>(text) : "";
    }
};

TEST_F(ToolTipTest, SpeaksOfWhatThePointerRestsOn)
{
    MoveTo(owner, 20, 20);
    Advance(400);
    MoveTo(owner, 22, 20); // not at rest yet
    // The second move restarts the wait: 890 ms after the first move, but only 490 after the
    // second, there is no tip. At 510 it is there.
    Advance(490);
    EXPECT_EQ(Shown(), "");
    Advance(20);
    EXPECT_EQ(Shown(), "first");
    CRect place;
    owner.tip.GetWindowRect(&place);
    EXPECT_EQ(place.left, 22);
    EXPECT_GT(place.top, 20);

    MoveTo(owner, 70, 20); // its neighbour follows sooner
    EXPECT_EQ(Shown(), "");
    Advance(110);
    EXPECT_EQ(Shown(), "second");
    MoveTo(owner, 150, 20);
    Advance(110);
    EXPECT_EQ(Shown(), "说明 R");
    EXPECT_EQ(std::exchange(owner.told, {}), "text? show pop text? show pop show ")
        << "the last tool's parent hears of it as well";
}

TEST_F(ToolTipTest, GoesWithTimeAPressOrOnRequest)
{
    MoveTo(owner, 20, 20);
    Advance(510);
    Advance(5000);
    EXPECT_EQ(Shown(), "") << "its time is over";
    // Still inside the first tool, which ends at x = 50, so even a long rest brings nothing back.
    MoveTo(owner, 24, 20);
    Advance(1000);
    EXPECT_EQ(Shown(), "") << "and it stays away until the pointer leaves the tool";

    MoveTo(owner, 70, 20);
    Advance(510);
    Click(owner, 70, 20);
    EXPECT_EQ(Shown(), "");

    MoveTo(owner, 20, 20);
    Advance(510);
    owner.tip.Pop();
    EXPECT_EQ(Shown(), "");
    MoveTo(owner, 21, 20);
    Advance(510);
    EXPECT_EQ(Shown(), "first") << "after Pop the next move begins anew";

    // No further move reaches the tip from here, so it has to notice by itself that the pointer is
    // gone.
    MoveTo({}, 700, 500);
    Advance(200);
    EXPECT_EQ(Shown(), "") << "the pointer went where nobody relays";
    owner.tip.Activate(FALSE);
    MoveTo(owner, 20, 20);
    Advance(1000);
    EXPECT_EQ(Shown(), "");
}

TEST_F(ToolTipTest, LooksAsItWasTold)
{
    owner.tip.SetTipBkColor(RGB(1, 2, 3));
    owner.tip.SetTipTextColor(RGB(250, 0, 0));
    // Shortens the first wait as well, which is why 110 ms are enough below.
    owner.tip.SetDelayTime(100);
    MoveTo(owner, 150, 20);
    Advance(110);
    CRect plain;
    owner.tip.GetClientRect(&plain);
    EXPECT_EQ(Pixel(owner.tip, 0, 0), RGB(1, 2, 3));
    EXPECT_GT(Count(owner.tip, plain, RGB(250, 0, 0)), 10);

    owner.tip.SetMargin(CRect(5, 2, 5, 2));
    // The text is the one already shown, so only the margins can change the size: 5 + 5 in width
    // and 2 + 2 in height.
    owner.tip.UpdateTipText("说明 R", &owner.part);
    CRect roomy;
    owner.tip.GetClientRect(&roomy);
    EXPECT_EQ(roomy.Size(), plain.Size() + CSize(10, 4));

    owner.tip.SetMaxTipWidth(80);
    owner.tip.UpdateTipText("一段很长的说明文字要分成几行", &owner.part);
    CRect wrapped;
    owner.tip.GetClientRect(&wrapped);
    EXPECT_LE(wrapped.Width(), 80 + 10 + 4);
    // Two lines need twice the height, but doubling the one-line box counts its margins and edges
    // twice; the 10 allows for that.
    EXPECT_GE(wrapped.Height(), 2 * roomy.Height() - 10);
}

// Its tail ends at the pointer, and where the screen has no room above, it hangs below.
TEST_F(ToolTipTest, ABalloonSpeaksOutOfThePointer)
{
    CToolTipCtrl balloon;
    balloon.Create(&host, TTS_BALLOON);
    balloon.AddTool(&host, "上边", CRect(0, 0, 800, 20), 1);
    balloon.AddTool(&host, "五档行情", CRect(0, 20, 800, 600), 2);
    // The host does not relay to this tip, so the move is handed over by hand, in the same client
    // coordinates.
    const auto relay = [&](int x, int y) {
        MoveTo(host, x, y);
        MSG move {host, WM_MOUSEMOVE, 0, MAKELPARAM(x, y)};
        balloon.RelayEvent(&move);
        Advance(510);
        CRect place;
        balloon.GetWindowRect(&place);
        return place;
    };
    const CRect above = relay(400, 300), below = relay(400, 3);
    EXPECT_EQ(above.bottom, 300);
    EXPECT_EQ(below.top, 3);
    EXPECT_EQ(Pixel(host, below.left, below.top), RGB(255, 255, 255)) << "no box, but a shape";
    EXPECT_GT(Count(balloon, CRect(0, 0, 200, 100), GetSysColor(COLOR_INFOBK)), 500);
}

TEST_F(ToolTipTest, MayBeEndedByItsOwner)
{
    // The window goes while its own show notification is still being handled, so the control must
    // not touch it after the call returns.
    owner.onShow = [this] { owner.tip.DestroyWindow(); };
    MoveTo(owner, 20, 20);
    Advance(600);
    EXPECT_EQ(owner.tip.m_hWnd, nullptr);
}
}
