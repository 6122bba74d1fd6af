/*
 * Draws a number as a bar of sections and lets the mouse set that number. A section keeps only the
 * percent where it ends; where it starts follows from the one before, so drawing walks them in
 * order. Part turns percents into pixels for the current direction, and ValueAt goes the other
 * way. A press begins a hold on the cell and stores a value, moves store further values while it
 * lasts, and a release or the loss of focus ends it.
 */
#include "sheet/cells/AdvProgressType.h"

#include "drawing/ShortText.h"
#include "sheet/SheetThere.h"

namespace {
constexpr long kShowsLabel = 1; // in the cell's extended type value
// A COLORREF has red in its lowest byte, then green, then blue: 0x0000FF is red, and equal red and
// green make the yellow.
constexpr COLORREF kGreen = 0x008000, kYellow = 0x00C8C8, kRed = 0x0000FF;

// Also limits the number of sections to 100, so 100 / count in SetNumberSections is at least 1.
bool IsPercent(int value) { return value >= 0 && value <= 100; }

CString CaptionOf(CUGCell* cell)
{
    return cell->GetCellTypeEx() & kShowsLabel ? CString(cell->GetLabelText()) : PercentText(cell);
}
}

CUGAdvProgressType::CUGAdvProgressType() : CUGAdvProgressType(1, 5, 1) {}

CUGAdvProgressType::CUGAdvProgressType(int canAdjust, int graduation, int layout) : m_canAdjust(canAdjust != 0)
{
    m_canTextEdit = m_canOverLap = 0;
    // A spacing out of range is refused here, and the mark spacing stays at its default of 5.
    SetGraduationLinePercent(graduation);
    if (layout == 0)
        m_sections = {{100, kGreen}};
    else if (layout == 1)
        m_sections = {{50, kGreen}, {90, kYellow}, {100, kRed}};
    // A hundred sections of one percent each, from RGB(156, 2, 119) to RGB(255, 200, 20).
    for (int i = 0; layout == 255 && i < 100; ++i)
        m_sections.push_back({i + 1, RGB(156 + i, 2 + 2 * i, 119 - i)});
}

const UGID* CUGAdvProgressType::GetUGID()
{
    static const UGID id {0x4585887F, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

// --- settings ---
int CUGAdvProgressType::SetNumberSections(int count)
{
    if (!IsPercent(count))
        return 1;
    m_sections.clear();
    for (int i = 0; i < count; ++i)
        m_sections.push_back({i * (100 / count), RGB(255 - i * (200 / count), 0, 0)});
    return 0;
}

int CUGAdvProgressType::SetSectionPercent(int section, int percent)
{
    const bool isSection = section >= 0 && section < static_cast<int>(m_sections.size());
    // An end equal to that of the section before is refused too. The first section has none before
    // it and may end at 0.
    if (!isSection || !IsPercent(percent) || (section > 0 && percent <= m_sections[section - 1].end))
        return 1;
    m_sections[section].end = percent;
    return 0;
}

int CUGAdvProgressType::SetSectionColor(int section, unsigned long color)
{
    if (section < 0 || section >= static_cast<int>(m_sections.size()))
        return 1;
    m_sections[section].color = static_cast<COLORREF>(color);
    return 0;
}

int CUGAdvProgressType::SetGraduationLinePercent(int spacing)
{
    if (!IsPercent(spacing))
        return 1;
    m_graduation = spacing;
    return 0;
}

int CUGAdvProgressType::SetDirection(int direction)
{
    if (direction < Down || direction > Up)
        return 1;
    m_direction = direction;
    return 0;
}

// --- the mouse sets the value ---
float CUGAdvProgressType::ValueAt(const CRect& cell, POINT point) const
{
    const int length = IsVertical() ? cell.Height() : cell.Width();
    if (length <= 0)
        return 0;
    // A point outside the cell counts as its nearest edge, so the result stays within 0 to 100. In
    // a cell from 20 to 220, x = 70 gives 25 to the right and 75 to the left.
    const int x = std::clamp(point.x, cell.left, cell.right), y = std::clamp(point.y, cell.top, cell.bottom);
    const int passed = m_direction == Down      ? y - cell.top
                       : m_direction == ToRight ? x - cell.left
                       : m_direction == ToLeft  ? cell.right - x
                                                : cell.bottom - y;
    return static_cast<float>(passed * 100.0 / length);
}

bool CUGAdvProgressType::Store(int col, long row, float value)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    CUGCell cell;
    grid.GetCellIndirect(col, row, &cell);
    // `there` is asked after the calls into the grid and before the grid is used again; once it is
    // false, nothing more is touched.
    if (!there || cell.GetReadOnly())
        return false;
    grid.QuickSetNumber(col, row, value);
    if (there)
        grid.RedrawCell(col, row);
    return true;
}

// A press near an end sets the end.
int CUGAdvProgressType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    // Comes before the tests, so that a release, where updn is 0, ends the hold as well.
    m_drag.End();
    if (!m_canAdjust || !updn)
        return 0;
    const float value = ValueAt(*rect, *point);
    m_drag.Begin(m_ctrl, col, row, *rect);
    // 98.5 becomes 100 and 1.5 becomes 0, while 98 and 2 stay. Moves do not round like this.
    return Store(col, row, value > 98 ? 100 : value < 2 ? 0 : value);
}

