// How the normal cell type draws: background, border, picture and text, and text that runs on over empty cells.
#include "drawing/Selected.h"
#include "drawing/ShortText.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetThere.h"
#include "text/Figures.h"

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetState.h"

namespace {
constexpr COLORREF kGrey = RGB(0x8C, 0x8C, 0x8C);
constexpr int kPictureMargin = 2;

// LineTo leaves out the end point, so callers give an end one pixel beyond the last one wanted:
// from r.top to r.bottom fills the side down to r.bottom - 1.
void Line(CDC& dc, int x, int y, int toX, int toY)
{
    dc.MoveTo(x, y);
    dc.LineTo(toX, toY);
}

// One corner of a frame with depth: the left and the upper side, or the right and the lower one.
void DrawCorner(CDC& dc, const CRect& r, bool isUpper)
{
    const POINT middle = isUpper ? POINT {r.left, r.top} : POINT {r.right - 1, r.bottom - 1};
    const POINT points[] = {{r.left, r.bottom - 1}, middle, {r.right - 1, r.top}};
    // The upper stroke runs from the lower left end to the upper right one, the lower stroke the
    // other way. As LineTo omits its last pixel, each stroke leaves out the pixel where the other
    // begins, so the two together cover the frame without drawing over each other.
    dc.MoveTo(points[isUpper ? 0 : 2]);
    dc.LineTo(points[1]);
    dc.LineTo(points[isUpper ? 2 : 0]);
}
}

// Relies on LookAround having run for the same cell, as CUGGrid::DrawCell arranges. What it found
// in m_drawn is kept only if column and row match. Otherwise, and whenever printing, offset and
// room fall back to zero and a figure ends at the cell's own right edge.
void CUGCellType::Draw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (!m_themesSet)
        m_useThemes = cell->UseThemes();
    if (dc->IsPrinting() || col != m_drawn.col || row != m_drawn.row) // nobody has looked around it
        m_drawn.offset = m_drawn.room = 0;
    // Must follow the comparison above, which needs the cell that was looked at last.
    m_drawn.col = col, m_drawn.row = row;
    m_drawn.hasThemedGround = false;
    OnDraw(dc, rect, col, row, cell, selected, current);
}

void CUGCellType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (dc->IsPrinting()) {
        OnDrawPrint(dc, rect, col, row, cell, selected, current);
        return;
    }
    // The same rectangle goes in and comes out, so from here on rect is only what the border
    // leaves free.
    DrawBorder(dc, rect, rect, cell);
    // A covered cell draws its share of the foreign text: the source cell supplies text, font and
    // colours, while column, row and rectangle stay those of the covered cell.
    if (m_drawn.IsRunOver(col, row) && !cell->IsPropertySet(ugpText) && CanOverLap(cell))
        DrawText(dc, rect, m_drawn.offset, col, row, &m_drawn.source, selected, current);
    else
        DrawText(dc, rect, 0, col, row, cell, selected, current);
}

// Drawing asks the host nothing about other cells: it might end the grid in the middle of it.
void CUGCellType::LookAround(CDC* dc, int col, long row, CUGCell* cell)
{
    // Stamps the cell even when nothing is found, so that Draw accepts the zeros as a result. Draw
    // and CUGGrid::HintNext both read what is left here.
    m_drawn.offset = m_drawn.room = 0;
    m_drawn.col = col, m_drawn.row = row;
    if (!m_ctrl->Sheet().m_enableCellOverLap)
        return;
    const bool hasText = cell->IsPropertySet(ugpText);
    if (hasText && !UGXPThemes::UseThemes()) { // as most have
        if (const int room = FigureRoom(dc, col, row, cell))
            m_drawn.room = room;
        return;
    }
    // Asking about other cells may reach the host, and the grid may be gone afterwards. The
    // answers therefore wait in locals until this has been checked.
    const SheetTypeThere there(this);
    if (UGXPThemes::UseThemes() || (!hasText && CanOverLap(cell))) {
        CUGCell& source = m_drawn.source;
        source.ClearAll();
        int from = col;
        const int offset = GetCellOverlapInfo(dc, col, row, &from, &source);
        if (!there)
            return;
        m_drawn.offset = offset, m_drawn.from = from;
    }
    const bool isRunOver = m_drawn.offset && !hasText && CanOverLap(cell);
    // The room counts from where the text begins. For a text from another cell that is the
    // source's column, and the type of that source has to measure it.
    const int room = isRunOver ? m_ctrl->TypeOf(m_drawn.source)->FigureRoom(dc, m_drawn.from, row, &m_drawn.source)
                               : FigureRoom(dc, col, row, cell);
    if (room && there) // asking costs as much as drawing some digits
        m_drawn.room = room;
}

