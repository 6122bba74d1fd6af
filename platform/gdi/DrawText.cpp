// Texts laid out in a rectangle: lines, alignment, ellipses, and the underlined character of a label.
#include "gdi/TabbedText.h"

#include "win/user.h"

#include <string>

using namespace gdi;

namespace {

constexpr char kDots[] = "...";
constexpr int kDotsLength = 3;

// One line as it is shown: without the marks of underlined characters.
struct ShownLine
{
    std::string text;    // keeps its memory from line to line
    int underlined = -1; // the byte at which that character begins
    bool isShortened = false;
};

// Cuts a text into lines, and measures and draws each. DrawTextEx asks TakeLine for the bytes of a
// line, Show for what is seen of them, then Width or Draw for the result. Sizes are in logical
// units, so widths from the typeface, which are device units, pass through the mapping first.
class TextBlock
{
public:
    TextBlock(HDC handle, Context& dc, const RECT& rect, UINT format, const DRAWTEXTPARAMS* parameters)
        : m_handle(handle), m_dc(dc), m_face(TypefaceOf(dc)), m_rect(rect), m_format(format)
    {
        const Mapping& mapping = dc.now.mapping;
        m_height = mapping.LogicalHeight(m_face.Height());
        // LogicalHeight has no sign, so it is put back here: if just one extent is negative, a
        // line of 16 counts as -16, and adding it to y still leads down the page.
        if ((mapping.viewportExtent.cy < 0) != (mapping.windowExtent.cy < 0))
            m_height = -m_height; // y grows upwards
        if (format & DT_EXPANDTABS)
            m_tabs = TabStops::Every(dc, parameters && format & DT_TABSTOP ? parameters->iTabLength : 8);
        if (parameters) {
            // Margins count in average characters: a stop after every single character is that
            // wide, so a margin of 2 with an average of 7 moves the edge by 14.
            const int average = TabStops::Every(dc, 1).width;
            m_rect.left += parameters->iLeftMargin * average;
            m_rect.right -= parameters->iRightMargin * average;
        }
    }

    int Room() const { return m_rect.right - m_rect.left; }
    int LineHeight() const { return m_height; }
    bool IsSingle() const { return m_format & DT_SINGLELINE; }

    // Bytes of the next line, and how many more lead to the one after it.
    int TakeLine(const char* text, int bytes, int& skipped) const;
    void Show(const char* text, int bytes, bool isLast, ShownLine&) const;
    int Width(const ShownLine& line) const { return Width(line.text.data(), int(line.text.size())); }
    void Draw(const ShownLine&, int y) const;

private:
    bool HasMarks() const { return !(m_format & DT_NOPREFIX); }
    int Width(const char* text, int bytes) const
    {
        return m_tabs.width ? RunTabbed(m_handle, m_dc, 0, 0, text, bytes, m_tabs, false)
                            : m_dc.now.mapping.LogicalWidth(TextWidth(m_dc, m_face, text, bytes));
    }
    int WrappedLength(const char* text, int bytes, int& skipped) const;
    static void TakeMarks(const char* text, int bytes, ShownLine&);
    void Shorten(ShownLine&) const;
    void ShortenPath(ShownLine&) const;
    void Underline(const ShownLine&, int x, int y) const;

