// The columns of the quote grid: their order, groups and headings.
#include "quote/HQGridCtrl.h"

#include "grid/RecordGrids.h"

// The pointer holds only until the next InsertHead, which may move the records.
const hq_head* HQGridCtrl::HeadAt(int position) const
{
    return position >= 0 && position < static_cast<int>(m_heads.size()) ? &m_heads[position] : nullptr;
}

static CString Title(const hq_head& head) // it may fill its field
{
    // A title that fills its array has no terminator, so strnlen stops at the array's end.
    return {head.title, static_cast<int>(strnlen(head.title, sizeof head.title))};
}

RecordHeads HQGridCtrl::Titles() const
{
    RecordHeads heads;
    for (const hq_head& head : m_heads)
        heads.titles.emplace_back(Title(head));
    return heads;
}

int HQGridCtrl::GetHeadPos(const std::string& title) const
{
    const auto found = m_positions.find(title);
    return found != m_positions.end() ? found->second : -1;
}

int HQGridCtrl::GetHeadData(hq_head& record, int position) const
{
    const hq_head* head = HeadAt(position);
    if (head)
        record = *head;
    return head != nullptr;
}

int HQGridCtrl::GetHeadData(hq_head& record, const std::string& title) const
{
    // An unknown title arrives as -1, which HeadAt turns down: the answer is 0 and `record` stays
    // as it was.
    return GetHeadData(record, GetHeadPos(title));
}

int HQGridCtrl::InsertHead(const hq_head* record, int)
{
    if (!record)
        return -1;
    // The place is worked out among the heads before the insertion. The answer is the new number
    // of heads, not the new head's position.
    m_heads.insert(m_heads.begin() + Titles().PlaceFor(Title(*record)), *record);
    ShowHead();
    return static_cast<int>(m_heads.size());
}

void HQGridCtrl::ShowHead()
{
    // This needs the old m_headRows. With one heading row and 30 rows, one is left; were
    // m_headRows raised to 2 first, the first record would survive as a second heading row.
    SetRowCount(std::min(GetRowCount(), m_headRows)); // no record becomes a heading
    ForgetRows();
    const bool firstIsIcon = !m_heads.empty() && m_firstShowsIcon && HasImages();
    // Must precede Titles(), which copies the titles. The text is wiped in m_heads itself, so
    // switching the icon off later does not bring it back.
    if (firstIsIcon)
        std::fill(std::begin(m_heads[0].title), std::end(m_heads[0].title), 0);
    const RecordHeads heads = Titles();
    if (heads.HaveGroups())
        m_headRows = 2;
    heads.LayOut(*this, m_headRows, m_headRowHeight);
    SetFixedColumnCount(1);

    m_positions.clear();
    for (int position = 0; position < static_cast<int>(m_heads.size()); ++position) {
        hq_head& head = m_heads[position];
        // emplace replaces nothing: of two columns with one title, GetHeadPos finds the left one.
        m_positions.emplace(heads.titles[position].whole, position);
        for (int row = 0; row < m_headRows; ++row)
            ShowHeadCell(heads, row, position);
        SetColCompareFunction(position, ColumnCompare(head.value_type, head.format));
        RecordHeads::SetWidth(*this, position, head.width);
    }
    MergeFixedCellsBytitle();
}

void HQGridCtrl::ShowHeadCell(const RecordHeads& heads, int row, int position)
{
    GV_ITEM item;
    item.row = row;
    item.col = position;
    item.mask = GV_MASK_TEXT | GV_MASK_MARGIN | GV_MASK_ALIGN;
    item.margin = 1;
    heads.Describe(item, m_heads[position].head_align);
    // The mask names the font only if there is one, as item.font is otherwise unset.
    if (const LOGFONT* font = GetDefaultCell(TRUE, FALSE)->GetFont()) {
        item.mask |= GV_MASK_FONT;
        item.font = *font;
    }
    if (position == 0 && m_firstShowsIcon && HasImages()) {
        item.mask |= GV_MASK_IMAGE;
        item.image = 1;
    }
    SetItem(&item);
}

void HQGridCtrl::MergeFixedCellsBytitle() { Titles().Merge(*this, m_headRows); }

// The head keeps its width below 1, so a later call measures the column again.
void HQGridCtrl::ResizeZeroWidthCol()
{
    for (size_t position = 0; position < m_heads.size(); ++position)
        if (m_heads[position].width < 1)
            AutoSizeColumn(static_cast<int>(position), GetAutoSizeStyle(), TRUE);
}
