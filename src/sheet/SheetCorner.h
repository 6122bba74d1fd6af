// Where an extended grid's headings meet. It shows the cell (-1, -1); dragging its right or lower edge sizes both
// headings. Section 4 in the grid's notices.
#pragma once

#include "sheet/SheetPart.h"

class AFX_EXT_CLASS CUGCnrBtn : public SheetPart
{
public:
    CUGCnrBtn();
    ~CUGCnrBtn() override;

    void Update(); // at once
    void Moved() {}

protected:
    Spot SpotAt(CPoint) const override { return {-1, -1, {}, true}; }
    void OnPaint();
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnMouseMove(UINT flags, CPoint);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnCaptureChanged(CWnd* next);
    DECLARE_MESSAGE_MAP()

private:
    enum class Edge { None, Right, Bottom };
    Edge EdgeAt(CPoint);
    void Size(CPoint);

    Edge m_edge = Edge::None; // under the pointer, or dragged
    bool m_isSizing = false;  // from the press until the button is let go
};
