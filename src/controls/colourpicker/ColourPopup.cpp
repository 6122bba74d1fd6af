#include "controls/colourpicker/ColourPopup.h"

#include "controls/colourpicker/ColourPicker.h"
#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/StillThere.h"

#include "afxdlgs.h"
#include "windows/HeldKey.h"

static constexpr struct
{
    const char* name;
    COLORREF colour;
} kColours[] = {
    {"Black", RGB(0x00, 0x00, 0x00)},
    {"Brown", RGB(0xA5, 0x2A, 0x00)},
    {"Dark Olive Green", RGB(0x00, 0x40, 0x40)},
    {"Dark Green", RGB(0x00, 0x55, 0x00)},
    {"Dark Teal", RGB(0x00, 0x00, 0x5E)},
    {"Dark blue", RGB(0x00, 0x00, 0x8B)},
    {"Indigo", RGB(0x4B, 0x00, 0x82)},
    {"Dark grey", RGB(0x28, 0x28, 0x28)},

    {"Dark red", RGB(0x8B, 0x00, 0x00)},
    {"Orange", RGB(0xFF, 0x68, 0x20)},
    {"Dark yellow", RGB(0x8B, 0x8B, 0x00)},
    {"Green", RGB(0x00, 0x93, 0x00)},
    {"Teal", RGB(0x38, 0x8E, 0x8E)},
    {"Blue", RGB(0x00, 0x00, 0xFF)},
    {"Blue-grey", RGB(0x7B, 0x7B, 0xC0)},
    {"Grey - 40", RGB(0x66, 0x66, 0x66)},

    {"Red", RGB(0xFF, 0x00, 0x00)},
    {"Light orange", RGB(0xFF, 0xAD, 0x5B)},
    {"Lime", RGB(0x32, 0xCD, 0x32)},
    {"Sea green", RGB(0x3C, 0xB3, 0x71)},
    {"Aqua", RGB(0x7F, 0xFF, 0xD4)},
    {"Light blue", RGB(0x7D, 0x9E, 0xC0)},
    {"Violet", RGB(0x80, 0x00, 0x80)},
    {"Grey - 50", RGB(0x7F, 0x7F, 0x7F)},

    {"Pink", RGB(0xFF, 0xC0, 0xCB)},
    {"Gold", RGB(0xFF, 0xD7, 0x00)},
    {"Yellow", RGB(0xFF, 0xFF, 0x00)},
    {"Bright green", RGB(0x00, 0xFF, 0x00)},
    {"Turquoise", RGB(0x40, 0xE0, 0xD0)},
    {"Skyblue", RGB(0xC0, 0xFF, 0xFF)},
    {"Plum", RGB(0x48, 0x00, 0x48)},
    {"Light grey", RGB(0xC0, 0xC0, 0xC0)},

    {"Rose", RGB(0xFF, 0xE4, 0xE1)},
    {"Tan", RGB(0xD2, 0xB4, 0x8C)},
    {"Light yellow", RGB(0xFF, 0xFF, 0xE0)},
    {"Pale green ", RGB(0x98, 0xFB, 0x98)},
    {"Pale turquoise", RGB(0xAF, 0xEE, 0xEE)},
    {"Pale blue", RGB(0x68, 0x83, 0x8B)},
    {"Lavender", RGB(0xE6, 0xE6, 0xFA)},
    {"White", RGB(0xFF, 0xFF, 0xFF)},
};
static constexpr int kCount = std::size(kColours);

BEGIN_MESSAGE_MAP(CColourPopup, CapturingPopup)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONUP()
    ON_WM_KEYDOWN()
    ON_WM_KILLFOCUS()
    ON_WM_ACTIVATEAPP()
    ON_WM_NCACTIVATE()
END_MESSAGE_MAP()

CColourPopup::CColourPopup() { Initialise(); }

CColourPopup::CColourPopup(CPoint at, COLORREF colour, CWnd* parent, LPCSTR defaultText, LPCSTR customText)
    : CColourPopup()
{
    Create(at, colour, parent, defaultText, customText);
}

void CColourPopup::Initialise()
{
    constexpr int kSide = 18, kLeastInside = 5;
    m_margin = GetSystemMetrics(SM_CXEDGE);
    m_boxSize = std::max(kSide, 2 * (m_margin + 1) + kLeastInside);
    m_current = m_chosen = NoCell;
    m_defaultText = m_customText = "";
    m_initial = m_colour = 0;
    NONCLIENTMETRICS metrics {sizeof metrics};
    SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
    m_font.DeleteObject();
    m_font.CreateFontIndirect(&metrics.lfMessageFont);
}

