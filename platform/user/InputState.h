// What the person's pointer and keys did and where they stand. Private to user/.
#pragma once

#include "user/Input.h"
#include "user/KeyDetails.h"
#include "user/Queue.h"

#include <memory>

namespace user {

struct InputEvent
{
    enum What { Move, ButtonDown, ButtonUp, Wheel, KeyDown, KeyUp, Character } what;
    input::Button button {};
    int wheelDelta = 0; // 120 for a notch away from the person
    int key = 0;
    bool wasDown = false; // a key that repeats
    bool mute = false;    // a key whose character comes as text of its own
    BYTE character = 0;
    bool ofKey = false; // text of the mute key before it

    POINT at {};
    DWORD time = 0;
    unsigned serial = 0;
    HWND introducedTo = nullptr; // the window that heard of the click before it was taken

    bool IsPointer() const { return what <= ButtonUp; }
    bool IsKey() const { return what >= KeyDown; }
};

struct InputState
{
    std::deque<InputEvent> events;
    unsigned serial = 0;
    POINT pointer {};      // now
    bool moved = false;    // a person moved it at all
    bool takesText = true; // the last mute key became a character: nobody took it for something else
    BYTE now[256] {};      // 0x80 down, 1 toggled
    BYTE keys[256] {};     // as of the message being handled
    RECT cage {};          // ClipCursor
};
InputState& TheInput();

// Where a pointer event goes.
struct Aim
{
    HWND window = nullptr;
    int hit = HTNOWHERE;
};
Aim AimAt(POINT screen);      // asks the windows there with WM_NCHITTEST
HWND WindowAt(POINT screen);  // asks nobody
WPARAM HeldKeys();            // MK_ flags
bool TellLeaving(const Aim&); // tracked windows that the pointer is no longer over

// What a press of the left button began and lasts until it is let go: a scroll bar, a caption, a frame.
// Pointer events feed it in place of the window.
class Press
{
public:
    virtual ~Press() = default;
    virtual void Move(POINT screen) = 0;
    virtual void End(POINT screen, bool cancelled) = 0;
    virtual bool Takes(int /*key*/) const { return false; } // besides Escape, which cancels
    virtual void Key(int) {}
};
void BeginPress(HWND, std::shared_ptr<Press>); // captures the pointer
std::shared_ptr<Press> CurrentPress();
void EndPress(bool cancelled);
void EndCaptureOf(Window&);
}
