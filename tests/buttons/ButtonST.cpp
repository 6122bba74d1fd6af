/*
 * Drives CButtonST and its two descendants as a user would, with pointer, keys and focus, and
 * judges them by pixels, by messages to the parent and by return values. The fixture puts a button
 * of 60 by 30 on the host, with an edit field below it to take the focus. Input may leave painting
 * to be done, so most checks come after Pump. Several tests delete the button, or replace its
 * menu, while it is still handling a message; there the point is that it returns without touching
 * what is gone.
 */
#include "testing/Testing.h"
#include "testing/VisualStyles.h"

#include "buttons/WinXPButtonST.h"
#include "buttons/XPStyleButtonST.h"
#include "drawing/Selected.h"
#include "drawing/ThemeHelper.h"
#include "outside/Opener.h"

namespace {

constexpr DWORD kShown = WS_CHILD | WS_VISIBLE | WS_TABSTOP;
constexpr COLORREF kMagenta = RGB(255, 0, 255), kRed = RGB(200, 40, 0), kFace = RGB(212, 208, 200);

// Red on magenta: what is magenta is not to be seen.
HBITMAP Picture(int side = 8)
{
    CBitmap bitmap;
    bitmap.CreateBitmap(side, side, 1, 32, nullptr);
    {
        // The DC ends with this scope, so that the bitmap is no longer selected anywhere when it
        // is detached. The caller gets the bare handle.
        PictureDC dc(nullptr, bitmap);
        dc.FillSolidRect(0, 0, side, side, kMagenta);
        // With a side of 8 the red square is 4 by 4, hence the 16 red pixels counted in the tests.
        dc.FillSolidRect(2, 2, side - 4, side - 4, kRed);
    }
    return static_cast<HBITMAP>(bitmap.Detach());
}

class ButtonSTTest : public DesktopTest
{
protected:
    CEdit field;
    CButtonST button;

    ButtonSTTest()
    {
        field.Create(kShown, CRect(0, 100, 100, 120), &host, 1);
        Make();
    }
    ~ButtonSTTest() override
    {
        // The windows go before the members and before the host of the base class.
        button.DestroyWindow();
        field.DestroyWindow();
    }
    void Make(DWORD style = 0, const char* text = "")
    {
        // Only the window is replaced. The CButtonST object stays, and what was set on it can
        // carry over to the new window.
        button.DestroyWindow();
        button.Create(text, kShown | style, CRect(10, 10, 70, 40), &host, 2);
        Pump();
    }
    int CountIn(COLORREF colour) { return Count(button, CRect(0, 0, 60, 30), colour); }
    // Looks at the left edge, where a border would cover the plain face. It holds only while the
    // face has the system's colour.
    bool IsFramed() { return Pixel(button, 0, 5) != kFace; }
};

TEST_F(ButtonSTTest, SettersSayWhatIsWrong)
{
    COLORREF colour = 0;
    button.SetColor(CButtonST::kText, RGB(240, 100, 10));
    // All three channels move by the same amount, cut down to what the tightest one allows: 240
    // has room for 15, so 40 becomes 15. Going down, 20 has room for 20, and -40 becomes -20.
    EXPECT_EQ(button.OffsetColor(CButtonST::kText, 40), 0u);
    button.GetColor(CButtonST::kText, &colour);
    EXPECT_EQ(colour, RGB(255, 115, 25));
    button.SetColor(CButtonST::kText, RGB(20, 100, 200));
    button.OffsetColor(CButtonST::kText, -40);
    button.GetColor(CButtonST::kText, &colour);
    EXPECT_EQ(colour, RGB(0, 80, 180));
    // An offset beyond 255 is refused instead of cut down.
    EXPECT_EQ(button.OffsetColor(CButtonST::kText, 300), 5u);
    EXPECT_EQ(button.SetColor(6, 0), 3u);
    EXPECT_EQ(button.SetAlign(4), 4u);
    EXPECT_EQ(button.SetPressedStyle(2), 6u);
    EXPECT_EQ(button.SetBk(nullptr), 5u);
    EXPECT_EQ(button.SetIcon(9999), 1u);
    EXPECT_EQ(button.SetMenu(9999, host), 1u);
    // The message discards the colours set above.
    button.SendMessage(WM_SYSCOLORCHANGE);
    button.GetColor(CButtonST::kText, &colour);
    EXPECT_EQ(colour, GetSysColor(COLOR_BTNTEXT)) << "the system's colours are back";
}

TEST_F(ButtonSTTest, AFlatOneStandsOutWhileThePointerIsOnIt)
{
    button.SetSound("over.wav");
    // Each entry takes the highlight away in its own way. Disabling comes last, because the button
    // stays disabled after it.
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"leaves", [] { MoveTo({}, 500, 500); }},
        {"loses the focus", [&] { button.SendMessage(WM_KILLFOCUS); }},
        {"is cancelled", [&] { button.SendMessage(WM_CANCELMODE); }},
        {"becomes inactive", [&] { button.SendMessage(WM_ACTIVATE, WA_INACTIVE); }},
        {"is disabled", [&] { button.EnableWindow(FALSE); }}};
    for (const auto& [how, end] : endings) {
        // The pointer starts outside each time, so that the next move enters the button anew.
        MoveTo({}, 500, 500);
        EXPECT_FALSE(IsFramed()) << how;
        MoveTo(button, 5, 5);
        EXPECT_TRUE(IsFramed()) << how;
        end();
        Pump();
        EXPECT_FALSE(IsFramed()) << how;
    }
    EXPECT_EQ(SoundsPlayed().size(), 0u) << "no such file";
    button.EnableWindow(TRUE);
    button.DrawBorder(FALSE);
    MoveTo(button, 9, 9);
    EXPECT_FALSE(IsFramed());

    // The hot background is set while the pointer is still on the button, so red would show if a
    // button that is not flat took it.
    button.SetColor(CButtonST::kBackHot, kRed);
    button.SetFlat(FALSE);
    Pump();
    EXPECT_EQ(CountIn(kRed), 0) << "only a flat one lights up";
}

