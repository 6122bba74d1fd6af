// A series of one kind of points: it keeps them, finds those in view, marks them with labels and tells a listener of
// the mouse over them. There is one for each record of ChartPoints.h.
#pragma once

#include "chart/ChartLabel.h"
#include "chart/ChartPointStore.h"
#include "chart/ChartSerie.h"

template <class T> class CChartSeriesMouseListener
{
public:
    virtual ~CChartSeriesMouseListener() = default;
    virtual void OnMouseEventSeries(CChartCtrl*, CChartMouseListener::MouseEvent, CPoint, CChartSerieBase<T>*,
                                    unsigned /*point*/)
    {
    }
};
class AFX_EXT_CLASS CChartXYSeriesMouseListener : public CChartSeriesMouseListener<SChartXYPoint>
{
};
class AFX_EXT_CLASS CChartStrapSeriesMouseListener : public CChartSeriesMouseListener<SChartStrapPoint>
{
};

template <class T> class CChartSerieBase : public CChartSerie
{
public:
    using CChartSerie::CChartSerie;

    unsigned GetPointsCount() const override { return m_points.Count(); }
    CPoint GetPointScreenCoord(unsigned index) const override;
    bool GetSerieYMinMax(double& min, double& max) const override;
    bool GetSerieXMinMax(double& min, double& max) const override;
    bool GetSerieXScreenMinMax(double& min, double& max) const override;
    bool GetSerieYScreenMinMax(double& min, double& max) const override;
    bool IsInView() const override;
    bool IsWithin(bool alongX, double low, double high) const override;
    bool GetVisiblePoints(unsigned& first, unsigned& last) const override;
    void Draw(CDC*) override;
    void DrawAll(CDC*) override;
    void DrawLabels(CDC*) override;
    bool OnMouseEvent(CChartMouseListener::MouseEvent, const CPoint&) override;
    void DrawPart(CDC*) override;
    bool DrawsNewPointsAlone() const override { return true; }
    bool HasLabels() const override { return !m_labels.empty(); }
    unsigned CountLabels(const CRect& plot) const override;
    double SmallestPositive(bool alongX) const override;
    unsigned PointAtX(double x) const override;
    virtual void SetSeriesOrdering(PointsOrdering); // sorts at once; does not draw

    // Both fit the automatic axes, but for those that people have zoomed, and draw the chart anew.
    void RemovePointsFromBegin(unsigned count);
    void RemovePointsFromEnd(unsigned count);

    void RegisterMouseListener(CChartSeriesMouseListener<T>* listener) { m_listener = listener; } // not owned
    void UnregisterMouseListener() { m_listener = nullptr; }

    // A point has at most one label; the series owns it. Labels go with their points.
    CChartBalloonLabel<T>* CreateBalloonLabel(unsigned index,
                                              const std::string& text) requires std::same_as<T, SChartXYPoint>;
    CChartLabel<T>* GetPointLabel(unsigned index) const; // null: none

protected:
    // Points come in here. They show as soon as the chart paints.
    void Add(const T&);
    void Add(std::vector<T>&&);
    template <class Make> void Assign(unsigned count, Make make) // in place of all; make(index) answers each
    {
        m_points.Assign(count, make);
        RefreshAutoAxes(true, KeepZoom::Never);
    }
    void Change(unsigned index, const std::function<void(T&)>&); // and puts the point where it belongs now

    // --- what each kind of series draws. A host's own may draw in Draw and DrawAll instead, and need none of these ---
    virtual void DrawPoints(CDC*, unsigned /*first*/, unsigned /*end*/) const {}
    virtual bool JoinsPoints() const { return false; } // new points are drawn together with the last one before them
    virtual bool GoesOnFromFirst() const { return false; }       // dashes: no part of them is drawn alone
    virtual bool MattersWhileHidden() const;                     // its points change what others show
    virtual bool IsNarrow(PointsOrdering) const { return true; } // marks reach no further along that axis than Reach
    // Pixels around a point's place that its mark covers, or is hit in; no shadow.
    virtual int Reach() const { return kAnywhere; }

    // What a point takes up along one axis, where it is drawn.
    virtual ChartBounds BoundsOf(unsigned index, bool alongX) const
    {
        const T& point = m_points[index];
        return alongX ? ChartBounds {point.XMin(), point.XMax()} : ChartBounds {point.YMin(), point.YMax()};
    }
    // Where the filled marks of sorted points begin along the axis they are not sorted by; no number for others.
    virtual double FilledFrom() const { return NAN; }

    // --- finding points ---
    unsigned PointAt(double key) const; // the first one there, of sorted ones; kNoPoint: none is
    // Those whose place along the axis they are sorted by lies in the area, and one more on each side; first and last.
    bool PointsWithin(const CRect& area, unsigned& first, unsigned& last) const;
    bool PointsNear(const CPoint&, unsigned& first, unsigned& last) const; // false for a hidden series too
    template <class Test> bool FindPoint(const CPoint& mouse, unsigned& index, Test isHit) const
    {
        unsigned first, last;
        if (PointsNear(mouse, first, last))
            for (index = first; index <= last; ++index)
                if (IsDrawable(m_points[index]) && isHit(index))
                    return true;
        index = kNoPoint;
        return false;
    }

    CChartPointStore<T> m_points;

private:
    static constexpr int kAnywhere = 1 << 20;
    CRect StripOf(unsigned first, unsigned end) const; // of the plot, that changes with these points
    void ShowChange(const CRect& strip);
    void ShowLoss(const CRect& strip, bool hadLabels);
    int FullReach() const { return Reach() + (m_shadow ? std::abs(m_shadowDepth) : 0); }
    void ShowNewPoints(unsigned count, bool areLast);
    bool ScreenBounds(bool alongX, double& min, double& max) const;
    template <class Place> void MoveLabels(Place newIndexOf);
    bool ShowsLabel(unsigned index) const { return index < m_points.Count() && IsDrawable(m_points[index]); }
    void FollowPoints(const typename CChartPointStore<T>::Moves&);

    unsigned m_next = 0; // the first point that the picture lacks
    std::map<unsigned, std::unique_ptr<CChartLabel<T>>> m_labels;
    CChartSeriesMouseListener<T>* m_listener = nullptr;
};

extern template class CChartSerieBase<SChartXYPoint>;
extern template class CChartSerieBase<SChartCandlestickPoint>;
extern template class CChartSerieBase<SChartGanttPoint>;
extern template class CChartSerieBase<SChartStrapPoint>;
