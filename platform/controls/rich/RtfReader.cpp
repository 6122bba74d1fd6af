/*
 * Turns a stream of RTF bytes into text with runs of looks and a format for each paragraph. Once
 * the head is checked, bytes run from the buffered input through one loop that opens and closes
 * groups, carries out control words or adds characters. A stack of states holds what a group has
 * set, and its top decides whether a character becomes text, part of a table or field, or nothing.
 * Between bytes the reader also remembers half a character, characters still to skip and a cached
 * look, so whatever comes between two characters must settle these first.
 */
#include "controls/rich/Rtf.h"

#include "kernel/Characters.h"
#include "kernel/ShownText.h"
#include "kernel/Text.h"

#include <algorithm>
#include <limits>
#include <string_view>
#include <unordered_map>

namespace rich {
namespace {

constexpr size_t kDeepest = 200; // groups inside each other
// What a field's instruction has beyond this many bytes is dropped.
constexpr size_t kLongestField = 4096;

// Bytes out of pieces: nobody behind it sees where one ends.
class Input
{
public:
    // Only a reference is kept, so the source must outlive the reader.
    explicit Input(const ByteSource& source) : m_source(source), m_buffer(1 << 16) {}

    int Next() // -1: the end
    {
        if (m_at == m_filled && !Fill())
            return -1;
        // The cast keeps bytes from 0x80 up positive; otherwise 0xFF would look like the end.
        return static_cast<BYTE>(m_buffer[m_at++]);
    }
    void Back() { --m_at; } // once after a Next that found something

private:
    bool Fill()
    {
        if (m_ended)
            return false;
        m_at = 0;
        // A source that claims more than the buffer holds is cut to its size. After its first 0 it
        // is not asked again.
        m_filled = std::min(m_source(m_buffer.data(), m_buffer.size()), m_buffer.size());
        m_ended = !m_filled;
        return m_filled > 0;
    }

    const ByteSource& m_source;
    std::vector<char> m_buffer;
    size_t m_at = 0, m_filled = 0;
    bool m_ended = false;
};

enum class Place { Text, Nowhere, Fonts, Colours, Field }; // where characters go

// The name stays in the bytes of the table until a text selects the font.
struct Font
{
    std::string face;
    int charSet = DEFAULT_CHARSET;
};

// What a group's end brings back.
struct State
{
    Place place = Place::Text;
    CharacterFormat characters;
    ParagraphFormat paragraph;
    // Both indents as they were written. The paragraph holds values worked out from the two
    // together, so neither could be got back from there.
    int leftIndent = 0, firstIndent = 0;
    // The font in use, or inside the font table the entry being filled.
    int font = 0;
    std::shared_ptr<const Link> link;
    int fallback = 1;    // characters after \u for those who do not know it
    bool isWide = false; // what follows is said of Chinese letters alone
};

class Reader
{
public:
    // One state lies beneath the text's own group, so Now has something to return before that
    // group opens and after it closes.
    explicit Reader(const ByteSource& source) : m_input(source), m_groups(1) {}

    std::optional<Piece> Read(Extent extent)
    {
        int first = m_input.Next();
        while (first >= 0 && first <= ' ')
            first = m_input.Next();
        if (first < 0) {
            m_piece.paragraphs = {Shared(ParagraphFormat())};
            return m_piece;
        }
        // Only the letters are compared; the version number behind them is read next and ignored.
        if (first != '{' || m_input.Next() != '\\' || NextWord().substr(0, 3) != "rtf")
            return {};
        NextNumber();
        // Done before ReadGroups copies the state, so that the text starts from these looks. The
        // font table is still empty here, so the default font is only noted.
        Plain();
        if (!ReadGroups())
            return {};
        EndLead();
        // There is one paragraph more than there are paragraph ends. "a\par b\par" gives two ends
        // and three formats; for a whole text the last end goes together with the third, and two
        // paragraphs remain.
        m_piece.paragraphs.push_back(Shared(Now().paragraph));
        if (extent == Extent::Whole && m_piece.text.ends_with(kParagraphEnd))
            DropLastEnd();
        return std::move(m_piece);
    }

private:
    // What each word does; its number is 1 when it has none.
    static const std::unordered_map<std::string_view, void (*)(Reader&, int)>& Words();

    State& Now() { return m_groups.back(); }

