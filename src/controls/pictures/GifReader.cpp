/*
 * Walks through the blocks of a GIF in memory and copies each picture out as a small GIF. OpenGif
 * finds the first block; from there GetNextBlock tells the kind at m_offset, GetNextBlockLen its
 * length, and SkipNextBlock moves on only if the block is complete. GetNextGraphicBlock combines
 * them and leaves m_offset behind the picture, so repeated calls yield one after the other.
 */
#include "controls/pictures/GifReader.h"

BOOL GifReader::OpenGif(std::span<const BYTE> file)
{
    CloseGif();
    const std::string_view text(reinterpret_cast<const char*>(file.data()), file.size());
    // Lengths are passed on as int and UINT, hence the upper limit.
    if (text.size() < kHeader + kDescriptor || text.size() > INT_MAX
        || !(text.starts_with("GIF87a") || text.starts_with("GIF89a")))
        return FALSE;
    m_file = file;
    // The byte at 10 tells the size of the shared colour table: 0xF7 means 6 << 7, 768 bytes for
    // 256 colours.
    m_start = kHeader + kDescriptor + ColourTable(At(kHeader + 4));
    ResetDataPointer();
    return TRUE;
}

void GifReader::ResetDataPointer() { m_offset = m_start; }

GifReader::GIFBlockTypes GifReader::GetNextBlock() const
{
    switch (At(m_offset)) {
    case ',': return GifImage;
    case kTrailer: return GifTrailer;
    case '!': break;
    default: return GifOther;
    }
    switch (At(m_offset + 1)) {
    case 0x01: return GifPlainTextExt;
    case 0xF9: return GifGraphicControlExt;
    case 0xFE: return GifCommentExt;
    case 0xFF: return GifApplicationExt;
    default: return GifOther;
    }
}

// Each sub-block is a length byte and its data, and a length of 0 ends them: 02 xx xx 00 gives 4.
// The end byte counts, so 0 is free to mean a cut file.
UINT GifReader::GetSubBlocksLen(UINT offset) const
{
    for (size_t end = offset; end < m_file.size();) {
        const BYTE length = m_file[end];
        end += 1 + length;
        if (!length)
            return UINT(end - offset);
    }
    return 0;
}

int GifReader::GetNextBlockLen() const
{
    const auto withSubBlocks = [&](UINT head) {
        const UINT rest = GetSubBlocksLen(m_offset + head);
        return rest ? int(head + rest) : 0;
    };
    switch (GetNextBlock()) {
    case GifApplicationExt: return withSubBlocks(14);
    case GifCommentExt: return withSubBlocks(2);
    case GifGraphicControlExt: return 8;
    case GifPlainTextExt: return withSubBlocks(15);
    // 10 bytes of descriptor, the picture's own colour table and one byte of code size precede the
    // data.
    case GifImage: return withSubBlocks(11 + ColourTable(At(m_offset + 9)));
    case GifTrailer: return 1;
    default: return -1;
    }
}

BOOL GifReader::SkipNextBlock()
{
    const int length = GetNextBlockLen();
    // The subtraction cannot wrap: beyond the end At reads 0, which makes the length -1.
    if (length < 1 || size_t(length) > m_file.size() - m_offset)
        return FALSE;
    m_offset += length;
    return TRUE;
}

BOOL GifReader::SkipTo(bool (*wanted)(GIFBlockTypes))
{
    for (;;) {
        const GIFBlockTypes block = GetNextBlock();
        if (wanted(block))
            return TRUE;
        if (block == GifOther || block == GifTrailer || !SkipNextBlock())
            return FALSE;
    }
}

BOOL GifReader::SkipNextGraphicBlock() { return SkipTo(IsShown) && SkipNextBlock(); }

HGLOBAL GifReader::GetNextGraphicBlock(UINT* length, UINT* delay, SIZE* size, SIZE* position, UINT* disposal)
{
    *delay = kNoDelay;
    *disposal = 0;
    if (!SkipTo(BeginsPicture))
        return nullptr;
    const UINT from = m_offset;
    if (GetNextBlock() == GifGraphicControlExt) {
        *delay = Word(m_offset + 4);
        *disposal = At(m_offset + 3) >> 2 & 7;
    }
    // Blocks passed on the way, such as comments, go into the copy too, since it starts at `from`.
    if (!SkipTo(IsShown))
        return nullptr;
    if (GetNextBlock() == GifImage) {
        *position = {Word(m_offset + 1), Word(m_offset + 3)};
        *size = {Word(m_offset + 5), Word(m_offset + 7)};
    }
    if (!SkipNextBlock())
        return nullptr;

    const auto head = m_file.first(m_start), blocks = m_file.subspan(from, m_offset - from);
    *length = UINT(head.size() + blocks.size() + 1);
    const HGLOBAL picture = GlobalAlloc(GMEM_FIXED, *length);
    // The inner copy answers where the blocks begin, the outer one where the last byte goes.
    // GMEM_FIXED makes the handle the address itself.
    if (picture)
        *std::copy(blocks.begin(), blocks.end(), std::copy(head.begin(), head.end(), static_cast<BYTE*>(picture))) =
            kTrailer;
    return picture;
}
