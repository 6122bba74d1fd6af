// A tab control with pages, whose host writes down all that it is told. A character of its font is 6 pixels wide.
#pragma once

#include "HostPage.h"

#include "docking/TabCtrl.h"
#include "docking/looks/TabStyleBase.h"

// Turns the notices of a tab control into one line of text, such as "pressed b, selected b", which
// a test compares with what it expects. The control calls the host's On... methods; these pass
// through Note, which logs the line and then runs `react`, where a test may change or even delete
// the control. The fixture creates the control inside a host window, gives it pages, and reads
// order, places and visible pages back as plain values. Tests call Update after changes that need
// a new layout; it empties the log as well.
class TabHost : public TabCtrlNotify
{
public:
    // The log is emptied too, so the next call returns just what was told in between.
    std::string Take() { return std::exchange(m_log, {}); }
    // What the host does when it is told something: `told` is the line that is written down.
    std::function<void(const std::string& told)> react = [](const std::string&) {};

    // There is no handle yet, so the text comes from the argument.
    void OnTabPreCreate(TabCtrl*, HWND, const char* text, int) override { Note(std::string("comes ") + text); }
    void OnTabPostCreate(TabCtrl* control, _HTAB* tab) override { Note("came", control, tab); }
    void OnTabPreDestroy(TabCtrl* control, _HTAB* tab) override { Note("goes", control, tab); }
    void OnCloseButtonClicked(TabCtrl*, const CRect*, CPoint) override { Note("close"); }
    void OnMenuButtonClicked(TabCtrl*, const CRect*, CPoint) override { Note("menu"); }
    void OnTabSelected(TabCtrl* control, _HTAB* tab) override { Note("selected", control, tab); }
    void OnLButtonDown(TabCtrl* control, _HTAB* tab, CPoint) override { Note("pressed", control, tab); }
    void OnLButtonDblClk(TabCtrl* control, _HTAB* tab, CPoint) override { Note("double-clicked", control, tab); }
    void OnRButtonDown(TabCtrl* control, _HTAB* tab, CPoint) override { Note("right pressed", control, tab); }
    void OnRButtonUp(TabCtrl* control, _HTAB* tab, CPoint) override { Note("right released", control, tab); }
    void OnStartDrag(TabCtrl* control, _HTAB* tab, CPoint) override { Note("drag begins", control, tab); }
    void OnDrag(TabCtrl* control, _HTAB* tab, CPoint, bool outside) override
    {
        Note(outside ? "dragged outside" : "dragged", control, tab);
    }
    void OnFinishDrag(TabCtrl* control, _HTAB* tab, bool cancelled) override
    {
        Note(cancelled ? "drag cancelled" : "drag ends", control, tab);
    }

private:
    void Note(const std::string& line)
    {
        if (!m_log.ends_with(line)) // moves of the pointer come in any number
            m_log += (m_log.empty() ? "" : ", ") + line;
        // This runs for a repeated line too, although that is logged once. It has to be the last
        // step, because it may delete the tab or the control; the tab's text was read before.
        react(line);
    }
    void Note(const std::string& what, TabCtrl* control, _HTAB* tab)
    {
        // A press beside the tabs comes with a null tab and gives, for example, "right pressed
        // nothing".
        Note(what + " " + (tab ? LPCSTR(control->GetTabText(tab)) : "nothing"));
    }
    std::string m_log;
};

class TabTest : public DesktopTest
{
protected:
    TabTest()
    {
        tabs->InstallStyle(&look);
        tabs->SetDefaultSystemImageList();
        tabs->SetNotifyManager(&told);
        tabs->Create(&host, WS_CHILD | WS_VISIBLE, CRect(0, 0, 300, 200), 1);
    }

    ~TabTest() override
    {
        told.react = [](const std::string&) {};
    } // what it looks at went with the test

    // Pages with the control ids 101, 102 ...
    void Add(std::initializer_list<const char*> texts)
    {
        for (const char* text : texts) {
            static const LPCSTR white = AfxRegisterWndClass(0, nullptr, (HBRUSH)GetStockObject(WHITE_BRUSH));
            // The page reports to `react` as well, so a test can act on lines such as "page hears
            // WM_SHOWWINDOW", which do not enter the log.
            pages.push_back(std::make_unique<HostPage>(told.react));
            pages.back()->Create(white, text, WS_CHILD, CRect(), tabs.get(), 100 + pages.size());
            tabs->Add(*pages.back(), text, -1);
        }
        Update();
    }
    // What was logged so far is dropped, so set-up leaves no lines behind. A test that still needs
    // them calls tabs->Update(true) itself.
    void Update()
    {
        tabs->Update(true);
        Pump();
        told.Take();
    }
    // Of several tabs with the same text the first is found; null means that there is none.
    _HTAB* Tab(const std::string& text) const
    {
        for (int i = 0; i < tabs->GetCount(); ++i)
            if (tabs->GetTabText(tabs->GetTab(i)) == text.c_str())
                return tabs->GetTab(i);
        return nullptr;
    }
    std::string Order() const // the selected one stands in brackets
    {
        std::string order;
        for (int i = 0; i < tabs->GetCount(); ++i) {
            const std::string text(tabs->GetTabText(tabs->GetTab(i)));
            order += (i ? " " : "") + (tabs->GetTab(i) == tabs->GetSel() ? "[" + text + "]" : text);
        }
        return order;
    }
    CRect RectOf(const std::string& text) const
    {
        CRect rect;
        tabs->GetTabRect(Tab(text), rect);
        return rect;
    }
    // For three tabs there are four numbers: {4, 26, 86, 167} means widths of 22, 60 and 81.
    std::vector<int> Edges() const // left edges of all tabs, and the right edge of the last
    {
        std::vector<int> edges;
        CRect rect;
        for (int i = 0; i < tabs->GetCount(); ++i) {
            tabs->GetTabRect(tabs->GetTab(i), rect);
            edges.push_back(rect.left);
        }
        edges.push_back(rect.right);
        return edges;
    }
    CPoint Middle(const std::string& text) const { return RectOf(text).CenterPoint(); }
    void ClickTab(const std::string& text) { Click(*tabs, Middle(text).x, Middle(text).y); }
    // Texts are joined in the order in which the pages were added, whatever the order of the tabs.
    std::string Visible() const // the pages that a person sees
    {
        std::string visible;
        for (const auto& page : pages) {
            CString text;
            page->GetWindowText(text);
            if (page->IsWindowVisible())
                visible += text;
        }
        return visible;
    }

    // Members end in reverse order: the control goes first, while the pages, the host and the look
    // that it was given still exist.
    TabCtrlStyle_base look;
    TabHost told;
    std::vector<std::unique_ptr<CWnd>> pages;
    std::unique_ptr<TabCtrl> tabs = std::make_unique<TabCtrl>();
};
