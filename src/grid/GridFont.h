// The fonts of quote grids and report lists, from a face and a height in pixels.
#pragma once

#include "StdAfx.h"

inline LOGFONT GridFont(LPCSTR face, int height, int weight, bool underline = false)
{
    static const bool isNT = !(GetVersion() & 0x80000000);
    LOGFONT font {};
    font.lfHeight = height;
    font.lfWeight = weight;
    font.lfUnderline = underline;
    font.lfCharSet = isNT && !strcmp(face, "System") ? ANSI_CHARSET : DEFAULT_CHARSET;
    font.lfQuality = isNT ? ANTIALIASED_QUALITY : DEFAULT_QUALITY;
    lstrcpyn(font.lfFaceName, face, LF_FACESIZE);
    return font;
}
