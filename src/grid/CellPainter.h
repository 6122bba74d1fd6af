// Paints one cell, step by step. A plain cell takes them all; one with looks of its own takes those that it needs and
// adds its marks between them:
//
//     BOOL MarkedCell::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
//     {
//         CellPainter painter(*this, dc, row, col, rect);
//         if (!painter)
//             return FALSE;
//         painter.Background(eraseBackground);
//         painter.Border();
//         Fill(dc, painter.Rest(), m_flashColour);
//         painter.UseFont();
//         painter.Margins();
//         painter.Write(GetText(), painter.TextArea(), DT_RIGHT);
//         painter.Write("×", painter.TextArea(), DT_LEFT);
//         return TRUE;
//     }
//
// The context is given back as it was when the painter ends.
#pragma once

#include "grid/CellDrawing.h"
#include "grid/GridCellBase.h"

#include <optional>

class AFX_EXT_CLASS CellPainter
{
public:
    // The rectangle ends on the cell's last pixel, as the grid hands it out.
    CellPainter(CGridCellBase&, CDC*, int row, int col, const CRect&);
    explicit operator bool() const { return m_keep.has_value(); } // false: nothing to paint on, or with

    void ShowText(LPCSTR text) { m_text = text; } // in place of the cell's own; before the steps
    BOOL Paint(BOOL eraseBackground);             // every step; FALSE: nothing was painted

    // --- the steps, in the order of a plain cell. Most take their part of the rectangle. ---
    void Background(BOOL erase); // with the selection and the frame of the focus; sets the text's colour
    void Border();               // of headings, where the grid has lines
    void UseFont();              // the cell's; a printer keeps its own
    void Margins();
    void Image();
    void SortArrow();      // in the heading of the sorted column
    void KeepTextColour(); // also of selected cells, where the grid wants that
    void Text();

    CRect Rest() const { return m_rest; } // what the steps so far have left; ends on the last pixel until Margins
    CRect TextArea();                     // behind the image
    CRect LineArea();                     // of a text that stands on one line, and is not cut as long as there is room
    void Write(LPCSTR text, CRect area, UINT format, int length = -1); // format: DrawText flags

private:
    COLORREF SelectedText() const;
    COLORREF PlainBack() const;
    COLORREF SelectedBack() const;
    void Selection();
    bool IsHeadingOf(const CCellID&) const;
    bool IsSortHeading() const;
    void Triangle(CPoint, int size, COLORREF);
    void GiveHeight(CRect& area, int height) const; // of the margins above and below

    CGridCellBase& m_cell;
    const CGridCtrl* m_grid;
    CDC* m_dc;
    std::optional<ContextScope> m_keep;
    const int m_row, m_col;
    const CRect m_whole;
    CRect m_rest, m_inside; // inside: with the margins
    const int m_margin;
    COLORREF m_ownText = 0, m_back = 0; // of the cell, or of the grid where it has none
    LPCSTR m_text;
    CSize m_textSize {0, 0}; // on one line, once it is measured
};
