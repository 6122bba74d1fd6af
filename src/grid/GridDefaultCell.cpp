/*
 * Sets the look that a grid's cells fall back on, and derives margin, column width and row height
 * from the font. A setter stores through the base class, then Show repaints the grid if there is
 * one; an unchanged colour repaints nothing.
 */
#include "grid/GridDefaultCell.h"

#include "grid/GridCtrl.h"

IMPLEMENT_SERIAL(CGridDefaultCell, CGridCell, 1)

CGridDefaultCell::CGridDefaultCell()
{
    SetFormat(DT_SINGLELINE | DT_NOPREFIX);
    NONCLIENTMETRICS metrics {sizeof metrics};
    SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
    SetFont(&metrics.lfMessageFont);
}

void CGridDefaultCell::SetFont(const LOGFONT* font)
{
    if (!font)
        return;
    m_fontObject.DeleteObject();
    m_fontObject.CreateFontIndirect(font);
    CGridCell::SetFont(font);

    const HDC screen = GetDC(nullptr);
    if (!screen) {
        SetMargin(3);
        m_size = CSize(40, 16);
        return;
    }
    const HGDIOBJ old = SelectObject(screen, m_fontObject.m_hObject);
    CSize space;
    GetTextExtentPoint32(screen, " ", 1, &space);
    GetTextExtentPoint32(screen, " XXXXXXXXXXXX ", 14, &m_size);
    SelectObject(screen, old);
    ReleaseDC(nullptr, screen);
    // With a text height of 16 and a space 5 wide the margin is 4, and the row height below
    // becomes 24. The margin needs the plain text height, so it comes first.
    SetMargin(std::min(space.cx, m_size.cy / 4)); // wider ones would cut the text in a row of this height
    m_size.cy = m_size.cy * 3 / 2;
    if (CGridCtrl* grid = GetGrid())
        grid->MeasureWrappedTexts();
    Show();
}

void CGridDefaultCell::SetTextClr(COLORREF colour)
{
    // Compared before the base class overwrites the old colour.
    const bool isNew = colour != GetTextClr();
    CGridCell::SetTextClr(colour);
    if (isNew)
        Show();
}

void CGridDefaultCell::SetBackClr(COLORREF colour)
{
    const bool isNew = colour != GetBackClr();
    CGridCell::SetBackClr(colour);
    if (isNew)
        Show();
}

void CGridDefaultCell::SetSelBkClr(COLORREF colour)
{
    const bool isNew = colour != GetSelBkClr();
    CGridCell::SetSelBkClr(colour);
    if (isNew)
        Show();
}

void CGridDefaultCell::Show()
{
    if (CGridCtrl* grid = GetGrid())
        grid->Refresh();
}
