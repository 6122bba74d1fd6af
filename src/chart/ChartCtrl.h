// A chart: up to four axes, series drawn against them, a legend, a title, and cursors that follow the mouse.
//
// It is drawn into a picture when something changes; painting copies that picture. Whoever changes several things
// brackets them, so that the chart is drawn once:
//
//     chart.EnableRefresh(false);
//     line->SetName("收盘价");
//     line->SetWidth(2);
//     chart.EnableRefresh(true);
//
// Axes come first: a series is plotted against two of them. Each kind of axis and series has a header of its own:
// ChartStandardAxis.h, ChartLineSerie.h and so on.
#pragma once

#include "chart/ChartAxis.h"
#include "chart/ChartCursor.h"
#include "chart/ChartDoPaint.h"
#include "chart/ChartEvents.h"
#include "chart/ChartLabelRoom.h"
#include "chart/ChartLegend.h"
#include "chart/ChartTitle.h"
#include "drawing/Gradient.h"
#include "windows/StillThere.h"

class CChartStandardAxis;
class CChartPercentAxis;
class CChartLogarithmicAxis;
class CChartDateTimeAxis;
class CChartPointsSerie;
class CChartLineSerie;
class CChartFixedLineSerie;
class CChartSurfaceSerie;
class CChartBarSerie;
class CChartCandlestickSerie;
class CChartGanttSerie;
class CChartStrapSerie;
class COleDateTime;
class CPrintDialog;
struct CPrintInfo;

class AFX_EXT_CLASS CChartCtrl : public CWnd, public ChartDoPaintManage
{
    DECLARE_DYNCREATE(CChartCtrl)
public:
    enum EAxisPos { LeftAxis = 0, BottomAxis = 1, RightAxis = 2, TopAxis = 3 };

