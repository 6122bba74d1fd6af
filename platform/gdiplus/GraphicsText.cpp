// Texts on smooth surfaces. The letters are those that all windows show.
#include "gdi/Context.h"
#include "gdiplus/Ink.h"
#include "gdiplus/Placing.h"
#include "gdiplus/Startup.h"
#include "kernel/SystemFacts.h"
#include "kernel/Text.h"

#include <cmath>

namespace Gdiplus {
namespace {

std::string narrow(const WCHAR* text, INT length)
{
    // A negative length means that the text runs up to its terminating zero; otherwise exactly
    // that many characters are taken.
    return kernel::Narrow(length < 0 ? std::u16string_view(text) : std::u16string_view(text, length));
}

// A context of its own in which a text is laid out.
class Writer
{
public:
    // Measures the text at once, so Size() and Overhang() are ready for placing it before Draw is
    // called. The room is in pixels; without any, lines break only where the text itself has
    // breaks.
    Writer(const Font& font, int dotsPerInch, std::string text, bool wraps, double room)
        : m_text(std::move(text)), m_dc(CreateCompatibleDC(nullptr)),
          m_format(DT_NOPREFIX | (wraps && room > 0 ? DT_WORDBREAK : 0))
    {
        const LOGFONT record = font.GetLogFont(dotsPerInch);
        m_font = CreateFontIndirect(&record);
        SelectObject(m_dc, m_font);
        // lfHeight is negative here, so the result is positive: a height of -40 gives an overhang
        // of 10.
        m_overhang = record.lfItalic ? -record.lfHeight / 4 : 0;
        // The room is limited while it is still a double, since a value too large for int must not
        // be converted.
        RECT box {0, 0, int(std::min(room, double(gdi::kFar))), 0};
        // DT_CALCRECT draws nothing but sets the box to the size that the text needs.
        DrawText(m_dc, m_text.data(), int(m_text.size()), &box, m_format | DT_CALCRECT);
        m_size = {box.right, box.bottom};
    }
    ~Writer()
    {
        // The context goes first, because the font is still selected into it.
        DeleteDC(m_dc);
        DeleteObject(m_font);
    }
    // A copy would delete the same context and font a second time.
    Writer(const Writer&) = delete;
    Writer& operator=(const Writer&) = delete;

    SIZE Size() const { return m_size; }
    int Overhang() const { return m_overhang; } // slanted letters lean out of their line at both ends

