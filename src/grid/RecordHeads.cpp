#include "grid/RecordHeads.h"

#include "grid/RecordGrids.h"

HeadTitle::HeadTitle(const CString& title) : whole(title)
{
    const int bar = title.Find('|');
    hasGroup = bar >= 0;
    group = title.Left(std::max(0, bar));
    name = title.Mid(bar + 1);
}

int RecordHeads::PlaceFor(const CString& title) const
{
    for (size_t col = titles.size(); col-- > 0;)
        if (!titles[col].group.IsEmpty() && title.Find(titles[col].group) >= 0)
            return static_cast<int>(col) + 1;
    return static_cast<int>(titles.size());
}

std::pair<int, int> RecordHeads::GroupAt(int col) const
{
    const int count = static_cast<int>(titles.size());
    const auto groupOf = [&](int i) { return titles[i].hasGroup ? titles[i].group : titles[i].whole; };
    if (col < 0 || col >= count || groupOf(col).IsEmpty())
        return {col, col};
    int first = col, named = titles[col].hasGroup ? col : -1, last = col;
    while (first > 0 && groupOf(first - 1) == groupOf(col))
        if (titles[--first].hasGroup)
            named = first;
    if (named < 0) // a group begins with a title that names it
        return {col, col};
    while (last + 1 < count && groupOf(last + 1) == groupOf(col))
        ++last;
    return {named, last};
}

bool RecordHeads::HaveGroups() const
{
    return std::any_of(titles.begin(), titles.end(), [](const HeadTitle& title) { return title.hasGroup; });
}

void RecordHeads::LayOut(CGridCtrl& grid, int rows, int lineHeight) const
{
    const bool breaks =
        std::any_of(titles.begin(), titles.end(), [](const HeadTitle& title) { return title.whole.Find('&') >= 0; });
    grid.SetColumnCount(static_cast<int>(titles.size()));
    grid.SetRowCount(rows);
    grid.SetFixedRowCount(rows);
    grid.SetArrowDisplayRow(rows - 1);
    for (int row = 0; row < rows; ++row)
        grid.SetRowHeight(row, rows == 1 && breaks ? 2 * lineHeight : lineHeight);
}

void RecordHeads::Merge(CGridCtrl& grid, int rows) const
{
    grid.UnMergeAllFixedCells();
    const int last = rows - 1;
    for (int col = 0; col < static_cast<int>(titles.size()); ++col) {
        const auto [first, end] = GroupAt(col);
        if (!titles[col].hasGroup && first == end)
            grid.MergeFixedCells(0, col, last, col, last, col);
        else if (col == first && first != end) {
            const int edge = std::clamp(grid.GetFixedColumnCount(), first, end + 1); // from there on they scroll
            grid.MergeFixedCells(0, first, 0, edge - 1, 0, edge - 1);
            grid.MergeFixedCells(0, edge, 0, end, 0, end);
        }
    }
}

void RecordHeads::Describe(GV_ITEM& item, int align) const
{
    const HeadTitle& title = titles[item.col];
    const bool isGroup = title.hasGroup && item.row == 0;
    item.text = isGroup ? title.group : title.name;
    item.textAlign = isGroup ? DT_CENTER : ColumnAlignment(align);
}

void RecordHeads::SetWidth(CGridCtrl& grid, int col, short& width)
{
    constexpr short kDefault = 10, kMost = 400;
    width = std::min(width, kMost);
    grid.SetColumnWidth(col, width > 0 ? width : kDefault);
}
