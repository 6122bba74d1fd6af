/*
 * Makes and drives three kinds of control that are all a CXButton, told apart by the ZAM_WndType
 * that goes with each id. The constructor fills one record per kind with how to add and flush it.
 * Host calls go through small shared setters that end in WithButton, while clicks arrive as
 * registered messages, are turned from a window handle into an id, and go on to the listener.
 * Radios alone keep extra state here: a map from id to group, which Radio_SetCheck walks to
 * uncheck the others.
 */
#include "container/families/ButtonFamily.h"

#include "RegisteredMessages.h"

BEGIN_MESSAGE_MAP(ButtonFamily, CheckComboFamily)
    ON_REGISTERED_MESSAGE(RADIO_CLICKED, OnRadioClicked)
    ON_REGISTERED_MESSAGE(CHECK_CLICKED, OnCheckClicked)
    ON_REGISTERED_MESSAGE(BUTTON_CLICKED, OnButtonClicked)
END_MESSAGE_MAP()

ButtonFamily::ButtonFamily()
{
    Kind &check = Of(WT_Check), &radio = Of(WT_Radio), &button = Of(WT_Button);
    check.add = &IZAMContainer::Check_AddWnd;
    check.flush = [this](int id) { FlushMarked(id, WT_Check); };
    radio.add = &IZAMContainer::Radio_AddWnd;
    // The group goes as well: an entry left behind would still be walked by Radio_SetCheck, and
    // would pass to a later radio with the same id.
    radio.flush = [this](int id) {
        FlushMarked(id, WT_Radio);
        m_mapRadioGroup.erase(id);
    };
    radio.forget = [this](int id) { m_mapRadioGroup.erase(id); };
    button.add = &IZAMContainer::Button_AddWnd;
    button.flush = [this](int id) {
        WithButton(id, WT_Button, Pass(&CXButton::ForgetClick));
        SetButtonText(id, WT_Button, "");
        SetButtonTextColour(id, WT_Button, 0);
    };
}

// --- adding, and making as new ---

bool ButtonFamily::AddButton(ZAM_WndType kind, XButtonType type, DWORD style, const CRect& place, int& id,
                             const std::string& text)
{
    // If Create fails, the empty pointer reports it and the new object is deleted on the way out.
    const auto make = [&](const CRect& rect, UINT control) {
        auto button = std::make_unique<CXButton>();
        if (!button->Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP | style, rect, this, control, type))
            return std::unique_ptr<CXButton>();
        button->SetFont(&m_font);
        return button;
    };
    // The control starts with an empty caption. Its text is set by id, so Add has to come first
    // and succeed, and the && keeps that order.
    return Add<CXButton>(kind, place.left, place.top, place.Width(), place.Height(), id, make)
           && SetButtonText(id, kind, text);
}

bool ButtonFamily::Check_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
{
    return AddButton(WT_Check, XBUTTON_CHECK, BS_AUTOCHECKBOX, {CPoint(x, y), CSize(width, height)}, id, text);
}

// Each is a group of its own for the system: the container's groups know no order and no neighbours.
bool ButtonFamily::Radio_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
{
    return AddButton(WT_Radio, XBUTTON_RADIO, BS_AUTORADIOBUTTON | WS_GROUP, {CPoint(x, y), CSize(width, height)}, id,
                     text);
}

bool ButtonFamily::Button_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
{
    return AddButton(WT_Button, XBUTTON_PUSH, BS_PUSHBUTTON, {CPoint(x, y), CSize(width, height)}, id, text);
}

// Uses the plain setters for radios too, so clearing one here leaves the others of its group as
// they are.
void ButtonFamily::FlushMarked(int id, ZAM_WndType kind)
{
    SetButtonText(id, kind, "");
    SetButtonCheck(id, kind, false);
    SetButtonTextColour(id, kind, 0);
    SetButtonClear(id, kind, true);
    SetButtonBackColour(id, kind, GetSysColor(COLOR_BTNFACE));
}

// --- what all three can do ---

bool ButtonFamily::GetButtonCheck(int id, ZAM_WndType kind) const
{
    return WithButton(id, kind, [](CXButton& button) { return button.GetCheck() != 0; });
}

bool ButtonFamily::SetButtonCheck(int id, ZAM_WndType kind, bool check)
{
    return WithButton(id, kind, Pass(&CXButton::SetCheck, check));
}

bool ButtonFamily::SetButtonText(int id, ZAM_WndType kind, const std::string& text)
{
    return WithButton(id, kind, Pass(&CXButton::SetWindowText, text.c_str()));
}

bool ButtonFamily::SetButtonClear(int id, ZAM_WndType kind, bool transparent)
{
    return WithButton(id, kind, Pass(&CXButton::SetTransParent, transparent));
}

bool ButtonFamily::SetButtonTextColour(int id, ZAM_WndType kind, COLORREF colour)
{
    return WithButton(id, kind, Pass(&CXButton::SetTextColor, colour));
}

bool ButtonFamily::SetButtonBackColour(int id, ZAM_WndType kind, COLORREF colour)
{
    return WithButton(id, kind, Pass(&CXButton::SetBkColor, colour));
}

bool ButtonFamily::Button_Click(int id) { return WithButton(id, WT_Button, Pass(&CXButton::Click)); }

// --- groups of radio buttons ---

bool ButtonFamily::Radio_SetGroupID(int id, int group)
{
    // WithButton serves only as the test that the id is a radio. Joining a checked radio to a
    // group unchecks nobody: that waits for the next Radio_SetCheck with true.
    return WithButton(id, WT_Radio, [&](CXButton&) { m_mapRadioGroup[id] = group; });
}

int ButtonFamily::Radio_GetGroupID(int id)
{
    const auto group = m_mapRadioGroup.find(id);
    // The window is tested before the map. A stored group of 0 reads like an unknown id, and a
    // stored -1 like no group.
    return !Window<CXButton>(id, WT_Radio) ? 0 : group == m_mapRadioGroup.end() ? -1 : group->second;
}

bool ButtonFamily::Radio_SetCheck(int id, bool check)
{
    if (!SetButtonCheck(id, WT_Radio, check))
        return false;
    const int own = Radio_GetGroupID(id);
    // With radios 4 and 7 in group 2 and 7 checked, checking 4 walks the map, finds 7 under the
    // same group and unchecks it. Unchecking 4 later touches no other, so a group can end up with
    // none checked.
    if (check && own != -1)
        for (const auto& [other, group] : m_mapRadioGroup)
            if (group == own && other != id)
                SetButtonCheck(other, WT_Radio, false);
    return true;
}

// --- clicks ---

LRESULT ButtonFamily::OnRadioClicked(WPARAM checked, LPARAM window)
{
    const int id = GetWndIDByHwnd(window);
    // The second test catches a radio that has an entry whose group is -1, which counts as none.
    if (!m_mapRadioGroup.count(id) || Radio_GetGroupID(id) == -1)
        return -1;
    // The rest of the group is unchecked before the listener hears of the click, so a listener
    // that asks for check states at once finds the new ones.
    Radio_SetCheck(id, checked != 0);
    return TellOf(id, &CContainerListener::OnRadioClicked, checked != 0);
}

LRESULT ButtonFamily::OnCheckClicked(WPARAM checked, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnCheckClicked, checked != 0);
}

LRESULT ButtonFamily::OnButtonClicked(WPARAM, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnButtonClicked);
}
