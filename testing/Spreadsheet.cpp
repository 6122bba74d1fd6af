/*
 * Listens to the spreadsheet that the code under test drives, through two call-backs that live as
 * long as the object. One hears each call, may note it in a log and decides whether it fails; the
 * other turns each saved workbook into plain text for the test to compare. The call-backs hold
 * this object's address, so the destructor takes them away before it checks for leftovers.
 */
#include "testing/Spreadsheet.h"

#include "kernel/Programs.h"
#include "kernel/Text.h"
#include "ole/Programs.h"
#include "outside/Spreadsheet.h"
#include "outside/spreadsheet/Workbook.h"

namespace levers {
namespace {

constexpr char kProgram[] = "Excel.Application";

std::string textOf(const outside::spreadsheet::Cell& cell)
{
    using outside::spreadsheet::Kind;
    // Fifteen significant digits without trailing zeros: 12.5 stays "12.5", and from 1E+15 on the
    // exponent form is used.
    char number[40];
    switch (cell.kind) {
    case Kind::Text: return kernel::Convert(cell.text, CP_UTF8, kernel::kGbk);
    case Kind::Truth: return cell.number ? "TRUE" : "FALSE";
    case Kind::Number: _snprintf(number, sizeof number, "%.15G", cell.number); return number;
    default: return {};
    }
}

std::string textOf(const outside::spreadsheet::Sheet& sheet)
{
    std::string text;
    for (const auto& row : sheet.rows) {
        for (const auto& cell : row)
            text += textOf(cell) + '\t';
        // Takes off the tab behind the last cell. An empty row has none, and without the check
        // would lose the line end of the row before.
        if (!row.empty())
            text.pop_back();
        text += '\n';
    }
    if (!text.empty())
        text.pop_back();
    return text;
}

}

Spreadsheet::Spreadsheet()
{
    outside::spreadsheet::Watch(
        {[this](const std::string& member, const std::string& call) { return OnCall(member, call); },
         [this](const outside::spreadsheet::Workbook& book, const std::string& file) {
             // A later save replaces all that was kept of the earlier one. Only text is kept, so
             // it can be read after the workbook is gone.
             m_file = file;
             m_sheets.clear();
             for (const auto& sheet : book.sheets)
                 m_sheets.push_back({kernel::Convert(sheet->name, CP_UTF8, kernel::kGbk), textOf(*sheet)});
         }});
}

Spreadsheet::~Spreadsheet()
{
    outside::spreadsheet::Watch({});
    // Undoes Uninstall for the tests that follow, whether or not it was called.
    kernel::Program::SetInstalled(kProgram, true);
    EXPECT_EQ(outside::spreadsheet::ObjectsInUse(), 0) << "Somebody has not let go of the spreadsheet.";
    EXPECT_EQ(ole::Initialisations(), 0) << "A CoInitialize has no CoUninitialize.";
}

void Spreadsheet::Uninstall() { kernel::Program::SetInstalled(kProgram, false); }

void Spreadsheet::FailAt(const std::string& member, SCODE status, int call)
{
    m_failing = member;
    m_status = status;
    m_callsLeft = call;
}

HRESULT Spreadsheet::OnCall(const std::string& member, const std::string& call)
{
    if (m_log)
        m_log->Note(call);
    // Only calls of the chosen member count down. With call = 2 the first passes and leaves 1, the
    // second reaches 0 and fails, and later ones pass again.
    return m_callsLeft > 0 && member == m_failing && --m_callsLeft == 0 ? m_status : S_OK;
}

std::string Spreadsheet::Names() const
{
    std::string names;
    for (const Saved& sheet : m_sheets)
        names += (names.empty() ? "" : ", ") + sheet.name;
    return names;
}

std::string Spreadsheet::Sheet(size_t number) const
{
    return number >= 1 && number <= m_sheets.size() ? m_sheets[number - 1].text : "no such sheet";
}
}
