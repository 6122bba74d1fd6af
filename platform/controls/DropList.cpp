#include "controls/DropList.h"

namespace controls {

static const ATOM g_class = Control::RegisterAs<DropList>("ComboLBox", CS_DBLCLKS | CS_SAVEBITS);

LRESULT DropList::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_NCCREATE: m_combo = static_cast<HWND>(reinterpret_cast<const CREATESTRUCT*>(lParam)->lpCreateParams); break;
    case WM_SHOWWINDOW:
        m_pressed = false;
        m_opening = wParam && IsKeyDown(VK_LBUTTON);
        if (!wParam && m_chosen)
            SetCurrent(*std::exchange(m_chosen, std::nullopt));
        break;
    case LB_SETCURSEL:
    case LB_RESETCONTENT: m_chosen.reset(); break;
    case LB_ADDSTRING:
    case LB_INSERTSTRING: {
        const LRESULT added = ListBox::Handle(message, wParam, lParam);
        if (m_chosen && added >= 0)
            m_chosen = PlaceAfterAdding(*m_chosen, static_cast<int>(added));
        return added;
    }
    case LB_DELETESTRING:
        if (m_chosen)
            m_chosen = PlaceAfterRemoving(*m_chosen, static_cast<int>(wParam));
        break;
    case WM_MOUSEACTIVATE: return MA_NOACTIVATE;
    case WM_MOUSEMOVE: OnMove(PointOf(lParam), wParam & MK_LBUTTON); return 0;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: OnPress(PointOf(lParam)); return 0;
    case WM_LBUTTONUP: OnRelease(PointOf(lParam)); return 0;
    case WM_VSCROLL: {
        const LRESULT result = ListBox::Handle(message, wParam, lParam);
        if (LOWORD(wParam) == SB_ENDSCROLL && IsWindowVisible(m_window))
            SetCapture(m_window);
        return result;
    }
    }
    return ListBox::Handle(message, wParam, lParam);
}

// The item under the pointer is the selected one until the list closes without a choice.
void DropList::Hover(int item)
{
    if (item < 0 || item == Current())
        return;
    if (!m_chosen)
        m_chosen = Current();
    SetCurrent(item);
}

void DropList::OnMove(POINT point, bool isPressed)
{
    if (!GetCapture())
        SetCapture(m_window);
    if (m_opening && !isPressed) {
        m_opening = false;
        Command(LetGo);
    }
    const RECT client = Client();
    if (m_pressed && isPressed && (point.y < client.top || point.y >= client.bottom)) {
        const bool up = point.y < client.top;
        ScrollTo((up ? ItemAt({0, 0}) : ItemAt({0, 0}) + 2) - 1);
    }
    Hover(ItemAt(point));
}

void DropList::OnPress(POINT point)
{
    const RECT client = Client();
    if (PtInRect(&client, point)) {
        m_pressed = true;
        Hover(ItemAt(point));
        return;
    }
    ClientToScreen(m_window, &point);
    const LPARAM screen = MAKELPARAM(point.x, point.y);
    if (SendMessage(m_window, WM_NCHITTEST, 0, screen) == HTVSCROLL)
        SendMessage(m_window, WM_NCLBUTTONDOWN, HTVSCROLL, screen);
    else
        Command(Dismissed);
}

void DropList::OnRelease(POINT point)
{
    const bool isDrag = std::exchange(m_opening, false), isClick = std::exchange(m_pressed, false);
    if (isDrag && !Command(LetGo))
        return;
    const int item = isDrag || isClick ? ItemAt(point) : -1;
    if (item < 0)
        return;
    SetCurrent(item);
    m_chosen.reset();
    Command(Clicked);
}

void DropList::OnKey(int key)
{
    if (IsWindowVisible(m_window) && (key == VK_RETURN || key == VK_ESCAPE)) {
        if (key == VK_RETURN)
            m_chosen.reset();
        Command(key == VK_RETURN ? Accepted : Dismissed);
        return;
    }
    ListBox::OnKey(key);
}

void DropList::TellSelection()
{
    m_chosen.reset();
    ListBox::TellSelection();
}
}
