// One axis of a chart: the values it shows, where they lie on the screen, and the band beside the plot that holds its
// line, ticks, texts and title. What its ticks are is up to the kind of axis.
#pragma once

#include "chart/ChartAxisLabel.h"
#include "chart/ChartGrid.h"
#include "chart/ChartScrollBar.h"

#include <optional>

class CChartSerie;

class AFX_EXT_CLASS CChartAxis : public ChartPart
{
public:
    enum EAxisAutoModes {
        AutoOff = 0,
        AutoFull = 1,  // the range of all points of its series
        AutoScreen = 2 // of those that the other axis shows
    };

    CChartAxis();
    virtual ~CChartAxis();
    CChartAxis(const CChartAxis&) = delete;
    CChartAxis& operator=(const CChartAxis&) = delete;

    // --- range; the setters draw the chart anew where something changed ---
    // A new axis waits for its range: give it one, or let it follow its series with SetAutomatic(true). An automatic
    // one that is given a range keeps it until its series change.
    void SetMinMax(double min, double max);                                      // refuses what is no number
    void GetMinMax(double& min, double& max) const { min = m_min, max = m_max; } // as zoomed
    void SetAutomatic(bool automatic) { SetAutomaticMode(automatic ? AutoFull : AutoOff); }
    bool IsAutomatic() const { return m_autoMode != AutoOff; }
    void SetAutomaticMode(EAxisAutoModes);
    EAxisAutoModes GetAutomaticMode() const { return m_autoMode; }
    // Around the series that show, with half a tick to spare. It goes on following their points until it is given
    // another range or mode, and is not automatic.
    void FitToSeries();
    bool IsFittedToSeries() const { return m_fitted.has_value(); }
    void SetInverted(bool);
    bool IsInverted() const { return m_inverted; }
    void SetPanZoomEnabled(bool enabled) { m_panZoomEnabled = enabled; }
    void SetZoomLimit(double smallestRange) { m_zoomLimit = smallestRange; }
    // Values stand in the middle of the cell between two ticks.
    virtual void SetDiscrete(bool discrete) { Set(m_discrete, discrete); }
    virtual double ScreenToValue(long pixel) const;
    long ValueToScreen(double) const;
    double GetTickIncrement(); // from the first tick to the next; lets a drawing that waits run first

    // --- place ---
    bool IsHorizontal() const { return m_horizontal; }
    int GetPosition() const { return m_horizontal == m_secondary ? 0 : 100; } // percent of the plot, from top or left
    BOOL IsPointInside(const CPoint& point) const
    {
        DrawDue();
        return m_rect.PtInRect(point);
    }

    // --- looks; each setter draws the chart anew ---
    void SetVisible(bool visible) { Set(m_visible, visible); }
    bool IsVisible() const { return m_visible; }
    void SetTextColor(COLORREF colour) { Set(m_textColour, colour); }
    COLORREF GetTextColor() const { return m_textColour; }
    void SetAxisColor(COLORREF colour) { Set(m_axisColour, colour); }
    void SetFont(int size, const std::string& face); // size in tenths of a point
    void SetMarginSize(bool automatic, int pixels);
    void SetAppendUnit(bool append, const std::string& unit);
    void EnableSlopeFont(bool enable) { Set(m_slanted, enable); }
    void SetSlopeDegree(short degrees); // kept within -90 and 90
    short GetSlopeDegree() const { return m_slope; }
    // Texts take one of three colours: for ticks above, at and below a value.
    void EnableArrestsTick(bool enable) { Set(m_arrests, enable); }
    void SetArrestsTickValue(double value) { Set(m_arrestsValue, value); }
    double GetArrestsTickValue() const { return m_arrestsValue; }
    void SetArrestsTickColor(COLORREF above, COLORREF equal, COLORREF below);

