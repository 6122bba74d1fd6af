#include "controls/ClipboardText.h"

namespace controls {

static HGLOBAL memoryWith(const std::string& text)
{
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, text.size() + 1);
    if (!memory)
        return nullptr;
    memcpy(GlobalLock(memory), text.c_str(), text.size() + 1);
    GlobalUnlock(memory);
    return memory;
}

void PutOnClipboard(HWND owner, const std::vector<std::pair<UINT, std::string>>& formats)
{
    std::vector<std::pair<UINT, HGLOBAL>> ready;
    ready.reserve(formats.size()); // or one that finds no room there is lost
    for (const auto& [format, text] : formats)
        if (const HGLOBAL memory = memoryWith(text))
            ready.emplace_back(format, memory);
    const bool opened = !ready.empty() && OpenClipboard(owner);
    if (opened)
        EmptyClipboard();
    for (const auto& [format, memory] : ready)
        if (!opened || !SetClipboardData(format, memory))
            GlobalFree(memory);
    if (opened)
        CloseClipboard();
}

std::string TextOnClipboard(UINT format)
{
    const HGLOBAL memory = GetClipboardData(format);
    const auto bytes = static_cast<const char*>(memory ? GlobalLock(memory) : nullptr);
    if (!bytes)
        return {};
    const std::string text(bytes, strnlen(bytes, GlobalSize(memory)));
    GlobalUnlock(memory);
    return text;
}
}
