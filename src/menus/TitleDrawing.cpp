// The title of a menu, and the dot of its radio items.
#include "menus/NewMenu.h"

#include "menus/MenuColors.h"
#include "menus/MenuDrawing.h"

#include "drawing/Selected.h"

namespace {

class TitlePainter
{
public:
    TitlePainter(DRAWITEMSTRUCT& item, CNewMenuItemData& title, const LOGFONT& look, const CString& text);
    void Draw();

private:
    bool Has(UINT flag) const { return m_title.m_nTitleFlags & flag; }
    bool IsVertical() const { return Has(TITLE_VERTICAL); }
    void PaintBackground();
    void PlaceText();
    void PaintText();
    void PaintLines();

    CDC& m_dc;
    CNewMenuItemData& m_title;
    const CString m_text;
    CRect m_rect;
    CFont m_font;
    CSize m_icon {0, 0}; // with room around it
    CSize m_size;        // of the text, along and across its direction
    CPoint m_at;
    COLORREF m_ink = GetSysColor(COLOR_CAPTIONTEXT), m_back = GetSysColor(COLOR_ACTIVECAPTION),
             m_end = ColorBlend86(GetSysColor(COLOR_WINDOW), CNewMenu::GetMenuColor());
};

// The menu's window, as high as all of its items.
CRect ClientOf(CDC& dc)
{
    CRect client;
    if (const CWnd* window = dc.GetWindow())
        window->GetClientRect(client);
    else
        dc.GetClipBox(client);
    return client;
}

TitlePainter::TitlePainter(DRAWITEMSTRUCT& item, CNewMenuItemData& title, const LOGFONT& font, const CString& text)
    : m_dc(*CDC::FromHandle(item.hDC)), m_title(title), m_text(text), m_rect(item.rcItem)
{
    LOGFONT look = font;
    look.lfEscapement = look.lfOrientation = IsVertical() ? 900 : 0;
    m_font.CreateFontIndirect(&look);
    if (title.HasIcon())
        m_icon = title.m_pIcons->GetIconSize();
    if (m_icon != CSize(0, 0))
        m_icon += CSize(4, 4);
    if (IsVertical()) {
        const CRect client = ClientOf(m_dc);
        m_rect.top = client.top;
        m_rect.bottom = client.bottom;
        m_rect.right += GetSystemMetrics(SM_CXMENUCHECK);
    }
    if (const auto* own = DYNAMIC_DOWNCAST(CNewMenuItemDataTitle, &title)) {
        const auto take = [](COLORREF& colour, COLORREF chosen) {
            if (chosen != CNewMenuItemDataTitle::kDefault)
                colour = chosen;
        };
        take(m_ink, own->m_crTitleText);
        take(m_back, own->m_crTitleBack);
        take(m_end, own->m_crTitleEnd);
    }
}

void TitlePainter::Draw()
{
    const Selected font(&m_dc, &m_font);
    m_size = m_dc.GetTextExtent(m_text);
    m_at = IsVertical() ? CPoint(m_rect.left + 2, m_rect.bottom - 4 - m_icon.cy)
                        : CPoint(m_rect.left + 2 + m_icon.cx, m_rect.top);
    PaintBackground();
    if (Has(TITLE_SUNKEN))
        m_dc.Draw3dRect(m_rect, GetSysColor(COLOR_3DSHADOW), GetSysColor(COLOR_3DHILIGHT));
    if (Has(TITLE_CENTERED)) {
        if (IsVertical())
            m_at.y = m_rect.bottom - (m_rect.Height() - m_size.cx - m_icon.cy) / 2 - m_icon.cy;
        else
            m_at.x = m_rect.left + m_icon.cx + (m_rect.Width() - m_size.cx - m_icon.cx) / 2;
    }
    PaintText();
    if (Has(TITLE_LINES))
        PaintLines();
}

void TitlePainter::PaintBackground()
{
    if (Has(TITLE_GRADIENT)) {
        if (IsVertical())
            FillGradient(&m_dc, m_rect, m_end, m_back, FALSE);
        else
            FillGradient(&m_dc, m_rect, m_back, m_end, TRUE);
    } else if (Has(TITLE_ROUNDED)) {
        if (IsVertical()) {
            m_at.y -= 2;
            m_rect.right = m_rect.left + 4 + m_size.cy;
        } else {
            m_at.x += std::clamp<int>((m_rect.Width() - m_size.cx) / 2, 0, 10);
        }
        const CBrush brush(m_back);
        const Selected inside(&m_dc, &brush), outline(m_dc.m_hDC, GetStockObject(WHITE_PEN));
        m_dc.RoundRect(m_rect, CPoint(10, 10));
    } else {
        m_dc.FillSolidRect(m_rect, m_back);
    }
}

void TitlePainter::PaintText()
{
    const int mode = m_dc.SetBkMode(TRANSPARENT);
    const COLORREF ink = m_dc.SetTextColor(m_ink);
    m_dc.TextOut(m_at.x, m_at.y, m_text);
    m_dc.SetTextColor(ink);
    m_dc.SetBkMode(mode);
    if (m_icon != CSize(0, 0))
        m_title.m_pIcons->m_IconsList.Draw(
            &m_dc, m_title.m_nIconIndex, CPoint(m_at.x - (IsVertical() ? 0 : m_icon.cx), m_at.y + 2), ILD_TRANSPARENT);
}

// Two engraved lines, the second one shorter.
void TitlePainter::PaintLines()
{
    const COLORREF light = GetSysColor(COLOR_3DHILIGHT), dark = GetSysColor(COLOR_3DSHADOW);
    if (IsVertical()) {
        CRect line(m_rect.left + 20, m_rect.top + 5, m_rect.left + 22, m_rect.bottom - 5);
        m_dc.Draw3dRect(line, dark, light);
        line.OffsetRect(3, 0);
        line.DeflateRect(0, 10);
        m_dc.Draw3dRect(line, dark, light);
    } else {
        CRect line(m_rect.left + 2, m_rect.bottom - 7, m_rect.right - 2, m_rect.bottom - 5);
        m_dc.Draw3dRect(line, light, dark);
        line.OffsetRect(0, 3);
        line.DeflateRect(10, 0);
        m_dc.Draw3dRect(line, dark, light);
    }
}

}

void CNewMenu::DrawMenuTitle(LPDRAWITEMSTRUCT item, BOOL)
{
    CNewMenuItemData& title = *RecordOf(item->itemData);
    TitlePainter(*item, title, m_MenuTitleFont, title.GetString(ShownKeys())).Draw();
}

// A round dot of 4 by 5 pixels, black in the middle of white.
void CNewMenu::LoadDotRadioBitmap()
{
    const LONG size = GetMenuCheckMarkDimensions();
    const int width = std::min<int>(LOWORD(size), 32), height = std::min<int>(HIWORD(size), 32);
    const int words = (width + 15) / 16, shift = std::min((width - 4) / 2 + 16 * words - width, 12);
    constexpr BYTE kDot[] {0x06, 0x0F, 0x0F, 0x0F, 0x06};
    BYTE bits[128];
    memset(bits, 0xFF, sizeof bits);
    for (int i = 0; i < 5; ++i) {
        const int pattern = ~(kDot[i] << shift);
        BYTE* const row = bits + ((height - 6) / 2 + i) * 2 * words;
        row[0] = HIBYTE(pattern);
        row[1] = LOBYTE(pattern);
    }
    if (!m_radioDot.CreateBitmap(width, height, 1, 1, bits))
        m_radioDot.LoadOEMBitmap(OBM_MNARROW);
}
