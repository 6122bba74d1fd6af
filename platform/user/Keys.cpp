/*
 * Turns key messages into characters and translates between virtual keys, scan codes and key
 * names, with one fixed table behind it all. TranslateMessage takes a key message and posts its
 * character to the same window, so the character arrives later through the queue. What is typed
 * depends on the held and toggled keys that GetKeyState reports. Lookups by scan code take the
 * first match, so the order of the table decides between keys that share one.
 */
#include "user/InputState.h"

#include <cstdio>

namespace {

struct Key
{
    int key;
    UINT scan;
    const char* name;
    // Both are set or both are 0; typedBy takes a plain of 0 to mean that the key types nothing,
    // as with Shift or F1.
    char plain = 0, shifted = 0;
};

// The keys of a PC's board; those with two meanings are told apart by the extended bit, here 0x100.
// clang-format off
constexpr Key kKeys[] {
    {VK_ESCAPE, 0x01, "Esc", 27, 27}, {'1', 0x02, "1", '1', '!'}, {'2', 0x03, "2", '2', '@'},
    {'3', 0x04, "3", '3', '#'},
    {'4', 0x05, "4", '4', '$'}, {'5', 0x06, "5", '5', '%'}, {'6', 0x07, "6", '6', '^'}, {'7', 0x08, "7", '7', '&'},
    {'8', 0x09, "8", '8', '*'}, {'9', 0x0A, "9", '9', '('}, {'0', 0x0B, "0", '0', ')'}, {0xBD, 0x0C, "-", '-', '_'},
    {0xBB, 0x0D, "=", '=', '+'}, {VK_BACK, 0x0E, "Backspace", 8, 8}, {VK_TAB, 0x0F, "Tab", 9, 9},
    {'Q', 0x10, "Q", 'q', 'Q'}, {'W', 0x11, "W", 'w', 'W'}, {'E', 0x12, "E", 'e', 'E'}, {'R', 0x13, "R", 'r', 'R'},
    {'T', 0x14, "T", 't', 'T'}, {'Y', 0x15, "Y", 'y', 'Y'}, {'U', 0x16, "U", 'u', 'U'}, {'I', 0x17, "I", 'i', 'I'},
    {'O', 0x18, "O", 'o', 'O'}, {'P', 0x19, "P", 'p', 'P'}, {0xDB, 0x1A, "[", '[', '{'}, {0xDD, 0x1B, "]", ']', '}'},
    {VK_RETURN, 0x1C, "Enter", 13, 13}, {VK_CONTROL, 0x1D, "Ctrl"}, {VK_LCONTROL, 0x1D, "Ctrl"},
    {'A', 0x1E, "A", 'a', 'A'}, {'S', 0x1F, "S", 's', 'S'}, {'D', 0x20, "D", 'd', 'D'}, {'F', 0x21, "F", 'f', 'F'},
    {'G', 0x22, "G", 'g', 'G'}, {'H', 0x23, "H", 'h', 'H'}, {'J', 0x24, "J", 'j', 'J'}, {'K', 0x25, "K", 'k', 'K'},
    {'L', 0x26, "L", 'l', 'L'}, {0xBA, 0x27, ";", ';', ':'}, {0xDE, 0x28, "'", '\'', '"'}, {0xC0, 0x29, "`", '`', '~'},
    {VK_SHIFT, 0x2A, "Shift"}, {VK_LSHIFT, 0x2A, "Shift"}, {0xDC, 0x2B, "\\", '\\', '|'}, {'Z', 0x2C, "Z", 'z', 'Z'},
    {'X', 0x2D, "X", 'x', 'X'}, {'C', 0x2E, "C", 'c', 'C'}, {'V', 0x2F, "V", 'v', 'V'}, {'B', 0x30, "B", 'b', 'B'},
    {'N', 0x31, "N", 'n', 'N'}, {'M', 0x32, "M", 'm', 'M'}, {0xBC, 0x33, ",", ',', '<'}, {0xBE, 0x34, ".", '.', '>'},
    {0xBF, 0x35, "/", '/', '?'}, {VK_RSHIFT, 0x36, "Right Shift"}, {VK_MULTIPLY, 0x37, "Num *", '*', '*'},
    {VK_MENU, 0x38, "Alt"}, {VK_LMENU, 0x38, "Alt"}, {VK_SPACE, 0x39, "Space", ' ', ' '},
    {VK_CAPITAL, 0x3A, "Caps Lock"}, {VK_F1, 0x3B, "F1"}, {VK_F2, 0x3C, "F2"}, {VK_F3, 0x3D, "F3"}, {VK_F4, 0x3E, "F4"},
    {VK_F5, 0x3F, "F5"}, {VK_F6, 0x40, "F6"}, {VK_F7, 0x41, "F7"}, {VK_F8, 0x42, "F8"}, {VK_F9, 0x43, "F9"},
    {VK_F10, 0x44, "F10"}, {VK_PAUSE, 0x45, "Pause"}, {VK_NUMLOCK, 0x145, "Num Lock"}, {VK_SCROLL, 0x46, "Scroll Lock"},
    {VK_NUMPAD7, 0x47, "Num 7", '7', '7'}, {VK_NUMPAD8, 0x48, "Num 8", '8', '8'}, {VK_NUMPAD9, 0x49, "Num 9", '9', '9'},
    {VK_SUBTRACT, 0x4A, "Num -", '-', '-'}, {VK_NUMPAD4, 0x4B, "Num 4", '4', '4'},
    {VK_NUMPAD5, 0x4C, "Num 5", '5', '5'},
    {VK_NUMPAD6, 0x4D, "Num 6", '6', '6'}, {VK_ADD, 0x4E, "Num +", '+', '+'}, {VK_NUMPAD1, 0x4F, "Num 1", '1', '1'},
    {VK_NUMPAD2, 0x50, "Num 2", '2', '2'}, {VK_NUMPAD3, 0x51, "Num 3", '3', '3'}, {VK_NUMPAD0, 0x52, "Num 0", '0', '0'},
    {VK_DECIMAL, 0x53, "Num Del", '.', '.'}, {VK_F11, 0x57, "F11"}, {VK_F12, 0x58, "F12"},
    {VK_RCONTROL, 0x11D, "Right Ctrl"}, {VK_DIVIDE, 0x135, "Num /", '/', '/'}, {VK_SNAPSHOT, 0x137, "Prnt Scrn"},
    {VK_RMENU, 0x138, "Right Alt"}, {VK_HOME, 0x147, "Home"}, {VK_UP, 0x148, "Up"}, {VK_PRIOR, 0x149, "Page Up"},
    {VK_LEFT, 0x14B, "Left"}, {VK_RIGHT, 0x14D, "Right"}, {VK_END, 0x14F, "End"}, {VK_DOWN, 0x150, "Down"},
    {VK_NEXT, 0x151, "Page Down"}, {VK_INSERT, 0x152, "Insert"}, {VK_DELETE, 0x153, "Delete"},
    {VK_LWIN, 0x15B, "Left Windows"}, {VK_RWIN, 0x15C, "Right Windows"}, {VK_APPS, 0x15D, "Application"},
};
// clang-format on

const Key* keyOf(UINT key)
{
    for (const Key& each : kKeys)
        if (each.key == static_cast<int>(key))
            return &each;
    return nullptr;
}

bool isLetter(int key) { return key >= 'A' && key <= 'Z'; }

// The character that the key types with the keys now held; 0 for none.
char typedBy(UINT key)
{
    const Key* k = keyOf(key);
    if (!k || !k->plain)
        return 0;
    const bool shift = GetKeyState(VK_SHIFT) < 0, capitals = GetKeyState(VK_CAPITAL) & 1;
    // Ctrl without Alt makes control characters: C gives 'C' - 'A' + 1 = 3, and a digit gives
    // none. With Alt held as well, the key types what it would without Ctrl.
    if (GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0) {
        if (isLetter(k->key))
            return static_cast<char>(k->key - 'A' + 1);
        return k->key == VK_RETURN ? '\n' : k->key == VK_BACK ? 0x7F : k->key == VK_SPACE ? ' ' : 0;
    }
    // Caps Lock reverses Shift, but for letters alone: with both, A types a, while 1 still becomes
    // !.
    return shift != (capitals && isLetter(k->key)) ? k->shifted : k->plain;
}

}

