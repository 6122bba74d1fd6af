// The page's own picture: its colour, then lines, regions and texts, each later one over the earlier. They cost no
// windows and scroll with the page.
#include "container/ContainerCore.h"

#include "drawing/Gradient.h"
#include "drawing/Selected.h"

// Shared by all containers and counted up without reuse, so a number kept from an earlier page
// does not match a later overlay.
static int g_nextLine = 1, g_nextRegion = 1, g_nextText = 1;

void ContainerCore::SetBkClr(COLORREF colour) { m_crBkColor = colour; }

// Enters the line without invalidating anything, so it appears when its part of the page is next
// painted.
int ContainerCore::AddLine(const POINT& from, const POINT& to, COLORREF colour, int width, int style)
{
    m_mapLine[g_nextLine] = {style, width, colour, from, to};
    return g_nextLine++;
}

bool ContainerCore::DeleteLine(int line) { return m_mapLine.erase(line); }
void ContainerCore::ClearAllLine() { m_mapLine.clear(); }

int ContainerCore::AddBkRegion(const CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient)
{
    m_mapBkRegion[g_nextRegion] = {rect, from, to, gradient};
    return g_nextRegion++;
}

bool ContainerCore::ReSetBKRegion(int region, CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient)
{
    const auto found = m_mapBkRegion.find(region);
    if (found == m_mapBkRegion.end())
        return false;
    // The old place is invalidated before the entry is overwritten, as its rectangle is lost
    // afterwards. The number stays, and with it the region's turn in the drawing order, which
    // follows the numbers.
    InvalidateRect(ClientRect(found->second.rect), FALSE);
    found->second = {rect, from, to, gradient};
    InvalidateRect(ClientRect(rect), FALSE);
    return true;
}

bool ContainerCore::DeleteBkRegion(int region) { return m_mapBkRegion.erase(region); }
void ContainerCore::ClearAllBkRegion() { m_mapBkRegion.clear(); }

int ContainerCore::AddBkText(const std::string& text, const CRect& rect, const std::string& face, int height,
                             COLORREF colour, bool bold, bool underline, bool italic, int format)
{
    LOGFONT font {};
    font.lfHeight = height;
    font.lfWeight = bold ? FW_BOLD : FW_NORMAL;
    font.lfItalic = italic;
    font.lfUnderline = underline;
    font.lfCharSet = face == "System" ? ANSI_CHARSET : DEFAULT_CHARSET;
    font.lfQuality = ANTIALIASED_QUALITY;
    // Cuts a longer name to LF_FACESIZE - 1 characters and still ends it with a null.
    lstrcpyn(font.lfFaceName, face.c_str(), LF_FACESIZE);
    m_mapBkText[g_nextText] = {text, rect, font, colour, format};
    return g_nextText++;
}

bool ContainerCore::DeleteBkText(int text) { return m_mapBkText.erase(text); }
void ContainerCore::ClearAllBkText() { m_mapBkText.clear(); }

// Regions and texts below a division that moves go with it.
void ContainerCore::ShiftOverlaysBelow(int y, int by)
{
    // An overlay that the division cuts through moves as a whole: with y 200 and by 30, one from
    // 150 to 250 goes to 180 to 280, while one that ends at 200 stays. Lines are not moved.
    const auto shift = [&](auto& overlays) {
        for (auto& [id, overlay] : overlays)
            if (overlay.rect.bottom > y) {
                InvalidateRect(ClientRect(overlay.rect), FALSE);
                overlay.rect.OffsetRect(0, by);
                InvalidateRect(ClientRect(overlay.rect), FALSE);
            }
    };
    shift(m_mapBkRegion);
    shift(m_mapBkText);
}

void ContainerCore::OnDraw(CDC* dc)
{
    if (!dc)
        return;
    CRect page;
    GetClientRect(page);
    // The overlays are kept in document coordinates and drawn with them unchanged, so the client
    // area is converted too: on a page scrolled down by 300 the fill starts at 300.
    ClientToDocument(page.TopLeft());
    ClientToDocument(page.BottomRight());
    dc->FillSolidRect(page, m_crBkColor);
    DrawLines(dc);
    DrawRegions(dc);
    DrawTexts(dc);
    DrawOnPage(dc);
    m_tabMark.Draw(dc);
}

void ContainerCore::DrawLines(CDC* dc)
{
    for (const auto& [id, line] : m_mapLine) {
        CPen pen(line.style | PS_ENDCAP_SQUARE, line.width, line.colour);
        // Declared after the pen and so destroyed before it: a pen must not be deleted while it is
        // selected into a context.
        const Selected drawn(dc, &pen);
        dc->MoveTo(line.from);
        dc->LineTo(line.to);
    }
}

void ContainerCore::DrawRegions(CDC* dc)
{
    for (const auto& [id, region] : m_mapBkRegion) {
        if (!dc->RectVisible(region.rect))
            continue;
        // Two equal colours mean a plain fill, and the kind of gradient is then ignored.
        if (region.from == region.to)
            dc->FillSolidRect(region.rect, region.from);
        else
            CGradient::DrawGradient(dc, region.rect, region.from, region.to,
                                    static_cast<EGradientType>(region.gradient));
    }
}

void ContainerCore::DrawTexts(CDC* dc)
{
    const ContextScope scope(dc);
    for (auto& [id, text] : m_mapBkText) {
        if (!dc->RectVisible(text.rect))
            continue;
        CFont font;
        font.CreateFontIndirect(&text.font);
        const Selected written(dc, &font);
        dc->SetTextColor(text.colour);
        CRect rect = text.rect;
        // Of the caller's format only centring and right alignment pass: DT_CENTER | DT_WORDBREAK
        // draws one centred line, which ends in an ellipsis if it is too long.
        dc->DrawText(text.text.c_str(), static_cast<int>(text.text.size()), rect,
                     DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS
                         | (text.format & (DT_CENTER | DT_RIGHT)));
    }
}
