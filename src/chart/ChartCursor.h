// Lines over a chart that follow the mouse and tell listeners what they point at.
#pragma once

#include "ZAMCommon.h"

#include <optional>

class CChartAxis;
class CChartCtrl;
class CChartCursor;

class AFX_EXT_CLASS CChartCursorListener
{
public:
    virtual ~CChartCursorListener() = default;
    virtual void OnCursorMoved(CChartCursor*, double x, double y) = 0;
};

class AFX_EXT_CLASS CChartCursor
{
public:
    explicit CChartCursor(CChartCtrl* parent) : m_parent(parent) {}
    virtual ~CChartCursor() = default;
    CChartCursor(const CChartCursor&) = delete;
    CChartCursor& operator=(const CChartCursor&) = delete;

    virtual void OnMouseMove(CPoint) = 0;
    virtual void OnMouseButtonDown(CPoint) {}
    virtual void OnMouseButtonUp(CPoint) {}
    virtual void Draw(CDC*) = 0;
    // An axis of the chart gave way to another, or to none (null): a cursor that used it goes on with that one.
    virtual void OnAxisReplaced(const CChartAxis* /*before*/, CChartAxis* /*now*/) {}

    void SetColor(COLORREF);                                                                   // draws the chart anew
    unsigned GetCursorId() const { return m_id; }                                              // unique in the process
    void RegisterListener(CChartCursorListener* listener) { m_listeners.push_back(listener); } // not owned

protected:
    void CursorMoved(double x, double y); // tells the listeners; the cursor may be gone afterwards
    void Repaint();                       // the lines over the chart, not the chart

    CChartCtrl* const m_parent;
    COLORREF m_colour = 0;

private:
    static unsigned m_uNextFreeId;
    const unsigned m_id = m_uNextFreeId++;
    std::vector<CChartCursorListener*> m_listeners;
    const std::shared_ptr<const bool> m_here = std::make_shared<const bool>(true); // ends with the cursor
};

// Writes what a cross-hair shows at the horizontal axis: a date with its time, say. It is asked before each paint.
class AFX_EXT_CLASS ICChartCrossHairCursorCallBack
{
public:
    virtual ~ICChartCrossHairCursorCallBack() = default;
    virtual std::string GetHorizontalText(double x) = 0;
};

// Both lines through the mouse, and the value at its height beside the axis, written as the axis writes its ticks.
class AFX_EXT_CLASS CChartCrossHairCursor : public CChartCursor
{
public:
    void OnMouseMove(CPoint) override; // hosts may call it too, to link charts; a place beside the plot hides it
    void Draw(CDC*) override;
    void OnAxisReplaced(const CChartAxis* before, CChartAxis* now) override;

    void RegisterCallBack(ICChartCrossHairCursorCallBack* texts) { Change(m_texts, texts); } // not owned; null: no text

    // The value beside the axis. None of these draws the chart anew.
    void EnableTraceTip(bool show) { Change(m_tip, show); }
    void SetTipFont(int size, const std::string& face); // size in tenths of a point
    void SetTipTextColor(COLORREF colour) { Change(m_tipText, colour); }
    void SetTipBorderColor(COLORREF colour) { Change(m_tipBorder, colour); }
    void SetTipBkColor(COLORREF colour) { Change(m_tipBack, colour); }
    COLORREF GetTipTextColor() const { return m_tipText; }
    COLORREF GetTipBorderColor() const { return m_tipBorder; }
    COLORREF GetTipBkColor() const { return m_tipBack; }

private:
    friend class CChartCtrl;
    CChartCrossHairCursor(CChartCtrl* parent, CChartAxis* horizontal, CChartAxis* vertical)
        : CChartCursor(parent), m_horizontal(horizontal), m_vertical(vertical)
    {
    }
    template <class T> void Change(T& member, T value)
    {
        member = value;
        Repaint();
    }
    using Values = std::optional<std::pair<double, double>>;
    Values GetValues() const; // where it stands; none while it shows nothing
    bool PointsElsewhere() const { return GetValues() && GetValues() != m_told; }
    void DrawTip(CDC*, const CRect& plot) const;
    bool HasHorizontalTip() const { return m_at && m_tip && m_horizontal && m_texts; }
    void DrawHorizontalTip(CDC*, const CRect& plot) const;
    int Within(int left, int width) const;
    void DrawBox(CDC*, const CRect&, const std::string& text) const;

    CChartAxis *m_horizontal, *m_vertical; // null: gone
    std::optional<CPoint> m_at;            // none until the mouse came
    Values m_told;                         // to the listeners
    bool m_tip = true;
    ICChartCrossHairCursorCallBack* m_texts = nullptr;
    std::string m_horizontalText; // that it told last
    std::string m_tipFace = "Times New Roman";
    int m_tipSize = 100;
    COLORREF m_tipText = RGB(255, 0, 0), m_tipBorder = 0, m_tipBack = RGB(0, 0, 255);
};

// A line across the plot that the person drags along its axis. It stays at its value while the axis moves.
class AFX_EXT_CLASS CChartDragLineCursor : public CChartCursor
{
public:
    void SetPosition(double value);

    void OnMouseMove(CPoint) override;
    void OnMouseButtonDown(CPoint) override;
    void OnMouseButtonUp(CPoint) override { m_dragging = false; }
    void Draw(CDC*) override;
    void OnAxisReplaced(const CChartAxis* before, CChartAxis* now) override;

private:
    friend class CChartCtrl;
    CChartDragLineCursor(CChartCtrl* parent, CChartAxis* axis) : CChartCursor(parent), m_axis(axis) {}
    int Along(CPoint) const;
    int Pixel() const; // where it is

    CChartAxis* m_axis; // null: gone
    bool m_dragging = false;
    std::optional<double> m_value; // none: it was not placed yet
};
