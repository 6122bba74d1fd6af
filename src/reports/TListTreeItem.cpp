/*
 * Keeps the text, looks and measured width of one item, paints its row and passes clicks to the
 * host's window. A width is measured when first needed and then kept; a new text, font or image
 * drops it, while a new colour only asks for a repaint. A new height moves other rows, so the
 * tree's manager is told. Selection flags and links are set from outside, by the tree classes, and
 * read here when painting. Painting and sending need a tree, whereas the setters and geometry also
 * work without one.
 */
#include "reports/TListTreeItem.h"

#include "drawing/Selected.h"
#include "drawing/SharedFonts.h"
#include "reports/TListTree.h"
#include "windows/WindowHelpers.h"

// Only this class's Reset runs here, not that of a derived class.
TListTreeItem::TListTreeItem(TListTree* tree) : m_tree(tree) { TListTreeItem::Reset(); }

TListTreeItem::~TListTreeItem()
{
    // All watches, of whatever tree, are in one chain. Each that holds this item is set to null,
    // so code that waits for the host can see that the item is gone.
    for (Watch* watch = Watch::s_first; watch; watch = watch->m_next)
        if (watch->m_item == this)
            watch->m_item = nullptr;
    if (m_tree)
        m_tree->m_items->ItemGone(*this);
}

void TListTreeItem::Reset()
{
    m_text.Empty();
    m_open = m_selected = m_focused = false;
    m_height = 17;
    m_openImage = m_closedImage = -1;
    m_textColour = 0;
    m_backColour = m_selectedText = m_unfocusedText = 0xFFFFFF;
    m_selectedBack = GetSysColor(COLOR_HIGHLIGHT);
    m_unfocusedBack = GetSysColor(COLOR_GRAYTEXT);
    // Made once and shared by all items. The cell height of 15 fits the usual row of 17.
    static const std::shared_ptr<LOGFONT> usual = [] {
        LOGFONT font {};
        font.lfHeight = 15;
        font.lfWeight = FW_NORMAL;
        font.lfCharSet = DEFAULT_CHARSET;
        strcpy(font.lfFaceName, "Arial");
        return SharedLook(font);
    }();
    m_font = usual;
    m_messageWindow = nullptr;
    m_data = 0;
    m_depth = 0;
    m_width = m_row = -1;
    m_parent = m_child = m_lastChild = m_sibling = m_before = nullptr;
}

// --- properties ---

void TListTreeItem::SetText(const char* text)
{
    m_text = text;
    ForgetWidth();
}

void TListTreeItem::SetHight(int height)
{
    if (height < 10 || height > 999 || height == m_height)
        return;
    m_height = height;
    if (m_tree) {
        // The rows below move: going from 17 to 30 shifts them by 13. So the tree repaints even if
        // this item was never measured.
        m_tree->m_items->PlacesChanged();
        Repaint(*m_tree);
    }
}

void TListTreeItem::SetImage(int open, int closed)
{
    m_openImage = open;
    m_closedImage = closed;
    ForgetWidth();
}

void TListTreeItem::SetFont(const LOGFONT* font)
{
    m_font = font ? SharedLook(*font) : nullptr;
    ForgetWidth();
}

int TListTreeItem::SetBold(int bold)
{
    if (!m_font)
        return 0;
    // The font is shared with other items, so a copy is changed.
    LOGFONT font = *m_font;
    font.lfWeight = bold ? FW_BOLD : FW_NORMAL;
    m_font = SharedLook(font);
    ForgetWidth();
    return 1;
}

CFont* TListTreeItem::GetFontObject() { return m_font ? SharedFont(*m_font) : nullptr; }

void TListTreeItem::SetTextClr(COLORREF colour, int selected)
{
    Look(selected ? m_selectedText : m_textColour, colour);
}

void TListTreeItem::SetBackClr(COLORREF colour, int selected)
{
    Look(selected ? m_selectedBack : m_backColour, colour);
}

// What was painted was measured before.
void TListTreeItem::Show()
{
    if (m_width >= 0 && m_tree)
        Repaint(*m_tree);
}

// --- geometry ---

int TListTreeItem::TextStart() const
{
    // At depth 2 the marker is at 2 * 9 + 3 = 21 and the text at 33, or at 52 with images of 16.
    // Only the open image counts; a closed one alone makes no room.
    return MarkerAt(0, 0).x + kTextGap + (m_openImage >= 0 && m_tree ? m_tree->m_imageSize + kImageGap : 0);
}

void TListTreeItem::ForgetWidth()
{
    // Repainting and WidthGone both depend on the old width, so it is dropped last. A second
    // change before the next measuring finds -1 and asks for nothing more.
    Show();
    if (m_width >= 0 && m_tree)
        m_tree->m_items->WidthGone(*this);
    m_width = -1;
}

