#include "container/families/ComboFamily.h"

#include "controls/combos/XComboBox.h"

BEGIN_MESSAGE_MAP(ComboFamily, SwitchFamily)
    ON_MESSAGE(kComboSelected, OnComboSelChanged)
    ON_MESSAGE(kComboFocus, OnComboFocus)
    ON_MESSAGE(kComboEdited, OnComboEditChange)
END_MESSAGE_MAP()

ComboFamily::ComboFamily()
{
    Of(WT_Combo).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->Combo_AddWnd(x, y, width, height, id, true);
    };
    Of(WT_Combo).keepsWheel = true;
    Of(WT_Combo).move = [this](int id, const CRect& client, bool repaint) {
        WithCombo(id, [&](CXComboBox& combo) { PlaceCombo(combo, client, repaint); });
    };
    Of(WT_Combo).flush = [this](int id) {
        WithCombo(id, [](CXComboBox& combo) {
            combo.ResetContent();
            combo.SetCurSel(-1);
            combo.SetDroppedWidth(0);
            combo.SetComboFont(90, "宋体");
            combo.RegisterFocusNotify(nullptr, 0, 0);
            combo.RegisterEditChangeNotify(nullptr, 0);
        });
    };
}

LRESULT ComboFamily::OnComboSelChanged(WPARAM wParam, LPARAM)
{
    const int id = static_cast<int>(wParam), selection = Combo_GetCurSel(id);
    std::string text;
    return Combo_GetLBText(id, selection, text)
               ? TellPostedOf(id, &CContainerListener::OnComboSelChanged, selection, text)
               : 0;
}

LRESULT ComboFamily::OnComboFocus(WPARAM id, LPARAM focus)
{
    return TellPostedOf(static_cast<int>(id), &CContainerListener::OnComboFocus, static_cast<int>(focus));
}

LRESULT ComboFamily::OnComboEditChange(WPARAM, LPARAM window)
{
    return TellPostedOf(GetWndIDByHwnd(window), &CContainerListener::OnComboEditChange);
}

// --- adding and placing ---

// A combo box takes the window's height for its open list.
void ComboFamily::PlaceCombo(CComboBox& combo, const CRect& client, bool repaint)
{
    constexpr int kRoom = 400;
    const bool sized = client.Width() > 0 && client.Height() > 0;
    if (!IsWindow(combo.m_hWnd))
        return;
    combo.MoveWindow(CRect(client.TopLeft(), sized ? CSize(client.Width(), kRoom) : CSize(0, 0)), repaint);
    if (sized)
        combo.SetItemHeight(-1, client.Height());
    combo.ShowWindow(sized ? SW_SHOW : SW_HIDE);
}

bool ComboFamily::Combo_AddWnd(int x, int y, int width, int height, int& id, bool dropList)
{
    const DWORD kind = dropList ? CBS_DROPDOWNLIST : CBS_DROPDOWN;
    const auto make = [=, this](const CRect& rect, UINT control) {
        auto combo = std::make_unique<CXComboBox>();
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_VSCROLL | WS_TABSTOP | CBS_HASSTRINGS;
        if (!combo->Create(kStyle | kind | (dropList ? 0 : CBS_AUTOHSCROLL), rect, this, control))
            return std::unique_ptr<CXComboBox>();
        PlaceCombo(*combo, rect, true);
        return combo;
    };
    const auto fits = [kind](CXComboBox& combo) { return (combo.GetStyle() & CBS_DROPDOWNLIST) == kind; };
    CXComboBox* combo = Add<CXComboBox>(WT_Combo, x, y, width, height, id, make, fits);
    if (combo)
        combo->RegisterSelChangeNotify(m_hWnd, kComboSelected, id);
    return combo;
}

// --- items ---

bool ComboFamily::GetItemText(const CComboBox& combo, int item, std::string& text)
{
    CString words;
    if (item >= 0 && item < combo.GetCount())
        combo.GetLBText(item, words);
    text = words;
    return true;
}

int ComboFamily::Combo_AddString(int id, const std::string& text)
{
    return WithCombo(id, Pass(&CXComboBox::AddString, text.c_str()), -1);
}

int ComboFamily::Combo_InsertString(int id, int index, const std::string& text)
{
    return WithCombo(id, Pass(&CXComboBox::InsertString, index, text.c_str()), -1);
}

bool ComboFamily::Combo_DeleteString(int id, int index)
{
    return WithCombo(id, [&](CXComboBox& combo) { return combo.DeleteString(index) != CB_ERR; });
}

bool ComboFamily::Combo_ResetContent(int id) { return WithCombo(id, Pass(&CXComboBox::ResetContent)); }

int ComboFamily::Combo_FindString(int id, int startAfter, const std::string& text)
{
    return WithCombo(id, Pass(&CXComboBox::FindString, startAfter, text.c_str()), -1);
}

bool ComboFamily::Combo_SelectString(int id, int startAfter, const std::string& text)
{
    return WithCombo(id, [&](CXComboBox& combo) { return combo.SelectString(startAfter, text.c_str()) != CB_ERR; });
}

int ComboFamily::Combo_GetCurSel(int id) { return WithCombo(id, Pass(&CXComboBox::GetCurSel), -1); }

bool ComboFamily::Combo_SetCurSel(int id, int index)
{
    return WithCombo(id, [&](CXComboBox& combo) {
        if (index < -1 || index >= combo.GetCount()) // it would lose the present one
            return false;
        combo.SetCurSel(index);
        return true;
    });
}

int ComboFamily::Combo_GetCount(int id) { return WithCombo(id, Pass(&CXComboBox::GetCount), -1); }

bool ComboFamily::Combo_GetLBText(int id, int index, std::string& text)
{
    text.clear();
    return WithCombo(id, [&](CXComboBox& combo) { return GetItemText(combo, index, text); });
}

bool ComboFamily::Combo_GetWindowText(int id, std::string& text)
{
    text.clear();
    return WithCombo(id, [&](CXComboBox& combo) {
        CString words;
        combo.GetWindowText(words);
        text = words;
    });
}

// --- looks and notices ---

bool ComboFamily::Combo_SetDroppedWidth(int id, int width)
{
    return WithCombo(id, [&](CXComboBox& combo) { combo.SetDroppedWidth(width); });
}

bool ComboFamily::Combo_SetItemHeight(int id, int index, int height)
{
    return WithCombo(id, [&](CXComboBox& combo) { combo.SetItemHeight(index, height); });
}

bool ComboFamily::Combo_SetFont(int id, int pointSizeTenths, const CString& faceName)
{
    return WithCombo(id, Pass(&CXComboBox::SetComboFont, pointSizeTenths, faceName));
}

bool ComboFamily::Combo_EnableFocusMsg(int id, int enable)
{
    return WithCombo(id,
                     [&](CXComboBox& combo) { combo.RegisterFocusNotify(enable ? m_hWnd : nullptr, kComboFocus, id); });
}

bool ComboFamily::Combo_EnableEditChangeMsg(int id, int enable)
{
    return WithCombo(
        id, [&](CXComboBox& combo) { combo.RegisterEditChangeNotify(enable ? m_hWnd : nullptr, kComboEdited); });
}
