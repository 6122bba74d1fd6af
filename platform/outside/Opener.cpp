/*
 * Opens addresses and files for ShellExecute. The request goes to the function given to SetOpener
 * if there is one; otherwise the name is turned into a UTF-8 address or a path of this machine and
 * handed to xdg-open, which nobody waits for. The outcome travels as a small number, which
 * ShellExecute returns as a handle and ShellExecuteEx turns into TRUE or a last error.
 */
#include "outside/Opener.h"

#include "kernel/Text.h"
#include "shellapi.h"

#include <algorithm>
#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>

extern char** environ;

namespace outside {
namespace {

constexpr int kDone = 33, kNoFile = 2, kNoProgram = 31; // above 32 is success

Opener& opener()
{
    static Opener* const instance = new Opener;
    return *instance;
}

// In "mailto:a" the colon is at 6 and what precedes it fits a scheme; in "C:\a.txt" it is at 1, so
// that is a file.
bool isAddress(const std::string& target)
{
    const size_t colon = target.find(':');
    return colon != std::string::npos && colon > 1 // one letter is a drive
           && std::all_of(target.begin(), target.begin() + colon,
                          [](char c) { return isalnum(static_cast<BYTE>(c)) || strchr("+-.", c); });
}

// The system knows these two by their beginning alone.
std::string withScheme(const std::string& target)
{
    return target.starts_with("www.") ? "http://" + target : target.starts_with("ftp.") ? "ftp://" + target : target;
}

// The target is one argument of the machine's opener and never passes through a command line.
bool openOutside(const std::string& target)
{
    std::string argument = target;
    if (argument.starts_with('-'))
        argument.insert(0, "./"); // a file, not an option
    std::string program = "xdg-open";
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process;
    // The call returns an error number, not -1, so anything but 0 is a failure. Success means only
    // that the opener was started, not that it could show the target.
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ))
        return false;
    // An ended child stays a zombie until it is waited for; a detached thread does that without
    // holding up the caller.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

int open(LPCSTR verb, LPCSTR file)
{
    if (!file || !*file)
        return kNoFile;
    // A missing or empty verb means the default, which is to open; other verbs, such as "print",
    // are refused.
    if (verb && *verb && lstrcmpi(verb, "open"))
        return kNoProgram;
    // The function gets the name unconverted, and before any check that the file exists.
    if (opener())
        return opener()(file) ? kDone : kNoProgram;
    const std::string address = withScheme(kernel::Convert(file, kernel::kGbk, CP_UTF8));
    if (isAddress(address))
        return openOutside(address) ? kDone : kNoProgram;
    const std::string path = kernel::ToMachinePath(file);
    std::error_code error;
    if (!std::filesystem::exists(path, error))
        return kNoFile;
    return openOutside(path) ? kDone : kNoProgram;
}

}

void SetOpener(Opener function) { opener() = std::move(function); }
}

HINSTANCE ShellExecute(HWND, LPCSTR verb, LPCSTR file, LPCSTR, LPCSTR, int)
{
    return reinterpret_cast<HINSTANCE>(static_cast<INT_PTR>(outside::open(verb, file)));
}

BOOL ShellExecuteEx(SHELLEXECUTEINFO* info)
{
    // Only a missing file is told apart in the last error; the other failure is reported as a
    // missing association.
    info->hInstApp =
        ShellExecute(info->hwnd, info->lpVerb, info->lpFile, info->lpParameters, info->lpDirectory, info->nShow);
    info->hProcess = nullptr;
    const auto result = reinterpret_cast<INT_PTR>(info->hInstApp);
    if (result > 32)
        return TRUE;
    SetLastError(result == outside::kNoFile ? ERROR_FILE_NOT_FOUND : ERROR_NO_ASSOCIATION);
    return FALSE;
}
