/*
 * Turns market values into the texts, colours, marks and tips of a grid, and tells a host window
 * about clicks, sorting and paging. A value meets its column's hq_head, which decides how it is
 * shown: SetCellData writes the whole cell and adds rows where needed, while UpdateCellData
 * touches an existing cell where something changed and starts its highlight, which the timer ends.
 * Three stores depend on the cells: m_flickers points to them, m_hidden is indexed by their data,
 * and m_keys finds rows by text. Code that removes rows has to bring these in order before the
 * cells go.
 */
#include "quote/HQGridCtrl.h"

#include "grid/RecordGrids.h"
#include "windows/WindowHelpers.h"

static constexpr UINT_PTR kFlickerTimer = 10000;
static constexpr int kImages = 4006, kLongText = 50;
static constexpr int kPlainLink = 21; // a format that only looks like a link
// Begins the tips that the grid makes itself for long texts; UpdateCellData recognises its own by
// it and leaves the host's alone.
static const char kLongTip[] = "  CONTENT:";

// Cells in these formats keep the value's whole text in m_hidden, and their data is its place
// there. GetHideStr reads it back.
static bool HidesText(int format) { return format == SHOW_LINK || format == SHOW_HIDDEN || format == SHOW_TEXT_LINK; }
static bool LooksLikeLink(int format)
{
    return format == kPlainLink || format == SHOW_LINK || format == SHOW_TEXT_LINK;
}

IMPLEMENT_DYNAMIC(HQGridCtrl, CGridCtrl)

BEGIN_MESSAGE_MAP(HQGridCtrl, CGridCtrl)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_RBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_KEYDOWN()
    ON_WM_TIMER()
END_MESSAGE_MAP()

HQGridCtrl::HQGridCtrl() : m_colours {}, m_font {}
{
    typedef tag_OP_Scheme_Color Colour;
    // A COLORREF has blue above green above red: 0x3232FF is a red, 0x00E600 a green.
    COLORREF* colours = m_colours.colors;
    colours[Colour::Text] = colours[Colour::FixedText] = 0xFFFF52;
    colours[Colour::Up] = 0x3232FF;
    colours[Colour::Down] = 0x00E600;
    colours[Colour::Level] = 0x88F8F0;
    colours[Colour::GridLine] = colours[Colour::Arrow] = 0x0000C0;
    colours[Colour::Sign] = 0xFFFFFF;
    strcpy(m_font.szFaceName, "System");
    m_font.nSize = 16;
}

HQGridCtrl::~HQGridCtrl() = default;

int HQGridCtrl::OnCreate(LPCREATESTRUCT create)
{
    // The bitmap is looked up by way of the application's module state, not that of the library
    // holding this class.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    m_images.Create(kImages, 19, 2, RGB(255, 255, 255));
    const int created = CGridCtrl::OnCreate(create);
    SetImageList(&m_images);
    SetHeaderSort(TRUE);
    AutoSize(0);

    typedef tag_OP_Scheme_Color Colour;
    SetGridBkColor(SchemeColour(Colour::Back));
    SetGridLineColor(SchemeColour(Colour::GridLine));
    SetTextColor(SchemeColour(Colour::Text));
    SetFixedTextColor(SchemeColour(Colour::FixedText));
    SetTrackFocusCell(FALSE);
    SetFrameFocusCell(FALSE);
    SetListMode(TRUE);
    SetSingleRowSelection(TRUE);
    SetEditable(FALSE);
    SetFixedColumnSelection(FALSE);
    EnableSelectFixedColumn();
    SetIndependentTitleTip(TRUE);
    SetFlateHead(TRUE);
    SetRowResize(FALSE);
    SetColumnResize(FALSE);
    SetSelectedNoChangeTextClr(TRUE);
    SetArrowColor(SchemeColour(Colour::Arrow));
    SetHeadBkColor(SchemeColour(Colour::Back));
    SetNonHeadBkColor(SchemeColour(Colour::Back));

    SetRowCount(m_headRows + 1);
    SetFixedRowCount(m_headRows);
    SetRowHeight(0, m_headRowHeight);
    SetRowHeight(1, m_rowHeight);
    SetNonSortColWidth(1);
    SetArrowDisplayType(1);
    SetSelUnderLine(TRUE);
    SetGridLines(0);
    // An empty face name leaves the grid its own fonts.
    if (*m_font.szFaceName) {
        SetHeadTextFont(m_font.szFaceName, m_font.nSize, false);
        SetNonHeadTextFont(m_font.szFaceName, m_font.nSize);
    }
    // Looks once a second, so a highlight may outlast m_flickerTime by about that much.
    SetTimer(kFlickerTimer, 1000, nullptr);
    return created;
}