// --- border ---
void CUGCellType::DrawBorder(CDC* dc, RECT* rect, RECT* inner, CUGCell* cell)
{
    CUGGridInfo& sheet = m_ctrl->Sheet();
    const int border = cell->GetBorder();
    // When the visual style draws the edge, it also sets the inner rectangle, and nothing below
    // runs. If it fails, the plain border is drawn instead.
    if (m_useThemes && UGXPThemes::DrawsBackground(cell->GetXPStyle())
        && UGXPThemes::DrawEdge(nullptr, *dc, cell->GetXPStyle(), ugxpStateNormal, rect, border,
                                BF_LEFT | BF_TOP | BF_RIGHT | BF_BOTTOM, inner))
        return;
    // A copy is needed because OnDraw passes one rectangle as both rect and inner; the last line
    // still computes from the outer edges.
    const CRect r(*rect), widths = BorderWidths(border);
    // A cell draws grid lines only at its right and bottom. A thin border of its own on one of
    // these sides takes the place of the line there.
    if (HasGridLines(border)) {
        const Selected pen(dc, &sheet.m_defBorderPen);
        if (!(border & ugbRight))
            Line(*dc, r.right - 1, r.top, r.right - 1, r.bottom);
        if (!(border & ugbBottom))
            Line(*dc, r.left, r.bottom - 1, r.right, r.bottom - 1);
    }
    // The low twelve bits are three groups of four sides, one group for each thickness. Weight 3
    // shifts by 8, so bits 8 to 11 are tested as sides and drawn as three lines, each one pixel
    // further in.
    if (border & 0xFFF) {
        CPen* const own = cell->GetBorderColor();
        const Selected pen(dc, own ? own : &sheet.m_defBorderPen);
        for (int weight = 1; weight <= 3; ++weight) {
            const int sides = border >> (weight - 1) * 4;
            for (int i = 0; i < weight; ++i) {
                if (sides & ugbLeft)
                    Line(*dc, r.left + i, r.top, r.left + i, r.bottom);
                if (sides & ugbTop)
                    Line(*dc, r.left, r.top + i, r.right, r.top + i);
                if (sides & ugbRight)
                    Line(*dc, r.right - 1 - i, r.top, r.right - 1 - i, r.bottom);
                if (sides & ugbBottom)
                    Line(*dc, r.left, r.bottom - 1 - i, r.right, r.bottom - 1 - i);
            }
        }
    }
    for (const bool isRaised : {false, true}) {
        if (!(border & (isRaised ? ugbRaised : ugbRecessed)))
            continue;
        for (const bool isUpper : {true, false}) {
            // Raised frames are light at the upper left and dark at the lower right; recessed ones
            // are the reverse. Comparing the two flags gives both cases.
            const Selected pen(dc, isRaised == isUpper ? &m_ctrl->HighlightPen() : &m_ctrl->ShadowPen());
            for (int i = 0; i < sheet.m_threeDHeight; ++i) {
                CRect frame(r);
                frame.DeflateRect(i, i);
                DrawCorner(*dc, frame, isUpper);
            }
        }
    }
    *inner = {r.left + widths.left, r.top + widths.top, r.right - widths.right, r.bottom - widths.bottom};
}

// DrawBorder and BorderWidths both ask here, so that the space set aside matches the lines drawn.
// Right and bottom borders must both be present to switch the grid lines off; with only one, the
// other side still gets its line.
bool CUGCellType::HasGridLines(int border) const
{
    const bool isFramed = border & (ugbRecessed | ugbRaised) || (border & ugbRight && border & ugbBottom);
    return m_ctrl->Sheet().m_enableExcelBorders && !isFramed;
}

CRect CUGCellType::BorderWidths(int border) const
{
    const int depth = m_ctrl->Sheet().m_threeDHeight, gridLine = HasGridLines(border);
    // A frame with depth decides all four widths alone, whatever single sides are set too.
    if (border & (ugbRecessed | ugbRaised))
        return {depth, depth, depth, depth};
    CRect widths(0, 0, gridLine, gridLine);
    for (int weight = 1; weight <= 3; ++weight) {
        const int sides = border >> (weight - 1) * 4;
        // The heavier weight comes later and replaces the lighter one instead of adding to it: a
        // right side with weights 1 and 3 is 3 wide, and a grid line's 1 is replaced likewise.
        const auto take = [&](int side, LONG& width) { width = sides & side ? weight : width; };
        take(ugbLeft, widths.left), take(ugbTop, widths.top), take(ugbRight, widths.right);
        take(ugbBottom, widths.bottom);
    }
    return widths;
}

