// How the header of a group looks.
#include "sheet/cells/ExpandType.h"

#include "drawing/Selected.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr int kGlyphSize = 11, kTreeGlyph = 2, kThemeDrawSize = 2;
// A COLORREF has blue in its high byte: 0xC56A31 is red 49, green 106, blue 197.
constexpr COLORREF kLitBack = 0xC56A31, kCaption = 0xB96837, kUnderline = 0xE0A37B, kWhite = 0xFFFFFF;

// The theme's states for the tree's glyph: 1 closed, 2 opened. Measuring and drawing both take it
// from here, so they agree.
int GlyphState(bool isExpanded) { return isExpanded ? 2 : 1; }
}

// Near the bottom of the cell.
CRect CUGExpandType::GlyphOf(CDC* dc, const RECT& inner, bool isExpanded)
{
    SIZE size {};
    CRect rect(inner);
    // The theme says how big its box is; when it cannot, the box is 11 by 11.
    if (!UGXPThemes::GetThemePartSize(u"TREEVIEW", *dc, kTreeGlyph, GlyphState(isExpanded), rect, kThemeDrawSize,
                                      &size))
        size = {kGlyphSize, kGlyphSize};
    const int left = inner.left + 3;
    // One and a half box heights are kept from the top of the box to the bottom of the cell. In a
    // cell 40 high with a box of 11 that is 16, so the box runs from 24 to 35 and 5 pixels stay
    // free below.
    const int top = inner.top + (inner.bottom - inner.top - static_cast<int>(size.cy * 1.5));
    return {left, top, left + size.cx, top + size.cy};
}

void CUGExpandType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    const ContextScope scope(dc, *rect);
    const bool isLit = selected || current;
    const CRect glyph = GlyphOf(dc, *rect, IsExpanded(*cell));
    const CRect caption(glyph.right + 8, glyph.top - 3, rect->right, glyph.bottom);
    dc->SetTextColor(isLit ? kWhite : kCaption);
    // DrawPlain fills the whole cell first, so it also covers whatever a themed attempt that
    // failed halfway has painted.
    if (!m_useThemes || !DrawThemed(dc, *rect, glyph, caption, cell))
        DrawPlain(dc, *rect, glyph, caption, cell, isLit);
}

bool CUGExpandType::DrawThemed(CDC* dc, const RECT& inner, const CRect& glyph, CRect caption, CUGCell* cell)
{
    if (!UGXPThemes::UseThemes())
        return false;
    const Selected font(dc, cell->GetFont());
    const int state = GlyphState(IsExpanded(*cell));
    const CString text = cell->GetText();
    const bool hasBack = UGXPThemes::DrawBackground(nullptr, *dc, u"HEADER", 1, 2, &inner, &inner, true);
    const bool hasGlyph = UGXPThemes::DrawBackground(nullptr, *dc, u"TREEVIEW", kTreeGlyph, state, glyph, glyph, true);
    const bool hasText =
        UGXPThemes::WriteText(nullptr, *dc, "TREEVIEW", kTreeGlyph, state, text, text.GetLength(),
                              DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX, caption, true);
    // One part that fails makes the whole attempt fail, so that themed and plain parts are not
    // mixed.
    return hasBack && hasGlyph && hasText;
}

