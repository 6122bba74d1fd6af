// The tree's colours and the picture of its items.
#include "controls/tree/XHtmlTree.h"

#include "drawing/Selected.h"
#include "drawing/SharedFonts.h"
#include "windows/WindowHelpers.h"

// --- colours ---

static COLORREF OwnOrSystems(COLORREF own, int system) { return own == kNoTreeColour ? GetSysColor(system) : own; }

// Settles the two colours that depend on whether the tree is enabled. While it is enabled, the
// host's own colours win over the system's. While it is disabled, they are passed over for a
// darkened window colour and the system's gray.
void CXHtmlTree::SetWindowColors()
{
    // The constructor comes here through SetColors before there is a window to ask, and a tree
    // without one counts as enabled.
    const bool isEnabled = !m_hWnd || IsWindowEnabled();
    m_crWindow = isEnabled ? OwnOrSystems(m_crCustomWindow, COLOR_WINDOW) : GetDisabledColor(GetSysColor(COLOR_WINDOW));
    m_crWindowText = isEnabled ? OwnOrSystems(m_crCustomText, COLOR_WINDOWTEXT) : GetSysColor(COLOR_GRAYTEXT);
}

void CXHtmlTree::SetColors()
{
    SetWindowColors();
    m_crGrayText = m_crSeparator = GetSysColor(COLOR_GRAYTEXT);
    m_crHighlight = m_crInsertMark = GetSysColor(COLOR_HIGHLIGHT);
    m_crHighlightText = GetSysColor(COLOR_HIGHLIGHTTEXT);
}

void CXHtmlTree::OnSysColorChange()
{
    CTreeCtrl::OnSysColorChange();
    // Before ShowBackground, which hands the m_crWindow worked out here on to the control.
    SetColors();
    ShowBackground();
}

// The pictures of check boxes have it too, unless the host has others.
void CXHtmlTree::ShowBackground()
{
    if (!m_hWnd)
        return;
    // The base class's method on purpose: the tree's own SetBkColor ends in ShowBackground, and
    // the two would call each other for ever.
    CTreeCtrl::SetBkColor(m_crWindow);
    // The handles are compared to learn whether the control still shows the list in m_stateImages;
    // a list from elsewhere is left alone.
    const CImageList* const boxes = GetImageList(TVSIL_STATE);
    if (boxes && boxes->m_hImageList == m_stateImages.m_hImageList)
        CreateCheckboxImages();
    Invalidate();
}

COLORREF CXHtmlTree::SetBkColor(COLORREF colour)
{
    m_crCustomWindow = OwnOrSystems(colour, COLOR_WINDOW);
    const COLORREF before = std::exchange(m_crWindow, m_crCustomWindow);
    ShowBackground();
    return before;
}

COLORREF CXHtmlTree::SetTextColor(COLORREF colour)
{
    m_crCustomText = OwnOrSystems(colour, COLOR_WINDOWTEXT);
    Repaint(*this);
    return std::exchange(m_crWindowText, m_crCustomText);
}

CXHtmlTree& CXHtmlTree::SetSeparatorColor(COLORREF colour)
{
    m_crSeparator = OwnOrSystems(colour, COLOR_GRAYTEXT);
    Repaint(*this);
    return *this;
}

COLORREF CXHtmlTree::GetDisabledColor(COLORREF colour)
{
    // A channel below 10 stays as it is, so that none falls below zero: RGB(255, 10, 5) becomes
    // RGB(245, 0, 5).
    const auto lower = [](int channel) { return channel >= 10 ? channel - 10 : channel; };
    return RGB(lower(GetRValue(colour)), lower(GetGValue(colour)), lower(GetBValue(colour)));
}

BOOL CXHtmlTree::EnableWindow(BOOL enable)
{
    // The window has to change first, because SetWindowColors asks it whether it is enabled.
    const BOOL answer = CTreeCtrl::EnableWindow(enable);
    SetWindowColors();
    ShowBackground();
    return answer;
}

