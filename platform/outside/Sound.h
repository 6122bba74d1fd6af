// What plays a sound for the user: the machine's loudspeaker, or a test's function.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace outside {

struct Sound
{
    std::string name;      // the file as the caller named it, or "#" and the resource's number
    std::string_view wave; // a WAV file; empty: the sound that plays ends, and no other begins
    bool waits;            // until it has ended
};

typedef std::function<bool(const Sound&)> Player; // false when it cannot be played
void SetPlayer(Player);                           // none: the loudspeaker
}
