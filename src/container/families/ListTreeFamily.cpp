#include "container/families/ListTreeFamily.h"

#include "reports/TListTree.h"

BEGIN_MESSAGE_MAP(ListTreeFamily, ComboTreeFamily)
    ON_MESSAGE(kListTreeDblClicked, OnListTreeButtonDbl)
    ON_MESSAGE(kListTreeClicked, OnListTreeButtonClk)
END_MESSAGE_MAP()

ListTreeFamily::ListTreeFamily()
{
    Kind& tree = Of(WT_ListTree);
    tree.add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->ListTree_AddWnd(x, y, width, height, id, 0);
    };
    tree.flush = [this](int id) { ListTree_Flush(id); };
    tree.forget = [this](int id) { ListTree_ClearInfo(id); };
    tree.goesWithPage = true;
}

bool ListTreeFamily::ListTree_AddWnd(int x, int y, int width, int height, int& id, int border)
{
    const auto make = [=, this](const CRect& rect, UINT control) {
        const DWORD style = WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | (border ? WS_BORDER : 0);
        std::unique_ptr<TListTree> tree(TListTree::CreatTListTree(this, rect, style, control, 0));
        return tree->m_hWnd ? std::move(tree) : nullptr;
    };
    const auto fits = [border](TListTree& tree) { return !(tree.GetStyle() & WS_BORDER) == !border; };
    TListTree* tree = Add<TListTree>(WT_ListTree, x, y, width, height, id, make, fits);
    if (!tree)
        return false;
    tree->SetMessageHandle(m_hWnd, kListTreeDblClicked, kListTreeClicked);
    m_mapListTreeClr[id] = {0x0055F9, 0xD8E4FC, 0, 0};
    return true;
}

void ListTreeFamily::ListTree_Flush(int id)
{
    ForgetItems(id);
    WithTree(id, [](TListTree& tree) {
        tree.Clear(TRUE);
        tree.SetImageList("", 0, 0, 0);
        tree.SetBackColor(0xFFFFFF, 0xFFFFFF, GRADIENT_HORIZONTAL);
    });
}

void ListTreeFamily::ListTree_ClearInfo(const int& id)
{
    ForgetItems(id);
    m_mapListTreeClr.erase(id);
    WithTree(id, Pass(&TListTree::Clear, TRUE));
}

void ListTreeFamily::ForgetItems(int id)
{
    std::erase_if(m_mapListTreeItem, [&](const auto& entry) {
        const bool goes = entry.second.tree == id;
        if (goes)
            m_listTreeNumbers.erase(entry.second.item);
        return goes;
    });
}

// --- looks ---

bool ListTreeFamily::ListTree_SetImageList(const int& id, const std::string& bitmapPath, int size, int count,
                                           COLORREF mask)
{
    return WithTree(id, [&](TListTree& tree) { return tree.SetImageList(bitmapPath, size, count, mask); });
}

void ListTreeFamily::ListTree_SetBkColor(const int& id, COLORREF first, COLORREF second, int type)
{
    WithTree(id, [&](TListTree& tree) {
        tree.SetBackColor(first, second, static_cast<EGradientType>(type));
        tree.Invalidate(FALSE);
    });
}

void ListTreeFamily::ListTree_SetClrAttr(const int& id, COLORREF colour1, COLORREF colour2, COLORREF colour3,
                                         COLORREF colour4)
{
    WithTree(id, [&](TListTree&) { m_mapListTreeClr[id] = {colour1, colour2, colour3, colour4}; });
}

// --- items ---

TListTreeItem* ListTreeFamily::ListTree_GetItem(int id, int item) const
{
    const auto found = m_mapListTreeItem.find(item);
    return found != m_mapListTreeItem.end() && found->second.tree == id ? found->second.item : nullptr;
}

