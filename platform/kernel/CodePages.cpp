#include "kernel/Characters.h"
#include "kernel/Text.h"

#include <algorithm>
#include <array>
#include <iconv.h>

namespace kernel {
namespace {

constexpr char32_t kBad = 0xFFFFFFFF;

// One double-byte code page. The machine's converter fills the table once; after that a character is a look-up.
class DoubleByte
{
public:
    explicit DoubleByte(std::initializer_list<const char*> names) // a later one adds what those before it lack
    {
        for (const char* name : names) {
            const iconv_t converter = iconv_open("UTF-16LE", name);
            for (unsigned lead = 0x80; lead <= 0xFE; ++lead) {
                Learn(converter, lead, 1);
                for (unsigned trail = 0x40; trail <= 0xFE; ++trail)
                    Learn(converter, lead << 8 | trail, 2);
            }
            if (converter != iconv_t(-1))
                iconv_close(converter);
        }
    }

    char32_t Decode(const char*& p, const char* end) const
    {
        const char lead = *p++;
        if (static_cast<BYTE>(lead) < 0x80)
            return lead;
        const bool pair = IsLead(lead) && p < end && IsTrail(*p);
        const WORD code =
            pair ? static_cast<WORD>(static_cast<BYTE>(lead) << 8 | static_cast<BYTE>(*p++)) : static_cast<BYTE>(lead);
        return m_wide[code] ? m_wide[code] : kBad;
    }

    int Encode(char32_t character, char* bytes) const
    {
        if (character < 0x80)
            return *bytes = static_cast<char>(character), 1;
        const WORD code = character < 0x10000 ? m_narrow[character] : 0;
        if (code < 0x100)
            return *bytes = static_cast<char>(code), code ? 1 : 0;
        bytes[0] = static_cast<char>(code >> 8);
        bytes[1] = static_cast<char>(code);
        return 2;
    }

private:
    void Learn(iconv_t converter, unsigned code, size_t length)
    {
        if (m_wide[code])
            return;
        char bytes[2] = {static_cast<char>(length == 2 ? code >> 8 : code), static_cast<char>(code)};
        char* in = bytes;
        WCHAR wide[4];
        char* out = reinterpret_cast<char*>(wide);
        size_t inLeft = length, outLeft = sizeof wide;
        iconv(converter, nullptr, nullptr, nullptr, nullptr);
        if (iconv(converter, &in, &inLeft, &out, &outLeft) == size_t(-1) || outLeft != sizeof wide - sizeof(WCHAR))
            return;
        m_wide[code] = wide[0];
        const bool twin = code == 0xA2CC || code == 0xA2CE; // Big5 has these two again among the common characters
        if (!m_narrow[wide[0]] && !twin)
            m_narrow[wide[0]] = static_cast<WORD>(code);
    }

    std::array<WCHAR, 0x10000> m_wide {};
    std::array<WORD, 0x10000> m_narrow {};
};

struct Western
{
    char32_t Decode(const char*& p, const char*) const
    {
        const BYTE byte = static_cast<BYTE>(*p++);
        return byte < 0x80 || byte >= 0xA0 ? byte : kMarks[byte - 0x80] ? kMarks[byte - 0x80] : kBad;
    }
    int Encode(char32_t character, char* bytes) const
    {
        const WCHAR* const mark = std::find(kMarks, std::end(kMarks), character);
        const bool isMark = character && mark != std::end(kMarks);
        *bytes = static_cast<char>(isMark ? 0x80 + (mark - kMarks) : character);
        return isMark || character < 0x80 || (character >= 0xA0 && character < 0x100);
    }
    static constexpr WCHAR kMarks[32] = {0x20AC, 0,      0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                         0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0,      0x017D, 0,
                                         0,      0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                         0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0,      0x017E, 0x0178};
};

struct Utf8
{
    char32_t Decode(const char*& p, const char* end) const
    {
        const BYTE lead = static_cast<BYTE>(*p++);
        if (lead < 0x80)
            return lead;
        const int more = lead < 0xC2 || lead > 0xF4 ? 0 : lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
        char32_t character = lead & (0x3F >> more);
        for (int i = 0; i < more; ++i, ++p) {
            if (p == end || (*p & 0xC0) != 0x80)
                return kBad;
            character = character << 6 | (*p & 0x3F);
        }
        static constexpr char32_t kFirst[] = {kBad, 0x80, 0x800, 0x10000};
        const bool surrogate = character >= 0xD800 && character < 0xE000;
        return character < kFirst[more] || character > 0x10FFFF || surrogate ? kBad : character;
    }