TEST_F(ButtonSTTest, TheFocusMovesOnOnlyFromTheDisabledButtonItself)
{
    // With the focus in the field, disabling the button must leave it there. In the second half
    // the button has it, and it must move on to the field.
    field.SetFocus();
    button.EnableWindow(FALSE);
    EXPECT_EQ(GetFocus(), field.m_hWnd);
    button.EnableWindow(TRUE);
    button.SetFocus();
    button.EnableWindow(FALSE);
    EXPECT_EQ(GetFocus(), field.m_hWnd);
}

TEST_F(ButtonSTTest, KnowsWhatItWasMadeAs)
{
    const struct
    {
        DWORD style;
        bool isDefault;
        int checked; // after a click
    } cases[] = {
        {BS_PUSHBUTTON, false, 0}, {BS_DEFPUSHBUTTON, true, 0}, {BS_AUTOCHECKBOX, false, 1}, {BS_OWNERDRAW, false, 0}};
    for (const auto& c : cases) {
        Make(c.style);
        EXPECT_EQ(button.GetDefault(), c.isDefault) << c.style;
        EXPECT_EQ((button.SendMessage(WM_GETDLGCODE) & DLGC_DEFPUSHBUTTON) != 0, c.isDefault) << c.style;
        Click(button);
        EXPECT_EQ(button.SendMessage(BM_GETCHECK), c.checked) << c.style;
    }
    // Dialogs move the default mark with this message. The button has to remember it and remain
    // owner-drawn, or Windows would paint it from then on.
    button.SendMessage(BM_SETSTYLE, BS_DEFPUSHBUTTON, TRUE); // as a dialog does
    EXPECT_TRUE(button.GetDefault());
    EXPECT_EQ(button.GetButtonStyle(), UINT(BS_OWNERDRAW));
}

TEST_F(ButtonSTTest, ADoubleClickIsTwo)
{
    MessageLog log(host, {WM_COMMAND});
    DoubleClick(button, 5, 5);
    EXPECT_EQ(log.Count("WM_COMMAND"), 2) << log.Take();
}

