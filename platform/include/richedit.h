// The rich text window: its records, messages and notifications. Loading "Riched20.dll" registers the class.
//
// Positions count characters; the end of a paragraph is one. Sizes and distances are twips, a twentieth of a point.
#pragma once

#include "commctrl.h"

#define RICHEDIT_CLASS "RichEdit20A"

// --- from which character to which; the second is outside. 0 to -1 is everything, -1 to -1 nothing. ---
struct CHARRANGE
{
    LONG cpMin, cpMax;
};

// --- how characters look ---
struct CHARFORMAT
{
    UINT cbSize;
    DWORD dwMask, dwEffects;
    LONG yHeight, yOffset;
    COLORREF crTextColor;
    BYTE bCharSet, bPitchAndFamily;
    char szFaceName[LF_FACESIZE];
};
struct CHARFORMAT2 : CHARFORMAT // what it has beyond the other is neither read nor filled
{
    WORD wWeight;
    SHORT sSpacing;
    COLORREF crBackColor;
    DWORD lcid, dwReserved;
    SHORT sStyle;
    WORD wKerning;
    BYTE bUnderlineType, bAnimation, bRevAuthor, bReserved1;
};
constexpr DWORD CFM_BOLD = 1, CFM_ITALIC = 2, CFM_UNDERLINE = 4, CFM_PROTECTED = 0x10, CFM_LINK = 0x20,
                CFM_FACE = 0x20000000, CFM_COLOR = 0x40000000, CFM_SIZE = 0x80000000, CFE_BOLD = 1, CFE_ITALIC = 2,
                CFE_UNDERLINE = 4, CFE_PROTECTED = 0x10, CFE_LINK = 0x20, CFE_AUTOCOLOR = 0x40000000;

// --- how paragraphs lie ---
constexpr int MAX_TAB_STOPS = 32;
struct PARAFORMAT
{
    UINT cbSize;
    DWORD dwMask;
    WORD wNumbering, wReserved;
    LONG dxStartIndent, dxRightIndent, dxOffset; // of the first line; not used; of the others, beyond the first
    WORD wAlignment;
    SHORT cTabCount;
    LONG rgxTabs[MAX_TAB_STOPS];
};
struct PARAFORMAT2 : PARAFORMAT // of what it has beyond the other, only the line spacing counts
{
    LONG dySpaceBefore, dySpaceAfter, dyLineSpacing;
    SHORT sStyle;
    BYTE bLineSpacingRule, bOutlineLevel; // rule 0: as high as the text; 4: exactly dyLineSpacing
    WORD wShadingWeight, wShadingStyle, wNumberingStart, wNumberingStyle, wNumberingTab, wBorderSpace, wBorderWidth,
        wBorders;
};
constexpr DWORD PFM_STARTINDENT = 1, PFM_OFFSET = 4, PFM_ALIGNMENT = 8, PFM_TABSTOPS = 0x10, PFM_NUMBERING = 0x20,
                PFM_LINESPACING = 0x100;
constexpr WORD PFA_LEFT = 1, PFA_RIGHT = 2, PFA_CENTER = 3, PFN_BULLET = 1;

// --- messages beyond those of an edit field ---
constexpr UINT EM_EXGETSEL = WM_USER + 52, EM_EXLIMITTEXT = WM_USER + 53, EM_EXLINEFROMCHAR = WM_USER + 54,
               EM_EXSETSEL = WM_USER + 55, EM_GETCHARFORMAT = WM_USER + 58, EM_GETEVENTMASK = WM_USER + 59,
               EM_GETPARAFORMAT = WM_USER + 61, EM_REQUESTRESIZE = WM_USER + 65, EM_SETBKGNDCOLOR = WM_USER + 67,
               EM_SETCHARFORMAT = WM_USER + 68, EM_SETEVENTMASK = WM_USER + 69, EM_SETPARAFORMAT = WM_USER + 71,
               EM_STREAMIN = WM_USER + 73, EM_STREAMOUT = WM_USER + 74, EM_REDO = WM_USER + 84,
               EM_CANREDO = WM_USER + 85;
constexpr UINT SCF_DEFAULT = 0, SCF_SELECTION = 1, SCF_ALL = 4;

// --- text in and out: the callback fills or empties the buffer, says how much, and returns 0 to go on ---
typedef DWORD (*EDITSTREAMCALLBACK)(DWORD_PTR cookie, LPBYTE buffer, LONG size, LONG* done);
struct EDITSTREAM
{
    DWORD_PTR dwCookie;
    DWORD dwError; // what the callback returned, or a code of the control's own: then the text is as it was
    EDITSTREAMCALLBACK pfnCallback;
};
constexpr UINT SF_TEXT = 1, SF_RTF = 2, SFF_SELECTION = 0x8000;

// --- notifications. The first two come as WM_COMMAND like those of an edit field, the others as WM_NOTIFY. ---
constexpr DWORD ENM_NONE = 0, ENM_CHANGE = 1, ENM_SCROLL = 4, ENM_REQUESTRESIZE = 0x40000, ENM_SELCHANGE = 0x80000,
                ENM_LINK = 0x04000000;
constexpr UINT EN_REQUESTRESIZE = 0x701, EN_SELCHANGE = 0x702, EN_LINK = 0x70B;
struct REQRESIZE
{
    NMHDR nmhdr;
    RECT rc; // as large as the text wants the client area
};
struct SELCHANGE
{
    NMHDR nmhdr;
    CHARRANGE chrg;
    WORD seltyp; // 0: nothing is selected; 1: text
};
struct ENLINK // an answer other than 0 keeps the mouse message from the control
{
    NMHDR nmhdr;
    UINT msg;
    WPARAM wParam;
    LPARAM lParam;
    CHARRANGE chrg; // of the link
};