BOOL TranslateMessage(const MSG* message)
{
    if (!message || message->message < WM_KEYFIRST || message->message > WM_KEYLAST)
        return FALSE;
    const bool system = message->message == WM_SYSKEYDOWN;
    // A key going up makes no character but counts as translated; other messages of the range,
    // such as WM_CHAR, give FALSE.
    if (!system && message->message != WM_KEYDOWN)
        return message->message == WM_KEYUP || message->message == WM_SYSKEYUP;
    // The character comes as text of its own, so posting one here would type it twice. The flag
    // records that the key was meant for typing.
    if (message->lParam & user::kMuteKey) {
        user::TheInput().takesText = true;
        return TRUE;
    }
    // With Alt it stays a system character. The lParam passes unchanged, so the character keeps
    // the key's scan code and repeat bit.
    if (const char typed = typedBy(static_cast<UINT>(message->wParam)))
        PostMessage(message->hwnd, system ? WM_SYSCHAR : WM_CHAR, static_cast<BYTE>(typed), message->lParam);
    return TRUE;
}

int GetKeyNameText(LONG details, LPSTR text, int size)
{
    // Bits 16 to 23 hold the scan code, bit 24 the extended flag: 0x011D0000 gives 0x11D, Right
    // Ctrl, and 0x001D0000 gives Ctrl.
    const UINT scan = static_cast<UINT>(details) >> 16 & 0x1FF; // with the extended bit
    for (const Key& each : kKeys)
        if (each.scan == scan && text && size > 0)
            return snprintf(text, static_cast<size_t>(size), "%s", each.name);
    return 0;
}

UINT MapVirtualKey(UINT code, UINT how)
{
    const Key* k = keyOf(code);
    switch (how) {
    // The extended bit is dropped: Right Ctrl gives 0x1D, just as Ctrl does.
    case 0: return k ? k->scan & 0xFF : 0;
    // Letters give their capital, though their plain character is small: A gives 65, not 97.
    case 2: return k ? static_cast<BYTE>(isLetter(k->key) ? k->key : k->plain) : 0;
    }
    // Here the code is a scan code without its extended bit: 0x47 finds Num 7, which stands before
    // Home in the table.
    for (const Key& each : kKeys)
        if ((each.scan & 0xFF) == code)
            return static_cast<UINT>(each.key);
    return 0;
}
