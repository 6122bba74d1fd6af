// Saved records as the numbers that they consist of.
#pragma once

#include "testing/Testing.h"

template <class Saved> std::vector<int> RecordOf(const Saved& control)
{
    CMemFile file;
    CArchive archive(&file, CArchive::store);
    EXPECT_TRUE(control.SaveState(&archive));
    archive.Close();
    std::vector<int> numbers(file.GetLength() / sizeof(int));
    file.SeekToBegin();
    file.Read(numbers.data(), file.GetLength());
    return numbers;
}

// Calls `load` with an archive that holds the bytes.
template <class Load> bool LoadFrom(const void* bytes, size_t size, Load load)
{
    CMemFile file(static_cast<BYTE*>(const_cast<void*>(bytes)), static_cast<UINT>(size));
    CArchive archive(&file, CArchive::load);
    return load(&archive);
}
template <class Load> bool LoadFrom(const std::vector<int>& numbers, Load load)
{
    return LoadFrom(numbers.data(), numbers.size() * sizeof(int), load);
}
