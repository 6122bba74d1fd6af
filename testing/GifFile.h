// GIF files made to measure: each picture is one plain colour.
#pragma once

#include "framework.h"

#include <string>
#include <vector>

struct GifFrame
{
    enum Colour : BYTE { Red, Green, Blue, Clear };
    CRect place;
    Colour colour;
    int delay = -1; // in hundredths of a second; none: no control extension
    int disposal = 0;
};

namespace gif {
inline std::string Word(int value) { return {char(value), char(value >> 8)}; }

inline std::string Head(CSize screen)
{
    return "GIF89a" + Word(screen.cx) + Word(screen.cy) + std::string("\x81\0\0", 3)
           + std::string("\xFF\0\0\0\xFF\0\0\0\xFF\0\0\0", 12);
}

inline std::string Control(const GifFrame& f)
{
    return std::string("!\xF9\x04", 3) + char(f.disposal << 2 | 1) + Word(f.delay) + char(GifFrame::Clear) + '\0';
}

// Each pixel is a code of three bits behind the one that empties the table, so no code ever gets longer.
inline std::string Image(const GifFrame& f)
{
    constexpr unsigned kEmpty = 4, kEnd = 5;
    std::string bytes, blocks;
    unsigned bits = 0, count = 0;
    const auto put = [&](unsigned code) {
        bits |= code << count;
        for (count += 3; count >= 8; count -= 8, bits >>= 8)
            bytes += char(bits);
    };
    for (int pixel = 0; pixel < f.place.Width() * f.place.Height(); ++pixel)
        put(kEmpty), put(f.colour);
    put(kEnd);
    bytes += char(bits);
    for (size_t at = 0; at < bytes.size(); at += 255) {
        const std::string block = bytes.substr(at, 255);
        blocks += char(block.size()) + block;
    }
    return "," + Word(f.place.left) + Word(f.place.top) + Word(f.place.Width()) + Word(f.place.Height())
           + std::string("\0\2", 2) + blocks + '\0';
}

inline std::string File(CSize screen, const std::vector<GifFrame>& frames)
{
    std::string file = Head(screen);
    for (const GifFrame& f : frames)
        file += (f.delay < 0 ? "" : Control(f)) + Image(f);
    return file + ';';
}
}
