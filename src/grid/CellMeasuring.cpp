// How much room a cell's text and image take.

#include "drawing/Selected.h"
#include "grid/GridCtrl.h"

namespace {

// A context with a cell's font in it. Without one given, texts are measured as the screen shows them.
class Ruler
{
public:
    Ruler(CDC* given, const CFont* font)
        : m_dc(given ? given->m_hDC : Screen()), m_font(m_dc, font ? font->m_hObject : nullptr)
    {
    }

    CSize Extent(LPCTSTR text, int bytes) const
    {
        CSize size;
        GetTextExtentPoint32(m_dc, text, bytes, &size);
        return size;
    }
    CSize Wrapped(LPCTSTR text, int width, DWORD format) const
    {
        CRect rect(0, 0, width, 0);
        ::DrawText(m_dc, text, -1, &rect, format | DT_CALCRECT | DT_NOPREFIX);
        return rect.Size();
    }

private:
    static HDC Screen()
    {
        // One memory context serves all measuring that is given none, and is kept until the
        // program ends.
        static const HDC dc = CreateCompatibleDC(nullptr);
        return dc;
    }
    HDC m_dc;
    Selected m_font;
};

// The last line is visited even when it is empty: "a\nbc\n" gives the lengths 1, 2 and 0.
template <class Visit> void ForEachLine(LPCTSTR text, Visit visit)
{
    for (;;) {
        const char* end = strchr(text, '\n');
        visit(text, static_cast<int>(end ? end - text : strlen(text)));
        if (!end)
            return;
        text = end + 1;
    }
}

CSize DefaultSize(const CGridCellBase& cell)
{
    const auto* standard = static_cast<const CGridDefaultCell*>(cell.GetDefaultCell());
    return standard ? CSize(standard->GetWidth(), standard->GetHeight()) : CSize();
}
}

CSize CGridCellBase::ImageSize() const
{
    CImageList* images = GetImage() >= 0 && GetGrid() ? GetGrid()->GetImageList() : nullptr;
    IMAGEINFO info;
    return images && images->GetImageInfo(GetImage(), &info) ? CRect(info.rcImage).Size() : CSize();
}

// lfEscapement counts tenths of a degree: 900 runs upwards, -900 downwards, and text at other
// angles is measured as if it were level.
bool CGridCellBase::IsVertical() const
{
    const LOGFONT* font = GetFont();
    return font && abs(font->lfEscapement) == 900;
}

// A given context must have the right font in it already, as CellPainter::UseFont leaves it;
// GetTextExtent selects the cell's font in either case.
CSize CGridCellBase::LineExtent(LPCTSTR text, CDC* dc) const
{
    return Ruler(dc, dc ? nullptr : GetFontObject()).Extent(text, static_cast<int>(strlen(text)));
}

BOOL CGridCellBase::GetTextRect(LPRECT rect)
{
    if (const CSize image = ImageSize(); image.cx > 0)
        rect->left += image.cx + 1 + static_cast<int>(GetMargin());
    return TRUE;
}

// With a margin of 3, a level text of 40 by 12 gives 56 by 18. An upright one swaps its sides
// after the margins are added and gets four more margins along its run: 28 by 58.
CSize CGridCellBase::GetTextExtent(LPCTSTR text, CDC* dc)
{
    if (!text)
        return DefaultSize(*this);
    const Ruler ruler(dc, GetFontObject());
    CSize size;
    if (Wraps()) {
        int width = 0;
        ForEachLine(text, [&](LPCTSTR line, int bytes) { width = std::max<int>(width, ruler.Extent(line, bytes).cx); });
        // The width is that of the widest line and a pixel more, so that lines break where the
        // text has its breaks; DrawText works out their height together.
        size = ruler.Wrapped(text, width + 1, GetFormat());
    } else {
        size = ruler.Extent(text, static_cast<int>(strlen(text)));
    }
    const int margin = GetMargin();
    size += CSize(2 * margin, 2 * margin);
    if (IsVertical())
        size = CSize(size.cy, size.cx + 4 * margin);
    return {size.cx + 10, size.cy};
}

// A cell that does not wrap gets an empty list, not a list of one line.
std::vector<CSize> CGridCellBase::GetTextSingleLineExtent(LPCTSTR text, CDC* dc)
{
    if (!text)
        return {DefaultSize(*this)};
    std::vector<CSize> lines;
    if (Wraps()) {
        const Ruler ruler(dc, GetFontObject());
        ForEachLine(text, [&](LPCTSTR line, int bytes) { lines.push_back(ruler.Extent(line, bytes)); });
    }
    return lines;
}

// The extents are those of the text at this moment, so a changed text needs another call.
void CGridCellBase::MeasureLines()
{
    OwnExtras().lineExtents = GetTextSingleLineExtent(GetText());
    if (CGridCtrl* grid = GetGrid())
        grid->m_wrapping = true;
}

CSize CGridCellBase::GetCellExtent(CDC* dc)
{
    CSize size = GetTextExtent(GetText(), dc);
    const int margin = GetMargin();
    const bool splits = IsFixed() && !(GetState() & GV_STATE_MASKED) && strchr(GetText(), '&');
    // The text's height without its margins is added once more: with a margin of 3 and a text 12
    // high, 18 grows to 30.
    if (splits && !Wraps() && !IsVertical()) // it stands on two lines
        size.cy += size.cy - 2 * margin;
    CSize image = ImageSize();
    if (image.cx > 0)
        image += CSize(size.cx > 2 * margin ? margin : 0, 2 * margin);
    size.cx += image.cx + 3;
    // Image and text stand side by side: their widths add up, and the higher one gives the height.
    size.cy = std::max(size.cy, image.cy) + 1;
    return IsFixed() ? size + CSize(1, 1) : size;
}
