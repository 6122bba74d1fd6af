// Finding, replacing and sorting in an extended grid. The sheet's data source does the work; its columns are not always
// those of the grid.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "windows/PageWatch.h"

#include "afxdlgs.h"

#include <set>

namespace {
constexpr int kPart = 1, kAnyCase = 2, kBackwards = 4, kAllCols = 8; // how to find

const unsigned char* Bytes(const char* text) { return reinterpret_cast<const unsigned char*>(text); }

int LengthOf(const char* character) { return static_cast<int>(_mbsinc(Bytes(character)) - Bytes(character)); }

bool Begins(const char* text, const CString& with, int flags)
{
    const size_t length = with.GetLength();
    return flags & kAnyCase ? _mbsnbicmp(Bytes(text), Bytes(with), length) == 0 : strncmp(text, with, length) == 0;
}

// The text with every part that was looked for replaced; the same text when there is none.
CString Replaced(const CString& text, const CString& find, const CString& by, int flags)
{
    if (!(flags & kPart))
        return text.GetLength() == find.GetLength() && Begins(text, find, flags) ? by : text;
    std::string result;
    for (const char* at = text; *at;) {
        const bool isHere = Begins(at, find, flags);
        const int length = isHere ? find.GetLength() : LengthOf(at);
        result.append(isHere ? LPCSTR(by) : at, isHere ? by.GetLength() : length);
        at += length;
    }
    return CString(result.data(), static_cast<int>(result.size()));
}
}

// --- the dialog ---
int CUGCtrl::FindDialog() { return OpenFindDialog(TRUE); }
int CUGCtrl::ReplaceDialog() { return OpenFindDialog(FALSE); }

int CUGCtrl::OpenFindDialog(BOOL findOnly)
{
    if (IsFindDialogOpen()) {
        ::SetActiveWindow(m_findWindow); // what is typed next is looked for
        return 1;
    }
    const SheetThere there(this);
    auto* const dialog = new CFindReplaceDialog;
    if (!dialog->Create(findOnly, "", nullptr, FR_DOWN, this)) {
        delete dialog;
        return 1;
    }
    if (!there) { // as the dialog took the focus
        dialog->DestroyWindow();
        return 1;
    }
    m_findWindow = dialog->m_hWnd;
    m_findPage =
        std::make_unique<PageWatch>(m_hWnd, [window = m_findWindow] { ::PostMessage(window, WM_CLOSE, 0, 0); });
    m_cellArea->Invalidate(); // the current cell has its frame although the dialog took the focus
    LPCSTR names[][2] = {{"&whole word", "Match &entire cell text"}, {"全字匹配", "匹配整个单元格"}};
    for (auto& strings : names)
        EnumChildWindows(dialog->m_hWnd, &ModifyDlgItemText, reinterpret_cast<LPARAM>(strings));
    return 0;
}

BOOL CALLBACK CUGCtrl::ModifyDlgItemText(HWND child, LPARAM strings)
{
    const auto [from, to] = *reinterpret_cast<LPCSTR(*)[2]>(strings);
    char text[256];
    ::GetWindowText(child, text, sizeof text);
    if (!strstr(text, from))
        return TRUE;
    ::SetWindowText(child, to);
    return FALSE;
}

int CUGCtrl::FindInAllCols(BOOL state)
{
    m_findsInAllCols = state != 0;
    return 0;
}

LRESULT CUGCtrl::ProcessFindDialog(WPARAM, LPARAM lParam)
{
    CFindReplaceDialog* const dialog = CFindReplaceDialog::GetNotifier(lParam);
    if (!dialog || !dialog->m_hWnd || dialog->m_hWnd != m_findWindow)
        return 1;
    if (dialog->IsTerminating()) {
        m_findWindow = nullptr;
        m_findPage.reset();
        Invalidate();
        m_cellArea->Invalidate(); // the current cell's frame goes
        return 1;
    }
    const int flags = (dialog->MatchCase() ? 0 : kAnyCase) | (dialog->MatchWholeWord() ? 0 : kPart)
                      | (dialog->SearchDown() ? 0 : kBackwards) | (m_findsInAllCols ? kAllCols : 0);
    const CString find = dialog->GetFindString(), by = dialog->GetReplaceString();
    const SheetThere there(this);
    const bool replaces = dialog->ReplaceCurrent() && m_sheet->HasCurrentCell();
    if (replaces && ReplaceIn(GetCurrentCol(), GetCurrentRow(), find, by, flags) && there)
        RedrawCell(GetCurrentCol(), GetCurrentRow());
    if (!there)
        return 0;
    const bool isFound = dialog->ReplaceAll() ? ReplaceAll(find, by, flags) : GotoNext(find, flags);
    if (!there || isFound || !IsFindDialogOpen())
        return 0;
    ::MessageBox(m_findWindow, "Item not found", "Not Found", MB_OK);
    if (there && IsFindDialogOpen())
        ::SetFocus(m_findWindow);
    return 0;
}

