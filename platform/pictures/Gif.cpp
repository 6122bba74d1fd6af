/*
 * Reads the first frame of a GIF and writes a picture as a GIF of one frame, through giflib with
 * memory in place of a file. Reading walks the records up to the first image, remembers the
 * transparent index told on the way and turns indexes into pixels. Writing lets Paletted reduce
 * the colours, then puts out the screen, the transparency, the image and its rows in that order.
 * ReadGif and ToGif alone open and close the library's handle, so the helpers between may return
 * at any point.
 */
#include "pictures/Formats.h"
#include "pictures/Palette.h"

#include <gif_lib.h>

namespace pictures {
namespace {

int readBytes(GifFileType* gif, GifByteType* to, int count)
{
    // The caller's span shrinks from the front with each read, so it is the reading position too.
    // At its end the library gets fewer bytes than it asked for and sees that the file is over.
    Bytes& rest = *static_cast<Bytes*>(gif->UserData);
    const size_t taken = std::min(rest.size(), size_t(count));
    std::copy_n(rest.begin(), taken, to);
    rest = rest.subspan(taken);
    return int(taken);
}

int writeBytes(GifFileType* gif, const GifByteType* bytes, int count)
{
    static_cast<std::string*>(gif->UserData)->append(reinterpret_cast<const char*>(bytes), count);
    return count;
}

// The picture's colours as pixels; an index without a colour is clear.
std::vector<uint32_t> coloursOf(const GifFileType& gif, int clear)
{
    // Has 256 entries however small the map is, so that each byte the decoder gives can serve as
    // an index unchecked.
    std::vector<uint32_t> pixels(256);
    // The frame's own map goes before the one shared by the whole file.
    const ColorMapObject* map = gif.Image.ColorMap ? gif.Image.ColorMap : gif.SColorMap;
    for (int i = 0; map && i < std::min(map->ColorCount, 256); ++i) {
        const GifColorType& c = map->Colors[i];
        pixels[i] = 0xFF000000 | uint32_t(c.Red) << 16 | uint32_t(c.Green) << 8 | c.Blue;
    }
    // Comes after the map, which may hold a colour for this index too.
    if (clear >= 0 && clear < 256)
        pixels[clear] = 0;
    return pixels;
}

PicturePtr readImage(GifFileType& gif, int clear, Bytes file)
{
    constexpr int kDensest = 4096; // a code of more than a byte is a string of so many at the most
    if (DGifGetImageDesc(&gif) != GIF_OK)
        return nullptr;
    const GifImageDesc& image = gif.Image;
    const PicturePtr picture = Begin(image.Width, image.Height, file, kDensest);
    if (!picture || !(image.ColorMap || gif.SColorMap))
        return nullptr;
    const std::vector<uint32_t> colours = coloursOf(gif, clear);
    std::vector<GifPixelType> line(image.Width);
    // An interlaced picture comes in four passes.
    constexpr struct
    {
        int first, step;
    } kPasses[] = {{0, 8}, {4, 8}, {2, 4}, {1, 2}}, kWhole[] = {{0, 1}};
    // Of 10 rows the passes fill 0 and 8, then 4, then 2 and 6, then 1, 3, 5, 7 and 9. The count
    // given with kWhole makes its span one of dynamic extent, a type that both branches convert
    // to.
    for (const auto& pass : image.Interlace ? std::span(kPasses) : std::span(kWhole, 1)) {
        for (int y = pass.first; y < image.Height; y += pass.step) {
            // One row that fails gives up the whole picture, also when earlier rows were good.
            if (DGifGetLine(&gif, line.data(), image.Width) != GIF_OK)
                return nullptr;
            std::transform(line.begin(), line.end(), picture->pixels.Row(y),
                           [&](GifPixelType index) { return colours[index]; });
        }
    }
    return picture;
}

// The first picture of the file, with the transparency that the blocks before it tell.
PicturePtr readFirst(GifFileType& gif, Bytes file)
{
    // This is -1, which coloursOf passes over.
    int clear = NO_TRANSPARENT_COLOR;
    for (GifRecordType record; DGifGetRecordType(&gif, &record) == GIF_OK;) {
        if (record == IMAGE_DESC_RECORD_TYPE)
            return readImage(gif, clear, file);
        if (record != EXTENSION_RECORD_TYPE)
            break;
        int kind;
        GifByteType* block;
        if (DGifGetExtension(&gif, &kind, &block) != GIF_OK)
            break;
        // An extension is a chain of blocks that ends with null, and it must be read to its end
        // before the next record. The first byte of a block is its length, the data follow.
        for (; block;) {
            GraphicsControlBlock control;
            if (kind == GRAPHICS_EXT_FUNC_CODE && DGifExtensionToGCB(block[0], block + 1, &control) == GIF_OK)
                clear = control.TransparentColor;
            if (DGifGetExtensionNext(&gif, &block) != GIF_OK)
                return nullptr;
        }
    }
    return nullptr;
}

bool writeImage(GifFileType& gif, const Paletted& picture, SIZE size)
{
    // The library makes maps only in sizes that are powers of two, so all 256 entries are given
    // and unused ones stay black. The clear index 255 thus has an entry as well.
    constexpr int kColours = 256, kBits = 8;
    GifColorType colours[kColours] {};
    for (size_t i = 0; i < picture.colours.size(); ++i)
        colours[i] = {BYTE(picture.colours[i] >> 16), BYTE(picture.colours[i] >> 8), BYTE(picture.colours[i])};
    // The library copies the map, so this one is freed on each way out.
    const std::unique_ptr<ColorMapObject, decltype(&GifFreeMapObject)> map(GifMakeMapObject(kColours, colours),
                                                                           &GifFreeMapObject);
    if (!map || EGifPutScreenDesc(&gif, size.cx, size.cy, kBits, 0, map.get()) != GIF_OK)
        return false;
    // Has to stand before the image that it applies to.
    if (picture.hasClear) {
        const GraphicsControlBlock control {DISPOSAL_UNSPECIFIED, false, 0, Paletted::kClear};
        GifByteType block[4];
        EGifGCBToExtension(&control, block);
        if (EGifPutExtension(&gif, GRAPHICS_EXT_FUNC_CODE, sizeof block, block) != GIF_OK)
            return false;
    }
    // Without a map of its own the image uses the screen's.
    if (EGifPutImageDesc(&gif, 0, 0, size.cx, size.cy, false, nullptr) != GIF_OK)
        return false;
    std::vector<GifPixelType> line(size.cx);
    for (int y = 0; y < size.cy; ++y) {
        std::copy_n(&picture.pixels[size_t(y) * size.cx], size.cx, line.begin()); // the library writes into it
        if (EGifPutLine(&gif, line.data(), size.cx) != GIF_OK)
            return false;
    }
    return true;
}

}

PicturePtr ReadGif(Bytes file)
{
    // A second span for the library to use up: `file` stays whole, as Begin weighs the pixels
    // against its full size.
    Bytes rest = file;
    GifFileType* gif = DGifOpen(&rest, readBytes, nullptr);
    if (!gif)
        return nullptr;
    const PicturePtr picture = readFirst(*gif, file);
    DGifCloseFile(gif, nullptr);
    return picture;
}

std::string ToGif(const gdi::Picture& picture)
{
    const SIZE size = picture.pixels.size;
    // The format keeps width and height in 16 bits.
    if (std::max(size.cx, size.cy) > UINT16_MAX)
        return {};
    std::string file;
    GifFileType* gif = EGifOpen(&file, writeBytes, nullptr);
    if (!gif)
        return {};
    // Asks for GIF89, the version that knows the transparency block; it must be set before the
    // screen is written.
    EGifSetGifVersion(gif, true);
    const bool isWritten = writeImage(*gif, Paletted(picture), size);
    // Closing writes the last byte of the file and so can fail too. It stands first in the test,
    // so that the handle is closed even after a failed writeImage.
    return EGifCloseFile(gif, nullptr) == GIF_OK && isWritten ? file : std::string();
}
}
