// The spreadsheet as the test of an export sees it.
//
//     Spreadsheet spreadsheet;
//     spreadsheet.FailAt("Worksheet.Name");
//     EXPECT_FALSE(list.SaveAsExcel(path, error));
//     EXPECT_EQ(spreadsheet.Sheet(1), "代码\t现价\n600000\t12.5");
//
// At its end the test fails when an object of the spreadsheet is still in use, or a CoInitialize has no CoUninitialize.
#pragma once

#include "testing/Testing.h"

#include "oaidl.h"

namespace levers {

class Spreadsheet
{
public:
    Spreadsheet();
    ~Spreadsheet();
    Spreadsheet(const Spreadsheet&) = delete;
    Spreadsheet& operator=(const Spreadsheet&) = delete;

    // Each call stands in the log from now on: "Worksheet.Range(BSTR A1, BSTR A1)", "Range.Value2 = BSTR 600000".
    void NoteCalls(MessageLog& log) { m_log = &log; }
    void Uninstall(); // until the end of the test

    // The next call of a member, or a later one, fails: as a COleDispatchException of number 1004, or with another
    // status as a COleException.
    void FailAt(const std::string& member, SCODE status = DISP_E_EXCEPTION, int call = 1);

    // --- the workbook that was saved last ---
    std::string File() const { return m_file; } // empty: none was
    std::string Names() const;                  // of its sheets: "行情1, 行情2"
    std::string Sheet(size_t number) const;     // from 1: its values, with tabs and line ends between them

private:
    struct Saved
    {
        std::string name, text;
    };
    HRESULT OnCall(const std::string& member, const std::string& call);

    MessageLog* m_log = nullptr;
    std::string m_failing, m_file;
    SCODE m_status = S_OK;
    int m_callsLeft = 0;
    std::vector<Saved> m_sheets;
};
}

using levers::Spreadsheet;
