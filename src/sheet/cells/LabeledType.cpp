/*
 * Splits a cell into a caption strip at the top and the value below it. m_labelHeight is the
 * height of both the caption's font and the strip, and OnDraw and GetEditArea both measure with
 * it, so the editor opens where the value is drawn. SetLabelFont changes font and strip together
 * but repaints nothing.
 */
#include "sheet/cells/LabeledType.h"

#include "drawing/Selected.h"
#include "drawing/ShortText.h"
#include "sheet/cells/CellParts.h"

CUGLabeledType::CUGLabeledType()
{
    m_canOverLap = 0;
    SetLabelFont(12, 300, "Arial", 0);
}

const UGID* CUGLabeledType::GetUGID()
{
    static const UGID id {0x10F07B47, 0xDCDE, 0x11D5, {0x9B, 0x3A, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

int CUGLabeledType::SetLabelFont(int height, int weight, LPCTSTR faceName, COLORREF color)
{
    // Must not be negative: CreateFont would take that as a character height, but the strip would
    // then reach above the cell.
    m_labelHeight = height;
    m_labelColor = color;
    // The CFont must be empty before CreateFont can give it a new handle.
    m_labelFont.DeleteObject();
    const bool isMade = m_labelFont.CreateFont(height, 0, 0, 0, weight, 0, 0, 0, 0, 0, 0, 0, 0, faceName);
    return !isMade || !faceName || !*faceName; // without a name it is the system's choice
}

// The editor covers the value alone; what it covered of the caption comes back.
int CUGLabeledType::GetEditArea(RECT* rect)
{
    rect->top += m_labelHeight;
    const SheetEditing& editing = m_ctrl->Editing();
    if (editing.isOn)
        m_ctrl->RedrawCell(editing.col, editing.row);
    return 0;
}

void CUGLabeledType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    FillCell(*this, dc, rect, col, row, cell, selected, current);
    CRect value(*rect), strip(*rect);
    // In a cell lower than the strip both meet at its bottom: with 8 pixels and a strip of 12, the
    // caption gets 8 and the value none, instead of a rectangle upside down.
    strip.bottom = value.top = std::min<int>(rect->bottom, rect->top + m_labelHeight);
    DrawTextAlone(dc, value, col, row, cell, selected, current);
    if (const LPCSTR label = cell->GetLabelText())
        DrawLabel(dc, strip, label);
    // DrawLabel leaves the background mode transparent.
    dc->SetBkMode(OPAQUE);
}

void CUGLabeledType::DrawLabel(CDC* dc, const CRect& strip, LPCSTR label)
{
    const Selected font(dc, &m_labelFont);
    dc->SetBkMode(TRANSPARENT);
    dc->SetTextColor(m_labelColor);
    const CString shown = FittedFigure(dc, label, strip.Width());
    dc->ExtTextOut(strip.left, strip.top, ETO_CLIPPED, strip, shown, shown.GetLength(), nullptr);
}

// The strip is not counted: rows are made as high as their texts.
void CUGLabeledType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    CUGCellType::GetBestSize(dc, size, cell);
    const LPCSTR label = cell->GetLabelText();
    if (!label)
        return;
    const Selected font(dc, &m_labelFont);
    CRect place(0, 0, 0, 0);
    dc->DrawText(label, -1, place, DT_CALCRECT | DT_SINGLELINE | DT_NOPREFIX);
    // The wider of the two counts: a text of 40 under a caption of 65 gives 65.
    size->cx = std::max<int>(size->cx, place.Width());
}
