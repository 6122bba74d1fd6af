// The chart as a picture in a file or on the clipboard, and on paper.
#include "chart/ChartCtrl.h"

#include "drawing/ClipboardPicture.h"
#include "drawing/ColorValue.h"
#include "drawing/PrintJob.h"
#include "drawing/Selected.h"

#include "afxdlgs.h"
#include "afxpriv.h"

// Lays the chart out for a bitmap or a printer page and passes the result to a file, the clipboard
// or paper. The file and clipboard methods share DrawPicture, which fills a memory context of the
// wanted size; WriteBitmap then turns such a bitmap into a file. Printing sets up the font and the
// page in OnBeginPrinting, draws in OnPrint and cleans up in OnEndPrinting. All of them use
// DrawChart, which overwrites the layout the window works with, so each way ends with RefreshCtrl.
bool CChartCtrl::DrawPicture(CDC& dc, CBitmap& bitmap, CSize size)
{
    if (!m_hWnd || size.cx <= 0 || size.cy <= 0)
        return false;
    DrawDue();
    CClientDC window(this);
    if (!dc.CreateCompatibleDC(&window) || !bitmap.CreateCompatibleBitmap(&window, size.cx, size.cy))
        return false;
    dc.SelectObject(&bitmap);
    CRect area(CPoint(0, 0), size);
    DrawBackground(&dc, area);
    area.DeflateRect(3, 3);
    DrawChart(&dc, area);
    return true;
}

// A file of the bitmap as the screen has it, upside down as such files are.
static bool WriteBitmap(const std::string& file, HDC dc, HBITMAP bitmap)
{
    BITMAP form;
    if (!GetObject(bitmap, sizeof form, &form))
        return false;
    // The colour table has to follow the header directly, and 256 entries are the most a depth of
    // 8 bits needs.
    struct
    {
        BITMAPINFOHEADER header;
        RGBQUAD colours[256];
    } info {};
    int depth = form.bmPlanes * form.bmBitsPixel;
    // The depths fall, so the last match is the smallest that holds the pixel: 12 bits pass 32, 24
    // and 16 and end at 16.
    for (const int known : {32, 24, 16, 8, 4, 1})
        if (form.bmPlanes * form.bmBitsPixel <= known)
            depth = known;
    const DWORD colours = depth <= 8 ? 1u << depth : 0;
    info.header = {sizeof info.header,
                   form.bmWidth,
                   form.bmHeight,
                   1,
                   static_cast<WORD>(depth),
                   BI_RGB,
                   DWORD((form.bmWidth * depth + 31) / 32 * 4 * form.bmHeight),
                   0,
                   0,
                   colours,
                   0};
    std::vector<BYTE> pixels(info.header.biSizeImage);
    // This also fills the colour table in info, so the headers are written only afterwards.
    if (GetDIBits(dc, bitmap, 0, form.bmHeight, pixels.data(), reinterpret_cast<BITMAPINFO*>(&info), DIB_RGB_COLORS)
        != form.bmHeight)
        return false;
    for (size_t unused = 3; depth == 32 && unused < pixels.size(); unused += 4)
        pixels[unused] = 0; // some programs take what smooth drawing left there for opacity

    // Only the colours in use go into the file: 40 + 256 * 4 = 1064 bytes at 8 bits, 40 at 24 or
    // 32.
    const UINT headers = sizeof info.header + colours * sizeof(RGBQUAD);
    BITMAPFILEHEADER start {};
    start.bfType = 0x4D42; // "BM"
    start.bfOffBits = sizeof start + headers;
    start.bfSize = start.bfOffBits + info.header.biSizeImage;
    CMirrorFile output; // a full disk leaves the old one
    if (!output.Open(file.c_str(), CFile::modeCreate | CFile::modeWrite | CFile::typeBinary))
        return false;
    try {
        output.Write(&start, sizeof start);
        output.Write(&info, headers);
        output.Write(pixels.data(), info.header.biSizeImage);
        output.Close();
        return true;
    } catch (CException* error) {
        // MFC throws its exceptions as pointers, and whoever catches one without passing it on
        // deletes it.
        error->Delete();
        return false;
    }
}

bool CChartCtrl::SaveAsBmp(const std::string& file)
{
    CDC dc;
    CBitmap picture;
    const bool saved = DrawPicture(dc, picture, ClientRect().Size())
                       && WriteBitmap(file, dc.m_hDC, static_cast<HBITMAP>(picture.m_hObject));
    RefreshCtrl(); // laid out for the window again
    return saved;
}

