/*
 * Sets up a sheet's default looks and keeps its remembered rows and columns right when some are
 * added, removed or moved. RowsChanged and ColsChanged put each number through
 * SheetChange::Follow, which updates it in place or returns false if it has no new place.
 */
#include "sheet/SheetState.h"

CUGGridInfo::CUGGridInfo()
    : m_vScrollWidth(GetSystemMetrics(SM_CXVSCROLL)), m_hScrollHeight(GetSystemMetrics(SM_CYHSCROLL)),
      m_multiSelect(std::make_unique<CUGMultiSelect>()), m_arrowCursor(LoadCursor(nullptr, IDC_ARROW)),
      m_WEResizeCursor(LoadCursor(nullptr, IDC_SIZEWE)), m_NSResizeCursor(LoadCursor(nullptr, IDC_SIZENS)),
      m_defBorderPen(PS_SOLID, 1, RGB(0xDC, 0xDC, 0xDC))
{
    m_headingDefault.SetBackColor(GetSysColor(COLOR_BTNFACE));
    m_headingDefault.SetBorder(ugbRaised);
    m_headingDefault.SetAlignment(ugaCenter | ugaVCenter);
    m_headingDefault.SetXPStyle(ugxpHeading);
}

CUGGridInfo::~CUGGridInfo() = default;

namespace {
// The sizes of rows or columns, by number; the usual one for those that came.
void FollowSizes(std::vector<int>& sizes, const SheetChange& change, int usual)
{
    // With sizes 20, 30, 40, a usual size of 20 and a row put in at 1, the result is 20, 20, 30,
    // 40: the list grows when a size moves past its end.
    std::vector<int> now(sizes.size(), usual);
    for (int i = 0; i < std::ssize(sizes); ++i) {
        int at = i;
        if (!change.Follow(at))
            continue;
        if (at >= std::ssize(now))
            now.resize(at + 1, usual);
        now[at] = sizes[i];
    }
    sizes = std::move(now);
}
}

void CUGGridInfo::RowsChanged(const SheetChange& change)
{
    if (!change.Follow(m_currentRow))
        m_currentCol = -1, m_currentRow = -1;
    if (!change.Follow(m_lastRow))
        m_lastCol = -1, m_lastRow = -1;
    // The result is ignored: unlike the current cell, a lost target isn't reset.
    change.Follow(m_targetRow);
    m_multiSelect->RowsChanged(change);
    FollowSizes(m_rowHeights, change, m_defRowHeight);
    FollowSizes(m_savedRowHeights, change, m_defRowHeight);
    // Built anew, because a number changed within the map could meet one that hasn't been moved
    // yet.
    std::map<long, int> hidden;
    for (const auto& [before, height] : m_hiddenRowHeights)
        if (long row = before; change.Follow(row))
            hidden[row] = height;
    m_hiddenRowHeights = std::move(hidden);
}

void CUGGridInfo::EndMove()
{
    // Without a current cell, the target stays where it is.
    if (HasCurrentCell())
        m_targetCol = m_currentCol, m_targetRow = m_currentRow;
}

// Of highlighted rows, the row is what was chosen.
void CUGGridInfo::ColsChanged(const SheetChange& change)
{
    if (!change.Follow(m_currentCol) && !m_highlightRow)
        m_currentCol = -1, m_currentRow = -1;
    if (!change.Follow(m_lastCol) && !m_highlightRow)
        m_lastCol = -1, m_lastRow = -1;
    change.Follow(m_targetCol);
    m_multiSelect->ColsChanged(change);
    FollowSizes(m_savedColWidths, change, m_defColWidth);
}