void HQGridCtrl::OnDestroy()
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    KillTimer(kFlickerTimer);
    // The grid lets go of the list before its images are deleted.
    SetImageList(nullptr);
    m_images.DeleteImageList();
    CGridCtrl::OnDestroy();
}

// --- values ---

int HQGridCtrl::SetCellData(const hq_cell& value, const std::string& title, int row, double reference,
                            HQ_SIGN_TYPE sign, const std::string& info, const std::string& content, bool flash)
{
    return SetCellData(value, GetHeadPos(title), row, reference, sign, info, content, flash);
}

int HQGridCtrl::SetCellData(const hq_cell& value, int position, int row, double reference, HQ_SIGN_TYPE sign,
                            const std::string& info, const std::string& content, bool flash)
{
    const int gridRow = GridRow(row);
    // A row below the last one is made on the spot; a position without a heading, or a row above
    // the grid, gives 0 and changes nothing.
    if (!HeadAt(position) || gridRow < 0 || (gridRow >= GetRowCount() && !AddRowsTo(gridRow)))
        return 0;
    // Fetched and checked again once rows have been added: a pointer from before would not hold if
    // the headings had changed meanwhile.
    const hq_head* const head = HeadAt(position);
    if (!head || position >= GetColumnCount())
        return 0;
    const hq_head& record = *head;
    if (record.mine_cell) {
        SetCellType(gridRow, position, RUNTIME_CLASS(GridCellMine));
        // Looked up after SetCellType, which may have put a new object in the cell's place.
        if (GridCellMine* cell = MineAt(*head, position, gridRow))
            Mark(*cell, sign, info, content, flash);
    }

    GV_ITEM item;
    item.row = gridRow;
    item.col = position;
    item.mask = GV_MASK_TEXT | GV_MASK_FGCLR | GV_MASK_MARGIN | GV_MASK_ALIGN;
    item.margin = 1;
    item.text = GetCellStr(record, value);
    item.textColour = GetCellClr(record, value, reference);
    item.textAlign = ColumnAlignment(record.align);
    if (LooksLikeLink(record.format) && *m_font.szFaceName) {
        item.mask |= GV_MASK_FONT;
        item.font = GridFont(m_font.szFaceName, m_font.nSize, FW_NORMAL, true);
    }
    if (record.format == SHOW_HIDDEN && HasImages()) {
        item.mask |= GV_MASK_IMAGE;
        item.image = 0;
    }
    if (HidesText(record.format)) {
        item.mask |= GV_MASK_PARAM;
        item.data = KeepHidden(*GetCell(gridRow, position), value.text);
    }
    // From 50 characters on, the text is repeated in a tip. In a plain column, content replaces
    // that tip, and an empty tip is written too, which clears an old one. In a column with marks,
    // a short text leaves the mask bit out, so the tip that SetInfo has just made stays.
    if (item.text.GetLength() >= kLongText)
        item.tipText = kLongTip + item.text;
    if (!record.mine_cell && !content.empty())
        item.tipText = TipOf(info, content);
    if (!record.mine_cell || !item.tipText.IsEmpty())
        item.mask |= GV_MASK_TIPTEXT;
    // Has to come before SetItem, as it reads the old text from the cell.
    KeyChanges(position, gridRow, item.text);
    SetItem(&item);
    return 1;
}

template <class Change> BOOL HQGridCtrl::KeepKeys(Change change)
{
    // Carries the key index through a change of rows that it can follow. Outdated entries go
    // first, because the fresh `steady` below would make them look valid again.
    std::erase_if(m_keys, [](const auto& keys) { return !*keys.second.steady; });
    const Remains here(*this);
    const BOOL changed = change();
    // The change may end the grid, and then m_keys must not be touched.
    if (here)
        for (auto& [position, keys] : m_keys)
            keys.steady.emplace(*this);
    return changed;
}

bool HQGridCtrl::AddRowsTo(int gridRow)
{
    const Remains here(*this);
    // Rows added at the end do not move those already indexed, so the index can stay;
    // GetRowSeqByKey reads the new ones when next asked.
    return KeepKeys([&] {
        SetRowCount(gridRow + 1);
        return here && gridRow < GetRowCount() && SetRowHeight(gridRow, m_rowHeight);
    });
}

