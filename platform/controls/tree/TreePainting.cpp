/*
 * Draws the rows that are in view, from m_top down to the window's lower edge, each as lines,
 * button, pictures and label. The owner can step in through custom draw: before the whole, and, if
 * it asks for it then, before and after each row. Since such a listener may delete items or the
 * window, a handle is kept across each call, and the item is used again only if the handle still
 * finds it. Where the parts of a row go is taken from ColumnsOf.
 */
#include "controls/tree/TreeView.h"

namespace controls {

// Odd, so that there is a middle pixel for the strokes of the sign.
constexpr int kButtonSize = 9;

COLORREF TreeView::TextColour() const
{
    // A disabled tree is grey even if a colour was set; CLR_NONE stands for no colour set.
    return !IsEnabled() ? GetSysColor(COLOR_GRAYTEXT) : m_text == CLR_NONE ? GetSysColor(COLOR_WINDOWTEXT) : m_text;
}

void TreeView::Paint(HDC dc) const
{
    const Selected font(dc, Font());
    const RECT client = Client();
    NMTVCUSTOMDRAW whole {};
    whole.nmcd.dwDrawStage = CDDS_PREPAINT;
    whole.nmcd.hdc = dc;
    whole.nmcd.rc = client;
    const LRESULT answer = Notify(NM_CUSTOMDRAW, whole);
    if (!Lives() || answer & CDRF_SKIPDEFAULT)
        return;

    const TreeItem* item = m_items.At(m_top);
    for (RECT row = RowArea(m_top); item && row.top < client.bottom; OffsetRect(&row, 0, m_rowHeight)) {
        const HTREEITEM handle = item->handle;
        // Rows outside the region to be painted are skipped, but the walk still passes them to
        // reach the later ones.
        if (RectVisible(dc, &row))
            PaintRow(dc, *item, row, answer & CDRF_NOTIFYITEMDRAW);
        item = Item(handle); // a listener may have deleted it, or all
        if (item)
            item = m_items.After(*item);
    }
}

void TreeView::PaintRow(HDC dc, const TreeItem& item, const RECT& row, bool isCustom) const
{
    // Without the focus only a drop target is highlighted; the selected item is then dim, and that
    // only with TVS_SHOWSELALWAYS.
    const bool isChosen = item.state & (m_isActive ? TVIS_SELECTED | TVIS_DROPHILITED : TVIS_DROPHILITED);
    const bool isDim = !isChosen && item.state & TVIS_SELECTED && Has(TVS_SHOWSELALWAYS);
    const HTREEITEM handle = item.handle;
    NMTVCUSTOMDRAW draw {};
    // These colours are proposals: the listener gets the structure and may change them, and
    // PaintLabel uses what is in it afterwards.
    draw.clrText = isChosen ? GetSysColor(COLOR_HIGHLIGHTTEXT) : TextColour();
    draw.clrTextBk = isChosen ? GetSysColor(COLOR_HIGHLIGHT) : isDim ? GetSysColor(COLOR_BTNFACE) : Back();
    // Put back at the end, since both the bold font and one that a listener selects would
    // otherwise carry over to the next row.
    const HGDIOBJ font = GetCurrentObject(dc, OBJ_FONT);
    if (item.state & TVIS_BOLD)
        SelectObject(dc, m_boldFont.get());
    LRESULT answer = CDRF_DODEFAULT;
    if (isCustom) {
        draw.nmcd.dwDrawStage = CDDS_ITEMPREPAINT;
        draw.nmcd.hdc = dc;
        draw.nmcd.rc = row;
        draw.nmcd.dwItemSpec = reinterpret_cast<DWORD_PTR>(item.handle);
        draw.nmcd.uItemState = (item.state & TVIS_SELECTED ? CDIS_SELECTED : 0) | (IsEnabled() ? 0 : CDIS_DISABLED)
                               | (&item == m_selected && m_isActive ? CDIS_FOCUS : 0);
        draw.nmcd.lItemlParam = item.data;
        draw.iLevel = m_items.LevelOf(item);
        answer = Notify(NM_CUSTOMDRAW, draw);
    }
    // The reference to the item is good only while its handle is found, so this is asked before
    // anything more is read from it.
    if (!(answer & CDRF_SKIPDEFAULT) && Item(handle)) {
        PaintLines(dc, item, row);
        PaintButton(dc, item, row);
        PaintPictures(dc, item, row);
        const Columns columns = ColumnsOf(item);
        PaintLabel(dc, item, {columns.label, row.top, columns.end, row.bottom}, draw.clrText, draw.clrTextBk);
    }
    if (answer & CDRF_NOTIFYPOSTPAINT && Item(handle)) {
        draw.nmcd.dwDrawStage = CDDS_ITEMPOSTPAINT;
        Notify(NM_CUSTOMDRAW, draw);
    }
    SelectObject(dc, font);
}

// Every other pixel, counted from the corner: what is painted anew fits what stays.
static void paintDots(HDC dc, RECT line, COLORREF colour)
{
    RECT clip;
    GetClipBox(dc, &clip);
    // Clipped before the loop, because each pixel is a call of its own.
    if (!IntersectRect(&line, &line, &clip))
        return;
    for (int y = line.top; y < line.bottom; ++y)
        for (int x = line.left + ((line.left + y) & 1); x < line.right; x += 2)
            SetPixelV(dc, x, y, colour);
}

void TreeView::PaintLines(HDC dc, const TreeItem& item, const RECT& row) const
{
    if (!Has(TVS_HASLINES))
        return;
    const COLORREF colour = GetSysColor(COLOR_GRAYTEXT);
    const int middle = (row.top + row.bottom) / 2;
    const TreeItem* const root = &m_items.Root();
    int x = ColumnsOf(item).button + m_indent / 2;
    // Goes from the item to its parents, one indent to the left each time. The column of the top
    // level is left out when the tree has no root column.
    for (const TreeItem* at = &item; at != root && (at->parent != root || HasRootColumn());
         at = at->parent, x -= m_indent) {
        // Only the very first item of the top level has nothing above it, so its line starts in
        // the middle of the row.
        const bool isOwn = at == &item, comesFromAbove = isOwn && (at->previous || at->parent != root);
        const int top = !isOwn || comesFromAbove ? row.top : middle;
        // A parent without a next sibling gets an empty line here, as its own line ended further
        // up. The last child's line ends with the middle pixel, where the branch to the right
        // begins.
        const int bottom = at->next ? row.bottom : isOwn ? middle + 1 : row.top;
        paintDots(dc, {x, top, x + 1, bottom}, colour);
        // Ends where the next column starts: with an indent of 19, the line stands at 9 and the
        // branch runs up to 19.
        if (isOwn)
            paintDots(dc, {x + 1, middle, x + m_indent - m_indent / 2, middle + 1}, colour);
    }
}

void TreeView::PaintButton(HDC dc, const TreeItem& item, const RECT& row) const
{
    if (!HasButton(item))
        return;
    const int x = ColumnsOf(item).button + m_indent / 2, y = (row.top + row.bottom) / 2, half = kButtonSize / 2;
    const COLORREF ink = GetSysColor(COLOR_WINDOWTEXT);
    // With half = 4 the box goes from x - 4 up to, not including, x + 5, which is 9 pixels. The
    // grey square stays visible as a frame of one pixel once its inside is filled.
    RECT box {x - half, y - half, x + half + 1, y + half + 1};
    Fill(dc, box, GetSysColor(COLOR_GRAYTEXT));
    InflateRect(&box, -1, -1);
    Fill(dc, box, GetSysColor(COLOR_WINDOW));
    // Five pixels, one short of the frame on both sides. The upright stroke below makes a plus of
    // it while the item is not open.
    Fill(dc, {x - half + 2, y, x + half - 1, y + 1}, ink);
    if (!item.IsOpen())
        Fill(dc, {x, y - half + 2, x + 1, y + half - 1}, ink);
}

// A number that the list does not have shows nothing and keeps its room.
void TreeView::PaintPictures(HDC dc, const TreeItem& item, const RECT& row) const
{
    const auto paint = [&](HIMAGELIST images, int image, int x) {
        int width, height;
        // The size is asked for first, as height is set only if there is a list.
        if (ImageList_GetIconSize(images, &width, &height) && image >= 0 && image < ImageList_GetImageCount(images))
            ImageList_Draw(images, image, dc, x, row.top + (m_rowHeight - height) / 2, ILD_TRANSPARENT);
    };
    const Columns columns = ColumnsOf(item);
    // State image 0 means none, so the first picture of that list is not used.
    if (item.StateImage())
        paint(m_stateImages, static_cast<int>(item.StateImage()), columns.stateImage);
    paint(m_images, item.state & TVIS_SELECTED ? item.selectedImage : item.image, columns.image);
}

void TreeView::PaintLabel(HDC dc, const TreeItem& item, const RECT& label, COLORREF text, COLORREF back) const
{
    const COLORREF textBefore = SetTextColor(dc, text), backBefore = SetBkColor(dc, back);
    TEXTMETRIC metrics {};
    GetTextMetrics(dc, &metrics);
    // The opaque rectangle fills the whole label, also beside the text, so old pixels and an old
    // focus frame are covered.
    ExtTextOut(dc, label.left + 2, label.top + (Height(label) - metrics.tmHeight) / 2, ETO_OPAQUE | ETO_CLIPPED, &label,
               item.text.data(), static_cast<UINT>(item.text.size()), nullptr);
    SetTextColor(dc, textBefore);
    SetBkColor(dc, backBefore);
    // DrawFocusRect inverts pixels, and a second call would remove the frame; it therefore comes
    // after the label has been filled anew.
    if (&item == m_selected && m_isActive)
        DrawFocusRect(dc, &label);
}
}
