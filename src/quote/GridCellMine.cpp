/*
 * Paints quote cells that may have a small glyph beside the text and a coloured block behind it.
 * SetInfo chooses the glyph and makes the tip, Highlight switches the block, and Draw reads both:
 * background, border, block, text and then the glyph. GetTextRect takes the glyph's width off the
 * text's room, and Draw adds the same width again to place it. Fonts and widths are in one table
 * that the cells share.
 */
#include "quote/GridCellMine.h"

#include "drawing/Selected.h"
#include "grid/CellPainter.h"
#include "quote/HQGridCtrl.h"

IMPLEMENT_DYNCREATE(GridCellMine, CGridCell)

CString TipOf(const std::string& info, const std::string& content)
{
    // Without info the tip is the content alone; info "A" with content "b" gives "ACONTENT:b".
    return (info.empty() ? content : info + "CONTENT:" + content).c_str();
}

GridCellMine::~GridCellMine()
{
    // The grid's timer calls Highlight through plain pointers to its flickering cells, so a cell
    // must leave that list before it ends. The cast also passes over cells that are in no such
    // grid.
    if (auto grid = dynamic_cast<HQGridCtrl*>(GetGrid())) // also when a mark has ended the highlight
        grid->ForgetFlicker(*this);
}

void GridCellMine::SetInfo(MINE_INFO_TYPE type, const std::string& info, const std::string& content)
{
    m_type = type;
    m_info = info;
    m_content = content;
    SetTipText(TipOf(info, content));
}

void GridCellMine::GetInfo(MINE_INFO_TYPE& type, std::string& info, std::string& content) const
{
    type = m_type;
    info = m_info;
    content = m_content;
}

void GridCellMine::ClearMineInfo()
{
    m_info.clear();
    m_content.clear();
}

namespace {
struct Mark
{
    const char *glyph, *face;
    int height, weight;
    CFont font {};
    int width = 0;
};
}

static Mark& MarkOf(int type)
{
    constexpr const char *kRoman = "Times New Roman", *kSong = "宋体";
    // In the order of MINE_INFO_TYPE from Cross on, since the type is the index: "①" is type 4 and
    // stands at 3. Callers check HasMark first, as other types lie outside the table.
    static Mark marks[] = {{"×", kRoman, 12, FW_NORMAL}, {"※", kRoman, 8, FW_NORMAL}, {"T", kSong, 12, FW_BOLD},
                           {"①", kSong, 12, FW_BOLD},    {"②", kSong, 12, FW_BOLD},   {"③", kSong, 12, FW_BOLD},
                           {"④", kSong, 12, FW_BOLD},    {"⑤", kSong, 12, FW_BOLD},   {"⑥", kSong, 12, FW_BOLD}};
    Mark& mark = marks[type - GridCellMine::Cross];
    // Made once, at the first use of a mark, and kept for later cells; the width is measured in
    // that same font.
    if (!mark.font.m_hObject) {
        mark.font.CreateFont(mark.height, 0, 0, 0, mark.weight, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, 0, 0,
                             mark.face);
        CDC screen;
        screen.CreateCompatibleDC(nullptr);
        const Selected font(&screen, &mark.font);
        mark.width = screen.GetTextExtent(mark.glyph).cx;
    }
    return mark;
}

// Beside the mark: it never covers a digit.
BOOL GridCellMine::GetTextRect(LPRECT rect)
{
    const BOOL known = CGridCell::GetTextRect(rect);
    // The first two marks take their strip from the left, the letter and the numbers from the
    // right.
    if (HasMark())
        MarkIsLeft() ? rect->left += MarkOf(m_type).width : rect->right -= MarkOf(m_type).width;
    return known;
}

BOOL GridCellMine::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    CellPainter painter(*this, dc, row, col, rect);
    if (!painter)
        return FALSE;
    painter.Background(eraseBackground);
    painter.Border();
    if (m_highlighted) {
        CRect block = Covered(rect);
        block.DeflateRect(3, 3, 0, 2);
        // On a selected cell whose selection is a filled colour, the block takes the inverse of
        // that colour to stand out: 0x800000 gives 0x7FFFFF.
        Fill(dc, block, IsSelected() && !GetGrid()->GetSelUnderLine() ? GetSelBkClr() ^ 0xFFFFFF : m_highlightColour);
    }
    painter.UseFont();
    painter.Margins();
    painter.KeepTextColour();
    if (!HasMark()) {
        painter.Text();
        return TRUE;
    }
    const LPCTSTR text = GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : GetText();
    painter.Write(text, painter.LineArea(), MarkIsLeft() ? DT_RIGHT : DT_LEFT); // in line with those without a mark
    Mark& mark = MarkOf(m_type);
    CRect beside = painter.TextArea();
    MarkIsLeft() ? beside.left -= mark.width : beside.right += mark.width;
    // Comes after the text, because from here on the device context has the mark's font and
    // colour.
    const Selected font(dc, &mark.font);
    dc->SetTextColor(m_signColour);
    painter.Write(mark.glyph, beside, MarkIsLeft() ? DT_LEFT : DT_RIGHT);
    return TRUE;
}

CSize GridCellMine::GetTextExtent(LPCTSTR text, CDC* dc)
{
    CSize size = CGridCell::GetTextExtent(text, dc);
    // A null text leaves the base class's size as it is. Otherwise a width of 40 becomes 43 with a
    // mark and 38 without.
    if (text)
        size.cx += m_type ? 3 : -2; // less room beside the text than a plain cell has, and some for the mark
    return size;
}
