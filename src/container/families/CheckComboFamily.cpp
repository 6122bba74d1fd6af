#include "container/families/CheckComboFamily.h"

#include "controls/combos/CheckComboBox.h"

BEGIN_MESSAGE_MAP(CheckComboFamily, ComboFamily)
    ON_MESSAGE(kCheckComboClicked, OnCheckComboItemClick)
    ON_MESSAGE(kCheckComboDown, OnCheckComboItemDown)
    ON_MESSAGE(kCheckComboUp, OnCheckComboItemUp)
END_MESSAGE_MAP()

CheckComboFamily::CheckComboFamily()
{
    Of(WT_CheckCombo).add = &IZAMContainer::CheckCombo_AddWnd;
    Of(WT_CheckCombo).keepsWheel = true;
    Of(WT_CheckCombo).move = [this](int id, const CRect& client, bool repaint) {
        WithCheckCombo(id, [&](CCheckComboBox& combo) { PlaceCombo(combo, client, repaint); });
    };
    Of(WT_CheckCombo).flush = [this](int id) {
        WithCheckCombo(id, [](CCheckComboBox& combo) {
            combo.ResetContent();
            combo.SetCurSel(-1);
            combo.RegisterUpDown(nullptr, 0, 0);
        });
    };
}

LRESULT CheckComboFamily::OnCheckComboItemClick(WPARAM wParam, LPARAM window)
{
    const int id = GetWndIDByHwnd(window), item = static_cast<int>(wParam);
    std::string text;
    return CheckCombo_GetLBText(id, item, text)
               ? TellPostedOf(id, &CContainerListener::OnCheckComboItemClick, item, text, CheckCombo_GetCheck(id, item))
               : -1;
}

LRESULT CheckComboFamily::OnCheckComboItemDown(WPARAM, LPARAM window)
{
    return TellPostedOf(GetWndIDByHwnd(window), &CContainerListener::OnCheckComboItemDown);
}

LRESULT CheckComboFamily::OnCheckComboItemUp(WPARAM, LPARAM window)
{
    return TellPostedOf(GetWndIDByHwnd(window), &CContainerListener::OnCheckComboItemUp);
}

bool CheckComboFamily::CheckCombo_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto combo = std::make_unique<CCheckComboBox>();
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_VSCROLL | WS_TABSTOP | CBS_HASSTRINGS;
        if (!combo->Create(kStyle, rect, this, control))
            return std::unique_ptr<CCheckComboBox>();
        combo->SetFont(&m_font);
        PlaceCombo(*combo, rect, true);
        combo->RegisterItemClickNotify(m_hWnd, kCheckComboClicked);
        return combo;
    };
    return Add<CCheckComboBox>(WT_CheckCombo, x, y, width, height, id, make);
}

int CheckComboFamily::CheckCombo_AddString(int id, const std::string& text)
{
    return WithCheckCombo(id, Pass(&CCheckComboBox::AddString, text.c_str()), -1);
}

int CheckComboFamily::CheckCombo_GetCurSel(int id) { return WithCheckCombo(id, Pass(&CCheckComboBox::GetCurSel), -1); }

int CheckComboFamily::CheckCombo_SetCurSel(int id, int index)
{
    return WithCheckCombo(
        id,
        [&](CCheckComboBox& combo) {
            return index >= -1 && index < combo.GetCount() ? combo.SetCurSel(index) : CB_ERR;
        },
        -1);
}

bool CheckComboFamily::CheckCombo_ResetContent(int id)
{
    return WithCheckCombo(id, Pass(&CCheckComboBox::ResetContent));
}

int CheckComboFamily::CheckCombo_GetCount(int id) { return WithCheckCombo(id, Pass(&CCheckComboBox::GetCount), -1); }

bool CheckComboFamily::CheckCombo_GetLBText(int id, int index, std::string& text)
{
    text.clear();
    return WithCheckCombo(id, [&](CCheckComboBox& combo) { return GetItemText(combo, index, text); });
}

bool CheckComboFamily::CheckCombo_SetCheck(int id, int index, bool check)
{
    return WithCheckCombo(id, [&](CCheckComboBox& combo) { return combo.SetCheck(index, check) != FALSE; });
}

bool CheckComboFamily::CheckCombo_GetCheck(int id, int index)
{
    return WithCheckCombo(id, [&](CCheckComboBox& combo) { return combo.GetCheck(index) != FALSE; });
}

bool CheckComboFamily::CheckCombo_CheckAll(int id, bool check)
{
    return WithCheckCombo(id, Pass(&CCheckComboBox::CheckAll, check));
}

bool CheckComboFamily::CheckCombo_SetItemHeight(int id, int index, int height)
{
    return WithCheckCombo(id, [&](CCheckComboBox& combo) { combo.SetItemHeight(index, height); });
}

bool CheckComboFamily::CheckCombo_EnableUpDownMsg(int id, int enable)
{
    return WithCheckCombo(
        id, Pass(&CCheckComboBox::RegisterUpDown, enable ? m_hWnd : nullptr, kCheckComboUp, kCheckComboDown));
}
