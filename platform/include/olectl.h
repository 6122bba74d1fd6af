// Pictures out of files, as objects that draw themselves.
#pragma once

#include "objidl.h"

typedef LONG OLE_XPOS_HIMETRIC, OLE_YPOS_HIMETRIC, OLE_XSIZE_HIMETRIC, OLE_YSIZE_HIMETRIC; // hundredths of a millimetre

struct IPicture : IUnknown
{
    virtual HRESULT get_Width(OLE_XSIZE_HIMETRIC*) = 0;
    virtual HRESULT get_Height(OLE_YSIZE_HIMETRIC*) = 0;
    // Stretches a part of the picture over a rectangle of the context. The part is counted from the picture's lower
    // left corner upwards: (0, height, width, -height) is the whole picture upright.
    virtual HRESULT Render(HDC, LONG x, LONG y, LONG width, LONG height, OLE_XPOS_HIMETRIC fromX,
                           OLE_YPOS_HIMETRIC fromY, OLE_XSIZE_HIMETRIC fromWidth, OLE_YSIZE_HIMETRIC fromHeight,
                           const RECT* bounds) = 0;
    virtual HRESULT SaveAsFile(IStream*, BOOL keepsCopy, LONG* bytes) = 0; // the file that it came from
};
constexpr IID IID_IPicture {0x7BF80980, 0xBF32, 0x101A, {0x8B, 0xBB, 0x00, 0xAA, 0x00, 0x30, 0x0C, 0xAB}};

constexpr HRESULT CTL_E_INVALIDPICTURE = HRESULT(0x800A01E1);

// Reads `bytes` of the stream, 0 for all that is left: a BMP, GIF, JPEG or PNG file. E_NOINTERFACE when something else
// than an IPicture is asked for.
HRESULT OleLoadPicture(IStream*, LONG bytes, BOOL runMode, REFIID, void** picture);
