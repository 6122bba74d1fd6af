// How a cell looks, on the screen and on paper.

#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"

COLORREF zam_mix_color(COLORREF first, COLORREF second, int percent)
{
    if (percent > 100)
        return first;
    if (percent < 0)
        return second;
    const float a = percent / 100.0f, b = (100 - percent) / 100.0f;
    const auto mix = [&](int x, int y) { return static_cast<int>(x * a + y * b) & 0xFF; };
    return RGB(mix(GetRValue(first), GetRValue(second)), mix(GetGValue(first), GetGValue(second)),
               mix(GetBValue(first), GetBValue(second)));
}

namespace {

constexpr int kArrow = 6; // the sort arrow's width and height, unless the heading is lower

COLORREF Or(COLORREF own, COLORREF standard) { return own == CLR_DEFAULT ? standard : own; }

// Draws one cell, each step on what the steps before left of the rectangle.
class CellPainter
{
public:
    CellPainter(CGridCellBase& cell, const CGridCellBase& standard, const CGridCtrl& grid, CDC* dc, int row, int col,
                const CRect& rect)
        : m_cell(cell), m_grid(grid), m_dc(dc), m_row(row), m_col(col), m_whole(rect), m_rest(rect),
          m_margin(cell.GetMargin()), m_ownText(Or(cell.GetTextClr(), standard.GetTextClr())),
          m_back(Or(cell.GetBackClr(), standard.GetBackClr()))
    {
    }

    void Paint(bool erase)
    {
        Background(erase);
        if (m_cell.IsFixed() && m_grid.GetGridLines())
            Border();
        if (!m_dc->IsPrinting())
            if (const CFont* font = m_cell.GetFontObject())
                SelectObject(m_dc->m_hDC, font->m_hObject);
        LeaveMargins();
        Image();
        if (IsSortHeading())
            SortArrow();
        if (m_grid.GetSelectedNoChangeTextClr())
            m_dc->SetTextColor(m_ownText);
        Text();
    }

    CRect PlainTextArea()
    {
        LeaveMargins();
        return LineArea();
    }

private:
    void LeaveMargins()
    {
        m_rest.DeflateRect(m_margin, m_margin);
        m_rest.right++, m_rest.bottom++;
    }

    void Background(bool erase)
    {
        if (m_grid.IsAlternationNoFixedCellClr() && m_row >= m_grid.GetFixedRowCount()) {
            erase = true;
            m_back = m_row % 2 ? m_grid.GetAlternationNoFixedCellOddClr() : m_grid.GetAlternationNoFixedCellEvenClr();
        }
        const bool selected = m_cell.IsSelected();
        const bool framed = m_cell.IsFocused() || m_cell.IsDropHighlighted();
        const COLORREF textColour = selected ? m_cell.GetSelFgClr() : m_ownText;
        if (selected)
            Selection();
        else if (erase && !framed)
            Fill(m_dc, Covered(m_whole), PlainBack());
        if (framed && m_grid.GetFrameFocusCell())
            Frame(m_dc, m_grid.GetGridLines() ? m_whole : Covered(m_whole), textColour);
        m_dc->SetTextColor(textColour);
    }

    COLORREF PlainBack() const { return zam_mix_color(m_back, RGB(255, 255, 255), m_cell.GetAlpha()); }
    void Selection()
    {
        const COLORREF colour = zam_mix_color(m_cell.GetSelBkClr(), m_back, m_cell.GetAlpha());
        const CRect area = Covered(m_whole);
        Fill(m_dc, area, m_grid.GetSelUnderLine() ? PlainBack() : colour);
        if (m_grid.GetSelUnderLine())
            HorizontalLine(m_dc, area.left, area.right, area.bottom - 2, colour);
    }

