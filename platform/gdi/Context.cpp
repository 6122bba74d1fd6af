/*
 * Holds the state of drawing contexts and gives drawing code its way to their pixels. Coordinates
 * pass from logical to device points through Mapping, are mirrored if the context is, and are then
 * moved by its origin. The visible region is worked out when asked for and kept until the target,
 * bitmap or clip changes. A Canvas stands for one drawing: its constructor finds pixels and box,
 * and its destructor tells surface, page or bitmap what has changed, so it must outlive the
 * writing.
 */
#include "gdi/Context.h"

#include "gdi/Page.h"
#include "gdi/Surface.h"
#include "kernel/Faults.h"

namespace gdi {
namespace {

// number * numerator / denominator to the nearest, halves upwards
int scale(int64_t number, int numerator, int denominator)
{
    // Moves the sign to the number, because the rounding below needs a positive divisor.
    if (denominator < 0)
        return scale(-number, numerator, -denominator);
    const int64_t doubled = 2 * number * numerator + denominator, by = 2 * int64_t(denominator);
    // Division cuts towards zero, so a negative remainder takes one more off to round down. -1 * 3
    // / 4 gives -2 / 8, which is 0 with a remainder of -2, and so -1.
    return Near(doubled / by - (doubled % by < 0));
}

}

// The differences are taken in 64 bits, as two distant ints could overflow. Plain mappings only
// move the point.
POINT Mapping::ToDevice(POINT p) const
{
    const int64_t x = int64_t(p.x) - windowOrigin.x, y = int64_t(p.y) - windowOrigin.y;
    if (IsPlain())
        return {Near(x + viewportOrigin.x), Near(y + viewportOrigin.y)};
    return {Near(int64_t(scale(x, viewportExtent.cx, windowExtent.cx)) + viewportOrigin.x),
            Near(int64_t(scale(y, viewportExtent.cy, windowExtent.cy)) + viewportOrigin.y)};
}

// Swaps the extents of ToDevice. Rounding means that a point need not come back: with a window of
// 10 on a viewport of 1, 14 goes to 1 and returns as 10.
POINT Mapping::ToLogical(POINT p) const
{
    const int64_t x = int64_t(p.x) - viewportOrigin.x, y = int64_t(p.y) - viewportOrigin.y;
    if (IsPlain())
        return {Near(x + windowOrigin.x), Near(y + windowOrigin.y)};
    return {Near(int64_t(scale(x, windowExtent.cx, viewportExtent.cx)) + windowOrigin.x),
            Near(int64_t(scale(y, windowExtent.cy, viewportExtent.cy)) + windowOrigin.y)};
}

// Widths and heights ignore the origins and lose their sign, so an axis that runs backwards still
// gives a positive size.
int Mapping::DeviceWidth(int width) const
{
    return IsPlain() ? std::abs(Near(width)) : std::abs(scale(width, viewportExtent.cx, windowExtent.cx));
}
int Mapping::DeviceHeight(int height) const
{
    return IsPlain() ? std::abs(Near(height)) : std::abs(scale(height, viewportExtent.cy, windowExtent.cy));
}
int Mapping::LogicalWidth(int width) const
{
    return IsPlain() ? std::abs(Near(width)) : std::abs(scale(width, windowExtent.cx, viewportExtent.cx));
}
int Mapping::LogicalHeight(int height) const
{
    return IsPlain() ? std::abs(Near(height)) : std::abs(scale(height, windowExtent.cy, viewportExtent.cy));
}

Context::Context()
{
    now.pen = Held(gdi::Find<Pen>(GetStockObject(BLACK_PEN)));
    now.brush = Held(gdi::Find<Brush>(GetStockObject(WHITE_BRUSH)));
    now.font = Held(gdi::Find<Font>(GetStockObject(SYSTEM_FONT)));
    // Registering can yield no handle; those who create a context test for that and delete it
    // again.
    handle = static_cast<HDC>(kernel::Register(kernel::Kind::DeviceContext, this));
}

Context::~Context()
{
    job = nullptr; // ends while the rest is still there
    kernel::Unregister(handle);
}

// Made for a mirrored context it is mirrored itself, so that what is drawn there arrives as it was drawn.
void Context::MakeMemory(const Context* like)
{
    m_isMemory = true;
    m_target.isMirrored = like && like->IsMirrored();
    // Readable and Canvas use the bitmap of a memory context without testing for null, so there
    // has to be one from the start.
    SelectBitmap(EmptyBitmap());
}

void Context::Retarget(const ContextTarget& target)
{
    m_target = target;
    m_visibleKnown = false;
}

void Context::SelectBitmap(Bitmap* bitmap)
{
    now.bitmap = Held(bitmap);
    m_visibleKnown = false;
}

int Context::Save()
{
    // Slots are kept after a restore and used again, which is why m_levels and not the size of
    // m_saved tells how many are in use. The answer counts from 1, leaving 0 for failure.
    if (m_levels == m_saved.size())
        m_saved.emplace_back();
    m_saved[m_levels] = now;
    return static_cast<int>(++m_levels);
}

bool Context::Restore(int saved)
{
    // A positive number names a level, a negative one counts back from the latest. With three
    // saved, 3 and -1 both mean index 2, and 1 means index 0.
    const int64_t level = saved < 0 ? int64_t(m_levels) + saved : int64_t(saved) - 1;
    if (!saved || level < 0 || level >= int64_t(m_levels))
        return false;
    Attributes& before = m_saved[level];
    // Compared before the swap, while both states are at hand. If nothing that shapes the visible
    // region differs, it need not be worked out again.
    const bool sameArea =
        now.isClipped == before.isClipped && now.bitmap.Get() == before.bitmap.Get() && now.clip == before.clip;
    // The swap leaves the abandoned attributes in the slot, so the loop starts at that level and
    // lets go of their objects too.
    std::swap(now, before);
    for (size_t i = level; i < m_levels; ++i) { // holds no object any longer
        Attributes& past = m_saved[i];
        past.pen = {};
        past.brush = {};
        past.font = {};
        past.bitmap = {};
    }
    m_levels = level;
    m_visibleKnown = m_visibleKnown && sameArea;
    return true;
}

POINT Context::ToTarget(POINT p) const
{
    const POINT device = now.mapping.ToDevice(p), origin = Origin();
    // A pixel is mirrored with one less than the width: 0 becomes 99 in 100. For rectangles Turned
    // works on edges and needs no such step, so 0 to 1 becomes 99 to 100.
    return {(IsMirrored() ? Size().cx - 1 - device.x : device.x) + origin.x, device.y + origin.y};
}

RECT Context::ToTarget(RECT r) const
{
    const POINT a = now.mapping.ToDevice({r.left, r.top}), b = now.mapping.ToDevice({r.right, r.bottom}), at = Origin();
    // Extents of opposite sign can swap the corners, so they are sorted before mirroring.
    const RECT turned = Turned({std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)});
    return {turned.left + at.x, turned.top + at.y, turned.right + at.x, turned.bottom + at.y};
}

