#include "controls/CheckBoxList.h"

#include "drawing/ColorValue.h"
#include "drawing/Gradient.h"
#include "drawing/Selected.h"
#include "windows/HeldKey.h"
#include "windows/StillThere.h"
#include "windows/WindowClass.h"
#include "windows/WindowHelpers.h"

static constexpr UINT kImages = 10038; // bitmap: checked box, empty box, close cross
enum { CheckedBox, EmptyBox, CloseCross };
static constexpr int kMargin = 20; // client width that the document leaves

BEGIN_MESSAGE_MAP(CZAMCheckBoxList, CScrollWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_NCPAINT()
END_MESSAGE_MAP()

CZAMCheckBoxList::CZAMCheckBoxList() { RegisterControlClass("ZAMCheckBoxList"); }
CZAMCheckBoxList::~CZAMCheckBoxList() = default;

void CZAMCheckBoxList::SetSingleMode(bool single)
{
    m_single = single;
    m_modeChosen = true;
}

BOOL CZAMCheckBoxList::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    return m_modeChosen && CScrollWnd::Create(parent, rect, style, id);
}

int CZAMCheckBoxList::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CScrollWnd::OnCreate(create) == -1)
        return -1;
    CBitmap pictures;
    if (pictures.LoadBitmap(kImages)) {
        m_images.Create(kImage, kImage, ILC_COLOR24 | ILC_MASK, 0, 3);
        m_images.Add(&pictures, RGB(255, 255, 255));
    }
    return 0;
}

void CZAMCheckBoxList::OnInitialUpdate() { SetScrollSizes(MM_TEXT, CSize(0, 0)); }

void CZAMCheckBoxList::OnDestroy()
{
    CleanItem();
    m_images.DeleteImageList();
    CScrollWnd::OnDestroy();
}

void CZAMCheckBoxList::OnSize(UINT type, int width, int height)
{
    CScrollWnd::OnSize(type, width, height);
    UpdateScrollSizes();
}

void CZAMCheckBoxList::UpdateScrollSizes()
{
    if (!m_hWnd)
        return;
    CRect client;
    GetClientRect(client);
    if (client.Width() > kMargin)
        SetScrollSizes(MM_TEXT, CSize(client.Width() - kMargin, TitleHeight() + GetItemCount() * kRow),
                       CSize(100, 100));
}

// --- items ---

bool CZAMCheckBoxList::AddItem(CString text)
{
    auto item = std::make_unique<CheckBoxItem>();
    item->m_strText = text;
    m_items.push_back(std::move(item));
    m_allChecked = false;
    UpdateScrollSizes();
    Repaint(*this);
    return true;
}

void CZAMCheckBoxList::ChangeItem(int index, CString text)
{
    CheckBoxItem* item = Item(index);
    if (!item)
        return;
    item->m_strText = text;
    Repaint(*this);
}

bool CZAMCheckBoxList::DeleteItem(int index)
{
    const CheckBoxItem* item = Item(index);
    if (!item)
        return false;
    if (m_current == item)
        m_current = nullptr;
    m_items.erase(m_items.begin() + index);
    UpdateScrollSizes();
    Repaint(*this);
    return true;
}

void CZAMCheckBoxList::CleanItem()
{
    m_current = nullptr;
    m_items.clear();
    if (!m_hWnd)
        return;
    SetScrollSizes(MM_TEXT, CSize(0, 0), CSize(100, 100));
    Invalidate(FALSE);
}

CString CZAMCheckBoxList::GetItemText(int index) const { return Item(index) ? Item(index)->m_strText : CString(); }
bool CZAMCheckBoxList::IsItemSelect(int index) const { return Item(index) && Item(index)->m_bChecked; }
long CZAMCheckBoxList::GetData(int index) const { return Item(index) ? Item(index)->m_lData : 0; }
void CZAMCheckBoxList::DeleteItemData(int index) { SetDate(index, 0); }

void CZAMCheckBoxList::SetDate(int index, long data)
{
    if (CheckBoxItem* item = Item(index))
        item->m_lData = data;
}

void CZAMCheckBoxList::CleanItemData()
{
    for (const auto& item : m_items)
        item->m_lData = 0;
}

bool CZAMCheckBoxList::SelectItem(int index, bool check)
{
    CheckBoxItem* item = Item(index);
    if (!item)
        return false;
    if (m_single)
        CheckAll(false);
    m_current = item;
    item->m_bChecked = check;
    if (!std::ranges::all_of(m_items, [](const auto& i) { return i->m_bChecked; }))
        m_allChecked = false;
    Repaint(*this);
    return true;
}

