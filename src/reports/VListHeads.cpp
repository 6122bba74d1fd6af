// Heads: where a new one goes, how they are laid out in both directions, and drawing all anew.

#include "grid/RecordGrids.h"
#include "reports/VListParts.h"

// Keeps the heads numbered and draws the whole list from m_heads and m_cells, with the heads on
// top or on the left. ShowAll is the centre: it closes gaps between heads, has ShowHead drop all
// lines and lay out the heads, and then shows the stored cells again. Summary lines are lost on
// the way and come back with FinishLayout, which has to follow where they are wanted. Both maps
// share the column numbers, so whatever renumbers one must renumber the other.
static const char* MoneySuffix(int unit)
{
    static const char* const kSuffixes[] = {"(元)", "(千元)", "(万元)", "(十万元)", "(百万元)", "(千万元)", "(亿元)"};
    return kSuffixes[unit >= SG_MONEY_YUAN && unit <= SG_MONEY_HUNDRED_MILLION ? unit : SG_MONEY_YUAN];
}

// --- inserting ---

int VList::InsertHead(sg_head* head, int)
{
    if (!head)
        return -1;
    CloseHeads(); // the host may have left gaps
    PlaceHead(*head, {});
    ShowAll();
    return GetHeadCount();
}

RecordHeads VList::Titles() const
{
    RecordHeads heads;
    for (const auto& [col, head] : m_heads)
        heads.titles.emplace_back(FieldText(head.title));
    return heads;
}

void VList::PlaceHead(const sg_head& head, std::map<int, sg_cell>&& cells)
{
    const int col = Titles().PlaceFor(FieldText(head.title));
    // Frees the number col: for 2, heads 0 and 1 stay, 2 becomes 3 and 3 becomes 4.
    const auto makeRoom = [=](int other) { return other + (other >= col); };
    Renumber(m_heads, makeRoom);
    Renumber(m_cells, makeRoom);
    if (m_dragStart.col >= col) // the one in the person's hand stays there
        ++m_dragStart.col;
    m_heads[col] = head;
    // A head without values gets no entry, since CloseRecords reads the first cell of each column
    // unchecked.
    if (!cells.empty())
        m_cells[col] = std::move(cells);
}

// --- laying out ---

// As a list without heads looks.
void VList::EmptyLayout()
{
    if (m_horizontal) {
        SetRowCount(2);
        SetFixedRowCount(1);
        for (const int row : {0, 1})
            SetRowHeight(row, kRowHeight);
    } else {
        SetColumnCount(2);
        SetFixedColumnCount(1);
    }
    FixFirstLine();
}

void VList::FixFirstLine()
{
    if (m_fixFirst == m_firstIsFixed && !m_fixFirst)
        return; // the host may have fixed some itself
    m_horizontal ? SetFixedColumnCount(m_fixFirst ? 1 : 0) : SetFixedRowCount(m_fixFirst ? 1 : 0);
    m_firstIsFixed = m_fixFirst;
}

void VList::DropLines()
{
    SetRowCount(0);
    UnMergeAllFixedCells();
    SetNonSortRowCount(0);
    m_summaryLines.clear();
    m_staleSummaries.clear();
    OnValuesChanged();
    // A message that is already on its way then finds nothing to do.
    m_renewal = Renewal::None;
    // The rows it points to are gone; RowNow fills it again when needed.
    m_rowsNow.clear();
}

void VList::ShowHead()
{
    const Still still(*this);
    const RecordHeads heads = Titles();
    // Only ever raised here; Reverse sets it back to 1.
    if (m_horizontal && heads.HaveGroups())
        m_headLines = 2;
    DropLines();
    m_horizontal ? ShowHeadsOnTop(heads) : ShowHeadsOnLeft();
}

