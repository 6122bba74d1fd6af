// Named values as horizontal bars, one row each, under a ruler:
//
//     chart.Create(WS_CHILD | WS_VISIBLE, rect, parent, id);
//     chart.AddChartItem("银行", 3.2, RGB(200, 60, 60), RGB(255, 220, 220), TRUE);
//
// Changes of the items are laid out and shown at once unless SetRedraw(FALSE) was called; a setter shows its change
// unless said otherwise.
#pragma once

#include "diagrams/ValueScale.h"
#include "drawing/Gradient.h"
#include "windows/WindowHelpers.h"

struct CVertChartItemInfo
{
    CString name;
    double value;
    COLORREF colour, gradientColour; // along the bar's edges, and in its middle
    BOOL showValue;                  // beside the bar
    int nameWidth = -1;              // in the chart's font, once it was laid out
};

class AFX_EXT_CLASS CVertChartWnd : public CWnd
{
    DECLARE_DYNAMIC(CVertChartWnd)
public:
    CVertChartWnd();
    BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id);
    void RestoreInitialState(); // no items, every setting as in a new chart; shows nothing of it

    // --- items; a sorted order stays when it was shown once, and their numbers follow it ---
    // Its number; -1 for a value that no ruler holds.
    int AddChartItem(CString name, double value, COLORREF colour, COLORREF gradientColour, BOOL showValue);
    BOOL RemoveChartItem(int item);
    BOOL RemoveAllItem();
    int GetChartItemCount() const { return int(m_items.size()); }
    void SetAscOrDescFlag(int order) { Change(m_set.order, order); } // -1 as they are, 0 ascending, 1 descending
    void SetChartNum(int most) { m_set.mostRows = most; }            // 0: all; not shown at once

    // --- the ruler ---
    void SetAutoStep(BOOL); // by the values
    // Not shown at once. A range or a number of steps that makes no sense changes nothing, but ends automatic steps.
    void SetChartFromToValue(double from, double to, int steps);

    // --- sizes; -1 is automatic; they wait for the next layout ---
    void SetChartBarWidth(int rowHeight) { m_set.rowHeight = rowHeight; }
    void SetChartBarIntervalSize(int gap) { m_set.gap = gap; }
    void SetAxisFrameWidth(int width) { Change(m_set.frameWidth, width); }

    // --- texts ---
    BOOL SetUserTitle(CString);
    void SetNameUseNum(int useNumbers); // rows are numbered, not named
    void SetTitleTextColor(COLORREF colour) { Change(m_set.titleColour, colour); }
    void SetUserTextColor(COLORREF colour) { Change(m_set.nameColour, colour); }
    void SetRulerTextColor(COLORREF colour) { Change(m_set.rulerColour, colour); }
    void SetShowTextValueColor(COLORREF colour) { Change(m_set.valueColour, colour); }

    // --- looks ---
    void SetBkColor(COLORREF);
    void SetFixedBkColor(COLORREF);                               // behind names and ruler, with raised names
    void SetNoBackColor() { Change(m_set.hasBackColour, false); } // white
    void SetUserNameBackState(int raised) { Change(m_set.hasRaisedNames, raised); }
    void SetAxisFrameColor(COLORREF colour) { Change(m_set.frameColour, colour); }
    void SetGridLineType(int type) { Change(m_set.gridLines, type); } // 0 ticks alone, 1 over the bars, 2 behind them
    void SetGridLineColor(COLORREF colour) { m_set.gridColour = colour; } // not shown at once
    void SetGradientType(int type);                                       // EGradientType; others change nothing
    void SetEdgeState(int etched) { Change(m_set.hasEdge, etched); }

    void SetRedraw(int redraw); // shows what has changed meanwhile
    void SetDoubleBuffering(int buffered) { m_set.isBuffered = buffered; }
    void RefreshWindow() { Invalidate(); }

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    DECLARE_MESSAGE_MAP()

private:
    struct Settings
    {
        COLORREF backColour = RGB(255, 255, 255), fixedBackColour = RGB(255, 217, 0), gridColour = 0, titleColour = 0,
                 nameColour = 0, rulerColour = 0, valueColour = 0, frameColour = 0;
        int frameWidth = 1, gridLines = 2, order = -1, mostRows = 0, rowHeight = -1, gap = -1;
        EGradientType gradient = GRADIENT_MIRROR_VERTICAL;
        int usesNumbers = 0, hasRaisedNames = 0, hasEdge = 0, redraws = 1, isBuffered = 1;
        bool hasBackColour = true, hasAutoStep = true;
        CString title;
    };
    struct Layout
    {
        int rowHeight = 24;
        int gap = 12; // above each bar, within its row
        int nameWidth = 60;
        float pixels = 1;        // a unit of value
        bool isHeldBack = false; // items have changed since
    };
    static constexpr int kHeader = 24, kFooter = 20; // above and below the rows
    static constexpr int kNameLeft = 4;

    template <class Value> void Change(Value& setting, Value value)
    {
        setting = value;
        Repaint(*this);
    }
    void ItemsChanged();
    void LayOut();
    void Sort();
    int WidestName(CDC&);

    int Left() const { return m_layout.nameWidth + 4; } // of the first tick
    int TickX(int tick) const;
    int ZeroX() const { return TickX(m_scale.stepsBelow); }
    CRect NameRect(int row) const; // -1: the title's
    CRect BarRect(int row) const;

    void Draw(CDC*, const CRect& client);
    void DrawBack(CDC*, const CRect& client) const;
    void DrawName(CDC*, int row) const;
    void DrawTickValues(CDC*) const;
    void DrawRuler(CDC*, const CRect& client) const;
    void DrawGridLines(CDC*, const CRect& client) const;
    void DrawBar(CDC*, int row, const CRect& client) const;

    std::vector<CVertChartItemInfo> m_items;
    Settings m_set;
    Layout m_layout;
    ValueScale m_scale;
    CFont m_font;
};
