/*
 * Makes a workbook's numbered sheets, guards their names and keeps each distinct look once, so
 * that a cell needs just a small index into `styles`. A request that breaks a rule ends in a
 * thrown Refusal before anything has changed.
 */
#include "outside/spreadsheet/Workbook.h"

#include "kernel/Text.h"

#include <strings.h>

namespace outside::spreadsheet {
namespace {

constexpr size_t kLongestName = 31, kMostStyles = 60000;

bool isLegalName(const std::string& name)
{
    // Counted after widening, not in bytes: 31 Chinese characters are 93 bytes of UTF-8 and still
    // fit.
    const size_t length = kernel::Widen(name, CP_UTF8).size();
    return length > 0 && length <= kLongestName && name.find_first_of(":\\/?*[]") == std::string::npos
           && name.front() != '\'' && name.back() != '\'';
}

}

Workbook::Workbook(size_t sheetCount)
{
    for (size_t i = 1; i <= sheetCount; ++i)
        sheets.push_back(std::make_unique<Sheet>(*this, "Sheet" + std::to_string(i)));
}

void Workbook::Rename(Sheet& sheet, std::string name)
{
    if (!isLegalName(name))
        throw Refusal {"工作表的名称无效：不能为空，不能多于 31 个字符，不能含有 : \\ / ? * [ ]"};
    // The sheet itself is passed over, so that Sheet1 can become SHEET1.
    for (const auto& other : sheets)
        if (other.get() != &sheet && !strcasecmp(other->name.c_str(), name.c_str()))
            throw Refusal {"不能将工作表重命名为与其他工作表相同的名称"};
    sheet.name = std::move(name);
}

WORD Workbook::StyleOf(const Style& style)
{
    const auto found = m_styles.find(style);
    if (found != m_styles.end())
        return found->second;
    if (styles.size() >= kMostStyles)
        throw Refusal {"不同的单元格格式太多"};
    // List and map grow together; the limit keeps the index within a WORD.
    styles.push_back(style);
    return m_styles[style] = static_cast<WORD>(styles.size() - 1);
}
}
