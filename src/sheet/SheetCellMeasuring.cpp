// How much room a cell's content takes, and which text runs on over an empty cell.
#include "drawing/Selected.h"
#include "drawing/ShortText.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetThere.h"
#include "text/Figures.h"

#include "sheet/SheetState.h"

void CUGCellType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    CFont* const own = cell->GetFont();
    const Selected font(dc, own ? own : m_ctrl->Sheet().m_defFont);
    int pictureWidth = 0;
    BITMAP picture {};
    if (CBitmap* bitmap = cell->GetBitmap(); bitmap && bitmap->GetBitmap(&picture) && picture.bmHeight > 0)
        pictureWidth = MulDiv(picture.bmWidth, size->cy, picture.bmHeight);

    CSize text(0, 0);
    if (const LPCSTR shown = cell->GetText()) {
        const long ex = cell->GetCellTypeEx();
        UINT format = DT_CALCRECT | DT_NOPREFIX;
        if (ex == 0 || ex & kCellSingleLine)
            format |= DT_SINGLELINE;
        if (ex & kCellEllipsis)
            format |= DT_END_ELLIPSIS;
        text = TextSize(dc, shown, format);
    }
    *size = CSize(text.cx + pictureWidth + 6, text.cy + 2);
}

// All empty cells behind a text that runs on ask for the same one.
CSize CUGCellType::TextSize(CDC* dc, LPCSTR text, UINT format)
{
    const HGDIOBJ font = GetCurrentObject(*dc, OBJ_FONT);
    const bool isKnown =
        !dc->IsPrinting() && m_measured.font == font && m_measured.format == format && m_measured.text == text;
    if (isKnown)
        return m_measured.size;
    CRect place(0, 0, 0, 0);
    dc->DrawText(text, -1, place, format);
    if (!dc->IsPrinting())
        m_measured = {text, font, format, place.Size()};
    return place.Size();
}

CSize CUGCellType::DigitSize(CDC* dc)
{
    if (dc->IsPrinting())
        return dc->GetTextExtent("0", 1);
    const HGDIOBJ font = GetCurrentObject(*dc, OBJ_FONT);
    if (m_digit.font != font)
        m_digit = {font, dc->GetTextExtent("0", 1)};
    return m_digit.size;
}

int CUGCellType::GetCellOverlapInfo(CDC* dc, int col, long row, int* overlapCol, CUGCell* sourceCell)
{
    if (!m_ctrl->Sheet().m_enableCellOverLap || col < 0 || row < 0)
        return 0;
    const SheetTypeThere there(this);
    const int source = PrevTextCol(col, row);
    if (!there || source < 0)
        return 0;
    m_ctrl->GetCellIndirect(source, row, sourceCell);
    if (!there)
        return 0;
    CUGCellType* const type = m_ctrl->TypeOf(*sourceCell);
    if (!type->CanOverLap(sourceCell))
        return 0;
    const int width = m_ctrl->GetColWidth(source);
    if (width == 0) // hidden with all its text
        return 0;
    CSize size(width, m_ctrl->GetRowHeight(row));
    type->GetBestSize(dc, &size, sourceCell);
    if (size.cx <= width)
        return 0;
    int before = 0;
    for (int between = source; between < col; ++between) {
        before += m_ctrl->GetColWidth(between);
        if (before > size.cx || (between > source && EndsText(between, row)) || !there)
            return 0;
    }
    *overlapCol = source;
    if (!dc->IsPrinting())
        m_printScale = 1.0;
    return -static_cast<int>(before * m_printScale);
}

// No text runs on past a cell over which it does not show, such as joined ones or an empty tick.
bool CUGCellType::EndsText(int col, long row)
{
    const SheetTypeThere there(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    return !there || !m_ctrl->TypeOf(cell)->CanOverLap(&cell);
}

// Up to the next cell with a text. Most figures surely fit, and are not even written for that.
int CUGCellType::FigureRoom(CDC* dc, int col, long row, CUGCell* cell)
{
    const int width = m_ctrl->GetColWidth(col);
    if (width == 0 || !cell->IsPropertySet(ugpText) || !CanOverLap(cell))
        return 0;
    constexpr int kBeside = 6; // as much of the best size is not the text
    const bool isPlain = !cell->IsPropertySet(ugpFont | ugpBitmap);
    const int digit = isPlain ? DigitSize(dc).cx : 0, room = width - kBeside;
    if (isPlain && cell->IsNumberWithin(room / std::max(1, digit)))
        return 0;
    const LPCSTR text = cell->GetText();
    if ((isPlain && SurelyFits(text, digit, room)) || !HoldsFigure(text))
        return 0;
    const SheetTypeThere there(this);
    CSize size(width, m_ctrl->GetRowHeight(row));
    GetBestSize(dc, &size, cell);
    if (size.cx <= width)
        return 0;
    int free = width;
    CUGCell next;
    while (free < size.cx && ++col < m_ctrl->GetNumberCols()) {
        m_ctrl->GetCellIndirect(col, row, &next);
        if (!there || next.IsPropertySet(ugpText) || !m_ctrl->TypeOf(next)->CanOverLap(&next))
            break;
        free += m_ctrl->GetColWidth(col);
    }
    return there ? free : 0;
}

// The nearest column to the left with a text; -1: none. The sheet's source knows it, unless columns have been moved.
int CUGCellType::PrevTextCol(int col, long row)
{
    int source = 0;
    while (source <= col && m_ctrl->GetColTranslation(source) == source)
        ++source;
    if (source > col) {
        source = col;
        return m_ctrl->Sheet().m_defDataSource->GetPrevNonBlankCol(&source, row) == 0 ? source : -1;
    }
    const SheetTypeThere there(this);
    CUGCell cell;
    for (source = col - 1; source >= 0; --source) {
        m_ctrl->GetCellIndirect(source, row, &cell);
        if (!there || cell.IsPropertySet(ugpText))
            break;
    }
    return source;
}
