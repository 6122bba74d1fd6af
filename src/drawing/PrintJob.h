// One job of the printer, page by page.
#pragma once

#include "ZAMCommon.h"

#include "afxext.h"

// The target lays its pages out in OnBeginPrinting and draws them in OnPrint. False: nothing was printed, or not all.
template <class Target> bool PrintPages(Target& target, CDC& printer, LPCSTR document)
{
    printer.m_bPrinting = TRUE;
    if (printer.StartDoc(document) <= 0)
        return false;
    CPrintInfo info;
    info.m_rectDraw.SetRect(0, 0, printer.GetDeviceCaps(HORZRES), printer.GetDeviceCaps(VERTRES));
    target.OnBeginPrinting(&printer, &info);
    bool isWell = true;
    for (UINT page = info.GetMinPage(); isWell && page <= info.GetMaxPage(); ++page) {
        printer.StartPage();
        info.m_nCurPage = page;
        target.OnPrint(&printer, &info);
        isWell = printer.EndPage() > 0;
    }
    target.OnEndPrinting(&printer, &info);
    if (isWell)
        printer.EndDoc();
    else
        printer.AbortDoc();
    return isWell;
}
