// Profile files: "[section]" lines with "entry=value" lines below them. What a file holds otherwise stays as it is.
// They are UTF-8 outside, so that a person can edit them anywhere.
#include "kernel/Characters.h"
#include "kernel/StoredFiles.h"
#include "kernel/Text.h"
#include "win/crt.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <sstream>
#include <vector>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

using namespace kernel;

namespace {

std::mutex g_lock; // for the threads of this program

// One change at a time, whatever program makes it. The profile is replaced with each change, so a file beside it is
// locked; where the folder takes none, the profile stays the same file.
class Turn
{
public:
    explicit Turn(const std::string& profile) : m_name(profile + ".lock")
    {
        std::error_code error;
        std::filesystem::create_directories(std::filesystem::path(profile).parent_path(), error);
        do
            Lock(m_name.c_str(), O_CREAT);
        while (m_file >= 0 && !IsStillThere()); // who had it before takes it away
        if (m_file < 0)
            Lock(profile.c_str(), 0);
    }
    ~Turn()
    {
        if (IsStillThere())
            unlink(m_name.c_str());
        close(m_file);
    }
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

private:
    void Lock(const char* name, int how)
    {
        close(m_file);
        m_file = open(name, O_RDONLY | O_CLOEXEC | how, 0666);
        while (flock(m_file, LOCK_EX) && errno == EINTR) {}
    }
    bool IsStillThere() const
    {
        struct stat locked, there;
        return !fstat(m_file, &locked) && !stat(m_name.c_str(), &there) && locked.st_ino == there.st_ino;
    }

    const std::string m_name;
    int m_file = -1;
};

std::string trimmed(const std::string& text)
{
    const size_t first = text.find_first_not_of(" \t\r");
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

bool same(const std::string& a, const std::string& b) { return !CompareNoCase(a.c_str(), b.c_str()); }

class ProfileFile
{
public:
    explicit ProfileFile(LPCSTR name) : m_path(ToMachinePath(name))
    {
        std::ifstream in(m_path, std::ios::binary);
        std::stringstream text;
        text << in.rdbuf();
        std::istringstream lines(Convert(text.str(), CP_UTF8, kGbk));
        for (std::string line; std::getline(lines, line);)
            m_lines.push_back(line);
    }

    bool Find(const std::string& section, const std::string& key, std::string& value) const
    {
        const size_t at = Entry(section, key);
        if (at == m_lines.size() || !IsEntry(m_lines[at], key))
            return false;
        value = trimmed(m_lines[at].substr(m_lines[at].find('=') + 1));
        if (value.size() > 1 && value.front() == value.back() && (value.front() == '"' || value.front() == '\''))
            value = value.substr(1, value.size() - 2);
        return true;
    }

    std::string Names(const std::string& section) const // each followed by a zero
    {
        std::string names;
        for (size_t i = Section(section) + 1; i < m_lines.size() && !IsSection(m_lines[i]); ++i)
            if (const size_t equals = m_lines[i].find('='); equals != std::string::npos)
                names += trimmed(m_lines[i].substr(0, equals)) + '\0';
        return names;
    }

    void Set(const std::string& section, const std::string& key, const std::string& value)
    {
        size_t at = Section(section);
        if (at == m_lines.size())
            m_lines.push_back("[" + section + "]");
        at = Entry(section, key);
        // Quotes keep what reading would take off.
        const bool quote =
            value != trimmed(value)
            || (value.size() > 1 && value.front() == value.back() && (value.front() == '"' || value.front() == '\''));
        const std::string line = key + "=" + (quote ? '"' + value + '"' : value);
        if (at < m_lines.size() && IsEntry(m_lines[at], key))
            m_lines[at] = line;
        else
            m_lines.insert(m_lines.begin() + at, line);
    }

    void Remove(const std::string& section, const std::string& key)
    {
        const size_t at = Entry(section, key);
        if (at < m_lines.size() && IsEntry(m_lines[at], key))
            m_lines.erase(m_lines.begin() + at);
    }

    void RemoveSection(const std::string& section)
    {
        const size_t first = Section(section);
        size_t end = first;
        while (end < m_lines.size() && (end == first || !IsSection(m_lines[end])))
            ++end;
        m_lines.erase(m_lines.begin() + first, m_lines.begin() + end);
    }

    bool Save() const
    {
        std::string text;
        for (const std::string& line : m_lines)
            text += Convert(line, kGbk, CP_UTF8) + '\n';
        const bool isStored = !StoreFile(m_path, text, Pace::Quick); // it changes often
        if (!isStored)
            SetLastError(ERROR_ACCESS_DENIED);
        return isStored;
    }

private:
    static bool IsSection(const std::string& line) { return trimmed(line).starts_with('['); }
    static bool IsEntry(const std::string& line, const std::string& key)
    {
        const size_t equals = line.find('=');
        return equals != std::string::npos && same(trimmed(line.substr(0, equals)), key);
    }

    size_t Section(const std::string& name) const
    {
        const std::string heading = "[" + name + "]";
        return std::find_if(m_lines.begin(), m_lines.end(),
                            [&](const std::string& line) { return same(trimmed(line), heading); })
               - m_lines.begin();
    }

    // The entry's line, or the place behind the section's last entry.
    size_t Entry(const std::string& section, const std::string& key) const
    {
        size_t at = Section(section);
        if (at == m_lines.size())
            return at;
        size_t end = ++at;
        for (; at < m_lines.size() && !IsSection(m_lines[at]); ++at) {
            if (IsEntry(m_lines[at], key))
                return at;
            if (!trimmed(m_lines[at]).empty())
                end = at + 1;
        }
        return end;
    }

    std::string m_path;
    std::vector<std::string> m_lines;
};

}

DWORD GetPrivateProfileString(LPCSTR section, LPCSTR key, LPCSTR fallback, LPSTR text, DWORD size, LPCSTR file)
{
    if (!size || !section || !file)
        return 0;
    std::lock_guard guard(g_lock);
    const ProfileFile profile(file);
    if (!key) { // the names of all entries, with a second zero behind the last
        const std::string names = profile.Names(section) + '\0';
        const DWORD length = std::min<DWORD>(size, static_cast<DWORD>(names.size()));
        memcpy(text, names.data(), length);
        text[length - 1] = 0;
        return length - 1;
    }
    std::string value;
    if (!profile.Find(section, key, value))
        value = fallback ? fallback : "";
    lstrcpyn(text, value.c_str(), static_cast<int>(std::min<DWORD>(size, INT_MAX)));
    return lstrlen(text);
}

UINT GetPrivateProfileInt(LPCSTR section, LPCSTR key, int fallback, LPCSTR file)
{
    char text[64];
    if (!GetPrivateProfileString(section, key, "", text, sizeof text, file))
        return fallback;
    return static_cast<UINT>(strtoll(text, nullptr, 10));
}

BOOL WritePrivateProfileString(LPCSTR section, LPCSTR key, LPCSTR value, LPCSTR file)
{
    // Further lines would read as other entries.
    const auto spansLines = [](LPCSTR text) { return text && strpbrk(text, "\r\n"); };
    if (!section || !file || spansLines(section) || spansLines(key) || spansLines(value)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    std::lock_guard guard(g_lock);
    const Turn turn(ToMachinePath(file));
    ProfileFile profile(file);
    if (!key)
        profile.RemoveSection(section);
    else if (!value)
        profile.Remove(section, key);
    else
        profile.Set(section, key, value);
    return profile.Save();
}
