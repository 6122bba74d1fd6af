// The room that the labels of one drawing take from each other in the plot. None covers another; the few that find no
// place are told by the chart's tip when the mouse is at their point.
#pragma once

#include "ZAMCommon.h"

#include <optional>

class ChartLabelRoom
{
public:
    void Clear(const CRect& plot, unsigned expected); // labels

    // Above the point or else below it; where others stand there, beyond them or to one side. It waits where that is
    // full, and where so many are expected that they would bury the chart.
    std::optional<CRect> Take(const CPoint& point, const CSize&, const std::string& text);
    void DrawStem(CDC*, const CPoint& point, const CRect& label) const; // with the selected pen, beneath all others

    std::string WaitingAt(const CPoint& mouse) const; // a line for each; empty: there is none

private:
    struct Waiting
    {
        CPoint point;
        std::string text;
    };
    const CRect* Covered(const CRect&) const; // a label that lies there; null: none
    std::optional<CRect> Find(const CPoint& point, const CSize&) const;

    CRect m_plot;
    unsigned m_expected = 0;
    std::vector<std::vector<CRect>> m_taken; // by the rows that they touch, of kRow pixels each
    std::vector<Waiting> m_waiting;
};
