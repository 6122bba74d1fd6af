// What the terminal's light pages have in common.
#pragma once

#include "desk/Exchange.h"

constexpr COLORREF kPaper = RGB(243, 245, 249), kWhite = RGB(255, 255, 255), kHead = RGB(226, 231, 240),
                   kLine = RGB(221, 226, 235), kInk = RGB(38, 44, 56), kQuiet = RGB(116, 124, 140),
                   kBlue = RGB(31, 86, 160), kRise = RGB(208, 36, 36), kFall = RGB(20, 140, 70);

inline LOGFONT SongTi() // 9 points
{
    LOGFONT font {};
    // A negative height measures the characters without the leading: 9 points at 96 dpi are 12
    // pixels.
    font.lfHeight = -12;
    font.lfCharSet = GB2312_CHARSET;
    strcpy(font.lfFaceName, "宋体");
    return font;
}

// Neighbouring columns of a group share its title.
template <class Group, class Join> void ShareTitles(int columns, Group group, Join join)
{
    // Runs one past the last column to close the final group, without asking for its title. Titles
    // A, A, B give join(0, 1) and join(2, 2).
    for (int first = 0, col = 1; col <= columns; ++col)
        if (col == columns || strcmp(group(first), group(col)))
            join(std::exchange(first, col), col - 1);
}

inline COLORREF TrendColour(double change)
{
    constexpr COLORREF colours[] = {kFall, kInk, kRise};
    // Trend has to be -1, 0 or 1, which picks fall, ink or rise.
    return colours[1 + Trend(change)];
}
