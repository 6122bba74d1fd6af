#include "text/Links.h"

#include "text/WideText.h"

#include "shellapi.h"

static constexpr const char* kPrefixes[] = {
    "www.", "http:", "mailto:", "ftp:", "https:", "news:", "gopher:", "telnet:", "url:", "file:", "ftp."};
static constexpr const char* kPrograms[] = {".exe", ".com", ".bat", ".cmd", ".pif", ".scr", ".lnk",
                                            ".msi", ".cpl", ".hta", ".vbs", ".vbe", ".js",  ".jse",
                                            ".wsf", ".wsh", ".ps1", ".reg", ".jar", ".sh",  ".desktop"};

bool HasLinkPrefix(const CString& text)
{
    return std::any_of(std::begin(kPrefixes), std::end(kPrefixes), [&](auto prefix) { return text.Find(prefix) >= 0; });
}

static bool BeginsWith(const CString& text, const char* prefix) { return !strncmp(text, prefix, strlen(prefix)); }

bool IsLink(const CString& text)
{
    return std::any_of(std::begin(kPrefixes), std::end(kPrefixes),
                       [&](auto prefix) { return BeginsWith(text, prefix); });
}

// --- files: their addresses are UTF-8, whatever else stands in a text ---

static std::string Utf8(const CString& text)
{
    const std::u16string wide = WideText(text);
    const int units = static_cast<int>(wide.size());
    std::string utf8(WideCharToMultiByte(CP_UTF8, 0, wide.data(), units, nullptr, 0, nullptr, nullptr), 0);
    WideCharToMultiByte(CP_UTF8, 0, wide.data(), units, utf8.data(), static_cast<int>(utf8.size()), nullptr, nullptr);
    return utf8;
}

// An address may spell any byte as "%" and two hexadecimal digits.
static std::string Unescaped(const std::string& address)
{
    std::string plain;
    for (size_t i = 0; i < address.size(); ++i) {
        const std::string digits = address[i] == '%' ? address.substr(i + 1, 2) : "";
        const bool escaped = digits.size() == 2 && isxdigit(BYTE(digits[0])) && isxdigit(BYTE(digits[1]));
        plain += escaped ? static_cast<char>(std::stoi(digits, nullptr, 16)) : address[i];
        i += escaped ? 2 : 0;
    }
    return plain;
}

static bool HasProgramName(std::string file)
{
    file.erase(file.find_last_not_of(". \"/\\") + 1); // a file's name ends before them
    return std::any_of(std::begin(kPrograms), std::end(kPrograms), [&](std::string_view ending) {
        return file.size() >= ending.size() && !_stricmp(file.c_str() + file.size() - ending.size(), ending.data());
    });
}

// Whether the machine would run it. The path of "url:file://localhost/home/a" begins behind the host.
static bool IsExecutable(const std::string& address)
{
    const size_t scheme = address.find("file:");
    if (scheme == std::string::npos)
        return false;
    std::string path = address.substr(scheme + 5);
    if (path.starts_with("//"))
        path.erase(0, path.find('/', 2));
    DWORD type;
    return GetBinaryTypeW(WideText(path.c_str(), CP_UTF8).c_str(), &type);
}

// Behind "?" and "#" an address may say more, but a file's name may hold them too.
static bool IsProgram(const CString& link)
{
    const std::string whole = Unescaped(Utf8(link)), file = whole.substr(0, whole.find_first_of("?#"));
    return HasProgramName(whole) || HasProgramName(file) || IsExecutable(whole) || IsExecutable(file);
}

// --- opening ---

// An address on the net that begins with no prefix, but has one: "Http://www.a.cn", "mms://www.a.cn".
static bool IsAddress(CString text)
{
    text.MakeLower();
    if (BeginsWith(text, "url:"))
        text.Delete(0, 4);
    const int scheme = text.SpanIncluding("abcdefghijklmnopqrstuvwxyz0123456789+-.").GetLength();
    return scheme > 1 && text.Mid(scheme, 3) == "://" && !BeginsWith(text, "file:") && HasLinkPrefix(text);
}

bool OpenLink(const CString& text, int show)
{
    CString link = text;
    link.TrimLeft();
    link.TrimRight();
    if (!IsLink(link) && !IsAddress(link))
        return false;
    const bool isOnWeb = !_strnicmp(link, "http", 4);
    const bool mayBeFile = BeginsWith(link, "file:") || BeginsWith(link, "url:") || !IsLink(link);
    if (mayBeFile && !isOnWeb && IsProgram(link))
        return false;
    return reinterpret_cast<INT_PTR>(ShellExecute(nullptr, "open", link, nullptr, nullptr, show)) > 32;
}
