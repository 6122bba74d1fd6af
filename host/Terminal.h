// The example terminal's main frame: a list of pages at the left, the chosen page beside it.
#pragma once

#include "Page.h"
#include "Stage.h"
#include "desk/Exchange.h"

// The list of pages. The arrow keys and the pointer choose; Tab goes to the page, and F6 comes back. In a low window it
// scrolls.
class PageList : public CWnd
{
public:
    BOOL Create(CWnd* parent);
    void Choose(size_t item); // tells the parent with WM_COMMAND: the list's id, and the item as code
    size_t Chosen() const { return m_chosen; }
    CRect ItemRect(size_t item) const;
    void Turn(int steps); // of the wheel

    static constexpr UINT kId = 100;
    static constexpr int kWidth = 120;

private:
    static constexpr int kItemHeight = 25, kHeadingHeight = 23;
    int Top(size_t item) const; // of all that there is
    void ScrollTo(int top);
    void ShowChosen();
    static bool BeginsSection(size_t item);

    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnLButtonDown(UINT, CPoint);
    void OnKeyDown(UINT key, UINT, UINT);
    void OnSize(UINT, int, int) { ShowChosen(); }
    void OnSetFocus(CWnd*) { Invalidate(); }
    void OnKillFocus(CWnd*) { Invalidate(); }
    DECLARE_MESSAGE_MAP()

    size_t m_chosen = 0;
    int m_scrolled = 0;
    CFont m_font;
};

class Terminal : public CFrameWnd
{
public:
    BOOL Create(const Page& first);
    void Show(const Page&);
    CWnd* CurrentPage() const { return m_pages.at(m_list.Chosen()); }
    const PageList& List() const { return m_list; }
    void KeepFocusInSight(); // after each key

private:
    void RecalcLayout(BOOL notify = TRUE) override;
    BOOL PreTranslateMessage(MSG*) override;
    bool IsForPage(const MSG&) const;
    bool TurnWhatIsBelow(MSG& wheel);
    void OnPageChosen();
    void OnClose();
    void OnSetFocus(CWnd*);
    void OnActivate(UINT state, CWnd* other, BOOL minimized);
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this}; // open as long as the terminal is
    PageList m_list;
    Stage m_stage;
    std::vector<CWnd*> m_pages; // made when first shown
    size_t m_shown = 0;
    HWND m_focus = nullptr; // when another window was activated
    HWND m_seen = nullptr;  // had the focus when it was last brought into sight
};
