#include "text/Figures.h"

char* AddThousandSeparator(char* result, const char* number, int length)
{
    const int sign = length > 0 && (*number == '-' || *number == '+');
    int whole = sign; // the end of the whole digits
    while (whole < length && isdigit(static_cast<BYTE>(number[whole])))
        ++whole;
    char* to = result + length + std::max(0, whole - sign - 1) / 3;
    *to = 0;
    for (int i = length - 1; i >= 0; --i) { // from the end, so that nothing is overwritten before it is read
        *--to = number[i];
        if (i > sign && i < whole && (whole - i) % 3 == 0)
            *--to = ',';
    }
    return result;
}

bool IsGroupedFigure(std::string_view text)
{
    const size_t first = std::min(text.find_first_of("0123456789"), text.size());
    const std::string_view signs = text.substr(0, first);
    const bool isMoney = signs.ends_with('$'); // "HK$"
    if (std::ranges::any_of(signs, [=](BYTE sign) { return (isalpha(sign) && !isMoney) || sign == ','; }))
        return false;
    text.remove_prefix(first);
    std::string plain(text), grouped(2 * text.size(), '\0');
    std::erase(plain, ',');
    AddThousandSeparator(grouped.data(), plain.c_str(), static_cast<int>(plain.size()));
    return plain.size() < text.size() && text == grouped.c_str();
}

bool HoldsFigure(const char* text)
{
    while (*text && (*text < '0' || *text > '9')) // which are never half a character
        ++text;
    return *text;
}

double UnitOfFigure(const char* text)
{
    double unit = 1;
    for (text += strspn(text, " +-,.0123456789");; text += 2)
        if (!strncmp(text, "万", 2))
            unit *= 1e4;
        else if (!strncmp(text, "亿", 2))
            unit *= 1e8;
        else
            return unit;
}

double ReadFigure(const char* text)
{
    const double unit = UnitOfFigure(text);
    if (!strchr(text, ','))
        return ReadNumber(text) * unit;
    std::string plain = text;
    std::erase(plain, ',');
    return ReadNumber(plain.c_str()) * unit;
}

int DecimalsOf(double figure, int least, int most)
{
    constexpr double kFloat = 6e-8; // of it may be off where a host has its prices as such
    const auto hasMore = [&](int decimals) {
        const double shifted = figure * std::pow(10, decimals);
        return std::abs(shifted - std::round(shifted)) > std::max(1e-6, kFloat * std::abs(shifted));
    };
    int decimals = least;
    while (decimals < most && hasMore(decimals))
        ++decimals;
    return decimals;
}

CString& GetExcelCellRef(int row, int col)
{
    static CString name;
    name.Format("%d", row);
    for (; col > 0; col = (col - 1) / 26)
        name.Insert(0, static_cast<char>('A' + (col - 1) % 26));
    return name;
}

CTime DwTime2CTime(DWORD yyyymmdd)
{
    const int year = static_cast<int>(yyyymmdd / 10000), month = yyyymmdd / 100 % 100, day = yyyymmdd % 100;
    const bool good = day >= 1 && day <= 31 && month >= 1 && month <= 12 && year >= 1971 && year <= 2037;
    return good ? CTime(year, month, day, 0, 0, 0) : CTime(1971, 1, 1, 0, 0, 0);
}

BOOL IsValidTime(CTime time) { return time.GetYear() != 1971 || time.GetMonth() != 1 || time.GetDay() != 1; }

int GetQuarter(CTime time) { return (time.GetMonth() + 2) / 3; }

BOOL IsLeapYear(int year) { return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0; }

int GetLastDay(int year, int month)
{
    constexpr int kDays[] = {0, 31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    return month < 1 || month > 12 ? 0 : kDays[month] + (month == 2 && IsLeapYear(year));
}
