// Icon and cursor files: a list of pictures of several sizes, each a packed picture with a mask below it.
#include "gdi/Icons.h"

namespace gdi {
namespace {

struct FileHeader
{
    WORD reserved, type, count; // type 1: icons, 2: cursors
};

struct Entry
{
    BYTE width, height, colours, reserved; // 0 stands for 256
    WORD hotSpotX, hotSpotY;               // planes and depth of an icon
    DWORD bytes, offset;
    int Width() const { return width ? width : 256; }
};

// Height in the header counts picture and mask.
std::unique_ptr<Icon> readPicture(const BYTE* data, size_t bytes)
{
    BITMAPINFOHEADER header;
    if (bytes < sizeof header)
        return nullptr;
    memcpy(&header, data, sizeof header);
    const auto both = Dib::Read(data, bytes);
    if (!both || both->topDown || both->size.cy % 2)
        return nullptr;
    Dib picture = *both;
    picture.size.cy /= 2;
    picture.imageBytes = picture.pitch * picture.size.cy;
    const Dib mask = Dib::Of(picture.size, 1);
    if (bytes < picture.headerBytes || bytes - picture.headerBytes < picture.imageBytes + mask.imageBytes)
        return nullptr;

    auto icon = std::make_unique<Icon>();
    icon->size = picture.size;
    icon->colours.resize(size_t(picture.size.cx) * picture.size.cy);
    const BYTE *rows = data + picture.headerBytes, *maskRows = rows + picture.imageBytes;
    for (int y = 0; y < picture.size.cy; ++y) {
        picture.Decode(picture.Row(rows, y), 0, picture.size.cx, &icon->colours[size_t(y) * picture.size.cx]);
        for (int x = 0; x < picture.size.cx; ++x)
            icon->clear.push_back(mask.Row(maskRows, y)[x / 8] >> (7 - x % 8) & 1);
    }
    icon->hasAlpha = picture.bits == 32
                     && std::any_of(icon->colours.begin(), icon->colours.end(), [](uint32_t c) { return c >> 24; });
    return icon;
}

}

std::unique_ptr<Icon> ReadIcon(const void* file, size_t bytes, SIZE wanted, bool isCursor)
{
    const auto* data = static_cast<const BYTE*>(file);
    FileHeader header;
    if (!data || bytes < sizeof header)
        return nullptr;
    memcpy(&header, data, sizeof header);
    if (header.reserved || (header.type != 1 && header.type != 2)
        || (bytes - sizeof header) / sizeof(Entry) < header.count)
        return nullptr;

    std::unique_ptr<Icon> best;
    int bestMiss = INT32_MAX;
    for (int i = 0; i < header.count; ++i) {
        Entry entry;
        memcpy(&entry, data + sizeof header + i * sizeof entry, sizeof entry);
        const int miss = std::abs(entry.Width() - wanted.cx);
        if (miss > bestMiss || entry.offset > bytes || bytes - entry.offset < entry.bytes)
            continue;
        auto icon = readPicture(data + entry.offset, entry.bytes);
        if (!icon)
            continue;
        icon->isCursor = isCursor;
        icon->hotSpot =
            header.type == 2 ? POINT {entry.hotSpotX, entry.hotSpotY} : POINT {icon->size.cx / 2, icon->size.cy / 2};
        best = std::move(icon);
        bestMiss = miss;
    }
    return best;
}
}
