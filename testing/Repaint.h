// Stale pixels: what stands on the screen must be what a full repaint leaves there.
#pragma once

#include "testing/Testing.h"

// Tests that do things at random do others in each run; --gtest_random_seed=N repeats one.
inline unsigned Seed() { return static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()); }

// What is drawn smoothly comes out a shade lighter or darker with another part of it to be painted.
inline bool IsSameToTheEye(uint32_t a, uint32_t b)
{
    const auto differs = [=](int shift) { return std::abs(int(a >> shift & 0xFF) - int(b >> shift & 0xFF)) > 1; };
    return a == b || !(differs(0) || differs(8) || differs(16));
}

inline void ExpectNothingStale(Target window, const std::string& done)
{
    Pump();
    const auto shown = Picture(window);
    RedrawWindow(window.window, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    Pump();
    const auto whole = Picture(window);
    if (shown.pixels == whole.pixels)
        return;
    ASSERT_EQ(shown.pixels.size(), whole.pixels.size()) << done;
    const auto stale = std::ranges::mismatch(shown.pixels, whole.pixels, IsSameToTheEye).in1 - shown.pixels.begin();
    ASSERT_EQ(stale, std::ssize(shown.pixels)) << "stale at " << stale % shown.width << "," << stale / shown.width
                                               << " after " << done << ", --gtest_random_seed=" << Seed();
}