void CUGExpandType::DrawPlain(CDC* dc, const CRect& inner, const CRect& glyph, CRect caption, CUGCell* cell, bool isLit)
{
    dc->FillSolidRect(inner, isLit ? kLitBack : kWhite);
    dc->SetBkMode(TRANSPARENT);
    // Made once, at 11 by 11, and stretched to the size of the box at each drawing.
    if (!m_glyph.m_hObject)
        MakeBitmap(dc, CRect(0, 0, kGlyphSize, kGlyphSize));
    {
        PictureDC memory(dc, m_glyph);
        dc->StretchBlt(glyph.left, glyph.top, glyph.Width(), glyph.Height(), &memory, 0, 0, kGlyphSize, kGlyphSize,
                       SRCCOPY);
    }
    // The margin of the sign grows with the box: a box of 11 has 3 at each side and a bar 5 long,
    // a box of 22 has 6 and a bar 10 long.
    const int inset = 3 * glyph.Width() / kGlyphSize;
    const CPoint middle(glyph.left + glyph.Width() / 2, glyph.top + glyph.Height() / 2);
    dc->FillSolidRect(CRect(glyph.left + inset, middle.y, glyph.right - inset, middle.y + 1), 0);
    // The upright bar makes the minus a plus, for a closed group.
    if (!IsExpanded(*cell))
        dc->FillSolidRect(CRect(middle.x, glyph.top + inset, middle.x + 1, glyph.bottom - inset), 0);
    // Comes after the fill, which would wipe it out.
    dc->FillSolidRect(CRect(inner.left, inner.bottom - 2, inner.right, inner.bottom), kUnderline);

    const Selected font(dc, &m_captionFont);
    dc->SetBkMode(TRANSPARENT);
    dc->SetTextColor(isLit ? kWhite : kCaption);
    if (const LPCSTR text = cell->GetText())
        dc->DrawText(text, -1, caption, DT_END_ELLIPSIS | DT_NOPREFIX);
}

// A box with a slanting gradient from white to a light blue, and dark edges below and at the right.
void CUGExpandType::MakeBitmap(CDC* dc, const CRect& glyph)
{
    const int w = glyph.Width(), h = glyph.Height();
    // A CBitmap that still holds a handle cannot take another, so the old one goes first.
    m_glyph.DeleteObject();
    // Compatible with the context drawn on, not with the memory one: a new memory context would
    // give a monochrome bitmap.
    m_glyph.CreateCompatibleBitmap(dc, w, h);
    PictureDC memory(dc, m_glyph);
    const auto line = [&](COLORREF colour, std::initializer_list<POINT> points) {
        const CPen pen(PS_SOLID, 1, colour);
        const Selected selected(&memory, &pen);
        DrawPolyline(&memory, points);
    };
    line(kWhite, {{0, 0}, {w, 0}});
    int x1 = 1, y1 = 1, x2 = 0, y2 = 0;
    // One end of each line goes down the left side and then along the bottom, the other along the
    // top and then down the right side, so the lines sweep the box slantwise.
    while (x1 < w - 1 && y1 < h) {
        ++(y1 < h - 1 ? y1 : x1);
        ++(x2 < w - 1 ? x2 : y2);
        // For 11 by 11 the divisor is 20 and x1 + y1 runs from 3 to 20. The channel for 176 thus
        // goes from 244 down to exactly 176 in the last line.
        const auto channel = [&](int end) { return 255 + (x1 + y1) * (end - 255) / (w + h - 2); };
        line(RGB(channel(176), channel(200), channel(240)), {{x1, y1}, {x2, y2}});
    }
    // The upper and left edges are drawn in three pieces of slightly different colour. For 11 by
    // 11 each is 3 long: 1 to 4, 4 to 7, 7 to 10.
    const int across = (w - 2) / 3, down = (h - 2) / 3;
    int at = 0;
    for (const COLORREF colour : {0xC0B0A0, 0xC0A8A0, 0xC0A090}) {
        line(colour, {{1 + at * across, 0}, {1 + (at + 1) * across, 0}});
        line(colour, {{0, 1 + at * down}, {0, 1 + (at + 1) * down}});
        ++at;
    }
    // The edges follow the gradient, whose lines run into them; the corner pixels come last, on
    // top of the edges.
    line(0x604830, {{w - 1, 1}, {w - 1, h - 1}, {0, h - 1}});
    memory.SetPixel(0, 0, 0xEFEBE7);
    for (const POINT corner : {POINT {0, h - 1}, {w - 1, h - 1}, {w - 1, 0}})
        memory.SetPixel(corner, 0xD7D1CB);
}
