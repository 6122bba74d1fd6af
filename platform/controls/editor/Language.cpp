/*
 * Splits one line of source text into words by sort, guided by a row of the language table, and
 * looks up keywords and styles. Each line takes a fresh LineReader, since its position runs on and
 * is not reset. Read is told which text, comment or directive is still open from the line before
 * and returns what is open behind this one, so the result of one line is the input of the next.
 * Without a word list it only finds that result and counts braces.
 */
#include "controls/editor/Language.h"

#include <algorithm>

namespace editor {

// The place in the first list is the value of the Sort, so a sort added in the middle of the enum
// shifts all behind it: entry 3, MarkedComment, gives 12 in the first table and 2 in the second.
// The pairs go from borrower to lender.
static constexpr Styles kPythonStyles {{0, 1, 1, 12, 2, 3, 4, 7, 6, 5, 14, 8, 9, 11, 10, 0}, {{{6, 3}, {7, 3}}}},
    kCStyles {{0, 1, 2, 2, 4, 6, 7, 6, 7, 5, 5, 11, 11, 11, 10, 9}, {{{1, 2}, {7, 6}}}};

// Each piece of a list but the last needs its blank at the end, or its last word fuses with the
// first of the next piece.
constexpr char kPythonWords[] =
    "False None True and as assert async await break class continue def del elif else except exec finally for from "
    "global if import in is lambda nonlocal not or pass print raise return try while with yield";
constexpr char kCWords[] =
    "abstract as async auto await base bool boolean break byte case catch char class const constexpr continue debugger "
    "default delete do double dynamic_cast else enum explicit export extends extern false final finally float for "
    "foreach friend function goto if implements import in inline instanceof int interface internal is let lock long "
    "mutable namespace native new noexcept null nullptr operator out override package private protected public readonly "
    "ref register reinterpret_cast return sealed short signed sizeof static static_cast string struct super switch "
    "synchronized template this throw throws transient true try typedef typename typeof union unsigned using var "
    "virtual void volatile while yield";
constexpr char kSqlWords[] =
    "add all alter and any as asc begin between by case cast check column commit constraint create cross cursor "
    "database declare default delete desc distinct drop else end exec exists foreign from full function grant group "
    "having if in index inner insert into is join key left like limit not null on or order outer primary procedure "
    "references return revoke right rollback select set table then top transaction trigger truncate union unique "
    "update values view when where while with";
constexpr char kLuaWords[] = "and break do else elseif end false for function goto if in local nil not or repeat "
                             "return then true until while";

// clang-format off
static constexpr Language kLanguages[] = {
    {2, Language::ByIndentation, u"#", u"", u"", u'\\', false, true, false, &kPythonStyles, kPythonWords},
    {3, Language::ByBraces, u"//", u"/*", u"*/", u'\\', true, false, false, &kCStyles, kCWords},
    {7, Language::No, u"--", u"/*", u"*/", 0, false, false, true, &kCStyles, kSqlWords},
    {15, Language::No, u"--", u"--[[", u"]]", u'\\', false, false, false, &kCStyles, kLuaWords},
};
// clang-format on

const Language* Language::Of(int number)
{
    const auto found = std::find_if(std::begin(kLanguages), std::end(kLanguages),
                                    [&](const Language& each) { return each.number == number; });
    return found == std::end(kLanguages) ? nullptr : found;
}

int Language::LenderOf(int style) const
{
    // One step only: the lender is not asked for a lender of its own. In the C table 7 gives 6,
    // and 6 gives itself.
    for (const auto& [borrower, lender] : styles->borrowing)
        if (borrower == style)
            return lender;
    return style;
}

// --- keywords ---

static std::u16string small(std::u16string_view word)
{
    std::u16string text(word);
    for (char16_t& c : text)
        c += c >= u'A' && c <= u'Z' ? u'a' - u'A' : 0;
    return text;
}

void Keywords::Set(std::string_view words, bool ignoresCase)
{
    m_words.clear();
    m_ignoresCase = ignoresCase;
    const std::u16string text = ignoresCase ? small(rich::Characters(words)) : rich::Characters(words);
    for (size_t at = 0; at < text.size();) {
        const size_t end = std::min(text.find_first_of(u" \t\r", at), text.size());
        if (end > at)
            m_words.emplace(text, at, end - at);
        at = end + 1;
    }
}

bool Keywords::Has(std::u16string_view word) const
{
    return m_ignoresCase ? m_words.contains(small(word)) : m_words.contains(word);
}

// --- one line ---

static bool isDigit(char16_t c) { return c >= u'0' && c <= u'9'; }
static bool isLetter(char16_t c)
{
    // Everything beyond ASCII counts as a letter, so names in other scripts, and both halves of a
    // surrogate pair, stay in one word.
    return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z') || c == u'_' || c > 0x7F;
}

static std::u16string_view endOf(Sort sort, const Language& language)
{
    switch (sort) {
    case Sort::BlockComment: return language.blockEnd;
    case Sort::Text: return u"\"";
    case Sort::OtherText: return u"'";
    case Sort::LongText: return u"\"\"\"";
    default: return u"'''";
    }
}

// Goes behind the end of a text or comment. One that ends with its line goes on only if it is long, or if the line's
// end is escaped.
Sort LineReader::Finish(Sort sort)
{
    const std::u16string_view end = endOf(sort, m_language);
    const char16_t escape = sort == Sort::BlockComment ? 0 : m_language.escape;
    while (m_at < Length()) {
        if (IsAt(end)) {
            m_at += static_cast<int>(end.size());
            return Sort::Rest;
        }
        m_at += escape && m_line[m_at] == escape ? 2 : 1;
    }
    const bool isShort = sort == Sort::Text || sort == Sort::OtherText;
    return isShort && m_at == Length() ? Sort::Rest : sort;
}

Sort LineReader::ReadText(int start, char16_t quote)
{
    // Three quotes are tested first, or they would pass for an empty text and the start of
    // another.
    const bool isLong = m_language.hasLongTexts && IsAt(quote == u'"' ? u"\"\"\"" : u"'''");
    const Sort sort = quote == u'"' ? isLong ? Sort::LongText : Sort::Text
                      : isLong      ? Sort::OtherLongText
                                    : Sort::OtherText;
    Add(start, sort);
    m_at += isLong ? 3 : 1;
    return Finish(sort);
}

void LineReader::ReadNumber()
{
    const bool isHex = IsAt(u"0x") || IsAt(u"0X");
    for (Add(m_at, Sort::Number); m_at < Length(); ++m_at) {
        const char16_t c = m_line[m_at], before = m_at ? m_line[m_at - 1] : 0;
        // A sign belongs to the number only behind an exponent: 1e-5 is one number, but 0xE+1 is a
        // sum, since E is a digit there.
        const bool isExponents = !isHex && (c == u'+' || c == u'-') && (before == u'e' || before == u'E');
        if (!isDigit(c) && !isLetter(c) && c != u'.' && !isExponents)
            return;
    }
}

// What goes on behind it: a text may begin with letters.
Sort LineReader::ReadName()
{
    const int start = m_at;
    while (m_at < Length() && (isLetter(m_line[m_at]) || isDigit(m_line[m_at])))
        ++m_at;
    const std::u16string_view name = m_line.substr(start, m_at - start);
    const bool isPrefix = m_language.hasLongTexts && name.size() <= 2 && m_at < Length()
                          && name.find_first_not_of(u"rRbBuUfF") == name.npos;
    // The letters in rb"x" belong to the text, so it starts at r. m_named is left alone, as no
    // name was read.
    if (isPrefix && (m_line[m_at] == u'"' || m_line[m_at] == u'\''))
        return ReadText(start, m_line[m_at]);

    // Takes what the word before asked for and resets it, so in class A(B) only A is a ClassName.
    const Sort named = std::exchange(m_named, Sort::Name);
    if (!m_words)
        return Sort::Rest;
    if (m_keywords && m_keywords[0].Has(name))
        Add(start, Sort::Keyword);
    else
        Add(start, m_keywords && m_keywords[1].Has(name) ? Sort::SecondKeyword : named);
    m_named = name == u"class" ? Sort::ClassName : name == u"def" ? Sort::FunctionName : Sort::Name;
    return Sort::Rest;
}

// fewest takes the count from before a brace opens, and a closing brace alone does not lower it.
// If both start at 1, a line with only } leaves braces 0 and fewest 1, so it still belongs to the
// fold that it ends.
void LineReader::CountBrace(char16_t c)
{
    if (c == u'{')
        fewest = std::min(fewest, braces++);
    else if (c == u'}')
        braces = std::max(0, braces - 1);
}

Sort LineReader::Read(Sort inside, std::vector<Word>* words)
{
    m_words = words;
    bool isDirective = inside == Sort::Directive;
    if (inside != Sort::Rest && !isDirective) {
        Add(0, inside);
        inside = Finish(inside);
    }
    while (m_at < Length()) {
        const char16_t c = m_line[m_at];
        const int start = m_at;
        // Once set it stays for the line, so blanks, quotes and names behind the # become
        // Directive too. Comments are still found, as they are tested before.
        isDirective |= m_language.hasDirectives && c == u'#' && m_line.find_first_not_of(u" \t") == size_t(m_at);
        if (c <= u' ' && !isDirective) {
            Add(m_at++, Sort::Rest);
        } else if (IsAt(m_language.blockStart)) {
            // Has to be tested before the line comment, for in Lua --[[ begins with --.
            Add(start, Sort::BlockComment);
            m_at += static_cast<int>(m_language.blockStart.size());
            inside = Finish(Sort::BlockComment);
        } else if (IsAt(m_language.comment)) {
            m_at += static_cast<int>(m_language.comment.size());
            Add(start, IsAt(u"#") ? Sort::MarkedComment : Sort::LineComment);
            return Sort::Rest;
        } else if (isDirective) {
            Add(m_at++, Sort::Directive);
        } else if (c == u'"' || c == u'\'') {
            inside = ReadText(start, c);
        } else if (isDigit(c) || (c == u'.' && m_at + 1 < Length() && isDigit(m_line[m_at + 1]))) {
            ReadNumber();
        } else if (isLetter(c)) {
            inside = ReadName();
        } else {
            // Only braces outside texts, comments and directives come here, so one in quotes opens
            // no fold.
            CountBrace(c);
            Add(m_at++, Sort::Operator);
        }
    }
    return isDirective && inside == Sort::Rest && m_line.ends_with(u'\\') ? Sort::Directive : inside;
}
}
