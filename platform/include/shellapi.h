// Handing an address or a document to the program that opens it.
#pragma once

#include "windows.h"

constexpr UINT SEE_MASK_FLAG_NO_UI = 0x400;
struct SHELLEXECUTEINFO
{
    DWORD cbSize;
    ULONG fMask;
    HWND hwnd;
    LPCSTR lpVerb, lpFile, lpParameters, lpDirectory;
    int nShow;
    HINSTANCE hInstApp;
    HANDLE hProcess;
};
HINSTANCE ShellExecute(HWND, LPCSTR verb, LPCSTR file, LPCSTR parameters, LPCSTR directory, int show); // > 32: done
BOOL ShellExecuteEx(SHELLEXECUTEINFO*);
