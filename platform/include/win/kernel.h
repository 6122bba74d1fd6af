// Memory, threads, modules, resources, time, texts and code pages.
#pragma once

#include "win/types.h"

constexpr int MAX_PATH = 260;

// --- errors ---
constexpr DWORD ERROR_SUCCESS = 0, NO_ERROR = 0, ERROR_FILE_NOT_FOUND = 2, ERROR_PATH_NOT_FOUND = 3,
                ERROR_ACCESS_DENIED = 5, ERROR_INVALID_HANDLE = 6, ERROR_NOT_ENOUGH_MEMORY = 8,
                ERROR_INVALID_PARAMETER = 87, ERROR_INSUFFICIENT_BUFFER = 122, ERROR_MOD_NOT_FOUND = 126,
                ERROR_PROC_NOT_FOUND = 127, ERROR_ALREADY_EXISTS = 183, ERROR_NO_UNICODE_TRANSLATION = 1113,
                ERROR_DLL_INIT_FAILED = 1114, ERROR_NO_ASSOCIATION = 1155, ERROR_INVALID_WINDOW_HANDLE = 1400,
                ERROR_CLASS_ALREADY_EXISTS = 1410, ERROR_CLASS_DOES_NOT_EXIST = 1411,
                ERROR_RESOURCE_NAME_NOT_FOUND = 1814;
DWORD GetLastError();
void SetLastError(DWORD);

// --- memory ---
constexpr UINT GMEM_FIXED = 0, GMEM_MOVEABLE = 0x0002, GMEM_NODISCARD = 0x0020, GMEM_ZEROINIT = 0x0040,
               GMEM_DDESHARE = 0x2000, GMEM_SHARE = 0x2000, GHND = 0x0042, GPTR = 0x0040, LMEM_FIXED = 0,
               LMEM_MOVEABLE = 0x0002, LMEM_ZEROINIT = 0x0040, LHND = 0x0042, LPTR = 0x0040;
HGLOBAL GlobalAlloc(UINT flags, SIZE_T bytes); // fixed memory is its own handle: the pointer
HGLOBAL GlobalReAlloc(HGLOBAL, SIZE_T bytes, UINT flags);
HGLOBAL GlobalFree(HGLOBAL); // null when freed
void* GlobalLock(HGLOBAL);
BOOL GlobalUnlock(HGLOBAL);
SIZE_T GlobalSize(HGLOBAL);
HLOCAL LocalAlloc(UINT flags, SIZE_T bytes);
HLOCAL LocalFree(HLOCAL);
inline void ZeroMemory(void* p, size_t n) { memset(p, 0, n); }
inline void FillMemory(void* p, size_t n, BYTE value) { memset(p, value, n); }
inline void CopyMemory(void* to, const void* from, size_t n) { memcpy(to, from, n); }
inline void MoveMemory(void* to, const void* from, size_t n) { memmove(to, from, n); }

// --- threads and waiting ---
struct SECURITY_ATTRIBUTES;
typedef DWORD (*LPTHREAD_START_ROUTINE)(void*);
constexpr DWORD INFINITE = 0xFFFFFFFF, WAIT_OBJECT_0 = 0, WAIT_TIMEOUT = 258, WAIT_FAILED = 0xFFFFFFFF,
                CREATE_SUSPENDED = 4, STILL_ACTIVE = 259;
constexpr int THREAD_PRIORITY_NORMAL = 0;
HANDLE CreateEvent(SECURITY_ATTRIBUTES*, BOOL manualReset, BOOL set, LPCSTR name);
BOOL SetEvent(HANDLE);
BOOL ResetEvent(HANDLE);
HANDLE CreateThread(SECURITY_ATTRIBUTES*, SIZE_T stack, LPTHREAD_START_ROUTINE, void* argument, DWORD flags, DWORD* id);
DWORD ResumeThread(HANDLE);
BOOL GetExitCodeThread(HANDLE, DWORD* code);
DWORD WaitForSingleObject(HANDLE, DWORD milliseconds);
DWORD WaitForMultipleObjects(DWORD count, const HANDLE*, BOOL all, DWORD milliseconds);
BOOL CloseHandle(HANDLE);
DWORD GetCurrentThreadId();
DWORD GetCurrentProcessId();
void Sleep(DWORD milliseconds);
inline LONG InterlockedIncrement(volatile LONG* n) { return __atomic_add_fetch(n, 1, __ATOMIC_SEQ_CST); }
inline LONG InterlockedDecrement(volatile LONG* n) { return __atomic_sub_fetch(n, 1, __ATOMIC_SEQ_CST); }

