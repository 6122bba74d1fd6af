// What a chart tells of the mouse and the keys over its parts.
#pragma once

#include "ZAMCommon.h"

class CChartAxis;
class CChartCtrl;

class AFX_EXT_CLASS CChartMouseListener
{
public:
    enum MouseEvent {
        MouseMove = 0,
        LButtonUp = 1,
        LButtonDown = 2,
        LButtonDoubleClick = 3,
        RButtonUp = 4,
        RButtonDown = 5,
        RButtonDoubleClick = 6
    };
    virtual ~CChartMouseListener() = default;
    virtual void OnMouseEventTitle(MouseEvent, CPoint) {}
    virtual void OnMouseEventAxis(MouseEvent, CPoint, CChartAxis*) {}
    virtual void OnMouseEventLegend(MouseEvent, CPoint) {}
    virtual void OnMouseEventPlotArea(MouseEvent, CPoint) {}
};

class AFX_EXT_CLASS CChartKeyListener
{
public:
    enum KeyEvent { KeyUp = 0, KeyDown = 1 }; // charts send KeyDown only
    virtual ~CChartKeyListener() = default;
    virtual void OnKeyEventPlotArea(CChartCtrl*, KeyEvent, char /*key*/) {}
};
