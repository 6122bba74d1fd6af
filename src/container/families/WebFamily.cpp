#include "container/families/WebFamily.h"

#include "controls/web/WebBrowser2.h"

BEGIN_MESSAGE_MAP(WebFamily, PieFamily)
    ON_MESSAGE(kWebClosing, OnWebWindowClosing)
    ON_MESSAGE(kWebNavigating, OnWebNavigate)
    ON_MESSAGE(kWebNewWindow, OnWebNewWindow2Explorer)
END_MESSAGE_MAP()

// A browser keeps its page and its settings for whoever gets it next.
WebFamily::WebFamily()
{
    Kind& web = Of(WT_Web);
    web.add = &IZAMContainer::Web_AddWnd;
    web.flush = [](int) {};
}

bool WebFamily::Web_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto browser = std::make_unique<CWebBrowser2>();
        if (!browser->Create("", "", WS_CHILD | WS_VISIBLE, rect, this, control, nullptr))
            return std::unique_ptr<CWebBrowser2>();
        browser->RegisterWebEventNotify(m_hWnd, kWebClosing, kWebNavigating, kWebNewWindow);
        return browser;
    };
    return Add<CWebBrowser2>(WT_Web, x, y, width, height, id, make);
}

template <class Call> bool WebFamily::WithBrowser(int id, Call call) const
{
    return With<CWebBrowser2>(id, WT_Web, [&](CWebBrowser2& browser) {
        try {
            return call(browser);
        } catch (CException* refused) {
            refused->Delete();
            return false;
        }
    });
}

bool WebFamily::Web_Navigate(int id, const std::string& url)
{
    return WithBrowser(id, [&](CWebBrowser2& browser) { return browser.Navigate(url.c_str()), true; });
}

bool WebFamily::Web_EnablePopNoIEWindow(int id, bool enable)
{
    return WithBrowser(id, [&](CWebBrowser2& browser) { return browser.EnablePopNoIEWindow(enable), true; });
}

bool WebFamily::Web_GetSilent(int id)
{
    return WithBrowser(id, [](CWebBrowser2& browser) { return browser.GetSilent() != FALSE; });
}

bool WebFamily::Web_SetSilent(int id, bool silent)
{
    return WithBrowser(id, [&](CWebBrowser2& browser) { return browser.SetSilent(silent), true; });
}

// --- what browsers tell ---

int WebFamily::BrowserIn(WPARAM wParam, LPARAM lParam) const
{
    for (const LPARAM value : {lParam, LPARAM(wParam)})
        if (const int id = GetWndIDByHwnd(value); Window<CWebBrowser2>(id, WT_Web))
            return id;
    return -1;
}

LRESULT WebFamily::OnWebWindowClosing(WPARAM wParam, LPARAM lParam)
{
    const int id = BrowserIn(wParam, lParam);
    const bool isInLast = id != -1 && GetWndIDByHwnd(lParam) == id;
    return TellPostedOf(id, &CContainerListener::OnWebWindowClosing, isInLast ? wParam != 0 : lParam != 0);
}

LRESULT WebFamily::OnWebNavigate(WPARAM address, LPARAM window)
{
    const int id = BrowserIn(0, window);
    return id == -1
               ? -1
               : TellOf(id, &CContainerListener::OnWebNavigate, std::string(reinterpret_cast<const char*>(address)));
}

LRESULT WebFamily::OnWebNewWindow2Explorer(WPARAM wParam, LPARAM lParam)
{
    return TellPostedOf(BrowserIn(wParam, lParam), &CContainerListener::OnWebNewWindow2Explorer);
}
