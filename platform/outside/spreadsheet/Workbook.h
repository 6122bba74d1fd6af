// What the spreadsheet keeps: workbooks of sheets with cells, looks, merged areas and pictures. Texts are UTF-8, rows
// and columns count from 0.
#pragma once

#include "win/types.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace outside::spreadsheet {

constexpr int kRows = 65536, kColumns = 256;
constexpr size_t kMostSheets = 255;
constexpr COLORREF kAutomatic = CLR_DEFAULT; // no colour was chosen

// What the program says no to; the client gets it as an exception with the program's own number.
struct Refusal
{
    const char* why; // GBK
};

struct Style
{
    std::string format; // of numbers; empty: as fits the value, "@": texts only
    COLORREF colour = kAutomatic, fill = kAutomatic;
    LONG alignment = 1; // the program's own numbers
    bool bold = false;
    auto operator<=>(const Style&) const = default;
};

enum class Kind : BYTE { Nothing, Number, Text, Truth };

struct Value
{
    Kind kind = Kind::Nothing;
    double number = 0;
    std::string text;
};

struct Cell // there are millions
{
    Kind kind = Kind::Nothing;
    WORD style = 0; // in the workbook's list
    union {
        double number = 0; // of a truth 1 or 0
        const char* text;  // its sheet keeps it
    };
};

// Texts that stay where they are until all go together.
class Texts
{
public:
    const char* Keep(std::string_view);

private:
    std::vector<std::unique_ptr<char[]>> m_blocks;
    char* m_free = nullptr;
    size_t m_left = 0;
};

struct Area
{
    int top, left, bottom, right; // all inside
    bool Meets(const Area& o) const { return top <= o.bottom && o.top <= bottom && left <= o.right && o.left <= right; }
    bool IsOneCell() const { return top == bottom && left == right; }
    bool operator==(const Area&) const = default;
};

struct Box
{
    double left, top, width, height; // points
};

struct Picture
{
    std::string png;
    SIZE pixels;
    Box place;
};

class Workbook;
class Sheet
{
public:
    Sheet(Workbook& workbook, std::string sheetName) : book(workbook), name(std::move(sheetName)) {}
    Sheet(const Sheet&) = delete;
    Sheet& operator=(const Sheet&) = delete;

    void Put(const Area&, const Value&);
    void Type(const Area&, std::string text); // as if typed into each cell
    template <class Change> void SetStyle(const Area& area, Change change);
    void SetColumnWidth(const Area&, double characters);
    void Merge(const Area&);
    void Split(const Area&);                            // ends the merges that it meets
    void AddPicture(std::string_view file, const Box&); // the bytes of a picture file

    Box BoxOf(const Area&) const;

    Workbook& book;
    std::string name;
    std::vector<std::vector<Cell>> rows; // each as long as it needs to be
    std::map<int, double> widths;        // in characters, of columns that are not as wide as usual
    std::vector<Area> merges;
    std::vector<std::unique_ptr<Picture>> pictures;
    Area selected {};
    SIZE frozen {}; // columns and rows that stay in sight

private:
    Cell& Reach(int row, int column);
    void Put(Cell&, const Value&);

    Texts m_texts;
};

class Workbook
{
public:
    explicit Workbook(size_t sheetCount);

    void Rename(Sheet&, std::string name);
    WORD StyleOf(const Style&);                        // its place in the list
    void SaveAs(const std::string& machinePath) const; // the file is replaced once the new one is whole

    std::vector<std::unique_ptr<Sheet>> sheets;
    std::vector<Style> styles {Style()};
    size_t active = 0;
    bool isOpen = true;

private:
    std::map<Style, WORD> m_styles {{Style(), 0}};
};

// What a text means when it is typed into a cell; `format` becomes the one that shows it so again.
Value Typed(std::string text, std::string& format);

template <class Change> void Sheet::SetStyle(const Area& area, Change change)
{
    // Cells that looked alike look alike again.
    int from = -1;
    WORD to = 0;
    for (int row = area.top; row <= area.bottom; ++row)
        for (int column = area.left; column <= area.right; ++column) {
            WORD& style = Reach(row, column).style;
            if (style != from) {
                from = style;
                Style changed = book.styles[style];
                change(changed);
                to = book.StyleOf(changed);
            }
            style = to;
        }
}
}