BOOL CXHtmlTree::OnEraseBkgnd(CDC* dc)
{
    CRect client;
    GetClientRect(client);
    // TRUE then tells Windows that nothing is left to erase.
    dc->FillSolidRect(client, m_crWindow);
    return TRUE;
}

// --- items ---

BOOL CXHtmlTree::GetItemRect(HTREEITEM item, LPRECT rect, BOOL textOnly) const
{
    if (!item || !CTreeCtrl::GetItemRect(item, rect, textOnly))
        return FALSE;
    if (!textOnly)
        return TRUE;
    // Once it has an image list, the control leaves room for an image in every row. The text of an
    // item with kNoImage starts where that image would have been, so the left edge moves back by
    // one image width.
    int image = 0, selectedImage = 0, width = 0, height = 0;
    const CImageList* const images = GetImageList(TVSIL_NORMAL);
    if (images && GetItemImage(item, image, selectedImage) && image == kNoImage
        && ImageList_GetIconSize(images->m_hImageList, &width, &height))
        rect->left -= width;
    // The right edge is the one noted when the item was last drawn, since DrawItemText and
    // DrawSeparator decide how far it reaches, not the control.
    if (const XHTMLTREEDATA* const record = GetItemDataStruct(item))
        rect->right = record->m_nRight;
    return TRUE;
}

// The control paints each row first, with its text in the background colour, and DrawItem then
// puts the visible text on top. The answer at CDDS_PREPAINT asks for the calls for each item, and
// the one at CDDS_ITEMPREPAINT for the call after it. TRUE keeps the notification from the parent.
BOOL CXHtmlTree::OnCustomDraw(NMHDR* header, LRESULT* result)
{
    auto& draw = *reinterpret_cast<NMTVCUSTOMDRAW*>(header);
    const auto item = reinterpret_cast<HTREEITEM>(draw.nmcd.dwItemSpec);
    CDC* const dc = CDC::FromHandle(draw.nmcd.hdc);
    CRect row;
    switch (draw.nmcd.dwDrawStage) {
    case CDDS_PREPAINT: *result = CDRF_NOTIFYITEMDRAW; break;
    case CDDS_ITEMPREPAINT:
        draw.clrText = draw.clrTextBk = m_crWindow; // the control's own text is not seen
        if (CTreeCtrl::GetItemRect(item, row, FALSE))
            dc->FillSolidRect(row, m_crWindow);
        *result = CDRF_NOTIFYPOSTPAINT | CDRF_NEWFONT;
        break;
    case CDDS_ITEMPOSTPAINT:
        // The first item drawn after Initialize or a change of size sets this off, and the
        // exchange makes it happen once. The message is posted, so the tools are made after this
        // painting and not in the middle of it.
        if (std::exchange(m_bTipsPending, FALSE)) {
            if (m_bToolTips)
                PostMessage(kMakeToolTips);
            // Without an image list m_bImages goes off, and InsertItem then gives new items
            // kNoImage.
            m_bImages = m_bImages && GetImageList(TVSIL_NORMAL);
        }
        DrawItem(dc, item);
        *result = CDRF_DODEFAULT;
        break;
    default: *result = CDRF_DODEFAULT;
    }
    return TRUE;
}

