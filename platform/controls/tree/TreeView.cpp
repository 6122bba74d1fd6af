// The tree view's items as its owner sees them, and its look.
#include "controls/tree/TreeView.h"

#include "kernel/Handles.h"

namespace controls {

// Answers the messages by which an owner adds, reads, changes, walks and deletes items, and those
// that set the tree's colours, images, indent and row height. Handle hands each message to the
// group handlers, where an empty Answer, unlike 0, leaves the message unanswered. Items live in
// m_items; a deletion moves them to m_going first, so the owner hears of each only once the tree
// is whole again. The owner may call back during such a notice, so items are then found anew by
// handle. Scroll bars are mostly just marked stale, and Settle brings them up to date before
// painting.
static const ATOM g_class = Control::RegisterAs<TreeView>(WC_TREEVIEW, CS_DBLCLKS);

constexpr int kIndent = 19, kLeastIndent = 11; // a button has room in it

TreeView::TreeView(HWND window)
    : StandardControl(window, static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT))), m_indent(kIndent)
{
    // The items are told the indent as well, so it has to change in both places before MeasureAll
    // runs, here and in TVM_SETINDENT.
    m_items.SetIndent(m_indent);
    MeasureAll();
}

LRESULT TreeView::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    return AnswerBy<TreeView>({&TreeView::OnInput, &TreeView::OnItems, &TreeView::OnChoices, &TreeView::OnPlaces,
                               &TreeView::OnEditing, &TreeView::OnLook, &TreeView::OnWindow},
                              message, wParam, lParam);
}

TreeView::Answer TreeView::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_DESTROY:
        m_selected = nullptr; // nobody needs to hear that it is left
        // With m_selected already null, no TVN_SELCHANGED goes out, but TVN_DELETEITEM still does,
        // so the owner can free what it keeps in each item's data.
        DeleteAll();
        return 0;
    case WM_SETFONT:
        // The font goes to the base class first, because MeasureAll has to measure with the new
        // one.
        StandardControl::Handle(message, wParam, FALSE);
        MeasureAll();
        return 0;
    case WM_SIZE:
        // Showing or hiding a scroll bar changes the client area and sends WM_SIZE from inside
        // UpdateBars; the flag keeps that from starting it again.
        if (!m_isUpdatingBars)
            UpdateBars();
        return 0;
    case WM_STYLECHANGED: {
        const auto& style = *reinterpret_cast<const STYLESTRUCT*>(lParam);
        // The XOR leaves the bits that differ, and LOWORD keeps the lower 16, where the TVS_
        // styles are. A change of WS_VISIBLE, say, is in the upper half and costs no repaint.
        if (wParam == WPARAM(GWL_STYLE) && LOWORD(style.styleOld ^ style.styleNew)) { // the tree's own half
            UpdateBarsLater();
            Repaint();
        }
        return {};
    }
    case WM_SETREDRAW:
        // The default handling comes first: it turns drawing on again, and before that a Repaint
        // would have no effect.
        Default(message, wParam, lParam);
        if (wParam)
            Repaint();
        return 0;
    case WM_ERASEBKGND: {
        Fill(reinterpret_cast<HDC>(wParam), Client(), Back());
        return TRUE;
    }
    // Stale bars can still move the first row, so they are settled before anything is drawn. The
    // painting itself is left to others by the empty answer.
    case WM_PAINT: Settle(); return {};
    default: return {};
    }
}

