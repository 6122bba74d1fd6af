// Regions as objects of the system.
#include "gdi/Context.h"

namespace gdi {
// The pointer leads into the object itself, so changes through it change what the handle stands
// for; do not keep it beyond the object's life.
Region* RegionOf(HRGN handle)
{
    RegionObject* object = Find<RegionObject>(handle);
    return object ? &object->region : nullptr;
}
}

using namespace gdi;

namespace {

HRGN make(Region region)
{
    auto object = std::make_unique<RegionObject>();
    // The region is in place before Register takes over the object and gives out its handle.
    object->region = std::move(region);
    return static_cast<HRGN>(Register(std::move(object)));
}

RECT inOrder(int left, int top, int right, int bottom)
{
    // Corners may come in any order: 10,10,0,0 makes the same rectangle as 0,0,10,10. Equal edges
    // make an empty region.
    return {std::min(left, right), std::min(top, bottom), std::max(left, right), std::max(top, bottom)};
}

}

HRGN CreateRectRgn(int left, int top, int right, int bottom) { return make(Region(inOrder(left, top, right, bottom))); }
HRGN CreateRectRgnIndirect(const RECT* r) { return r ? CreateRectRgn(r->left, r->top, r->right, r->bottom) : nullptr; }

int CombineRgn(HRGN to, HRGN first, HRGN second, int how)
{
    RegionObject *result = Find<RegionObject>(to), *a = Find<RegionObject>(first), *b = Find<RegionObject>(second);
    // Only RGN_COPY does without a second region; the target must exist already, as no handle is
    // made here.
    if (!result || !a || (!b && how != RGN_COPY))
        return ERROR_REGION;
    // Worked out in a copy: `to` may be the same handle as `first` or `second`, and an unknown
    // `how` leaves the target as it was.
    Region region = a->region;
    switch (how) {
    case RGN_COPY: break;
    case RGN_AND: region &= b->region; break;
    case RGN_OR: region |= b->region; break;
    case RGN_XOR: region ^= b->region; break;
    case RGN_DIFF: region -= b->region; break;
    default: return ERROR_REGION;
    }
    result->region = std::move(region);
    return result->region.Kind();
}

BOOL SetRectRgn(HRGN handle, int left, int top, int right, int bottom)
{
    RegionObject* object = Find<RegionObject>(handle);
    if (!object)
        return FALSE;
    object->region = Region(inOrder(left, top, right, bottom));
    return TRUE;
}

int OffsetRgn(HRGN handle, int x, int y)
{
    RegionObject* object = Find<RegionObject>(handle);
    // Shifted in place; the kind that comes back is the same as before the shift.
    return object ? object->region.Offset(x, y).Kind() : ERROR_REGION;
}

BOOL PtInRegion(HRGN handle, int x, int y)
{
    const RegionObject* object = Find<RegionObject>(handle);
    // A dead handle contains no point.
    return object && object->region.Contains({x, y});
}

DWORD GetRegionData(HRGN handle, DWORD size, RGNDATA* data)
{
    const RegionObject* object = Find<RegionObject>(handle);
    if (!object)
        return 0;
    const auto& rects = object->region.Rects();
    // The header and then the rectangles: with a header of 32 bytes and two rectangles of 16,
    // `whole` is 64.
    const DWORD bytes = static_cast<DWORD>(rects.size() * sizeof(RECT)), whole = sizeof(RGNDATAHEADER) + bytes;
    // Without a buffer the answer is the size needed, so callers can ask first and allocate. A
    // buffer that is too small gets nothing written and 0 back.
    if (!data || size < whole)
        return data ? 0 : whole;
    data->rdh = {sizeof(RGNDATAHEADER), RDH_RECTANGLES, static_cast<DWORD>(rects.size()), bytes,
                 object->region.Bounds()};
    std::copy(rects.begin(), rects.end(), reinterpret_cast<RECT*>(data->Buffer));
    return whole;
}
