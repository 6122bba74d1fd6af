// Rows of page numbers.
#pragma once

#include "container/families/DateTimeFamily.h"

// Adds rows of page numbers to the controls of a page, each reached by its id.
class CPagingCtrl;

class PagingFamily : public DateTimeFamily
{
public:
    bool Paging_AddWnd(int x, int y, int width, int height, int& id) override;
    bool Paging_SetTotalPageNum(int id, int total) override;
    bool Paging_SetCurPageNo(int id, int page) override;
    int Paging_GetCurPageNo(int id) override;
    bool Paging_SetBkColor(int id, COLORREF colour) override;
    bool Paging_SetTextColor(int id, COLORREF colour) override;
    bool Paging_SetHotTextColor(int id, COLORREF colour) override;
    bool Paging_EnableBoldHotText(int id, bool) override;
    bool Paging_EnableShowHandCursor(int id, bool) override;
    bool Paging_SetMaxPagenumber(int id, int count) override;

protected:
    PagingFamily();
    LRESULT OnPagingIndexChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    // The type of the answer follows from otherwise: a call that leaves it out gets a bool, and
    // one that reads a value has to give a fallback of that value's type.
    template <class Call, class Answer = bool> Answer WithPaging(int id, Call call, Answer otherwise = false) const
    {
        return With<CPagingCtrl>(id, WT_Paging, call, otherwise);
    }
};
