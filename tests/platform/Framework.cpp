// What those who derive from the window classes count on.
#include "SamplePath.h"
#include "testing/Testing.h"

namespace {

class Framework : public DesktopTest
{
};

std::string joined(const std::vector<std::string>& words)
{
    std::string text;
    for (const std::string& word : words)
        text += (text.empty() ? "" : " ") + word;
    return text;
}
// Notes pile up in the order of the calls. heard() takes them and leaves the list empty, so each
// check sees only what came after the one before it.
std::vector<std::string> g_heard; // what the objects below note
std::string heard() { return joined(std::exchange(g_heard, {})); }

// --- creating and ending ---
class Born : public CWnd
{
public:
    // What OnCreate returns: 0 accepts the window, -1 refuses it and makes the creation fail.
    int answer = 0;
    BOOL Create(CWnd* parent)
    {
        return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 40), parent, 7);
    }

private:
    // The handle must already be in m_hWnd here, before WM_CREATE arrives, or an override could
    // not use its own window.
    void PreSubclassWindow() override
    {
        g_heard.push_back(::IsWindow(m_hWnd) ? "PreSubclass" : "PreSubclass too early");
    }
    int OnCreate(LPCREATESTRUCT cs)
    {
        g_heard.push_back("Create");
        // A width that did not arrive as Create gave it refuses the window, so the creation itself
        // checks the CREATESTRUCT.
        return cs->cx == 50 ? answer : -1;
    }
    void OnSize(UINT, int width, int) { g_heard.push_back("Size" + std::to_string(width)); }
    void OnDestroy() { g_heard.push_back("Destroy"); }
    // m_hWnd has to be cleared before this call, as it is the last one and the place where objects
    // commonly delete themselves.
    void PostNcDestroy() override { g_heard.push_back(m_hWnd ? "PostNcDestroy too early" : "PostNcDestroy"); }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Born, CWnd)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

TEST_F(Framework, AnObjectOwnsItsWindowFromTheFirstMessageToTheLast)
{
    Born window;
    ASSERT_TRUE(window.Create(&host));
    EXPECT_EQ(heard(), "PreSubclass Create Size50");
    EXPECT_EQ(CWnd::FromHandlePermanent(window.m_hWnd), &window);
    // Kept to show that a refused second Create leaves the object with the window it had, rather
    // than a new handle or none.
    const HWND first = window;
    EXPECT_FALSE(window.Create(&host)) << "it has a window";
    EXPECT_EQ(window.m_hWnd, first);
    window.DestroyWindow();
    EXPECT_EQ(heard(), "Destroy PostNcDestroy");

    // Refusing in OnCreate comes after the window exists, so Destroy and PostNcDestroy still
    // follow. Size is missing because the creation stops before it.
    window.answer = -1;
    EXPECT_FALSE(window.Create(&host));
    EXPECT_EQ(heard(), "PreSubclass Create Destroy PostNcDestroy");
    EXPECT_FALSE(window.m_hWnd);

    // Here no window comes into being, so neither PreSubclass nor Create is heard. PostNcDestroy
    // comes all the same, which lets an object that deletes itself there be freed on this path
    // too.
    FailNext(Fault::CreateWindow);
    EXPECT_FALSE(window.Create(&host));
    EXPECT_EQ(heard(), "PostNcDestroy");
    window.answer = 0;
    EXPECT_TRUE(window.Create(&host)) << "a failure leaves nothing behind";
    // Throws the notes of the last creation away, so that they do not turn up in a later check.
    heard();
}

TEST_F(Framework, AnObjectMayEndInItsOwnHandler)
{
    class Mayfly : public CWnd
    {
    public:
        // After the delete only a constant may be returned: the object is gone, and the code that
        // called WindowProc must not touch it either. This works only for an object made with new.
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message != WM_USER)
                return CWnd::WindowProc(message, wParam, lParam);
            delete this;
            return 5;
        }
    };
    auto* window = new Mayfly;
    window->Create(nullptr, "", WS_CHILD, CRect(0, 0, 9, 9), &host, 1);
    // Copied out beforehand, because the object cannot be asked for its handle once the message
    // has been sent.
    const HWND handle = window->m_hWnd;
    // The 5 has to come back through the caller of a WindowProc whose object no longer exists.
    EXPECT_EQ(::SendMessage(handle, WM_USER, 0, 0), 5);
    EXPECT_FALSE(::IsWindow(handle));
}