template <class Visit> void HQGridCtrl::EachHidden(int gridRow, Visit visit) const
{
    const auto count = static_cast<LPARAM>(m_hidden.size());
    for (size_t position = 0; position < m_heads.size(); ++position) {
        CGridCellBase* cell =
            HidesText(m_heads[position].format) ? GetCell(gridRow, static_cast<int>(position)) : nullptr;
        // Place 0 stands for no text, and a number beyond the list is not followed.
        if (cell && cell->GetData() > 0 && cell->GetData() < count)
            visit(*cell);
    }
}

// With all that its cells keep.
BOOL HQGridCtrl::DropRow(int gridRow)
{
    if (gridRow < 0 || gridRow >= GetRowCount())
        return FALSE;
    // Ends the highlights of the whole grid, not just of this row, while the cells that m_flickers
    // points to still exist.
    ClearFlickerQueue();
    EachHidden(gridRow, [this](CGridCellBase& cell) {
        // The place is free for another cell, which KeepHidden gives it to. The data goes back to
        // 0, or two cells could hold the same place.
        m_freeHidden.push_back(static_cast<int>(cell.GetData()));
        cell.SetData(0);
    });
    if (gridRow < GetFixedRowCount())
        return DeleteRow(gridRow);
    return KeepKeys([&] {
        // The index needs the text that the row had, so this comes before DeleteRow.
        for (auto& [position, keys] : m_keys)
            keys.rows.Remove(gridRow, GetCell(gridRow, position)->GetText());
        return DeleteRow(gridRow);
    });
}

GridCellMine* HQGridCtrl::UpdateCellData(const hq_cell& value, const std::string& title, int row, double reference)
{
    return UpdateCellData(value, GetHeadPos(title), row, reference);
}

// Called for every value of the market: what stays the same is not painted.
GridCellMine* HQGridCtrl::UpdateCellData(const hq_cell& value, int position, int row, double reference)
{
    const hq_head* head = HeadAt(position);
    const int gridRow = GridRow(row);
    CGridCellBase* cell = head ? GetCell(gridRow, position) : nullptr;
    if (!cell)
        return nullptr;
    // Stays null in a column without marks, so null is returned there although the cell is
    // updated.
    GridCellMine* mine = MineAt(*head, position, gridRow);
    // Kept before the comparison below: the whole text can differ while the shown one is the same.
    if (HidesText(head->format))
        cell->SetData(KeepHidden(*cell, value.text));

    const CString text = GetCellStr(*head, value);
    const COLORREF colour = GetCellClr(*head, value, reference);
    const bool changed = text != cell->GetText();
    if (!changed && colour == cell->GetTextClr())
        return mine;
    // A new colour alone is written without a highlight. Another change during the highlight
    // starts its time afresh.
    if (mine && changed) {
        mine->Highlight(true);
        m_flickers[mine] = CTime::GetCurrentTime().GetTime();
    }
    if (changed) {
        KeyChanges(position, gridRow, text);
        const LPCTSTR tip = cell->GetTipText();
        // A tip of the grid's own follows the text: from 60 characters to 10 it is cleared. The
        // size less 1 leaves the closing zero out of the comparison.
        if (!*tip || !strncmp(tip, kLongTip, sizeof kLongTip - 1)) // else it is the host's
            cell->SetTipText(text.GetLength() >= kLongText ? kLongTip + text : CString());
    }
    GV_ITEM item;
    item.row = gridRow;
    item.col = position;
    item.mask = GV_MASK_TEXT | GV_MASK_FGCLR;
    item.text = text;
    item.textColour = colour;
    SetItem(&item);
    return mine;
}

GridCellMine* HQGridCtrl::UpdateCellData(const std::string& title, int row, HQ_SIGN_TYPE sign, const std::string& info,
                                         const std::string& content, bool flash)
{
    return UpdateCellData(GetHeadPos(title), row, sign, info, content, flash);
}

GridCellMine* HQGridCtrl::UpdateCellData(int position, int row, HQ_SIGN_TYPE sign, const std::string& info,
                                         const std::string& content, bool flash)
{
    const hq_head* head = HeadAt(position);
    GridCellMine* cell = head ? MineAt(*head, position, GridRow(row)) : nullptr;
    if (cell) {
        Mark(*cell, sign, info, content, flash);
        InvalidateCellRect(GridRow(row), position);
    }
    return cell;
}

GridCellMine* HQGridCtrl::MineAt(const hq_head& head, int position, int gridRow) const
{
    // Null as well where there is no cell, or where it is still of another class because
    // SetCellData has not set its type.
    return head.mine_cell ? dynamic_cast<GridCellMine*>(GetCell(gridRow, position)) : nullptr;
}

