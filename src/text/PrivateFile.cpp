#include "text/PrivateFile.h"

PrivateFile::PrivateFile(LPCSTR name)
{
    char place[MAX_PATH] = "";
    GetTempPath(sizeof place, place);
    constexpr DWORD kTries = 1000; // names that others have taken
    for (DWORD tries = 0, number = GetTickCount(); tries < kTries && m_folder.IsEmpty(); ++tries) {
        CString folder;
        folder.Format("%szam%08x", place, number + tries);
        if (!CreateDirectory(folder, nullptr))
            continue;
        m_folder = folder;
        m_path = folder + "/" + name;
    }
}

PrivateFile::~PrivateFile()
{
    if (m_folder.IsEmpty())
        return;
    DeleteFile(m_path);
    RemoveDirectory(m_folder);
}
