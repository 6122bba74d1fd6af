/*
 * Lays out, scrolls and paints the items of a list box, and answers messages about their places.
 * Positions are counted from m_top, the first item shown: for items of variable height the
 * functions add up each one's own height, otherwise they reckon with m_itemHeight. ScrollTo keeps
 * m_top within LastTop, and UpdateBar derives the vertical bar from the same two values. Changes
 * of height, font or window size therefore run FitWholeItems first and UpdateBar after it. Paint
 * draws from m_top down, by itself or through the owner.
 */
#include "controls/ListBox.h"

namespace controls {

static const ATOM g_class = Control::RegisterAs<ListBox>("ListBox", CS_DBLCLKS | CS_HREDRAW);

constexpr int kTextIndent = 2;

LRESULT ListBox::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    return AnswerBy<ListBox>(
        {&ListBox::OnItems, &ListBox::OnInput, &ListBox::OnSelection, &ListBox::OnPlaces, &ListBox::OnWindow}, message,
        wParam, lParam);
}

ListBox::Answer ListBox::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_CREATE:
        // Kept from creation, because WS_VSCROLL comes and goes as the bar is shown and hidden.
        m_hasBar = Has(WS_VSCROLL);
        UpdateFontHeight();
        // This has to follow UpdateFontHeight, which would overwrite the measured height.
        if (Has(LBS_OWNERDRAWFIXED))
            m_itemHeight = MeasuredHeight(0);
        FitWholeItems();
        UpdateBar();
        return 0;
    case WM_SETFONT:
        StandardControl::Handle(message, wParam, lParam);
        if (!IsOwnerDrawn())
            UpdateFontHeight();
        FitWholeItems();
        UpdateBar();
        return 0;
    case WM_SIZE:
        FitWholeItems();
        // A larger window can lower LastTop: with 10 items and room growing from 4 to 6, top 6
        // becomes 4. ScrollTo leaves the bar alone if m_top stays, though the page may have
        // changed, hence UpdateBar.
        ScrollTo(m_top);
        UpdateBar();
        return 0;
    case WM_DESTROY: RemoveAll(); return 0;
    case WM_ERASEBKGND: {
        const HDC dc = reinterpret_cast<HDC>(wParam);
        const RECT client = Client();
        FillRect(dc, &client, Colours(dc, WM_CTLCOLORLISTBOX));
        return TRUE;
    }
    case WM_PAINT:
        // The update put off by UpdateBarLater happens here, before the list is painted.
        if (m_barIsStale)
            UpdateBar();
        return {};
    default: return {};
    }
}

// At least 1, because FitWholeItems and FitsFrom divide by it.
void ListBox::UpdateFontHeight() { m_itemHeight = std::max(1, Measuring(Font()).Height()); }

