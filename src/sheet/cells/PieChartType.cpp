#include "sheet/cells/PieChartType.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/cells/CellParts.h"

CUGPieChartType::CUGPieChartType() : m_swatchWidth(GetSystemMetrics(SM_CXVSCROLL)) { m_canOverLap = 0; }

const UGID* CUGPieChartType::GetUGID()
{
    static const UGID id {0x4585888B, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

int CUGPieChartType::SetSeparation(int pixels)
{
    if (pixels < 0 || pixels > 64)
        return 1;
    m_separation = pixels;
    return 0;
}

int CUGPieChartType::GetEditArea(RECT* rect)
{
    const SheetTypeThere there(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(m_ctrl->GetCurrentCol(), m_ctrl->GetCurrentRow(), &cell);
    if (!there)
        return 1;
    if (cell.GetCellTypeEx() & SwatchAtLeft)
        rect->left += m_swatchWidth;
    else
        rect->right -= m_swatchWidth;
    const SheetEditing& editing = m_ctrl->Editing();
    if (editing.isOn)
        m_ctrl->RedrawCell(editing.col, editing.row);
    return 1;
}

void CUGPieChartType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    CUGCellType::GetBestSize(dc, size, cell);
    if (cell->GetCellTypeEx() & DataCell)
        size->cx += m_swatchWidth;
}

// --- the pie ---
// As far as the cells that are named lie in the sheet; column by column.
CUGPieChartType::Slices CUGPieChartType::SlicesOf(CUGCell* cell)
{
    std::vector<long> range;
    const CString text = cell->GetText();
    for (int start = 0, end; range.size() < 4 && (end = text.Find('\n', start)) >= 0; start = end + 1)
        range.push_back(atol(text.Mid(start, end - start)));
    if (range.size() < 4)
        return {};
    const SheetThere there(m_ctrl);
    const long endCol = std::min<long>(range[2], m_ctrl->GetNumberCols() - 1);
    const long endRow = std::min(range[3], m_ctrl->GetNumberRows() - 1);
    Slices slices;
    CUGCell data;
    for (long col = std::max(0L, range[0]); col <= endCol; ++col) {
        for (long row = std::max(0L, range[1]); row <= endRow; ++row) {
            m_ctrl->GetCellIndirect(static_cast<int>(col), row, &data);
            if (!there)
                return {};
            slices.emplace_hint(slices.end(), std::pair(static_cast<int>(col), row), SliceOf(data));
        }
    }
    return slices;
}

CUGPieChartType::Slice CUGPieChartType::SliceOf(CUGCell& data)
{
    return {std::max(0.0, data.GetNumber()), data.GetHBackColor()};
}

void CUGPieChartType::RepaintCharts(int col, long row, CUGCell& data)
{
    const Slice now = SliceOf(data);
    for (auto& [chart, slices] : m_charts) {
        const auto shown = slices.find({col, row});
        if (shown == slices.end() || std::exchange(shown->second, now) == now)
            continue;
        const auto [atCol, atRow] = chart;
        const CRect place(m_ctrl->ColLeft(atCol), m_ctrl->RowTop(atRow), m_ctrl->ColRight(atCol),
                          m_ctrl->RowBottom(atRow));
        m_ctrl->CellArea().InvalidateRect(place, FALSE);
    }
}

void CUGPieChartType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    const long options = cell->GetCellTypeEx();
    if (options & DataCell) {
        if (!dc->IsPrinting())
            RepaintCharts(col, row, *cell);
        OnDrawChartData(dc, rect, cell, selected, current);
        return;
    }
    const UGXPThemeState state = UGXPThemes::GetState(selected > 0, current > 0);
    if (!m_useThemes || !UGXPThemes::DrawBackground(nullptr, *dc, cell->GetXPStyle(), state, rect, nullptr))
        dc->FillSolidRect(rect, IsLit(*this, selected, current) ? cell->GetHBackColor() : cell->GetBackColor());

    const int separation = options & Separated && m_separation == 0 ? 2 : m_separation;
    CRect pie(*rect);
    pie.DeflateRect(separation + 2, separation + 2);
    const int spare = pie.Width() - pie.Height();
    pie.DeflateRect(std::max(0, spare / 2), std::max(0, -spare / 2));
    if (pie.Width() <= 0 || pie.Height() <= 0)
        return;

    const SheetTypeThere there(this);
    const Slices slices = SlicesOf(cell);
    if (!there)
        return;
    if (!dc->IsPrinting())
        m_charts[{col, row}] = slices;
    double total = 0;
    for (const auto& [at, slice] : slices)
        total += slice.value;
    if (total <= 0)
        return;
    int start = 0;
    for (const auto& [at, slice] : slices) {
        const int end = start + static_cast<int>(slice.value * 360 / total);
        if (end == start)
            continue;
        const int shownEnd = at == slices.rbegin()->first ? 360 : end; // what rounding left over is the last one's
        DrawPieSlice(dc, pie, start, shownEnd, separation, slice.color);
        start = shownEnd;
    }
}

// From the right, against the clock. The points only give directions: far out, they do so for the thinnest slice.
int CUGPieChartType::DrawPieSlice(CDC* dc, RECT* rect, int start, int end, int separation, unsigned long color)
{
    constexpr double kDegree = 3.14159 / 180;
    constexpr int kFar = 10000;
    CRect r(*rect);
    if (separation > 0) {
        const double middle = -(start + (end - start) / 2) * kDegree;
        r.OffsetRect(static_cast<int>(std::cos(middle) * (separation + 1)),
                     static_cast<int>(std::sin(middle) * (separation + 1)));
    }
    const CPoint centre = r.CenterPoint();
    const auto towards = [&](int degrees) {
        return CPoint(centre.x + static_cast<int>(std::cos(-degrees * kDegree) * kFar),
                      centre.y + static_cast<int>(std::sin(-degrees * kDegree) * kFar));
    };
    CBrush brush(static_cast<COLORREF>(color));
    const Selected selected(dc, &brush);
    if (end - start >= 360)
        dc->Ellipse(r);
    else
        dc->Pie(r, towards(start), towards(end));
    return 0;
}

// --- a cell whose number is a slice ---
void CUGPieChartType::OnDrawChartData(CDC* dc, RECT* rect, CUGCell* cell, int selected, int current)
{
    CRect column(*rect), text(*rect);
    const int width = std::min<int>(m_swatchWidth, column.Width());
    if (cell->GetCellTypeEx() & SwatchAtLeft)
        text.left = column.right = column.left + width;
    else
        text.right = column.left = column.right - width;
    dc->FillSolidRect(column, cell->GetBackColor());
    column.DeflateRect(2, std::max(0, (column.Height() - width) / 2 + 1));
    dc->FillSolidRect(column, cell->GetHBackColor());
    DrawText(dc, text, 0, 0, 0, cell, selected, current);
}