    int Encode(char32_t character, char* bytes) const
    {
        const int more = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
        static constexpr BYTE kLead[] = {0, 0xC0, 0xE0, 0xF0};
        bytes[0] = static_cast<char>(kLead[more] | character >> (6 * more));
        for (int i = 1; i <= more; ++i)
            bytes[i] = static_cast<char>(0x80 | (character >> (6 * (more - i)) & 0x3F));
        return more + 1;
    }
};

const DoubleByte& gbk()
{
    // Compilers write GB18030, which has some signs in two bytes that the system's page has in one, as €, or not at
    // all.
    static const DoubleByte* const page = new DoubleByte({"CP936", "GB18030"});
    return *page;
}
const DoubleByte& big5()
{
    static const DoubleByte* const page = new DoubleByte({"CP950"});
    return *page;
}

// Calls the function with the code page's converter; false for a page that is not known.
template <class Function> bool withPage(UINT codePage, Function function)
{
    switch (codePage) {
    case CP_ACP:
    case CP_OEMCP:
    case CP_THREAD_ACP:
    case kGbk: function(gbk(), u'?'); return true;
    case kBig5: function(big5(), u'?'); return true;
    case kWestern: function(Western(), u'?'); return true;
    case CP_UTF8: function(Utf8(), u'\xFFFD'); return true;
    default: return false;
    }
}

// Hands each UTF-16 unit to the taker. False when a character was bad and had to be replaced.
template <class Page, class Take> bool widen(const Page& page, std::string_view text, WCHAR replacement, Take take)
{
    bool good = true;
    const char* const end = text.data() + text.size();
    for (const char* p = text.data(); p < end;) {
        char32_t character = page.Decode(p, end);
        if (character == kBad) {
            good = false;
            character = replacement;
        }
        if (character < 0x10000) {
            take(static_cast<WCHAR>(character));
        } else {
            take(static_cast<WCHAR>(0xD7C0 + (character >> 10)));
            take(static_cast<WCHAR>(0xDC00 + (character & 0x3FF)));
        }
    }
    return good;
}

char32_t nextCharacter(const WCHAR*& p, const WCHAR* end)
{
    const char32_t unit = *p++;
    if (unit < 0xD800 || unit > 0xDFFF)
        return unit;
    if (unit > 0xDBFF || p == end || *p < 0xDC00 || *p > 0xDFFF)
        return kBad;
    return 0x10000 + ((unit - 0xD800) << 10) + (*p++ - 0xDC00);
}

// Hands the bytes of each character to the taker. False when a character has no equivalent and was replaced.
template <class Page, class Take>
bool narrow(const Page& page, std::u16string_view text, std::string_view replacement, Take take)
{
    bool good = true;
    const WCHAR* const end = text.data() + text.size();
    for (const WCHAR* p = text.data(); p < end;) {
        const char32_t character = nextCharacter(p, end);
        char bytes[4];
        if (const int length = character == kBad ? 0 : page.Encode(character, bytes)) {
            take({bytes, static_cast<size_t>(length)});
        } else {
            good = false;
            take(replacement);
        }
    }
    return good;
}

int fail(DWORD error)
{
    SetLastError(error);
    return 0;
}

}

std::u16string Widen(std::string_view text, UINT codePage)
{
    std::u16string wide;
    wide.reserve(text.size());
    withPage(codePage, [&](const auto& page, WCHAR replacement) {
        widen(page, text, replacement, [&](WCHAR unit) { wide += unit; });
    });
    return wide;
}

std::string Narrow(std::u16string_view text, UINT codePage)
{
    std::string narrowed;
    narrowed.reserve(text.size() * 2);
    withPage(codePage, [&](const auto& page, WCHAR) {
        narrow(page, text, "?", [&](std::string_view bytes) { narrowed += bytes; });
    });
    return narrowed;
}

std::string ToMachinePath(LPCSTR name)
{
    std::string path = Convert(name ? name : "", kGbk, CP_UTF8);
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}

std::string FromMachinePath(std::string_view path) { return Convert(path, CP_UTF8, kGbk); }
}

using namespace kernel;

int MultiByteToWideChar(UINT codePage, DWORD flags, LPCSTR text, int bytes, LPWSTR out, int size)
{
    if (!text || !bytes || size < 0 || (size && !out))
        return fail(ERROR_INVALID_PARAMETER);
    const std::string_view whole(text, bytes < 0 ? strlen(text) + 1 : bytes);
    int length = 0;
    bool good = true;
    const bool known = withPage(codePage, [&](const auto& page, WCHAR replacement) {
        good = widen(page, whole, replacement, [&](WCHAR unit) {
            if (length < size)
                out[length] = unit;
            ++length;
        });
    });
    if (!known)
        return fail(ERROR_INVALID_PARAMETER);
    if (!good && (flags & MB_ERR_INVALID_CHARS))
        return fail(ERROR_NO_UNICODE_TRANSLATION);
    return size && length > size ? fail(ERROR_INSUFFICIENT_BUFFER) : length;
}

int WideCharToMultiByte(UINT codePage, DWORD, LPCWSTR text, int length, LPSTR out, int size, LPCSTR fallback,
                        BOOL* usedFallback)
{
    if (!text || !length || size < 0 || (size && !out))
        return fail(ERROR_INVALID_PARAMETER);
    const std::u16string_view whole(text, length < 0 ? std::char_traits<WCHAR>::length(text) + 1 : length);
    int bytes = 0;
    bool good = true;
    const bool known = withPage(codePage, [&](const auto& page, WCHAR) {
        good = narrow(page, whole, fallback ? fallback : "?", [&](std::string_view character) {
            const int count = static_cast<int>(character.size());
            if (bytes + count <= size)
                memcpy(out + bytes, character.data(), count);
            bytes += count;
        });
    });
    if (!known)
        return fail(ERROR_INVALID_PARAMETER);
    if (usedFallback)
        *usedFallback = !good;
    return size && bytes > size ? fail(ERROR_INSUFFICIENT_BUFFER) : bytes;
}
