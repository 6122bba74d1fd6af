// Lines over a chart that follow the mouse and tell listeners what they point at.
#pragma once

#include "StdAfx.h"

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

    unsigned GetCursorId() const { return m_id; } // unique in the process

protected:
    CChartCtrl* const m_parent;
    COLORREF m_colour = 0;

private:
    static unsigned m_uNextFreeId;
    const unsigned m_id = m_uNextFreeId++;
};
