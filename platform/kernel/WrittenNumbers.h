// Numbers as people write them: "1,234.50", "￥12", "(3.5)", "12.3%", "1E5".
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace kernel {

struct WrittenNumber
{
    bool negative = false, grouped = false, money = false, percent = false;
    std::string whole, decimals; // digits
    int exponent = 0;
    bool hasExponent = false;

    double Value() const;             // of "12.3%" too 0.123
    size_t SignificantDigits() const; // a double keeps 15
};

// None when the text is anything else. `symbol` is the locale's for money, in the text's own code page.
std::optional<WrittenNumber> ReadWrittenNumber(std::string_view, std::string_view symbol);
}
