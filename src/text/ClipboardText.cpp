#include "text/ClipboardText.h"

CutCell CutCellOff(std::string_view& rest, const char* ends)
{
    const size_t end = std::min(rest.find_first_of(ends), rest.size());
    CutCell cell {rest.substr(0, end), end < rest.size() ? rest[end] : '\0'};
    rest.remove_prefix(std::min(end + 1, rest.size()));
    if (cell.end == '\r' && rest.starts_with('\n')) {
        rest.remove_prefix(1);
        cell.end = '\n';
    }
    return cell;
}

CLIPFORMAT CellsFormat()
{
    static const UINT format = RegisterClipboardFormat("ZAMGrid cells");
    return static_cast<CLIPFORMAT>(format);
}

HGLOBAL TextInMemory(const std::string& text)
{
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE | GMEM_DDESHARE, text.size() + 1);
    if (!memory)
        return nullptr;
    memcpy(GlobalLock(memory), text.c_str(), text.size() + 1);
    GlobalUnlock(memory);
    return memory;
}

// Another program's text may lack the zero at its end.
static std::optional<std::string> Read(HGLOBAL memory)
{
    const auto* bytes = static_cast<const char*>(GlobalLock(memory));
    if (!bytes)
        return std::nullopt;
    std::string text(bytes, strnlen(bytes, GlobalSize(memory)));
    GlobalUnlock(memory);
    return text;
}

std::optional<std::string> TextOf(COleDataObject& data, CLIPFORMAT format)
{
    if (!data.IsDataAvailable(format))
        return std::nullopt;
    const HGLOBAL memory = data.GetGlobalData(format);
    auto text = Read(memory);
    GlobalFree(memory);
    return text;
}

bool PutOnClipboard(HWND owner, const std::string& text, const std::string& cells)
{
    if (!OpenClipboard(owner))
        return false;
    const HGLOBAL memory = TextInMemory(text);
    const bool put = memory && EmptyClipboard() && SetClipboardData(CF_TEXT, memory); // the clipboard's from now on
    if (memory && !put)
        GlobalFree(memory);
    const HGLOBAL forGrids = put && !cells.empty() ? TextInMemory(cells) : nullptr;
    if (forGrids && !SetClipboardData(CellsFormat(), forGrids))
        GlobalFree(forGrids);
    CloseClipboard();
    return put;
}

std::optional<std::string> ClipboardText(HWND reader, CLIPFORMAT format)
{
    if (!OpenClipboard(reader))
        return std::nullopt;
    auto text = Read(GetClipboardData(format));
    CloseClipboard();
    return text;
}
