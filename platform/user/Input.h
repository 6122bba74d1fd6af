// Where the machine's pointer and keys enter. The real window and the tests call these same functions; the
// events wait in the input queue until GetMessage or PeekMessage turns them into messages.
#pragma once

#include "win/types.h"

namespace user::input {

enum class Button { Left, Right, Middle };

void MovePointer(POINT screen); // beyond the edges only while a window holds the mouse
void LeaveScreen();             // the pointer went to another program's window
void Press(Button);
void Release(Button);
void ForgetClick();        // the next press begins anew: it is no double click
bool IsThirdClick();       // the last press came right after a double click
void TurnWheel(int delta); // 120 for a notch away from the person

// Also makes the character that the key types, unless the machine's text for it follows.
void PressKey(int virtualKey, bool textFollows = false);
void ReleaseKey(int virtualKey);
// GBK, as an input method delivers it: a double-byte character is two WM_CHAR. The text of the key before, which was
// said to follow, goes when somebody takes that key.
void Type(const char* text, bool ofKey = false);

void SwitchProgram(bool here); // the person turns to another program, or comes back to this one
}
