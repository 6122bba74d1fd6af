// The clipboard: one piece of data for each format, of one owner. A format can be promised and is made by its
// owner when somebody wants it.

#include "kernel/Faults.h"
#include "kernel/ShownText.h"
#include "kernel/Text.h"
#include "ole/HostClipboard.h"
#include "win/kernel.h"
#include "win/user.h"

#include <algorithm>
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

    HostClipboard* host = nullptr;
    bool isHosts = false; // a program outside has filled it: what it promised is fetched there

    bool KeepsPromises() const { return isHosts ? host != nullptr : IsWindow(owner) != FALSE; }
    Item* Find(UINT format)
    {
        const auto found =
            std::find_if(items.begin(), items.end(), [&](const Item& item) { return item.format == format; });
        return found == items.end() || (!found->data && !KeepsPromises()) ? nullptr : &*found;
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

// --- to the machine's own clipboard ---

// A line ends with "\r\n" here and with "\n" outside.
std::string Outward(const std::string& text)
{
    std::string lines;
    lines.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] != '\r' || text[i + 1] != '\n')
            lines += text[i];
    return lines;
}
std::string Inward(const std::string& text)
{
    std::string lines;
    lines.reserve(text.size() + text.size() / 16);
    for (const char c : text) {
        if (c == '\n' && !lines.ends_with('\r'))
            lines += '\r';
        lines += c;
    }
    return lines;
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

BITMAPINFO TopDown(SIZE size)
{
    BITMAPINFO info {};
    info.bmiHeader = {sizeof info.bmiHeader, size.cx, -size.cy, 1, 32, BI_RGB};
    return info;
}

void AddPicture(Copied& copied)
{
    const auto bitmap = static_cast<HBITMAP>(GetClipboardData(CF_BITMAP));
    BITMAP facts {};
    if (!bitmap || !GetObject(bitmap, sizeof facts, &facts))
        return;
    copied.size = {facts.bmWidth, facts.bmHeight};
    copied.pixels.resize(static_cast<size_t>(facts.bmWidth) * facts.bmHeight);
    BITMAPINFO info = TopDown(copied.size);
    const HDC dc = CreateCompatibleDC(nullptr);
    GetDIBits(dc, bitmap, 0, facts.bmHeight, copied.pixels.data(), &info, DIB_RGB_COLORS);
    DeleteDC(dc);
}

// One thing lies on the machine's clipboard: the text, if there is one. What could not be made is missing there too:
// else an older text would be pasted in its place.
void PassOn()
{
    Copied copied;
    if (Board().Find(CF_TEXT)) {
        copied.text = kernel::Convert(Outward(TextOf(CF_TEXT)), kernel::kGbk, CP_UTF8);
        copied.rtf = TextOf(Rtf());
    } else if (Board().Find(CF_BITMAP)) {
        AddPicture(copied);
    }
    Board().host->Give(copied);
}

// --- from it ---

UINT FormatOf(Form form) { return form == Form::Text ? CF_TEXT : form == Form::Picture ? CF_BITMAP : Rtf(); }

// What a program outside has copied takes the place of all that lies here.
void LookOutside()
{
    Clipboard& board = Board();
    if (board.isOpen || !board.host || !board.host->HasNews())
        return;
    board.isOpen = true; // by nobody here
    EmptyClipboard();
    for (const Form form : {Form::Formatted, Form::Text, Form::Picture})
        if (board.host->Offers(form))
            board.items.push_back({FormatOf(form), nullptr});
    board.isHosts = true;
    board.isOpen = board.changed = false;
}

HGLOBAL MemoryWith(const std::string& text)
{
    const HGLOBAL memory = text.empty() ? nullptr : GlobalAlloc(GMEM_MOVEABLE, text.size() + 1);
    if (!memory)
        return nullptr;
    memcpy(GlobalLock(memory), text.c_str(), text.size() + 1);
    GlobalUnlock(memory);
    return memory;
}

HANDLE Fetched(UINT format)
{
    HostClipboard& host = *Board().host;
    if (format == CF_TEXT)
        return MemoryWith(kernel::Shown(Inward(host.Take(Form::Text).text)));
    if (format != CF_BITMAP)
        return MemoryWith(host.Take(Form::Formatted).rtf);
    const Copied copied = host.Take(Form::Picture);
    return copied.pixels.empty() ? nullptr : CreateBitmap(copied.size.cx, copied.size.cy, 1, 32, copied.pixels.data());
}

void KeepPromise(Item& item)
{
    Clipboard& board = Board();
    if (board.isHosts) {
        item.data = Fetched(item.format);
        return;
    }
    const bool changed = board.changed; // this changes nothing
    SendMessage(board.owner, WM_RENDERFORMAT, item.format, 0);
    board.changed = changed;
}
}

void ConnectHostClipboard(HostClipboard* host) { Board().host = host; }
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
    ole::LookOutside();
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
    board.isHosts = false;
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
    ole::Item* item = board.Find(format);
    if (item && !item->data) {
        ole::KeepPromise(*item);
        item = board.Find(format);
    }
    return item ? item->data : nullptr;
}

BOOL IsClipboardFormatAvailable(UINT format)
{
    ole::LookOutside();
    return Board().Find(format) != nullptr;
}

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
