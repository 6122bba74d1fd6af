// The items of a tree view: who stands under whom, and which row each one has.
//
// Among siblings, besides their chain, the items form a search tree that counts rows and remembers the widest one. So
// an item's row, and the item of a row, are found in a few steps, however many there are and whatever is open.
#pragma once

#include "commctrl.h"

#include <memory>
#include <string>
#include <vector>

namespace controls {

class TreeItems;

struct TreeItem
{
    explicit TreeItem(TreeItems&);
    ~TreeItem();
    TreeItem(const TreeItem&) = delete;
    TreeItem& operator=(const TreeItem&) = delete;

    HTREEITEM handle = nullptr;
    std::string text;
    int image = 0, selectedImage = 0;
    UINT state = 0;    // TVIS_...
    int children = -1; // whether its owner says that there are some; -1: as it is
    LPARAM data = 0;
    int width = 0; // of its pictures and its label

    TreeItems& tree;
    bool isGoing = false; // its owner is just being told
    TreeItem *parent = nullptr, *previous = nullptr, *next = nullptr, *first = nullptr, *last = nullptr;

    bool IsOpen() const { return state & TVIS_EXPANDED && first; }
    bool HasChildren() const { return children < 0 ? first != nullptr : children != 0; }
    UINT StateImage() const { return state >> 12 & 0xF; }

private:
    friend class TreeItems;
    TreeItem* m_order = nullptr;                                        // the top of its children's search tree
    TreeItem *m_above = nullptr, *m_left = nullptr, *m_right = nullptr; // in its siblings' one
    UINT m_priority;
    int m_rows = 1, m_reach = 0; // with everything that is open under it, and with its left and right
};

class TreeItems
{
public:
    TreeItems();
    ~TreeItems();

    TreeItem& Root() { return m_root; } // stands above all and is not shown
    const TreeItem& Root() const { return m_root; }
    TreeItem* Find(HTREEITEM) const; // null unless it is one of this tree

    int Count() const { return m_count; }
    int Rows() const { return m_root.m_rows - 1; }
    int Reach(int indent) const { return Rows() ? m_root.m_reach - indent : 0; } // the widest row's right end

    void Insert(std::unique_ptr<TreeItem>, TreeItem& parent, TreeItem* previous); // null: as the first
    TreeItem* PlaceByText(const TreeItem& parent, const std::string& text) const; // the one before it
    // Takes an item and all under it out, parents before children; of the root, only what is under it.
    void TakeOut(TreeItem&, std::vector<std::unique_ptr<TreeItem>>& to);

    void Open(TreeItem&, bool);
    void SetIndent(int indent) { m_indent = indent; } // and call Resized for all
    void Resized(TreeItem& item) { SumUp(&item); }

    // --- rows: items whose parents are all open ---
    bool IsShown(const TreeItem&) const;
    int RowOf(const TreeItem&) const;
    int RowsOf(const TreeItem&) const; // with what is open under it
    TreeItem* At(int row) const;       // null past the last
    TreeItem* After(const TreeItem&) const;
    TreeItem* Before(const TreeItem&) const;
    int LevelOf(const TreeItem&) const; // 0 at the root
    static bool IsWithin(const TreeItem&, const TreeItem& branch);
    TreeItem* Following(const TreeItem&, const TreeItem& branch) const; // also a hidden one; null at the branch's end

private:
    static int RowsUnder(const TreeItem* order) { return order ? order->m_rows : 0; }
    bool Sum(TreeItem&) const;
    void SumUp(TreeItem*) const;
    void Lift(TreeItem&) const;
    void PutInOrder(TreeItem&) const;
    void TakeFromOrder(TreeItem&) const;

    TreeItem m_root;
    int m_count = 0, m_indent = 0;
};
}
