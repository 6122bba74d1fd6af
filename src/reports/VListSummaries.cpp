// Lines below the records that sum them up, and columns that have nothing to show.

#include "reports/VListParts.h"

// The values of one column. Those that are not known count, and do nothing else.
class VList::Summary
{
public:
    Summary(int kind, const std::map<int, sg_cell>* cells) : m_isFraction(kind == VALUE_DOUBLE)
    {
        if (!cells)
            return;
        // All cells are counted here, m_known counts only those with a known value. For 4, unknown
        // and 10, the count is 3 and the average 14 / 2 = 7.
        m_count = static_cast<int>(cells->size());
        for (const auto& [row, cell] : *cells)
            if (kind >= VALUE_DOUBLE && kind <= VALUE_INT64 && !IsInvalidValue(kind, cell.value))
                Add({ValueAsDouble(kind, cell.value), kind == VALUE_INT ? cell.value.whole : cell.value.wide});
    }

    // Of whole numbers in 64 bits, whatever the column has.
    ValueNumber Of(SG_SUMARY kind) const
    {
        constexpr int kNone = 2147483647; // the least and the greatest of no cells
        switch (kind) {
        case SG_TOTAL: return Number(m_sum);
        case SG_COUNT: return Number({static_cast<double>(m_count), m_count});
        case SG_MINIMUM: return m_count ? Known(m_least) : Number({kNone, kNone});
        case SG_MAXIMUM: return m_count ? Known(m_greatest) : Number({-kNone, -kNone});
        // The divisor of at least 1 avoids a division by zero; Known then gives the invalid value
        // anyway. Whole averages are cut off: 4 and 5 give 4.
        case SG_AVERAGE: return Known({m_sum.fraction / std::max(1, m_known), m_sum.whole / std::max(1, m_known)});
        }
        return Number({});
    }

private:
    struct Value // a fraction, or a whole number with room for the sum of many
    {
        double fraction = 0;
        __int128 whole = 0;
    };

    void Add(const Value& value)
    {
        m_sum.fraction += value.fraction;
        m_sum.whole += value.whole;
        const auto isLess = [this](const Value& a, const Value& b) {
            return m_isFraction ? a.fraction < b.fraction : a.whole < b.whole;
        };
        // The first known value starts both ends. Otherwise the initial 0 would be the least of 5
        // and 8.
        if (!m_known++) {
            m_least = m_greatest = value;
            return;
        }
        m_least = std::min(m_least, value, isLess);
        m_greatest = std::max(m_greatest, value, isLess);
    }

    ValueNumber Number(const Value& value) const
    {
        // A whole sum beyond 64 bits stays at the limit instead of wrapping round.
        return m_isFraction
                   ? ValueNumber {.fraction = value.fraction}
                   : ValueNumber {.wide =
                                      static_cast<long long>(std::clamp<__int128>(value.whole, LLONG_MIN, LLONG_MAX))};
    }
    // For results that make no sense without a known value; a total is simply 0 then.
    ValueNumber Known(const Value& value) const { return m_known ? Number(value) : InvalidValue(VALUE_INT64); }

    const bool m_isFraction;
    int m_count = 0, m_known = 0;
    Value m_sum, m_least, m_greatest;
};