void CZAMCheckBoxList::CheckAll(bool check)
{
    for (const auto& item : m_items)
        item->m_bChecked = check;
}

// --- looks ---

void CZAMCheckBoxList::SetMessageHandle(HWND window, UINT message)
{
    m_notifyWindow = window;
    m_notifyMessage = message;
}

void CZAMCheckBoxList::SetBKClr(COLORREF colour)
{
    m_backColour = colour;
    Repaint(*this);
}

void CZAMCheckBoxList::SetClickBkClr(COLORREF colour)
{
    m_highlight = colour;
    Repaint(*this);
}

void CZAMCheckBoxList::SetBoardClr(COLORREF outer, COLORREF inner)
{
    m_border[0] = outer;
    m_border[1] = inner;
    if (m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_FRAME);
}

void CZAMCheckBoxList::SetShowTitle(bool show)
{
    m_showTitle = show;
    UpdateScrollSizes();
    Repaint(*this);
}

void CZAMCheckBoxList::SetTitle(CString title, bool buttonsLeft, COLORREF first, COLORREF second)
{
    m_title = title;
    m_titleButtonsLeft = buttonsLeft;
    m_titleColours[0] = first;
    m_titleColours[1] = second;
    Repaint(*this);
}

// --- the mouse and the keys ---

int CZAMCheckBoxList::ItemAt(int y) const
{
    const int index = y < TitleHeight() ? -1 : (y - TitleHeight()) / kRow;
    return index < GetItemCount() ? index : -1;
}

int CZAMCheckBoxList::Current() const
{
    const auto isCurrent = [this](const auto& item) { return item.get() == m_current; };
    const auto found = std::ranges::find_if(m_items, isCurrent);
    return found == m_items.end() ? -1 : static_cast<int>(found - m_items.begin());
}

void CZAMCheckBoxList::OnLButtonDown(UINT keys, CPoint p)
{
    const StillThere here(this);
    SetFocus();
    if (!here)
        return;
    CScrollWnd::OnLButtonDown(keys, p);
    ClientToDocument(p);
    if (m_showTitle && m_closeRect.PtInRect(p)) {
        ShowWindow(SW_HIDE);
        return;
    }
    if (m_showTitle && !m_single && m_checkAllRect.PtInRect(p)) {
        m_allChecked = !std::ranges::all_of(m_items, [](const auto& item) { return item->m_bChecked; });
        CheckAll(m_allChecked);
        Invalidate(FALSE);
        return;
    }
    Press(ItemAt(p.y));
}

void CZAMCheckBoxList::Press(int hit)
{
    if (CheckBoxItem* item = Item(hit)) {
        m_current = item;
        if (!m_single)
            item->m_bChecked = !item->m_bChecked;
    }
    if (m_single) {
        CheckAll(false);
        if (m_current)
            m_current->m_bChecked = true;
    }
    m_allChecked = std::ranges::all_of(m_items, [](const auto& item) { return item->m_bChecked; });
    Invalidate(FALSE);
    if (hit >= 0 && m_notifyWindow)
        ::SendMessage(m_notifyWindow, m_notifyMessage, hit, reinterpret_cast<LPARAM>(this)); // may end this list
}

int CZAMCheckBoxList::ItemAfter(UINT key) const
{
    CRect client;
    GetClientRect(client);
    const int at = Current(), last = GetItemCount() - 1, page = std::max(1, client.Height() / kRow - 1);
    switch (key) {
    case VK_UP: return std::max(0, at - 1);
    case VK_DOWN: return std::min(last, at + 1);
    case VK_PRIOR: return std::max(0, at - page);
    case VK_NEXT: return std::min(last, at + page);
    case VK_HOME: return 0;
    case VK_END: return last;
    default: return -1;
    }
}

void CZAMCheckBoxList::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_SPACE && IsHeld(flags))
        return;
    const int to = key == VK_SPACE ? std::max(0, Current()) : ItemAfter(key);
    if (!Item(to)) {
        CScrollWnd::OnKeyDown(key, repeat, flags);
        return;
    }
    BringIntoSight(to);
    if (key == VK_SPACE || (m_single && to != Current())) {
        Press(to);
    } else {
        m_current = Item(to);
        Repaint(*this);
    }
}