// Unless its style forbids it, a list shows no part of an item at its lower edge.
void ListBox::FitWholeItems() const
{
    const RECT client = Client();
    const int rest = Height(client) % m_itemHeight;
    if (Has(LBS_NOINTEGRALHEIGHT | LBS_OWNERDRAWVARIABLE) || rest == 0 || Height(client) < m_itemHeight)
        return;
    RECT window;
    GetWindowRect(m_window, &window);
    // A client height of 100 with items of 16 leaves 4, which the window gives up. Resizing sends
    // WM_SIZE and so comes back here, where a rest of 0 ends it.
    SetWindowPos(m_window, nullptr, 0, 0, Width(window), Height(window) - rest,
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

int ListBox::FitsFrom(int topItem) const
{
    const int height = Height(Client());
    if (!Has(LBS_OWNERDRAWVARIABLE))
        return std::max(1, height / m_itemHeight);
    // Heights of 20, 30 and 40 in a client height of 60 reach 20, 50 and 90, so 2 fit. An item
    // taller than the client still counts as 1.
    int item = topItem;
    for (int bottom = 0; item < Count() && (bottom += HeightOf(item)) <= height;)
        ++item;
    return std::max(1, item - topItem);
}

// The top item with which the last one is just seen whole.
int ListBox::LastTop() const
{
    if (!Has(LBS_OWNERDRAWVARIABLE))
        return std::max(0, Count() - FitsFrom(0));
    int top = Count();
    for (int rest = Height(Client()); top > 0 && (rest -= HeightOf(top - 1)) >= 0;)
        --top;
    // When even the last item does not fit, top is still Count(), and the clamp brings it back to
    // that item; an empty list gives 0.
    return std::clamp(top, 0, std::max(0, Count() - 1));
}

RECT ListBox::RectOf(int item) const
{
    int top = 0;
    if (!Has(LBS_OWNERDRAWVARIABLE)) {
        top = (item - m_top) * m_itemHeight;
    } else {
        for (int i = m_top; i < item; ++i)
            top += HeightOf(i);
        for (int i = item; i < m_top; ++i)
            top -= HeightOf(i);
    }
    return {0, top, Width(Client()), top + HeightOf(item)};
}

int ListBox::ItemAt(POINT point) const
{
    const RECT client = Client();
    if (!PtInRect(&client, point))
        return -1;
    for (int item = m_top, bottom = 0; item < Count(); ++item)
        if (point.y < (bottom += HeightOf(item)))
            return item;
    return -1;
}

RECT ListBox::FocusRow() const
{
    return Count() ? RectOf(IsItem(m_current) ? m_current : m_top) : RECT {0, 0, Width(Client()), m_itemHeight};
}

bool ListBox::HasFocusRect(int item) const
{
    // Without a current item the top one carries the focus, as in FocusRow.
    return item == m_current ? ShowsFocus() : HasFocus() && !IsItem(m_current) && item == m_top;
}

void ListBox::ScrollTo(int topItem)
{
    topItem = std::clamp(topItem, 0, LastTop());
    if (topItem == m_top)
        return;
    m_top = topItem;
    UpdateBar();
    Repaint();
}

void ListBox::ScrollIntoView(int item)
{
    if (item < m_top) {
        ScrollTo(item);
        return;
    }
    int top = m_top;
    // How many items fit depends on the top one, so top moves down step by step: with 4 fitting
    // everywhere, item 6 seen from top 0 ends at top 3.
    while (top < item && item >= top + FitsFrom(top))
        ++top;
    ScrollTo(top);
}

void ListBox::UpdateBarLater()
{
    if (!Has(WS_VSCROLL)) { // it may have to appear
        UpdateBar();
        return;
    }
    m_barIsStale = true;
    // Repainting one pixel is enough to bring WM_PAINT, so many changes in a row cost one update
    // of the bar.
    Repaint({0, 0, 1, 1});
}

void ListBox::UpdateBar()
{
    m_barIsStale = false;
    const UINT keeps = Has(LBS_DISABLENOSCROLL) ? SIF_DISABLENOSCROLL : 0;
    if (m_hasBar) {
        SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE | SIF_POS | keeps};
        info.nMax = std::max(0, Count() - 1);
        // The highest position a bar reaches is nMax - nPage + 1. With 10 items and LastTop() 6
        // that is 9 - 4 + 1 = 6, so its end matches ScrollTo's limit.
        info.nPage = Count() - LastTop();
        info.nPos = m_top;
        SetScrollInfo(m_window, SB_VERT, &info, TRUE);
    }
    if (m_extent) {
        SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE | SIF_POS | keeps};
        info.nMax = m_extent - 1;
        info.nPage = Width(Client());
        info.nPos = m_scrolled;
        SetScrollInfo(m_window, SB_HORZ, &info, TRUE);
    }
}