BOOL CColourPopup::Create(CPoint at, COLORREF colour, CWnd* parent, LPCSTR defaultText, LPCSTR customText)
{
    m_picker = parent ? parent->m_hWnd : nullptr;
    m_initial = m_colour = colour;
    m_defaultText = defaultText;
    m_customText = customText;
    const LPCSTR name = AfxRegisterWndClass(CS_CLASSDC | CS_SAVEBITS | CS_HREDRAW | CS_VREDRAW, nullptr,
                                            reinterpret_cast<HBRUSH>(static_cast<INT_PTR>(COLOR_BTNFACE + 1)));
    const StillThere there(parent);
    if (!CreateEx(0, name, "", WS_POPUP, CRect(at, CSize(100, 100)), parent, 0))
        return FALSE;
    SetWindowSize();
    CreateToolTips();
    m_chosen = FindCellFromColour(colour);
    const StillThere here(this);
    ShowWindow(SW_SHOW);
    if (!here || !there)
        return FALSE;
    SetFocus();
    return here && HoldMouse(m_picker);
}

// --- the cells ---

COLORREF CColourPopup::GetColour(int colour) { return kColours[colour].colour; }
LPCSTR CColourPopup::GetColourName(int colour) { return kColours[colour].name; }

bool CColourPopup::HasCell(int cell) const
{
    return cell == CustomBox    ? !m_customText.IsEmpty()
           : cell == DefaultBox ? !m_defaultText.IsEmpty()
                                : cell >= 0 && cell < kCount;
}

int CColourPopup::GetIndex(int row, int column) const
{
    for (const int box : {CustomBox, DefaultBox})
        if ((row == box || column == box) && HasCell(box))
            return box;
    const int cell = row * kColumns + column;
    return row >= 0 && column >= 0 && column < kColumns && HasCell(cell) ? cell : NoCell;
}

int CColourPopup::GetRow(int cell) const { return !HasCell(cell) ? NoCell : cell < 0 ? cell : cell / kColumns; }
int CColourPopup::GetColumn(int cell) const { return !HasCell(cell) ? NoCell : cell < 0 ? cell : cell % kColumns; }

int CColourPopup::FindCellFromColour(COLORREF colour) const
{
    if (colour == CLR_DEFAULT && HasCell(DefaultBox))
        return DefaultBox;
    for (int cell = 0; cell < kCount; ++cell)
        if (GetColour(cell) == colour)
            return cell;
    return HasCell(CustomBox) ? CustomBox : NoCell;
}

BOOL CColourPopup::GetCellRect(int cell, LPRECT rect) const
{
    if (!HasCell(cell))
        return FALSE;
    if (cell < 0) {
        *rect = cell == CustomBox ? m_customRect : m_defaultRect;
        return TRUE;
    }
    const int above = HasCell(DefaultBox) ? m_margin + m_defaultRect.Height() : 0;
    const CPoint corner(GetColumn(cell) * m_boxSize + m_margin, GetRow(cell) * m_boxSize + m_margin + above);
    *rect = CRect(corner, CSize(m_boxSize, m_boxSize));
    return TRUE;
}

int CColourPopup::CellAt(CPoint point) const
{
    CRect rect;
    for (const int box : {CustomBox, DefaultBox})
        if (GetCellRect(box, rect) && rect.PtInRect(point))
            return box;
    for (int cell = 0; cell < kCount; ++cell)
        if (GetCellRect(cell, rect) && rect.PtInRect(point))
            return cell;
    return NoCell;
}

// --- size and tips ---

CSize CColourPopup::TextSize()
{
    CClientDC dc(this);
    const Selected font(&dc, &m_font);
    const CSize first = dc.GetTextExtent(m_defaultText), second = dc.GetTextExtent(m_customText);
    return {std::max(first.cx, second.cx) + 2 * m_margin, std::max(first.cy, second.cy) + 4 * m_margin + 2};
}

// Below the picker, or above it where the screen ends.
void CColourPopup::SetWindowSize()
{
    const int rows = (kCount + kColumns - 1) / kColumns, m = m_margin;
    int width = kColumns * m_boxSize + 2 * m, height = rows * m_boxSize + 2 * m;
    if (HasCell(DefaultBox) || HasCell(CustomBox)) {
        const CSize text = TextSize();
        width = std::max<int>(width, text.cx);
        if (HasCell(DefaultBox)) {
            m_defaultRect = CRect(m, m, width - m, text.cy + 2 * m);
            height += m_defaultRect.Height() + 2 * m;
        }
        if (HasCell(CustomBox)) {
            m_customRect = CRect(m, height, width - m, height + m + text.cy);
            height += m_customRect.Height() + 2 * m;
        }
    }
    CRect place, picker;
    GetWindowRect(place);
    ::GetWindowRect(m_picker, picker);
    place = CRect(place.TopLeft(), CSize(width, height));
    place.OffsetRect(std::min<int>(0, GetSystemMetrics(SM_CXSCREEN) - place.right), 0);
    place.OffsetRect(std::max<int>(0, -place.left), 0);
    if (place.bottom > GetSystemMetrics(SM_CYSCREEN))
        place.OffsetRect(0, -(picker.Height() + height));
    MoveWindow(place);
}

