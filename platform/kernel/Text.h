// Turns text from one code page into another.
#pragma once

#include "win/kernel.h"

#include <string>
#include <string_view>

namespace kernel {

constexpr UINT kGbk = 936, kBig5 = 950, kWestern = 1252;

std::u16string Widen(std::string_view, UINT codePage = kGbk);
std::string Narrow(std::u16string_view, UINT codePage = kGbk);
inline std::string Convert(std::string_view text, UINT from, UINT to) { return Narrow(Widen(text, from), to); }

// The machine names its files in UTF-8 with slashes; here they are GBK with backslashes or slashes.
std::string ToMachinePath(LPCSTR name);
std::string FromMachinePath(std::string_view);
}