    const HDC m_handle;
    Context& m_dc;
    Typeface& m_face;
    RECT m_rect;
    const UINT m_format;
    int m_height;
    TabStops m_tabs;
};

int TextBlock::TakeLine(const char* text, int bytes, int& skipped) const
{
    skipped = 0;
    if (IsSingle())
        return bytes;
    int length = 0;
    while (length < bytes && text[length] != '\n' && text[length] != '\r')
        ++length; // neither is ever the second half of a character
    // A carriage return with a line feed is skipped as one end of line; at the end of the text
    // nothing is skipped.
    if (length < bytes)
        skipped = text[length] == '\r' && length + 1 < bytes && text[length + 1] == '\n' ? 2 : 1;
    // WrappedLength replaces `skipped` only if it cuts; otherwise the line end found here stays
    // skipped.
    return m_format & DT_WORDBREAK ? WrappedLength(text, length, skipped) : length;
}

// A line breaks after a blank, and beside any double-byte character. A word too long for a line stays whole
// unless the layout is an edit control's.
int TextBlock::WrappedLength(const char* text, int bytes, int& skipped) const
{
    // Summed in device units and mapped as a whole, so that rounding does not pile up from
    // character to character.
    int64_t width = 0;
    int lastBreak = 0;
    unsigned previous = 0;
    int cut = -1;
    EachCharacter(text, bytes, [&](unsigned character, int index, int) {
        // A run of blanks stays with the word before it: in "one  two", with two blanks, the break
        // is at index 5.
        if (index && (previous == ' ' || previous == '\t' || character >= 0x100 || previous >= 0x100)
            && character != ' ')
            lastBreak = index;
        // A mark has no width. In "&&" the first is the mark and the second counts; `previous` is
        // then 0, so that a third one is a mark again.
        const bool isMark = HasMarks() && character == '&' && previous != '&';
        previous = isMark || character != '&' ? character : 0;
        if (isMark)
            return true;
        width += m_face.Of(character).advance + m_dc.now.characterExtra;
        // Blanks may hang over the edge, as they are trimmed below.
        if (character == ' ' || m_dc.now.mapping.LogicalWidth(Near(width)) <= Room())
            return true;
        // With no break so far the walk goes on past the edge, and the first break after the long
        // word becomes the cut.
        if (lastBreak)
            cut = lastBreak;
        else if (m_format & DT_EDITCONTROL && index)
            cut = index;
        return cut < 0;
    });
    if (cut < 0)
        return bytes;
    int length = cut;
    // The blanks before the cut are skipped, not shown: "one  two" cut at 5 gives length 3 and
    // skipped 2. Both add up to `cut`, which is above 0, so DrawTextEx moves on.
    while (length > 0 && text[length - 1] == ' ')
        --length;
    skipped = cut - length;
    return length;
}

void TextBlock::Show(const char* text, int bytes, bool isLast, ShownLine& line) const
{
    line.underlined = -1;
    line.isShortened = false;
    if (HasMarks() && memchr(text, '&', bytes))
        TakeMarks(text, bytes, line);
    else
        line.text.assign(text, bytes);

    // DT_WORD_ELLIPSIS shortens any line, the others only the last. Under DT_CALCRECT a line keeps
    // its full width.
    const bool isCut = m_format & DT_WORD_ELLIPSIS || (m_format & (DT_END_ELLIPSIS | DT_PATH_ELLIPSIS) && isLast);
    if (!isCut || m_format & DT_CALCRECT || Width(line) <= Room())
        return;
    line.isShortened = true;
    if (m_format & DT_PATH_ELLIPSIS && line.text.find('\\') != std::string::npos)
        ShortenPath(line);
    else
        Shorten(line);
}

// "&F" is an underlined F, "&&" an ampersand.
void TextBlock::TakeMarks(const char* text, int bytes, ShownLine& line)
{
    line.text.clear();
    for (int i = 0; i < bytes;) {
        // Steps over the mark; a second ampersand falls through and is copied as text. Of several
        // marks the last wins, and one at the very end points past the text, which Draw checks
        // for.
        if (text[i] == '&' && (++i == bytes || text[i] != '&')) {
            line.underlined = int(line.text.size());
            continue;
        }
        EachCharacter(text + i, bytes - i, [&](unsigned, int, int length) {
            line.text.append(text + i, length);
            i += length;
            return false;
        });
    }
}

// The longest beginning that leaves room for the dots; its first character always stays.
void TextBlock::Shorten(ShownLine& line) const
{
    // With room for 100 and dots of 12, characters of 10 fit eight times into the remaining 88.
    const int room = Room() - Width(kDots, kDotsLength);
    int width = 0, fitting = 0;
    EachCharacter(line.text.data(), int(line.text.size()), [&](unsigned character, int index, int length) {
        width += m_dc.now.mapping.LogicalWidth(m_face.Of(character).advance + m_dc.now.characterExtra);
        if (index && width > room)
            return false;
        fitting = index + length;
        return true;
    });
    line.text.replace(fitting, std::string::npos, kDots);
}

// The end of a path tells most: what stands before its last part gives way.
void TextBlock::ShortenPath(ShownLine& line) const
{
    // Show has made sure of a backslash. C:\docs\a.txt gives ...\a.txt, which stays even if
    // nothing before it fits.
    const std::string last = kDots + line.text.substr(line.text.rfind('\\'));
    const int room = Room() - Width(last.data(), int(last.size()));
    int width = 0, fitting = 0;
    EachCharacter(line.text.data(), int(line.text.size()), [&](unsigned character, int index, int length) {
        width += m_dc.now.mapping.LogicalWidth(m_face.Of(character).advance);
        if (width > room)
            return false;
        fitting = index + length;
        return true;
    });
    line.text.replace(fitting, std::string::npos, last);
}

void TextBlock::Draw(const ShownLine& line, int y) const
{
    const int width = m_format & (DT_CENTER | DT_RIGHT) ? Width(line) : 0;
    const int x = m_format & DT_CENTER  ? m_rect.left + (Room() - width) / 2
                  : m_format & DT_RIGHT ? m_rect.right - width
                                        : m_rect.left;
    const RECT* clip = m_format & DT_NOCLIP ? nullptr : &m_rect;
    const UINT options = clip ? ETO_CLIPPED : 0;
    if (m_tabs.width) {
        // Stops count from where the line begins, which alignment may have moved, so a copy gets
        // its own origin.
        TabStops tabs = m_tabs;
        tabs.origin = x;
        RunTabbed(m_handle, m_dc, x, y, line.text.data(), int(line.text.size()), tabs, true, options, clip);
    } else {
        ExtTextOut(m_handle, x, y, options, clip, line.text.data(), UINT(line.text.size()), nullptr);
    }
    if (line.underlined >= 0 && !(m_format & DT_HIDEPREFIX) && size_t(line.underlined) < line.text.size())
        Underline(line, x, y);
}

void TextBlock::Underline(const ShownLine& line, int x, int y) const
{
    const Mapping& mapping = m_dc.now.mapping;
    const char* const text = line.text.data();
    // A byte from 0x81 on begins a double-byte character if another follows, and the rule spans
    // both.
    const int length = line.underlined + 1 < int(line.text.size()) && BYTE(text[line.underlined]) >= 0x81 ? 2 : 1;
    const FontMetrics& metrics = m_face.metrics;
    const int across = mapping.LogicalHeight(metrics.ascent + metrics.underline);
    RECT rule {x + Width(text, line.underlined), y + (m_height < 0 ? -across : across)};
    rule.right = rule.left + Width(text + line.underlined, length);
    rule.bottom = rule.top + (m_height < 0 ? -1 : 1) * std::max(1, mapping.LogicalHeight(metrics.thickness));
    if (!(m_format & DT_NOCLIP) && !IntersectRect(&rule, &rule, &m_rect))
        return;
    // An opaque rectangle without text is filled with the background colour, so that becomes the
    // text colour for one call.
    const COLORREF back = SetBkColor(m_handle, GetTextColor(m_handle));
    ExtTextOut(m_handle, 0, 0, ETO_OPAQUE, &rule, nullptr, 0, nullptr);
    SetBkColor(m_handle, back);
}

// Only a single line can be centred or set at the bottom: 16 high between 0 and 100, it starts at
// 42 when centred.
int startOf(const TextBlock& block, const RECT& rect, UINT format)
{
    if (!block.IsSingle())
        return rect.top;
    if (format & DT_VCENTER)
        return rect.top + (rect.bottom - rect.top - block.LineHeight()) / 2;
    return format & DT_BOTTOM ? rect.bottom - block.LineHeight() : rect.top;
}

}

