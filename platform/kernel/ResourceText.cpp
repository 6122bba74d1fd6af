#include "kernel/ResourceText.h"

#include "commctrl.h"
#include "kernel/Characters.h"
#include "win/crt.h"

#include <algorithm>
#include <stdexcept>

namespace kernel {
namespace {

struct StyleName
{
    const char* name;
    DWORD value;
};
#define NAME(style) \
    { \
#style, style \
    }
// clang-format off
constexpr StyleName kStyles[] = {NAME(WS_POPUP), NAME(WS_CHILD), NAME(WS_VISIBLE), NAME(WS_DISABLED),
    NAME(WS_CLIPSIBLINGS), NAME(WS_CLIPCHILDREN), NAME(WS_CAPTION), NAME(WS_BORDER), NAME(WS_DLGFRAME),
    NAME(WS_VSCROLL), NAME(WS_HSCROLL), NAME(WS_SYSMENU), NAME(WS_THICKFRAME), NAME(WS_GROUP),
    NAME(WS_TABSTOP), NAME(WS_MINIMIZEBOX), NAME(WS_MAXIMIZEBOX), NAME(DS_3DLOOK), NAME(DS_SETFONT),
    NAME(DS_MODALFRAME), NAME(DS_CONTROL), NAME(DS_CENTER), NAME(SS_LEFT), NAME(SS_CENTER), NAME(SS_RIGHT),
    NAME(SS_ICON), NAME(SS_BITMAP), NAME(SS_OWNERDRAW), NAME(SS_NOTIFY), NAME(SS_CENTERIMAGE),
    NAME(SS_NOPREFIX), NAME(SS_SUNKEN), NAME(SS_ETCHEDHORZ), NAME(SS_ETCHEDVERT), NAME(SS_ETCHEDFRAME),
    NAME(SS_BLACKFRAME), NAME(SS_GRAYRECT), NAME(SS_LEFTNOWORDWRAP), NAME(BS_PUSHBUTTON), NAME(BS_DEFPUSHBUTTON),
    NAME(BS_AUTOCHECKBOX), NAME(BS_AUTORADIOBUTTON), NAME(BS_AUTO3STATE), NAME(BS_CHECKBOX),
    NAME(BS_RADIOBUTTON), NAME(BS_GROUPBOX), NAME(BS_OWNERDRAW), NAME(BS_PUSHLIKE), NAME(BS_FLAT),
    NAME(BS_MULTILINE), NAME(BS_LEFT), NAME(BS_CENTER), NAME(BS_RIGHT), NAME(ES_LEFT), NAME(ES_CENTER),
    NAME(ES_RIGHT), NAME(ES_MULTILINE), NAME(ES_PASSWORD), NAME(ES_AUTOVSCROLL), NAME(ES_AUTOHSCROLL),
    NAME(ES_NOHIDESEL), NAME(ES_READONLY), NAME(ES_WANTRETURN), NAME(ES_NUMBER), NAME(LBS_NOTIFY),
    NAME(LBS_SORT), NAME(LBS_MULTIPLESEL), NAME(LBS_OWNERDRAWFIXED), NAME(LBS_HASSTRINGS),
    NAME(LBS_NOINTEGRALHEIGHT), NAME(LBS_EXTENDEDSEL), NAME(LBS_STANDARD), NAME(CBS_SIMPLE),
    NAME(CBS_DROPDOWN), NAME(CBS_DROPDOWNLIST), NAME(CBS_AUTOHSCROLL), NAME(CBS_SORT),
    NAME(CBS_OWNERDRAWFIXED), NAME(CBS_HASSTRINGS), NAME(SBS_HORZ), NAME(SBS_VERT), NAME(UDS_SETBUDDYINT),
    NAME(UDS_ALIGNRIGHT), NAME(UDS_AUTOBUDDY), NAME(UDS_ARROWKEYS), NAME(MF_GRAYED), NAME(MF_CHECKED),
    NAME(MF_DEFAULT), NAME(MF_MENUBREAK), NAME(MF_MENUBARBREAK)};
// clang-format on
constexpr StyleName kExtendedStyles[] = {
    NAME(WS_EX_CLIENTEDGE),  NAME(WS_EX_STATICEDGE),    NAME(WS_EX_TOOLWINDOW),    NAME(WS_EX_TOPMOST),
    NAME(WS_EX_TRANSPARENT), NAME(WS_EX_CONTROLPARENT), NAME(WS_EX_DLGMODALFRAME), NAME(WS_EX_NOPARENTNOTIFY)};
#undef NAME

// A control's first word, unless it is a class name in quotes.
constexpr struct
{
    const char* word;
    const char* className;
} kClasses[] = {{"static", "Static"},   {"button", "Button"},     {"edit", "Edit"},
                {"listbox", "ListBox"}, {"combobox", "ComboBox"}, {"scrollbar", "ScrollBar"}};

[[noreturn]] void refuse(const std::string& what) { throw std::runtime_error(what); }

template <size_t N> const StyleName* find(const StyleName (&names)[N], const std::string& word)
{
    const auto found =
        std::find_if(std::begin(names), std::end(names), [&](const StyleName& style) { return word == style.name; });
    return found == std::end(names) ? nullptr : found;
}

const TextWord& wordAt(const TextLine& line, size_t index)
{
    if (index >= line.size())
        refuse("something is missing behind " + line.back().text);
    return line[index];
}

int numberAt(const TextLine& line, size_t index)
{
    const std::string& text = wordAt(line, index).text;
    char* end;
    const long number = strtol(text.c_str(), &end, 0);
    if (text.empty() || *end)
        refuse(text + " should be a number");
    return static_cast<int>(number);
}

void readStyles(const TextLine& line, size_t from, DWORD& style, DWORD* exStyle = nullptr)
{
    for (size_t i = from; i < line.size(); ++i) {
        const std::string& word = line[i].text;
        if (const StyleName* plain = find(kStyles, word))
            style |= plain->value;
        else if (const StyleName* extended = exStyle ? find(kExtendedStyles, word) : nullptr)
            *exStyle |= extended->value;
        else if (word == "hidden")
            style &= ~WS_VISIBLE;
        else
            style |= numberAt(line, i);
    }
}

DialogItem readControl(const TextLine& line)
{
    DialogItem item;
    if (line[0].quoted) {
        item.className = line[0].text;
    } else {
        const auto known = std::find_if(std::begin(kClasses), std::end(kClasses),
                                        [&](const auto& entry) { return line[0].text == entry.word; });
        if (known == std::end(kClasses))
            refuse(line[0].text + " is no control");
        item.className = known->className;
    }
    item.id = numberAt(line, 1);
    item.x = numberAt(line, 2);
    item.y = numberAt(line, 3);
    item.width = numberAt(line, 4);
    item.height = numberAt(line, 5);
    item.text = wordAt(line, 6).text;
    item.style = WS_CHILD | WS_VISIBLE;
    readStyles(line, 7, item.style, &item.exStyle);
    return item;
}

void readDialogLine(DialogTemplate& dialog, const TextLine& line)
{
    const std::string what = line[0].quoted ? "" : line[0].text;
    if (what == "size") {
        dialog.width = numberAt(line, 1);
        dialog.height = numberAt(line, 2);
    } else if (what == "at") {
        dialog.x = numberAt(line, 1);
        dialog.y = numberAt(line, 2);
    } else if (what == "font") {
        dialog.fontSize = numberAt(line, 1);
        dialog.font = wordAt(line, 2).text;
        dialog.style |= DS_SETFONT;
    } else if (what == "caption") {
        dialog.caption = wordAt(line, 1).text;
    } else if (what == "style") {
        readStyles(line, 1, dialog.style, &dialog.exStyle);
    } else {
        dialog.items.push_back(readControl(line));
    }
}

// Takes the lines up to the "end" of this pop-up, or to the last one.
std::vector<MenuTemplateItem> readMenu(const std::vector<TextLine>& lines, size_t& at, bool inside)
{
    std::vector<MenuTemplateItem> items;
    while (at < lines.size()) {
        const TextLine& line = lines[at++];
        if (line.empty())
            continue;
        MenuTemplateItem item;
        if (line[0].text == "end") {
            if (!inside)
                refuse("end without popup");
            return items;
        }
        if (line[0].text == "separator") {
            item.flags = MF_SEPARATOR;
        } else {
            const bool popup = line[0].text == "popup";
            item.text = wordAt(line, 1).text;
            DWORD flags = popup ? MF_POPUP : 0;
            readStyles(line, 2, flags);
            item.flags = flags;
            if (popup)
                item.items = readMenu(lines, at, true);
            else
                item.id = numberAt(line, 0);
        }
        items.push_back(std::move(item));
    }
    if (inside)
        refuse("popup without end");
    return items;
}

// Reads a resource's text with the function; what is wrong in it is said once, with its name.
template <class Read>
auto load(HINSTANCE module, LPCSTR name, LPCSTR type, Read read)
    -> std::optional<decltype(read(std::vector<TextLine>()))>
{
    const HRSRC resource = FindResource(module, name, type);
    if (!resource)
        return std::nullopt;
    try {
        return read(ReadLines({static_cast<const char*>(LockResource(LoadResource(module, resource))),
                               SizeofResource(module, resource)}));
    } catch (const std::runtime_error& fault) {
        const std::string place = IS_INTRESOURCE(name) ? std::to_string(LOWORD(name)) : name;
        OutputDebugString(("Resource " + place + ": " + fault.what() + "\n").c_str());
        return std::nullopt;
    }
}

char unescaped(char c) { return c == 't' ? '\t' : c == 'n' ? '\n' : c; }

}

std::optional<DialogTemplate> LoadDialogTemplate(HINSTANCE module, LPCSTR name)
{
    return load(module, name, RT_DIALOG, [](const std::vector<TextLine>& lines) {
        DialogTemplate dialog;
        for (const TextLine& line : lines)
            if (!line.empty())
                readDialogLine(dialog, line);
        return dialog;
    });
}

std::optional<std::vector<MenuTemplateItem>> LoadMenuTemplate(HINSTANCE module, LPCSTR name)
{
    return load(module, name, RT_MENU, [](const std::vector<TextLine>& lines) {
        size_t at = 0;
        return readMenu(lines, at, false);
    });
}

std::string PackToolBar(std::string_view text)
{
    std::vector<WORD> words {1, 16, 15, 0};
    for (const TextLine& line : ReadLines(text)) {
        if (line.empty())
            continue;
        if (line[0].text == "size" && line.size() == 3) {
            words[1] = static_cast<WORD>(line[1].Number());
            words[2] = static_cast<WORD>(line[2].Number());
        } else {
            words.push_back(static_cast<WORD>(line[0].Number())); // "separator" is none
        }
    }
    words[3] = static_cast<WORD>(words.size() - 4);
    return {reinterpret_cast<const char*>(words.data()), words.size() * sizeof(WORD)};
}

std::vector<TextLine> ReadLines(std::string_view text)
{
    const std::string whole(text);
    std::vector<TextLine> lines(1);
    for (const char* p = whole.c_str(); *p;) {
        if (*p == '\n') {
            lines.emplace_back();
            ++p;
        } else if (isspace(static_cast<BYTE>(*p))) {
            ++p;
        } else if (*p == '#') {
            p += strcspn(p, "\n");
        } else if (*p == '"') {
            TextWord word {"", true};
            for (++p; *p && *p != '"' && *p != '\n';) {
                if (*p == '\\' && p[1] && p[1] != '\n') {
                    word.text += unescaped(p[1]);
                    p += 2;
                    continue;
                }
                const int length = CharacterLength(p);
                word.text.append(p, length);
                p += length;
            }
            p += *p == '"';
            lines.back().push_back(std::move(word));
        } else {
            const size_t length = strcspn(p, " \t\r\n\"#");
            lines.back().push_back({std::string(p, length)});
            p += length;
        }
    }
    return lines;
}
}
