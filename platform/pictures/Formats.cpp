/*
 * Chooses a reader by the first bytes of a file and gives the readers a common gate, Begin, which
 * turns down impossible sizes before memory is taken for pixels.
 */
#include "pictures/Formats.h"

namespace pictures {

PicturePtr Begin(int64_t width, int64_t height, Bytes file, int densest)
{
    constexpr int64_t kLongest = 65500, kMost = int64_t(1) << 27; // pixels
    // Both sides are limited before they are multiplied, so the product fits easily. The division
    // rounds down, which lets tiny pictures pass.
    if (width <= 0 || height <= 0 || width > kLongest || height > kLongest || width * height > kMost
        || width * height / densest > int64_t(file.size()))
        return nullptr;
    return gdi::Picture::Make({int(width), int(height)});
}

PicturePtr Read(Bytes file)
{
    const std::string_view text(reinterpret_cast<const char*>(file.data()), file.size());
    const PicturePtr picture = text.starts_with("BM")             ? ReadBmp(file)
                               : text.starts_with("GIF8")         ? ReadGif(file)
                               : text.starts_with("\xFF\xD8\xFF") ? ReadJpeg(file)
                               : text.starts_with("\x89PNG")      ? ReadPng(file)
                                                                  : nullptr;
    // Waits for the reader, as the pixels must be final.
    if (picture)
        picture->NoteOpacity();
    return picture;
}
}
