#include "text/StringSplit.h"

static std::vector<std::string> split(const std::string& text, const std::string& separator, bool keepEmpty)
{
    std::vector<std::string> parts;
    if (text.empty())
        return parts;
    for (size_t start = 0, end; start != std::string::npos;
         start = end == std::string::npos ? end : end + separator.size()) {
        end = separator.empty() ? std::string::npos : text.find(separator, start);
        const size_t length = std::min(end, text.size()) - start;
        if (length || keepEmpty)
            parts.emplace_back(text, start, length);
    }
    return parts;
}

std::vector<std::string> zam_string_split(std::string text, const std::string& separator)
{
    return split(text, separator, false);
}

std::vector<std::string> zam_string_split_havenull(std::string text, const std::string& separator)
{
    return split(text, separator, true);
}