// --- background ---
void CUGCellType::DrawBackground(CDC* dc, RECT* rect, COLORREF backColor, int row, int col, CUGCell* cell, bool current,
                                 bool selected)
{
    // Without a cell there is no style to ask for, so the plain colour is filled and
    // hasThemedGround keeps its value.
    if (cell) {
        m_drawn.hasThemedGround =
            m_useThemes && UGXPThemes::UseThemes() && DrawThemedBackground(dc, rect, row, col, cell, current, selected);
        if (m_drawn.hasThemedGround)
            return;
    }
    dc->FillSolidRect(rect, backColor);
    dc->SetBkMode(TRANSPARENT);
}

// Below a text that runs on, it spans all the cells that the text covers.
bool CUGCellType::DrawThemedBackground(CDC* dc, const RECT* rect, int row, int col, CUGCell* cell, bool current,
                                       bool selected)
{
    const UGXPThemeState state = UGXPThemes::GetState(selected, current);
    CRect span(*rect);
    if (m_drawn.IsRunOver(col, row)) {
        const int from = m_drawn.from;
        // A text from column 2 that covers column 5 moves the left edge back by the widths of
        // columns 2, 3 and 4, so each covered cell paints its part of one common background.
        for (int covered = std::min(col, from); covered < std::max(col, from); ++covered)
            (from > col ? span.right : span.left) += m_ctrl->GetColWidth(covered) * (from > col ? 1 : -1);
    }
    const UGXPCellType kind = cell->GetXPStyle();
    const bool isDrawn = UGXPThemes::DrawBackground(nullptr, *dc, kind, state, span, nullptr);
    if (kind != ugxpTopHeading && kind != ugxpSideHeading && kind != ugxpHeading) {
        UGXPThemes::DrawEdge(nullptr, *dc, kind, state, span, cell->GetBorder(), 0, nullptr);
        return isDrawn;
    }
    // For headings a failed edge counts as a failed background, and the caller then fills with the
    // plain colour. For the other kinds the result of the edge is ignored.
    return isDrawn && (!UGXPThemes::DrawBorderEdges() || dc->DrawEdge(span, EDGE_BUMP, BF_TOP | BF_RIGHT));
}

// --- picture ---
int CUGCellType::DrawBitmap(CDC* dc, CBitmap* bitmap, RECT* rect, COLORREF backColor)
{
    BITMAP picture {};
    if (!bitmap || !bitmap->GetBitmap(&picture) || picture.bmHeight <= 0)
        return 0;
    const CRect cell(*rect);
    const double scale = dc->IsPrinting() ? m_printScale : 1.0;
    const int margin = static_cast<int>(kPictureMargin * scale);
    int width = static_cast<int>(picture.bmWidth * scale), height = static_cast<int>(picture.bmHeight * scale);
    const int room = std::max(0, cell.Height() - 2 * margin);
    const bool isStretched = height > room;
    if (isStretched) {
        // Scales in whole percent, rounded down: a picture of 48 by 48 with room for 16 gets 16 *
        // 100 / 48 = 33 percent, thus 15 wide and 16 high. The height exceeds the room here, so it
        // cannot be zero as divisor.
        width = width * (room * 100 / height) / 100;
        height = room;
    }
    width = std::max(0, std::min(width, cell.Width() - 2 * margin));

    if (!UGXPThemes::IsThemed()) {
        CRect strip(cell);
        strip.right = strip.left + width + 2 * margin;
        dc->SetBkColor(backColor);
        DrawBackground(dc, strip, backColor);
    }
    const int x = cell.left + margin, y = cell.top + (cell.Height() - height) / 2;
    if (dc->IsPrinting()) {
        PrintBitmap(dc, *bitmap, CRect(x, y, x + width, y + height));
    } else {
        PictureDC memory(dc, *bitmap);
        if (isStretched)
            dc->StretchBlt(x, y, width, height, &memory, 0, 0, picture.bmWidth, picture.bmHeight, SRCCOPY);
        else
            dc->BitBlt(x, y, width, height, &memory, 0, 0, SRCCOPY);
    }
    // The margins on both sides are included, as DrawText moves the text by this amount. Zero,
    // returned above, means that no picture was drawn and nothing moves.
    return width + 2 * margin;
}

