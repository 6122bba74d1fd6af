/*
 * Splits a range of cells into pages and draws them one at a time. PrintInit must come first: it
 * works out the scale and the margins in screen pixels and fills m_pages, from which PrintPage
 * lists the visible columns and rows and prints each cell where they cross. The grid's own members
 * at the end pass their calls on to its CUGPrint. Reading cells can run host code that ends the
 * grid, hence the SheetThere checks.
 */
#include "sheet/SheetPrint.h"

#include "sheet/SheetControl.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

namespace {
constexpr double kPixelsAcross = 3.79, kPixelsDown = 3.78; // of the screen, a millimetre

// Items in rows or strips that fit into the room. One that is larger stands alone; hidden ones make none.
template <class Item, class Length>
std::vector<std::pair<Item, Item>> Parts(Item first, Item last, int room, Length length)
{
    // With room for 100, lengths 40, 50 and 30 give two parts: the first two items take 90, and
    // the third would make 120. The test for taken > 0 lets an item of 150 start a part instead of
    // leaving an empty one before it. If the room is negative, each visible item gets its own
    // part.
    std::vector<std::pair<Item, Item>> parts;
    int taken = 0;
    for (Item item = first; item <= last; ++item) {
        const int more = length(item);
        if (taken > 0 && taken + more > room) {
            parts.emplace_back(first, item - 1);
            first = item;
            taken = 0;
        }
        taken += more;
    }
    if (taken > 0)
        parts.emplace_back(first, last);
    return parts;
}
}

CUGPrint::CUGPrint() = default;
CUGPrint::~CUGPrint() = default;

// --- options ---
int* CUGPrint::Place(int option)
{
    // The setter and the getter share this. The four margin options must be consecutive numbers in
    // the order left, top, right, bottom, which PrintInit relies on when it unpacks m_margins.
    switch (option) {
    case TopHeading: return &m_hasTopHeading;
    case SideHeading: return &m_hasSideHeading;
    case LeftMargin:
    case TopMargin:
    case RightMargin:
    case BottomMargin: return &m_margins[option - LeftMargin];
    case FrameLines: return &m_hasFrame;
    default: return nullptr;
    }
}

int CUGPrint::PrintSetOption(int option, long value)
{
    // An unknown option is ignored here and still answers 0; PrintGetOption answers 1 for it and
    // sets the value to 0.
    if (int* const place = Place(option))
        *place = option == FrameLines ? value != 0 : static_cast<int>(value);
    return 0;
}

int CUGPrint::PrintGetOption(int option, long* value)
{
    const int* const place = Place(option);
    *value = place ? *place : 0;
    return !place;
}

int CUGPrint::PrintSetScale(int scale)
{
    // In percent. A value out of range leaves the old scale, and a new one counts from the next
    // PrintInit.
    if (scale < 1 || scale > 5000)
        return 1;
    m_scale = scale;
    return 0;
}

// --- layout ---
int CUGPrint::Width(int col) const
{
    int width = 0;
    m_ctrl->GetColWidth(col, &width);
    return width;
}

int CUGPrint::Height(long row) const
{
    int height = 0;
    m_ctrl->GetRowHeight(row, &height);
    return height;
}