int TListTreeItem::GetWidth(CDC* dc)
{
    if (m_width > 0 || !m_tree)
        return m_width;
    if (!dc) {
        CClientDC own(m_tree);
        return GetWidth(&own);
    }
    // Measured in the font that Draw uses. The result counts from the row's left, with indent,
    // marker and image.
    const Selected font(dc, GetFontObject());
    return m_width = TextStart() + dc->GetTextExtent(m_text).cx;
}

CRect TListTreeItem::GetCurRect() const
{
    const TListTreeMgr::Row* row = m_tree ? m_tree->m_items->RowOf(this) : nullptr;
    return row ? CRect(CPoint(0, row->top), CSize(m_tree->RowWidth(), m_height)) : CRect(0, 0, 0, 0);
}

int TListTreeItem::InImageRect(CPoint point) const
{
    const CRect rect = GetCurRect();
    // The point is in the document's coordinates. For a root in a row 17 high at 34, the marker
    // covers x 3 to 11 and y 38 to 46. Whether the item has children is not asked.
    return !rect.IsRectEmpty() && CRect(MarkerAt(rect.left, rect.top), CSize(kMarker, kMarker)).PtInRect(point);
}

// --- painting ---

int TListTreeItem::Draw(CDC* dc, int left, int top, int right, int fill)
{
    if (!dc)
        return 0;
    const ContextScope scope(dc);
    if (fill && m_selected)
        dc->FillSolidRect(CRect(left + 2, top, right - 2, top + m_height),
                          m_focused ? m_selectedBack : m_unfocusedBack);

    const int textStart = left + TextStart();
    if (!m_tree->m_hidesLines)
        DrawLines(dc, top, textStart);
    const CPoint marker = MarkerAt(left, top);
    // Closed is even and open is odd: an open triangle is 2 * 1 + 1 = 3.
    const int markerImage = 2 * m_tree->m_markerType + (m_open ? 1 : 0);
    if (m_child && markerImage < m_tree->m_markers.GetImageCount())
        m_tree->m_markers.Draw(dc, markerImage, marker, ILD_NORMAL);
    if (m_openImage >= 0)
        DrawImage(dc, CPoint(marker.x + kTextGap, top + (m_height - m_tree->m_imageSize) / 2));

    dc->SetTextColor(!m_selected ? m_textColour : m_focused ? m_selectedText : m_unfocusedText);
    if (CFont* font = GetFontObject())
        dc->SelectObject(font);
    // A text measured only now can be wider than the row's width worked out before; its own width
    // keeps it from being cut.
    CRect text(textStart, top, std::max(right, left + GetWidth(dc)), top + m_height);
    dc->DrawText(m_text, text, DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
    return 1;
}

// To the item from its parent's level, and past it on the levels above.
void TListTreeItem::DrawLines(CDC* dc, int top, int textStart) const
{
    const LOGBRUSH grey = {BS_SOLID, RGB(128, 128, 128), 0};
    CPen pen(PS_COSMETIC | PS_ALTERNATE, 1, &grey);
    const Selected selected(dc, &pen);
    const int middle = top + m_height / 2;
    dc->MoveTo(m_depth * kStep - 1, middle);
    dc->LineTo(textStart, middle);
    for (int level = 1; level <= m_depth; ++level) {
        // The line on the item's own level stops halfway at a closed last child. Lines of the
        // levels above run through the whole row.
        const bool ends = level == m_depth && !m_sibling && !m_open;
        dc->MoveTo(level * kStep - 1, top);
        dc->LineTo(level * kStep - 1, ends ? middle : top + m_height);
    }
}

void TListTreeItem::DrawImage(CDC* dc, CPoint at) const
{
    const int image = m_open || m_closedImage < 0 ? m_openImage : m_closedImage;
    // An image number past the end of the list draws nothing.
    if (image < m_tree->m_images.GetImageCount())
        m_tree->m_images.Draw(dc, image, at, ILD_NORMAL);
}

// --- messages ---

void TListTreeItem::OnLClickDown(UINT, CPoint)
{
    // The window may have gone since the item was added. The host may delete this item while it
    // handles the message, so nothing of the item is used afterwards.
    if (IsWindow(m_messageWindow))
        ::SendMessage(m_messageWindow, m_tree->m_clickMessage, reinterpret_cast<WPARAM>(this), 0);
}

void TListTreeItem::OnLblClick(UINT, CPoint)
{
    if (IsWindow(m_messageWindow))
        ::SendMessage(m_messageWindow, m_tree->m_doubleClickMessage, reinterpret_cast<WPARAM>(this), 0);
}
