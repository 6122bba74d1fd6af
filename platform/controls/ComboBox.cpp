#include "controls/ComboBox.h"

#include "controls/DropList.h"

namespace controls {

static const ATOM g_class = Control::RegisterAs<ComboBox>("ComboBox", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW);

constexpr int kListId = 1000, kEditId = 1001;
constexpr int kMargin = 3; // from the window's edge to the field

LRESULT ComboBox::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    return AnswerBy<ComboBox>(
        {&ComboBox::OnItems, &ComboBox::OnInput, &ComboBox::OnField, &ComboBox::OnItemDrawing, &ComboBox::OnWindow},
        message, wParam, lParam);
}

// --- making it ---

// Keys in the edit child that mean the list go to the combo box.
static WNDPROC g_editProcedure;

static LRESULT ComboEditProcedure(HWND edit, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND combo = GetParent(edit);
    // clang-format off
    const auto isListKey = [&] {
        const bool isOpen = SendMessage(combo, CB_GETDROPPEDSTATE, 0, 0);
        return wParam == VK_UP || wParam == VK_DOWN || wParam == VK_PRIOR || wParam == VK_NEXT || wParam == VK_F4
            || (isOpen && (wParam == VK_RETURN || wParam == VK_ESCAPE));
    };
    // clang-format on
    switch (message) {
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        if (isListKey())
            return SendMessage(combo, message, wParam, lParam);
        break;
    case WM_MOUSEWHEEL: return SendMessage(combo, message, wParam, lParam);
    case WM_GETDLGCODE:
        return CallWindowProc(g_editProcedure, edit, message, wParam, lParam)
               | SendMessage(combo, message, wParam, lParam);
    }
    return CallWindowProc(g_editProcedure, edit, message, wParam, lParam);
}

bool ComboBox::Create(const CREATESTRUCT& creation)
{
    m_room = creation.cy;
    if (!CreateList(creation.hInstance))
        return false;
    const bool isFixed = Has(CBS_DROPDOWN) && Has(CBS_SIMPLE); // both bits: CBS_DROPDOWNLIST
    if (!isFixed && !CreateEdit(creation.hInstance, creation.lpszName))
        return false;
    UpdateFieldHeight();
    return Lives();
}

bool ComboBox::CreateList(HINSTANCE instance)
{
    constexpr struct
    {
        DWORD combo, list;
    } kStyles[] = {{CBS_OWNERDRAWFIXED, LBS_OWNERDRAWFIXED},
                   {CBS_OWNERDRAWVARIABLE, LBS_OWNERDRAWVARIABLE},
                   {CBS_SORT, LBS_SORT},
                   {CBS_HASSTRINGS, LBS_HASSTRINGS},
                   {CBS_DISABLENOSCROLL, LBS_DISABLENOSCROLL}};
    DWORD style = WS_CHILD | WS_BORDER | WS_CLIPSIBLINGS | LBS_NOTIFY | LBS_NOINTEGRALHEIGHT | m_bars;
    for (const auto& each : kStyles)
        if (Has(each.combo))
            style |= each.list;
    m_list = CreateWindowEx(WS_EX_TOOLWINDOW | WS_EX_TOPMOST, "ComboLBox", nullptr, style, 0, 0, 0, 0,
                            GetDesktopWindow(), reinterpret_cast<HMENU>(kListId), instance, m_window);
    if (!Lives()) // the box went while its list came
        DestroyWindow(std::exchange(m_list, nullptr));
    return m_list != nullptr;
}

bool ComboBox::CreateEdit(HINSTANCE instance, LPCSTR text)
{
    const DWORD style =
        WS_CHILD | WS_VISIBLE | (Has(CBS_AUTOHSCROLL) ? ES_AUTOHSCROLL : 0) | (IsEnabled() ? 0 : WS_DISABLED);
    m_edit = CreateWindowEx(0, "Edit", text, style, 0, 0, 0, 0, m_window, reinterpret_cast<HMENU>(kEditId), instance,
                            nullptr);
    if (!m_edit)
        return false;
    g_editProcedure =
        reinterpret_cast<WNDPROC>(SetWindowLong(m_edit, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&ComboEditProcedure)));
    return true;
}

