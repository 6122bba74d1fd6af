#include "pictures/Formats.h"

#include <png.h>

namespace pictures {

PicturePtr ReadPng(Bytes file)
{
    constexpr int kDensest = 8 * 1032; // a bit each, and the best that the compression can do
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size()))
        return nullptr;
    image.format = PNG_FORMAT_BGRA;
    const PicturePtr picture = Begin(image.width, image.height, file, kDensest);
    if (!picture || !png_image_finish_read(&image, nullptr, picture->begin(), 0, nullptr)) {
        png_image_free(&image);
        return nullptr;
    }
    std::transform(picture->begin(), picture->end(), picture->begin(), gdi::Multiplied);
    return picture;
}

std::string ToPng(const gdi::Picture& picture)
{
    std::vector<uint32_t> pixels(picture.begin(), picture.end());
    std::transform(pixels.begin(), pixels.end(), pixels.begin(), gdi::Divided);
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    image.width = picture.pixels.size.cx;
    image.height = picture.pixels.size.cy;
    image.format = PNG_FORMAT_BGRA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, 0);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr))
        return {};
    file.resize(size);
    return file;
}
}
