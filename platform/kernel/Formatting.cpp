#include "kernel/Characters.h"
#include "kernel/Text.h"
#include "win/crt.h"

#include <algorithm>
#include <array>
#include <bit>
#include <charconv>
#include <string_view>

using namespace kernel;

namespace {

// Takes a text into a buffer and counts what does not fit.
class Sink
{
public:
    Sink(char* text, size_t size) : m_text(text), m_room(size ? size - 1 : 0), m_size(size) {}

    void Put(char c)
    {
        if (m_length < m_room)
            m_text[m_length] = c;
        ++m_length;
    }
    void Put(std::string_view part)
    {
        if (m_length < m_room)
            memcpy(m_text + m_length, part.data(), std::min(part.size(), m_room - m_length));
        m_length += part.size();
    }
    void Fill(char c, ptrdiff_t count)
    {
        if (count <= 0)
            return;
        if (m_length < m_room)
            memset(m_text + m_length, c, std::min<size_t>(count, m_room - m_length));
        m_length += count;
    }
    int Finish()
    {
        if (m_size && m_length > m_room) {
            m_text[m_room] = 'A'; // completes a character that the end would halve, so that it is left out
            m_text[CutLength(m_text, m_room)] = 0;
        } else if (m_size) {
            m_text[m_length] = 0;
        }
        return static_cast<int>(m_length);
    }

private:
    char* m_text;
    size_t m_room, m_size, m_length = 0;
};

// What stands between "%" and the letter that says the kind.
struct Directive
{
    bool left = false, zeros = false, alternate = false;
    char plus = 0; // before a number that is not negative: '+' or ' '
    int width = 0, precision = -1;
    int bits = 32;