TEST_F(Framework, PassingObjectsStandForWindowsThatNobodyMade)
{
    // For a child window the menu parameter carries its id, here 5, by which GetDlgItem finds it.
    const HWND made = ::CreateWindowEx(0, "STATIC", "a", WS_CHILD, 0, 0, 9, 9, host.m_hWnd, (HMENU)5, nullptr, nullptr);
    CWnd* passing = host.GetDlgItem(5);
    EXPECT_EQ(passing->m_hWnd, made);
    // Both calls must give the same passing object, as one handle has one entry in the temporary
    // map. The permanent map knows nothing of it.
    EXPECT_EQ(passing, CWnd::FromHandle(made));
    EXPECT_FALSE(CWnd::FromHandlePermanent(made));
    // From here on passing points to a deleted object and must not be used; only the handle
    // remains good.
    CWnd::DeleteTempMap();
    EXPECT_TRUE(::IsWindow(made)) << "the window outlives its passing object";

    CWnd own;
    // Attaching enters own in the permanent map, so a lookup finds it instead of making a passing
    // object.
    own.Attach(made);
    EXPECT_EQ(host.GetDlgItem(5), &own);
    // Detaching hands the window back before own ends; otherwise the destructor would take the
    // window with it.
    EXPECT_EQ(own.Detach(), made);
    EXPECT_TRUE(::IsWindow(made));
}

// --- message maps ---
const UINT g_registered = RegisterWindowMessage("framework test");

// Each handler answers from a hundred of its own, so the result alone tells which one ran. OnUser
// adds both parameters to show that they arrived.
class Base : public CWnd
{
protected:
    LRESULT OnUser(WPARAM w, LPARAM l) { return 100 + w + l; }
    LRESULT OnOther(WPARAM, LPARAM) { return 200; }
    LRESULT OnNamed(WPARAM, LPARAM) { return 300; }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Base, CWnd)
    ON_MESSAGE(WM_USER, OnUser)
    ON_MESSAGE(WM_USER + 1, OnOther)
    ON_REGISTERED_MESSAGE(g_registered, OnNamed)
END_MESSAGE_MAP()

class Derived : public Base
{
    LRESULT OnMine(WPARAM w, LPARAM)
    {
        // The nested send puts another message in the place from which Default() reads the current
        // one. It has to be put back afterwards, or Default() would replay WM_USER + 1.
        SendMessage(WM_USER + 1); // a message in between changes nothing for this one
        return w == 1 ? Default() : 1000;
    }
    LRESULT DefWindowProc(UINT message, WPARAM w, LPARAM l) override
    {
        // Marks what Default() reaches: parameters 1 and 3 give 10004. Had it gone on to
        // Base::OnUser, the answer would be 104.
        return message == WM_USER ? 10000 + w + l : Base::DefWindowProc(message, w, l);
    }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Derived, Base)
    ON_MESSAGE(WM_USER, OnMine)
END_MESSAGE_MAP()

TEST_F(Framework, TheMostDerivedHandlerWinsAndDefaultReplaysTheMessage)
{
    Derived window;
    window.Create(nullptr, "", WS_CHILD, CRect(), &host, 1);
    EXPECT_EQ(window.SendMessage(WM_USER, 2, 3), 1000);
    EXPECT_EQ(window.SendMessage(WM_USER, 1, 3), 10004) << "as it arrived";
    // Derived has no entry for this message, so the search goes up to the map of Base.
    EXPECT_EQ(window.SendMessage(WM_USER + 1), 200);
    // The number of a registered message is known only at run time, so its entry refers to the
    // variable and is compared when a message arrives.
    EXPECT_EQ(window.SendMessage(g_registered), 300);
    // No map has an entry for this one, so it ends in the default procedure, which answers 0.
    EXPECT_EQ(window.SendMessage(WM_USER + 2), 0);
}

