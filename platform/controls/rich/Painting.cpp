/*
 * Draws those lines of a laid-out document that reach into a given area. Paint makes a Painter for
 * a single call: the constructor sets up the device context, Run walks the shown lines twice, and
 * the destructor restores the context and frees the fonts. The first walk fills the selection's
 * background, the second puts bullets and letters on top. Positions from the layout count from the
 * text's own corner, so whatever draws adds m_corner to them.
 */
#include "controls/rich/Painting.h"

#include "controls/Control.h"

#include <algorithm>

namespace rich {
namespace {

class Painter
{
public:
    // SetTextAlign and SetBkMode return the setting they replace, so these initialisers change the
    // context and keep what the destructor puts back. With TA_BASELINE the y of TextOut is the
    // baseline, which lets letters of different sizes share a line.
    Painter(HDC dc, const Document& document, const Layout& layout, POINT corner, const RECT& area, const Look& look)
        : m_dc(dc), m_document(document), m_layout(layout), m_corner(corner), m_area(area), m_look(look),
          m_align(SetTextAlign(dc, TA_BASELINE)), m_mode(SetBkMode(dc, TRANSPARENT)), m_colour(GetTextColor(dc))
    {
    }
    ~Painter()
    {
        SetTextAlign(m_dc, m_align);
        SetBkMode(m_dc, m_mode);
        SetTextColor(m_dc, m_colour);
        for (const Font& font : m_fonts)
            DeleteObject(font.handle);
    }
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    void Run()
    {
        // Letters may be higher than their line.
        const int first = std::max(0, m_layout.PreviousShown(m_layout.LineAtY(m_area.top - m_corner.y))),
                  last = m_layout.NextShown(m_layout.LineAtY(m_area.bottom - 1 - m_corner.y)),
                  end = std::min(m_layout.Lines(), last + 1);
        // A walk of its own: filled together with the text, a line's box would cover letters that
        // reach down from the line above.
        for (int line = first; line < end; line = m_layout.NextShown(line))
            DrawSelection(line);
        for (int line = first; line < end; line = m_layout.NextShown(line)) {
            DrawBullet(line);
            DrawText(line);
        }
    }

private:
    bool IsSelected(int position) const
    {
        return position >= m_look.selection.start && position < m_look.selection.end;
    }

    void DrawSelection(int number)
    {
        const TextRange text = m_layout.TextOf(number);
        const int start = std::max(text.start, m_look.selection.start), end = std::min(text.end, m_look.selection.end);
        // The paragraph's end lies behind the line's text, so it is tested apart. An empty line
        // has start == end and still shows as selected through this.
        const bool withEnd =
            IsSelected(text.end) && text.end < m_document.Length() && m_document.Text()[text.end] == kParagraphEnd;
        if (start >= end && !withEnd)
            return;
        int left = INT_MAX, right = m_layout.Left(number);
        m_layout.EachCharacter(number, [&](int at, const rich::Run&, int from, int to) {
            if (at >= start && at < end)
                left = std::min(left, from);
            if (at < end || withEnd)
                right = to;
            return at < end || withEnd;
        });
        const Line& line = m_layout[number];
        if (withEnd) { // shows as a narrow blank
            left = std::min(left, right);
            right += std::max(2, line.height / 4);
        }
        const int top = m_corner.y + line.top;
        const RECT box {m_corner.x + left - 1, top, m_corner.x + right, top + line.height}; // see Edit::PaintLine
        controls::Fill(m_dc, box, GetSysColor(COLOR_HIGHLIGHT));
    }

    void DrawBullet(int number)
    {
        const Line& line = m_layout[number];
        const rich::Paragraph paragraph = m_document.Paragraphs()[m_document.ParagraphAt(line.start)];
        if (!paragraph.format->hasBullet || line.start != paragraph.start)
            return;
        // With a base of 15 the dot is 5 wide and starts 15 - 5 - 2 = 8 below the line's top, so
        // it ends 2 above the baseline.
        const int size = std::max(4, line.base / 3), gap = line.indent - Pixels(paragraph.format->startIndent),
                  left = m_corner.x + m_layout.Left(number) - gap + 1,
                  top = m_corner.y + line.top + line.base - size - std::max(1, size / 2);
        const HBRUSH brush = CreateSolidBrush(ColourOf(m_document.Runs()[m_document.RunAt(line.start)]));
        {
            // The inner block takes the brush out of the context before DeleteObject. Without a
            // pen the ellipse comes out a pixel smaller, hence the + 1 on its far edges.
            const controls::Selected pen(m_dc, GetStockObject(NULL_PEN)), fill(m_dc, brush);
            Ellipse(m_dc, left, top, left + size + 1, top + size + 1);
        }
        DeleteObject(brush);
    }

