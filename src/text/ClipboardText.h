// Texts and cells as programs hand them to each other, by the clipboard or by dragging (CF_TEXT): a line for a row, a
// tab between cells.
#pragma once

#include "ZAMCommon.h"

#include <optional>
#include <string_view>

// --- cells ---

struct CutCell
{
    std::string_view text;
    char end; // what stood behind it; 0: nothing, it was the last
};
// Takes the next cell off the front of a text, with the character behind it. "\r\n" is one end, told as '\n'.
//
//     for (CutCell cell {"", '\n'}; cell.end == '\t' || !rest.empty();) { // what ends a line begins no further one
//         cell = CutCellOff(rest);
//         Put(row, col, cell.text);
//         cell.end == '\t' ? ++col : (++row, col = first);
//     }
CutCell CutCellOff(std::string_view& rest, const char* ends = "\t\r\n");

// Beside the text for all programs a copy holds one for grids. There each cell and each row has an end of its own, so
// "1,234.50" stays one cell, two lines in a cell stay there, and an empty one at the end of a line is known.
constexpr char kCellEnd[] = "\x1F", kRowEnd[] = "\x1E";
CLIPFORMAT CellsFormat();

// --- what carries them ---

HGLOBAL TextInMemory(const std::string&); // the receiver's to free; null: there is no memory
std::optional<std::string> TextOf(COleDataObject&, CLIPFORMAT = CF_TEXT); // none: it holds no text

// With the text for grids, if there is one. False: another program holds it, or there is no memory.
bool PutOnClipboard(HWND owner, const std::string& text, const std::string& cells = {});
std::optional<std::string> ClipboardText(HWND reader, CLIPFORMAT = CF_TEXT);
