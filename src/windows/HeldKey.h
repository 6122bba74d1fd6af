// A key that is held tells of itself again and again. One that commands is heard once: by its next message another
// record may stand where the first one was.
#pragma once

#include "ZAMCommon.h"

inline bool IsRepetition(UINT keyFlags) { return keyFlags & 0x4000; } // the flags of OnKeyDown: it was down already