RECT Context::Turned(RECT r) const
{
    if (!IsMirrored())
        return r;
    const int width = Size().cx;
    // Left and right change places, which keeps the rectangle in order.
    return {width - r.right, r.top, width - r.left, r.bottom};
}

Region Context::Turned(const Region& region) const
{
    if (!IsMirrored())
        return region;
    Region turned;
    for (const RECT& r : region.Rects())
        turned |= Turned(r);
    return turned;
}

void Context::SetClip(const Region* clip)
{
    now.isClipped = clip != nullptr;
    now.clip = clip ? *clip : Region();
    m_visibleKnown = false;
}

const Region& Context::Visible() const
{
    if (m_visibleKnown)
        return m_visible;
    const SIZE size = Size();
    m_visible = m_isMemory ? Region({0, 0, size.cx, size.cy}) : m_target.visible;
    if (now.isClipped) {
        // The copy is moved to the target's origin, while the stored clip stays relative to it.
        Region clip = now.clip;
        const POINT origin = Origin();
        m_visible &= clip.Offset(origin.x, origin.y);
    }
    m_visibleKnown = true;
    return m_visible;
}

Pixels Context::Readable(const RECT& box) const
{
    if (m_isMemory) {
        Bitmap& bitmap = *now.bitmap;
        const SIZE size = bitmap.pixels.size;
        const RECT part = Common(box, {0, 0, size.cx, size.cy});
        // Only the requested part is fetched, yet the whole picture is returned. Pixels outside
        // box may therefore be out of date.
        if (!IsEmpty(part))
            bitmap.Fetch(part);
        return bitmap.pixels;
    }
    Surface* surface = m_target.surface;
    // Without a surface the result is empty, which callers notice by its first pointer.
    return surface ? Pixels {surface->Row(0), surface->Width(), {surface->Width(), surface->Height()}} : Pixels {};
}

