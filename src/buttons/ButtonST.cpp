// The button's settings and states, and how it follows the pointer and the keys.
#include "buttons/ButtonST.h"

#include "drawing/Selected.h"
#include "windows/PointerWatch.h"

BEGIN_MESSAGE_MAP(CButtonST, CButton)
    ON_WM_SETCURSOR()
    ON_WM_KILLFOCUS()
    ON_WM_MOUSEMOVE()
    ON_WM_SYSCOLORCHANGE()
    ON_CONTROL_REFLECT_EX(BN_CLICKED, OnClicked)
    ON_WM_ACTIVATE()
    ON_WM_ENABLE()
    ON_WM_CANCELMODE()
    ON_WM_GETDLGCODE()
    ON_WM_MOVE()
    ON_WM_SIZE()
    ON_WM_CTLCOLOR_REFLECT()
    ON_MESSAGE(BM_SETSTYLE, OnSetStyle)
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_MESSAGE(BM_SETCHECK, OnSetCheck)
    ON_MESSAGE(BM_GETCHECK, OnGetCheck)
END_MESSAGE_MAP()

CButtonST::CButtonST() { SetDefaultColors(FALSE); }

CButtonST::~CButtonST()
{
    DestroyCursor(m_hBtnCursor);
    ::DestroyMenu(m_hDropMenu);
}

// The system draws no such button itself: what its style said is remembered here.
void CButtonST::PreSubclassWindow()
{
    // Read before the type is replaced below. BS_AUTOCHECKBOX (3) contains the bit of BS_CHECKBOX
    // (2), but so does BS_OWNERDRAW (11), which is why that one is ruled out.
    const UINT type = GetButtonStyle();
    m_bCheckBoxMode = type & BS_CHECKBOX && type != BS_OWNERDRAW;
    m_bDefaultButton = type == BS_DEFPUSHBUTTON;
    m_nCheckState = 0;
    // What an earlier window has left.
    m_bMouseOver = m_bMenuShown = FALSE;
    m_isBackGiven = false;
    // CreateTip makes a tip only where there is none, so the old one has to go before the new
    // window can get its own.
    m_TipCtrl.DestroyWindow();
    ModifyStyle(BS_TYPEMASK, BS_OWNERDRAW, SWP_FRAMECHANGED);
    CButton::PreSubclassWindow();
}

// --- settings ---

void CButtonST::Repaint(BOOL when)
{
    // Setters may be called before there is a window. Invalidate only marks the area and the
    // painting comes later, so a setter may call this before it stores the new value.
    if (when && m_hWnd)
        Invalidate();
}

// Both arguments must have the same type; SetAlign names int because it stores a BYTE in an int.
template <class T> static DWORD Set(T& setting, T value) { return setting = value, CButtonST::kDone; }

DWORD CButtonST::DrawBorder(BOOL draw, BOOL repaint) { return Repaint(repaint), Set(m_bFlatBorder, draw); }
DWORD CButtonST::DrawFlatFocus(BOOL draw, BOOL repaint) { return Repaint(repaint), Set(m_bFlatFocus, draw); }
DWORD CButtonST::SetAlwaysTrack(BOOL always) { return Set(m_bTrackAlways, always); }

DWORD CButtonST::SetFlat(BOOL flat, BOOL repaint)
{
    // CancelHover does nothing on a button that isn't flat, so a hover left on here would stay.
    if (!flat)
        m_bMouseOver = FALSE; // it no longer hears of the pointer
    Repaint(repaint);
    return Set(m_bFlatLook, flat);
}

DWORD CButtonST::SetAlign(BYTE alignment, BOOL repaint)
{
    if (alignment > kOver)
        return kNoSuchAlignment;
    Repaint(repaint);
    return Set<int>(m_nImageAlign, alignment);
}

DWORD CButtonST::SetPressedStyle(BYTE style, BOOL repaint)
{
    if (style > 1)
        return kNoSuchStyle;
    Repaint(repaint);
    // Style 0 shifts the content by (1, 1), style 1 by (0, 2).
    return Set(m_ptPressShift, style ? CPoint(0, 2) : CPoint(1, 1));
}

DWORD CButtonST::SetDefaultColors(BOOL repaint)
{
    // Relies on the order of the enum: each background is directly followed by its text colour, as
    // kBack (2) is by kText (3).
    for (const BYTE back : {kBackHot, kBack, kBackFocus}) {
        m_aColors[back] = GetSysColor(COLOR_BTNFACE);
        m_aColors[back + 1] = GetSysColor(COLOR_BTNTEXT);
    }
    Repaint(repaint);
    return kDone;
}

