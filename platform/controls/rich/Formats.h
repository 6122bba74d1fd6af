// How characters and paragraphs look. Equal formats are one object that stays, so texts hold pointers and compare
// those. Sizes and distances are twips.
#pragma once

#include "richedit.h"

#include <array>

namespace rich {

struct CharacterFormat
{
    std::array<char, LF_FACESIZE> face {};
    int size = 200;
    COLORREF colour = 0;
    bool hasColour = false; // else the window's text colour
    bool isBold = false, isItalic = false, isUnderlined = false;
    bool isProtected = false; // from the person, not from the program
    auto operator<=>(const CharacterFormat&) const = default;

    void SetFace(const char*);
    LOGFONT Font() const; // on the screen
};

struct ParagraphFormat
{
    int startIndent = 0; // of the first line
    int offset = 0;      // of the others, beyond the first
    WORD alignment = PFA_LEFT;
    bool hasBullet = false;
    int lineHeight = 0; // at least; negative: exactly; 0: as high as the text
    int tabs = 0;
    std::array<int, MAX_TAB_STOPS> tabStops {}; // ascending as a rule; those beyond `tabs` are 0
    auto operator<=>(const ParagraphFormat&) const = default;
};

const CharacterFormat* Shared(const CharacterFormat&);
const ParagraphFormat* Shared(const ParagraphFormat&);

int Pixels(int twips);
int Twips(int pixels);

constexpr int kTallest = 32760; // the largest size that can be set

// --- the public records ---

// What a record's mask names goes into the format. Links are no format: each is a thing of its own.
void Apply(const CHARFORMAT&, CharacterFormat&);
void Apply(const PARAFORMAT&, ParagraphFormat&); // PARAFORMAT2 too

// Fills a record from formats, one after the other; its mask keeps what all of them have alike.
class CharacterSummary
{
public:
    explicit CharacterSummary(CHARFORMAT& record) : m_record(record) {}
    void Add(const CharacterFormat&, bool isLink);

private:
    CHARFORMAT& m_record;
    bool m_isFirst = true;
};

class ParagraphSummary
{
public:
    explicit ParagraphSummary(PARAFORMAT& record) : m_record(record) {}
    void Add(const ParagraphFormat&);

private:
    PARAFORMAT& m_record;
    bool m_isFirst = true;
};
}