    void DrawText(int number)
    {
        const int y = m_corner.y + m_layout[number].top + m_layout[number].base;
        const rich::Run* run = nullptr; // of what is drawn next
        int x = 0;
        bool isSelected = false;
        // Draws what m_text has gathered, with the run, x and isSelected of its first character.
        // These must not change before it has run.
        const auto draw = [&] {
            if (m_text.empty())
                return;
            const controls::Selected font(m_dc, FontOf(*run));
            SetTextColor(m_dc, ColourOf(*run, isSelected));
            const std::string bytes = Bytes(m_text);
            TextOut(m_dc, m_corner.x + x, y, bytes.data(), static_cast<int>(bytes.size()));
            m_text.clear();
        };
        m_layout.EachCharacter(number, [&](int at, const rich::Run& its, int left, int right) {
            const char16_t c = m_document.Text()[at];
            // With area.left at 100, a character that ends at 59 is skipped and one that ends at
            // 60 is drawn.
            if (m_corner.x + right < m_area.left - kOverhang)
                return true;
            // Runs are compared by address. A tab also ends the piece; it adds nothing to m_text,
            // so the character after it starts a new piece at its own left edge.
            if (m_text.empty() || &its != run || IsSelected(at) != isSelected || c == u'\t') {
                draw();
                run = &its;
                isSelected = IsSelected(at);
                x = left;
            }
            if (c != u'\t')
                m_text += c;
            else if (its.format->isUnderlined)
                DrawUnderline(its, isSelected, left, right, y);
            return m_corner.x + right < m_area.right + kOverhang;
        });
        draw();
    }

    void DrawUnderline(const rich::Run& run, bool isSelected, int left, int right, int y) // below a tab
    {
        const controls::Selected font(m_dc, FontOf(run));
        const int width = right - left;
        SetTextColor(m_dc, ColourOf(run, isSelected));
        // One blank, given the tab's whole width as its advance, makes the font draw its underline
        // across the gap.
        ExtTextOut(m_dc, m_corner.x + left, y, 0, nullptr, " ", 1, &width);
    }

    COLORREF ColourOf(const rich::Run& run, bool isSelected) const
    {
        return isSelected ? GetSysColor(COLOR_HIGHLIGHTTEXT) : ColourOf(run);
    }

    COLORREF ColourOf(const rich::Run& run) const
    {
        // Grey overrides a run's own colour and the link colour; otherwise the run's own colour
        // wins over that of links. The selection's colour goes before all of these.
        if (m_look.isGrey)
            return m_look.text;
        return run.format->hasColour ? run.format->colour : run.link ? m_look.link : m_look.text;
    }

    HFONT FontOf(const rich::Run& run)
    {
        const bool isLink = run.link != nullptr;
        // Formats are compared by address, so equal ones at two addresses would merely get a font
        // each. isLink belongs to the key because links are underlined whatever their format says.
        for (const Font& known : m_fonts)
            if (known.look == run.format && known.isLink == isLink)
                return known.handle;
        LOGFONT record = run.format->Font();
        record.lfUnderline |= isLink;
        return m_fonts.emplace_back(run.format, isLink, CreateFontIndirect(&record)).handle;
    }

    static constexpr int kOverhang = 40; // slanted letters leave their cells

    const HDC m_dc;
    const Document& m_document;
    const Layout& m_layout;
    const POINT m_corner;
    const RECT m_area;
    const Look m_look;
    const UINT m_align;
    const int m_mode;
    const COLORREF m_colour;
    struct Font
    {
        const CharacterFormat* look;
        bool isLink;
        HFONT handle;
    };
    std::vector<Font> m_fonts;
    std::u16string m_text; // what is drawn next, in one go
};

}

void Paint(HDC dc, const Document& document, const Layout& layout, POINT corner, const RECT& area, const Look& look)
{
    Painter(dc, document, layout, corner, area, look).Run();
}
}
