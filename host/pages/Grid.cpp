// The cell grid as a trader has it open all day: 5,000 securities under two levels of headings, prices that move, and
// two columns to write in, which the profile keeps. A click on a heading sorts; cells can be copied, and dragged to
// where they may be written; the list can be printed.
#include "TablePage.h"

#include "GridLook.h"
#include "Kept.h"
#include "desk/Windows.h"

#include "text/ClipboardText.h"

namespace {

constexpr COLORREF kBackOdd = RGB(19, 22, 28), kEditable = RGB(27, 31, 42), kCode = RGB(122, 180, 232),
                   kFlashUp = RGB(110, 26, 30), kFlashDown = RGB(14, 84, 44);

// The order carries meaning. Columns before Alarm are read-only and filled from the exchange,
// Alarm and Note are written by the user, and Price up to Alarm change while the market runs.
// Several tests compare against these borders, and written - Alarm gives the field number 0 or 1
// in m_notes.
enum Column { Code, Name, Price, Change, Percent, Bid, Ask, High, Low, Volume, Amount, Range, Alarm, Note, Columns };
constexpr struct
{
    // Indexed by Column. Columns of one group have to stand side by side, since their cells in the
    // top heading row are merged.
    const char *group, *title;
    int width;
    UINT align;
} kColumns[Columns] = {
    {"证券", "代码", 66, DT_CENTER},  {"证券", "名称", 84, DT_LEFT},      {"行情", "现价", 76, DT_RIGHT},
    {"行情", "涨跌", 70, DT_RIGHT},   {"行情", "涨幅%", 70, DT_RIGHT},    {"盘口", "买一", 74, DT_RIGHT},
    {"盘口", "卖一", 74, DT_RIGHT},   {"区间", "最高", 74, DT_RIGHT},     {"区间", "最低", 74, DT_RIGHT},
    {"成交", "总手", 84, DT_RIGHT},   {"成交", "金额(万)", 96, DT_RIGHT}, {"成交", "振幅%", 70, DT_RIGHT},
    {"我的", "提醒价", 80, DT_RIGHT}, {"我的", "备注", 180, DT_LEFT}};
// Two ways of counting rows meet in this class: List, Quote, Put, Back, Light and m_lit count from
// the first security, the grid's own calls from the first heading. kHeadings is the difference.
constexpr int kSecurities = Exchange::kShares, kHeadings = 2;

// Each row carries the number of its security as item data of the Code cell, and everything that
// must survive sorting goes through that number. The feed calls Show at each turn, which rewrites
// the traded rows and at times sorts again.
class QuoteTable : public CGridCtrl
{
public:
    BOOL Open(CWnd* parent)
    {
        constexpr UINT kGraphite = 10008; // the library's dark scroll bars
        m_scrollBars.LoadBitmap(kGraphite);
        SetCustomScrollBar(m_scrollBars);
        if (!Create(CRect(), parent, 1, WS_CHILD | WS_VISIBLE | WS_TABSTOP))
            return FALSE;
        Dress(*this, {kDeskBack, kDeskLine, kDeskText, kDeskHead, kDeskText, kDeskChosen, 20, 3});
        SetFixedColumnSelection(FALSE);
        SetArrowDisplayRow(kHeadings - 1);
        SetArrowLightColor(kDeskHead);
        SetArrowShadowColor(kDeskText);
        SetShadedPrintOut(FALSE); // black on white
        EnableDragAndDrop();
        // Holds back painting while thousands of rows are filled; the call after the loop turns it
        // on again.
        SetRedraw(FALSE);
        SetRowCount(kHeadings + kSecurities);
        SetColumnCount(Columns);
        SetFixedRowCount(kHeadings);
        SetFixedColumnCount(2);
        for (int col = 0; col < Columns; ++col) {
            SetColumnWidth(col, kColumns[col].width);
            SetItemText(0, col, kColumns[col].group);
            SetItemText(1, col, kColumns[col].title);
            // Compares as numbers, so 9.80 comes before 10.20; as text it would come after. Code,
            // Name and Note keep the default comparison.
            if (col > Name && col < Note)
                SetColCompareFunction(col, pfnCellFloatCompare);
        }
        ShareTitles(
            Columns, [](int col) { return kColumns[col].group; },
            [this](int first, int last) { MergeFixedCells(0, first, 0, last, 0, first); });
        for (int row = 0; row < kSecurities; ++row)
            List(row);
        SetRedraw(TRUE, TRUE);
        SetFocusCell(kHeadings + 4, Price);
        SetSelectedRange(kHeadings + 4, Price, kHeadings + 7, Ask);
        return TRUE;
    }

