/*
 * Gives the cell types shared steps for painting, for following a pressed button and for placing
 * what drops below a cell. CellPress ties a press to a cell and to the cell area's press number:
 * once that number differs, the press no longer counts as held, even if nobody called End.
 * SheetButtonCell keeps a strip of m_buttonWidth at the right edge, and its edit area, hit test,
 * button and text are all measured from that width.
 */
#include "sheet/cells/CellParts.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTopHeading.h"

// --- colours and texts ---
bool IsLit(CUGCellType& type, int selected, int current)
{
    return selected || (current && type.GetGridCtrl()->Sheet().m_currentCellMode & 2);
}

COLORREF FillCell(CUGCellType& type, CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    const bool isLit = IsLit(type, selected, current);
    const COLORREF back = isLit ? cell->GetHBackColor() : cell->GetBackColor();
    type.DrawBackground(dc, rect, back, static_cast<int>(row), col, cell, current > 0, selected > 0);
    // On a themed ground a lit cell keeps its normal text colour.
    const COLORREF text = isLit && !type.Drawn().hasThemedGround ? cell->GetHTextColor() : cell->GetTextColor();
    dc->SetTextColor(text);
    dc->SetBkMode(TRANSPARENT);
    return text;
}

CRect InnerOf(CUGCellType& type, const RECT& cell, CUGCell& of)
{
    // DrawBorder finds the inner rectangle by drawing. A memory context takes the lines, so
    // nothing reaches the screen when only the measure is wanted.
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    CRect place(cell), inner;
    type.DrawBorder(&memory, place, inner, &of);
    return inner;
}

CPoint TextStart(const CRect& room, CSize text, int alignment)
{
    // In a room from 0 to 100, a text 40 wide starts at 3, centred at 30, and at the right at 100
    // - 40 - 3 = 57. A centred text wider than the room starts to the left of it: 120 wide gives
    // -10.
    CPoint start(room.left + kTextMargin, room.top + 1);
    if (alignment & ugaCenter)
        start.x = room.left + (room.Width() - text.cx) / 2;
    else if (alignment & ugaRight)
        start.x = room.right - text.cx - kTextMargin;
    if (alignment & ugaVCenter)
        start.y = room.top + (room.Height() - text.cy) / 2;
    else if (alignment & ugaBottom)
        start.y = room.bottom - text.cy - 1;
    return start;
}

int PercentOf(CUGCell* cell)
{
    const double number = cell->GetNumber();
    // Limited before the cast, since a double too large for an int has no defined result there.
    // 59.9 gives 59, 250 gives 100, and negative numbers give 0.
    return number > 0 ? static_cast<int>(std::min(number, 100.0)) : 0;
}

CString PercentText(CUGCell* cell)
{
    CString text;
    text.Format("%% %d", PercentOf(cell));
    return text;
}

void DrawClipped(CDC* dc, const CRect& part, CPoint at, const CString& text, COLORREF colour)
{
    dc->SetTextColor(colour);
    dc->SetBkMode(TRANSPARENT);
    // The text starts at `at` whatever the part is, so the same text drawn for two adjoining parts
    // in two colours joins without a shift.
    dc->ExtTextOut(at.x, at.y, ETO_CLIPPED, part, text, text.GetLength(), nullptr);
}

void FillPolygon(CDC* dc, std::initializer_list<POINT> points, COLORREF colour)
{
    const CBrush brush(colour);
    const Selected selected(dc, &brush), pen(*dc, GetStockObject(NULL_PEN));
    dc->Polygon(points.begin(), static_cast<int>(points.size()));
}

void DrawPolyline(CDC* dc, std::initializer_list<POINT> points, CPoint origin)
{
    // The list needs at least one point, as the first is read unasked.
    dc->MoveTo(origin + *points.begin());
    for (const POINT* point = points.begin() + 1; point != points.end(); ++point)
        dc->LineTo(origin + *point);
}

void InvalidateGrid(CUGCtrl* grid)
{
    grid->RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

// --- the mouse ---
void CellPress::Begin(CUGCtrl* grid, int col, long row, const CRect& button)
{
    m_grid = grid;
    m_press = grid->CellArea().PressNumber();
    m_cell.Set(grid->Places(), col, row);
    m_button = button;
    m_isDown = true;
}

// The place is asked first: m_grid may be followed only while that is there.
bool CellPress::IsHeld() const { return m_cell.IsThere() && m_press == m_grid->CellArea().PressNumber(); }

bool CellPress::Follow(POINT point)
{
    if (!IsHeld())
        return false;
    const CRect& b = m_button;
    // The right and bottom edges count as on the button, unlike with PtInRect.
    const bool isOver = point.x >= b.left && point.x <= b.right && point.y >= b.top && point.y <= b.bottom;
    // Redraws only when the mouse crosses the edge. Sliding back on makes the button look pressed
    // again.
    if (std::exchange(m_isDown, isOver) != isOver)
        m_grid->RedrawCell(Col(), Row());
    return isOver;
}

// --- buttons ---
SheetButtonCell::SheetButtonCell() : m_buttonWidth(GetSystemMetrics(SM_CXVSCROLL)) { m_canOverLap = 0; }

int SheetButtonCell::GetEditArea(RECT* rect)
{
    // One pixel more than the button, for the line that DrawFace puts to its left.
    rect->right -= m_buttonWidth + 1;
    return 0;
}

void SheetButtonCell::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    CUGCellType::GetBestSize(dc, size, cell);
    if (!(cell->GetCellTypeEx() & kOnCurrentCellOnly))
        size->cx += m_buttonWidth;
}

