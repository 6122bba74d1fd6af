// A page that is one container of the library and fills its room.
#pragma once

#include "Page.h"

#include "container/Container.h"
#include "container/QuietListener.h"

// What the light pages of containers are made of: texts, white cards with a title, and grids.
int AddText(IZAMContainer&, const std::string& text, const CRect& place, COLORREF colour = kBlue, bool bold = false,
            int align = 0);
void AddCard(IZAMContainer&, const CRect& place, const char* title);
void AddGrid(IZAMContainer&, int& id, const CRect& place, int heads, int rows, int columns);
constexpr int kRowHeight = 22;
constexpr int kCardTitle = 28;

class ContainerPage : public PageWindow, protected QuietListener
{
protected:
    virtual void Build() = 0; // puts the controls in, each at its place
    virtual int First() = 0;  // the control that the keys go to when the page is chosen

    CZAMContainer& Container() { return dynamic_cast<CZAMContainer&>(*m_page); }
    void Say(int& text, const std::string& news, const CRect& place, bool bold = false, int align = 0); // in its place

    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT, int, int) override; // the page's own, and what the container tells of itself
    void OnDestroy();
    DECLARE_MESSAGE_MAP()

    IZAMContainer* m_page = nullptr;

private:
    void OnSetFocus(CWnd*) { m_page->SetFocusWnd(First()); }
};
