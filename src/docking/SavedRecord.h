// Records of a user's arrangement: in an archive of the caller's, or as one value of the application's profile.
#pragma once

#include "ZAMCommon.h"

namespace docking {

// Whatever is thrown while a record is read or written means that it failed.
template <class Call> bool Succeeds(Call call)
{
    try {
        return call();
    } catch (CException* failure) {
        failure->Delete();
    } catch (...) {
    }
    return false;
}

bool SaveInProfile(CWinApp*, LPCSTR section, LPCSTR entry, const std::function<bool(CArchive*)>& write);
bool LoadFromProfile(CWinApp*, LPCSTR section, LPCSTR entry, const std::function<bool(CArchive*)>& read);
}
