#include "text/CText.h"

namespace {

constexpr char kBlanks[] = " \t\n\r";

unsigned char* bytes(char* text) { return reinterpret_cast<unsigned char*>(text); }
const unsigned char* bytes(const char* text) { return reinterpret_cast<const unsigned char*>(text); }

// By character, so that a byte inside a double-byte one keeps its value unless the whole character changes.
std::string lowered(const char* text)
{
    std::string copy = text;
    _mbslwr(bytes(copy.data()));
    return copy;
}
char lowered(char c) { return lowered(std::string(1, c).c_str())[0]; }

typedef char* (*Search)(const char* text, const char* part);

char* removeEach(char* text, const char* part, Search find)
{
    if (!text || !part || !*part)
        return text;
    const size_t length = strlen(part);
    char* to = text;
    const char* from = text;
    while (const char* found = find(from, part)) {
        memmove(to, from, found - from);
        to += found - from;
        from = found + length;
    }
    memmove(to, from, strlen(from) + 1);
    return text;
}

}

char* cstr_replace_char(char* text, char from, char to)
{
    for (char* p = text; p && *p; ++p)
        if (*p == from)
            *p = to;
    return text;
}

char* cstr_replace_char_nocase(char* text, char from, char to)
{
    if (!text)
        return nullptr;
    const std::string copy = lowered(text);
    from = lowered(from);
    for (size_t i = 0; i < copy.size(); ++i)
        if (copy[i] == from)
            text[i] = to;
    return text;
}

char* cstr_remove_char(char* text, char c)
{
    if (text)
        *std::remove(text, text + strlen(text), c) = 0;
    return text;
}

char* cstr_remove_char_nocase(char* text, char c)
{
    if (!text)
        return nullptr;
    const std::string copy = lowered(text);
    c = lowered(c);
    char* to = text;
    for (size_t i = 0; i < copy.size(); ++i)
        if (copy[i] != c)
            *to++ = text[i];
    *to = 0;
    return text;
}

int cstr_count_char(const char* text, char c)
{
    return text ? static_cast<int>(std::count(text, text + strlen(text), c)) : 0;
}

char* cstr_find_nocase(const char* text, const char* part)
{
    if (!text || !part || !*part)
        return const_cast<char*>(text);
    const size_t length = strlen(part);
    for (; *text; ++text)
        if (!_mbsnbicmp(bytes(text), bytes(part), length))
            return const_cast<char*>(text);
    return nullptr;
}

char* cstr_remove(char* text, const char* part)
{
    return removeEach(text, part, [](const char* in, const char* what) {
        return reinterpret_cast<char*>(_mbsstr(bytes(in), bytes(what)));
    });
}

char* cstr_remove_nocase(char* text, const char* part) { return removeEach(text, part, cstr_find_nocase); }

int cstr_replace_nocase(const char* text, const char* from, const char* to, char* out)
{
    if (!text || !from || !to || !*text || !*from || !cstr_find_nocase(text, from))
        return 0;
    std::string result; // apart: out may be the text itself
    while (const char* found = cstr_find_nocase(text, from)) {
        result.append(text, found).append(to);
        text = found + strlen(from);
    }
    result += text;
    if (out)
        memcpy(out, result.c_str(), result.size() + 1);
    return static_cast<int>(result.size());
}

char* cstr_trim_right(char* text, const char* set)
{
    if (!text)
        return nullptr;
    for (size_t length = strlen(text); length && strchr(set ? set : kBlanks, text[length - 1]);)
        text[--length] = 0;
    return text;
}

char* cstr_trim_left(const char* text, const char* set)
{
    return text ? const_cast<char*>(text) + strspn(text, set ? set : kBlanks) : nullptr;
}

char* cstr_trim(char* text, const char* set) { return cstr_trim_left(cstr_trim_right(text, set), set); }

char* cstr_dup(const char* text) { return text ? cstr_dup_n(text, static_cast<unsigned int>(strlen(text))) : nullptr; }

char* cstr_dup_n(const char* text, unsigned int bytes)
{
    if (!text)
        return nullptr;
    char* const copy = new char[static_cast<size_t>(bytes) + 16] {};
    return lstrcpyn(copy, text, static_cast<int>(bytes + 1)); // never half a character
}
