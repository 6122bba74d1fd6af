// Printing: each page shows a header, the headings and the row headings again, its part of the cells, and a footer.
// Pages run across first, then down.
//
// Cells keep their size in pixels; the printer's mapping fits a page of such pixels onto the paper.

#include "drawing/PrintJob.h"
#include "drawing/Selected.h"
#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"

#include "afxdlgs.h"
#include "afxext.h"

namespace {

CString ApplicationTitle()
{
    CString title;
    title.LoadString(AFX_IDS_APP_TITLE);
    return title;
}

// The nearest title of a window around this one.
CString TitleAround(HWND window)
{
    CString title;
    for (HWND outer = GetParent(window); outer && title.IsEmpty(); outer = GetParent(outer))
        CWnd::FromHandle(outer)->GetWindowText(title);
    return title;
}

// Where each page begins, and the end. What is larger than a page gets one of its own.
std::vector<int> Paginate(const CellAxis& axis, int fixed, int room)
{
    std::vector<int> pages {fixed};
    for (int item = fixed; item < axis.Count(); ++item) {
        const int start = pages.back();
        const bool fits = axis.IsHidden(item) || !axis.Between(start, item) || axis.Between(start, item + 1) <= room;
        if (!fits)
            pages.push_back(item);
    }
    pages.push_back(axis.Count());
    return pages;
}

void Line(CDC* dc, int x1, int y1, int x2, int y2)
{
    dc->MoveTo(x1, y1);
    dc->LineTo(x2, y2);
}

void Rule(CDC* dc, const CRect& rect, int y)
{
    const Selected pen(dc->m_hDC, GetStockObject(BLACK_PEN));
    Line(dc, rect.left, y, rect.right, y);
}
}

// --- the job ---

void CGridCtrl::Print(CPrintDialog* dialog)
{
    const StillThere here(this);
    CPrintDialog own(FALSE);
    if ((!dialog && own.DoModal() != IDOK) || !here || !FinishEdit())
        return;
    CDC printer;
    if (!printer.Attach((dialog ? dialog : &own)->GetPrinterDC()) || !here) // or had no window: no pages laid out
        return;
    struct // a virtual grid's owner may end it when it is asked for cells
    {
        CGridCtrl& grid;
        const StillThere here;
        void OnBeginPrinting(CDC* dc, CPrintInfo* info) { here ? grid.OnBeginPrinting(dc, info) : info->SetMaxPage(0); }
        void OnPrint(CDC* dc, CPrintInfo* info) { here ? grid.OnPrint(dc, info) : void(); }
        void OnEndPrinting(CDC* dc, CPrintInfo* info) { here ? grid.OnEndPrinting(dc, info) : void(); }
    } pages {*this, here};
    const CString title = ApplicationTitle();
    PrintPages(pages, printer, title.IsEmpty() ? TitleAround(m_hWnd) : title);
}

void CGridCtrl::OnBeginPrinting(CDC* printer, CPrintInfo* info)
{
    if (!printer || !info || !m_hWnd)
        return;
    m_print.font.DeleteObject();
    m_print.font.CreateFont(-10, 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, DEFAULT_CHARSET, OUT_DEFAULT_PRECIS,
                            CLIP_DEFAULT_PRECIS, DEFAULT_QUALITY, DEFAULT_PITCH | FF_DONTCARE, "Arial");
    constexpr char kSample[] = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSATUVWXY";
    constexpr int kLetters = sizeof kSample - 1;
    const Selected font(printer, &m_print.font);
    m_print.character = printer->GetTextExtent(kSample, kLetters);
    m_print.character.cx /= kLetters;

    const PrintMargins& margins = m_printMargins;
    const CSize letter = m_print.character, paper(printer->GetDeviceCaps(HORZRES), printer->GetDeviceCaps(VERTRES));
    const int sides = (margins.left + margins.right) * letter.cx;
    CSize page;
    if (m_wysiwyg) {
        CClientDC screen(this);
        const auto shown = [&](int pixels, int dotsPerInch) {
            return screen.GetDeviceCaps(dotsPerInch) * pixels / printer->GetDeviceCaps(dotsPerInch) * 3 / 4;
        };
        page = CSize(shown(paper.cx, LOGPIXELSX), shown(paper.cy, LOGPIXELSY));
    } else {
        page.cx = GetVirtualWidth() + sides;
        page.cy = MulDiv(page.cx, paper.cy, paper.cx);
    }
    m_print.page = page;
    m_print.paper = paper;
    const int bands = (margins.header + margins.footer + 2 * margins.gap) * letter.cy;
    m_print.body = CSize(std::max<int>(GetDefCellWidth(), page.cx - sides - GetFixedColumnWidth()),
                         std::max<int>(GetDefCellHeight(), page.cy - bands - GetFixedRowHeight()));
    m_print.rows = Paginate(m_rowAxis, m_fixedRows, m_print.body.cy);
    m_print.cols = Paginate(m_colAxis, m_fixedCols, m_print.body.cx);
    info->SetMaxPage(static_cast<UINT>((m_print.rows.size() - 1) * (m_print.cols.size() - 1)));
    info->m_nCurPage = 1;
}