    // White letters on black: how much of each pixel they cover. The overhang lies at both sides.
    template <class Visit> bool Draw(UINT alignment, Visit visit) const
    {
        const SIZE size {m_size.cx + 2 * m_overhang, m_size.cy};
        const gdi::Context* dc = gdi::Context::Find(m_dc);
        const HBITMAP bitmap = dc ? CreateBitmap(size.cx, size.cy, 1, 32, nullptr) : nullptr;
        // Without a context or a bitmap, visit is not called, and DrawString reports OutOfMemory.
        if (!bitmap)
            return false;
        const HGDIOBJ old = SelectObject(m_dc, bitmap);
        SetTextColor(m_dc, RGB(255, 255, 255));
        SetBkMode(m_dc, TRANSPARENT);
        // The text box lies one overhang inside the bitmap, and DT_NOCLIP lets slanted letters
        // lean into that margin.
        RECT box {m_overhang, 0, m_overhang + m_size.cx, size.cy};
        DrawText(m_dc, m_text.data(), int(m_text.size()), &box, m_format | alignment | DT_NOCLIP);
        // The visitor must be done with the pixels when it returns, as the bitmap is deleted right
        // after.
        visit(dc->Readable({0, 0, size.cx, size.cy}));
        SelectObject(m_dc, old);
        DeleteObject(bitmap);
        return true;
    }

private:
    const std::string m_text;
    const HDC m_dc;
    // Measuring and drawing share these flags; if they differed, lines could break in other places
    // than those measured.
    const UINT m_format;
    HFONT m_font;
    int m_overhang;
    SIZE m_size;
};

// What lies before a text when there is more room than it needs.
int before(StringAlignment alignment, int room)
{
    // With 30 pixels to spare, the text starts after 0, 15 or 30. The room may be negative: at -10
    // a centred text begins 5 pixels before its area, and one at the far end 10.
    return alignment == StringAlignmentFar ? room : alignment == StringAlignmentCenter ? room / 2 : 0;
}

StringAlignment acrossOf(const StringFormat& format)
{
    // Right-to-left text swaps near (0) and far (2) by subtraction, and the centre (1) stays
    // itself.
    return format.GetFormatFlags() & StringFormatFlagsDirectionRightToLeft
               ? StringAlignment(StringAlignmentFar - format.GetAlignment())
               : format.GetAlignment();
}

}

Font::Font(const WCHAR* face, REAL points, INT style) : m_points(points)
{
    // A name that is too long is cut to fit the field, terminating zero included.
    if (face)
        lstrcpyn(m_record.lfFaceName, narrow(face, -1).c_str(), sizeof m_record.lfFaceName);
    m_record.lfWeight = style & FontStyleBold ? FW_BOLD : FW_NORMAL;
    m_record.lfItalic = (style & FontStyleItalic) != 0;
    m_record.lfUnderline = (style & FontStyleUnderline) != 0;
    m_record.lfStrikeOut = (style & FontStyleStrikeout) != 0;
    m_record.lfCharSet = DEFAULT_CHARSET;
}

LOGFONT Font::GetLogFont(int dotsPerInch) const
{
    constexpr REAL kPointsPerInch = 72, kLargest = 2000;
    LOGFONT record = m_record;
    // A negative height asks for the size of the letters without the extra space of the line. 12
    // points at 96 dots an inch give 12 * 96 / 72 = 16, stored as -16. The points are kept apart
    // from the record, so one font serves several resolutions.
    record.lfHeight = -int(std::lround(std::clamp(m_points, 1.0f, kLargest) * dotsPerInch / kPointsPerInch));
    return record;
}

Status StringFormat::SetAlignment(StringAlignment alignment)
{
    m_alignment = alignment;
    return Ok;
}

Status StringFormat::SetLineAlignment(StringAlignment alignment)
{
    m_lineAlignment = alignment;
    return Ok;
}

// A bitmap has no device to ask, so it takes the resolution of the system.
int Graphics::DotsPerInch() const { return m_surface ? kernel::Facts().dotsPerInch : GetDeviceCaps(m_dc, LOGPIXELSY); }

Status Graphics::MeasureString(const WCHAR* text, INT length, const Font* font, const RectF& layout, RectF* box) const
{
    if (const Status status = text && font && box ? Ready() : InvalidParameter)
        return status;
    const Placing place = Place();
    // A mapping may turn an axis round, which makes its scale negative; a measured size has to
    // stay positive.
    const double scaleX = std::abs(place.scaleX), scaleY = std::abs(place.scaleY);
    // The text is laid out in pixels and divided back into units: 40 pixels at a scale of 2 are
    // reported as 20. The height of the layout does not limit the result.
    const Writer writer(*font, DotsPerInch(), narrow(text, length), true, layout.Width * scaleX);
    *box = RectF(layout.X, layout.Y, REAL(writer.Size().cx / scaleX), REAL(writer.Size().cy / scaleY));
    return Ok;
}

Status Graphics::DrawString(const WCHAR* text, INT length, const Font* font, const RectF& layout,
                            const StringFormat* given, const Brush* brush)
{
    if (const Status status = text && font && brush ? Ready() : InvalidParameter)
        return status;
    const StringFormat format = given ? *given : StringFormat();
    const Placing place = Place();
    const Brush::Colours& colours = brush->GetColours();
    Ink ink(colours, place(colours.from), place(colours.to));
    if (!ink)
        return InvalidParameter;

    RECT area = place.Rect(layout);
    // Wrapping uses the width in whole pixels of the placed area, so it follows the scale.
    const Writer writer(*font, DotsPerInch(), narrow(text, length),
                        !(format.GetFormatFlags() & StringFormatFlagsNoWrap), gdi::Width(area));
    const SIZE size = writer.Size();
    // The area then fits the text exactly, so the alignments have nothing to share out and the
    // text starts at the corner of the layout.
    if (gdi::IsEmpty(area)) // room for any text
        area = {area.left, area.top, area.left + size.cx, area.top + size.cy};
    const StringAlignment across = acrossOf(format);
    // The bitmap of the letters begins one overhang before the text, which is taken off here so
    // that the text itself is aligned.
    const int left = area.left + before(across, gdi::Width(area) - size.cx) - writer.Overhang(),
              top = area.top + before(format.GetLineAlignment(), gdi::Height(area) - size.cy);
    // Only after placing is the area widened, so that leaning letters are not cut off at its
    // sides. Earlier, it would shift aligned text.
    InflateRect(&area, writer.Overhang(), 0);

    // Indexed by the alignment, 0 to 2. This aligns the lines with each other inside the text's
    // box, while `left` places the box as a whole.
    constexpr UINT kAlignments[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
    const bool isDrawn = writer.Draw(kAlignments[across], [&](const gdi::Pixels& letters) {
        const RECT box {left, top, left + letters.size.cx, top + letters.size.cy};
        // Drawing is cut to the area and to the bitmap of letters, so x - left and y - top stay
        // within that bitmap.
        EachPart(gdi::Common(box, area), [&](const gdi::Pixels& to, const RECT& part) {
            for (int y = part.top; y < part.bottom; ++y)
                for (int x = part.left; x < part.right; ++x)
                    if (const int coverage = letters.At(x - left, y - top) & 0xFF)
                        ink.Lay(to.Row(y), y, x, 1, coverage);
        });
    });
    return isDrawn ? Ok : OutOfMemory;
}
}
