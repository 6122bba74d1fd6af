// Last error, arithmetic, atoms and what the system says of itself.
#include "kernel/Characters.h"
#include "kernel/SystemFacts.h"
#include "kernel/Text.h"
#include "win/crt.h"
#include "win/kernel.h"

#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <sys/stat.h>
#include <unistd.h>

static thread_local DWORD t_lastError;

DWORD GetLastError() { return t_lastError; }
void SetLastError(DWORD error) { t_lastError = error; }

int MulDiv(int number, int numerator, int denominator)
{
    if (!denominator)
        return -1;
    const long long product = static_cast<long long>(number) * numerator;
    const long long divisor = std::abs(static_cast<long long>(denominator));
    const long long magnitude = (std::abs(product) + divisor / 2) / divisor;
    const long long result = (product < 0) == (denominator < 0) ? magnitude : -magnitude;
    return result > INT_MAX || result < -INT_MAX ? -1 : static_cast<int>(result);
}

// --- atoms: names without regard to case, counted ---

namespace {

constexpr ATOM kFirstAtom = 0xC000;

struct NoCase
{
    bool operator()(const std::string& a, const std::string& b) const
    {
        return kernel::CompareNoCase(a.c_str(), b.c_str()) < 0;
    }
};

struct Atoms
{
    struct Entry
    {
        ATOM atom;
        int uses;
    };
    std::mutex lock;
    std::map<std::string, Entry, NoCase> byName;

    auto Find(ATOM atom)
    {
        auto entry = byName.begin();
        while (entry != byName.end() && entry->second.atom != atom)
            ++entry;
        return entry;
    }
    ATOM Free()
    {
        ATOM atom = kFirstAtom;
        while (atom && Find(atom) != byName.end())
            ++atom;
        return atom;
    }
};

Atoms& atoms()
{
    static Atoms* const instance = new Atoms;
    return *instance;
}

ATOM numberOf(LPCSTR name) { return IS_INTRESOURCE(name) ? LOWORD(name) : 0; }

DWORD giveText(const std::string& text, LPSTR buffer, DWORD size)
{
    if (text.size() >= size)
        return static_cast<DWORD>(text.size() + 1);
    memcpy(buffer, text.c_str(), text.size() + 1);
    return static_cast<DWORD>(text.size());
}

}

ATOM GlobalAddAtom(LPCSTR name)
{
    if (IS_INTRESOURCE(name))
        return numberOf(name);
    std::lock_guard guard(atoms().lock);
    const auto found = atoms().byName.find(name);
    if (found != atoms().byName.end()) {
        ++found->second.uses;
        return found->second.atom;
    }
    const ATOM atom = atoms().Free();
    if (atom)
        atoms().byName[name] = {atom, 1};
    return atom;
}

ATOM GlobalFindAtom(LPCSTR name)
{
    if (IS_INTRESOURCE(name))
        return numberOf(name);
    std::lock_guard guard(atoms().lock);
    const auto found = atoms().byName.find(name);
    return found == atoms().byName.end() ? 0 : found->second.atom;
}

ATOM GlobalDeleteAtom(ATOM atom)
{
    if (atom < kFirstAtom)
        return 0;
    std::lock_guard guard(atoms().lock);
    const auto found = atoms().Find(atom);
    if (found == atoms().byName.end()) {
        SetLastError(ERROR_INVALID_HANDLE);
        return atom;
    }
    if (!--found->second.uses)
        atoms().byName.erase(found);
    return 0;
}

UINT GlobalGetAtomName(ATOM atom, LPSTR name, int size)
{
    std::lock_guard guard(atoms().lock);
    const auto found = atoms().Find(atom);
    if (found == atoms().byName.end() || size <= 0) {
        SetLastError(ERROR_INVALID_HANDLE);
        return 0;
    }
    lstrcpyn(name, found->first.c_str(), size);
    return lstrlen(name);
}

// --- the system ---

BOOL GetVersionEx(OSVERSIONINFO* version)
{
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
    if (!std::filesystem::is_regular_file(path, error) || access(path.c_str(), X_OK))
        return FALSE;
    *type = 0;
    return TRUE;
}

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
