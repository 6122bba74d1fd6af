/*
 * Turns character and paragraph formats into the public CHARFORMAT and PARAFORMAT records and
 * back, and keeps one lasting object for each distinct format. Apply goes from record to format:
 * it takes over only what the mask names and keeps it in range. The summaries go the other way:
 * the first Add fills the caller's record, and later ones only take bits out of its mask. Unused
 * bytes and entries stay zero, because faces and tab stops are compared whole.
 */
#include "controls/rich/Formats.h"

#include "kernel/Characters.h"
#include "kernel/SystemFacts.h"

#include <algorithm>
#include <mutex>
#include <set>

namespace rich {

// The set never erases, and its nodes stay put when others come, so a returned pointer holds for
// good. An equal format finds the object that is already there.
template <class Format> static const Format* shared(const Format& format)
{
    // Neither is ever deleted, so pointers still hold while other static objects are destroyed at
    // exit. Each format type has its own pair.
    static auto& lock = *new std::mutex;
    static auto& all = *new std::set<Format>;
    const std::lock_guard guard(lock);
    return &*all.insert(format).first;
}

const CharacterFormat* Shared(const CharacterFormat& format) { return shared(format); }
const ParagraphFormat* Shared(const ParagraphFormat& format) { return shared(format); }

// An inch has 1440 twips. At 96 dots per inch 200 twips are 13 pixels, and these are 195 twips
// again: MulDiv rounds, so going there and back may lose a little.
int Pixels(int twips) { return MulDiv(twips, kernel::Facts().dotsPerInch, 1440); }
int Twips(int pixels) { return MulDiv(pixels, 1440, kernel::Facts().dotsPerInch); }

void CharacterFormat::SetFace(const char* name)
{
    face.fill(0);
    memcpy(face.data(), name, kernel::CutLength(name, face.size() - 1));
}

LOGFONT CharacterFormat::Font() const
{
    // Negative asks GDI for the height of the letters without the internal leading; 0 would let it
    // choose a default height.
    LOGFONT font {-std::max(1, Pixels(size))};
    font.lfWeight = isBold ? FW_BOLD : FW_NORMAL;
    font.lfItalic = isItalic;
    font.lfUnderline = isUnderlined;
    font.lfCharSet = DEFAULT_CHARSET;
    memcpy(font.lfFaceName, face.data(), face.size());
    return font;
}

// --- characters ---

namespace {

// One bit serves both dwMask and dwEffects, as CFM_BOLD and CFE_BOLD have the same value, and so
// do the others.
struct Effect
{
    DWORD bit;
    bool CharacterFormat::*member;
};
// clang-format off
constexpr Effect kEffects[] = {{CFM_BOLD, &CharacterFormat::isBold}, {CFM_ITALIC, &CharacterFormat::isItalic},
                               {CFM_UNDERLINE, &CharacterFormat::isUnderlined},
                               {CFM_PROTECTED, &CharacterFormat::isProtected}};
// clang-format on
constexpr DWORD kCharacterMask =
    CFM_BOLD | CFM_ITALIC | CFM_UNDERLINE | CFM_PROTECTED | CFM_LINK | CFM_FACE | CFM_COLOR | CFM_SIZE;

}

void Apply(const CHARFORMAT& record, CharacterFormat& format)
{
    for (const Effect& effect : kEffects)
        if (record.dwMask & effect.bit)
            format.*effect.member = record.dwEffects & effect.bit;
    if (record.dwMask & CFM_SIZE && record.yHeight > 0)
        format.size = std::min(record.yHeight, kTallest);
    if (record.dwMask & CFM_COLOR) {
        // An automatic colour is stored as 0, so that such formats are equal whatever crTextColor
        // holds.
        format.hasColour = !(record.dwEffects & CFE_AUTOCOLOR);
        format.colour = format.hasColour ? record.crTextColor & 0xFFFFFF : 0;
    }
    // The name may fill its array without a closing zero.
    if (record.dwMask & CFM_FACE)
        format.SetFace(std::string(record.szFaceName, strnlen(record.szFaceName, LF_FACESIZE)).c_str());
}

static CHARFORMAT recordOf(const CharacterFormat& format, bool isLink)
{
    CHARFORMAT record {};
    record.dwMask = kCharacterMask;
    for (const Effect& effect : kEffects)
        if (format.*effect.member)
            record.dwEffects |= effect.bit;
    if (isLink)
        record.dwEffects |= CFE_LINK;
    if (!format.hasColour)
        record.dwEffects |= CFE_AUTOCOLOR;
    record.yHeight = format.size;
    record.crTextColor = format.colour;
    record.bCharSet = DEFAULT_CHARSET;
    memcpy(record.szFaceName, format.face.data(), format.face.size());
    return record;
}

void CharacterSummary::Add(const CharacterFormat& format, bool isLink)
{
    const CHARFORMAT own = recordOf(format, isLink);
    // Comparing with the first format is enough: if any two differ, one of them differs from the
    // first.
    if (std::exchange(m_isFirst, false)) {
        // recordOf leaves cbSize at 0; the caller's stays.
        const UINT size = m_record.cbSize;
        m_record = own;
        m_record.cbSize = size;
        return;
    }
    // Effect bits that differ are just the mask bits to drop. CFE_AUTOCOLOR equals CFM_COLOR, so
    // black and automatic differ here though both have colour 0.
    DWORD other = (own.dwEffects ^ m_record.dwEffects) & kCharacterMask;
    if (own.yHeight != m_record.yHeight)
        other |= CFM_SIZE;
    if (own.crTextColor != m_record.crTextColor)
        other |= CFM_COLOR;
    if (memcmp(own.szFaceName, m_record.szFaceName, LF_FACESIZE))
        other |= CFM_FACE;
    m_record.dwMask &= ~other;
}

// --- paragraphs ---

constexpr BYTE kAtLeast = 3, kExactly = 4;

void Apply(const PARAFORMAT& record, ParagraphFormat& format)
{
    constexpr int kFarthest = 31680; // 22 inches
    if (record.dwMask & PFM_STARTINDENT)
        format.startIndent = std::clamp(record.dxStartIndent, 0, kFarthest);
    if (record.dwMask & PFM_OFFSET)
        format.offset = std::clamp(record.dxOffset, -kFarthest, kFarthest);
    if (record.dwMask & PFM_ALIGNMENT && record.wAlignment >= PFA_LEFT && record.wAlignment <= PFA_CENTER)
        format.alignment = record.wAlignment;
    if (record.dwMask & PFM_NUMBERING)
        format.hasBullet = record.wNumbering != 0;
    if (record.dwMask & PFM_TABSTOPS) {
        format.tabs = std::clamp<int>(record.cTabCount, 0, MAX_TAB_STOPS);
        // Cleared first, so that the stops beyond the count are 0.
        format.tabStops.fill(0);
        std::copy_n(record.rgxTabs, format.tabs, format.tabStops.begin());
    }
    if (record.dwMask & PFM_LINESPACING && record.cbSize >= sizeof(PARAFORMAT2)) {
        const auto& more = static_cast<const PARAFORMAT2&>(record);
        const int height = std::clamp(more.dyLineSpacing, 0, kTallest);
        // With a height of 300, rule 3 gives 300, rule 4 gives -300 and any other gives 0.
        format.lineHeight = more.bLineSpacingRule == kAtLeast   ? height
                            : more.bLineSpacingRule == kExactly ? -height
                                                                : 0;
    }
}

void ParagraphSummary::Add(const ParagraphFormat& format)
{
    PARAFORMAT2 own {};
    own.dyLineSpacing = abs(format.lineHeight);
    own.bLineSpacingRule = format.lineHeight > 0 ? kAtLeast : format.lineHeight < 0 ? kExactly : 0;
    own.wNumbering = format.hasBullet ? PFN_BULLET : 0;
    own.dxStartIndent = format.startIndent;
    own.dxOffset = format.offset;
    own.wAlignment = format.alignment;
    own.cTabCount = static_cast<SHORT>(format.tabs);
    std::copy(format.tabStops.begin(), format.tabStops.end(), own.rgxTabs);

    const bool isLong = m_record.cbSize >= sizeof(PARAFORMAT2);
    auto& more = static_cast<PARAFORMAT2&>(m_record); // touched only when it is one
    if (std::exchange(m_isFirst, false)) {
        own.cbSize = m_record.cbSize;
        own.dwMask = PFM_STARTINDENT | PFM_OFFSET | PFM_ALIGNMENT | PFM_NUMBERING | PFM_TABSTOPS;
        // This copies only the PARAFORMAT part, as m_record is of that type; line spacing follows
        // separately, where there is room for it.
        m_record = own;
        if (isLong) {
            m_record.dwMask |= PFM_LINESPACING;
            more.dyLineSpacing = own.dyLineSpacing;
            more.bLineSpacingRule = own.bLineSpacingRule;
        }
        return;
    }
    DWORD other = 0;
    if (own.dxStartIndent != m_record.dxStartIndent)
        other |= PFM_STARTINDENT;
    if (own.dxOffset != m_record.dxOffset)
        other |= PFM_OFFSET;
    if (own.wAlignment != m_record.wAlignment)
        other |= PFM_ALIGNMENT;
    if (own.wNumbering != m_record.wNumbering)
        other |= PFM_NUMBERING;
    if (own.cTabCount != m_record.cTabCount || memcmp(own.rgxTabs, m_record.rgxTabs, sizeof own.rgxTabs))
        other |= PFM_TABSTOPS;
    if (isLong && (own.dyLineSpacing != more.dyLineSpacing || own.bLineSpacingRule != more.bLineSpacingRule))
        other |= PFM_LINESPACING;
    m_record.dwMask &= ~other;
}
}
