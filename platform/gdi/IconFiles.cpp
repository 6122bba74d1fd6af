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

// What the header says of a picture; height there counts picture and mask. None for a kind that is not read here.
std::optional<Dib> pictureAt(const BYTE* data, size_t bytes)
{
    auto picture = Dib::Read(data, bytes);
    if (!picture || picture->topDown || picture->size.cy % 2)
        return {};
    picture->size.cy /= 2;
    picture->imageBytes = picture->pitch * picture->size.cy;
    if (bytes - picture->headerBytes < picture->imageBytes + Dib::Of(picture->size, 1).imageBytes)
        return {};
    return picture;
}

std::unique_ptr<Icon> readPicture(const BYTE* data, const Dib& picture)
{
    const Dib mask = Dib::Of(picture.size, 1);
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

    // The nearest in width; of several the last, which has the most colours.
    const auto missOf = [&](const Entry& each) { return std::abs(each.Width() - wanted.cx); };
    std::optional<Dib> picture;
    Entry best {};
    for (int i = 0; i < header.count; ++i) {
        Entry entry;
        memcpy(&entry, data + sizeof header + i * sizeof entry, sizeof entry);
        const bool isInside = entry.offset <= bytes && entry.bytes <= bytes - entry.offset;
        if (!isInside || (picture && missOf(entry) > missOf(best)))
            continue;
        if (auto readable = pictureAt(data + entry.offset, entry.bytes)) {
            picture = std::move(readable);
            best = entry;
        }
    }
    if (!picture)
        return nullptr;
    auto icon = readPicture(data + best.offset, *picture);
    icon->isCursor = isCursor;
    icon->hotSpot =
        header.type == 2 ? POINT {best.hotSpotX, best.hotSpotY} : POINT {icon->size.cx / 2, icon->size.cy / 2};
    return icon;
}
}
