// The tree list's life, items, selection and painting.
#include "reports/TListTree.h"

#include "windows/WindowHelpers.h"

static constexpr UINT kMarkers = 4000;

BEGIN_MESSAGE_MAP(TListTree, CScrollWnd)
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
END_MESSAGE_MAP()

TListTree::TListTree(int singleOpen) : m_singleOpen(singleOpen)
{
    // The marker bitmap is looked up under the application's module state, whichever module the
    // caller belongs to.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    CBitmap pictures;
    if (pictures.LoadBitmap(kMarkers)) {
        m_markers.Create(9, 9, ILC_COLOR24 | ILC_MASK, 0, 4);
        // Red counts as transparent. Each marker type has its closed picture before its open one,
        // so type 1 uses pictures 2 and 3.
        m_markers.Add(&pictures, RGB(255, 0, 0));
    }
}

TListTree::~TListTree()
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    // This has to come here: m_items and the other members are gone before the base class's
    // destructor runs.
    EndWindow(*this);
}

TListTree* TListTree::CreatTListTree(CWnd* parent, const RECT& rect, DWORD style, UINT id, int singleOpen)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    auto tree = new TListTree(singleOpen);
    tree->Create(parent, rect, style, id);
    // The caller owns the tree and gives it back through DeleteTListTree.
    return tree;
}

void TListTree::DeleteTListTree(TListTree* tree)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    delete tree;
}

ITListTree* CreateTListTree(CWnd* parent, const RECT* rect, DWORD style, UINT id, int singleOpen)
{
    return TListTree::CreatTListTree(parent, rect ? *rect : CRect(0, 0, 0, 0), style, id, singleOpen);
}

// A null pointer, or a tree of another class, comes out of the cast as null, and deleting null
// does nothing.
void DeleteTListTree(ITListTree* tree) { TListTree::DeleteTListTree(dynamic_cast<TListTree*>(tree)); }

void TListTree::PreSubclassWindow()
{
    CScrollWnd::PreSubclassWindow();
    // A host that asks for a plain border gets a sunken edge as well; the frame is worked out anew
    // because the window exists already.
    if (GetStyle() & WS_BORDER)
        ModifyStyleEx(0, WS_EX_CLIENTEDGE, SWP_FRAMECHANGED);
}

void TListTree::ReSize(const RECT* rect, int repaint)
{
    if (rect)
        MoveWindow(rect, repaint);
}

void TListTree::SetMessageHandle(HWND window, UINT doubleClickMessage, UINT clickMessage)
{
    // An item copies the window when it is added but reads both message numbers from the tree when
    // it sends, so new numbers hold for old items too.
    m_messageWindow = window;
    m_doubleClickMessage = doubleClickMessage;
    m_clickMessage = clickMessage;
}

// --- looks ---

bool TListTree::TakeImages(CBitmap& pictures, int size, int grow, COLORREF mask)
{
    m_images.DeleteImageList();
    if (!m_images.Create(size, size, ILC_COLOR24 | ILC_MASK, 0, grow))
        return false;
    m_images.Add(&pictures, mask);
    m_imageSize = size;
    // The size of the images is part of where a text starts, so the widths measured before no
    // longer hold.
    m_items->MeasureAll();
    Repaint(*this);
    return true;
}

bool TListTree::SetImageList(UINT bitmapId, int size, int grow, COLORREF mask)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    m_images.DeleteImageList();
    CBitmap pictures;
    return pictures.LoadBitmap(bitmapId) && TakeImages(pictures, size, grow, mask);
}

bool TListTree::SetImageList(const std::string& path, int size, int count, COLORREF mask)
{
    m_images.DeleteImageList();
    Repaint(*this);
    // An empty path or numbers out of range are a way to take the images away, and count as
    // success.
    if (path.empty() || count < 1 || count > 99 || size < 1)
        return true;
    CBitmap pictures;
    // The file is stretched to the strip asked for: size 16 and count 4 load it as 64 by 16. If
    // loading fails, Attach gets null and answers false, so TakeImages is not reached.
    return pictures.Attach(LoadImage(nullptr, path.c_str(), IMAGE_BITMAP, size * count, size, LR_LOADFROMFILE))
           && TakeImages(pictures, size, count, mask);
}

void TListTree::SetBackColor(COLORREF first, COLORREF second, EGradientType type)
{
    m_backColours[0] = first;
    m_backColours[1] = second;
    m_gradient = type;
}

