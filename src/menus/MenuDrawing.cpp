#include "menus/MenuDrawing.h"

#include "menus/MenuSystem.h"
#include "menus/NewMenu.h"

#include "drawing/Selected.h"

// --- gradients ---

static COLORREF Between(COLORREF start, COLORREF end, int part, int whole)
{
    const auto channel = [=](int from, int to) { return from + MulDiv(to - from, part, whole); };
    return RGB(channel(GetRValue(start), GetRValue(end)), channel(GetGValue(start), GetGValue(end)),
               channel(GetBValue(start), GetBValue(end)));
}

static void FillStrips(CDC* dc, const CRect& rect, COLORREF start, COLORREF end, BOOL horizontal, BOOL nearest)
{
    dc->FillSolidRect(rect, end);
    const int length = (horizontal ? rect.Width() : rect.Height()) - 2;
    for (int i = 0; i <= length; i += 2) {
        const COLORREF colour = length ? Between(start, end, i, length) : end;
        const CRect strip = horizontal ? CRect(rect.left + i, rect.top, rect.left + i + 2, rect.bottom)
                                       : CRect(rect.left, rect.top + i, rect.right, rect.top + i + 2);
        dc->FillSolidRect(strip, nearest ? dc->GetNearestColor(colour) : colour);
    }
}

void FillGradient(CDC* dc, const RECT* rect, COLORREF start, COLORREF end, BOOL horizontal, BOOL nearest)
{
    static const CDllProc entry("Msimg32.dll", "GradientFill");
    const auto fill = TheMenuSystem().hasGradientFill ? entry.As<decltype(GradientFill)>() : nullptr;
    const bool palette = nearest && dc->GetDeviceCaps(NUMCOLORS) != -1;
    if (!fill || palette) {
        FillStrips(dc, *rect, start, end, horizontal, palette);
        return;
    }
    const auto corner = [](int x, int y, COLORREF colour) {
        const auto channel = [](BYTE value) { return static_cast<WORD>(value << 8); };
        return TRIVERTEX {x, y, channel(GetRValue(colour)), channel(GetGValue(colour)), channel(GetBValue(colour)), 0};
    };
    TRIVERTEX corners[] {corner(rect->left, rect->top, start), corner(rect->right, rect->bottom, end)};
    GRADIENT_RECT whole {0, 1};
    fill(dc->m_hDC, corners, 2, &whole, 1, horizontal ? GRADIENT_FILL_RECT_H : GRADIENT_FILL_RECT_V);
}

// --- texts ---

void MakeMenuFont(CFont& font, BOOL bold, int tenthsOfDegree)
{
    NONCLIENTMETRICS metrics {sizeof metrics};
    SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
    LOGFONT& look = metrics.lfMenuFont;
    if (bold)
        look.lfWeight = FW_BOLD;
    look.lfEscapement = look.lfOrientation = tenthsOfDegree;
    font.CreateFontIndirect(&look);
}

namespace {

// Writes runs of text one behind the other, in the direction of the font.
class RunWriter
{
public:
    RunWriter(HDC dc, const RECT& place, UINT format) : m_dc(dc), m_place(place), m_saved(SaveDC(dc))
    {
        m_rightToLeft = GetLayoutSafe(dc) & 1;
        GetObject(GetCurrentObject(dc, OBJ_FONT), sizeof m_font, &m_font);
        GetTextMetrics(dc, &m_metrics);
        constexpr BYTE kVector = 2, kTrueType = 4;
        if ((m_font.lfEscapement || m_font.lfOrientation) && !(m_metrics.tmPitchAndFamily & (kVector | kTrueType))) {
            strcpy(m_font.lfFaceName, "Arial"); // one that can be turned
            m_font.lfOutPrecision = OUT_TT_PRECIS;
            m_turned.CreateFontIndirect(&m_font);
            SelectObject(dc, m_turned);
            GetTextMetrics(dc, &m_metrics);
        }
        SetTextAlign(dc, m_rightToLeft ? TA_RIGHT : TA_LEFT);
        SetBkMode(dc, TRANSPARENT);
        const int quarter = (m_font.lfOrientation % 3600 + 3600) % 3600 / 900;
        constexpr POINT kAlong[] {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};
        m_along = kAlong[quarter];
        m_at = Start(quarter, format & DT_VCENTER);
    }
    ~RunWriter() { RestoreDC(m_dc, m_saved); }
    RunWriter(const RunWriter&) = delete;
    RunWriter& operator=(const RunWriter&) = delete;