TreeView::Answer TreeView::OnLook(UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto setColour = [&](COLORREF& colour) {
        const COLORREF before = std::exchange(colour, static_cast<COLORREF>(lParam));
        if (before != colour)
            Repaint();
        return static_cast<LRESULT>(before);
    };
    // Any list other than TVSIL_STATE means the normal images. The lists stay the owner's: a
    // replaced one is handed back, not destroyed.
    HIMAGELIST& images = wParam == TVSIL_STATE ? m_stateImages : m_images;
    switch (message) {
    case TVM_SETBKCOLOR: return setColour(m_back);
    case TVM_SETTEXTCOLOR: return setColour(m_text);
    case TVM_SETINSERTMARKCOLOR: return static_cast<LRESULT>(std::exchange(m_insertMark, COLORREF(lParam)));
    case TVM_GETBKCOLOR: return static_cast<LRESULT>(m_back);
    case TVM_GETTEXTCOLOR: return static_cast<LRESULT>(m_text);
    case TVM_GETINSERTMARKCOLOR: return static_cast<LRESULT>(m_insertMark);
    case TVM_GETIMAGELIST: return reinterpret_cast<LRESULT>(images);
    case TVM_SETIMAGELIST: {
        const HIMAGELIST before = std::exchange(images, reinterpret_cast<HIMAGELIST>(lParam));
        MeasureAll();
        return reinterpret_cast<LRESULT>(before);
    }
    case TVM_GETINDENT: return m_indent;
    case TVM_SETINDENT:
        // Narrower wishes are raised to the least: 5 becomes 11, while 30 stays 30.
        m_indent = std::max(kLeastIndent, static_cast<int>(wParam));
        m_items.SetIndent(m_indent);
        MeasureAll();
        return 0;
    case TVM_GETITEMHEIGHT: return m_rowHeight;
    case TVM_SETITEMHEIGHT: {
        // Read before MeasureAll, which works out m_rowHeight anew from m_ownHeight. A height of
        // -1 goes back to what font and images want.
        const int before = m_rowHeight;
        m_ownHeight = static_cast<int>(wParam);
        MeasureAll();
        return before;
    }
    default: return {};
    }
}

// --- items ---

TreeView::Answer TreeView::OnItems(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Only TVM_DELETEITEM and TVM_GETNEXTITEM carry a handle here; for the others lParam points to
    // a structure and this value goes unused.
    const auto handle = reinterpret_cast<HTREEITEM>(lParam);
    switch (message) {
    case TVM_INSERTITEM: return reinterpret_cast<LRESULT>(Insert(*reinterpret_cast<const TVINSERTSTRUCT*>(lParam)));
    case TVM_DELETEITEM:
        if (handle == TVI_ROOT)
            DeleteAll();
        else if (TreeItem* const item = Item(handle))
            Delete(*item);
        else
            return FALSE;
        return TRUE;
    case TVM_GETCOUNT: return m_items.Count();
    case TVM_GETITEM: return Describe(*reinterpret_cast<TVITEM*>(lParam));
    case TVM_SETITEM: return Change(*reinterpret_cast<const TVITEM*>(lParam));
    case TVM_GETNEXTITEM: {
        // Null and TVI_ROOT both stand for the hidden root, so TVGN_CHILD gives the first top
        // item. A handle that is no longer known gives null, with which Related still answers the
        // relations that need no item, such as the selected one.
        const TreeItem* const from = handle && handle != TVI_ROOT ? Item(handle) : &m_items.Root();
        return reinterpret_cast<LRESULT>(HandleOf(Related(from, static_cast<UINT>(wParam))));
    }
    default: return {};
    }
}

TreeItem* TreeView::Item(HTREEITEM handle) const
{
    TreeItem* const item = m_items.Find(handle);
    return item && !item->isGoing ? item : nullptr;
}

// The texts' own pointer may be null: an item without one.
static std::string textOf(const TVITEM& item) { return item.mask & TVIF_TEXT && item.pszText ? item.pszText : ""; }