    // --- texts from the user data of a series' points, which are zero-terminated; neither draws ---
    void EnableCustomTick(bool custom) { Keep(m_customTicks, custom); }
    bool SetActiveSeries(CChartSerie*); // false, and none: for a series along the other horizontal axis
    CChartSerie* GetActiveSeries() const { return m_activeSeries; }
    void SetActiveSeriesNull(); // ends custom texts too

    // --- companions ---
    CChartAxisLabel* GetLabel() { return &m_label; }
    CChartGrid* GetGrid() { return &m_grid; }
    void EnableScrollBar(bool); // shows it at once; one that hides itself goes when the mouse moves elsewhere
    bool ScrollBarEnabled() const { return m_scrollBar && m_scrollBar->GetEnabled(); }
    void SetAutoHideScrollBar(bool);
    bool GetAutoHideScrollBar() const { return m_scrollBar && m_scrollBar->GetAutoHide(); }

    // --- for cursors and others that write beside the axis ---
    std::string WrapGetTickLabel(double value) const
    {
        DrawDue();
        return GetTickLabel(value);
    }
    CSize GetLargestTick() const; // widest and highest text, on the chart's own picture

protected:
    // --- what each kind of axis makes its own; called while the chart is drawn, which must not change meanwhile ---
    virtual double GetFirstTickValue() const = 0;
    virtual bool GetNextTickValue(double current, double& next) const = 0; // false: there is none
    virtual long GetTickPos(double value) const = 0;
    virtual long ValueToScreenDiscrete(double value) const = 0;
    virtual long ValueToScreenStandard(double value) const;
    virtual std::string GetTickLabel(double value) const = 0; // cursors ask for values between ticks, too
    virtual void RefreshTickIncrement() = 0;                  // chooses the distance of ticks for range and length
    virtual void RefreshFirstTick() = 0;
    virtual void GetScrollbarSteps(int& steps, int& current) const;
    virtual void SetAxisToScrollStep(int previous, int current, bool inverted);
    virtual void PanAxis(long fromPixel, long toPixel);
    virtual void SetZoomMinMax(double min, double max); // keeps the range that UndoZoom returns to; draws nothing
    virtual void Draw(CDC*);
    virtual bool FollowsEachPoint() const { return false; }               // any new point may change what it shows
    virtual bool KeepsOrderFrom(double /*lowest*/) const { return true; } // greater values lie further along it

    void GetSeriesMinMax(double& min, double& max) const; // of all points of its series; 0 to 0 without any
    void DrawDue() const;                                 // the chart, whose layout is asked for
    static int Near(double number);                       // whole, and small enough to be reckoned with
    static double RoundStep(double least);                // 1, 2 or 5 times a power of ten, and no less
    static int DecimalsOfStep(double);                    // that its multiples need
    static bool IsMultiple(double value, double step);
    // Of values between ticks: their texts are off by no more than a tenth of the way from one to the next.
    static int DecimalsBetween(double step) { return DecimalsOfStep(step / 5); }
    bool IsZoomed() const { return m_min != m_unzoomedMin || m_max != m_unzoomedMax; }
    // A range may end just below its last tick, as 1.03 times a price does. `unit` is what both are measured in.
    bool IsWithinEnd(double tick, double unit) const { return tick <= m_max + 1e-9 * unit; }
    long GetAxisLenght() const { return std::abs(m_end - m_start); }
    long PixelAt(double offset) const; // so many pixels along the axis
    double OffsetOf(long pixel) const;

    double m_min = 0, m_max = 0;
    bool m_automaticTicks = true, m_discrete = false;
    bool m_appendUnit = false;
    std::string m_unit;
    std::vector<CChartSerie*> m_series; // plotted against this axis, in the order they came
    int m_start = 0, m_end = 0;         // pixels: a plot's left and right, or bottom and top

private:
    friend class CChartCtrl;
    friend class CChartScrollBar;
    friend class CChartSerie;
    friend class CChartXYSerie;
    template <class T> friend class CChartSerieBase;