bool CChartCtrl::SaveAsBmp(int width, int height, const std::string& file, const std::string& caption)
{
    constexpr int kCaption = 20;
    CDC dc;
    CBitmap picture;
    bool saved = DrawPicture(dc, picture, CSize(width, height));
    if (saved) {
        // Places the drawings by their values on the axes as DrawPicture has just laid them out,
        // so it must come before RefreshCtrl.
        ExportDoPaint(&dc);
        CFont font;
        font.CreateFont(12, 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, 0, 0, 0, 0, FF_SWISS, "宋体");
        // Declared after the font, so it ends first and the font is no longer selected when it is
        // deleted.
        const ContextScope scope(&dc);
        dc.SelectObject(&font);
        dc.SetTextColor(0xC3C8C3);
        CRect line(0, height - kCaption, width, height);
        dc.DrawText(caption.c_str(), static_cast<int>(caption.size()), line, DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
        saved = WriteBitmap(file, dc.m_hDC, static_cast<HBITMAP>(picture.m_hObject));
    }
    RefreshCtrl();
    return saved;
}

void CChartCtrl::SaveClipBoard()
{
    CBitmap picture;
    CDC dc;
    const bool drawn = DrawPicture(dc, picture, ClientRect().Size());
    RefreshCtrl();
    if (!drawn)
        return;
    dc.DeleteDC(); // lets go of the picture
    // Detach gives the bitmap away, so the destructor of picture does not delete what the
    // clipboard now holds.
    PutOnClipboard(m_hWnd, static_cast<HBITMAP>(picture.Detach()));
}

// --- on paper ---

void CChartCtrl::Print(const std::string& title, CPrintDialog* dialog)
{
    const StillThere here(this);
    CPrintDialog own(FALSE);
    if (!here || (!dialog && own.DoModal() != IDOK))
        return;
    CDC printer;
    // Attach fails on a null context, so nothing is printed without a printer. A context from the
    // own dialog stays attached and is deleted with printer.
    if (printer.Attach((dialog ? dialog : &own)->GetPrinterDC()) && here) // it may have gone meanwhile
        PrintPages(*this, printer, title.c_str());
    if (dialog)
        printer.Detach(); // the caller's
}

void CChartCtrl::OnBeginPrinting(CDC* printer, CPrintInfo* info)
{
    if (!printer || !info)
        return;
    m_print.font.DeleteObject();
    m_print.font.CreateFont(-10, 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, DEFAULT_CHARSET, OUT_CHARACTER_PRECIS,
                            CLIP_CHARACTER_PRECIS, DEFAULT_QUALITY, DEFAULT_PITCH | FF_DONTCARE, "Arial");
    CClientDC screen(this);
    // Turns printer dots into screen pixels of the same length, then takes three quarters, so that
    // all comes out a third larger: 4800 dots at 600 per inch on a 96 per inch screen are 768,
    // then 576.
    const auto shown = [&](int pixels, int dotsPerInch) {
        return screen.GetDeviceCaps(dotsPerInch) * pixels / printer->GetDeviceCaps(dotsPerInch) * 3 / 4;
    };
    m_print.paper = CSize(printer->GetDeviceCaps(HORZRES), printer->GetDeviceCaps(VERTRES));
    m_print.page = CSize(shown(m_print.paper.cx, LOGPIXELSX), shown(m_print.paper.cy, LOGPIXELSY));
    info->SetMaxPage(1);
    info->m_nCurPage = 1;
}

void CChartCtrl::OnPrint(CDC* printer, CPrintInfo* info)
{
    if (!printer || !info)
        return;
    DrawDue();
    const Selected font(printer, &m_print.font);
    // The mode comes first, as the extents are ignored in the default one. The page's units then
    // stretch over the whole paper, 576 over 4800 dots, and DrawChart can work as on a screen.
    printer->SetMapMode(MM_ANISOTROPIC);
    printer->SetWindowExt(m_print.page);
    printer->SetViewportExt(m_print.paper);
    printer->SetWindowOrg(0, 0);
    info->m_rectDraw = CRect(CPoint(0, 0), m_print.page);
    if (CColor(m_hasGradient ? m_gradientColours[0] : m_backColour).GetLuminance() < 0.5)
        DrawBackground(printer, info->m_rectDraw); // light texts would be lost on white paper
    DrawChart(printer, info->m_rectDraw);
}

void CChartCtrl::OnEndPrinting(CDC*, CPrintInfo*)
{
    m_print.font.DeleteObject();
    RefreshCtrl(); // laid out for the window again
}
