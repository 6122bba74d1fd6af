// The usual editor of an extended grid's cells. It grows over the cells beside and below while the text does.
#pragma once

#include "sheet/SheetEditBase.h"

class AFX_EXT_CLASS CUGEdit : public CUGEditBase
{
public:
    CUGEdit();
    ~CUGEdit() override;
    BOOL PreTranslateMessage(MSG*) override;
    int SetAutoSize(int on); // answers what it was

protected:
    void CalcEditRect();
    bool CanGrow() const override;

    void OnSetFocus(CWnd* old);
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnUpdate();
    DECLARE_MESSAGE_MAP()

    int m_autoSize = 1;
    int m_currentAutoSize = 1; // 0 in a cell whose type does not let text run on

private:
    CRect Place(); // in the window of the edited cell, as all points here
    void GrowTo(int right, int bottom);
    int NeededWidth();
    int NeededHeight();
    CPoint CellEnd(int x, int y);
};
