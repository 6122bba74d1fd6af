// Where the tree view's rows and their parts are, and how it scrolls: by whole rows, and sideways by pixels.
#include "controls/tree/TreeView.h"

namespace controls {

// The padding counts on both sides of a label, the gap once, after the image.
constexpr int kLabelPadding = 2, kImageGap = 3;

TreeView::Answer TreeView::OnPlaces(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case TVM_GETVISIBLECOUNT: Settle(); return RowsSeen();
    case TVM_GETITEMRECT: {
        RECT& area = *reinterpret_cast<RECT*>(lParam);
        // The caller passes the handle in the same memory that receives the rectangle, so it must
        // be read before area is written.
        const TreeItem* const item = Item(*reinterpret_cast<HTREEITEM*>(lParam));
        if (!item || !m_items.IsShown(*item))
            return FALSE;
        Settle();
        area = wParam ? LabelArea(*item) : RowArea(m_items.RowOf(*item));
        return TRUE;
    }
    case TVM_HITTEST: {
        auto& hit = *reinterpret_cast<TVHITTESTINFO*>(lParam);
        Settle();
        hit.hItem = HandleOf(Hit(hit.pt, hit.flags));
        return reinterpret_cast<LRESULT>(hit.hItem);
    }
    case WM_VSCROLL: ScrollTo(ScrolledPosition(SB_VERT, LOWORD(wParam), m_top, 1, RowsSeen()), m_scrolled); return 0;
    case WM_HSCROLL:
        ScrollTo(m_top, ScrolledPosition(SB_HORZ, LOWORD(wParam), m_scrolled, m_indent, Width(Client())));
        return 0;
    // Three rows for a full notch of 120, upwards for a positive turn. Multiplying first lets
    // finer wheels count: 40 gives one row, while less than that gives none.
    case WM_MOUSEWHEEL: ScrollTo(m_top - GET_Y_LPARAM(wParam) * 3 / WHEEL_DELTA, m_scrolled); return 0;
    default: return {};
    }
}

// --- a row's parts ---

int TreeView::StateRoom(const TreeItem& item) const
{
    int width = 0, height = 0;
    // Only items that have a state image give it room, whereas ImageRoom is the same for all
    // items.
    if (item.StateImage())
        ImageList_GetIconSize(m_stateImages, &width, &height);
    return width;
}

int TreeView::ImageRoom() const
{
    int width = 0, height = 0;
    return ImageList_GetIconSize(m_images, &width, &height) ? width + kImageGap : 0;
}

int TreeView::LabelWidth(const std::string& text, bool isBold) const
{
    return (isBold ? m_measuringBold : m_measuring)->Extent(text.c_str()).cx + 2 * kLabelPadding;
}

int TreeView::WidthOf(const TreeItem& item) const
{
    // Without the indentation, which depends on the level and is added when the rows are summed
    // and when the columns are placed.
    return StateRoom(item) + ImageRoom() + LabelWidth(item.text, item.state & TVIS_BOLD);
}

void TreeView::MeasureAll()
{
    LOGFONT look;
    GetObject(Font(), sizeof look, &look);
    look.lfWeight = FW_BOLD;
    // The measuring object was made with the old bold font, so it goes before that font is
    // replaced.
    m_measuringBold.reset();
    m_boldFont.reset(CreateFontIndirect(&look));
    m_measuringBold = std::make_unique<Measuring>(static_cast<HFONT>(m_boldFont.get()));
    m_measuring = std::make_unique<Measuring>(Font());
    int height = m_measuring->Height() + 3;
    for (const HIMAGELIST images : {m_images, m_stateImages}) {
        int width, imageHeight;
        if (ImageList_GetIconSize(images, &width, &imageHeight))
            height = std::max(height, imageHeight);
    }
    // A height from the font or the pictures is rounded up, 17 to 18, so that the dots of one row
    // meet those of the next. A height of its own is taken as it is.
    m_rowHeight = m_ownHeight > 0 ? m_ownHeight : height + height % 2; // even: the lines are dotted
    // Items under closed parents are measured as well, so that opening one needs only its sums.
    for (TreeItem* item = m_items.Root().first; item; item = m_items.Following(*item, m_items.Root())) {
        item->width = WidthOf(*item);
        m_items.Resized(*item);
    }
    UpdateBarsLater();
    Repaint();
}