TEST_F(Framework, SubclassingStandsBeforeTheProcedureThatWasThere)
{
    CWnd first;
    first.Create("STATIC", "before", WS_CHILD, CRect(0, 0, 9, 9), &host, 3);
    // Detached, the window outlives first, so the test destroys it by hand at the end.
    const HWND handle = first.Detach();

    // Swaps the text on its way down. CWnd::WindowProc hands the message to the procedure of the
    // STATIC, which stores what it is given, so "changed" is what can be read back.
    class Loud : public CWnd
    {
        LRESULT WindowProc(UINT message, WPARAM w, LPARAM l) override
        {
            if (message == WM_SETTEXT)
                return CWnd::WindowProc(message, w, (LPARAM) "changed");
            return CWnd::WindowProc(message, w, l);
        }
    } loud;
    const HWND plain = ::CreateWindowEx(0, "STATIC", "", WS_CHILD, 0, 0, 9, 9, host.m_hWnd, (HMENU)4, nullptr, nullptr);
    ASSERT_TRUE(loud.SubclassDlgItem(4, &host));
    ::SetWindowText(plain, "given");
    CString text;
    loud.GetWindowText(text);
    EXPECT_EQ(text, "changed");
    // Puts the earlier procedure back, so the same text set once more is stored as it was given.
    EXPECT_EQ(loud.UnsubclassWindow(), plain);
    ::SetWindowText(plain, "given");
    CWnd::FromHandle(plain)->GetWindowText(text);
    EXPECT_EQ(text, "given");
    ::DestroyWindow(handle);
}

// --- notifications: the control hears of itself first ---
class Control : public CWnd
{
public:
    // Whether the control keeps a message for itself. A reflected _EX handler that returns FALSE
    // lets the message go on to the parent's map.
    bool keeps = false;
    BOOL OnClicked()
    {
        g_heard.push_back("control");
        return keeps;
    }
    // Writes 33 even when it passes the message on, so a parent that answers later has to
    // overwrite it. The code is unsigned in the header and is cast to show NM_CLICK as -2.
    BOOL OnNoted(NMHDR* header, LRESULT* result)
    {
        g_heard.push_back("control notes " + std::to_string(static_cast<int>(header->code)));
        *result = 33;
        return keeps;
    }
    // A null brush means no answer, and the parent is asked instead. Otherwise the number is an
    // invented handle, only compared and not painted with: a static control is kind 6, which gives
    // 0x506.
    HBRUSH CtlColor(CDC*, UINT kind) { return keeps ? (HBRUSH)(UINT_PTR)(0x500 + kind) : nullptr; }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Control, CWnd)
    ON_CONTROL_REFLECT_EX(BN_CLICKED, OnClicked)
    ON_NOTIFY_REFLECT_EX(NM_CLICK, OnNoted)
    ON_WM_CTLCOLOR_REFLECT()
END_MESSAGE_MAP()

class Parent : public CWnd
{
public:
    void OnButton() { g_heard.push_back("parent"); }
    void OnNoted(NMHDR*, LRESULT* result)
    {
        g_heard.push_back("parent notes");
        *result = 44;
    }
    void OnRange(UINT id) { g_heard.push_back("range " + std::to_string(id)); }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Parent, CWnd)
    ON_BN_CLICKED(12, OnButton)
    ON_NOTIFY(NM_CLICK, 12, OnNoted)
    ON_COMMAND_RANGE(20, 29, OnRange)
END_MESSAGE_MAP()

TEST_F(Framework, AControlHearsOfItselfBeforeItsParent)
{
    Parent parent;
    Control control;
    parent.Create(nullptr, "", WS_CHILD, CRect(0, 0, 50, 50), &host, 1);
    control.Create(nullptr, "", WS_CHILD, CRect(0, 0, 9, 9), &parent, 12);
    // The notifications go to the parent, as a real control would send them. The control's handle
    // in lParam is what lets the parent hand them back to it first.
    const auto click = [&] {
        return parent.SendMessage(WM_COMMAND, MAKEWPARAM(12, BN_CLICKED), (LPARAM)control.m_hWnd);
    };
    NMHDR header {control.m_hWnd, 12, NM_CLICK};
    const auto note = [&] { return parent.SendMessage(WM_NOTIFY, 12, (LPARAM)&header); };
    const auto colour = [&] { return parent.SendMessage(WM_CTLCOLORSTATIC, 0, (LPARAM)control.m_hWnd); };

    click();
    EXPECT_EQ(heard(), "control parent");
    // Both handlers wrote a result, and the parent's 44 stands because it ran last.
    EXPECT_EQ(note(), 44);
    EXPECT_EQ(heard(), "control notes -2 parent notes");
    EXPECT_NE(colour(), 0x506);

    control.keeps = true;
    click();
    EXPECT_EQ(heard(), "control");
    EXPECT_EQ(note(), 33);
    EXPECT_EQ(heard(), "control notes -2");
    EXPECT_EQ(colour(), 0x506);
}

