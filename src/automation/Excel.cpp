/*
 * Drives Excel through automation to write cells and whole workbooks. Export hands its filling
 * function to Run, which starts the program, lets attempt turn exceptions into messages and a
 * FALSE, and then quits it. AsRead and SheetName prepare texts that Excel would otherwise change
 * or refuse.
 */
#include "automation/Excel.h"

#include "text/Figures.h"

namespace excel {

Range CellsOf(_Worksheet& sheet, int row, int column, int lastRow, int lastColumn)
{
    const COleVariant first(GetExcelCellRef(row, column));
    // A single cell is a range whose two corners are the same.
    if (row == lastRow && column == lastColumn)
        return sheet.GetRange(first, first);
    return sheet.GetRange(first, COleVariant(GetExcelCellRef(lastRow, lastColumn)));
}

void PutCell(_Worksheet& sheet, int row, int column, const Cell& cell)
{
    Range range = CellOf(sheet, row, column);
    if (cell.colour != CLR_DEFAULT || cell.bold) {
        Font font = range.GetFont();
        if (cell.colour != CLR_DEFAULT)
            font.SetColor(COleVariant(LONG(cell.colour)));
        if (cell.bold)
            font.SetBold(COleVariant(SHORT(1)));
    }
    if (cell.columnWidth >= 0)
        range.SetColumnWidth(COleVariant(cell.columnWidth));
    if (cell.format)
        range.SetNumberFormat(COleVariant(cell.format));
    // Comes after the format, because the text is taken as if typed: "007" stays a text only if
    // "@" is already in force.
    range.SetValue2(COleVariant(cell.text));
}

// --- texts ---

CString AsRead(const CString& text)
{
    constexpr char kDigits[] = "0123456789", kFigure[] = "0123456789.,%";
    const size_t length = text.GetLength();
    // One character is left alone, even "0" or "="; only a lone apostrophe is doubled, or it would
    // vanish as a text mark.
    if (length < 2)
        return text == "'" ? "''" : text;
    const char* const rest = LPCSTR(text) + 1;
    const auto isAllOf = [&](const char* characters) { return strspn(rest, characters) == length - 1; };
    // "007" gets an apostrophe, but "0.5" does not, as the point is no digit. Likewise "-3.5%"
    // stays a figure, while "-A1" would be read as a formula and is marked.
    const bool isCode = text[0] == '0' && isAllOf(kDigits);
    const bool isFormula = strchr("=@'", text[0]) || (strchr("+-", text[0]) && !isAllOf(kFigure));
    return isCode || isFormula ? "'" + text : text;
}

CString SheetName(const CString& title, const CString& number)
{
    constexpr int kLongest = 31; // characters, whether of one byte or two
    CString name;
    // The number is kept whole and the title gives way: behind "(2)" there is room for 28
    // characters.
    int left = kLongest - number.GetLength();
    for (LPCSTR p = title; *p && left > 0; p = CharNext(p)) {
        // The cast matters where char is signed: the first byte of a Chinese character would be
        // negative and be dropped as a control character.
        if (strchr(":\\/?*[]", *p) || static_cast<BYTE>(*p) < ' ')
            continue;
        name += CString(p, static_cast<int>(CharNext(p) - p));
        --left;
    }
    name += number;
    // Excel refuses an apostrophe at either end of a sheet name, so this waits until the number is
    // in place.
    name.TrimLeft('\'');
    name.TrimRight('\'');
    return name;
}

// --- a whole export ---

static void tell(LPCSTR title, LPCSTR text) { ::MessageBox(nullptr, text, title, MB_OK | MB_SETFOREGROUND); }

static void fillAndSave(Application& application, int sheetCount, const CString& file,
                        const std::function<void(Sheets&)>& fill)
{
    // Must come before Add, which makes the new workbook with this many sheets.
    application.SetSheetsInNewWorkbook(sheetCount);
    application.SetDisplayAlerts(FALSE);
    Workbook workbook = application.GetWorkbooks().Add();
    Sheets sheets = workbook.GetSheets();
    workbook.SetSaved(TRUE); // it ends without a question
    fill(sheets);
    workbook.SaveCopyAs(file);
}

// Runs a part of an export; FALSE once the user has been told why it ended early.
static BOOL attempt(CString& error, const std::function<void()>& part)
{
    TRY
    {
        part();
        return TRUE;
    }
    CATCH(COleException, e)
    {
        error.Format("COleException.SCODE:%08x.", static_cast<UINT>(e->m_sc));
        tell("COleException", error);
    }
    AND_CATCH(COleDispatchException, e)
    {
        error.Format("COleDispatchException.SCODE:%08x,Description: \"%s\".", static_cast<UINT>(e->m_wCode),
                     static_cast<LPCSTR>(e->m_strDescription));
        tell("COleDispatchException", error);
    }
    AND_CATCH_ALL(e) { tell("Catch-All", "General Exception caught."); }
    END_CATCH_ALL
    catch (...) { tell("Catch-All", "General Exception caught."); }
    return FALSE;
}

BOOL Run(CString& error, const std::function<void(Application&)>& work)
{
    CoInitialize();
    Application application;
    if (!application.CreateDispatch("Excel.Application")) {
        CoUninitialize();
        AfxMessageBox("请安装Microsoft的Excel");
        error = "初始化Excel实例失败";
        return FALSE;
    }
    // The objects that the work keeps in local variables are released by the time this returns,
    // also after an exception, so Quit follows in either case.
    const BOOL done = attempt(error, [&] { work(application); });
    try {
        application.Quit();
    } catch (CException* e) { // it has gone already
        e->Delete();
    }
    // The variable itself lives until the return, after CoUninitialize; its object has to be
    // released while COM is still running.
    application.ReleaseDispatch();
    CoUninitialize();
    return done;
}

BOOL Export(int sheetCount, const CString& file, CString& error, const std::function<void(Sheets&)>& fill)
{
    return Run(error, [&](Application& application) { fillAndSave(application, sheetCount, file, fill); });
}
}
