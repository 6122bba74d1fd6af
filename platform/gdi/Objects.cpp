/*
 * Keeps the life of pens, brushes, fonts, bitmaps and regions, and answers the calls that select,
 * describe and delete them. Register ties an object to a handle, and FindObject leads from the
 * handle back to it. Contexts count their uses through Held; an object is destroyed once it is
 * both marked deleted and without uses, whichever comes last, in DeleteObject or in Drop. Stock
 * objects are marked shared, which makes DeleteObject leave them alone.
 */
#include "gdi/Context.h"

#include "kernel/SystemFacts.h"

#include <array>
#include <cstdio>

namespace gdi {

// Only the kinds listed here derive from Object, so only for them is the cast right. Handles of
// other kinds, such as contexts and icons, give null.
Object* FindObject(HANDLE handle)
{
    const kernel::Kind kind = kernel::KindOf(handle);
    switch (kind) {
    case kernel::Kind::Pen:
    case kernel::Kind::Brush:
    case kernel::Kind::Font:
    case kernel::Kind::Bitmap:
    case kernel::Kind::Region: return static_cast<Object*>(kernel::Find(handle, kind));
    default: return nullptr;
    }
}

// The handle goes first, so that it never leads to freed memory.
static void destroy(Object* object)
{
    kernel::Unregister(object->handle);
    delete object;
}

HGDIOBJ Register(std::unique_ptr<Object> object)
{
    // The unique_ptr lets go only once there is a handle; without one it still owns the object and
    // frees it on return.
    object->handle = kernel::Register(object->kind, object.get());
    return object->handle ? object.release()->handle : nullptr;
}

void Drop(Object* object)
{
    // A brush deleted while selected once has uses 1 and deleted set; selecting it out brings uses
    // to 0 and destroys it here. One that was not deleted stays, ready to be selected again.
    if (--object->uses == 0 && object->deleted)
        destroy(object);
}

namespace {

template <class T> HGDIOBJ share(std::unique_ptr<T> object)
{
    // Set before the handle exists, so that no one can reach the object while it could still be
    // deleted.
    object->shared = true;
    return Register(std::move(object));
}

HGDIOBJ stockBrush(UINT style, COLORREF colour)
{
    auto brush = std::make_unique<Brush>();
    brush->style = style;
    brush->colour = colour;
    return share(std::move(brush));
}

HGDIOBJ stockPen(UINT style, COLORREF colour)
{
    auto pen = std::make_unique<Pen>();
    pen->style = style;
    pen->colour = colour;
    return share(std::move(pen));
}

HGDIOBJ stockFont(const char* face, int height, BYTE pitch)
{
    // A positive height is that of the whole character cell, a negative one that of the characters
    // without the leading above them.
    auto font = std::make_unique<Font>();
    font->record.lfHeight = height;
    font->record.lfWeight = FW_NORMAL;
    font->record.lfCharSet = GB2312_CHARSET;
    font->record.lfPitchAndFamily = pitch;
    snprintf(font->record.lfFaceName, LF_FACESIZE, "%s", face);
    return share(std::move(font));
}

HGDIOBJ makeStock(int which)
{
    switch (which) {
    case WHITE_BRUSH: return stockBrush(BS_SOLID, RGB(255, 255, 255));
    case LTGRAY_BRUSH: return stockBrush(BS_SOLID, RGB(192, 192, 192));
    case GRAY_BRUSH: return stockBrush(BS_SOLID, RGB(128, 128, 128));
    case DKGRAY_BRUSH: return stockBrush(BS_SOLID, RGB(64, 64, 64));
    case BLACK_BRUSH: return stockBrush(BS_SOLID, 0);
    case NULL_BRUSH: return stockBrush(BS_NULL, 0);
    case WHITE_PEN: return stockPen(PS_SOLID, RGB(255, 255, 255));
    case BLACK_PEN: return stockPen(PS_SOLID, 0);
    case NULL_PEN: return stockPen(PS_NULL, 0);
    case SYSTEM_FONT:
    case DEVICE_DEFAULT_FONT: return stockFont("System", 16, VARIABLE_PITCH | FF_SWISS);
    case OEM_FIXED_FONT:
    case ANSI_FIXED_FONT:
    case SYSTEM_FIXED_FONT: return stockFont("宋体", 12, FIXED_PITCH | FF_MODERN);
    case ANSI_VAR_FONT:
    case DEFAULT_GUI_FONT: return stockFont("宋体", -12, VARIABLE_PITCH | FF_SWISS);
    // Numbers without an object here, DEFAULT_PALETTE among them, leave a null in the table of
    // GetStockObject.
    default: return nullptr;
    }
}

UINT typeOf(const Object& object)
{
    switch (object.kind) {
    case kernel::Kind::Pen: return static_cast<const Pen&>(object).extended ? OBJ_EXTPEN : OBJ_PEN;
    case kernel::Kind::Brush: return OBJ_BRUSH;
    case kernel::Kind::Font: return OBJ_FONT;
    case kernel::Kind::Bitmap: return OBJ_BITMAP;
    default: return OBJ_REGION;
    }
}

template <class Record> int give(const Record& record, int size, void* to)
{
    // Without a place to write to, the answer is the size needed. Otherwise as much is copied as
    // fits: of a LOGPEN of 16 bytes a caller with room for 10 gets 10, and a negative size gives
    // 0.
    if (!to)
        return sizeof record;
    size = std::clamp(size, 0, int(sizeof record));
    memcpy(to, &record, size);
    return size;
}

BITMAP describe(const Bitmap& bitmap)
{
    const SIZE size = bitmap.pixels.size;
    if (bitmap.section)
        return {0, size.cx, size.cy, int(bitmap.section->pitch), 1, WORD(bitmap.bits), bitmap.SectionBits()};
    // Rows are rounded up to whole 16-bit words: 17 pixels of one bit give (17 + 15) / 16 * 2 = 4
    // bytes. The pixels have no address to give, unlike those of a section.
    return {0, size.cx, size.cy, (size.cx * bitmap.bits + 15) / 16 * 2, 1, WORD(bitmap.bits), nullptr};
}

int giveBitmap(const Bitmap& bitmap, int size, void* to)
{
    // The longer record goes only to a caller with room for all of it. Asking for the size with a
    // null pointer therefore gives that of BITMAP, even for a section.
    if (!bitmap.section || !to || size < int(sizeof(DIBSECTION)))
        return give(describe(bitmap), size, to);
    DIBSECTION section {describe(bitmap), bitmap.sectionHeader, {}, nullptr, 0};
    if (bitmap.sectionHeader.biCompression == BI_BITFIELDS)
        std::copy_n(bitmap.section->masks, 3, section.dsBitfields);
    return give(section, size, to);
}

int givePen(const Pen& pen, int size, void* to)
{
    return give(LOGPEN {pen.style | pen.geometry, {pen.width, 0}, pen.colour}, size, to);
}

template <class T> HGDIOBJ select(Held<T>& place, Object* object)
{
    // Read before the assignment, which may destroy the old object if it was already deleted. The
    // new use is counted before the old one is dropped, so selecting the same object again goes
    // from 1 to 2 and back and never touches 0.
    const HGDIOBJ old = place.Handle();
    place = Held(static_cast<T*>(object));
    return old;
}

}
}

