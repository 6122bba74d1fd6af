/*
 * Copies the rectangles of a window's update region into a vector, which is empty when the
 * region's data cannot be had.
 */
#include "drawing/StaleParts.h"

std::vector<CRect> StaleParts(CWnd& window)
{
    CRgn region;
    // GetUpdateRgn fills a region that exists already.
    region.CreateRectRgn(0, 0, 0, 0);
    window.GetUpdateRgn(&region);
    std::vector<char> bytes(region.GetRegionData(nullptr, 0));
    auto* data = reinterpret_cast<RGNDATA*>(bytes.data());
    if (bytes.empty() || !region.GetRegionData(data, static_cast<int>(bytes.size())))
        return {};
    const auto* first = reinterpret_cast<const RECT*>(data->Buffer);
    return std::vector<CRect>(first, first + data->rdh.nCount);
}
