// What two programs need for handing something over through the X server: a line to it and a window each. The one that
// has copied owns the "selection"; the other has it put into a property of its window.
#pragma once

#include "screen/ServerAnswer.h"

#include <cstdint>
#include <optional>
#include <string>

#include <xcb/xcb.h>

namespace screen {

class SelectionLine
{
public:
    SelectionLine();
    ~SelectionLine() { xcb_disconnect(line); }
    SelectionLine(const SelectionLine&) = delete;
    SelectionLine& operator=(const SelectionLine&) = delete;

    bool Answers() const { return !xcb_connection_has_error(line); }
    xcb_window_t Owner() const; // of what was copied last; 0: nobody
    xcb_atom_t Named(const std::string&) const;
    // Takes what another program has put into the property; `kind` becomes its type.
    std::string Read(xcb_atom_t& kind) const;

    xcb_connection_t* const line;
    xcb_window_t window = 0;
    xcb_atom_t clipboard = 0, targets = 0, pieces = 0, room = 0; // the last is the property
};

constexpr int kPatience = 1000; // milliseconds for another program to send something

// What the clipboard's owner has in one of its forms; empty when it has none. None: it hangs, or hung up amid it.
std::optional<std::string> AskOwner(const char* form);
}
