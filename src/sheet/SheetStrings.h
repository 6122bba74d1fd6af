// The C library's text functions with the size of where they write to, in characters with the zero. What has no room is
// left out, never a half of a double-byte character written.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS UGStr
{
public:
    static void tcscpy(LPSTR to, size_t size, LPCSTR from);
    static void tcsncpy(LPSTR to, size_t size, LPCSTR from, size_t count); // no zero behind a text that is longer
    static void strncpy(char* to, size_t size, const char* from, size_t count) { tcsncpy(to, size, from, count); }
    static void tcscat(LPSTR to, size_t size, LPCSTR from);
    static void tcsncat(LPSTR to, size_t size, LPCSTR from, size_t bytes);
    static void sprintf(char* to, size_t size, const char* format, ...) __attribute__((format(printf, 3, 4)));
    static void stprintf(LPSTR to, size_t size, LPCSTR format, ...) __attribute__((format(printf, 3, 4)));
    static LPSTR fcvt(double, int digits, int* point, int* sign);                 // the next call overwrites the digits
    static LPSTR tcstok(LPSTR text, LPCSTR delimiters, LPSTR* context = nullptr); // null goes on with the last text
    static size_t mbstowcs(LPWSTR to, size_t size, LPCSTR from, size_t count);    // how many were converted
    static void wcstombs(unsigned* bytes, LPSTR to, size_t size, LPCWSTR from, size_t count);
};