void CColourPopup::CreateToolTips()
{
    if (!m_toolTip.Create(this))
        return;
    CRect rect;
    for (int cell = 0; cell < kCount; ++cell)
        if (GetCellRect(cell, rect))
            m_toolTip.AddTool(this, GetColourName(cell), rect, cell + 1);
}

// --- choosing ---

void CColourPopup::Tell(UINT message, COLORREF colour) const { ::SendMessage(m_picker, message, colour, 0); }

void CColourPopup::Repaint(int cell)
{
    CRect rect;
    if (GetCellRect(cell, rect))
        InvalidateRect(rect, FALSE);
}

void CColourPopup::ChangeSelection(int cell)
{
    Repaint(m_current);
    m_current = cell;
    Repaint(m_current);
    if (cell == NoCell)
        return;
    m_colour = cell == CustomBox ? m_initial : cell == DefaultBox ? CLR_DEFAULT : GetColour(cell);
    Tell(PICKER_SELCHANGE, m_colour);
}

void CColourPopup::EndSelection(UINT message)
{
    if (m_asking)
        return;
    const StillThere here(this);
    if (message != PICKER_SELENDCANCEL && m_current == CustomBox && !AskForColour())
        message = PICKER_SELENDCANCEL;
    if (!here)
        return;
    const COLORREF colour = message == PICKER_SELENDCANCEL ? m_initial : m_colour;
    Close([this, message, colour] { Tell(message, colour); });
}

void CColourPopup::OnPageHidden() { EndSelection(PICKER_SELENDCANCEL); }

namespace {
// The system's dialog disables the palette alone, and not what the palette stands on.
class Disabled
{
public:
    explicit Disabled(HWND window) : m_window(::IsWindowEnabled(window) ? window : nullptr)
    {
        ::EnableWindow(m_window, FALSE);
    }
    ~Disabled() { ::EnableWindow(m_window, TRUE); }
    Disabled(const Disabled&) = delete;

private:
    const HWND m_window;
};
}

bool CColourPopup::AskForColour()
{
    const StillThere here(this);
    m_asking = true;
    LeaveMouse();
    if (!here)
        return false;
    const Disabled frame(::GetAncestor(m_picker, GA_ROOT));
    if (!here)
        return false;
    CColorDialog dialog(m_initial == CLR_DEFAULT ? 0 : m_initial, CC_FULLOPEN | CC_ANYCOLOR, this);
    const bool chosen = dialog.DoModal() == IDOK;
    if (!here)
        return false;
    m_asking = false;
    if (chosen)
        m_colour = dialog.GetColor();
    return chosen;
}

// The tips follow the pointer, which a message box may have taken meanwhile.
BOOL CColourPopup::PreTranslateMessage(MSG* message)
{
    if (m_toolTip.m_hWnd)
        m_toolTip.RelayEvent(message);
    const StillThere here(this);
    if (!m_asking)
        TakeMouseBack();
    return !here || CapturingPopup::PreTranslateMessage(message);
}

void CColourPopup::OnMouseMove(UINT, CPoint point)
{
    const int cell = CellAt(point);
    if (cell != NoCell && cell != m_current)
        ChangeSelection(cell);
}

void CColourPopup::OnLButtonUp(UINT, CPoint point)
{
    CRect window;
    GetWindowRect(window);
    ClientToScreen(&point);
    EndSelection(window.PtInRect(point) ? PICKER_SELENDOK : PICKER_SELENDCANCEL);
}

// Where the colours end, the boxes follow, in a circle.
int CColourPopup::Neighbour(UINT key) const
{
    const bool forward = key == VK_DOWN || key == VK_RIGHT;
    const int first = 0, last = kCount - 1;
    const auto firstOf = [this](std::initializer_list<int> cells) {
        return *std::find_if(cells.begin(), cells.end(), [this](int cell) { return HasCell(cell); });
    };
    if (m_current == DefaultBox)
        return forward ? first : firstOf({CustomBox, last});
    if (m_current == CustomBox)
        return forward ? firstOf({DefaultBox, first}) : last;
    const int step = (key == VK_DOWN || key == VK_UP ? kColumns : 1) * (forward ? 1 : -1), next = m_current + step;
    if (m_current != NoCell && next >= 0 && HasCell(next))
        return next;
    return forward ? firstOf({CustomBox, DefaultBox, first}) : firstOf({DefaultBox, CustomBox, last});
}

