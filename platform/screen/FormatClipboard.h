// Pictures and formatted texts on the machine's clipboard, for the windows that carry plain texts only. It speaks to
// the X server itself, on a thread of its own, since other programs may ask at any time.
#pragma once

#include "screen/Screen.h"

#include <memory>
#include <optional>
#include <string>

namespace screen {

class FormatClipboard
{
public:
    FormatClipboard(); // without an X server it gives and takes nothing
    ~FormatClipboard();
    void Give(const Picture&);
    void Give(const std::string& rtf, const std::string& text); // the text in UTF-8
    bool HasNews(); // another program has copied something since the last call
    // What it has copied, if that is one.
    std::optional<Picture> TakePicture() const;
    std::string TakeRtf() const;

private:
    class Offer;
    std::unique_ptr<Offer> m_offer;
    std::string m_seen; // who copied last, and when
};
}