// --- text ---
void CUGCellType::DrawTextAlone(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    // The flag stays in m_drawn between calls, so it has to be cleared again after the text, or
    // later cells would be drawn without a background.
    m_drawn.keepsGround = true;
    DrawText(dc, rect, 0, col, row, cell, selected, current);
    m_drawn.keepsGround = false;
}

// The visual styles write on what they have painted. On a plain background the cell's own colours show.
void CUGCellType::DrawText(CDC* dc, RECT* rect, int offset, int col, long row, CUGCell* cell, int selected, int current)
{
    const LONG left = rect->left;
    // Where a figure must end. With left at 100, an offset of -60 and a room of 90 it is 100 - 60
    // + 90 - 1 = 129. Without room it is the cell's right edge.
    m_drawn.end = m_drawn.room ? left + offset + m_drawn.room - 1 : rect->right;
    const CUGGridInfo& sheet = m_ctrl->Sheet();
    const long ex = cell->GetCellTypeEx();
    const UGXPCellType kind = cell->GetXPStyle();
    CRect themed(*rect);
    // A negative offset enlarges the rectangle: with -60 the right edge moves out by 60.
    // DrawThemedText takes right and bottom from it, but its own starting point.
    themed.DeflateRect(offset, offset);

    CFont* const font = cell->GetFont();
    CFont* const oldFont = font ? dc->SelectObject(font) : nullptr;
    const bool isGrey = ex & kCellGreyed;
    // Grey wins over selection. CUGGrid::DrawCell reports the current cell as not selected, so
    // only this mode bit lets that cell appear highlighted.
    const bool isLit = !isGrey && (selected || (current && sheet.m_currentCellMode & 2));
    const COLORREF back = isLit ? cell->GetHBackColor() : cell->GetBackColor();
    if (kind == ugxpPushButton && UGXPThemes::IsThemed())
        m_drawn.hasThemedGround = true;
    else if (!m_drawn.keepsGround)
        DrawBackground(dc, rect, back, static_cast<int>(row), col, cell, current != 0, selected != 0);
    if (CBitmap* bitmap = cell->GetBitmap()) {
        RECT place {rect->left + offset, rect->top, rect->right, rect->bottom};
        const int width = DrawBitmap(dc, bitmap, &place, back);
        // A text from another cell moves by its offset, since rect must go on marking the covered
        // cell, to which the output is clipped. Otherwise the cell's own left edge moves; it is
        // put back at the end.
        if (offset)
            offset += width;
        else
            rect->left += width;
        themed.left += width;
    }

    const bool showsLabel = m_drawLabelText || ex & kCellShowsLabel;
    const LPCSTR own = showsLabel ? cell->GetLabelText() : cell->GetText();
    if (own && *own) {
        // The highlight text colour belongs to the highlight background, so it is not used where a
        // visual style has painted the ground.
        dc->SetTextColor(isGrey                              ? kGrey
                         : isLit && !m_drawn.hasThemedGround ? cell->GetHTextColor()
                                                             : cell->GetTextColor());
        dc->SetBkColor(back);
        if (offset < 0) { // over the line between the cells
            --rect->left;
            dc->FillSolidRect(CRect(rect->left, rect->top, rect->left + 1, rect->bottom), back);
        }
        WriteCell(dc, rect, themed, own, offset, *cell, UGXPThemes::GetState(selected > 0, current > 0));
    }
    rect->left = left;
    if (oldFont)
        dc->SelectObject(oldFont);
}

