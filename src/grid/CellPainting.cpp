// How a cell looks, on the screen and on paper.

#include "drawing/Selected.h"
#include "drawing/ShortText.h"
#include "grid/CellPainter.h"
#include "grid/GridCtrl.h"
#include "text/Figures.h"

// The percentage is the first colour's share: 25 percent of a channel of 200 with 100 gives 50 +
// 75 = 125. Shares outside 0 to 100 give one of the colours unmixed.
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

static constexpr int kArrow = 6; // the sort arrow's width and height, unless the heading is lower

namespace {
struct Line // a text, or a part of one
{
    LPCSTR text;
    int length;
    CSize size;
};
}

static Line Measured(CDC* dc, LPCSTR text, int length = -1)
{
    length = length < 0 ? static_cast<int>(strlen(text)) : length;
    return {text, length, dc->GetTextExtent(text, length)};
}

// Its font runs upwards or downwards: what says where it stands across the cell and along it stays as it is.
static void DrawUpright(CDC* dc, const Line& line, const CRect& area, UINT format, bool upwards)
{
    const int across = area.Width() - line.size.cy, along = area.Height() - line.size.cx;
    const int left = area.left
                     + (format & DT_CENTER  ? across / 2
                        : format & DT_RIGHT ? across
                                            : 0),
              top = area.top
                    + (format & DT_VCENTER  ? along / 2
                       : format & DT_BOTTOM ? along
                                            : 0);
    // A text running upwards starts at its lower left corner, one running downwards at its upper
    // right; GDI places it by that corner.
    dc->ExtTextOut(upwards ? left : left + line.size.cy, upwards ? top + line.size.cx : top, ETO_CLIPPED, &area,
                   line.text, line.length, nullptr);
}

// What holds a figure ends in dots where there is no room for all of it, and keeps the tails of its commas, which would
// read like points.
static void DrawLine(const CGridCellBase& cell, CDC* dc, Line line, CRect area, UINT format)
{
    const bool isUpright = cell.IsVertical(), isFigure = HoldsFigure(line.text);
    const int room = isUpright ? area.Height() : area.Width();
    // Declared out here because the line may point into it until it is drawn.
    CString shortened;
    if (isFigure && line.size.cx > room) {
        // Lines of their own can each get dots from DrawText, provided that a digit with its dots
        // fits. Otherwise the text is shortened as a whole beforehand.
        const bool hasLines = !(format & DT_SINGLELINE) && (format & DT_WORDBREAK || strchr(line.text, '\n'));
        if (hasLines && !isUpright && dc->GetTextExtent("0...").cx <= room)
            format |= DT_WORD_ELLIPSIS; // each for itself
        else
            line = Measured(dc, shortened = Shortened(dc, line.text, line.length, room));
    }
    // A figure too high for its area loses as much above as below instead of everything at the
    // bottom.
    if (isFigure && line.size.cy > area.Height())
        format |= DT_VCENTER;
    if (isUpright)
        DrawUpright(dc, line, area, format, cell.GetFont()->lfEscapement > 0);
    else
        dc->DrawText(line.text, line.length, &area, format);
}

// Margins give way to what does not fit between them: where it begins, as near to its place as a cell has room.
static int Nearest(int place, int size, int from, int to) { return std::max(from, std::min(place, to - size)); }

static COLORREF Or(COLORREF own, COLORREF standard) { return own == CLR_DEFAULT ? standard : own; }

CellPainter::CellPainter(CGridCellBase& cell, CDC* dc, int row, int col, const CRect& rect)
    : m_cell(cell), m_grid(cell.GetGrid()), m_dc(dc), m_row(row), m_col(col), m_whole(rect), m_rest(rect),
      m_inside(rect), m_margin(cell.GetMargin()),
      m_text(cell.GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : cell.GetText())
{
    // Leaving here keeps m_keep empty, so the painter tests false. The rectangles are set by then,
    // and CGridCellBase::TextArea works with such a painter.
    const CGridCellBase* standard = cell.GetDefaultCell();
    if (!dc || !standard || rect.IsRectEmpty())
        return;
    m_ownText = Or(cell.GetTextClr(), standard->GetTextClr());
    m_back = Or(cell.GetBackClr(), standard->GetBackClr());
    cell.SetSelBkClr(CLR_DEFAULT); // the default cell's
    m_keep.emplace(dc);
}

