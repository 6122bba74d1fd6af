// What opens an address or a document for the user: the machine's own opener, or a test's function.
#pragma once

#include <functional>
#include <string>

namespace outside {

// Gets the address or file as the caller named it; false when it cannot be opened.
typedef std::function<bool(const std::string& target)> Opener;
void SetOpener(Opener); // none: the machine's own
}
