// Dialogs, menus and strings as people write them: a line a thing, words parted by blanks, texts in double quotes,
// notes behind "#".
//
//     size 185 67                             popup "自动跟盘"
//     font 8 "宋体"                               32771 "自动跟买盘"
//     style WS_CHILD WS_VISIBLE                  separator
//     static 7015  4 2 20 8  "卖五" SS_RIGHT      32772 "取消" MF_GRAYED
//     "SysMonthCal32" 101  0 0 99 60  ""      end
//
// A control's line has its class, id, place in dialog units, text and styles; it is a visible child unless "hidden"
// says otherwise. A menu's pop-ups nest until their "end". Styles are named as in code, or numbers.
#pragma once

#include "win/kernel.h"
#include "win/user.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace kernel {

struct DialogItem
{
    std::string className, text;
    UINT id = 0;
    int x = 0, y = 0, width = 0, height = 0; // dialog units
    DWORD style = 0, exStyle = 0;
};

struct DialogTemplate
{
    std::string caption, font;
    int fontSize = 8;                        // points
    int x = 0, y = 0, width = 0, height = 0; // dialog units, of the client area
    DWORD style = 0, exStyle = 0;
    std::vector<DialogItem> items;
};

struct MenuTemplateItem
{
    std::string text;
    UINT id = 0, flags = 0; // MF_ values; MF_POPUP with items, MF_SEPARATOR
    std::vector<MenuTemplateItem> items;
};

// Nothing when the module (null: the program) has no such resource, or its text makes no sense: a line on the debug
// output then says where.
std::optional<DialogTemplate> LoadDialogTemplate(HINSTANCE, LPCSTR name);
std::optional<std::vector<MenuTemplateItem>> LoadMenuTemplate(HINSTANCE, LPCSTR name);

// A tool bar is its pictures' size and then a command or "separator" a line. Programs read it as they know it: words
// for the version, the size, the number of buttons, and each one's command, 0 for a separator.
//
//     size 16 15
//     57600
//     separator
std::string PackToolBar(std::string_view);

struct TextWord
{
    std::string text;
    bool quoted = false;
    int Number() const { return static_cast<int>(strtol(text.c_str(), nullptr, 0)); }
};
typedef std::vector<TextWord> TextLine;
std::vector<TextLine> ReadLines(std::string_view gbk); // empty lines too
}