void CGridCtrl::OnEndPrinting(CDC*, CPrintInfo*) { m_print.font.DeleteObject(); }

// --- a page ---

void CGridCtrl::OnPrint(CDC* printer, CPrintInfo* info)
{
    if (!printer || !info || m_print.cols.empty())
        return;
    const size_t across = m_print.cols.size() - 1, page = info->m_nCurPage - 1;
    const size_t down = page / across, side = page % across;
    if (down + 1 >= m_print.rows.size())
        return;
    m_print.cells =
        CCellRange(m_print.rows[down], m_print.cols[side], m_print.rows[down + 1] - 1, m_print.cols[side + 1] - 1);
    const CacheHint hint(*this, m_print.cells);
    const Steady steady(*this);

    const Selected font(printer, &m_print.font);
    printer->SetMapMode(MM_ANISOTROPIC);
    printer->SetWindowExt(m_print.page);
    printer->SetViewportExt(m_print.paper);
    const PrintMargins& margins = m_printMargins;
    const CSize letter = m_print.character;
    const auto moveTo = [&](int x, int y) { printer->SetWindowOrg(-margins.left * letter.cx - x, -y); };
    CRect& area = info->m_rectDraw;
    area.SetRect(0, 0, m_print.page.cx - (margins.left + margins.right) * letter.cx, margins.header * letter.cy);
    moveTo(0, 0);
    PrintHeader(printer, info);

    const int headings = (margins.header + margins.gap) * letter.cy, body = headings + GetFixedRowHeight();
    moveTo(0, body);
    PrintRowButtons(printer, info);
    if (!steady)
        return;
    area.bottom = GetFixedRowHeight();
    moveTo(0, headings);
    PrintColumnHeadings(printer, info);
    if (!steady)
        return;
    if (m_print.cells.GetMinRow() < GetRowCount()) {
        moveTo(GetFixedColumnWidth(), body);
        PrintCells(printer, m_print.cells);
        if (!steady)
            return;
        area.bottom = margins.footer * letter.cy;
        moveTo(0, m_print.page.cy - area.bottom);
        PrintFooter(printer, info);
    }
    printer->SetWindowOrg(0, 0);
}

void CGridCtrl::PrintHeader(CDC* dc, CPrintInfo* info)
{
    PrintTitle(dc, TitleAround(m_hWnd), info->m_rectDraw, DT_CENTER);
    PrintTitle(dc, ApplicationTitle(), info->m_rectDraw, DT_RIGHT);
    Rule(dc, info->m_rectDraw, info->m_rectDraw.bottom);
}

void CGridCtrl::PrintFooter(CDC* dc, CPrintInfo* info)
{
    CString page;
    page.Format("Page %d of %d", info->m_nCurPage, info->GetMaxPage());
    Rule(dc, info->m_rectDraw, info->m_rectDraw.top);
    PrintTitle(dc, page, info->m_rectDraw, DT_LEFT);
    PrintTitle(dc, CTime::GetCurrentTime().Format("%c"), info->m_rectDraw, DT_RIGHT);
}

