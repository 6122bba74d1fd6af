// How the editor looks: styles, margins with line numbers and marks, the caret's line and braces.
#include "controls/editor/TextEditor.h"

#include <algorithm>

namespace editor {

using controls::Fill;
using rich::CharacterFormat;

// An empty result means never set, which is not the same as a setting of 0; Setting returns 0 for
// both.
std::optional<WPARAM> TextEditor::Found(UINT message, WPARAM of) const
{
    const auto value = m_settings.find({message, of});
    return value == m_settings.end() ? std::nullopt : std::optional(value->second);
}

// What the messages set for this very style.
void TextEditor::Apply(int style, Style& look) const
{
    // A style changes only what was set for it, so calling Apply for several styles in turn lays
    // one over the other. The masks keep the three colour bytes and drop the top one.
    const auto set = [&](UINT message, auto use) {
        if (const auto value = Found(message, style))
            use(static_cast<LPARAM>(*value));
    };
    set(EDITOR_STYLEFOREGROUND, [&](LPARAM colour) { look.font.colour = static_cast<COLORREF>(colour) & 0xFFFFFF; });
    set(EDITOR_STYLEBACKGROUND, [&](LPARAM colour) { look.back = static_cast<COLORREF>(colour) & 0xFFFFFF; });
    set(EDITOR_STYLEBOLD, [&](LPARAM on) { look.font.isBold = on != 0; });
    set(EDITOR_STYLEITALIC, [&](LPARAM on) { look.font.isItalic = on != 0; });
    set(EDITOR_STYLEUNDERLINE, [&](LPARAM on) { look.font.isUnderlined = on != 0; });
    set(EDITOR_STYLESIZE,
        [&](LPARAM points) { look.font.size = static_cast<int>(std::clamp<LPARAM>(points, 1, 400)) * 20; });
    if (const LRESULT face = Setting(EDITOR_STYLEFACE, style))
        look.font.SetFace(reinterpret_cast<const char*>(face));
}

// Later layers win: the built-in look, the default style, what this kind of style starts from, and
// last what was set for the style itself. The size is in twentieths of a point, so 180 is 9
// points.
TextEditor::Style TextEditor::Look(int style) const
{
    Style look {{}, GetSysColor(COLOR_WINDOW)};
    look.font.SetFace("宋体");
    look.font.size = 180;
    look.font.hasColour = true;
    Apply(EDITOR_DEFAULTSTYLE, look);
    if (style == EDITOR_NUMBERSTYLE) {
        look.back = GetSysColor(COLOR_BTNFACE);
        look.font.colour = RGB(110, 110, 110);
    }
    if (style > EDITOR_TEXTSTYLE && style < EDITOR_DEFAULTSTYLE) { // words are written as the text is
        // The text's style lies outside the range tested above, so this call does not recurse
        // again.
        const Style text = Look(EDITOR_TEXTSTYLE);
        look.font.face = text.font.face;
        look.font.size = text.font.size;
        const Language* const language = m_syntax.GetLanguage();
        // With a language, the colour may be borrowed from another style that LenderOf names. A
        // colour set for this very style still wins, as it is applied afterwards.
        if (const auto colour = Found(EDITOR_STYLEFOREGROUND, language ? language->LenderOf(style) : style))
            look.font.colour = static_cast<COLORREF>(*colour) & 0xFFFFFF;
    }
    Apply(style, look);
    return look;
}

// Adds up the advances of the single characters, in the pixels of the font's height.
static int widthIn(const CharacterFormat& format, std::u16string_view text)
{
    const LOGFONT font = format.Font();
    gdi::Typeface& typeface = gdi::Typeface::For(font, font.lfHeight, 0);
    int width = 0;
    for (const char16_t c : text)
        width += typeface.Of(c).advance;
    return width;
}

// Gathers what painting needs to know of every style below the default one. It has to run again
// whenever a colour, a font or the language changes, as LookOf hands out these formats without
// looking at the settings.
void TextEditor::PickFormats()
{
    const auto widthOf = [](const CharacterFormat& format) { return widthIn(format, u"abcdefghijklmnopqrstuvwxyz"); };
    m_hasBacks = false;
    m_breadth = 1;
    for (int style = 0; style < EDITOR_DEFAULTSTYLE; ++style) {
        m_formats[style] = rich::Shared(Look(style).font);
        // PaintBehind skips the backgrounds of words while this is false. The text's own style is
        // left out since its background goes into m_back.
        m_hasBacks |= style != EDITOR_TEXTSTYLE && Found(EDITOR_STYLEBACKGROUND, style);
        // The widest alphabet in proportion to that of style 0, which the first round has already
        // stored. If it measures 182 pixels and a bold one 196, the factor is about 1.077 and a
        // widest line of 1000 pixels counts as 1076. The lower limit of 1 keeps the division from
        // failing.
        m_breadth = std::max(m_breadth, double(widthOf(*m_formats[style])) / std::max(1, widthOf(*m_formats[0])));
    }
}

// The document's text is in the text's style, with tabs as wide as they should be and room for the words' letters.
void TextEditor::ShowStyles()
{
    // This comes first because the line height below is worked out from m_formats.
    PickFormats();
    const Style style = Look(EDITOR_TEXTSTYLE);
    const TextRange all {0, m_document.Length()};
    m_default = style.font;
    m_back = style.back;
    m_document.FormatRuns(all, [&](rich::Run& run) { run.format = rich::Shared(style.font); });
    const auto typefaceOf = [](const CharacterFormat& format) -> const gdi::Typeface& {
        const LOGFONT font = format.Font();
        return gdi::Typeface::For(font, font.lfHeight, 0);
    };
    const gdi::Typeface& text = typefaceOf(style.font);
    int higher = 2; // pixels, above and below
    for (const CharacterFormat* format : m_formats) {
        const auto& metrics = typefaceOf(*format).metrics;
        // The largest excess over the text's ascent or descent is added both above and below. If
        // the text rises 12 pixels and a bold word 15, the extra is 3 and the line grows by 6, so
        // words fit without the line height changing from line to line.
        higher =
            std::max({higher, int(metrics.ascent - text.metrics.ascent), int(metrics.descent - text.metrics.descent)});
    }
    // A tab is a number of spaces in the text's font: 4 of 6 pixels put the stops at 24, 48, 72
    // and so on. It is at least one pixel, so that the stops always advance.
    const int tab = std::max(1, m_tabWidth * widthIn(style.font, u" "));
    m_document.FormatParagraphs(all, [&](rich::ParagraphFormat& format) {
        format.lineHeight = rich::Twips(text.Height() + 2 * higher);
        format.tabs = MAX_TAB_STOPS;
        for (int i = 0; i < MAX_TAB_STOPS; ++i)
            format.tabStops[i] = rich::Twips(tab * (i + 1));
    });
    m_layout.Changed(0, all.end, all.end);
    m_caretHeight = 0;
    Arrange();
    Repaint();
}

// --- the words of a line ---

std::span<const rich::Run> TextEditor::LookOf(int line) const
{
    const Language* const language = m_syntax.GetLanguage();
    if (!language)
        return m_document.Runs();
    m_syntax.Read(line, m_words);
    m_runs.clear();
    for (const Word& word : m_words) {
        const CharacterFormat* const format = m_formats[language->StyleOf(word.sort)];
        const CharacterFormat* const before = m_runs.empty() ? nullptr : m_runs.back().format;
        // Text of sort Rest joins the run before it, which saves a run. After an underlined word
        // it gets its own, or the underline would go on beneath it.
        const bool isUnseen = word.sort == Sort::Rest && before && !before->isUnderlined;
        if (format != before && !isUnseen)
            m_runs.push_back({word.start, format, {}});
    }
    return m_runs;
}

int TextEditor::StyleAt(int character) const
{
    if (!m_syntax.GetLanguage())
        return EDITOR_TEXTSTYLE;
    m_syntax.Read(m_document.ParagraphAt(character), m_words);
    Sort sort = Sort::Rest;
    // The words are in order, so the last one that begins at or before the character is the one it
    // belongs to.
    for (const Word& word : m_words)
        sort = word.start <= character ? word.sort : sort;
    return m_syntax.GetLanguage()->StyleOf(sort);
}

// The base class's width is stretched by the factor from PickFormats, so that a line in a wider
// style still fits.
int TextEditor::WidestLine() const { return static_cast<int>(RichEdit::WidestLine() * m_breadth); }

// --- what was set, for who asks ---

static bool isOneOf(std::initializer_list<UINT> messages, UINT message)
{
    return std::find(messages.begin(), messages.end(), message) != messages.end();
}
// These messages name their target in wParam and carry the value in lParam, whereas those of
// setsOne carry the value in wParam. Keep relies on that, so a new message must go into the list
// that fits its arguments.
static bool setsOneOfMany(UINT message) // a style, a margin, a mark
{
    return isOneOf({EDITOR_STYLEFOREGROUND, EDITOR_STYLEBACKGROUND, EDITOR_STYLEBOLD, EDITOR_STYLEITALIC,
                    EDITOR_STYLESIZE, EDITOR_STYLEUNDERLINE, EDITOR_DEFINEMARK, EDITOR_MARKBACKGROUND,
                    EDITOR_MARGINTYPE, EDITOR_MARGINWIDTH, EDITOR_MARGINMASK, EDITOR_MARGINSENSITIVE},
                   message);
}
static bool setsOne(UINT message)
{
    return isOneOf({EDITOR_SETTABWIDTH, EDITOR_SETCARETPERIOD, EDITOR_SETSTYLEBITS, EDITOR_SETINDENT,
                    EDITOR_SETINDENTGUIDES, EDITOR_SHOWCARETLINE, EDITOR_CARETLINECOLOUR, EDITOR_SETFOLDFLAGS,
                    EDITOR_SETEVENTMASK, EDITOR_SETLEXER},
                   message);
}
static bool setsText(UINT message)
{
    return isOneOf({EDITOR_STYLEFACE, EDITOR_SETPROPERTY, EDITOR_SETKEYWORDS}, message);
}

// Properties are keyed by the characters of their name, since the same name may come at another
// address next time. Other text settings are keyed by their number.
static std::string nameOf(UINT message, WPARAM of)
{
    const auto name = reinterpret_cast<const char*>(of);
    return message != EDITOR_SETPROPERTY ? std::to_string(of) : name ? name : "";
}

// Settings that exist once are stored under 0. Texts are copied, so the sender's buffer may go
// away afterwards, and a null one leaves the earlier text in place.
void TextEditor::Keep(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (setsOneOfMany(message))
        m_settings[{message, wParam}] = static_cast<WPARAM>(lParam);
    else if (setsOne(message))
        m_settings[{message, 0}] = wParam;
    else if (setsText(message) && lParam)
        m_textSettings[{message, nameOf(message, wParam)}] = reinterpret_cast<const char*>(lParam);
}

LRESULT TextEditor::Setting(UINT message, WPARAM of) const
{
    if (setsText(message)) {
        const auto text = m_textSettings.find({message, nameOf(message, of)});
        // The pointer leads into the kept string and holds until that setting is replaced.
        return text == m_textSettings.end() ? 0 : reinterpret_cast<LRESULT>(text->second.c_str());
    }
    return static_cast<LRESULT>(Found(message, of).value_or(0));
}

// --- looks ---

TextEditor::Answer TextEditor::OnLook(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int number = static_cast<int>(wParam);
    switch (message) {
    case EDITOR_STYLEFOREGROUND:
    case EDITOR_STYLEBACKGROUND:
        // A colour of a single style changes no measurements, so new formats and a repaint are
        // enough. The text's and the default style reach further, and go through ShowStyles like
        // the fonts do.
        if (number != EDITOR_TEXTSTYLE && number != EDITOR_DEFAULTSTYLE) {
            PickFormats();
            Repaint();
            return 0;
        }
        [[fallthrough]];
    case EDITOR_STYLEBOLD:
    case EDITOR_STYLEITALIC:
    case EDITOR_STYLEUNDERLINE:
    case EDITOR_STYLESIZE:
    case EDITOR_STYLEFACE: // it has been kept
        // Styles above the default one are not among m_formats and are looked up when painted.
        if (number <= EDITOR_DEFAULTSTYLE)
            ShowStyles();
        else
            Repaint();
        return 0;
    case EDITOR_TEXTWIDTH:
        return lParam ? widthIn(Look(number).font, rich::Characters(reinterpret_cast<const char*>(lParam))) : 0;
    case EDITOR_SETTABWIDTH:
        m_tabWidth = std::clamp(number, 1, 100);
        ShowStyles();
        return 0;
    case EDITOR_SHOWCARETLINE:
        m_showsCaretLine = wParam != 0;
        Repaint();
        return 0;
    case EDITOR_CARETLINECOLOUR:
        m_caretLine = static_cast<COLORREF>(wParam) & 0xFFFFFF;
        Repaint();
        return 0;
    case EDITOR_CLEARSTYLES:
    case EDITOR_SETCODEPAGE:
    case EDITOR_SETCARETPERIOD:
    case EDITOR_SETSTYLEBITS:
    case EDITOR_SETINDENT:
    case EDITOR_SETINDENTGUIDES:
    case EDITOR_SETEVENTMASK: return 0;
    case EDITOR_GETSETTING: return Setting(static_cast<UINT>(wParam), static_cast<WPARAM>(lParam));
    default: return {};
    }
}

// --- margins ---

constexpr int kNumberGap = 4; // beside the numbers

// Line numbers that are shown are shown whole.
int TextEditor::MarginWidth(int margin) const
{
    const int width = m_margins[margin];
    if (margin || !width)
        return width;
    const std::string last = std::to_string(m_lines.Count());
    return std::max(width, widthIn(Look(EDITOR_NUMBERSTYLE).font, rich::Characters(last)) + 2 * kNumberGap);
}

RECT TextEditor::Margin(int margin) const
{
    int left = 0;
    for (int before = 0; before < margin; ++before)
        left += MarginWidth(before);
    return {left, 0, left + MarginWidth(margin), Client().bottom};
}

void TextEditor::ShowMargins()
{
    int left = 4;
    for (int margin = 0; margin < kMargins; ++margin)
        left += MarginWidth(margin);
    // The new edge is stored and compared with the old one in one step. Calls that change nothing
    // return here, while going from 999 to 1000 lines may move the text.
    if (left == std::exchange(m_edges.left, left))
        return;
    Arrange();
    Repaint();
}

TextEditor::Answer TextEditor::OnMargin(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int line = static_cast<int>(wParam);
    const bool hasLine = line >= 0 && line < m_lines.Count();
    // Adding and deleting name one mark by its number, which becomes a bit here. A number outside
    // 0 to 31 becomes 0 and changes no mark. The two searches take lParam as a ready mask of
    // several marks instead.
    const unsigned mark = lParam >= 0 && lParam < 32 ? 1u << lParam : 0;
    switch (message) {
    case EDITOR_MARGINWIDTH:
        // wParam is unsigned, so a negative number is huge and fails this test too.
        if (wParam < kMargins)
            m_margins[wParam] = static_cast<int>(std::clamp<LPARAM>(lParam, 0, 1000));
        return 0; // Handle lays it out
    case EDITOR_ADDMARK:
    case EDITOR_DELETEMARK:
        if (!hasLine)
            return -1;
        m_lines.SetMarks(line, message == EDITOR_ADDMARK ? m_lines.Marks(line) | mark : m_lines.Marks(line) & ~mark);
        if (message == EDITOR_ADDMARK)
            ShowLine(line);
        Repaint();
        return 0;
    case EDITOR_GETMARKS: return hasLine ? m_lines.Marks(line) : 0;
    case EDITOR_NEXTMARK:
        // The starting line itself counts. A negative one begins at the top, while the search
        // upwards begins at the last line if given one beyond it.
        for (int at = std::max(0, line); at < m_lines.Count(); ++at)
            if (m_lines.Marks(at) & static_cast<unsigned>(lParam))
                return at;
        return -1;
    case EDITOR_PREVIOUSMARK:
        for (int at = std::min(line, m_lines.Count() - 1); at >= 0; --at)
            if (m_lines.Marks(at) & static_cast<unsigned>(lParam))
                return at;
        return -1;
    case EDITOR_MARKBACKGROUND:
    case EDITOR_DEFINEMARK: Repaint(); return 0;
    case EDITOR_MARGINTYPE:
    case EDITOR_MARGINMASK:
    case EDITOR_MARGINSENSITIVE: return 0;
    default: return {};
    }
}

// --- painting ---

RECT TextEditor::RowOf(int line) const
{
    // The layout counts from the top of the text; the scroll position and the area's top turn that
    // into window coordinates.
    const RECT area = Area();
    const LONG top = area.top + m_layout[line].top - m_scrolled.y;
    return {area.left, top, area.right, top + m_layout[line].height};
}

std::vector<int> TextEditor::ShownLines() const
{
    std::vector<int> lines;
    const LONG bottom = Client().bottom;
    // NextShown passes over the lines in closed folds. A row that is only partly in the window is
    // included.
    for (int line = m_layout.LineAtY(m_scrolled.y); line < m_layout.Lines() && RowOf(line).top < bottom;
         line = m_layout.NextShown(line))
        lines.push_back(line);
    return lines;
}

// Later layers cover earlier ones: the words' backgrounds, the caret's line, the braces, then the
// lines at folds. The margins come last and paint over whatever reached into them.
void TextEditor::PaintBehind(HDC dc) const
{
    if (m_hasBacks && m_syntax.GetLanguage())
        PaintBacks(dc);
    if (m_showsCaretLine && m_caretLine)
        Fill(dc, RowOf(m_document.ParagraphAt(m_caret)), *m_caretLine);
    for (const int brace : m_braces) {
        const RECT client = Client();
        // A position outside the text, such as -1, gives an empty box at 0, which the next test
        // drops.
        RECT box = brace >= 0 && brace < m_document.Length() ? RowOf(m_document.ParagraphAt(brace)) : RECT {};
        if (box.bottom <= client.top || box.top >= client.bottom)
            continue;
        box.left = PointOf(brace).x;
        box.right = PointOf(brace + 1).x;
        Fill(dc, box, Look(EDITOR_BRACESTYLE).back);
    }
    PaintFoldLines(dc);
    for (int i = 0; i < kMargins; ++i) {
        const RECT margin = Margin(i);
        if (margin.left == margin.right)
            continue;
        Fill(dc, margin, Look(EDITOR_NUMBERSTYLE).back);
        if (i == 0)
            PaintNumbers(dc, margin);
        else if (i == 1)
            PaintMarks(dc, margin);
        else
            PaintFolds(dc, margin);
    }
}

void TextEditor::PaintBacks(HDC dc) const
{
    for (const int line : ShownLines()) {
        m_syntax.Read(line, m_words);
        const std::vector<Word> words = m_words; // asking for places reads the line again
        for (size_t i = 0; i < words.size(); ++i) {
            const auto back = Found(EDITOR_STYLEBACKGROUND, m_syntax.GetLanguage()->StyleOf(words[i].sort));
            RECT box = RowOf(line);
            box.left = PointOf(words[i].start).x;
            // The last word has no successor, so its background reaches to the end of the line's
            // text.
            box.right = PointOf(i + 1 < words.size() ? words[i + 1].start : m_document.TextOfParagraph(line).end).x;
            if (back)
                Fill(dc, box, static_cast<COLORREF>(*back) & 0xFFFFFF);
        }
    }
}

void TextEditor::PaintNumbers(HDC dc, const RECT& margin) const
{
    // Binding a reference to a member of the temporary style keeps the whole style alive until the
    // method ends.
    const CharacterFormat& format = Look(EDITOR_NUMBERSTYLE).font;
    const LOGFONT record = format.Font();
    const HFONT font = CreateFontIndirect(&record);
    const COLORREF colour = SetTextColor(dc, format.colour);
    const int mode = SetBkMode(dc, TRANSPARENT);
    {
        // The block deselects the font before it is deleted below.
        const controls::Selected selected(dc, font);
        for (const int line : ShownLines()) {
            RECT row = RowOf(line);
            row.left = margin.left;
            row.right = margin.right - kNumberGap;
            DrawText(dc, std::to_string(line + 1).c_str(), -1, &row, DT_RIGHT | DT_VCENTER | DT_SINGLELINE);
        }
    }
    SetBkMode(dc, mode);
    SetTextColor(dc, colour);
    DeleteObject(font);
}

void TextEditor::PaintMarks(HDC dc, const RECT& margin) const
{
    for (const int line : ShownLines())
        if (m_lines.Marks(line) & 1) {
            RECT cell = RowOf(line);
            cell.left = margin.left;
            cell.right = margin.right;
            PaintSymbol(dc, 0, cell);
        }
}
}
