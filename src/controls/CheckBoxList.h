// A scrolling list of texts with a check box each; one or several may be checked. A title row above them can
// hold a box that checks all, and a cross that hides the list. The arrow keys move through the list and the space bar
// checks; where only one can be checked, it goes with the arrows.
#pragma once

#include "scrolling/ScrollWnd.h"

struct CheckBoxItem
{
    BYTE m_bChecked = 0;
    CString m_strText;
    long m_lData = 0; // the owner's
};

class AFX_EXT_CLASS CZAMCheckBoxList : public CScrollWnd
{
public:
    CZAMCheckBoxList();
    ~CZAMCheckBoxList() override;

    void SetSingleMode(bool single); // before Create, which fails without it
    BOOL Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);
    void SetMessageHandle(HWND, UINT message); // sent for a click on an item: its index, and this list's address

    // --- items; an index beyond the list is refused ---
    bool AddItem(CString text);
    void ChangeItem(int index, CString text);
    bool DeleteItem(int index);
    void CleanItem();
    int GetItemCount() const { return static_cast<int>(m_items.size()); }
    CString GetItemText(int index) const;
    bool SelectItem(int index, bool check); // also moves the highlight; sends nothing
    bool IsItemSelect(int index) const;
    long GetData(int index) const;
    void SetDate(int index, long data);
    void DeleteItemData(int index);
    void CleanItemData();

    // --- looks ---
    int GetCheckBoxListWidth() const { return 240; } // what the owner should give it
    void SetBKClr(COLORREF);                         // texts turn white on a dark one
    void SetClickBkClr(COLORREF);
    void SetBoardClr(COLORREF outer, COLORREF inner);
    void SetShowTitle(bool show);
    void SetTitle(CString title, bool buttonsLeft, COLORREF first, COLORREF second);

protected:
    void OnDraw(CDC*) override;
    void OnInitialUpdate() override;

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint p) { OnLButtonDown(keys, p); } // quick clicks count one by one
    UINT OnGetDlgCode() { return DLGC_WANTARROWS; }
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnSetFocus(CWnd*) { Invalidate(FALSE); }
    void OnKillFocus(CWnd*) { Invalidate(FALSE); }
    void OnNcPaint();
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kRow = 18, kImage = 15; // heights of a row, the title too, and of its pictures
    CheckBoxItem* Item(int index) const
    {
        return index >= 0 && index < GetItemCount() ? m_items[index].get() : nullptr;
    }
    int TitleHeight() const { return m_showTitle ? kRow : 0; }
    int ItemAt(int y) const; // in the document; -1: none
    int Current() const;     // -1: none
    int ItemAfter(UINT key) const;
    void Press(int item); // -1: beside them
    void BringIntoSight(int item);
    void UpdateScrollSizes();
    void CheckAll(bool check);
    void DrawTitle(CDC*, int width);
    void DrawItem(CDC*, int index, int width, CBrush* highlight);

    HWND m_notifyWindow = nullptr;
    UINT m_notifyMessage = 0;
    bool m_single = false, m_modeChosen = false;
    CImageList m_images; // checked box, empty box, close cross
    std::vector<std::unique_ptr<CheckBoxItem>> m_items;
    CheckBoxItem* m_current = nullptr; // the highlighted one
    COLORREF m_textColour = 0, m_highlight = 0xFFF0E1, m_backColour = 0xFFFFFF;
    COLORREF m_border[2] = {0xDCDCDC, 0xFAFAFA}; // at the outer and the inner edge
    COLORREF m_titleColours[2] = {0xFFCDA5, 0xFFFFFF};
    bool m_showTitle = false, m_titleButtonsLeft = true, m_allChecked = false;
    CString m_title;
    CRect m_closeRect {0, 0, 0, 0}, m_checkAllRect {0, 0, 0, 0}; // in the document, where they were last painted
};
