// The web browser: shows pages from the disk and the web in a window of its host's. No scripts run.
//
// Every navigation is asked for first and begins when the host's message loop gets to it, so a host may call any member
// in any event, and end the window there.
#pragma once

#include "outside/browser/Document.h"
#include "outside/browser/Page.h"

#include "afxdisp.h"
#include "exdisp.h"
#include "kernel/HostedControl.h"
#include "win/user.h"

#include <set>

namespace outside {

class Browser : public IDispatch, public kernel::HostedControl, PageParts
{
public:
    static HRESULT Start(IDispatch**);

    HRESULT QueryInterface(REFIID, void** object) override;
    ULONG AddRef() override { return ++m_users; }
    ULONG Release() override;
    LPCSTR WindowClass() override;
    HWND Window() override { return m_window; }
    void ReportTo(IDispatch*) override;
    HRESULT Invoke(DISPID, REFIID, LCID, WORD how, DISPPARAMS*, VARIANT* result, EXCEPINFO*, UINT*) override;

private:
    Browser() = default;
    virtual ~Browser();
    class Keep // alive, whatever a host does in an event
    {
    public:
        explicit Keep(Browser* browser) : m_browser(browser) { browser->AddRef(); }
        ~Keep() { m_browser->Release(); }

    private:
        Browser* m_browser;
    };

    // --- members by number: BrowserMembers.cpp ---
    HRESULT Get(DISPID, VARIANT& result);
    HRESULT Put(DISPID, const VARIANT&);
    HRESULT Call(DISPID, const DISPPARAMS&, VARIANT* result);
    LONG& Edge(RECT&, DISPID) const;
    LONG StatusOf(LONG command) const;
    HRESULT Do(LONG command);

    // --- going from page to page: BrowserNavigation.cpp ---
    struct Visit // to a page
    {
        std::string address;
        POINT scrolled {};
        Sending sending {}; // once: who comes back posts nothing again
    };
    static constexpr size_t kNew = SIZE_MAX; // a place behind the page shown; what stood there is forgotten
    void Navigate(const std::string& address, Sending = {}); // with or without what a person leaves out
    void GoBy(int steps); // through the pages that were shown; beyond the ends nothing happens
    void Refresh();
    void Stop();
    void Ask(Visit, size_t place);
    void OnAsked();
    void OnFetched();
    void Show(FetchPtr);
    void ReadAnew(); // further parts have come
    void Read(const Fetch&);
    void GivePageUp();
    const Fetch* Part(const std::string& address) override;
    const PagePicture* Picture(const std::string& address) override;
    void StartParts();
    void StopParts(); // what has not come
    bool IsPicture(const std::string& part) const { return m_pictures.count(part); }
    void Follow(const Link&);
    void OpenOutside(const std::string& address);  // what has no place here
    bool Allows(const std::string& address) const; // a page from the web sees nothing of the disk
    FetchPtr Start(const std::string& address, UINT message, Sending = {});
    void Close(bool isChild);
    bool Raise(DISPID event, VARIANT* lastArgument, UINT count); // false: the window has gone meanwhile
    bool IsBusy() const { return m_isAsked || m_coming; }

    // --- the window: BrowserWindow.cpp ---
    static LRESULT CALLBACK Procedure(HWND, UINT, WPARAM, LPARAM);
    LRESULT OnMessage(UINT, WPARAM, LPARAM);
    void OnPaint();
    void OnScroll(int bar, int code);
    void OnKey(UINT key);
    void OnWheel(int delta);
    void OnPointer(UINT message, POINT, WPARAM keys);
    void OnPress(POINT, bool extends, bool isDouble);
    void OnDrag(POINT);
    void OnLetGo(POINT);
    void SelectAll();
    void Copy() const; // what is selected
    SIZE View() const;
    void LayOut();
    void ScrollTo(POINT);
    void Redraw(const Page::Changes&);
    POINT InDocument(POINT p) const { return {p.x + m_scrolled.x, p.y + m_scrolled.y}; }
    void EndWindow();

    std::atomic<ULONG> m_users = 1;
    HWND m_window = nullptr;
    IDispatch* m_listener = nullptr;
    std::map<DISPID, COleVariant> m_kept;            // what hosts set and only they care for
    std::map<std::string, COleVariant> m_properties; // the same, by names that hosts give

    std::vector<Visit> m_visits;
    size_t m_place = 0; // of the page shown
    Visit m_asked;      // where to go next
    size_t m_askedPlace = kNew;
    bool m_isAsked = false;
    FetchPtr m_coming, m_shown;

    std::unique_ptr<Page> m_page;
    DocumentState m_document; // the page's, as others ask for it
    std::map<std::string, FetchPtr> m_parts;
    std::vector<std::string> m_waiting; // parts that have not been started; the last one is next
    std::set<std::string> m_lacking;    // those that the page has been read without
    std::map<std::string, std::unique_ptr<PagePicture>> m_pictures;
    int64_t m_pictureCost = 0;
    DWORD m_readingTime = 0;
    POINT m_scrolled {};
    bool m_isLayingOut = false, m_isPointedAt = false;
    enum class Press {
        None,
        Click,
        Selecting
    } m_press = Press::None; // a click becomes more when the pointer moves away
    POINT m_pressed {};
    int m_wheel = 0;
};
}
