// Last error, arithmetic and what the system says of itself.
#include "kernel/SystemFacts.h"
#include "kernel/Text.h"
#include "win/crt.h"
#include "win/kernel.h"

#include <filesystem>
#include <string>
#include <sys/stat.h>
#include <unistd.h>

// One for each thread, so a failure in one does not overwrite another's.
static thread_local DWORD t_lastError;

DWORD GetLastError() { return t_lastError; }
void SetLastError(DWORD error) { t_lastError = error; }

int MulDiv(int number, int numerator, int denominator)
{
    if (!denominator)
        return -1;
    const long long product = static_cast<long long>(number) * numerator;
    // Widened before abs, since INT_MIN has no positive counterpart in an int.
    const long long divisor = std::abs(static_cast<long long>(denominator));
    // Half the divisor rounds halves away from zero: 7 * 1 / 2 gives (7 + 1) / 2 = 4, and -7 gives
    // -4.
    const long long magnitude = (std::abs(product) + divisor / 2) / divisor;
    const long long result = (product < 0) == (denominator < 0) ? magnitude : -magnitude;
    return result > INT_MAX || result < -INT_MAX ? -1 : static_cast<int>(result);
}

// A result below size is the length copied; otherwise it is the room needed with the ending zero,
// and the buffer is untouched. "/tmp/" gives 6 for size 5, and 5 for size 6.
static DWORD giveText(const std::string& text, LPSTR buffer, DWORD size)
{
    if (text.size() >= size)
        return static_cast<DWORD>(text.size() + 1);
    memcpy(buffer, text.c_str(), text.size() + 1);
    return static_cast<DWORD>(text.size());
}

// --- the system ---

BOOL GetVersionEx(OSVERSIONINFO* version)
{
    // The caller must fill in the size beforehand; one that is too small leaves the structure
    // unwritten.
    if (version->dwOSVersionInfoSize < sizeof *version) {
        SetLastError(ERROR_INSUFFICIENT_BUFFER);
        return FALSE;
    }
    const kernel::SystemFacts& facts = kernel::Facts();
    *version = {sizeof *version,
                static_cast<DWORD>(facts.versionMajor),
                static_cast<DWORD>(facts.versionMinor),
                2600,
                VER_PLATFORM_WIN32_NT,
                ""};
    return TRUE;
}

// Major version in the lowest byte, minor in the next: 5.1 gives 0x0105 in the lower word.
DWORD GetVersion() { return MAKELONG(MAKEWORD(kernel::Facts().versionMajor, kernel::Facts().versionMinor), 2600); }

void OutputDebugString(LPCSTR text) { fputs(kernel::Convert(text ? text : "", kernel::kGbk, CP_UTF8).c_str(), stderr); }

DWORD GetTempPath(DWORD size, LPSTR name)
{
    std::error_code error;
    const std::string path = std::filesystem::temp_directory_path(error).string();
    return giveText(kernel::FromMachinePath(error ? "/tmp" : path) + "/", name, size);
}

// A program is what the machine would run.
BOOL GetBinaryTypeW(LPCWSTR file, LPDWORD type)
{
    const std::string path = kernel::Narrow(reinterpret_cast<const char16_t*>(file), CP_UTF8);
    std::error_code error;
    // Folders can carry the execute right as well, hence the test for a regular file.
    if (!std::filesystem::is_regular_file(path, error) || access(path.c_str(), X_OK))
        return FALSE;
    *type = 0;
    return TRUE;
}

// Reads errno, so it must directly follow the system call. Errors other than ENOENT, such as a
// folder that is not empty, become ERROR_ACCESS_DENIED.
static BOOL isDone(int result)
{
    if (!result)
        return TRUE;
    SetLastError(errno == ENOENT ? ERROR_FILE_NOT_FOUND : ERROR_ACCESS_DENIED);
    return FALSE;
}

BOOL DeleteFile(LPCSTR name) { return isDone(unlink(kernel::ToMachinePath(name).c_str())); }

BOOL CreateDirectory(LPCSTR name, SECURITY_ATTRIBUTES*)
{
    return isDone(mkdir(kernel::ToMachinePath(name).c_str(), 0700));
}

BOOL RemoveDirectory(LPCSTR name) { return isDone(rmdir(kernel::ToMachinePath(name).c_str())); }
