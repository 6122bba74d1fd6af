// What all series of a chart share: their name and looks, the two axes they are plotted against, and what the chart
// asks of them.
#pragma once

#include "chart/ChartEvents.h"
#include "chart/ChartPart.h"
#include "chart/ChartPoints.h"

class AFX_EXT_CLASS CChartSerie : public ChartPart
{
public:
    explicit CChartSerie(CChartCtrl* parent) : ChartPart(parent) {}
    CChartSerie(const CChartSerie&) = delete;
    CChartSerie& operator=(const CChartSerie&) = delete;

    // --- points; an index beyond them gets 0 or null ---
    virtual void* GetUserData(unsigned) const { return nullptr; }
    virtual double GetXValue(unsigned) const { return 0; }
    virtual unsigned GetPointsCount() const = 0;
    virtual CPoint GetPointScreenCoord(unsigned) const = 0;
    virtual std::string GetValueText(unsigned) const { return {}; } // for a label

    // --- bounds, for automatic axes; false, and nothing written, when there is nothing to measure ---
    virtual bool GetSerieYMinMax(double& min, double& max) const = 0;
    virtual bool GetSerieXMinMax(double& min, double& max) const = 0;
    // Of the points that the other axis shows: x for a series ordered by y, y for one ordered by x.
    virtual bool GetSerieXScreenMinMax(double& min, double& max) const = 0;
    virtual bool GetSerieYScreenMinMax(double& min, double& max) const = 0;
    virtual bool IsInView() const { return m_visible; } // false also where that axis shows values beyond all points
    // Whether any of it lies within these values of one axis, as far as the other one shows it.
    virtual bool IsWithin(bool /*alongX*/, double /*low*/, double /*high*/) const { return m_visible; }

    virtual ~CChartSerie();

    // Whether the series is there; `index` is the point, or kNoPoint between points.
    virtual bool IsPointOnSerie(const CPoint&, unsigned& index) const = 0;
    virtual bool GetVisiblePoints(unsigned& first, unsigned& last) const = 0; // roughly; drawing looks one further

    // --- drawing, for the chart ---
    virtual void DrawLegend(CDC*, const CRect&) const = 0; // the sample beside its name
    virtual void Draw(CDC*) = 0;                           // the points that came since the last drawing
    virtual void DrawAll(CDC*) = 0;
    virtual void DrawLabels(CDC*) = 0;
    virtual bool OnMouseEvent(CChartMouseListener::MouseEvent, const CPoint&) = 0; // true: told a listener
    virtual void DrawPart(CDC*) = 0;                                               // all that its clip lets through
    virtual bool DrawsNewPointsAlone() const = 0; // false: new points change more than their own place
    virtual bool HasLabels() const = 0;
    virtual unsigned CountLabels(const CRect& plot) const = 0; // of points in view
    virtual double SmallestPositive(bool alongX) const = 0;    // value of its points; 0: there is none
    virtual unsigned PointAtX(double x) const = 0;             // the first one there, or within a millionth of it

    // --- looks; each setter draws the chart anew ---
    std::string GetName() const { return m_name; }
    void SetName(const std::string& name) { Set(m_name, name); } // without one it has no place in the legend
    bool IsVisible() const { return m_visible; }
    void SetVisible(bool visible) { Set(m_visible, visible); }
    COLORREF GetColor() const { return m_colour; }
    void SetColor(COLORREF colour) { Set(m_colour, colour); }
    COLORREF GetShadowColor() const { return m_shadowColour; }
    void SetShadowColor(COLORREF colour) { Set(m_shadowColour, colour); }
    void EnableShadow(bool enable) { Set(m_shadow, enable); }
    void SetShadowDepth(int pixels) { Set(m_shadowDepth, pixels); }

    unsigned GetSerieId() const { return m_id; } // unique in the process
    void EnableMouseNotifications(bool clicks, bool moves) { m_notifyClicks = clicks, m_notifyMoves = moves; }

    // --- through its axes ---
    bool GetSencondVerticalAxis() const;
    bool GetSencondHorizontalAxis() const;
    double XScreenToValue(long pixel) const;
    double YScreenToValue(long pixel) const;
    void ValueToScreen(double x, double y, CPoint& point) const;

protected:
    void RefreshAutoAxes(bool refresh, KeepZoom = KeepZoom::WhileUseful); // fits both, and draws at most once
    bool NotifyMouseClickEnabled() const { return m_notifyClicks; }
    bool NotifyMouseMoveEnabled() const { return m_notifyMoves; }
    bool CanDraw(const CDC*) const; // visible, with both axes and room to draw in

    CChartAxis *m_verticalAxis = nullptr, *m_horizontalAxis = nullptr; // null: gone
    bool m_visible = true, m_shadow = false;
    COLORREF m_colour = 0, m_shadowColour = 0x969696;
    int m_shadowDepth = 2;
    CRect m_plottingRect; // where it draws: the chart's plot, one pixel wider and higher

private:
    friend class CChartCtrl;
    friend class CChartAxis;
    void SetPlottingRect(const CRect& rect) { m_plottingRect = rect; }

    static unsigned m_uNextFreeId;
    const unsigned m_id = m_uNextFreeId++;
    std::string m_name;
    bool m_notifyClicks = true, m_notifyMoves = false;
    bool m_hasNewPoints = false; // that the picture lacks
};