void CGridCtrl::PrintTitle(CDC* dc, const CString& text, CRect rect, UINT side)
{
    LOGFONT look;
    m_print.font.GetLogFont(&look);
    look.lfWeight = FW_BOLD;
    CFont bold;
    bold.CreateFontIndirect(&look);
    const ContextScope keep(dc);
    SelectObject(dc->m_hDC, bold.m_hObject);
    dc->SetTextColor(RGB(0, 0, 0));
    dc->DrawText(text, rect, side | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}

// --- its cells ---

// What is larger than a page is cut at its edge.
CSize CGridCtrl::PrintedSize(int row, int col) const
{
    const int width = GetColumnWidth(col), height = GetRowHeight(row);
    return {col < m_fixedCols ? width : std::min<int>(width, m_print.body.cx),
            row < m_fixedRows ? height : std::min<int>(height, m_print.body.cy)};
}

void CGridCtrl::PrintColumnHeadings(CDC* dc, CPrintInfo*)
{
    const Steady steady(*this);
    CRect rect(0, 0, 0, -1);
    for (int row = 0; steady && row < m_fixedRows; ++row) {
        BOOL first = TRUE;
        rect.top = rect.bottom + 1;
        rect.bottom = rect.top + GetRowHeight(row) - 1;
        rect.right = -1;
        PrintFixedRowCells(0, m_fixedCols, row, rect, dc, first);
        if (steady)
            PrintFixedRowCells(m_print.cells.GetMinCol(), m_print.cells.GetMaxCol() + 1, row, rect, dc, first);
    }
}

// From behind the rectangle on, which ends as that of the last cell. `first`: nothing is to the left yet.
void CGridCtrl::PrintFixedRowCells(int startCol, int stopCol, int& row, CRect& rect, CDC* dc, BOOL& first)
{
    const Steady steady(*this);
    for (int col = startCol; steady && col < stopCol; ++col) {
        rect.left = rect.right + 1;
        rect.right = rect.left + PrintedSize(row, col).cx - 1;
        PrintCellWithLines(dc, row, col, rect, rect.top == 0, first);
        first &= rect.right < rect.left;
    }
}

void CGridCtrl::PrintRowButtons(CDC* dc, CPrintInfo*)
{
    PrintCells(dc, {m_print.cells.GetMinRow(), 0, m_print.cells.GetMaxRow(), m_fixedCols - 1});
}

// From the origin on, which is a corner of all unless there are headings before it.
void CGridCtrl::PrintCells(CDC* dc, const CCellRange& cells)
{
    const bool isBelow = m_fixedRows > 0, isBehind = m_fixedCols > 0 && cells.GetMinCol() >= m_fixedCols;
    const Steady steady(*this);
    int top = 0;
    for (int row = cells.GetMinRow(); steady && row <= cells.GetMaxRow(); ++row) {
        int left = 0, bottom = top;
        for (int col = cells.GetMinCol(); steady && col <= cells.GetMaxCol(); ++col) {
            const CSize size = PrintedSize(row, col);
            const CRect rect(left, top, left + size.cx - 1, top + size.cy - 1);
            PrintCellWithLines(dc, row, col, rect, top == 0 && !isBelow, left == 0 && !isBehind);
            left += size.cx;
            bottom = top + size.cy;
        }
        top = bottom;
    }
}

// The cells that are printed as one from a cell on: merged ones as far as they are on the page, else it alone. Not
// valid where another one has begun already.
CCellRange CGridCtrl::PrintedTogether(int row, int col) const
{
    CCellRange cells(row, col, row, col);
    if (const GV_MERGE* merge = MergeAt(row, col))
        cells = merge->range.Intersect(GetCellRange());
    else if (const CellMerges::Columns* merged = MergedColumnsAt(row, col))
        cells.Set(row, merged->first, row, merged->last);
    const bool rowsScroll = row >= m_fixedRows, colsScroll = col >= m_fixedCols;
    const CCellRange page(rowsScroll ? m_print.cells.GetMinRow() : 0, colsScroll ? m_print.cells.GetMinCol() : 0,
                          rowsScroll ? m_print.cells.GetMaxRow() : m_fixedRows - 1,
                          colsScroll ? m_print.cells.GetMaxCol() : m_fixedCols - 1);
    cells = cells.Intersect(page);
    const bool isFirst =
        row == m_rowAxis.ShownAfter(cells.GetMinRow() - 1) && col == m_colAxis.ShownAfter(cells.GetMinCol() - 1);
    return isFirst ? CCellRange(row, col, cells.GetMaxRow(), cells.GetMaxCol()) : CCellRange();
}

// The lines run below and right of a cell, and around the whole on its outer sides.
void CGridCtrl::PrintCellWithLines(CDC* dc, int row, int col, const CRect& own, bool isTop, bool isLeft)
{
    const CCellRange cells = own.right < own.left || own.bottom < own.top ? CCellRange() : PrintedTogether(row, col);
    if (!cells.IsValid()) // hidden, or printed with others
        return;
    CRect rect = own;
    for (int next = col + 1; next <= cells.GetMaxCol(); ++next)
        rect.right += PrintedSize(row, next).cx;
    for (int next = row + 1; next <= cells.GetMaxRow(); ++next)
        rect.bottom += PrintedSize(next, col).cy;
    const GV_MERGE* merge = MergeAt(row, col);
    const CCellID drawer = merge ? merge->cell : DrawingCell({row, col});
    const Steady steady(*this);
    if (CGridCellBase* cell = GetCell(drawer.row, drawer.col))
        cell->PrintCell(dc, drawer.row, drawer.col, rect);
    if (!steady)
        return;
    if (m_lines & 1) {
        Line(dc, rect.left - !isLeft, rect.bottom, rect.right + 1, rect.bottom);
        if (isTop)
            Line(dc, rect.left, rect.top, rect.right + 1, rect.top);
    }
    if (m_lines & 2) {
        Line(dc, rect.right, rect.top - !isTop, rect.right, rect.bottom);
        if (isLeft)
            Line(dc, rect.left, rect.top, rect.left, rect.bottom);
    }
}

// --- margins ---

void CGridCtrl::SetPrintMarginInfo(int header, int footer, int left, int right, int fifth, int sixth, int gap)
{
    const auto set = [](int& margin, int value) { margin = value > -1 ? value : margin; };
    set(m_printMargins.header, header);
    set(m_printMargins.footer, footer);
    set(m_printMargins.left, left);
    set(m_printMargins.right, right);
    set(m_printMargins.fifth, fifth);
    set(m_printMargins.sixth, sixth);
    set(m_printMargins.gap, gap);
}

void CGridCtrl::GetPrintMarginInfo(int& header, int& footer, int& left, int& right, int& fifth, int& sixth, int& gap)
{
    const auto& [h, f, l, r, five, six, g] = m_printMargins;
    header = h, footer = f, left = l, right = r, fifth = five, sixth = six, gap = g;
}
