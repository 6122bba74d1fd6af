#include "kernel/Characters.h"

#include <algorithm>

namespace kernel {
namespace {

struct CaseRange
{
    WORD firstUpper, lastUpper, firstLower;
};
// clang-format off
constexpr CaseRange kCases[] = {
    {'A', 'Z', 'a'},
    {0xA2F1, 0xA2FA, 0xA2A1}, // Roman numbers
    {0xA3C1, 0xA3DA, 0xA3E1}, // full-width Latin
    {0xA6A1, 0xA6B8, 0xA6C1}, // Greek
    {0xA7A1, 0xA7C1, 0xA7D1}, // Cyrillic
};
// clang-format on

char* eachCharacter(char* text, WORD (*change)(WORD))
{
    for (char* p = text; *p; p += CharacterLength(p)) {
        const WORD character = change(CharacterAt(p));
        if (character > 0xFF)
            *p = static_cast<char>(character >> 8), p[1] = static_cast<char>(character);
        else
            *p = static_cast<char>(character);
    }
    return text;
}

const char* narrow(const unsigned char* text) { return reinterpret_cast<const char*>(text); }
unsigned char* wide(const char* text) { return reinterpret_cast<unsigned char*>(const_cast<char*>(text)); }

}

WORD LowerCase(WORD character)
{
    for (const CaseRange& range : kCases)
        if (character >= range.firstUpper && character <= range.lastUpper)
            return character - range.firstUpper + range.firstLower;
    return character;
}

WORD UpperCase(WORD character)
{
    for (const CaseRange& range : kCases)
        if (character >= range.firstLower && character - range.firstLower <= range.lastUpper - range.firstUpper)
            return character - range.firstLower + range.firstUpper;
    return character;
}

int CompareNoCase(const char* a, const char* b, size_t bytes)
{
    size_t done = 0;
    while (done < bytes) {
        const WORD first = CharacterAt(a + done), second = CharacterAt(b + done);
        if (first != second) {
            const int difference = LowerCase(first) - LowerCase(second);
            if (difference)
                return difference < 0 ? -1 : 1;
        }
        if (!first)
            return 0;
        done += first > 0xFF ? 2 : 1;
    }
    return 0;
}

size_t CutLength(const char* text, size_t limit)
{
    size_t length = 0;
    while (text[length]) {
        const size_t next = length + CharacterLength(text + length);
        if (next > limit)
            break;
        length = next;
    }
    return length;
}
}

using namespace kernel;

BOOL IsDBCSLeadByte(BYTE byte) { return IsLead(static_cast<char>(byte)); }

LPSTR CharNext(LPCSTR p) { return const_cast<LPSTR>(*p ? p + CharacterLength(p) : p); }

LPSTR CharUpper(LPSTR text)
{
    if (IS_INTRESOURCE(text))
        return reinterpret_cast<LPSTR>(
            static_cast<UINT_PTR>(UpperCase(static_cast<WORD>(reinterpret_cast<UINT_PTR>(text)))));
    return eachCharacter(text, UpperCase);
}

LPSTR CharLower(LPSTR text)
{
    if (IS_INTRESOURCE(text))
        return reinterpret_cast<LPSTR>(
            static_cast<UINT_PTR>(LowerCase(static_cast<WORD>(reinterpret_cast<UINT_PTR>(text)))));
    return eachCharacter(text, LowerCase);
}

int lstrlen(LPCSTR text) { return text ? static_cast<int>(strlen(text)) : 0; }
LPSTR lstrcpy(LPSTR to, LPCSTR from) { return strcpy(to, from); }
int lstrcmpi(LPCSTR a, LPCSTR b) { return CompareNoCase(a, b); }

LPSTR lstrcpyn(LPSTR to, LPCSTR from, int size)
{
    if (size <= 0)
        return to;
    const size_t length = CutLength(from, size - 1);
    memcpy(to, from, length);
    to[length] = 0;
    return to;
}

int _stricmp(const char* a, const char* b) { return CompareNoCase(a, b); }
int _strnicmp(const char* a, const char* b, size_t bytes) { return CompareNoCase(a, b, bytes); }
char* _strupr(char* text) { return eachCharacter(text, UpperCase); }
char* _strlwr(char* text) { return eachCharacter(text, LowerCase); }

char* _strrev(char* text)
{
    char* const end = text + strlen(text);
    for (char* p = text; p < end;) {
        const int length = CharacterLength(p);
        if (length == 2)
            std::swap(p[0], p[1]); // the reversal turns it back
        p += length;
    }
    std::reverse(text, end);
    return text;
}

unsigned char* _mbschr(const unsigned char* text, unsigned int character)
{
    for (const char* p = narrow(text);; p += CharacterLength(p)) {
        if (CharacterAt(p) == character)
            return wide(p);
        if (!*p)
            return nullptr;
    }
}

unsigned char* _mbsrchr(const unsigned char* text, unsigned int character)
{
    const char* found = nullptr;
    for (const char* p = narrow(text);; p += CharacterLength(p)) {
        if (CharacterAt(p) == character)
            found = p;
        if (!*p)
            return found ? wide(found) : nullptr;
    }
}

unsigned char* _mbsstr(const unsigned char* text, const unsigned char* part)
{
    const size_t length = strlen(narrow(part));
    const char* p = narrow(text);
    for (const char* found = p; (found = strstr(found, narrow(part))); ++found) {
        while (p < found)
            p += CharacterLength(p);
        if (p == found && CutLength(found, length) == length)
            return wide(found);
    }
    return nullptr;
}

unsigned char* _mbsinc(const unsigned char* p) { return wide(narrow(p) + CharacterLength(narrow(p))); }

size_t _mbslen(const unsigned char* text)
{
    size_t count = 0;
    for (const char* p = narrow(text); *p; p += CharacterLength(p))
        ++count;
    return count;
}

int _mbscmp(const unsigned char* a, const unsigned char* b) { return strcmp(narrow(a), narrow(b)); }
int _mbsnbicmp(const unsigned char* a, const unsigned char* b, size_t bytes)
{
    return CompareNoCase(narrow(a), narrow(b), bytes);
}
unsigned char* _mbstok(unsigned char* text, const unsigned char* delimiters)
{
    static thread_local unsigned char* rest;
    const auto isDelimiter = [&](const unsigned char* p) { return _mbschr(delimiters, CharacterAt(narrow(p))); };
    unsigned char* start = text ? text : rest;
    while (start && *start && isDelimiter(start))
        start = _mbsinc(start);
    if (!start || !*start)
        return rest = nullptr;
    for (rest = start; *rest && !isDelimiter(rest);)
        rest = _mbsinc(rest);
    if (unsigned char* const end = rest; *end) {
        rest = _mbsinc(end);
        *end = 0;
    }
    return start;
}

unsigned char* _mbslwr(unsigned char* text) { return wide(_strlwr(reinterpret_cast<char*>(text))); }
