// A node of the tree of panes. Private to it.
#pragma once

#include "docking/MultiPaneCtrl.h"

namespace docking {

// Pages that were moved unseen are painted with their background and frame.
constexpr UINT kWholePages = RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN | RDW_UPDATENOW;

struct PaneState
{
    CRect rect;     // where it was last laid out
    CRect splitter; // behind it; empty for the last one of a line
    double portion = 1;
};

struct PaneNode : _HNODE, GivenUpBefore<PaneNode>
{
    explicit PaneNode(PaneNode* p) : parent(p) {}

    PaneNode* parent;                                // null: the root
    std::vector<std::unique_ptr<PaneNode>> children; // a line's
    std::unique_ptr<TabCtrl> tabs;                   // a pane's
    bool horizontal = false;                         // a line whose nodes stand side by side
    __int64 data = 0;
    bool activeSplitter = true;
    bool complete = false; // the host knows of it

    PaneState now;
    PaneState saved; // while a splitter is dragged: what was, or what will be

    bool IsLine() const { return !children.empty(); }
    int Index() const
    {
        int index = 0;
        while (parent->children[index].get() != this)
            ++index;
        return index;
    }
    PaneNode* Child(int index) const
    {
        return index >= 0 && index < static_cast<int>(children.size()) ? children[index].get() : nullptr;
    }
    PaneNode* Previous() const { return parent ? parent->Child(Index() - 1) : nullptr; }
    PaneNode* Next() const { return parent ? parent->Child(Index() + 1) : nullptr; }
};
}
