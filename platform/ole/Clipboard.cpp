// The clipboard: one piece of data for each format, of one owner. A format can be promised and is made by its
// owner when somebody wants it.

#include "kernel/Faults.h"
#include "ole/HostClipboard.h"
#include "win/kernel.h"
#include "win/user.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace ole {
namespace {

struct Item
{
    UINT format;
    HANDLE data; // null while it is only promised
};

struct Clipboard
{
    std::vector<Item> items;
    HWND owner = nullptr; // who filled it, and makes what was promised
    HWND opener = nullptr;
    bool isOpen = false, changed = false;

    const HostClipboard* host = nullptr;
    std::string hostText;           // as it was last passed on, either way
    std::function<void()> arriving; // from the machine, while it was open

    Item* Find(UINT format)
    {
        const auto found =
            std::find_if(items.begin(), items.end(), [&](const Item& item) { return item.format == format; });
        return found == items.end() || (!found->data && !IsWindow(owner)) ? nullptr : &*found;
    }
};

Clipboard& Board()
{
    static auto& board = *new Clipboard;
    return board;
}

void Free(const Item& item)
{
    if (item.format == CF_BITMAP || item.format == CF_PALETTE)
        DeleteObject(item.data);
    else
        GlobalFree(item.data);
}

// --- to and from the machine's own clipboard ---

std::string Recoded(const std::string& text, UINT from, UINT to)
{
    std::u16string wide(text.size(), 0);
    wide.resize(std::max(0, MultiByteToWideChar(from, 0, text.data(), static_cast<int>(text.size()), wide.data(),
                                                static_cast<int>(wide.size()))));
    std::string narrow(wide.size() * 3, 0);
    narrow.resize(std::max(0, WideCharToMultiByte(to, 0, wide.data(), static_cast<int>(wide.size()), narrow.data(),
                                                  static_cast<int>(narrow.size()), nullptr, nullptr)));
    return narrow;
}

UINT Rtf() { return RegisterClipboardFormat("Rich Text Format"); }

std::string TextOf(UINT format) // empty: there is none
{
    const HGLOBAL memory = Board().Find(format) ? GetClipboardData(format) : nullptr;
    const auto text = static_cast<const char*>(GlobalLock(memory));
    if (!text)
        return {};
    const std::string copy(text, strnlen(text, GlobalSize(memory)));
    GlobalUnlock(memory);
    return copy;
}

void PutText(UINT format, const std::string& text)
{
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, text.size() + 1);
    if (!memory)
        return;
    memcpy(GlobalLock(memory), text.c_str(), text.size() + 1);
    GlobalUnlock(memory);
    SetClipboardData(format, memory);
}

void PassTextOn()
{
    if (!GetClipboardData(CF_TEXT))
        return; // its promise was not kept
    const std::string text = Recoded(TextOf(CF_TEXT), CP_ACP, CP_UTF8), rtf = TextOf(Rtf());
    Board().hostText = text;
    if (!rtf.empty() && Board().host->putFormatted)
        Board().host->putFormatted(rtf, text);
    else
        Board().host->putText(text);
}

BITMAPINFO TopDown(int width, int height)
{
    BITMAPINFO info {};
    info.bmiHeader = {sizeof info.bmiHeader, width, -height, 1, 32, BI_RGB};
    return info;
}

void PassPictureOn()
{
    const auto bitmap = static_cast<HBITMAP>(GetClipboardData(CF_BITMAP));
    BITMAP facts {};
    if (!bitmap || !Board().host->putPicture || !GetObject(bitmap, sizeof facts, &facts))
        return;
    std::vector<uint32_t> pixels(static_cast<size_t>(facts.bmWidth) * facts.bmHeight);
    BITMAPINFO info = TopDown(facts.bmWidth, facts.bmHeight);
    const HDC dc = CreateCompatibleDC(nullptr);
    GetDIBits(dc, bitmap, 0, facts.bmHeight, pixels.data(), &info, DIB_RGB_COLORS);
    DeleteDC(dc);
    Board().host->putPicture(facts.bmWidth, facts.bmHeight, pixels.data());
}

// One thing lies on the machine's clipboard: the text, if there is one.
void PassOn()
{
    if (Board().Find(CF_TEXT))
        PassTextOn();
    else if (Board().Find(CF_BITMAP))
        PassPictureOn();
}