// --- modules and resources ---
constexpr DWORD DLL_PROCESS_DETACH = 0, DLL_PROCESS_ATTACH = 1, DLL_THREAD_ATTACH = 2, DLL_THREAD_DETACH = 3;
HMODULE LoadLibrary(LPCSTR file);
BOOL FreeLibrary(HMODULE);
HMODULE GetModuleHandle(LPCSTR name); // null names the program
FARPROC GetProcAddress(HMODULE, LPCSTR name);
DWORD GetModuleFileName(HMODULE, LPSTR, DWORD size);

#define RT_CURSOR MAKEINTRESOURCE(1)
#define RT_BITMAP MAKEINTRESOURCE(2)
#define RT_ICON MAKEINTRESOURCE(3)
#define RT_MENU MAKEINTRESOURCE(4)
#define RT_DIALOG MAKEINTRESOURCE(5)
#define RT_STRING MAKEINTRESOURCE(6)
#define RT_RCDATA MAKEINTRESOURCE(10)
#define RT_TOOLBAR MAKEINTRESOURCE(241)
HRSRC FindResource(HMODULE, LPCSTR name, LPCSTR type);
HGLOBAL LoadResource(HMODULE, HRSRC);
void* LockResource(HGLOBAL);
DWORD SizeofResource(HMODULE, HRSRC);
int LoadString(HINSTANCE, UINT id, LPSTR, int size);

// --- time ---
struct SYSTEMTIME
{
    WORD wYear, wMonth, wDayOfWeek, wDay, wHour, wMinute, wSecond, wMilliseconds;
};
typedef SYSTEMTIME* LPSYSTEMTIME;
struct FILETIME
{
    DWORD dwLowDateTime, dwHighDateTime; // 100 ns since 1601-01-01
};
DWORD GetTickCount();
void GetLocalTime(SYSTEMTIME*);
BOOL SystemTimeToFileTime(const SYSTEMTIME*, FILETIME*);
BOOL FileTimeToSystemTime(const FILETIME*, SYSTEMTIME*);

// --- the system ---
struct OSVERSIONINFO
{
    DWORD dwOSVersionInfoSize, dwMajorVersion, dwMinorVersion, dwBuildNumber, dwPlatformId;
    char szCSDVersion[128];
};
constexpr DWORD VER_PLATFORM_WIN32_WINDOWS = 1, VER_PLATFORM_WIN32_NT = 2;
BOOL GetVersionEx(OSVERSIONINFO*);
DWORD GetVersion();
void OutputDebugString(LPCSTR);
DWORD GetTempPath(DWORD size, LPSTR);
BOOL DeleteFile(LPCSTR);
BOOL CreateDirectory(LPCSTR, SECURITY_ATTRIBUTES*); // the user's alone; FALSE when anything has that name
BOOL RemoveDirectory(LPCSTR);                       // an empty one
BOOL GetBinaryTypeW(LPCWSTR file, LPDWORD type);    // FALSE: it is no program; the type is always 0
#define INVALID_HANDLE_VALUE ((HANDLE)-1L)
constexpr DWORD GENERIC_READ = 0x80000000, GENERIC_WRITE = 0x40000000, CREATE_ALWAYS = 2, FILE_ATTRIBUTE_NORMAL = 0x80;
// A new file in place of any that is there: `how` is CREATE_ALWAYS. Others are opened as CFile.
HANDLE CreateFile(LPCSTR, DWORD access, DWORD share, SECURITY_ATTRIBUTES*, DWORD how, DWORD attributes, HANDLE);
BOOL WriteFile(HANDLE, const void*, DWORD bytes, DWORD* written, void*);
int MulDiv(int number, int numerator, int denominator); // rounds to nearest; -1 for a denominator of 0

