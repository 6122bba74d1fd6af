// Drawing: device contexts, their objects, and what can be drawn with them.
#pragma once

#include "win/types.h"

// --- device contexts ---
constexpr int HORZSIZE = 4, VERTSIZE = 6, HORZRES = 8, VERTRES = 10, BITSPIXEL = 12, PLANES = 14, NUMCOLORS = 24,
              RASTERCAPS = 38, LOGPIXELSX = 88, LOGPIXELSY = 90, PHYSICALWIDTH = 110, PHYSICALHEIGHT = 111,
              PHYSICALOFFSETX = 112, PHYSICALOFFSETY = 113, TECHNOLOGY = 2, DT_RASDISPLAY = 1, DT_RASPRINTER = 2,
              RC_PALETTE = 0x0100;
HDC CreateCompatibleDC(HDC);
HDC CreateDC(LPCSTR driver, LPCSTR device, LPCSTR output, const void* mode); // "DISPLAY" or the printer
BOOL DeleteDC(HDC);
int SaveDC(HDC);
BOOL RestoreDC(HDC, int saved); // negative: that many levels back
int GetDeviceCaps(HDC, int what);
HWND WindowFromDC(HDC);

constexpr UINT OBJ_PEN = 1, OBJ_BRUSH = 2, OBJ_DC = 3, OBJ_FONT = 6, OBJ_BITMAP = 7, OBJ_REGION = 8, OBJ_MEMDC = 10,
               OBJ_EXTPEN = 11;
HGDIOBJ SelectObject(HDC, HGDIOBJ);
HGDIOBJ GetCurrentObject(HDC, UINT kind);
UINT GetObjectType(HGDIOBJ);
int GetObject(HGDIOBJ, int size, void* record); // the size of the whole record when it is null
BOOL DeleteObject(HGDIOBJ);                     // a selected one goes when it is selected out

constexpr int WHITE_BRUSH = 0, LTGRAY_BRUSH = 1, GRAY_BRUSH = 2, DKGRAY_BRUSH = 3, BLACK_BRUSH = 4, NULL_BRUSH = 5,
              HOLLOW_BRUSH = 5, WHITE_PEN = 6, BLACK_PEN = 7, NULL_PEN = 8, OEM_FIXED_FONT = 10, ANSI_FIXED_FONT = 11,
              ANSI_VAR_FONT = 12, SYSTEM_FONT = 13, DEVICE_DEFAULT_FONT = 14, SYSTEM_FIXED_FONT = 16,
              DEFAULT_GUI_FONT = 17;
HGDIOBJ GetStockObject(int);

constexpr int MM_TEXT = 1, MM_LOMETRIC = 2, MM_HIMETRIC = 3, MM_LOENGLISH = 4, MM_HIENGLISH = 5, MM_TWIPS = 6,
              MM_ISOTROPIC = 7, MM_ANISOTROPIC = 8;
int SetMapMode(HDC, int);
int GetMapMode(HDC);
BOOL SetWindowOrgEx(HDC, int x, int y, POINT* old);
BOOL SetViewportOrgEx(HDC, int x, int y, POINT* old);
BOOL OffsetViewportOrgEx(HDC, int x, int y, POINT* old);
BOOL SetWindowExtEx(HDC, int x, int y, SIZE* old);
BOOL SetViewportExtEx(HDC, int x, int y, SIZE* old);
BOOL GetWindowOrgEx(HDC, POINT*);
BOOL GetViewportOrgEx(HDC, POINT*);
BOOL GetWindowExtEx(HDC, SIZE*);
BOOL GetViewportExtEx(HDC, SIZE*);
BOOL LPtoDP(HDC, POINT*, int count);
BOOL DPtoLP(HDC, POINT*, int count);
constexpr DWORD LAYOUT_RTL = 1;
DWORD GetLayout(HDC);