    void Write(const char* text, int length, bool underlined)
    {
        SIZE size {};
        GetTextExtentPoint32(m_dc, text, length, &size);
        ExtTextOut(m_dc, m_at.x, m_at.y, ETO_CLIPPED, &m_place, text, length, nullptr);
        if (underlined)
            Underline(size.cx - m_metrics.tmOverhang / 2);
        const int by = m_rightToLeft ? -size.cx : size.cx;
        m_at = {m_at.x + by * m_along.x, m_at.y + by * m_along.y};
    }

private:
    // Centred across the direction, 4 pixels from where the text begins.
    POINT Start(int quarter, bool centred) const
    {
        if (!centred)
            return {m_place.left, m_place.top};
        const int x = m_place.left + m_place.right, y = m_place.top + m_place.bottom, height = m_metrics.tmHeight;
        const int left = m_place.left + 4, right = m_place.right - 4, top = m_place.top + 4,
                  bottom = m_place.bottom - 4;
        switch (quarter) {
        case 1: return {(x - height) / 2, m_rightToLeft ? top : bottom};
        case 2: return {m_rightToLeft ? left : right, (y + height) / 2};
        case 3: return {(x + height) / 2, m_rightToLeft ? bottom : top};
        }
        return {m_rightToLeft ? right : left, (y - height) / 2};
    }
    void Underline(int width) const
    {
        const int from = m_rightToLeft ? 2 - width : 0, to = m_rightToLeft ? 1 : width, below = m_metrics.tmAscent + 1;
        const POINT across {-m_along.y, m_along.x};
        const POINT a {m_at.x + from * m_along.x + below * across.x, m_at.y + from * m_along.y + below * across.y},
            b {m_at.x + to * m_along.x + (below + 1) * across.x, m_at.y + to * m_along.y + (below + 1) * across.y};
        const RECT line {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
        const CBrush brush(GetTextColor(m_dc));
        ::FillRect(m_dc, &line, brush);
    }

    HDC m_dc;
    const RECT m_place;
    int m_saved;
    bool m_rightToLeft;
    LOGFONT m_font {};
    TEXTMETRIC m_metrics {};
    CFont m_turned;
    POINT m_along, m_at;
};

}

void TextOutWithPrefix(HDC dc, LPCSTR text, int length, RECT* place, UINT format)
{
    const std::string_view all(text, length < 0 ? strlen(text) : static_cast<size_t>(length));
    RunWriter writer(dc, *place, format);
    const auto characterAt = [&](size_t i) { return IsDBCSLeadByte(all[i]) && i + 1 < all.size() ? 2 : 1; };
    const auto write = [&](size_t from, size_t to, bool underlined) {
        if (from < to)
            writer.Write(text + from, static_cast<int>(to - from), underlined);
    };
    size_t begin = 0, i = 0;
    while (i < all.size()) {
        if (all[i] != '&') {
            i += characterAt(i);
            continue;
        }
        write(begin, i++, false);
        begin = i;
        if (i < all.size()) { // a second ampersand is written itself
            const size_t end = i + characterAt(i);
            write(i, end, all[i] != '&' && !(format & DT_HIDEPREFIX));
            begin = i = end;
        }
    }
    write(begin, i, false);
}

// --- signs ---

char GlyphOfCommand(UINT id)
{
    switch (id & 0xFFF0) {
    case SC_CLOSE: return GLYPH_CLOSE;
    case SC_MINIMIZE: return GLYPH_MINIMIZE;
    case SC_MAXIMIZE: return GLYPH_MAXIMIZE;
    case SC_RESTORE: return GLYPH_RESTORE;
    }
    return 0;
}

void DrawSpecialChar(CDC* dc, const RECT* rect, char glyph, BOOL bold)
{
    CRect place = *rect;
    place.DeflateRect(2, 2);
    CFont font;
    font.CreateFont(-place.Height(), 0, 0, 0, bold ? FW_BOLD : FW_NORMAL, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0,
                    "Marlett");
    const Selected selected(dc, &font);
    const int mode = dc->SetBkMode(TRANSPARENT);
    dc->DrawText(&glyph, 1, place, DT_CENTER | DT_SINGLELINE);
    dc->SetBkMode(mode);
}

void DrawSpecialCharStyle(CDC* dc, const RECT* rect, char glyph, DWORD state)
{
    const COLORREF before =
        dc->SetTextColor(GetSysColor(state & (ODS_GRAYED | ODS_INACTIVE) ? COLOR_GRAYTEXT : COLOR_MENUTEXT));
    DrawSpecialChar(dc, rect, glyph, state & ODS_DEFAULT);
    dc->SetTextColor(before);
}

void DrawCentred(CDC* dc, const CRect& place, HBITMAP picture, UINT how)
{
    BITMAP record {};
    GetObject(picture, sizeof record, &record);
    dc->DrawState(
        CPoint(place.left + (place.Width() - record.bmWidth) / 2, place.top + (place.Height() - record.bmHeight) / 2),
        CSize(record.bmWidth, record.bmHeight), picture, how);
}

BOOL Draw3DCheckmark(CDC* dc, CRect r, HBITMAP checked, HBITMAP unchecked, DWORD state, bool isRadio)
{
    if (!(state & ODS_CHECKED) && !unchecked)
        return FALSE;
    r.DeflateRect(1, 1);
    if (IsNewShell())
        dc->DrawEdge(r, BDR_SUNKENOUTER, BF_RECT);
    if (!(state & ODS_CHECKED)) {
        DrawCentred(dc, r, unchecked);
    } else if (isRadio) {
        DrawSpecialCharStyle(dc, r, GLYPH_DOT, state);
    } else if (!checked) {
        DrawSpecialCharStyle(dc, r, GLYPH_CHECK, state);
    } else {
        DrawCentred(dc, r, checked);
    }
    return TRUE;
}

// --- off screen ---

CNewMemDC::CNewMemDC(LPCRECT area, HDC target) : m_rcArea(area), m_hTargetDC(target)
{
    CDC* const like = CDC::FromHandle(target);
    CreateCompatibleDC(like);
    m_bmpOffscreen.CreateCompatibleBitmap(like, m_rcArea.Width(), m_rcArea.Height());
    m_pOldBitmap = SelectObject(&m_bmpOffscreen);
    SetWindowOrg(m_rcArea.TopLeft());
}

CNewMemDC::~CNewMemDC()
{
    if (!m_bCancelled)
        ::BitBlt(m_hTargetDC, m_rcArea.left, m_rcArea.top, m_rcArea.Width(), m_rcArea.Height(), m_hDC, m_rcArea.left,
                 m_rcArea.top, SRCCOPY);
    SelectObject(m_pOldBitmap);
}

CNewBrush::CNewBrush(UINT mode, COLORREF from, COLORREF to) : m_nBrushMode(mode), m_clrFrom(from), m_clrTo(to)
{
    const bool gradient = (mode == CNewMenu::STYLE_2003 || mode == CNewMenu::STYLE_XP_2003)
                          && WindowsVersionClass() != WINDOWS_NT4 && WindowsVersionClass() != WINDOWS_95;
    if (!gradient) {
        CreateSolidBrush(from);
        return;
    }
    constexpr int kHeight = 20, kLongest = 700;
    const int width = (GetSystemMetrics(SM_CXFULLSCREEN) + 16) / 8 * 8;
    CClientDC screen(nullptr);
    CBitmap picture;
    picture.CreateCompatibleBitmap(&screen, width, kHeight);
    {
        PictureDC dc(&screen, picture);
        const CRect slope(0, 0, std::min(width, kLongest), kHeight);
        FillGradient(&dc, slope, from, to, TRUE);
        if (width > kLongest)
            dc.FillSolidRect(CRect(kLongest, 0, width, kHeight), to);
    }
    CreatePatternBrush(&picture);
}

CNewBrushList::~CNewBrushList()
{
    while (!IsEmpty())
        delete RemoveTail();
}