    bool ReadGroups() // false: too deep
    {
        // Stands for the brace that Read has already taken. When this group closes the loop is
        // over, and bytes behind it are not read as text.
        m_groups.push_back(Now());
        while (m_groups.size() > 1) {
            const int byte = m_input.Next();
            if (byte < 0)
                return true; // cut off; what came is text all the same
            switch (byte) {
            case '{':
                EndLead();
                if (m_groups.size() > kDeepest)
                    return false;
                m_groups.push_back(Now());
                m_toSkip = 0;
                break;
            case '}': EndGroup(); break;
            case '\\': ReadControl(); break;
            // Line ends in the file only break up its source; paragraphs come from control words.
            case '\r':
            case '\n':
            case 0: break;
            default: Add(static_cast<BYTE>(byte));
            }
        }
        return true;
    }

    void EndGroup()
    {
        EndLead();
        // Copied before the pop, which destroys it. The cached look goes as well, since the group
        // around may have another.
        const State ended = Now();
        m_groups.pop_back();
        m_toSkip = 0;
        m_hasLook = false;
        if (m_groups.size() == 1) // the text's own: its last paragraph still wants its looks
            Now() = ended;
    }

    // --- control words ---

    std::string_view NextWord() // letters; what follows them is next
    {
        size_t length = 0;
        int c = m_input.Next();
        for (; (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); c = m_input.Next())
            if (length < sizeof m_word)
                m_word[length++] = static_cast<char>(c);
        if (c >= 0)
            m_input.Back();
        return {m_word, length};
    }

    // Empty without digits, which lets "\b" count as 1 and "\b0" as 0. Values stop at the largest
    // int, which can still be negated. One blank behind the number is swallowed; anything else is
    // put back.
    std::optional<int> NextNumber()
    {
        int c = m_input.Next();
        const bool isNegative = c == '-';
        if (isNegative)
            c = m_input.Next();
        std::optional<int> value;
        for (; c >= '0' && c <= '9'; c = m_input.Next())
            value = static_cast<int>(
                std::min<long long>(value.value_or(0) * 10LL + c - '0', std::numeric_limits<int>::max()));
        if (c >= 0 && c != ' ') // a blank belongs to the word
            m_input.Back();
        return value && isNegative ? -*value : value;
    }

    void ReadControl()
    {
        const int c = m_input.Next();
        if (c < 0)
            return;
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')) {
            m_input.Back();
            const std::string_view word = NextWord();
            const auto known = Words().find(word);
            const std::optional<int> value = NextNumber();
            // The mark holds for the very next word only, known or not.
            const bool isOptional = std::exchange(m_isOptional, false);
            // Other words break a character that has only its first byte. Unicode ends it by
            // itself, and a tab passes through Add, which settles it there.
            if (word != "u" && word != "tab")
                EndLead();
            if (known != Words().end())
                known->second(*this, value.value_or(1));
            else if (isOptional)
                Now().place = Place::Nowhere;
            return;
        }
        switch (c) {
        case '\'': {
            // The two digits make one byte: d6 gives 214. If either is no hex digit, both are lost
            // and nothing is added.
            const int high = HexDigit(m_input.Next()), low = HexDigit(m_input.Next());
            if (high >= 0 && low >= 0)
                Add(static_cast<BYTE>(high << 4 | low));
            break;
        }
        case '*': m_isOptional = true; break; // whoever does not know the group passes it over
        case '\r':
        case '\n': EndParagraph(); break;
        case '~': Add(' '); break;
        case '_': Add('-'); break;
        case '\\':
        case '{':
        case '}': Add(static_cast<BYTE>(c)); break;
        default: break;
        }
    }

    static int HexDigit(int c)
    {
        return c >= '0' && c <= '9'   ? c - '0'
               : c >= 'a' && c <= 'f' ? c - 'a' + 10
               : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                      : -1;
    }

    // --- characters ---

    UINT CodePage()
    {
        const auto font = m_fonts.find(Now().font);
        switch (font == m_fonts.end() ? DEFAULT_CHARSET : font->second.charSet) {
        case GB2312_CHARSET: return kernel::kGbk;
        case CHINESEBIG5_CHARSET: return kernel::kBig5;
        case SYMBOL_CHARSET: return kernel::kWestern;
        default: return m_codePage;
        }
    }

