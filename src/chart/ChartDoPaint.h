// What people draw over a chart is tied to its values. This is what the chart offers for it.
#pragma once

#include "StdAfx.h"

class AFX_EXT_CLASS ChartDoPaintManage
{
public:
    virtual ~ChartDoPaintManage() = default;
    virtual const CRect& GetPlottingRectDoPaint() const = 0;
    virtual CWnd* GetWndDoPaint() = 0;
    virtual bool IsableDoPaintZoom() const = 0;
    // Values of a pixel and back: on the left axis, on the right one when the left shows no range; on the bottom axis.
    // Without an axis there is 0.
    virtual double GetLeftValFromPoint(long y) const = 0;
    virtual double GetBottomValFromPoint(long x) const = 0;
    virtual long GetYPointFromVal(double) const = 0;
    virtual long GetXPointFromVal(double) const = 0;
};