int CUGPrint::PrintInit(CDC* printer, CPrintDialog*, int startCol, long startRow, int endCol, long endRow)
{
    m_pages.clear();
    printer->SetMapMode(MM_ANISOTROPIC);
    // SetWindowExt answers the extent that was set before. If that is not 1, the caller has scaled
    // the context already, so it is put back and PrintPage keeps that mapping.
    const CSize extent = printer->SetWindowExt(1, 1);
    m_isScaledContext = extent.cx != 1;
    if (m_isScaledContext)
        printer->SetWindowExt(extent);

    const auto [left, top, right, bottom] = m_margins;
    const int width = printer->GetDeviceCaps(HORZRES), height = printer->GetDeviceCaps(VERTRES);
    // Millimetres, like the margins; at least 1, as they are divisors below.
    const int across = std::max(1, printer->GetDeviceCaps(HORZSIZE)),
              down = std::max(1, printer->GetDeviceCaps(VERTSIZE));
    const double zoom = m_scale / 100.0;
    // The room is counted in screen pixels. With 200 mm across, margins of 10 on both sides and a
    // scale of 100, it is 180 * 3.79 = 682; at a scale of 50 it is 1364. Margins that leave no
    // room give 0 pages.
    int roomAcross = static_cast<int>((across - left - right) * kPixelsAcross / zoom);
    int roomDown = static_cast<int>((down - top - bottom) * kPixelsDown / zoom);
    if (roomAcross <= 0 || roomDown <= 0)
        return 0;
    // PrintPage makes one unit this many dots. A width of 4800 dots gives 10, so 200 mm have 2.4
    // units each, and m_hScale becomes 180 * 2.4 / 682, about 0.633 units for a pixel. A left
    // margin of 10 mm is then 37 pixels.
    m_deviceFactor = m_isScaledContext ? 1 : std::max(1, width / 450);
    const double dotsAcross = static_cast<double>(width) / across / m_deviceFactor;
    const double dotsDown = static_cast<double>(height) / down / m_deviceFactor;
    m_hScale = (across - left - right) * dotsAcross / roomAcross;
    m_vScale = (down - top - bottom) * dotsDown / roomDown;
    m_left = static_cast<int>(dotsAcross * left / m_hScale);
    m_top = static_cast<int>(dotsDown * top / m_vScale);

    // Headings take their room on every page, and Lines adds them there. So the range starts at 0
    // or later, or they would be paged as cells too.
    if (m_hasSideHeading) // on every page
        roomAcross -= m_sheet->m_sideWidth, startCol = std::max(0, startCol);
    if (m_hasTopHeading)
        roomDown -= m_sheet->m_topHeight, startRow = std::max(0L, startRow);
    const auto strips = Parts(startCol, endCol, roomAcross, [this](int col) { return Width(col); });
    const auto bands = Parts(startRow, endRow, roomDown, [this](long row) { return Height(row); });
    // Pages go across first, then down: with 3 strips and 2 bands, pages 1 to 3 show the first
    // band.
    for (const auto& band : bands) {
        for (const auto& strip : strips)
            m_pages.push_back({strip.first, strip.second, band.first, band.second});
    }
    return static_cast<int>(m_pages.size());
}

// --- a page ---
// Headings first, all when they are wanted, else those that the range names; hidden ones are left out.
template <class Item, class Length>
std::vector<CUGPrint::Line<Item>> CUGPrint::Lines(Item headings, Item first, Item last, int at, Length length)
{
    std::vector<Line<Item>> lines;
    // Headings have negative numbers. With 2 headings and cells 5 to 7 this visits -2 and -1, then
    // jumps from 0 to 5. Without headings it starts at 0 and jumps at once, or starts at a
    // negative first.
    for (Item item = std::min(-headings, first); item <= last; ++item) {
        if (item == 0)
            item = std::max(item, first);
        const int end = at + length(item);
        if (end > at)
            lines.push_back({item, at, end});
        at = end;
    }
    return lines;
}

// Cells are drawn as on the screen: a unit is a pixel there, and the printer's finer dots show in curves and letters.
void CUGPrint::UsePixels(CDC* printer) const
{
    constexpr int kFine = 1000;
    const CSize window = printer->GetWindowExt(), view = printer->GetViewportExt();
    // Extents are whole numbers, so both are enlarged to keep the fraction of the scale. A view of
    // 10 at 0.633 would be cut to 6 dots for a pixel; 6330 over 1000 keeps 6.33.
    printer->SetWindowExt(window.cx * kFine, window.cy * kFine);
    printer->SetViewportExt(static_cast<int>(view.cx * m_hScale * kFine), static_cast<int>(view.cy * m_vScale * kFine));
}

