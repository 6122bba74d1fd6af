// Page bars with a field for the number. Still to come.
#pragma once

#include "container/families/PagingFamily.h"

class XPagingFamily : public PagingFamily
{
public:
    bool XPaging_AddWnd(int x, int y, int width, int height, int& id) override { return false; }
    bool XPaging_SetTotalPageNum(int id, int total) override { return false; }
    bool XPaging_SetCurPageNo(int id, int page) override { return false; }
    int XPaging_GetCurPageNo(int id) override { return -1; }
    bool XPaging_SetTextFont(int id, int size, const std::string& face) override { return false; }
    bool XPaging_SetBkColor(int id, COLORREF colour) override { return false; }
    bool XPaging_SetTotalPageTextColor(int id, COLORREF colour) override { return false; }
    bool XPaging_SetItemBorderColor(int id, COLORREF, COLORREF, COLORREF) override { return false; }
    bool XPaging_SetItemBkColor(int id, COLORREF, COLORREF, COLORREF) override { return false; }
    bool XPaging_SetItemTextColor(int id, COLORREF, COLORREF, COLORREF) override { return false; }
    bool XPaging_GetReqSize(int id, int& width, int& height) override { return false; }
    bool XPaging_SetMaxPageCount(int id, int) override { return false; }
    bool XPaging_ClearPageInputInfo(int id) override { return false; }
    bool XPaging_InvalidateWnd(int id, bool erase) override { return false; }

protected:
    XPagingFamily();
    LRESULT OnXPagingItemClicked(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
