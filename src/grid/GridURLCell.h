// A cell whose links open with a click. It is never edited.
#pragma once

#include "grid/GridCell.h"

class AFX_EXT_CLASS CGridURLCell : public CGridCell
{
    DECLARE_DYNCREATE(CGridURLCell)
public:
    CGridURLCell();
    void operator=(const CGridURLCell&);
    using CGridCell::operator=;

    void SetAutoLaunchUrl(BOOL launch) { m_launch = launch; }
    BOOL GetAutoLaunchUrl() { return m_launch; }
    static HCURSOR GetHandCursor(); // null when there is none

    BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE) override;
    BOOL Edit(int, int, CRect, CPoint, UINT, UINT) override { return FALSE; }
    virtual LPCTSTR GetTipText() { return nullptr; }

protected:
    void OnClick(CPoint) override;
    BOOL OnSetCursor() override;
    void OnScrolled(CSize by) override { m_rect.OffsetRect(by); }
    BOOL HasUrl(CString text);
    BOOL OverURL(CPoint& point, CString& url); // the link under a point of the cell

    COLORREF m_linkColour;
    BOOL m_launch = TRUE;
    CRect m_rect; // where it was last drawn
};
