/*
 * Reads and writes JPEG files through libjpeg, in memory. The work is split because of the
 * library's jumps: ReadJpeg and ToJpeg own the objects with destructors, while readRows and
 * writeRows set the place to jump to and call the library. Whether these succeed or not, the
 * caller then destroys the library's state. Four-ink files are read as they are and turned into
 * colours by mixInks; the others come out of the library as finished pixels.
 */
#include "pictures/Formats.h"

#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>

#include <jerror.h>

namespace pictures {
namespace {

// The library answers an error by leaving it with a jump: nothing between may need a destructor.
struct Errors : jpeg_error_mgr
{
    jmp_buf out;

    Errors()
    {
        // Goes first, as it fills in all handlers and would undo the two set below.
        jpeg_std_error(this);
        error_exit = [](j_common_ptr info) { longjmp(static_cast<Errors*>(info->err)->out, 1); };
        // Other warnings and traces are dropped, and decoding goes on after them.
        emit_message = [](j_common_ptr info, int) {
            if (info->err->msg_code == JWRN_JPEG_EOF) // it would go on with grey
                info->err->error_exit(info);
        };
    }
};

// Files for print hold how much of each ink there is, most of them the other way round.
void mixInks(uint32_t* row, int count, bool isInverted)
{
    for (uint32_t* to = row; to < row + count; ++to) {
        JSAMPLE inks[4]; // cyan, magenta, yellow, black
        // The inks lie in the same four bytes that the pixel is written to, so they are copied out
        // first.
        memcpy(inks, to, sizeof inks);
        // How much light an ink lets through. Cyan 255 alone, not inverted, gives red 0, green
        // 255, blue 255; black 128 lets 127 through and brings a full channel down to 127.
        const auto light = [&](int ink) { return uint32_t(isInverted ? inks[ink] : 255 - inks[ink]); };
        const auto channel = [&](int ink) { return light(ink) * light(3) / 255; };
        *to = 0xFF000000 | channel(0) << 16 | channel(1) << 8 | channel(2);
    }
}

bool readRows(jpeg_decompress_struct& jpeg, Errors& errors, Bytes file, PicturePtr& picture)
{
    constexpr int kDensest = 8 * 64; // a bit for each square of 8 x 8
    // Stands before the first library call, since each of them may jump back here.
    if (setjmp(errors.out))
        return false;
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, file.data(), file.size());
    jpeg_read_header(&jpeg, TRUE);
    // The size is known from the header alone, so it is checked before the library sets up its own
    // decoding buffers.
    picture = Begin(jpeg.image_width, jpeg.image_height, file, kDensest);
    if (!picture)
        return false;
    const bool isForPrint = jpeg.num_components == 4;
    // The library does not turn four inks into red, green and blue, so it is asked for the inks.
    jpeg.out_color_space = isForPrint ? JCS_CMYK : JCS_EXT_BGRA;
    jpeg_start_decompress(&jpeg);
    while (jpeg.output_scanline < jpeg.output_height) {
        // Rows are decoded right into the picture, whose pixels take four bytes as BGRA does.
        uint32_t* const pixels = picture->pixels.Row(int(jpeg.output_scanline));
        auto* row = reinterpret_cast<JSAMPROW>(pixels);
        jpeg_read_scanlines(&jpeg, &row, 1);
        // The Adobe marker is taken as the sign of inverted inks.
        if (isForPrint)
            mixInks(pixels, int(jpeg.output_width), jpeg.saw_Adobe_marker);
    }
    return true;
}

bool writeRows(jpeg_compress_struct& jpeg, Errors& errors, const gdi::Picture& picture, uint32_t* line, BYTE*& file,
               unsigned long& size)
{
    constexpr int kQuality = 90; // letters stay clean
    if (setjmp(errors.out))
        return false;
    jpeg_create_compress(&jpeg);
    jpeg_mem_dest(&jpeg, &file, &size);
    jpeg.image_width = picture.pixels.size.cx;
    jpeg.image_height = picture.pixels.size.cy;
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_BGRX;
    // Needs the input colour space, and must come before quality and sampling, which it resets.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, kQuality, TRUE);
    // By default colour is kept at half the resolution both ways; factors of 1 keep it whole.
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1; // coloured lines too
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
        const uint32_t* from = picture.pixels.Row(int(jpeg.next_scanline));
        // Goes through a spare row, so that the picture stays as it is.
        std::transform(from, from + jpeg.image_width, line, OnWhite);
        auto* row = reinterpret_cast<JSAMPROW>(line);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    // Writes out what is left and sets `file` and `size` to their final values; before this they
    // must not be used.
    jpeg_finish_compress(&jpeg);
    return true;
}

}

PicturePtr ReadJpeg(Bytes file)
{
    Errors errors;
    jpeg_decompress_struct jpeg {};
    // Set before the create call, which can already report an error.
    jpeg.err = &errors;
    PicturePtr picture;
    const bool isRead = readRows(jpeg, errors, file, picture);
    jpeg_destroy_decompress(&jpeg);
    return isRead ? picture : nullptr;
}

std::string ToJpeg(const gdi::Picture& picture)
{
    if (std::max(picture.pixels.size.cx, picture.pixels.size.cy) > JPEG_MAX_DIMENSION)
        return {};
    Errors errors;
    jpeg_compress_struct jpeg {};
    jpeg.err = &errors;
    std::vector<uint32_t> line(picture.pixels.size.cx);
    // Null makes the library allocate the buffer with malloc.
    BYTE* bytes = nullptr;
    unsigned long size = 0;
    std::string file;
    if (writeRows(jpeg, errors, picture, line.data(), bytes, size))
        file.assign(reinterpret_cast<char*>(bytes), size);
    jpeg_destroy_compress(&jpeg);
    free(bytes);
    return file;
}
}
