// The window through which a host builds its pages: it holds the library's controls by integer id, feeds them, keeps
// those that are let go for the next page, and tells the host's listener what happens in them.
//
// Sources by concern: Container (the object, its record of windows), ContainerPool, ContainerWindows (any kind by id),
// ContainerTips, ContainerEvents, ContainerKeys, ContainerOverlays, ContainerNavigation, ContainerPlugins, and one a
// kind: TitleFamily, GridFamily and GridCells, SwitchFamily, CheckBoxListFamily.
#pragma once

#include "container/AwaitedFamilies.h"
#include "container/ContainerListener.h"
#include "container/DeferredDeletion.h"
#include "container/PluginWnd.h"
#include "scrolling/ScrollWnd.h"
#include "grid/CellRange.h"
#include "grid/IGridNotifyMsg.h"

class CColorTitle;
class CContainerSplitter;
class CGridCtrl;
class CSwitchEx;
class CZAMCheckBoxList;
class GridCustomScrollFrame;
class CDateTimeCtrl;
class COleDateTime;

class AFX_EXT_CLASS CZAMContainer : public CScrollWnd,
                                    public AwaitedFamilies,
                                    public IGridNotifyMsg,
                                    public IPluginNotify
{
public:
    explicit CZAMContainer(int poolSize = 4); // free windows of each basic kind made with the window
    ~CZAMContainer() override;
    virtual BOOL Create(CWnd* parent, const RECT& rect, DWORD style, UINT id);
    void RegisterContainerListener(CContainerListener*); // null keeps the one before

    // --- Lines, coloured regions and texts behind the windows ---
    int AddLine(const POINT& from, const POINT& to, COLORREF colour, int width, int style) override;
    bool DeleteLine(int line) override;
    void ClearAllLine() override;
    int AddBkRegion(const CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient) override;
    bool ReSetBKRegion(int region, CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient) override;
    bool DeleteBkRegion(int region) override;
    void ClearAllBkRegion() override;
    int AddBkText(const std::string& text, const CRect& rect, const std::string& face, int height, COLORREF colour,
            bool bold, bool underline, bool italic, int format) override;
    bool DeleteBkText(int text) override;
    void ClearAllBkText() override;

    // --- The container and its windows ---
    void ScreenToClient32(int id, int& x, int& y) override;
    void ClientToScreen32(int id, int& x, int& y) override;
    void SetBkClr(COLORREF colour) override;
    void InitWndPool(int count) override;
    void DeleteWndPool() override;
    void RecycleWndPool(bool refresh) override;
    void SetWndPoolSize(int cap) override;
    void SetBottomInterval(int height) override;
    void SetFocusWnd(int id) override;
    void EnableContainerWindow(int id, bool enable) override;
    bool SetWndTabList(std::vector<int>& ids) override;
    int GetWndCount() override;
    void RecycleWnd(int id) override;
    std::vector<int> GetAllWndID() override;
    void DeleteWnd(int id) override;
    ZAM_WndType GetWndType(int id) override;
    void GetWndRect(int id, int& x, int& y, int& width, int& height, bool document) override;
    void InvalidateRect32(int x, int y, int width, int height, bool document, bool erase) override;
    void SetContainerSplitterPos(int position) override;
    void AddContainerSplitterWndDrag(int id, int mode) override;
    void GetContainerSize(int& width, int& height) override;
    bool MoveWndRect(int id, int x, int y, int width, int height, bool repaint) override;
    void GetScrollPos32(int& x, int& y) override;
    void SetScrollPos32(int x, int y) override;
    void RefreshScrollWnd() override;
    void GetMousePoint(int& x, int& y) override;
    void InvalidateWnd(bool erase) override;
    bool InvalidateContainerWnd(int id, bool erase) override;

    // --- Windows of a plug-in library ---
    bool AddPluginWnd(int pluginType, int x, int y, int width, int height, int parameter, int& id) override;
    bool Plugin_SetAttrribute(int id, const std::string& name, const std::string& value) override;
    bool Plugin_GetAttrribute(int id, const std::string& name, std::string& value) override;
    long Plugin_GetPyObject(int id) override;

    // --- Any kind ---
    bool AddWnd(int kind, int x, int y, int width, int height, int& id, const std::string& text) override;

    // --- The navigation bar ---
    void EnableNavigate(bool enable) override;
    void Navigate_ShowWnd(int x, int y, int width, int height) override;
    void Navigate_SetFontColorSchema(COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
            COLORREF, int, const std::string&) override;
    void Navigate_SetStyle(int style) override;

    // --- Titles ---
    bool Title_AddWnd(int x, int y, int cx, int cy, int& id, const std::string& text) override;
    void Title_IsAppendNavigate(int id, bool append, bool) override;
    bool Title_HideGoBack(int id, bool hide) override;
    bool Title_SetBkColor(int id, COLORREF) override;
    bool Title_SetTextColor(int id, COLORREF colour, bool flag) override;
    bool Title_SetTipText(int id, const std::string& text) override;
    bool Title_SetGoBackColor(int id, COLORREF normal, COLORREF hover) override;
    bool Title_SetFont(int id, int height, const std::string& face, bool bold) override;
    bool Title_SetGradient(int id, bool enable, COLORREF colour, int type) override;

    // --- Grids ---
    bool Grid_AddWnd(int x, int y, int cx, int cy, int& id, const std::string&) override;
    bool Grid_AddAsTooltip(int& id) override;
    bool Grid_SetPosTooltip(int id, int x, int y, int cx, int cy, bool hide) override;
    bool Grid_IsAppendFrame(int id, bool append) override;
    bool Grid_Frame_UseGridScroll(int id, bool use) override;
    bool Grid_Frame_SetStaticColor(int id, COLORREF) override;
    bool Grid_Frame_SetScrollColor(int id, COLORREF) override;
    bool Grid_Frame_HideScrollBar(int id, int bar, bool hide) override;
    bool Grid_GetTotalSize(int id, int& width, int& height) override;
    void Grid_InvalidateWnd(int id, bool erase) override;
    bool Grid_SetGridBkColor(int id, COLORREF) override;
    bool Grid_SetGridLines(int id, int) override;
    bool Grid_SetGridLineColor(int id, COLORREF colour) override;
    bool Grid_SetTextColor(int id, COLORREF) override;
    bool Grid_SetTextBkColor(int id, COLORREF) override;
    bool Grid_SetFixedTextColor(int id, COLORREF) override;
    bool Grid_SetFixedBkColor(int id, COLORREF) override;
    bool Grid_SetSelColor(int id, COLORREF colour) override;
    bool Grid_SetEditable(int id, bool) override;
    bool Grid_SetSortedGoHead(int id, bool) override;
    bool Grid_SetAllCellReadOnly(int id, bool) override;
    bool Grid_SetRowReadOnly(int id, int row, bool) override;
    bool Grid_SetColReadOnly(int id, int col, bool) override;
    bool Grid_SetCellReadOnly(int id, int row, int col, bool) override;
    bool Grid_SetFixRowGradientBK(int id, bool use, COLORREF from, COLORREF to, int gradient) override;
    bool Grid_SetColumnType(int id, int col, VSL_GridColType) override;
    bool Grid_SetArrowDisplayType(int id, int) override;
    bool Grid_SetArrowDisplayRow(int id, int) override;
    bool Grid_SetArrowColor(int id, COLORREF colour) override;
    void Grid_SetFlateHead(int id, int) override;
    void Grid_SetFixCellBordLineColor(int id, COLORREF light, COLORREF dark) override;
    bool Grid_SetHeaderSort(int id, bool) override;
    bool Grid_SetNonSortColWidth(int id, int) override;
    bool Grid_EnableSelectFixedColumn(int id) override;
    bool Grid_EnableSelectFixedColumn(int id, bool) override;
    bool Grid_SortItems(int id, int col, int ascending) override;
    bool Grid_SetListMode(int id, bool) override;
    bool Grid_SetSingleRowSelection(int id, bool) override;
    bool Grid_SetSingleColSelection(int id, bool) override;
    bool Grid_EnableSelection(int id, bool) override;
    bool Grid_SetRowResize(int id, bool) override;
    bool Grid_SetColumnResize(int id, bool) override;
    bool Grid_SetAutoSizeStyle(int id, int) override;
    bool Grid_IsCellSelected(int id, int row, int col) override;
    bool Grid_SelectRows(int id, int row) override;
    bool Grid_SelectColumn(int id, int col) override;
    bool Grid_SetCrossSelected(int id, bool) override;
    bool Grid_SetCrossSelectedRange(int id, int row, int col, bool, bool, bool) override;
    bool Grid_SetAlternationNoFixedCellClr(int id, COLORREF, COLORREF) override;
    bool Grid_SetRowCount(int id, int) override;
    int Grid_GetRowCount(int id) override;
    bool Grid_SetColumnCount(int id, int) override;
    int Grid_GetColumnCount(int id) override;
    bool Grid_SetFixedRowCount(int id, int) override;
    int Grid_GetFixedRowCount(int id) override;
    bool Grid_SetFixedColumnCount(int id, int) override;
    int Grid_GetFixedColumnCount(int id) override;
    bool Grid_SetRowHeight(int id, int index, int size) override;
    int Grid_GetRowHeight(int id, int row) override;
    bool Grid_SetColumnWidth(int id, int index, int size) override;
    int Grid_GetColumnWidth(int id, int col) override;
    bool Grid_Clean(int id) override;
    bool Grid_CleanNonFixedCell(int id) override;
    bool Grid_AutoSize(int id, int flags) override;
    bool Grid_AutoSizeColumn(int id, int col, int flags, bool) override;
    bool Grid_AutoSizeColumns(int id, int flags) override;
    bool Grid_AutoSizeRow(int id, int row, bool) override;
    bool Grid_MergeFixedCells(int id, int, int, int, int, int, int) override;
    bool Grid_UnMergeAllFixedCells(int id) override;
    bool Grid_SetCellType(int id, int row, int col, int type) override;
    bool Grid_CellCheck_SetCheck(int id, int row, int col, bool) override;
    bool Grid_CellCheck_GetCheck(int id, int row, int col, bool& checked) override;
    bool Grid_CellPercent_SetVal(int id, int row, int col, std::string text, double total, double shown) override;
    bool Grid_CellPercent_SetAttr(int id, int row, int col, COLORREF text, COLORREF back, COLORREF barFrom, COLORREF
            barTo, int gradient) override;
    bool Grid_CellCombo_SetStyle(int id, int row, int col, int style) override;
    bool Grid_CellCombo_AddItem(int id, int row, int col, const std::string& text) override;
    bool Grid_CellCombo_ResetContent(int id, int row, int col) override;
    bool Grid_SetImage(int id, int row, int col, int image) override;
    bool Grid_SetHideStr(int id, int row, int col, const std::string&) override;
    std::string Grid_GetHideStr(int id, int row, int col) override;
    bool Grid_SetItem(int id, int row, int col, COLORREF back, COLORREF text, const std::string&, int align) override;
    bool Grid_SetItemUrl(int id, int row, int col, const std::string& url) override;
    bool Grid_SetMultiLineItem(int id, int row, int col, COLORREF back, COLORREF text, const std::string&, int align)
            override;
    bool Grid_SetItemTitleTip(int id, int row, int col, const std::string& title, const std::string& content)
            override;
    bool Grid_SetItemText(int id, int row, int col, const std::string&) override;
    bool Grid_SetItemText2(int id, int row, int col, const std::string&, int align) override;
    bool Grid_SetMultiLineItemText2(int id, int row, int col, const std::string&, int align) override;
    std::string Grid_GetItemText(int id, int row, int col) override;
    bool Grid_SetFixedRowFont(int id, int size, const std::string& face) override;
    bool Grid_SetNonFixedRowFont(int id, int size, const std::string& face) override;
    bool Grid_SetCellFont(int id, int row, int col, int size, const std::string& face, bool bold, bool italic, bool
            underline) override;
    bool Grid_SetFocusCell(int id, int row, int col) override;
    bool Grid_GetFocusCell(int id, int& row, int& col) override;
    bool Grid_GetCellFromPt(int id, int x, int y, int& row, int& col) override;
    bool Grid_GetVisibleNonFixed(int id, int& firstRow, int& firstCol, int& lastRow, int& lastCol) override;
    void Grid_SetGridFrameColor(int id, BOOL draw, COLORREF) override;
    void Grid_SetFixedTopLeftColor(int id, BOOL, COLORREF) override;

    // --- Label bars ---
    bool Switch_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool Switch_SetStyle(int id, int style) override;
    bool Switch_SetFontColorSchema(int id, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
            COLORREF, COLORREF, int fontHeight, const std::string& faceName) override;
    bool Switch_SetSpecialTextColor(int id, int index, COLORREF colour) override;
    bool Switch_InsertLabel(int id, int index, const std::string& caption, const std::string& tip) override;
    bool Switch_ModifyLabel(int id, int index, const std::string& caption, const std::string& tip) override;
    bool Switch_EnableMsg(int id, bool enable) override;
    bool Switch_ClearAllLabel(int id) override;
    int Switch_GetTabNum(int id) override;
    bool Switch_SetCurLabel(int id, int label) override;
    int Switch_GetCurLabel(int id) override;

    // --- Check-box lists ---
    bool CheckBoxList_AddWnd(int x, int y, int width, int height, int& id, bool single, bool frame) override;
    void CheckBoxList_GetItemText(const int& id, int index, std::string& text) override;
    void CheckBoxList_SetBkClr(const int& id, COLORREF colour) override;
    void CheckBoxList_SetClickBkClr(const int& id, COLORREF colour) override;
    void CheckBoxList_SetBoardClr(const int& id, COLORREF, COLORREF) override;
    void CheckBoxList_AddItem(const int& id, const std::string& text) override;
    void CheckBoxList_ChangeItem(const int& id, int index, const std::string& text) override;
    void CheckBoxList_SelectItem(const int& id, int index, bool select) override;
    bool CheckBoxList_IsItemSelect(const int& id, int index) override;
    void CheckBoxList_DeleteItem(const int& id, int index) override;
    void CheckBoxList_CleanItem(const int& id) override;
    int CheckBoxList_GetItemCount(const int& id) override;

    BOOL PreTranslateMessage(MSG*) override;

protected:
    friend class CContainerSplitter;

    // One window, handed out to the host or waiting free for the next.
    struct ZAM_WNDCELL
    {
        CWnd* m_pWnd = nullptr;
        IPluginWnd* m_pPlugin = nullptr;
        int m_nPluginType = -1;
        int m_nX = 0, m_nY = 0;            // in the document, as the host gave them
        int m_nHeight = -1, m_nWidth = -1;
        ZAM_WndType m_eType = WT_None;
        bool m_bUsing = true;
        bool m_bPlugin = false;            // goes for good when the pool is recycled
        DeletePluginFunction m_deletePlugin = nullptr; // of the library that made the plug-in window
    };
    // A pop-up window that the host shows beside the pointer.
    struct ZAM_TOOLTIP
    {
        CWnd* m_pWnd = nullptr;
        ZAM_WndType m_eType = WT_None;
        bool m_bUsing = true;
    };
    // What the pool knows of a kind. A member is null where the kind has none.
    struct Kind
    {
        bool (IZAMContainer::*add)(int x, int y, int width, int height, int& id, const std::string& text);
        bool (CZAMContainer::*flush)(const int& id);  // as new, hidden and free
        void (CZAMContainer::*forget)(const int& id); // what is kept about a window that goes for good
    };
    static const Kind& KindOf(int kind);

    // --- the windows by id ---
    ZAM_WNDCELL* Cell(int id) const; // null for an id that names none
    template <class T> T* Window(int id, ZAM_WndType kind) const
    {
        const ZAM_WNDCELL* cell = Cell(id);
        return cell && cell->m_eType == kind ? dynamic_cast<T*>(cell->m_pWnd) : nullptr;
    }
    CWnd* GetWnd(const int& id, ZAM_WndType& kind) const; // WT_None: no window to work with
    CWnd* GetWnd(int id) const;                           // null for it
    int GetWndIDByHwnd(HWND) const;                       // -1: none of the container's
    int GetWndIDByWndPtr(const CWnd*) const;
    CRect GetCtrlRect(int id) const; // in the document
    CRect ClientRect(const CRect& place) const; // of a place in the document
    void SaveWndAsMap(std::unique_ptr<ZAM_WNDCELL>, int id);
    bool DeleteWndFromMap(const int& id);
    void SaveWndIDAsQueue(const int& id); // the last placed comes first; also the next in Tab order
    void DeleteWndIDFromQueue(const int& id);

    // --- adding: a free window of the kind comes back under its old id, else one is made under a reserved id ---
    ZAM_WNDCELL* TakeFree(ZAM_WndType, const CRect& place, int& id, int pluginType = -1);
    bool IsUsableWndExist(ZAM_WndType, int& id, int pluginType) const;
    static int ReserveWndID();
    static void ReturnWndID(int id); // nothing came of it
    ZAM_WNDCELL& Enter(CWnd*, ZAM_WndType, const CRect& place, int id);
    void Release(const int& id); // its record: free, nowhere
    static void Hide(CWnd*);     // to the empty rectangle
    static void LayOutAnew(CWnd*, const CRect&); // by way of the empty rectangle, which always changes its size

    // --- the pool ---
    int GetUsableWndCount(ZAM_WndType) const;
    void FreeRedundWnd(ZAM_WndType, int count);
    void ForgetWnd(const int& id);
    void CtrlDestroy();
    void TrimPool();
    void ForgetPage(); // what cells and windows of the page carried
    void GoHome() { ScrollToPosition(CPoint(0, 0)); }
    void GoEnd() { ScrollToPosition(CPoint(0, GetTotalSize().cy)); }

    // --- pop-up windows ---
    bool IsUsableTooltipExist(ZAM_WndType, int& id) const;
    void SaveTooltipAsMap(CWnd*, ZAM_WndType, int id);
    bool DeleteTooltipFromMap(const int& id);
    void ClearTooltipMap();
    void HideTooltip();
    bool IsTooltipUsing() const;
    bool IsToolTipHwnd(HWND) const;

    // --- titles and the navigation bar ---
    struct NavInfo // one a title
    {
        int label = kNoLabel; // its place on the bar
        int id, message;      // the label sends the message's number
        int x, y;             // in the document
        bool shown;
        CString text;
    };
    static constexpr int kNoLabel = -1, kNavigationText = 60;
    CColorTitle* Title_GetWnd(const int& id) const;
    bool Title_Flush(const int& id);
    bool Title_Resize(const int& id);
    void AddNavInfo(int id, const CRect& place, const std::string& text);
    void DeleteNavInfo(const int& id);
    static CString FormatStr(const std::string& text, int bytes); // cut between characters
    bool CreateNavigate();
    void Navigate_Refresh(bool resize);
    void Navigate_Resize();
    bool Navigate_Flush();
    void Navigate_Delete();
    void RenumberNavigate();

    // --- grids ---
    struct tagGridLink
    {
        int id, row, col; // id -1: gone; the links behind it keep their numbers, which cells hold
        std::string url;
    };
    CGridCtrl* Grid_GetWnd(const int& id) const; // pop-up grids too
    GridCustomScrollFrame* Grid_GetFrame(const int& id) const;
    bool IsGridWithFrame(const int& id) const { return Grid_GetFrame(id) != nullptr; }
    void Grid_Init(CGridCtrl*);
    bool Grid_Flush(const int& id);
    bool Grid_Frame_Resize(const int& id);
    void Grid_Frame_ScrollHome(const int& id);
    void Grid_DeleteFrame(const int& id);
    void Grid_DeleteLink(const int& id);
    void Grid_Forget(const int& id);
    VSL_GridColType Grid_GetColumnType(int id, int col) const;
    int GridLinkOf(const CGridCtrl&, int id, int row, int col) const;   // the one that the cell holds; -1: none
    int FindGridLink(const CGridCtrl&, int id, int row, int col) const; // the one to change
    bool Grid_GetItemUrl(int id, int row, int col, std::string& url) const;
    void OpenGridLink(CGridCtrl*, int row, int col);
    static void SetReadOnly(CGridCtrl&, const CCellRange&, bool readOnly);
    template <class T> T* GridCell(int id, int row, int col) const;
    template <class Call> bool WithGrid(int id, Call) const; // false for an id that is no grid

    // --- label bars and check-box lists ---
    CSwitchEx* Switch_GetWnd(const int& id) const;
    bool Switch_Flush(const int& id);
    bool Switch_Resize(const int& id);
    void DeleteSwitchMsg(const int& id);
    CZAMCheckBoxList* CheckBoxList_GetWnd(const int& id) const;

    // --- plug-in windows ---
    IPluginWnd* GetPlugin(const int& id) const;
    int GetPluginWndID(IPluginWnd*) const;
    bool Plugin_Flush(const int& id);
    static void DestroyPlugin(const ZAM_WNDCELL&);

    // --- links and dates of the interface: "20240229" and "093000" ---
    bool IsLegalUrl(const CString& text) const; // a link prefix stands somewhere in it
    int OpenUrl(const char* url) const;         // only what begins with one; 1: opened
    static void GetFormatStrByDateTime(const COleDateTime&, std::string& date, std::string& time);
    static bool GetDateTimeByFormatStr(COleDateTime&, const std::string& date, const std::string& time);
    static bool GetDateTime_DateTime(CDateTimeCtrl*, std::string& date, std::string& time);
    static bool SetDateTime_DateTime(CDateTimeCtrl*, const std::string& date, const std::string& time);
    static bool SetRange32_DateTime(CDateTimeCtrl*, const std::string& fromDate, const std::string& fromTime,
                                    const std::string& toDate, const std::string& toTime);
    static bool GetRange32_DateTime(CDateTimeCtrl*, std::string& fromDate, std::string& fromTime, std::string& toDate,
                                    std::string& toTime);

    // --- what the windows tell; every report goes through Tell ---
    template <class... Arguments, class... Values>
    bool Tell(void (CContainerListener::*event)(Arguments...), Values&&... values);
    template <class... Arguments, class... Values>
    LRESULT TellOf(int id, void (CContainerListener::*event)(int, Arguments...), Values&&... values);
    void LButtonClkNotify(CGridCtrl*, int row, int col) override;
    void LButtonDblClkNotify(CGridCtrl*, const CString& text, int row, int col) override;
    void ManualResizeColNotify(CGridCtrl*, int, int) override {}
    void SelectChangedNotify(CGridCtrl*, int row, int col) override;
    void CheckCellClicked(CGridCtrl*) override;
    void ComboCellSelChange(CGridCtrl*, int row, int col, const std::string& text) override;
    void CellEndEdit(CGridCtrl*, const std::string& editor, int row, int col, const std::string& text) override;
    void PluginMessage(IPluginWnd*, const std::string& first, const std::string& second) override;
    LRESULT OnNavChanged(WPARAM message, LPARAM);
    LRESULT OnSwitchChanged(WPARAM id, LPARAM label);
    LRESULT OnGoBack(WPARAM, LPARAM);
    LRESULT OnCheckBoxListClk(WPARAM item, LPARAM list);
    LRESULT OnSplitterPos(WPARAM position, LPARAM);

    // --- the page itself ---
    void OnDraw(CDC*) override;
    void OnInitialUpdate() override;
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnDraw covers it
    void OnLButtonDown(UINT keys, CPoint);
    UINT OnGetDlgCode();
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    BOOL OnMouseWheel(UINT keys, short delta, CPoint);
    void OnPointerMoved(const MSG&);
    void MoveTabFocus();
    bool ForwardWheel(const MSG&);
    DECLARE_MESSAGE_MAP()

private:
    struct Line
    {
        int style, width;
        COLORREF colour;
        CPoint from, to;
    };
    struct Region
    {
        CRect rect;
        COLORREF from, to;
        VSL_Gradient gradient;
    };
    struct Text
    {
        std::string text;
        CRect rect;
        LOGFONT font;
        COLORREF colour;
        int format; // kept for the host
    };
    void DrawLines(CDC*);
    void DrawRegions(CDC*);
    void DrawTexts(CDC*);
    void ShiftOverlaysBelow(int y, int by);

    static int s_nextWndID, s_nextFrameID;
    static bool s_fillingPool; // windows made now wait free

    CContainerListener* m_pListener = nullptr;
    std::map<int, std::unique_ptr<ZAM_WNDCELL>> m_mapWnd;
    std::vector<int> m_listWndID; // the last placed at the end
    std::map<int, ZAM_TOOLTIP> m_mapTooltip;
    int m_nWndPoolSize = 50, m_nInitPoolSize;
    int m_nBottomInterval = 0; // room below the lowest window

    COLORREF m_crBkColor = RGB(255, 255, 255);
    std::map<int, Line> m_mapLine;
    std::map<int, Region> m_mapBkRegion;
    std::map<int, Text> m_mapBkText;

    CSwitchEx* m_pNavigate = nullptr;
    CRect m_rcNavigate {0, 0, 0, 0}; // in the document
    std::vector<NavInfo> m_vecNavInfo;
    CContainerSplitter* m_pSplitter = nullptr;

    CImageList m_imgList; // of the grids' cells
    CFont m_font;
    std::map<int, GridCustomScrollFrame*> m_mapGridFrame;
    std::vector<tagGridLink> m_vecGridLink;
    std::vector<std::string> m_vecGridHideStr {std::string()}; // real ones begin at 1
    std::map<int, std::map<int, VSL_GridColType>> m_mapGridColType;
    std::map<int, bool> m_mapSwitchMsg; // whether a label bar's clicks are told

    std::vector<int> m_vecTabList;
    CWnd* m_pTabFocusWnd = nullptr; // what Tab reached last
    bool m_wheelPassedOn = false;   // the page has scrolled for the notch that its window is about to get
    bool m_passingWheelOn = false;
};

// False without a listener.
template <class... Arguments, class... Values>
bool CZAMContainer::Tell(void (CContainerListener::*event)(Arguments...), Values&&... values)
{
    if (!m_pListener)
        return false;
    const EventReport report;
    (m_pListener->*event)(std::forward<Values>(values)...);
    return true;
}

// -1 when nobody hears it or the window is not one of the container's.
template <class... Arguments, class... Values>
LRESULT CZAMContainer::TellOf(int id, void (CContainerListener::*event)(int, Arguments...), Values&&... values)
{
    return id != -1 && Tell(event, id, std::forward<Values>(values)...) ? 0 : -1;
}

extern "C" {
AFX_EXT_CLASS IZAMContainer* CreateZAMContainerInstance(CWnd* parent, const RECT* rect, int poolSize); // null: failed
AFX_EXT_CLASS void DeleteZAMContainerInstance(IZAMContainer*);
}
