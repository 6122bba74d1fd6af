// The window through which a host builds its pages: it holds the library's controls by integer id, feeds them, keeps
// those that are let go for the next page, and tells the host's listener what happens in them.
//
//     CZAMContainer page;
//     page.Create(frame, CRect(), WS_CHILD | WS_VISIBLE, AFX_IDW_PANE_FIRST); // by this number it fills a CFrameWnd
//     page.RegisterContainerListener(this);                                   // see QuietListener.h
//     page.Grid_AddWnd(12, 12, 600, 300, list, "");                           // all that it can do: IZAMContainer.h
//
// In a dialog give it WS_TABSTOP as well: Tab then goes through its windows, and on to the dialog's next control.
//
// ContainerCore has what all windows share, and tells how a kind of window is added; families/ has the kinds.
#pragma once

#include "container/families/ExportFamily.h"

class AFX_EXT_CLASS CZAMContainer : public ExportFamily
{
public:
    explicit CZAMContainer(int poolSize = 4); // free windows of each basic kind made with the window
    ~CZAMContainer() override;
    virtual BOOL Create(CWnd* parent, const RECT& rect, DWORD style, UINT id);
};

extern "C" {
AFX_EXT_CLASS IZAMContainer* CreateZAMContainerInstance(CWnd* parent, const RECT* rect, int poolSize); // null: failed
AFX_EXT_CLASS void DeleteZAMContainerInstance(IZAMContainer*);
}
