// Choosing a file to open or to save.

#include "commdlg.h"
#include "controls/dialogs/CommonDialog.h"
#include "kernel/Text.h"
#include "user/Answers.h"

#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

namespace {

constexpr int kFolder = 1136, kUp = 1137, kFiles = 1120, kName = 1152, kType = 1136 + 8;

// One row of the type box; patterns holds one or more, parted by semicolons, as in "*.txt;*.log".
struct Filter
{
    std::string name, patterns;
};

// Walks pairs of zero-terminated strings until an empty name: "Text\0*.txt\0\0" gives one filter.
// A null list gives none. Each name needs its patterns behind it, since the walk steps over both.
std::vector<Filter> FiltersOf(LPCSTR list)
{
    std::vector<Filter> filters;
    while (list && *list) {
        const std::string name = list;
        list += name.size() + 1;
        const std::string patterns = list;
        list += patterns.size() + 1;
        filters.push_back({name, patterns});
    }
    return filters;
}

// A star first tries to stand for nothing, then takes one character and tries again: "*.txt" on
// "a.txt" fails at 'a', takes it and matches the rest. CharNext keeps a double-byte character
// whole for both wildcards. Other bytes are compared without regard to case.
bool Matches(LPCSTR pattern, LPCSTR end, LPCSTR name)
{
    if (pattern == end)
        return !*name;
    if (*pattern == '*')
        return Matches(pattern + 1, end, name) || (*name && Matches(pattern, end, CharNext(name)));
    if (*pattern == '?')
        return *name && Matches(pattern + 1, end, CharNext(name));
    return tolower(static_cast<BYTE>(*pattern)) == tolower(static_cast<BYTE>(*name)) && *name
           && Matches(pattern + 1, end, name + 1);
}

bool MatchesAny(const std::string& patterns, const std::string& name)
{
    for (size_t start = 0; start < patterns.size();) {
        const size_t end = std::min(patterns.find(';', start), patterns.size());
        const std::string pattern = patterns.substr(start, end - start);
        // "*.*" also takes names without a dot, such as "README", which Matches would refuse.
        if (pattern == "*.*" || Matches(pattern.c_str(), pattern.c_str() + pattern.size(), name.c_str()))
            return true;
        start = end + 1;
    }
    return false;
}

// Paths are kept in the machine's form; Own turns them into what the user and the record see,
// Machine turns typed and given names back.
std::string Own(const fs::path& path) { return kernel::FromMachinePath(path.string()); }
fs::path Machine(const std::string& name) { return kernel::ToMachinePath(name.c_str()); }

// Runs modally over the caller's record, which is written only once a name is accepted. m_folder
// is the folder on show, and the first m_folders rows of the list are its subfolders, so a row's
// index tells folder from file.
class FileDialog : dialogs::CommonDialog
{
public:
    FileDialog(OPENFILENAME& record, bool save)
        : m_record(record), m_save(save), m_filters(FiltersOf(record.lpstrFilter))
    {
    }
    bool Ask();

private:
    void Begin() override;
    void Command(int id, int code) override;
    void ShowFolder();
    fs::path ChosenFolder() const; // in the list; empty when there is none
    void Choose();
    void Accept();
    void Enter(const fs::path& folder);
    bool MayTake(const fs::path&);
    std::string Patterns() const;

