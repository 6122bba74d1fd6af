// The lists of a report page as a workbook.
#include "pages/ScrollContainer.h"

#include "automation/Excel.h"
#include "reports/VList.h"
#include "windows/StillThere.h"

#include "afxdlgs.h"
#include "shellapi.h"

// Titles that sheets cannot tell apart, because they take only a part of them, get a number.
static CString SheetNameOf(const CString& title, int number, std::map<CString, CString>& titles)
{
    const CString name = excel::SheetName(title);
    CString key = name; // sheets do not tell small letters from capitals
    key.MakeLower();
    const auto other = titles.emplace(key, title).first;
    return other->second == title ? name : excel::SheetName(title, std::to_string(number).c_str());
}

BOOL ScrollContainer::SaveAsExcel(CString& error)
{
    const auto lists = [this] {
        std::vector<CWndCell> all;
        for (const auto& [id, cell] : m_cells)
            if (cell.kind == EWndType::List)
                all.push_back(cell);
        return all;
    };
    if (lists().empty()) {
        error = "没有需要保存的表格";
        AfxMessageBox(error);
        return FALSE;
    }
    const StillThere here(this);
    CFileDialog dialog(FALSE, "xls", "report", 0, excel::kFilter);
    if (dialog.DoModal() != IDOK || !here || lists().empty()) {
        error = "保存被取消";
        return FALSE;
    }
    const CString path = dialog.GetPathName();
    const std::vector<CWndCell> saved = lists();
    const auto fill = [&](excel::Sheets& sheets) {
        std::map<CString, CString> titles; // by the names of their sheets, in small letters
        SHORT number = 1;
        for (const CWndCell& cell : saved) {
            _Worksheet sheet = sheets.GetItem(number);
            CString title;
            cell.title->GetWindowText(title);
            const CString name = SheetNameOf(title, number++, titles);
            if (!name.IsEmpty()) // else it keeps the program's own
                sheet.SetName(name);
            if (VList* list = dynamic_cast<VList*>(cell.window))
                list->SaveByExcel(&sheet, 0);
        }
    };
    if (!excel::Export(static_cast<int>(saved.size()), path, error, fill))
        return FALSE;
    ShellExecute(nullptr, "open", path, nullptr, nullptr, SW_SHOWNORMAL);
    error.Empty();
    return TRUE;
}
