/*
 * Checks global memory blocks, the uniqueness of handles and the rounding of MulDiv, using the
 * kernel's own counts and injected failures.
 */
#include "framework.h"

#include "kernel/Faults.h"
#include "kernel/Handles.h"

#include <gtest/gtest.h>

#include <set>

TEST(Memory, BlocksKeepTheirBytesWhenResized)
{
    const int before = kernel::Count(kernel::Kind::Memory);
    for (const UINT flags : {GHND, GPTR}) {
        HGLOBAL memory = GlobalAlloc(flags, 10);
        auto* bytes = static_cast<char*>(GlobalLock(memory));
        EXPECT_EQ(std::string(bytes, 10), std::string(10, 0));
        strcpy(bytes, "quote");
        GlobalUnlock(memory);

        // Makes the next allocation fail. The old block must survive that, so the null result is
        // compared and not stored in memory.
        kernel::FailAt(kernel::Fault::Memory);
        EXPECT_EQ(GlobalReAlloc(memory, 5000, GMEM_MOVEABLE), nullptr);
        memory = GlobalReAlloc(memory, 5000, GMEM_MOVEABLE);
        EXPECT_EQ(GlobalSize(memory), 5000u);
        bytes = static_cast<char*>(GlobalLock(memory));
        EXPECT_STREQ(bytes, "quote");
        EXPECT_EQ(bytes[4999], 0);
        EXPECT_EQ(GlobalFree(memory), nullptr);
        EXPECT_EQ(GlobalFree(memory), memory); // gone already
        EXPECT_EQ(GlobalLock(memory), nullptr);
    }
    EXPECT_EQ(kernel::Count(kernel::Kind::Memory), before);
}

TEST(Memory, ADeadHandleNamesNothingAlsoLongAfterwards)
{
    std::set<HANDLE> dead;
    for (int i = 0; i < 100'000; ++i) {
        const HANDLE next = kernel::Register(kernel::Kind::Other, nullptr);
        // Each handle is released at once, yet its value must not come back within 100,000
        // registrations; insert reports a repeat.
        ASSERT_TRUE(dead.insert(next).second) << i;
        kernel::Unregister(next);
    }
}

TEST(Memory, MulDivRoundsToNearest)
{
    EXPECT_EQ(MulDiv(7, 1, 2), 4);
    EXPECT_EQ(MulDiv(-7, 1, 2), -4);
    EXPECT_EQ(MulDiv(7, 1, -2), -4);
    // The product exceeds 32 bits although the result fits. A result that does not fit gives -1,
    // as does division by zero.
    EXPECT_EQ(MulDiv(INT_MAX, 1000, 1000), INT_MAX);
    EXPECT_EQ(MulDiv(INT_MAX, 2, 1), -1);
    EXPECT_EQ(MulDiv(1, 1, 0), -1);
}
