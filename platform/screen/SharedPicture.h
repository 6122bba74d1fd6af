// What the real window shows, in memory that the X server reads by itself: a change is shown with one short message
// that waits for no answer.
#pragma once

#include "gdi/Region.h"

#include <memory>

struct SDL_Window;

namespace screen {

class SharedPicture
{
public:
    // Null where the window is no X server's on this machine, or has other pixels than we compose.
    static std::unique_ptr<SharedPicture> For(SDL_Window*, SIZE);
    virtual ~SharedPicture() = default;

    virtual uint32_t* Pixels() const = 0;              // row below row without a gap
    virtual void Show(const gdi::Region& changed) = 0; // brings those pixels to the window
};
}
