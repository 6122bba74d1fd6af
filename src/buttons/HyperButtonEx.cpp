#include "buttons/HyperButtonEx.h"

#include "windows/WindowClass.h"
#include "drawing/Selected.h"
#include "windows/PointerWatch.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CHyperButtonEx, CButton)
    ON_WM_ERASEBKGND()
    ON_WM_SETCURSOR()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_LBUTTONDOWN()
    ON_WM_SIZE()
END_MESSAGE_MAP()

CHyperButtonEx::CHyperButtonEx()
{
    if (!RegisterControlClass("XHyperBtn"))
        AfxThrowResourceException();
}

CHyperButtonEx::~CHyperButtonEx() = default;

void CHyperButtonEx::PreSubclassWindow()
{
    CButton::PreSubclassWindow();
    // What an earlier window has left.
    m_bHover = m_bBackSampled = false;
    m_ToolTip.DestroyWindow();
    ModifyStyle(BS_TYPEMASK, BS_OWNERDRAW);
    if (!GetFont())
        SendMessage(WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), TRUE);
}

// --- settings ---

void CHyperButtonEx::Repaint()
{
    if (m_hWnd)
        Invalidate();
}

void CHyperButtonEx::SetCustomFont(LOGFONT& font)
{
    m_lfFont = font;
    m_bCustomFont = TRUE;
    Repaint();
}

void CHyperButtonEx::SetCustomFont(LPCSTR face, int size, int weight, BYTE italic)
{
    Set(m_bCustomFont, FALSE);
    if (!_stricmp(face, "Default"))
        return;
    LOGFONT font {};
    font.lfHeight = static_cast<int>(std::max(size, 6) * -1.38) + (size == 16 ? 1 : 0);
    font.lfWeight = weight < 100 ? 100 : weight >= 1000 ? 900 : weight;
    font.lfItalic = italic;
    font.lfOutPrecision = 3;
    font.lfQuality = PROOF_QUALITY;
    lstrcpyn(font.lfFaceName, face, LF_FACESIZE);
    SetCustomFont(font);
}

void CHyperButtonEx::SetBitmap(UINT bitmap, UINT hoverBitmap, BOOL transparent, COLORREF transparentColour,
                               UINT disabledBitmap)
{
    Set(m_nBitmapId, bitmap);
    Set(m_nDisabledBitmapId, disabledBitmap);
    Set(m_bTransparentBitmap, transparent);
    if (transparent)
        Set(m_clrTransparent, transparentColour);
    MouseOverImage(hoverBitmap);
}

void CHyperButtonEx::SetBGStyle(int style, UINT param)
{
    Set(m_nBgStyle, style < 3 ? style : 0);
    Set(m_nBgStyleParam, style < 3 ? param : 0);
}

void CHyperButtonEx::SetBgImage(BOOL use, UINT id)
{
    Set<BOOL>(m_bUseBgImage, use && id);
    if (!m_bUseBgImage)
        return;
    Set(m_nBgImageId, id);
    m_bmpBackground.DeleteObject();
    m_background.Forget(); // the picture takes its place
}

void CHyperButtonEx::IsFlat(BOOL flat, int round, COLORREF border)
{
    Set(m_bFlat, flat);
    Set(m_clrBorder, border);
    if (flat)
        Set(m_bTransparent, FALSE);
    RoundedRect(round, round);
}

void CHyperButtonEx::IsTransparent(BOOL transparent)
{
    if (!m_bTransparent)
        m_background.Forget(); // what was beneath it once
    Set(m_bTransparent, transparent);
    if (transparent)
        Set(m_bFlat, FALSE);
}

void CHyperButtonEx::RegisterLBDownMsg(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    m_hNotifyWnd = window;
    m_nNotifyMsg = message;
    m_wNotifyParam = wParam;
    m_lNotifyParam = lParam;
}

// --- the tip ---

void CHyperButtonEx::CreateToolTip()
{
    if (!m_hWnd || m_ToolTip.m_hWnd || !m_ToolTip.Create(this))
        return;
    m_ToolTip.AddTool(this, "");
    m_ToolTip.SetMaxTipWidth(300);
    m_ToolTip.SetMargin(CRect(2, 1, 2, 1));
    ShowToolTip();
}