ComboBox::Answer ComboBox::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_NCCREATE: {
        // The scroll bar is the list's, and the border the field's sunken one.
        const LONG_PTR style = GetWindowLong(m_window, GWL_STYLE);
        m_bars = style & (WS_VSCROLL | WS_HSCROLL);
        SetWindowLong(m_window, GWL_STYLE, style & ~LONG_PTR(WS_VSCROLL | WS_HSCROLL | WS_BORDER));
        return {};
    }
    case WM_CREATE: return Create(*reinterpret_cast<const CREATESTRUCT*>(lParam)) ? 0 : -1;
    case WM_DESTROY: DestroyWindow(std::exchange(m_list, nullptr)); return 0;
    case WM_WINDOWPOSCHANGING: {
        auto& position = *reinterpret_cast<WINDOWPOS*>(lParam);
        if (!(position.flags & SWP_NOSIZE) && m_fieldHeight) {
            if (position.cy > ClosedHeight())
                m_room = position.cy;
            position.cy = ClosedHeight();
        }
        return 0;
    }
    case WM_SIZE: LayOut(); return 0;
    case WM_SHOWWINDOW:
        if (!wParam)
            Close(false);
        return {};
    case WM_SETFONT:
        StandardControl::Handle(message, wParam, lParam);
        ToList(message, wParam, lParam);
        if (m_edit)
            SendMessage(m_edit, message, wParam, lParam);
        UpdateFieldHeight();
        return 0;
    case WM_ENABLE:
        if (m_edit)
            EnableWindow(m_edit, static_cast<BOOL>(wParam));
        return {};
    default: return {};
    }
}

// --- geometry ---

int ComboBox::ClosedHeight() const { return m_fieldHeight + 2 * kMargin; }

RECT ComboBox::Arrow() const
{
    RECT arrow = Client();
    InflateRect(&arrow, -GetSystemMetrics(SM_CXEDGE), -GetSystemMetrics(SM_CYEDGE));
    arrow.left = std::max(arrow.left, arrow.right - GetSystemMetrics(SM_CXVSCROLL));
    return arrow;
}

RECT ComboBox::Field() const
{
    RECT field = Client();
    InflateRect(&field, -kMargin, -kMargin);
    field.right = std::max(field.left, Arrow().left - 1);
    return field;
}

void ComboBox::UpdateFieldHeight()
{
    if (!m_fieldHeightSet)
        m_fieldHeight = IsOwnerDrawn() ? MeasuredHeight() : Measuring(Font()).Height() + 2;
    Resize();
}

void ComboBox::Resize() const
{
    RECT window;
    GetWindowRect(m_window, &window);
    SetWindowPos(m_window, nullptr, 0, 0, Width(window), ClosedHeight(), SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    LayOut();
}

void ComboBox::LayOut() const
{
    const RECT field = Field();
    if (m_edit)
        MoveWindow(m_edit, field.left, field.top, Width(field), Height(field), TRUE);
}

// --- the field ---

ComboBox::Answer ComboBox::OnField(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETTEXT: {
        if (!m_edit)
            return CB_ERR; // the field shows the selected item, nothing else
        m_quiet = true;
        const LRESULT result = SendMessage(m_edit, message, wParam, lParam);
        m_quiet = m_isTyped = false;
        return result;
    }
    case WM_GETTEXTLENGTH:
        return m_edit ? SendMessage(m_edit, message, wParam, lParam) : LRESULT(ItemText(SelectedItem()).size());
    case WM_GETTEXT: {
        if (m_edit)
            return SendMessage(m_edit, message, wParam, lParam);
        lstrcpyn(reinterpret_cast<LPSTR>(lParam), ItemText(SelectedItem()).c_str(), static_cast<int>(wParam));
        return lstrlen(reinterpret_cast<LPCSTR>(lParam));
    }
    case CB_LIMITTEXT:
        if (m_edit)
            SendMessage(m_edit, EM_SETLIMITTEXT, wParam, 0);
        return TRUE;
    case CB_GETEDITSEL: return m_edit ? SendMessage(m_edit, EM_GETSEL, wParam, lParam) : CB_ERR;
    case CB_SETEDITSEL:
        return m_edit ? SendMessage(m_edit, EM_SETSEL, GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)) : CB_ERR;
    case WM_CUT:
    case WM_COPY:
    case WM_PASTE:
    case WM_CLEAR:
    case WM_UNDO: return m_edit ? SendMessage(m_edit, message, wParam, lParam) : 0;
    default: return {};
    }
}

