#include "controls/ComboBox.h"

#include "controls/DropList.h"

#include <iterator>

namespace controls {

static const ATOM g_class = Control::RegisterAs<ComboBox>("ComboBox", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW);

constexpr int kListId = 1000, kEditId = 1001;
constexpr int kMargin = 3;      // from the window's edge to the field
constexpr int kRowsAtLeast = 8; // of a list that was given no room

// Messages that are the list's under another name.
constexpr struct
{
    UINT combo, list;
} kListMessages[] = {
    {CB_ADDSTRING, LB_ADDSTRING},       {CB_INSERTSTRING, LB_INSERTSTRING}, {CB_GETCOUNT, LB_GETCOUNT},
    {CB_GETCURSEL, LB_GETCURSEL},       {CB_GETLBTEXT, LB_GETTEXT},         {CB_GETLBTEXTLEN, LB_GETTEXTLEN},
    {CB_FINDSTRING, LB_FINDSTRING},     {CB_FINDSTRINGEXACT, LB_FINDSTRINGEXACT},
    {CB_GETITEMDATA, LB_GETITEMDATA},   {CB_SETITEMDATA, LB_SETITEMDATA},   {CB_GETTOPINDEX, LB_GETTOPINDEX},
    {CB_SETTOPINDEX, LB_SETTOPINDEX},   {CB_SETHORIZONTALEXTENT, LB_SETHORIZONTALEXTENT},
};

LRESULT ComboBox::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    for (const auto part : {&ComboBox::OnItems, &ComboBox::OnInput, &ComboBox::OnField, &ComboBox::OnItemDrawing,
                            &ComboBox::OnWindow})
        if (const Answer answer = (this->*part)(message, wParam, lParam))
            return *answer;
    return StandardControl::Handle(message, wParam, lParam);
}

// --- making it ---

// Keys in the edit child that mean the list go to the combo box.
static WNDPROC g_editProcedure;

static LRESULT ComboEditProcedure(HWND edit, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND combo = GetParent(edit);
    const auto isListKey = [&] {
        const bool isOpen = SendMessage(combo, CB_GETDROPPEDSTATE, 0, 0);
        return wParam == VK_UP || wParam == VK_DOWN || wParam == VK_PRIOR || wParam == VK_NEXT || wParam == VK_F4
            || (isOpen && (wParam == VK_RETURN || wParam == VK_ESCAPE));
    };
    switch (message) {
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        if (isListKey())
            return SendMessage(combo, message, wParam, lParam);
        break;
    case WM_MOUSEWHEEL:
        return SendMessage(combo, message, wParam, lParam);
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
    m_list = CreateWindowEx(WS_EX_TOOLWINDOW | WS_EX_TOPMOST, "ComboLBox", nullptr, style, 0, 0, 0, 0, GetDesktopWindow(),
                            reinterpret_cast<HMENU>(kListId), instance, m_window);
    return m_list != nullptr;
}

bool ComboBox::CreateEdit(HINSTANCE instance, LPCSTR text)
{
    const DWORD style = WS_CHILD | WS_VISIBLE | (Has(CBS_AUTOHSCROLL) ? ES_AUTOHSCROLL : 0)
        | (IsEnabled() ? 0 : WS_DISABLED);
    m_edit = CreateWindowEx(0, "Edit", text, style, 0, 0, 0, 0, m_window, reinterpret_cast<HMENU>(kEditId), instance,
                            nullptr);
    if (!m_edit)
        return false;
    g_editProcedure = reinterpret_cast<WNDPROC>(
        SetWindowLong(m_edit, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&ComboEditProcedure)));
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
    case WM_CREATE:
        return Create(*reinterpret_cast<const CREATESTRUCT*>(lParam)) ? 0 : -1;
    case WM_DESTROY:
        DestroyWindow(std::exchange(m_list, nullptr));
        return 0;
    case WM_WINDOWPOSCHANGING: {
        auto& position = *reinterpret_cast<WINDOWPOS*>(lParam);
        if (!(position.flags & SWP_NOSIZE) && m_fieldHeight) {
            if (position.cy > ClosedHeight())
                m_room = position.cy;
            position.cy = ClosedHeight();
        }
        return 0;
    }
    case WM_SIZE:
        LayOut();
        return 0;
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
    case WM_ERASEBKGND:
        return TRUE;
    case WM_PAINT:
        Paint(Painting(m_window));
        return 0;
    case WM_PRINTCLIENT:
        Paint(reinterpret_cast<HDC>(wParam));
        return 0;
    default:
        return {};
    }
}