    // Figures of several columns mean little without their security: other programs get its code and name along.
    void OnEditCopy() override
    {
        // The pointer owns the data source until SetClipboard has handed it over; release then
        // prevents a second deletion.
        std::unique_ptr<COleDataSource> copied(CopyTextFromGrid());
        if (!copied)
            return;
        const CCellRange cells = GetSelectedCellRange();
        std::string rows;
        for (int row = cells.GetMinRow(); row <= cells.GetMaxRow(); ++row) {
            rows += GetItemText(row, Code) + "\t" + GetItemText(row, Name);
            // A selection can have gaps inside its bounding range. An unselected cell becomes an
            // empty field, so that later columns stay in line.
            for (int col = cells.GetMinCol(); col <= cells.GetMaxCol(); ++col)
                rows += "\t" + (IsCellSelected(row, col) ? GetItemText(row, col) : CString());
            rows += "\r\n";
        }
        // With a single column selected, the data goes out just as CopyTextFromGrid made it.
        if (const HGLOBAL memory = cells.GetColSpan() > 1 ? TextInMemory(rows) : nullptr)
            copied->CacheGlobalData(CF_TEXT, memory);
        copied->SetClipboard();
        copied.release();
    }
    // Pasting, cutting and editing each change written cells, so each calls KeepNotes after the
    // base class has done its work.
    BOOL PasteTextToGrid(CCellID cell, COleDataObject* data, BOOL select) override
    {
        const BOOL done = CGridCtrl::PasteTextToGrid(cell, data, select);
        KeepNotes();
        return done;
    }
    void CutSelectedText() override
    {
        CGridCtrl::CutSelectedText();
        KeepNotes();
    }

private:
    static constexpr int kSortAgain = 12; // turns

    // Valid only before the first sort, as it takes the row for the number of the security. The
    // item data must be set before Quote, which reads it back through SecurityIn.
    void List(int row)
    {
        const Security& s = (*m_exchange)[row];
        SetItemData(kHeadings + row, Code, row);
        for (int col = 0; col < Alarm; ++col)
            SetItemState(kHeadings + row, col, GetItemState(kHeadings + row, col) | GV_STATE_READONLY);
        Put(row, Code, kCode, s.code.c_str());
        Put(row, Name, kDeskName, s.name.c_str());
        Quote(row);
        for (const Column written : {Alarm, Note})
            Put(row, written, kDeskText, m_notes.Get(s.code, written - Alarm).c_str());
    }
    // Notes are stored under the code, not the row, so the present order does not matter. All rows
    // are gone through, empty texts included.
    void KeepNotes()
    {
        for (int row = kHeadings; row < GetRowCount(); ++row)
            for (const Column written : {Alarm, Note})
                m_notes.Set(std::string(GetItemText(row, Code)), written - Alarm,
                            std::string(GetItemText(row, written)));
        m_notes.Save();
    }

    size_t SecurityIn(int row) const { return GetItemData(kHeadings + row, Code); } // rows are sorted

    void Quote(int row)
    {
        const Security& s = (*m_exchange)[SecurityIn(row)];
        // A value of zero is coloured as unchanged; otherwise it would count as a fall by the
        // whole closing price.
        const auto put = [&](Column col, double value) {
            Put(row, col, ColourOf(value ? value - s.close : 0), Text("%.2f", value));
        };
        put(Price, s.price);
        Put(row, Change, ColourOf(s.Change()), Signed(s.Change()));
        Put(row, Percent, ColourOf(s.Percent()), Signed(s.Percent()));
        put(Bid, s.Bid(0).price);
        put(Ask, s.Ask(0).price);
        put(High, s.high);
        put(Low, s.low);
        Put(row, Volume, kDeskText, Text("%d", s.lots));
        // The heading gives the amount in units of ten thousand: 12,345,678 is shown as 1234.6.
        Put(row, Amount, kDeskText, Text("%.1f", s.amount / 10000));
        // With a high of 10.50, a low of 10.00 and a previous close of 10.00 this gives 5.00.
        Put(row, Range, kDeskText, Text("%.2f", (s.high - s.low) / s.close * 100));
    }
    void Put(int row, Column col, COLORREF colour, const CString& text)
    {
        PutCell(*this, kHeadings + row, col, text, colour, kColumns[col].align, Back(row, col));
    }
    // The stripes follow the position on screen, not the security, so PutInOrder has to lay them
    // anew after a sort.
    static COLORREF Back(int row, int col) { return col >= Alarm ? kEditable : row % 2 ? kBackOdd : kDeskBack; }