void ComboBox::SetFocused(bool focused)
{
    if (m_focused == focused)
        return;
    m_focused = focused;
    if (!focused)
        Close(false);
    if (!Lives())
        return;
    Repaint();
    Command(focused ? CBN_SETFOCUS : CBN_KILLFOCUS);
}

bool ComboBox::PassesToList(int key) const
{
    if (!m_edit || key == VK_UP || key == VK_DOWN || key == VK_PRIOR || key == VK_NEXT)
        return true;
    return IsOpen() && (key == VK_RETURN || key == VK_ESCAPE);
}

// They go on from the item that was typed, or first to the one that begins so.
LRESULT ComboBox::KeyToList(WPARAM key, LPARAM details)
{
    const bool closes = key == VK_RETURN || key == VK_ESCAPE;
    if (!IsOpen())
        PlaceList(); // a page is as long as the open list
    if (m_edit && !closes && SelectedItem() < 0) {
        FollowTyping();
        if (const int typed = SelectedItem() < 0 ? TypedItem() : -1; typed >= 0) {
            ToList(LB_SETCURSEL, typed - 1);
            key = VK_DOWN;
        }
    }
    return ToList(WM_KEYDOWN, key, details);
}

ComboBox::Answer ComboBox::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_COMMAND:
        if (reinterpret_cast<HWND>(lParam) == m_list)
            OnList(HIWORD(wParam));
        else if (reinterpret_cast<HWND>(lParam) == m_edit)
            OnEdit(HIWORD(wParam));
        return 0;
    case WM_SETFOCUS:
        if (m_edit) {
            SetFocus(m_edit);
            SendMessage(m_edit, EM_SETSEL, 0, -1);
        } else {
            SetFocused(true);
        }
        return 0;
    case WM_KILLFOCUS:
        if (!m_edit)
            SetFocused(false);
        return 0;
    case WM_GETDLGCODE: {
        const auto key = reinterpret_cast<const MSG*>(lParam);
        const bool closes = IsOpen() && key && (key->wParam == VK_RETURN || key->wParam == VK_ESCAPE);
        return DLGC_WANTARROWS | DLGC_WANTCHARS | (closes ? DLGC_WANTALLKEYS : 0);
    }
    case WM_SYSKEYDOWN:
        if (wParam != VK_UP && wParam != VK_DOWN)
            return {};
        [[fallthrough]];
    case WM_KEYDOWN:
        if (message == WM_SYSKEYDOWN || wParam == VK_F4) {
            if (!IsOpen()) {
                Open();
                return 0;
            }
            ToList(LB_SETCURSEL, SelectedItem()); // it counts now, also if the pointer only passed it
            OnList(DropList::Accepted);
            return 0;
        }
        if (!PassesToList(static_cast<int>(wParam)))
            return SendMessage(m_edit, message, wParam, lParam);
        if (!IsOpen() && (wParam == VK_PRIOR || wParam == VK_NEXT) && HasOwnText())
            return 0; // who typed a price and turns the page does not mean another one
        return KeyToList(wParam, lParam);
    case WM_CHAR:
    case WM_IME_CHAR: return SendMessage(m_edit ? m_edit : m_list, message, wParam, lParam);
    case WM_MOUSEWHEEL:
        if (IsOpen())
            return ToList(message, wParam, lParam);
        if (HasOwnText())
            return 0;
        return KeyToList(GET_Y_LPARAM(wParam) > 0 ? VK_UP : VK_DOWN, 1);
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        if (!m_focused)
            SetFocus(m_window);
        if (!Lives())
            return 0;
        m_arrowDown = !IsOpen();
        if (IsOpen()) // somebody else had taken the mouse from the list
            Close(false);
        else
            Open();
        return 0;
    default: return {};
    }
}
}