    const char* Read(const char* p, va_list& arguments)
    {
        p = ReadFlags(p);
        p = ReadCount(p, width, arguments);
        if (width < 0) {
            left = true;
            width = -width;
        }
        if (*p == '.')
            p = ReadCount(p + 1, precision = 0, arguments);
        return ReadSize(p);
    }

private:
    const char* ReadFlags(const char* p)
    {
        for (;; ++p) {
            switch (*p) {
            case '-': left = true; break;
            case '0': zeros = true; break;
            case '#': alternate = true; break;
            case '+': plus = '+'; break;
            case ' ': plus = plus ? plus : ' '; break;
            default: return p;
            }
        }
    }
    const char* ReadCount(const char* p, int& count, va_list& arguments)
    {
        if (*p == '*') {
            count = va_arg(arguments, int);
            return p + 1;
        }
        for (; *p >= '0' && *p <= '9'; ++p)
            count = std::min(count * 10 + (*p - '0'), 1'000'000);
        return p;
    }
    const char* ReadSize(const char* p)
    {
        // clang-format off
        static constexpr struct { std::string_view name; int bits; } kSizes[] = {
            {"I64", 64}, {"I32", 32}, {"I", 64}, {"hh", 8}, {"h", 16}, {"ll", 64}, {"l", 64}, {"L", 64},
            {"j", 64}, {"z", 64}, {"t", 64}};
        // clang-format on
        for (const auto& size : kSizes) {
            if (!strncmp(p, size.name.data(), size.name.size())) {
                bits = size.bits;
                return p + size.name.size();
            }
        }
        return p;
    }
};

void putText(Sink& out, const Directive& directive, std::string_view text)
{
    const ptrdiff_t padding = directive.width - static_cast<ptrdiff_t>(text.size());
    if (!directive.left)
        out.Fill(' ', padding);
    out.Put(text);
    if (directive.left)
        out.Fill(' ', padding);
}

// Zeros fill between the sign and the digits, blanks outside.
void putNumber(Sink& out, const Directive& directive, std::string_view sign, std::string_view digits, bool zeros)
{
    const ptrdiff_t padding = directive.width - static_cast<ptrdiff_t>(sign.size() + digits.size());
    if (!directive.left && !zeros)
        out.Fill(' ', padding);
    out.Put(sign);
    if (!directive.left && zeros)
        out.Fill('0', padding);
    out.Put(digits);
    if (directive.left)
        out.Fill(' ', padding);
}

std::string_view signOf(bool negative, const Directive& directive)
{
    return negative ? "-" : directive.plus == '+' ? "+" : directive.plus ? " " : "";
}

// --- whole numbers ---

char* writeDigits(unsigned long long value, char* end, unsigned base = 10, const char* letters = "0123456789abcdef")
{
    do
        *--end = letters[value % base];
    while (value /= base);
    return end;
}

void putInteger(Sink& out, const Directive& directive, unsigned long long magnitude, std::string_view sign, char kind)
{
    char buffer[70];
    char* const end = buffer + sizeof buffer;
    const unsigned base = kind == 'x' || kind == 'X' ? 16 : kind == 'o' ? 8 : 10;
    char* start = writeDigits(magnitude, end, base, kind == 'X' ? "0123456789ABCDEF" : "0123456789abcdef");
    if (!magnitude && !directive.precision)
        start = end;
    while (end - start < std::min(directive.precision, 64))
        *--start = '0';
    if (directive.alternate && base == 16 && magnitude)
        sign = kind == 'X' ? "0X" : "0x";
    else if (directive.alternate && base == 8 && (start == end || *start != '0'))
        *--start = '0';
    putNumber(out, directive, sign, {start, end}, directive.zeros && directive.precision < 0);
}

void putSigned(Sink& out, const Directive& directive, va_list& arguments)
{
    long long value = directive.bits == 64 ? va_arg(arguments, long long) : va_arg(arguments, int);
    if (directive.bits == 16)
        value = static_cast<short>(value);
    else if (directive.bits == 8)
        value = static_cast<signed char>(value);
    const auto magnitude = value < 0 ? 0 - static_cast<unsigned long long>(value) : value;
    putInteger(out, directive, magnitude, signOf(value < 0, directive), 'd');
}

void putUnsigned(Sink& out, const Directive& directive, va_list& arguments, char kind)
{
    unsigned long long value =
        directive.bits == 64 ? va_arg(arguments, unsigned long long) : va_arg(arguments, unsigned);
    if (directive.bits < 32)
        value &= (1u << directive.bits) - 1;
    putInteger(out, directive, value, "", kind);
}

// --- numbers with decimals: a tie of the exact value goes away from zero ---

constexpr int kQuickPlaces = 19;
constexpr auto kPowersOfTen = [] {
    std::array<unsigned long long, kQuickPlaces + 1> powers {1};
    for (int i = 1; i <= kQuickPlaces; ++i)
        powers[i] = powers[i - 1] * 10;
    return powers;
}();

// A double is a whole number times a power of two. Its product with ten to the places is exact in 128 bits, and
// so is the rounding. Writes backwards from the end; null when the number is too large for this.
char* writeFixed(double magnitude, int places, char* end)
{
    if (places > kQuickPlaces || magnitude >= 0x1p63)
        return nullptr;
    const auto bits = std::bit_cast<uint64_t>(magnitude);
    const uint64_t fraction = (bits & ((1ull << 52) - 1)) | (bits >> 52 ? 1ull << 52 : 0);
    const int shift = 1075 - static_cast<int>(bits >> 52);
    unsigned __int128 scaled = static_cast<unsigned __int128>(fraction) * kPowersOfTen[places];
    if (shift > 127)
        scaled = 0;
    else if (shift > 0)
        scaled = (scaled >> shift) + (scaled >> (shift - 1) & 1);
    else
        scaled <<= -shift;

    const uint64_t power = kPowersOfTen[places];
    const bool small = !(scaled >> 64); // spares the slow division
    uint64_t whole = small ? static_cast<uint64_t>(scaled) / power : static_cast<uint64_t>(scaled / power);
    uint64_t decimals = small ? static_cast<uint64_t>(scaled) % power : static_cast<uint64_t>(scaled % power);
    if (places) {
        for (int i = 0; i < places; ++i, decimals /= 10)
            *--end = static_cast<char>('0' + decimals % 10);
        *--end = '.';
    }
    return writeDigits(whole, end);
}

// All digits of a double: 0.d1d2d3... times ten to the point.
class Decimal
{
public:
    explicit Decimal(double magnitude)
    {
        int exponent;
        auto fraction = static_cast<unsigned long long>(std::ldexp(std::frexp(magnitude, &exponent), 53));
        int places = 53 - exponent;
        for (; fraction && !(fraction & 1); fraction >>= 1)
            --places;
        char text[kMost];
        const char* const end =
            std::to_chars(text, text + kMost, magnitude, std::chars_format::fixed, std::max(0, places)).ptr;
        const char* const point = std::find<const char*>(text, end, '.');
        for (const char* p = text; p < end; ++p) {
            if (*p == '.' || (!m_count && *p == '0')) {
                m_point -= p > point;
                continue;
            }
            m_digits[m_count++] = *p;
            m_point += p < point;
        }
    }

