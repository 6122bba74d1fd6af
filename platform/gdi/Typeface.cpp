/*
 * Turns font records into shared typefaces and fills their glyph caches on demand. For reduces a
 * record to a style and returns the one typeface with that style; Load draws a character that
 * Typeface::Of did not find and publishes it. One lock guards the list and the changes to the
 * caches, while Of reads without it through atomic pointers. Typefaces and published glyphs are
 * not freed, so references to them can be kept.
 */
#include "gdi/Typeface.h"

#include "win/kernel.h"

#include <algorithm>
#include <memory>
#include <mutex>

namespace gdi {
namespace {

constexpr int kDefaultHeight = 12, kTallest = 2000, kBoldFrom = 551;

std::mutex& lock()
{
    // Never destroyed, so it can still be locked while static objects are torn down at exit.
    static std::mutex* const instance = new std::mutex;
    return *instance;
}

FontStyle styleOf(const LOGFONT& font, int height, int width)
{
    FontStyle style;
    style.family = FamilyOf(font);
    style.isBold = font.lfWeight >= kBoldFrom;
    style.isItalic = font.lfItalic != 0;
    // Tenths of a degree, brought into 0 to 3599: -900 becomes 2700, and a full turn of 3600
    // counts as upright.
    style.angle = (font.lfEscapement % 3600 + 3600) % 3600;
    // Limited before the sign is changed, since the lowest int has no positive counterpart.
    height = std::clamp(height, -kTallest, kTallest);
    style.height = height < 0 ? -height : height > 0 ? EmOfCell(style.family, height) : kDefaultHeight;
    // An average character is half as wide as the em.
    style.width = width ? std::min(std::abs(width), kTallest) * 2 : style.height;
    return style;
}

}

char32_t UnicodeOf(unsigned character)
{
    const char bytes[2] = {char(character < 0x100 ? character : character >> 8), char(character)};
    // Stays zero if the conversion fails, so the answer is then 0.
    WCHAR wide[2] {};
    MultiByteToWideChar(CP_ACP, 0, bytes, character < 0x100 ? 1 : 2, wide, 2);
    return wide[0];
}

Typeface::Typeface(const FontStyle& style_) : style(style_), metrics(MetricsOf(style_)) {}

Typeface& Typeface::For(const LOGFONT& font, int height, int width)
{
    static std::vector<Typeface*>* const all = new std::vector<Typeface*>;
    const FontStyle style = styleOf(font, height, width);
    std::lock_guard guard(lock());
    for (Typeface* typeface : *all)
        if (typeface->style == style)
            return *typeface;
    return *all->emplace_back(new Typeface(style));
}

const Glyph& Typeface::Load(unsigned character)
{
    const bool isControl = character < 0x20 || character == 0x7F; // measured as a blank, never seen
    // Drawn before the lock is taken, so slow work holds up no other thread. Two threads may draw
    // the same character; the later one drops its copy below.
    GlyphPicture picture = DrawGlyph(style, isControl ? U' ' : UnicodeOf(character));

    auto glyph = std::make_unique<Glyph>();
    glyph->advance = short(picture.advance);
    glyph->left = short(picture.left);
    glyph->top = short(picture.top);
    glyph->width = short(picture.width);
    glyph->height = short(picture.height);
    // A width of 5 gives a pitch of 8. The array starts out as zeros, which leaves the added
    // pixels uncovered.
    glyph->pitch = short((picture.width + 3) / 4 * 4);
    glyph->coverage = std::make_unique<short[]>(size_t(glyph->pitch) * picture.height * 4);
    // Scales 0 to 255 down to 0 to kFull: 255 becomes 128, and 128 becomes 64.
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            std::fill_n(&glyph->coverage[(size_t(y) * glyph->pitch + x) * 4], 4,
                        short((picture.coverage[size_t(y) * picture.width + x] * Glyph::kFull + 127) / 255));

    std::lock_guard guard(lock());
    std::atomic<const Glyph*>* slot = &m_single[character & 0xFF];
    if (character >= 0x100) {
        // The page is created under the lock, so two threads cannot each install one and lose the
        // other's glyphs.
        if (!DoubleSlot(character))
            m_pages[character >> 8 & 0x7F].store(new Page {}, std::memory_order_release);
        slot = DoubleSlot(character);
    }
    if (const Glyph* present = slot->load()) // another thread was faster
        return *present;
    // The release pairs with the acquire in Of: a reader that sees the pointer also sees the
    // finished glyph.
    slot->store(glyph.get(), std::memory_order_release);
    return *glyph.release();
}
}