void CHyperButtonEx::ShowToolTip()
{
    if (!m_ToolTip.m_hWnd)
        return;
    if (!m_tip.text.IsEmpty()) {
        m_ToolTip.UpdateTipText(m_tip.text, this);
        m_ToolTip.SetTipBkColor(m_tip.back);
        m_ToolTip.SetTipTextColor(m_tip.colour);
    }
    m_ToolTip.Activate(!m_tip.text.IsEmpty());
}

void CHyperButtonEx::SetToolTip(LPCSTR text, COLORREF back, COLORREF textColour)
{
    m_tip = {text, back, textColour};
    CreateToolTip();
    ShowToolTip();
}

BOOL CHyperButtonEx::PreTranslateMessage(MSG* message)
{
    CreateToolTip();
    const StillThere here(this);
    m_ToolTip.RelayEvent(message);
    if (message->message == WM_LBUTTONDBLCLK) // is a second press
        message->message = WM_LBUTTONDOWN;
    return !here || CButton::PreTranslateMessage(message);
}

// --- the pointer ---

BOOL CHyperButtonEx::OnSetCursor(CWnd*, UINT, UINT)
{
    ::SetCursor(LoadCursor(nullptr, IDC_HAND));
    return TRUE;
}

void CHyperButtonEx::OnMouseMove(UINT keys, CPoint point)
{
    if (!(keys & MK_LBUTTON) && !m_bHover) {
        m_bHover = true;
        Invalidate();
    }
    TellWhenPointerLeaves(m_hWnd);
    CButton::OnMouseMove(keys, point);
}

LRESULT CHyperButtonEx::OnMouseLeave(WPARAM, LPARAM)
{
    m_bHover = false;
    Invalidate();
    return Default();
}

void CHyperButtonEx::OnLButtonDown(UINT keys, CPoint point)
{
    if (m_hNotifyWnd)
        ::PostMessage(m_hNotifyWnd, m_nNotifyMsg, m_wNotifyParam, m_lNotifyParam);
    CButton::OnLButtonDown(keys, point);
}

void CHyperButtonEx::OnSize(UINT type, int width, int height)
{
    CButton::OnSize(type, width, height);
    m_background.Forget();
}

// --- the background ---

void CHyperButtonEx::ResetBackgroundDC(CDC* parent, BOOL force, BOOL redraw)
{
    if (!parent || !m_hWnd || !m_bTransparent || (!force && m_background.IsWhole(*this))
        || ParentBackground::IsRenewing())
        return;
    const bool isLeftOut = ParentBackground::IsLeftOut(parent, *this);
    if (isLeftOut)
        m_background.Forget(); // it is asked for when the button is erased
    if ((isLeftOut || m_background.CopyFrom(parent, *this)) && redraw)
        Invalidate(!m_background.IsWhole(*this));
}

BOOL CHyperButtonEx::OnEraseBkgnd(CDC* dc)
{
    CRect client;
    GetClientRect(client);
    if (HasBackground()) {
        if (m_background.Complete(*this))
            m_background.Draw(dc, client);
        return TRUE;
    }
    if (m_bUseBgImage) {
        if (!m_bmpBackground.m_hObject)
            m_bmpBackground.LoadBitmap(m_nBgImageId);
        CRect own, parent;
        GetWindowRect(own);
        GetParent()->GetWindowRect(parent);
        const CPoint from = own.TopLeft() - parent.TopLeft();
        PictureDC picture(dc, m_bmpBackground);
        dc->BitBlt(0, 0, client.right, client.bottom, &picture, from.x, from.y, SRCCOPY);
        return TRUE;
    }
    if (m_bTransparent || !m_bBackSampled) {
        if (!m_background.Renew(*this))
            return TRUE;
        if (!std::exchange(m_bBackSampled, true))
            m_clrSampledBack = m_background.At(client.CenterPoint());
    }
    if (m_bTransparent)
        m_background.Draw(dc, client);
    else if (!m_bTransparentBitmap)
        dc->FillSolidRect(client, m_clrSampledBack);
    return TRUE;
}

