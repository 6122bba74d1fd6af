/*
 * Finds the font height at which a text fills its cell, and draws with it. The search measures the
 * text in several fonts, so FontHeight keeps the results and FontOf the fonts. Both maps are
 * emptied when full and then fill up again.
 */
#include "sheet/cells/AutoFontType.h"

#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr int kWeight = 600, kLargest = 500;
constexpr size_t kMostFits = 5000, kMostFonts = 200; // before all are forgotten

HFONT MakeFont(const std::string& face, int height)
{
    return CreateFont(height, 0, 0, 0, kWeight, 0, 0, 0, 0, 0, 0, 0, 0, face.c_str());
}
}

const UGID* CUGAutoFontType::GetUGID()
{
    static const UGID id {0x45858880, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

void CUGAutoFontType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    // Selected first, so that GetTextFace below names the face of the cell's own font.
    const Selected own(dc, cell->GetFont());
    const LPCSTR text = cell->GetText();
    if (!text || !*text) {
        DrawText(dc, rect, 0, col, row, cell, selected, current);
        return;
    }
    CRect room(*rect);
    room.left += m_ctrl->Sheet().m_margin;
    char face[60];
    GetTextFace(*dc, sizeof face, face);
    // FontHeight runs before this FontOf, so the font that stays selected is the last one asked
    // for. A later FontOf may empty the map and delete it.
    const Selected font(dc, &FontOf(face, FontHeight(*dc, {room.Width(), room.Height(), text, face})));
    cell->ClearProperty(ugpFont); // or it would be drawn with
    DrawText(dc, rect, 0, col, row, cell, selected, current);
}

HFONT CUGAutoFontType::CreateAutoSizeFont(HDC dc, RECT* rect, LPCSTR text)
{
    char face[60];
    GetTextFace(dc, sizeof face, face);
    return MakeFont(face, FontHeight(dc, {rect->right - rect->left, rect->bottom - rect->top, text, face}));
}

CFont& CUGAutoFontType::FontOf(const std::string& face, int height)
{
    if (m_fonts.size() >= kMostFonts)
        m_fonts.clear();
    auto& font = m_fonts[{height, face}];
    if (!font) {
        font = std::make_unique<CFont>();
        font->Attach(MakeFont(face, height));
    }
    return *font;
}

int CUGAutoFontType::FontHeight(HDC dc, const Fit& fit)
{
    const auto known = m_heights.find(fit);
    if (known != m_heights.end())
        return known->second;
    if (m_heights.size() >= kMostFits)
        m_heights.clear();
    return m_heights[fit] = FindHeight(dc, fit);
}

// From a first estimate step by step to where the text just fits. Heights beyond the cell's are not tried: the font
// gets no higher.
int CUGAutoFontType::FindHeight(HDC dc, const Fit& fit)
{
    // The text must not be empty, since the width is divided by its length below; OnDraw turns
    // back before that.
    const int length = static_cast<int>(fit.text.size()), highest = std::clamp(fit.height, 2, kLargest);
    const auto measure = [&](int height) {
        const Selected font(dc, FontOf(fit.face, height).m_hObject);
        SIZE size {};
        GetTextExtentPoint(dc, fit.text.c_str(), length, &size);
        return size;
    };
    int height = std::clamp(fit.width / length, 1, kLargest);
    height += height / 2;
    const SIZE first = measure(height);
    // Width grows about in step with height. For a width of 200 and 10 characters the trial height
    // is 20 and half as much again, 30; if that measures 150 by 30, the next guess is 200 * 30 /
    // 150 = 40.
    if (first.cx > 0)
        height = static_cast<int>(static_cast<double>(fit.width) * first.cy / first.cx);
    // One above the highest is let through, because the growing path answers with the height
    // before the last one tried.
    height = std::clamp(height, 1, highest + 1);

    int width = measure(height).cx;
    if (width == fit.width)
        return std::min(height, highest);
    if (width < fit.width) {
        while (width < fit.width && height <= highest)
            width = measure(++height).cx;
        return std::clamp(height - 1, 1, highest);
    }
    while (width > fit.width && height >= 2)
        width = measure(--height).cx;
    return std::clamp(height - 1, 1, highest);
}
