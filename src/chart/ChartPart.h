// What a part of a chart has in common with the others: a change of its looks draws the chart anew.
#pragma once

#include "ZAMCommon.h"

class CChartCtrl;

class AFX_EXT_CLASS ChartPart
{
protected:
    explicit ChartPart(CChartCtrl* parent = nullptr) : m_parent(parent) {}
    void Refresh(); // nothing while it belongs to no chart
    template <class Value> void Set(Value& field, const std::type_identity_t<Value>& value)
    {
        field = value;
        Refresh();
    }

    CChartCtrl* m_parent;
};
