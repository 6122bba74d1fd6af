// The example terminal's main frame: a list of pages at the left, the chosen page beside it.
#pragma once

#include "Page.h"

// The list of pages. The arrow keys and the pointer choose.
class PageList : public CWnd
{
public:
    BOOL Create(CWnd* parent);
    void Choose(size_t item); // tells the parent with WM_COMMAND: the list's id, and the item as code
    size_t Chosen() const { return m_chosen; }

    static constexpr UINT kId = 100;
    static constexpr int kWidth = 120, kItemHeight = 28;

private:
    CRect ItemRect(size_t item) const { return {0, int(item) * kItemHeight, kWidth, int(item + 1) * kItemHeight}; }

    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnLButtonDown(UINT, CPoint);
    void OnKeyDown(UINT key, UINT, UINT);
    DECLARE_MESSAGE_MAP()

    size_t m_chosen = 0;
    CFont m_font;
};

class Terminal : public CFrameWnd
{
public:
    BOOL Create(const Page& first);
    void Show(const Page&);
    CWnd* CurrentPage() const { return m_pages.at(m_list.Chosen()); }

private:
    void RecalcLayout(BOOL notify = TRUE) override;
    BOOL PreTranslateMessage(MSG*) override;
    void OnPageChosen();
    void OnSetFocus(CWnd*);
    DECLARE_MESSAGE_MAP()

    PageList m_list;
    std::vector<CWnd*> m_pages; // made when first shown
    size_t m_shown = 0;
};
