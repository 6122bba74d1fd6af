/*
 * Turns the header of a packed picture into a Dib and converts its rows to and from 32-bit pixels
 * of the form 0xRRGGBB. Read refuses whatever would not fit before it fills the colour table, and
 * Of works out the layout, for Read as well. Decode and Encode check no bounds: x and count must
 * lie within the row, which the caller finds with Row.
 */
#include "gdi/Dib.h"

#include "gdi/Pixels.h"

#include <bit>

namespace gdi {
namespace {

constexpr uint64_t kMostBytes = uint64_t(1) << 30;
constexpr int kLongestSide = 1 << 16;

struct CoreHeader // the oldest kind
{
    DWORD size;
    WORD width, height, planes, bits;
};

// Rounds up to whole 32-bit words: 10 pixels of 24 bits are 30 bytes, and the row takes 32.
size_t pitchOf(int width, int bits) { return (size_t(width) * bits + 31) / 32 * 4; }

bool isDepth(int bits) { return bits == 1 || bits == 4 || bits == 8 || bits == 16 || bits == 24 || bits == 32; }

void setMasks(Dib& dib)
{
    const uint32_t deep[3] = {0xFF0000, 0xFF00, 0xFF}, shallow[3] = {0x7C00, 0x3E0, 0x1F};
    std::copy_n(dib.bits == 16 ? shallow : deep, 3, dib.masks);
}

// A channel of a masked pixel: its place and its greatest value.
struct Channel
{
    // An empty mask must not reach countr_zero, whose 32 would be too far to shift. `most` needs
    // `shift`, so the members have to stay declared in this order. 0xF800 gives shift 11 and most
    // 31.
    explicit Channel(uint32_t mask_) : mask(mask_), shift(mask_ ? std::countr_zero(mask_) : 0), most(mask_ >> shift) {}
    // The product needs 64 bits, as a mask may span all 32. With a greatest value of 31, 16
    // becomes 131, which Put rounds back to 16.
    uint32_t Get(uint32_t value) const { return most ? uint64_t((value & mask) >> shift) * 255 / most : 0; }
    uint32_t Put(uint32_t byte) const { return uint32_t((uint64_t(byte) * most + 127) / 255) << shift & mask; }
    uint32_t mask;
    int shift;
    uint32_t most;
};

template <class Value> void decodeMasked(const Dib& dib, const BYTE* row, int x, int count, uint32_t* to)
{
    const Channel red(dib.masks[0]), green(dib.masks[1]), blue(dib.masks[2]);
    for (int i = 0; i < count; ++i) {
        Value value;
        // The row may lie at any address, so the value is copied instead of read in place.
        memcpy(&value, row + (x + i) * sizeof value, sizeof value);
        to[i] = red.Get(value) << 16 | green.Get(value) << 8 | blue.Get(value);
    }
}

template <class Value> void encodeMasked(const Dib& dib, BYTE* row, int x, int count, const uint32_t* from)
{
    const Channel red(dib.masks[0]), green(dib.masks[1]), blue(dib.masks[2]);
    for (int i = 0; i < count; ++i) {
        const uint32_t p = from[i];
        const Value value = Value(red.Put(p >> 16 & 0xFF) | green.Put(p >> 8 & 0xFF) | blue.Put(p & 0xFF));
        memcpy(row + (x + i) * sizeof value, &value, sizeof value);
    }
}

}

Dib Dib::Of(SIZE size, int bits)
{
    Dib dib;
    dib.size = size;
    dib.bits = bits;
    dib.pitch = pitchOf(size.cx, bits);
    dib.imageBytes = dib.pitch * size.cy;
    setMasks(dib);
    return dib;
}

std::optional<Dib> Dib::Read(const void* header, size_t available, UINT usage)
{
    const auto* bytes = static_cast<const BYTE*>(header);
    CoreHeader core;
    if (!header || available < sizeof core)
        return {};
    // Both kinds of header begin with their size, which tells them apart.
    memcpy(&core, bytes, sizeof core);
    BITMAPINFOHEADER info {};
    const bool isCore = core.size == sizeof core;
    if (isCore) {
        info.biWidth = core.width;
        info.biHeight = core.height;
        info.biPlanes = core.planes;
        info.biBitCount = core.bits;
    } else {
        if (core.size < sizeof info || core.size > 4096 || available < core.size)
            return {};
        memcpy(&info, bytes, sizeof info);
    }

    const bool hasFields = info.biCompression == BI_BITFIELDS;
    // The bounds on the height keep std::abs below from meeting the one negative number without a
    // positive twin.
    if (info.biPlanes != 1 || !isDepth(info.biBitCount) || info.biWidth <= 0 || info.biWidth > kLongestSide
        || info.biHeight == 0 || info.biHeight > kLongestSide || info.biHeight < -kLongestSide
        || (hasFields ? info.biBitCount != 16 && info.biBitCount != 32 : info.biCompression != BI_RGB))
        return {};
    Dib dib = Of({info.biWidth, std::abs(info.biHeight)}, info.biBitCount);
    if (dib.imageBytes > kMostBytes)
        return {};
    dib.topDown = info.biHeight < 0;

    size_t at = core.size;
    if (hasFields) { // after the plain header, or in place within a longer one
        if (available < sizeof info + sizeof dib.masks)
            return {};
        memcpy(dib.masks, bytes + sizeof info, sizeof dib.masks);
        // A plain header of 40 bytes puts the colours at 52; a longer one already counts the masks
        // in its size.
        if (core.size == sizeof info)
            at += sizeof dib.masks;
    }

    const size_t entry = isCore ? 3 : 4;
    const bool isIndexed = dib.bits <= 8;
    // No count means a full table, 16 colours for 4 bits. Deeper pictures may carry colours too;
    // those are only skipped.
    const size_t used = info.biClrUsed ? info.biClrUsed : isIndexed ? size_t(1) << dib.bits : 0;
    if (used > 256 && (isIndexed || used > 65536))
        return {};
    if (isIndexed && (usage != DIB_RGB_COLORS || used > size_t(1) << dib.bits))
        return {};
    // The first test keeps the difference from wrapping below zero.
    if (available < at || available - at < used * entry)
        return {};
    if (isIndexed) {
        dib.colours = int(used);
        // Entries beyond `used` stay 0, so a stray index decodes as black and not as something
        // outside the table.
        for (size_t i = 0; i < used; ++i) {
            const BYTE* c = bytes + at + i * entry;
            dib.table[i] = uint32_t(c[2]) << 16 | c[1] << 8 | c[0];
        }
    }
    dib.headerBytes = at + used * entry;
    return dib;
}

bool Dib::IsPlain() const { return bits == 32 && masks[0] == 0xFF0000 && masks[1] == 0xFF00 && masks[2] == 0xFF; }

// Goes by squared distance; the first of equals wins, and without colours the answer is 0.
int Dib::Nearest(uint32_t pixel) const
{
    const auto distance = [pixel](uint32_t other) {
        const int r = int(pixel >> 16 & 0xFF) - int(other >> 16 & 0xFF),
                  g = int(pixel >> 8 & 0xFF) - int(other >> 8 & 0xFF), b = int(pixel & 0xFF) - int(other & 0xFF);
        return r * r + g * g + b * b;
    };
    int best = 0;
    for (int i = 1; i < colours; ++i)
        if (distance(table[i]) < distance(table[best]))
            best = i;
    return best;
}

void Dib::Decode(const BYTE* row, int x, int count, uint32_t* to) const
{
    switch (bits) {
    case 1:
        // The leftmost pixel is the highest bit: pixel 10 is bit 5 of byte 1.
        for (int i = 0; i < count; ++i)
            to[i] = table[row[(x + i) / 8] >> (7 - (x + i) % 8) & 1];
        break;
    case 4:
        for (int i = 0; i < count; ++i)
            to[i] = table[row[(x + i) / 2] >> ((x + i) % 2 ? 0 : 4) & 15];
        break;
    case 8:
        for (int i = 0; i < count; ++i)
            to[i] = table[row[x + i]];
        break;
    case 16: decodeMasked<uint16_t>(*this, row, x, count, to); break;
    case 24:
        for (const BYTE* p = row + size_t(x) * 3; count > 0; --count, p += 3)
            *to++ = uint32_t(p[2]) << 16 | p[1] << 8 | p[0];
        break;
    default:
        // Copied whole, upper byte included, where the masked way leaves that byte 0.
        if (IsPlain())
            memcpy(to, row + size_t(x) * 4, size_t(count) * 4);
        else
            decodeMasked<uint32_t>(*this, row, x, count, to);
    }
}

void Dib::Encode(BYTE* row, int x, int count, const uint32_t* from) const
{
    if (bits <= 8) {
        // The table is searched anew only when the colour changes; black comes first, so that
        // `index` and `last` agree from the beginning.
        uint32_t last = 0;
        int index = Nearest(last);
        for (int i = 0; i < count; ++i) {
            if ((from[i] & 0xFFFFFF) != last)
                index = Nearest(last = from[i] & 0xFFFFFF);
            // For 4 bits, pixel 3 is at place 12: byte 1, shift 0. The other pixel of that byte
            // keeps its bits.
            const int place = (x + i) * bits, shift = 8 - bits - place % 8, mask = (1 << bits) - 1;
            BYTE& byte = row[place / 8];
            byte = BYTE((byte & ~(mask << shift)) | index << shift);
        }
    } else if (bits == 16) {
        encodeMasked<uint16_t>(*this, row, x, count, from);
    } else if (bits == 24) {
        BYTE* p = row + size_t(x) * 3;
        for (int i = 0; i < count; ++i, p += 3)
            p[0] = BYTE(from[i]), p[1] = BYTE(from[i] >> 8), p[2] = BYTE(from[i] >> 16);
    } else if (IsPlain()) {
        memcpy(row + size_t(x) * 4, from, size_t(count) * 4);
    } else {
        encodeMasked<uint32_t>(*this, row, x, count, from);
    }
}
}
