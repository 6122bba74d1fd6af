// The rich text editor's parts by their control ids, its commands, and the system's records of formats ready to use.
#pragma once

#include "ZAMCommon.h"

namespace rich_edit {
enum Part : UINT { kToolbar = 6196, kRuler, kText };
enum Box : UINT { kFontBox = 6210, kSizeBox }; // on the tool bar
enum Command : UINT {
    kFont = 6199,
    kColour,
    kBold,
    kItalic,
    kUnderline,
    kLeft,
    kCentre,
    kRight,
    kIndent,
    kOutdent,
    kBullet
};
}

struct CRRECCharFormat : CHARFORMAT
{
    explicit CRRECCharFormat(DWORD mask = 0, DWORD effects = 0) : CHARFORMAT {sizeof(CHARFORMAT), mask, effects} {}
    void SetFace(const CString& face) { lstrcpyn(szFaceName, face, LF_FACESIZE); }

    static constexpr int kTwipsAPoint = 20;
};

struct CRRECParaFormat : PARAFORMAT
{
    explicit CRRECParaFormat(DWORD mask) : PARAFORMAT {sizeof(PARAFORMAT), mask} {}
};
