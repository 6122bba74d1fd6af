#include "container/Container.h"

#include "controls/CheckBoxList.h"

static constexpr UINT kItemClicked = WM_USER + 25;

CZAMCheckBoxList* CZAMContainer::CheckBoxList_GetWnd(const int& id) const
{
    return Window<CZAMCheckBoxList>(id, WT_CheckBoxList);
}

// Always a new one: lists are not kept for the next page.
bool CZAMContainer::CheckBoxList_AddWnd(int x, int y, int width, int height, int& id, bool single, bool frame)
{
    id = -1;
    const CRect place(CPoint(x, y), CSize(width, height));
    const int newID = ReserveWndID();
    auto list = std::make_unique<CZAMCheckBoxList>();
    list->SetSingleMode(single);
    if (!list->Create(this, ClientRect(place), 15000 + newID, WS_CHILD | WS_VISIBLE | (frame ? WS_DLGFRAME : 0))) {
        ReturnWndID(newID);
        return false;
    }
    list->SetMessageHandle(m_hWnd, kItemClicked);
    Enter(list.release(), WT_CheckBoxList, place, newID).m_bPlugin = true;
    id = newID;
    SaveWndIDAsQueue(id);
    return true;
}

void CZAMContainer::CheckBoxList_GetItemText(const int& id, int index, std::string& text)
{
    if (const CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        text = list->GetItemText(index);
}

void CZAMContainer::CheckBoxList_SetBkClr(const int& id, COLORREF colour)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->SetBKClr(colour);
}

void CZAMContainer::CheckBoxList_SetClickBkClr(const int& id, COLORREF colour)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->SetClickBkClr(colour);
}

void CZAMContainer::CheckBoxList_SetBoardClr(const int& id, COLORREF outer, COLORREF inner)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->SetBoardClr(outer, inner);
}

void CZAMContainer::CheckBoxList_AddItem(const int& id, const std::string& text)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->AddItem(text.c_str());
}

void CZAMContainer::CheckBoxList_ChangeItem(const int& id, int index, const std::string& text)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->ChangeItem(index, text.c_str());
}

void CZAMContainer::CheckBoxList_SelectItem(const int& id, int index, bool select)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->SelectItem(index, select);
}

bool CZAMContainer::CheckBoxList_IsItemSelect(const int& id, int index)
{
    const CZAMCheckBoxList* list = CheckBoxList_GetWnd(id);
    return list && list->IsItemSelect(index);
}

void CZAMContainer::CheckBoxList_DeleteItem(const int& id, int index)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->DeleteItem(index);
}

void CZAMContainer::CheckBoxList_CleanItem(const int& id)
{
    if (CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        list->CleanItem();
}

int CZAMContainer::CheckBoxList_GetItemCount(const int& id)
{
    const CZAMCheckBoxList* list = CheckBoxList_GetWnd(id);
    return list ? list->GetItemCount() : 0;
}