TEST_F(ButtonSTTest, BitmapsLeaveOneColourOut)
{
    const HBITMAP bitmap = Picture();
    // The second handle is no bitmap but a constant in its place, which asks for a grey copy of
    // the first. The first picture shows under the pointer, the second otherwise.
    EXPECT_EQ(button.SetBitmaps(bitmap, kMagenta, reinterpret_cast<HBITMAP>(LONG_PTR(CButtonST::kGrey)), 0), 0u);
    Pump();
    // Red 200, 40, 0 has the brightness 0.299 x 200 + 0.587 x 40, which is 83.
    const COLORREF grey = RGB(83, 83, 83);
    EXPECT_EQ(CountIn(grey), 16);
    // Black would show up if the places left out were painted as zeros instead of skipped.
    EXPECT_EQ(CountIn(kMagenta) + CountIn(0), 0);
    MoveTo(button, 2, 2);
    EXPECT_EQ(CountIn(kRed), 16);
    EXPECT_EQ(CountIn(kMagenta) + CountIn(0), 0);

    // Handed in once more, it is still there, and still clear at the same places.
    EXPECT_EQ(button.SetBitmaps(bitmap, kMagenta, Picture(), kMagenta), 0u);
    Pump();
    EXPECT_EQ(CountIn(kRed), 16);
    EXPECT_EQ(CountIn(kMagenta) + CountIn(0), 0);
    button.EnableWindow(FALSE);
    Pump();
    // A disabled button draws the shape of its picture in the system's shadow colours, so no red
    // is left.
    EXPECT_EQ(CountIn(kRed), 0) << "embossed";
    EXPECT_GT(CountIn(GetSysColor(COLOR_3DSHADOW)), 10);
}

TEST_F(ButtonSTTest, ACheckBoxShowsTheFirstPictureWhileItIsChecked)
{
    Make(BS_AUTOCHECKBOX);
    CImageList images;
    images.Create(8, 8, ILC_COLOR32 | ILC_MASK, 1, 1);
    CBitmap picture;
    picture.Attach(Picture());
    images.Add(&picture, kMagenta);
    // The constant in place of the second icon asks for a darker copy: three quarters of 200, 40,
    // 0 is 150, 30, 0.
    button.SetIcon(images.ExtractIcon(0), reinterpret_cast<HICON>(LONG_PTR(CButtonST::kDarker)));
    Click(button);
    EXPECT_EQ(CountIn(kRed), 16);
    Click(button);
    EXPECT_EQ(CountIn(kRed), 0);
    EXPECT_EQ(CountIn(RGB(150, 30, 0)), 16);
}

TEST_F(ButtonSTTest, PicturesStandWhereTheyAreTold)
{
    Make(0, "买");
    button.SetBitmaps(Picture(), kMagenta);
    // Searches row by row for the first red pixel. The red begins 2 pixels inside the picture, so
    // subtracting 2 gives the picture's corner; (-1, -1) means that no red was found.
    const auto where = [&](BYTE alignment, const char* text) {
        button.SetAlign(alignment);
        button.SetWindowText(text);
        Pump();
        for (int y = 0; y < 30; ++y)
            for (int x = 0; x < 60; ++x)
                if (Pixel(button, x, y) == kRed)
                    return CPoint(x - 2, y - 2);
        return CPoint(-1, -1);
    };
    // A picture of 8 in a button of 60 by 30 is centred at (60 - 8) / 2 = 26 and (30 - 8) / 2 =
    // 11. On the right, a margin of 3 gives 60 - 8 - 3 = 49.
    const CPoint middle(26, 11);
    EXPECT_EQ(where(CButtonST::kLeft, "买"), CPoint(3, 11));
    EXPECT_EQ(where(CButtonST::kAbove, "买"), CPoint(26, 3));
    EXPECT_EQ(where(CButtonST::kRight, "买"), CPoint(49, 11));
    EXPECT_EQ(where(CButtonST::kOver, "买"), CPoint(0, 0));
    EXPECT_EQ(where(CButtonST::kLeft, ""), middle);
    EXPECT_EQ(where(CButtonST::kAbove, ""), middle);
    EXPECT_EQ(where(CButtonST::kRight, ""), CPoint(26, 0));
    // Without text the picture alone decides the size.
    button.SizeToContent();
    CRect size;
    button.GetClientRect(size);
    EXPECT_EQ(size.Size(), CSize(8, 8));
}