// --- commands ---
class View : public CWnd
{
public:
    // Serves both handlers: it is what OnPlace returns, and it decides whether the update handler
    // enables the command.
    BOOL enabled = TRUE;
    // Bound with ON_COMMAND_EX, so FALSE sends the command on to the next target although this
    // handler has run.
    BOOL OnPlace(UINT)
    {
        g_heard.push_back("view");
        return enabled;
    }
    void OnUpdate(CCmdUI* item) { item->Enable(enabled); }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(View, CWnd)
    ON_COMMAND_EX(500, OnPlace)
    ON_COMMAND_EX(501, OnPlace)
    ON_UPDATE_COMMAND_UI(501, OnUpdate)
END_MESSAGE_MAP()

class Frame : public CFrameWnd
{
    // CFrameWnd deletes itself at this point, which would be fatal for a frame that lives on the
    // stack.
    void PostNcDestroy() override {}
    void OnPlace() { g_heard.push_back("frame"); }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Frame, CFrameWnd)
    ON_COMMAND(500, OnPlace)
END_MESSAGE_MAP()

TEST_F(Framework, AFrameIsLaidOutWhenItIsFirstShown)
{
    CFrameWnd frame;
    CMenu bar;
    CWnd page;
    bar.CreateMenu();
    bar.AppendMenu(MF_STRING, 1, "行情");
    frame.Create(nullptr, "", WS_OVERLAPPEDWINDOW, CRect(0, 0, 300, 200));
    frame.SetMenu(&bar); // before there is anything to lay out
    // Made with an empty rectangle, so the size compared below can only come from the frame's
    // layout. The id is the one by which a frame knows the pane that fills it.
    page.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(), &frame, AFX_IDW_PANE_FIRST);
    frame.ShowWindow(SW_SHOW);
    CRect room, place;
    frame.GetClientRect(room);
    page.GetClientRect(place);
    EXPECT_EQ(place.Size(), room.Size());
    // bar ends before frame, in reverse order of declaration, so the frame must let go of the menu
    // before bar destroys it.
    frame.SetMenu(nullptr);
}

TEST_F(Framework, CommandsGoToTheViewThenToTheFrameAndDisabledOnesNowhere)
{
    Frame frame;
    frame.Create(nullptr, "", WS_POPUP, CRect(0, 0, 100, 100));
    View view;
    view.Create(nullptr, "", WS_CHILD, CRect(), &frame, AFX_IDW_PANE_FIRST);
    // Makes the view the first target; without it a command would go straight to the frame.
    frame.SetActiveView(&view);

    frame.SendMessage(WM_COMMAND, 500);
    EXPECT_EQ(heard(), "view");
    view.enabled = FALSE; // and it passes on
    frame.SendMessage(WM_COMMAND, 500);
    EXPECT_EQ(heard(), "view frame");
    // 501 has an update handler and 500 has none. The frame asks that handler before it hands the
    // command out, so not even the view hears 501, while 500 reached OnPlace with the same flag.
    frame.SendMessage(WM_COMMAND, 501);
    EXPECT_EQ(heard(), "") << "its update handler has disabled it";

    CRect pane;
    // A popup without a border has a client area as large as itself, so the pane must get exactly
    // 240 by 130.
    frame.MoveWindow(0, 0, 240, 130);
    view.GetClientRect(pane);
    EXPECT_EQ(pane, CRect(0, 0, 240, 130)) << "the first pane fills the frame";
    view.DestroyWindow();
    // The frame must forget a view that is destroyed, or its next command would go to a dead
    // window.
    EXPECT_FALSE(frame.GetActiveView());
}

