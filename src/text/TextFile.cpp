#include "text/TextFile.h"

#include "text/StdioFileEx.h"

#include "afxdlgs.h"
#include "afxpriv.h"

constexpr UINT kReplace = CFile::modeCreate | CFile::modeWrite, kExtend = kReplace | CFile::modeNoTruncate;

std::string WithReturns(std::string_view text)
{
    std::string lines;
    lines.reserve(text.size());
    for (const char c : text) {
        if (c == '\n' && !lines.ends_with('\r'))
            lines += '\r';
        lines += c;
    }
    return lines;
}

BOOL CTextFile::GetFilename(BOOL save, CString& path)
{
    CString filter;
    if (!m_extension.IsEmpty())
        filter = m_extension + "-files (*." + m_extension + ")|*." + m_extension + "|All Files (*.*)|*.*||";
    CFileDialog dialog(!save, m_extension, nullptr, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, filter);
    if (dialog.DoModal() != IDOK)
        return FALSE;
    path = dialog.GetPathName();
    return TRUE;
}

BOOL CTextFile::Fail(CFileException& error)
{
    char message[256];
    error.GetErrorMessage(message, sizeof message);
    m_error = message;
    return FALSE;
}

// Opens the file, lets the action use it and closes it. What was written must have arrived.
template <class Action> BOOL CTextFile::WithFile(CFile& file, CString& path, UINT flags, Action action)
{
    if (path.IsEmpty() && !GetFilename((flags & CFile::modeWrite) != 0, path))
        return FALSE;
    CFileException error;
    if (!file.Open(path, flags, &error))
        return Fail(error);
    try {
        action();
        file.Close();
        return TRUE;
    } catch (CFileException* exception) {
        file.Abort();
        const BOOL reading = !(flags & CFile::modeWrite); // a read error ends the text like the file's end
        if (!reading)
            Fail(*exception);
        exception->Delete();
        return reading;
    }
}

BOOL CTextFile::ReadText(CString& path, CString& text)
{
    ClearError();
    text.Empty();
    CStdioFileEx file;
    return WithFile(file, path, CFile::modeRead | CFile::typeText, [&] {
        for (CString line; file.ReadString(line);) {
            text += line;
            text += m_lineEnd;
        }
    });
}

BOOL CTextFile::ReadLines(CString& path, CStringArray& lines)
{
    ClearError();
    CStdioFileEx file;
    return WithFile(file, path, CFile::modeRead, [&] {
        lines.RemoveAll();
        for (CString line; file.ReadString(line);)
            lines.Add(line);
    });
}

// The text's bytes as they are, whatever they hold.
BOOL CTextFile::Store(CString& path, const CString& text, UINT flags)
{
    CMirrorFile file; // a full disk leaves the old text
    return WithFile(file, path, flags, [&] {
        file.SeekToEnd();
        file.Write(text, text.GetLength());
    });
}

BOOL CTextFile::WriteText(CString& path, const CString& text)
{
    ClearError();
    return Store(path, text, kReplace);
}

CString CTextFile::Joined(const CStringArray& lines) const
{
    CString text;
    for (int i = 0; i < lines.GetSize(); ++i) {
        text += lines[i];
        text += m_lineEnd;
    }
    return text;
}

BOOL CTextFile::WriteLines(CString& path, CStringArray& lines) { return WriteText(path, Joined(lines)); }

BOOL CTextFile::AppendText(CString& path, const CString& text) { return Store(path, text, kExtend); }

BOOL CTextFile::AppendLines(CString& path, CStringArray& lines) { return AppendText(path, Joined(lines)); }

// --- controls ---

BOOL CTextFile::ValidParam(CWnd* window)
{
    ClearError();
    if (window && IsWindow(window->m_hWnd))
        return TRUE;
    m_error = "Bad Window handle as parameter";
    return FALSE;
}

BOOL CTextFile::LoadEdit(CString& path, CWnd* edit)
{
    CString text;
    if (!ValidParam(edit) || !ReadText(path, text))
        return FALSE;
    edit->SetWindowText(text);
    return TRUE;
}

BOOL CTextFile::LoadListBox(CString& path, CListBox* list)
{
    CStringArray lines;
    if (!ValidParam(list) || !ReadLines(path, lines))
        return FALSE;
    for (int i = 0; i < lines.GetSize(); ++i)
        if (!lines[i].IsEmpty())
            list->AddString(lines[i]);
    return TRUE;
}

BOOL CTextFile::SaveEdit(CString& path, CWnd* edit)
{
    if (!ValidParam(edit))
        return FALSE;
    CString text;
    edit->GetWindowText(text);
    return WriteText(path, text);
}

BOOL CTextFile::SaveListBox(CString& path, CListBox* list)
{
    if (!ValidParam(list))
        return FALSE;
    CStringArray lines;
    for (int i = 0; i < list->GetCount(); ++i) {
        CString line;
        list->GetText(i, line);
        lines.Add(line);
    }
    return WriteLines(path, lines);
}
