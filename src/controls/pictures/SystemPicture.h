// Pictures as the system reads them out of files.
#pragma once

#include "ZAMCommon.h"

#include "olectl.h"

#include <span>

struct ReleaseObject
{
    void operator()(IUnknown* object) const { object->Release(); }
};
typedef std::unique_ptr<IPicture, ReleaseObject> SystemPicture;

// The bytes are a whole file. Null when the system cannot read it; `result` then tells why.
SystemPicture ReadPicture(std::span<const BYTE> file, HRESULT* result = nullptr);

CSize SizeInHimetric(IPicture&); // hundredths of a millimetre
inline int ToPixels(int himetric, int dotsPerInch) { return MulDiv(himetric, dotsPerInch, 2540); }

// The whole picture, stretched over the rectangle.
BOOL DrawWhole(IPicture&, HDC, const CRect& to, const CRect& bounds);
inline BOOL DrawWhole(IPicture& picture, HDC dc, const CRect& to) { return DrawWhole(picture, dc, to, to); }

// A file's bytes; throws a CFileException when they cannot be read.
std::vector<BYTE> ReadBytes(CFile&);

// A resource of the program or one of its libraries, for as long as they are loaded. Empty: there is none.
std::span<const BYTE> ResourceBytes(const char* name, const char* type);
