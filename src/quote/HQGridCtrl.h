// The table of quotes. Columns are described by head records, values come as typed records; the grid writes them,
// colours them against a reference, and lights up what changed.
//
// Positions are columns. Rows count from the first below the headings, except in messages, which tell the grid's own.
// A column can be named by its title instead; one that is not there is a miss: 0, -1 or null, and nothing changes.
//
// The members stand in sources by concern: HQGridCtrl (values and notices), HQGridHeads, HQGridLooks.
#pragma once

#include "grid/RecordHeads.h"
#include "quote/GridCellMine.h"
#include "quote/QuoteRecords.h"
#include "quote/RowKeys.h"
#include "windows/ListeningWindow.h"

#include <optional>

class AFX_EXT_CLASS HQGridCtrl : public CGridCtrl
{
    DECLARE_DYNAMIC(HQGridCtrl)
public:
    HQGridCtrl();
    ~HQGridCtrl() override;
    virtual void SetScheme(tag_OP_Scheme_Color, tag_OP_Scheme_Font, int); // before the window is made, for all colours

    // --- columns ---
    int InsertHead(const hq_head*, int); // beside its group, else last; drops all rows. The number of columns
    int GetHeadPos(const std::string& title) const;
    int GetHeadData(hq_head&, int position) const; // 1: there is one
    int GetHeadData(hq_head&, const std::string& title) const;
    int GetHeadRowCount() const { return m_headRows; }
    int GetHeadRowHigh() const { return m_headRowHeight; }
    int GetNonHeadRowHigh() const { return m_rowHeight; }
    void ResizeZeroWidthCol(); // fits the columns whose heads ask for no width

    // --- values ---
    // Writes a cell anew, and adds the rows up to it. 1: done.
    int SetCellData(const hq_cell&, int position, int row, double reference, HQ_SIGN_TYPE, const std::string& info,
                    const std::string& content, bool flash);
    int SetCellData(const hq_cell&, const std::string& title, int row, double reference, HQ_SIGN_TYPE,
                    const std::string& info, const std::string& content, bool flash);
    // Change the value, or the mark, of a cell that is there. They answer it if it carries marks.
    GridCellMine* UpdateCellData(const hq_cell&, int position, int row, double reference);
    GridCellMine* UpdateCellData(const hq_cell&, const std::string& title, int row, double reference);
    GridCellMine* UpdateCellData(int position, int row, HQ_SIGN_TYPE, const std::string& info,
                                 const std::string& content, bool flash);
    GridCellMine* UpdateCellData(const std::string& title, int row, HQ_SIGN_TYPE, const std::string& info,
                                 const std::string& content, bool flash);
    int GetCellAsStr(int position, int row, std::string&) const; // as shown
    int GetCellAsStr(const std::string& title, int row, std::string&) const;
    int GetHideStr(int position, int row, std::string&) const; // the whole text of a link or a hidden content
    int GetHideStr(const std::string& title, int row, std::string&) const;
    int GetRowSeqByKey(int position, const std::string& text) const; // the first row that shows it there; -1: none
    int GetRowSeqByKey(const std::string& title, const std::string& text) const;
    void Clean();            // columns too
    void ClearNonHeadCell(); // the rows; pinned ones stay
    BOOL DropRow(int gridRow);
    void ClearFlickerQueue();

    // --- settings; heights count for rows made from then on ---
    void SetBigV(double volume) { m_bigVolume = volume; }
    void FlickerTime(int seconds) { m_flickerTime = seconds; }
    // In place of the first column's title, from the next head on.
    void SetFirstDisplayIcon(bool on) { m_firstShowsIcon = on; }
    void SetGridLineColor(COLORREF colour) { SetAllLineColors(colour); }
    void SetHeadBkColor(COLORREF);
    void SetNonHeadBkColor(COLORREF);
    void SetSelBkColor(COLORREF);
    void SetHeadTextFont(const LOGFONT*);
    void SetHeadTextFont(CFont*);
    void SetHeadTextFont(CString face, UINT height, bool bold);
    void SetNonHeadTextFont(const LOGFONT*);
    void SetNonHeadTextFont(CFont*);
    void SetNonHeadTextFont(CString face, UINT height);

