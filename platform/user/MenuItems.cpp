/*
 * Turns one menu item into sizes and then into pixels. MeasurePlain gives the widths of text and
 * short cut apart, so that a caller can take the widest of each over a column and hand them to
 * PlainWidth and ShortcutLeft; these rest on the same column constants as the painting and must
 * change with it. PaintPlain fills the background and then draws mark, text or picture in a saved
 * context, so that the caller's font and colours come back. PaintMenuSign draws ticks, dots and
 * arrows as single characters of the Marlett font.
 */
#include "user/MenuItems.h"

#include <algorithm>

namespace user {
namespace {

constexpr int kMarks = 20; // the column of ticks and dots, and where texts begin
constexpr int kArrow = 17; // the column of sub-menu arrows
constexpr int kGap = 16;   // between texts and short cuts
constexpr int kSeparator = 9;

// Without a tab, find gives npos and substr keeps the whole text. The view points into the item
// and must not outlive it.
std::string_view textOf(const MenuItem& item) { return std::string_view(item.text).substr(0, item.text.find('\t')); }

std::string_view shortcutOf(const MenuItem& item)
{
    const size_t tab = item.text.find('\t');
    return tab == item.text.npos ? std::string_view() : std::string_view(item.text).substr(tab + 1);
}

SIZE extentOf(HDC dc, std::string_view text)
{
    RECT r {};
    // DT_CALCRECT draws nothing and only sets the rectangle; as it starts at 0, right and bottom
    // are the extent. The ampersand of a mnemonic takes no width.
    DrawText(dc, text.data(), static_cast<int>(text.size()), &r, DT_SINGLELINE | DT_CALCRECT);
    return {r.right, r.bottom};
}

SIZE sizeOf(HBITMAP picture)
{
    BITMAP record {};
    GetObject(picture, sizeof record, &record);
    return {record.bmWidth, record.bmHeight};
}

void paintPicture(HDC dc, HBITMAP picture, const RECT& place)
{
    const SIZE size = sizeOf(picture);
    const HDC source = CreateCompatibleDC(dc);
    const HGDIOBJ before = SelectObject(source, picture);
    // Centred both ways: 13 pixels in a place from 0 to 20 begin at (20 - 13) / 2 = 3. A larger
    // picture sticks out on both sides.
    BitBlt(dc, (place.left + place.right - size.cx) / 2, (place.top + place.bottom - size.cy) / 2, size.cx, size.cy,
           source, 0, 0, SRCCOPY);
    // The picture must leave the context before that is deleted, as a bitmap can be in one context
    // only.
    SelectObject(source, before);
    DeleteDC(source);
}

// A tick, a dot or the caller's own picture. One-colour pictures take the context's colours.
void paintMark(HDC dc, const MenuItem& item, const RECT& place)
{
    const bool checked = item.state & MF_CHECKED;
    const int middle = (place.top + place.bottom) / 2;
    const RECT cell {place.left + 3, middle - kCheckSide / 2, place.left + 3 + kCheckSide,
                     middle - kCheckSide / 2 + kCheckSide};
    // An unchecked item shows its own picture too, if it has one. A checked item without a picture
    // for that state gets the tick or the dot.
    if (const HBITMAP picture = checked ? item.checked : item.unchecked)
        paintPicture(dc, picture, cell);
    else if (checked)
        PaintMenuSign(dc, item.type & MFT_RADIOCHECK ? 'i' : 'b', cell, GetTextColor(dc));
}

void paintTexts(HDC dc, const MenuItem& item, const RECT& place, const ItemLook& look)
{
    // DT_HIDEPREFIX takes away the underline, while the ampersand is still left out of the text.
    const UINT format = DT_SINGLELINE | DT_VCENTER | (look.hidesKeys ? DT_HIDEPREFIX : 0);
    const auto write = [&](std::string_view text, int left) {
        RECT r {left, place.top, place.right, place.bottom};
        DrawText(dc, text.data(), static_cast<int>(text.size()), &r, format);
    };
    write(textOf(item), place.left + kMarks);
    write(shortcutOf(item), place.left + look.shortcut);
}

void paintContent(HDC dc, const MenuItem& item, const RECT& place, const ItemLook& look, COLORREF colour)
{
    SetTextColor(dc, colour);
    paintMark(dc, item, place);
    // The picture stands between the columns of marks and arrows, the room that PlainWidth adds
    // around it.
    if (item.type & MF_BITMAP)
        paintPicture(dc, item.picture, {place.left + kMarks, place.top, place.right - kArrow, place.bottom});
    else
        paintTexts(dc, item, place, look);
}

void paintSeparator(HDC dc, const RECT& place)
{
    // In a place from 0 to 9 the line begins at 9 / 2 - 1 = 3.
    RECT line {place.left + 1, (place.top + place.bottom) / 2 - 1, place.right - 1, place.bottom};
    DrawEdge(dc, &line, EDGE_ETCHED, BF_TOP);
}

}

HFONT MenuFont(bool bold)
{
    static const auto make = [](int weight) {
        NONCLIENTMETRICS metrics {sizeof metrics};
        SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
        metrics.lfMenuFont.lfWeight = weight;
        return CreateFontIndirect(&metrics.lfMenuFont);
    };
    // Both fonts are made at the first call and kept, so callers must not delete them, and later
    // changes of the system's menu font do not show.
    static const HFONT plain = make(FW_NORMAL), heavy = make(FW_BOLD);
    return bold ? heavy : plain;
}

HBRUSH MenuBrush(HMENU handle)
{
    const Menu* menu = FindMenu(handle);
    return menu && menu->background ? menu->background : GetSysColorBrush(COLOR_MENU);
}

PlainSize MeasurePlain(const MenuItem& item)
{
    if (item.type & MF_SEPARATOR)
        return {0, 0, kSeparator};
    if (item.type & MF_BITMAP) {
        // The picture's width is reported as that of a text, which gives it the same columns on
        // both sides.
        const SIZE size = sizeOf(item.picture);
        return {size.cx, 0, std::max(size.cy + 2, kCheckSide + 4)};
    }
    const HDC dc = CreateCompatibleDC(nullptr);
    // A default item is bold and thus wider, so it is measured in the font that PaintPlain will
    // use.
    const HGDIOBJ font = SelectObject(dc, MenuFont(item.state & MF_DEFAULT));
    const SIZE text = extentOf(dc, textOf(item)), shortcut = extentOf(dc, shortcutOf(item));
    SelectObject(dc, font);
    DeleteDC(dc);
    return {text.cx, shortcut.cx, std::max(text.cy + 7, kCheckSide + 4)};
}

// Text of 50 and a short cut of 30 give 20 + 50 + 16 + 30 + 17 = 133, and the short cut begins at
// 86. Without a short cut the gap goes as well: 87.
int PlainWidth(int text, int shortcut) { return kMarks + text + (shortcut ? kGap + shortcut : 0) + kArrow; }
int ShortcutLeft(int text) { return kMarks + text + kGap; }

void PaintPlain(HDC dc, const MenuItem& item, const RECT& place, HBRUSH background, const ItemLook& look)
{
    FillRect(dc, &place, look.selected ? GetSysColorBrush(COLOR_HIGHLIGHT) : background);
    if (item.type & MF_SEPARATOR) {
        paintSeparator(dc, place);
        return;
    }
    const int saved = SaveDC(dc);
    SelectObject(dc, MenuFont(item.state & MF_DEFAULT));
    SetBkMode(dc, TRANSPARENT);
    // Texts are drawn transparent; this colour is for one-colour pictures, whose set bits take it
    // in BitBlt.
    SetBkColor(dc, GetSysColor(look.selected ? COLOR_HIGHLIGHT : COLOR_MENU));
    if (!(item.state & (MF_GRAYED | MF_DISABLED))) {
        paintContent(dc, item, place, look, GetSysColor(look.selected ? COLOR_HIGHLIGHTTEXT : COLOR_MENUTEXT));
    } else {
        // A light copy, one pixel to the right and below, goes under the grey one. On the
        // highlight only the grey one is drawn.
        if (!look.selected) { // engraved
            RECT below = place;
            OffsetRect(&below, 1, 1);
            paintContent(dc, item, below, look, GetSysColor(COLOR_3DHILIGHT));
        }
        paintContent(dc, item, place, look, GetSysColor(COLOR_GRAYTEXT));
    }
    RestoreDC(dc, saved);
}

void PaintMenuSign(HDC dc, char marlett, const RECT& cell, COLORREF colour)
{
    LOGFONT look {};
    // A negative height asks for the height of the characters without their inner leading: a cell
    // of 13 gives -13.
    look.lfHeight = cell.top - cell.bottom;
    look.lfCharSet = DEFAULT_CHARSET;
    lstrcpyn(look.lfFaceName, "Marlett", sizeof look.lfFaceName);
    const HFONT font = CreateFontIndirect(&look);
    const int saved = SaveDC(dc);
    SelectObject(dc, font);
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, colour);
    TextOut(dc, cell.left, cell.top, &marlett, 1);
    // This also takes the font out of the context, which must happen before it is deleted.
    RestoreDC(dc, saved);
    DeleteObject(font);
}

void PaintSubmenuArrow(HDC dc, const RECT& item, bool enabled)
{
    const int top = (item.top + item.bottom - kCheckSide) / 2;
    const RECT cell {item.right - kCheckSide - 2, top, item.right - 2, top + kCheckSide};
    // Reads what is painted already, so the item must be drawn first.
    const COLORREF below = GetPixel(dc, cell.left, cell.top);
    // The weights add up to 10, so 1280 is about half of the greatest sum, 2550. Grey of 192 gives
    // 1920 and a black arrow, dark blue (0, 0, 128) gives 128 and a white one.
    const bool isDark = GetRValue(below) * 3 + GetGValue(below) * 6 + GetBValue(below) < 1280;
    PaintMenuSign(dc, '8', cell, !enabled ? GetSysColor(COLOR_GRAYTEXT) : isDark ? RGB(255, 255, 255) : RGB(0, 0, 0));
}
}
