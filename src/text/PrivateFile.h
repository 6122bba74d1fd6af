// A file on its way to another program, such as a picture for a workbook: in a new folder of the user's own, where
// nobody else can read or change it. Both go with the object.
#pragma once

#include "ZAMCommon.h"

class PrivateFile
{
public:
    explicit PrivateFile(LPCSTR name);
    ~PrivateFile();
    PrivateFile(const PrivateFile&) = delete;
    PrivateFile& operator=(const PrivateFile&) = delete;

    CString Path() const { return m_path; } // not there until somebody writes it; empty: there is no room for it

private:
    CString m_folder, m_path;
};
