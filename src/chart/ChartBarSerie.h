// Bars from a base line to the points' values. The bar series of one group share the space around each x; stacked ones
// pile their values up in one place there.
#pragma once

#include "chart/ChartBarFace.h"
#include "chart/ChartXYSerie.h"

class AFX_EXT_CLASS CChartBarSerie : public CChartXYSerie
{
public:
    explicit CChartBarSerie(CChartCtrl* parent);
    ~CChartBarSerie() override;

    // --- layout; the setters draw the chart anew unless noted ---
    void SetHorizontal(bool); // sorts the points by y
    bool GetHorizontal() const { return m_horizontal; }
    void SetBarWidth(int pixels) { Set(m_barWidth, pixels); }
    int GetBarWidth() const { return m_barWidth; }
    void SetGroupId(unsigned);
    unsigned GetGroupId() const { return m_group; }
    void SetStacked(bool);
    bool IsStacked() const { return m_stacked; }
    // Automatic: the edge of the plot. Does not draw, and automatic axes go by the bars' ends alone.
    void SetBaseLine(bool automatic, double value);
    static void SetInterSpace(int pixels) { m_interSpace = pixels; } // between bars, in all charts; does not draw
    static int GetInterSpace() { return m_interSpace; }

    // --- looks; the setters draw the chart anew unless noted ---
    void SetBorderWidth(int pixels) { Set(m_face.borderWidth, pixels); }
    int GetBorderWidth() const { return m_face.borderWidth; }
    void SetBorderColor(COLORREF colour) { Set(m_face.borderColour, colour); }
    COLORREF GetBorderColor() const { return m_face.borderColour; }
    void ShowGradient(bool show) { Set(m_face.hasGradient, show); } // on at first
    void SetGradient(COLORREF second, EGradientType);
    void SetNegativeColor(COLORREF first, COLORREF second); // for good: bars of negative y take these
    void SetBaseLineBarColor(COLORREF, COLORREF);           // kept; nothing looks different

    // Boxes, drawn smoothly. Neither draws the chart. The colours count also when `custom` is false.
    void SetShow3DBar(bool show, unsigned char alpha);
    void Set3DBarColor(bool custom, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
                       COLORREF, COLORREF, COLORREF, COLORREF);

    // Automatic axes show whole bars, and all of a stack.
    bool GetSerieXMinMax(double& min, double& max) const override { return GetMinMax(true, min, max); }
    bool GetSerieYMinMax(double& min, double& max) const override { return GetMinMax(false, min, max); }

    CPoint GetPointScreenCoord(unsigned index) const override; // the middle of its end, or of a stacked bar
    double GetValue(unsigned index) const override { return m_horizontal ? GetXValue(index) : GetYPointValue(index); }
    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;
    // Unless something stands on them or shines through.
    bool DrawsNewPointsAlone() const override { return !m_stacked && !m_3D; }

    // Gives each bar series of a chart its place beside the others of its group.
    static void Arrange(const std::vector<CChartBarSerie*>&);

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    bool IsNarrow(PointsOrdering by) const override { return by == (m_horizontal ? YOrdering : XOrdering); }
    int Reach() const override;
    double FilledFrom() const override { return m_automaticBaseLine ? EdgeOfPlot() : m_baseLine; }
    bool MattersWhileHidden() const override { return m_stacked || CChartXYSerie::MattersWhileHidden(); }
    ChartBounds BoundsOf(unsigned index, bool alongX) const override;

private:
    void Regroup();
    bool GetMinMax(bool alongX, double& min, double& max) const;
    const CChartAxis* PlaceAxis() const { return m_horizontal ? m_verticalAxis : m_horizontalAxis; }
    double HalfPlace() const;
    bool IsOnOthers() const { return m_stacked && m_below; }
    double HeightBelow(unsigned index) const;
    CRect GetBarRectangle(unsigned index) const;
    void DrawBar(CDC*, const CRect& bar, unsigned index) const;
    void DrawBoxes(CDC*, const std::vector<CRect>& bars) const;

    static int m_interSpace;

    bool m_horizontal = false, m_stacked = false;
    bool m_automaticBaseLine = true;
    double m_baseLine = 0;
    unsigned m_group = 0;
    int m_barWidth = 20;
    ChartBarFace m_face;
    bool m_negativeColours = false;
    COLORREF m_negative[2] = {RGB(0, 255, 0), RGB(0, 255, 0)};
    COLORREF m_baseLineBar[2] = {};

    bool m_3D = false, m_custom3DColours = false;
    BYTE m_3DAlpha = 128;
    COLORREF m_3DColours[12] = {RGB(0, 138, 255),   RGB(41, 192, 255),  RGB(0, 138, 255),   RGB(85, 197, 255),
                                RGB(48, 155, 242),  RGB(26, 163, 236),  RGB(109, 176, 226), RGB(5, 102, 206),
                                RGB(141, 206, 255), RGB(141, 206, 255), RGB(85, 197, 255),  RGB(85, 197, 255)};

    // As of the last Arrange.
    int m_offset = -10;                      // of its bars, from the value to their left or upper edge
    const CChartBarSerie* m_below = nullptr; // the next one down in its stack
};
