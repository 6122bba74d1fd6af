// A pager: how many pages there are, the first and the previous one, numbers around the current page, the next and the
// last one, and a field for any other. Each choice of the person posts XPAGE_ITEMCLICKED to the parent: the current
// page, and the pager's window.
#pragma once

#include "windows/WindowHelpers.h"

#include <optional>

class AFX_EXT_CLASS CXPagingCtrl : public CWnd
{
public:
    CXPagingCtrl();
    ~CXPagingCtrl() override = default;
    BOOL Create(CWnd* parent, const RECT&, DWORD style, UINT id);

    void SetTotalPageNum(int total); // a current page beyond it becomes the last one; 0: they are still loading
    void SetMaxPageCount(int count); // numbers shown at a time
    BOOL SetCurrentPageNo(int page); // FALSE: there is no such page
    int GetCurrentPageNo() const { return static_cast<int>(m_current); }
    CSize GetReqSize() const { return m_required; } // what all items need
    void RedrawXPageCtrl(bool erase);               // after a resize
    void ClearPageInputInfo();                      // empties the field
    void RestoreInitialState();                     // all but fonts and required size

    void SetTextFont(int pointSize, const std::string& face); // in tenths of a point
    void SetBkColor(COLORREF colour) { m_backColour = colour, Repaint(*this); }
    void SetTotalPageTextColor(COLORREF colour) { m_totalColour = colour, Repaint(*this); }
    void SetItemBorderColor(COLORREF normal, COLORREF current, COLORREF hot)
    {
        SetColours(&Look::border, {normal, current, hot});
    }
    void SetItemBkColor(COLORREF normal, COLORREF current, COLORREF hot)
    {
        SetColours(&Look::back, {normal, current, hot});
    }
    void SetItemTextColor(COLORREF normal, COLORREF current, COLORREF hot)
    {
        SetColours(&Look::text, {normal, current, hot});
    }

    BOOL PreTranslateMessage(MSG*) override;

protected:
    enum ItemType { TotalPages, FirstPage, PreviousPage, PageNumber, NextPage, LastPage, GoTo };
    enum ItemState { Normal, Current, Hot, StateCount };
    struct tagPageItem
    {
        ItemType type;
        int code; // the page, or a number below 0 of its own
        CRect rect;
    };
    CSize ReCalculate();
    void DrawPageItem(CDC*, const tagPageItem&);
    CString GetPageItemText(const tagPageItem&) const;
    UINT GetFirstPageItemNo() const;

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnSize(UINT type, int width, int height);
    void OnMouseMove(UINT keys, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); }
    void OnLButtonUp(UINT keys, CPoint);
    void OnSetFocus(CWnd*);
    DECLARE_MESSAGE_MAP()

private:
    struct Look
    {
        COLORREF back, border, text;
    };
    static bool IsBold(ItemType type) { return type == TotalPages || type == GoTo; }
    CFont* FontOf(ItemType type) { return IsBold(type) ? &m_boldFont : &m_font; }
    ItemState StateOf(const tagPageItem&) const;
    const tagPageItem* ItemAt(CPoint) const;
    void MakeFonts(int pointSize, LPCSTR face);
    void LayOut();
    void SetColours(COLORREF Look::*part, const std::array<COLORREF, StateCount>&);
    void SetHot(int code);
    bool GoToTypedPage(); // false: there is none, and the person was told
    void Report();

    UINT m_total = 0, m_current = 0, m_mostNumbers = 0;
    int m_hotCode = 0;                    // 0: none
    std::optional<tagPageItem> m_pressed; // until the pointer leaves
    DWORD m_pressTime = 0;
    std::vector<tagPageItem> m_items;
    CSize m_required {0, 0};
    CRect m_editRect {0, 0, 0, 0};
    COLORREF m_backColour = 0, m_totalColour = 0;
    Look m_looks[StateCount] {};
    CFont m_font, m_boldFont;
    CEdit m_edit;
    CToolTipCtrl m_toolTip;
};
