// Where this system's clipboard and the machine's own meet. The real window connects them; without one nobody
// outside sees what is copied here.
#pragma once

#include "win/types.h"

#include <cstdint>
#include <string>
#include <vector>

namespace ole {

enum class Form { Text, Formatted, Picture };

// One thing that was copied, in the forms that it has.
struct Copied
{
    std::string text, rtf; // UTF-8
    SIZE size {};
    std::vector<uint32_t> pixels; // 0x00rrggbb, row by row from the top
};

class HostClipboard
{
public:
    virtual ~HostClipboard() = default;
    virtual void Give(const Copied&) = 0; // by a program here; nothing in it: the clipboard has been emptied
    virtual bool HasNews() = 0;           // a program outside has copied something since the last call
    // Of what that was. It is taken when somebody pastes it, and may not come: the other program may hang, or have
    // ended.
    virtual bool Offers(Form) = 0;
    virtual Copied Take(Form) = 0;
};
void ConnectHostClipboard(HostClipboard*); // null: no longer
}
