#include "sheet/cells/ProgressType.h"

#include "drawing/Selected.h"
#include "drawing/ShortText.h"
#include "sheet/cells/CellParts.h"

const UGID* CUGProgressType::GetUGID()
{
    static const UGID id {0x4585888D, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

CString CUGProgressType::CaptionOf(CUGCell* cell)
{
    return cell->GetCellTypeEx() == kShowsLabel ? CString(cell->GetLabelText()) : PercentText(cell);
}

void CUGProgressType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    const Selected font(dc, cell->GetFont());
    const CString caption = FittedFigure(dc, CaptionOf(cell), rect->right - rect->left - kTextMargin);
    const int value = PercentOf(cell);
    const CPoint at = TextStart(*rect, dc->GetTextExtent(caption), cell->GetAlignment());
    const UGXPThemeState state = UGXPThemes::GetState(selected > 0, current > 0);
    const auto fill = [&](RECT* part, COLORREF colour) {
        DrawBackground(dc, part, colour, static_cast<int>(row), col, cell, current > 0, selected > 0);
    };
    fill(rect, cell->GetBackColor());
    CRect bar(*rect);
    bar.DeflateRect(0, 1);
    CRect text(at, bar.BottomRight());
    if (m_useThemes)
        UGXPThemes::GetTextExtent(nullptr, *dc, ugxpProgressBar, state, caption, caption.GetLength(), 0, text, text);

    const auto drawPart = [&](CRect part, UGXPCellType kind, DWORD format, COLORREF back, COLORREF colour) {
        if (part.IsRectEmpty())
            return;
        if (!m_useThemes || !UGXPThemes::DrawBackground(nullptr, *dc, kind, state, part, nullptr))
            fill(part, back);
        if (!m_useThemes
            || !UGXPThemes::WriteText(nullptr, *dc, kind, state, caption, caption.GetLength(), format, text))
            DrawClipped(dc, part, at, caption, colour);
    };
    const int end = bar.left + bar.Width() * value / 100;
    drawPart(CRect(bar.left, bar.top, end, bar.bottom), ugxpProgressChunk, 0, cell->GetHBackColor(),
             cell->GetHTextColor());
    drawPart(CRect(end, bar.top, bar.right, bar.bottom), ugxpProgressBar, DT_RIGHT, cell->GetBackColor(),
             cell->GetTextColor());
}

void CUGProgressType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    cell->SetText(CaptionOf(cell));
    CUGCellType::GetBestSize(dc, size, cell);
}