// With the title above the first one.
void CZAMCheckBoxList::BringIntoSight(int item)
{
    const int top = TitleHeight() + item * kRow;
    ScrollToShow(item ? top : 0, top + kRow);
}

// --- painting ---

void CZAMCheckBoxList::OnDraw(CDC* dc)
{
    CRect client, dirty;
    GetClientRect(client);
    dc->GetClipBox(dirty);
    CBrush highlight(m_highlight);
    CFont font;
    font.CreateFont(12, 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, ANSI_CHARSET, 0, 0, 0, FF_SWISS, "宋体");
    const Selected selected(dc, &font);
    dc->FillSolidRect(dirty, m_backColour);
    dc->SetTextColor(m_textColour);
    dc->SetBkMode(TRANSPARENT);
    if (m_showTitle)
        DrawTitle(dc, client.right);
    const int first = std::max(0, (dirty.top - TitleHeight()) / kRow);
    for (int i = first; i < GetItemCount() && TitleHeight() + i * kRow < dirty.bottom; ++i)
        DrawItem(dc, i, client.right, &highlight);
}

void CZAMCheckBoxList::DrawItem(CDC* dc, int index, int width, CBrush* highlight)
{
    const CheckBoxItem& item = *m_items[index];
    const int y = TitleHeight() + index * kRow;
    const bool isCurrent = &item == m_current;
    if (isCurrent)
        dc->FillRect(CRect(0, y, width, y + kRow), highlight);
    const bool onDark = CColor(isCurrent ? m_highlight : m_backColour).GetLuminance() <= 0.3f;
    dc->SetTextColor(onDark ? RGB(255, 255, 255) : m_textColour);
    dc->DrawText(item.m_strText, CRect(20, y, width, y + kRow), DT_VCENTER | DT_SINGLELINE);
    m_images.Draw(dc, item.m_bChecked ? CheckedBox : EmptyBox, CPoint(2, y + 2), ILD_TRANSPARENT);
    if (GetFocus() == this && (isCurrent || (!m_current && !index)))
        dc->DrawFocusRect(CRect(0, y, width, y + kRow));
}

void CZAMCheckBoxList::DrawTitle(CDC* dc, int width)
{
    const int inset = (kRow - kImage) / 2;
    const int close = m_titleButtonsLeft ? inset : width - kImage - inset;
    const int checkAll = m_titleButtonsLeft ? close + kRow : close - kRow;
    const CSize picture(kImage, kImage);
    m_closeRect = CRect(CPoint(close, inset), picture);
    m_checkAllRect = CRect(CPoint(checkAll, inset), picture);

    CGradient::DrawGradient(dc, CRect(0, 0, width, kRow), m_titleColours[0], m_titleColours[1], GRADIENT_HORIZONTAL);
    m_images.Draw(dc, m_allChecked ? CheckedBox : EmptyBox, m_checkAllRect.TopLeft(), ILD_TRANSPARENT);
    m_images.Draw(dc, CloseCross, m_closeRect.TopLeft(), ILD_TRANSPARENT);
    const int buttons = 3 * inset + 2 * kImage, left = m_titleButtonsLeft ? buttons : 0;
    dc->DrawText(m_title, CRect(left, 0, left + width - buttons, kRow), DT_VCENTER | DT_SINGLELINE);
}

// The frame only: scroll bars stand inside it.
void CZAMCheckBoxList::OnNcPaint()
{
    CScrollWnd::OnNcPaint();
    CRect frame(0, 0, 0, 0), window;
    AdjustWindowRectEx(frame, GetStyle() & ~(WS_HSCROLL | WS_VSCROLL), FALSE, GetExStyle());
    GetWindowRect(window);
    const int across = frame.right, down = frame.bottom, width = window.Width(), height = window.Height();
    const COLORREF outer = m_border[0], inner = m_border[1];
    CWindowDC dc(this);
    if (across > 0) {
        CGradient::DrawGradient(&dc, CRect(0, 0, across, height), outer, inner, GRADIENT_HORIZONTAL);
        CGradient::DrawGradient(&dc, CRect(width - across, 0, width, height), inner, outer, GRADIENT_HORIZONTAL);
    }
    if (down > 0) {
        CGradient::DrawGradient(&dc, CRect(0, 0, width, down), outer, inner, GRADIENT_VERTICAL);
        CGradient::DrawGradient(&dc, CRect(0, height - down, width, height), outer, inner, GRADIENT_VERTICAL);
    }
}