void VList::AddSumaryRow(const std::vector<CString>& titles, SG_SUMARY kind)
{
    static const char* const kLabels[] = {"合计", "总量", "最小值", "最大值", "平均值"};
    const bool isKnown = kind >= SG_TOTAL && kind <= SG_AVERAGE;
    // Kept so that AddSumary can build the line again after a redraw. A line of another kind is
    // not kept and goes with the next one.
    if (isKnown)
        m_summaries[kind] = titles;

    const Still still(*this);
    // The line is added to the grid and to m_summaryLines before any place is asked for, as
    // SummaryPlace counts on both.
    SetLineCount(LineCount() + 1);
    SummaryLine& line = m_summaryLines.emplace_back(kind);
    if (m_horizontal)
        SetNumber(GetRowCount() - 1, SummaryPlace(0, m_summaryLines.size() - 1).row);
    // Summary rows take no part in sorting and so stay at the bottom, where RowNow looks for them.
    SetNonSortRowCount(m_horizontal ? static_cast<int>(m_summaryLines.size()) : 0);

    int labelled = -1;
    // The map is walked in ascending order, so line.cols comes out sorted, as the binary searches
    // in it require.
    for (const auto& [col, head] : m_heads)
        if (head.value_type == VALUE_TEXT)
            labelled = labelled < 0 ? col : labelled;
        else if (std::find(titles.begin(), titles.end(), FieldText(head.title)) != titles.end())
            line.cols.push_back(col);
    // The label goes to the first text column, or to column 0 if there is none; that column then
    // shows no sum.
    labelled = std::max(0, labelled);
    std::erase(line.cols, labelled);
    for (const int col : line.cols)
        ShowSummaries(col, m_summaryLines.size() - 1);

    const CCellID place = SummaryPlace(labelled, m_summaryLines.size() - 1);
    GV_ITEM item;
    item.row = RowNow(place.row);
    item.col = place.col;
    item.mask = GV_MASK_TEXT | GV_MASK_FGCLR | GV_MASK_FONT | GV_MASK_MARGIN | GV_MASK_ALIGN;
    item.text = isKnown ? kLabels[kind] : "";
    item.font.lfHeight = 14;
    item.font.lfWeight = FW_BOLD;
    item.font.lfCharSet = DEFAULT_CHARSET;
    strcpy(item.font.lfFaceName, "Arial");
    item.margin = 1;
    item.textAlign = DT_CENTER;
    SetItem(&item);
}

bool VList::IsRecordGone() const
{
    // With one head line, last record 4 and two summary lines, 8 rows are expected: 8 - 2 - 1 = 5
    // is above 4. With 7 rows it is 4, so one is missing. A deleted summary row has the same
    // effect, which only costs a needless look through the records.
    return m_horizontal && GetRowCount() - std::ssize(m_summaryLines) - m_headLines <= m_lastRecord;
}

// Of the records that the host has not deleted.
std::map<int, sg_cell> VList::CellsLeft(int col)
{
    std::map<int, sg_cell> left;
    if (const auto cells = m_cells.find(col); cells != m_cells.end())
        for (const auto& [record, cell] : cells->second)
            if (RowNow(m_headLines + record) != kGone)
                left.emplace_hint(left.end(), record, cell);
    return left;
}

// What the lines say of a column, from one of them on.
void VList::ShowSummaries(int col, size_t firstLine)
{
    const sg_head& head = m_heads[col];
    const auto cells = m_cells.find(col);
    const std::map<int, sg_cell> left = IsRecordGone() ? CellsLeft(col) : std::map<int, sg_cell>();
    // The cells are copied only if rows are missing; otherwise the stored ones are read directly.
    const Summary summary(head.value_type, cells == m_cells.end() ? nullptr : IsRecordGone() ? &left : &cells->second);
    Column column = ColumnOf(head);
    // Sums are held in 64 bits: two cells of 2000000000 give 4000000000, which an int can't hold.
    if (head.value_type == VALUE_INT)
        column.format.kind = VALUE_INT64;
    for (size_t line = firstLine; line < m_summaryLines.size(); ++line) {
        const auto& [kind, cols] = m_summaryLines[line];
        if (!std::binary_search(cols.begin(), cols.end(), col))
            continue;
        const CCellID place = SummaryPlace(col, line);
        ShowCell(column, {summary.Of(static_cast<SG_SUMARY>(kind))}, place, RowNow(place.row));
    }
}

// By its number in place of the row; see RowNow.
CCellID VList::SummaryPlace(int col, size_t line) const
{
    const int number = static_cast<int>(line), lines = static_cast<int>(m_summaryLines.size());
    // Summary rows are numbered -1, -2 and so on from the first. With heads on the left they are
    // the last columns: of 7 columns and 2 lines, 5 and 6.
    return m_horizontal ? CCellID(-1 - number, col) : CCellID(col, LineCount() - lines + number);
}

