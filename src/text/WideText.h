// Texts for interfaces that take 16-bit characters.
#pragma once

#include "StdAfx.h"

std::u16string WideText(const CString&, UINT codePage = CP_ACP);