    // An alarm is a price, or none.
    BOOL ValidateEdit(int row, int col, LPCSTR text) override
    {
        // Empty text clears an alarm and is allowed. For other columns only the base class
        // decides.
        return (col != Alarm || !*text || FigureIn(text) > 0) && CGridCtrl::ValidateEdit(row, col, text);
    }

    void OnEndEditCell(int row, int col, CString text) override
    {
        // An alarm typed as 12.5 is stored as 12.50. KeepNotes reads the cells, so it has to
        // follow the base class call.
        if (const double alarm = FigureIn(text); alarm > 0 && col == Alarm)
            text.Format("%.2f", alarm);
        CGridCtrl::OnEndEditCell(row, col, text);
        KeepNotes();
    }

    // The first click on a heading brings the highest to the top, or the first name; the next one turns that round. The
    // list stays sorted while prices move.
    void OnFixedRowClick(CCellID& heading) override
    {
        // A first click on Percent sorts downwards and a second one upwards; a first click on Name
        // sorts upwards.
        m_ascending = heading.col == m_sorted ? !m_ascending : heading.col <= Name;
        m_sorted = heading.col;
        SetSortedGoHead(TRUE);
        PutInOrder();
        SetSortedGoHead(FALSE);
    }
    // While a live column sets the order, single changes do not reach the base class; Show renews
    // the order at intervals instead.
    void OnSortedCellChanged() override
    {
        if (!IsSortedByLiveValues())
            CGridCtrl::OnSortedCellChanged();
    }
    bool IsSortedByLiveValues() const { return m_sorted >= Price && m_sorted < Alarm; }
    void PutInOrder()
    {
        // m_lit holds row numbers, which mean other securities after the sort. The lit cells
        // therefore get their normal colours back first, and the list is emptied.
        for (const int row : std::exchange(m_lit, {}))
            Quote(row);
        CCellRange chosen = GetSelectedCellRange();
        if (!chosen.IsValid())
            chosen = CCellRange(kHeadings, m_sorted, kHeadings, m_sorted);
        // Remembers the first chosen row by its security, to find it again after sorting. A
        // selection of several rows shrinks to this one, but keeps its columns.
        const auto security = GetItemData(chosen.GetMinRow(), Code);
        SortItems(m_sorted, m_ascending);
        for (int row = 0; row < kSecurities; ++row)
            for (int col = 0; col < Columns; ++col)
                SetItemBkColour(kHeadings + row, col, Back(row, col));
        int row = kHeadings;
        while (row + 1 < GetRowCount() && GetItemData(row, Code) != security)
            ++row;
        SetFocusCell(row, chosen.GetMinCol()); // the security stays chosen, wherever it goes
        SetSelectedRange(row, chosen.GetMinCol(), row, chosen.GetMaxCol());
    }
    // No row leaves from under a finger or a selection, nor while the trader writes beside it.
    bool MaySortAgain() const
    {
        // A negative GetKeyState means that the button is down. Focus in Alarm or Note, or more
        // than one selected row, also puts the sort off; Show tries again 12 turns later.
        return IsSortedByLiveValues() && GetKeyState(VK_LBUTTON) >= 0 && GetFocusCell().col < Alarm
               && GetSelectedCellRange().GetRowSpan() <= 1;
    }

    HBRUSH OnCtlColor(CDC* dc, CWnd*, UINT) // of the open editor
    {
        dc->SetTextColor(RGB(255, 255, 255));
        dc->SetBkColor(kDeskChosen);
        return m_editorBack;
    }

