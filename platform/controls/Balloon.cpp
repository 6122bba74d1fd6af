#include "controls/Balloon.h"

#include <algorithm>

namespace controls {
namespace {
constexpr int kPadding = 8, kCorner = 17, kTail = 18, kTailWidth = 14, kTailInset = 14;
}

Balloon::Balloon(POINT point, SIZE content) : m_point(point)
{
    const int width = std::max<int>(content.cx + 2 * kPadding, 2 * kTailInset + kTailWidth),
              height = content.cy + 2 * kPadding + kTail;
    const int left = std::clamp(point.x - kTailInset, 0, std::max(0, GetSystemMetrics(SM_CXSCREEN) - width));
    m_hangs = point.y < height;
    const int top = m_hangs ? point.y : point.y - height;
    m_place = {left, top, left + width, top + height};
}

RECT Balloon::Box() const
{
    const int width = m_place.right - m_place.left, height = m_place.bottom - m_place.top;
    return {0, m_hangs ? kTail : 0, width, m_hangs ? height : height - kTail};
}

RECT Balloon::Content() const
{
    RECT content = Box();
    InflateRect(&content, -kPadding, -kPadding);
    return content;
}

HRGN Balloon::Shape() const
{
    const RECT box = Box();
    const HRGN shape = CreateRoundRectRgn(box.left, box.top, box.right, box.bottom, kCorner, kCorner);
    const int tip = m_point.x - m_place.left,
              root = std::clamp<int>(tip, kTailInset, box.right - kTailInset - kTailWidth),
              edge = m_hangs ? box.top + 1 : box.bottom - 1, end = m_hangs ? 0 : m_place.bottom - m_place.top;
    const POINT corners[] = {{root, edge}, {tip, end}, {root + kTailWidth, edge}};
    const HRGN tail = CreatePolygonRgn(corners, 3, ALTERNATE);
    CombineRgn(shape, shape, tail, RGN_OR);
    DeleteObject(tail);
    return shape;
}
}
