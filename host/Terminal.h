// The example terminal's main frame: a list of pages at the left, the chosen page beside it.
#pragma once

#include "Page.h"
#include "Stage.h"
#include "desk/Exchange.h"

// The list of pages, below headings. The keys go on to a page that was clicked; Tab leads there, too, and F6 back.
class PageList : public CListBox
{
public:
    BOOL Create(CWnd* parent); // which hears LBN_SELCHANGE
    void Choose(size_t item);
    size_t Chosen() const { return GetCurSel(); }
    CRect ItemRect(size_t item) const;

    static constexpr UINT kId = 100;
    static constexpr int kWidth = 120;

private:
    void MeasureItem(LPMEASUREITEMSTRUCT) override;
    void DrawItem(LPDRAWITEMSTRUCT) override;
    HBRUSH CtlColor(CDC*, UINT) { return m_ground; }
    void OnLButtonUp(UINT flags, CPoint);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    DECLARE_MESSAGE_MAP()

    CFont m_font;
    CBrush m_ground {RGB(40, 44, 52)};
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