// What a head's cells have in common in both directions.
GV_ITEM VList::HeadItem(const sg_head& head) const
{
    enum { Bold = 1, BoldRed = 3 };
    GV_ITEM item;
    item.mask = GV_MASK_TEXT | GV_MASK_FONT | GV_MASK_MARGIN | GV_MASK_ALIGN;
    item.margin = 1;
    item.textAlign = ColumnAlignment(head.head_align);
    item.font = ListFont(head.head_style == Bold || head.head_style == BoldRed ? FW_BOLD : FW_NORMAL);
    if (head.head_style == BoldRed) {
        item.mask |= GV_MASK_FGCLR;
        item.textColour = RGB(255, 0, 0);
    }
    item.tipText = FieldText(head.tip);
    if (!item.tipText.IsEmpty())
        item.mask |= GV_MASK_TIPTEXT;
    return item;
}

void VList::ShowHeadsOnTop(const RecordHeads& heads)
{
    heads.LayOut(*this, m_headLines, kRowHeight);
    FixFirstLine();
    for (auto& [col, head] : m_heads) {
        GV_ITEM item = HeadItem(head);
        if (head.head_wrap == 1) {
            item.mask |= GV_MASK_FORMAT;
            item.format = DT_WORDBREAK;
        }
        item.col = col;
        for (item.row = 0; item.row < m_headLines; ++item.row) {
            heads.Describe(item, head.head_align);
            // titles is indexed by position, which matches the column only while the heads have no
            // gaps, so CloseHeads has to run before. In a group the unit goes to the title's line,
            // not to the group's.
            if (head.format == SHOW_MONEY && !(heads.titles[col].hasGroup && item.row == 0))
                item.text += MoneySuffix(head.money_unit);
            SetItem(&item);
        }
        SetColCompareFunction(col, ColumnCompare(head.value_type, head.format));
        RecordHeads::SetWidth(*this, col, head.width);
    }
    MergeFixedCellsBytitle();
}

void VList::ShowHeadsOnLeft()
{
    SetColumnCount(m_headLines);
    SetRowCount(GetHeadCount());
    SetFixedColumnCount(m_headLines);
    FixFirstLine();
    for (const auto& [row, head] : m_heads) {
        SetRowHeight(row, kRowHeight);
        GV_ITEM item = HeadItem(head);
        item.mask |= GV_MASK_FORMAT | GV_MASK_PARAM;
        item.format = DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX;
        // The row's number, by which RowNow finds the head.
        item.data = row;
        item.text = FieldText(head.title);
        item.text.Remove('&');
        item.text.Remove('|');
        constexpr int kIndented = 2;
        if (head.head_style == kIndented)
            item.text = "    " + item.text;
        if (head.format == SHOW_MONEY)
            item.text += MoneySuffix(head.money_unit);
        item.row = row;
        for (item.col = 0; item.col < m_headLines; ++item.col)
            SetItem(&item);
    }
}

void VList::MergeFixedCellsBytitle() { Titles().Merge(*this, m_headLines); }

// --- drawing all anew ---

// The numbers that are in use come to follow each other from 0 on; others go.
template <class Value> static void Close(std::map<int, Value>& map, const std::vector<int>& used)
{
    // Unused entries must go first: with used = {0, 2, 5}, a leftover 3 would get the same new
    // number as 5.
    std::erase_if(map, [&](const auto& entry) { return !std::binary_search(used.begin(), used.end(), entry.first); });
    // The new number is the position within used, which must be sorted: {0, 2, 5} become 0, 1 and
    // 2.
    Renumber(map, [&](int number) {
        return static_cast<int>(std::lower_bound(used.begin(), used.end(), number) - used.begin());
    });
}

template <class Map> static bool HasGaps(const Map& map)
{
    // Keys are distinct, so a map that starts at 0 and ends at its size less one has no holes.
    // Keys 0, 1, 3 end at 3 instead of 2.
    return !map.empty() && (map.begin()->first != 0 || map.rbegin()->first != static_cast<int>(map.size()) - 1);
}

// Cells whose column has no head are dropped, and so are columns without cells.
void VList::CloseHeads()
{
    std::vector<int> heads;
    for (const auto& [col, head] : m_heads)
        heads.push_back(col);
    Close(m_cells, heads);
    Close(m_heads, heads);
    std::erase_if(m_cells, [](const auto& column) { return column.second.empty(); });
}