    void Border()
    {
        const CCellID focus = m_grid.GetFocusCell();
        if (m_grid.GetTrackFocusCell() && focus.IsValid() && (focus.row == m_row || focus.col == m_col)) {
            CRect area = Covered(m_whole);
            m_dc->DrawEdge(&area, BDR_SUNKENINNER, BF_RECT);
            m_rest.left++, m_rest.top++;
            return;
        }
        CRect edge = m_whole;
        if (m_grid.GetFlateHead()) { // neighbours share their edges
            edge.top -= m_row != 0;
            edge.left -= m_col != 0;
        }
        RaisedBorder(m_dc, edge, m_grid.GetFixCellBordLightColor(), m_grid.GetFixCellBordDarkColor());
        m_rest.DeflateRect(1, 1);
    }

    void Image()
    {
        const CSize size = m_cell.ImageSize();
        if (size.cx <= 0 || size.cx > m_rest.Width() || size.cy > m_rest.Height())
            return;
        const CPoint at =
            *m_cell.GetText()
                ? m_rest.TopLeft() + CSize(m_margin, m_margin)
                : m_rest.TopLeft() + CSize((m_rest.Width() - size.cx) / 2, (m_rest.Height() - size.cy) / 2);
        m_grid.GetImageList()->Draw(m_dc, m_cell.GetImage(), at, ILD_NORMAL);
    }

    bool IsSortHeading() const
    {
        return m_col == m_grid.GetSortColumn() && m_row == m_grid.GetArrowDisplayRow()
               && m_col >= m_grid.GetNonSortColWidth();
    }
    void SortArrow()
    {
        const int size = kArrow >= m_rest.Height() ? m_rest.Height() - 4 : kArrow;
        if (size <= 0 || m_rest.left + size >= m_rest.right)
            return;
        const LOGFONT* font = m_cell.GetFont();
        const bool centred = font && font->lfEscapement == 900;
        const CPoint at(centred ? (m_rest.left + m_rest.right - size) / 2 : m_rest.right - size,
                        m_rest.bottom - 2 - size);
        if (m_grid.GetArrowDisplayType() == 0) {
            Triangle(at + CSize(1, 1), size, m_grid.GetArrowLightColor());
            Triangle(at, size, m_grid.GetArrowShadowColor());
        } else {
            CRect area(at.x, m_rest.top + 1, at.x + size + 1, m_rest.bottom - 1);
            m_dc->SetTextColor(m_grid.GetArrowLightColor());
            m_dc->DrawText(m_grid.GetSortAscending() ? "↑" : "↓", -1, &area, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
        }
        if (!centred)
            m_rest.right -= size;
    }
    void Triangle(CPoint at, int size, COLORREF colour)
    {
        const bool up = m_grid.GetSortAscending();
        const int base = up ? size : 0, tip = size - base;
        const POINT outline[] = {
            {at.x, at.y + base}, {at.x + size / 2, at.y + tip}, {at.x + size, at.y + base}, {at.x, at.y + base}};
        CPen pen(PS_SOLID, 0, colour);
        const HGDIOBJ old = SelectObject(m_dc->m_hDC, pen.m_hObject);
        m_dc->Polyline(outline, 4);
        SelectObject(m_dc->m_hDC, old);
    }

    // Where the text goes: what the margins, the image and the arrow left, or nearly the whole cell when it wraps
    // or is the heading of the sorted column.
    CRect TextArea()
    {
        CRect whole = m_whole;
        m_cell.GetTextRect(&m_rest);
        m_rest.right++, m_rest.bottom++;
        if (m_cell.Wraps()) {
            whole.left += m_margin, whole.top += m_margin;
            m_rest = whole;
        }
        m_cell.GetTextRect(&whole);
        return IsSortHeading() ? whole : m_rest;
    }
    const char* Shown() const { return m_cell.GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : m_cell.GetText(); }
    CRect LineArea() // of a text that is not split
    {
        CRect area = TextArea();
        area.right -= (strchr(Shown(), '&') ? 10 : 0) + (IsSortHeading() ? 6 : 4 * m_margin);
        return area;
    }
    void Text()
    {
        const char* text = Shown();
        if (!*text)
            return;
        const bool heading = m_row < m_grid.GetFixedRowCount();
        const UINT format = m_cell.DrawingFormat() | (heading ? DT_VCENTER : 0);
        const char* split = m_grid.IsCellFixed(m_row, m_col) ? strchr(text, '&') : nullptr;
        if (!split) {
            Write(text, -1, LineArea(), format);
            return;
        }
        const CRect area = TextArea();
        const int middle = area.top + area.Height() / 2, right = area.right - 10;
        Write(text, static_cast<int>(split - text), CRect(area.left, area.top, right, middle), format);
        Write(split + 1, -1, CRect(area.left, middle, right, area.bottom), (format & ~DT_VCENTER) | DT_BOTTOM);
    }
    void Write(const char* text, int length, CRect area, UINT format)
    {
        if (!area.IsRectEmpty()) // a cell narrower than its margins has no room for text
            m_dc->DrawText(text, length, &area, format);
    }

    CGridCellBase& m_cell;
    const CGridCtrl& m_grid;
    CDC* m_dc;
    const int m_row, m_col;
    const CRect m_whole;
    CRect m_rest;
    const int m_margin;
    const COLORREF m_ownText;
    COLORREF m_back;
};
}

BOOL CGridCellBase::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    const CGridCtrl* grid = GetGrid();
    const CGridCellBase* standard = GetDefaultCell();
    if (!dc || !standard || rect.IsRectEmpty())
        return FALSE;
    m_selectedBack = standard->GetSelBkClr();
    const CellContext keep(dc);
    CellPainter(*this, *standard, *grid, dc, row, col, rect).Paint(eraseBackground || GetBackClr() != CLR_DEFAULT);
    return TRUE;
}

