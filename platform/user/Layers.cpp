/*
 * Lists the shown top-level windows for whoever composes the screen, gathers the areas that went
 * stale, and hands out the composed outcome.
 */
#include "user/Layers.h"

#include "user/Window.h"

#include <algorithm>

namespace user {

static ComposedScreen g_composed;
void SetComposedScreen(ComposedScreen composed) { g_composed = composed; }
gdi::Surface* TheScreen() { return g_composed ? &g_composed() : nullptr; }

void StaleOnScreen(const RECT& screen) { Shared().staleScreen |= screen; }
// Taking also empties the region, so the next call starts from nothing.
Region TakeStaleScreen() { return std::exchange(Shared().staleScreen, Region()); }

std::vector<LayerOnScreen> Layers()
{
    std::vector<LayerOnScreen> layers;
    for (const Window* w = Shared().desktop->first; w; w = w->next) {
        if (!w->IsVisible() || !w->surface)
            continue;
        RECT place = w->place; // as far as there are pixels
        place.right = std::min(place.right, place.left + w->surface->Width());
        place.bottom = std::min(place.bottom, place.top + w->surface->Height());
        // The layer borrows the window's surface and shape: use it before the window changes or
        // goes.
        LayerOnScreen layer {w->surface.get(), place, w->shape.get()};
        if (w->exStyle & WS_EX_LAYERED) {
            // A layered window whose attributes were not set yet is fully transparent.
            layer.alpha = w->layer.flags ? w->layer.alpha : 0;
            layer.hasKey = w->layer.flags & LWA_COLORKEY;
            layer.key = w->layer.key;
        }
        layers.push_back(layer);
    }
    return layers;
}
}