void HQGridCtrl::Mark(GridCellMine& cell, HQ_SIGN_TYPE sign, const std::string& info, const std::string& content,
                      bool flash) const
{
    typedef tag_OP_Scheme_Color Colour;
    // Signs are taken over by number, so HQ_SIGN_TYPE has to count as MINE_INFO_TYPE does.
    cell.SetInfo(static_cast<GridCellMine::MINE_INFO_TYPE>(sign), info, content);
    if (sign == GridCellMine::Letter) {
        cell.SetSignClr(0xFFFF52);
    } else if (sign >= GridCellMine::FirstNumber && sign <= GridCellMine::LastNumber) {
        // The six numbers go through three colours twice: "⑤" is 8, and (8 - 4) % 3 = 1 gives
        // Down, as for "②". The cross and the star keep the sign colour that the cell has.
        static constexpr int kColours[] = {Colour::Up, Colour::Down, Colour::Sign};
        cell.SetSignClr(SchemeColour(kColours[(sign - GridCellMine::FirstNumber) % 3]));
    }
    // Makes no entry in m_flickers, so the timer does not end this highlight; a later mark without
    // flash does.
    cell.Highlight(flash);
}

// Its place in the list: the one that the cell has already, else a new one.
int HQGridCtrl::KeepHidden(const CGridCellBase& cell, const CString& text)
{
    int place = static_cast<int>(cell.GetData());
    const bool isNew = place <= 0 || place >= static_cast<int>(m_hidden.size());
    // Freed places are used up before the list grows.
    if (isNew && !m_freeHidden.empty()) {
        place = m_freeHidden.back();
        m_freeHidden.pop_back();
    } else if (isNew) {
        place = static_cast<int>(m_hidden.size());
        m_hidden.emplace_back();
    }
    m_hidden[place] = text;
    return place;
}

CString HQGridCtrl::GetCellStr(const hq_head& head, const hq_cell& cell) const
{
    return ValueText({head.value_type, head.format, head.decimals, head.zero_show, head.invalid_show}, cell.value,
                     cell.text);
}

COLORREF HQGridCtrl::GetCellClr(const hq_head& head, const hq_cell& cell, double reference) const
{
    // The numbers that color_mode can have. Other modes, and values that are not numbers, take the
    // colour that came with the cell.
    enum { Fixed = 1, Volume, Reference, HeadReference };
    typedef tag_OP_Scheme_Color Colour;
    if (head.color_mode == Fixed)
        return head.fixed_color;
    if (head.color_mode < Fixed || head.color_mode > HeadReference || head.value_type <= VALUE_TEXT
        || head.value_type > VALUE_INT64)
        return cell.color;
    const double value = ValueAsDouble(head.value_type, cell.value);
    // With m_bigVolume at 500, a volume of 600 gets Level whatever the reference; 200 gets Up with
    // a reference of 1 and Down with 0.
    if (head.color_mode == Volume)
        return SchemeColour(value >= m_bigVolume ? Colour::Level : reference > 0 ? Colour::Up : Colour::Down);
    // 10.5 against 10 is Up, 9.5 is Down, and equal values are Level.
    const double against = head.color_mode == Reference ? reference : head.ref_value;
    return SchemeColour(value > against ? Colour::Up : value < against ? Colour::Down : Colour::Level);
}

int HQGridCtrl::GetCellAsStr(int position, int row, std::string& text) const
{
    const CGridCellBase* cell = GetCell(GridRow(row), position);
    if (cell)
        text = cell->GetText();
    return cell != nullptr;
}

int HQGridCtrl::GetCellAsStr(const std::string& title, int row, std::string& text) const
{
    return GetCellAsStr(GetHeadPos(title), row, text);
}

int HQGridCtrl::GetHideStr(int position, int row, std::string& text) const
{
    const hq_head* head = HeadAt(position);
    const CGridCellBase* cell = head && HidesText(head->format) ? GetCell(GridRow(row), position) : nullptr;
    // On failure `text` stays as the caller had it.
    if (!cell || cell->GetData() <= 0 || cell->GetData() >= static_cast<LPARAM>(m_hidden.size()))
        return 0;
    text = m_hidden[cell->GetData()];
    return 1;
}

int HQGridCtrl::GetHideStr(const std::string& title, int row, std::string& text) const
{
    return GetHideStr(GetHeadPos(title), row, text);
}

