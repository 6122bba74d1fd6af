// Texts for interfaces that take 16-bit characters.
#pragma once

#include "ZAMCommon.h"

std::u16string WideText(const CString&, UINT codePage = CP_ACP);