    // WM_SIZE can arrive before Open has set up the columns, hence the check. Note goes back to
    // its base width first, so that it can also get narrower when the window shrinks.
    void OnSize(UINT type, int width, int height)
    {
        CGridCtrl::OnSize(type, width, height);
        if (GetColumnCount() == Columns) {
            SetColumnWidth(Note, kColumns[Note].width);
            ExpandLastColumn();
        }
    }

    // The prices that moved light up until the next turn.
    void Show(const Feed::Traded& traded)
    {
        for (const int row : std::exchange(m_lit, {}))
            Quote(row);
        if (++m_turns % kSortAgain == 0 && MaySortAgain())
            PutInOrder();
        // The reverse of SecurityIn, so that each trade finds its row without a search. It is
        // built after the possible sort, which would make it stale.
        std::vector<int> rows(kSecurities);
        for (int row = 0; row < kSecurities; ++row)
            rows[SecurityIn(row)] = row;
        for (const size_t security : traded) {
            // Ends the loop at the first number beyond the table, which relies on traded being in
            // ascending order.
            if (security >= kSecurities)
                break;
            const int row = rows[security];
            // The old price exists only as the text of the cell, so it must be read before Quote
            // overwrites it.
            const double before = atof(GetItemText(kHeadings + row, Price)), now = (*m_exchange)[security].price;
            Quote(row);
            if (Trend(now - before)) {
                Light(row, now > before ? kFlashUp : kFlashDown);
                m_lit.push_back(row);
            }
        }
    }
    void Light(int row, COLORREF colour)
    {
        GV_ITEM item;
        item.row = kHeadings + row, item.col = Price;
        // The mask limits the change to the two colours; text, alignment and item data stay. Quote
        // later restores the colours.
        item.mask = GV_MASK_BKCLR | GV_MASK_FGCLR;
        item.backColour = colour;
        item.textColour = RGB(255, 255, 255);
        SetItem(&item);
    }

    void OnKeyDown(UINT key, UINT repeat, UINT flags)
    {
        if (key == 'P' && GetKeyState(VK_CONTROL) < 0)
            Print();
        else
            CGridCtrl::OnKeyDown(key, repeat, flags);
    }
    void OnLButtonUp(UINT flags, CPoint point)
    {
        CGridCtrl::OnLButtonUp(flags, point);
        const CCellID cell = GetCellFromPt(point, FALSE);
        // Nothing more to do if the base class has left a focus cell, or if the click missed the
        // cells.
        if (IsValid(GetFocusCell()) || !IsValid(cell))
            return;
        SetFocusCell(cell); // a click on what was selected has ended that, and chooses the one cell
        SetSelectedRange(cell.row, cell.col, cell.row, cell.col);
    }
    DECLARE_MESSAGE_MAP()

    CBitmap m_scrollBars;
    // A member because OnCtlColor returns its handle, and the system paints with it after the
    // call.
    CBrush m_editorBack {kDeskChosen};
    Feed m_exchange {*this, [this](const Feed::Traded& traded) { Show(traded); }};
    std::vector<int> m_lit;
    KeptNotes m_notes {"Grid", "000001\t\t等回调再买\n000008\t\t关注季报\n600036\t\t长期持有\n"};
    // -1 is no column, so the first click on any heading counts as new, and the table is not
    // sorted again before that.
    int m_sorted = -1, m_turns = 0;
    bool m_ascending = false;
};

BEGIN_MESSAGE_MAP(QuoteTable, CGridCtrl)
    ON_WM_CTLCOLOR()
    ON_WM_KEYDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_SIZE()
END_MESSAGE_MAP()

class QuotePage : public TablePage
{
public:
    // m_table is not yet constructed when the base class receives these functions; they may run
    // only later, on a click.
    QuotePage()
        : TablePage({kDeskHead, kDeskText, kDeskName},
                    {{"复制", "所选各行，带代码与名称  Ctrl+C", [this] { m_table.OnEditCopy(); }},
                     {"打印", "整张报价表  Ctrl+P", [this] { m_table.Print(); }}})
    {
    }
    // The page's own window must exist first, since it is the parent of the table.
    BOOL Open(CWnd* parent) { return TablePage::Open(parent) && m_table.Open(this); }

private:
    CWnd& Table() override { return m_table; }

    QuoteTable m_table;
};

const Page page("Grid", "自选报价", OpenPage<QuotePage>);

}
