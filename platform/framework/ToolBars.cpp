/*
 * A tool bar that takes a strip off the top or bottom of the room it is offered and can fill its
 * buttons from a resource. Dock() shrinks the caller's rectangle and remembers the strip in
 * m_place, which the next call compares with where the bar really stands. WindowProc lets the
 * control handle a message first and then has a visible frame lay itself out again if the bar's
 * size or visibility may have changed.
 */
#include "afxext.h"

IMPLEMENT_DYNAMIC(CToolBarCtrl, CWnd)
IMPLEMENT_DYNAMIC(CToolBar, CToolBarCtrl)

BOOL CToolBar::Create(CWnd* parent, DWORD style, UINT id) { return CreateEx(parent, 0, style, CRect(), id); }

// The low half of the style says where a frame puts it, and means other things to the control.
BOOL CToolBar::CreateEx(CWnd* parent, DWORD controlStyle, DWORD style, CRect, UINT id)
{
    m_side = style & CBRS_ALL;
    m_place.SetRectEmpty();
    return CToolBarCtrl::Create((style & ~CBRS_ALL) | controlStyle | CCS_NODIVIDER, CRect(), parent, id);
}

void CToolBar::Dock(CRect& room)
{
    constexpr DWORD kTop = 0x2000, kBottom = 0x8000;
    CRect place;
    GetWindowRect(place);
    GetParent()->ScreenToClient(place);
    // A bar that is hidden, belongs to neither edge or does not stand where m_place says is left
    // alone, and the room stays whole.
    if (!(GetStyle() & WS_VISIBLE) || !(m_side & (kTop | kBottom)) || place != m_place)
        return;
    CSize buttons;
    GetMaxSize(&buttons);
    constexpr int kAir = 2; // between the buttons and what stands beside them
    const int height = GetButtonCount() ? std::min<int>(buttons.cy + kAir, room.Height()) : 0;
    m_place = room;
    // With buttons 22 high and a room from 0 to 400, a top bar gets 0 to 24 and the room then
    // starts at 24.
    if (m_side & kTop)
        room.top = m_place.bottom = room.top + height;
    else
        room.bottom = m_place.top = room.bottom - height;
    MoveWindow(m_place);
}

// What shows, hides or fills it moves all that stands beside it.
LRESULT CToolBar::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Read beforehand, because the object may be gone once the message has been handled.
    const HWND window = m_hWnd;
    const LRESULT result = CToolBarCtrl::WindowProc(message, wParam, lParam);
    constexpr UINT kShown = SWP_SHOWWINDOW | SWP_HIDEWINDOW;
    const bool isOther =
        message == TB_ADDBUTTONS || message == TB_SETBUTTONSIZE || message == TB_SETIMAGELIST
        || (message == WM_WINDOWPOSCHANGED && reinterpret_cast<const WINDOWPOS*>(lParam)->flags & kShown);
    const auto frame = dynamic_cast<CFrameWnd*>(CWnd::FromHandlePermanent(::GetParent(window)));
    if (isOther && frame && frame->IsWindowVisible()) // else its first size is still to come
        frame->RecalcLayout();
    return result;
}

BOOL CToolBar::LoadToolBar(LPCSTR name)
{
    const HINSTANCE module = AfxFindResourceHandle(name, RT_TOOLBAR);
    const HRSRC resource = FindResource(module, name, RT_TOOLBAR);
    const auto* const words = static_cast<const WORD*>(LockResource(LoadResource(module, resource)));
    enum { Version, Width, Height, Count, Commands };
    // Four words come before the commands, so ten buttons need (4 + 10) * 2 = 28 bytes. A resource
    // that was not found arrives here as a null pointer.
    if (!words || words[Version] != 1 || SizeofResource(module, resource) < (Commands + words[Count]) * sizeof(WORD))
        return FALSE;
    CBitmap pictures;
    if (!pictures.Attach(AfxLoadSysColorBitmap(module, FindResource(module, name, RT_BITMAP))))
        return FALSE;

    // The old buttons go only once the table and the picture are at hand; a failure above leaves
    // them in place.
    while (GetButtonCount())
        DeleteButton(0);
    const CSize size(words[Width], words[Height]);
    SetBitmapSize(size);
    // The control needs this margin around a picture: 16 by 15 makes a button of 23 by 22.
    SetButtonSize(size + CSize(7, 6));
    BITMAP bitmap;
    pictures.GetBitmap(&bitmap);
    // A strip 160 wide holds ten pictures of 16. It has none for separators, whose command is 0,
    // so picture moves on only at real commands.
    int picture = AddBitmap(bitmap.bmWidth / std::max(1L, long(size.cx)), &pictures);
    for (int i = 0; i < words[Count]; ++i) {
        const WORD command = words[Commands + i];
        const TBBUTTON button {
            command ? picture++ : 0, command, TBSTATE_ENABLED, command ? TBSTYLE_BUTTON : TBSTYLE_SEP, 0, -1};
        AddButtons(1, &button);
    }
    return TRUE;
}
