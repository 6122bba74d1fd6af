// Moves whole text files into and out of strings, lines and controls. An empty path is asked for with a file dialog
// and comes back filled. What goes wrong gives FALSE, and GetErrorText says what it was.
#pragma once

#include "ZAMCommon.h"

std::string WithReturns(std::string_view text); // as files have it: each line ends with CR LF

class CTextFile
{
public:
    CTextFile(const CString& extension, const CString& lineEnd) : m_extension(extension), m_lineEnd(lineEnd) {}
    virtual ~CTextFile() = default;
    virtual BOOL GetFilename(BOOL save, CString& path); // FALSE when cancelled

    BOOL ReadText(CString& path, CString& text); // each line gets this object's line end, the last one too
    BOOL ReadLines(CString& path, CStringArray& lines);
    BOOL WriteText(CString& path, const CString& text); // in place of what the file held
    BOOL WriteLines(CString& path, CStringArray& lines);
    BOOL AppendText(CString& path, const CString& text); // these two keep an earlier error text
    BOOL AppendLines(CString& path, CStringArray& lines);

    BOOL LoadEdit(CString& path, CWnd* edit);
    BOOL LoadListBox(CString& path, CListBox* list); // adds the lines that are not empty
    BOOL SaveEdit(CString& path, CWnd* edit);
    BOOL SaveListBox(CString& path, CListBox* list);

    CString GetErrorText() const { return m_error; }
    void ClearError() { m_error.Empty(); }
    BOOL ValidParam(CWnd*); // FALSE for what is no window

private:
    template <class Action> BOOL WithFile(CFile& file, CString& path, UINT flags, Action);
    BOOL Store(CString& path, const CString& text, UINT flags);
    CString Joined(const CStringArray& lines) const;
    BOOL Fail(CFileException&);

    CString m_error, m_extension, m_lineEnd;
};
