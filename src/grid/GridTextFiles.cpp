// Text files, a line for a row, and a grid that just fills its window.

#include "grid/GridCtrl.h"
#include "text/Figures.h"
#include "text/TextFile.h"

#include "afxpriv.h"

namespace {

// The next field and what ends it, as far as there are any; a separator is never half a character. Without one (0) the
// line is a field.
bool NextField(const char*& rest, char separator, CString& field)
{
    if (!rest)
        return false;
    const auto* text = reinterpret_cast<const unsigned char*>(rest);
    const auto* end = separator ? reinterpret_cast<const char*>(_mbschr(text, static_cast<BYTE>(separator))) : nullptr;
    field = end ? CString(rest, static_cast<int>(end - rest)) : CString(rest);
    rest = end ? end + 1 : nullptr;
    return true;
}

// Nothing tells the commas between fields from those that only group digits: 1,234.50 would come back as two figures.
CString AsField(CString text, char separator)
{
    if (separator == ',' && IsGroupedFigure(LPCSTR(text)))
        text.Remove(separator);
    return text;
}

BOOL OpenFile(CFile& file, LPCSTR name, UINT flags)
{
    CFileException failure;
    const BOOL opened = file.Open(name, flags | CFile::typeText, &failure);
    if (!opened)
        failure.ReportError();
    return opened;
}
}

BOOL CGridCtrl::Save(LPCSTR fileName, char separator)
{
    if (!FinishEdit())
        return FALSE;
    CMirrorFile file; // a full disk leaves the old one
    if (!OpenFile(file, fileName, CFile::modeCreate | CFile::modeWrite))
        return FALSE;
    try {
        const Steady steady(*this);
        const int cols = GetColumnCount();
        for (int row = 0; steady && row < GetRowCount(); ++row)
            for (int col = 0; steady && col < cols; ++col) {
                const CGridCellBase* const cell = GetCell(row, col);
                const CString text = !cell                                ? ""
                                     : cell->GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT
                                                                          : cell->GetText();
                const std::string line =
                    WithReturns(LPCSTR(AsField(text, separator) + (col == cols - 1 ? '\n' : separator)));
                file.Write(line.data(), static_cast<UINT>(line.size()));
            }
        if (!steady)
            AfxThrowFileException(CFileException::genericException);
        file.Close();
        return TRUE;
    } catch (CFileException* failure) {
        failure->Delete();
    }
    AfxMessageBox("Unable to save grid list");
    return FALSE;
}

// The first line makes the columns and their headings, every other a row.
BOOL CGridCtrl::Load(LPCSTR fileName, char separator)
{
    CStdioFile file;
    if (m_virtual || !OpenFile(file, fileName, CFile::modeRead))
        return FALSE;
    if (!DeleteAllItems())
        return FALSE;
    try {
        CString line, field;
        if (file.ReadString(line))
            for (const char* rest = line; NextField(rest, separator, field);)
                if (InsertColumn(field, DT_CENTER | DT_VCENTER | DT_SINGLELINE) < 0)
                    return FALSE;
        // A short text of many headings and empty lines would fill all memory with cells.
        const int64_t mostCells = 200'000 + int64_t(16) * file.GetLength();
        while (file.ReadString(line)) {
            if (int64_t(GetRowCount()) * GetColumnCount() > mostCells)
                AfxThrowFileException(CFileException::genericException);
            const char* rest = line;
            NextField(rest, separator, field);
            const int row = InsertRow(field);
            if (row < 0)
                return FALSE;
            for (int col = 1; NextField(rest, separator, field); ++col)
                SetItemText(row, col, field);
        }
        AutoSizeColumns(m_autoSizeStyle);
        file.Close();
        return TRUE;
    } catch (CFileException* failure) {
        failure->Delete();
    }
    AfxMessageBox("Unable to load grid data");
    return FALSE;
}

void CGridCtrl::AutoFill()
{
    if (!m_hWnd)
        return;
    CRect client;
    GetClientRect(&client);
    const int cols = client.Width() / std::max(1, GetDefCellWidth()) + 1,
              rows = client.Height() / std::max(1, GetDefCellHeight()) + 1;
    if (SetColumnCount(cols) && SetRowCount(rows) && SetFixedRowCount(1) && SetFixedColumnCount(1))
        ExpandToFit(TRUE);
}
