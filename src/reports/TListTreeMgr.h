// The items of a tree list: it owns them, links them, and knows where each shown one stands. Places and the width are
// worked out when somebody asks after a change, and kept until the next.
#pragma once

#include "reports/TListTreeItem.h"

#include <deque>

class AFX_EXT_CLASS TListTreeMgr
{
public:
    explicit TListTreeMgr(TListTree*);
    virtual ~TListTreeMgr();
    TListTreeMgr(const TListTreeMgr&) = delete;
    TListTreeMgr& operator=(const TListTreeMgr&) = delete;

    TListTreeItem* AddItem(TListTreeItem* parent); // null: a root
    void DeleteItem(TListTreeItem*);               // with all below it
    void Clear();

    int IsItemInTree(TListTreeItem* start, TListTreeItem*) const; // at or below start, or below a sibling after it
    TListTreeItem* FindItemRoot(TListTreeItem*) const;            // null for an item of another tree
    int GetChildCount(TListTreeItem*) const;
    int GetSiblingCount(TListTreeItem*) const; // itself too; 0 for a root
    TListTreeItem* GetRoot(int) const;
    int GetRootsCount() const { return static_cast<int>(m_roots.size()) - m_gaps; }
    int GetTreeDepth(TListTreeItem*) const; // levels below it, along first children
    int GetMaxWidth(TListTreeItem*) const;  // with its siblings after it, and all below them

    // Points are in the document. onMarker: on what opens and closes the item.
    TListTreeItem* GetListItem(CPoint, int& onMarker) const;
    TListTreeItem* GetItem(TListTreeItem* start, CPoint, int& onMarker) const; // among those of IsItemInTree

    // --- the shown items, from top to bottom ---
    struct Row
    {
        TListTreeItem* item;
        int top;
    };
    const std::vector<Row>& Rows() const;
    const Row* RowOf(const TListTreeItem*) const; // null while it is hidden
    int RowAt(int y) const;                       // the first that ends below; as many as there are behind the last
    int Height() const;
    int Width() const;                        // of the widest item, hidden ones included
    int WidthSeen(int top, int bottom) const; // of the widest row that has been in view, these included

    void PlacesChanged() { m_placed = false; }
    void MeasureAll(); // images have another size

    // The next in the order of the tree, within the subtree of `top`; null at its end.
    static TListTreeItem* Next(const TListTreeItem*, const TListTreeItem* top);

private:
    friend class TListTreeItem;
    void WidthGone(const TListTreeItem&); // or about to change
    void ItemGone(const TListTreeItem&);
    void DeleteAll();
    void CompactRoots() const;
    void Unlink(TListTreeItem*);
    void DeleteSubtree(TListTreeItem* top);
    static TListTreeItem* After(const TListTreeItem*, const TListTreeItem* top);

    TListTree* const m_tree;
    mutable std::deque<TListTreeItem*> m_roots; // null where one has gone, until somebody asks for them in order
    mutable int m_gaps = 0;
    size_t m_rootsGone = 0; // from the beginning

    mutable std::vector<Row> m_rows;
    mutable int m_height = 0;
    mutable bool m_placed = false;
    mutable int m_width = 0, m_widthSeen = 0;
    mutable bool m_isMeasured = false;
};
