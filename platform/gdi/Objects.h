// What is selected into a context: pens, brushes, fonts, bitmaps, regions.
//
// An object lives while its handle is not deleted, or while a context still holds it: deleting a selected one
// only marks it, and it goes when it is selected out.
#pragma once

#include "gdi/Dib.h"
#include "gdi/PixelMemory.h"
#include "gdi/Pixels.h"
#include "gdi/Region.h"
#include "kernel/Handles.h"
#include "kernel/SystemFacts.h"
#include "win/gdi.h"

#include <memory>
#include <vector>

namespace gdi {

class Typeface;

struct Object
{
    explicit Object(kernel::Kind kind_) : kind(kind_) {}
    virtual ~Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    const kernel::Kind kind;
    HGDIOBJ handle = nullptr;
    int uses = 0;         // by contexts and their saved states
    bool shared = false;  // the system's own: deleting it does nothing
    bool deleted = false; // goes with its last use
};

struct Pen : Object
{
    static constexpr auto kKind = kernel::Kind::Pen;
    Pen() : Object(kKind) {}

    UINT style = PS_SOLID; // the kind of line alone
    UINT geometry = 0;     // PS_GEOMETRIC with its ends and joins
    int width = 0;         // as given
    COLORREF colour = 0;
    bool extended = false;     // made by ExtCreatePen: its gaps stay clear
    std::vector<DWORD> dashes; // of PS_USERSTYLE
};

struct Brush : Object
{
    static constexpr auto kKind = kernel::Kind::Brush;
    Brush() : Object(kKind) {}

    UINT style = BS_SOLID;
    COLORREF colour = 0;
    int hatch = 0;
    int systemColour = -1; // follows this system colour
    COLORREF Colour() const { return systemColour < 0 ? colour : kernel::Facts().colours[systemColour]; }
    bool monochrome = false;    // the tile takes the context's text and back colour
    std::vector<uint32_t> tile; // of a pattern
    SIZE tileSize {};
};

struct Font : Object
{
    static constexpr auto kKind = kernel::Kind::Font;
    Font() : Object(kKind) {}

    LOGFONT record {};         // exactly as given
    Typeface* plain = nullptr; // at the size that one unit a pixel gives; found on first use
};

struct Bitmap : Object
{
    static constexpr auto kKind = kernel::Kind::Bitmap;
    Bitmap() : Object(kKind) {}

    // False when the size makes no sense or there is no memory for it. New pixels are black; `later` makes them so
    // only when a call meets them that does not paint over everything.
    bool Create(SIZE, int bits, bool later = false);
    bool CreateSection(const Dib&, const BITMAPINFOHEADER&);

    // A section whose pixels are stored another way than ours is drawn on through a copy: a drawing call fetches
    // what it is about to see and stores what it changed.
    void Fetch(const RECT&);
    void Store(const RECT&);
    bool NeedsFetch() const { return isCopied || m_isDirty; }
    void Overwrite() { m_isDirty = false; } // a call is about to paint over everything

    Pixels pixels;
    int bits = 32;
    bool monochrome = false; // without colours of its own: black and white become a context's text and back colour
    bool hasAlpha = false;   // the high bytes may mean something
    bool isCopied = false;

    std::unique_ptr<Dib> section; // set when the program reaches the pixels too
    BITMAPINFOHEADER sectionHeader {};
    BYTE* SectionBits() const { return m_sectionMemory.Bytes(); }

private:
    PixelMemory m_memory, m_sectionMemory;
    bool m_isDirty = false; // still holds what its memory held before
};

struct RegionObject : Object
{
    static constexpr auto kKind = kernel::Kind::Region;
    RegionObject() : Object(kKind) {}
    Region region;
};

// Null for a dead handle or one of another kind.
template <class T> T* Find(HANDLE handle)
{
    return static_cast<T*>(static_cast<Object*>(kernel::Find(handle, T::kKind)));
}
Object* FindObject(HANDLE);

// Gives the object its handle; null, and the object is gone, when there is none left.
HGDIOBJ Register(std::unique_ptr<Object>);
void Drop(Object*); // one use less

// A use of an object by a context.
template <class T> class Held
{
public:
    Held() = default;
    explicit Held(T* object) : m_object(object) { Take(); }
    Held(const Held& other) : m_object(other.m_object) { Take(); }
    Held(Held&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    Held& operator=(Held other)
    {
        Swap(other);
        return *this;
    }
    ~Held()
    {
        if (m_object)
            Drop(m_object);
    }
    void Swap(Held& other) { std::swap(m_object, other.m_object); }

    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    T* Get() const { return m_object; }
    HGDIOBJ Handle() const { return m_object ? m_object->handle : nullptr; }

private:
    void Take()
    {
        if (m_object)
            ++m_object->uses;
    }
    T* m_object = nullptr;
};

Bitmap* EmptyBitmap();   // what a new memory context holds: one black pixel
HBRUSH CheckeredBrush(); // every other pixel in the context's back colour, the rest in its text colour
}