// What a page paints is seen through the button, wherever that goes and whatever the page does then.
TEST_F(ButtonSTTest, TheParentShinesThrough)
{
    struct Striped : CWnd
    {
        COLORREF colour = RGB(0, 100, 0);
        CButtonST clear;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message != WM_PAINT)
                return CWnd::WindowProc(message, wParam, lParam);
            CPaintDC dc(this);
            // Two stripes meet at x = 100, so the colour seen through the button tells which part
            // of the page it took.
            dc.FillSolidRect(0, 0, 100, 400, colour);
            dc.FillSolidRect(100, 0, 300, 400, RGB(0, 0, 100));
            // The page may be painted before its button has a window, and then there is nothing to
            // hand the ground to.
            if (clear.m_hWnd)
                clear.SetBk(&dc);
            return 0;
        }
    };
    // With WS_CLIPCHILDREN the page's own painting leaves out the area of the button, so both ways
    // have to work.
    for (const DWORD clips : {DWORD(0), WS_CLIPCHILDREN}) {
        Striped page;
        page.Create(nullptr, "", WS_CHILD | WS_VISIBLE | clips, CRect(200, 0, 600, 300), &host, 9);
        CButtonST& clear = page.clear;
        clear.Create("", kShown, CRect(10, 10, 70, 40), &page, 3);
        clear.DrawTransparent(TRUE);
        Pump();
        EXPECT_EQ(Pixel(clear, 20, 20), RGB(0, 100, 0)) << clips;
        clear.MoveWindow(150, 10, 60, 30);
        Pump();
        EXPECT_EQ(Pixel(clear, 20, 20), RGB(0, 0, 100)) << clips;
        // The button now lies across the border between the stripes: its x = 10 is 90 on the page
        // and shows the new colour, its x = 30 is 110 and shows the blue.
        clear.MoveWindow(80, 10, 60, 30);
        page.colour = RGB(90, 0, 0);
        page.Invalidate();
        Pump();
        EXPECT_EQ(Pixel(clear, 10, 20), RGB(90, 0, 0)) << clips;
        EXPECT_EQ(Pixel(clear, 30, 20), RGB(0, 0, 100)) << clips;
        clear.DestroyWindow();
        page.DestroyWindow();
    }
}

TEST_F(ButtonSTTest, WithoutMemoryForItNobodyIsAskedToPaintTheGround)
{
    button.DrawTransparent(TRUE);
    Pump();
    MessageLog log(host, {WM_ERASEBKGND, WM_PRINTCLIENT});
    button.Invalidate();
    // The next bitmap cannot be made, so the button has nothing to collect the ground in and must
    // not send the parent either message. The painting after that succeeds and asks again.
    FailNext(Fault::Bitmap);
    Pump();
    EXPECT_EQ(log.Take(), "");
    button.Invalidate();
    Pump();
    EXPECT_TRUE(log.Has("WM_ERASEBKGND"));
}

TEST_F(ButtonSTTest, MayBeGoneWhenThePageBeneathIsPainted)
{
    struct Page : CWnd
    {
        std::unique_ptr<CButtonST> doomed = std::make_unique<CButtonST>();
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            // Deletes the button while it waits for the page to paint its ground, so the button's
            // own paint handler is still on the stack.
            if (message == WM_PRINTCLIENT)
                doomed.reset();
            return CWnd::WindowProc(message, wParam, lParam);
        }
    } page;
    page.Create(nullptr, "", kShown, CRect(100, 0, 200, 50), &host, 5);
    page.doomed->Create("", kShown, CRect(0, 0, 50, 40), &page, 1);
    page.doomed->DrawTransparent(TRUE);
    Pump();
    EXPECT_FALSE(page.doomed);
    page.DestroyWindow();
}

TEST_F(ButtonSTTest, TwoButtonsThatShineThroughComeToRest)
{
    struct Page : CWnd
    {
        CButtonST buttons[2];
        BOOL Erase(CDC* dc)
        {
            dc->FillSolidRect(0, 0, 400, 400, RGB(0, 100, 0));
            for (CButtonST& button : buttons)
                if (button.m_hWnd)
                    button.SetBk(dc);
            return TRUE;
        }
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            return message == WM_ERASEBKGND ? Erase(CDC::FromHandle(reinterpret_cast<HDC>(wParam)))
                                            : CWnd::WindowProc(message, wParam, lParam);
        }
    } page;
    page.Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 400, 300), &host, 9);
    for (int i = 0; i < 2; ++i) {
        page.buttons[i].Create("", kShown, CRect(CPoint(100 * i, 10), CSize(60, 30)), &page, 3 + i);
        page.buttons[i].DrawTransparent(TRUE);
    }
    Pump();
    MessageLog paints(page.buttons[0], {WM_PAINT});
    page.buttons[1].Invalidate();
    Pump();
    // Painting the second button must not cause a WM_PAINT for the first.
    EXPECT_EQ(paints.Take(), "");
    EXPECT_EQ(Pixel(page.buttons[0], 20, 20), RGB(0, 100, 0));
}

