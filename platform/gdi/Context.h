// A device context: where drawing goes, what may be painted there, and everything that is selected into it.
//
// Three coordinate systems: callers speak logical units, which the mapping turns into device points; those lie at
// `origin` on the target (a window's surface or a bitmap), whose pixels all drawing code works in.
#pragma once

#include "gdi/Objects.h"
#include "gdi/WindowContext.h"

namespace gdi {

class Surface;
class Page;
struct PrintJob;

struct Mapping
{
    int mode = MM_TEXT;
    POINT windowOrigin {}, viewportOrigin {};
    SIZE windowExtent {1, 1}, viewportExtent {1, 1};

    bool IsPlain() const { return windowExtent.cx == viewportExtent.cx && windowExtent.cy == viewportExtent.cy; }
    POINT ToDevice(POINT) const;
    POINT ToLogical(POINT) const;
    // Lengths, without sign.
    int DeviceWidth(int logical) const;
    int DeviceHeight(int logical) const;
    int LogicalWidth(int device) const;
    int LogicalHeight(int device) const;
};

// What SaveDC keeps.
struct Attributes
{
    Held<Pen> pen;
    Held<Brush> brush;
    Held<Font> font;
    Held<Bitmap> bitmap; // of a memory context
    COLORREF textColour = 0, backColour = 0xFFFFFF;
    int backMode = OPAQUE;
    int penMode = R2_COPYPEN;
    int fillMode = ALTERNATE;
    int stretchMode = BLACKONWHITE;
    UINT textAlign = TA_LEFT | TA_TOP;
    int characterExtra = 0;
    POINT brushOrigin {};
    POINT position {}; // logical
    Mapping mapping;
    bool isClipped = false;
    Region clip; // see Context::Turned
};

class Context
{
public:
    static Context* Find(HDC dc) { return kernel::Find<Context>(dc, kernel::Kind::DeviceContext); }

    Context();
    ~Context();

    HDC handle = nullptr;
    Attributes now;
    std::shared_ptr<PrintJob> job; // of a printer
    Page* page = nullptr;          // drawing is told to it too
    int dashPhase = 0;             // how far along its pattern the next line of a dashed pen begins
    bool notesBounds = false;
    RECT bounds {}; // of what drawing touched, in device points

    bool IsMemory() const { return m_isMemory; }
    bool IsMirrored() const { return m_target.isMirrored; } // device points count from the right; pictures stay upright
    HWND Window() const { return m_target.window; }
    SIZE Size() const { return m_isMemory ? now.bitmap->pixels.size : m_target.size; }
    bool IsMonochrome() const { return m_isMemory && now.bitmap->monochrome; }

    void MakeMemory(const Context* like);
    void Retarget(const ContextTarget&);
    void SelectBitmap(Bitmap*);

    int Save();              // the level to restore
    bool Restore(int saved); // negative: that many levels back

    // Logical units to pixels of the target; corners come out in order.
    POINT ToTarget(POINT) const;
    RECT ToTarget(RECT) const;
    POINT Origin() const { return m_isMemory ? POINT {} : m_target.origin; }

    // Between device points and those that lie at the origin from left to right, in which clips are kept.
    RECT Turned(RECT) const;
    Region Turned(const Region&) const;

    void SetClip(const Region*);   // null: none
    const Region& Visible() const; // what can be painted, in pixels of the target

    // The target's pixels for reading, whatever is visible of them; `box` is what will be read.
    Pixels Readable(const RECT& box) const;

    // Colours as they arrive on the target, which may know only black and white.
    uint32_t PixelOf(COLORREF) const;

private:
    friend class Canvas;
    bool m_isMemory = false;
    ContextTarget m_target;
    std::vector<Attributes> m_saved; // its first m_levels count; the others wait to be used again
    size_t m_levels = 0;
    mutable bool m_visibleKnown = false;
    mutable Region m_visible;
};

// One drawing call's hold on the pixels of a context: knows what may be painted, notes what was, and keeps a
// picture that is stored another way up to date.
class Canvas
{
public:
    // `box` is in pixels of the target; `isCovered` says that all of it gets painted whatever it held.
    Canvas(Context&, const RECT& box, bool isCovered = false);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    explicit operator bool() const { return !IsEmpty(m_box); } // anything to paint at all
    const RECT& Box() const { return m_box; }
    // A printed page, for a call that can say what it draws. Else the page takes the pixels as a picture.
    Page* Printed() const;
    bool IsPrinted() const { return m_page && *this; }
    const Pixels& Target() const { return m_pixels; }

    // Calls draw(part) for each visible rectangle within the box.
    template <class Draw> void EachPart(Draw draw) const { EachPart(m_box, draw); }
    template <class Draw> void EachPart(const RECT& box, Draw draw) const
    {
        const RECT inside = Common(box, m_box);
        for (const RECT& rect : m_visible.Rects()) {
            if (rect.top >= inside.bottom)
                break;
            const RECT part = Common(rect, inside);
            if (!IsEmpty(part))
                draw(part);
        }
    }

private:
    const Region& m_visible;
    Surface* m_surface = nullptr;
    Bitmap* m_bitmap = nullptr;
    Page* m_page = nullptr;
    mutable bool m_isTold = false; // to the page
    Pixels m_pixels;
    RECT m_box;
};
}
