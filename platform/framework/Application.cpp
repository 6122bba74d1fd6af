// The application object: its name, resources, questions and profile.
#include "framework/ThreadState.h"
#include "user/MainWindow.h"

#include <filesystem>

// Sets up the application object and serves the program's message boxes, cursors, icons, help and
// profile. The constructor enters the object in the module state and as the current thread's
// object. Message boxes asked for through AfxMessageBox pass through DoMessageBox when there is an
// application, and go straight to the system otherwise. The profile is an .ini file whose path
// Profile works out once; numbers and bytes are written to it as text through WriteProfileString.
IMPLEMENT_DYNAMIC(CWinApp, CWinThread)

CWinApp::CWinApp(LPCSTR name) : m_pszAppName(name)
{
    AfxGetModuleState()->m_pCurrentWinApp = this;
    framework::Thread().thread = this;
    m_nThreadID = GetCurrentThreadId();
    // The framework must not delete this object when its thread ends, since whoever created it
    // ends it.
    m_bAutoDelete = FALSE;
}

CWinApp::~CWinApp()
{
    AFX_MODULE_STATE* state = AfxGetModuleState();
    // Another application object may have been entered since; its entry is left alone.
    if (state->m_pCurrentWinApp == this)
        state->m_pCurrentWinApp = nullptr;
}

// The value serves only to run this at program start. The finder looks for the application at each
// call, so it may be installed before one exists, and gives null until there is a main window.
[[maybe_unused]] static const bool g_namesMainWindow = [] {
    user::SetMainWindowFinder([]() -> HWND {
        CWinApp* app = AfxGetApp();
        CWnd* main = app ? app->GetMainWnd() : nullptr;
        return main ? main->GetSafeHwnd() : nullptr;
    });
    return true;
}();

HCURSOR CWinApp::LoadCursor(LPCSTR name) const { return ::LoadCursor(AfxFindResourceHandle(name, RT_CURSOR), name); }
HICON CWinApp::LoadIcon(LPCSTR name) const { return ::LoadIcon(AfxFindResourceHandle(name, RT_ICON), name); }

int CWinApp::DoMessageBox(LPCSTR text, UINT type, UINT)
{
    constexpr UINT kIcons = 0xF0;
    // A box without an icon gets the exclamation mark: MB_YESNO, 0x04, becomes 0x34. One with
    // MB_ICONHAND, 0x10, is left as it is.
    if (!(type & kIcons))
        type |= MB_ICONEXCLAMATION;
    const CWnd* main = m_pMainWnd ? m_pMainWnd->GetTopLevelParent() : nullptr;
    // If the main window has a dialog open, that dialog becomes the owner, so the box comes up
    // over it and not behind.
    return ::MessageBox(main ? ::GetLastActivePopup(main->m_hWnd) : nullptr, text, m_pszAppName, type);
}

void CWinApp::WinHelp(DWORD_PTR topic, UINT command)
{
    ::WinHelp(m_pMainWnd ? m_pMainWnd->m_hWnd : nullptr, nullptr, command, topic);
}

int AfxMessageBox(LPCSTR text, UINT type, UINT help)
{
    if (CWinApp* app = AfxGetApp())
        return app->DoMessageBox(text, type, help);
    return ::MessageBox(nullptr, text, nullptr, type);
}

int CWnd::MessageBox(LPCSTR text, LPCSTR caption, UINT type)
{
    const CWinApp* app = AfxGetApp();
    return ::MessageBox(m_hWnd, text, caption || !app ? caption : app->m_pszAppName, type);
}

int AfxMessageBox(UINT textId, UINT type, UINT help)
{
    CString text;
    text.LoadString(textId);
    return AfxMessageBox(text, type, help);
}

// --- the profile ---
namespace {

CString toGbk(const std::string& utf8)
{
    // UTF-16 never needs more units than UTF-8 has bytes, so this is enough, with one more for the
    // closing null that the length of -1 converts too.
    std::vector<WCHAR> wide(utf8.size() + 1);
    MultiByteToWideChar(CP_UTF8, 0, utf8.c_str(), -1, wide.data(), static_cast<int>(wide.size()));
    return CString(wide.data());
}

std::string environment(const char* name)
{
    const char* value = getenv(name);
    return value ? value : "";
}

// Beside the settings of the person's other programs.
CString userProfile(LPCSTR application)
{
    std::filesystem::path directory = environment("XDG_CONFIG_HOME");
    // An unset variable gives an empty path, which is not absolute either, so unset and relative
    // values both lead to .config under HOME.
    if (!directory.is_absolute())
        directory = std::filesystem::path(environment("HOME")) / ".config";
    std::error_code ignored; // a failed write will tell
    std::filesystem::create_directories(directory, ignored);
    return toGbk(directory.string()) + "/" + (application && *application ? application : "application") + ".ini";
}

}

LPCSTR CWinApp::Profile()
{
    // Kept in the member, which also owns the characters whose pointer is returned.
    if (m_strProfile.IsEmpty())
        m_strProfile = userProfile(m_pszAppName);
    return m_strProfile;
}

UINT CWinApp::GetProfileInt(LPCSTR section, LPCSTR entry, int fallback)
{
    return ::GetPrivateProfileInt(section, entry, fallback, Profile());
}

BOOL CWinApp::WriteProfileInt(LPCSTR section, LPCSTR entry, int value)
{
    return WriteProfileString(section, entry, std::to_string(value).c_str());
}

CString CWinApp::GetProfileString(LPCSTR section, LPCSTR entry, LPCSTR fallback)
{
    CString text;
    // A text cut short returns size - 1, so only a shorter length proves it whole. One of 255
    // characters fills the first buffer of 256 and is read again with 1024.
    for (DWORD size = 256;; size *= 4) {
        const DWORD length = ::GetPrivateProfileString(section, entry, fallback ? fallback : "",
                                                       text.GetBuffer(static_cast<int>(size)), size, Profile());
        text.ReleaseBuffer(static_cast<int>(length));
        if (length + 1 < size)
            return text;
    }
}

BOOL CWinApp::WriteProfileString(LPCSTR section, LPCSTR entry, LPCSTR value)
{
    return ::WritePrivateProfileString(section, entry, value, Profile());
}

// A byte is two letters from A to P, its low half first.
BOOL CWinApp::GetProfileBinary(LPCSTR section, LPCSTR entry, BYTE** data, UINT* bytes)
{
    *data = nullptr;
    *bytes = 0;
    const CString text = GetProfileString(section, entry);
    // Empty, odd or foreign text fails with the outputs still null and 0. On success the caller
    // owns the array and frees it with delete[].
    if (text.IsEmpty() || text.GetLength() % 2 || text.SpanIncluding("ABCDEFGHIJKLMNOP") != text)
        return FALSE;
    *bytes = text.GetLength() / 2;
    *data = new BYTE[*bytes];
    for (UINT i = 0; i < *bytes; ++i)
        (*data)[i] = static_cast<BYTE>((text[2 * i + 1] - 'A') << 4 | (text[2 * i] - 'A'));
    return TRUE;
}

BOOL CWinApp::WriteProfileBinary(LPCSTR section, LPCSTR entry, BYTE* data, UINT bytes)
{
    std::string text;
    text.reserve(bytes * 2);
    for (UINT i = 0; i < bytes; ++i) {
        // The byte 0x4B becomes "LE": its low half 11 gives L, its high half 4 gives E.
        // GetProfileBinary puts them together in the same order.
        text += static_cast<char>('A' + (data[i] & 0xF));
        text += static_cast<char>('A' + (data[i] >> 4));
    }
    return WriteProfileString(section, entry, text.c_str());
}