uint32_t Context::PixelOf(COLORREF colour) const
{
    if (!IsMonochrome())
        return ToPixel(colour);
    // The weights add up to 100, so the limit is 128 times 100. Full green reaches 15045 and turns
    // white, full red only 7650 and turns black.
    const int brightness = 30 * GetRValue(colour) + 59 * GetGValue(colour) + 11 * GetBValue(colour);
    return brightness >= 128 * 100 ? kWhite : kBlack;
}

Canvas::Canvas(Context& dc, const RECT& box, bool isCovered)
    : m_visible(dc.Visible()), m_box(Common(box, m_visible.Bounds()))
{
    if (dc.m_isMemory) {
        Bitmap& bitmap = *dc.now.bitmap;
        m_pixels = bitmap.pixels;
        if (bitmap.isCopied)
            m_bitmap = &bitmap;
        // Comes before the question whether to fetch, as old pixels that will all be covered are
        // not needed. Both a rectangular visible region and a box over the whole bitmap are
        // required, or some old pixels would show.
        if (isCovered && m_visible.IsRect() && m_box == RECT {0, 0, m_pixels.size.cx, m_pixels.size.cy})
            bitmap.Overwrite();
        if (bitmap.NeedsFetch() && *this)
            bitmap.Fetch(m_box);
    } else if (Surface* surface = dc.m_target.surface) {
        m_surface = surface;
        m_page = dc.page;
        m_pixels = {surface->Row(0), surface->Width(), {surface->Width(), surface->Height()}};
    }
    // The visible region may reach beyond the picture, so the box is cut to its size before anyone
    // writes by it.
    m_box = Common(m_box, {0, 0, m_pixels.size.cx, m_pixels.size.cy});
    // Notes the whole box in advance, relative to the origin, even if the drawing then changes
    // less of it.
    if (dc.notesBounds && *this) {
        const POINT origin = dc.Origin();
        dc.bounds = Around(
            dc.bounds, {m_box.left - origin.x, m_box.top - origin.y, m_box.right - origin.x, m_box.bottom - origin.y});
    }
}

Canvas::~Canvas()
{
    if (!*this)
        return;
    if (m_surface)
        EachPart([this](const RECT& part) { m_surface->Touch(part); });
    // Unless the drawing went to the page through Printed, the finished pixels are sent as a
    // picture, with the clip set first.
    if (m_page && !m_isTold) {
        m_page->Clip(m_visible);
        m_page->Picture(m_pixels, m_box);
    }
    if (m_bitmap)
        m_bitmap->Store(m_box);
}

Page* Canvas::Printed() const
{
    if (!m_page || !*this)
        return nullptr;
    // Whoever receives the page must draw on it themselves, because the destructor will no longer
    // send the pixels.
    m_isTold = true;
    m_page->Clip(m_visible);
    return m_page;
}

HDC OpenWindowContext(const ContextTarget& target)
{
    auto* dc = new Context;
    if (!dc->handle) {
        delete dc;
        return nullptr;
    }
    dc->Retarget(target);
    return dc->handle;
}

void CloseWindowContext(HDC dc)
{
    Context* context = Context::Find(dc);
    // Memory contexts are left alone here; they end through DeleteDC.
    if (context && !context->IsMemory())
        delete context;
}

void RetargetWindowContext(HDC dc, const ContextTarget& target)
{
    Context* context = Context::Find(dc);
    // Attributes and saved levels survive the change; only the target and the visible region are
    // renewed.
    if (context && !context->IsMemory())
        context->Retarget(target);
}
}

using gdi::Context;

HDC CreateCompatibleDC(HDC like)
{
    // Null is a valid model and gives an unmirrored context, but a handle that finds no context is
    // refused.
    const Context* model = like ? Context::Find(like) : nullptr;
    if ((like && !model) || kernel::Fails(kernel::Fault::MemoryContext))
        return nullptr;
    auto* dc = new Context;
    if (!dc->handle) {
        delete dc;
        return nullptr;
    }
    dc->MakeMemory(model);
    return dc->handle;
}

BOOL DeleteDC(HDC handle)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    delete dc;
    return TRUE;
}

int SaveDC(HDC handle)
{
    Context* dc = Context::Find(handle);
    // 0 means failure, which no saved level can be mistaken for.
    return dc ? dc->Save() : 0;
}

BOOL RestoreDC(HDC handle, int saved)
{
    Context* dc = Context::Find(handle);
    return dc && dc->Restore(saved);
}

HWND WindowFromDC(HDC handle)
{
    Context* dc = Context::Find(handle);
    return dc ? dc->Window() : nullptr;
}
