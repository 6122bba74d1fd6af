// The sizes of an extended grid's headings and scroll bars.
#include "sheet/SheetControl.h"

#include "sheet/SheetState.h"

#include <numeric>

namespace {
constexpr int kLongest = 1024;
constexpr int kMostHeadings = 64; // rows above, columns beside

bool IsLength(int length) { return length >= 0 && length <= kLongest; }

// The parts of a heading keep their shares of it.
void Share(std::vector<int>& lengths, int total)
{
    const double sum = std::accumulate(lengths.begin(), lengths.end(), 0.0);
    for (int& length : lengths)
        length = static_cast<int>(std::floor(total * (sum > 0 ? length / sum : 1.0 / lengths.size()) + 0.5));
}

int SetCount(std::vector<int>& lengths, int count, int length)
{
    if (count < 1 || count > kMostHeadings)
        return 1;
    lengths.resize(count, length);
    return 0;
}
}

int CUGCtrl::SetTH_Height(int height)
{
    if (!IsLength(height))
        return 1;
    m_sheet->m_topHeight = height;
    Share(m_sheet->m_topRowHeights, height);
    AdjustComponentSizes();
    return 0;
}

int CUGCtrl::SetSH_Width(int width)
{
    if (!IsLength(width))
        return 1;
    m_sheet->m_sideWidth = width;
    Share(m_sheet->m_sideColWidths, width);
    AdjustComponentSizes();
    return 0;
}

int CUGCtrl::SetVS_Width(int width)
{
    if (!IsLength(width))
        return 1;
    m_sheet->m_vScrollWidth = width;
    AdjustComponentSizes();
    return 0;
}

int CUGCtrl::SetHS_Height(int height)
{
    if (!IsLength(height))
        return 1;
    m_sheet->m_hScrollHeight = height;
    AdjustComponentSizes();
    return 0;
}

int CUGCtrl::GetTH_Height() { return m_sheet->m_topHeight; }
int CUGCtrl::GetSH_Width() { return m_sheet->m_sideWidth; }
int CUGCtrl::GetVS_Width() { return m_sheet->m_vScrollWidth; }
int CUGCtrl::GetHS_Height() { return m_sheet->m_hScrollHeight; }

int CUGCtrl::SetTH_NumberRows(int rows) { return SetCount(m_sheet->m_topRowHeights, rows, m_sheet->m_defRowHeight); }
int CUGCtrl::SetSH_NumberCols(int cols) { return SetCount(m_sheet->m_sideColWidths, cols, m_sheet->m_defColWidth); }

// `line` is -1 for the first. A single one is as long as the whole heading.
int CUGCtrl::SetLine(std::vector<int>& lengths, int line, int length, int& whole)
{
    if (line >= 0 || line < -static_cast<int>(lengths.size()))
        return 1;
    if (!IsLength(length))
        return 2;
    if (std::exchange(lengths[-line - 1], length) == length)
        return 0;
    if (lengths.size() == 1)
        whole = length;
    LayOutAnew();
    return 0;
}

int CUGCtrl::SetTH_RowHeight(int row, int height)
{
    return SetLine(m_sheet->m_topRowHeights, row, height, m_sheet->m_topHeight);
}

int CUGCtrl::SetSH_ColWidth(int col, int width)
{
    return SetLine(m_sheet->m_sideColWidths, col, width, m_sheet->m_sideWidth);
}

int CUGCtrl::SetUserSizingMode(int mode)
{
    m_sheet->m_userSizingMode = mode;
    return 0;
}
