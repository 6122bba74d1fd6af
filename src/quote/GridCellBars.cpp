/*
 * Fills and paints grid cells that carry a bar: one shows a value's share of a total under a
 * centred text, the other the way from an earlier percentage to the present one. The setters store
 * clamped or rounded numbers, and Draw turns them into pixels from the cell's rectangle. In both,
 * CellPainter paints the cell first, without the usual text or with another one, and the bar is
 * filled over that. The second cell keeps the difference as its ordinary text but paints the
 * current value.
 */
#include "quote/GridCellBars.h"

#include "grid/CellPainter.h"

IMPLEMENT_DYNCREATE(CGridCellPercent, CGridCell)
IMPLEMENT_DYNCREATE(GridCellScaleCol, CGridCell)

// --- a share of a whole ---

void CGridCellPercent::SetPercentVal(std::string text, double total, double shown)
{
    // Sign and fraction go, and NaN or infinity becomes 0, so that Draw compares and divides
    // finite numbers: -12.7 counts as 12.
    const auto whole = [](double value) { return std::isfinite(value) ? std::trunc(std::fabs(value)) : 0; };
    // Told before m_text changes, while GetText still gives the old text.
    CellWatch::TextChanges(*this);
    m_text = std::move(text);
    m_total = whole(total);
    m_shown = whole(shown);
}

void CGridCellPercent::SetPercentAttr(COLORREF text, COLORREF rest, COLORREF barFrom, COLORREF barTo,
                                      EGradientType gradient)
{
    m_textColour = text;
    m_rest = rest;
    m_barFrom = barFrom;
    m_barTo = barTo;
    m_gradient = gradient;
}

void CGridCellPercent::operator=(const CGridCellBase& other)
{
    CGridCell::operator=(other);
    // From another bar, the qualified call takes the text beneath its own one. SetText also clears
    // this cell's m_text, so the copy shows that plain text.
    if (const auto* bar = dynamic_cast<const CGridCellPercent*>(&other))
        SetText(bar->CGridCell::GetText());
}

void CGridCellPercent::SetText(LPCTSTR text)
{
    CGridCell::SetText(text); // which may be the one that goes
    m_text.clear();
}

LPCTSTR CGridCellPercent::GetText() const { return m_text.empty() ? CGridCell::GetText() : m_text.c_str(); }

static BOOL DrawWithoutText(CGridCellBase& cell, CDC* dc, int row, int col, const CRect& rect, BOOL eraseBackground)
{
    CellPainter painter(cell, dc, row, col, rect);
    painter.ShowText("");
    return painter.Paint(eraseBackground);
}

BOOL CGridCellPercent::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    const BOOL drawn = DrawWithoutText(*this, dc, row, col, rect, eraseBackground);
    // A value above its total raises the total until SetPercentVal sets it again: 150 of 100
    // becomes 150 of 150, a full bar.
    m_total = std::max(m_total, m_shown);
    if (!drawn)
        return FALSE;

    CRect bar = rect;
    bar.DeflateRect(0, 1);
    // The colours run over the whole width and the rest is painted over them, so a gradient is cut
    // off at the share and not squeezed into it.
    if (m_barFrom != m_barTo)
        CGradient::DrawGradient(dc, bar, m_barFrom, m_barTo, m_gradient);
    else
        Fill(dc, bar, m_barFrom);
    CRect rest = bar;
    // 30 of 120 on a width of 200 lets the rest begin 50 pixels from the left; a total of 0 leaves
    // no bar.
    rest.left += m_total > 0 ? static_cast<int>(std::min<double>(bar.Width(), bar.Width() * m_shown / m_total)) : 0;
    Fill(dc, rest, m_rest);

    CellPainter painter(*this, dc, row, col, rect);
    painter.UseFont();
    dc->SetTextColor(m_textColour != CLR_DEFAULT ? m_textColour : GetDefaultCell()->GetTextClr());
    painter.Write(GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : GetText(), rect,
                  DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_END_ELLIPSIS);
    return TRUE;
}

// --- how a percentage moved ---

static constexpr COLORREF kRise = 0x1111D5, kGain = 0xD500D5, kFall = 0x00D500;

void GridCellScaleCol::SetOrgNum(int percent)
{
    m_original = std::clamp(percent, 0, 100);
    ShowIncrease();
}

void GridCellScaleCol::SetCurNum(int percent)
{
    m_current = std::clamp(percent, 0, 100);
    ShowIncrease();
}

// What sorting and copying see.
void GridCellScaleCol::ShowIncrease() { SetText(std::to_string(GetIncrease()).c_str()); }

BOOL GridCellScaleCol::GetTextRect(LPRECT rect)
{
    const BOOL known = CGridCell::GetTextRect(rect);
    // Stops at the right edge, so that a narrow cell does not get a rectangle turned inside out.
    rect->left = std::min(rect->left + _getMargin(), rect->right);
    return known;
}

BOOL GridCellScaleCol::DrawTextA(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    SetTextAlign(DT_LEFT);
    CellPainter painter(*this, dc, row, col, rect);
    // The cell's own text is the difference, so the painter gets the current value instead, or an
    // empty text when the number is off.
    const std::string current = m_displayText ? std::to_string(m_current) : std::string();
    painter.ShowText(current.c_str());
    return painter.Paint(eraseBackground);
}

// Room for any of them in the cell's font, so that all bars of a column begin below each other.
int GridCellScaleCol::NumberWidth() const
{
    constexpr int kUsual = 30;
    // The setters clamp to 0 to 100, so "100" is the longest number to make room for.
    return std::max<int>(kUsual, GetMargin() + _getMargin() + LineExtent("100").cx + 1);
}

BOOL GridCellScaleCol::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    const bool rose = m_current >= m_original;
    // Set before the number is painted, which thereby gets the bar's colour. The original value
    // decides this even when only the current one is shown; equal values count as a rise.
    SetTextClr(rose ? kRise : kFall);
    const BOOL drawn = DrawTextA(dc, row, col, rect, eraseBackground);
    const int left = rect.left + (m_displayText ? NumberWidth() : 2), width = rect.right - 2 - left,
              third = rect.Height() / 3;
    const int top = rect.top + third, bottom = rect.bottom - third;
    if (!dc || width <= 0 || bottom <= top)
        return drawn;

    // With left 30 and width 200, a move from 40 to 60 gives before = 110 and now = 150: filled up
    // to 110, then the gain up to 150. From 60 to 40 it is filled up to 110, and the loss is a
    // frame up to 150.
    const int before = left + width * m_original / 100, now = left + width * m_current / 100;
    Fill(dc, {left, top, std::min(before, now), bottom}, rose ? kRise : kFall);
    if (rose && m_onlyCurrent)
        Fill(dc, {before, top, now, bottom}, kRise);
    else if (rose)
        Fill(dc, {before, top + 1, now, bottom + 1}, kGain);
    else if (!m_onlyCurrent)
        Frame(dc, {now, top, before, bottom}, kFall);
    return drawn;
}
