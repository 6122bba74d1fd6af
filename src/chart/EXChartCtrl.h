// A chart with tools: a strip of buttons over it and a list of its series beside it. The person pans, zooms, marks
// values (but not of surfaces), hides series, draws on the chart, and looks at all series as lines, bars, points or
// surfaces.
//
// The host makes its series on the inner chart and registers them here, in the order of their ids. Another style never
// changes them: substitutes take their place until they come back.
#pragma once

#include "chart/ChartCtrl.h"
#include "chart/ChartShift.h"
#include "controls/CheckBoxList.h"
#include "windows/WindowHelpers.h"

class CChartXYSerie;

class CEXChartCtrl : public CWnd
{
    DECLARE_DYNAMIC(CEXChartCtrl)
public:
    enum SerieKind { Points = 0, Line = 1, FixedLine = 2, Bar = 3, Surface = 4 };
    // What the host wants of legend and grids; false: the grid button leaves that one alone. It shows and hides
    // nothing: GetLegend()->SetVisible of the inner chart does.
    struct ShowState
    {
        bool legend = false, leftGrid = true, rightGrid = true, topGrid = true, bottomGrid = true;
        bool& Grid(CChartCtrl::EAxisPos position)
        {
            bool* const grids[] = {&leftGrid, &bottomGrid, &rightGrid, &topGrid};
            return *grids[position];
        }
    };

    CEXChartCtrl();
    ~CEXChartCtrl() override { EndWindow(*this); } // while its parts are there: one may have the focus
    BOOL Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);
    CChartCtrl* GetChartCtrl() const { return m_chart.get(); } // null without a window
    ShowState* GetShowState() { return &m_state; }

    // --- the tools; the second shows with the next WM_SIZE, which the host may send ---
    void SetShiftIconEnable(int button, bool enable);
    void SetShowChartShift(bool show); // with tools, the chart pans and zooms by button 0 only
    void SetShiftBackColor(COLORREF);

    // --- registered series ---
    void AddSerieCheckItem(int serieId, int kind);
    void SetSeriesName(int serieId, CString name);
    void SetCheckBoxSelect(int serieId, bool check);
    // After all are registered: hides unchecked ones, shows the others. From then on the visible ones wear the first
    // colours in the list's order, so that one that is hidden hands its colour on.
    void LastUpDateCheckBoxSeries();
    bool RemoveSerie(int serieId); // before it leaves the chart
    bool RemoveAllSeries();
    // While another style is shown, a substitute stands for a series, and follows its points.
    bool ChangePoints(int serieId, const std::function<void(CChartXYSerie&)>& change); // false: no such series
    void ShowSerie(int serieId);
    void SetSerieColor(int serieId, COLORREF);

    void Flush(); // empty and nowhere, for the next user; looks of legend, title and background stay

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int width, int height);
    void OnSetFocus(CWnd*);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // the windows inside cover it
    LRESULT OnShiftCommand(WPARAM button, LPARAM);
    LRESULT OnCheckListChanged(WPARAM item, LPARAM list);
    LRESULT OnDoPaintDone(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    enum Style { Own = 1, Lines = 2, Bars = 3, Markers = 4, Surfaces = 5 }; // the numbers of their buttons
    static constexpr unsigned kNone = ~0u;
    struct Entry // an item of the list, in its order
    {
        unsigned id;
        int kind;
        unsigned substitute = kNone;
        COLORREF own = CLR_NONE, worn = CLR_NONE; // the host's for the series, and the one that it was given last
    };

    void LayOut(CSize, bool withTools, bool withList);
    void ShowList(bool show);
    bool HasList() const
    {
        return m_tools.IsEnabled(CChartShift::SeriesList) && m_tools.IsPressed(CChartShift::SeriesList);
    }

    void RepaintTools();
    void EnablePanZoom(bool on);

    void SetStyle(Style);
    void ShowAs(Style);
    void ResetTypeButtons();
    CChartXYSerie* Registered(const Entry&) const; // null: the host removed it
    CChartXYSerie* Shown(const Entry&) const;      // its substitute while it has one
    int EntryOf(int serieId) const;                // -1: none
    void MakeSubstitute(Entry&);
    static void CopyPoints(const CChartXYSerie& from, CChartXYSerie& to);
    void RemoveSubstitutes();
    void HideLabels();
    void ShowLabels(bool extremesOnly, bool show);
    void RenewLabels(); // for other points or series
    std::vector<COLORREF> Palette();
    void ApplyPalette();
    bool HasFittedBars() const { return m_style == Bars || m_tools.IsEnabled(CChartShift::SeriesList); }
    int CalcBarWidth() const;
    void FitBars(); // to the window and the number of points
    void FitAxes(bool allVertical);
    void FlipGrids();

    ShowState m_state;
    CChartShift m_tools;
    std::unique_ptr<CChartCtrl> m_chart;
    std::unique_ptr<CZAMCheckBoxList> m_list;
    std::vector<Entry> m_entries;
    Style m_style = Own;
    int m_barWidth = -1;                           // of the bars that go by the room there is
    bool m_toolsShown = false, m_labelled = false; // the person wants to see values
    bool m_sharesColours = false;                  // the visible series wear the first ones in the list's order
};