// --- geometry ---

int ComboBox::ClosedHeight() const
{
    return m_fieldHeight + 2 * kMargin;
}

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

// Below the box, or above it where the screen ends; as high as its items need and the given room allows.
RECT ComboBox::Dropped() const
{
    RECT box;
    GetWindowRect(m_window, &box);
    const int border = 2 * GetSystemMetrics(SM_CYBORDER), count = static_cast<int>(ToList(LB_GETCOUNT));
    const int first = static_cast<int>(ToList(LB_GETITEMHEIGHT)), row = first > 0 ? first : m_fieldHeight;
    int room = m_room - Height(box) - border;
    if (room < row)
        room = kRowsAtLeast * row;
    int height = 0;
    for (int item = 0; item < std::max(1, count); ++item) {
        const int next = height + (Has(CBS_OWNERDRAWVARIABLE) && count ? static_cast<int>(ToList(LB_GETITEMHEIGHT, item)) : row);
        if (next > room && height > 0)
            break;
        height = next;
    }
    height += border;

    const int width = std::max(Width(box), m_leastWidth), screen = GetSystemMetrics(SM_CYSCREEN);
    const int top = box.bottom + height <= screen || box.top < height ? box.bottom : box.top - height;
    return {box.left, top, box.left + width, top + height};
}

// --- the list ---

std::string ComboBox::ItemText(int item) const
{
    const LRESULT length = ToList(LB_GETTEXTLEN, item);
    if (item < 0 || length < 0 || (IsOwnerDrawn() && !Has(CBS_HASSTRINGS)))
        return {};
    std::string text(length, '\0');
    ToList(LB_GETTEXT, item, reinterpret_cast<LPARAM>(text.data()));
    return text;
}

void ComboBox::Open()
{
    if (m_open)
        return;
    m_open = true;
    if (!Command(CBN_DROPDOWN) || !m_open)
        return;
    if (m_edit && SelectedItem() < 0)
        FollowTyping();
    m_told = SelectedItem();
    ToList(LB_SETTOPINDEX, std::max(0, m_told));
    const RECT list = Dropped();
    SetWindowPos(m_list, HWND_TOPMOST, list.left, list.top, Width(list), Height(list), SWP_NOACTIVATE);
    ShowWindow(m_list, SW_SHOWNA);
    SetCapture(m_list);
    Repaint();
}

void ComboBox::Close(bool accepted)
{
    if (!std::exchange(m_open, false))
        return;
    m_arrowDown = false;
    if (!Command(accepted ? CBN_SELENDOK : CBN_SELENDCANCEL))
        return;
    if (GetCapture() == m_list)
        ReleaseCapture();
    ShowWindow(m_list, SW_HIDE);
    Repaint();
    Command(CBN_CLOSEUP);
}

void ComboBox::ShowSelected()
{
    if (!m_edit) {
        Repaint();
        return;
    }
    m_quiet = true;
    SetWindowText(m_edit, ItemText(SelectedItem()).c_str());
    m_quiet = false;
    if (m_focused)
        SendMessage(m_edit, EM_SETSEL, 0, -1);
}

// Selects the item that has the field's text, and at least shows one that begins with it.
void ComboBox::FollowTyping()
{
    const std::string typed = Text();
    const auto text = reinterpret_cast<LPARAM>(typed.c_str());
    ToList(LB_SETCURSEL, typed.empty() ? -1 : ToList(LB_FINDSTRINGEXACT, -1, text));
    if (SelectedItem() < 0 && !typed.empty())
        ToList(LB_SETTOPINDEX, ToList(LB_FINDSTRING, -1, text));
}

void ComboBox::OnList(UINT code)
{
    switch (code) {
    case LBN_SELCHANGE:
        m_told = SelectedItem();
        ShowSelected();
        if (IsOpen() || Command(CBN_SELENDOK))
            Command(CBN_SELCHANGE);
        break;
    case DropList::Clicked:
    case DropList::Accepted: {
        const bool isNews = code == DropList::Clicked || SelectedItem() != m_told;
        m_told = SelectedItem();
        if (isNews)
            ShowSelected();
        Close(true);
        if (isNews)
            Command(CBN_SELCHANGE);
        break;
    }
    case DropList::Dismissed:
        Close(false);
        break;
    case DropList::LetGo:
        m_arrowDown = false;
        Repaint(Arrow());
        break;
    }
}