// Only when the host asks for it: a record that comes later is known by the number that it has among the others.
void VList::CloseRecords()
{
    // Records 0 to full - 1 are known to be in use, so only columns that reach outside this range
    // need to be collected. With 0 to 2 in one column and 1 and 7 in another, full is 3, the
    // records are 0, 1, 2, 7, and 7 becomes 3. If no column reaches outside, there is no gap to
    // close.
    int full = 0; // most lists have a column with all records
    for (const auto& [col, cells] : m_cells)
        if (!HasGaps(cells))
            full = std::max(full, static_cast<int>(cells.size()));
    std::vector<int> records;
    for (const auto& [col, cells] : m_cells)
        if (cells.begin()->first < 0 || cells.rbegin()->first >= full)
            for (const auto& [row, cell] : cells)
                records.push_back(row);
    if (!records.empty()) {
        for (int row = 0; row < full; ++row)
            records.push_back(row);
        std::sort(records.begin(), records.end());
        records.erase(std::unique(records.begin(), records.end()), records.end());
        for (auto& [col, cells] : m_cells)
            Close(cells, records);
    }
}

void VList::FlushList(bool autoSize)
{
    const Still still(*this);
    // Has to come before ShowAll, which would select the record that now has the same number.
    ResetSelectedRange(); // these may be other records
    CloseHeads();
    CloseRecords();
    ShowAll();
    if (autoSize)
        AutoSizeColumns(0);
}

void VList::ShowAll()
{
    const Still still(*this);
    // Read while the rows still carry their numbers; ShowHead drops them.
    const int selected = SelectedRecord(), pressed = RecordIn(m_leftDownCell.row), pressedCol = m_leftDownCell.col;
    CloseHeads();
    m_lastRecord = -1;
    for (const auto& [col, cells] : m_cells)
        if (!cells.empty())
            m_lastRecord = std::max(m_lastRecord, cells.rbegin()->first);
    ShowHead();
    if (m_lastRecord < 0)
        return;
    SetLineCount(m_headLines + GetDataRowCount());
    for (const auto& [col, cells] : m_cells) {
        Column column = ColumnOf(m_heads[col]);
        // Records below 0 are kept but not shown.
        for (auto cell = cells.lower_bound(0); cell != cells.end(); ++cell) {
            const CCellID place = PlaceOf(col, cell->first);
            // The rows were just made in order, so number and position are the same and RowNow is
            // not needed.
            ShowCell(column, cell->second, place, place.row);
        }
    }
    SelectRecord(selected);
    if (pressed >= 0) // it may be the first press of a double click
        m_leftDownCell = CCellID(RowNow(m_headLines + pressed), pressedCol);
}

// Expects a list without summary lines, as ShowAll leaves it: AddSumary appends and would show
// them twice.
void VList::FinishLayout()
{
    const Still still(*this);
    AddSumary();
    HideHeadAllZeroorInvalid();
    AutoSizeColumns(0);
}

int VList::Reverse()
{
    const Still still(*this);
    if (m_dragging)
        EndDrag();
    m_horizontal = !m_horizontal;
    SetSortColumn(-1); // its arrow would stand over a value
    DeleteAllItems();
    m_headLines = 1;
    m_firstIsFixed = 0;
    // Both maps are emptied first, then the heads go in one by one with their cells, placed by
    // title as if newly inserted.
    Heads heads = std::exchange(m_heads, {});
    Cells cells = std::exchange(m_cells, {});
    EmptyLayout();
    for (auto& [col, head] : heads)
        PlaceHead(head, std::move(cells[col]));
    ShowAll();
    FinishLayout();
    return 1;
}

// The unit is part of the head's text and of each value's format, so both are drawn again; without
// a money column nothing is.
void VList::SetMoneyUnit(SG_MONEY_UNIT unit)
{
    bool found = false;
    for (auto& [col, head] : m_heads)
        if (head.format == SHOW_MONEY) {
            head.money_unit = unit;
            found = true;
        }
    if (!found)
        return;
    ShowAll();
    FinishLayout();
}

void VList::ResizeZeroWidthCol()
{
    for (const auto& [col, head] : m_heads)
        if (head.width <= 0)
            AutoSizeColumn(col, GetAutoSizeStyle(), TRUE);
}
