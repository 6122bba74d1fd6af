// How the normal cell type prints: as it draws, in the printer's units.
#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetThere.h"

#include "sheet/SheetState.h"

// An empty cell that a text would run on over stays empty: printed texts end with their cell.
void CUGCellType::OnDrawPrint(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    // With no text of its own the cell may lie under one from the left. If GetCellOverlapInfo
    // finds that text, neither border nor text is drawn here; OnPrint still draws the frame
    // afterwards.
    if (m_ctrl->Sheet().m_enableCellOverLap && CanOverLap(cell) && !cell->IsPropertySet(ugpText)) {
        const SheetTypeThere there(this);
        CUGCell source;
        int overlapCol;
        // The guard is asked after the call, because reading cells runs other code, and the
        // members below may be touched only while the type is there.
        if (GetCellOverlapInfo(dc, col, row, &overlapCol, &source) != 0 || !there)
            return;
    }
    const Selected font(dc, cell->GetFont());
    RECT inner;
    DrawBorder(dc, rect, &inner, cell);
    DrawText(dc, &inner, 0, col, row, cell, selected, current);
}

// Sets m_printScale for all that is drawn below, lends the cell a font scaled by it, draws, and
// puts a font back. The cell is thus changed while it prints.
void CUGCellType::OnPrint(CDC* dc, RECT* rect, int col, long row, CUGCell* cell)
{
    const SheetTypeThere there(this);
    int height = 0;
    m_ctrl->GetRowHeight(row, &height);
    const int printed = rect->bottom - rect->top;
    // A cell that is not joined keeps both rows equal, which the choice of scale below relies on.
    int joinCol = col, endCol;
    long joinRow = row, endRow = row;
    if (cell->IsPropertySet(ugpJoin))
        m_ctrl->GetJoinRange(&joinCol, &joinRow, &endCol, &endRow);
    if (!there)
        return;
    // A single row takes its scale from its own place: 100 units for a row of 20 pixels give 5.0.
    // A row of height 0 gets 1.0 instead of a division by zero.
    if ((col < 0 && row < 0) || joinRow < endRow) // rows of several heights, perhaps not all on this page
        m_printScale = m_ctrl->GetUGPrint()->GetPrintVScale(dc);
    else
        m_printScale = height > 0 ? static_cast<double>(printed) / height : 1.0;

    CFont* font = cell->GetFont();
    if (!font)
        font = m_ctrl->Sheet().m_defFont;
    LOGFONT look {};
    if (!font || !font->GetLogFont(&look))
        GetObject(GetStockObject(SYSTEM_FONT), sizeof look, &look);
    // The sign has to survive, as a negative height means that of the characters: -13 at a scale
    // of 5.0 becomes -65.
    look.lfHeight = static_cast<LONG>(look.lfHeight * m_printScale);
    CFont scaled;
    scaled.CreateFontIndirect(&look);
    cell->SetFont(&scaled);
    {
        // The block ends the selection before `scaled` is destroyed, since a font must not be
        // deleted while a device context holds it.
        const Selected selected(dc, &scaled);
        // Draw may change `rect`, and the border belongs around the whole cell.
        RECT frame = *rect;
        Draw(dc, rect, col, row, cell, 0, 0);
        RECT inner;
        if (there)
            DrawBorder(dc, &frame, &inner, cell);
    }
    cell->SetFont(font);
}

void CUGCellType::PrintBitmap(CDC* dc, CBitmap& bitmap, const CRect& place)
{
    const HGLOBAL image = BitmapToDIB(bitmap);
    if (!image)
        return;
    const auto header = static_cast<const BITMAPINFO*>(GlobalLock(image));
    // The pixels follow the header and its colour table: with 256 colours they begin at 40 + 256 *
    // 4 = 1064, with 24 bits at 40.
    const char* const bits = reinterpret_cast<const char*>(header) + header->bmiHeader.biSize
                             + PaletteSize(reinterpret_cast<LPCSTR>(header));
    StretchDIBits(*dc, place.left, place.top, place.Width(), place.Height(), 0, 0, header->bmiHeader.biWidth,
                  header->bmiHeader.biHeight, bits, header, DIB_RGB_COLORS, SRCCOPY);
    GlobalUnlock(image);
    GlobalFree(image);
}

HGLOBAL CUGCellType::BitmapToDIB(HBITMAP bitmap, HPALETTE)
{
    BITMAP picture {};
    if (!bitmap || !GetObject(bitmap, sizeof picture, &picture))
        return nullptr;
    // Depths are rounded up to one that a DIB is given here: 2 bits become 4, while 16 and 32
    // become 24, which needs no colour table.
    const int depth = picture.bmPlanes * picture.bmBitsPixel;
    BITMAPINFOHEADER header {};
    header.biSize = sizeof header;
    header.biWidth = picture.bmWidth;
    header.biHeight = picture.bmHeight;
    header.biPlanes = 1;
    header.biBitCount = depth <= 1 ? 1 : depth <= 4 ? 4 : depth <= 8 ? 8 : 24;
    // Each line of a DIB fills whole groups of four bytes: 5 pixels of 24 bits are 120 bits, (120
    // + 31) / 32 * 4 = 16 bytes.
    const SIZE_T lineBytes = (SIZE_T(picture.bmWidth) * header.biBitCount + 31) / 32 * 4;
    header.biSizeImage = static_cast<DWORD>(lineBytes * picture.bmHeight);
    const SIZE_T front = sizeof header + PaletteSize(reinterpret_cast<LPCSTR>(&header));

    const HGLOBAL image = GlobalAlloc(GHND, front + header.biSizeImage);
    if (!image)
        return nullptr;
    const HDC screen = GetDC(nullptr);
    const auto info = static_cast<BITMAPINFO*>(GlobalLock(image));
    info->bmiHeader = header;
    // GetDIBits also writes the colour table behind the header, so `front` must leave room for it.
    // The bitmap must not be selected into a device context meanwhile.
    const int lines =
        GetDIBits(screen, bitmap, 0, picture.bmHeight, reinterpret_cast<char*>(info) + front, info, DIB_RGB_COLORS);
    GlobalUnlock(image);
    ReleaseDC(nullptr, screen);
    if (lines)
        return image;
    GlobalFree(image);
    return nullptr;
}

DWORD CUGCellType::PaletteSize(LPCSTR header)
{
    // The header's first field is its size and tells the two kinds apart: 16 colours take 64 bytes
    // behind the newer one and 48 behind the older.
    const DWORD colours = DIBNumColors(header);
    return *reinterpret_cast<const DWORD*>(header) == sizeof(BITMAPINFOHEADER) ? colours * 4 : colours * 3;
}

WORD CUGCellType::DIBNumColors(LPCSTR header)
{
    const auto info = reinterpret_cast<const BITMAPINFOHEADER*>(header);
    const bool isInfo = info->biSize == sizeof *info;
    if (isInfo && info->biClrUsed)
        return static_cast<WORD>(info->biClrUsed);
    // Four bytes of size, then two each for width, height and planes, put the bit count at 10.
    constexpr int kCoreBitCountAt = 10; // the older header has short sizes
    const WORD bits = isInfo ? info->biBitCount : *reinterpret_cast<const WORD*>(header + kCoreBitCountAt);
    return bits == 1 ? 2 : bits == 4 ? 16 : bits == 8 ? 256 : 0;
}