// The item is built aside and joins the tree only when parent, place and handle are all found.
// Each early return therefore leaves the tree as it was, and the unique_ptr frees the item.
HTREEITEM TreeView::Insert(const TVINSERTSTRUCT& insert)
{
    const bool atRoot = !insert.hParent || insert.hParent == TVI_ROOT;
    TreeItem* const parent = atRoot ? &m_items.Root() : Item(insert.hParent);
    if (!parent || !Lives())
        return nullptr;

    const TVITEM& from = insert.item;
    auto item = std::make_unique<TreeItem>(m_items);
    item->text = textOf(from);
    if (from.mask & TVIF_IMAGE)
        item->image = from.iImage;
    if (from.mask & TVIF_SELECTEDIMAGE)
        item->selectedImage = from.iSelectedImage;
    if (from.mask & TVIF_STATE)
        item->state = from.state & from.stateMask;
    if (from.mask & TVIF_CHILDREN)
        item->children = from.cChildren;
    if (from.mask & TVIF_PARAM)
        item->data = from.lParam;
    // Measured after text and state are set, since a bold label and a state image take room of
    // their own.
    item->width = WidthOf(*item);

    // The new item goes after this one; null puts it first. A null hInsertAfter counts as
    // TVI_LAST, and a given sibling must really be a child of this parent.
    TreeItem* previous = parent->last;
    if (insert.hInsertAfter == TVI_FIRST)
        previous = nullptr;
    else if (insert.hInsertAfter == TVI_SORT)
        previous = m_items.PlaceByText(*parent, item->text);
    else if (insert.hInsertAfter && insert.hInsertAfter != TVI_LAST)
        if (previous = Item(insert.hInsertAfter); !previous || previous->parent != parent)
            return nullptr;
    // The registered address stays right when the unique_ptr is moved into the tree, because only
    // the pointer moves, not the item.
    item->handle = static_cast<HTREEITEM>(kernel::Register(kernel::Kind::TreeItem, item.get()));
    if (!item->handle)
        return nullptr;

    TreeItem& added = *item;
    m_items.Insert(std::move(item), *parent, previous);
    if (m_items.IsShown(added)) {
        // If the sibling before is at row 4 and takes 3 rows with its open children, the new item
        // is at row 7 and repainting starts at 7 - 3 = 4. Without a sibling it starts one row up,
        // at the parent.
        const int row = m_items.RowOf(added);
        // The line from the one before it goes on; or its parent gets a button.
        RowsChanged(row, m_items.RowsOf(added), previous ? row - m_items.RowsOf(*previous) : row - 1);
    } else if (parent->first == parent->last && m_items.IsShown(*parent)) {
        RepaintRow(*parent);
    }
    return added.handle;
}

void TreeView::Delete(TreeItem& branch)
{
    // LeaveBranch may notify the owner, who may delete this very branch. The reference is then
    // dead, so only the saved handle is used to ask whether the item is still there.
    const HTREEITEM handle = branch.handle;
    LeaveBranch(branch);
    if (!Item(handle))
        return;
    // Rows, previous sibling and parent are all read before TakeOut, after which the branch has no
    // place in the tree to ask about.
    const bool isShown = m_items.IsShown(branch);
    const int row = isShown ? m_items.RowOf(branch) : 0, rows = m_items.RowsOf(branch);
    const int before = !isShown ? 0 : branch.previous ? m_items.RowOf(*branch.previous) : row - 1;
    TreeItem* const parent = branch.parent;
    m_items.TakeOut(branch, m_going);
    if (isShown)
        RowsChanged(row, -rows, before);
    else if (!parent->first && m_items.IsShown(*parent))
        RepaintRow(*parent);
    // Comes last, as the owner may change the tree or end the window while it is told; nothing of
    // the tree is used after it.
    TellGoing();
}

void TreeView::DeleteAll()
{
    // The edit is dropped first, while the item under the editor still exists.
    EndEdit(false);
    if (m_items.Count()) {
        // Both pointers are cleared before the items go. The local copy can still be described
        // below, since the items wait in m_going until TellGoing frees them.
        const TreeItem* const selected = std::exchange(m_selected, nullptr);
        m_dropTarget = nullptr;
        m_items.TakeOut(m_items.Root(), m_going);
        m_top = m_scrolled = 0;
        UpdateBarsLater();
        Repaint();
        if (selected)
            Tell(TVN_SELCHANGED, TVC_UNKNOWN, selected, nullptr);
    }
    TellGoing();
}

// Children before their parents. The owner may delete more meanwhile, or the window: all of them are told here.
void TreeView::TellGoing()
{
    while (!m_going.empty()) {
        // Taken off the list before the owner hears of it, so a deletion made in the notice can
        // add to m_going and run this loop from within. The item itself lives until the end of
        // this round.
        const std::unique_ptr<TreeItem> item = std::move(m_going.back());
        m_going.pop_back();
        Tell(TVN_DELETEITEM, 0, item.get(), nullptr);
    }
}