int DrawTextEx(HDC handle, LPSTR text, int bytes, RECT* rect, UINT format, DRAWTEXTPARAMS* parameters)
{
    Context* dc = Context::Find(handle);
    if (!dc || !text || !rect)
        return 0;
    if (bytes < 0)
        bytes = int(strlen(text));
    static thread_local ShownLine line;
    const TextBlock block(handle, *dc, *rect, format, parameters);
    // Draw works out upper left corners, so the context's own alignment has to wait until the loop
    // is done; nothing before that may return.
    const UINT align = std::exchange(dc->now.textAlign, TA_LEFT | TA_TOP);
    const bool calculates = format & DT_CALCRECT;
    const int top = startOf(block, *rect, format);
    int y = top, widest = 0, at = 0;
    // Runs at least once, so an empty text still has the height of a line.
    do {
        int skipped;
        const int length = block.TakeLine(text + at, bytes - at, skipped);
        const bool isLast = at + length + skipped >= bytes;
        if (!calculates && format & DT_EDITCONTROL && !block.IsSingle() && y + block.LineHeight() > rect->bottom
            && y > top)
            break; // such a control shows no half lines
        block.Show(text + at, length, isLast, line);
        if (calculates)
            widest = std::max(widest, block.Width(line));
        else
            block.Draw(line, y);
        // The caller's buffer needs room for the shortened text and its closing zero.
        if (line.isShortened && format & DT_MODIFYSTRING && block.IsSingle())
            memcpy(text, line.text.c_str(), line.text.size() + 1);
        y += block.LineHeight();
        at += length + skipped;
    } while (at < bytes);
    dc->now.textAlign = align;

    if (parameters)
        parameters->uiLengthDrawn = UINT(at);
    if (calculates) {
        rect->right = rect->left + widest;
        rect->bottom = rect->top + (y - top);
        return y - top;
    }
    // A centred or bottom line counts from the rectangle's top: with that at 0, a line starting at
    // 42 and 16 high returns 58.
    return y - (block.IsSingle() && format & (DT_VCENTER | DT_BOTTOM) ? rect->top : top);
}

int DrawText(HDC dc, LPCSTR text, int bytes, RECT* rect, UINT format)
{
    // Without a record, the tab length is the format's second byte, in place of the flags there.
    DRAWTEXTPARAMS parameters {sizeof parameters, int(format >> 8 & 0xFF)};
    const bool hasTabLength = format & DT_TABSTOP;
    // Left in place, these bits would be read as flags: 0x480 asks for tabs of 4, and 0x400 is
    // DT_CALCRECT.
    if (hasTabLength)
        format &= ~0xFF00u;
    return DrawTextEx(dc, const_cast<LPSTR>(text), bytes, rect, hasTabLength ? format | DT_TABSTOP : format,
                      hasTabLength ? &parameters : nullptr);
}
