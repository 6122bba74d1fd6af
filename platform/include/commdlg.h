// The system's ready-made dialogs: files, colours, fonts, the printer, finding and replacing. Each fills the
// caller's record and answers TRUE, or FALSE when the person thought better of it.
#pragma once

#include "windows.h"

// --- files ---
constexpr DWORD OFN_OVERWRITEPROMPT = 2, OFN_HIDEREADONLY = 4, OFN_PATHMUSTEXIST = 0x800, OFN_FILEMUSTEXIST = 0x1000;
struct OPENFILENAME
{
    DWORD lStructSize;
    HWND hwndOwner;
    LPCSTR lpstrFilter; // pairs of a name and its patterns ("*.rtf;*.txt"), each zero-ended, then one zero more
    DWORD nFilterIndex; // counted from 1
    LPSTR lpstrFile;    // the suggested name; then the whole path
    DWORD nMaxFile;
    LPCSTR lpstrInitialDir, lpstrTitle;
    DWORD Flags;
    LPCSTR lpstrDefExt; // added to a name that has none
};
BOOL GetOpenFileName(OPENFILENAME*);
BOOL GetSaveFileName(OPENFILENAME*);

// --- colours ---
constexpr DWORD CC_RGBINIT = 1, CC_FULLOPEN = 2, CC_PREVENTFULLOPEN = 4, CC_ANYCOLOR = 0x100;
struct CHOOSECOLOR
{
    DWORD lStructSize;
    HWND hwndOwner;
    COLORREF rgbResult;
    COLORREF* lpCustColors; // 16 of the person's own
    DWORD Flags;
};
BOOL ChooseColor(CHOOSECOLOR*);

// --- fonts ---
constexpr DWORD CF_SCREENFONTS = 1, CF_INITTOLOGFONTSTRUCT = 0x40, CF_EFFECTS = 0x100;
struct CHOOSEFONT
{
    DWORD lStructSize;
    HWND hwndOwner;
    LOGFONT* lpLogFont;
    int iPointSize; // in tenths
    DWORD Flags;
    COLORREF rgbColors;
};
BOOL ChooseFont(CHOOSEFONT*);

// --- the printer ---
constexpr DWORD PD_ALLPAGES = 0, PD_SELECTION = 1, PD_PAGENUMS = 2, PD_NOSELECTION = 4, PD_NOPAGENUMS = 8,
                PD_RETURNDC = 0x100, PD_RETURNDEFAULT = 0x400, PD_USEDEVMODECOPIES = 0x40000,
                PD_HIDEPRINTTOFILE = 0x100000;
struct PRINTDLG
{
    DWORD lStructSize;
    HWND hwndOwner;
    HDC hDC; // the caller's to delete
    DWORD Flags;
    WORD nFromPage, nToPage, nMinPage, nMaxPage, nCopies;
};
BOOL PrintDlg(PRINTDLG*);

// --- finding and replacing: these stay open and send the owner the registered message, with the record ---
#define FINDMSGSTRING "commdlg_FindReplace"
constexpr DWORD FR_DOWN = 1, FR_WHOLEWORD = 2, FR_MATCHCASE = 4, FR_FINDNEXT = 8, FR_REPLACE = 0x10,
                FR_REPLACEALL = 0x20, FR_DIALOGTERM = 0x40;
struct FINDREPLACE
{
    DWORD lStructSize;
    HWND hwndOwner;
    DWORD Flags;
    LPSTR lpstrFindWhat, lpstrReplaceWith;
    WORD wFindWhatLen, wReplaceWithLen;
    LPARAM lCustData;
};
HWND FindText(FINDREPLACE*); // the record stays in use as long as the dialog
HWND ReplaceText(FINDREPLACE*);
