// Takes a GIF file apart: each of its pictures comes out as a GIF file of its own, with its own colours and
// transparency, which the system's loader can read.
#pragma once

#include "ZAMCommon.h"

#include <span>

class AFX_EXT_CLASS GifReader
{
protected:
    // clang-format off
    enum GIFBlockTypes { GifOther, GifApplicationExt, GifCommentExt, GifGraphicControlExt, GifPlainTextExt, GifImage,
                         GifTrailer };
    // clang-format on

    // The bytes must stay until the file is closed. FALSE: it is no GIF, and nothing is open.
    BOOL OpenGif(std::span<const BYTE> file);
    void CloseGif() { m_file = {}; }
    CSize ScreenSize() const { return {Word(kHeader), Word(kHeader + 2)}; } // of all pictures together

    void ResetDataPointer();     // to the first block
    BOOL SkipNextGraphicBlock(); // FALSE: there is none left
    // What draws something, a picture or a text, with the blocks that belong to it. Null: there is none left. The
    // caller frees it. `delay` is in hundredths of a second, kNoDelay when the file does not say; a text leaves size
    // and position as they were.
    HGLOBAL GetNextGraphicBlock(UINT* length, UINT* delay, SIZE* size, SIZE* position, UINT* disposal);
    static constexpr UINT kNoDelay = 0xFFFFFFFF;

    GIFBlockTypes GetNextBlock() const;
    int GetNextBlockLen() const;             // -1: unknown; 0: the file ends within it
    UINT GetSubBlocksLen(UINT offset) const; // 0: the file ends within them
    BOOL SkipNextBlock();                    // FALSE: it is not all there

private:
    static constexpr UINT kHeader = 6, kDescriptor = 7;
    static constexpr BYTE kTrailer = ';';

    BYTE At(size_t offset) const { return offset < m_file.size() ? m_file[offset] : 0; }
    int Word(size_t offset) const { return At(offset) | At(offset + 1) << 8; }
    static UINT ColourTable(BYTE packed) { return packed & 0x80 ? 6u << (packed & 7) : 0; } // its bytes
    static bool IsShown(GIFBlockTypes block) { return block == GifImage || block == GifPlainTextExt; }
    static bool BeginsPicture(GIFBlockTypes block) { return IsShown(block) || block == GifGraphicControlExt; }
    BOOL SkipTo(bool (*wanted)(GIFBlockTypes)); // FALSE: there is none left

    std::span<const BYTE> m_file;
    UINT m_start = 0;  // of the first block
    UINT m_offset = 0; // of the next one
};