// --- the message loop ---
TEST_F(Framework, KeysPassTheTargetAndThenItsParentsBeforeTheyArrive)
{
    class Looker : public CWnd
    {
    public:
        std::string name;
        bool takes = false;
        // Called by the message loop before a message is dispatched; TRUE takes it out of the
        // loop. Only key presses are noted, so the WM_CHAR that follows does not double the names.
        BOOL PreTranslateMessage(MSG* message) override
        {
            if (message->message != WM_KEYDOWN)
                return FALSE;
            g_heard.push_back(name);
            return takes;
        }
    } outer, inner;
    outer.name = "outer";
    inner.name = "inner";
    outer.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 50), &host, 1);
    inner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 20, 20), &outer, 2);
    inner.SetFocus();
    MessageLog log(inner, {WM_KEYDOWN, WM_CHAR});
    Press('A');
    EXPECT_EQ(heard(), "inner outer");
    // Without Shift the A key types 'a', which is 97.
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN A\nposted WM_CHAR 97");
    outer.takes = true;
    Press('A');
    EXPECT_EQ(heard(), "inner outer");
    // A key press taken here is not translated either, so WM_CHAR is missing along with
    // WM_KEYDOWN.
    EXPECT_EQ(log.Take(), "") << "taken on the way";
}

TEST_F(Framework, AModalLoopEndsWithItsAnswerOrItsWindow)
{
    struct Modal : CWnd
    {
        using CWnd::EndModalLoop, CWnd::RunModalLoop;
    } window;
    window.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 50), &host, 1);
    // RunModalLoop does not return until it is ended, so what ends it has to be lined up first and
    // run from inside the loop.
    Meanwhile([&] { window.EndModalLoop(42); });
    EXPECT_EQ(window.RunModalLoop(), 42);
    // No answer is given this time. That the call returns at all is the check: a loop that
    // overlooked the end of its window would hang.
    Meanwhile([&] { window.DestroyWindow(); });
    window.RunModalLoop();
}

TEST_F(Framework, AFailedHandlerIsReportedAndTheProgramGoesOn)
{
    // Fails in four ways, one for each message: the framework's memory and user exceptions, a bare
    // std::bad_alloc, and the std::out_of_range that at(1) throws on an empty string. None of them
    // may get past the window procedure to the sender.
    class Clumsy : public CWnd
    {
    public:
        LRESULT WindowProc(UINT message, WPARAM w, LPARAM l) override
        {
            if (message == WM_USER)
                AfxThrowMemoryException();
            if (message == WM_USER + 1)
                AfxThrowUserException();
            if (message == WM_USER + 2)
                throw std::bad_alloc();
            if (message == WM_USER + 3)
                (void)std::string().at(1);
            return CWnd::WindowProc(message, w, l);
        }
    } window;
    window.Create(nullptr, "", WS_CHILD, CRect(), &host, 1);
    Answer(IDOK);
    EXPECT_EQ(window.SendMessage(WM_USER), 0);
    // The report is put off until messages are pumped, so no question opens in the middle of
    // somebody's SendMessage.
    EXPECT_EQ(Questions(), 0) << "the sender goes on before anything else happens";
    Pump();
    EXPECT_EQ(Questions(), 1);
    // A question that came late from this one would still be caught, as the count after the next
    // Pump must be 2.
    window.SendMessage(WM_USER + 1); // somebody has told the person already
    EXPECT_EQ(Questions(), 1);
    // Kept for comparison: std::bad_alloc must be reported in the same words, std::out_of_range in
    // others.
    const std::string noMemory = Asked().text;
    Answer(IDOK);
    EXPECT_EQ(window.SendMessage(WM_USER + 2), 0);
    Pump();
    EXPECT_EQ(Questions(), 2);
    EXPECT_EQ(Asked().text, noMemory) << "a failed new is no other failure";
    Answer(IDOK);
    EXPECT_EQ(window.SendMessage(WM_USER + 3), 0);
    Pump();
    EXPECT_EQ(Questions(), 3);
    EXPECT_NE(Asked().text, noMemory);
}

