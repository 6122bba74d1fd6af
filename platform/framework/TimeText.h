#pragma once

#include "afxstr.h"

CString TimeText(LPCSTR format, const tm&); // in the words of strftime
