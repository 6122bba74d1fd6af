// The C library's members that this system knows under names of its own. Numbers are written and read as
// everywhere here: ties round away from zero, no "inf", "nan" or hexadecimal.
#pragma once

#include "win/types.h"

#include <cctype>
#include <climits>
#include <cmath>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <ctime>

// One formatting function serves CString::Format and all of these. Returns the bytes that the whole text
// takes without its zero; writes at most size bytes with it, and never half a character.
int FormatText(char* text, size_t size, const char* format, va_list);

int _snprintf(char* text, size_t size, const char* format, ...) __attribute__((format(printf, 3, 4)));
int _vsnprintf(char* text, size_t size, const char* format, va_list);

constexpr int _SH_DENYNO = 0x40;
FILE* _fsopen(const char* name, const char* mode, int sharing); // the name as everywhere here: GBK, either slash

int _stricmp(const char*, const char*);
int _strnicmp(const char*, const char*, size_t);
char* _strupr(char*);
char* _strlwr(char*);
char* _strrev(char*);
// The digits of a number with so many decimals, without its point, and where that stands. Good until the next call.
char* _fcvt(double, int decimals, int* point, int* isNegative);
double ReadNumber(const char* text, char** end = nullptr); // as strtod

// By character, a double-byte one counting once or never being cut.
unsigned char* _mbschr(const unsigned char*, unsigned int);
unsigned char* _mbsrchr(const unsigned char*, unsigned int);
unsigned char* _mbsstr(const unsigned char*, const unsigned char*);
unsigned char* _mbsinc(const unsigned char*);
size_t _mbslen(const unsigned char*);
int _mbscmp(const unsigned char*, const unsigned char*);
int _mbsnbicmp(const unsigned char*, const unsigned char*, size_t bytes);
unsigned char* _mbstok(unsigned char*, const unsigned char* delimiters); // null goes on with the last text
unsigned char* _mbslwr(unsigned char*);

unsigned long _beginthreadex(void* security, unsigned stack, unsigned (*start)(void*), void* argument, unsigned flags,
                             unsigned* id);
void _endthreadex(unsigned code);
