// The columns of the quote grid: their order, groups and headings.
#include "quote/HQGridCtrl.h"

#include "grid/RecordGrids.h"

static constexpr int kDefaultWidth = 10, kMostWidth = 400;

// Bytes of a character of two are no "|" and no "&".
static const char* Find(const std::string& text, const char* what)
{
    const auto bytes = [](const char* s) { return reinterpret_cast<const unsigned char*>(s); };
    return reinterpret_cast<const char*>(_mbsstr(bytes(text.c_str()), bytes(what)));
}

HQGridCtrl::Head HQGridCtrl::MakeHead(const hq_head& record)
{
    Head head {record, std::string(record.title, strnlen(record.title, sizeof record.title)), "", ""};
    const char* divider = Find(head.title, "|");
    head.group = divider ? std::string(head.title.c_str(), divider) : std::string();
    head.name = divider ? divider + 1 : head.title;
    return head;
}

const HQGridCtrl::Head* HQGridCtrl::HeadAt(int position) const
{
    return position >= 0 && position < static_cast<int>(m_heads.size()) ? &m_heads[position] : nullptr;
}

int HQGridCtrl::GetHeadPos(const std::string& title) const
{
    const auto found = m_positions.find(title);
    return found != m_positions.end() ? found->second : -1;
}

int HQGridCtrl::GetHeadData(hq_head& record, int position) const
{
    const Head* head = HeadAt(position);
    if (head)
        record = head->record;
    return head != nullptr;
}

int HQGridCtrl::GetHeadData(hq_head& record, const std::string& title) const
{
    return GetHeadData(record, GetHeadPos(title));
}

// Behind the last column of a group that the title names.
int HQGridCtrl::PositionFor(const std::string& title) const
{
    for (size_t position = m_heads.size(); position-- > 0;)
        if (m_heads[position].HasGroup() && Find(title, m_heads[position].group.c_str()))
            return static_cast<int>(position) + 1;
    return static_cast<int>(m_heads.size());
}

int HQGridCtrl::InsertHead(const hq_head* record, int)
{
    if (!record)
        return -1;
    Head head = MakeHead(*record);
    const int position = PositionFor(head.title);
    m_heads.insert(m_heads.begin() + position, std::move(head));
    ShowHead();
    return static_cast<int>(m_heads.size());
}

void HQGridCtrl::ShowHead()
{
    const int count = static_cast<int>(m_heads.size());
    const auto any = [this](auto test) { return std::any_of(m_heads.begin(), m_heads.end(), test); };
    if (any([](const Head& head) { return head.HasGroup(); }))
        m_headRows = 2;
    const bool twoLines = m_headRows == 1 && any([](const Head& head) { return Find(head.title, "&"); });

    ForgetRows();
    SetRowCount(m_headRows);
    SetFixedRowCount(m_headRows);
    SetArrowDisplayRow(m_headRows - 1);
    SetColumnCount(count);
    SetFixedColumnCount(1);
    for (int row = 0; row < m_headRows; ++row)
        SetRowHeight(row, (twoLines ? 2 : 1) * m_headRowHeight);

    if (count && m_firstShowsIcon && HasImages()) {
        hq_head& first = m_heads[0].record;
        std::fill(std::begin(first.title), std::end(first.title), 0);
        m_heads[0] = MakeHead(first);
    }
    m_positions.clear();
    for (int position = 0; position < count; ++position) {
        Head& head = m_heads[position];
        m_positions.emplace(head.title, position);
        for (int row = 0; row < m_headRows; ++row)
            ShowHeadCell(row, position);
        SetColCompareFunction(position, ColumnCompare(head.record.value_type, head.record.format));
        head.record.width = std::min<short>(head.record.width, kMostWidth);
        SetColumnWidth(position, head.record.width > 0 ? head.record.width : kDefaultWidth);
    }
    MergeFixedCellsBytitle();
}

void HQGridCtrl::ShowHeadCell(int row, int position)
{
    const Head& head = m_heads[position];
    const bool showsGroup = head.HasGroup() && row == 0;
    GV_ITEM item;
    item.row = row;
    item.col = position;
    item.mask = GV_MASK_TEXT | GV_MASK_MARGIN | GV_MASK_ALIGN;
    item.margin = 1;
    item.text = (showsGroup ? head.group : head.name).c_str();
    item.textAlign = showsGroup ? DT_CENTER : ColumnAlignment(head.record.head_align);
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

// A group is one heading over its columns; a column without one reaches over both rows.
void HQGridCtrl::MergeFixedCellsBytitle()
{
    UnMergeAllFixedCells();
    const int count = static_cast<int>(m_heads.size());
    for (int first = 0, last; first < count; first = last + 1) {
        last = first;
        if (!m_heads[first].HasGroup()) {
            MergeFixedCells(0, first, m_headRows - 1, first, m_headRows - 1, first);
            continue;
        }
        while (last + 1 < count && m_heads[last + 1].HasGroup() && m_heads[last + 1].group == m_heads[first].group)
            ++last;
        if (last != first && first >= GetFixedColumnCount()) // a merge does not reach out of the fixed column
            MergeFixedCells(0, first, 0, last, 0, last);
    }
}

void HQGridCtrl::ResizeZeroWidthCol()
{
    for (size_t position = 0; position < m_heads.size(); ++position)
        if (m_heads[position].record.width < 1)
            AutoSizeColumn(static_cast<int>(position), GetAutoSizeStyle(), TRUE);
}
