#include "controls/Button.h"

#include "user/KeyDetails.h"

namespace controls {

static const ATOM g_class = Control::RegisterAs<Button>("Button", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW);

LRESULT Button::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    return AnswerBy<Button>({&Button::OnInput, &Button::OnState, &Button::OnWindow}, message, wParam, lParam);
}

Button::Answer Button::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETTEXT: {
        const LRESULT result = Default(message, wParam, lParam);
        Repaint();
        return result;
    }
    case WM_NCHITTEST:
        if (Kind() == BS_GROUPBOX)
            return HTTRANSPARENT;
        return {};
    case WM_GETDLGCODE: return DialogCode();
    default: return {};
    }
}

UINT Button::DialogCode() const
{
    if (Kind() == BS_DEFPUSHBUTTON)
        return DLGC_BUTTON | DLGC_DEFPUSHBUTTON;
    if (Kind() == BS_PUSHBUTTON)
        return DLGC_BUTTON | DLGC_UNDEFPUSHBUTTON;
    if (Kind() == BS_GROUPBOX)
        return DLGC_STATIC;
    return DLGC_BUTTON | (IsRadio() ? DLGC_RADIOBUTTON : 0);
}

Button::Answer Button::OnState(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case BM_GETCHECK: return HasMark() ? m_check : BST_UNCHECKED;
    case BM_SETCHECK:
        if (HasMark())
            SetCheck(static_cast<UINT>(wParam));
        return 0;
    case BM_GETSTATE: return m_check | (m_pushed ? BST_PUSHED : 0) | (HasFocus() ? BST_FOCUS : 0);
    case BM_SETSTATE: SetPushed(wParam != 0); return 0;
    case BM_SETSTYLE: {
        const LONG_PTR style = GetWindowLong(m_window, GWL_STYLE);
        SetWindowLong(m_window, GWL_STYLE, (style & ~LONG_PTR(BS_TYPEMASK)) | LOWORD(wParam));
        if (lParam)
            Repaint();
        return 0;
    }
    case BM_GETIMAGE: return reinterpret_cast<LRESULT>(m_image);
    case BM_SETIMAGE: {
        const HANDLE previous = std::exchange(m_image, reinterpret_cast<HANDLE>(lParam));
        Repaint();
        return reinterpret_cast<LRESULT>(previous);
    }
    case BM_CLICK:
        if (!IsEnabled())
            return 0;
        SendMessage(m_window, WM_LBUTTONDOWN, MK_LBUTTON, 0);
        if (Lives())
            SendMessage(m_window, WM_LBUTTONUP, 0, 0);
        return 0;
    default: return {};
    }
}

Button::Answer Button::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        if (message == WM_KILLFOCUS && m_pushed && !IsDragging())
            SetPushed(false);
        Repaint();
        if (Has(BS_NOTIFY))
            Command(message == WM_SETFOCUS ? BN_SETFOCUS : BN_KILLFOCUS);
        return 0;
    case WM_LBUTTONDBLCLK:
        if (Has(BS_NOTIFY) || Kind() == BS_OWNERDRAW || Kind() == BS_RADIOBUTTON) {
            Command(BN_DOUBLECLICKED);
            return 0;
        }
        [[fallthrough]]; // elsewhere it is one more press
    case WM_LBUTTONDOWN:
        if (!HasFocus())
            SetFocus(m_window);
        if (!Lives())
            return 0;
        BeginDrag();
        SendMessage(m_window, BM_SETSTATE, TRUE, 0);
        return 0;
    case WM_KEYDOWN:
        if (wParam != VK_SPACE)
            return {};
        if (!IsDragging() && !(lParam & user::kHeldKey)) // else it went down in another window
            SetPushed(true);
        return 0;
    case WM_KEYUP:
        if (wParam != VK_SPACE || !m_pushed || IsDragging())
            return {};
        SetPushed(false);
        if (Lives())
            Click();
        return 0;
    default: return {};
    }
}

void Button::OnDrag(POINT point)
{
    const RECT client = Client();
    const bool inside = PtInRect(&client, point);
    if (inside != m_pushed)
        SendMessage(m_window, BM_SETSTATE, inside, 0);
}

void Button::OnDragEnd(POINT, bool letGo)
{
    if (!m_pushed)
        return;
    SendMessage(m_window, BM_SETSTATE, FALSE, 0);
    if (letGo && Lives())
        Click();
}

void Button::SetPushed(bool pushed)
{
    if (m_pushed == pushed)
        return;
    m_pushed = pushed;
    Repaint();
}

void Button::SetCheck(UINT check)
{
    const bool hasThird = Kind() == BS_3STATE || Kind() == BS_AUTO3STATE;
    check = std::min<UINT>(check, hasThird ? BST_INDETERMINATE : BST_CHECKED);
    if (m_check == check)
        return;
    m_check = check;
    Repaint();
    if (IsRadio() && check)
        TakeTabStop();
}

void Button::Click()
{
    switch (Kind()) {
    case BS_AUTOCHECKBOX: SetCheck(!m_check); break;
    case BS_AUTO3STATE: SetCheck((m_check + 1) % 3); break;
    case BS_AUTORADIOBUTTON:
        SetCheck(BST_CHECKED);
        ClearGroup();
        break;
    }
    Command(BN_CLICKED);
}

// A group reaches from a control with WS_GROUP to the next one; hidden and disabled ones do not count.
template <class Action> void Button::ForOtherRadios(Action action) const
{
    const HWND dialog = Owner(), first = GetNextDlgGroupItem(dialog, m_window, FALSE);
    HWND other = first;
    do {
        if (other != m_window && SendMessage(other, WM_GETDLGCODE, 0, 0) & DLGC_RADIOBUTTON)
            action(other);
        other = GetNextDlgGroupItem(dialog, other, FALSE);
    } while (other && other != first);
}

void Button::ClearGroup() const
{
    ForOtherRadios([](HWND other) { SendMessage(other, BM_SETCHECK, BST_UNCHECKED, 0); });
}

// The Tab key enters a group at its checked button.
void Button::TakeTabStop() const
{
    ForOtherRadios([this](HWND other) {
        const LONG_PTR style = GetWindowLong(other, GWL_STYLE);
        if (!(style & WS_TABSTOP))
            return;
        SetWindowLong(other, GWL_STYLE, style & ~LONG_PTR(WS_TABSTOP));
        SetWindowLong(m_window, GWL_STYLE, GetWindowLong(m_window, GWL_STYLE) | WS_TABSTOP);
    });
}
}
