// Texts of web pages and other programs, which hold signs that this system's texts cannot.
#pragma once

#include <optional>
#include <string>

namespace kernel {

// In GBK, with something alike in the place of what GBK lacks: a minus stays a minus, and "²" is no plain "2".
std::string Shown(const std::string& utf8);
std::optional<std::string> ShownSign(char16_t); // nothing: not even anything alike is there
}
