// The record of the tabs: their number, the index of the selected one if there are several, and the control id of each
// page.
#include "docking/SavedRecord.h"
#include "docking/TabCtrl.h"

using docking::Succeeds;

void TabCtrl::SaveStateInner(CArchive& ar) const
{
    ar << GetCount();
    if (GetCount() > 1)
        ar << GetIndex(m_selected);
    for (const auto& tab : m_tabs)
        ar << ::GetDlgCtrlID(tab->page); // 0: there is none
}

// Tabs that the record does not know stand behind the others.
bool TabCtrl::LoadStateInner(CArchive& ar)
{
    int count, selected = -1;
    _HTAB* toSelect = nullptr;
    ar >> count;
    if (count > 1)
        ar >> selected;
    for (int i = 0; i < count; ++i) {
        int id;
        ar >> id;
        _HTAB* const tab = GetTabWithWindowID(id);
        if (!tab || i >= GetCount())
            return false;
        if (i == selected)
            toSelect = tab;
        if (i < count - 1 && i < GetIndex(tab))
            Move(GetIndex(tab), i);
    }
    SetSel(toSelect);
    return true;
}

bool TabCtrl::SaveState(CArchive* ar) const
{
    return Succeeds([&] { return SaveStateInner(*ar), true; });
}

bool TabCtrl::LoadState(CArchive* ar)
{
    return Succeeds([&] { return LoadStateInner(*ar); });
}

bool TabCtrl::SaveState(CWinApp* app, const char* section, const char* entry) const
{
    return docking::SaveInProfile(app, section, entry, [this](CArchive* ar) { return SaveState(ar); });
}

bool TabCtrl::LoadState(CWinApp* app, const char* section, const char* entry)
{
    return docking::LoadFromProfile(app, section, entry, [this](CArchive* ar) { return LoadState(ar); });
}
