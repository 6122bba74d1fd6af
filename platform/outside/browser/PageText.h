// What comes over the wire, as a page in UTF-8.
#pragma once

#include "kernel/ShownText.h"
#include "outside/browser/Fetch.h"

namespace outside {

using kernel::Shown; // as it is drawn and copied

std::string Lower(std::string);                                             // in small letters
std::string ToUtf8(const Fetch&);                                           // in whatever code page it came
bool IsShown(const Fetch&);                                                 // as a page, or as why there is none
std::string PageOf(const Fetch&);                                           // plain texts, pictures and failures too
std::string ApologyFor(const std::string& address, const std::string& why); // both in UTF-8
}