BOOL CellPainter::Paint(BOOL eraseBackground)
{
    if (!*this)
        return FALSE;
    // The order matters: the ground would cover what is painted before it, Margins sets the
    // m_inside that Image needs, and Text measures with the font that UseFont selected.
    // KeepTextColour follows SortArrow, which may set a text colour of its own.
    Background(eraseBackground);
    Border();
    UseFont();
    Margins();
    Image();
    SortArrow();
    KeepTextColour();
    Text();
    return TRUE;
}

// --- background, selection, focus ---

void CellPainter::Background(BOOL erase)
{
    bool fills = erase || m_cell.GetBackClr() != CLR_DEFAULT;
    if (m_grid->IsAlternationNoFixedCellClr() && m_row >= m_grid->GetFixedRowCount()) {
        fills = true;
        // Stripes replace even a cell's own colour. Rows are counted with the fixed ones: below a
        // single heading row, the first row is number 1 and so odd.
        m_back = m_row % 2 ? m_grid->GetAlternationNoFixedCellOddClr() : m_grid->GetAlternationNoFixedCellEvenClr();
    }
    const bool selected = m_cell.IsSelected();
    const bool framed = m_cell.IsFocused() || m_cell.IsDropHighlighted();
    const COLORREF textColour = selected ? SelectedText() : m_ownText;
    if (selected)
        Selection();
    else if (fills && !framed)
        Fill(m_dc, Covered(m_whole), PlainBack());
    // With grid lines the frame stays a pixel further in at the right and at the bottom, since
    // m_whole ends on the last pixel and Frame draws inside its rectangle.
    if (framed && m_grid->GetFrameFocusCell())
        Frame(m_dc, m_grid->GetGridLines() ? m_whole : Covered(m_whole), textColour);
    m_dc->SetTextColor(textColour);
}

// The system's colour for selected texts is made for the selection's own background.
COLORREF CellPainter::SelectedText() const
{
    const COLORREF colour = m_cell.GetSelFgClr();
    return m_grid->GetSelUnderLine() && colour == GetSysColor(COLOR_HIGHLIGHTTEXT) ? m_ownText : colour;
}

// An alpha of 100 shows the colour in full, one of 0 white.
COLORREF CellPainter::PlainBack() const { return zam_mix_color(m_back, RGB(255, 255, 255), m_cell.GetAlpha()); }

// The lower the alpha, the more of the cell's own ground shows through the selection.
COLORREF CellPainter::SelectedBack() const { return zam_mix_color(m_cell.GetSelBkClr(), m_back, m_cell.GetAlpha()); }

void CellPainter::Selection()
{
    const COLORREF colour = SelectedBack();
    const CRect area = Covered(m_whole);
    Fill(m_dc, area, m_grid->GetSelUnderLine() ? PlainBack() : colour);
    // The covered area ends behind the last pixel, so this is the last row but one: for a cell
    // that ends on 30, the line lies at 29.
    if (m_grid->GetSelUnderLine())
        HorizontalLine(m_dc, area.left, area.right, area.bottom - 2, colour);
}

// --- what headings have ---

void CellPainter::Border()
{
    if (!m_cell.IsFixed() || !m_grid->GetGridLines())
        return;
    if (m_grid->GetTrackFocusCell() && IsHeadingOf(m_grid->GetFocusCell())) {
        CRect area = Covered(m_whole);
        m_dc->DrawEdge(&area, BDR_SUNKENINNER, BF_RECT);
        m_rest.left++, m_rest.top++;
        return;
    }
    CRect edge = m_whole;
    if (m_grid->GetFlateHead()) { // neighbours share their edges
        // The edge moves onto the last pixels of the cell above and of the one to the left. A
        // heading whose top is 20 draws its light line at 19; the first row and column have no
        // such neighbour.
        edge.top -= m_row != 0;
        edge.left -= m_col != 0;
    }
    RaisedBorder(m_dc, edge, m_grid->GetFixCellBordLightColor(), m_grid->GetFixCellBordDarkColor());
    m_rest.DeflateRect(1, 1);
}

