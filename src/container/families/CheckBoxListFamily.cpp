#include "container/families/CheckBoxListFamily.h"

#include "controls/CheckBoxList.h"

BEGIN_MESSAGE_MAP(CheckBoxListFamily, ListTreeFamily)
    ON_MESSAGE(kCheckBoxListClicked, OnCheckBoxListClk)
END_MESSAGE_MAP()

CheckBoxListFamily::CheckBoxListFamily()
{
    Kind& list = Of(WT_CheckBoxList);
    list.goesWithPage = true;
}

bool CheckBoxListFamily::CheckBoxList_AddWnd(int x, int y, int width, int height, int& id, bool single, bool frame)
{
    const auto make = [=, this](const CRect& rect, UINT control) {
        auto list = std::make_unique<CZAMCheckBoxList>();
        list->SetSingleMode(single);
        const DWORD style = WS_CHILD | WS_VISIBLE | (frame ? WS_DLGFRAME : 0);
        return list->Create(this, rect, control, style) ? std::move(list) : nullptr;
    };
    CZAMCheckBoxList* list = Add<CZAMCheckBoxList>(WT_CheckBoxList, x, y, width, height, id, make);
    if (list)
        list->SetMessageHandle(m_hWnd, kCheckBoxListClicked);
    return list;
}

// The message names the list by its address, which may be gone: it is looked up, not used.
LRESULT CheckBoxListFamily::OnCheckBoxListClk(WPARAM item, LPARAM address)
{
    const int id = GetWndIDByWndPtr(reinterpret_cast<const CWnd*>(address)), index = static_cast<int>(item);
    TellOf(id, &CContainerListener::OnCheckBoxListClk, index, CheckBoxList_IsItemSelect(id, index));
    return 0;
}

void CheckBoxListFamily::CheckBoxList_GetItemText(const int& id, int index, std::string& text)
{
    WithList(id, [&](CZAMCheckBoxList& list) { text = list.GetItemText(index); });
}

void CheckBoxListFamily::CheckBoxList_SetBkClr(const int& id, COLORREF colour)
{
    WithList(id, Pass(&CZAMCheckBoxList::SetBKClr, colour));
}

void CheckBoxListFamily::CheckBoxList_SetClickBkClr(const int& id, COLORREF colour)
{
    WithList(id, Pass(&CZAMCheckBoxList::SetClickBkClr, colour));
}

void CheckBoxListFamily::CheckBoxList_SetBoardClr(const int& id, COLORREF outer, COLORREF inner)
{
    WithList(id, Pass(&CZAMCheckBoxList::SetBoardClr, outer, inner));
}

void CheckBoxListFamily::CheckBoxList_AddItem(const int& id, const std::string& text)
{
    WithList(id, Pass(&CZAMCheckBoxList::AddItem, text.c_str()));
}

void CheckBoxListFamily::CheckBoxList_ChangeItem(const int& id, int index, const std::string& text)
{
    WithList(id, Pass(&CZAMCheckBoxList::ChangeItem, index, text.c_str()));
}

void CheckBoxListFamily::CheckBoxList_SelectItem(const int& id, int index, bool select)
{
    WithList(id, Pass(&CZAMCheckBoxList::SelectItem, index, select));
}

bool CheckBoxListFamily::CheckBoxList_IsItemSelect(const int& id, int index)
{
    return WithList(id, Pass(&CZAMCheckBoxList::IsItemSelect, index));
}

void CheckBoxListFamily::CheckBoxList_DeleteItem(const int& id, int index)
{
    WithList(id, Pass(&CZAMCheckBoxList::DeleteItem, index));
}

void CheckBoxListFamily::CheckBoxList_CleanItem(const int& id) { WithList(id, Pass(&CZAMCheckBoxList::CleanItem)); }

int CheckBoxListFamily::CheckBoxList_GetItemCount(const int& id)
{
    return WithList(id, Pass(&CZAMCheckBoxList::GetItemCount), 0);
}