constexpr int TRANSPARENT = 1, OPAQUE = 2, ALTERNATE = 1, WINDING = 2;
COLORREF SetBkColor(HDC, COLORREF);
COLORREF GetBkColor(HDC);
COLORREF SetTextColor(HDC, COLORREF);
COLORREF GetTextColor(HDC);
int SetBkMode(HDC, int);
int GetBkMode(HDC);
int SetPolyFillMode(HDC, int);
constexpr int R2_BLACK = 1, R2_NOTMERGEPEN = 2, R2_MASKNOTPEN = 3, R2_NOTCOPYPEN = 4, R2_MASKPENNOT = 5, R2_NOT = 6,
              R2_XORPEN = 7, R2_NOTMASKPEN = 8, R2_MASKPEN = 9, R2_NOTXORPEN = 10, R2_NOP = 11, R2_MERGENOTPEN = 12,
              R2_COPYPEN = 13, R2_MERGEPENNOT = 14, R2_MERGEPEN = 15, R2_WHITE = 16;
int SetROP2(HDC, int);
int GetROP2(HDC);
constexpr int BLACKONWHITE = 1, WHITEONBLACK = 2, COLORONCOLOR = 3, HALFTONE = 4;
int SetStretchBltMode(HDC, int);
BOOL SetBrushOrgEx(HDC, int x, int y, POINT* old);
BOOL GetBrushOrgEx(HDC, POINT*);

// --- pens, brushes, palettes ---
constexpr int PS_SOLID = 0, PS_DASH = 1, PS_DOT = 2, PS_DASHDOT = 3, PS_DASHDOTDOT = 4, PS_NULL = 5, PS_INSIDEFRAME = 6,
              PS_USERSTYLE = 7, PS_ALTERNATE = 8, PS_STYLE_MASK = 0xF, PS_COSMETIC = 0, PS_GEOMETRIC = 0x10000,
              PS_ENDCAP_ROUND = 0, PS_ENDCAP_SQUARE = 0x100, PS_ENDCAP_FLAT = 0x200, PS_JOIN_ROUND = 0,
              PS_JOIN_BEVEL = 0x1000, PS_JOIN_MITER = 0x2000;
constexpr UINT BS_SOLID = 0, BS_NULL = 1, BS_HOLLOW = 1, BS_HATCHED = 2, BS_PATTERN = 3;
constexpr int HS_HORIZONTAL = 0, HS_VERTICAL = 1, HS_FDIAGONAL = 2, HS_BDIAGONAL = 3, HS_CROSS = 4, HS_DIAGCROSS = 5;
struct LOGPEN
{
    UINT lopnStyle;
    POINT lopnWidth;
    COLORREF lopnColor;
};
struct LOGBRUSH
{
    UINT lbStyle;
    COLORREF lbColor;
    LONG_PTR lbHatch;
};
HPEN CreatePen(int style, int width, COLORREF);
HPEN ExtCreatePen(DWORD style, DWORD width, const LOGBRUSH*, DWORD dashes, const DWORD*);
HBRUSH CreateSolidBrush(COLORREF);
HBRUSH CreateHatchBrush(int hatch, COLORREF);
HBRUSH CreatePatternBrush(HBITMAP);
COLORREF GetNearestColor(HDC, COLORREF);

// --- bitmaps ---
struct BITMAP
{
    LONG bmType, bmWidth, bmHeight, bmWidthBytes;
    WORD bmPlanes, bmBitsPixel;
    void* bmBits;
};
struct RGBQUAD
{
    BYTE rgbBlue, rgbGreen, rgbRed, rgbReserved;
};
constexpr DWORD BI_RGB = 0, BI_BITFIELDS = 3;
constexpr UINT DIB_RGB_COLORS = 0, DIB_PAL_COLORS = 1;
struct BITMAPINFOHEADER
{
    DWORD biSize;
    LONG biWidth, biHeight; // a negative height runs from the top down
    WORD biPlanes, biBitCount;
    DWORD biCompression, biSizeImage;
    LONG biXPelsPerMeter, biYPelsPerMeter;
    DWORD biClrUsed, biClrImportant;
};
typedef BITMAPINFOHEADER* LPBITMAPINFOHEADER;
struct BITMAPINFO
{
    BITMAPINFOHEADER bmiHeader;
    RGBQUAD bmiColors[1];
};
typedef BITMAPINFO* LPBITMAPINFO;
#pragma pack(push, 2)
struct BITMAPFILEHEADER
{
    WORD bfType;
    DWORD bfSize;
    WORD bfReserved1, bfReserved2;
    DWORD bfOffBits;
};
#pragma pack(pop)
struct DIBSECTION
{
    BITMAP dsBm;
    BITMAPINFOHEADER dsBmih;
    DWORD dsBitfields[3];
    HANDLE dshSection;
    DWORD dsOffset;
};
HBITMAP CreateCompatibleBitmap(HDC, int width, int height);
HBITMAP CreateBitmap(int width, int height, UINT planes, UINT bits, const void*);
HBITMAP CreateDIBSection(HDC, const BITMAPINFO*, UINT usage, void** bits, HANDLE section, DWORD offset);
constexpr DWORD CBM_INIT = 4;
int GetDIBits(HDC, HBITMAP, UINT start, UINT lines, void*, BITMAPINFO*, UINT usage);
int SetDIBits(HDC, HBITMAP, UINT start, UINT lines, const void*, const BITMAPINFO*, UINT usage);
int SetDIBitsToDevice(HDC, int x, int y, DWORD width, DWORD height, int fromX, int fromY, UINT start, UINT lines,
                      const void*, const BITMAPINFO*, UINT usage);
