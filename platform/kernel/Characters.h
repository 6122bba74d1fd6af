// Steps through GBK text and changes case, a double-byte character at a time.
#pragma once

#include "win/types.h"

namespace kernel {

inline bool IsLead(char byte) { return static_cast<BYTE>(byte) >= 0x81 && static_cast<BYTE>(byte) <= 0xFE; }
inline bool IsTrail(char byte)
{
    const BYTE b = static_cast<BYTE>(byte);
    return b >= 0x40 && b != 0x7F && b != 0xFF;
}

// Bytes of the character at p: 1 or 2. A lead byte without its second half counts alone.
inline int CharacterLength(const char* p) { return IsLead(p[0]) && IsTrail(p[1]) ? 2 : 1; }

// The character at p as a number, its lead byte high.
inline WORD CharacterAt(const char* p)
{
    const BYTE first = static_cast<BYTE>(p[0]);
    return CharacterLength(p) == 2 ? static_cast<WORD>(first << 8 | static_cast<BYTE>(p[1])) : first;
}

WORD LowerCase(WORD character); // Latin, and full-width Latin, Greek, Cyrillic and Roman numbers
WORD UpperCase(WORD character);

// Below, at or above 0, looking at no more than that many bytes of each.
int CompareNoCase(const char* a, const char* b, size_t bytes = SIZE_MAX);

// The largest length up to the limit at which the text can be cut.
size_t CutLength(const char* text, size_t limit);
}
