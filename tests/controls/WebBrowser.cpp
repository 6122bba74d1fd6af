// The browser's window as a host uses it without a container.
#include "testing/Testing.h"

#include "controls/web/WebBrowser2.h"
#include "controls/web/WebCommands.h"

namespace {

struct Listener : CWnd
{
    std::string told;
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        if (message == WM_USER + 2)
            told = reinterpret_cast<const char*>(wParam);
        return CWnd::WindowProc(message, wParam, lParam);
    }
};

class WebBrowserTest : public DesktopTest
{
protected:
    CWebBrowser2 browser;
    Listener listener;

    WebBrowserTest()
    {
        listener.Create(nullptr, "", WS_CHILD, CRect(0, 0, 10, 10), &host, 3);
        browser.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 300, 200), &host, 4);
        browser.SetOffline(TRUE); // pages from the web end at once, but they have been gone to
    }
    // The start from about:blank makes a navigation that is held back visible, as the location
    // then stays there. told is emptied again after the pump, since the blank page itself may be
    // told once notices for other pages are on.
    std::string GoTo(const std::string& address)
    {
        listener.told.clear();
        browser.Navigate("about:blank");
        Pump();
        listener.told.clear();
        browser.Navigate(address.c_str());
        Pump();
        return std::string(browser.GetLocationURL());
    }
};

TEST_F(WebBrowserTest, CommandsGoToTheHostAndOtherAddressesToTheirPages)
{
    // loud must reach the host in the spelling of command, so capitals in an address may not hide
    // a command.
    const std::string command = std::string(kWebCommandAddress) + "buy", loud = "HTTP://COMMAND.ZAMCTRL.INVALID/BUY",
                      page = "http://example.invalid/a";
    EXPECT_EQ(GoTo(command), "about:blank") << "held back though nobody listens";
    browser.RegisterWebEventNotify(listener, WM_USER + 1, WM_USER + 2, WM_USER + 3);
    EXPECT_EQ(GoTo(loud), "about:blank");
    EXPECT_EQ(listener.told, command);
    EXPECT_EQ(GoTo(page), page);
    EXPECT_EQ(listener.told, "");

    // From here on the notice only informs: a page is told and still loads, and a command is told
    // and then gone to like a page.
    browser.EnableAllBeforeNavigateNotify(true);
    EXPECT_EQ(GoTo(page), page);
    EXPECT_EQ(listener.told, page);
    EXPECT_EQ(GoTo(command), command) << "told of all, the host holds none back";
    EXPECT_EQ(listener.told, command);
}

TEST_F(WebBrowserTest, WhatAHostSetsIsAnswered)
{
    browser.SetStatusText("行情");
    EXPECT_STREQ(browser.GetStatusText(), "行情");
    browser.SetWidth(250);
    EXPECT_EQ(browser.GetWidth(), 250);
    browser.PutProperty("desk", COleVariant("七"));
    VARIANT desk = browser.GetProperty_("desk");
    EXPECT_STREQ(CString(desk.bstrVal), "七");
    // The caller owns the string inside the returned VARIANT and has to free it.
    VariantClear(&desk);
    EXPECT_EQ(browser.GetProperty_("other").vt, VT_EMPTY);
    LONG width = 100, height = 50;
    // Without a frame the window is as large as its client area, so both sizes come back as they
    // went in.
    browser.ClientToWindow(&width, &height);
    EXPECT_EQ(CSize(width, height), CSize(100, 50)) << "it has no frame";
    EXPECT_EQ(browser.QueryStatusWB(OLECMDID_COPY) & OLECMDF_ENABLED, 0);
}

}