int StretchDIBits(HDC, int x, int y, int width, int height, int fromX, int fromY, int fromWidth, int fromHeight,
                  const void*, const BITMAPINFO*, UINT usage, DWORD rop);
LONG SetBitmapBits(HBITMAP, DWORD size, const void*);

// --- copying pixels ---
constexpr DWORD SRCCOPY = 0x00CC0020, SRCPAINT = 0x00EE0086, SRCAND = 0x008800C6, SRCINVERT = 0x00660046,
                SRCERASE = 0x00440328, NOTSRCCOPY = 0x00330008, NOTSRCERASE = 0x001100A6, MERGECOPY = 0x00C000CA,
                MERGEPAINT = 0x00BB0226, PATCOPY = 0x00F00021, PATPAINT = 0x00FB0A09, PATINVERT = 0x005A0049,
                DSTINVERT = 0x00550009, BLACKNESS = 0x00000042, WHITENESS = 0x00FF0062;
BOOL BitBlt(HDC, int x, int y, int width, int height, HDC from, int fromX, int fromY, DWORD rop);
BOOL StretchBlt(HDC, int x, int y, int width, int height, HDC from, int fromX, int fromY, int fromWidth, int fromHeight,
                DWORD rop);
BOOL PatBlt(HDC, int x, int y, int width, int height, DWORD rop);
COLORREF SetPixel(HDC, int x, int y, COLORREF);
BOOL SetPixelV(HDC, int x, int y, COLORREF);
COLORREF GetPixel(HDC, int x, int y);

struct BLENDFUNCTION
{
    BYTE BlendOp, BlendFlags, SourceConstantAlpha, AlphaFormat;
};
constexpr BYTE AC_SRC_OVER = 0, AC_SRC_ALPHA = 1;
struct TRIVERTEX
{
    LONG x, y;
    WORD Red, Green, Blue, Alpha; // the colour in the high byte
};
struct GRADIENT_RECT
{
    ULONG UpperLeft, LowerRight;
};
struct GRADIENT_TRIANGLE
{
    ULONG Vertex1, Vertex2, Vertex3;
};
constexpr ULONG GRADIENT_FILL_RECT_H = 0, GRADIENT_FILL_RECT_V = 1, GRADIENT_FILL_TRIANGLE = 2;
BOOL AlphaBlend(HDC, int x, int y, int width, int height, HDC from, int fromX, int fromY, int fromWidth, int fromHeight,
                BLENDFUNCTION);
BOOL TransparentBlt(HDC, int x, int y, int width, int height, HDC from, int fromX, int fromY, int fromWidth,
                    int fromHeight, UINT key);
BOOL GradientFill(HDC, TRIVERTEX*, ULONG vertices, void* mesh, ULONG elements, ULONG mode);