    // --- for the chart ---
    void SetParent(CChartCtrl*);
    void SetHorizontal(bool);
    void SetSecondary(bool secondary) { m_secondary = secondary; }
    bool IsSecondary() const { return m_secondary; }
    void RegisterSeries(CChartSerie*);
    void UnregisterSeries(CChartSerie*);
    bool TakesTextsFrom(const CChartSerie& serie) const { return m_customTicks && m_activeSeries == &serie; }
    bool RefreshAutoAxis(KeepZoom = KeepZoom::WhileUseful); // fits a range that follows its series to them
    bool RefreshScreenAutoAxis();                           // only in the mode that follows the other axis
    void ShowRange(double min, double max);
    void UndoZoom() { ShowRange(m_unzoomedMin, m_unzoomedMax); }
    void CreateScrollBar();
    void ReopenScrollBar(); // once the chart has its window, or another one
    void UpdateScrollBarPos();
    void RefreshScrollBar();

    // --- layout, twice in each drawing: to claim room beside the plot, then to draw in what all axes left ---
    void SetAxisSize(const CRect& layout, const CRect& plot);
    void Recalculate();
    int ClipMargin(CRect layout, CRect& plot, CDC*); // takes its margin off the plot

    // --- drawing ---
    template <class Visit> void EachTick(Visit) const;
    CSize GetLargestTick(CDC*) const;
    void DrawLine(CDC*) const;
    void DrawLabel(CDC*);
    void DrawTick(CDC*, double value, bool hasText);
    std::vector<bool> FindTexts(CDC*) const; // which ticks have one
    std::string TickText(double tick) const;
    void DrawMark(CDC*, int tick) const;
    void DrawTickText(CDC*, const std::string& text, int at) const;
    CPoint HorizontalTextAt(int at, const CSize&) const;
    bool HasRoomFor(const CPoint& text, const CSize&, int surfaceRight) const;
    std::string CustomText(double tick) const;
    COLORREF TickColour(double value) const;
    bool IsOnAxis(long pixel) const;
    void GetSeriesScreenMinMax(double& min, double& max) const;
    bool IsZoomUseful() const;
    bool FindRange(double& min, double& max); // that follows its series. False: it stays
    bool FindFit(double& min, double& max);   // false, too, while the series reach as far as before
    double TicksApart() const;
    int DecimalsShown() const // between ticks
    {
        const double apart = TicksApart();
        return apart > 0 ? DecimalsBetween(apart) : 0;
    }

    bool m_horizontal = true, m_secondary = false, m_inverted = false, m_visible = true;
    EAxisAutoModes m_autoMode = AutoOff;
    std::optional<std::pair<double, double>> m_fitted; // to series with these bounds
    double m_unzoomedMin = 0, m_unzoomedMax = 0;
    bool m_panZoomEnabled = true;
    double m_zoomLimit = 0.001;

    CRect m_rect; // the band beside the plot
    bool m_automaticMargin = true;
    int m_margin = 0;
    int m_textHeight = 0, m_textTop = 0; // of a horizontal axis, as last laid out
    bool m_reachesPlot = false;          // with its texts: the host's margin may be too small for them

    CChartFont m_font {"Microsoft Sans Serif", 80}, m_slantedFont = m_font; // the second turned by the slope
    COLORREF m_textColour = 0, m_axisColour = 0;
    bool m_slanted = false;
    short m_slope = -20;
    bool m_arrests = false;
    double m_arrestsValue = 0;
    COLORREF m_above = RGB(255, 0, 0), m_equal = RGB(255, 255, 255), m_below = RGB(0, 255, 0);

    CChartSerie* m_activeSeries = nullptr;
    bool m_customTicks = false;

    CChartAxisLabel m_label;
    CChartGrid m_grid;
    std::unique_ptr<CChartScrollBar> m_scrollBar;
};