CRect CGridCellBase::TextArea(const CRect& rect)
{
    const CGridCellBase* standard = GetDefaultCell();
    return standard ? CellPainter(*this, *standard, *GetGrid(), nullptr, -1, -1, rect).PlainTextArea() : CRect();
}

BOOL CGridCellBase::PrintCell(CDC* dc, int, int, CRect rect)
{
    const CGridCtrl* grid = GetGrid();
    if (!dc || !grid || rect.IsRectEmpty())
        return FALSE;
    COLORREF textColour = 0, back = CLR_DEFAULT;
    if (grid->GetShadedPrintOut()) {
        const CGridCellBase* standard = GetDefaultCell();
        if (!standard)
            return FALSE;
        const COLORREF own = GetBackClr();
        if (IsFixed())
            back = Or(own, standard->GetBackClr());
        else if (own != standard->GetBackClr())
            back = own;
        textColour = own == CLR_DEFAULT ? standard->GetTextClr() : Or(GetTextClr(), standard->GetTextClr());
        if (back == CLR_DEFAULT && dc->GetDeviceCaps(NUMCOLORS) == 2)
            textColour = RGB(int(GetRValue(textColour) * 0.30), int(GetGValue(textColour) * 0.59),
                             int(GetBValue(textColour) * 0.11));
    }

    const CellContext keep(dc);
    if (back != CLR_DEFAULT)
        Fill(dc, Covered(rect), back);
    dc->SetTextColor(textColour);
    if (const CFont* font = GetFontObject())
        SelectObject(dc->m_hDC, font->m_hObject);
    if (IsFixed() && grid->GetGridLines()) {
        RaisedBorder(dc, rect, GetSysColor(COLOR_3DHIGHLIGHT), GetSysColor(COLOR_3DSHADOW));
        rect.DeflateRect(1, 1);
    }
    const int margin = GetMargin();
    rect.DeflateRect(margin, 0);
    if (const CSize image = ImageSize(); image.cx > 0) {
        grid->GetImageList()->Draw(dc, GetImage(), rect.TopLeft(), ILD_NORMAL);
        rect.left += image.cx + margin;
    }
    dc->DrawText(GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : GetText(), -1, &rect, GetFormat() | DT_NOPREFIX);
    return TRUE;
}
