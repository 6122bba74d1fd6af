/*
 * Runs one edit from focus to focus. Characters are checked by the data source and the grid before
 * the edit control gets them, while keys that leave the cell record where to go and give the focus
 * to the grid. Losing the focus is the one way to the end: it hands text and flags to the grid,
 * which stores, drops or refuses them. Host code may run at many of these steps and destroy the
 * editor, so a watch is tested before members are used again.
 */
#include "sheet/SheetEditBase.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CUGEditBase, CEdit)
    ON_WM_LBUTTONDOWN()
    ON_WM_CTLCOLOR_REFLECT()
    ON_CONTROL_REFLECT_EX(EN_CHANGE, OnChange)
    ON_CONTROL_REFLECT_EX(EN_KILLFOCUS, OnKillfocus)
END_MESSAGE_MAP()

CUGEditBase::CUGEditBase() = default;
// Destroyed here, the window still finds this class's WindowProc for its last messages.
CUGEditBase::~CUGEditBase() { DestroyWindow(); }

LRESULT CUGEditBase::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Until a grid is found the window is a plain edit control; the handlers called below can
    // therefore use m_ctrl without testing it.
    if (!m_ctrl)
        m_ctrl = dynamic_cast<CUGCtrl*>(GetParent());
    if (!m_ctrl)
        return CEdit::WindowProc(message, wParam, lParam);
    switch (message) {
    case WM_MOUSEACTIVATE: return MA_ACTIVATE;
    // Inside a dialog, Tab, Return and Escape come here as keys too, for Navigate to deal with.
    case WM_GETDLGCODE: return DLGC_WANTARROWS | DLGC_WANTALLKEYS;
    case WM_MOUSEMOVE: UpdateCtrl(); break;
    case WM_SETFOCUS: return BeginEdit(wParam, lParam);
    case WM_KILLFOCUS: return EndEdit(wParam, lParam);
    case WM_CHAR:
    case WM_IME_CHAR: {
        UINT character = static_cast<UINT>(wParam);
        if (!m_isVerified && (!IsComplete(character) || !Verify(character)))
            return 0;
        const StillThere here(this);
        const bool wasVerified = std::exchange(m_isVerified, true); // an input method's comes once more, byte by byte
        // The message is chosen by the character as it is now: two bytes may have been joined, or
        // the host may have changed it. The old flag comes back afterwards, so a nested call
        // leaves the outer one's standing.
        const LRESULT result = CEdit::WindowProc(character < 0x100 ? WM_CHAR : WM_IME_CHAR, character, lParam);
        if (here)
            m_isVerified = wasVerified;
        return result;
    }
    case WM_KEYDOWN:
        // Kept before Navigate, so that a host can ask for the key while the edit ends.
        m_lastKey = static_cast<UINT>(wParam);
        if (Navigate(m_lastKey))
            return 0;
        break;
    case WM_SIZE: {
        // The control sets its text rectangle itself when its size changes, so PlaceText has to
        // come after it.
        const LRESULT result = CEdit::WindowProc(message, wParam, lParam);
        PlaceText();
        return result;
    }
    case WM_PAINT:
        if (UGXPThemes::UseThemes() && PaintThemed())
            return 0;
        break;
    }
    return CEdit::WindowProc(message, wParam, lParam);
}

// --- beginning and end ---
LRESULT CUGEditBase::BeginEdit(WPARAM wParam, LPARAM lParam)
{
    const StillThere here(this);
    const LRESULT result = CEdit::WindowProc(WM_SETFOCUS, wParam, lParam);
    if (!here)
        return result;
    PlaceText();
    // What the last edit left behind must not decide the end of this one, nor may a waiting byte
    // join its first character.
    m_lastKey = m_lead = 0;
    m_cancel = m_continue = 0;
    SetSel(0, -1, TRUE); // the beginning shows
    if (m_ctrl->Editing().cell.GetReadOnly())
        SetReadOnly();
    return result;
}