// A figure without room for all of it ends in dots.
void CUGCellType::WriteCell(CDC* dc, RECT* rect, const CRect& themed, LPCSTR text, int offset, CUGCell& cell,
                            UGXPThemeState state)
{
    const int margin = m_ctrl->Sheet().m_margin, align = cell.GetAlignment();
    const long ex = cell.GetCellTypeEx();
    const bool isFigure = HoldsFigure(text);
    int length = static_cast<int>(strlen(text));
    CString shortened;
    // Afterwards text points into shortened, which therefore lives as long as the method. The
    // lambda below captures by reference and so writes the shortened text as well.
    const auto shorten = [&](int room) {
        shortened = Shortened(dc, text, length, room);
        text = shortened, length = shortened.GetLength();
    };
    const auto draw = [&](int x, int y, RECT place, UINT format) {
        return m_drawn.hasThemedGround
               && DrawThemedText(*dc, x, y, &place, text, length, format, cell.GetXPStyle(), state);
    };

    if (ex & kCellWordWrap) {
        CRect place(*rect);
        UINT format = DT_WORDBREAK | DT_WORD_ELLIPSIS | DT_NOPREFIX;
        if (align & ugaCenter) {
            format |= DT_CENTER;
        } else if (align & ugaRight) {
            format |= DT_RIGHT;
            place.right -= margin + offset;
        } else {
            place.left += margin + offset;
        }
        if (align & ugaVCenter) {
            format |= DT_VCENTER;
            place.top += margin + offset;
        }
        if (isFigure && dc->GetTextExtent("0...").cx > place.Width()) { // beside the dots a digit would stay alone
            CRect needed(place);
            dc->DrawText(text, length, needed, format | DT_CALCRECT);
            // With DT_CALCRECT the rectangle grows wider only if a single word does not fit, so a
            // figure that can be wrapped between words stays whole.
            if (needed.Width() > place.Width())
                shorten(place.Width());
        }
        if (!draw(place.left, place.top, place, format))
            dc->DrawText(text, length, place, format);
        return;
    }

    // The usual place needs no measuring, and most figures surely fit there. A text that runs on begins left of the
    // cell, whose edge has moved by a pixel.
    const int left = offset < 0 ? rect->left + 1 : rect->left, from = left + offset;
    int x = from + margin, y = rect->top + 1;
    const CSize digit = isFigure ? DigitSize(dc) : CSize();
    const bool fits = !isFigure || SurelyFits(text, digit.cx, m_drawn.end - x);
    // Measuring is skipped for a text at the upper left that is no figure or surely fits.
    if (!fits || align & (ugaCenter | ugaRight | ugaVCenter | ugaBottom)) {
        CSize size = dc->GetTextExtent(text, length);
        // The margin is not counted in the test, only in the shortening. From 100 to 129 with a
        // margin of 3, a figure 28 wide stays whole, while one of 30 is cut to 26.
        if (isFigure && from + size.cx > m_drawn.end) {
            shorten(m_drawn.end - from - margin);
            size = dc->GetTextExtent(text, length);
        }
        if (align & ugaCenter)
            x = left + (rect->right - left - size.cx) / 2;
        else if (align & ugaRight)
            x = rect->right - size.cx - margin;
        if (align & ugaVCenter)
            y = rect->top + (rect->bottom - rect->top - size.cy) / 2;
        else if (align & ugaBottom)
            y = rect->bottom - size.cy - 1;
        // In that example 28 pixels would start at 103 and pass the end, so x becomes 129 - 28 =
        // 101. The outer max lets the beginning win if both limits cannot be kept.
        if (isFigure) // the margins give way
            x = std::max<int>(from, std::min<int>(x, m_drawn.end - size.cx));
    }
    // In a cell that is too low the text moves up, and its top is cut off rather than its bottom.
    if (isFigure) // or a comma would read like a point
        y = std::min<int>(y, rect->bottom - digit.cy);
    if (ex & kCellEllipsis) {
        constexpr UINT kFormat = DT_END_ELLIPSIS | DT_NOPREFIX | DT_SINGLELINE;
        // The plain way starts at this rectangle's left edge, not at x, so the alignment found
        // above counts only for the themed one.
        rect->left += 3;
        rect->top = y;
        if (!draw(x, y, themed, kFormat))
            dc->DrawText(text, length, rect, kFormat);
        return;
    }
    const bool isLow = align & ugaBottom && !(align & ugaVCenter);
    // The themed writer places a low text itself by DT_BOTTOM, so it gets the top instead of y.
    // The plain call starts at x, perhaps far left of the cell, and clipping to rect shows just
    // the part that belongs here.
    if (!draw(x, isLow ? themed.top : y, themed, isLow ? DT_NOPREFIX | DT_SINGLELINE | DT_BOTTOM : DT_NOPREFIX))
        dc->ExtTextOut(x, y, ETO_CLIPPED, rect, text, length, nullptr);
}

bool CUGCellType::DrawThemedText(HDC dc, int x, int y, RECT* rect, LPCSTR text, int length, DWORD format,
                                 UGXPCellType kind, UGXPThemeState state)
{
    // False here or from the writer tells WriteCell that nothing was written, and it then draws
    // the text the plain way.
    if (!m_useThemes || !UGXPThemes::IsThemed())
        return false;
    const RECT place {x, y, rect->right, rect->bottom};
    return UGXPThemes::WriteText(nullptr, dc, kind, state, text, length, format, &place);
}