TEST_F(ButtonSTTest, AClickOpensItsMenuOrItsLink)
{
    constexpr UINT kOpening = WM_USER + 5;
    MessageLog log(host, {WM_COMMAND, kOpening});
    button.SetMenu(500, host);
    button.SetMenuCallback(host, kOpening, 77);
    // Click does not return while the menu is open, so the keys are arranged beforehand and arrive
    // during it. Down marks the first item and Return chooses it, which sends command 801.
    Meanwhile([] { Press(VK_DOWN); });
    Meanwhile([] { Press(VK_RETURN); });
    Click(button);
    EXPECT_EQ(log.Count("801"), 1) << log.Take();

    // The menu has to go first, so that the next click opens the link.
    button.SetMenu(0, nullptr);
    std::string opened;
    outside::SetOpener([&](const std::string& target) { return opened = target, true; });
    button.SetURL(("http://" + std::string(300, 'x')).c_str());
    Click(button);
    // The address has 7 + 300 = 307 characters and is cut to 259, which is MAX_PATH less the
    // terminator.
    EXPECT_EQ(opened.size(), 259u);
}

TEST_F(ButtonSTTest, PressedOnceMoreItClosesItsMenu)
{
    button.SetMenu(500, host);
    button.SetMenuCallback(host, WM_USER, 0);
    MessageLog opened(host, {WM_USER});
    // The second click lands while the first one's menu is open. It must close that menu without
    // opening another, so the callback message arrives once.
    Meanwhile([&] { Click(button); });
    Click(button);
    EXPECT_EQ(opened.Count("WM_USER"), 1) << opened.Take();
}

TEST_F(ButtonSTTest, ItsMenuMayBeMadeWhenItOpens)
{
    struct Page : CWnd
    {
        CButtonST orders;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message == WM_USER)
                orders.SetMenu(500, m_hWnd);
            return CWnd::WindowProc(message, wParam, lParam);
        }
    } page;
    page.Create(nullptr, "", kShown, CRect(100, 0, 200, 50), &host, 5);
    page.orders.Create("", kShown, CRect(0, 0, 50, 40), &page, 1);
    page.orders.SetMenu(500, page);
    page.orders.SetMenuCallback(page, WM_USER, 0);
    MessageLog log(page, {WM_COMMAND});
    Meanwhile([] { Press(VK_DOWN); });
    Meanwhile([] { Press(VK_RETURN); });
    Click(page.orders);
    EXPECT_EQ(log.Count("801"), 1) << log.Take();
    page.orders.DestroyWindow();
    page.DestroyWindow();
}

TEST_F(ButtonSTTest, MayBeGoneWhenItsMenuCloses)
{
    auto* const doomed = new CButtonST;
    doomed->Create("", kShown, CRect(100, 10, 160, 40), &host, 5);
    doomed->SetMenu(500, host);
    // Deletes the button inside its own menu loop, so that the click handler comes back to an
    // object that no longer exists.
    Meanwhile([&] { delete doomed; });
    Click(*doomed);
}

TEST_F(ButtonSTTest, MayBeGoneWhenItLosesTheFocus)
{
    struct Page : CWnd
    {
        std::unique_ptr<CButtonST> doomed = std::make_unique<CButtonST>();
        BOOL OnCommand(WPARAM notice, LPARAM) override
        {
            // The parent deletes the button from the notice about the lost focus, in the middle of
            // the button's own handling. The notice is sent only to the parent of a button with
            // BS_NOTIFY, which is why the style is given below.
            if (HIWORD(notice) == BN_KILLFOCUS)
                doomed.reset();
            return TRUE;
        }
    } page;
    page.Create(nullptr, "", kShown, CRect(100, 0, 200, 50), &host, 5);
    page.doomed->Create("", kShown | BS_NOTIFY, CRect(0, 0, 50, 40), &page, 1);
    page.doomed->SetFocus();
    field.SetFocus();
    EXPECT_FALSE(page.doomed);
    page.DestroyWindow();
}

