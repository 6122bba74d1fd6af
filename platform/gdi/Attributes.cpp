// What a context remembers between calls: colours, modes, mapping, and what it says of its device.
#include "gdi/Context.h"

#include "gdi/Printer.h"
#include "kernel/SystemFacts.h"

using namespace gdi;

namespace {

// Sets one attribute and answers the old value; `failure` for a dead context.
template <class T> T exchange(HDC handle, T Attributes::*member, T value, T failure)
{
    Context* dc = Context::Find(handle);
    return dc ? std::exchange(dc->now.*member, value) : failure;
}

template <class T> T get(HDC handle, T Attributes::*member, T failure)
{
    const Context* dc = Context::Find(handle);
    return dc ? dc->now.*member : failure;
}

template <class T> BOOL replace(HDC handle, T Mapping::*member, T value, T* old, bool isOffset = false)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    T& place = dc->now.mapping.*member;
    if (old)
        *old = place;
    if constexpr (std::is_same_v<T, POINT>)
        if (isOffset)
            value = {Near(int64_t(value.x) + place.x), Near(int64_t(value.y) + place.y)};
    place = value;
    return TRUE;
}

template <class T> BOOL give(HDC handle, T Mapping::*member, T* value)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !value)
        return FALSE;
    *value = dc->now.mapping.*member;
    return TRUE;
}

constexpr double kMillimetresPerInch = 25.4;

SIZE screenMillimetres()
{
    const auto& facts = kernel::Facts();
    return {int(facts.screen.cx * kMillimetresPerInch / facts.dotsPerInch + 0.5),
            int(facts.screen.cy * kMillimetresPerInch / facts.dotsPerInch + 0.5)};
}

// Units of the metric modes, as many as make an inch.
int unitsPerInch(int mode)
{
    switch (mode) {
    case MM_LOMETRIC: return 254;
    case MM_HIMETRIC: return 2540;
    case MM_LOENGLISH: return 100;
    case MM_HIENGLISH: return 1000;
    case MM_TWIPS: return 1440;
    default: return 254;
    }
}

bool hasFreeExtents(const Mapping& mapping) { return mapping.mode == MM_ISOTROPIC || mapping.mode == MM_ANISOTROPIC; }

// One unit must be as wide as high: the longer side of the viewport gives way.
void keepSquare(Mapping& m)
{
    if (m.mode != MM_ISOTROPIC)
        return;
    const double x = std::abs(double(m.viewportExtent.cx) / m.windowExtent.cx);
    const double y = std::abs(double(m.viewportExtent.cy) / m.windowExtent.cy);
    const auto shrink = [](LONG& extent, double by) {
        const int shrunk = int(std::abs(extent) * by + 0.5);
        extent = extent < 0 ? -std::max(shrunk, 1) : std::max(shrunk, 1);
    };
    if (x > y)
        shrink(m.viewportExtent.cx, y / x);
    else if (y > x)
        shrink(m.viewportExtent.cy, x / y);
}

BOOL setExtent(HDC handle, SIZE Mapping::*member, SIZE value, SIZE* old)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    Mapping& mapping = dc->now.mapping;
    if (old)
        *old = mapping.*member;
    if (!hasFreeExtents(mapping))
        return TRUE;
    if (!value.cx || !value.cy)
        return FALSE;
    mapping.*member = {Near(value.cx), Near(value.cy)};
    keepSquare(mapping);
    return TRUE;
}

}

COLORREF SetBkColor(HDC dc, COLORREF c) { return exchange(dc, &Attributes::backColour, c, CLR_INVALID); }
COLORREF GetBkColor(HDC dc) { return get(dc, &Attributes::backColour, CLR_INVALID); }
COLORREF SetTextColor(HDC dc, COLORREF c) { return exchange(dc, &Attributes::textColour, c, CLR_INVALID); }
COLORREF GetTextColor(HDC dc) { return get(dc, &Attributes::textColour, CLR_INVALID); }
int GetBkMode(HDC dc) { return get(dc, &Attributes::backMode, 0); }
int GetROP2(HDC dc) { return get(dc, &Attributes::penMode, 0); }
UINT SetTextAlign(HDC dc, UINT how) { return exchange(dc, &Attributes::textAlign, how, ~0u); }
UINT GetTextAlign(HDC dc) { return get(dc, &Attributes::textAlign, ~0u); }

int SetBkMode(HDC dc, int mode)
{
    return mode == TRANSPARENT || mode == OPAQUE ? exchange(dc, &Attributes::backMode, mode, 0) : 0;
}
int SetPolyFillMode(HDC dc, int mode)
{
    return mode == ALTERNATE || mode == WINDING ? exchange(dc, &Attributes::fillMode, mode, 0) : 0;
}
int SetROP2(HDC dc, int mode)
{
    return mode >= R2_BLACK && mode <= R2_WHITE ? exchange(dc, &Attributes::penMode, mode, 0) : 0;
}
int SetStretchBltMode(HDC dc, int mode)
{
    return mode >= BLACKONWHITE && mode <= HALFTONE ? exchange(dc, &Attributes::stretchMode, mode, 0) : 0;
}