// --- finding and replacing ---
int CUGCtrl::ShownCol(int dataCol)
{
    for (int col = 0; col < m_sheet->m_numberCols; ++col) {
        if (GetColTranslation(col) == dataCol)
            return col;
    }
    return m_sheet->m_numberCols; // none
}

CString CUGCtrl::ShownText(int dataCol, long row)
{
    CUGCell cell;
    GetCellIndirect(ShownCol(dataCol), row, &cell);
    return cell.GetText();
}

// A person means what is shown, where a host may also look for a record by a hidden column. Once around at most.
bool CUGCtrl::FindShown(CString* find, int* col, long* row, int flags)
{
    const SheetThere there(this);
    std::set<std::pair<int, long>> hidden;
    while (FindNext(find, col, row, flags) == 0 && there) {
        *col = ShownCol(*col);
        if (IsShown(*col, *row))
            return true;
        if (!hidden.insert({*col, *row}).second)
            break;
    }
    return false;
}

// The current cell; when that has gone, so that what stands in its place by now is found, too.
std::pair<int, long> CUGCtrl::FindFrom(int flags) const
{
    const CUGGridInfo& sheet = *m_sheet;
    if (sheet.HasCurrentCell())
        return {sheet.m_currentCol, sheet.m_currentRow};
    return {std::max(0, sheet.m_targetCol), flags & kBackwards ? sheet.m_targetRow : sheet.m_targetRow - 1};
}

bool CUGCtrl::GotoNext(CString find, int flags)
{
    auto [col, row] = FindFrom(flags);
    const bool isFound = FindShown(&find, &col, &row, flags);
    if (isFound)
        BringIntoView(col, row);
    return isFound;
}

// Also the current cell, which may have been scrolled away.
void CUGCtrl::BringIntoView(int col, long row)
{
    const SheetThere there(this);
    if (GotoCell(col, row) == 0 && there)
        ScrollToTarget(true);
}

// A match that may be written, and of its text only what was looked for. True: changed.
bool CUGCtrl::ReplaceIn(int col, long row, const CString& find, const CString& by, int flags)
{
    const SheetThere there(this);
    CUGCell cell;
    GetCellIndirect(col, row, &cell);
    if (!there || !IsShown(col, row) || cell.GetReadOnly() || find.IsEmpty() || !cell.GetText())
        return false;
    const CString text = cell.GetText(), changed = Replaced(text, find, by, flags);
    if (changed == text)
        return false;
    const short type = cell.GetDataType();
    GetCell(col, row, &cell);
    const CString figure = CUGCell::PlainNumber(changed); // what parts its thousands may stand elsewhere by now
    cell.SetTextAs(type, type == ugdNumber && CUGCell::IsNumber(figure) ? figure : changed);
    SetCell(col, row, &cell);
    return true;
}

// One round through the sheet: each match once, whatever it holds afterwards. The last one becomes the current cell.
bool CUGCtrl::ReplaceAll(CString find, const CString& by, int flags)
{
    if (find == by || (flags & kPart && strstr(by, find)))
        return true;
    const SheetThere there(this);
    const CString wanted = find;
    std::set<std::pair<int, long>> done;
    auto [col, row] = FindFrom(flags);
    std::pair<int, long> last;
    while (there && FindShown(&find, &col, &row, flags) && done.insert({col, row}).second) {
        last = {col, row};
        ReplaceIn(col, row, wanted, by, flags);
    }
    if (!there)
        return true;
    if (done.empty())
        return false;
    RedrawAll(); // once for all of them
    if (there)
        BringIntoView(last.first, last.second);
    return true;
}

int CUGCtrl::FindFirst(CString* string, int* col, long* row, long flags)
{
    *col = GetColTranslation(*col);
    return m_sheet->m_defDataSource->FindFirst(string, col, row, flags);
}

int CUGCtrl::FindNext(CString* string, int* col, long* row, int flags)
{
    *col = GetColTranslation(*col);
    return m_sheet->m_defDataSource->FindNext(string, col, row, flags);
}

// --- sorting ---
int CUGCtrl::SortBy(int col, int flags) { return SortBy(&col, 1, flags); }

int CUGCtrl::SortBy(int* cols, int num, int flags)
{
    for (int i = 0; i < num; ++i)
        cols[i] = GetColTranslation(cols[i]);
    const SheetThere there(this);
    const int result = m_sheet->m_defDataSource->SortBy(cols, num, flags);
    if (there)
        ShowAnew();
    return result;
}
