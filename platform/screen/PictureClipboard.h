// Pictures on the machine's clipboard, for the windows that carry texts only. It speaks to the X server itself, on
// a thread of its own, since other programs may ask for a picture at any time.
#pragma once

#include "screen/Screen.h"

#include <memory>
#include <optional>

namespace screen {

class PictureClipboard
{
public:
    PictureClipboard(); // without an X server it gives and takes nothing
    ~PictureClipboard();
    void Give(const Picture&);
    std::optional<Picture> Take() const; // what another program has copied, if that is a picture

private:
    class Offer;
    std::unique_ptr<Offer> m_offer;
};
}
