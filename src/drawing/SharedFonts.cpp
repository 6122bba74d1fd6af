/*
 * Keeps up to 48 created fonts, the latest used first, so that a look asked for again gets its
 * existing font instead of a new one. The other function remembers just the latest record. Both
 * hold their state in statics without a lock.
 */
#include "drawing/SharedFonts.h"

namespace {

struct Entry
{
    explicit Entry(const LOGFONT& l) : look(l) { font.CreateFontIndirect(&look); }
    LOGFONT look;
    CFont font;
};

bool SameLook(const LOGFONT& a, const LOGFONT& b)
{
    // The name is compared up to its terminator, because bytes behind that may differ between
    // equal looks.
    return !memcmp(&a, &b, offsetof(LOGFONT, lfFaceName)) && !strncmp(a.lfFaceName, b.lfFaceName, LF_FACESIZE);
}
}

CFont* SharedFont(const LOGFONT& look)
{
    constexpr size_t kMost = 48;
    static std::vector<std::unique_ptr<Entry>> fonts; // the latest asked for comes first

    auto found =
        std::find_if(fonts.begin(), fonts.end(), [&](const auto& entry) { return SameLook(entry->look, look); });
    if (found == fonts.end()) {
        if (fonts.size() == kMost)
            fonts.pop_back();
        found = fonts.insert(fonts.end(), std::make_unique<Entry>(look));
    }
    // Moves the pointers, not the entries, so fonts handed out earlier keep their address.
    std::rotate(fonts.begin(), found, found + 1);
    return &fonts.front()->font;
}

std::shared_ptr<LOGFONT> SharedLook(const LOGFONT& look)
{
    static std::shared_ptr<LOGFONT> latest;
    if (!latest || !SameLook(*latest, look))
        latest = std::make_shared<LOGFONT>(look);
    return latest;
}