TreeView::Columns TreeView::ColumnsOf(const TreeItem& item) const
{
    // With an indent of 19 and a root column, an item of level 1 has its button column at 19 and
    // its state image at 38. Without a root column, the button column of level 0 starts at -19,
    // outside the window while not scrolled.
    const int stateImage = (m_items.LevelOf(item) + HasRootColumn()) * m_indent - m_scrolled;
    const int image = stateImage + StateRoom(item);
    // The end comes from the stored width, so the label is not measured again; the width must
    // therefore be renewed whenever text, font or pictures change.
    return {stateImage - m_indent, stateImage, image, image + ImageRoom(), stateImage + item.width};
}

RECT TreeView::RowArea(int row) const
{
    const int top = (row - m_top) * m_rowHeight;
    return {0, top, Width(Client()), top + m_rowHeight};
}

RECT TreeView::LabelArea(const TreeItem& item) const
{
    const RECT row = RowArea(m_items.RowOf(item));
    const Columns columns = ColumnsOf(item);
    return {columns.label, row.top, columns.end, row.bottom};
}

bool TreeView::HasButton(const TreeItem& item) const
{
    return Has(TVS_HASBUTTONS) && item.HasChildren() && (HasRootColumn() || item.parent != &m_items.Root());
}

TreeItem* TreeView::Hit(POINT point, UINT& flags) const
{
    const RECT client = Client();
    // The test also keeps out points above the window: division rounds towards zero, so a small
    // negative y would otherwise hit the top row.
    TreeItem* const item = PtInRect(&client, point) ? m_items.At(m_top + point.y / m_rowHeight) : nullptr;
    if (!item) {
        flags = TVHT_NOWHERE;
        return nullptr;
    }
    const Columns columns = ColumnsOf(*item);
    // Tested from left to right, so each part needs only its right edge, and one without width,
    // such as a missing state image, is not hit. The button takes its whole column, not just the
    // drawn box.
    flags = point.x < columns.button       ? TVHT_ONITEMINDENT
            : point.x < columns.stateImage ? (HasButton(*item) ? TVHT_ONITEMBUTTON : TVHT_ONITEMINDENT)
            : point.x < columns.image      ? TVHT_ONITEMSTATEICON
            : point.x < columns.label      ? TVHT_ONITEMICON
            : point.x < columns.end        ? TVHT_ONITEMLABEL
                                           : TVHT_ONITEMRIGHT;
    return item;
}

// --- scrolling ---

void TreeView::RepaintRow(const TreeItem& item) const
{
    if (m_items.IsShown(item))
        Repaint(RowArea(m_items.RowOf(item)));
}

void TreeView::RepaintFrom(int row) const
{
    const RECT client = Client();
    // A row that is scrolled out above counts as the top one, since everything below it may have
    // moved.
    const int top = std::max(0, row - m_top) * m_rowHeight;
    if (top < client.bottom)
        Repaint({0, top, client.right, client.bottom});
}

// What is seen stays where it is when rows come or go above it; a tree that shows its first row goes on doing so.
void TreeView::RowsChanged(int row, int by, int repaintFrom)
{
    // With top row 10, three rows more at row 2 make it 13. Five fewer at row 8 would make it 5,
    // but the rows before row 8 have not moved, so it stops at 8.
    if (m_top > 0 && row <= m_top)
        m_top = by > 0 ? m_top + by : std::max(row, m_top + by);
    UpdateBarsLater();
    RepaintFrom(repaintFrom);
    MoveEditor();
}

void TreeView::ScrollTo(int topRow, int x)
{
    Settle();
    // With 50 rows and 20 seen, the top row goes up to 30. The inner max keeps the upper limit
    // from falling below the lower one, which clamp does not allow.
    topRow = std::clamp(topRow, 0, std::max(0, m_items.Rows() - RowsSeen()));
    x = std::clamp(x, 0, std::max(0, m_items.Reach(m_indent) + HasRootColumn() * m_indent - Width(Client())));
    if (topRow == m_top && x == m_scrolled)
        return;
    m_top = topRow;
    m_scrolled = x;
    UpdateBars();
    Repaint();
    MoveEditor();
}