void Take(std::function<void()> put)
{
    if (Board().isOpen) {
        Board().arriving = std::move(put);
        return;
    }
    Board().isOpen = true;
    EmptyClipboard();
    put();
    Board().isOpen = Board().changed = false;
}
}

void ConnectHostClipboard(const HostClipboard* host) { Board().host = host; }

void TakeHostText(const std::string& text, const std::string& rtf)
{
    if (text == Board().hostText && rtf.empty()) // our own coming back
        return;
    Board().hostText = text;
    Take([text, rtf] {
        if (!rtf.empty())
            PutText(Rtf(), rtf);
        PutText(CF_TEXT, Recoded(text, CP_UTF8, CP_ACP));
    });
}

void TakeHostPicture(int width, int height, const uint32_t* pixels)
{
    Take([width, height, copy = std::vector<uint32_t>(pixels, pixels + static_cast<size_t>(width) * height)] {
        if (const HBITMAP bitmap = CreateBitmap(width, height, 1, 32, copy.data()))
            SetClipboardData(CF_BITMAP, bitmap);
    });
}
}

using ole::Board;

BOOL OpenClipboard(HWND window)
{
    ole::Clipboard& board = Board();
    if (board.isOpen && board.opener && !IsWindow(board.opener))
        board.isOpen = false; // it ended without closing
    if (kernel::Fails(kernel::Fault::Clipboard) || (board.isOpen && board.opener != window)) {
        SetLastError(ERROR_ACCESS_DENIED);
        return FALSE;
    }
    board.isOpen = true;
    board.opener = window;
    return TRUE;
}

BOOL CloseClipboard()
{
    ole::Clipboard& board = Board();
    if (!board.isOpen)
        return FALSE;
    if (std::exchange(board.changed, false) && board.host)
        ole::PassOn();
    board.isOpen = false;
    board.opener = nullptr;
    if (const auto arriving = std::exchange(board.arriving, nullptr))
        ole::Take(arriving);
    return TRUE;
}

BOOL EmptyClipboard()
{
    ole::Clipboard& board = Board();
    if (!board.isOpen)
        return FALSE;
    if (IsWindow(board.owner))
        SendMessage(board.owner, WM_DESTROYCLIPBOARD, 0, 0);
    for (const ole::Item& item : std::exchange(board.items, {}))
        ole::Free(item);
    board.owner = board.opener;
    board.changed = true;
    return TRUE;
}

// Data may be null: then the owner is asked with WM_RENDERFORMAT when it is wanted, and sets it then.
HANDLE SetClipboardData(UINT format, HANDLE data)
{
    ole::Clipboard& board = Board();
    if (!board.isOpen || !format || (!data && !board.owner))
        return nullptr;
    const auto found = std::find_if(board.items.begin(), board.items.end(),
                                    [&](const ole::Item& item) { return item.format == format; });
    if (found == board.items.end()) {
        board.items.push_back({format, data});
    } else {
        if (found->data != data)
            ole::Free(*found);
        found->data = data;
    }
    board.changed = true;
    return data;
}

HANDLE GetClipboardData(UINT format)
{
    ole::Clipboard& board = Board();
    if (!board.isOpen)
        return nullptr;
    const ole::Item* item = board.Find(format);
    if (item && !item->data) {
        const bool changed = board.changed; // keeping a promise changes nothing
        SendMessage(board.owner, WM_RENDERFORMAT, format, 0);
        board.changed = changed;
        item = board.Find(format);
    }
    return item ? item->data : nullptr;
}

BOOL IsClipboardFormatAvailable(UINT format) { return Board().Find(format) != nullptr; }

// The format after this one, in the order in which they were set; 0 begins and ends.
UINT EnumClipboardFormats(UINT format)
{
    const auto& items = Board().items;
    const auto found =
        std::find_if(items.begin(), items.end(), [&](const ole::Item& item) { return item.format == format; });
    const auto next = format ? (found == items.end() ? found : found + 1) : items.begin();
    return next == items.end() ? 0 : next->format;
}

UINT RegisterClipboardFormat(LPCSTR name) { return RegisterWindowMessage(name); }
