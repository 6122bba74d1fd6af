// Hands what is dragged over a grid to the grid.
#pragma once

#include "ZAMCommon.h"

class CGridCtrl;

class AFX_EXT_CLASS CGridDropTarget : public COleDropTarget
{
public:
    BOOL Register(CGridCtrl*); // FALSE: no grid, or registered already
    void Revoke() override;

    DROPEFFECT OnDragEnter(CWnd*, COleDataObject*, DWORD keys, CPoint) override;
    DROPEFFECT OnDragOver(CWnd*, COleDataObject*, DWORD keys, CPoint) override;
    BOOL OnDrop(CWnd*, COleDataObject*, DROPEFFECT, CPoint) override;
    void OnDragLeave(CWnd*) override;
    DROPEFFECT OnDragScroll(CWnd*, DWORD keys, CPoint) override;

private:
    bool IsGrid(const CWnd*) const;

    CGridCtrl* m_grid = nullptr;
    BOOL m_registered = FALSE, m_registering = FALSE;
};
