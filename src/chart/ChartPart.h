// What a part of a chart has in common with the others: a change of its looks draws the chart anew, at
// once or with the next paint.
#pragma once

#include "ZAMCommon.h"

class CChartCtrl;

// What becomes of a view that people zoomed when the series change: it may stay while it shows any of them.
enum class KeepZoom { Always, WhileUseful, Never };

class AFX_EXT_CLASS ChartPart
{
protected:
    explicit ChartPart(CChartCtrl* parent = nullptr) : m_parent(parent) {}
    void Refresh(); // nothing while it belongs to no chart
    void Outdate(); // the next paint draws the chart anew; until then it shows what it did
    template <class Value> void Set(Value& field, const std::type_identity_t<Value>& value)
    {
        field = value;
        Refresh();
    }
    template <class Value> void Keep(Value& field, const std::type_identity_t<Value>& value)
    {
        field = value;
        Outdate();
    }

    CChartCtrl* m_parent;
};
