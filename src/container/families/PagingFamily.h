// Rows of page numbers. Still to come.
#pragma once

#include "container/families/DateTimeFamily.h"

class PagingFamily : public DateTimeFamily
{
public:
    bool Paging_AddWnd(int x, int y, int width, int height, int& id) override { return false; }
    bool Paging_SetTotalPageNum(int id, int total) override { return false; }
    bool Paging_SetCurPageNo(int id, int page) override { return false; }
    int Paging_GetCurPageNo(int id) override { return -1; }
    bool Paging_SetBkColor(int id, COLORREF colour) override { return false; }
    bool Paging_SetTextColor(int id, COLORREF colour) override { return false; }
    bool Paging_SetHotTextColor(int id, COLORREF colour) override { return false; }
    bool Paging_EnableBoldHotText(int id, bool) override { return false; }
    bool Paging_EnableShowHandCursor(int id, bool) override { return false; }
    bool Paging_SetMaxPagenumber(int id, int count) override { return false; }

protected:
    PagingFamily();
    LRESULT OnPagingIndexChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
