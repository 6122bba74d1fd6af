// The combo box and its open list: opening, closing, and what is told when.
#include "controls/ComboBox.h"
#include "controls/DropList.h"

namespace controls {

constexpr int kRowsAtLeast = 8; // of a list that was given no room

// Messages that are the list's under another name.
constexpr struct
{
    UINT combo, list;
} kListMessages[] = {
    {CB_GETCOUNT, LB_GETCOUNT},
    {CB_GETCURSEL, LB_GETCURSEL},
    {CB_GETLBTEXT, LB_GETTEXT},
    {CB_GETLBTEXTLEN, LB_GETTEXTLEN},
    {CB_FINDSTRING, LB_FINDSTRING},
    {CB_FINDSTRINGEXACT, LB_FINDSTRINGEXACT},
    {CB_GETITEMDATA, LB_GETITEMDATA},
    {CB_SETITEMDATA, LB_SETITEMDATA},
    {CB_GETTOPINDEX, LB_GETTOPINDEX},
    {CB_SETTOPINDEX, LB_SETTOPINDEX},
    {CB_SETHORIZONTALEXTENT, LB_SETHORIZONTALEXTENT},
};

// As high as its whole items need, and the room and the screen allow.
int ComboBox::ListHeight(int room, int most) const
{
    const int count = static_cast<int>(ToList(LB_GETCOUNT)), first = static_cast<int>(ToList(LB_GETITEMHEIGHT));
    const int row = first > 0 ? first : m_fieldHeight;
    if (room < row)
        room = kRowsAtLeast * row;
    room = std::max(row, std::min(room, most));
    if (!Has(CBS_OWNERDRAWVARIABLE))
        return std::clamp(count, 1, room / row) * row;
    int height = row;
    for (int item = 1; item < count; ++item) {
        const int next = height + static_cast<int>(ToList(LB_GETITEMHEIGHT, item));
        if (next > room)
            break;
        height = next;
    }
    return height;
}

// Below the box, or above it where the screen ends and has more room there; a wide list moves to the left.
RECT ComboBox::Dropped() const
{
    RECT box;
    GetWindowRect(m_window, &box);
    const int border = 2 * GetSystemMetrics(SM_CYBORDER);
    const int above = box.top, below = GetSystemMetrics(SM_CYSCREEN) - box.bottom;
    const int height = border + ListHeight(m_room - Height(box) - border, std::max(above, below) - border);
    const int width = std::max(Width(box), m_leastWidth);
    const int top = height <= below || above < below ? box.bottom : box.top - height;
    const int left = std::clamp<int>(box.left, 0, std::max(0, GetSystemMetrics(SM_CXSCREEN) - width));
    return {left, top, left + width, top + height};
}

std::string ComboBox::ItemText(int item) const
{
    const LRESULT length = ToList(LB_GETTEXTLEN, item);
    if (item < 0 || length < 0 || (IsOwnerDrawn() && !Has(CBS_HASSTRINGS)))
        return {};
    std::string text(length, '\0');
    ToList(LB_GETTEXT, item, reinterpret_cast<LPARAM>(text.data()));
    return text;
}

void ComboBox::PlaceList() const
{
    const RECT list = Dropped();
    SetWindowPos(m_list, HWND_TOPMOST, list.left, list.top, Width(list), Height(list), SWP_NOACTIVATE);
}

void ComboBox::Open()
{
    if (m_open)
        return;
    m_told = SelectedItem();
    m_open = true;
    if (!Command(CBN_DROPDOWN) || !m_open)
        return;
    if (m_edit && SelectedItem() < 0)
        FollowTyping();
    m_told = SelectedItem();
    PlaceList();
    ShowMatch();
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
    m_quiet = m_isTyped = false;
    if (m_focused)
        SendMessage(m_edit, EM_SETSEL, 0, -1);
}

// Selects the item that has the field's text, and at least shows one that begins with it.
void ComboBox::FollowTyping()
{
    ToList(LB_SETCURSEL, ItemOfText());
    ShowMatch();
}

int ComboBox::ItemOfText() const
{
    const std::string text = Text();
    return text.empty() ? -1 : static_cast<int>(ToList(LB_FINDSTRINGEXACT, -1, reinterpret_cast<LPARAM>(text.c_str())));
}

int ComboBox::TypedItem() const
{
    const std::string typed = m_edit ? Text() : "";
    return typed.empty() ? -1 : static_cast<int>(ToList(LB_FINDSTRING, -1, reinterpret_cast<LPARAM>(typed.c_str())));
}

void ComboBox::ShowMatch()
{
    const int selected = SelectedItem();
    ToList(LB_SETTOPINDEX, std::max(0, selected < 0 ? TypedItem() : selected));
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
        if (code == DropList::Accepted && (m_isTyped || HasOwnText()))
            FollowTyping(); // whatever the pointer passed meanwhile
        const int chosen = SelectedItem();
        const bool isNews = chosen >= 0 && (code == DropList::Clicked || chosen != m_told);
        m_told = chosen;
        if (isNews)
            ShowSelected();
        Close(true);
        if (isNews)
            Command(CBN_SELCHANGE);
        break;
    }
    case DropList::Dismissed: Close(false); break;
    case DropList::LetGo:
        m_arrowDown = false;
        Repaint(Arrow());
        break;
    }
}

void ComboBox::OnEdit(UINT code)
{
    switch (code) {
    case EN_SETFOCUS: SetFocused(true); break;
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
        m_isTyped = true;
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
    case CB_ADDSTRING:
    case CB_INSERTSTRING: {
        const LRESULT added = ToList(message == CB_ADDSTRING ? LB_ADDSTRING : LB_INSERTSTRING, wParam, lParam);
        if (added >= 0)
            m_told = PlaceAfterAdding(m_told, static_cast<int>(added));
        return added;
    }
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
        m_told = PlaceAfterRemoving(m_told, static_cast<int>(wParam));
        if (!m_edit)
            Repaint();
        return result;
    }
    case CB_RESETCONTENT:
        ToList(LB_RESETCONTENT);
        m_told = -1;
        if (!m_focused || !m_isTyped) // new options may come between two letters
            ShowSelected();
        return CB_OKAY;
    case CB_SHOWDROPDOWN:
        if (wParam)
            Open();
        else
            Close(false);
        return TRUE;
    case CB_GETDROPPEDSTATE: return IsWindowVisible(m_list);
    case CB_GETDROPPEDCONTROLRECT: {
        RECT box;
        GetWindowRect(m_window, &box);
        const RECT list = Dropped();
        UnionRect(reinterpret_cast<RECT*>(lParam), &box, &list);
        return TRUE;
    }
    case CB_SETDROPPEDWIDTH: m_leastWidth = static_cast<int>(wParam); [[fallthrough]];
    case CB_GETDROPPEDWIDTH: return std::max(Width(Client()), m_leastWidth);
    case CB_GETITEMHEIGHT: return static_cast<int>(wParam) < 0 ? m_fieldHeight : ToList(LB_GETITEMHEIGHT, wParam);
    case CB_SETITEMHEIGHT:
        if (static_cast<int>(wParam) >= 0)
            return ToList(LB_SETITEMHEIGHT, wParam, lParam);
        if (lParam <= 0)
            return CB_ERR;
        m_fieldHeight = static_cast<int>(lParam);
        m_fieldHeightSet = true;
        Resize();
        return CB_OKAY;
    default: return {};
    }
}
}
