// Trees in a list. Still to come.
#pragma once

#include "container/families/ComboTreeFamily.h"

class ListTreeFamily : public ComboTreeFamily
{
public:
    bool ListTree_AddWnd(int x, int y, int width, int height, int& id, int border) override { return false; }
    bool ListTree_SetImageList(const int& id, const std::string& bitmapPath, int size, int count,
                               COLORREF mask) override
    {
        return false;
    }
    void ListTree_SetBkColor(const int& id, COLORREF, COLORREF, int type) override {}
    void ListTree_SetClrAttr(const int& id, COLORREF colour1, COLORREF colour2, COLORREF colour3,
                             COLORREF colour4) override
    {
    }
    int ListTree_NewRootItem(const int& id, const std::string& name, int bold) override { return -1; }
    int ListTree_AddItem(const int& id, const std::string& name, int bold, int parentItem) override { return -1; }
    void ListTree_SetItemImage(const int& id, const int& item, int image1, int image2) override {}
    void ListTree_ChangeItemName(const int& id, const int& item, const std::string& name) override {}
    void ListTree_SetSelectItem(const int& id, const int& item) override {}
    int ListTree_GetSelectItem(const int& id) override { return -1; }
    void ListTree_DeleteItem(const int& id, const int& item) override {}
    void ListTree_SetbOpenItem(const int& id, const int& item, int open) override {}

protected:
    ListTreeFamily();
    LRESULT OnListTreeButtonDbl(WPARAM, LPARAM);
    LRESULT OnListTreeButtonClk(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