void CHyperButtonEx::PaintBackground(CDC* dc, const CRect& rect, const Look& look)
{
    if (HasBackground()) {
        m_background.Draw(dc, rect);
        return;
    }
    CBrush brush;
    CBitmap pattern;
    if (look.enabled && m_nBgStyle == 1 && pattern.LoadBitmap(m_nBgStyleParam))
        brush.CreatePatternBrush(&pattern);
    else if (look.enabled && m_nBgStyle == 2)
        brush.CreateHatchBrush(m_nBgStyleParam, look.back);
    else
        brush.CreateSolidBrush(m_bTransparent || !look.enabled ? m_clrSampledBack : look.back);

    if (!IsRounded()) {
        dc->FillRect(rect, &brush);
        return;
    }
    CPen border(PS_SOLID, 1, m_clrBorder);
    const Selected outline(dc, &border), inside(dc, &brush);
    dc->RoundRect(rect, CPoint(m_round.cx, m_round.cy));
}

// --- drawing ---

CHyperButtonEx::Look CHyperButtonEx::CurrentLook(UINT itemState) const
{
    return {!(itemState & ODS_DISABLED), m_bHover ? m_nUnderline != 0 : m_nUnderline == 2,
            m_bHover ? m_clrHoverText : m_clrNormalText, m_bHover ? m_clrHoverBack : m_clrNormalBack};
}

bool CHyperButtonEx::IsFramed(const Look& look) const
{
    return m_bTransparent && !look.enabled && (m_clrNormalBack != m_clrSampledBack || m_nBgStyle);
}

void CHyperButtonEx::DrawItem(LPDRAWITEMSTRUCT item)
{
    CDC* dc = CDC::FromHandle(item->hDC);
    const Look look = CurrentLook(item->itemState);
    if (!m_bCustomFont) {
        CFont* font = GetFont();
        if (!font)
            return;
        font->GetLogFont(&m_lfFont);
    }
    CString text = m_strCaption;
    if (text.IsEmpty())
        GetWindowText(text);

    CRect rect = item->rcItem;
    DrawFrame(dc, rect, look);
    if (m_bUseBgImage && m_bTransparent) {
        const ContextScope inside(dc, rect);
        OnEraseBkgnd(dc);
    } else {
        PaintBackground(dc, rect, look);
    }

    if (!text.IsEmpty())
        DrawCaption(dc, rect, text, look, item->rcItem);
    else if (m_nBitmapId)
        DrawBitmap(dc, item->rcItem, 0, look);
    if (item->itemState & ODS_FOCUS && GetStyle() & WS_TABSTOP) { // the keys got here
        CRect inside = item->rcItem;
        inside.DeflateRect(3, 3);
        if (IsRounded()) // what lies beyond its corners is not painted anew, and would lose the frame
            inside.DeflateRect(m_round.cx / 6, m_round.cy / 6);
        dc->DrawFocusRect(inside);
    }
}

void CHyperButtonEx::DrawFrame(CDC* dc, CRect& rect, const Look& look)
{
    if (m_bTransparent ? IsFramed(look) : !IsRounded())
        dc->DrawFrameControl(rect, DFC_BUTTON,
                             DFCS_BUTTONPUSH
                                 | (!look.enabled ? DFCS_INACTIVE | DFCS_MONO
                                    : m_bFlat     ? DFCS_FLAT
                                                  : 0));
    if (!m_bTransparent || IsFramed(look))
        rect.DeflateRect(GetSystemMetrics(SM_CXEDGE), GetSystemMetrics(SM_CYEDGE));
}