// A selected row has its focus in its own heading, and means no column.
bool CellPainter::IsHeadingOf(const CCellID& cell) const
{
    // With one fixed row and one fixed column, a focus in row 5, column 3 sinks the headings at
    // (0, 3) and (5, 0).
    const int fixedRows = m_grid->GetFixedRowCount(), fixedCols = m_grid->GetFixedColumnCount();
    return (m_row < fixedRows && cell.col == m_col && m_col >= fixedCols)
           || (m_col < fixedCols && cell.row == m_row && m_row >= fixedRows);
}

bool CellPainter::IsSortHeading() const
{
    return m_col == m_grid->GetSortColumn() && m_row == m_grid->GetArrowDisplayRow()
           && m_col >= m_grid->GetNonSortColWidth();
}

void CellPainter::SortArrow()
{
    // A heading 7 pixels high still gets the full arrow of 6, one of 6 gets an arrow of 2, and at
    // 4 or less there is none.
    const int size = kArrow >= m_rest.Height() ? m_rest.Height() - 4 : kArrow;
    if (!IsSortHeading() || size <= 0 || m_rest.left + size >= m_rest.right)
        return;
    const LOGFONT* font = m_cell.GetFont();
    const bool centred = font && font->lfEscapement == 900;
    const CPoint at(centred ? (m_rest.left + m_rest.right - size) / 2 : m_rest.right - size, m_rest.bottom - 2 - size);
    if (m_grid->GetArrowDisplayType() == 0) {
        // The light outline comes first, a pixel lower and to the right, so that the shadow's
        // outline lies over it.
        Triangle(at + CSize(1, 1), size, m_grid->GetArrowLightColor());
        Triangle(at, size, m_grid->GetArrowShadowColor());
    } else {
        CRect area(at.x, m_rest.top + 1, at.x + size + 1, m_rest.bottom - 1);
        m_dc->SetTextColor(m_grid->GetArrowLightColor());
        m_dc->DrawText(m_grid->GetSortAscending() ? "↑" : "↓", -1, &area, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
    }
    // The arrow takes its room from what is left for the text: below an upward heading, otherwise
    // at the right.
    if (centred)
        m_rest.bottom -= size + 2;
    else
        m_rest.right -= size;
}

void CellPainter::Triangle(CPoint at, int size, COLORREF colour)
{
    const bool up = m_grid->GetSortAscending();
    // Ascending puts the base 6 pixels down and the tip at 0, so the arrow points up; descending
    // swaps them. The outline repeats its first point because Polyline does not close a figure.
    const int base = up ? size : 0, tip = size - base;
    const POINT outline[] = {
        {at.x, at.y + base}, {at.x + size / 2, at.y + tip}, {at.x + size, at.y + base}, {at.x, at.y + base}};
    CPen pen(PS_SOLID, 0, colour);
    // Declared after the pen, and therefore ended before the pen is deleted.
    const Selected selected(m_dc, &pen);
    m_dc->Polyline(outline, 4);
}

// --- image and text ---

void CellPainter::UseFont()
{
    const CFont* font = m_dc->IsPrinting() ? nullptr : m_cell.GetFontObject();
    if (font)
        SelectObject(m_dc->m_hDC, font->m_hObject);
}

void CellPainter::Margins()
{
    // Kept from before the margins are taken, as the limit up to which images and high texts may
    // use them.
    m_inside = m_rest;
    m_rest.DeflateRect(m_margin, m_margin);
    // From here on the rectangle ends behind its last pixel. From 0 to 99 with a margin of 3 it
    // becomes 3 to 97, which leaves 97, 98 and 99 free.
    m_rest.right++, m_rest.bottom++;
}

void CellPainter::Image()
{
    const CSize size = m_cell.ImageSize();
    // An image larger than the cell's inside is left out, not cut.
    if (size.cx <= 0 || size.cx > m_inside.Width() || size.cy > m_inside.Height())
        return;
    const CPoint at = *m_text
                          ? m_rest.TopLeft() + CSize(m_margin, m_margin)
                          : m_rest.TopLeft() + CSize((m_rest.Width() - size.cx) / 2, (m_rest.Height() - size.cy) / 2);
    // An image 16 wide that should begin at 6 in an inside from 0 to 20 moves to 4, into the
    // margin, so that it is whole.
    m_grid->GetImageList()->Draw(
        m_dc, m_cell.GetImage(),
        {Nearest(at.x, size.cx, m_inside.left, m_inside.right), Nearest(at.y, size.cy, m_inside.top, m_inside.bottom)},
        ILD_NORMAL);
}

// Unless the cell's colour cannot be read on the selection, and that for selected texts can.
void CellPainter::KeepTextColour()
{
    // An underlined selection keeps the plain ground, so the cell's own colour is not lost on it.
    const bool isOnSelection = m_cell.IsSelected() && !m_grid->GetSelUnderLine();
    const bool isLost =
        isOnSelection && !StandsOut(m_ownText, SelectedBack()) && StandsOut(SelectedText(), SelectedBack());
    if (m_grid->GetSelectedNoChangeTextClr() && !isLost)
        m_dc->SetTextColor(m_ownText);
}

// What the margins, the image and the arrow left; the whole cell when it wraps, and its whole width when it is the
// heading of the sorted column.
CRect CellPainter::TextArea()
{
    CRect whole = m_whole, rest = m_rest;
    m_cell.GetTextRect(&rest);
    rest.right++, rest.bottom++;
    if (m_cell.Wraps()) {
        whole.left += m_margin, whole.top += m_margin;
        rest = whole;
    }
    m_cell.GetTextRect(&whole);
    return IsSortHeading() ? CRect(whole.left, rest.top, whole.right, rest.bottom) : rest;
}

// The gap behind the text gives way before it is cut; beside figures as for a long one, so that the short ones of a
// narrow column end below it. The heading of the sorted column ends before its arrow.
CRect CellPainter::LineArea()
{
    if (m_cell.IsVertical()) {
        CRect rest = m_rest;
        m_cell.GetTextRect(&rest);
        return rest;
    }
    CRect area = TextArea();
    if (m_cell.Wraps()) {
        area.right -= m_margin; // the width that the row's height was worked out for
        return area;
    }
    // Kept so that Write need not measure the same text again. With a context, the font must be
    // selected before this.
    m_textSize = m_cell.LineExtent(m_text, m_dc);
    GiveHeight(area, m_textSize.cy);
    if (IsSortHeading()) {
        // TextArea gave this heading the whole width, so the arrow's room is taken off here.
        area.right = std::min(area.right - kArrow, m_rest.right - 2);
        return area;
    }
    const int gap = (strchr(m_text, '&') ? 10 : 0) + 4 * m_margin;
    constexpr int kLongFigure = 48;
    const bool isRight = (m_cell.DrawingFormat() & (DT_CENTER | DT_RIGHT)) == DT_RIGHT;
    const int needed = std::max<int>(m_textSize.cx, isRight ? kLongFigure : 0);
    // With a margin of 3 the gap is 12. In an area from 0 to 60, a text of 30 ends at 48, one of
    // 55 at 55, and one of 80 is cut at 60. At the right of an area of 50, a text of 20 counts as
    // 48 and ends there, not at 38.
    area.right = std::max(area.right - gap, std::min<int>(area.right, area.left + needed));
    return area;
}

void CellPainter::GiveHeight(CRect& area, int height) const
{
    const int missing = height - area.Height();
    if (missing <= 0)
        return;
    // Half of what is missing is taken above. An area from 3 to 11 that needs 12 in an inside from
    // 0 to 14 becomes 1 to 13; one that needs 20 gets all 14.
    area.top = Nearest(area.top - missing / 2, height, m_inside.top, m_inside.bottom);
    area.bottom = std::min<int>(area.top + height, m_inside.bottom);
}

void CellPainter::Text()
{
    if (!*m_text)
        return;
    const bool heading = m_row < m_grid->GetFixedRowCount();
    const UINT format = m_cell.DrawingFormat() | (heading ? DT_VCENTER : 0);
    // The first "&" parts the heading and is not drawn itself. Later ones are drawn as they are,
    // since Write adds DT_NOPREFIX.
    const char* split = m_grid->IsCellFixed(m_row, m_col) ? strchr(m_text, '&') : nullptr;
    if (!split) {
        Write(m_text, LineArea(), format);
        return;
    }
    CRect area = TextArea();
    // Both lines need room, so twice a line's height is asked for before the area is halved.
    GiveHeight(area, 2 * m_cell.LineExtent(m_text, m_dc).cy);
    const int middle = area.top + area.Height() / 2, right = area.right - 10;
    Write(m_text, CRect(area.left, area.top, right, middle), format, static_cast<int>(split - m_text));
    Write(split + 1, CRect(area.left, middle, right, area.bottom), (format & ~DT_VCENTER) | DT_BOTTOM);
}

void CellPainter::Write(LPCSTR text, CRect area, UINT format, int length)
{
    if (area.IsRectEmpty()) // a cell narrower than its margins has no room for text
        return;
    // The pointers are compared, not the letters: the size from LineArea holds for the painter's
    // own text in full, while parts and other texts are measured anew.
    const bool isMeasured = text == m_text && length < 0 && m_textSize.cy;
    const Line line =
        isMeasured ? Line {text, static_cast<int>(strlen(text)), m_textSize} : Measured(m_dc, text, length);
    DrawLine(m_cell, m_dc, line, area, format | DT_NOPREFIX);
}

// --- a plain cell ---

BOOL CGridCellBase::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    return CellPainter(*this, dc, row, col, rect).Paint(eraseBackground);
}