    CChartCtrl();
    ~CChartCtrl() override;
    static bool RegisterWindowClass();
    int Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);

    // --- axes; a new one takes the place, the series and the cursors of the one that was there ---
    CChartStandardAxis* CreateStandardAxis(EAxisPos);
    CChartPercentAxis* CreatePercentAxis(EAxisPos);
    CChartLogarithmicAxis* CreateLogarithmicAxis(EAxisPos);
    CChartDateTimeAxis* CreateDateTimeAxis(EAxisPos);
    void AttachCustomAxis(CChartAxis*, EAxisPos);                                       // owned from now on
    CChartAxis* GetAxis(EAxisPos position) const { return m_axes[position & 3].get(); } // null: none there
    CChartAxis* GetLeftAxis() const { return GetAxis(LeftAxis); }
    CChartAxis* GetBottomAxis() const { return GetAxis(BottomAxis); }
    CChartAxis* GetRightAxis() const { return GetAxis(RightAxis); }
    CChartAxis* GetTopAxis() const { return GetAxis(TopAxis); }
    void RemoveAllAxes();
    void UndoPanZoom();
    void KeepPanZoom(const std::function<void()>& change); // automatic axes would fit themselves to changed series

    // --- series: along the bottom or the top axis, up the left or the right one; null without both ---
    CChartPointsSerie* CreatePointsSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartLineSerie* CreateLineSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartFixedLineSerie* CreateFixedLineSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartSurfaceSerie* CreateSurfaceSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartBarSerie* CreateBarSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartCandlestickSerie* CreateCandlestickSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartGanttSerie* CreateGanttSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartStrapSerie* CreateStrapSerie(bool secondaryHorizontal = false, bool secondaryVertical = false);
    // Owned from now on, and in one of ten colours. False, and left to the caller, without both axes.
    bool AttachCustomSerie(CChartSerie*, bool secondaryHorizontal, bool secondaryVertical);
    CChartSerie* GetSerie(unsigned id) const; // null: none
    void RemoveSerie(unsigned id);
    void RemoveAllSeries();
    unsigned GetSeriesCount() const { return static_cast<unsigned>(m_series.size()); }
    // A walk over all series, in the order of their ids; there is one at a time.
    void GoToFirstSerie() { m_nextSerie = m_series.begin(); }
    CChartSerie* GetNextSerie(); // null: the end
    CChartSerie* GetFirstSerie() const { return m_series.empty() ? nullptr : m_series.begin()->second.get(); }
    CChartSerie* GetLastSerie(); // walks to the end

    // --- cursors ---
    CChartCrossHairCursor* CreateCrossHairCursor(bool secondaryHorizontal = false, bool secondaryVertical = false);
    CChartDragLineCursor* CreateDragLineCursor(EAxisPos); // both null without the axes
    void AttachCustomCursor(CChartCursor*);               // owned from now on
    void RemoveCursor(unsigned id);
    void RemoveAllCursor();

    // --- drawing ---
    void RefreshCtrl();                               // draws the chart anew, or as soon as refreshing is on again
    void EnableRefresh(bool);                         // each false needs a true of its own; on at first
    void ResetRefreshInfo() { m_refreshCounter = 1; } // on, whatever calls went before; what waits goes on waiting
    void ShowSettings();                              // those that do not draw: with a paint that comes soon
    void RefreshScreenAutoAxes();                     // fits the axes that follow what the others show; they draw
    CDC* GetDC();                                     // of the picture, to measure text with; empty before there is one

    // --- looks; each setter draws the chart anew ---
    void SetBackColor(COLORREF); // ends the gradient
    COLORREF GetBackColor() const { return m_backColour; }
    void SetBackGradient(COLORREF first, COLORREF second, EGradientType);
    void SetBorderColor(COLORREF);
    COLORREF GetBorderColor() const { return m_borderColour; }
    void EnableShowBorder(bool); // around the plot
    void SetEdgeType(UINT);      // of a window with a border: EDGE_RAISED ...
    UINT GetEdgeType() const { return m_edgeType; }
    CChartLegend* GetLegend() { return &m_legend; }
    CChartTitle* GetTitle() { return &m_title; }
    CRect GetPlottingRect() const { return GetPlottingRectDoPaint(); } // inside the axes, in the window's pixels

    // --- pictures of the chart; false: no file was written ---
    virtual bool SaveAsBmp(const std::string& file); // as the window shows it, without what people drew on it
    virtual bool SaveAsBmp(int width, int height, const std::string& file, const std::string& caption); // with it
    virtual void SaveClipBoard();

    // --- one page on the printer, without what people drew on the chart ---
    virtual void Print(const std::string& title, CPrintDialog* dialog = nullptr); // null: asks the person
    virtual void OnBeginPrinting(CDC*, CPrintInfo*);
    virtual void OnPrint(CDC*, CPrintInfo*);
    virtual void OnEndPrinting(CDC*, CPrintInfo*);

    // --- pan, zoom, and who hears of mouse and keys; listeners are not owned ---
    // Nothing else tells of a zoom or a pan: when a mouse event comes, GetMinMax of the axes answers the new range.
    void SetPanEnabled(bool enabled) { m_panEnabled = enabled; }
    bool GetPanEnabled() const { return m_panEnabled; }
    void SetZoomEnabled(bool);
    bool GetZoomEnabled() const { return m_zoomEnabled; }
    void SetZoomRectColor(COLORREF); // white at first
    COLORREF GetZoomRectColor() const { return m_zoomRectColour; }
    void ShowMouseCursor(bool); // over the plot
    void RegisterMouseListener(CChartMouseListener* listener) { m_mouseListener = listener; }
    void RegisterKeyListener(CChartKeyListener* listener) { m_keyListener = listener; }
    // Tells the listener what the point lies on, then the series until one has a listener there. Any of them may
    // destroy the chart: callers look whether its window lives.
    void SendMouseEvent(CChartMouseListener::MouseEvent, const CPoint&);

    // --- dates as axes take them: days since 1899-12-30 ---
    static double DateToValue(const COleDateTime&);
    static COleDateTime ValueToDate(double);

    // --- for what people draw over the chart ---
    const CRect& GetPlottingRectDoPaint() const override
    {
        DrawDue();
        return m_plot;
    }
    CWnd* GetWndDoPaint() override { return this; }
    bool IsableDoPaintZoom() const override { return m_zoomEnabled; }
    double GetLeftValFromPoint(long y) const override;
    double GetBottomValFromPoint(long x) const override;
    long GetYPointFromVal(double) const override;
    long GetXPointFromVal(double) const override;

    BOOL PreTranslateMessage(MSG*) override;

