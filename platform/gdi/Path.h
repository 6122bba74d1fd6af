// The figures that lines make between BeginPath and EndPath, instead of painting.
#pragma once

#include "gdi/Outline.h"

namespace gdi {

struct Path
{
    Outline outline;
    bool isOpen = true; // takes lines

    void Add(const std::vector<Spot>& line);

private:
    Spot m_end {}; // of the line before: one that begins there goes on with its figure
    bool m_hasFigure = false;
};
}