CRect CGridCellBase::TextArea(const CRect& rect)
{
    if (!GetGrid())
        return {};
    // Without a context nothing can be painted, but Margins and LineArea work on the rectangle
    // alone, and LineExtent then measures as on the screen.
    CellPainter painter(*this, nullptr, -1, -1, rect);
    painter.Margins();
    return painter.LineArea();
}

// Tells whether the figure is wider than its room on one line. Masked, wrapping and upright cells
// answer false.
bool CGridCellBase::CutsFigure(const CRect& rect)
{
    return HoldsFigure(GetText()) && !(GetState() & GV_STATE_MASKED) && !Wraps() && !IsVertical()
           && LineExtent(GetText()).cx > TextArea(rect).Width();
}

BOOL CGridCellBase::PrintCell(CDC* dc, int, int, CRect rect)
{
    const CGridCtrl* grid = GetGrid();
    if (!dc || !grid || rect.IsRectEmpty())
        return FALSE;
    // Without shading, texts are printed black and no ground is filled.
    COLORREF textColour = 0, back = CLR_DEFAULT;
    if (grid->GetShadedPrintOut()) {
        const CGridCellBase* standard = GetDefaultCell();
        if (!standard)
            return FALSE;
        const COLORREF own = GetBackClr();
        // A heading gets a ground even from the default cell. Another cell gets one if its own
        // colour differs from the default; where it has none, back stays CLR_DEFAULT and nothing
        // is filled.
        if (IsFixed())
            back = Or(own, standard->GetBackClr());
        else if (own != standard->GetBackClr())
            back = own;
        textColour = own == CLR_DEFAULT ? standard->GetTextClr() : Or(GetTextClr(), standard->GetTextClr());
        // On bare paper a light text turns black: for pure yellow IsFaint works out 22695, which
        // is above 19000.
        if (back == CLR_DEFAULT && IsFaint(textColour))
            textColour = 0;
        if (back == CLR_DEFAULT && dc->GetDeviceCaps(NUMCOLORS) == 2)
            textColour = RGB(int(GetRValue(textColour) * 0.30), int(GetGValue(textColour) * 0.59),
                             int(GetBValue(textColour) * 0.11));
    }

    const ContextScope keep(dc);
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
    // The margins are taken at the sides alone, so the text may use the full height.
    rect.DeflateRect(margin, 0);
    if (const CSize image = ImageSize(); image.cx > 0) {
        grid->GetImageList()->Draw(dc, GetImage(), rect.TopLeft(), ILD_NORMAL);
        rect.left += image.cx + margin;
    }
    const LPCTSTR text = GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : GetText();
    const UINT own = GetFormat(), side = own & (DT_CENTER | DT_RIGHT) ? 0 : GetTextAlign();
    const UINT format = own | side | DT_NOPREFIX;
    const char* split = IsFixed() && !IsVertical() ? strchr(text, '&') : nullptr; // a heading on two lines
    if (split) {
        CRect upper = rect;
        // The lower half's top moves down first and then ends the upper half: 10 to 30 becomes 10
        // to 20 and 20 to 30.
        upper.bottom = rect.top += rect.Height() / 2;
        DrawLine(*this, dc, Measured(dc, text, static_cast<int>(split - text)), upper, format);
    }
    DrawLine(*this, dc, Measured(dc, split ? split + 1 : text), rect, format);
    return TRUE;
}
