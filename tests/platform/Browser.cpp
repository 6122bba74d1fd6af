/*
 * Drives the WebBrowser control through its dispatch interface, as a host program would, and
 * checks what the host hears, what the window shows and what the properties answer. Every test
 * starts with a scratch folder of two pages that link to each other, and with a host window that
 * logs events and can refuse them or act in the middle of one. Pages from the folder are loaded by
 * Open, which pumps messages and then forgets the events of the loading. Pages from the loopback
 * server come from another thread, so those tests poll. The opener and the limits are global: a
 * test that changes them puts them back at its end.
 */
#include "testing/Repaint.h"
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "afxdisp.h"
#include "afxole.h"
#include "exdisp.h"
#include "mshtml.h"
#include "outside/Opener.h"
#include "outside/browser/Fetch.h"
#include "outside/browser/PageLimits.h"

#include <arpa/inet.h>
#include <sys/socket.h>

#include <chrono>
#include <thread>

namespace {

// A host that hears everything.
class Viewer : public CWnd
{
public:
    std::string heard;
    std::function<void()> meanwhile; // what the host does in the middle of an event, once
    bool refuses = false;

    // QueryInterface adds a reference, which the driver takes over and releases when it is
    // destructed, so each call gets its own short-lived driver. Use it only while the control
    // exists.
    COleDispatchDriver Browser() const
    {
        void* browser = nullptr;
        GetControlUnknown()->QueryInterface(IID_IDispatch, &browser);
        return COleDispatchDriver(static_cast<LPDISPATCH>(browser));
    }
    void Call(DISPID member) { Browser().InvokeHelper(member, DISPATCH_METHOD, VT_EMPTY, nullptr, nullptr); }
    // InvokeHelper is variadic and reads its arguments by the type string, so the address must be
    // cast to the plain pointer that VTS_BSTR stands for.
    void Go(const CString& address)
    {
        Browser().InvokeHelper(kBrowserNavigate, DISPATCH_METHOD, VT_EMPTY, nullptr,
                               reinterpret_cast<const BYTE*>(VTS_BSTR), LPCSTR(address));
    }
    // T must be the type that GetProperty writes for the given VARTYPE: BOOL for VT_BOOL, CString
    // for VT_BSTR. An LPDISPATCH comes with a reference that the caller has to release.
    template <class T> T Get(DISPID member, VARTYPE type) const
    {
        T value {};
        Browser().GetProperty(member, type, &value);
        return value;
    }
    CString Title() const { return Get<CString>(kBrowserLocationName, VT_BSTR); }
    CString Address() const { return Get<CString>(kBrowserLocationURL, VT_BSTR); }

protected:
    // The log and the answer are written before the step runs, because the step may destroy the
    // control that is waiting for the answer.
    void Hear(const CString& event, BOOL* cancel)
    {
        heard += event + "\n";
        *cancel = refuses;
        // The exchange empties the member before the call, so an event raised by the step itself
        // does not start it again.
        if (const auto step = std::exchange(meanwhile, nullptr))
            step();
    }
    // Only what follows the last slash is logged, which keeps the changing scratch path out of the
    // expectations. Without a slash ReverseFind gives -1 and Mid(0) keeps the whole address.
    void OnNavigating(UINT, IDispatch*, VARIANT* url, VARIANT*, VARIANT*, VARIANT*, VARIANT*, BOOL* cancel)
    {
        const CString address(url->bstrVal);
        Hear("to " + address.Mid(address.ReverseFind('/') + 1), cancel);
    }
    void OnNewWindow(UINT, IDispatch**, BOOL* cancel) { Hear("new window", cancel); }
    void OnClosing(UINT, BOOL isChild, BOOL* cancel) { Hear(isChild ? "closing child" : "closing", cancel); }
    DECLARE_EVENTSINK_MAP()
};

// The range takes in the control ids used here, 7 for the fixture's viewer and 8 for a second one.
// Handlers of a range get the id first, hence their leading UINT.
BEGIN_EVENTSINK_MAP(Viewer, CWnd)
ON_EVENT_RANGE(Viewer, 1, 100, DISPID_BEFORENAVIGATE2, OnNavigating, VTS_NONE)
ON_EVENT_RANGE(Viewer, 1, 100, DISPID_NEWWINDOW2, OnNewWindow, VTS_NONE)
ON_EVENT_RANGE(Viewer, 1, 100, DISPID_WINDOWCLOSING, OnClosing, VTS_NONE)
END_EVENTSINK_MAP()

class BrowserTest : public DesktopTest
{
protected:
    // EXPECT and not ASSERT, as a constructor cannot leave by the return that ASSERT needs.
    BrowserTest()
    {
        EXPECT_TRUE(viewer.CreateControl(CLSID_WebBrowser, "", WS_VISIBLE, CRect(0, 0, 400, 300), &host, 7));
        Write("first.htm", Link("second.htm"));
        Write("second.htm", Link("first.htm"));
    }
    ~BrowserTest() override { viewer.DestroyWindow(); }