    OPENFILENAME& m_record;
    const bool m_save;
    const std::vector<Filter> m_filters;
    fs::path m_folder;
    int m_folders = 0; // that it holds
};

bool FileDialog::Ask()
{
    using namespace dialogs;
    const LPCSTR caption = m_record.lpstrTitle ? m_record.lpstrTitle : m_save ? "另存为" : "打开";
    return Run(DialogOf(caption, 430, 290,
                        {Label(m_save ? "保存在(&I):" : "查找范围(&I):", 10, 13, 76),
                         Field(kFolder, 90, 9, 250, ES_READONLY), Button(kUp, "向上(&U)", 348, 8, 72),
                         dialogs::List(kFiles, 10, 38, 410, 180), Label("文件名(&N):", 10, 230, 76),
                         Field(kName, 90, 226, 250),
                         Button(IDOK, m_save ? "保存(&S)" : "打开(&O)", 348, 225, 72, BS_DEFPUSHBUTTON),
                         Label("文件类型(&T):", 10, 258, 78), Choice(kType, 90, 254, 250),
                         Button(IDCANCEL, "取消", 348, 253, 72)}),
               m_record.hwndOwner)
           == IDOK;
}

void FileDialog::Begin()
{
    for (const Filter& filter : m_filters)
        Tell(kType, CB_ADDSTRING, 0, filter.name);
    // nFilterIndex counts from 1, so 2 chooses row 1; 0 falls back to the first row. This comes
    // before ShowFolder, which filters by the chosen row.
    Tell(kType, CB_SETCURSEL, m_record.nFilterIndex ? m_record.nFilterIndex - 1 : 0);

    std::error_code none;
    const fs::path suggested = Machine(m_record.lpstrFile);
    // The suggestion's own folder wins over lpstrInitialDir. Whatever is no directory, the empty
    // path included, gives way to the current one.
    m_folder = suggested.has_parent_path() ? suggested.parent_path()
               : m_record.lpstrInitialDir  ? Machine(m_record.lpstrInitialDir)
                                           : "";
    if (!fs::is_directory(m_folder, none))
        m_folder = fs::current_path(none);
    SetText(kName, Own(suggested.filename()));
    ShowFolder();
    SetFocus(Item(kName));
    Tell(kName, EM_SETSEL, 0, -1); // typing replaces the suggestion
}

// Typing a name drops a chosen folder, or Accept would enter that folder instead. A chosen file
// may stay marked, since Accept then reads the name field anyway.
void FileDialog::Command(int id, int code)
{
    if (id == IDCANCEL)
        End(IDCANCEL);
    else if (id == IDOK)
        Accept();
    else if (id == kUp && code == BN_CLICKED)
        Enter(m_folder.parent_path());
    else if (id == kFiles && code == LBN_SELCHANGE)
        Choose();
    else if (id == kFiles && code == LBN_DBLCLK) {
        Choose(); // another name may have been typed since
        Accept();
    } else if (id == kType && code == CBN_SELCHANGE)
        ShowFolder();
    else if (id == kName && code == EN_CHANGE && !ChosenFolder().empty())
        Tell(kFiles, LB_SETCURSEL, -1); // what is typed last counts
}

std::string FileDialog::Patterns() const
{
    const LRESULT chosen = Tell(kType, CB_GETCURSEL);
    // Rows were added in the order of m_filters, so the index fits both. Without filters no row is
    // chosen and "*.*" applies.
    return chosen >= 0 && chosen < static_cast<LRESULT>(m_filters.size()) ? m_filters[chosen].patterns : "*.*";
}

// Folders stand first, in brackets.
void FileDialog::ShowFolder()
{
    std::vector<std::string> folders, files;
    std::error_code none;
    const std::string patterns = Patterns();
    for (const fs::directory_entry& entry :
         fs::directory_iterator(m_folder, fs::directory_options::skip_permission_denied, none)) {
        const std::string name = Own(entry.path().filename());
        if (name.empty() || name[0] == '.')
            continue;
        if (entry.is_directory(none))
            folders.push_back("[" + name + "]");
        else if (MatchesAny(patterns, name))
            files.push_back(name);
    }
    const auto byName = [](const std::string& a, const std::string& b) { return lstrcmpi(a.c_str(), b.c_str()) < 0; };
    std::sort(folders.begin(), folders.end(), byName);
    std::sort(files.begin(), files.end(), byName);

    // The list has no LBS_SORT and keeps the order of adding; with it, the index test in
    // ChosenFolder would fail.
    m_folders = static_cast<int>(folders.size());
    SetText(kFolder, Own(m_folder));
    Tell(kFiles, WM_SETREDRAW, FALSE);
    Tell(kFiles, LB_RESETCONTENT);
    for (const auto* names : {&folders, &files})
        for (const std::string& name : *names)
            Tell(kFiles, LB_ADDSTRING, 0, name);
    Tell(kFiles, WM_SETREDRAW, TRUE);
    InvalidateRect(Item(kFiles), nullptr, TRUE);
}

// Decides by row, not by brackets, so a file called "[a]" stays a file. For "[src]", 5 characters
// long, substr(1, 3) gives "src".
fs::path FileDialog::ChosenFolder() const
{
    const std::string chosen = ChosenIn(kFiles);
    const bool isFolder = !chosen.empty() && Tell(kFiles, LB_GETCURSEL) < m_folders;
    return isFolder ? m_folder / Machine(chosen.substr(1, chosen.size() - 2)) : fs::path();
}

// A folder leaves the name alone under which something is to be saved there.
void FileDialog::Choose()
{
    const std::string chosen = ChosenIn(kFiles);
    if (!chosen.empty() && ChosenFolder().empty())
        SetText(kName, chosen);
}

void FileDialog::Enter(const fs::path& folder)
{
    m_folder = folder;
    if (!m_save)
        SetText(kName, "");
    ShowFolder();
}

// Tries in turn a chosen folder, a typed folder, then a file. The first two only move the dialog
// there; a refused file leaves it open for another try.
void FileDialog::Accept()
{
    if (const fs::path folder = ChosenFolder(); !folder.empty())
        return Enter(folder);
    const std::string typed = TextOf(kName);
    if (typed.empty())
        return;
    std::error_code none;
    // An absolute name replaces m_folder altogether; a relative one is joined to it.
    fs::path path = m_folder / Machine(typed);
    if (fs::is_directory(path, none)) {
        // The name was that of the folder, so it goes even when saving, where Enter would keep it.
        SetText(kName, "");
        return Enter(path.lexically_normal());
    }
    // With "txt" as default, "notes" becomes "notes.txt". When opening, a file that exists exactly
    // as typed keeps its name. This precedes MayTake, so that the final name is the one checked.
    if (!path.has_extension() && m_record.lpstrDefExt && !(fs::exists(path, none) && !m_save))
        path += '.' + Machine(m_record.lpstrDefExt).string();
    if (!MayTake(path))
        return;
    const std::string name = Own(path.lexically_normal());
    // The terminator needs a byte too: an nMaxFile of 260 admits 259 at most.
    if (name.size() >= m_record.nMaxFile) {
        MessageBox(m_window, "文件名太长。", TextOf(kFolder).c_str(), MB_OK | MB_ICONWARNING);
        return;
    }
    lstrcpy(m_record.lpstrFile, name.c_str());
    // Back to counting from 1; with no row chosen, -1 + 1 gives 0.
    m_record.nFilterIndex = static_cast<DWORD>(Tell(kType, CB_GETCURSEL) + 1);
    End(IDOK);
}

// The parent folder must exist in both modes, the file only under OFN_FILEMUSTEXIST. The question
// about replacing needs saving, an existing file and OFN_OVERWRITEPROMPT together, and starts on
// No.
bool FileDialog::MayTake(const fs::path& path)
{
    std::error_code none;
    const std::string name = Own(path.filename());
    char caption[64];
    GetWindowText(m_window, caption, sizeof caption);
    const bool exists = fs::exists(path, none);
    if ((!exists && m_record.Flags & OFN_FILEMUSTEXIST) || !fs::is_directory(path.parent_path(), none)) {
        MessageBox(m_window, (name + "\n找不到文件。\n请检查文件名是否正确。").c_str(), caption,
                   MB_OK | MB_ICONWARNING);
        return false;
    }
    return !exists || !m_save || !(m_record.Flags & OFN_OVERWRITEPROMPT)
           || MessageBox(m_window, (name + " 已存在。\n要替换它吗?").c_str(), caption,
                         MB_YESNO | MB_ICONWARNING | MB_DEFBUTTON2)
                  == IDYES;
}

std::string Joined(const std::vector<Filter>& filters)
{
    std::string joined;
    for (const Filter& filter : filters)
        joined += filter.name + "|" + filter.patterns + "|";
    return joined;
}

BOOL AskForFile(OPENFILENAME* record, bool save)
{
    using namespace user::answers;
    if (!record || !record->lpstrFile || !record->nMaxFile)
        return FALSE;
    const Question question {save ? Kind::SaveFile : Kind::OpenFile,       record->hwndOwner,
                             record->lpstrTitle ? record->lpstrTitle : "", record->lpstrFile,
                             Joined(FiltersOf(record->lpstrFilter)),       record->Flags};
    // An answer from here takes the place of the dialog, which is run only when there is none.
    const auto answer = Ask(question);
    if (!answer)
        return FileDialog(*record, save).Ask();
    // A name that would not fit with its terminator counts as a cancel, and the record stays
    // untouched.
    if (answer->button != IDOK || answer->file.size() >= record->nMaxFile)
        return FALSE;
    lstrcpy(record->lpstrFile, answer->file.c_str());
    return TRUE;
}
}

BOOL GetOpenFileName(OPENFILENAME* record) { return AskForFile(record, false); }
BOOL GetSaveFileName(OPENFILENAME* record) { return AskForFile(record, true); }
