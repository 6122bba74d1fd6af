// Series of plain x, y points: lines, markers, surfaces and bars derive from it.
#pragma once

#include "chart/ChartMarker.h"
#include "chart/ChartSerieBase.h"

class AFX_EXT_CLASS CChartXYSerie : public CChartSerieBase<SChartXYPoint>
{
public:
    using CChartSerieBase::CChartSerieBase;

    void AddPoint(double x, double y, void* userData = nullptr);
    void AddPoints(const double* x, const double* y, unsigned count);
    void SetPoints(const double* x, const double* y, unsigned count); // in place of all there are

    // An index beyond the points gets 0 and changes nothing.
    double GetXPointValue(unsigned index) const { return GetXValue(index); }
    double GetYPointValue(unsigned index) const;
    void SetXPointValue(unsigned index, double);
    void SetYPointValue(unsigned index, double);
    void SetUserData(unsigned index, void*); // does not draw
    void* GetUserData(unsigned index) const override;
    double GetXValue(unsigned index) const override;
    virtual double GetValue(unsigned index) const { return GetYPointValue(index); } // that a label tells
    std::string GetValueText(unsigned index) const override;

protected:
    // A curve on the screen. It is cut into pieces where a point cannot be drawn.
    using Paths = std::vector<std::vector<POINT>>;
    // From the first point up to the end. Solid lines may leave out what covers no pixel of its own.
    Paths StraightPaths(unsigned first, unsigned end, bool isSolid) const;
    Paths SmoothPaths() const; // for PolyBezier, through all points

    // Marks the points from the first up to the end, each with its shadow.
    void DrawMarkers(CDC*, const ChartMarker&, unsigned first, unsigned end, COLORREF fill, COLORREF border) const;

    // Where sorted points hang on the axis they are sorted along, in values of the other one: before or beyond them
    // all.
    double EdgeOfPlot() const;

    // Which end of the stretch from this point to the next the mouse is at; kNoPoint for neither.
    unsigned EndNear(unsigned index, const CPoint& mouse) const;

private:
    unsigned ColumnEnd(unsigned index, unsigned end, unsigned before) const;
    unsigned AddColumn(std::vector<POINT>& path, unsigned first, unsigned end) const;
};
