// Page bars with a field for the number.
#pragma once

#include "container/families/PagingFamily.h"

class CXPagingCtrl;

class XPagingFamily : public PagingFamily
{
public:
    bool XPaging_AddWnd(int x, int y, int width, int height, int& id) override;
    bool XPaging_SetTotalPageNum(int id, int total) override;
    bool XPaging_SetCurPageNo(int id, int page) override;
    int XPaging_GetCurPageNo(int id) override;
    bool XPaging_SetTextFont(int id, int size, const std::string& face) override;
    bool XPaging_SetBkColor(int id, COLORREF colour) override;
    bool XPaging_SetTotalPageTextColor(int id, COLORREF colour) override;
    bool XPaging_SetItemBorderColor(int id, COLORREF, COLORREF, COLORREF) override;
    bool XPaging_SetItemBkColor(int id, COLORREF, COLORREF, COLORREF) override;
    bool XPaging_SetItemTextColor(int id, COLORREF, COLORREF, COLORREF) override;
    bool XPaging_GetReqSize(int id, int& width, int& height) override;
    bool XPaging_SetMaxPageCount(int id, int) override;
    bool XPaging_ClearPageInputInfo(int id) override;
    bool XPaging_InvalidateWnd(int id, bool erase) override;

protected:
    XPagingFamily();
    LRESULT OnXPagingItemClicked(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithXPaging(int id, Call call, Answer otherwise = false) const
    {
        return With<CXPagingCtrl>(id, WT_XPaging, call, otherwise);
    }
};
