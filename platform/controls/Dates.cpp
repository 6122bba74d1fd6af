#include "controls/Dates.h"

#include "win/crt.h"

#include <cstring>

namespace controls {

using namespace std::chrono;

bool IsDate(const SYSTEMTIME& time)
{
    return year_month_day(year {time.wYear}, month {time.wMonth}, day {time.wDay}).ok();
}

Day DayOf(const SYSTEMTIME& time) { return year {time.wYear} / time.wMonth / time.wDay; }

SYSTEMTIME TimeOf(Day day)
{
    const year_month_day date(day);
    SYSTEMTIME time {};
    time.wYear = static_cast<WORD>(static_cast<int>(date.year()));
    time.wMonth = static_cast<WORD>(static_cast<unsigned>(date.month()));
    time.wDay = static_cast<WORD>(static_cast<unsigned>(date.day()));
    time.wDayOfWeek = static_cast<WORD>(weekday(day).c_encoding());
    return time;
}

Day Today()
{
    SYSTEMTIME now;
    GetLocalTime(&now);
    return DayOf(now);
}

Day MovedByMonths(Day from, int count)
{
    const year_month_day moved = year_month_day(from) + months(count);
    return moved.ok() ? Day(moved) : LastOf(moved.year() / moved.month());
}

int WeekOfYear(Day day, weekday first)
{
    const Day newYear = year_month_day(day).year() / 1 / 1;
    const Day firstWeek = newYear - (weekday(newYear) - first);
    return static_cast<int>((day - firstWeek).count() / 7) + 1;
}

LPCSTR ShortName(weekday day)
{
    static const LPCSTR names[] = {"日", "一", "二", "三", "四", "五", "六"};
    return names[day.c_encoding()];
}

weekday FirstDayOfWeek()
{
    char number[4] = ""; // 0 is Monday
    GetLocaleInfo(LOCALE_USER_DEFAULT, LOCALE_IFIRSTDAYOFWEEK, number, sizeof number);
    return weekday(static_cast<unsigned>(atoi(number) + 1) % 7);
}

std::vector<PicturePiece> PiecesOf(const std::string& picture)
{
    std::vector<PicturePiece> pieces;
    const auto add = [&](const std::string& text) {
        if (pieces.empty() || pieces.back().field)
            pieces.push_back({0, 0, ""});
        pieces.back().text += text;
    };
    bool quoted = false;
    for (size_t i = 0; i < picture.size(); ++i) {
        const char c = picture[i];
        if (c == '\'') {
            quoted = !quoted;
        } else if (IsDBCSLeadByte(static_cast<BYTE>(c)) && i + 1 < picture.size()) {
            add(picture.substr(i++, 2));
        } else if (quoted || !strchr("dMyhHmst", c)) {
            add({c});
        } else {
            const size_t end = std::min(picture.find_first_not_of(c, i), picture.size());
            pieces.push_back({c, static_cast<int>(end - i), ""});
            i = end - 1;
        }
    }
    return pieces;
}

std::string Written(const PicturePiece& piece, const SYSTEMTIME& time)
{
    static const LPCSTR monthNames[] = {"一月", "二月", "三月", "四月", "五月",   "六月",
                                        "七月", "八月", "九月", "十月", "十一月", "十二月"};
    const auto number = [&](int value) {
        char text[8];
        _snprintf(text, sizeof text, piece.letters > 1 ? "%02d" : "%d", value);
        return std::string(text);
    };
    switch (piece.field) {
    case 'd':
        return piece.letters < 3 ? number(time.wDay)
                                 : (piece.letters > 3 ? "星期" : "") + std::string(ShortName(weekday(DayOf(time))));
    case 'M': return piece.letters < 3 ? number(time.wMonth) : monthNames[time.wMonth - 1];
    case 'y': return piece.letters < 3 ? number(time.wYear % 100) : std::to_string(time.wYear);
    case 'h': return number((time.wHour + 11) % 12 + 1);
    case 'H': return number(time.wHour);
    case 'm': return number(time.wMinute);
    case 's': return number(time.wSecond);
    case 't': return time.wHour < 12 ? "上午" : "下午";
    default: return piece.text;
    }
}

std::string Written(const std::string& picture, const SYSTEMTIME& time)
{
    std::string text;
    for (const PicturePiece& piece : PiecesOf(picture))
        text += Written(piece, time);
    return text;
}

std::string ShortDatePicture()
{
    char picture[40] = "yyyy-M-d";
    GetLocaleInfo(LOCALE_USER_DEFAULT, LOCALE_SSHORTDATE, picture, sizeof picture);
    return picture;
}
}