void ComboBox::OnEdit(UINT code)
{
    switch (code) {
    case EN_SETFOCUS:
        SetFocused(true);
        break;
    case EN_KILLFOCUS:
        if (GetFocus() != m_window)
            SetFocused(false);
        break;
    case EN_UPDATE:
        if (!m_quiet)
            Command(CBN_EDITUPDATE);
        break;
    case EN_CHANGE:
        if (m_quiet)
            break;
        if (IsOpen())
            FollowTyping();
        else
            ToList(LB_SETCURSEL, -1);
        Command(CBN_EDITCHANGE);
        break;
    }
}

ComboBox::Answer ComboBox::OnItems(UINT message, WPARAM wParam, LPARAM lParam)
{
    for (const auto& each : kListMessages)
        if (each.combo == message)
            return ToList(each.list, wParam, lParam);
    switch (message) {
    case CB_SETCURSEL:
    case CB_SELECTSTRING: {
        const LRESULT result = ToList(message == CB_SETCURSEL ? LB_SETCURSEL : LB_SELECTSTRING, wParam, lParam);
        if (result != LB_ERR || (message == CB_SETCURSEL && static_cast<int>(wParam) < 0)) {
            m_told = SelectedItem();
            ShowSelected();
        }
        return result;
    }
    case CB_DELETESTRING: {
        const LRESULT result = ToList(LB_DELETESTRING, wParam, lParam);
        if (!m_edit)
            Repaint();
        return result;
    }
    case CB_RESETCONTENT:
        ToList(LB_RESETCONTENT);
        ShowSelected();
        return CB_OKAY;
    case CB_SHOWDROPDOWN:
        if (wParam)
            Open();
        else
            Close(false);
        return TRUE;
    case CB_GETDROPPEDSTATE:
        return IsWindowVisible(m_list);
    case CB_GETDROPPEDCONTROLRECT: {
        RECT box;
        GetWindowRect(m_window, &box);
        const RECT list = Dropped();
        UnionRect(reinterpret_cast<RECT*>(lParam), &box, &list);
        return TRUE;
    }
    case CB_SETDROPPEDWIDTH:
        m_leastWidth = static_cast<int>(wParam);
        [[fallthrough]];
    case CB_GETDROPPEDWIDTH:
        return std::max(Width(Client()), m_leastWidth);
    case CB_GETITEMHEIGHT:
        return static_cast<int>(wParam) < 0 ? m_fieldHeight : ToList(LB_GETITEMHEIGHT, wParam);
    case CB_SETITEMHEIGHT:
        if (static_cast<int>(wParam) >= 0)
            return ToList(LB_SETITEMHEIGHT, wParam, lParam);
        if (lParam <= 0)
            return CB_ERR;
        m_fieldHeight = static_cast<int>(lParam);
        m_fieldHeightSet = true;
        Resize();
        return CB_OKAY;
    default:
        return {};
    }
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
        m_quiet = false;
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
    case CB_GETEDITSEL:
        return m_edit ? SendMessage(m_edit, EM_GETSEL, wParam, lParam) : CB_ERR;
    case CB_SETEDITSEL:
        return m_edit ? SendMessage(m_edit, EM_SETSEL, GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)) : CB_ERR;
    case WM_CUT:
    case WM_COPY:
    case WM_PASTE:
    case WM_CLEAR:
    case WM_UNDO:
        return m_edit ? SendMessage(m_edit, message, wParam, lParam) : 0;
    default:
        return {};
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
            if (IsOpen())
                OnList(DropList::Accepted);
            else
                Open();
            return 0;
        }
        return SendMessage(PassesToList(static_cast<int>(wParam)) ? m_list : m_edit, message, wParam, lParam);
    case WM_CHAR:
    case WM_IME_CHAR:
        return SendMessage(m_edit ? m_edit : m_list, message, wParam, lParam);
    case WM_MOUSEWHEEL:
        if (IsOpen())
            return ToList(message, wParam, lParam);
        return ToList(WM_KEYDOWN, GET_Y_LPARAM(wParam) > 0 ? VK_UP : VK_DOWN, 1);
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
    default:
        return {};
    }
}

// --- drawing ---

