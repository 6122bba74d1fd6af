// The report page: titled windows one below the other, which scroll together. Report lists are as large as their rows
// and columns; all of them go into one workbook.
//
//     ScrollContainer page;
//     page.Create(parent, rect, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, id);
//     page.SetTitleStr("贵州茅台：年报");
//     int at;
//     auto* figures = dynamic_cast<VList*>(page.AddWnd("主要指标", EWndType::List, at));
//     ... fill the list ...
//     page.AdjustAllWnd(); // nothing has its place before
//
// Windows count from 0 at the top, without gaps: each one's id changes when others come or go above it.
#pragma once

#include "controls/ColorStatic.h"
#include "scrolling/ScrollWnd.h"

class VList;

enum class EWndType {
    List,      // VList
    BarChart,  // CChartBarCtrl
    WebPage,   // CWebBrowser2
    Text,      // CColorEdit, read-only
    Histogram, // ZAMHistogramList
    Outside,   // the host's own, see AddNormalWnd
    None
};

struct CWndCell
{
    CWnd* window = nullptr;
    CColorStatic* title = nullptr; // the strip above it
    int titleHeight = 30;
    int height = -1; // negative: as the window needs, or as the page has room; 2000 at most
    int width = -1;  // the same for less than 0 and more than 2000
    EWndType kind = EWndType::None;
    HWND outside = nullptr; // the host's own window: it may go without a word
    CRect titleRect;        // at the last layout: in the client area
    CRect windowRect;       // and in the document
};

class AFX_EXT_CLASS ScrollContainer : public CScrollWnd
{
public:
    explicit ScrollContainer(int titleHeight = 30);
    ~ScrollContainer() override;

    // --- the page's own title ---
    void SetTitleStr(LPCTSTR);
    void SetTitleFont(CFont* font, BOOL redraw) { m_title.SetFont(font, redraw); } // fonts stay the caller's
    void SetTitleFgClr(COLORREF colour) { m_title.SetTextColor(colour); }
    void SetTitleBkClr(COLORREF colour) { m_title.SetBkColor(colour); }
    void SetTitleHigth(int height, BOOL adjust); // adjust, here and below: lays out the page at once
    CColorStatic* GetTitleWnd() { return &m_title; }

    // --- windows. The page ends those that it made. Null: there is no memory ---
    // insertAt: the id that it takes from another; any other number: below all.
    CWnd* AddWnd(LPCTSTR title, EWndType, int& id, int titleHeight = 30, int height = -1, int width = -1,
                 int insertAt = -1);
    CWnd* AddNormalWnd(CWnd*, LPCTSTR title, int& id, int titleHeight = 30, int height = -1, int width = -1,
                       int insertAt = -1); // stays the caller's
    BOOL DeleteWnd(int id, int reserved = 0);
    CWndCell* GetWndCell(int id);
    int GetIDByWnd(CWnd*) const; // -1: none
    int GetWndCount() const { return static_cast<int>(m_cells.size()); }

    void SetWndTitleStr(int id, LPCTSTR);
    void SetWndTitleFont(int id, CFont*, BOOL redraw);
    void SetWndTitleFgClr(int id, COLORREF);
    void SetWndTitleBkClr(int id, COLORREF);
    void SetWndTitleHigth(int id, int height, BOOL adjust);
    void SetWndHigth(int id, int height, BOOL adjust);
    void SetWndWidth(int id, int width, BOOL adjust);

    // --- the page as a whole ---
    void AdjustAllWnd();
    void ReverseAllList(); // heads on the left, or on top again
    // Asks for a file and writes a sheet for each list, named by its title; then the user sees the file.
    // FALSE: `error` tells why it was not saved.
    BOOL SaveAsExcel(CString& error);

protected:
    VList* GetList(CPoint screen); // that stands there; null: none
    int InsertMap(const CWndCell&, int at);
    BOOL DeleteMap(int id, CWndCell& out);

    void OnInitialUpdate() override;
    void OnDraw(CDC*) override {}

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnMouseMove(UINT, CPoint);
    void OnLButtonDown(UINT, CPoint) { SetFocus(); }
    UINT OnGetDlgCode() { return DLGC_WANTARROWS; }
    void OnKeyDown(UINT key, UINT, UINT);
    BOOL OnMouseWheel(UINT keys, short delta, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    std::unique_ptr<CWnd> MakeWindow(EWndType);
    std::unique_ptr<CColorStatic> MakeTitle(LPCTSTR);
    CPoint Origin() const; // of the document, in the client area
    CSize SizeOf(const CWndCell&, int bandWidth, int clientHeight) const;
    HWND HandleOf(const CWndCell&) const; // null: it has gone
    template <class Call> void WithTitle(int id, Call call)
    {
        if (const CWndCell* cell = GetWndCell(id); cell && cell->title)
            call(*cell->title);
    }
    void Set(int id, int CWndCell::*field, int value, BOOL adjust);
    static void End(const CWndCell&);
    void EndAll();

    static UINT s_nextControl;

    CColorStatic m_title;
    int m_titleHeight;
    std::map<int, CWndCell> m_cells;
};
