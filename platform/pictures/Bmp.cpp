/*
 * Turns BMP files into 32-bit opaque pixels and writes pictures as BMP files of 24 bits. ReadBmp
 * hands run-length files to readPacked, which parses a copy of the headers, expands the runs with
 * unpack to a byte for each pixel and looks the colours up in the table. Other files are decoded
 * row by row from where they lie. In both ways the size passes through Begin before a picture is
 * made.
 */
#include "gdi/Dib.h"
#include "pictures/Formats.h"

#include <algorithm>
#include <cstddef>
#include <vector>

namespace pictures {
namespace {

constexpr DWORD kPackedBytes = 1, kPackedHalves = 2; // of biCompression
constexpr size_t kHeaders = sizeof(BITMAPFILEHEADER) + sizeof(BITMAPINFOHEADER);

// What repeats is stored once in some files of few colours, with how often it comes.
bool isPacked(Bytes file)
{
    BITMAPINFOHEADER info;
    if (file.size() < kHeaders)
        return false;
    // Copied out because the info header starts at byte 14, where its DWORDs are not aligned.
    memcpy(&info, &file[sizeof(BITMAPFILEHEADER)], sizeof info);
    // A compression that does not go with its bit count is left to the ordinary way of reading.
    return info.biSize >= sizeof info
           && (info.biCompression == kPackedBytes ? info.biBitCount == 8
                                                  : info.biCompression == kPackedHalves && info.biBitCount == 4);
}

// The rows with a byte for each pixel. An order follows a count of 0.
std::vector<BYTE> unpack(Bytes packed, const gdi::Dib& dib, bool hasHalves)
{
    enum { kNextRow, kEnd, kSkip }; // others: so many pixels as they are
    // Starts as zeros, so pixels that are skipped or never reached take the first colour of the
    // table.
    std::vector<BYTE> rows(dib.imageBytes);
    size_t x = 0, y = 0;
    // What falls outside the picture is dropped, though x still moves on. With halves the high
    // four bits come first: 0x4A gives 4, then 10.
    const auto put = [&](size_t count, auto byteAt) {
        for (size_t i = 0; i < count; ++i, ++x)
            if (x < size_t(dib.size.cx) && y < size_t(dib.size.cy))
                rows[y * dib.pitch + x] = !hasHalves ? byteAt(i) : i % 2 ? byteAt(i / 2) & 15 : byteAt(i / 2) >> 4;
    };
    // Bytes come in pairs: with 8 bits, 3 and 7 put index 7 three times, while 0 and 3 copy the
    // three bytes that follow.
    for (size_t at = 0; at + 1 < packed.size();) {
        const BYTE count = packed[at], value = packed[at + 1];
        at += 2;
        if (count) {
            put(count, [value](size_t) { return value; });
        } else if (value == kNextRow) {
            x = 0;
            ++y;
        } else if (value == kEnd) {
            break;
        } else if (value == kSkip) {
            if (at + 1 >= packed.size())
                break;
            // Two more bytes tell how far to move, columns first, then rows.
            x += packed[at];
            y += packed[at + 1];
            at += 2;
        } else {
            // Such a run fills an even number of bytes: 5 halves take 3 bytes, and `at` moves on
            // by 4.
            const size_t bytes = hasHalves ? (value + 1) / 2 : value;
            // A run that is cut off ends the work, but the rows so far are kept.
            if (bytes > packed.size() - at)
                break;
            put(value, [&](size_t i) { return packed[at + i]; });
            at += (bytes + 1) / 2 * 2;
        }
    }
    return rows;
}

PicturePtr readPacked(Bytes file)
{
    constexpr int kDensest = 128; // two bytes are 255 pixels at the most
    BITMAPFILEHEADER header;
    // Needs no check of the length, since isPacked has found both headers there.
    memcpy(&header, file.data(), sizeof header);
    std::vector<BYTE> plain(file.begin(), file.end());
    constexpr size_t kCompression = sizeof header + offsetof(BITMAPINFOHEADER, biCompression);
    // One byte is enough: the value was 1 or 2, so its other bytes are 0 already. The runs
    // themselves are taken from `file`.
    plain[kCompression] = BI_RGB;
    auto dib = gdi::Dib::Read(&plain[sizeof header], plain.size() - sizeof header);
    if (!dib || dib->topDown || header.bfOffBits < kHeaders || header.bfOffBits > file.size())
        return nullptr;
    // Comes before unpack: 1000 bytes that claim a million pixels are turned down, as 1000000 /
    // 128 is more than 1000.
    const PicturePtr picture = Begin(dib->size.cx, dib->size.cy, file, kDensest);
    if (!picture)
        return nullptr;
    const bool hasHalves = dib->bits == 4;
    // Eight bits for files of four as well, so that one lookup serves both.
    const gdi::Dib whole = gdi::Dib::Of(dib->size, 8);
    const std::vector<BYTE> rows = unpack(file.subspan(header.bfOffBits), whole, hasHalves);
    for (int y = 0; y < whole.size.cy; ++y)
        std::transform(whole.Row(rows.data(), y), whole.Row(rows.data(), y) + whole.size.cx, picture->pixels.Row(y),
                       [&](BYTE index) { return 0xFF000000 | dib->table[index]; });
    return picture;
}

}

PicturePtr ReadBmp(Bytes file)
{
    constexpr int kDensest = 8; // a bit each
    if (isPacked(file))
        return readPacked(file);
    BITMAPFILEHEADER header;
    if (file.size() < sizeof header)
        return nullptr;
    memcpy(&header, file.data(), sizeof header);
    const auto dib = gdi::Dib::Read(file.data() + sizeof header, file.size() - sizeof header);
    // Unlike packed files, these must hold all bytes of their rows.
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
    // The zeros also stand in the padding at the end of a row: three pixels are 9 bytes out of 12.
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
