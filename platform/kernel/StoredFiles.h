// How every file is written that replaces an older one: that one stays whole until all of the new one has arrived.
#pragma once

#include <string>
#include <string_view>

namespace kernel {

enum class Pace { Sure, Quick }; // whether to wait until a power failure can take nothing back

// Access rights stay, and a link still leads to its file. Returns 0 or what went wrong, as errno says it; then the old
// file is as it was.
int StoreFile(const std::string& machinePath, std::string_view bytes, Pace = Pace::Sure);
int WhyNotStored(const std::string& machinePath); // as far as can be told before; 0: nothing speaks against it
}