// --- lines and shapes: a line leaves out its last point, a shape its right and bottom edge ---
BOOL MoveToEx(HDC, int x, int y, POINT* old);
BOOL LineTo(HDC, int x, int y);
BOOL GetCurrentPositionEx(HDC, POINT*);
BOOL Polyline(HDC, const POINT*, int count);
BOOL Polygon(HDC, const POINT*, int count);
BOOL PolyPolygon(HDC, const POINT*, const int* counts, int polygons);
BOOL PolyBezier(HDC, const POINT*, DWORD count);
BOOL Rectangle(HDC, int left, int top, int right, int bottom);
BOOL RoundRect(HDC, int left, int top, int right, int bottom, int width, int height);
BOOL Ellipse(HDC, int left, int top, int right, int bottom);
BOOL Arc(HDC, int left, int top, int right, int bottom, int x1, int y1, int x2, int y2);
BOOL Pie(HDC, int left, int top, int right, int bottom, int x1, int y1, int x2, int y2);

// --- regions and clipping ---
constexpr int ERROR_REGION = 0, NULLREGION = 1, SIMPLEREGION = 2, COMPLEXREGION = 3, RGN_ERROR = 0;
constexpr int RGN_AND = 1, RGN_OR = 2, RGN_XOR = 3, RGN_DIFF = 4, RGN_COPY = 5;
HRGN CreateRectRgn(int left, int top, int right, int bottom);
HRGN CreateRectRgnIndirect(const RECT*);
HRGN CreateRoundRectRgn(int left, int top, int right, int bottom, int width, int height);
HRGN CreateEllipticRgn(int left, int top, int right, int bottom);
HRGN CreatePolygonRgn(const POINT*, int count, int mode);
HRGN CreatePolyPolygonRgn(const POINT*, const int* counts, int polygons, int mode);
int CombineRgn(HRGN to, HRGN, HRGN, int how);
BOOL SetRectRgn(HRGN, int left, int top, int right, int bottom);
int OffsetRgn(HRGN, int x, int y);
BOOL PtInRegion(HRGN, int x, int y);
constexpr DWORD RDH_RECTANGLES = 1;
struct RGNDATAHEADER
{
    DWORD dwSize, iType, nCount, nRgnSize; // the rectangles and their bytes
    RECT rcBound;
};
struct RGNDATA
{
    RGNDATAHEADER rdh;
    char Buffer[1]; // RECTs, from the top down and from left to right
};
DWORD GetRegionData(HRGN, DWORD size, RGNDATA*); // the bytes it takes; 0: too few
BOOL FillRgn(HDC, HRGN, HBRUSH);
BOOL FrameRgn(HDC, HRGN, HBRUSH, int width, int height);
int SelectClipRgn(HDC, HRGN); // null removes it
int ExtSelectClipRgn(HDC, HRGN, int how);
int GetClipBox(HDC, RECT*);
int IntersectClipRect(HDC, int left, int top, int right, int bottom);
int ExcludeClipRect(HDC, int left, int top, int right, int bottom);
// What drawing has touched since the last reset, while that is noted.
constexpr UINT DCB_RESET = 1, DCB_SET = 3, DCB_ENABLE = 4, DCB_DISABLE = 8;
UINT SetBoundsRect(HDC, const RECT* null, UINT flags); // DCB_ENABLE or DCB_DISABLE, as it was; 0: failed
UINT GetBoundsRect(HDC, RECT*, UINT flags);            // DCB_SET, or DCB_RESET when nothing was touched
BOOL RectVisible(HDC, const RECT*);

// --- fonts and text ---
constexpr int LF_FACESIZE = 32;
struct LOGFONT
{
    LONG lfHeight, lfWidth, lfEscapement, lfOrientation, lfWeight;
    BYTE lfItalic, lfUnderline, lfStrikeOut, lfCharSet, lfOutPrecision, lfClipPrecision, lfQuality, lfPitchAndFamily;
    char lfFaceName[LF_FACESIZE];
};
typedef LOGFONT* LPLOGFONT;
typedef LOGFONT LOGFONTA;
constexpr int FW_DONTCARE = 0, FW_THIN = 100, FW_LIGHT = 300, FW_NORMAL = 400, FW_MEDIUM = 500, FW_SEMIBOLD = 600,
              FW_BOLD = 700, FW_HEAVY = 900;
