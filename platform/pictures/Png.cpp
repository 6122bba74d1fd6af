/*
 * Turns the bytes of a PNG file into a picture with premultiplied alpha, and such a picture back
 * into PNG bytes. ReadPng makes and destroys the structures of libpng; in between, readRows
 * decodes and pulls its input through readBytes from a span that shrinks as it is read. ToPng goes
 * through the simplified interface of libpng instead. A failure gives null or an empty string.
 */
#include "pictures/Formats.h"

#include <csetjmp>

#include <png.h>

namespace pictures {
namespace {

// The library answers an error by leaving it with a jump: nothing between may need a destructor.
void leave(png_structp png, png_const_charp) { png_longjmp(png, 1); }
void letBe(png_structp, png_const_charp) {}

void readBytes(png_structp png, png_bytep to, size_t count)
{
    Bytes& rest = *static_cast<Bytes*>(png_get_io_ptr(png));
    if (count > rest.size())
        png_error(png, "the file ends early");
    std::copy_n(rest.begin(), count, to);
    rest = rest.subspan(count);
}

bool readRows(png_structp png, png_infop info, Bytes& rest, PicturePtr& picture)
{
    constexpr int kDensest = 8 * 1032; // bits that a byte may stand for: the best that the compression can do
    static constexpr BYTE kLeftOut[] = "tEXt\0zTXt\0iTXt\0iCCP\0sPLT\0eXIf"; // large once unpacked, and nobody's here
    if (setjmp(png_jmpbuf(png)))
        return false;
    png_set_read_fn(png, &rest, readBytes);
    // Six names of five bytes each, the closing null included: 30 / 5.
    png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, kLeftOut, sizeof kLeftOut / 5);
    png_read_info(png, info); // up to the pixels
    const int bits = png_get_bit_depth(png, info) * png_get_channels(png, info);
    // With 8 bits in 4 channels, a byte of the file stands for at most 8256 / 32 = 258 pixels.
    picture = Begin(png_get_image_width(png, info), png_get_image_height(png, info), rest, kDensest / bits);
    if (!picture)
        return false;
    png_set_alpha_mode(png, PNG_ALPHA_PNG, PNG_DEFAULT_sRGB);
    // From here on palettes, greys and 16-bit files all become four bytes a pixel: blue, green,
    // red, alpha, with 0xFF where the file has no transparency.
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_bgr(png);
    png_set_add_alpha(png, 0xFF, PNG_FILLER_AFTER);
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    // An interlaced file takes seven passes over the same rows, so the rows must keep their pixels
    // in between.
    for (int pass = 0; pass < passes; ++pass)
        for (int y = 0; y < picture->pixels.size.cy; ++y)
            png_read_row(png, reinterpret_cast<png_bytep>(picture->pixels.Row(y)), nullptr);
    return true;
}

}

PicturePtr ReadPng(Bytes file)
{
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, leave, letBe);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    Bytes rest = file;
    PicturePtr picture;
    const bool isRead = info && readRows(png, info, rest, picture);
    png_destroy_read_struct(&png, &info, nullptr);
    if (!isRead)
        return nullptr;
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
    // An upper bound at first; the writer replaces it by the true length, to which the string is
    // then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, 0);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr))
        return {};
    file.resize(size);
    return file;
}
}