int ListTreeFamily::NewItem(int id, const std::string& name, int bold, TListTreeItem* parent)
{
    const auto make = [&](TListTree& tree) {
        TListTreeItem* item = tree.AddItem(parent, TRUE);
        if (!item)
            return -1;
        const Colours& colours = m_mapListTreeClr[id];
        item->SetBold(bold);
        item->SetBackClr(colours[0], 1);
        item->SetUnFocusBackClr(colours[1]);
        item->SetTextClr(colours[2], 1);
        item->SetUnFocusTextClr(colours[3]);
        item->SetText(name.c_str());
        item->SetData(id);
        m_mapListTreeItem[++m_nListTreeItemID] = {id, item};
        return m_listTreeNumbers[item] = m_nListTreeItemID;
    };
    return WithTree(id, make, -1);
}

int ListTreeFamily::ListTree_NewRootItem(const int& id, const std::string& name, int bold)
{
    return NewItem(id, name, bold, nullptr);
}

int ListTreeFamily::ListTree_AddItem(const int& id, const std::string& name, int bold, int parentItem)
{
    TListTreeItem* parent = ListTree_GetItem(id, parentItem);
    return parent ? NewItem(id, name, bold, parent) : -1;
}

template <class Call> void ListTreeFamily::ChangeItem(int id, int item, Call change)
{
    TListTreeItem* found = ListTree_GetItem(id, item);
    if (!found)
        return;
    WithTree(id, [&](TListTree& tree) {
        change(tree, found);
        tree.Invalidate(FALSE);
    });
}

void ListTreeFamily::ListTree_SetItemImage(const int& id, const int& item, int image1, int image2)
{
    ChangeItem(id, item, [&](TListTree&, TListTreeItem* found) { found->SetImage(image1, image2); });
}

void ListTreeFamily::ListTree_ChangeItemName(const int& id, const int& item, const std::string& name)
{
    ChangeItem(id, item, [&](TListTree&, TListTreeItem* found) { found->SetText(name.c_str()); });
}

void ListTreeFamily::ListTree_SetSelectItem(const int& id, const int& item)
{
    ChangeItem(id, item, [](TListTree& tree, TListTreeItem* found) { tree.GoToItem(found); });
}

void ListTreeFamily::ListTree_SetbOpenItem(const int& id, const int& item, int open)
{
    ChangeItem(id, item, [&](TListTree& tree, TListTreeItem* found) { tree.SetOpenList(found, open, 0); });
}

int ListTreeFamily::ListTree_GetSelectItem(const int& id)
{
    const auto number = [&](TListTree& tree) {
        const auto found = m_listTreeNumbers.find(static_cast<TListTreeItem*>(tree.GetSelectItem()));
        return found == m_listTreeNumbers.end() ? -1 : found->second;
    };
    return WithTree(id, number, -1);
}

void ListTreeFamily::ListTree_DeleteItem(const int& id, const int& item)
{
    ChangeItem(id, item, [&](TListTree& tree, TListTreeItem* found) {
        for (const TListTreeItem* below = found; below; below = TListTreeMgr::Next(below, found)) {
            const auto number = m_listTreeNumbers.find(below);
            m_mapListTreeItem.erase(number->second);
            m_listTreeNumbers.erase(number);
        }
        tree.DeleteItem(found, TRUE);
    });
}

// --- messages ---

// They name the item by its address, which may be gone: it is looked up first.
void ListTreeFamily::TellOfItem(WPARAM item, void (CContainerListener::*event)(int, int, const std::string&))
{
    const auto number = m_listTreeNumbers.find(reinterpret_cast<const TListTreeItem*>(item));
    if (number == m_listTreeNumbers.end())
        return;
    const std::string text(number->first->GetText());
    TellOf(m_mapListTreeItem[number->second].tree, event, int(number->second), text);
}

LRESULT ListTreeFamily::OnListTreeButtonDbl(WPARAM item, LPARAM)
{
    TellOfItem(item, &CContainerListener::OnListTreeButtonDbl);
    return 1;
}

LRESULT ListTreeFamily::OnListTreeButtonClk(WPARAM item, LPARAM)
{
    TellOfItem(item, &CContainerListener::OnListTreeButtonClk);
    return 1;
}
