#include "controls/rich/Rtf.h"

#include "kernel/Characters.h"

#include <algorithm>

namespace rich {
namespace {

// With what makes a link look like one. Other programs need to be told.
const CharacterFormat* shown(const Run& run)
{
    if (!run.link)
        return run.format;
    CharacterFormat format = *run.format;
    format.isUnderlined = true;
    if (!std::exchange(format.hasColour, true))
        format.colour = GetSysColor(COLOR_HOTLIGHT);
    return Shared(format);
}

// Where a link leads whose text is its address. A word is chosen with the blank behind it; and other programs take an
// address that does not begin like one for a file.
std::u16string AddressIn(std::u16string text)
{
    text.erase(text.find_last_not_of(u' ') + 1);
    return text.starts_with(u"www.") ? u"http://" + text : text;
}

class Writer
{
public:
    explicit Writer(const Piece& piece) : m_piece(piece) {}

    std::string Write(Extent extent)
    {
        CollectTables();
        m_out = "{\\rtf1\\ansi\\ansicpg936\\deff0" + FontTable() + "\r\n" + ColourTable() + "\r\n\\uc1";
        for (size_t run = 0; run < m_piece.runs.size(); ++run)
            WriteRun(run);
        CloseLink();
        if (m_isParagraphBegun || extent == Extent::Whole || m_piece.text.empty())
            BeginParagraph();
        if (extent == Extent::Whole)
            m_out += "\\par";
        return m_out + "\r\n}\r\n";
    }

private:
    // What the reader's state is now. A group's end restores it.
    struct State
    {
        const CharacterFormat* characters = nullptr;
        const ParagraphFormat* paragraph = nullptr;
    };

    void CollectTables()
    {
        const auto add = [](auto& all, const auto& one) {
            if (std::find(all.begin(), all.end(), one) == all.end())
                all.push_back(one);
        };
        const CharacterFormat* last = nullptr;
        for (const Run& run : m_piece.runs) {
            const CharacterFormat* const format = shown(run);
            if (format == last)
                continue;
            last = format;
            add(m_faces, last->face);
            if (last->hasColour)
                add(m_colours, last->colour);
        }
        if (m_faces.empty())
            m_faces.push_back(CharacterFormat().face);
    }

    template <class T> static int NumberOf(const std::vector<T>& all, const T& one)
    {
        return static_cast<int>(std::find(all.begin(), all.end(), one) - all.begin());
    }

    std::string FontTable()
    {
        m_out = "{\\fonttbl";
        for (size_t i = 0; i < m_faces.size(); ++i) {
            m_out += "{\\f" + std::to_string(i) + "\\fnil\\fcharset134 "; // all are read as GBK
            for (const char16_t c : Characters(m_faces[i].data()))
                Write(c);
            m_out += ";}";
        }
        return m_out + "}";
    }

    std::string ColourTable() const
    {
        std::string table = "{\\colortbl ;";
        for (const COLORREF colour : m_colours)
            table += "\\red" + std::to_string(GetRValue(colour)) + "\\green" + std::to_string(GetGValue(colour))
                     + "\\blue" + std::to_string(GetBValue(colour)) + ";";
        return table + "}";
    }

    void WriteRun(size_t number)
    {
        const Run& run = m_piece.runs[number];
        const int end = number + 1 < m_piece.runs.size() ? m_piece.runs[number + 1].start : m_piece.Length();
        if (run.link != m_link) {
            CloseLink();
            OpenLink(number);
        }
        const CharacterFormat& format = *shown(run);
        for (int at = run.start; at < end; ++at) {
            BeginParagraph();
            SetCharacters(format);
            const char16_t c = m_piece.text[at];
            Write(c);
            if (c == kParagraphEnd) {
                ++m_paragraph;
                m_isParagraphBegun = false;
            }
        }
    }

    void OpenLink(size_t number)
    {
        const Run& first = m_piece.runs[number];
        m_link = first.link;
        if (!m_link)
            return;
        BeginParagraph();
        while (number < m_piece.runs.size() && m_piece.runs[number].link == m_link)
            ++number;
        const int end = number < m_piece.runs.size() ? m_piece.runs[number].start : m_piece.Length();
        constexpr int kLongest = 200;
        const std::u16string own = AddressIn(m_piece.text.substr(first.start, std::min(end - first.start, kLongest)));
        m_out += "{\\field{\\*\\fldinst{HYPERLINK \"";
        for (const char16_t c : m_link->address.empty() ? own : Characters(m_link->address)) {
            if (c == u'\\' || c == u'"') // else the field would end there
                Write(u'\\');
            if (c >= u' ')
                Write(c);
        }
        m_out += "\"}}{\\fldrslt ";
        m_outside = m_state;
    }

