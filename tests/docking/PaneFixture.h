// A tree of panes with pages of their own colours and letters, whose host writes down what happens to them.
#pragma once

#include "HostPage.h"

#include "docking/looks/PaneStyles.h"

// Lets a test write a layout as a short string, act on it with the mouse or by calls, and read the
// outcome back as text. Build() turns the string into panes and tabs through Parse() and Update(),
// and Tree() answers in the same notation, so the two can be compared. The control reports to
// PaneHost, whose Note() logs a line and then hands it to `react`, where a test can step in while
// the control is still at work. Begin() may be called again to start over with new pages and a new
// control.
class PaneHost : public MultiPaneCtrlNotify
{
public:
    // Empties the log as it hands it over, so the next call answers only what came in between.
    std::string Take() { return std::exchange(m_log, {}); }
    // What the host does when it is told something: `told` is the line that is written down.
    std::function<void(const std::string& told)> react = [](const std::string&) {};

    void OnTabPreCreate(MultiPaneCtrl*, TabCtrl*, HWND, LPCTSTR text, int) override
    {
        // No tab is passed yet, so the text that comes with the call is written down.
        Note(std::string("tab comes ") + text);
    }
    void OnTabPostCreate(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab) override { Note("tab came", tabs, tab); }
    void OnTabPreDestroy(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab) override { Note("tab goes", tabs, tab); }
    void OnTabCloseButtonClicked(MultiPaneCtrl*, TabCtrl* tabs, const CRect*, CPoint) override
    {
        // The call names no tab, so the selected one is taken.
        Note("close", tabs, tabs->GetSel());
    }
    void OnTabMenuButtonClicked(MultiPaneCtrl*, TabCtrl* tabs, const CRect*, CPoint) override
    {
        Note("menu", tabs, tabs->GetSel());
    }
    void OnTabSelected(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab) override { Note("selected", tabs, tab); }
    void OnTabLButtonDown(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab, CPoint) override { Note("pressed", tabs, tab); }
    void OnTabRButtonDown(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab, CPoint) override
    {
        Note("right pressed", tabs, tab);
    }
    void OnTabStartDrag(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab, CPoint) override { Note("drag begins", tabs, tab); }
    void OnTabDrag(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab, CPoint, bool) override { Note("dragged", tabs, tab); }
    void OnTabFinishDrag(MultiPaneCtrl*, TabCtrl* tabs, _HTAB* tab, bool cancelled) override
    {
        Note(cancelled ? "drag cancelled" : "drag ends", tabs, tab);
    }
    void OnPanePostCreate(MultiPaneCtrl*, _HNODE*) override { Note("pane came"); }
    void OnPanePreDestroy(MultiPaneCtrl*, _HNODE*) override { Note("pane goes"); }

private:
    void Note(const std::string& line)
    {
        // A line the log already ends with is not added again: two "dragged a" in a row leave one.
        // `react` still hears both.
        if (!m_log.ends_with(line))
            m_log += (m_log.empty() ? "" : ", ") + line;
        react(line);
    }
    void Note(const std::string& what, TabCtrl* tabs, _HTAB* tab) { Note(what + " " + LPCSTR(tabs->GetTabText(tab))); }
    std::string m_log;
};

class PaneTest : public DesktopTest
{
protected:
    static constexpr int kWidth = 604, kHeight = 404; // two panes of 300 or 200 and a splitter

    PaneTest() { Begin(); }
    ~PaneTest() override
    {
        told.react = [](const std::string&) {};
    } // what it looks at went with the test
    void Begin()
    {
        // The old pages go while their old control still stands; it is replaced in the next line.
        pages.clear();
        panes = std::make_unique<MultiPaneCtrlComplex>();
        panes->InstallStyle(&panes->m_VS2008_bars_blue);
        panes->SetDefaultSystemImageList();
        panes->RemoveTabEnable(true);
        panes->DragTabEnable(true);
        panes->Create(&host, WS_CHILD | WS_VISIBLE, CRect(0, 0, kWidth, kHeight), 1);
        // Set after Create(), so the root pane that Create() makes is not reported.
        panes->SetNotifyManager(&told);
    }

    // The page of a letter; its control id is the letter.
    CWnd& Page(char letter)
    {
        // A page is made at its first use and is the same window from then on, so one that has
        // lost its pane can be put into another.
        auto& page = pages[letter];
        if (!page) {
            // The registered window class keeps using the brush, so the brushes must outlive the
            // pages and the test.
            static std::map<char, CBrush> colours;
            CBrush& colour = colours[letter];
            // 'a' is 97 and 97 % 8 is 1, which gives RGB(235, 200, 120). Letters eight apart, such
            // as 'a' and 'i', share a colour.
            if (!colour.m_hObject)
                colour.CreateSolidBrush(RGB(255 - letter % 8 * 20, 200, 100 + letter % 8 * 20));
            page = std::make_unique<HostPage>(told.react);
            page->Create(AfxRegisterWndClass(0, nullptr, colour), std::string(1, letter).c_str(), WS_CHILD | WS_BORDER,
                         CRect(), panes.get(), letter);
        }
        return *page;
    }
    void AddTabs(_HNODE* pane, const char* letters)
    {
        for (; *letters; ++letters)
            panes->AddTab(pane, Page(*letters), std::string(1, *letters).c_str(), -1);
    }