// --- texts and code pages ---
constexpr UINT CP_ACP = 0, CP_OEMCP = 1, CP_THREAD_ACP = 3, CP_UTF8 = 65001;
constexpr DWORD MB_PRECOMPOSED = 1, MB_ERR_INVALID_CHARS = 8, WC_SEPCHARS = 0x20, WC_COMPOSITECHECK = 0x200;
// One replacement for each bad character, whatever follows it.
int MultiByteToWideChar(UINT codePage, DWORD flags, LPCSTR, int bytes, LPWSTR, int size);
int WideCharToMultiByte(UINT codePage, DWORD flags, LPCWSTR, int length, LPSTR, int size, LPCSTR fallback,
                        BOOL* usedFallback);
BSTR SysAllocString(LPCWSTR);
BSTR SysAllocStringLen(LPCWSTR, UINT length); // null gives room for that many
void SysFreeString(BSTR);
UINT SysStringLen(BSTR);
BOOL IsDBCSLeadByte(BYTE);
LPSTR CharNext(LPCSTR);
LPSTR CharUpper(LPSTR); // a text, or one character in place of the pointer
LPSTR CharLower(LPSTR);
int lstrlen(LPCSTR); // 0 for null
LPSTR lstrcpy(LPSTR, LPCSTR);
LPSTR lstrcpyn(LPSTR, LPCSTR, int size);
int lstrcmpi(LPCSTR, LPCSTR);

constexpr LCID LOCALE_SYSTEM_DEFAULT = 0x0800, LOCALE_USER_DEFAULT = 0x0400;
constexpr DWORD LCMAP_LOWERCASE = 0x100, LCMAP_UPPERCASE = 0x200, LCMAP_SIMPLIFIED_CHINESE = 0x02000000,
                LCMAP_TRADITIONAL_CHINESE = 0x04000000;
constexpr DWORD LOCALE_SLIST = 0x0C, LOCALE_SDECIMAL = 0x0E, LOCALE_STHOUSAND = 0x0F, LOCALE_SGROUPING = 0x10,
                LOCALE_IDIGITS = 0x11, LOCALE_ILZERO = 0x12, LOCALE_SCURRENCY = 0x14, LOCALE_SSHORTDATE = 0x1F,
                LOCALE_IDEFAULTANSICODEPAGE = 0x1004, LOCALE_IFIRSTDAYOFWEEK = 0x100C, LOCALE_INEGNUMBER = 0x1010,
                LOCALE_NOUSEROVERRIDE = 0x80000000;
#define MAKELANGID(p, s) ((((WORD)(s)) << 10) | (WORD)(p))
#define MAKELCID(l, s) ((DWORD)((((DWORD)((WORD)(s))) << 16) | ((DWORD)((WORD)(l)))))
constexpr WORD LANG_CHINESE = 0x04, SUBLANG_CHINESE_TRADITIONAL = 1, SUBLANG_CHINESE_SIMPLIFIED = 2,
               SORT_CHINESE_PRC = 2, SORT_DEFAULT = 0;
int LCMapString(LCID, DWORD flags, LPCSTR, int bytes, LPSTR, int size);
int GetLocaleInfo(LCID, DWORD what, LPSTR, int size);
struct NUMBERFMT
{
    UINT NumDigits, LeadingZero, Grouping;
    LPSTR lpDecimalSep, lpThousandSep;
    UINT NegativeOrder;
};
int GetNumberFormat(LCID, DWORD flags, LPCSTR number, const NUMBERFMT*, LPSTR, int size);

// --- the application's profile files ---
UINT GetPrivateProfileInt(LPCSTR section, LPCSTR key, int fallback, LPCSTR file);
DWORD GetPrivateProfileString(LPCSTR section, LPCSTR key, LPCSTR fallback, LPSTR, DWORD size, LPCSTR file);
BOOL WritePrivateProfileString(LPCSTR section, LPCSTR key, LPCSTR value, LPCSTR file);