    void CloseLink()
    {
        if (!std::exchange(m_link, nullptr))
            return;
        m_out += "}}";
        m_state = m_outside;
    }

    void BeginParagraph()
    {
        static const ParagraphFormat* const plain = Shared(ParagraphFormat());
        const ParagraphFormat* const format =
            m_paragraph < m_piece.paragraphs.size() ? m_piece.paragraphs[m_paragraph] : plain;
        const bool isNew = !std::exchange(m_isParagraphBegun, true);
        if (format != m_state.paragraph)
            SetParagraph(*format);
        if (isNew && format->hasBullet)
            m_out += "{\\pntext\\f0\\u8226?\\tab}";
    }

    void SetParagraph(const ParagraphFormat& format)
    {
        m_state.paragraph = &format;
        m_out += "\\pard";
        const auto put = [this](const char* word, int value) {
            if (value)
                m_out += word + std::to_string(value);
        };
        if (format.hasBullet)
            m_out += "{\\*\\pn\\pnlvlblt\\pnf0\\pnindent0{\\pntxtb\\u8226?}}";
        put("\\fi", -format.offset);
        put("\\li", format.startIndent + format.offset);
        put("\\sl", format.lineHeight);
        for (int i = 0; i < format.tabs; ++i)
            m_out += "\\tx" + std::to_string(format.tabStops[i]);
        m_out += format.alignment == PFA_RIGHT ? "\\qr " : format.alignment == PFA_CENTER ? "\\qc " : "\\ql ";
    }

    void SetCharacters(const CharacterFormat& format)
    {
        if (&format == m_state.characters)
            return;
        static const CharacterFormat none = [] {
            CharacterFormat format;
            format.size = 0;
            return format;
        }();
        const CharacterFormat& now = m_state.characters ? *m_state.characters : none;
        const bool isFirst = !m_state.characters;
        if (isFirst || format.face != now.face)
            m_out += "\\f" + std::to_string(NumberOf(m_faces, format.face));
        if (format.size != now.size)
            WriteSize(format.size);
        if (format.hasColour != now.hasColour || format.colour != now.colour)
            m_out += "\\cf" + std::to_string(format.hasColour ? NumberOf(m_colours, format.colour) + 1 : 0);
        if (format.isBold != now.isBold)
            m_out += format.isBold ? "\\b" : "\\b0";
        if (format.isItalic != now.isItalic)
            m_out += format.isItalic ? "\\i" : "\\i0";
        if (format.isUnderlined != now.isUnderlined)
            m_out += format.isUnderlined ? "\\ul" : "\\ulnone";
        if (format.isProtected != now.isProtected)
            m_out += format.isProtected ? "\\protect" : "\\protect0";
        m_out += ' ';
        m_state.characters = &format;
    }

    // RTF counts half points; what is finer follows in a word of our own, which others pass over.
    void WriteSize(int twips)
    {
        constexpr int kHalfPoint = 10;
        m_out += "\\fs" + std::to_string(std::max(1, twips / kHalfPoint));
        if (twips % kHalfPoint || twips < kHalfPoint)
            m_out += "\\fstwips" + std::to_string(twips);
    }

    void Write(char16_t c)
    {
        switch (c) {
        case kParagraphEnd: m_out += "\\par\r\n"; return;
        case u'\t': m_out += "\\tab "; return;
        case u'\\':
        case u'{':
        case u'}': m_out += '\\'; break;
        default: break;
        }
        if (c >= u' ' && c < 0x7F) {
            m_out += static_cast<char>(c);
            return;
        }
        if (!IsWide(c) && kernel::IsLead(static_cast<char>(c))) {
            m_out += '?'; // half a character would take the next one for its other half
            return;
        }
        if (IsWide(c))
            WriteByte(c >> 8);
        WriteByte(c & 0xFF);
    }

    void WriteByte(int byte)
    {
        constexpr char kDigits[] = "0123456789abcdef";
        m_out += {'\\', '\'', kDigits[byte >> 4], kDigits[byte & 15]};
    }

    const Piece& m_piece;
    std::vector<std::array<char, LF_FACESIZE>> m_faces;
    std::vector<COLORREF> m_colours;
    std::string m_out;
    State m_state, m_outside; // and what it was before the link
    std::shared_ptr<const Link> m_link;
    size_t m_paragraph = 0; // which one is written
    bool m_isParagraphBegun = false;
};

}

std::string WriteRtf(const Piece& piece, Extent extent) { return Writer(piece).Write(extent); }
}