ListBox::Answer ListBox::OnPlaces(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int item = static_cast<int>(wParam);
    switch (message) {
    case LB_GETTOPINDEX: return m_top;
    case LB_SETTOPINDEX:
        if (!IsItem(item))
            return LB_ERR;
        ScrollTo(item);
        return LB_OKAY;
    case LB_GETITEMRECT:
        if (!IsItem(item))
            return LB_ERR;
        *reinterpret_cast<RECT*>(lParam) = RectOf(item);
        return LB_OKAY;
    case LB_ITEMFROMPOINT: {
        // The nearest item; the high word tells that the point lies outside.
        const POINT point = PointOf(lParam);
        const int hit = ItemAt(point);
        const int nearest = point.y < 0 ? m_top : std::min(Count(), m_top + FitsFrom(m_top)) - 1;
        return MAKELRESULT(hit >= 0 ? hit : std::max(0, nearest), hit < 0);
    }
    case LB_GETITEMHEIGHT: return Has(LBS_OWNERDRAWVARIABLE) ? (IsItem(item) ? HeightOf(item) : LB_ERR) : m_itemHeight;
    case LB_SETITEMHEIGHT: {
        const int height = LOWORD(lParam);
        if (height == 0 || (Has(LBS_OWNERDRAWVARIABLE) && !IsItem(item)))
            return LB_ERR;
        (Has(LBS_OWNERDRAWVARIABLE) ? m_items[item].height : m_itemHeight) = height;
        FitWholeItems();
        UpdateBar();
        Repaint();
        return LB_OKAY;
    }
    case LB_SETHORIZONTALEXTENT:
        m_extent = std::max(0, item);
        // The old offset may lie beyond the new extent.
        m_scrolled = 0;
        UpdateBar();
        Repaint();
        return 0;
    default: return {};
    }
}

void ListBox::Paint(HDC dc) const
{
    const Selected font(dc, Font());
    Colours(dc, WM_CTLCOLORLISTBOX);
    RECT row = Client();
    const int bottom = row.bottom;
    row.left -= m_scrolled;
    if (!Count() && HasFocus()) {
        const RECT focus = FocusRow();
        DrawFocusRect(dc, &focus);
    }
    for (int item = m_top; item < Count() && row.top < bottom; ++item, row.top = row.bottom) {
        row.bottom = row.top + HeightOf(item);
        if (!RectVisible(dc, &row))
            continue;
        if (IsOwnerDrawn())
            LetOwnerDraw(dc, item, row);
        else
            PaintItem(dc, item, row);
        // The owner may destroy the window or remove items while it draws, so both are checked
        // before the next row.
        if (!Lives() || item >= Count())
            return;
    }
}

void ListBox::PaintItem(HDC dc, int item, const RECT& row) const
{
    const COLORREF text = GetTextColor(dc);
    if (!IsEnabled())
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
    // Set after the grey, so a selected item of a disabled list gets the highlight's text colour.
    if (IsSelected(item))
        SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
    TEXTMETRIC font;
    GetTextMetrics(dc, &font);
    const int above = std::max<int>(0, (Height(row) - font.tmHeight) / 2); // where the owner has asked for higher items
    const std::string& shown = m_items[item].text;
    if (IsSelected(item))
        Fill(dc, row, GetSysColor(COLOR_HIGHLIGHT));
    // This row holds the uppermost line of the next item's highlight, so a change of selection
    // alters the row above too.
    if (item + 1 < Count() && IsSelected(item + 1)) // figures touch the upper edge of their row
        Fill(dc, {row.left, row.bottom - 1, row.right, row.bottom}, GetSysColor(COLOR_HIGHLIGHT));
    if (HasFocusRect(item))
        DrawFocusRect(dc, &row); // beneath the text, which may touch it
    // Otherwise the text would paint its background over the highlight and the focus rectangle.
    const int mode = SetBkMode(dc, TRANSPARENT);
    ExtTextOut(dc, row.left + kTextIndent, row.top + above, ETO_CLIPPED, &row, shown.data(),
               static_cast<UINT>(shown.size()), nullptr);
    SetBkMode(dc, mode);
    SetTextColor(dc, text);
}

void ListBox::LetOwnerDraw(HDC dc, int item, const RECT& row) const
{
    DRAWITEMSTRUCT draw {};
    draw.CtlType = ODT_LISTBOX;
    draw.CtlID = GetDlgCtrlID(m_window);
    draw.itemID = item;
    draw.itemAction = ODA_DRAWENTIRE;
    draw.itemState =
        (IsSelected(item) ? ODS_SELECTED : 0) | (HasFocusRect(item) ? ODS_FOCUS : 0) | (IsEnabled() ? 0 : ODS_DISABLED);
    draw.hwndItem = m_window;
    draw.hDC = dc;
    draw.rcItem = row;
    draw.itemData = m_items[item].data;
    // What the owner sets in the context must not carry over to the next row.
    const int saved = SaveDC(dc);
    SendMessage(Owner(), WM_DRAWITEM, draw.CtlID, reinterpret_cast<LPARAM>(&draw));
    RestoreDC(dc, saved);
}
}
