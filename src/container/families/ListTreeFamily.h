// Trees in a list. The host knows their items by numbers, which no two items of a container ever share.
#pragma once

#include "container/families/ComboTreeFamily.h"

#include <array>

class TListTree;
class TListTreeItem;

class ListTreeFamily : public ComboTreeFamily
{
public:
    bool ListTree_AddWnd(int x, int y, int width, int height, int& id, int border) override;
    bool ListTree_SetImageList(const int& id, const std::string& bitmapPath, int size, int count,
                               COLORREF mask) override;
    void ListTree_SetBkColor(const int& id, COLORREF, COLORREF, int type) override;
    void ListTree_SetClrAttr(const int& id, COLORREF colour1, COLORREF colour2, COLORREF colour3,
                             COLORREF colour4) override;
    int ListTree_NewRootItem(const int& id, const std::string& name, int bold) override;
    int ListTree_AddItem(const int& id, const std::string& name, int bold, int parentItem) override;
    void ListTree_SetItemImage(const int& id, const int& item, int image1, int image2) override;
    void ListTree_ChangeItemName(const int& id, const int& item, const std::string& name) override;
    void ListTree_SetSelectItem(const int& id, const int& item) override;
    int ListTree_GetSelectItem(const int& id) override;
    void ListTree_DeleteItem(const int& id, const int& item) override;
    void ListTree_SetbOpenItem(const int& id, const int& item, int open) override;
    void ListTree_ClearInfo(const int& id); // no items, and new ones in the tree's own colours

protected:
    ListTreeFamily();
    LRESULT OnListTreeButtonDbl(WPARAM item, LPARAM);
    LRESULT OnListTreeButtonClk(WPARAM item, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    typedef std::array<COLORREF, 4> Colours; // selected items: back with the focus, without; text with it, without

    template <class Call, class Answer = bool> Answer WithTree(int id, Call call, Answer otherwise = false) const
    {
        return With<TListTree>(id, WT_ListTree, call, otherwise);
    }
    template <class Call> void ChangeItem(int id, int item, Call); // and shows it
    TListTreeItem* ListTree_GetItem(int id, int item) const;       // null for an item of another tree
    int NewItem(int id, const std::string& name, int bold, TListTreeItem* parent);
    void ForgetItems(int id);
    void ListTree_Flush(int id);
    void TellOfItem(WPARAM item, void (CContainerListener::*event)(int, int, const std::string&));

    struct ListTreeItem
    {
        int tree;
        TListTreeItem* item;
    };
    int m_nListTreeItemID = -1; // the last one given
    std::unordered_map<int, ListTreeItem> m_mapListTreeItem;
    std::unordered_map<const TListTreeItem*, int> m_listTreeNumbers; // the same the other way round
    std::map<int, Colours> m_mapListTreeClr;                         // of the items that a tree gets next
};
