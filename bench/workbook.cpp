// Exporting as many cells as one sheet of a report takes: filling them, and writing the file.
#include "ZAMCommon.h"

#include "automation/Excel.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kRows = 65536, kColumns = 30;
constexpr char kFile[] = "/tmp/bench-workbook.xls";

class Program
{
public:
    Program()
    {
        CoInitialize();
        m_application.CreateDispatch("Excel.Application");
        m_workbook = m_application.GetWorkbooks().Add();
    }
    ~Program()
    {
        m_workbook.ReleaseDispatch();
        m_application.Quit();
        m_application.ReleaseDispatch();
        CoUninitialize();
        DeleteFile(kFile);
    }

    // Two calls and a release for each cell, as exports make them; names, whole numbers and prices in turn.
    void Fill()
    {
        _Worksheet sheet = m_workbook.GetSheets().GetItem(1);
        static constexpr const char* kTexts[] = {"'600000", "浦发银行", "12.34", "-0.5%", "1,234,567"};
        for (int row = 1; row <= kRows; ++row)
            for (int column = 1; column <= kColumns; ++column)
                excel::CellOf(sheet, row, column).SetValue2(COleVariant(kTexts[column % std::size(kTexts)]));
    }
    void Save() { m_workbook.SaveCopyAs(kFile); }

private:
    excel::Application m_application;
    excel::Workbook m_workbook;
};

void FillSheet(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        auto program = std::make_unique<Program>();
        state.ResumeTiming();
        program->Fill();
        state.PauseTiming();
        program.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(FillSheet)->Unit(benchmark::kMillisecond)->Iterations(3);

void SaveSheet(benchmark::State& state)
{
    Program program;
    program.Fill();
    for (auto _ : state)
        program.Save();
}
BENCHMARK(SaveSheet)->Unit(benchmark::kMillisecond)->Iterations(3);
}

BENCHMARK_MAIN();
