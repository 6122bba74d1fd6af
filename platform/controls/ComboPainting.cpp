// The combo box's picture. Owner-drawn items are its own, whether they stand in the field or in the list.
#include "controls/ComboBox.h"

namespace controls {

int ComboBox::MeasuredHeight() const
{
    MEASUREITEMSTRUCT measure {};
    measure.CtlType = ODT_COMBOBOX;
    measure.CtlID = GetDlgCtrlID(m_window);
    measure.itemID = static_cast<UINT>(-1);
    measure.itemHeight = Measuring(Font()).Height() + 2;
    SendMessage(Owner(), WM_MEASUREITEM, measure.CtlID, reinterpret_cast<LPARAM>(&measure));
    return m_fieldHeightSet ? m_fieldHeight : std::max<int>(1, measure.itemHeight);
}

ComboBox::Answer ComboBox::OnItemDrawing(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Each of these records begins with the control's type and number; most go on with its window.
    const auto passOn = [&](auto* record) {
        record->CtlType = ODT_COMBOBOX;
        record->CtlID = GetDlgCtrlID(m_window);
        if constexpr (requires { record->hwndItem; })
            record->hwndItem = m_window;
        return SendMessage(Owner(), message, record->CtlID, lParam);
    };
    switch (message) {
    case WM_DRAWITEM: return passOn(reinterpret_cast<DRAWITEMSTRUCT*>(lParam));
    case WM_MEASUREITEM: return passOn(reinterpret_cast<MEASUREITEMSTRUCT*>(lParam));
    case WM_DELETEITEM: return passOn(reinterpret_cast<DELETEITEMSTRUCT*>(lParam));
    case WM_COMPAREITEM: return passOn(reinterpret_cast<COMPAREITEMSTRUCT*>(lParam));
    case WM_CTLCOLORLISTBOX:
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORSTATIC: return SendMessage(Owner(), message, wParam, lParam);
    default: return {};
    }
}

void ComboBox::Paint(HDC dc) const
{
    RECT box = Client(), arrow = Arrow();
    const RECT field = Field();
    const int saved = SaveDC(dc);
    if (m_edit)
        ExcludeClipRect(dc, field.left, field.top, field.right, field.bottom);

    const UINT colours = !IsEnabled() ? WM_CTLCOLORSTATIC : m_edit ? WM_CTLCOLOREDIT : WM_CTLCOLORLISTBOX;
    FillRect(dc, &box, Colours(dc, colours));
    DrawEdge(dc, &box, EDGE_SUNKEN, BF_RECT);
    DrawFrameControl(dc, &arrow, DFC_SCROLL,
                     DFCS_SCROLLCOMBOBOX | (m_arrowDown ? DFCS_PUSHED | DFCS_FLAT : 0)
                         | (IsEnabled() ? 0 : DFCS_INACTIVE));
    if (!m_edit) {
        const Selected font(dc, Font());
        if (IsOwnerDrawn())
            LetOwnerDraw(dc);
        else
            PaintItem(dc);
    }
    RestoreDC(dc, saved);
}

int ComboBox::ItemInField() const { return IsOpen() && m_told < ToList(LB_GETCOUNT) ? m_told : SelectedItem(); }

void ComboBox::PaintItem(HDC dc) const
{
    const RECT field = Field();
    const std::string text = ItemText(ItemInField());
    const bool isLit = m_focused && !IsOpen();
    if (isLit) {
        SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
        SetBkColor(dc, GetSysColor(COLOR_HIGHLIGHT));
    } else if (!IsEnabled()) {
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
    }
    const int top = field.top + (Height(field) - Measuring(Font()).Height()) / 2;
    ExtTextOut(dc, field.left + 1, top, ETO_CLIPPED | (isLit ? ETO_OPAQUE : 0), &field, text.data(),
               static_cast<UINT>(text.size()), nullptr);
    if (isLit)
        DrawFocusRect(dc, &field);
}

void ComboBox::LetOwnerDraw(HDC dc) const
{
    DRAWITEMSTRUCT draw {};
    draw.CtlType = ODT_COMBOBOX;
    draw.CtlID = GetDlgCtrlID(m_window);
    draw.itemID = ItemInField();
    draw.itemAction = ODA_DRAWENTIRE;
    draw.itemState =
        ODS_COMBOBOXEDIT | (m_focused && !IsOpen() ? ODS_SELECTED | ODS_FOCUS : 0) | (IsEnabled() ? 0 : ODS_DISABLED);
    draw.hwndItem = m_window;
    draw.hDC = dc;
    draw.rcItem = Field();
    draw.itemData = ItemInField() < 0 ? 0 : ToList(LB_GETITEMDATA, ItemInField());
    IntersectClipRect(dc, draw.rcItem.left, draw.rcItem.top, draw.rcItem.right, draw.rcItem.bottom);
    SendMessage(Owner(), WM_DRAWITEM, draw.CtlID, reinterpret_cast<LPARAM>(&draw));
}
}
