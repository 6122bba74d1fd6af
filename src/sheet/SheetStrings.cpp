/*
 * Copies, joins, formats and converts text within the size of the target buffer. The copying
 * functions ask wholeCharacters how many bytes fit without splitting a double-byte character and
 * move those. They end the text with a zero, but for tcsncpy with a count below the size.
 */
#include "sheet/SheetStrings.h"

namespace {

// How many of the bytes are whole characters.
size_t wholeCharacters(LPCSTR text, size_t bytes)
{
    size_t whole = 0;
    while (whole < bytes && text[whole]) {
        // A lead byte right before the zero counts as one byte, so the walk cannot step over the
        // end.
        const size_t next = whole + (IsDBCSLeadByte(text[whole]) && text[whole + 1] ? 2 : 1);
        if (next > bytes)
            break;
        whole = next;
    }
    return whole;
}

}

void UGStr::tcscpy(LPSTR to, size_t size, LPCSTR from)
{
    if (!size)
        return;
    // With size 4, "ab" and a double-byte character have 3 bytes to go into, so "ab" and the zero
    // are written.
    const size_t length = wholeCharacters(from, size - 1);
    memmove(to, from, length);
    to[length] = 0;
}

void UGStr::tcsncpy(LPSTR to, size_t size, LPCSTR from, size_t count)
{
    if (count >= size)
        return tcscpy(to, size, from);
    // Here count is less than size. Count 3 with "abcdef" writes three letters and no zero; with
    // "a" it writes the letter and two zeros.
    const size_t length = wholeCharacters(from, count);
    memmove(to, from, length);
    memset(to + length, 0, count - length);
}

void UGStr::tcscat(LPSTR to, size_t size, LPCSTR from) { tcsncat(to, size, from, strlen(from)); }

void UGStr::tcsncat(LPSTR to, size_t size, LPCSTR from, size_t bytes)
{
    const size_t used = strnlen(to, size);
    if (used == size)
        return; // no text of that size
    const size_t length = wholeCharacters(from, std::min(bytes, size - used - 1));
    memmove(to + used, from, length);
    to[used + length] = 0;
}

void UGStr::sprintf(char* to, size_t size, const char* format, ...)
{
    va_list values;
    va_start(values, format);
    FormatText(to, size, format, values);
    va_end(values);
}

void UGStr::stprintf(LPSTR to, size_t size, LPCSTR format, ...)
{
    va_list values;
    va_start(values, format);
    FormatText(to, size, format, values);
    va_end(values);
}

LPSTR UGStr::fcvt(double number, int digits, int* point, int* sign) { return _fcvt(number, digits, point, sign); }

LPSTR UGStr::tcstok(LPSTR text, LPCSTR delimiters, LPSTR*)
{
    // _mbstok itself remembers where to go on, so one text has to be finished before the next is
    // begun.
    return reinterpret_cast<LPSTR>(_mbstok(reinterpret_cast<BYTE*>(text), reinterpret_cast<const BYTE*>(delimiters)));
}

size_t UGStr::mbstowcs(LPWSTR to, size_t size, LPCSTR from, size_t count)
{
    if (!size)
        return 0;
    const CString text(from);
    std::vector<WCHAR> wide(text.GetLength() + 1);
    const int all = MultiByteToWideChar(CP_ACP, 0, text, text.GetLength(), wide.data(), text.GetLength());
    // The whole text is converted first, so count and size limit wide characters here, not bytes.
    const size_t converted = std::min({static_cast<size_t>(all), count, size - 1});
    std::copy_n(wide.begin(), converted, to);
    to[converted] = 0;
    return converted;
}

void UGStr::wcstombs(unsigned* bytes, LPSTR to, size_t size, LPCWSTR from, size_t count)
{
    const CString text(from);
    tcscpy(to, size, text.Left(static_cast<int>(std::min<size_t>(count, INT_MAX))));
    *bytes = size ? static_cast<unsigned>(strlen(to)) : 0;
}