int TListTree::HideLine(bool hide)
{
    m_hidesLines = hide;
    Repaint(*this);
    return 1;
}

// --- items ---

static TListTreeItem* Own(ITListTreeItem* item) { return dynamic_cast<TListTreeItem*>(item); }

ITListTreeItem* TListTree::AddItem(ITListTreeItem* parent, int redraw) { return AddItem(Own(parent), redraw); }

int TListTree::SetOpenList(ITListTreeItem* item, int open, int recursive)
{
    return SetOpenList(Own(item), open, recursive);
}

void TListTree::DeleteItem(ITListTreeItem* item, int redraw) { DeleteItem(Own(item), redraw); }

int TListTree::GoToItem(ITListTreeItem* item) { return GoToItem(Own(item)); }

int TListTree::SetSelectItem(ITListTreeItem* item) { return SetSelectItem(Own(item)); }

TListTreeItem* TListTree::AddItem(TListTreeItem* parent, int redraw)
{
    // A single-open tree takes children below roots only. Deeper ones are refused with null, which
    // callers must expect.
    if (m_singleOpen && parent && parent->m_depth > 0)
        return nullptr;
    TListTreeItem* item = m_items->AddItem(parent);
    item->m_messageWindow = m_messageWindow;
    item->m_backColour = m_backColours[0];
    if (redraw)
        Repaint(*this);
    return item;
}

void TListTree::DeleteItem(TListTreeItem* item, int redraw)
{
    if (!item)
        return;
    m_items->DeleteItem(item);
    if (redraw)
        Repaint(*this);
}

// Drops what the tree remembers of a branch. It climbs from each kept item through its parents, so
// it must run while these still exist. With C below B and C selected, forgetting B finds B on the
// way up from C and drops C.
void TListTree::Forget(const TListTreeItem* item)
{
    const auto goes = [item](const TListTreeItem* other) {
        while (other && other != item)
            other = other->m_parent;
        // With no item given the climb ends at null and everything goes; with one given, a kept
        // pointer that is null already just stays so.
        return other || !item;
    };
    std::erase_if(m_selection, goes);
    for (TListTreeItem** kept : {&m_openItem, &m_marked, &m_pressed})
        if (goes(*kept))
            *kept = nullptr;
}

void TListTree::Clear(int redraw)
{
    m_items->Clear();
    if (redraw)
        Repaint(*this);
}

int TListTree::SetOpenList(TListTreeItem* item, int open, int recursive)
{
    if (!item)
        return 0;
    m_items->PlacesChanged();
    item->m_open = open;
    if (m_singleOpen) {
        // Opening B while A is open closes A and keeps B as the open branch. Closing B leaves
        // m_openItem on it, so opening it again closes nothing else. Here recursive has no effect.
        if (open && m_openItem != item) {
            if (m_openItem)
                m_openItem->m_open = false;
            m_openItem = item;
        }
        return 1;
    }
    if (recursive)
        for (TListTreeItem* below = item; below; below = TListTreeMgr::Next(below, item))
            below->m_open = open;
    // The flag is set even on an item without children; the answer 0 only tells that there was
    // nothing to show.
    return item->IsParent();
}

// Finds the first item whose whole text is equal; a part of it does not count. Without a start the
// roots are searched in turn, each with its branch.
TListTreeItem* TListTree::FindItem(const char* text, TListTreeItem* start, int matchCase)
{
    const auto search = [&](TListTreeItem* top) {
        TListTreeItem* item = top;
        while (item && (matchCase ? strcmp : _stricmp)(item->m_text, text))
            item = TListTreeMgr::Next(item, top);
        return item;
    };
    if (!text || start)
        return text ? search(start) : nullptr;
    for (int root = 0; root < m_items->GetRootsCount(); ++root)
        if (TListTreeItem* found = search(m_items->GetRoot(root)))
            return found;
    return nullptr;
}

// --- selection ---

void TListTree::SetSelection(std::vector<TListTreeItem*> items)
{
    // The marked item need not be in m_selection, so the loop below could miss it.
    if (m_marked)
        std::exchange(m_marked, nullptr)->Mark(false, false);
    for (TListTreeItem* item : m_selection)
        item->Mark(false, false);
    m_selection = std::move(items);
    // Marking comes after all unmarking, so an item in both the old and the new selection ends up
    // selected.
    for (TListTreeItem* item : m_selection)
        item->Mark(true, true);
    Repaint(*this);
}