// --- tips ---
TEST_F(Framework, AWindowNamesThePlacesThatHaveTips)
{
    class Places : public CWnd
    {
        // Says which place lies under the point; -1 means that none does. Up to x = 99 there are
        // two places of 50 pixels: 10 / 50 + 1 is 1, and 60 / 50 + 1 is 2.
        INT_PTR OnToolHitTest(CPoint point, TOOLINFO* tool) const override
        {
            if (point.x >= 100)
                return -1;
            tool->hwnd = m_hWnd;
            tool->uId = point.x / 50 + 1;
            // Both places give the same rectangle, so only the id can tell that the pointer has
            // gone from one to the other.
            tool->rect = CRect(0, 0, 100, 100);
            // Leaves the text open. The tip asks for it with TTN_NEEDTEXT when it needs it, and
            // OnNotify answers by the id.
            tool->lpszText = LPSTR_TEXTCALLBACK;
            return static_cast<INT_PTR>(tool->uId);
        }
        BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT*) override
        {
            // Each notification starts with an NMHDR, so reading the code is sound for any of
            // them. The rest is a TOOLTIPTEXT only once the code has been checked.
            auto* question = reinterpret_cast<TOOLTIPTEXT*>(lParam);
            if (question->hdr.code == TTN_NEEDTEXT)
                lstrcpy(question->szText, question->hdr.idFrom == 1 ? "first" : "second");
            return TRUE;
        }
    } places;
    places.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 200, 100), &host, 1);
    // Gives the text of the tip on show, and an empty one both when there is no tip window and
    // when it is hidden.
    const auto tip = [] {
        CString text;
        const HWND window = ::FindWindow(TOOLTIPS_CLASS, nullptr);
        if (window && ::IsWindowVisible(window))
            CWnd::FromHandle(window)->GetWindowText(text);
        return text;
    };
    MoveTo(places, 10, 10);
    Advance(2000);
    EXPECT_EQ(tip(), "") << "not asked for";

    places.EnableToolTips();
    // One pixel further, so that the window gets a new move after tips have been switched on.
    MoveTo(places, 11, 10);
    Advance(1000);
    EXPECT_EQ(tip(), "first");
    MoveTo(places, 60, 10);
    Advance(1000);
    EXPECT_EQ(tip(), "second");
    // Beyond x = 99 the hit test answers -1, and the tip has to go at once, without any time
    // passing.
    MoveTo(places, 150, 10);
    EXPECT_EQ(tip(), "");
}

// --- extension modules ---
TEST_F(Framework, ResourcesAreFoundInTheExtensionsThatAreThere)
{
    const HMODULE file = AfxLoadLibrary(SamplePath());
    ASSERT_TRUE(file);
    CMenu menu;
    // Loading the module is not enough: its resources are not searched until a CDynLinkLibrary has
    // entered it in the list.
    EXPECT_FALSE(menu.LoadMenu(300));

    AFX_EXTENSION_MODULE extension;
    ASSERT_TRUE(AfxInitExtensionModule(extension, file));
    // Not deleted here: the object enters itself in the list of modules, and
    // AfxTermExtensionModule removes and deletes it.
    new CDynLinkLibrary(extension);
    EXPECT_TRUE(menu.LoadMenu(300));
    EXPECT_EQ(menu.GetMenuItemCount(), 2u);
    EXPECT_EQ(AfxFindResourceHandle(MAKEINTRESOURCE(300), RT_MENU), file);

    // Has to come before the library is freed, or the search would go on into a module that is no
    // longer loaded.
    AfxTermExtensionModule(extension);
    // A new object, because menu still holds the one it loaded.
    CMenu gone;
    EXPECT_FALSE(gone.LoadMenu(300));
    AfxFreeLibrary(file);
}