int ComboBox::MeasuredHeight() const
{
    MEASUREITEMSTRUCT measure {};
    measure.CtlType = ODT_COMBOBOX;
    measure.CtlID = GetDlgCtrlID(m_window);
    measure.itemID = static_cast<UINT>(-1);
    measure.itemHeight = Measuring(Font()).Height() + 2;
    SendMessage(Owner(), WM_MEASUREITEM, measure.CtlID, reinterpret_cast<LPARAM>(&measure));
    return m_fieldHeightSet ? m_fieldHeight : std::max<int>(1, measure.itemHeight);
}

ComboBox::Answer ComboBox::OnItemDrawing(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Each of these records begins with the control's type and number; most go on with its window.
    const auto passOn = [&](auto* record) {
        record->CtlType = ODT_COMBOBOX;
        record->CtlID = GetDlgCtrlID(m_window);
        if constexpr (requires { record->hwndItem; })
            record->hwndItem = m_window;
        return SendMessage(Owner(), message, record->CtlID, lParam);
    };
    switch (message) {
    case WM_DRAWITEM: return passOn(reinterpret_cast<DRAWITEMSTRUCT*>(lParam));
    case WM_MEASUREITEM: return passOn(reinterpret_cast<MEASUREITEMSTRUCT*>(lParam));
    case WM_DELETEITEM: return passOn(reinterpret_cast<DELETEITEMSTRUCT*>(lParam));
    case WM_COMPAREITEM: return passOn(reinterpret_cast<COMPAREITEMSTRUCT*>(lParam));
    case WM_CTLCOLORLISTBOX:
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORSTATIC: return SendMessage(Owner(), message, wParam, lParam);
    default: return {};
    }
}

void ComboBox::Paint(HDC dc) const
{
    RECT box = Client(), arrow = Arrow();
    const RECT field = Field();
    const int saved = SaveDC(dc);
    if (m_edit)
        ExcludeClipRect(dc, field.left, field.top, field.right, field.bottom);

    const UINT colours = !IsEnabled() ? WM_CTLCOLORSTATIC : m_edit ? WM_CTLCOLOREDIT : WM_CTLCOLORLISTBOX;
    FillRect(dc, &box, Colours(dc, colours));
    DrawEdge(dc, &box, EDGE_SUNKEN, BF_RECT);
    DrawFrameControl(dc, &arrow, DFC_SCROLL,
                     DFCS_SCROLLCOMBOBOX | (m_arrowDown ? DFCS_PUSHED | DFCS_FLAT : 0) | (IsEnabled() ? 0 : DFCS_INACTIVE));
    if (!m_edit) {
        const Selected font(dc, Font());
        if (IsOwnerDrawn())
            LetOwnerDraw(dc);
        else
            PaintItem(dc);
    }
    RestoreDC(dc, saved);
}

void ComboBox::PaintItem(HDC dc) const
{
    const RECT field = Field();
    const std::string text = ItemText(SelectedItem());
    const bool isLit = m_focused && !IsOpen();
    if (isLit) {
        SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
        SetBkColor(dc, GetSysColor(COLOR_HIGHLIGHT));
    } else if (!IsEnabled()) {
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
    }
    const int top = field.top + (Height(field) - Measuring(Font()).Height()) / 2;
    ExtTextOut(dc, field.left + 1, top, ETO_CLIPPED | (isLit ? ETO_OPAQUE : 0), &field, text.data(),
               static_cast<UINT>(text.size()), nullptr);
    if (isLit)
        DrawFocusRect(dc, &field);
}

void ComboBox::LetOwnerDraw(HDC dc) const
{
    DRAWITEMSTRUCT draw {};
    draw.CtlType = ODT_COMBOBOX;
    draw.CtlID = GetDlgCtrlID(m_window);
    draw.itemID = SelectedItem();
    draw.itemAction = ODA_DRAWENTIRE;
    draw.itemState = ODS_COMBOBOXEDIT | (m_focused && !IsOpen() ? ODS_SELECTED | ODS_FOCUS : 0)
        | (IsEnabled() ? 0 : ODS_DISABLED);
    draw.hwndItem = m_window;
    draw.hDC = dc;
    draw.rcItem = Field();
    draw.itemData = SelectedItem() < 0 ? 0 : ToList(LB_GETITEMDATA, SelectedItem());
    IntersectClipRect(dc, draw.rcItem.left, draw.rcItem.top, draw.rcItem.right, draw.rcItem.bottom);
    SendMessage(Owner(), WM_DRAWITEM, draw.CtlID, reinterpret_cast<LPARAM>(&draw));
}
}