bool VList::IsSummedUp(int col) const
{
    return std::any_of(m_summaryLines.begin(), m_summaryLines.end(), [=](const SummaryLine& line) {
        return std::binary_search(line.cols.begin(), line.cols.end(), col);
    });
}

// The lines come in the order of their kinds, whatever the order in which the host asked for them.
// A kind without titles gets no line.
void VList::AddSumary()
{
    for (size_t kind = 0; kind < m_summaries.size(); ++kind)
        if (!m_summaries[kind].empty())
            AddSumaryRow(m_summaries[kind], static_cast<SG_SUMARY>(kind));
}

void VList::RemoveSummaries()
{
    int lines = m_horizontal ? 0 : static_cast<int>(m_summaryLines.size());
    // Counted in the grid, not taken from m_summaryLines: if one of two was deleted, removing two
    // rows would take a record along.
    while (m_horizontal && GetItemData(GetRowCount() - 1 - lines, 0) < 0) // the host may have deleted some
        ++lines;
    SetLineCount(LineCount() - lines);
    m_summaryLines.clear();
    SetNonSortRowCount(0);
}

// However many values come at once, they are summed up once; those without a window in the next one.
void VList::RenewLater(Renewal renewal)
{
    // A message is posted only when none is pending. If posting fails, m_renewal stays at None, so
    // the next call tries again.
    if (m_renewal != Renewal::None || !m_hWnd || PostMessage(kRenewSummaries))
        m_renewal = std::max(m_renewal, renewal);
}

void VList::OnRowsMoved()
{
    // Sorting alone changes no sum; only missing rows make the summed columns stale.
    if (IsRecordGone() && !m_summaryLines.empty()) {
        for (const SummaryLine& line : m_summaryLines)
            m_staleSummaries.insert(line.cols.begin(), line.cols.end());
        RenewLater(Renewal::Values);
    }
    OnValuesChanged();
}

// Who reads the whole table before the message comes calls it first.
void VList::RenewSummaries()
{
    // Both requests are taken out before the work starts, so one that comes meanwhile is not lost.
    const std::set<int> stale = std::exchange(m_staleSummaries, {});
    switch (std::exchange(m_renewal, Renewal::None)) {
    case Renewal::None: break;
    case Renewal::Values:
        // A column may have lost its head since; ShowSummaries would then create an empty one in
        // m_heads.
        for (const int col : stale)
            if (m_heads.count(col))
                ShowSummaries(col);
        break;
    case Renewal::Lines: // new records took their place
        const Still still(*this);
        RemoveSummaries();
        AddSumary();
    }
}

LRESULT VList::OnRenewSummaries(WPARAM, LPARAM)
{
    RenewSummaries();
    return 0;
}

void VList::OnBeginPrinting(CDC* printer, CPrintInfo* info)
{
    RenewSummaries();
    CGridCtrl::OnBeginPrinting(printer, info);
}

COleDataSource* VList::CopyTextFromGrid()
{
    RenewSummaries();
    return CGridCtrl::CopyTextFromGrid();
}

// Goes only by the stored cells: a column is hidden if its head asks for it and each value is
// empty text, zero or invalid. A column without any cells stays visible.
void VList::HideHeadAllZeroorInvalid()
{
    for (const auto& [col, cells] : m_cells) {
        const auto head = m_heads.find(col);
        if (head == m_heads.end() || !head->second.hide_empty || cells.empty())
            continue;
        const int kind = head->second.value_type;
        const bool isEmpty = std::all_of(cells.begin(), cells.end(), [&](const auto& entry) {
            const sg_cell& cell = entry.second;
            return kind == VALUE_TEXT ? cell.text.IsEmpty()
                                      : IsInvalidValue(kind, cell.value) || ValueAsDouble(kind, cell.value) == 0;
        });
        if (isEmpty)
            m_horizontal ? SetColumnWidth(col, 0) : SetRowHeight(RowNow(col), 0);
    }
}