int CUGPrint::PrintPage(CDC* printer, int number)
{
    if (!m_isScaledContext) {
        printer->SetMapMode(MM_ANISOTROPIC);
        printer->SetWindowExt(1, 1);
        printer->SetViewportExt(m_deviceFactor, m_deviceFactor);
    }
    if (number < 1 || number > static_cast<int>(m_pages.size()))
        return 1;
    const SheetThere there(m_ctrl); // its host is asked for every cell
    // Saved before UsePixels multiplies the extents. Without the restore, a context that came
    // scaled would be scaled again on each page.
    const int saved = printer->SaveDC();
    UsePixels(printer);
    const Page page = m_pages[number - 1];
    const auto cols = Lines(m_hasSideHeading ? m_sheet->NumberSideCols() : 0, page.startCol, page.endCol, m_left,
                            [this](int col) { return Width(col); });
    const auto rows = Lines<long>(m_hasTopHeading ? m_sheet->NumberTopRows() : 0, page.startRow, page.endRow, m_top,
                                  [this](long row) { return Height(row); });
    for (const Line<long>& row : rows) {
        for (const Line<int>& col : cols) {
            if (there)
                PrintCell(printer, col, row, cols, rows);
        }
    }
    // Draws the left and top edges only, from the bottom left up and then to the right.
    if (there && m_hasFrame && !cols.empty() && !rows.empty()) {
        printer->MoveTo(m_left, rows.back().end);
        printer->LineTo(m_left, m_top);
        printer->LineTo(cols.back().end, m_top);
    }
    printer->RestoreDC(saved);
    return 0;
}

// Joined cells are printed once, from the first of them on this page, with what the first of all shows. The corner is
// one cell.
void CUGPrint::PrintCell(CDC* printer, const Line<int>& col, const Line<long>& row, const std::vector<Line<int>>& cols,
                         const std::vector<Line<long>>& rows)
{
    const SheetThere there(m_ctrl);
    int startCol = col.item, endCol = col.item;
    long startRow = row.item, endRow = row.item;
    // All corner cells get the same range, so the first visible one prints and the others return
    // below.
    if (startCol < 0 && startRow < 0) {
        startCol = -m_sheet->NumberSideCols(), endCol = -1;
        startRow = -m_sheet->NumberTopRows(), endRow = -1;
    } else {
        m_ctrl->GetJoinRange(&startCol, &startRow, &endCol, &endRow);
    }
    if (!there)
        return;
    RECT rect {col.start, row.start, col.end, row.end};
    // If columns 2 to 4 are joined and the page starts at 3, column 3 prints across 3 and 4 with
    // the content of 2. Column 4 then finds 3 before it and returns. Rows work alike.
    for (const Line<int>& other : cols) {
        if (other.item >= startCol && other.item < col.item)
            return;
        if (other.item > col.item && other.item <= endCol)
            rect.right = other.end;
    }
    for (const Line<long>& other : rows) {
        if (other.item >= startRow && other.item < row.item)
            return;
        if (other.item > row.item && other.item <= endRow)
            rect.bottom = other.end;
    }
    const bool isCorner = startCol < 0 && startRow < 0;
    InternPrintCell(printer, &rect, isCorner ? -1 : startCol, isCorner ? -1 : startRow);
}

void CUGPrint::InternPrintCell(CDC* printer, RECT* rect, int col, long row)
{
    const SheetThere there(m_ctrl);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!there)
        return;
    // The clipping keeps the type's drawing inside the cell, and the restore lifts it for the next
    // one. After OnPrint only the printer is used, so the grid may have ended in it.
    const int saved = printer->SaveDC();
    printer->IntersectClipRect(rect);
    printer->FillSolidRect(rect, cell.GetBackColor()); // a line a pixel wide may take fewer dots than the pixel has
    m_ctrl->TypeOf(cell)->OnPrint(printer, rect, col, row, &cell);
    printer->RestoreDC(saved);
}

// --- the grid's printing members ---
int CUGCtrl::PrintInit(CDC* dc, CPrintDialog* dialog, int startCol, long startRow, int endCol, long endRow)
{
    const SheetThere there(this);
    // Done before the pages are laid out. The grid may end in it, and then there are 0 pages.
    FinishEdit();
    return there ? m_print.PrintInit(dc, dialog, startCol, startRow, endCol, endRow) : 0;
}
int CUGCtrl::PrintPage(CDC* dc, int pageNum) { return m_print.PrintPage(dc, pageNum); }
int CUGCtrl::PrintSetMargin(int whichMargin, int size) { return m_print.PrintSetMargin(whichMargin, size); }
int CUGCtrl::PrintSetScale(int scale) { return m_print.PrintSetScale(scale); }
int CUGCtrl::PrintSetOption(int option, long param) { return m_print.PrintSetOption(option, param); }
int CUGCtrl::PrintGetOption(int option, long* param) { return m_print.PrintGetOption(option, param); }
