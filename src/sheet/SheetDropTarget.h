// What is dragged over an extended grid's cells: the grid's notices say whether it may fall there, and its text is
// pasted.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;

class AFX_EXT_CLASS CUGDropTarget : public COleDropTarget
{
public:
    CUGDropTarget();
    ~CUGDropTarget() override;
    DROPEFFECT OnDragEnter(CWnd*, COleDataObject*, DWORD keys, CPoint) override;
    DROPEFFECT OnDragOver(CWnd*, COleDataObject*, DWORD keys, CPoint) override;
    DROPEFFECT OnDropEx(CWnd*, COleDataObject*, DROPEFFECT, DROPEFFECT list, CPoint) override;
    DROPEFFECT OnDragScroll(CWnd*, DWORD keys, CPoint) override;

    CUGCtrl* m_ctrl = nullptr; // the grid's to set
};