// Where the cell shows it, however large the editor has grown. What is too long for one line scrolls.
void CUGEditBase::PlaceText()
{
    SheetEditing& edited = m_ctrl->Editing();
    // Cell, border and place belong to the edit that is on, which may have another editor or none.
    if (edited.editor != this)
        return;
    const int align = edited.cell.GetAlignment(), margin = m_ctrl->Sheet().m_margin;
    const bool isWrapped = edited.cell.GetCellTypeEx() & kCellWordWrap;
    CString text;
    GetWindowText(text);
    CClientDC dc(this);
    const Selected font(&dc, GetFont());
    CRect place;
    GetClientRect(place);
    place.DeflateRect(edited.border);
    // At a width of 100 and a margin of 3, a text 98 wide is too long when aligned left, but fits
    // when centred.
    const bool isTooLong =
        !isWrapped && !CanGrow() && dc.GetTextExtent(text).cx > place.Width() - (align & ugaCenter ? 0 : margin);
    // Scrolling goes before alignment, so a long text begins at the left margin even in a cell
    // aligned right.
    const DWORD style = isTooLong           ? ES_AUTOHSCROLL
                        : align & ugaCenter ? ES_CENTER
                        : align & ugaRight  ? ES_RIGHT
                                            : ES_LEFT;
    if (style == ES_RIGHT)
        place.right -= margin;
    else if (style != ES_CENTER)
        place.left += margin;
    // Measured by the cell's own place, not by the grown editor. A place 20 high with borders of 1
    // and a line of 13 leaves 5: the text starts 2 down when centred, 4 at the bottom and 1 at the
    // top.
    const int free =
        CRect(edited.place).Height() - edited.border.top - edited.border.bottom - dc.GetTextExtent("X", 1).cy;
    if (isWrapped)
        place.top += align & ugaVCenter ? margin : 0;
    else
        place.top += align & ugaVCenter ? free / 2 : align & ugaBottom ? free - 1 : 1;

    // ES_LEFT is zero, so taking the other styles away is enough for it.
    const bool isNew = ModifyStyle(ES_CENTER | ES_RIGHT | ES_AUTOHSCROLL, style);
    SetRect(place);
    if (isNew)
        SendMessage(EM_SCROLLCARET);
}

BOOL CUGEditBase::OnChange()
{
    PlaceText();
    // FALSE lets the parent window have the notice as well.
    return FALSE;
}

// The grid decides whether the edit may end; if not, the focus comes back.
LRESULT CUGEditBase::EndEdit(WPARAM wParam, LPARAM lParam)
{
    const StillThere here(this);
    CUGCtrl& grid = *m_ctrl;
    // The same editor may serve the next cell, so the mark that BeginEdit set comes off.
    SetReadOnly(FALSE);
    const LRESULT result = CEdit::WindowProc(WM_KILLFOCUS, wParam, lParam);
    if (!here)
        return result;
    const HWND next = reinterpret_cast<HWND>(wParam);
    // No next window counts as outside the grid; with m_cancelMode set the text is then dropped.
    const bool isInGrid = next && (next == grid.m_hWnd || ::IsChild(grid.m_hWnd, next));
    if (m_ctrl->Sheet().m_cancelMode && !isInGrid)
        m_cancel = 1;
    // Continue and Cancel give the focus to the grid's own window, from where it goes on to the
    // cells. Otherwise the grid hears that it has lost it.
    if (next == grid.m_hWnd)
        grid.CellArea().SetFocus();
    else
        grid.OnKillFocus(CellSection, CWnd::FromHandle(next));
    if (!here)
        return result;
    CString text;
    GetWindowText(text);
    // Zero means that the edit may not end. The flags are dropped, the edited cell becomes the
    // current one again, and the focus returns, which runs BeginEdit once more over the same text.
    if (grid.EditCtrlFinished(text, m_cancel, m_continue, m_continueCol, m_continueRow) || !here)
        return result;
    m_cancel = m_continue = 0;
    const SheetEditing& edited = grid.Editing();
    grid.GotoCell(edited.col, edited.row);
    if (here)
        SetFocus();
    return result;
}

BOOL CUGEditBase::OnKillfocus()
{
    UpdateCtrl();
    return FALSE;
}

// --- keys ---
// Of a character that comes as two bytes the first one waits.
bool CUGEditBase::IsComplete(UINT& character)
{
    // In code page 936 the byte 0xC4 waits; when 0xE3 follows, they become 0xC4E3 and are checked
    // as one character.
    if (const UINT lead = std::exchange(m_lead, 0)) {
        character |= lead << 8;
        return true;
    }
    if (character >= 0x100 || !IsDBCSLeadByte(static_cast<BYTE>(character)))
        return true;
    m_lead = character;
    return false;
}

// The data source and the grid see every character before it counts, and may change it.
bool CUGEditBase::Verify(UINT& character)
{
    m_lastKey = character;
    // Navigate has dealt with these as keys, so their characters must not get into the text.
    // Control with Return comes as 0x0A, which is none of them, and passes.
    if (character == VK_TAB || character == VK_RETURN || character == VK_ESCAPE)
        return false;
    const StillThere here(this);
    const SheetEditing& edited = m_ctrl->Editing();
    // The watch is tested after each call, before the grid is reached through this editor again.
    return m_ctrl->Sheet().m_defDataSource->OnEditVerify(edited.col, edited.row, this, &character) && here
           && m_ctrl->OnEditVerify(edited.col, edited.row, this, &character) && here;
}

