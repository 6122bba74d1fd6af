/*
 * Translates a key as SDL reports it into a Windows virtual key. VirtualKey first tries the moves
 * on the number pad, then the ranges that can be reckoned, then the table of single keys, and last
 * the signs by their place on the board. It keeps no state, and 0 means that the key is not known.
 */
#include "screen/RealKeys.h"

#include "win/messages.h"

#include <SDL.h>

#include <span>

namespace screen {
namespace {

struct Pair
{
    // In kSigns the first number is a scancode, in the other tables a key code.
    int key, virtualKey;
};
// clang-format off
constexpr Pair kKeys[] = {
    {SDLK_BACKSPACE, VK_BACK}, {SDLK_TAB, VK_TAB}, {SDLK_RETURN, VK_RETURN}, {SDLK_KP_ENTER, VK_RETURN},
    {SDLK_LSHIFT, VK_LSHIFT}, {SDLK_RSHIFT, VK_RSHIFT}, {SDLK_LCTRL, VK_LCONTROL}, {SDLK_RCTRL, VK_RCONTROL},
    {SDLK_LALT, VK_LMENU}, {SDLK_RALT, VK_RMENU}, {SDLK_LGUI, VK_LWIN}, {SDLK_RGUI, VK_RWIN},
    {SDLK_APPLICATION, VK_APPS}, {SDLK_PAUSE, VK_PAUSE}, {SDLK_CAPSLOCK, VK_CAPITAL}, {SDLK_ESCAPE, VK_ESCAPE},
    {SDLK_PAGEUP, VK_PRIOR}, {SDLK_PAGEDOWN, VK_NEXT}, {SDLK_END, VK_END}, {SDLK_HOME, VK_HOME},
    {SDLK_LEFT, VK_LEFT}, {SDLK_UP, VK_UP}, {SDLK_RIGHT, VK_RIGHT}, {SDLK_DOWN, VK_DOWN},
    {SDLK_PRINTSCREEN, VK_SNAPSHOT}, {SDLK_INSERT, VK_INSERT}, {SDLK_DELETE, VK_DELETE}, {SDLK_HELP, VK_HELP},
    {SDLK_NUMLOCKCLEAR, VK_NUMLOCK}, {SDLK_SCROLLLOCK, VK_SCROLL}, {SDLK_KP_MULTIPLY, VK_MULTIPLY},
    {SDLK_KP_PLUS, VK_ADD}, {SDLK_KP_MINUS, VK_SUBTRACT}, {SDLK_KP_PERIOD, VK_DECIMAL}, {SDLK_KP_DIVIDE, VK_DIVIDE},
    {SDLK_KP_0, VK_NUMPAD0},
};
// clang-format on

// What stands below the numbers of the pad.
constexpr Pair kPadMoves[] = {
    {SDLK_KP_0, VK_INSERT}, {SDLK_KP_1, VK_END},   {SDLK_KP_2, VK_DOWN},        {SDLK_KP_3, VK_NEXT},
    {SDLK_KP_4, VK_LEFT},   {SDLK_KP_5, VK_CLEAR}, {SDLK_KP_6, VK_RIGHT},       {SDLK_KP_7, VK_HOME},
    {SDLK_KP_8, VK_UP},     {SDLK_KP_9, VK_PRIOR}, {SDLK_KP_PERIOD, VK_DELETE},
};

// Keys with signs keep their place on the board, whatever they are labelled.
// clang-format off
constexpr Pair kSigns[] = {
    {SDL_SCANCODE_SEMICOLON, 0xBA}, {SDL_SCANCODE_EQUALS, 0xBB}, {SDL_SCANCODE_COMMA, 0xBC},
    {SDL_SCANCODE_MINUS, 0xBD}, {SDL_SCANCODE_PERIOD, 0xBE}, {SDL_SCANCODE_SLASH, 0xBF}, {SDL_SCANCODE_GRAVE, 0xC0},
    {SDL_SCANCODE_LEFTBRACKET, 0xDB}, {SDL_SCANCODE_BACKSLASH, 0xDC}, {SDL_SCANCODE_RIGHTBRACKET, 0xDD},
    {SDL_SCANCODE_APOSTROPHE, 0xDE},
};
// clang-format on

int find(std::span<const Pair> pairs, int key)
{
    for (const Pair& pair : pairs)
        if (pair.key == key)
            return pair.virtualKey;
    // Free to mean nothing found, as no table holds a virtual key 0.
    return 0;
}

}

int VirtualKey(int key, int scancode, bool padTypesNumbers)
{
    // Must come first, since the pad's 0 and period stand in kKeys as well: SDLK_KP_0 is VK_INSERT
    // here, but VK_NUMPAD0 when the pad types numbers.
    if (const int move = padTypesNumbers ? 0 : find(kPadMoves, key))
        return move;
    // SDL names letters by the small one, Windows by the capital: 'c', 99, becomes 67.
    if (key >= 'a' && key <= 'z')
        return key - 'a' + 'A';
    if ((key >= '0' && key <= '9') || key == ' ')
        return key;
    if (key >= SDLK_F1 && key <= SDLK_F12)
        return VK_F1 + key - SDLK_F1;
    // SDL counts the pad from 1 to 9 and puts 0 behind, which is why 0 has its own entry in kKeys.
    // SDLK_KP_3 gives VK_NUMPAD1 + 2.
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9)
        return VK_NUMPAD1 + key - SDLK_KP_1;
    const int known = find(kKeys, key);
    // Letters and digits have been dealt with above, so a letter that lies where others have a
    // sign remains a letter.
    return known ? known : find(kSigns, scancode);
}
}
