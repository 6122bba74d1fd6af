// The report list: a read-only table of records. The host describes the columns by heads and hands over a cell for each
// value; the list keeps both, writes the values as their heads say, and draws the whole table anew from them whenever
// its layout changes. Heads stand on top with a record in each row, or on the left with a record in each column.
//
//     list.InsertHead(&price, 0);
//     list.SetCellData(cell, 0, 0);
//     list.AddSumaryRow({"成交额"}, SG_TOTAL);
//
// Heads count from 0 as they are shown, and so do records. Titles: "利润|营业收入" stands under a heading that it
// shares with its neighbours of the same group, "每股&收益" on two lines.
//
// The members stand in sources by concern: VList, VListHeads, VListCells, VListSummaries, VListOrder, VListDragging,
// VListExport.
#pragma once

#include "controls/ColorStatic.h"
#include "grid/RecordHeads.h"
#include "text/ValueText.h"

#include <array>
#include <optional>
#include <set>

class _Worksheet;

enum SG_MONEY_UNIT {
    SG_MONEY_YUAN,
    SG_MONEY_THOUSAND,
    SG_MONEY_TEN_THOUSAND,
    SG_MONEY_HUNDRED_THOUSAND,
    SG_MONEY_MILLION,
    SG_MONEY_TEN_MILLION,
    SG_MONEY_HUNDRED_MILLION
};
enum SG_SUMARY : int { SG_TOTAL, SG_COUNT, SG_MINIMUM, SG_MAXIMUM, SG_AVERAGE };

// Fixed fields need no zero at their end. Alignments: 0 left, 1 right, 2 centre.
struct sg_head
{
    char title[101] {};
    char name[101] {}; // for the host to find it by
    char tip[202] {};
    short width = 0; // 0 or less: 10; 400 at most
    int decimals = 0;
    int align = 0, head_align = 0;
    int value_type = VALUE_TEXT; // ValueKind
    int format = 0;              // ValueCode; 21, 23 and 24 look like links, too
    int zero_show = 0;           // as in ValueFormat
    int head_style = 0;          // 1 bold, 2 indented when on the left, 3 bold and red
    int invalid_show = 0;
    int color_mode = 0; // 0 the cell's own colour, 4 red below 0 and blue else, others always blue
    int money_unit = SG_MONEY_YUAN;
    char compare_title[100] {}; // the column that this one is compared with
    char reserved = 0;
    char hide_empty = 0; // see HideHeadAllZeroorInvalid
    int head_wrap = 0;   // 1: the title wraps
};

struct sg_cell
{
    ValueNumber value;
    CString text;
    COLORREF color = 0;
    int reserved[2] {}; // the host's
};

class AFX_EXT_CLASS VList : public CGridCtrl
{
public:
    typedef std::map<int, sg_head> Heads;
    typedef std::map<int, std::map<int, sg_cell>> Cells; // by head, then by record

    // Texts longer than wrapLength bytes wrap.
    explicit VList(int rows = 0, int cols = 0, int fixedRows = 0, int fixedCols = 0, int wrapLength = 30,
                   int horizontal = 1);
    ~VList() override;

    // --- heads; -1 or 0 for what there is not ---
    int InsertHead(sg_head*, int = 0); // at the end of its group, or of all; answers how many there are
    int GetHeadData(sg_head&, int col) const;
    int GetHeadPosByTitle(const CString&) const;
    int GetHeadPosByName(const CString&) const;
    int GetHeadCount() const { return static_cast<int>(m_heads.size()); }
    int GetFixColNum() const { return m_headLines; } // lines of headings: 2 with groups
    void ResizeZeroWidthCol();                       // to their content

    // --- records ---
    int SetCellData(sg_cell, int col, int row);
    int GetCellData(sg_cell&, int col, int row) const;
    CString GetListData(int col, int row); // as it stands on the screen, where a click on a head may have sorted it
    int GetDataRowCount() const { return m_lastRecord + 1; }

    // Hosts may change both; then call FlushList. Records and heads that are gone leave no gap.
    Heads* GetAllHeads() { return &m_heads; }
    Cells* GetAllCells() { return &m_cells; }
    void FlushList(bool autoSize); // draws all anew, without summaries
    void Clean();

    // --- the table as a whole ---
    int Reverse(); // heads on the left, or on top again
    int GetHorizontal() const { return m_horizontal; }
    void SetMoneyUnit(SG_MONEY_UNIT);  // of all columns of money
    void Sort(int col, int ascending); // the records themselves
    int Replace(int from, int to);     // moves a column, or its group, there; 0 when nothing moved
    void ChangeColorByCompareCol();    // red below the compared column, blue else; until all is drawn anew
    void HideHeadAllZeroorInvalid();   // columns that say so and have nothing to show
    void AddSumaryRow(const std::vector<CString>& titles, SG_SUMARY); // a line below the records; titles with groups

    // --- workbooks: 1 when it was saved, else 0 with an error; the saved file is opened for the user ---
    int Save(CString& error); // asks for the file
    int SaveAsExcel(const CString& path, CString& error);
    int SaveAsXML(const CString& path, CString& error); // not written: always 0, without an error