void CXHtmlTree::DrawItem(CDC* dc, HTREEITEM item)
{
    CRect row, rect;
    if (!GetItemRect(item, rect, TRUE) || !CTreeCtrl::GetItemRect(item, row, FALSE))
        return;
    // GetItemRect gave the right edge of the previous drawing; this one may need the whole rest of
    // the row, and it must also clear what a longer text left there.
    rect.right = row.right;
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    const bool isChosen = GetItemState(item, TVIS_SELECTED | TVIS_DROPHILITED) != 0,
               isEnabled = !record || record->m_bEnabled;
    const auto pick = [](COLORREF own, COLORREF other) { return own == kNoTreeColour ? other : own; };
    const COLORREF back = pick(record ? record->m_crBackground : kNoTreeColour, m_crWindow);
    if (record)
        record->m_bStateColours = isChosen || !isEnabled;
    if (record && record->m_bSeparator) {
        DrawSeparator(dc, item, pick(record->m_crText, m_crSeparator), isChosen ? m_crHighlight : back, rect);
        return;
    }
    // Being disabled goes before being chosen: a chosen item that is disabled has gray text,
    // though still on the highlight colour.
    const COLORREF text = !isEnabled ? m_crGrayText
                          : isChosen ? m_crHighlightText
                                     : pick(record ? record->m_crText : kNoTreeColour, m_crWindowText);
    const COLORREF textBack =
        isChosen ? m_crHighlight : pick(record ? record->m_crTextBackground : kNoTreeColour, back);
    // Now the right edge of the label, so that the focus frame goes round the text and not round
    // the whole row.
    rect.right = DrawItemText(dc, item, GetItemText(item), text, textBack, back, rect);
    if (GetFocus() == this && GetSelectedItem() == item)
        dc->DrawFocusRect(rect);
}

int CXHtmlTree::DrawSeparator(CDC* dc, HTREEITEM item, COLORREF line, COLORREF back, CRect& rect)
{
    if (!dc || !item || rect.Width() < 1 || rect.Height() < 1)
        return 0;
    dc->FillSolidRect(rect, back);
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!record)
        return 0;
    // A line one pixel high: with the top at 20 and a height of 16 it fills from 28 to 29.
    const int middle = rect.top + rect.Height() / 2;
    dc->FillSolidRect(CRect(rect.left - 2, middle, rect.right - 1, middle + 1), line);
    return record->m_nRight = rect.right - 1;
}

int CXHtmlTree::DrawItemText(CDC* dc, HTREEITEM item, const CString& text, COLORREF colour, COLORREF textBack,
                             COLORREF back, CRect& rect)
{
    if (!dc || !item || rect.Width() < 1 || rect.Height() < 1)
        return 0;
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    dc->FillSolidRect(rect, back);
    CFont* font = nullptr;
    // Only a record with a style needs a font of its own. It is built from the one in the device
    // context, so face and size stay those of the tree.
    if (record && (record->m_bBold || record->m_bItalic || record->m_bUnderline || record->m_bStrikeOut)) {
        LOGFONT look {};
        dc->GetCurrentFont()->GetLogFont(&look);
        look.lfWeight = record->m_bBold ? FW_BOLD : FW_NORMAL;
        look.lfItalic = record->m_bItalic != 0;
        look.lfUnderline = record->m_bUnderline != 0;
        look.lfStrikeOut = record->m_bStrikeOut != 0;
        font = SharedFont(look);
    }
    // Before the measuring, because the extent of the text depends on the font selected.
    const Selected selected(dc, font);
    const CSize size = dc->GetTextExtent(text);
    constexpr int kMargin = 2; // as the control leaves
    const CPoint start(rect.left + kMargin, rect.top + (rect.Height() - size.cy) / 2);
    // With rect.left at 40 and a text 50 wide, the text starts at 42 and the label ends at 94, a
    // margin of 2 on both sides.
    const CRect label(rect.left, start.y, start.x + size.cx + kMargin, start.y + size.cy);
    const COLORREF colourBefore = dc->SetTextColor(colour), backBefore = dc->SetBkColor(textBack);
    if (!text.IsEmpty())
        dc->ExtTextOut(start.x, start.y, ETO_OPAQUE, label, text, nullptr);
    dc->SetTextColor(colourBefore);
    dc->SetBkColor(backBefore);
    // Kept for GetItemRect, and for PreDisplayToolTip, which learns from it whether the text is
    // cut off.
    if (record)
        record->m_nRight = label.right;
    return label.right;
}
