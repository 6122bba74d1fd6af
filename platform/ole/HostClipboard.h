// Where this system's clipboard and the machine's own meet. The real window connects them; without one nobody
// outside sees what is copied here.
#pragma once

#include <cstdint>
#include <string>

namespace ole {

struct HostClipboard
{
    // What a program here has copied. Texts are UTF-8; pixels are 0x00rrggbb, row by row from the top.
    void (*putText)(const std::string&);
    void (*putPicture)(int width, int height, const uint32_t* pixels);               // may be null
    void (*putFormatted)(const std::string& rtf, const std::string& text) = nullptr; // null: the text goes alone
};
void ConnectHostClipboard(const HostClipboard*); // null: no longer

// What a program outside has copied. Waits while somebody here holds the clipboard open.
void TakeHostText(const std::string&, const std::string& rtf = {});
void TakeHostPicture(int width, int height, const uint32_t* pixels);
}
