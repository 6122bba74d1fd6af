// Chinese text from one code page, or one form of characters, to another; and the hooks through which texts
// and fonts that people see pass, so that a host's build can translate them.
#pragma once

#include "ZAMCommon.h"

extern "C" {
// In place; what the other code page does not have becomes "?".
AFX_EXT_CLASS void BIG52GBK(char* text);
AFX_EXT_CLASS void GBK2BIG5(char* text);

// In place; the text is GBK before and after.
AFX_EXT_CLASS void GB2GBK(char* text); // to traditional characters
AFX_EXT_CLASS void GBK2GB(char* text); // to simplified characters

AFX_EXT_CLASS const char* _F(const char* text);
AFX_EXT_CLASS const char* _J(const char* text);
AFX_EXT_CLASS const char* _FFONT(const char* fontName);
}
