// The words that everything here is written in: integers of fixed widths, handles, points and rectangles.
#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>

static_assert(sizeof "中" == 3, "Texts are GBK at run time: compile with -finput-charset=UTF-8 -fexec-charset=GB18030, "
                                "as everything does that links ZAMCtrl::ZAMCtrl in CMake.");

typedef int BOOL;
typedef unsigned char BYTE, UCHAR, BOOLEAN;
typedef char CHAR, TCHAR;
typedef signed short SHORT;
typedef unsigned short WORD, USHORT, ATOM, LANGID;
typedef int INT, LONG, HRESULT, SCODE;
typedef unsigned int UINT, DWORD, ULONG, COLORREF, LCID;
typedef long long LONGLONG;
typedef unsigned long long ULONGLONG, DWORDLONG;
typedef float FLOAT;
typedef char16_t WCHAR, OLECHAR;

// Messages carry pointers, and so does `long`.
typedef long INT_PTR, LONG_PTR, LPARAM, LRESULT;
typedef unsigned long UINT_PTR, ULONG_PTR, DWORD_PTR, WPARAM, SIZE_T;

#define __int64 long long
#define VOID void
#define CONST const
#define FAR
#define NEAR
#define CALLBACK
#define WINAPI
#define APIENTRY
#define PASCAL
#define STDMETHODCALLTYPE
#define __stdcall
#define __cdecl
#define TRUE 1
#define FALSE 0

typedef void *PVOID, *LPVOID;
typedef const void* LPCVOID;
typedef char *LPSTR, *PSTR, *LPTSTR, *PTSTR;
typedef const char *LPCSTR, *PCSTR, *LPCTSTR, *PCTSTR;
typedef WCHAR *LPWSTR, *PWSTR, *LPOLESTR, *BSTR;
typedef const WCHAR *LPCWSTR, *PCWSTR, *LPCOLESTR;
typedef BOOL *PBOOL, *LPBOOL;
typedef BYTE *PBYTE, *LPBYTE;
typedef WORD *PWORD, *LPWORD;
typedef DWORD *PDWORD, *LPDWORD;
typedef UINT* PUINT;
typedef INT *PINT, *LPINT;
typedef LONG *PLONG, *LPLONG;

// A handle is a small number that only looks like a pointer: it fits a UINT, and a dead one is recognised.
typedef void* HANDLE;
typedef void* HGDIOBJ;
#define DECLARE_HANDLE(name) \
    struct name##__; \
    typedef struct name##__* name
DECLARE_HANDLE(HWND);
DECLARE_HANDLE(HMENU);
DECLARE_HANDLE(HACCEL);
DECLARE_HANDLE(HHOOK);
DECLARE_HANDLE(HDWP);
DECLARE_HANDLE(HDC);
DECLARE_HANDLE(HPEN);
DECLARE_HANDLE(HBRUSH);
DECLARE_HANDLE(HFONT);
DECLARE_HANDLE(HBITMAP);
DECLARE_HANDLE(HRGN);
DECLARE_HANDLE(HPALETTE);
DECLARE_HANDLE(HICON);
DECLARE_HANDLE(HINSTANCE);
DECLARE_HANDLE(HRSRC);
DECLARE_HANDLE(HMONITOR);
DECLARE_HANDLE(HIMC);
DECLARE_HANDLE(HKL);
typedef HICON HCURSOR;
typedef HINSTANCE HMODULE;
typedef HANDLE HGLOBAL, HLOCAL;
typedef HANDLE* PHANDLE;

typedef INT_PTR(CALLBACK* FARPROC)();
typedef LRESULT(CALLBACK* WNDPROC)(HWND, UINT, WPARAM, LPARAM);
typedef INT_PTR(CALLBACK* DLGPROC)(HWND, UINT, WPARAM, LPARAM);
typedef void(CALLBACK* TIMERPROC)(HWND, UINT, UINT_PTR, DWORD);
typedef LRESULT(CALLBACK* HOOKPROC)(int, WPARAM, LPARAM);

typedef struct tagPOINT
{
    LONG x, y;
} POINT, *PPOINT, *LPPOINT;

typedef struct tagSIZE
{
    LONG cx, cy;
} SIZE, *PSIZE, *LPSIZE;

typedef struct tagRECT
{
    LONG left, top, right, bottom; // right and bottom are outside
} RECT, *PRECT, *LPRECT;
typedef const RECT* LPCRECT;

#define LOWORD(l) ((WORD)((DWORD_PTR)(l)&0xffff))
#define HIWORD(l) ((WORD)(((DWORD_PTR)(l) >> 16) & 0xffff))
#define LOBYTE(w) ((BYTE)((DWORD_PTR)(w)&0xff))
#define HIBYTE(w) ((BYTE)(((DWORD_PTR)(w) >> 8) & 0xff))
#define MAKEWORD(a, b) ((WORD)(((BYTE)((DWORD_PTR)(a)&0xff)) | ((WORD)((BYTE)((DWORD_PTR)(b)&0xff))) << 8))
#define MAKELONG(a, b) ((LONG)(((WORD)((DWORD_PTR)(a)&0xffff)) | ((DWORD)((WORD)((DWORD_PTR)(b)&0xffff))) << 16))
#define MAKEWPARAM(l, h) ((WPARAM)(DWORD)MAKELONG(l, h))
#define MAKELPARAM(l, h) ((LPARAM)(DWORD)MAKELONG(l, h))
#define MAKELRESULT(l, h) ((LRESULT)(DWORD)MAKELONG(l, h))
#define GET_X_LPARAM(lp) ((int)(short)LOWORD(lp))
#define GET_Y_LPARAM(lp) ((int)(short)HIWORD(lp))

// 0x00bbggrr
#define RGB(r, g, b) ((COLORREF)(((BYTE)(r) | ((WORD)((BYTE)(g)) << 8)) | (((DWORD)(BYTE)(b)) << 16)))
#define GetRValue(rgb) ((BYTE)(rgb))
#define GetGValue(rgb) ((BYTE)(((WORD)(rgb)) >> 8))
#define GetBValue(rgb) ((BYTE)((rgb) >> 16))
#define CLR_INVALID 0xFFFFFFFFu
#define CLR_NONE 0xFFFFFFFFu
#define CLR_DEFAULT 0xFF000000u

// A resource, class or message named by a number travels where a text is expected.
#define MAKEINTRESOURCEA(i) ((LPSTR)((ULONG_PTR)((WORD)(i))))
#define MAKEINTRESOURCE MAKEINTRESOURCEA
#define MAKEINTATOM(i) ((LPTSTR)((ULONG_PTR)((WORD)(i))))
#define IS_INTRESOURCE(p) ((((ULONG_PTR)(p)) >> 16) == 0)

typedef struct _GUID
{
    DWORD Data1;
    WORD Data2, Data3;
    BYTE Data4[8];
} GUID, IID, CLSID;
typedef const IID& REFIID;
typedef const CLSID& REFCLSID;
inline bool operator==(const GUID& a, const GUID& b) { return !memcmp(&a, &b, sizeof a); }
inline bool operator!=(const GUID& a, const GUID& b) { return !(a == b); }
