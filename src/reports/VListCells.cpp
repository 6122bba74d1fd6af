// From a record's value to the cell that shows it.

#include "drawing/ColorValue.h"
#include "grid/RecordGrids.h"
#include "reports/VListParts.h"
#include "text/Figures.h"

// Takes a value from the host, shows it in the grid and keeps it in m_cells, with the records as
// rows or, when m_horizontal is off, as columns. SetCellData makes sure that a line is there, then
// the value goes through ColumnOf, which prepares what a head's cells share, PlaceOf, which gives
// the cell's number, and ShowCell, which fills the grid item. A row's number and its present
// position differ once rows are sorted or deleted, so RowNow has to translate before the grid is
// touched. The head of a column must be known before its values come.
static constexpr COLORREF kBelow = 0x0000FF, kOther = 0x960000; // red, dark blue

// Returns 1 if the value was shown and is now kept, 0 if it was refused; m_cells then stays as it
// was.
int VList::SetCellData(sg_cell cell, int col, int row)
{
    // A record whose row was deleted counts as new too, since AddLine appends its row at the end,
    // just like that of a higher number.
    const auto isNew = [&] { return row > m_lastRecord || (m_horizontal && RowNow(m_headLines + row) == kGone); };
    // Summary lines stand last. They have to go before a row is appended, or the new record would
    // end up below them; the posted renewal brings them back once. An unknown column is refused
    // further down and must not cost the lines.
    if (!m_summaryLines.empty() && m_heads.count(col) && isNew()) {
        RemoveSummaries();
        RenewLater(Renewal::Lines);
    }
    // Shown before it is stored, because the cell is moved into the map afterwards.
    if (!SetCellDataNotAddMap(cell, col, row))
        return 0;
    if (!m_summaryLines.empty() && IsSummedUp(col)) {
        m_staleSummaries.insert(col);
        RenewLater(Renewal::Values);
    }
    m_lastRecord = std::max(m_lastRecord, row);
    m_cells[col][row] = std::move(cell);
    OnValuesChanged();
    return 1;
}

// Shows a value without keeping it: the next ShowAll draws from m_cells and no longer has it.
int VList::SetCellDataNotAddMap(sg_cell cell, int col, int row)
{
    const auto head = m_heads.find(col);
    // The upper limit keeps both the line's number and the line count, which is one more, within
    // an int. With one head line the highest record is INT_MAX - 2, its number INT_MAX - 1 and the
    // count INT_MAX.
    if (row < 0 || row >= INT_MAX - m_headLines || head == m_heads.end()
        || col >= (m_horizontal ? GetColumnCount() : GetRowCount()))
        return 0;
    AddLine(m_headLines + row);
    Column column = ColumnOf(head->second);
    const CCellID place = PlaceOf(col, row);
    return ShowCell(column, cell, place, RowNow(place.row));
}

// --- lines ---

void VList::SetLineCount(int count)
{
    const int old = LineCount();
    if (!m_horizontal) {
        SetColumnCount(count);
        return;
    }
    const Still still(*this);
    SetRowCount(count);
    // New rows are numbered by their position; AddLine overwrites that where a row stands for
    // another number.
    for (int row = old; row < count; ++row) {
        SetRowHeight(row, kRowHeight);
        SetNumber(row, row);
    }
}

// Unless it is there. Those between it and the last one come along; one that the host has deleted comes back at the
// end.
void VList::AddLine(int number)
{
    if (!m_horizontal) {
        SetLineCount(std::max(LineCount(), number + 1));
        return;
    }
    if (RowNow(number) != kGone)
        return;
    if (GetRowCount() < m_headLines)
        SetLineCount(m_headLines);
    // With one head line and last record 4, a value for record 8 (number 9) starts at 6 and
    // appends 6, 7, 8 and 9. For a deleted number 3 the loop runs once and appends just that row.
    for (int next = std::min(number, m_headLines + m_lastRecord + 1); next <= number; ++next)
        if (RowNow(next) == kGone) {
            SetLineCount(GetRowCount() + 1);
            SetNumber(GetRowCount() - 1, next);
        }
}

// The row of the result is a number, not a position. Record 3 of column 2, with one head line, is
// (4, 2) with heads on top and (2, 4) with heads on the left.
CCellID VList::PlaceOf(int col, int row) const
{
    return m_horizontal ? CCellID(m_headLines + row, col) : CCellID(col, m_headLines + row);
}

// A click on a head moves rows about, and hosts delete some. Each is known by its first number, which its first cell
// keeps; those of summaries are below 0.
int VList::RowNow(int number)
{
    const auto is = [&](int now) { return GetItemData(now, 0) == number; };
    // Summary rows are looked for from the bottom up, and the search ends at the first row whose
    // number is not negative.
    if (number < 0) {
        int now = GetRowCount() - 1;
        while (now > 0 && !is(now) && GetItemData(now, 0) < 0)
            --now;
        return is(now) ? now : kGone;
    }
    // The cheap case: a row that has not moved stands at its own number, and m_rowsNow is not
    // needed.
    if (is(number))
        return number;
    const auto known = [&] { return number < std::ssize(m_rowsNow) ? m_rowsNow[number] : kGone; };
    // An entry is checked against the grid before it is believed; one that no longer fits has the
    // whole map read anew. An entry of kGone is believed, as SetNumber records rows that are added
    // later.
    if (m_rowsNow.empty() || (known() != kGone && !is(known()))) {
        m_rowsNow.assign(GetRowCount(), kGone);
        for (int now = m_horizontal ? m_headLines : 0; now < GetRowCount(); ++now)
            KeepRow(static_cast<int>(GetItemData(now, 0)), now);
    }
    return known();
}

