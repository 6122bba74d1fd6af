// Where an extended grid's headings meet. It shows the cell (-1, -1); dragging its right or lower edge sizes both
// headings. Section 4 in the grid's notices.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS CUGCnrBtn : public CWnd
{
public:
    CUGCnrBtn();
    ~CUGCnrBtn() override;
    INT_PTR OnToolHitTest(CPoint, TOOLINFO*) const override;

    void Update(); // at once
    void Moved() {}

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    void OnPaint();
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnMouseMove(UINT flags, CPoint);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnCaptureChanged(CWnd* next);
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    BOOL OnNeedTipText(UINT id, NMHDR*, LRESULT*);
    DECLARE_MESSAGE_MAP()

private:
    enum class Edge { None, Right, Bottom };
    Edge EdgeAt(CPoint);
    void Size(CPoint);

    Edge m_edge = Edge::None; // under the pointer, or dragged
    bool m_isSizing = false;  // from the press until the button is let go
};