    void Add(BYTE byte)
    {
        // Comes before the look at the place, so a character in hex counts as one to skip, just as
        // a plain one does.
        if (m_toSkip > 0) {
            --m_toSkip;
            return;
        }
        switch (Now().place) {
        case Place::Nowhere: return;
        case Place::Fonts: AddToFont(static_cast<char>(byte)); return;
        case Place::Colours: AddColour(byte); return;
        case Place::Field:
            if (m_field.size() < kLongestField)
                m_field += static_cast<char>(byte);
            return;
        case Place::Text: break;
        }
        if (m_lead) {
            const char pair[2] = {std::exchange(m_lead, 0), static_cast<char>(byte)};
            // Both halves are here: D6 and D0 make one Chinese letter in GBK. A pair of another
            // page is first converted to GBK, the form in which the text holds its characters.
            if (kernel::IsTrail(pair[1])) {
                const std::string own = kernel::Convert({pair, 2}, m_leadPage, kernel::kGbk);
                Put(m_leadPage == kernel::kGbk ? kernel::CharacterAt(pair) : Characters(own)[0]);
                return;
            }
            // The byte that did not fit is not lost; it goes on below as a character of its own.
            Put(u'?'); // half a character
        }
        // These are the same in the pages used here, so no page is looked up.
        if (byte < 0x80) {
            Put(byte);
            return;
        }
        const UINT page = CodePage();
        if (page == kernel::kWestern) {
            PutUnicode(kernel::Widen({reinterpret_cast<const char*>(&byte), 1}, page)[0]);
        } else if (kernel::IsLead(static_cast<char>(byte))) {
            // Waits for the second byte, together with the page that holds now.
            m_lead = static_cast<char>(byte);
            m_leadPage = page;
        } else {
            Put(byte);
        }
    }

    // To be called before anything that is not the second byte. The half character shows as a
    // question mark, and only once.
    void EndLead()
    {
        if (std::exchange(m_lead, 0))
            Put(u'?');
    }

    // False: this system has no such character, nor anything alike.
    bool PutUnicode(char16_t c)
    {
        // One sign may be shown by several characters, and each of them goes in.
        const auto shown = kernel::ShownSign(c);
        for (const char16_t own : Characters(shown.value_or("?")))
            Put(own);
        return shown.has_value();
    }

    void Put(char16_t c)
    {
        // Words for quotes, dashes and bullets come here without passing through Add, so a silent
        // group has to be respected here too.
        if (Now().place != Place::Text)
            return;
        // The look is built at the first character after a change and then reused, so a long
        // stretch of text does not look up its format for each letter.
        if (!std::exchange(m_hasLook, true))
            m_look = LookNow();
        if (c < u' ' && c != u'\t' && c != kParagraphEnd)
            c = u' ';
        m_piece.Add({&c, 1}, m_look);
    }

    Run LookNow()
    {
        CharacterFormat format = Now().characters;
        // The underline and the system's link colour come with the link, so they are not stored as
        // the text's own. Any other colour stays.
        if (Now().link) { // brings these along
            format.isUnderlined = false;
            if (format.colour == GetSysColor(COLOR_HOTLIGHT))
                format.colour = format.hasColour = 0;
        }
        return {0, Shared(format), Now().link};
    }

    void EndParagraph()
    {
        // Put would hold back the mark alone. Without this check a silent group would still add a
        // format, and the paragraphs would no longer match their ends.
        if (Now().place != Place::Text)
            return;
        Put(kParagraphEnd);
        m_piece.paragraphs.push_back(Shared(Now().paragraph));
    }

    // A table's row is one line: its cells stand at tab stops, and have no alignment of their own.
    void EndRow()
    {
        // A cell's end is a tab, so the last one is too many: "a\cell b\cell\row" becomes "a", a
        // tab and "b".
        if (Now().place == Place::Text && m_piece.text.ends_with(u'\t'))
            DropLast(); // behind the last cell
        // The row's paragraph starts empty and gets only the cells' edges as tab stops. The format
        // set before comes back afterwards for what follows.
        const ParagraphFormat cell = std::exchange(Now().paragraph, {});
        for (const int edge : m_cellEdges)
            AddTab(edge);
        EndParagraph();
        Now().paragraph = cell;
    }

    // Needs a text that is not empty. A run that started at the dropped character would start
    // behind the text, so it goes too: from 5 characters to 4, a run at 4 is removed.
    void DropLast()
    {
        m_piece.text.pop_back();
        while (!m_piece.runs.empty() && m_piece.runs.back().start >= m_piece.Length())
            m_piece.runs.pop_back();
    }

    void DropLastEnd()
    {
        DropLast();
        m_piece.paragraphs.pop_back();
    }

    // --- tables ---

