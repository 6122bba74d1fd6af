// Lists of check boxes. They are made anew each time.
#pragma once

#include "container/families/ListTreeFamily.h"

class CZAMCheckBoxList;

class CheckBoxListFamily : public ListTreeFamily
{
public:
    bool CheckBoxList_AddWnd(int x, int y, int width, int height, int& id, bool single, bool frame) override;
    void CheckBoxList_GetItemText(const int& id, int index, std::string& text) override;
    void CheckBoxList_SetBkClr(const int& id, COLORREF colour) override;
    void CheckBoxList_SetClickBkClr(const int& id, COLORREF colour) override;
    void CheckBoxList_SetBoardClr(const int& id, COLORREF, COLORREF) override;
    void CheckBoxList_AddItem(const int& id, const std::string& text) override;
    void CheckBoxList_ChangeItem(const int& id, int index, const std::string& text) override;
    void CheckBoxList_SelectItem(const int& id, int index, bool select) override;
    bool CheckBoxList_IsItemSelect(const int& id, int index) override;
    void CheckBoxList_DeleteItem(const int& id, int index) override;
    void CheckBoxList_CleanItem(const int& id) override;
    int CheckBoxList_GetItemCount(const int& id) override;

protected:
    CheckBoxListFamily();
    LRESULT OnCheckBoxListClk(WPARAM item, LPARAM list);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithList(int id, Call call, Answer otherwise = false) const
    {
        return With<CZAMCheckBoxList>(id, WT_CheckBoxList, call, otherwise);
    }
};
