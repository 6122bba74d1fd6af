#include "text/Links.h"

#include "shellapi.h"

static constexpr const char* kPrefixes[] = {"www.",  "http:",   "mailto:", "ftp:", "https:", "news:",
                                            "gopher:", "telnet:", "url:",    "file:", "ftp."};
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

// An address may spell any character as "%" and two hexadecimal digits.
static CString Unescaped(const CString& link)
{
    CString plain;
    for (int i = 0; i < link.GetLength(); ++i) {
        const char digits[] = {i + 2 < link.GetLength() ? link[i + 1] : '\0',
                               i + 2 < link.GetLength() ? link[i + 2] : '\0', '\0'};
        const bool escaped = link[i] == '%' && isxdigit(BYTE(digits[0])) && isxdigit(BYTE(digits[1]));
        plain += escaped ? static_cast<char>(strtol(digits, nullptr, 16)) : link[i];
        i += escaped ? 2 : 0;
    }
    return plain;
}

static bool IsProgramName(CString file)
{
    file.TrimRight(". \"/\\"); // a file's name ends before them
    return std::any_of(std::begin(kPrograms), std::end(kPrograms), [&](const CString& ending) {
        return !file.Right(ending.GetLength()).CompareNoCase(ending);
    });
}

// Behind "?" and "#" an address may say more, but a file's name may hold them too.
static bool IsProgram(const CString& link)
{
    const CString file = Unescaped(link);
    return IsProgramName(file) || IsProgramName(file.SpanExcluding("?#"));
}

bool OpenLink(const CString& text, int show)
{
    CString link = text;
    link.TrimLeft();
    link.TrimRight();
    if (!IsLink(link) || ((BeginsWith(link, "file:") || BeginsWith(link, "url:")) && IsProgram(link)))
        return false;
    return reinterpret_cast<INT_PTR>(ShellExecute(nullptr, "open", link, nullptr, nullptr, show)) > 32;
}
