#include "quote/GridCellMine.h"

#include "drawing/Selected.h"
#include "grid/CellPainter.h"
#include "quote/HQGridCtrl.h"

IMPLEMENT_DYNCREATE(GridCellMine, CGridCell)

CString TipOf(const std::string& info, const std::string& content)
{
    return (info.empty() ? content : info + "CONTENT:" + content).c_str();
}

GridCellMine::~GridCellMine()
{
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
    const char* glyph;
    CFont& font;
    UINT place, textPlace; // DrawText flags
};
}

static CFont& MarkFont(const char* face, int height, int weight)
{
    static std::map<std::tuple<std::string, int, int>, CFont> fonts; // few, and painted all day
    CFont& font = fonts[{face, height, weight}];
    if (!font.m_hObject)
        font.CreateFont(height, 0, 0, 0, weight, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, 0, 0, face);
    return font;
}

static Mark MarkOf(int type)
{
    static constexpr const char* kGlyphs[] = {"×", "※", "T", "①", "②", "③", "④", "⑤", "⑥"};
    const char* glyph = kGlyphs[type - GridCellMine::Cross];
    if (type < GridCellMine::Letter)
        return {glyph, MarkFont("Times New Roman", type == GridCellMine::Cross ? 12 : 8, FW_NORMAL), DT_LEFT, DT_RIGHT};
    return {glyph, MarkFont("宋体", 12, FW_BOLD), DT_RIGHT, DT_LEFT};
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
        Fill(dc, block, IsSelected() && !GetGrid()->GetSelUnderLine() ? GetSelBkClr() ^ 0xFFFFFF : m_highlightColour);
    }
    painter.UseFont();
    painter.Margins();
    painter.KeepTextColour();
    if (m_type < Cross || m_type > LastNumber) {
        painter.Text();
        return TRUE;
    }
    const Mark mark = MarkOf(m_type);
    const LPCSTR text = GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : GetText();
    painter.Write(text, painter.LineArea(), mark.textPlace); // in line with the figures that have no mark
    const Selected font(dc, &mark.font);
    dc->SetTextColor(m_signColour);
    painter.Write(mark.glyph, painter.TextArea(), mark.place);
    return TRUE;
}

CSize GridCellMine::GetTextExtent(LPCTSTR text, CDC* dc)
{
    CSize size = CGridCell::GetTextExtent(text, dc);
    if (text)
        size.cx += m_type ? 3 : -2; // less room beside the text than a plain cell has, and some for the mark
    return size;
}
