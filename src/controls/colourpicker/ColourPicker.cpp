#include "controls/colourpicker/ColourPicker.h"

#include "controls/colourpicker/ColourPopup.h"
#include "drawing/Selected.h"
#include "windows/StillThere.h"

IMPLEMENT_DYNCREATE(CColourPicker, CButton)

BEGIN_MESSAGE_MAP(CColourPicker, CButton)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_CONTROL_REFLECT(BN_CLICKED, OnClicked)
    ON_MESSAGE(PICKER_SELCHANGE, OnSelChange)
    ON_MESSAGE(PICKER_SELENDOK, OnSelEndOK)
    ON_MESSAGE(PICKER_SELENDCANCEL, OnSelEndCancel)
END_MESSAGE_MAP()

CColourPicker::~CColourPicker()
{
    if (IsOpen())
        ::DestroyWindow(m_popup);
}

void CColourPicker::PreSubclassWindow()
{
    ModifyStyle(BS_TYPEMASK, BS_OWNERDRAW);
    CButton::PreSubclassWindow();
    SetWindowSize();
}

int CColourPicker::OnCreate(LPCREATESTRUCT create)
{
    if (CButton::OnCreate(create) == -1)
        return -1;
    SetWindowSize();
    return 0;
}

void CColourPicker::OnDestroy()
{
    const StillThere here(this);
    if (IsOpen())
        ::DestroyWindow(std::exchange(m_popup, nullptr)); // which the host hears of
    if (here)
        CButton::OnDestroy();
}

void CColourPicker::SetBkColour(COLORREF colour)
{
    m_backColour = colour;
    Redraw();
}

void CColourPicker::SetTextColour(COLORREF colour)
{
    m_textColour = colour;
    Redraw();
}

void CColourPicker::Redraw()
{
    if (m_hWnd)
        RedrawWindow();
}

// --- the palette ---

void CColourPicker::Tell(UINT message, WPARAM colour) const
{
    ::SendMessage(::GetParent(m_hWnd), message, colour, GetDlgCtrlID());
}

void CColourPicker::OnClicked()
{
    if (IsOpen())
        return;
    CRect rect;
    GetWindowRect(rect);
    const StillThere here(this);
    auto popup = std::make_unique<CColourPopup>();
    const bool open = popup->Create(CPoint(rect.left, rect.bottom), GetColour(), this, m_defaultText, m_customText);
    const HWND window = popup->m_hWnd;
    if (open)
        popup.release(); // deletes itself
    if (!here || !open)
        return;
    m_popup = window;
    Invalidate(FALSE);
    Tell(PICKER_DROPDOWN, GetColour());
}

LRESULT CColourPicker::OnSelChange(WPARAM colour, LPARAM)
{
    const StillThere here(this);
    if (m_track)
        SetColour(static_cast<COLORREF>(colour));
    if (here)
        Tell(PICKER_SELCHANGE, colour);
    return TRUE;
}

LRESULT CColourPicker::OnSelEndOK(WPARAM colour, LPARAM) { return End(PICKER_SELENDOK, static_cast<COLORREF>(colour)); }

LRESULT CColourPicker::OnSelEndCancel(WPARAM colour, LPARAM)
{
    return End(PICKER_SELENDCANCEL, static_cast<COLORREF>(colour));
}

LRESULT CColourPicker::End(UINT message, COLORREF colour)
{
    const StillThere here(this);
    if (::GetFocus() == std::exchange(m_popup, nullptr) && IsWindowVisible())
        SetFocus(); // where the keys came from
    if (here)
        SetColour(colour);
    if (here)
        Tell(PICKER_CLOSEUP, colour);
    if (here)
        Tell(message, colour);
    return TRUE;
}

// --- size and painting ---

static CSize margins() { return {GetSystemMetrics(SM_CXEDGE), GetSystemMetrics(SM_CYEDGE)}; }

int CColourPicker::ArrowSide() const
{
    return std::max({GetSystemMetrics(SM_CXHTHUMB), 5 * GetSystemMetrics(SM_CXEDGE), GetSystemMetrics(SM_CYVTHUMB),
                     5 * GetSystemMetrics(SM_CYEDGE)});
}

void CColourPicker::SetWindowSize()
{
    CRect rect;
    GetWindowRect(rect);
    const CSize margin = margins();
    const int side = ArrowSide();
    SetWindowPos(nullptr, 0, 0, std::max<int>(rect.Width(), 2 * (margin.cx + side)), side + 2 * margin.cy,
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

CRect CColourPicker::ArrowRect(const CRect& client) const
{
    CRect inside = client;
    inside.DeflateRect(margins());
    inside.left = inside.right - ArrowSide();
    return inside;
}

CRect CColourPicker::FaceRect(const CRect& client) const
{
    CRect inside = client;
    inside.DeflateRect(margins());
    inside.right -= ArrowSide();
    return inside;
}

void CColourPicker::DrawItem(LPDRAWITEMSTRUCT item)
{
    CDC* dc = CDC::FromHandle(item->hDC);
    const ContextScope scope(dc);
    const bool disabled = item->itemState & ODS_DISABLED, pressed = IsOpen() || item->itemState & ODS_SELECTED;
    CRect whole = item->rcItem, arrow = ArrowRect(whole), face = FaceRect(whole);
    dc->DrawFrameControl(arrow, DFC_SCROLL,
                         DFCS_SCROLLDOWN | (pressed ? DFCS_PUSHED : 0) | (disabled ? DFCS_INACTIVE : 0));
    dc->DrawEdge(whole, EDGE_SUNKEN, BF_RECT);
    dc->FillSolidRect(face, disabled || m_backColour == CLR_DEFAULT ? GetSysColor(COLOR_3DFACE) : m_backColour);

    CString text;
    GetWindowText(text);
    const auto write = [&](COLORREF colour, int offset) {
        dc->SetBkMode(TRANSPARENT);
        dc->SetTextColor(colour);
        dc->DrawText(text, face + CPoint(offset, offset), DT_CENTER | DT_VCENTER | DT_SINGLELINE);
    };
    if (disabled) {
        write(GetSysColor(COLOR_3DHILIGHT), 1);
        write(GetSysColor(COLOR_3DSHADOW), 0);
    } else {
        write(m_textColour == CLR_DEFAULT ? 0 : m_textColour, 0);
    }
    if (item->itemState & ODS_FOCUS) {
        face.DeflateRect(1, 1);
        dc->SetTextColor(0);
        dc->SetBkColor(RGB(255, 255, 255));
        dc->DrawFocusRect(face);
    }
}

void DDX_ColourPicker(CDataExchange* exchange, int id, COLORREF& colour)
{
    auto picker = dynamic_cast<CColourPicker*>(CWnd::FromHandlePermanent(exchange->PrepareCtrl(id)));
    if (!picker)
        AfxThrowNotSupportedException();
    if (exchange->m_bSaveAndValidate)
        colour = picker->GetColour();
    else
        picker->SetColour(colour);
}
