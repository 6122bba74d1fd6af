#include "text/ChineseText.h"

namespace {

constexpr UINT kGbk = 936, kBig5 = 950;
constexpr LCID kChinese = 0x0804;

// Goes through the text in place, so a character gets no more bytes than it had: the one that needs more, the euro
// sign, becomes "?".
void convert(char* text, UINT from, UINT to)
{
    if (!text)
        return;
    char* out = text;
    for (const char *p = text, *next; *p; p = next) {
        next = CharNext(p);
        const int room = static_cast<int>(next - p);
        WCHAR wide[2];
        const int units = MultiByteToWideChar(from, 0, p, room, wide, 2);
        char character[4];
        const int bytes = WideCharToMultiByte(to, 0, wide, units, character, sizeof character, "?", nullptr);
        if (bytes > 0 && bytes <= room)
            out = std::copy_n(character, bytes, out);
        else
            *out++ = '?';
    }
    *out = 0;
}

void map(char* text, DWORD form)
{
    if (!text || !*text)
        return;
    const int length = lstrlen(text);
    std::vector<char> mapped(length);
    if (LCMapString(kChinese, form, text, length, mapped.data(), length) == length)
        memcpy(text, mapped.data(), length);
}

}

void BIG52GBK(char* text) { convert(text, kBig5, kGbk); }
void GBK2BIG5(char* text) { convert(text, kGbk, kBig5); }
void GB2GBK(char* text) { map(text, LCMAP_TRADITIONAL_CHINESE); }
void GBK2GB(char* text) { map(text, LCMAP_SIMPLIFIED_CHINESE); }

const char* _F(const char* text) { return text; }
const char* _J(const char* text) { return text; }
const char* _FFONT(const char* fontName) { return fontName; }
