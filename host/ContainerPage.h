// A page that is one container of the library and fills its room.
#pragma once

#include "container/Container.h"
#include "container/QuietListener.h"

class ContainerPage : public CWnd, protected QuietListener
{
public:
    BOOL Open(CWnd* parent) { return CWnd::Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(), parent, 1); }

protected:
    virtual void Build() = 0; // puts the controls in, each at its place
    virtual int First() = 0;  // the control that the keys go to when the page is chosen

    void OnSize(UINT, int, int) override; // the page's own, and what the container tells of itself

    IZAMContainer* m_page = nullptr;

private:
    int OnCreate(LPCREATESTRUCT);
    void OnSetFocus(CWnd*) { m_page->SetFocusWnd(First()); }
    void OnDestroy();
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()
};
