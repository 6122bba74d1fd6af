// How the terminal's extended grids look, on the screen and on paper.
#pragma once

#include "Colours.h"

#include "afxdlgs.h"

#include "drawing/PrintJob.h"
#include "sheet/SheetControl.h"

// `line` stands between the cells as long as there are any.
inline void DressSheet(CUGCtrl& sheet, CPen& line)
{
    CUGCell cell;
    cell.SetBackColor(kWhite);
    cell.SetTextColor(kInk);
    cell.SetHBackColor(RGB(196, 216, 244));
    cell.SetHTextColor(kInk);
    cell.SetBorder(ugbRight | ugbBottom);
    cell.SetBorderColor(&line);
    cell.SetAlignment(ugaLeft | ugaVCenter);
    sheet.SetGridDefault(&cell);
    cell.SetBackColor(kHead);
    cell.SetAlignment(ugaCenter | ugaVCenter);
    cell.SetXPStyle(ugxpHeading);
    sheet.SetHeadingDefault(&cell);
    sheet.SetDefFont(sheet.AddFont("宋体", -12, FW_NORMAL));
}

// Prints as the person chooses in the printer's dialog: all of it, some pages, or what is selected.
class SheetOnPaper
{
public:
    static void Print(CUGCtrl& sheet, const char* title, int columns)
    {
        CPrintDialog dialog(FALSE, PD_ALLPAGES, &sheet);
        if (dialog.DoModal() != IDOK)
            return;
        CDC printer;
        printer.Attach(dialog.GetPrinterDC());
        SheetOnPaper paper(sheet, dialog, columns);
        PrintPages(paper, printer, title);
    }

    void OnBeginPrinting(CDC* printer, CPrintInfo* info)
    {
        int left = 0, right = m_columns - 1;
        long top = 0, bottom = m_sheet.GetNumberRows() - 1;
        if (m_dialog.PrintSelection())
            m_sheet.EnumFirstBlock(&left, &top, &right, &bottom);
        m_sheet.PrintSetOption(CUGPrint::TopHeading, 1);
        const int pages = m_sheet.PrintInit(printer, &m_dialog, left, top, right, bottom);
        m_first = m_dialog.PrintRange() ? std::max(1, m_dialog.GetFromPage()) : 1;
        const int last = m_dialog.PrintRange() ? std::min(pages, m_dialog.GetToPage()) : pages;
        info->SetMaxPage(std::max(0, last - m_first + 1));
    }
    void OnPrint(CDC* printer, CPrintInfo* info) { m_sheet.PrintPage(printer, m_first + info->m_nCurPage - 1); }
    void OnEndPrinting(CDC*, CPrintInfo*) {}

private:
    SheetOnPaper(CUGCtrl& sheet, CPrintDialog& dialog, int columns)
        : m_sheet(sheet), m_dialog(dialog), m_columns(columns)
    {
    }

    CUGCtrl& m_sheet;
    CPrintDialog& m_dialog;
    const int m_columns;
    int m_first = 1; // of the sheet's pages
};