TEST_F(ButtonSTTest, TheVisualStyleDrawsTheFaceWhereThereIsOne)
{
    // The styles come before the helper, because the helper looks for the library when it is made.
    VisualStyles styles;
    CThemeHelperST helper;
    CXPStyleButtonST themed;
    themed.Create("", kShown, CRect(100, 10, 160, 40), &host, 5);
    Pump();
    themed.SetThemeHelper(&helper);
    Pump();
    // The numbers are part and state: 1 is normal, 2 hot, 3 pressed and 4 disabled. Reading the
    // notes also empties them, so the next check sees only what was drawn since.
    EXPECT_EQ(styles.Drawn(), "parent, BUTTON 1 1");
    MoveTo(themed, 5, 5);
    EXPECT_EQ(styles.Drawn(), "parent, BUTTON 1 2");
    EXPECT_EQ(Pixel(themed, 0, 5), VisualStyles::kBackground) << "without another border";
    themed.DrawAsToolbar(TRUE);
    Hold(themed, 5, 5);
    // Only the end is compared, as the button may have been painted more than once by now.
    EXPECT_TRUE(styles.Drawn().ends_with("TOOLBAR 1 3"));
    LetGo();
    themed.EnableWindow(FALSE);
    Pump();
    EXPECT_TRUE(styles.Drawn().ends_with("TOOLBAR 1 4"));
    themed.DestroyWindow();
}

TEST_F(ButtonSTTest, AnOutlinedOneHasAPictureForBeingDisabled)
{
    constexpr COLORREF kNavy = RGB(0, 0, 128), kSky = RGB(180, 210, 240);
    CWinXPButtonST outlined;
    outlined.Create("", kShown, CRect(100, 10, 160, 40), &host, 5);
    outlined.SetRounded(kNavy, TRUE);
    outlined.SetColor(CButtonST::kBackHot, kSky);
    outlined.SetBitmaps(Picture(), kMagenta);
    MoveTo(outlined, 5, 5);
    // The middle of the top edge shows the outline, and three pixels further down is the hot
    // ground. The corner stays free of the outline because the shape is rounded.
    EXPECT_EQ(Pixel(outlined, 30, 0), kNavy);
    EXPECT_EQ(Pixel(outlined, 30, 3), kSky);
    EXPECT_NE(Pixel(outlined, 0, 0), kNavy) << "round";

    const HBITMAP disabled = Picture();
    EXPECT_EQ(outlined.SetDisableBitmap(disabled, kMagenta), 0u);
    // The same handle is given twice, so the button must not delete the old picture before it
    // takes the new one.
    EXPECT_EQ(outlined.SetDisableBitmap(disabled, kMagenta), 0u);
    outlined.EnableWindow(FALSE);
    Pump();
    // The picture for the disabled state is drawn in its own colours, not embossed, so all 16 red
    // pixels are there.
    EXPECT_EQ(Count(outlined, CRect(0, 0, 60, 30), kRed), 16);
    EXPECT_EQ(Count(outlined, CRect(0, 0, 60, 30), 0), 0);
    outlined.DestroyWindow();
}

TEST_F(ButtonSTTest, ItsTipComesBackWithANewWindow)
{
    const auto tip = [this] {
        MoveTo(button, 5, 5);
        // Moves the clock past the delay of the tip. An empty result means that no tip was
        // visible, and the pointer is taken away again so that the next call starts afresh.
        Advance(1000);
        const HWND shown = FindWindow(TOOLTIPS_CLASS, nullptr);
        char text[32] = "";
        if (IsWindowVisible(shown))
            ::GetWindowText(shown, text, sizeof text);
        MoveTo({}, 500, 500);
        return std::string(text);
    };
    button.SetTooltipText("市价买入");
    EXPECT_EQ(tip(), "市价买入");
    // The tip belonged to the old window, so the button has to set it up again with the text it
    // has kept.
    Make();
    EXPECT_EQ(tip(), "市价买入");
    button.EnableBalloonTooltip();
    EXPECT_EQ(tip(), "市价买入");
    EXPECT_TRUE(GetWindowLong(FindWindow(TOOLTIPS_CLASS, nullptr), GWL_STYLE) & TTS_BALLOON);
    button.ActivateTooltip(FALSE);
    // Being switched off must outlast the change of window just as the text does.
    Make();
    EXPECT_EQ(tip(), "");
}
}
