/*
 * Passes a record through a memory file into one binary value of the application's profile and
 * back; the caller's function does the archiving, and anything it throws becomes false.
 */
#include "docking/SavedRecord.h"

namespace docking {

bool SaveInProfile(CWinApp* app, LPCSTR section, LPCSTR entry, const std::function<bool(CArchive*)>& write)
{
    return Succeeds([&] {
        CMemFile file(1024);
        CArchive archive(&file, CArchive::store);
        if (!write(&archive))
            return false;
        // Close flushes what the archive still buffers into the file; taken earlier, length and
        // data would fall short.
        archive.Close();
        const UINT bytes = file.GetLength();
        BYTE* const data = file.Detach();
        const bool saved = app->WriteProfileBinary(section, entry, data, bytes);
        free(data);
        return saved;
    });
}

bool LoadFromProfile(CWinApp* app, LPCSTR section, LPCSTR entry, const std::function<bool(CArchive*)>& read)
{
    BYTE* data = nullptr;
    UINT bytes = 0;
    const bool found = app->GetProfileBinary(section, entry, &data, &bytes);
    const std::unique_ptr<BYTE[]> owned(data);
    return found && Succeeds([&] {
               CMemFile file(data, bytes);
               CArchive archive(&file, CArchive::load);
               return read(&archive);
           });
}
}