ITListTreeItem* TListTree::GetSelectItem() { return m_several || m_selection.empty() ? nullptr : m_selection.back(); }

int TListTree::SetSelectItem(TListTreeItem* item)
{
    if (!item)
        return 0;
    // An item that is not in this tree clears the selection and answers 0, whereas null above
    // leaves the selection alone.
    const bool isOwn = m_items->FindItemRoot(item);
    SetSelection(isOwn ? std::vector {item} : std::vector<TListTreeItem*>());
    return isOwn;
}

int TListTree::GoToItem(TListTreeItem* item)
{
    // This closes the branch open so far. For a child, the loop below then opens its parent, which
    // closes the child again and leaves the parent as the open branch.
    if (m_singleOpen && m_items->FindItemRoot(item))
        SetOpenList(item, 1, 0);
    if (!SetSelectItem(item))
        return 0;
    for (TListTreeItem* above = item->m_parent; above; above = above->m_parent)
        SetOpenList(above, 1, 0);
    // Without a window the item is still selected and its parents open; there is just nothing to
    // scroll.
    if (!m_hWnd)
        return 1;
    // The scroll range must take in the rows just opened before the page can move to them.
    AdjustScroll();
    CRect client;
    GetClientRect(client);
    // A tree that fits the window stays where it is. Otherwise the item's row goes to the top; it
    // has one, since all its parents are open by now.
    if (GetTreeHigh() > client.Height())
        ScrollToPosition(CPoint(0, m_items->RowOf(item)->top));
    return 1;
}

// --- painting ---

void TListTree::OnInitialUpdate() { SetScrollSizes(MM_TEXT, CSize(1000, 1000), CSize(100, 100), CSize(10, 10)); }

void TListTree::AdjustScroll()
{
    const CSize size(WidthSeen(), GetTreeHigh());
    // Every painting comes through here, so the sizes are set only when they differ.
    if (size != GetTotalSize())
        SetScrollSizes(MM_TEXT, size, CSize(100, 100), CSize(10, 10));
}

int TListTree::RowWidth() const
{
    CRect client(0, 0, 0, 0);
    if (m_hWnd)
        GetClientRect(client);
    // Rows reach at least to the window's right edge, so a selected one is filled across: a window
    // 200 wide with texts up to 320 gives 320, one 400 wide gives 400.
    return std::max(client.Width(), WidthSeen());
}

// The row that a bar at the bottom would cover counts, too: else the bar could come and go with every paint.
int TListTree::WidthSeen() const
{
    CSize client(0, 0), bars;
    if (m_hWnd)
        GetTrueClientSize(client, bars);
    const int top = m_hWnd ? GetScrollPosition().y : 0;
    return m_items->WidthSeen(top, top + client.cy);
}

// Fewer rows can move what is in view: before it is painted, not amid that.
// A gradient and the width of the focus stay with the window when the rows scroll.
void TListTree::OnPaint()
{
    AdjustScroll();
    const CPoint at = GetScrollPosition(), before = std::exchange(m_paintedAt, at);
    // A plain tree scrolled only up or down keeps the rows already painted. Scrolled sideways with
    // the focus, it would keep a piece of the old focus frame.
    if (IsGradient() ? at != before : at.x != before.x && GetFocus() == this)
        Repaint(*this);
    CScrollWnd::OnPaint();
}

void TListTree::OnDraw(CDC* dc)
{
    CRect client;
    GetClientRect(client);
    // From here on the rectangle is in the document's coordinates, as the tops of the rows are.
    client += GetScrollPosition();
    if (IsGradient())
        CGradient::DrawGradient(dc, client, m_backColours[0], m_backColours[1], m_gradient);
    else
        dc->FillSolidRect(client, m_backColours[0]);

    const auto& rows = m_items->Rows();
    const int width = RowWidth();
    // Only rows in sight are drawn, and so measured. With rows 17 high, a page at 170 and a window
    // 100 high, these are rows 10 to 15, counted from 0; the next would start at 272, past 270.
    for (size_t row = m_items->RowAt(client.top); row < rows.size() && rows[row].top < client.bottom; ++row)
        rows[row].item->Draw(dc, 0, rows[row].top, width, 1);
    // The frame is drawn last, over the row's fill, and inverts what lies below it, so a second
    // drawing would wipe it out.
    if (const auto* focus = GetFocus() == this ? FocusRow() : nullptr)
        dc->DrawFocusRect(CRect(client.left, focus->top, client.right, focus->top + focus->item->m_height));
}
