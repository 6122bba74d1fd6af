/*
 * Gathers lines into the figures of an outline and fills them. BeginPath replaces any earlier
 * path, EndPath closes the last figure, and only then does FillPath accept the path. It also takes
 * the path out of the context, so a second call fails.
 */
#include "gdi/Path.h"

#include "gdi/Lines.h"

namespace gdi {

void Path::Add(const std::vector<Spot>& line)
{
    // `line` must not be empty. When it goes on from m_end, its first spot is already in the
    // outline and is skipped.
    const bool goesOn = m_hasFigure && line.front().x == m_end.x && line.front().y == m_end.y;
    if (m_hasFigure && !goesOn)
        outline.Close();
    for (size_t i = goesOn; i < line.size(); ++i)
        outline.Add(line[i]);
    m_end = line.back();
    m_hasFigure = true;
}
}

using namespace gdi;

BOOL BeginPath(HDC handle)
{
    Context* dc = Context::Find(handle);
    if (dc)
        dc->path = std::make_unique<Path>();
    return dc != nullptr;
}

BOOL EndPath(HDC handle)
{
    Context* dc = Context::Find(handle);
    if (!dc || !dc->path || !dc->path->isOpen)
        return FALSE;
    dc->path->isOpen = false;
    dc->path->outline.Close();
    return TRUE;
}

BOOL FillPath(HDC handle)
{
    Context* dc = Context::Find(handle);
    if (!dc || !dc->path || dc->path->isOpen)
        return FALSE;
    const auto path = std::move(dc->path);
    Fill(*dc, path->outline, dc->now.fillMode, Paint(*dc, *dc->now.brush));
    return TRUE;
}
