// The XP and the 2003 look: a column of icons, a framed light on the selected item, icons that wake up with it.
#include "menus/MenuItemPainter.h"

#include "drawing/Selected.h"

namespace {

constexpr int kShadow = 4; // beside an open item of a menu bar

class FlatItem : public MenuItemPainter
{
public:
    FlatItem(CNewMenu& menu, LPDRAWITEMSTRUCT item, CNewMenuItemData& record, BOOL isMenuBar, bool is2003);
    void Draw();

private:
    void ChooseColours();
    CRect Light() const; // what the light of a selected item fills
    void PaintBackground();
    bool PaintBarBrush();
    void PaintOpenBarItem();
    void PaintShadow();
    void PaintLight();
    void PaintSeparator();
    void PaintText();
    void PaintBox();
    void PaintIcon();
    void PaintTick();
    void PaintSystemSign(char glyph);
    void Frame(const CRect&, COLORREF fill);

    const bool m_is2003;
    const COLORREF m_window = GetSysColor(COLOR_WINDOW);
    COLORREF m_paper, m_column, m_light, m_box, m_litBox, m_frame;
};

FlatItem::FlatItem(CNewMenu& menu, LPDRAWITEMSTRUCT item, CNewMenuItemData& record, BOOL isMenuBar, bool is2003)
    : MenuItemPainter(menu, item, record, isMenuBar), m_is2003(is2003)
{
    ChooseColours();
}

void FlatItem::ChooseColours()
{
    const COLORREF highlight = GetSysColor(COLOR_HIGHLIGHT), selection = XpSelectionColor();
    const bool few = ScreenColorCount() <= 256;
    const COLORREF bar = m_is2003 ? CNewMenu::GetMenuBarColor2003() : CNewMenu::GetMenuBarColor(m_menu.m_hMenu);
    const COLORREF white = m_is2003 ? ColorDarker(10, m_window) : m_window;
    m_frame = GetSysColor(TheMenuSystem().highContrast ? COLOR_BTNTEXT : COLOR_HIGHLIGHT);
    m_paper = FlatMenuPaper(m_menu.m_hMenu, m_is2003);
    if (m_is2003) {
        m_column = bar;
        const UINT mode = CNewMenu::GetMenuDrawMode();
        const bool plain =
            !IsThemeActiveSafe() && (mode == CNewMenu::STYLE_2003 || mode == CNewMenu::STYLE_2003_NOBORDER);
        m_light = plain ? selection : 0xC2EEFF;
        m_box = plain ? ColorBlend86(selection, highlight) : 0x6FC0FF;
        m_litBox = plain ? m_box : 0x3E80FE;
    } else {
        m_column = few ? GetSysColor(COLOR_3DFACE) : ColorBlend86(bar, m_window);
        m_light = selection;
        m_box = ColorBlend86(m_column, highlight);
        m_litBox = few ? selection : ColorBlend86(selection, highlight);
    }
    if (m_dc.GetNearestColor(m_paper) == m_dc.GetNearestColor(m_column)) {
        m_paper = white;
        m_column = bar;
    }
    if (m_isBar)
        m_paper = bar;
    if (TheMenuSystem().highContrast) {
        m_light = highlight;
        m_box = m_litBox = m_column; // ticks have the colour of texts
    }
}

void FlatItem::Draw()
{
    LightBarItem();
    if (m_isBar && !Is(ODS_HOTLIGHT))
        m_light = m_column;
    PaintBackground();
    if (m_record.IsSeparator()) {
        PaintSeparator();
        return;
    }
    if (m_isBar && Is(ODS_HOTLIGHT | ODS_INACTIVE))
        m_state |= ODS_SELECTED;
    if (m_isBar && Is(ODS_SELECTED) && !Is(ODS_INACTIVE))
        PaintOpenBarItem();
    TakeDisabledLight();
    PaintLight();
    PaintText();
    if (!m_isBar)
        PaintIcon();
}

// --- background ---

// The light leaves room for an open item's shadow.
CRect FlatItem::Light() const
{
    CRect light = m_rect;
    if (m_isBar)
        (Is(ODS_VERTICAL_BAR) ? light.bottom : light.right) -= kShadow;
    return light;
}

void FlatItem::PaintBackground()
{
    if (m_isBar) {
        if (!m_is2003 || !PaintBarBrush())
            m_dc.FillSolidRect(m_rect, m_paper);
        return;
    }
    const CRect column = IconColumn();
    if (m_is2003 && ScreenColorCount() > 256)
        FillGradient(&m_dc, column, IsRightToLeft() ? m_column : m_paper, IsRightToLeft() ? m_paper : m_column, TRUE);
    else
        m_dc.FillSolidRect(column, m_column);
    m_dc.FillSolidRect(TextArea(), m_paper);
}

// The bar's own background goes on through its items. False: it has none.
bool FlatItem::PaintBarBrush()
{
    MENUINFO info {sizeof info, MIM_BACKGROUND};
    if (!::GetMenuInfo(m_menu.m_hMenu, &info) || !info.hbrBack)
        return false;
    CPoint origin(0, 0);
    if (const CWnd* frame = m_dc.GetWindow()) {
        CRect window;
        frame->GetWindowRect(window);
        frame->ClientToScreen(&origin);
        origin -= window.TopLeft();
    }
    const CPoint before = m_dc.SetBrushOrg(origin);
    ::FillRect(m_dc, m_rect, info.hbrBack);
    m_dc.SetBrushOrg(before);
    return true;
}

void FlatItem::PaintSeparator()
{
    if (m_record.IsTitle()) {
        m_menu.DrawTitle(const_cast<LPDRAWITEMSTRUCT>(&m_item), m_isBar);
        return;
    }
    CRect line = TextArea();
    (IsRightToLeft() ? line.right : line.left) += IsRightToLeft() ? -4 : 4;
    line.top = (line.top + line.bottom) / 2;
    line.bottom = line.top + 1;
    m_dc.FillSolidRect(line, GetSysColor(COLOR_GRAYTEXT));
}

// --- the selected item ---

void FlatItem::PaintOpenBarItem()
{
    CRect light = Light();
    m_menu.SetLastMenuRect(m_item.hDC, light);
    if (Is(ODS_HOTLIGHT))
        return;
    m_frame = TheMenuSystem().highContrast ? GetSysColor(COLOR_BTNTEXT) : ColorDarker(128, CNewMenu::GetMenuBarColor());
    PaintShadow();
}

// Deepest beside the light; it begins 4 pixels further on.
void FlatItem::PaintShadow()
{
    const bool down = Is(ODS_VERTICAL_BAR); // then the shadow lies below
    const int length = down ? m_rect.Width() : m_rect.Height();
    const auto put = [&](int fromEdge, int along, int count, COLORREF colour) {
        const CRect part = down ? CRect(CPoint(m_rect.left + along, m_rect.bottom - fromEdge), CSize(count, 1))
                                : CRect(CPoint(m_rect.right - fromEdge, m_rect.top + along), CSize(1, count));
        m_dc.FillSolidRect(part, colour);
    };
    if (ScreenColorCount() <= 256) {
        for (const int fromEdge : {3, 4})
            put(fromEdge, 4, length - 4, GetSysColor(COLOR_3DSHADOW));
        return;
    }
    const CPoint corner = down ? CPoint(m_rect.left, m_rect.bottom - 1) : CPoint(m_rect.right - 1, m_rect.top);
    const COLORREF base = m_is2003 ? m_dc.GetPixel(corner) : CNewMenu::GetMenuBarColor(m_menu.m_hMenu);
    for (int d = 1; d <= kShadow; ++d) {
        put(d, 0, 4, base);
        for (int along = 4; along < 8; ++along)
            put(d, along, 1, ColorDarker(d * 6 * (along - 3), base));
        put(d, 8, length - 8, ColorDarker(d * 30, base));
    }
}

void FlatItem::Frame(const CRect& rect, COLORREF fill)
{
    m_dc.FillSolidRect(rect, fill);
    m_dc.Draw3dRect(rect, m_frame, m_frame);
}

void FlatItem::PaintLight()
{
    const CRect light = Light();
    if (IsKeyFramed()) {
        Frame(light, m_paper);
    } else if (Is(ODS_SELECTED) && !Is(ODS_INACTIVE)) {
        if (m_is2003 && m_isBar && !TheMenuSystem().highContrast) {
            const COLORREF white = ColorDarker(10, m_window);
            Frame(light, white);
            CRect inside = light;
            inside.DeflateRect(1, 1);
            if (ScreenColorCount() > 256)
                FillGradient(&m_dc, inside, white, m_light, FALSE);
        } else {
            Frame(light, m_light);
        }
    }
}

void FlatItem::PaintText()
{
    const bool grey = Is(ODS_GRAYED) || (m_isBar && Is(ODS_INACTIVE)), contrast = TheMenuSystem().highContrast;
    const bool onLight = contrast && Is(m_isBar ? ODS_HOTLIGHT : ODS_SELECTED);
    const bool onWindow = contrast && !m_isBar;
    COLORREF colour = GetSysColor(grey       ? COLOR_GRAYTEXT
                                  : onLight  ? COLOR_HIGHLIGHTTEXT
                                  : onWindow ? COLOR_WINDOWTEXT
                                             : COLOR_MENUTEXT);
    if (m_is2003 && m_isBar && grey && ScreenColorCount() <= 256)
        colour = ColorDarker(10, m_window);
    const UINT hidden = m_is2003 ? 0 : HidingFormat();
    if (m_isBar)
        WriteBarText(m_rect, colour, hidden);
    else
        WriteText(WithoutMargins(TextArea()), colour, hidden);
}

// --- icons and ticks ---

void FlatItem::PaintIcon()
{
    const CPoint corner = IconColumn().TopLeft();
    if (HasCheckImage()) {
        DrawCheckImage(corner + CPoint(3, 4));
        return;
    }
    if (!HasIcon()) {
        PaintTick();
        return;
    }
    if (Is(ODS_CHECKED))
        PaintBox();
    const CSize size = m_record.m_pIcons->GetIconSize();
    const CPoint at(corner.x + 3 + std::max<int>(m_cell.cx - size.cx, 0) / 2,
                    m_rect.top + (m_rect.Height() - size.cy) / 2);
    const bool blends = CNewMenu::GetXpBlending();
    if (Is(ODS_DISABLED)) {
        if (m_is2003 || blends)
            DrawIcon(at, Grey);
        else
            DrawSilhouette(at, ColorDarker(70, m_column));
    } else if (!Is(ODS_SELECTED)) {
        DrawIcon(at, blends ? Dimmed : Normal);
    } else if (m_is2003 || Is(ODS_CHECKED)) {
        DrawIcon(at, Normal);
    } else { // it rises over its shadow
        DrawSilhouette(at + CPoint(1, 1), m_dc.GetNearestColor(ColorDimXP(m_light)));
        DrawIcon(at - CPoint(1, 1), Normal);
    }
}

void FlatItem::PaintBox()
{
    CRect box = IconColumn();
    box.DeflateRect(IsRightToLeft() ? 2 : 1, 1, IsRightToLeft() ? 1 : 2, 1);
    Frame(box, Is(ODS_SELECTED) ? m_litBox : m_box);
}

void FlatItem::PaintTick()
{
    const Marks marks = ReadMarks();
    if (!Is(ODS_CHECKED) && !marks.unchecked) {
        if (IsSystemCommand())
            PaintSystemSign(GlyphOfCommand(m_record.m_nID));
        return;
    }
    PaintBox();
    if (!Is(ODS_CHECKED)) {
        DrawCentred(&m_dc, IconColumn(), marks.unchecked, DSS_MONO | (Is(ODS_DISABLED) ? DSS_DISABLED : 0));
        return;
    }
    CRect cell = IconColumn();
    cell.DeflateRect(2, (cell.Height() - m_cell.cy - 2) / 2);
    if (marks.isRadio)
        DrawSpecialCharStyle(&m_dc, cell, GLYPH_DOT, m_state);
    else if (!marks.checked)
        DrawSpecialCharStyle(&m_dc, cell, GLYPH_CHECK, m_state);
    else
        DrawCentred(&m_dc, cell, marks.checked, DSS_MONO);
}

void FlatItem::PaintSystemSign(char glyph)
{
    if (!glyph)
        return;
    CRect cell = IconColumn();
    cell.top = (cell.top + cell.bottom - m_cell.cy) / 2;
    cell.bottom = cell.top + m_cell.cy;
    const auto draw = [&](int shift, COLORREF colour) {
        const CRect place(cell.TopLeft() + CPoint(shift, shift), cell.Size());
        m_dc.SetTextColor(colour);
        DrawSpecialChar(&m_dc, place, glyph, Is(ODS_DEFAULT));
    };
    const bool rises = Is(ODS_SELECTED) && !Is(ODS_GRAYED | ODS_INACTIVE);
    if (rises)
        draw(1, ColorDimXP(XpSelectionColor()));
    draw(rises ? -1 : 0, GetSysColor(Is(ODS_GRAYED | ODS_INACTIVE) ? COLOR_GRAYTEXT : COLOR_MENUTEXT));
}

}

void CNewMenu::DrawItem_WinXP(LPDRAWITEMSTRUCT item, BOOL isMenuBar)
{
    FlatItem(*this, item, *RecordOf(item->itemData), isMenuBar, false).Draw();
}

void CNewMenu::DrawItem_XP_2003(LPDRAWITEMSTRUCT item, BOOL isMenuBar)
{
    FlatItem(*this, item, *RecordOf(item->itemData), isMenuBar, true).Draw();
}
