// Small changes of zero-terminated texts. A character is one byte, and searching goes byte by byte. Unless they say
// otherwise, functions change the text that they are given and return it; null gives null.
#pragma once

#include "ZAMCommon.h"

char* cstr_replace_char(char* text, char from, char to);
char* cstr_replace_char_nocase(char* text, char from, char to);
char* cstr_remove_char(char* text, char);
char* cstr_remove_char_nocase(char* text, char);
int cstr_count_char(const char* text, char);

char* cstr_find_nocase(const char* text, const char* part); // its place in the text, null without one
char* cstr_remove(char* text, const char* part); // every occurrence; none begins inside a double-byte character
char* cstr_remove_nocase(char* text, const char* part);

// Writes the text with every occurrence replaced to out, which may be null, and returns its length. 0 and nothing
// written when there is no occurrence.
int cstr_replace_nocase(const char* text, const char* from, const char* to, char* out);

// The set is that of blanks, tabs and line ends when null.
char* cstr_trim_right(char* text, const char* set = nullptr);
char* cstr_trim_left(const char* text, const char* set = nullptr); // where the rest begins
char* cstr_trim(char* text, const char* set = nullptr);            // as both

// The caller deletes the array, which has at least 16 zeros behind the text.
char* cstr_dup(const char* text);
char* cstr_dup_n(const char* text, unsigned int bytes);
