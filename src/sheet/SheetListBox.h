// The list that drops below a cell of an extended grid. What is chosen becomes the cell's text; the cell's type hears
// of it first (102 with the entry's index, 101 with its text, which it may change or refuse) and afterwards (103).
// Return on the one that the cell has already only closes the list.
#pragma once

#include "ZAMCommon.h"

class CUGCellType;
class CUGCtrl;

class AFX_EXT_CLASS CUGLstBox : public CListBox
{
public:
    CUGLstBox();
    ~CUGLstBox() override;

    // The cell's type fills these in before it shows the list.
    CUGCtrl* m_ctrl = nullptr;
    int* m_col = nullptr; // the type's own record of the cell: -1 once an entry was taken, -2 without a choice
    long* m_row = nullptr;
    CUGCellType* m_cellType = nullptr;
    long m_cellTypeId = 0;
    int m_active = 0; // while it has the focus

    int m_closedByPress = -1; // the press, as the cell area counts, during which it lost the focus

protected:
    void OnSetFocus(CWnd* old);
    void OnKillFocus(CWnd* next);
    int OnMouseActivate(CWnd* desktop, UINT hitTest, UINT message);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnKeyDown(UINT key, UINT repeats, UINT flags);
    UINT OnGetDlgCode();
    DECLARE_MESSAGE_MAP()

private:
    bool IsInside(CPoint);
    bool IsNewChoice();
    void Select();

    int m_selected = 0;       // an entry was taken
    bool m_isPressed = false; // on an entry; the press that opened the list is none
};
