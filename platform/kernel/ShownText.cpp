/*
 * Turns UTF-8 into GBK with lookalikes for signs that GBK lacks. Shown tries the whole text first
 * and, if a "?" turns up, goes sign by sign through ShownSign, which falls back on likeSign's
 * tables. A sign without a lookalike becomes □ in Shown, while ShownSign reports it as nothing.
 */
#include "kernel/ShownText.h"

#include "kernel/Text.h"

namespace kernel {
constexpr char kLost[] = "?"; // what no code page has

// Signs that the system's texts cannot hold. The figures beside them must stay what they are.
static std::optional<std::string> likeSign(char16_t sign)
{
    static const std::map<char16_t, const char*> kAlike = {
        {u'\u00A0', " "},   {u'\u00A2', "￠"},   {u'\u00A3', "￡"},   {u'\u00A5', "￥"},   {u'\u00A6', "|"},
        {u'\u00A9', "(C)"}, {u'\u00AB', "《"},   {u'\u00AD', ""},     {u'\u00AE', "(R)"},  {u'\u00AF', "￣"},
        {u'\u00B2', "^2"},  {u'\u00B3', "^3"},   {u'\u00B4', "'"},    {u'\u00B5', "μ"},    {u'\u00B8', ","},
        {u'\u00B9', "^1"},  {u'\u00BB', "》"},   {u'\u00BC', " 1/4"}, {u'\u00BD', " 1/2"}, {u'\u00BE', " 3/4"},
        {u'\u2011', "-"},   {u'\u2012', "-"},    {u'\u2022', "·"},    {u'\u2024', "."},    {u'\u2027', "·"},
        {u'\u202F', " "},   {u'\u2039', "<"},    {u'\u203A', ">"},    {u'\u2043', "-"},    {u'\u2044', "/"},
        {u'\u205F', " "},   {u'\u2060', ""},     {u'\u2070', "^0"},   {u'\u207A', "^+"},   {u'\u207B', "^-"},
        {u'\u20A9', "W"},   {u'\u2122', "(TM)"}, {u'\u2126', "Ω"},    {u'\u2212', "-"},    {u'\u2219', "·"},
        {u'\u22C5', "·"},   {u'\u25AA', "■"},    {u'\u25AB', "□"},    {u'\u25B2', "▲"},    {u'\u25B4', "▲"},
        {u'\u25B6', "→"},   {u'\u25B8', "→"},    {u'\u25BA', "→"},    {u'\u25BE', "▼"},    {u'\u25C0', "←"},
        {u'\u2713', "√"},   {u'\u2714', "√"},    {u'\u2715', "×"},    {u'\u2717', "×"},    {u'\u2718', "×"},
        {u'\uFE0E', ""},    {u'\uFE0F', ""},     {u'\uFEFF', ""}};
    // Two rows read in step: Ç, at 6 in the first, gives C, at 6 in the second. The assertion
    // compares lengths, not pairs, so a new letter must go in at the same place in both.
    static constexpr char16_t kMarked[] = u"ÀÁÂÃÄÅÇÈÉÊËÌÍÎÏÑÒÓÔÕÖØÙÚÛÜÝàáâãäåçèéêëìíîïñòóôõöøùúûüýÿ";
    static constexpr char kPlain[] = "AAAAAACEEEEIIIINOOOOOOUUUUYaaaaaaceeeeiiiinoooooouuuuyy";
    static_assert(std::size(kMarked) == std::size(kPlain));
    if (const auto alike = kAlike.find(sign); alike != kAlike.end())
        return alike->second;
    if (sign >= 0x2000 && sign <= 0x200A)
        return " ";
    if (sign >= 0x200B && sign <= 0x200F)
        return "";
    // U+2075 gives "^5".
    if (sign >= 0x2074 && sign <= 0x2079)
        return std::string {'^', char('0' + sign - 0x2070)};
    if (sign >= 0x2080 && sign <= 0x2089)
        return std::string(1, char('0' + sign - 0x2080));
    const std::u16string_view marked = kMarked;
    if (const size_t at = marked.find(sign); at != marked.npos)
        return std::string(1, kPlain[at]);
    // Not the same as the empty text above, which makes a sign vanish.
    return {};
}

std::optional<std::string> ShownSign(char16_t sign)
{
    // Settled first, so that a real "?" is not taken for a lost sign.
    if (sign < 0x80)
        return std::string(1, static_cast<char>(sign));
    const std::string own = Narrow({&sign, 1});
    return own.empty() || own == kLost ? likeSign(sign) : own;
}

std::string Shown(const std::string& utf8)
{
    const std::string whole = Convert(utf8, CP_UTF8, kGbk);
    // A "?" byte cannot be half of a GBK character, whose second byte starts at 0x40. A "?" of the
    // text's own merely takes the slower way.
    if (whole.find(kLost) == std::string::npos)
        return whole;
    std::string result;
    // Beyond U+FFFF a sign takes two units; the second is passed over so that one sign does not
    // leave two marks.
    for (const char16_t sign : Widen(utf8, CP_UTF8))
        if (const bool isSecondHalf = sign >= 0xDC00 && sign < 0xE000; !isSecondHalf)
            result += ShownSign(sign).value_or("□");
    return result;
}
}