    int Point() const { return m_point; }
    bool IsZero() const { return !m_count; }

    void Round(int digits)
    {
        if (digits >= m_count)
            return;
        const bool up = digits >= 0 && m_digits[digits] >= '5';
        m_count = std::max(0, digits);
        if (!up)
            return;
        while (m_count && m_digits[m_count - 1] == '9')
            --m_count;
        if (m_count) {
            ++m_digits[m_count - 1];
        } else {
            m_digits[m_count++] = '1';
            ++m_point;
        }
    }

    // Digits from one place to another, 0 being the first before or behind the point.
    void Write(std::string& text, int from, int to) const
    {
        for (int i = from; i < to; ++i)
            text += i >= 0 && i < m_count ? m_digits[i] : '0';
    }

private:
    static constexpr int kMost = 1100;
    char m_digits[kMost];
    int m_count = 0, m_point = 0;
};

std::string fixedText(Decimal number, int places, bool point)
{
    number.Round(number.Point() + places);
    std::string text;
    number.Write(text, 0, number.Point());
    if (text.empty())
        text += '0';
    if (places || point)
        text += '.';
    number.Write(text, number.Point(), number.Point() + places);
    return text;
}

std::string exponentText(Decimal number, int places, bool point, char letter)
{
    number.Round(places + 1);
    std::string text;
    number.Write(text, 0, 1);
    if (places || point)
        text += '.';
    number.Write(text, 1, places + 1);
    const int exponent = number.IsZero() ? 0 : number.Point() - 1;
    text += letter;
    text += exponent < 0 ? '-' : '+';
    if (std::abs(exponent) < 10)
        text += '0';
    return text += std::to_string(std::abs(exponent));
}

// As short as the precision allows, with an exponent only for very large and very small numbers.
std::string generalText(const Decimal& number, int precision, bool alternate, char letter)
{
    precision = std::max(1, precision);
    Decimal rounded = number;
    rounded.Round(precision);
    const int exponent = rounded.IsZero() ? 0 : rounded.Point() - 1;
    const bool plain = exponent >= -4 && exponent < precision;
    std::string text = plain ? fixedText(number, precision - 1 - exponent, alternate)
                             : exponentText(number, precision - 1, alternate, letter);
    if (alternate)
        return text;
    const size_t end = plain ? text.size() : text.find(letter);
    if (text.find('.') > end)
        return text;
    size_t kept = text.find_last_not_of('0', end - 1) + 1;
    if (text[kept - 1] == '.')
        --kept;
    return text.erase(kept, end - kept);
}

void putReal(Sink& out, const Directive& directive, double value, char kind)
{
    const std::string_view sign = signOf(std::signbit(value), directive);
    const double magnitude = std::fabs(value);
    if (!std::isfinite(magnitude))
        return putNumber(out, directive, sign, std::isnan(magnitude) ? "nan" : "inf", false);

    const int precision = directive.precision < 0 ? 6 : std::min(directive.precision, 1100);
    if (kind == 'f' || kind == 'F') {
        char buffer[64];
        char* const end = buffer + sizeof buffer;
        const char* start = directive.alternate ? nullptr : writeFixed(magnitude, precision, end);
        if (start)
            return putNumber(out, directive, sign, {start, end}, directive.zeros);
    }
    const Decimal number(magnitude);
    const char letter = kind == 'E' || kind == 'G' ? 'E' : 'e';
    const std::string text = kind == 'f' || kind == 'F'   ? fixedText(number, precision, directive.alternate)
                             : kind == 'e' || kind == 'E' ? exponentText(number, precision, directive.alternate, letter)
                                                          : generalText(number, precision, directive.alternate, letter);
    putNumber(out, directive, sign, text, directive.zeros);
}

// --- texts ---

void putString(Sink& out, const Directive& directive, const char* text)
{
    if (!text)
        text = "(null)";
    const size_t length = directive.precision < 0 ? strlen(text) : strnlen(text, directive.precision);
    putText(out, directive, {text, length});
}

void putWideString(Sink& out, const Directive& directive, const WCHAR* text)
{
    if (!text)
        return putString(out, directive, nullptr);
    const std::string narrow = Narrow({text, std::char_traits<WCHAR>::length(text)});
    putString(out, directive, narrow.c_str());
}

void putDirective(Sink& out, const Directive& directive, char kind, va_list& arguments)
{
    const bool wide = directive.bits == 64;
    switch (kind) {
    case 'd':
    case 'i': return putSigned(out, directive, arguments);
    case 'u':
    case 'x':
    case 'X':
    case 'o': return putUnsigned(out, directive, arguments, kind);
    case 'f':
    case 'F':
    case 'e':
    case 'E':
    case 'g':
    case 'G': return putReal(out, directive, va_arg(arguments, double), kind);
    case 's':
        return wide ? putWideString(out, directive, va_arg(arguments, const WCHAR*))
                    : putString(out, directive, va_arg(arguments, const char*));
    case 'S': return putWideString(out, directive, va_arg(arguments, const WCHAR*));
    case 'c': {
        const int character = va_arg(arguments, int);
        const char narrow = static_cast<char>(character);
        return putText(out, directive,
                       wide ? Narrow({reinterpret_cast<const WCHAR*>(&character), 1}) : std::string(1, narrow));
    }
    case 'p': {
        Directive address;
        address.width = directive.width;
        address.left = directive.left;
        address.precision = 16;
        return putInteger(out, address, reinterpret_cast<UINT_PTR>(va_arg(arguments, void*)), "", 'X');
    }
    default: return out.Put(kind); // "%%", or a letter that says nothing
    }
}

}

