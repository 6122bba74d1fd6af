// The thin bar over the cells that shows where an edge or a column is dragged to. A window of its own: what is painted
// beneath it stays right.
#pragma once

#include "ZAMCommon.h"

class SheetTracker : public CWnd
{
public:
    void ShowAt(CWnd& cells, const CRect&);
    void Hide() { DestroyWindow(); }

private:
    void OnPaint();
    DECLARE_MESSAGE_MAP()
};
