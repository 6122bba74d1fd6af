// Moving the focus and the selection with keys.

#include "grid/GridCtrl.h"
#include "windows/HeldKey.h"
#include "windows/WindowHelpers.h"

static bool IsDown(int key) { return GetKeyState(key) < 0; }

void CGridCtrl::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    const StillThere here(this);
    // An edit that resumes takes the key with it: the editor gets the same message, and the grid
    // neither moves nor tells its owner.
    if (ResumeEdit()) {
        OpenTextEditor()->SendMessage(WM_KEYDOWN, key, MAKELPARAM(repeat, flags));
        return;
    }
    if (!here)
        return;
    // Without a focus cell there is nowhere to move from.
    if (!IsValid(m_focus)) {
        Default();
        return;
    }
    HideTitleTip();
    RunShortcut(key);
    if (here)
        SendKeyDownMessageToParent(key);
    if (!here || !IsValid(m_focus)) // the owner may have emptied the grid
        return;
    // Return that is kept down has been told to the owner above, but does not go on to NM_RETURN
    // in MoveByKey.
    if (key == VK_RETURN && IsHeld(flags))
        return;
    // Taken before MoveByKey, which may scroll. The comparison at the end needs the view as it was
    // before the key.
    const CCellID top = GetTopleftNonFixedCell();
    CCellID next = m_focus;
    const bool isKeyOfGrid = MoveByKey(key, next);
    if (!here)
        return;
    if (!isKeyOfGrid) {
        Default();
        return;
    }
    // A target inside merged columns becomes the one that draws them. Without this the focus could
    // stand on a column that is never drawn.
    next = DrawingCell(next);
    if (next == m_focus || !IsValid(next))
        return;
    if (m_mouseMode == Idle) // else the mouse is selecting, and makes the grid scroll with keys
        SelectByKey(key, next);
    if (!here || !IsValid(next))
        return;
    const bool onlyRow = m_listMode && next.col == m_focus.col; // up and down a list that is scrolled sideways
    SetFocusCell(next);
    // Moving up or down a list passes the column that was leftmost before, so the view stays where
    // it is sideways. The limit is there because the owner may have removed columns in the
    // meantime.
    EnsureVisible(next.row, onlyRow ? std::min(top.col, GetColumnCount() - 1) : next.col);
    // The end of scrolling is announced only for a direction in which the view has moved. Each
    // message may end the grid, so it is tested again before the second.
    const CCellID now = here ? GetTopleftNonFixedCell() : top;
    if (now.col != top.col)
        SendMessage(WM_HSCROLL, SB_ENDSCROLL);
    if (here && now.row != top.row)
        SendMessage(WM_VSCROLL, SB_ENDSCROLL);
}

void CGridCtrl::RunShortcut(UINT key)
{
    const StillThere here(this);
    // The key is not used up by a shortcut: OnKeyDown still tells the owner and tries MoveByKey
    // with it.
    if (IsDown(VK_CONTROL)) {
        switch (key) {
        case 'C':
        case VK_INSERT: OnEditCopy(); break;
        case 'X': OnEditCut(); break;
        case 'V': OnEditPaste(); break;
        case 'A': OnEditSelectAll(); break;
        }
    }
    if (here && IsDown(VK_SHIFT) && key == VK_INSERT)
        OnEditPaste();
}

// The owner hears of the new cell before the focus is there.
void CGridCtrl::SelectByKey(UINT key, CCellID next)
{
    const StillThere here(this);
    // Keys do not add to an earlier selection, so nothing is kept from before.
    m_selectedBefore = {};
    SetMouseMode(m_listMode ? SelectingRows : SelectingCells);
    // Without Shift the anchor moves along and the selection starts anew at the next cell; with
    // Shift it stays and the selection stretches from it. Tab moves it in either case, as Shift
    // there only means backwards.
    if (key == VK_TAB || !IsDown(VK_SHIFT))
        m_anchor = next;
    SendMessageToParent(next.row, next.col, GRIDN_SELCHANGING);
    if (!here)
        return;
    OnSelecting(next);
    SelectionChanged(next);
    // The mode is borrowed for this one step. OnKeyDown comes here only when it is Idle, so the
    // next key depends on its being put back.
    if (here)
        SetMouseMode(Idle);
}