    // All of the window is one link.
    static std::string Link(const std::string& address, const std::string& target = "")
    {
        // The block is as high as the 300 pixels of the window, so a click at (200, 150) hits the
        // link whatever the text measures. With an empty target the link stays in its own window.
        return "<body style='margin:0'><a href=\"" + address + "\" target='" + target
               + "'><div style='height:300px; background:#00ff00'>link</div></a>";
    }
    // The file name becomes the title, by which the tests tell the pages apart.
    void Write(const std::string& name, const std::string& body)
    {
        folder.Write(name.c_str(), "<title>" + name + "</title>" + body);
    }
    void Open(const char* name)
    {
        viewer.Go(folder / name);
        Pump();
        viewer.heard.clear();
    }
    // GetGlobalData hands over a memory block that the caller must free, so the text is copied
    // into the string first. Without text on the clipboard the result is empty.
    static std::string Copied()
    {
        COleDataObject data;
        const HGLOBAL memory = data.AttachClipboard() ? data.GetGlobalData(CF_TEXT) : nullptr;
        const std::string text = memory ? static_cast<const char*>(GlobalLock(memory)) : "";
        GlobalUnlock(memory);
        GlobalFree(memory);
        return text;
    }
    // The first five rounds run whatever Busy says, so that a load which does not report itself at
    // once is not missed. After that it ends when Busy falls, or after 1000 rounds of 5 ms;
    // running out is no failure here and shows in the expectations that follow.
    void WaitUntilShown()
    {
        for (int i = 0; i < 1000 && (viewer.Get<BOOL>(kBrowserBusy, VT_BOOL) || i < 5); ++i) {
            Pump();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }

    // Declared before the viewer and so destructed after it: the pages exist as long as the
    // browser does.
    const ScratchFolder folder;
    Viewer viewer;
};

TEST_F(BrowserTest, LinksLeadOnAndTheWayBackIsKept)
{
    Open("first.htm");
    EXPECT_EQ(viewer.Title(), "first.htm");
    EXPECT_EQ(viewer.Address(), "file://" + (folder / "first.htm"));
    Click(viewer, 200, 150);
    EXPECT_EQ(viewer.heard, "to second.htm\n");
    EXPECT_EQ(viewer.Title(), "second.htm");
    viewer.Call(kBrowserGoBack);
    viewer.Call(kBrowserGoBack); // beyond the first one there is nothing
    Pump();
    EXPECT_EQ(viewer.Title(), "first.htm");
    // One step forward must reach the second page, so the surplus step back has not moved the
    // place in the history.
    viewer.Call(kBrowserGoForward);
    Pump();
    EXPECT_EQ(viewer.Title(), "second.htm");
    // Write puts its own title in front, so the file now holds two, and the later one is expected
    // to count.
    Write("second.htm", "<title>changed</title>");
    // Stopped before any message is pumped, the reload is given up and the old title stays
    // although the file has changed. The next Refresh is left to finish and shows the new one.
    viewer.Call(kBrowserRefresh);
    viewer.Call(kBrowserStop);
    Pump();
    EXPECT_EQ(viewer.Title(), "second.htm");
    viewer.Call(kBrowserRefresh);
    Pump();
    EXPECT_EQ(viewer.Title(), "changed");

    viewer.refuses = true;
    viewer.Go(folder / "first.htm");
    Pump();
    EXPECT_EQ(viewer.Title(), "changed") << "the host holds it back";
}

TEST_F(BrowserTest, ALongPageScrolls)
{
    // Red fills the rows 0 to 999 and blue 1000 to 1999. At the end the 300 pixels of the window
    // begin near 1700, so the point at height 150 shows row 1850, which is blue.
    Write("long.htm", "<body style='margin:0'><div style='height:1000px; background:#ff0000'></div>"
                      "<a name=end></a><div style='height:1000px; background:#0000ff'></div>");
    Open("long.htm");
    EXPECT_EQ(Pixel(viewer, 200, 150), RGB(255, 0, 0));
    Click(viewer, 200, 150);
    Press(VK_END);
    EXPECT_EQ(Pixel(viewer, 200, 150), RGB(0, 0, 255));
    Press(VK_HOME);
    Wheel(viewer, 200, 150, -1);
    EXPECT_EQ(GetScrollPos(viewer, SB_VERT), 120);
    // The anchor stands at 1000 and 1000 more pixels follow it, enough to bring it to the upper
    // edge. Going back within the same page must restore the 120 that the wheel had left.
    viewer.Go((folder / "long.htm") + "#end");
    Pump();
    EXPECT_EQ(GetScrollPos(viewer, SB_VERT), 1000);
    viewer.Call(kBrowserGoBack);
    Pump();
    EXPECT_EQ(GetScrollPos(viewer, SB_VERT), 120);

    // Nine rows of 100 pixels make 900, so row4 at 400 can reach the upper edge: 400 + 300 is
    // still inside. The division by 100 leaves room for some pixels of difference.
    std::string rows;
    for (int row = 0; row < 9; ++row)
        rows += "<tr><td><div style='height:100px'><a name=row" + std::to_string(row) + ">x</a></div>";
    Write("table.htm", "<body style='margin:0'><table cellspacing=0 cellpadding=0><tbody>" + rows + "</table>");
    Open("table.htm#row4");
    EXPECT_EQ(GetScrollPos(viewer, SB_VERT) / 100, 4);
}

TEST_F(BrowserTest, AHostMayEndTheWindowInEveryEvent)
{
    Write("window.htm", Link("http://elsewhere.invalid/", "_blank"));
    Write("close.htm", Link("javascript:window.close();"));
    // Each page leads to another event when its link is clicked: a navigation, a new window, a
    // script that closes the window.
    const struct
    {
        const char *page, *heard;
    } cases[] = {{"first.htm", "to second.htm\n"}, {"window.htm", "new window\n"}, {"close.htm", "closing\n"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.page);
        Open(c.page);
        // The control is destroyed while it is still inside its own event, so after the handler
        // returns it must not touch its window again. The Viewer object lives on, and with it the
        // log.
        viewer.meanwhile = [&] { viewer.DestroyWindow(); };
        Click(viewer, 200, 150);
        EXPECT_EQ(viewer.heard, c.heard);
        EXPECT_FALSE(viewer.m_hWnd);
        EXPECT_FALSE(viewer.GetControlUnknown());
        // The next case needs a new control, and the same Viewer can hold it since its old window
        // is gone.
        viewer.CreateControl(CLSID_WebBrowser, "", WS_VISIBLE, CRect(0, 0, 400, 300), &host, 7);
    }
}

TEST_F(BrowserTest, ALinkToANewWindowOpensOutsideUnlessTheHostTakesIt)
{
    std::string opened;
    // Targets are appended, so a second call would show as doubled text. The function refers to a
    // local string and must be taken out before the test ends.
    outside::SetOpener([&](const std::string& target) { return opened += target, true; });
    Write("window.htm", Link("http://elsewhere.invalid/", "_blank"));
    Open("window.htm");
    const LPDISPATCH page = viewer.Get<LPDISPATCH>(kBrowserDocument, VT_DISPATCH);
    void* found = nullptr;
    ASSERT_EQ(page->QueryInterface(IID_IHTMLDocument2, &found), S_OK);
    // The reference that Get brought is given back here; the one from QueryInterface keeps the
    // document until its own Release.
    page->Release();
    auto* const document = static_cast<IHTMLDocument2*>(found);
    // Before any click no element is active, which is answered with success and a null pointer.
    IHTMLElement* element = nullptr;
    EXPECT_EQ(document->get_activeElement(&element), S_OK);
    EXPECT_FALSE(element);

    // A host that cancels the new window has taken the link over, so the opener must stay silent.
    // Only the second click, which nobody cancels, reaches it.
    viewer.refuses = true;
    Click(viewer, 200, 150);
    EXPECT_EQ(opened, "");
    viewer.refuses = false;
    Click(viewer, 200, 150);
    EXPECT_EQ(opened, "http://elsewhere.invalid/");

    EXPECT_EQ(document->get_activeElement(&element), S_OK);
    ASSERT_TRUE(element);
    COleVariant link;
    // The name is a BSTR of our own and is freed by hand, while the COleVariant clears what
    // getAttribute puts into it.
    const BSTR name = CString("href").AllocSysString();
    EXPECT_EQ(element->getAttribute(name, 0, link), S_OK);
    SysFreeString(name);
    EXPECT_EQ(CString(link.bstrVal), "http://elsewhere.invalid/");
    element->Release();
    // The reference keeps the document object callable after its page has been left, but its
    // methods must then answer with an error.
    Open("first.htm");
    EXPECT_NE(document->get_activeElement(&element), S_OK) << "its page has gone";
    document->Release();
    outside::SetOpener(nullptr);
}

TEST_F(BrowserTest, WhatIsSeenCanBeSelectedAndCopied)
{
    // Copying follows what is seen: cells are parted by tabs, rows and lines by CR LF, the &nbsp;
    // becomes a plain space and the blank at the very end is dropped.
    Write("table.htm",
          "<body style='margin:0; font:16px SimSun'><table cellspacing=0 cellpadding=0>"
          "<tr><td style='width:100px'>代码<td>名 称<tr><td>600519<td>茅台&nbsp;A</table><p>收盘<br>价 涨 ");
    Open("table.htm");
    Click(viewer, 300, 250);
    Press(VK_CONTROL, 'A');
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(Copied(), "代码\t名 称\r\n600519\t茅台 A\r\n收盘\r\n价 涨");

    // At 16 pixels a character, x = 16 lies between the first two of the upper row. The second
    // column begins at 100, so 116 lies behind its first character, and y = 24 is in the lower
    // row.
    Drag(viewer, {16, 8}, {116, 24}); // from the second character to the second of the row below
    ExpectNothingStale(viewer, "selecting");
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(Copied(), "码\t名 称\r\n600519\t茅");
    // A plain click removes the selection, and copying without one must leave the clipboard alone.
    // The earlier text is therefore still there.
    Click(viewer, 10, 8);
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(Copied(), "码\t名 称\r\n600519\t茅") << "nothing is selected";

    Open("first.htm");
    Drag(viewer, {5, 5}, {300, 200});
    EXPECT_EQ(viewer.heard, "") << "a link that is dragged over is not clicked";
}

TEST_F(BrowserTest, CommandsAndPropertiesAnswer)
{
    const auto types = [](const char* t) { return reinterpret_cast<const BYTE*>(t); };
    Open("first.htm");
    LONG status = 0;
    // An error variant with this code is how automation marks an optional argument as left out.
    const COleVariant missing(LONG(DISP_E_PARAMNOTFOUND), VT_ERROR);
    // A VTS_VARIANT argument is a pointer to a VARIANT, and a variadic call converts nothing, so
    // the pointer is made here with its exact type.
    const VARIANT* const none = &missing;
    const auto ask = [&](LONG command) {
        viewer.Browser().InvokeHelper(kBrowserQueryStatusWB, DISPATCH_METHOD, VT_I4, &status, types(VTS_I4), command);
        return status;
    };
    const auto give = [&](LONG command) {
        viewer.Browser().InvokeHelper(kBrowserExecWB, DISPATCH_METHOD, VT_EMPTY, nullptr,
                                      types(VTS_I4 VTS_I4 VTS_VARIANT VTS_VARIANT), command, LONG(0), none, none);
    };
    // Copy is known but not enabled until something is selected, so the second flag appears only
    // after the select-all.
    EXPECT_EQ(ask(OLECMDID_COPY), OLECMDF_SUPPORTED);
    give(OLECMDID_SELECTALL);
    EXPECT_EQ(ask(OLECMDID_COPY), OLECMDF_SUPPORTED | OLECMDF_ENABLED);
    give(OLECMDID_COPY);
    EXPECT_EQ(Copied(), "link");
    // A command the browser does not know gives no flags at all, and executing it throws.
    EXPECT_EQ(ask(6), 0);
    EXPECT_THROW(
        {
            try {
                // MFC throws pointers that the catcher must Delete. The exception is therefore
                // caught and freed inside and an int thrown in its place for EXPECT_THROW to see.
                give(6);
            } catch (CException* refused) {
                refused->Delete();
                throw 0;
            }
        },
        int);

    viewer.Browser().SetProperty(kBrowserVisible, VT_BOOL, FALSE);
    EXPECT_FALSE(viewer.IsWindowVisible());
    viewer.Browser().SetProperty(kBrowserVisible, VT_BOOL, TRUE);
    EXPECT_TRUE(viewer.Get<BOOL>(kBrowserVisible, VT_BOOL));
    viewer.Call(kBrowserGoHome);
    Pump();
    EXPECT_EQ(viewer.Title(), "about:blank") << "an empty page, not a failure";
}

// A file that is missing keeps its address as a file and is not looked for on the web. The page
// that explains this is read through the clipboard, and only part of its text is compared.
TEST_F(BrowserTest, AFullPathStaysAFiles)
{
    viewer.Go(folder / "missing.htm");
    Pump();
    EXPECT_EQ(viewer.Address(), "file://" + (folder / "missing.htm"));
    Press(VK_CONTROL, 'A');
    viewer.Call(kBrowserStop);
    Click(viewer, 300, 250);
    Press(VK_CONTROL, 'A');
    Press(VK_CONTROL, 'C');
    EXPECT_NE(Copied().find("找不到该文件"), std::string::npos);
}

// Whatever a page holds, the browser answers soon and lives on.
TEST_F(BrowserTest, HostilePagesAreGivenUp)
{
    // The limit for one step is lowered for this test and restored at the end, so that giving up
    // comes early.
    const double before = std::exchange(outside::g_longestStep, 0.2);
    const auto many = [](int count, const std::string& text) {
        std::string all;
        for (int i = 0; i < count; ++i)
            all += text;
        return all;
    };
    // One style sheet imports itself, and the other two import each other: loops of length one and
    // two.
    folder.Write("recursion.css", "@import url(recursion.css); @import 'one.css'; p { color: red }");
    folder.Write("one.css", "@import \"other.css\";");
    folder.Write("other.css", "@import url('one.css');");
    // Makes table rows and cells out of plain elements, so that tables arise with no table tag
    // around them.
    const std::string rows = "<style>b { display: table-row } i { display: table-cell }</style>";
    // The pages overdo one thing each: depth, breadth, huge spans and sizes, endless selectors,
    // variables that refer to themselves, a device that never ends, a page used as its own
    // picture. Thirty nested "div" steps against 200 nested elements can be matched in a vast
    // number of ways. The string of raw bytes needs its length of 5, since a literal that begins
    // with a null would otherwise be empty.
    for (const std::string& page :
         {many(100'000, "<div>"), many(2000, "<b a=1><p>"), many(40, "<table><tr><td>") + "x", many(300'000, "<br>"),
          std::string("<link rel=stylesheet href=recursion.css><p>x"), std::string("<base target='_blank'><a href=x>x"),
          std::string("<table><td colspan=2000000000 rowspan=2000000000>x"),
          rows + "<b>" + many(30'000, "<i>x</i>") + "</b>" + many(30'000, "<b><i>x</i></b>"),
          "<style>" + many(10'000, "a ") + "{} b" + many(10'000, ":not(b") + "{}</style><a><b>x",
          "<style>" + many(20'000, "@media all {") + "</style>x",
          std::string("<style>p { --a: var(--a); color: var(--a) }</style><p>x"),
          "<style>html:not(:hover) " + many(30, "div ") + "b { color: red }</style>" + many(200, "<div>") + "<b>x",
          std::string("<img src='/dev/zero'><img src='bad.htm'>"), std::string("\0<\xFF<!", 5),
          std::string("<div style='width:2000000000px; height:2000000000px'>")}) {
        // Twenty characters are enough to name the page; the longest runs to more than a million.
        SCOPED_TRACE(page.substr(0, 20));
        folder.Write("bad.htm", page);
        Open("bad.htm");
        // Moving the pointer and pressing End also puts hit testing, :hover rules and scrolling to
        // work. The proof of survival is that an ordinary page opens afterwards.
        MoveTo(viewer, 10, 10);
        MoveTo(viewer, 200, 10);
        Press(VK_END);
        Open("first.htm");
        EXPECT_EQ(viewer.Title(), "first.htm");
    }
    outside::g_longestStep = before;
}

// --- from the web ---

// Answers every request with the same bytes, some of them for ever; with none it lets everybody wait.
class Server
{
public:
    // Port 0 lets the system pick a free one, which getsockname then reads back. The socket
    // listens before the constructor returns, so a client may connect at once, and the thread
    // starts last because Run uses the other members.
    Server(std::string answer, bool isEndless) : m_answer(std::move(answer)), m_isEndless(isEndless)
    {
        sockaddr_in address {AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        m_socket = socket(AF_INET, SOCK_STREAM, 0);
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(m_socket, 4);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        m_thread = std::thread([this] { Run(); });
    }
    // The shutdown makes the blocked accept fail, which ends Run. Only after the join are the
    // descriptors closed, as the thread uses them until then. An endless answer stops when its
    // client hangs up, so the join waits for that.
    ~Server()
    {
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
        for (const int client : m_waiting)
            close(client);
    }
    int port;
    std::string Request() const { return m_request; } // the last one, once it has been answered

private:
    void Run()
    {
        // Clients are served one after another. The close stands in the loop's step so that every
        // continue passes through it.
        for (int client; (client = accept(m_socket, nullptr, nullptr)) >= 0; close(client)) {
            if (m_answer.empty()) {
                // The loop closes the descriptor it accepted; the duplicate keeps the connection
                // open, so the client is neither answered nor turned away.
                m_waiting.push_back(dup(client));
                continue;
            }
            char request[4096];
            const ssize_t size = recv(client, request, sizeof request, 0);
            if (size <= 0)
                continue;
            m_request.assign(request, size_t(size));
            // An endless answer repeats its header too, which the client gets as part of the body.
            // Without MSG_NOSIGNAL, sending to a client that has hung up would raise a signal and
            // end the test program.
            do {
                if (send(client, m_answer.data(), m_answer.size(), MSG_NOSIGNAL) <= 0)
                    break;
            } while (m_isEndless);
        }
    }
    std::string m_answer, m_request;
    const bool m_isEndless;
    std::vector<int> m_waiting;
    int m_socket;
    std::thread m_thread;
};

TEST_F(BrowserTest, PagesComeFromTheWebInTheirOwnCodePage)
{
    // No length is given: in HTTP/1.0 the body ends when the server closes the connection.
    const std::string head = "HTTP/1.0 200 OK\r\nContent-Type: text/html; charset=gbk\r\n\r\n";
    // The link names a file that does exist, so following it would change the title. The capitals
    // check that the scheme is recognised in any case.
    const Server server(head + "<title>行情</title>" + Link("FILE://" + std::string(folder / "first.htm")), false);
    CString address;
    address.Format("http://127.0.0.1:%d/quotes", server.port);
    viewer.Go(address);
    WaitUntilShown();
    EXPECT_EQ(viewer.Title(), "行情");
    EXPECT_EQ(viewer.Address(), address);
    Click(viewer, 200, 150);
    EXPECT_EQ(viewer.Title(), "行情") << "a page from the web sees nothing of the disk";
}

TEST_F(BrowserTest, AFileThatIsNoPageOpensOutsideWhenAPersonChoosesIt)
{
    std::string opened;
    outside::SetOpener([&](const std::string& target) { return opened += target, true; });
    const Server server("HTTP/1.0 200 OK\r\nContent-Type: application/pdf\r\n\r\n%PDF-1.4", false);
    CString address;
    address.Format("http://127.0.0.1:%d/announcement", server.port);
    Write("news.htm", Link(std::string(address)));
    Open("news.htm");
    Click(viewer, 200, 150);
    WaitUntilShown();
    EXPECT_EQ(opened, std::string(address));
    EXPECT_EQ(viewer.Title(), "news.htm") << "which stays";

    Open("first.htm");
    // The string is not cleared in between: were the opener called again, the address would stand
    // in it twice.
    viewer.Go(address);
    WaitUntilShown();
    EXPECT_EQ(opened, std::string(address)) << "the host alone starts no program";
    EXPECT_EQ(viewer.Title(), "无法显示网页");
    outside::SetOpener(nullptr);
}

TEST_F(BrowserTest, DataIsPostedOnceAndNothingGoesOutOffline)
{
    const Server server("HTTP/1.0 200 OK\r\nContent-Type: text/html\r\n\r\n<title>posted</title>", false);
    CString address;
    address.Format("http://127.0.0.1:%d/search", server.port);
    CByteArray bytes;
    for (const char c : std::string("code=600519"))
        bytes.Add(static_cast<BYTE>(c));
    // The arguments of Navigate are address, flags, frame, data and headers. Flags and frame are
    // left out, the bytes travel as an array and each header line ends with CR LF.
    const COleVariant missing(LONG(DISP_E_PARAMNOTFOUND), VT_ERROR), posted(bytes), headers("X-Desk: 7\r\n");
    const VARIANT *const none = &missing, *const data = &posted, *const lines = &headers;
    viewer.Browser().InvokeHelper(
        kBrowserNavigate, DISPATCH_METHOD, VT_EMPTY, nullptr,
        reinterpret_cast<const BYTE*>(VTS_BSTR VTS_VARIANT VTS_VARIANT VTS_VARIANT VTS_VARIANT), LPCSTR(address), none,
        none, data, lines);
    WaitUntilShown();
    EXPECT_EQ(viewer.Title(), "posted");
    EXPECT_EQ(server.Request().find("POST /search"), 0u);
    EXPECT_NE(server.Request().find("X-Desk: 7\r\n"), std::string::npos);
    EXPECT_TRUE(server.Request().ends_with("code=600519")) << server.Request();
    // A refresh asks for the page again with GET, so the data is not sent a second time.
    viewer.Call(kBrowserRefresh);
    WaitUntilShown();
    EXPECT_EQ(server.Request().find("GET /search"), 0u);

    viewer.Browser().SetProperty(kBrowserOffline, VT_BOOL, TRUE);
    viewer.Call(kBrowserRefresh);
    WaitUntilShown();
    EXPECT_EQ(viewer.Title(), "无法显示网页");
}

TEST_F(BrowserTest, AnAnswerWithoutEndIsCutOff)
{
    // A limit of 1,048,576 bytes is soon reached. The title arrives with the first bytes, yet an
    // answer that is cut off must end as an error page and not as half a page.
    const auto before = std::exchange(outside::g_fetchLimits.bytes, size_t(1) << 20);
    const Server server("HTTP/1.0 200 OK\r\nContent-Type: text/html\r\n\r\n<title>endless</title>", true);
    CString address;
    address.Format("http://127.0.0.1:%d/", server.port);
    viewer.Go(address);
    WaitUntilShown();
    EXPECT_EQ(viewer.Title(), "无法显示网页");
    outside::g_fetchLimits.bytes = before;
}

TEST_F(BrowserTest, PicturesThatNeverComeHoldNothingUp)
{
    // The silent server accepts and never answers, so the thirty pictures stay under way for the
    // whole test.
    const Server silent("", false),
        quotes("HTTP/1.0 200 OK\r\nContent-Type: text/html\r\n\r\n<title>quotes</title>", false);
    std::string pictures;
    for (int i = 0; i < 30; ++i)
        pictures += "<img src='http://127.0.0.1:" + std::to_string(silent.port) + "/" + std::to_string(i) + "'>";
    Write("pictures.htm", pictures);
    Open("pictures.htm");
    Viewer other;
    other.CreateControl(CLSID_WebBrowser, "", WS_VISIBLE, CRect(0, 0, 400, 300), &host, 8);
    CString address;
    address.Format("http://127.0.0.1:%d/", quotes.port);
    // First another browser, then the one whose pictures hang: neither may have to wait for them.
    // The loop watches the title and not Busy, so it ends as soon as the new page is there.
    for (Viewer* const each : {&other, &viewer}) {
        each->Go(address);
        for (int i = 0; i < 1000 && each->Title() != "quotes"; ++i) {
            Pump();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        EXPECT_EQ(each->Title(), "quotes");
    }
    // The fixture ends only its own viewer.
    other.DestroyWindow();
}

}
