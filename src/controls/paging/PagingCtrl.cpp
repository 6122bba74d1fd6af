/*
 * Shows page numbers in a row of equally wide slots and turns a press on one into the new current
 * page. Painting decides which page stands in which slot: OnPaint fills m_pages and draws from it,
 * and OnLButtonDown looks the press up in the same array, so a press means the number drawn there
 * last. The pointer handlers only move the hot slot, whose number is underlined. The parent learns
 * of a choice by a posted message, after the current page has changed.
 */
#include "controls/paging/PagingCtrl.h"

#include "RegisteredMessages.h"
#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/PointerWatch.h"
#include "windows/WindowClass.h"

BEGIN_MESSAGE_MAP(CPagingCtrl, CStatic)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_SETCURSOR()
END_MESSAGE_MAP()

CPagingCtrl::CPagingCtrl()
{
    if (!RegisterControlClass("ZAMPaging"))
        AfxThrowResourceException();
    m_font.CreatePointFont(100, "Arial");
    ResetState();
}

void CPagingCtrl::ResetState()
{
    m_current = m_total = 0;
    m_hot = kNone;
    std::fill_n(m_pages, kMostSlots, kNone);
    m_slotCount = kMostSlots;
    m_mouseInside = false;
    m_backColour = GetSysColor(COLOR_BTNFACE);
    m_textColour = 0;
    m_currentColour = RGB(255, 0, 0);
    m_boldCurrent = m_showHand = FALSE;
}

void CPagingCtrl::PreSubclassWindow()
{
    ModifyStyle(0, SS_NOTIFY); // else clicks go through it
    CStatic::PreSubclassWindow();
}

// --- the slots ---

int CPagingCtrl::SlotWidth() const
{
    CRect client;
    GetClientRect(client);
    return client.Width() / m_slotCount;
}

CRect CPagingCtrl::SlotRect(int slot) const
{
    CRect client;
    GetClientRect(client);
    return {slot * SlotWidth(), client.top, (slot + 1) * SlotWidth(), client.bottom};
}

int CPagingCtrl::SlotAt(int x) const
{
    // The division leaves a rest at the right edge: 100 pixels in 7 slots make slots of 14, and x
    // = 99 gives 7, which the clamp turns into the last slot, 6.
    return SlotWidth() > 0 ? std::clamp(x / SlotWidth(), 0, m_slotCount - 1) : kNone;
}

// The current page stands right of the middle, once there are enough pages before it.
int CPagingCtrl::FirstPage() const
{
    // With 7 slots, 4 pages go before the current one: page 10 gives 6 to 12, while pages up to 5
    // start at 1. A single slot holds the current page itself.
    const int before = m_slotCount == 1 ? 0 : (m_slotCount + 1) / 2;
    return m_current > before ? m_current - before : 1;
}

void CPagingCtrl::FillSlots()
{
    std::fill_n(m_pages, kMostSlots, kNone);
    const int first = FirstPage();
    // Total 8 and first page 6 fill three slots; the others keep kNone and stay blank. With no
    // pages the difference is below 0 and nothing is filled.
    for (int slot = 0; slot < m_slotCount && slot <= int64_t(m_total) - first; ++slot)
        m_pages[slot] = first + slot;
}

// --- painting ---

void CPagingCtrl::OnPaint()
{
    FillSlots();
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    dc.FillSolidRect(client, m_backColour);
    for (int slot = 0; slot < m_slotCount; ++slot)
        if (m_pages[slot] != kNone)
            DrawSlot(&dc, slot);
}

void CPagingCtrl::DrawSlot(CDC* dc, int slot)
{
    const bool isCurrent = m_pages[slot] == m_current;
    LOGFONT look;
    m_font.GetLogFont(&look);
    look.lfUnderline = slot == m_hot;
    if (isCurrent && m_boldCurrent)
        look.lfWeight = FW_BOLD;
    // Declared before the selection, so that it is destroyed after it.
    CFont font;
    font.CreateFontIndirect(&look);
    const ContextScope scope(dc);
    const Selected selected(dc, &font);
    dc->SetTextColor(isCurrent ? m_currentColour : m_textColour);
    CString number;
    number.Format("%d", m_pages[slot]);
    dc->DrawText(number, SlotRect(slot), DT_CENTER | DT_BOTTOM | DT_SINGLELINE);
}

// --- the mouse ---

void CPagingCtrl::SetHot(int slot)
{
    if (std::exchange(m_hot, slot) != slot)
        Invalidate(FALSE);
}

void CPagingCtrl::OnMouseMove(UINT, CPoint point)
{
    m_mouseInside = true;
    SetHot(SlotAt(point.x));
    TellWhenPointerLeaves(m_hWnd);
}

LRESULT CPagingCtrl::OnMouseLeave(WPARAM, LPARAM)
{
    m_mouseInside = false;
    SetHot(kNone);
    return 0;
}

BOOL CPagingCtrl::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(LoadCursor(nullptr, m_showHand && m_mouseInside ? IDC_HAND : IDC_ARROW));
    return TRUE;
}

void CPagingCtrl::OnLButtonDown(UINT keys, CPoint point)
{
    SetHot(SlotAt(point.x));
    // The first test also keeps -1 from being used as an index.
    if (m_hot == kNone || m_pages[m_hot] == kNone)
        return;
    m_current = m_pages[m_hot];
    Invalidate(FALSE);
    if (const HWND parent = ::GetParent(m_hWnd))
        ::PostMessage(parent, UM_PAGECTRLMSG, m_current, reinterpret_cast<LPARAM>(m_hWnd));
    CStatic::OnLButtonDown(keys, point);
}