    void AddToFont(char byte)
    {
        // A semicolon ends the name, and later bytes are ignored until the next \f opens an entry.
        // Bytes past twice LF_FACESIZE are dropped.
        Font& font = m_fonts[Now().font];
        if (byte == ';')
            m_isFontNamed = true;
        else if (!m_isFontNamed && static_cast<BYTE>(byte) >= ' ' && font.face.size() < 2 * LF_FACESIZE)
            font.face += byte;
    }

    // Each semicolon closes an entry, even an empty one. A table that starts with a semicolon thus
    // has no colour at 0, and \cf0 gives the text its default one, while \cf1 takes the first
    // colour named.
    void AddColour(BYTE byte)
    {
        if (byte == ';')
            m_colours.push_back(std::exchange(m_colour, std::nullopt));
    }

    // --- what the words do ---

    template <class Change> void Look(Change change) // change(CharacterFormat&)
    {
        change(Now().characters);
        m_hasLook = false;
    }

    void SetFont(int number)
    {
        Now().font = number;
        // Inside the font table the word opens an entry, and a number used twice starts afresh.
        // Elsewhere it selects a font, and one that is unknown or has no name leaves the face as
        // it was.
        if (Now().place == Place::Fonts) {
            m_fonts[number] = {};
            m_isFontNamed = false;
            return;
        }
        const auto font = m_fonts.find(number);
        if (font != m_fonts.end() && !font->second.face.empty())
            Look([face = Bytes(Characters(font->second.face))](CharacterFormat& f) { f.SetFace(face.c_str()); });
    }

    void SetSize(int halfPoints)
    {
        // Half points become twips, ten for each: \fs24 gives 240, which is 12 points. Clamping
        // before the product keeps a huge number from overflowing.
        Look([=](CharacterFormat& f) { f.size = std::clamp(halfPoints, 1, kTallest / 10) * 10; });
    }

    void SetColour(int number)
    {
        // A number outside the table counts like an empty entry: the text has no colour of its
        // own.
        const auto colour =
            number >= 0 && number < static_cast<int>(m_colours.size()) ? m_colours[number] : std::nullopt;
        Look([&](CharacterFormat& f) {
            f.hasColour = colour.has_value();
            f.colour = colour.value_or(0);
        });
    }

    void AddToColour(int shift, int value)
    {
        // Only the byte at the shift is replaced: a green of 128 sets 0x8000. Parts that are not
        // named stay 0.
        m_colour =
            (m_colour.value_or(0) & ~(0xFFu << shift)) | static_cast<COLORREF>(std::clamp(value, 0, 255)) << shift;
    }

    void Plain()
    {
        Look([](CharacterFormat& f) {
            f = {};
            f.size = 240;
            f.SetFace("宋体");
        });
        // Comes last, so that the default font's name, if the table has one, replaces the face set
        // above.
        SetFont(m_defaultFont);
    }

    void SetIndents()
    {
        constexpr int kFarthest = 31680;
        // RTF gives the left side of all lines and the first line's distance from it; the
        // paragraph wants the first line's place and the others' distance from that. \li720 with
        // \fi-360 gives a start of 360 and an offset of 360. The first clamp keeps the sum from
        // overflowing, the later ones keep the first line from starting left of 0.
        const int left = std::clamp(Now().leftIndent, -kFarthest, kFarthest),
                  first = std::clamp(Now().firstIndent, -kFarthest, kFarthest);
        Now().paragraph.startIndent = std::clamp(left + first, 0, kFarthest);
        Now().paragraph.offset = std::clamp(left - Now().paragraph.startIndent, -kFarthest, kFarthest);
    }

    void AddTab(int twips)
    {
        ParagraphFormat& paragraph = Now().paragraph;
        // Tab stops beyond what the format can hold are left out.
        if (paragraph.tabs < MAX_TAB_STOPS)
            paragraph.tabStops[paragraph.tabs++] = std::clamp(twips, 0, 0xFFFF);
    }

    void Unicode(int number)
    {
        EndLead();
        if (Now().place != Place::Text)
            return;
        // RTF writes codes above 32767 as negative numbers, and the cast brings them back: -3913
        // becomes 61623.
        const auto c = static_cast<char16_t>(number);
        const size_t length = m_piece.text.size();
        if (!PutUnicode(c) && Now().fallback > 0 && m_piece.text.size() > length) {
            DropLast(); // its writer says what to show instead
            return;
        }
        m_toSkip = Now().fallback;
    }

