// What an extended grid offers around its cells: a pop-up menu, tips, tabs and cursors.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetCorner.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetHint.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTabs.h"
#include "sheet/SheetTopHeading.h"

namespace {
constexpr int kFirstItem = 1000; // ids below are not the grid's
}

// --- menu ---
int CUGCtrl::EmptyMenu()
{
    // Each deletion moves the rest up, so position 0 is deleted until that fails on an empty menu.
    while (m_menu.DeleteMenu(0, MF_BYPOSITION)) {}
    return 0;
}

int CUGCtrl::AddMenuItem(int id, LPCSTR string)
{
    const bool isLine = id == -1 || !string || !*string;
    // The menu calls answer nonzero for success, these methods 0, hence the negation.
    return !(isLine ? m_menu.AppendMenu(MF_SEPARATOR) : m_menu.AppendMenu(MF_STRING, id, string));
}

int CUGCtrl::RemoveMenuItem(int id) { return !m_menu.DeleteMenu(id, MF_BYCOMMAND); }

int CUGCtrl::EnableMenu(int state)
{
    m_sheet->m_enableMenu = state != 0;
    return 0;
}

// Answers 1 when the sheet has its menu off, 2 when the host refuses or the grid ended meanwhile,
// and 3 when the menu could not be shown.
int CUGCtrl::StartMenu(int col, long row, POINT* point, int section)
{
    if (!m_sheet->m_enableMenu)
        return 1;
    const SheetThere there(this);
    // Any cell of a join stands for its first one; a tab has no cell to look up.
    if (section != TabSection)
        GetJoinStartCell(&col, &row);
    if (!there || !OnMenuStart(col, row, section) || !there)
        return 2;
    // Must be stored before the menu opens, since OnCommand gets only an item's id and takes the
    // place from here.
    m_menuPlace.section = section;
    m_menuPlace.cell.Clear();
    if (section == CellSection || section == TopHeadingSection || section == SideHeadingSection)
        m_menuPlace.cell.Set(m_places, col, row);
    else
        m_menuPlace.cell.col = col, m_menuPlace.cell.row = row;
    return m_menu.TrackPopupMenu(TPM_RIGHTBUTTON, point->x, point->y, this) ? 0 : 3;
}

// Rows may have been sorted, or have gone, since the menu opened: the command means the same record, or none.
BOOL CUGCtrl::OnCommand(WPARAM wParam, LPARAM lParam)
{
    // Only the low 16 bits count, so an item needs an id from 1000 to 65535 to reach
    // OnMenuCommand.
    const int id = LOWORD(wParam);
    const SheetThere there(this);
    if (id >= kFirstItem)
        OnMenuCommand(m_menuPlace.cell.col, m_menuPlace.cell.row, m_menuPlace.section, id);
    // OnMenuCommand may end the grid, and then the base class must not be called any more; TRUE
    // says that the command was handled.
    return !there || CWnd::OnCommand(wParam, lParam);
}

// --- tips ---
int CUGCtrl::UseHints(int state)
{
    m_sheet->m_enableHints = state != 0;
    ShowTips();
    return 0;
}

int CUGCtrl::UseVScrollHints(int state)
{
    m_sheet->m_enableVScrollHints = state != 0;
    ShowTips();
    return 0;
}

int CUGCtrl::UseHScrollHints(int state)
{
    m_sheet->m_enableHScrollHints = state != 0;
    ShowTips();
    return 0;
}

// Where the current sheet wants them.
void CUGCtrl::ShowTips()
{
    // Passes on both on and off, so the methods above call it after they have stored their flag.
    for (CWnd* part :
         std::initializer_list<CWnd*> {m_cellArea.get(), m_topHeading.get(), m_sideHeading.get(), m_corner.get()})
        part->EnableToolTips(m_sheet->m_enableHints);
    m_vScroll->EnableToolTips(m_sheet->m_enableVScrollHints);
    m_hScroll->EnableToolTips(m_sheet->m_enableHScrollHints);
}

// --- tabs ---
int CUGCtrl::AddTab(CString label, long id) { return m_tabs->AddTab(label, id); }
int CUGCtrl::InsertTab(int pos, CString label, long id) { return m_tabs->InsertTab(pos, label, id); }
int CUGCtrl::DeleteTab(long id) { return m_tabs->DeleteTab(id); }
int CUGCtrl::GetCurrentTab() { return m_tabs->GetCurrentTab(); }
int CUGCtrl::SetTabBackColor(long id, COLORREF color) { return m_tabs->SetTabBackColor(id, color); }
int CUGCtrl::SetTabTextColor(long id, COLORREF color) { return m_tabs->SetTabTextColor(id, color); }

int CUGCtrl::SetCurrentTab(long id)
{
    // The host hears only of a tab that m_tabs has accepted.
    if (m_tabs->SetCurrentTab(id) != 0)
        return 1;
    OnTabSelected(id);
    return 0;
}

int CUGCtrl::SetTabWidth(int width)
{
    m_sheet->m_tabWidth = width;
    return 0;
}

// --- cursors ---
static int StoreCursor(HCURSOR& place, HCURSOR cursor)
{
    // Null leaves the previous cursor in place. Just the handle is kept, so the cursor must last
    // as long as the sheet may use it.
    if (!cursor)
        return 1;
    place = cursor;
    return 0;
}

int CUGCtrl::SetArrowCursor(HCURSOR cursor) { return StoreCursor(m_sheet->m_arrowCursor, cursor); }
int CUGCtrl::SetWESizingCursor(HCURSOR cursor) { return StoreCursor(m_sheet->m_WEResizeCursor, cursor); }
int CUGCtrl::SetNSSizingCursor(HCURSOR cursor) { return StoreCursor(m_sheet->m_NSResizeCursor, cursor); }