void VList::KeepRow(int number, int now)
{
    if (number < 0)
        return;
    if (number >= std::ssize(m_rowsNow))
        m_rowsNow.resize(number + 1, kGone);
    m_rowsNow[number] = now;
}

void VList::SetNumber(int now, int number)
{
    SetItemData(now, 0, number);
    // An empty map stays empty until RowNow fills it whole. With a single entry in it, RowNow
    // would take the other rows for gone.
    if (!m_rowsNow.empty())
        KeepRow(number, now);
}

// Any result below 0 means no record. It need not be -1: the first summary row, numbered -1, gives
// -2 with one head line.
int VList::RecordIn(int row) const
{
    return m_horizontal && row >= m_headLines ? static_cast<int>(GetItemData(row, 0)) - m_headLines : -1;
}

int VList::SelectedRecord() const
{
    const int row = GetFocusCell().row;
    // The focus alone is not enough: the last cell of its row must be selected as well.
    return IsCellSelected(row, GetColumnCount() - 1) ? RecordIn(row) : -1;
}

void VList::SelectRecord(int record)
{
    const int row = record >= 0 && record <= m_lastRecord ? RowNow(m_headLines + record) : kGone;
    if (row != kGone)
        SelectRows(row);
}

// --- cells ---

// What the cells of a head have in common.
VList::Column VList::ColumnOf(const sg_head& head) const
{
    constexpr int kUnits[] = {1, 1000, 10000, 100000, 1000000, 10000000, 100000000};
    // A unit out of range is treated as yuan, which also keeps the index within kUnits.
    const bool hasUnit = head.money_unit >= SG_MONEY_YUAN && head.money_unit <= SG_MONEY_HUNDRED_MILLION;
    Column column {{.kind = head.value_type,
                    .code = head.format,
                    .decimals = head.decimals,
                    .zero = head.zero_show,
                    .invalid = head.invalid_show,
                    .namesUnits = false,
                    .moneyUnit = kUnits[hasUnit ? head.money_unit : SG_MONEY_YUAN]},
                   head.color_mode};

    GV_ITEM& item = column.item;
    item.mask = GV_MASK_TEXT | GV_MASK_FGCLR | GV_MASK_FORMAT | GV_MASK_MARGIN | GV_MASK_ALIGN | GV_MASK_PARAM;
    item.margin = 1;
    item.textAlign = ColumnAlignment(head.align);

    enum { Link = 21, LinkToo = 23, Emphasised = 24 };
    switch (head.format) {
    case Link:
    case LinkToo:
    case SHOW_LINK:
    case SHOW_TEXT_LINK:
        // A COLORREF has blue in its high byte: this is blue on a light background and pale yellow
        // on a dark one.
        column.link = CColor(GetBkColor()).GetLuminance() > 0.3f ? 0xFF0000 : 0xCCFFFF;
        item.mask |= GV_MASK_FONT;
        item.font = ListFont(FW_NORMAL, true);
        break;
    case Emphasised:
        column.link = 0x3232FF;
        item.mask |= GV_MASK_FONT;
        item.font = ListFont(FW_BOLD, true);
        break;
    case SHOW_HIDDEN:
        if (m_images.m_hImageList)
            item.mask |= GV_MASK_IMAGE; // the first
    }
    return column;
}

int VList::ShowCell(Column& column, const sg_cell& cell, const CCellID& place, int rowNow)
{
    const ValueFormat& format = column.format;
    const bool isText = format.kind == VALUE_TEXT, isNumber = !isText && format.kind > 0 && format.kind <= VALUE_INT64;
    GV_ITEM& item = column.item;
    item.text = ValueText(format, cell.value, cell.text);
    item.format = isText && item.text.GetLength() > m_wrapLength ? DT_WORDBREAK | DT_EDITCONTROL
                                                                 : DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX;
    // A link's colour goes before the cell's own, and in number columns with a colour mode the
    // mode goes before both. In mode 4, -5 turns red and 0 dark blue; other modes give dark blue
    // whatever the sign.
    item.textColour = column.link.value_or(cell.color);
    if (isNumber && column.colorMode)
        item.textColour = column.colorMode == 4 && ValueAsDouble(format.kind, cell.value) < 0 ? kBelow : kOther;
    item.row = rowNow;
    item.col = place.col;
    // The mask includes the data, so each write must repeat the row's number. Otherwise a new
    // value in the first column would wipe out what RowNow looks for.
    item.data = place.row;
    return SetItem(&item);
}

// --- comparing columns ---

static double NumberOf(const sg_head& head, const sg_cell& cell)
{
    return head.value_type == VALUE_TEXT ? ReadFigure(cell.text) : ValueAsDouble(head.value_type, cell.value);
}

// Colours the cells of each head that names another column to compare with. The colours are set in
// the grid alone, so the next ShowAll draws the cells without them.
void VList::ChangeColorByCompareCol()
{
    for (const auto& [col, head] : m_heads) {
        const CString title = FieldText(head.compare_title);
        const int other = title.IsEmpty() ? -1 : GetHeadPosByTitle(title);
        const auto own = m_cells.find(col), compared = m_cells.find(other);
        if (own == m_cells.end() || compared == m_cells.end())
            continue;
        for (const auto& [row, cell] : own->second) {
            const auto reference = compared->second.find(row);
            // A record without a value in the other column keeps its colour.
            if (reference == compared->second.end())
                continue;
            const CCellID place = PlaceOf(col, row);
            // Equal values are not below: against 10, 9 turns red and 10 dark blue. Text is read
            // as a figure, so a text column can be compared with a number column.
            const bool isBelow = NumberOf(head, cell) < NumberOf(m_heads[other], reference->second);
            SetItemFgColour(RowNow(place.row), place.col, isBelow ? kBelow : kOther);
        }
    }
    Refresh();
}