protected:
    // Both draw on any context: the picture, an exported one, a printer's page.
    virtual void DrawChart(CDC*, CRect); // lays the chart out in the rectangle
    virtual void DrawBackground(CDC*, CRect);

    void OnDestroy();
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return FALSE; } // OnPaint covers all
    void OnSize(UINT, int, int);
    void OnHScroll(UINT code, UINT position, CScrollBar*);
    void OnVScroll(UINT code, UINT position, CScrollBar*);
    void OnSetFocus(CWnd*);
    void OnKillFocus(CWnd*);
    UINT OnGetDlgCode();
    void OnMouseMove(UINT flags, CPoint);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnRButtonDblClk(UINT flags, CPoint);
    void OnCaptureChanged(CWnd*);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    DECLARE_MESSAGE_MAP()

    COLORREF m_borderColour = 0, m_backColour = GetSysColor(COLOR_BTNFACE);
    bool m_hasGradient = false;
    COLORREF m_gradientColours[2] = {m_backColour, m_backColour};
    EGradientType m_gradientType = GRADIENT_VERTICAL;
    UINT m_edgeType = EDGE_RAISED;
    bool m_panEnabled = true, m_zoomEnabled = true;

private:
    friend class ChartPart;
    friend class CChartAxis;
    friend class CChartCursor;
    friend class CChartSerie;
    friend class CChartBarSerie;
    friend class CChartLegend;
    template <class T> friend class CChartSerieBase;
    template <class T> friend class CChartBalloonLabel;

    // --- drawing ---
    CRect ClientRect() const;
    bool IsOutdated() const;
    bool OpenPicture(); // of the client area's size; false when that is empty
    void ClosePicture();
    void DrawAxes(CDC*, const CRect& layout);                  // finds the plot, and draws the axes around it
    CRect SeriesArea() const;                                  // none where the axes left no room
    void DrawPlot(CDC*, void (CChartSerie::*drawSerie)(CDC*)); // border, series, labels, legend
    void DrawOverlays(CDC*);                                   // what changes with every move of the mouse
    void DrawCursors(CDC*);
    void CursorsChanged(); // where they were and where they are is painted next
    std::vector<unsigned> CursorIds() const;
    CChartCrossHairCursor* CrossHairById(unsigned id) const; // null: none
    bool UpdateCursors(); // the host hears what they tell now, and writes their texts. False: the chart is gone
    void RepaintCursors();
    void FindCursorParts(const CRect& area, int splits);
    bool HasOverlays() const;

    // --- points that come one by one are added to the picture when it is painted ---
    // Nobody may notice that: whoever asks where something stands, or for the picture, has what is due drawn first.
    void DrawDue() const
    {
        if (m_isDue) [[unlikely]]
            const_cast<CChartCtrl*>(this)->RefreshCtrl();
    }
    template <class Change> void DrawWithNextPaint(Change change) // what it asks to be drawn
    {
        const bool isOn = m_picture.m_hDC && m_refreshCounter >= 1;
        --m_refreshCounter;
        change();
        if (isOn && std::exchange(m_refreshPending, false) && !std::exchange(m_isDue, true))
            Invalidate();
        EnableRefresh(true);
    }
    bool NamesTicks(const CChartSerie&) const;      // an axis shows the texts of its points
    bool FitsIntoPicture(const CChartSerie&) const; // its new points change nothing else
    void AwaitNewPoints(CChartSerie&);
    void AwaitChange(CChartSerie&, const CRect& strip); // of points that it shows already
    void DrawNewPoints();
    void DrawWaiting(); // these, and changes that did not draw
    bool IsCovered(const CChartSerie&, const CRect&) const;
    void RedrawPart(const CRect&);

    // --- on other surfaces ---
    bool DrawPicture(CDC&, CBitmap&, CSize); // leaves the bitmap selected
    struct
    {
        CFont font;
        CSize page, paper; // logical units, device pixels
    } m_print;

    // --- parts ---
    void CatchUp(); // draws now what waits until refreshing is on
    template <class Axis> Axis* AttachNewAxis(EAxisPos);
    template <class Serie> Serie* AttachNewSerie(bool secondaryHorizontal, bool secondaryVertical);
    CChartAxis* HorizontalAxis(bool secondary) const { return GetAxis(secondary ? TopAxis : BottomAxis); }
    CChartAxis* VerticalAxis(bool secondary) const { return GetAxis(secondary ? RightAxis : LeftAxis); }
    void ReplaceAxis(CChartAxis* before, CChartAxis* now);
    const CChartAxis* ValueAxis() const; // the left one, or the right when the left shows no range

    int m_refreshCounter = 1; // on from 1 up
    bool m_refreshPending = false, m_hasNewPoints = false;
    bool m_isDue = false;          // by points that changed more than their own place
    bool m_isOutdated = true;      // by changes that did not draw
    bool m_hasTextsInPlot = false; // an axis reaches into it
    int m_interSpace = 0;          // between the bars that it shows
    CRect m_stale {0, 0, 0, 0};    // what the picture shows of points that changed
    CDC m_picture;
    CBitmap m_bitmap;
    HGDIOBJ m_emptyBitmap = nullptr; // that the context came with
    CRect m_plot;
    ChartLabelRoom m_labelRoom;
    bool m_showBorder = false;

    std::unique_ptr<CChartAxis> m_axes[4];
    using Series = std::map<unsigned, std::unique_ptr<CChartSerie>>;
    Series m_series;
    Series::iterator m_nextSerie = m_series.end();
    std::vector<CChartBarSerie*> m_barSeries; // in the order they were made
    std::map<unsigned, std::unique_ptr<CChartCursor>> m_cursors;
    bool m_cursorsChanged = false, m_updatesCursors = false;
    std::vector<CRect> m_cursorParts; // that they covered when they were painted last
    CDC m_probe;                      // where they draw to show how far they reach
    CBitmap m_probeBitmap;
    CChartLegend m_legend {this};
    CChartTitle m_title {this};

    // --- mouse and keys ---
    // The right button pans: it holds the chart at the anchor. The left one zooms: it holds a corner of the rectangle.
    enum class Mouse { Free, Pans, Zooms, LetsGo };
    bool EndDrag(Mouse);
    bool LeaveCapture(UINT flags); // at the release of a button. False: the chart is gone
    void HideCrossHairs();
    void RetellCrossHairs();
    void TellCursors(void (CChartCursor::*)(CPoint), CPoint);
    void Pan(CPoint to);
    void Zoom();
    void HoverScrollBars(CPoint);
    bool ScrollByKey(UINT key); // false: there is no way to go
    void TellKey(UINT key);

    Mouse m_mouse = Mouse::Free;
    CPoint m_panAnchor;
    CRect m_zoomRect; // from where it began to where the mouse is
    COLORREF m_zoomRectColour = 0xFFFFFF;
    bool m_mouseCursorVisible = true;
    CChartMouseListener* m_mouseListener = nullptr;
    CChartKeyListener* m_keyListener = nullptr;
};

// Several changes, one drawing: refreshing is off until the end of the block.
class ChartBatch
{
public:
    explicit ChartBatch(CChartCtrl& chart) : m_chart(chart) { m_chart.EnableRefresh(false); }
    ~ChartBatch() { m_chart.EnableRefresh(true); }
    ChartBatch(const ChartBatch&) = delete;
    ChartBatch& operator=(const ChartBatch&) = delete;

private:
    CChartCtrl& m_chart;
};