bool TreeView::Describe(TVITEM& to) const
{
    const TreeItem* const item = m_items.Find(to.hItem); // also one that is going: its owner asks for its data
    if (!item)
        return false;
    // The size includes the closing null: with cchTextMax 4, "abcdef" comes back as "abc".
    if (to.mask & TVIF_TEXT && to.pszText && to.cchTextMax > 0)
        lstrcpyn(to.pszText, item->text.c_str(), to.cchTextMax);
    if (to.mask & TVIF_IMAGE)
        to.iImage = item->image;
    if (to.mask & TVIF_SELECTEDIMAGE)
        to.iSelectedImage = item->selectedImage;
    if (to.mask & TVIF_STATE)
        to.state = item->state;
    if (to.mask & TVIF_CHILDREN)
        to.cChildren = item->HasChildren();
    if (to.mask & TVIF_PARAM)
        to.lParam = item->data;
    return true;
}

bool TreeView::Change(const TVITEM& from)
{
    TreeItem* const item = Item(from.hItem);
    if (!item)
        return false;
    bool looksOther = false;
    // Copies a part only if the mask names it and it differs. The owner's data is never drawn, so
    // a change of it alone asks for no repaint.
    const auto set = [&](UINT part, auto& value, const auto& other) {
        if (!(from.mask & part) || value == other)
            return;
        value = other;
        looksOther |= part != TVIF_PARAM;
    };
    set(TVIF_TEXT, item->text, textOf(from));
    set(TVIF_IMAGE, item->image, from.iImage);
    set(TVIF_SELECTEDIMAGE, item->selectedImage, from.iSelectedImage);
    set(TVIF_CHILDREN, item->children, from.cChildren);
    set(TVIF_PARAM, item->data, from.lParam);
    // Bits outside stateMask keep their value: state 0x22 with mask 0x20 and new state 0 becomes
    // 0x02.
    if (from.mask & TVIF_STATE)
        SetState(*item, (item->state & ~from.stateMask) | (from.state & from.stateMask));
    if (looksOther)
        RepaintRow(*item);
    // Measured after the state as well as the text, as turning bold on or off changes the width
    // too.
    if (const int width = WidthOf(*item); width != item->width) {
        item->width = width;
        m_items.Resized(*item);
        UpdateBarsLater();
    }
    return true;
}

void TreeView::SetState(TreeItem& item, UINT state)
{
    const UINT changed = item.state ^ state;
    if (!changed)
        return;
    // TVIS_EXPANDED is held back because SetOpen has to make that change along with the rows.
    // Going from 0x02 to 0x22, the state stays 0x02 here and SetOpen is then called with true.
    item.state ^= changed & ~TVIS_EXPANDED;
    RepaintRow(item);
    if (changed & TVIS_EXPANDED)
        SetOpen(item, state & TVIS_EXPANDED);
}

TreeItem* TreeView::Related(const TreeItem* item, UINT relation) const
{
    // These relations need no item, or take the root as well. Those in the second switch need a
    // real item, so null and the root are turned away in between.
    switch (relation) {
    case TVGN_ROOT: return m_items.Root().first;
    case TVGN_CARET: return m_selected;
    case TVGN_DROPHILITE: return m_dropTarget;
    case TVGN_FIRSTVISIBLE: return m_items.At(m_top);
    case TVGN_CHILD: return item ? item->first : nullptr;
    }
    if (!item || item == &m_items.Root())
        return nullptr;
    switch (relation) {
    case TVGN_NEXT: return item->next;
    case TVGN_PREVIOUS: return item->previous;
    // The hidden root is not given out: a top item has no parent as far as the owner can see.
    case TVGN_PARENT: return item->parent == &m_items.Root() ? nullptr : item->parent;
    case TVGN_NEXTVISIBLE: return m_items.After(*item);
    case TVGN_PREVIOUSVISIBLE: return m_items.Before(*item);
    default: return nullptr;
    }
}

bool TreeView::Tell(UINT code, UINT action, const TreeItem* from, const TreeItem* to) const
{
    // Without an item the structure stays all zero, as for the missing side of a change.
    const auto describe = [](const TreeItem* item) {
        TVITEM known {};
        if (item) {
            known.mask = TVIF_HANDLE | TVIF_STATE | TVIF_PARAM;
            known.hItem = item->handle;
            known.state = item->state;
            known.lParam = item->data;
        }
        return known;
    };
    NMTREEVIEW change {{}, action, describe(from), describe(to), {}};
    // Once the window is ending nobody is asked, and the answer is false.
    return Lives() && Notify(code, change) != 0;
}
}
