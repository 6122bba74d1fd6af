// A strip of page numbers around the current one. A click on a number makes it the current page, and posts
// UM_PAGECTRLMSG to the parent: the page, and the strip's window.
#pragma once

#include "windows/WindowHelpers.h"

class CPagingCtrl : public CStatic
{
public:
    CPagingCtrl();

    void SetTotalPageNum(int total) { Change(m_total, total); }
    void SetCurPageNo(int page) { Change(m_current, page); } // also one beyond the total, which is not shown then
    int GetCurPageNo() const { return m_current; }
    void SetMaxPagenumber(int count) { Change(m_slotCount, std::clamp<int>(count, 1, kMostSlots)); } // shown at a time

    void SetBkColor(COLORREF colour) { Change(m_backColour, colour); }
    void SetTextColor(COLORREF colour) { Change(m_textColour, colour); }
    void SetHotTextColor(COLORREF colour) { Change(m_currentColour, colour); } // of the current page
    void EnableBoldHotText(BOOL bold) { Change(m_boldCurrent, bold); }
    void EnableShowHandCursor(BOOL show) { m_showHand = show; }
    void ResetState(); // as new

protected:
    void PreSubclassWindow() override;
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnMouseMove(UINT keys, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); } // a quick second press
    BOOL OnSetCursor(CWnd*, UINT hit, UINT message);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kMostSlots = 7, kNone = -1;
    template <class T> void Change(T& setting, T value)
    {
        setting = value;
        Repaint(*this);
    }
    int SlotWidth() const; // 0: too narrow to hold any
    CRect SlotRect(int slot) const;
    int SlotAt(int x) const;
    void SetHot(int slot);
    int FirstPage() const;
    void FillSlots();
    void DrawSlot(CDC*, int slot);

    int m_current = 0, m_total = 0;
    int m_hot = kNone;       // the slot under the pointer
    int m_pages[kMostSlots]; // in the slots as they were painted last
    int m_slotCount = kMostSlots;
    bool m_mouseInside = false;
    COLORREF m_backColour = 0, m_textColour = 0, m_currentColour = 0;
    BOOL m_boldCurrent = FALSE, m_showHand = FALSE;
    CFont m_font;
};