int FormatText(char* text, size_t size, const char* format, va_list original)
{
    va_list arguments;
    va_copy(arguments, original);
    Sink out(text, size);
    while (*format) {
        const char* const end = strchrnul(format, '%');
        out.Put({format, end});
        if (!*end)
            break;
        Directive directive;
        format = directive.Read(end + 1, arguments);
        if (!*format)
            break;
        putDirective(out, directive, *format++, arguments);
    }
    va_end(arguments);
    return out.Finish();
}

int _vsnprintf(char* text, size_t size, const char* format, va_list arguments)
{
    const int length = FormatText(text, size, format, arguments);
    return static_cast<size_t>(length) < size ? length : -1;
}

int _snprintf(char* text, size_t size, const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    const int length = _vsnprintf(text, size, format, arguments);
    va_end(arguments);
    return length;
}

char* _fcvt(double value, int decimals, int* point, int* isNegative)
{
    static thread_local std::string digits;
    digits.resize(400 + std::max(decimals, 0));
    digits.resize(_snprintf(digits.data(), digits.size(), "%.*f", std::max(decimals, 0), std::fabs(value)));
    const size_t whole = std::min(digits.find('.'), digits.size());
    if (whole < digits.size())
        digits.erase(whole, 1);
    const size_t zeros = std::min(digits.find_first_not_of('0'), whole + std::max(decimals, 0));
    digits.erase(0, value ? zeros : 1);
    *point = static_cast<int>(whole) - static_cast<int>(value ? zeros : 1);
    *isNegative = std::signbit(value);
    return digits.data();
}

double ReadNumber(const char* text, char** end)
{
    const char* p = text;
    while (isspace(static_cast<BYTE>(*p)))
        ++p;
    const bool negative = *p == '-';
    if (*p == '-' || *p == '+')
        ++p;
    double value = 0;
    if (isdigit(static_cast<BYTE>(*p)) || (*p == '.' && isdigit(static_cast<BYTE>(p[1])))) {
        const auto read = std::from_chars(p, p + strlen(p), value);
        if (read.ec == std::errc::result_out_of_range)
            value = strtod(p, nullptr); // tells too large from too small
        text = read.ptr;
    }
    if (end)
        *end = const_cast<char*>(text);
    return negative ? -value : value;
}