// --- the application ---
TEST_F(Framework, TheProfileKeepsTextsNumbersAndBytes)
{
    CWinApp& app = *AfxGetApp();
    EXPECT_EQ(app.GetProfileString("desk", "name", "none"), "none");
    EXPECT_TRUE(app.WriteProfileString("desk", "name", "交易 席位"));
    EXPECT_TRUE(app.WriteProfileInt("desk", "count", -7));
    // Multiples of 7 run through all 256 byte values before they repeat, so 3000 of them include
    // zeros and high bytes that a careless way through text would lose.
    std::vector<BYTE> bytes(3000);
    for (size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = static_cast<BYTE>(i * 7);
    EXPECT_TRUE(app.WriteProfileBinary("desk", "layout", bytes.data(), 3000));

    EXPECT_EQ(app.GetProfileString("desk", "name"), "交易 席位");
    EXPECT_EQ(app.GetProfileInt("desk", "count", 1), UINT(-7));
    BYTE* data = nullptr;
    UINT size = 0;
    // The buffer is allocated by the call and belongs to the caller, who frees it with delete[].
    ASSERT_TRUE(app.GetProfileBinary("desk", "layout", &data, &size));
    EXPECT_EQ(std::vector<BYTE>(data, data + size), bytes);
    delete[] data;

    app.WriteProfileString("desk", "layout", "ABC"); // half a byte too much
    EXPECT_FALSE(app.GetProfileBinary("desk", "layout", &data, &size));
    // data still held the freed buffer, so a failed read has to clear it, or a caller who deletes
    // it would do so twice.
    EXPECT_FALSE(data);
    // A null text removes the entry, so the next read falls back to its default.
    app.WriteProfileString("desk", "name", nullptr);
    EXPECT_EQ(app.GetProfileString("desk", "name", "gone"), "gone");
}

TEST_F(Framework, AQuestionOfTheApplicationStandsOnItsMainWindow)
{
    Answer(IDYES);
    EXPECT_EQ(AfxMessageBox("继续?", MB_YESNO), IDYES);
    EXPECT_EQ(Asked().text, "继续?");
    EXPECT_EQ(Asked().caption, "test");
    EXPECT_EQ(Asked().owner, host.m_hWnd);
    // The caller named no icon; the exclamation mark is added to a question with Yes and No.
    EXPECT_EQ(Asked().flags, UINT(MB_YESNO | MB_ICONEXCLAMATION));
}

class Explained : public CWnd
{
    // The comma makes TRUE the result whatever WinHelp returns, so the request counts as handled.
    // The topic is 100 plus the id of the control: 107 for the window with id 7.
    BOOL OnHelpInfo(HELPINFO* info) { return AfxGetApp()->WinHelp(100 + info->iCtrlId, HELP_CONTEXT), TRUE; }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Explained, CWnd)
    ON_WM_HELPINFO()
END_MESSAGE_MAP()

TEST_F(Framework, F1AsksForTheTopicOfTheWindowWithTheKeys)
{
    Explained window;
    // Filled with other numbers, so the zeros show that the call wrote the rectangle even without
    // a window.
    CRect area(1, 2, 3, 4);
    window.GetClientRect(&area);
    EXPECT_EQ(area, CRect()) << "there is no window yet";
    window.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 50), &host, 7);
    window.SetFocus();
    Press(VK_F1);
    EXPECT_EQ(HelpShown(), std::vector<DWORD_PTR> {107});
}

TEST_F(Framework, AThreadRunsItsFunctionAndEndsItself)
{
    // Static, so that the lambda can use it without a capture; with one it would not convert to a
    // plain thread function. Atomic, because another thread writes it.
    static std::atomic<int> sum;
    // Set anew on each run, since a static keeps its value when the test is repeated in one
    // process.
    sum = 0;
    int five = 5;
    CWinThread* thread = AfxBeginThread(
        [](void* n) -> UINT {
            sum += *static_cast<int*>(n);
            return 9;
        },
        &five, THREAD_PRIORITY_NORMAL, 0, CREATE_SUSPENDED);
    ASSERT_TRUE(thread);
    EXPECT_EQ(sum, 0) << "it waits to be resumed";
    // Must be set while the thread is still suspended. Once it runs it could end and delete its
    // object before the wait below has read the handle. In return the test deletes the object
    // itself.
    thread->m_bAutoDelete = FALSE;
    thread->ResumeThread();
    EXPECT_EQ(WaitForSingleObject(thread->m_hThread, 5000), WAIT_OBJECT_0);
    EXPECT_EQ(sum, 5);
    delete thread;
}

}