    // Whom the grid tells, with which numbers: a press of the left and the right button and a double click (posted; row
    // and column of the grid), a request to sort (sent; 1 for ascending, and the column), PageUp and PageDown (posted;
    // the key). The last two come only while the grid does not sort itself. The fourth number is not used.
    void SetMsgHandle(CWnd*, UINT left, UINT right, UINT doubleClick, UINT, UINT sort, UINT page);

    void ForgetFlicker(GridCellMine& cell) { m_flickers.erase(&cell); } // before it goes

protected:
    CString GetCellStr(const hq_head&, const hq_cell&) const;
    COLORREF GetCellClr(const hq_head&, const hq_cell&, double reference) const;
    void ShowHead();
    void MergeFixedCellsBytitle();
    void OnSortedCellChanged() override {} // values come all day; the arrow tells how the person sorted

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnTimer(UINT_PTR);
    DECLARE_MESSAGE_MAP()

private:
    const hq_head* HeadAt(int position) const;
    RecordHeads Titles() const;
    void ShowHeadCell(const RecordHeads&, int row, int position);
    bool HasImages() const { return m_images.GetImageCount() > 1; } // for hidden contents, and for the first heading
    int GridRow(int row) const                                      // -1: the grid can have no such row
    {
        return row < 0 || row >= INT_MAX - GetFixedRowCount() ? -1 : row + GetFixedRowCount();
    }
    GridCellMine* MineAt(const hq_head&, int position, int gridRow) const;
    void Mark(GridCellMine&, HQ_SIGN_TYPE, const std::string& info, const std::string& content, bool flash) const;
    int KeepHidden(const CGridCellBase&, const CString&);
    template <class Visit> void EachHidden(int gridRow, Visit visit) const; // cell that has a whole text
    void ForgetRows();
    COLORREF SchemeColour(int place) const { return m_colours.colors[place]; }
    void TellCell(UINT message, const CCellID&);
    void RepaintMarks(const std::vector<const CGridCellBase*>&);

    std::vector<hq_head> m_heads;
    std::unordered_map<std::string, int> m_positions; // by title; of equal ones the first
    int m_headRows = 1, m_rowHeight = 18, m_headRowHeight = 18;
    CImageList m_images;
    tag_OP_Scheme_Color m_colours;
    tag_OP_Scheme_Font m_font;
    double m_bigVolume = 500.0;
    bool m_firstShowsIcon = true;
    int m_flickerTime = 2;

    ListeningWindow m_listener;
    struct
    {
        UINT left = 0, right = 0, doubleClick = 0, sort = 0, page = 0;
    } m_messages;

    std::map<GridCellMine*, __int64> m_flickers;       // lit since which second
    std::vector<std::string> m_hidden {std::string()}; // a cell's data is its place here; real ones begin at 1
    std::vector<int> m_freeHidden;                     // places of rows that are gone

    // Hosts look rows up by key for every value and every new row, and sorting moves them.
    struct KeyIndex
    {
        explicit KeyIndex(const HQGridCtrl& grid) : rows(grid.GetFixedRowCount()), steady(grid) {}
        RowKeys rows;                 // of the grid, by what they show
        std::optional<Steady> steady; // no row has moved since
    };
    mutable std::map<int, KeyIndex> m_keys;        // by position
    template <class Change> BOOL KeepKeys(Change); // through one that leaves the other rows as they are
    bool AddRowsTo(int gridRow);                   // false: the host has ended the grid, or there is no memory
    void KeyChanges(int position, int gridRow, const CString& text); // call it before the cell does
};
