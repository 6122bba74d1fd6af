// Cursors and icons, as the machine shows them outside our picture.
#pragma once

#include "win/types.h"

#include <map>

struct SDL_Cursor;
struct SDL_Window;

namespace screen {

class RealCursors
{
public:
    RealCursors(); // the machine has looks of its own for the usual ones
    ~RealCursors();
    RealCursors(const RealCursors&) = delete;
    RealCursors& operator=(const RealCursors&) = delete;
    void Show(HCURSOR); // null: none

private:
    SDL_Cursor* For(HCURSOR);

    HCURSOR m_shown = nullptr;
    std::map<HCURSOR, SDL_Cursor*> m_known;
};

void ShowIcon(SDL_Window*, HICON); // on its title bar and wherever the desktop names its windows
}