DWORD CButtonST::SetColor(BYTE index, COLORREF colour, BOOL repaint)
{
    if (index >= kColours)
        return kNoSuchColour;
    Repaint(repaint);
    return Set(m_aColors[index], colour);
}

DWORD CButtonST::GetColor(BYTE index, COLORREF* colour)
{
    // Set works in the other direction here and writes to the caller's variable, which stays
    // untouched when the index is out of range.
    return index >= kColours ? kNoSuchColour : Set(*colour, m_aColors[index]);
}

// No channel leaves its range: the one with the least room decides for all.
DWORD CButtonST::OffsetColor(BYTE index, short offset, BOOL repaint)
{
    if (index >= kColours)
        return kNoSuchColour;
    if (offset < -255 || offset > 255)
        return kBadArgument;
    const COLORREF colour = m_aColors[index];
    const auto [least, most] = std::minmax({int(GetRValue(colour)), int(GetGValue(colour)), int(GetBValue(colour))});
    // For RGB(10, 100, 240) an offset of 30 is cut to 15 and gives RGB(25, 115, 255); one of -50
    // is cut to -10 and gives RGB(0, 90, 230).
    const int by = std::clamp<int>(offset, -least, 255 - most);
    return SetColor(index, RGB(GetRValue(colour) + by, GetGValue(colour) + by, GetBValue(colour) + by), repaint);
}

DWORD CButtonST::SetBtnCursor(int cursorId, BOOL repaint)
{
    // The old cursor goes first, whatever comes next. With 0, or when loading fails, the handle
    // stays null and OnSetCursor falls back to the usual cursor.
    DestroyCursor(std::exchange(m_hBtnCursor, nullptr));
    if (!cursorId)
        return kDone;
    const LPCSTR name = MAKEINTRESOURCE(cursorId);
    m_hBtnCursor = static_cast<HCURSOR>(
        LoadImage(AfxFindResourceHandle(name, RT_CURSOR), name, IMAGE_CURSOR, 0, 0, LR_DEFAULTSIZE));
    Repaint(repaint);
    return m_hBtnCursor ? kDone : kUnreadable;
}

DWORD CButtonST::SetCheck(int check, BOOL repaint)
{
    if (!m_bCheckBoxMode)
        return kDone;
    // Two states only: a number other than 0 is stored as 1.
    m_nCheckState = check != 0;
    Repaint(repaint);
    return kDone;
}

// --- the background ---

DWORD CButtonST::DrawTransparent(BOOL repaint)
{
    m_bTransparentBack = TRUE;
    m_isBackGiven = false;
    Repaint(repaint);
    return kDone;
}

DWORD CButtonST::SetBk(CDC* parent)
{
    if (!m_bTransparentBack || !parent)
        return kBadArgument;
    if (ParentBackground::IsRenewing()) // this button or another asked for it
        return kDone;
    m_back.Forget();
    // The copy fits the button's present place and size, so OnMove and OnSize clear the flag
    // again.
    m_isBackGiven = m_back.CopyFrom(parent, *this);
    Repaint();
    return kDone;
}

void CButtonST::OnMove(int x, int y)
{
    CButton::OnMove(x, y);
    m_isBackGiven = false;
    // Over another part of the parent only a transparent button looks different.
    Repaint(m_bTransparentBack);
}

void CButtonST::OnSize(UINT type, int width, int height)
{
    CButton::OnSize(type, width, height);
    m_isBackGiven = false;
    CRect client;
    GetClientRect(client);
    // The tip's tool is a fixed rectangle, so it has to follow the button's size.
    if (m_TipCtrl.m_hWnd)
        m_TipCtrl.SetToolRect(this, kTool, client);
}

void CButtonST::OnSysColorChange()
{
    CButton::OnSysColorChange();
    m_isBackGiven = false;
    // Takes the system's new colours for all six entries, also for those that SetColor had
    // changed.
    SetDefaultColors();
}

// --- the keys and other controls' questions ---

UINT CButtonST::OnGetDlgCode()
{
    // The window style says owner-drawn and no longer tells a dialog which button is the default
    // one; the remembered flag answers instead.
    return CButton::OnGetDlgCode() | (m_bDefaultButton ? DLGC_DEFPUSHBUTTON : DLGC_UNDEFPUSHBUTTON);
}

