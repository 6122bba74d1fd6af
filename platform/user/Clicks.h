// Presses that follow each other as a double click does: soon, with the same button, at the same place. Private to
// user/.
//
// The second one means what the first one pressed. When that has gone meanwhile, or something has opened over it, the
// press is left over: whoever lies there now hears nothing of it. So a double click in a list that closes at once does
// not press the button below it, nor one on a button the dialog that it opens.
#pragma once

#include "user/InputState.h"

namespace user {

void NoteClick(const InputEvent& press, HWND told);
bool EndsDoubleClick(const InputEvent& press, HWND told);
bool IsLeftOver(const InputEvent&, HWND told); // also the release after such a press
void NoteHidden();                             // after each change of what can be seen
}
