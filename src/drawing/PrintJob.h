// One job of the printer, page by page.
#pragma once

#include "ZAMCommon.h"

#include "afxext.h"

inline bool TellNotPrinted(LPCSTR document)
{
    AfxMessageBox("打印机没有收下“" + CString(document) + "”，没有打印。", MB_OK | MB_ICONEXCLAMATION);
    return false;
}

// The target lays its pages out in OnBeginPrinting and draws them in OnPrint. False: not all was printed, as the user
// has been told.
template <class Target> bool PrintPages(Target& target, CDC& printer, LPCSTR document)
{
    printer.m_bPrinting = TRUE;
    if (printer.StartDoc(document) <= 0)
        return TellNotPrinted(document);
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
    if (!isWell)
        printer.AbortDoc();
    return (isWell && printer.EndDoc() > 0) || TellNotPrinted(document);
}
