// A font at one size: its measures, and each character's picture once it has been asked for.
#pragma once

#include "gdi/FontFiles.h"

#include <atomic>

namespace gdi {

char32_t UnicodeOf(unsigned character); // of a GBK text: one byte, or its lead byte high

struct Glyph
{
    short advance = 0;
    short left = 0, top = 0;
    short width = 0, height = 0;
    short pitch = 0; // from row to row, in pixels: a multiple of four, the rest uncovered
    // How much of a pixel is covered, once for each of its bytes.
    std::unique_ptr<short[]> coverage;
    static constexpr int kFull = 128;
    const short* Row(int y) const { return &coverage[ptrdiff_t(y) * pitch * 4]; }
};

class Typeface
{
public:
    // `height` and `width` as in the record but in pixels. Found once, a typeface stays.
    static Typeface& For(const LOGFONT&, int height, int width);

    const FontStyle style;
    const FontMetrics metrics;
    int Height() const { return metrics.ascent + metrics.descent; }

    // A character of a GBK text, as above.
    const Glyph& Of(unsigned character)
    {
        const std::atomic<const Glyph*>* slot = character < 0x100 ? &m_single[character] : DoubleSlot(character);
        const Glyph* glyph = slot ? slot->load(std::memory_order_acquire) : nullptr;
        return glyph ? *glyph : Load(character);
    }

private:
    explicit Typeface(const FontStyle&);
    struct Page
    {
        std::atomic<const Glyph*> glyphs[256];
    };
    std::atomic<const Glyph*>* DoubleSlot(unsigned character) const
    {
        Page* page = m_pages[character >> 8 & 0x7F].load(std::memory_order_acquire);
        return page ? &page->glyphs[character & 0xFF] : nullptr;
    }
    const Glyph& Load(unsigned character);

    std::atomic<const Glyph*> m_single[256] {};
    std::atomic<Page*> m_pages[128] {}; // by lead byte
};
}
