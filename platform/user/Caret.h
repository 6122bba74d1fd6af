// Where the screen inverts its pixels for the caret.
#pragma once

#include "gdi/Region.h"

namespace user {
struct Window;

gdi::Region CaretOnScreen(); // empty while it is hidden or dark
void EndCaretOf(Window&);
}
