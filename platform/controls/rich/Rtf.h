// Formatted text as RTF, the form in which files and the clipboard hold it.
//
// Fonts, sizes, colours, the three effects, protection, links, alignment, indents, tabs, bullets and exact line heights
// go out and come back the same. Of what others write, the rest is passed over and the text kept.
#pragma once

#include "controls/rich/Document.h"

#include <functional>
#include <optional>

namespace rich {

// A whole text ends with a paragraph's end of its own in RTF, a part of one only where it has one.
enum class Extent { Whole, Part };

std::string WriteRtf(const Piece&, Extent);

// Fills a buffer; returns how many bytes, 0 at the end.
using ByteSource = std::function<size_t(char* buffer, size_t size)>;

// Nothing when the bytes are no RTF or nest deeper than any text does; no bytes at all are an empty text.
std::optional<Piece> ReadRtf(const ByteSource&, Extent);
}