    // Raw data may hold braces and backslashes, which would upset the groups if read as RTF. A
    // count below 1 skips nothing.
    void SkipBytes(int count)
    {
        while (count-- > 0 && m_input.Next() >= 0) {}
    }

    void BeginFieldResult()
    {
        // The result is text unless the group around the field is silent, as in a header. The
        // instruction was read in a group of its own that has closed by now.
        Now().place =
            m_groups.size() > 1 && m_groups[m_groups.size() - 2].place == Place::Nowhere ? Place::Nowhere : Place::Text;
        const std::string field = std::exchange(m_field, {});
        if (const size_t link = field.find("HYPERLINK"); link != std::string::npos) {
            // The link belongs to this group's state, so it ends when the result's group closes.
            Now().link = std::make_shared<const Link>(Link {Quoted(field.substr(link))});
            m_hasLook = false;
        }
    }

    // What stands in quotes first. A backslash keeps the meaning from what follows it, and no address has line ends or
    // tabs.
    static std::string Quoted(const std::string& field)
    {
        std::string quoted;
        // Without a quote the search gives npos, which becomes 0 with 1 added, and the loop does
        // not start: the result is empty.
        for (size_t at = field.find('"') + 1; at && at < field.size() && field[at] != '"'; ++at) {
            // The second byte of a Chinese letter can equal a backslash, so it is copied along
            // with the first and not examined by itself.
            if (kernel::IsLead(field[at]))
                quoted += field[at++];
            else if (field[at] == '\\')
                ++at;
            if (at < field.size() && static_cast<BYTE>(field[at]) >= ' ')
                quoted += field[at];
        }
        return quoted;
    }

    // A silent group stays silent whatever words come inside it, until it closes.
    void Enter(Place place)
    {
        if (Now().place != Place::Nowhere)
            Now().place = place;
    }

    Input m_input;
    std::vector<State> m_groups;
    Piece m_piece;

    char m_word[32];
    bool m_isOptional = false; // the group whose first word comes next
    int m_toSkip = 0;          // characters that stand for one already read
    char m_lead = 0;           // a character's first byte
    UINT m_leadPage = 0;
    Run m_look {};
    bool m_hasLook = false; // it is the present one

