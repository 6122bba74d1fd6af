// How the terminal's report lists look, with their heads on top and on the left.
#pragma once

#include "Colours.h"

#include "reports/VList.h"

inline void DressNew(VList& list)
{
    const LOGFONT font = SongTi();
    list.SetTextFont(&font);
    list.SetFixedTextFont("宋体", 12, false);
    list.SetGridLineColor(kLine);
    list.SetFixedRowBkColor(kHead);
    list.SetFixedColBkColor(kHead);
    list.SetFixedColRowBkColor(kHead);
    list.SetSelBKColor(RGB(209, 225, 247));
}

// After the list was drawn anew.
inline void DressReport(VList& list)
{
    if (list.GetHorizontal()) {
        list.SetAlternationNoFixedCellClr(kWhite, RGB(248, 250, 253));
        return;
    }
    list.ClearAlternationNoFixedCellClr();                // or the titles on the left would alternate, too
    for (const auto& [row, head] : *list.GetAllHeads()) { // a gap behind the group's name
        CString text = list.GetItemText(row, 0), joined = head.title, apart = head.title;
        joined.Remove('|');
        apart.Replace("|", "  ");
        text.Replace(joined, apart);
        list.SetItemText(row, 0, text);
        list.GetCell(row, 0)->SetTextAlign(DT_LEFT);
    }
    list.AutoSizeColumn(0);
}