bool TreeView::ScrollIntoView(const TreeItem& item, bool sideways)
{
    Settle();
    const int row = m_items.RowOf(item), top = m_top, x = m_scrolled;
    int newX = x;
    if (sideways) {
        const Columns columns = ColumnsOf(item);
        newX += std::max(0, columns.end - Width(Client()));
        // In a window 200 wide, a button column at 150 and an end at 400 first give a shift of
        // 200. That would push the beginning out by 50, so 150 remains.
        newX -= std::max(0, newX - x - columns.button); // its beginning counts more
    }
    // The smallest move that shows the row: with top row 0 and 10 rows seen, row 12 makes it 3,
    // and a row already in view changes nothing.
    ScrollTo(std::clamp(m_top, row - RowsSeen() + 1, row), newX);
    return top != m_top || x != m_scrolled;
}

void TreeView::UpdateBarsLater()
{
    // Many changes in succession ask for just one repaint; the next request goes out after
    // UpdateBars has cleared the mark.
    if (std::exchange(m_barsAreStale, true))
        return;
    Repaint({0, 0, 1, 1});
}

// A bar takes room from the other one's direction, so each counts with the other.
void TreeView::UpdateBars()
{
    // SetScrollInfo can show or hide a bar, which resizes the client area and may lead back here
    // before the first call is done.
    if (m_isUpdatingBars || !Lives())
        return;
    m_isUpdatingBars = true;
    m_barsAreStale = false;
    const int rows = m_items.Rows(), reach = m_items.Reach(m_indent) + HasRootColumn() * m_indent;
    const int barWidth = GetSystemMetrics(SM_CXVSCROLL), barHeight = GetSystemMetrics(SM_CYHSCROLL);
    const RECT client = Client();
    // The bars that are there now are added back, so the decision starts from the full room and
    // does not depend on the present state.
    const int width = client.right + (Has(WS_VSCROLL) ? barWidth : 0);
    const int height = client.bottom + (Has(WS_HSCROLL) ? barHeight : 0);
    const auto fits = [](int content, int room) { return content <= std::max(0, room); };
    bool across = !fits(reach, width);
    const bool down = !fits(rows * m_rowHeight, height - (across ? barHeight : 0));
    // In 200 by 200 with bars of 17, a reach of 190 fits until 300 pixels of rows need the
    // vertical bar; then only 183 are left, and both are shown. Down need not be tested again, as
    // it is already true.
    across = across || (down && !fits(reach, width - barWidth));

    const int rowsSeen = std::max(1, (height - (across ? barHeight : 0)) / m_rowHeight);
    const int pixelsSeen = std::max(1, width - (down ? barWidth : 0));
    const auto before = std::pair(m_top, m_scrolled);
    m_top = std::clamp(m_top, 0, std::max(0, rows - rowsSeen));
    m_scrolled = std::clamp(m_scrolled, 0, std::max(0, reach - pixelsSeen));
    const auto set = [&](int bar, int count, int page, int position) {
        // The range includes its end, so 8 rows go from 0 to 7. A page as large as the whole count
        // makes Windows hide the bar, which is how one that is not needed disappears.
        const SCROLLINFO info {
            sizeof info, SIF_RANGE | SIF_PAGE | SIF_POS, 0, std::max(0, count - 1), UINT(page), position, 0};
        // Setting the first bar may already have sent messages that ended the window.
        if (Lives())
            SetScrollInfo(m_window, bar, &info, TRUE);
    };
    set(SB_VERT, rows, down ? rowsSeen : std::max(1, rows), m_top);
    set(SB_HORZ, reach, across ? pixelsSeen : std::max(1, reach), m_scrolled);
    m_isUpdatingBars = false;
    if (Lives() && before != std::pair(m_top, m_scrolled)) { // there is more room than there was
        Repaint();
        MoveEditor();
    }
}
}
