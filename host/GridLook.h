// How the terminal's grids look: flat and in one font, each in the colours of its page.
#pragma once

#include "Colours.h"

#include "grid/GridCtrl.h"

struct GridLook
{
    COLORREF back, line, text, head, headText, selected;
    int rowHeight, margin;
};

// Sets what the whole grid shares, then the standard cells, from which cells without a look of
// their own take theirs.
inline void Dress(CGridCtrl& grid, const GridLook& look)
{
    grid.SetGridBkColor(look.back);
    grid.SetAllLineColors(look.line);
    grid.SetTextColor(look.text);
    grid.SetTextBkColor(look.back);
    grid.SetFixedTextColor(look.headText);
    grid.SetFixedBkColor(look.head);
    grid.SetFlateHead(TRUE);
    grid.SetTrackFocusCell(FALSE);
    grid.SetSelectedNoChangeTextClr(TRUE);
    const LOGFONT font = SongTi();
    // The pairs are not positions but tell whether the row and the column are fixed. That reaches
    // all four standard cells: body, head row, side column and corner.
    for (const auto& [row, col] : {std::pair(0, 0), {0, 1}, {1, 0}, {1, 1}}) {
        CGridCellBase* const standard = grid.GetDefaultCell(row, col);
        standard->SetFont(&font);
        standard->SetFormat(DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
        standard->SetMargin(look.margin);
        standard->SetSelBkClr(look.selected);
    }
    grid.SetDefCellHeight(look.rowHeight);
}

// A cell that stays as it is is not painted.
inline void PutCell(CGridCtrl& grid, int row, int col, const CString& text, COLORREF colour, UINT align,
                    COLORREF back = CLR_DEFAULT)
{
    // Text and both colours decide whether anything has changed; the alignment takes no part in
    // it.
    if (grid.GetItemText(row, col) == text && grid.GetItemFgColour(row, col) == colour
        && grid.GetItemBkColour(row, col) == back)
        return;
    GV_ITEM item;
    item.row = row, item.col = col;
    // The mask names the fields that SetItem is to take from the item, so all else about the cell
    // stays.
    item.mask = GV_MASK_TEXT | GV_MASK_FGCLR | GV_MASK_BKCLR | GV_MASK_FORMAT | GV_MASK_ALIGN;
    item.text = text;
    item.textColour = colour;
    item.backColour = back;
    // Repeats the flags that Dress gives the standard cells, with the alignment added.
    item.format = align | DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX;
    grid.SetItem(&item);
}
