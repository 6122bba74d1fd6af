// The classic and the Icy look: frames that rise and sink, the second one over soft gradients. And the special look,
// classic below a flat menu bar.
#include "menus/MenuItemPainter.h"

#include "drawing/Selected.h"

namespace {

class RaisedItem : public MenuItemPainter
{
public:
    RaisedItem(CNewMenu&, LPDRAWITEMSTRUCT, CNewMenuItemData&, BOOL isMenuBar, bool isIcy);
    void Draw();

private:
    CRect IconPlace() const;
    CRect Light() const; // of a selected pop-up item
    void PaintBackground();
    void PaintSeparator();
    void PaintLight();
    void PaintIcon();
    void PaintText();
    void Sink(const CRect& r) { m_dc.Draw3dRect(r, m_dark, m_bright); }
    void Raise(const CRect& r) { m_dc.Draw3dRect(r, m_bright, m_dark); }

    const bool m_isIcy;
    COLORREF m_back, m_dark, m_bright, m_engraved;
};

RaisedItem::RaisedItem(CNewMenu& menu, LPDRAWITEMSTRUCT item, CNewMenuItemData& record, BOOL isMenuBar, bool isIcy)
    : MenuItemPainter(menu, item, record, isMenuBar), m_isIcy(isIcy)
{
    m_indent = 1;
    const bool contrast = TheMenuSystem().highContrast;
    const COLORREF colour = CNewMenu::GetMenuColor();
    m_back = m_isBar ? CNewMenu::GetMenuBarColor() : isIcy ? colour : GetSysColor(COLOR_MENU);
    if (!isIcy) {
        m_dark = GetSysColor(COLOR_3DSHADOW);
        m_bright = GetSysColor(COLOR_3DHILIGHT);
    } else {
        m_dark = contrast ? GetSysColor(COLOR_BTNTEXT) : ColorDarker(60, colour);
        m_bright = contrast ? GetSysColor(COLOR_BTNTEXT) : ColorLighter(60, colour);
    }
    m_engraved = contrast ? GetSysColor(COLOR_3DSHADOW) : m_dc.GetNearestColor(ColorDarker(70, m_dark));
}

void RaisedItem::Draw()
{
    LightBarItem();
    if (m_record.IsSeparator()) {
        PaintSeparator();
        return;
    }
    PaintBackground();
    TakeDisabledLight();
    PaintLight();
    if (!m_isBar)
        PaintIcon();
    PaintText();
}

// --- background ---

void RaisedItem::PaintBackground()
{
    const bool contrast = TheMenuSystem().highContrast;
    const auto gradient = [&](const CRect& area, COLORREF colour) {
        FillGradient(&m_dc, area, ColorLighter(30, colour), ColorDarker(30, colour), FALSE, TRUE);
    };
    if (!m_isBar) {
        if (m_isIcy && !contrast)
            gradient(m_rect, m_back);
        else
            m_dc.FillSolidRect(m_rect, m_back);
        return;
    }
    // Nothing beyond the item: the next one's frame and the page below would lose pixels.
    MENUINFO info {sizeof info, MIM_BACKGROUND};
    if (m_isIcy && Is(ODS_HOTLIGHT | ODS_SELECTED) && !Is(ODS_INACTIVE) && !contrast)
        gradient(m_rect, CNewMenu::GetMenuColor());
    else if (m_isIcy && ::GetMenuInfo(m_menu.m_hMenu, &info) && info.hbrBack)
        ::FillRect(m_dc, m_rect, info.hbrBack);
    else
        m_dc.FillSolidRect(m_rect, m_back);
}

void RaisedItem::PaintSeparator()
{
    if (m_record.IsTitle()) {
        m_menu.DrawTitle(const_cast<LPDRAWITEMSTRUCT>(&m_item), m_isBar);
        return;
    }
    m_dc.FillSolidRect(m_rect, m_isIcy ? m_bright : m_back);
    CRect line = m_rect;
    line.DeflateRect(1, m_isIcy ? 0 : 1, m_isIcy ? 1 : 0, 0);
    m_dc.DrawEdge(line, EDGE_ETCHED, BF_TOP);
}

// --- the selected item ---

// Icons and ticks stay beside it.
CRect RaisedItem::Light() const { return HasIcon() || HasCheckImage() || Is(ODS_CHECKED) ? TextArea() : m_rect; }

void RaisedItem::PaintLight()
{
    const bool lit = Is(ODS_SELECTED), active = !Is(ODS_INACTIVE);
    if (m_isBar && Is(ODS_SELECTED | ODS_HOTLIGHT)) {
        CRect item = m_rect;
        m_menu.SetLastMenuRect(m_item.hDC, item);
    }
    if (IsKeyFramed())
        m_dc.DrawFocusRect(m_rect);
    else if (m_isBar && lit)
        Sink(m_rect);
    else if (m_isBar && Is(ODS_HOTLIGHT) && active)
        Raise(m_rect);
    if (m_isBar || !lit)
        return;
    const COLORREF highlight = GetSysColor(COLOR_HIGHLIGHT);
    if (m_isIcy && !TheMenuSystem().highContrast)
        FillGradient(&m_dc, Light(), ColorLighter(30, highlight), ColorDarker(30, highlight), FALSE, TRUE);
    else
        m_dc.FillSolidRect(Light(), highlight);
    if (m_isIcy)
        Sink(Light());
}

// --- icons and ticks ---

CRect RaisedItem::IconPlace() const
{
    const CRect column = IconColumn();
    const CPoint corner(column.left + (column.Width() - m_cell.cx) / 2, column.top + (column.Height() - m_cell.cy) / 2);
    CRect place(corner, m_cell);
    place.InflateRect(2, 2);
    return place;
}

void RaisedItem::PaintIcon()
{
    const CRect place = IconPlace();
    if (HasCheckImage()) {
        DrawCheckImage(place.TopLeft() + CPoint(2, 2));
        return;
    }
    if (HasIcon()) {
        const bool disabled = Is(ODS_GRAYED);
        if (IsNewShell() && Is(ODS_CHECKED))
            Sink(place);
        else if (IsNewShell() && Is(ODS_SELECTED) && !disabled)
            Raise(place);
        const CSize size = m_record.m_pIcons->GetIconSize();
        const CPoint at(place.left + (place.Width() - size.cx) / 2, place.top + (place.Height() - size.cy) / 2);
        if (disabled && m_isIcy)
            DrawSilhouette(at, m_engraved);
        else
            DrawIcon(at, disabled ? Grey : Normal);
        return;
    }
    if (!IsSystemCommand()) {
        const Marks marks = ReadMarks();
        Draw3DCheckmark(&m_dc, IconColumn(), marks.checked, marks.unchecked, m_state, marks.isRadio);
    } else if (const char glyph = GlyphOfCommand(m_record.m_nID)) {
        const int colour = Is(ODS_GRAYED | ODS_INACTIVE) ? COLOR_GRAYTEXT
                           : Is(ODS_SELECTED)            ? COLOR_HIGHLIGHTTEXT
                                                         : COLOR_MENUTEXT;
        m_dc.SetTextColor(GetSysColor(colour));
        DrawSpecialChar(&m_dc, IconColumn(), glyph, Is(ODS_DEFAULT));
    }
}

// --- text ---

void RaisedItem::PaintText()
{
    const bool lit = Is(ODS_SELECTED);
    CRect area = m_isBar ? TextArea() : WithoutMargins(TextArea());
    if (m_isBar)
        area.right += 6;
    if (m_isBar && lit)
        area.OffsetRect(1, 1);
    const auto write = [&](COLORREF colour, int shift) {
        CRect place = area;
        place.OffsetRect(shift, shift);
        if (m_isBar)
            WriteBarText(place, colour, HidingFormat());
        else
            WriteText(place, colour, HidingFormat());
    };
    if (!Is(ODS_GRAYED)) {
        if (m_isBar && Is(ODS_INACTIVE))
            write(m_isIcy ? ColorDarker(100, CNewMenu::GetMenuColor()) : GetSysColor(COLOR_GRAYTEXT), 0);
        else
            write(GetSysColor(lit && !m_isBar ? COLOR_HIGHLIGHTTEXT : COLOR_MENUTEXT), 0);
    } else if (lit) {
        write(m_back, 0);
    } else if (m_isIcy) {
        write(m_engraved, 1);
    } else {
        write(GetSysColor(COLOR_3DHILIGHT), 1);
        write(GetSysColor(COLOR_GRAYTEXT), 0);
    }
}

// --- the special look's menu bar ---

class SpecialBarItem : public MenuItemPainter
{
public:
    using MenuItemPainter::MenuItemPainter;
    void Draw()
    {
        const bool lit = Is(ODS_SELECTED | ODS_HOTLIGHT);
        m_dc.FillSolidRect(m_rect, lit ? GetSysColor(COLOR_HIGHLIGHT) : CNewMenu::GetMenuBarColor());
        if (lit) {
            CRect item = m_rect;
            m_menu.SetLastMenuRect(m_item.hDC, item);
        }
        m_state &= ~ODS_DEFAULT; // never bold
        const int colour = Is(ODS_GRAYED) ? COLOR_GRAYTEXT : lit ? COLOR_HIGHLIGHTTEXT : COLOR_MENUTEXT;
        WriteBarText(m_rect, GetSysColor(colour), HidingFormat());
    }
};

}

void CNewMenu::DrawItem_OldStyle(LPDRAWITEMSTRUCT item, BOOL isMenuBar)
{
    RaisedItem(*this, item, *RecordOf(item->itemData), isMenuBar, false).Draw();
}

void CNewMenu::DrawItem_Icy(LPDRAWITEMSTRUCT item, BOOL isMenuBar)
{
    RaisedItem(*this, item, *RecordOf(item->itemData), isMenuBar, true).Draw();
}

void CNewMenu::DrawItem_SpecialStyle(LPDRAWITEMSTRUCT item, BOOL isMenuBar)
{
    if (isMenuBar)
        SpecialBarItem(*this, item, *RecordOf(item->itemData), isMenuBar).Draw();
    else
        DrawItem_OldStyle(item, isMenuBar);
}