constexpr BYTE ANSI_CHARSET = 0, DEFAULT_CHARSET = 1, SYMBOL_CHARSET = 2, GB2312_CHARSET = 134,
               CHINESEBIG5_CHARSET = 136, OUT_DEFAULT_PRECIS = 0, OUT_STRING_PRECIS = 1, OUT_CHARACTER_PRECIS = 2,
               OUT_STROKE_PRECIS = 3, OUT_TT_PRECIS = 4, CLIP_DEFAULT_PRECIS = 0, CLIP_CHARACTER_PRECIS = 1,
               CLIP_STROKE_PRECIS = 2, DEFAULT_QUALITY = 0, PROOF_QUALITY = 2, ANTIALIASED_QUALITY = 4,
               DEFAULT_PITCH = 0, FIXED_PITCH = 1, VARIABLE_PITCH = 2, FF_DONTCARE = 0, FF_ROMAN = 0x10,
               FF_SWISS = 0x20, FF_MODERN = 0x30;
struct TEXTMETRIC
{
    LONG tmHeight, tmAscent, tmDescent, tmInternalLeading, tmExternalLeading, tmAveCharWidth, tmMaxCharWidth, tmWeight,
        tmOverhang, tmDigitizedAspectX, tmDigitizedAspectY;
    BYTE tmFirstChar, tmLastChar, tmDefaultChar, tmBreakChar, tmItalic, tmUnderlined, tmStruckOut, tmPitchAndFamily,
        tmCharSet;
};
typedef TEXTMETRIC* LPTEXTMETRIC;
HFONT CreateFontIndirect(const LOGFONT*);
HFONT CreateFont(int height, int width, int escapement, int orientation, int weight, DWORD italic, DWORD underline,
                 DWORD strikeOut, DWORD charSet, DWORD outPrecision, DWORD clipPrecision, DWORD quality,
                 DWORD pitchAndFamily, LPCSTR face);
struct NEWTEXTMETRIC : TEXTMETRIC
{
    DWORD ntmFlags;
    UINT ntmSizeEM, ntmCellHeight, ntmAvgWidth;
};
typedef int(CALLBACK* FONTENUMPROC)(const LOGFONT*, const TEXTMETRIC*, DWORD kind, LPARAM);
constexpr int RASTER_FONTTYPE = 1, DEVICE_FONTTYPE = 2, TRUETYPE_FONTTYPE = 4;
int EnumFontFamilies(HDC, LPCSTR family, FONTENUMPROC, LPARAM);
inline int EnumFonts(HDC dc, LPCSTR face, FONTENUMPROC call, LPARAM parameter)
{
    return EnumFontFamilies(dc, face, call, parameter);
}

constexpr UINT TA_NOUPDATECP = 0, TA_UPDATECP = 1, TA_LEFT = 0, TA_RIGHT = 2, TA_CENTER = 6, TA_TOP = 0, TA_BOTTOM = 8,
               TA_BASELINE = 24;
UINT SetTextAlign(HDC, UINT);
UINT GetTextAlign(HDC);
constexpr UINT ETO_OPAQUE = 2, ETO_CLIPPED = 4;
BOOL TextOut(HDC, int x, int y, LPCSTR, int bytes);
BOOL ExtTextOut(HDC, int x, int y, UINT options, const RECT*, LPCSTR, UINT bytes, const int* widths);
BOOL GetTextExtentPoint32(HDC, LPCSTR, int bytes, SIZE*);
inline BOOL GetTextExtentPoint(HDC dc, LPCSTR text, int bytes, SIZE* size)
{
    return GetTextExtentPoint32(dc, text, bytes, size);
}
BOOL GetTextExtentExPoint(HDC, LPCSTR, int bytes, int maximum, int* fit, int* extents, SIZE*);
BOOL GetTextMetrics(HDC, TEXTMETRIC*);
int GetTextFace(HDC, int size, LPSTR);

// --- a printer's pages ---
struct DOCINFO
{
    int cbSize;
    LPCSTR lpszDocName, lpszOutput, lpszDatatype;
    DWORD fwType;
};
constexpr int SP_ERROR = -1;
int StartDoc(HDC, const DOCINFO*);
int StartPage(HDC);
int EndPage(HDC);
int EndDoc(HDC);
int AbortDoc(HDC);