    // Holds until \ansicpg names another page.
    UINT m_codePage = kernel::kGbk;
    int m_defaultFont = 0;
    std::unordered_map<int, Font> m_fonts;
    bool m_isFontNamed = false;
    std::vector<std::optional<COLORREF>> m_colours;
    std::optional<COLORREF> m_colour;
    std::string m_field;          // its instruction
    std::vector<int> m_cellEdges; // of a table's row, from the left
};

// Built once, at the first word looked up. Its keys view string literals, which last as long as
// the program.
const std::unordered_map<std::string_view, void (*)(Reader&, int)>& Reader::Words()
{
    using R = Reader&;
    using Format = CharacterFormat;
    // clang-format off
    static const std::unordered_map<std::string_view, void (*)(R, int)> words = {
        // the tables
        {"fonttbl", [](R r, int) { r.Enter(Place::Fonts); }},
        {"colortbl", [](R r, int) { r.Enter(Place::Colours); }},
        {"fcharset", [](R r, int n) { if (r.Now().place == Place::Fonts) r.m_fonts[r.Now().font].charSet = n; }},
        {"red", [](R r, int n) { r.AddToColour(0, n); }},
        {"green", [](R r, int n) { r.AddToColour(8, n); }},
        {"blue", [](R r, int n) { r.AddToColour(16, n); }},
        {"ansicpg", [](R r, int n) { r.m_codePage = n == 950 ? kernel::kBig5 : n == int(kernel::kWestern) ? kernel::kWestern : kernel::kGbk; }},
        {"deff", [](R r, int n) { r.m_defaultFont = n; }},

        // groups that hold no text of the reader's
        {"stylesheet", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"info", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"pict", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"objdata", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"header", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"footer", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"footnote", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"pntext", [](R r, int) { r.Enter(Place::Nowhere); }},
        {"bin", [](R r, int n) { r.SkipBytes(n); }},

        // links
        {"fldinst", [](R r, int) { r.Enter(Place::Field); }},
        {"fldrslt", [](R r, int) { r.BeginFieldResult(); }},

        // characters
        {"plain", [](R r, int) { r.Plain(); }},
        {"f", [](R r, int n) { r.SetFont(n); }},
        {"fs", [](R r, int n) { r.SetSize(n); }},
        {"fstwips", [](R r, int n) { r.Look([=](Format& f) { f.size = std::clamp(n, 1, kTallest); }); }},
        {"cf", [](R r, int n) { r.SetColour(n); }},
        {"b", [](R r, int n) { r.Look([=](Format& f) { f.isBold = n; }); }},
        {"i", [](R r, int n) { r.Look([=](Format& f) { f.isItalic = n; }); }},
        {"ul", [](R r, int n) { r.Look([=](Format& f) { f.isUnderlined = n; }); }},
        {"ulnone", [](R r, int) { r.Look([=](Format& f) { f.isUnderlined = false; }); }},
        {"dbch", [](R r, int) { r.Now().isWide = true; }},
        {"loch", [](R r, int) { r.Now().isWide = false; }},
        {"hich", [](R r, int) { r.Now().isWide = false; }},
        {"ltrch", [](R r, int) { r.Now().isWide = false; }},
        {"rtlch", [](R r, int) { r.Now().isWide = false; }},
        {"afs", [](R r, int n) { if (r.Now().isWide) r.SetSize(n); }},
        {"ab", [](R r, int n) { if (r.Now().isWide) r.Look([=](Format& f) { f.isBold = n; }); }},
        {"ai", [](R r, int n) { if (r.Now().isWide) r.Look([=](Format& f) { f.isItalic = n; }); }},
        {"protect", [](R r, int n) { r.Look([=](Format& f) { f.isProtected = n; }); }},
        {"u", [](R r, int n) { r.Unicode(n); }},
        {"uc", [](R r, int n) { r.Now().fallback = std::clamp(n, 0, 100); }},
        {"tab", [](R r, int) { r.Add('\t'); }},
        {"lquote", [](R r, int) { r.PutUnicode(0x2018); }},
        {"rquote", [](R r, int) { r.PutUnicode(0x2019); }},
        {"ldblquote", [](R r, int) { r.PutUnicode(0x201C); }},
        {"rdblquote", [](R r, int) { r.PutUnicode(0x201D); }},
        {"endash", [](R r, int) { r.PutUnicode(0x2013); }},
        {"emdash", [](R r, int) { r.PutUnicode(0x2014); }},
        {"bullet", [](R r, int) { r.PutUnicode(0x2022); }},

        // paragraphs
        {"par", [](R r, int) { r.EndParagraph(); }},
        {"line", [](R r, int) { r.EndParagraph(); }},
        {"trowd", [](R r, int) { r.m_cellEdges.clear(); }},
        {"cellx", [](R r, int n) { r.m_cellEdges.push_back(n); }},
        {"row", [](R r, int) { r.EndRow(); }},
        {"cell", [](R r, int) { r.Add('\t'); }},
        {"pard", [](R r, int) {
             r.Now().paragraph = {};
             // The indents as written go too, or a later \fi would bring the old \li back into the
             // paragraph.
             r.Now().leftIndent = r.Now().firstIndent = 0;
         }},
        {"ql", [](R r, int) { r.Now().paragraph.alignment = PFA_LEFT; }},
        {"qj", [](R r, int) { r.Now().paragraph.alignment = PFA_LEFT; }},
        {"qr", [](R r, int) { r.Now().paragraph.alignment = PFA_RIGHT; }},
        {"qc", [](R r, int) { r.Now().paragraph.alignment = PFA_CENTER; }},
        {"li", [](R r, int n) { r.Now().leftIndent = n; r.SetIndents(); }},
        {"fi", [](R r, int n) { r.Now().firstIndent = n; r.SetIndents(); }},
        {"sl", [](R r, int n) { r.Now().paragraph.lineHeight = std::clamp(n, -kTallest, kTallest); }},
        {"slmult", [](R r, int n) { r.Now().paragraph.lineHeight *= !n; }}, // what went before was no height
        {"tx", [](R r, int n) { r.AddTab(n); }},
        {"pn", [](R r, int) {
             // The bullet's description has a group of its own, whose paragraph is lost when it
             // closes, so the mark is set one group further out. With more than two states on the
             // stack, that is the text's own group or one inside it, not the state beneath.
             if (r.m_groups.size() > 2 && r.Now().place == Place::Text)
                 r.m_groups[r.m_groups.size() - 2].paragraph.hasBullet = true;
             r.Enter(Place::Nowhere);
         }},
    };
    // clang-format on
    return words;
}

}

std::optional<Piece> ReadRtf(const ByteSource& source, Extent extent) { return Reader(source).Read(extent); }
}