// True: the key is dealt with. Those that leave the text end the edit, and most begin the next one.
bool CUGEditBase::Navigate(UINT key)
{
    constexpr long kMultiLine = 2;
    int start, end;
    GetSel(start, end);
    const int length = GetWindowTextLength();
    const bool isAtStart = start == 0 && end == 0;
    // With five characters, Right leaves the cell from a caret at 5 or with all of them selected,
    // but not with 2 to 5 selected. An edit begins with everything selected, so Right goes on at
    // once while Left first moves the caret.
    const bool isAtEnd = end == length && (start == end || start == 0);
    switch (key) {
    case VK_TAB: return Continue(GetKeyState(VK_SHIFT) < 0 ? -1 : 1, 0);
    case VK_RETURN:
        if (GetKeyState(VK_CONTROL) < 0 && m_ctrl->Editing().cell.GetCellTypeEx() & kMultiLine)
            return true; // the line break comes as a character
        return Continue(0, 1);
    case VK_ESCAPE: return Cancel();
    case VK_LEFT: return isAtStart && Continue(-1, 0);
    case VK_RIGHT: return isAtEnd && Continue(1, 0);
    case VK_UP: return Continue(0, -1);
    case VK_DOWN: return Continue(0, 1);
    case VK_DELETE: {
        // Delete sends no character of its own, so one is made up for the check. A refusal
        // swallows the key; otherwise the edit control deletes.
        UINT character = 0x7F;
        return !Verify(character);
    }
    default: return false;
    }
}

bool CUGEditBase::Continue(int cols, long rows)
{
    const SheetEditing& edited = m_ctrl->Editing();
    // Everything is set before the focus moves, because SetFocus runs EndEdit before it returns.
    // From column 3, row 7, Return leads to column 3, row 8. Afterwards no member is touched, as
    // the editor may have gone.
    m_continueCol = edited.col + cols;
    m_continueRow = edited.row + rows;
    m_continue = 1;
    m_ctrl->SetFocus();
    return true;
}

bool CUGEditBase::Cancel()
{
    m_cancel = 1;
    m_continue = 0;
    m_ctrl->SetFocus();
    return true;
}

void CUGEditBase::OnLButtonDown(UINT flags, CPoint point)
{
    UpdateCtrl();
    CEdit::OnLButtonDown(flags, point);
}

// --- in the system's visual styles ---
void CUGEditBase::UpdateCtrl()
{
    if (!UGXPThemes::IsThemed())
        return;
    CRect place;
    GetWindowRect(place);
    CWnd* const parent = GetParent();
    parent->ScreenToClient(place);
    // The text is drawn without a background, so the parent has to paint beneath it first.
    parent->InvalidateRect(place);
    Invalidate(FALSE);
}

HBRUSH CUGEditBase::CtlColor(CDC* dc, UINT)
{
    if (!UGXPThemes::IsThemed())
        return nullptr;
    dc->SetBkMode(TRANSPARENT);
    return static_cast<HBRUSH>(GetStockObject(NULL_BRUSH));
}

// False: there is no background to draw on, the system paints.
bool CUGEditBase::PaintThemed()
{
    CRect client;
    GetClientRect(client);
    {
        // Tried on a client DC, because a CPaintDC would mark the window as painted and leave the
        // system nothing to do.
        CClientDC dc(this);
        if (!UGXPThemes::DrawBackground(nullptr, dc, ugxpNormal, ugxpStateSelectedCurrent, client))
            return false;
    }
    CPaintDC dc(this);
    UGXPThemes::DrawBackground(nullptr, dc, ugxpNormal, ugxpStateSelectedCurrent, client);
    const Selected font(&dc, GetFont());
    int start, end;
    GetSel(start, end);
    for (int line = GetFirstVisibleLine(); line < GetLineCount(); ++line) {
        char text[1024];
        // GetLine puts no null at the end, so all that follows goes by the length.
        const int length = GetLine(line, text, sizeof text);
        if (GetStyle() & ES_PASSWORD)
            memset(text, '*', length);
        // For a line that starts at 10 and holds 8 characters, a selection from 12 to 30 gives 2
        // to 8. One that lies wholly before or behind the line gives two equal ends, and nothing
        // is marked.
        const int first = LineIndex(line), from = std::clamp(start - first, 0, length);
        const CPoint at = PosFromChar(first);
        dc.SetBkMode(TRANSPARENT);
        dc.TextOut(at.x, at.y, text, length);
        const int to = std::clamp(end - first, 0, length);
        if (from >= to)
            continue;
        dc.SetBkMode(OPAQUE);
        dc.SetBkColor(0xD00000);
        // The selected part is drawn over the plain line, moved right by the width of what stands
        // before it.
        dc.TextOut(at.x + dc.GetTextExtent(text, from).cx, at.y, text + from, to - from);
    }
    return true;
}