// A dialog makes the button with the focus its default one, and takes that back.
LRESULT CButtonST::OnSetStyle(WPARAM style, LPARAM redraw)
{
    // Only the plain (0) and the default (1) push button change the flag. Whatever type is asked
    // for, BS_OWNERDRAW is passed on, or the system would begin to draw the button itself.
    if ((style & BS_TYPEMASK) <= BS_DEFPUSHBUTTON)
        m_bDefaultButton = style & BS_DEFPUSHBUTTON;
    return DefWindowProc(BM_SETSTYLE, (style & ~WPARAM(BS_TYPEMASK)) | BS_OWNERDRAW, redraw);
}

LRESULT CButtonST::OnSetCheck(WPARAM check, LPARAM)
{
    SetCheck(check == BST_CHECKED || check == BST_INDETERMINATE);
    return 0;
}

// A brush that paints nothing, and a stock object, so nobody has to delete it.
HBRUSH CButtonST::CtlColor(CDC*, UINT) { return static_cast<HBRUSH>(GetStockObject(NULL_BRUSH)); }

// --- the pointer ---

BOOL CButtonST::PreTranslateMessage(MSG* message)
{
    // Tried with each message, as the window may have come after the text was set; it returns at
    // once when the tip exists.
    CreateTip();
    const StillThere here(this);
    m_TipCtrl.RelayEvent(message);
    // Relaying can run foreign code. If the button has ended, TRUE stops the message, and no
    // member may be touched any more.
    if (!here)
        return TRUE;
    if (message->message == WM_LBUTTONDBLCLK) // is a second press
        message->message = WM_LBUTTONDOWN;
    return CButton::PreTranslateMessage(message);
}

BOOL CButtonST::OnSetCursor(CWnd* window, UINT hit, UINT message)
{
    if (!m_hBtnCursor)
        return CButton::OnSetCursor(window, hit, message);
    ::SetCursor(m_hBtnCursor);
    return TRUE;
}

void CButtonST::OnMouseMove(UINT keys, CPoint point)
{
    CButton::OnMouseMove(keys, point);
    // A pointer that arrives with the left button held was pressed elsewhere and doesn't light
    // this button up. If the hover is already on, the move goes on to the test below.
    if (!m_bFlatLook || (keys & MK_LBUTTON && !m_bMouseOver))
        return;
    ClientToScreen(&point);
    // During a press the button has the capture and also gets moves from outside itself, so the
    // window under the pointer is looked up.
    if (::WindowFromPoint(point) != m_hWnd || (!m_bTrackAlways && !::GetActiveWindow())) {
        CancelHover();
        return;
    }
    // Further moves end here, so the sound plays once for each arrival and not with every move.
    if (m_bMouseOver)
        return;
    m_bMouseOver = TRUE;
    Invalidate();
    m_aSounds[0].Play();
    TellWhenPointerLeaves(m_hWnd);
}

void CButtonST::CancelHover()
{
    if (!m_bFlatLook || !m_bMouseOver)
        return;
    m_bMouseOver = FALSE;
    Invalidate();
}

LRESULT CButtonST::OnMouseLeave(WPARAM, LPARAM)
{
    const LRESULT result = Default();
    CancelHover();
    return result;
}

void CButtonST::OnKillFocus(CWnd* next)
{
    CancelHover();
    CButton::OnKillFocus(next); // tells the parent, who may end the button
}

void CButtonST::OnActivate(UINT state, CWnd* other, BOOL isMinimized)
{
    CButton::OnActivate(state, other, isMinimized);
    if (state == WA_INACTIVE)
        CancelHover();
}

// Comes first when the button is disabled, before it loses the focus.
void CButtonST::OnCancelMode()
{
    CButton::OnCancelMode();
    CancelHover();
    // Must be noted now: by the time OnEnable runs, the focus may be gone already.
    m_hadFocus = GetFocus() == this;
}

void CButtonST::OnEnable(BOOL enabled)
{
    CButton::OnEnable(enabled);
    if (enabled)
        return;
    CancelHover();
    // The flag counts once. If some window of this thread has the focus by now, it is left there.
    if (!std::exchange(m_hadFocus, false) || GetFocus())
        return;
    CWnd* const parent = GetParent();
    // The search can come back to this button or find nothing; then the parent takes the focus, so
    // that the keys still reach the dialog.
    CWnd* const next = parent->GetNextDlgTabItem(this);
    (next && next != this ? next : parent)->SetFocus();
}
