/*
 * Shows the program's cursors and window icons through SDL. RealCursors maps handles to SDL
 * cursors: the usual ones are entered at the start with the looks of the system, others are drawn
 * from their icon when first shown. Both cursors and title bar icons get their pixels from
 * surfaceOf.
 */
#include "screen/RealIcons.h"

#include "gdi/Icons.h"

#include <SDL.h>

namespace screen {
namespace {

constexpr struct
{
    int name;
    SDL_SystemCursor look;
} kUsual[] = {
    {32512, SDL_SYSTEM_CURSOR_ARROW},     {32513, SDL_SYSTEM_CURSOR_IBEAM},    {32514, SDL_SYSTEM_CURSOR_WAIT},
    {32515, SDL_SYSTEM_CURSOR_CROSSHAIR}, {32642, SDL_SYSTEM_CURSOR_SIZENWSE}, {32643, SDL_SYSTEM_CURSOR_SIZENESW},
    {32644, SDL_SYSTEM_CURSOR_SIZEWE},    {32645, SDL_SYSTEM_CURSOR_SIZENS},   {32646, SDL_SYSTEM_CURSOR_SIZEALL},
    {32648, SDL_SYSTEM_CURSOR_NO},        {32649, SDL_SYSTEM_CURSOR_HAND},     {32650, SDL_SYSTEM_CURSOR_WAITARROW},
};

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

Surface surfaceOf(const gdi::Icon& icon)
{
    Surface surface(SDL_CreateRGBSurfaceWithFormat(0, icon.size.cx, icon.size.cy, 32, SDL_PIXELFORMAT_ARGB8888),
                    SDL_FreeSurface);
    if (!surface)
        return surface;
    for (int y = 0; y < icon.size.cy; ++y) {
        // A row may be longer than its pixels, so rows are found by the pitch, which counts bytes.
        auto* const row =
            reinterpret_cast<uint32_t*>(static_cast<BYTE*>(surface->pixels) + ptrdiff_t(y) * surface->pitch);
        for (int x = 0; x < icon.size.cx; ++x) {
            const size_t at = static_cast<size_t>(y) * icon.size.cx + x;
            // Without alpha the mask decides: a marked pixel becomes 0, wholly transparent,
            // another opaque, as 0x123456 becomes 0xFF123456.
            row[x] = icon.hasAlpha ? icon.colours[at] : icon.clear[at] ? 0 : icon.colours[at] | 0xFF000000;
        }
    }
    return surface;
}
}

RealCursors::RealCursors()
{
    for (const auto& usual : kUsual)
        m_known[LoadCursor(nullptr, MAKEINTRESOURCE(usual.name))] = SDL_CreateSystemCursor(usual.look);
}

RealCursors::~RealCursors()
{
    for (const auto& [handle, cursor] : m_known)
        SDL_FreeCursor(cursor);
}

void RealCursors::Show(HCURSOR cursor)
{
    if (cursor == m_shown)
        return;
    m_shown = cursor;
    SDL_ShowCursor(cursor ? SDL_ENABLE : SDL_DISABLE);
    if (cursor)
        SDL_SetCursor(For(cursor));
}

SDL_Cursor* RealCursors::For(HCURSOR handle)
{
    // A new handle is entered with null at first. If no icon is found it stays null, and the
    // search is not repeated.
    const auto [known, isNew] = m_known.try_emplace(handle);
    // SDL copies the pixels, so the surface may go at the end of this statement.
    if (const gdi::Icon* icon = isNew ? gdi::Icon::Find(handle) : nullptr)
        known->second = SDL_CreateColorCursor(surfaceOf(*icon).get(), icon->hotSpot.x, icon->hotSpot.y);
    return known->second;
}

void ShowIcon(SDL_Window* window, HICON handle)
{
    if (const gdi::Icon* icon = gdi::Icon::Find(handle))
        SDL_SetWindowIcon(window, surfaceOf(*icon).get());
}
}