int HQGridCtrl::GetRowSeqByKey(int position, const std::string& text) const
{
    if (position < 0 || position >= GetColumnCount())
        return -1;
    std::erase_if(m_keys, [](const auto& keys) { return !*keys.second.steady; });
    RowKeys& rows = m_keys.try_emplace(position, *this).first->second.rows;
    // The index is made when a column is first asked for and later reads just the rows it does not
    // know yet, which keeps repeated searches cheap.
    while (rows.RowsKnown() < GetRowCount())
        rows.Add(GetCell(rows.RowsKnown(), position)->GetText());
    const int row = rows.Find(text);
    // The index counts grid rows, the caller those below the fixed ones: grid row 5 under 2 fixed
    // rows is 3. A match within the fixed rows gives a negative number too.
    return row < 0 ? -1 : row - GetFixedRowCount();
}

void HQGridCtrl::KeyChanges(int position, int gridRow, const CString& text)
{
    const auto keys = m_keys.find(position);
    // Rows not indexed yet are left out, since GetRowSeqByKey will read their new text anyway.
    if (keys != m_keys.end() && *keys->second.steady && gridRow < keys->second.rows.RowsKnown())
        keys->second.rows.Change(gridRow, GetCell(gridRow, position)->GetText(), LPCSTR(text));
}

int HQGridCtrl::GetRowSeqByKey(const std::string& title, const std::string& text) const
{
    return GetRowSeqByKey(GetHeadPos(title), text);
}

// Pinned ones stay, and keep their whole texts.
void HQGridCtrl::ForgetRows()
{
    ClearFlickerQueue();
    // Starts with one empty entry, because place 0 means that a cell has no text here.
    std::vector<std::string> kept(1);
    // Pinned rows lie between the headings and the scrolling rows. Their texts are numbered anew:
    // the first one kept gets 1, even if it was 40. The other cells keep old numbers, so
    // ClearNonHeadCell deletes their rows straight after.
    for (int row = m_headRows; row < GetFixedRowCount(); ++row)
        EachHidden(row, [&](CGridCellBase& cell) {
            kept.push_back(m_hidden[cell.GetData()]);
            cell.SetData(static_cast<LPARAM>(kept.size()) - 1);
        });
    m_hidden = std::move(kept);
    // These places belonged to the old list.
    m_freeHidden.clear();
}

void HQGridCtrl::ClearNonHeadCell()
{
    ForgetRows();
    DeleteNonFixedRows();
    for (const int bar : {SB_HORZ, SB_VERT})
        SetScrollPos32(bar, 0);
}

void HQGridCtrl::Clean()
{
    SetRowCount(0); // the headings go, too
    ClearNonHeadCell();
    // Not sooner, since ClearNonHeadCell may still go through the headings to find hidden texts
    // and marks.
    m_heads.clear();
    m_positions.clear();
    m_headRows = 1;
    UnMergeAllFixedCells();
    SetRowCount(1);
    SetColumnCount(1);
    SetFixedRowCount(1);
}

// --- what is news ---

void HQGridCtrl::ClearFlickerQueue()
{
    std::vector<const CGridCellBase*> ended;
    for (const auto& [cell, since] : m_flickers) {
        cell->Highlight(false);
        ended.push_back(cell);
    }
    m_flickers.clear();
    RepaintMarks(ended);
}

void HQGridCtrl::OnTimer(UINT_PTR id)
{
    if (id != kFlickerTimer) {
        CGridCtrl::OnTimer(id);
        return;
    }
    const __int64 now = CTime::GetCurrentTime().GetTime();
    std::vector<const CGridCellBase*> ended;
    for (auto flicker = m_flickers.begin(); flicker != m_flickers.end();) {
        const __int64 age = now - flicker->second;
        // With a time of 5 and a start at 100, the cell stays lit at 104 and ends at 105. If the
        // clock then says 90, the age is -10 and it ends at once.
        if (age >= 0 && age < m_flickerTime) { // the clock may have been set back
            ++flicker;
            continue;
        }
        flicker->first->Highlight(false);
        ended.push_back(flicker->first); // in the order of the map
        flicker = m_flickers.erase(flicker);
    }
    RepaintMarks(ended);
}