    // Builds what Tree() answers: "h(a[b] v(c d))" is two nodes side by side, the second of two one below the other.
    void Build(const char* tree, _HNODE* pane = nullptr)
    {
        Parse(tree, pane ? pane : panes->GetRoot());
        Update();
    }
    void Update()
    {
        panes->Update();
        Pump();
        // What the building caused is dropped, so the log a test reads starts with its own act.
        told.Take();
    }
    std::string Tree(_HNODE* node = nullptr) const // selected tabs in brackets unless they are alone
    {
        std::string tree;
        if (panes->IsLine(node)) {
            for (int i = 0; i < panes->GetCount(node); ++i)
                tree += (i ? " " : "") + Tree(panes->GetPane(node, i));
            return (panes->IsHorizontal(node) ? "h(" : "v(") + tree + ")";
        }
        const TabCtrl* tabs = panes->GetTabCtrl(node);
        for (int i = 0; i < tabs->GetCount(); ++i) {
            const std::string letter(tabs->GetTabText(tabs->GetTab(i)));
            tree += tabs->GetCount() > 1 && tabs->GetTab(i) == tabs->GetSel() ? "[" + letter + "]" : letter;
        }
        return tree.empty() ? "-" : tree;
    }
    std::string Visible() const
    {
        // The map is sorted, so the letters come in alphabetical order wherever the pages stand in
        // the tree.
        std::string letters;
        for (const auto& [letter, page] : pages)
            if (page->IsWindowVisible())
                letters += letter;
        return letters;
    }
    std::string Focused() const
    {
        CString text;
        CWnd::GetFocus()->GetWindowText(text);
        return LPCSTR(text);
    }

    _HNODE* PaneOf(char letter) const
    {
        // Stays null when no pane has the letter; tests use this to ask whether a page still has a
        // place.
        _HNODE* pane = nullptr;
        panes->GetTabWithWindowID(letter, &pane);
        return pane;
    }
    TabCtrl& TabsOf(char letter) const { return *panes->GetTabCtrl(PaneOf(letter)); }
    CPoint TabPoint(char letter) const // in the middle of its tab
    {
        CRect rect;
        TabCtrl& tabs = TabsOf(letter);
        tabs.GetTabRect(tabs.GetTabWithWindowID(letter), rect);
        tabs.ClientToScreen(&rect);
        return rect.CenterPoint();
    }
    // A part of the page's place: 0,0 is its upper left corner, 1,1 its lower right one.
    CPoint PagePoint(char letter, double x, double y) const
    {
        CRect rect = TabsOf(letter).GetWindowsArea();
        TabsOf(letter).ClientToScreen(&rect);
        // The right and bottom edges of a CRect lie just outside it, hence the - 1: in an area 300
        // wide, x = 1 gives left + 299.
        return {rect.left + static_cast<int>((rect.Width() - 1) * x),
                rect.top + static_cast<int>((rect.Height() - 1) * y)};
    }
    void DragTab(char letter, CPoint to)
    {
        Advance(1000);
        Drag({}, TabPoint(letter), to);
    }

    // Members are destroyed in reverse order: the pages, the control, then `told`. The control
    // reports to `told` as it goes, so `told` has to stay declared before it.
    PaneHost told;
    std::unique_ptr<MultiPaneCtrlComplex> panes;
    std::map<char, std::unique_ptr<CWnd>> pages;

private:
    // Reads one node into `pane` and returns the first character it did not use. For "h(a b)" the
    // inner call reads "a" and stops at the space, the loop adds a pane and reads "b", and the ")"
    // is stepped over. An 'h' counts as a line only with a "(" right after it, so it can be a page
    // too.
    const char* Parse(const char* at, _HNODE* pane)
    {
        if (at[0] && at[1] == '(') {
            // `pane` itself becomes the line, and the answer is its first child; the others are
            // added to `pane`.
            _HNODE* child = panes->ConvertToLine(pane, *at == 'h');
            for (at = Parse(at + 2, child); *at == ' ';)
                at = Parse(at + 1, panes->Add(pane));
            panes->SetEqualPaneSize(pane);
            return at + 1;
        }
        char selected = 0;
        for (; *at && *at != ' ' && *at != ')'; ++at) {
            if (*at == '[')
                selected = at[1];
            else if (isalpha(*at))
                AddTabs(pane, std::string(1, *at).c_str());
        }
        TabCtrl* tabs = panes->GetTabCtrl(pane);
        // Selected last, because the tab must exist first. Without brackets no letter is asked
        // for, and the first tab shows after the update: "ab" comes back as "[a]b".
        tabs->SetSel(tabs->GetTabWithWindowID(selected));
        return at;
    }
};
