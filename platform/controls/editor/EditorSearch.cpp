// Searching in the editor, and replacing what was found.
#include "controls/editor/TextEditor.h"

#include "kernel/Characters.h"
#include "kernel/Text.h"

#include <algorithm>
#include <locale.h>
#include <regex.h>

namespace editor {
namespace {

// An expression over UTF-8 texts, whatever the program's locale is.
class Expression
{
public:
    // The flags make it an extended expression. A pattern that does not compile leaves m_isValid
    // false, and Find then finds nothing.
    Expression(const std::string& pattern, bool matchesCase)
        : m_isValid(!regcomp(&m_expression, pattern.c_str(), REG_EXTENDED | (matchesCase ? 0 : REG_ICASE)))
    {
    }
    ~Expression()
    {
        if (m_isValid)
            regfree(&m_expression);
    }
    Expression(const Expression&) = delete;
    Expression& operator=(const Expression&) = delete;

    static constexpr size_t kGroups = 10;
    typedef std::array<regmatch_t, kGroups> Groups;
    // REG_STARTEND takes the stretch to search from the first group, and the offsets that come
    // back count from the start of the text, not from there. Past the start, REG_NOTBOL keeps ^
    // from matching in the middle of a line.
    bool Find(const std::string& text, size_t from, Groups& groups) const
    {
        groups[0] = {static_cast<regoff_t>(from), static_cast<regoff_t>(text.size())};
        return m_isValid
               && !regexec(&m_expression, text.c_str(), kGroups, groups.data(), REG_STARTEND | (from ? REG_NOTBOL : 0));
    }

private:
    struct Utf8
    {
        // uselocale changes only the calling thread and returns what was in force, which the
        // destructor puts back.
        Utf8() : before(uselocale(locale())) {}
        ~Utf8() { uselocale(before); }
        static locale_t locale()
        {
            static const locale_t utf8 = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
            return utf8;
        }
        const locale_t before;
    };
    // The order of these members matters, as they are initialised from top to bottom: the locale
    // must be in force, and m_expression cleared, before m_isValid runs regcomp.
    const Utf8 m_locale; // while it lives
    regex_t m_expression {};
    const bool m_isValid;
};

// Counts the bytes that begin a character and skips those that continue one: a Chinese character
// between two Latin letters is five bytes but three characters.
int charactersIn(std::string_view utf8)
{
    return static_cast<int>(std::count_if(utf8.begin(), utf8.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}

bool isWordCharacter(char16_t c) { return rich::IsWide(c) || isalnum(c) || c == u'_'; }

}

bool TextEditor::IsWordAt(TextRange found, UINT flags) const
{
    const auto& text = m_document.Text();
    // An edge is either end of the text, or a place where a word character meets one that is none.
    // In concat, the cat found at 3 follows another letter and so is no whole word.
    const auto isEdge = [&](int at) {
        return at == 0 || at == m_document.Length() || isWordCharacter(text[at - 1]) != isWordCharacter(text[at]);
    };
    return (!(flags & (EDITOR_WHOLEWORD | EDITOR_WORDSTART)) || isEdge(found.start))
           && (!(flags & EDITOR_WHOLEWORD) || isEdge(found.end));
}

bool TextEditor::FindText(Range range, std::u16string_view what, UINT flags)
{
    const auto& text = m_document.Text();
    // A range whose from is greater is searched backwards. The highest start leaves room for the
    // whole text: for two characters in 10 to 4, the starts tried are 8 down to 4. An empty text
    // is never found.
    const int length = static_cast<int>(what.size()), low = std::min(range.from, range.to),
              high = std::max(range.from, range.to) - length, step = range.from <= range.to ? 1 : -1;
    std::u16string wanted(what);
    const auto folded = [&](char16_t c) { return flags & EDITOR_MATCHCASE ? c : kernel::LowerCase(c); };
    std::transform(wanted.begin(), wanted.end(), wanted.begin(), folded);
    for (int at = step > 0 ? low : high; length && at >= low && at <= high; at += step) {
        int same = 0;
        while (same < length && folded(text[at + same]) == wanted[same])
            ++same;
        if (same == length && IsWordAt({at, at + length}, flags)) {
            m_found = {at, at + length};
            return true;
        }
    }
    return false;
}

// Within a line each; backwards, the last one of a line comes first.
bool TextEditor::FindExpression(Range range, std::string_view what, UINT flags)
{
    const Expression expression(kernel::Convert(what, kernel::kGbk, CP_UTF8), flags & EDITOR_MATCHCASE);
    const TextRange whole {std::min(range.from, range.to), std::max(range.from, range.to)};
    const bool forwards = range.from <= range.to;
    const int first = m_document.ParagraphAt(whole.start), last = m_document.ParagraphAt(whole.end);
    for (int i = 0; i <= last - first; ++i) {
        const TextRange line = m_layout.TextOf(forwards ? first + i : last - i);
        const std::string text = kernel::Convert(m_document.Bytes(line), kernel::kGbk, CP_UTF8);
        Expression::Groups groups;
        bool found = false;
        // A start at the very end is allowed, since an expression may match nothing there, as $
        // does.
        for (size_t from = 0; from <= text.size() && expression.Find(text, from, groups);) {
            const std::string_view view = text;
            const int start = line.start + charactersIn(view.substr(0, groups[0].rm_so)),
                      end = line.start + charactersIn(view.substr(0, groups[0].rm_eo));
            if (end > whole.end)
                break;
            // A match of no length would be found again forever, so the next search starts at
            // least one byte on, and then past the rest of a character that this byte may have
            // split.
            from = std::max<size_t>(groups[0].rm_so + 1, groups[0].rm_eo);
            while (from < text.size() && (text[from] & 0xC0) == 0x80)
                ++from;
            // The search runs from the start of the line, so that ^ means the line's start.
            // Matches before the range are passed over, and one that ends behind it stops the
            // line.
            if (start < whole.start)
                continue;
            found = true;
            m_found = {start, end};
            m_groups.clear();
            for (const regmatch_t& g : groups)
                m_groups.push_back(
                    g.rm_so < 0 ? "" : kernel::Convert(view.substr(g.rm_so, g.rm_eo - g.rm_so), CP_UTF8, kernel::kGbk));
            // Backwards the loop goes on, and each later match in the line overwrites m_found and
            // m_groups, so the last one remains.
            if (forwards)
                break;
        }
        if (found)
            return true;
    }
    return false;
}

bool TextEditor::Find(Range range, std::string_view what, UINT flags)
{
    return flags & EDITOR_EXPRESSION ? FindExpression(range, what, flags)
                                     : FindText(range, rich::Characters(what), flags);
}

std::string TextEditor::WithGroups(std::string_view text) const
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        const char next = i + 1 < text.size() ? text[i + 1] : 0;
        // The second byte of a GBK character can have the value of a backslash, so both bytes are
        // copied together and never read as a group.
        if (kernel::IsLead(text[i]) && next) {
            result += text.substr(i++, 2);
        } else if (text[i] == '\\' && next >= '0' && next <= '9') {
            const size_t group = text[++i] - '0';
            // One digit is read, and 0 stands for the whole match. A group that the last
            // expression search did not store becomes empty.
            result += group < m_groups.size() ? m_groups[group] : "";
        } else {
            result += text[i];
        }
    }
    return result;
}

rich::Piece TextEditor::PieceAt(int position, std::string_view text) const
{
    return rich::Piece::Of(rich::Characters(text), m_document.LookAt(position));
}

// The selection stays with its text: its end moves along.
void TextEditor::Replace(rich::Replacements all)
{
    // Expects the replacements in order, with ranges in the old text. If 10 to 14 becomes six
    // characters, position 20 moves to 22, 12 goes to the end of the new text at 16, and 10 stays.
    const auto moved = [&](int at) {
        int shift = 0;
        for (const auto& [range, by] : all) {
            if (at <= range.start)
                break;
            shift += at >= range.end ? by.Length() - range.Length() : range.start + by.Length() - at;
        }
        return at + shift;
    };
    const int anchor = moved(m_anchor), caret = moved(m_caret);
    // The history is told before Put, while the document still has the text that is about to go.
    m_history.Note(m_document, Selection(), all);
    Put(all);
    m_anchor = anchor;
    m_caret = caret;
    m_modified = true;
}

int TextEditor::ReplaceTarget(std::string_view text)
{
    const int start = std::min(m_target.from, m_target.to), end = std::max(m_target.from, m_target.to);
    const rich::Replacement one {{start, end}, PieceAt(start, text)};
    Replace({&one, 1});
    // The target then covers the new text, and its length is returned in bytes, the unit the
    // messages count in.
    m_target = {start, start + one.by.Length()};
    const int bytes = Byte(m_target.to) - Byte(m_target.from);
    Changed();
    return bytes;
}

// Each search goes on behind what was found, in the text as it was.
int TextEditor::ReplaceAll(const EditorReplacement& wanted)
{
    std::vector<rich::Replacement> all;
    // The matches are gathered first and put in together, so the text stays unchanged during the
    // search and the history gets a single note.
    for (Range rest = m_target; rest.from < rest.to && Find(rest, wanted.find, m_searchFlags);) {
        if (m_found.start >= rest.to)
            break;
        const bool hasGroups = m_searchFlags & EDITOR_EXPRESSION;
        // The groups are filled in at once, because the next Find overwrites them.
        all.push_back({m_found, PieceAt(m_found.start, hasGroups ? WithGroups(wanted.by) : wanted.by)});
        // A match of no length moves the start one further, or it would be found again: one at 5
        // goes on from 6.
        rest.from = m_found.end + m_found.IsEmpty();
    }
    if (all.empty())
        return 0;
    Replace(all);
    Changed();
    return static_cast<int>(all.size());
}

TextEditor::Answer TextEditor::OnSearch(UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto text = [&] {
        const auto bytes = reinterpret_cast<const char*>(lParam);
        // A negative length means that the text ends at its zero. Callers test lParam before using
        // this.
        return static_cast<int>(wParam) < 0 ? std::string(bytes) : std::string(bytes, wParam);
    };
    switch (message) {
    case EDITOR_FINDTEXT: {
        auto& search = *reinterpret_cast<EditorSearch*>(lParam);
        const int from = search.from < search.to ? CharacterBehind(search.from) : Character(search.from);
        if (!search.text || !Find({from, Character(search.to)}, search.text, static_cast<UINT>(wParam)))
            return -1;
        search.foundFrom = Byte(m_found.start);
        search.foundTo = Byte(m_found.end);
        return search.foundFrom;
    }
    case EDITOR_SETSEARCHFLAGS: m_searchFlags = static_cast<UINT>(wParam); return 0;
    case EDITOR_SETTARGETSTART: m_target.from = CharacterBehind(static_cast<int>(wParam)); return 0;
    case EDITOR_SETTARGETEND: m_target.to = Character(static_cast<int>(wParam)); return 0;
    case EDITOR_TARGETFROMSELECTION: m_target = {Selection().start, Selection().end}; return 0;
    case EDITOR_SEARCHINTARGET:
        if (!lParam || !Find(m_target, text(), m_searchFlags))
            return -1;
        // The target shrinks to what was found, so that a replace message that follows acts on
        // exactly that. When nothing is found it stays as it was.
        m_target = {m_found.start, m_found.end};
        return Byte(m_target.from);
    case EDITOR_REPLACETARGET: return lParam ? ReplaceTarget(text()) : 0;
    case EDITOR_REPLACETARGETEXPRESSION: return lParam ? ReplaceTarget(WithGroups(text())) : 0;
    case EDITOR_REPLACEALL: return ReplaceAll(*reinterpret_cast<const EditorReplacement*>(lParam));
    default: return {};
    }
}
}
