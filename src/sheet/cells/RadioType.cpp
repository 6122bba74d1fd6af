#include "sheet/cells/RadioType.h"

#include "drawing/Selected.h"
#include "drawing/ShortText.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr long kChosen = 100; // what the grid hears

int OptionCount(CUGCell& cell)
{
    const LPCSTR lines = cell.GetLabelText();
    return lines ? static_cast<int>(std::count(lines, lines + strlen(lines), '\n')) : 0;
}

int LineHeight(CDC* dc) { return std::max<int>(1, dc->GetTextExtent("X", 1).cy); }
}

CUGRadioType::CUGRadioType()
{
    SetTextEditMode(0);
    m_canOverLap = 0;
}

const UGID* CUGRadioType::GetUGID()
{
    static const UGID id {0x4585888F, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

// --- input ---
void CUGRadioType::Choose(int col, long row, int option, bool isNew)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    if (isNew)
        grid.QuickSetNumber(col, row, option);
    if (there && isNew)
        grid.RedrawCell(col, row);
    if (there)
        OnCellTypeNotify(m_ID, col, row, kChosen, option);
}

int CUGRadioType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    if (!updn)
        return 0;
    const SheetTypeThere there(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!there || cell.GetReadOnly())
        return 0;
    int option;
    {
        CClientDC dc(m_ctrl);
        const Selected font(&dc, cell.GetFont() ? cell.GetFont() : m_ctrl->Sheet().m_defFont);
        option = (point->y - InnerOf(*this, *rect, cell).top) / LineHeight(&dc);
    }
    if (option < 0 || option >= OptionCount(cell))
        return 0;
    Choose(col, row, option, option != static_cast<int>(cell.GetNumber()));
    return 1;
}

int CUGRadioType::OnKeyDown(int, long, UINT* vcKey)
{
    if (*vcKey != VK_SPACE)
        return 0;
    const SheetTypeThere there(this);
    const int col = m_ctrl->GetCurrentCol();
    const long row = m_ctrl->GetCurrentRow();
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!there || cell.GetReadOnly())
        return 0;
    const int next = static_cast<int>(cell.GetNumber()) + 1;
    Choose(col, row, next >= 0 && next < OptionCount(cell) ? next : 0, true);
    return 1;
}

// --- looks ---
void CUGRadioType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    const ContextScope scope(dc, *rect);
    const Selected font(dc, cell->GetFont());
    const COLORREF colour = FillCell(*this, dc, rect, col, row, cell, selected, current);
    const UGXPThemeState state = UGXPThemes::GetState(selected > 0, current > 0);
    const int height = LineHeight(dc), left = rect->left + 3, align = cell->GetAlignment() & (ugaCenter | ugaRight);
    int top = rect->top + 1, option = 0;
    const int chosen = static_cast<int>(cell->GetNumber());
    const LPCSTR lines = cell->GetLabelText();
    for (LPCSTR line = lines, end; line && (end = strchr(line, '\n')) && top < rect->bottom; line = end + 1) {
        DrawButton(dc, CRect(left, top + 2, left + height - 3, top + height - 2), option++ == chosen, state);
        const CRect place(left + height, top, rect->right, top + height);
        const CString text = FittedFigure(dc, CString(line, static_cast<int>(end - line)), place.Width() - kTextMargin);
        const CPoint at(TextStart(place, dc->GetTextExtent(text), align).x, top);
        if (!Drawn().hasThemedGround
            || !UGXPThemes::WriteText(nullptr, *dc, ugxpRadioOff, state, text, text.GetLength(), 0, place))
            DrawClipped(dc, place, at, text, colour);
        top += height;
    }
}

void CUGRadioType::DrawButton(CDC* dc, const CRect& box, bool isChosen, UGXPThemeState state)
{
    const UGXPCellType kind = isChosen ? ugxpRadioOn : ugxpRadioOff;
    if (m_useThemes && UGXPThemes::IsThemed() && UGXPThemes::DrawBackground(nullptr, *dc, kind, state, box, nullptr))
        return;
    const Selected pen(*dc, GetStockObject(BLACK_PEN));
    {
        const Selected white(*dc, GetStockObject(WHITE_BRUSH));
        dc->Ellipse(box);
    }
    if (!isChosen)
        return;
    CRect dot(box);
    dot.DeflateRect(2, 2);
    const Selected black(*dc, GetStockObject(BLACK_BRUSH));
    dc->Ellipse(dot);
}

void CUGRadioType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    const Selected font(dc, cell->GetFont());
    const LPCSTR label = cell->GetLabelText();
    CRect place(0, 0, 0, 0);
    dc->DrawText(label ? label : "", -1, place, DT_CALCRECT | DT_NOPREFIX);
    size->cx = place.Width() + 8 + dc->GetTextExtent("X", 1).cx;
}