using namespace gdi;

HGDIOBJ GetStockObject(int which)
{
    // Made together on the first call and kept, so a number gives the same handle each time.
    static const auto objects = [] {
        std::array<HGDIOBJ, DEFAULT_GUI_FONT + 1> made;
        for (size_t i = 0; i < made.size(); ++i)
            made[i] = makeStock(int(i));
        return made;
    }();
    return which >= 0 && which <= DEFAULT_GUI_FONT ? objects[which] : nullptr;
}

HGDIOBJ SelectObject(HDC handle, HGDIOBJ chosen)
{
    Context* dc = Context::Find(handle);
    Object* object = FindObject(chosen);
    if (!dc || !object)
        return nullptr;
    switch (object->kind) {
    case kernel::Kind::Pen: return select(dc->now.pen, object);
    case kernel::Kind::Brush: return select(dc->now.brush, object);
    case kernel::Kind::Font: return select(dc->now.font, object);
    case kernel::Kind::Bitmap: {
        // Only a memory context can change its bitmap.
        if (!dc->IsMemory())
            return nullptr;
        const HGDIOBJ old = dc->now.bitmap.Handle();
        dc->SelectBitmap(static_cast<Bitmap*>(object));
        return old;
    }
    case kernel::Kind::Region:
        // For a region the answer is not an old handle but the kind of clip region that results,
        // as a number.
        return reinterpret_cast<HGDIOBJ>(intptr_t(SelectClipRgn(handle, static_cast<HRGN>(chosen))));
    default: return nullptr;
    }
}

HGDIOBJ GetCurrentObject(HDC handle, UINT kind)
{
    const Context* dc = Context::Find(handle);
    if (!dc)
        return nullptr;
    switch (kind) {
    case OBJ_PEN:
    case OBJ_EXTPEN: return dc->now.pen.Handle();
    case OBJ_BRUSH: return dc->now.brush.Handle();
    case OBJ_FONT: return dc->now.font.Handle();
    case OBJ_BITMAP: return dc->now.bitmap.Handle();
    default: return nullptr;
    }
}

UINT GetObjectType(HGDIOBJ handle)
{
    // Contexts are asked for first, because FindObject does not know them.
    if (const Context* dc = Context::Find(static_cast<HDC>(handle)))
        return dc->IsMemory() ? OBJ_MEMDC : OBJ_DC;
    const Object* object = FindObject(handle);
    return object ? typeOf(*object) : 0;
}

int GetObject(HGDIOBJ handle, int size, void* record)
{
    const Object* object = FindObject(handle);
    if (!object)
        return 0;
    switch (object->kind) {
    case kernel::Kind::Pen: return givePen(static_cast<const Pen&>(*object), size, record);
    case kernel::Kind::Brush: {
        const auto& brush = static_cast<const Brush&>(*object);
        // Colour() is asked instead of the field, so a brush that follows a system colour reports
        // the present one.
        return give(LOGBRUSH {brush.style, brush.Colour(), brush.hatch}, size, record);
    }
    case kernel::Kind::Font: return give(static_cast<const Font&>(*object).record, size, record);
    case kernel::Kind::Bitmap: return giveBitmap(static_cast<const Bitmap&>(*object), size, record);
    default: return 0;
    }
}

BOOL DeleteObject(HGDIOBJ handle)
{
    Object* object = FindObject(handle);
    if (!object)
        return FALSE;
    if (object->shared)
        return TRUE;
    // An object still selected somewhere is only marked, and the call succeeds all the same; Drop
    // finishes the work.
    object->deleted = true;
    if (!object->uses)
        destroy(object);
    return TRUE;
}
