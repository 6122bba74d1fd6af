// A font as hosts of a container name it.
#pragma once

#include "ZAMCommon.h"

inline LOGFONT PointFont(int tenthsOfPoints, const std::string& face)
{
    CFont font;
    LOGFONT record {};
    if (font.CreatePointFont(tenthsOfPoints, face.c_str()))
        font.GetLogFont(&record);
    return record;
}