int SheetButtonCell::PressAgain(int col, long row, RECT* rect, POINT* point)
{
    if (!IsOnButton(*rect, *point))
        return 0;
    OnLClicked(col, row, 1, rect, point);
    return 1;
}

bool SheetButtonCell::ShowsButton(CUGCell* cell, int current)
{
    return current || !(cell->GetCellTypeEx() & kOnCurrentCellOnly);
}

// With the cell's own means: its border is lent to the button. The visual styles' edges would not show whether it is
// pressed.
CRect SheetButtonCell::DrawFrame(CDC* dc, CRect button, CUGCell* cell, bool isPressed)
{
    // Setting the old border value again would not undo that the property is set, so whether it
    // was set is kept apart and cleared at the end.
    const bool hasBorder = cell->IsPropertySet(ugpBorder);
    const short border = cell->GetBorder();
    cell->SetBorder(isPressed ? ugbRecessed : ugbRaised);
    CRect face;
    const bool usesThemes = std::exchange(m_useThemes, false);
    DrawBorder(dc, button, face, cell);
    m_useThemes = usesThemes;
    cell->SetBorder(border);
    if (!hasBorder)
        cell->ClearProperty(ugpBorder);
    return face;
}

void SheetButtonCell::DrawFace(CDC* dc, const CRect& button, const CRect& face)
{
    const COLORREF colour = GetSysColor(COLOR_BTNFACE);
    dc->FillSolidRect(face, colour);
    dc->FillSolidRect(CRect(button.left - 1, button.top, button.left, button.bottom), colour);
}

void SheetButtonCell::DrawDropArrow(CDC* dc, const CRect& button, bool isReadOnly)
{
    // Centres an arrow of 5 by 3 pixels: a button 17 wide and 20 high puts it 6 from the left and
    // 8 from the top.
    const int x = button.left + (m_buttonWidth - 5) / 2, y = button.top + (button.Height() - 3) / 2;
    DrawSmallArrow(dc, x, y, false, isReadOnly ? RGB(128, 128, 128) : 0);
    if (!isReadOnly || dc->IsPrinting())
        return;
    const Selected pen(*dc, GetStockObject(WHITE_PEN)); // as if engraved
    DrawPolyline(dc, {{x + 3, y + 2}, {x + 5, y}});
    DrawPolyline(dc, {{x + 3, y + 3}, {x + 6, y}});
}

bool SheetButtonCell::DrawThemedDropButton(CDC* dc, const CRect& button, int selected, int current)
{
    const UGXPThemeState state = UGXPThemes::GetState(selected > 0, current > 0);
    // The cell's ground goes below the button. If either part cannot be drawn the answer is false,
    // and the caller draws the button by its own means.
    return m_useThemes && UGXPThemes::DrawBackground(nullptr, *dc, ugxpNormal, state, button, nullptr)
           && UGXPThemes::DrawBackground(nullptr, *dc, ugxpDropButton, state, button, nullptr);
}

void SheetButtonCell::DrawTextBeside(CDC* dc, const RECT& inner, int col, long row, CUGCell* cell, int selected,
                                     int current, bool isThemed)
{
    CRect text(inner);
    text.right -= m_buttonWidth + !isThemed;
    DrawText(dc, text, 0, col, row, cell, selected, current);
}

CRect PlaceInCells(CUGCtrl& grid, int col, long row)
{
    const SheetThere there(&grid);
    CRect place;
    grid.GetCellRect(col, row, place);
    if (!there)
        return {};
    // Heading cells are measured in their own window and need mapping. With both numbers negative,
    // the side heading is the one taken.
    if (col < 0)
        grid.SideHeading().MapWindowPoints(&grid.CellArea(), place);
    else if (row < 0)
        grid.TopHeading().MapWindowPoints(&grid.CellArea(), place);
    return place;
}

bool IsInView(CUGCtrl& grid, const CRect& cell)
{
    CRect room;
    grid.CellArea().GetClientRect(room);
    return !cell.IsRectEmpty() && cell.left < room.right && cell.top < room.bottom; // scrolled off it is empty
}

CRect KeptInside(CRect place, const CRect& room)
{
    // With a room 200 wide, a place from 150 to 250 moves to 100 to 200. One from 50 to 350 moves
    // to -100 to 200, and the next lines cut it to 0 to 200.
    place.OffsetRect(std::min<int>(0, room.right - place.right), std::min<int>(0, room.bottom - place.bottom));
    place.left = std::max<int>(0, place.left);
    place.top = std::max<int>(0, place.top);
    return place;
}

void DrawSmallArrow(CDC* dc, int x, int y, bool isUp, COLORREF colour)
{
    if (dc->IsPrinting()) {
        // On a printer one polygon takes the place of the three rows of pixels: its base is 6
        // wide, its tip 3 away.
        const int base = isUp ? y + 3 : y, tip = isUp ? y : y + 3;
        FillPolygon(dc, {{x, base}, {x + 6, base}, {x + 3, tip}}, colour);
        return;
    }
    for (int row = 0; row < 3; ++row) {
        // Pointing down, the rows are 5, 3 and 1 pixels wide; pointing up, 1, 3 and 5.
        const int inset = isUp ? 2 - row : row;
        dc->FillSolidRect(CRect(x + inset, y + row, x + 5 - inset, y + row + 1), colour);
    }
}