// A cell does not know its place, and most of them are out of view.
void HQGridCtrl::RepaintMarks(const std::vector<const CGridCellBase*>& cells)
{
    if (cells.empty())
        return;
    // Looks through the rows on view, in columns with marks, for the cells in question; a cell out
    // of view needs no repaint.
    const CCellRange view = GetVisibleNonFixedCellRange();
    const std::pair<int, int> shown[] = {{m_headRows, GetFixedRowCount() - 1}, {view.GetMinRow(), view.GetMaxRow()}};
    for (int col = 0; col < static_cast<int>(m_heads.size()); ++col) {
        if (!m_heads[col].mine_cell)
            continue;
        // The binary search needs the pointers sorted, and both callers gather them in the order
        // of m_flickers.
        for (const auto& [first, last] : shown) // pinned rows, and those that scroll
            for (int row = first; row <= last; ++row)
                if (std::binary_search(cells.begin(), cells.end(), GetCell(row, col)))
                    InvalidateCellRect(row, col);
    }
}

// --- whom the grid tells ---

void HQGridCtrl::SetMsgHandle(CWnd* window, UINT left, UINT right, UINT doubleClick, UINT, UINT sort, UINT page)
{
    m_listener = window;
    m_messages = {left, right, doubleClick, sort, page};
}

void HQGridCtrl::TellCell(UINT message, const CCellID& cell)
{
    // Posted, so the host acts after the grid has finished with the mouse. The row counts the
    // fixed rows, unlike the result of GetRowSeqByKey.
    if (const HWND listener = m_listener.Window())
        ::PostMessage(listener, message, cell.row, cell.col);
}

void HQGridCtrl::OnLButtonDown(UINT flags, CPoint point)
{
    // The base class may run code that destroys the grid; its members are read again only if it
    // still exists.
    const StillThere here(this);
    CGridCtrl::OnLButtonDown(flags, point);
    if (here)
        TellCell(m_messages.left, PressedAt(point));
}

// CGridCtrl's own handler is not called here, so the press goes to the host alone.
void HQGridCtrl::OnRButtonDown(UINT, CPoint point) { TellCell(m_messages.right, GetCellFromPt(point)); }

void HQGridCtrl::OnLButtonDblClk(UINT flags, CPoint point)
{
    const StillThere here(this);
    CGridCtrl::OnLButtonDblClk(flags, point);
    if (here)
        TellCell(m_messages.doubleClick, PressedAt(point));
}

// The host sorts; then the arrow shows how.
void HQGridCtrl::OnLButtonUp(UINT flags, CPoint point)
{
    const StillThere here(this);
    // Read first, because the base class may reset it when it handles the release.
    const bool pressed = m_leftDown; // else elsewhere
    CGridCtrl::OnLButtonUp(flags, point);
    if (!here || !pressed || GetHeaderSort() || !m_listener.Window())
        return;
    CCellID cell = GetCellFromPt(point);
    if (const GV_MERGE* whole = MergeAt(cell.row, cell.col)) // a heading over both rows
        cell = whole->cell;
    // Just the lowest heading row sorts, and column 0 does not.
    if (cell.row != m_headRows - 1 || cell.col <= 0)
        return;
    // The reverse of the last direction, even if that belonged to another column. The message is
    // sent, not posted, so the host has sorted on return; it may also have destroyed the grid,
    // hence the check.
    const BOOL ascending = !GetSortAscending();
    ::SendMessage(m_listener.Window(), m_messages.sort, ascending, cell.col);
    if (!here)
        return;
    SetSortAscending(ascending);
    SetSortColumn(cell.col);
    // The whole heading row, so that the arrow also goes from the column that had it.
    for (int col = 0; col < GetColumnCount(); ++col)
        InvalidateCellRect(m_headRows - 1, col);
}

void HQGridCtrl::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    // From a fixed row, keys would start in the headings. The last selected row takes over, or
    // without a selection the first one on view; a grid without ordinary rows stays as it is.
    if (HoldsFocus(m_hWnd) && GetFocusCell().row < GetFixedRowCount()) { // after a press on a heading, say
        const int selected = GetSelectedCellRange().GetMaxRow();
        const int row = selected >= GetFixedRowCount() ? selected : GetVisibleNonFixedCellRange().GetMinRow();
        if (row >= GetFixedRowCount() && row < GetRowCount())
            SelectRows(row);
    }
    // When the host sorts, it turns the pages as well: the key is posted to it and the grid does
    // not scroll by itself.
    if (!GetHeaderSort() && (key == VK_PRIOR || key == VK_NEXT)) {
        if (const HWND listener = m_listener.Window())
            ::PostMessage(listener, m_messages.page, key, 0);
        return;
    }
    CGridCtrl::OnKeyDown(key, repeat, flags);
}