// Where a key leads, past what is hidden; also does what keys that lead nowhere are for. False: no key of the grid, or
// no grid any more.
bool CGridCtrl::MoveByKey(UINT key, CCellID& next)
{
    const StillThere here(this);
    // Hidden rows and columns are jumped over. If nothing is shown further on, the results lie
    // outside the scrolling cells, which is what the four tests below look for.
    const int below = m_rowAxis.ShownAfter(next.row), above = m_rowAxis.ShownBefore(next.row);
    const CellMerges::Columns* merged = MergedColumnsAt(next.row, next.col);
    // Steps start at the edges of merged columns: from columns 3 to 5, right leads to 6 and left
    // to 2.
    const int right = m_colAxis.ShownAfter(merged ? merged->last : next.col),
              left = m_colAxis.ShownBefore(merged ? merged->first : next.col);
    const int firstRow = m_rowAxis.ShownAfter(m_fixedRows - 1), lastRow = m_rowAxis.ShownBefore(GetRowCount());
    const int firstCol = m_colAxis.ShownAfter(m_fixedCols - 1), lastCol = m_colAxis.ShownBefore(GetColumnCount());
    const bool canGoDown = below < GetRowCount(), canGoUp = above >= m_fixedRows;
    const bool canGoRight = right < GetColumnCount(), canGoLeft = left >= m_fixedCols;

    switch (key) {
    case VK_DOWN: next.row = canGoDown ? below : next.row; return true;
    case VK_UP: next.row = canGoUp ? above : next.row; return true;
    case VK_RIGHT: next.col = canGoRight ? right : next.col; return true;
    case VK_LEFT: next.col = canGoLeft ? left : next.col; return true;

    case VK_TAB: { // on through the rows, unless a page has moved the focus on with this key
        if (!HoldsFocus(m_hWnd))
            break;
        const bool back = IsDown(VK_SHIFT);
        // At the end of a row Tab goes on to the first column of the next row, and with Shift from
        // the first column to the last of the row above. In the last corner neither is possible
        // and the cell stays.
        if (back ? !canGoLeft && canGoUp : !canGoRight && canGoDown) {
            next = back ? CCellID(above, lastCol) : CCellID(below, firstCol);
            return true;
        }
        Default();
        if (back ? canGoLeft : canGoRight)
            next.col = back ? left : right;
        return true;
    }

    case VK_NEXT: {
        const int moved = ScrollRows(SB_PAGEDOWN);
        if (!here)
            return false;
        // The focus moves by as many rows as the view did: from row 5 with the view 20 further,
        // the last shown row before 26 is taken, so 25 or the nearest one above it. A view that
        // could not move sends the focus to the last row.
        next.row = moved ? m_rowAxis.ShownBefore(std::min(next.row + moved + 1, GetRowCount())) : lastRow;
        return true;
    }
    case VK_PRIOR: {
        const int moved = ScrollRows(SB_PAGEUP);
        if (!here)
            return false;
        // Moved is negative here. From row 30 with -20, the first shown row after 9 is taken,
        // which is 10 unless it is hidden; the limit keeps the result out of the headings.
        next.row = moved ? m_rowAxis.ShownAfter(std::max(next.row + moved, firstRow) - 1) : firstRow;
        return true;
    }
    case VK_HOME:
        SendMessage(WM_HSCROLL, SB_LEFT);
        next.col = firstCol;
        if (here && IsDown(VK_CONTROL)) {
            SendMessage(WM_VSCROLL, SB_TOP);
            next.row = firstRow;
        }
        return true;
    case VK_END:
        SendMessage(WM_HSCROLL, SB_RIGHT);
        next.col = lastCol;
        if (here && IsDown(VK_CONTROL)) {
            SendMessage(WM_VSCROLL, SB_BOTTOM);
            next.row = lastRow;
        }
        return true;

    case VK_DELETE: CutSelectedText(); break;
    case VK_RETURN: SendMessageToParent(next.row, next.col, NM_RETURN); break;
    case VK_F2: EditFocusCell(CPoint(-1, -1), VK_LBUTTON); break;
    default: return false;
    }
    if (here)
        next = m_focus; // it stays where the owner may have moved it meanwhile
    return true;
}

bool CGridCtrl::IsTabAtEnd() const
{
    const CCellID first(m_rowAxis.ShownAfter(m_fixedRows - 1), m_colAxis.ShownAfter(m_fixedCols - 1));
    const CCellID last(m_rowAxis.ShownBefore(GetRowCount()), m_colAxis.ShownBefore(GetColumnCount()));
    // The focus in merged columns stands on the drawing one, so the corners are mapped the same
    // way before they are compared. If columns 1 and 2 are merged, the first cell is in column 2.
    return m_focus == DrawingCell(IsDown(VK_SHIFT) ? first : last);
}

// By how many rows the view moved.
int CGridCtrl::ScrollRows(UINT code)
{
    const StillThere here(this);
    const int before = GetTopleftNonFixedCell().row;
    SendMessage(WM_VSCROLL, code);
    // Negative when the view went up. A 0 can also mean that the grid has ended, so callers test
    // that before they use the number.
    return here ? GetTopleftNonFixedCell().row - before : 0;
}

void CGridCtrl::OnKeyUp(UINT key, UINT, UINT)
{
    const StillThere here(this);
    Default(); // may open the host's menu
    if (here)
        SendKeyUpMessageToParent(key);
}

void CGridCtrl::OnSysKeyDown(UINT, UINT, UINT) { Default(); }

// While a selection is dragged beyond an edge, the view creeps there cell by cell and the selection follows.
void CGridCtrl::OnTimer(UINT_PTR id)
{
    CPoint pointer;
    if (id != SelectingTimer || !GetCursorPos(&pointer))
        return;
    ScreenToClient(&pointer);
    // The last pixel inside the window, and below it the first one behind the headings; beyond
    // these two the view creeps.
    const CPoint last(m_client.cx - 1, m_client.cy - 1);
    const CPoint first(GetFixedColumnWidth(), GetFixedRowHeight());
    // A window without any size makes the upper limit -1, and clamp must not be given a limit
    // below its lower one.
    const auto clamp = [](int value, int high) { return std::clamp<int>(value, 0, std::max(0, high)); };
    const StillThere here(this);
    const auto creep = [&](UINT key, int x, int y) {
        // The key is sent while the mode is one of selecting, so OnKeyDown moves the focus and the
        // view but leaves the selection alone. It is then stretched to the cell at the edge.
        SendMessage(WM_KEYDOWN, key);
        if (here)
            OnSelecting(GetCellFromPt(CPoint(clamp(x, last.x), clamp(y, last.y))));
    };
    // In a window 300 high with the pointer at 340, this goes one row down and selects to the cell
    // at 299. Up or down and sideways are tried one after the other, so a pointer beyond a corner
    // moves both ways in one tick.
    if (pointer.y > last.y)
        creep(VK_DOWN, pointer.x, last.y);
    else if (pointer.y < first.y)
        creep(VK_UP, pointer.x, first.y + 1);
    if (!here)
        return;
    if (pointer.x > last.x)
        creep(VK_RIGHT, last.x, pointer.y);
    else if (pointer.x < first.x)
        creep(VK_LEFT, first.x + 1, pointer.y);
}
