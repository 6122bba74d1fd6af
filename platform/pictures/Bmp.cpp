#include "gdi/Dib.h"
#include "pictures/Formats.h"

namespace pictures {

PicturePtr ReadBmp(Bytes file)
{
    constexpr int kDensest = 8; // a bit each
    BITMAPFILEHEADER header;
    if (file.size() < sizeof header)
        return nullptr;
    memcpy(&header, file.data(), sizeof header);
    const auto dib = gdi::Dib::Read(file.data() + sizeof header, file.size() - sizeof header);
    if (!dib || header.bfOffBits < sizeof header || header.bfOffBits > file.size()
        || file.size() - header.bfOffBits < dib->imageBytes)
        return nullptr;
    const PicturePtr picture = Begin(dib->size.cx, dib->size.cy, file, kDensest);
    for (int y = 0; picture && y < dib->size.cy; ++y)
        dib->Decode(dib->Row(file.data() + header.bfOffBits, y), 0, dib->size.cx, picture->pixels.Row(y));
    if (picture)
        for (uint32_t& pixel : *picture)
            pixel |= 0xFF000000;
    return picture;
}

std::string ToBmp(const gdi::Picture& picture)
{
    const gdi::Dib dib = gdi::Dib::Of(picture.pixels.size, 24);
    const BITMAPINFOHEADER info {sizeof info,    dib.size.cx, dib.size.cy,          1,
                                 WORD(dib.bits), BI_RGB,      DWORD(dib.imageBytes)};
    const DWORD before = sizeof(BITMAPFILEHEADER) + sizeof info;
    const BITMAPFILEHEADER header {0x4D42, DWORD(before + dib.imageBytes), 0, 0, before}; // "BM"
    std::string file(before + dib.imageBytes, 0);
    memcpy(file.data(), &header, sizeof header);
    memcpy(file.data() + sizeof header, &info, sizeof info);
    std::vector<uint32_t> row(dib.size.cx);
    for (int y = 0; y < dib.size.cy; ++y) {
        std::transform(picture.pixels.Row(y), picture.pixels.Row(y) + dib.size.cx, row.begin(), OnWhite);
        dib.Encode(dib.Row(file.data() + before, y), 0, dib.size.cx, row.data());
    }
    return file;
}
}
