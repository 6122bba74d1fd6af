// Writes a workbook row by row, as a file that spreadsheet programs open whatever its name ends with.
#include "kernel/StoredFiles.h"
#include "kernel/WholeFiles.h"
#include "outside/spreadsheet/Workbook.h"

#include <cmath>
#include <sys/mman.h>
#include <unistd.h>
#include <xlsxwriter.h>

namespace outside::spreadsheet {
namespace {

// The inverse of kPointsPerPixel in Sheet.cpp: a default column of 48 points is 64 pixels wide.
constexpr double kPixelsPerPoint = 96.0 / 72;

// The numbers that clients pass for HorizontalAlignment, as Style keeps them.
constexpr struct
{
    LONG number;
    lxw_format_alignments alignment;
} kAlignments[] = {{-4131, LXW_ALIGN_LEFT}, {-4108, LXW_ALIGN_CENTER}, {-4152, LXW_ALIGN_RIGHT}};

lxw_color_t colourOf(COLORREF colour)
{
    // COLORREF has red in its lowest byte, the library in its highest: 0x0000FF, pure red, becomes
    // 0xFF0000.
    const lxw_color_t rgb = GetRValue(colour) << 16 | GetGValue(colour) << 8 | GetBValue(colour);
    // The library reads 0 as "no colour set" and has a value of its own for black, without which
    // black would be dropped.
    return rgb ? rgb : lxw_color_t(LXW_COLOR_BLACK);
}

lxw_format* formatOf(lxw_workbook* book, const Style& style)
{
    // With a null format the library writes no blank cells, so unused cells between others take no
    // room in the file.
    if (style == Style())
        return nullptr;
    lxw_format* const format = workbook_add_format(book);
    if (!style.format.empty())
        format_set_num_format(format, style.format.c_str());
    if (style.bold)
        format_set_bold(format);
    if (style.colour != kAutomatic)
        format_set_font_color(format, colourOf(style.colour));
    if (style.fill != kAutomatic) {
        format_set_pattern(format, LXW_PATTERN_SOLID);
        format_set_bg_color(format, colourOf(style.fill));
    }
    for (const auto& known : kAlignments)
        if (known.number == style.alignment)
            format_set_align(format, known.alignment);
    return format;
}

void writeCell(lxw_worksheet* out, int row, int column, const Cell& cell, lxw_format* format)
{
    const auto at = static_cast<lxw_col_t>(column);
    switch (cell.kind) {
    case Kind::Number: worksheet_write_number(out, row, at, cell.number, format); break;
    case Kind::Text: worksheet_write_string(out, row, at, cell.text, format); break;
    case Kind::Truth: worksheet_write_boolean(out, row, at, cell.number != 0, format); break;
    case Kind::Nothing: worksheet_write_blank(out, row, at, format); break; // nothing without a format
    }
}

// The library's own function writes blank cells too, and so would go back to rows that have been written.
void writeMerge(lxw_worksheet* out, const Area& area)
{
    auto* const merged = static_cast<lxw_merged_range*>(calloc(1, sizeof(lxw_merged_range))); // the library frees it
    if (!merged)
        throw std::bad_alloc();
    merged->first_row = area.top;
    merged->last_row = area.bottom;
    merged->first_col = static_cast<lxw_col_t>(area.left);
    merged->last_col = static_cast<lxw_col_t>(area.right);
    // List and count belong together in the library's worksheet and must grow together. Only the
    // area is noted here: the covered cells were emptied by Sheet::Merge, kept their styles, and
    // are written with their rows.
    STAILQ_INSERT_TAIL(out->merged_ranges, merged, list_pointers);
    ++out->merged_range_count;
}

void writePicture(lxw_worksheet* out, const Picture& picture)
{
    lxw_image_options options {};
    // The picture hangs on cell A1, so the offsets are its whole distance from the corner of the
    // sheet.
    options.x_offset = static_cast<int>(std::lround(picture.place.left * kPixelsPerPoint));
    options.y_offset = static_cast<int>(std::lround(picture.place.top * kPixelsPerPoint));
    // Wanted pixels over the picture's own: 75 points are 100 pixels, which scales a picture 200
    // pixels wide by 0.5.
    options.x_scale = picture.place.width * kPixelsPerPoint / picture.pixels.cx;
    options.y_scale = picture.place.height * kPixelsPerPoint / picture.pixels.cy;
    worksheet_insert_image_buffer_opt(out, 0, 0, reinterpret_cast<const unsigned char*>(picture.png.data()),
                                      picture.png.size(), &options);
}

void writeSheet(lxw_worksheet* out, const Sheet& sheet, const std::vector<lxw_format*>& formats)
{
    for (const auto& [column, width] : sheet.widths)
        worksheet_set_column(out, static_cast<lxw_col_t>(column), static_cast<lxw_col_t>(column), width, nullptr);
    // Rows are in cy and columns in cx, while the library takes rows first.
    if (sheet.frozen.cx || sheet.frozen.cy)
        worksheet_freeze_panes(out, sheet.frozen.cy, static_cast<lxw_col_t>(sheet.frozen.cx));
    // Must go from top to bottom: in constant memory mode the library writes a row out as soon as
    // a later one begins and cannot return to it.
    for (size_t row = 0; row < sheet.rows.size(); ++row)
        for (size_t column = 0; column < sheet.rows[row].size(); ++column) {
            const Cell& cell = sheet.rows[row][column];
            writeCell(out, static_cast<int>(row), static_cast<int>(column), cell, formats[cell.style]);
        }
    for (const Area& area : sheet.merges)
        writeMerge(out, area);
    for (const auto& picture : sheet.pictures)
        writePicture(out, *picture);
}

bool write(const Workbook& book, const std::string& path)
{
    lxw_workbook_options options {};
    // Keeps only the current row in the library's memory, which binds writeSheet to the order of
    // rows.
    options.constant_memory = true;
    lxw_workbook* const out = workbook_new_opt(path.c_str(), &options);
    if (!out)
        return false;
    // One entry for each style, null ones included, so that Cell::style is an index into this list
    // as it is into book.styles.
    std::vector<lxw_format*> formats;
    for (const Style& style : book.styles)
        formats.push_back(formatOf(out, style));
    for (size_t i = 0; i < book.sheets.size(); ++i) {
        lxw_worksheet* const sheet = workbook_add_worksheet(out, book.sheets[i]->name.c_str());
        // The library refuses a sheet, for instance for a name it does not allow. The loop ends,
        // but the workbook must still be closed to free it, and the count below reports the gap.
        if (!sheet)
            break;
        writeSheet(sheet, *book.sheets[i], formats);
        if (i == book.active)
            worksheet_activate(sheet);
    }
    // Has to be read before workbook_close, which frees out. The close stands first in the
    // condition below so that it runs in either case.
    const bool isWhole = size_t(out->num_worksheets) == book.sheets.size();
    return workbook_close(out) == LXW_NO_ERROR && isWhole;
}

}

// It comes together in memory, since an older file stays until this one is whole.
void Workbook::SaveAs(const std::string& machinePath) const
{
    const int memory = memfd_create("", MFD_CLOEXEC);
    // The library and ReadWholeFile both want a name. Each opens the memory anew and starts at its
    // beginning, and the descriptor held here keeps the contents after the library has closed its
    // own.
    const std::string name = "/proc/self/fd/" + std::to_string(memory);
    const bool isWhole = memory >= 0 && write(*this, name);
    const std::string bytes = isWhole ? kernel::ReadWholeFile(name.c_str()) : "";
    close(memory);
    // Empty bytes stand for each failure before this point, and StoreFile is then not called, so
    // the file at machinePath is not touched.
    if (bytes.empty() || kernel::StoreFile(machinePath, bytes))
        throw Refusal {"不能访问要保存的文件"};
}
}