int CUGAdvProgressType::OnMouseMove(int, long, POINT* point, UINT flags)
{
    if (!(flags & MK_LBUTTON) || !m_canAdjust || !m_drag.IsHeld())
        return 0;
    // Uses the cell and rectangle of the press, not the cell under the mouse, so a drag that
    // strays over other cells still sets the first one.
    return Store(m_drag.Col(), m_drag.Row(), ValueAt(m_drag.Rect(), *point));
}

// --- looks ---
CRect CUGAdvProgressType::Part(CRect bar, int from, int to) const
{
    const int length = IsVertical() ? bar.Height() : bar.Width();
    // Neighbours share a rounded edge and so leave no gap: in a bar of 150, 0 to 50 gives 0 to 75,
    // and 50 to 90 gives 75 to 135.
    from = length * from / 100, to = length * to / 100;
    switch (m_direction) {
    case Down: return {bar.left, bar.top + from, bar.right, bar.top + to};
    case ToRight: return {bar.left + from, bar.top, bar.left + to, bar.bottom};
    case ToLeft: return {bar.right - to, bar.top, bar.right - from, bar.bottom};
    default: return {bar.left, bar.bottom - to, bar.right, bar.bottom - from};
    }
}

void CUGAdvProgressType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int, int)
{
    DrawBorder(dc, rect, rect, cell);
    const int value = PercentOf(cell);
    CRect bar(*rect);
    const int across = IsVertical() ? bar.Width() : bar.Height();
    // With 20 pixels across, the margin is at most 9, which leaves a bar of 2.
    const int margin = std::clamp(m_margin, 0, std::max(0, across / 2 - 1)); // something of the bar stays
    if (margin > 0)
        dc->FillSolidRect(rect, cell->GetBackColor());
    bar.DeflateRect(IsVertical() ? margin : 0, IsVertical() ? 0 : margin);
    const CString caption = FittedFigure(dc, CaptionOf(cell), bar.Width() - kTextMargin);
    // One position for the whole caption. Each part draws all of it there, clipped to itself, so a
    // letter can change colour where two parts meet.
    const CPoint at = TextStart(bar, dc->GetTextExtent(caption), cell->GetAlignment());

    int reached = 0;
    for (const Section& section : m_sections) {
        // With the value at 70 and ends at 50, 90 and 100, the parts are 0 to 50 and 50 to 70; the
        // third is empty and skipped.
        const int from = std::exchange(reached, std::min(section.end, value));
        CRect part = Part(bar, from, reached);
        if (part.IsRectEmpty())
            continue;
        DrawBackground(dc, part, section.color);
        DrawClipped(dc, part, at, caption, cell->GetHTextColor());
    }
    // The second test is for sections that end short of the value, or for none at all: what they
    // do not cover is drawn as background.
    if (CRect rest = Part(bar, reached, 100); value < 100 || reached < 100) {
        DrawBackground(dc, rest, cell->GetBackColor(), static_cast<int>(row), col, cell, false, false);
        DrawClipped(dc, rest, at, caption, cell->GetTextColor());
    }
    if (m_graduation > 0 && !IsVertical())
        DrawMarks(dc, bar);
}

// From the lower edge up: the longest and broadest at every half, then at every quarter.
void CUGAdvProgressType::DrawMarks(CDC* dc, const CRect& bar)
{
    // The spacing must be above 0 or the loop would not end; OnDraw sees to that.
    for (int percent = 0; percent < 100; percent += m_graduation) {
        // Only a spacing of 5 has special marks. In a bar 24 high, those at 0 and 50 are 12 high
        // and 3 wide, at 25 and 75 they are 8 and 2, the others 6 and 1.
        const bool isFine = m_graduation == 5, isHalf = isFine && percent % 50 == 0,
                   isQuarter = isFine && percent % 25 == 0;
        const CRect passed = Part(bar, 0, percent);
        const int x = m_direction == ToRight ? passed.right : passed.left;
        const int height = bar.Height() / (isHalf ? 2 : isQuarter ? 3 : 4);
        CRect mark(isHalf ? x - 1 : x, bar.bottom - height, isQuarter ? x + 2 : x + 1, bar.bottom);
        mark.left = std::max(mark.left, bar.left);
        mark.right = std::min(mark.right, bar.right);
        if (!mark.IsRectEmpty())
            dc->FillSolidRect(mark, 0);
    }
}

void CUGAdvProgressType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    const bool showsLabel = cell->GetCellTypeEx() & kShowsLabel;
    // The caption is put into the cell passed in, so that the base class works out the size from
    // what is shown.
    cell->SetText(showsLabel || cell->IsPropertySet(ugpText) ? CaptionOf(cell) : CString());
    CUGCellType::GetBestSize(dc, size, cell);
}