    // --- looks ---
    void SetFixFirstCol(int fix) { m_fixFirst = fix; }             // from the next layout on
    void SetEnableDragHead(int enable) { m_dragEnabled = enable; } // heads move by the right button
    void SetSelBKColor(COLORREF);
    void SetGridLineColor(COLORREF colour) { SetAllLineColors(colour); }
    void SetFixedColBkColor(COLORREF colour) { GetDefaultCell(FALSE, TRUE)->SetBackClr(colour); }
    void SetFixedRowBkColor(COLORREF colour) { GetDefaultCell(TRUE, FALSE)->SetBackClr(colour); }
    void SetFixedColRowBkColor(COLORREF colour) { GetDefaultCell(TRUE, TRUE)->SetBackClr(colour); }
    void SetTextFont(const LOGFONT*);
    void SetTextFont(CFont*);
    void SetFixedTextFont(CString face, UINT height, bool bold); // of all titles from the next layout on

protected:
    friend class ScrollContainer;                // puts its lists into one workbook
    int SaveByExcel(_Worksheet*, int rowOffset); // all cells, as texts; 0 without a sheet

    void ShowHead(); // drops the lines of records
    void MergeFixedCellsBytitle();
    int SetCellDataNotAddMap(sg_cell, int col, int row); // shows it, and does not keep it
    void AddSumary();
    virtual void OnValuesChanged() {} // any of them, or their order; the list may still be at work
    void OnRowsMoved() override;
    void OnBeginPrinting(CDC*, CPrintInfo*) override;
    COleDataSource* CopyTextFromGrid() override;
    void OnFixedRowClick(CCellID&) override; // with the heads on the left these are values: nothing is sorted by them

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnMouseMove(UINT flags, CPoint);
    void OnCaptureChanged(CWnd*);
    LRESULT OnRenewSummaries(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    class Still;                                // nothing is painted or scrolled until it ends
    class Summary;                              // of one column
    enum class Renewal { None, Values, Lines }; // of the summaries
    struct Column                               // what the cells below a head have in common
    {
        ValueFormat format;
        int colorMode;
        std::optional<COLORREF> link {};
        GV_ITEM item {};
    };
    static constexpr int kRowHeight = 18;

    LOGFONT ListFont(int weight, bool underline = false) const;

    // --- heads ---
    RecordHeads Titles() const;
    void PlaceHead(const sg_head&, std::map<int, sg_cell>&&);
    std::pair<int, int> GroupAt(int col) const // what one heading covers
    {
        const GV_MERGE* merge = m_horizontal ? MergeAt(0, col) : nullptr;
        return merge ? std::pair(merge->range.GetMinCol(), merge->range.GetMaxCol()) : std::pair(col, col);
    }
    void EmptyLayout();
    void FixFirstLine();
    void ShowHeadsOnTop(const RecordHeads&);
    void ShowHeadsOnLeft();
    GV_ITEM HeadItem(const sg_head&) const;
    void CloseHeads(); // and drops the values of those that are gone
    void CloseRecords();
    void ShowAll();      // draws all anew, each record where its number says; the selected one stays selected
    void FinishLayout(); // summaries, hidden columns and widths, after all was drawn anew

    // --- lines: the rows of the grid, or its columns with the heads on the left. Those of the heads come first; a host
    // may fix records below them ---
    int LineCount() const { return m_horizontal ? GetRowCount() : GetColumnCount(); }
    void SetLineCount(int);
    void AddLine(int number); // for a record
    void DropLines();         // the heads' too
    void RemoveSummaries();
    void RenewLater(Renewal);
    void RenewSummaries();
    bool IsSummedUp(int col) const;
    void ShowSummaries(int col, size_t firstLine = 0);
    CCellID PlaceOf(int col, int row) const; // as long as no click on a head has sorted the rows
    CCellID SummaryPlace(int col, size_t line) const;
    static constexpr int kGone = -1;
    int RowNow(int number); // kGone: the host has deleted it
    bool IsRecordGone() const;
    std::map<int, sg_cell> CellsLeft(int col);
    void KeepRow(int number, int now);
    void SetNumber(int now, int number);
    int RecordIn(int row) const; // -1: none
    int SelectedRecord() const;  // the one with the focus; -1: none
    void SelectRecord(int);

    Column ColumnOf(const sg_head&) const;
    int ShowCell(Column&, const sg_cell&, const CCellID& place, int rowNow);

    bool StartDrag(CPoint);
    void ShowDragImage(CGridCellBase& head, const CRect&);
    void EndDrag();

    Heads m_heads;
    Cells m_cells;
    int m_headLines = 1;
    int m_wrapLength;
    int m_horizontal;
    int m_fixFirst = 0, m_firstIsFixed = 0; // wanted, and as it is laid out
    int m_lastRecord = -1;
    std::vector<int> m_rowsNow; // by their numbers, once a row does not stand where its number says

    std::array<std::vector<CString>, 5> m_summaries; // titles of the columns that each SG_SUMARY covered last
    struct SummaryLine
    {
        int kind; // SG_SUMARY; hosts make lines with a label of their own by others
        std::vector<int> cols;
    };
    std::vector<SummaryLine> m_summaryLines; // that stand below the records
    std::set<int> m_staleSummaries;          // columns with new values
    Renewal m_renewal = Renewal::None;       // a message about it is on its way

    CString m_face = "Arial";
    int m_fontHeight = 14;
    CImageList m_images;

    int m_dragEnabled = 1;
    bool m_dragging = false;
    CColorStatic m_dragImage; // a copy of the head, beneath the pointer
    CFont m_dragFont;
    CSize m_dragOffset; // from the copy's corner to the pointer
    CCellID m_dragStart;
};
