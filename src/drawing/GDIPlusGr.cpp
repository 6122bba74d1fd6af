#include "drawing/GDIPlusGr.h"

// There is no smooth surface to draw on yet: callers find no graphics and draw nothing.
CGDIPlusGr::CGDIPlusGr(CDC* target, const RECT& area) : m_area(area), m_target(target) {}

CGDIPlusGr::~CGDIPlusGr() = default;