void CColourPopup::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    const bool moves = key >= VK_LEFT && key <= VK_DOWN;
    if (IsHeld(flags) && !moves) // it may have opened this
        return;
    const StillThere here(this);
    switch (key) {
    case VK_DOWN:
    case VK_UP:
    case VK_RIGHT:
    case VK_LEFT: ChangeSelection(Neighbour(key)); break;
    case VK_ESCAPE: return EndSelection(PICKER_SELENDCANCEL);
    case VK_RETURN:
    case VK_SPACE: return EndSelection(PICKER_SELENDOK);
    }
    if (here)
        CapturingPopup::OnKeyDown(key, repeat, flags);
}

void CColourPopup::OnKillFocus(CWnd* next)
{
    const StillThere here(this);
    CapturingPopup::OnKillFocus(next);
    if (here)
        LeaveMouse();
    // The page below goes on; a message box ends.
    if (here && next && ::GetAncestor(next->m_hWnd, GA_ROOT) == ::GetAncestor(m_picker, GA_ROOT))
        EndSelection(PICKER_SELENDCANCEL);
}

void CColourPopup::OnActivateApp(BOOL active, DWORD thread)
{
    const StillThere here(this);
    CapturingPopup::OnActivateApp(active, thread);
    if (here && !active)
        EndSelection(PICKER_SELENDCANCEL);
}

// The picker's frame looks active as long as the palette is.
BOOL CColourPopup::OnNcActivate(BOOL active)
{
    const StillThere here(this);
    ::SendMessage(::GetAncestor(m_picker, GA_ROOT), WM_NCACTIVATE, active, 0);
    return !here || CapturingPopup::OnNcActivate(active);
}

// --- painting ---

void CColourPopup::OnPaint()
{
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    const ContextScope scope(&dc);
    const Selected font(&dc, &m_font);
    dc.FillSolidRect(client, GetSysColor(COLOR_3DFACE));
    for (int cell = DefaultBox; cell < kCount; ++cell)
        DrawCell(&dc, cell);
    dc.DrawEdge(client, EDGE_RAISED, BF_RECT);
}

void CColourPopup::DrawCell(CDC* dc, int cell)
{
    CRect rect;
    if (!GetCellRect(cell, rect))
        return;
    if (cell < 0)
        DrawBox(dc, cell, rect);
    else
        DrawColour(dc, cell, rect);
}

// The pointer's cell stands out, that of the colour until now is pressed in.
void CColourPopup::DrawChoice(CDC* dc, int cell, CRect rect)
{
    if (cell == m_current)
        dc->DrawEdge(rect, BDR_RAISEDINNER, BF_RECT);
    else if (cell == m_chosen)
        dc->DrawEdge(rect, BDR_SUNKENOUTER, BF_RECT);
}

static void outline(CDC* dc, const CRect& rect)
{
    const COLORREF shadow = GetSysColor(COLOR_3DSHADOW);
    dc->Draw3dRect(rect, shadow, shadow);
}

void CColourPopup::DrawColour(CDC* dc, int cell, CRect rect)
{
    const bool pressed = cell == m_chosen && cell != m_current;
    dc->FillSolidRect(rect, GetSysColor(pressed ? COLOR_3DHILIGHT : COLOR_3DFACE));
    DrawChoice(dc, cell, rect);
    rect.DeflateRect(m_margin + 1, m_margin + 1);
    dc->FillSolidRect(rect, GetColour(cell));
    outline(dc, rect);
}

void CColourPopup::DrawBox(CDC* dc, int cell, CRect rect)
{
    if (cell == CustomBox) {
        const CPoint from(rect.left + 2 * m_margin, rect.top);
        const int length = rect.Width() - 4 * m_margin;
        dc->FillSolidRect(CRect(from, CSize(length, 1)), GetSysColor(COLOR_3DSHADOW));
        dc->FillSolidRect(CRect(from + CPoint(0, 1), CSize(length, 1)), GetSysColor(COLOR_3DHILIGHT));
        rect.top += 2 * m_margin;
    }
    rect.DeflateRect(1, 1);
    const bool pressed = cell == m_chosen && cell != m_current;
    dc->FillSolidRect(rect, GetSysColor(pressed ? COLOR_3DLIGHT : COLOR_3DFACE));
    if (cell == DefaultBox) {
        CRect inner = rect;
        inner.DeflateRect(2 * m_margin, 2 * m_margin);
        outline(dc, inner);
    }
    DrawChoice(dc, cell, rect);
    dc->SetBkMode(TRANSPARENT);
    dc->SetTextColor(GetSysColor(COLOR_BTNTEXT));
    dc->DrawText(cell == CustomBox ? m_customText : m_defaultText, rect, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}