void CHyperButtonEx::DrawCaption(CDC* dc, CRect rect, CString text, const Look& look, const CRect& item)
{
    LOGFONT record = m_lfFont; // the caller's stays as it is
    record.lfUnderline = look.underline || record.lfUnderline;
    if (m_bBold)
        record.lfWeight = FW_BOLD;
    CFont font;
    font.CreateFontIndirect(&record);
    const Selected written(dc, &font);
    const int oldMode = dc->SetBkMode(TRANSPARENT);

    if (m_nBitmapId)
        rect.left += DrawBitmap(dc, item, dc->GetTextExtent(text).cx, look);
    dc->SetTextColor(look.enabled ? look.text : m_clrSampledBack);
    constexpr int kDots = 3; // where it has no room
    dc->DrawText(text.GetBuffer(text.GetLength() + kDots), -1, rect,
                 DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_END_ELLIPSIS | DT_MODIFYSTRING);
    text.ReleaseBuffer();
    if (!look.enabled) {
        const CSize extent = dc->GetTextExtent(text);
        CPoint corner = rect.CenterPoint() - CSize(extent.cx / 2, extent.cy / 2);
        if (m_bTransparent)
            corner -= CSize(1, 1);
        dc->DrawState(corner, extent, text, DSS_DISABLED, TRUE, text.GetLength());
    }
    dc->SetBkMode(oldMode);
}

int CHyperButtonEx::DrawBitmap(CDC* dc, const CRect& item, int textWidth, const Look& look)
{
    const bool ownDisabled = !look.enabled && m_nDisabledBitmapId;
    CBitmap image;
    image.LoadBitmap(ownDisabled                                   ? m_nDisabledBitmapId
                     : look.enabled && m_bHover && m_nHoverImageId ? m_nHoverImageId
                                                                   : m_nBitmapId);
    BITMAP size {};
    if (!image.m_hObject || !image.GetBitmap(&size))
        return 0;

    const int taken = size.bmWidth + (textWidth >= 1 ? 2 : 0);
    const CRect place(CPoint(std::max(0, item.CenterPoint().x - std::max(0, (textWidth + taken) / 2)),
                             (item.Height() - size.bmHeight) / 2),
                      CSize(size.bmWidth, size.bmHeight));
    if (!look.enabled && !ownDisabled) {
        MakeDisabled(image);
        DrawTBitmap(dc, image, place, GetSysColor(COLOR_BTNFACE));
    } else if (look.enabled && !m_bTransparentBitmap) {
        dc->DrawState(place.TopLeft(), place.Size(), &image, DSS_NORMAL);
    } else {
        DrawTBitmap(dc, image, place, m_clrTransparent);
    }
    return taken;
}

void CHyperButtonEx::DrawTBitmap(CDC* dc, CBitmap& bitmap, const CRect& place, COLORREF transparent)
{
    const PictureDC image(dc, bitmap);
    TransparentBlt(dc->m_hDC, place.left, place.top, place.Width(), place.Height(), image.m_hDC, 0, 0, place.Width(),
                   place.Height(), transparent);
}

// An embossed grey form: the dark parts in highlight one pixel down and right, then in shadow.
void CHyperButtonEx::MakeDisabled(CBitmap& bitmap)
{
    constexpr DWORD kBrushWhereBlack = 0xB8074A;
    BITMAP size {};
    bitmap.GetBitmap(&size);
    CBitmap mask;
    mask.CreateBitmap(size.bmWidth, size.bmHeight, 1, 1, nullptr);
    PictureDC image(nullptr, bitmap), shape(nullptr, mask);

    image.SetBkColor(m_bTransparentBitmap ? m_clrTransparent : RGB(255, 255, 255));
    shape.BitBlt(0, 0, size.bmWidth, size.bmHeight, &image, 0, 0, SRCCOPY);
    image.FillSolidRect(0, 0, size.bmWidth, size.bmHeight, GetSysColor(COLOR_BTNFACE));
    image.SetBkColor(RGB(255, 255, 255));
    image.SetTextColor(RGB(0, 0, 0));
    for (const auto& [colour, offset] : {std::pair(COLOR_BTNHIGHLIGHT, 1), std::pair(COLOR_BTNSHADOW, 0)}) {
        CBrush brush(GetSysColor(colour));
        const Selected colouring(&image, &brush);
        image.BitBlt(offset, offset, size.bmWidth, size.bmHeight, &shape, 0, 0, kBrushWhereBlack);
    }
}