BOOL SetBrushOrgEx(HDC handle, int x, int y, POINT* old)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    if (old)
        *old = dc->now.brushOrigin;
    dc->now.brushOrigin = {Near(x), Near(y)};
    return TRUE;
}

BOOL GetBrushOrgEx(HDC handle, POINT* origin)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !origin)
        return FALSE;
    *origin = dc->now.brushOrigin;
    return TRUE;
}

int SetMapMode(HDC handle, int mode)
{
    Context* dc = Context::Find(handle);
    if (!dc || mode < MM_TEXT || mode > MM_ANISOTROPIC)
        return 0;
    Mapping& mapping = dc->now.mapping;
    const int old = std::exchange(mapping.mode, mode);
    if (mode == old || mode == MM_ANISOTROPIC) // the last keeps the extents of the mode before
        return old;
    if (mode == MM_TEXT) {
        mapping.windowExtent = mapping.viewportExtent = {1, 1};
        return old;
    }
    const int units = unitsPerInch(mode);
    mapping.windowExtent = {units, units};
    mapping.viewportExtent = {GetDeviceCaps(handle, LOGPIXELSX), -GetDeviceCaps(handle, LOGPIXELSY)};
    return old;
}

int GetMapMode(HDC handle)
{
    const Context* dc = Context::Find(handle);
    return dc ? dc->now.mapping.mode : 0;
}

BOOL SetWindowOrgEx(HDC dc, int x, int y, POINT* old) { return replace(dc, &Mapping::windowOrigin, {x, y}, old); }
BOOL SetViewportOrgEx(HDC dc, int x, int y, POINT* old) { return replace(dc, &Mapping::viewportOrigin, {x, y}, old); }
BOOL OffsetViewportOrgEx(HDC dc, int x, int y, POINT* old)
{
    return replace(dc, &Mapping::viewportOrigin, {x, y}, old, true);
}
BOOL SetWindowExtEx(HDC dc, int x, int y, SIZE* old) { return setExtent(dc, &Mapping::windowExtent, {x, y}, old); }
BOOL SetViewportExtEx(HDC dc, int x, int y, SIZE* old) { return setExtent(dc, &Mapping::viewportExtent, {x, y}, old); }
BOOL GetWindowOrgEx(HDC dc, POINT* p) { return give(dc, &Mapping::windowOrigin, p); }
BOOL GetViewportOrgEx(HDC dc, POINT* p) { return give(dc, &Mapping::viewportOrigin, p); }
BOOL GetWindowExtEx(HDC dc, SIZE* s) { return give(dc, &Mapping::windowExtent, s); }
BOOL GetViewportExtEx(HDC dc, SIZE* s) { return give(dc, &Mapping::viewportExtent, s); }

BOOL LPtoDP(HDC handle, POINT* points, int count)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !points)
        return FALSE;
    for (; count > 0; --count, ++points)
        *points = dc->now.mapping.ToDevice(*points);
    return TRUE;
}

BOOL DPtoLP(HDC handle, POINT* points, int count)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !points)
        return FALSE;
    for (; count > 0; --count, ++points)
        *points = dc->now.mapping.ToLogical(*points);
    return TRUE;
}

DWORD GetLayout(HDC dc) { return Context::Find(dc) ? 0 : CLR_INVALID; }

COLORREF GetNearestColor(HDC handle, COLORREF colour)
{
    const Context* dc = Context::Find(handle);
    return dc ? ToColour(dc->PixelOf(colour)) : CLR_INVALID;
}

int GetDeviceCaps(HDC handle, int what)
{
    const Context* dc = Context::Find(handle);
    if (!dc)
        return 0;
    if (dc->job)
        return PrinterCaps(*dc->job, what);
    const auto& facts = kernel::Facts();
    switch (what) {
    case TECHNOLOGY: return DT_RASDISPLAY;
    case HORZSIZE: return screenMillimetres().cx;
    case VERTSIZE: return screenMillimetres().cy;
    case HORZRES: return facts.screen.cx;
    case VERTRES: return facts.screen.cy;
    case BITSPIXEL: return dc->IsMonochrome() ? 1 : 32;
    case PLANES: return 1;
    case NUMCOLORS: return dc->IsMonochrome() ? 2 : -1; // more than a count can say
    case LOGPIXELSX:
    case LOGPIXELSY: return facts.dotsPerInch;
    default: return 0;
    }
}
