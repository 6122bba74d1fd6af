// The store that cells come from: in the release build one of its own, with the sanitizers the heap.
#include "grid/CellMemory.h"

#include <gtest/gtest.h>

#include <cstring>
#include <random>
#include <vector>

TEST(CellMemory, EveryCellHasItsBytesForItselfUntilItEnds)
{
    struct Cell
    {
        unsigned char* memory;
        size_t bytes;
        unsigned char mark;
        bool IsWhole() const
        {
            return std::all_of(memory, memory + bytes, [this](auto byte) { return byte == mark; });
        }
    };
    std::vector<Cell> cells;
    std::mt19937 random(5);
    const auto give = [&](size_t which) {
        std::swap(cells[which], cells.back());
        const Cell cell = cells.back();
        cells.pop_back();
        ASSERT_TRUE(cell.IsWhole()) << cell.bytes << " bytes";
        cellmemory::Give(cell.memory, cell.bytes);
    };
    for (int round = 0; round < 3; ++round) { // between rounds there is no cell at all
        for (int step = 0; step < 30'000; ++step) {
            if (!cells.empty() && random() % 3 == 0) {
                give(random() % cells.size());
                continue;
            }
            const size_t bytes = 1 + random() % (random() % 50 ? 300 : 5000);
            auto* const memory = static_cast<unsigned char*>(cellmemory::Take(bytes));
            ASSERT_EQ(reinterpret_cast<uintptr_t>(memory) % alignof(std::max_align_t), 0u) << bytes << " bytes";
            cells.push_back({memory, bytes, static_cast<unsigned char>(random())});
            memset(memory, cells.back().mark, bytes);
        }
        while (!cells.empty())
            give(cells.size() - 1);
    }
}

// A table that is filled anew all day takes no more memory from one time to the next.
TEST(CellMemory, EndedCellsMakeRoomForNewOnes)
{
    std::vector<void*> kept {cellmemory::Take(64)}, cells;
    const auto fill = [&] {
        for (int i = 0; i < 5000; ++i)
            cells.push_back(cellmemory::Take(64));
        std::vector<void*> places = cells;
        std::sort(places.begin(), places.end());
        for (void* cell : std::exchange(cells, {}))
            cellmemory::Give(cell, 64);
        return places;
    };
    const auto first = fill();
#ifndef __SANITIZE_ADDRESS__ // which gives nothing out again at once
    EXPECT_EQ(fill(), first);
#endif
    cellmemory::Give(kept[0], 64);
}
