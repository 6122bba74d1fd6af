// Texts that open as links: which ones do, and opening them.
#pragma once

#include "ZAMCommon.h"

// A known prefix ("www.", "http:" ...), in small letters, stands somewhere in the text, or begins it.
bool HasLinkPrefix(const CString& text);
bool IsLink(const CString& text);

// Hands the link to the program that opens it. Refused: a text that begins neither with a prefix (blanks aside) nor
// with the scheme of another address on the net that has one, and a file that is a program.
bool OpenLink(const CString& text, int show = SW_SHOW);
