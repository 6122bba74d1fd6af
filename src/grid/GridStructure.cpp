// A grid's life, and its rows and columns.

#include "windows/WindowClass.h"
#include "grid/GridCtrl.h"
#include "grid/GridDropTarget.h"
#include "grid/TitleTip.h"
#include "windows/WindowHelpers.h"

// Registers the window class, builds and ends the grid, and adds or removes rows and columns. Such
// a change ends an open edit first, which can refuse it, then resets or trims the selection,
// changes cells and axes, and lets StructureChanged or SizesChanged bring the rest in line.
// Inserting and deleting also save the focus before ResetSelectedRange clears it, and let
// KeepPlaces move what is remembered by number. Steps that add cells run through WithMemory, which
// tells the person of a shortage.
IMPLEMENT_DYNCREATE(CGridCtrl, CWnd)

static constexpr UINT kNoMemory = GRID_COMBO_SELCHANGE + 1;

BEGIN_MESSAGE_MAP(CGridCtrl, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SIZE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_SETCURSOR()
    ON_WM_SYSCOLORCHANGE()
    ON_WM_SETTINGCHANGE()
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_KEYUP()
    ON_WM_SYSKEYDOWN()
    ON_WM_CHAR()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_MOUSEMOVE()
    ON_WM_MOUSEWHEEL()
    ON_WM_TIMER()
    ON_WM_CAPTURECHANGED()
    ON_WM_KILLFOCUS()
    ON_MESSAGE(WM_SETFONT, OnSetFont)
    ON_MESSAGE(WM_GETFONT, OnGetFont)
    ON_MESSAGE(WM_IME_CHAR, OnImeChar)
    ON_MESSAGE(GRID_COMBO_SELCHANGE, OnComboCellSelChange)
    ON_MESSAGE(kNoMemory, OnNoMemory)
    ON_COMMAND(ID_EDIT_CUT, OnEditCut)
    ON_COMMAND(ID_EDIT_COPY, OnEditCopy)
    ON_COMMAND(ID_EDIT_PASTE, OnEditPaste)
    ON_COMMAND(ID_EDIT_SELECT_ALL, OnEditSelectAll)
    ON_UPDATE_COMMAND_UI(ID_EDIT_CUT, OnUpdateEditCut)
    ON_UPDATE_COMMAND_UI(ID_EDIT_COPY, OnUpdateEditCopy)
    ON_UPDATE_COMMAND_UI(ID_EDIT_PASTE, OnUpdateEditPaste)
    ON_UPDATE_COMMAND_UI(ID_EDIT_SELECT_ALL, OnUpdateEditSelectAll)
    ON_NOTIFY(GRIDN_ENDEDIT, GRID_EDITOR_ID, OnEndInPlaceEdit)
END_MESSAGE_MAP()

namespace {

constexpr char kClassName[] = "ZAMGrid";

// Catches both kinds of shortage: MFC's exception, which is thrown as a pointer and has to be
// deleted, and that of the standard library. Other exceptions go on to the caller.
template <class Step> BOOL HasMemoryFor(Step step)
{
    try {
        step();
        return TRUE;
    } catch (CMemoryException* failure) {
        failure->Delete();
    } catch (const std::bad_alloc&) {
    }
    return FALSE;
}
}

// Runs a step that needs memory, and then what belongs to it in any case. Without enough the person is told, soon:
// whoever changes the grid is not done with it, and the host may end it meanwhile.
template <class Step, class Finish> BOOL CGridCtrl::WithMemory(Step step, Finish finish)
{
    // `finish` runs even after a failure, because part of the step may have been done: rows that
    // SetRowCount added before the shortage stay.
    const BOOL hasEnough = HasMemoryFor(step);
    finish();
    // Without a window nothing can be posted, so it is told at once.
    if (!hasEnough && !m_hWnd)
        CMemoryException(FALSE).ReportError();
    else if (!hasEnough && !std::exchange(m_tellsNoMemory, true))
        PostMessage(kNoMemory);
    return hasEnough;
}

LRESULT CGridCtrl::OnNoMemory(WPARAM, LPARAM)
{
    // Cleared before the message box, whose message loop can bring the next shortage; that one
    // must be able to post again.
    m_tellsNoMemory = false;
    CMemoryException(FALSE).ReportError();
    return 0;
}

// --- its life ---

bool CGridCtrl::RegisterWindowClass()
{
    return RegisterControlClass(kClassName, CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW,
                                reinterpret_cast<HBRUSH>(COLOR_3DFACE + 1));
}

CGridCtrl::CGridCtrl(int rows, int cols, int fixedRows, int fixedCols, IGridScroll* scroll) : m_scroll(scroll)
{
    if (!RegisterWindowClass())
        AfxThrowResourceException();
    if (!AfxOleInit())
        AfxMessageBox("OLE initialization failed. Make sure that the OLE libraries are the correct version");
    // The defaults come before the counts, since CreateCell and the default sizes read them.
    ChangeDefaults([this](CGridDefaultCell& cell) {
        cell.SetGrid(this);
        cell.SetTextClr(m_system.windowText);
        cell.SetBackClr(m_system.face);
    });
    // The first index is for fixed rows, the second for fixed columns, so this one is for ordinary
    // cells.
    m_defaults[0][0].SetBackClr(m_system.window);
    SetRowCount(rows);
    SetColumnCount(cols);
    SetFixedRowCount(fixedRows);
    SetFixedColumnCount(fixedCols);
}

CGridCtrl::~CGridCtrl()
{
    m_redraw = FALSE;                       // nobody sees it any more
    HasMemoryFor([this] { FinishEdit(); }); // else nobody hears what was typed
    // Named with its class, as a derived part is already gone here. A shortage of memory must not
    // leave a destructor as an exception.
    HasMemoryFor([this] { CGridCtrl::DeleteAllItems(); });
    if (m_tip)
        m_tip->DestroyWindow();
    EndWindow(*this);
    try {
        if (COleDataSource::GetClipboardOwner()) // what was copied outlives the grid
            HasMemoryFor(COleDataSource::FlushClipboard);
    } catch (CException* busy) { // it stays with its source
        busy->Delete();
    }
}

BOOL CGridCtrl::Create(const RECT& rect, CWnd* parent, UINT id, DWORD style)
{
    if (!CWnd::Create(kClassName, nullptr, style, rect, parent, id))
        return FALSE;
    // Sizes from before the window are replaced by the defaults.
    for (int row = 0; row < GetRowCount(); ++row)
        m_rowAxis.SetLength(row, GetDefCellHeight());
    for (int col = 0; col < GetColumnCount(); ++col)
        m_colAxis.SetLength(col, GetDefCellWidth());
    ResetScrollBars();
    return TRUE;
}

void CGridCtrl::PreSubclassWindow()
{
    CWnd::PreSubclassWindow();
    if (GetStyle() & WS_BORDER)
        ModifyStyleEx(0, WS_EX_CLIENTEDGE, SWP_FRAMECHANGED);
    ModifyStyle(0, WS_CLIPCHILDREN); // cells are painted at once, also while an editor is open
    // A control that is subclassed in a dialog may get no WM_SIZE afterwards, so its size is read
    // here.
    CRect client;
    GetClientRect(&client);
    m_client = client.Size();
}

int CGridCtrl::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CWnd::OnCreate(create) == -1)
        return -1;
    if (m_customSkin)
        m_skin.Attach(m_hWnd, m_customSkin);
    else
        m_skin.Attach(m_hWnd);
    return 0;
}

void CGridCtrl::OnDestroy()
{
    if (!FinishEdit())
        return;
    CWnd::OnDestroy();
    m_skin.Detach();
    m_mouseMode = Idle; // a notice may have led here, and who sent it leaves all as it is
    m_leftDown = m_rightDown = FALSE;
    // The object may get another window through Create, so nothing of the old one's mouse, timer
    // or notices may stay. Left set, m_tellsNoMemory would keep a later shortage from being told,
    // because the posted message has gone with the window.
    m_sizing = m_finishing = m_cutsCopied = m_tellsNoMemory = false;
    m_timer = 0;
    m_interrupted = {};
}

LRESULT CGridCtrl::OnSetFont(WPARAM font, LPARAM)
{
    LOGFONT look;
    // A handle that GetObject does not know leaves the fonts as they are.
    if (GetObject(reinterpret_cast<HGDIOBJ>(font), sizeof look, &look)) {
        ChangeDefaults([&](CGridDefaultCell& cell) { cell.SetFont(&look); });
        Refresh();
    }
    return Default();
}

LRESULT CGridCtrl::OnGetFont(WPARAM, LPARAM)
{
    return reinterpret_cast<LRESULT>(m_defaults[0][0].GetFontObject()->m_hObject);
}

UINT CGridCtrl::OnGetDlgCode()
{
    const UINT wanted = DLGC_WANTARROWS | DLGC_WANTCHARS;
    // Ctrl+Tab is left to the dialog; GetKeyState is negative while a key is down.
    return m_handleTab && GetKeyState(VK_CONTROL) >= 0 ? wanted | DLGC_WANTTAB : wanted;
}

// --- how many rows and columns ---

BOOL CGridCtrl::SetRowCount(int count)
{
    if (count < 0)
        return FALSE;
    if (count == GetRowCount())
        return TRUE;
    if (!FinishEdit())
        return FALSE;
    m_topLeft.row = -1;
    m_fixedRows = std::min(m_fixedRows, count);
    if (m_focus.row >= count)
        SetFocusCell(-1, -1);
    m_selected.Trim(count, GetColumnCount());
    DropRowsFrom(count);
    if (count < GetRowCount())
        m_rowAxis.Resize(count, 0);
    const auto build = [&] {
        if (m_virtual)
            m_rowAxis.Resize(count, GetDefCellHeight());
        // AddRow raises GetRowCount, so the loop ends by itself: going from 5 to 8 it runs three
        // times.
        while (GetRowCount() < count)
            AddRow(GetRowCount(), GetDefCellHeight());
    };
    return WithMemory(build, [this] { StructureChanged(); });
}

BOOL CGridCtrl::SetColumnCount(int count)
{
    if (count < 0)
        return FALSE;
    if (count == GetColumnCount())
        return TRUE;
    if (!FinishEdit())
        return FALSE;
    m_topLeft.col = -1;
    m_fixedCols = std::min(m_fixedCols, count);
    if (m_focus.col >= count)
        SetFocusCell(-1, -1);
    m_selected.Trim(GetRowCount(), count);
    const auto build = [&] {
        const int old = GetColumnCount();
        // Unlike rows, new columns come all together or not at all.
        if (count > old)
            AddColumns(old, count - old, m_defaults[0][1].GetWidth());
        else
            RemoveColumns(count, old - count);
    };
    return WithMemory(build, [this] { StructureChanged(); });
}

BOOL CGridCtrl::SetFixedRowCount(int count)
{
    if (count < 0)
        return FALSE;
    if (count == m_fixedRows)
        return TRUE;
    if (!FinishEdit())
        return FALSE;
    ResetSelectedRange();
    // New rows are still made as not fixed, since m_fixedRows is old; the loop below then marks
    // them. With 2 rows, 1 fixed and 4 wanted, it runs over rows 1 to 3.
    if (count > GetRowCount() && !SetRowCount(count))
        return FALSE;
    if (!m_virtual)
        for (int row = std::min(count, m_fixedRows); row < std::max(count, m_fixedRows); ++row)
            for (int col = 0; col < GetColumnCount(); ++col)
                MoveOverFixedEdge(row, col, GV_STATE_FIXEDROW, count > m_fixedRows);
    // Changed last, as the loop takes its bounds from the old number.
    m_fixedRows = count;
    ++m_structure;
    SizesChanged();
    return TRUE;
}

BOOL CGridCtrl::SetFixedColumnCount(int count)
{
    if (count < 0)
        return FALSE;
    if (count == m_fixedCols)
        return TRUE;
    if (!FinishEdit())
        return FALSE;
    if (count > GetColumnCount() && !SetColumnCount(count))
        return FALSE;
    ResetSelectedRange();
    if (!m_virtual)
        for (int row = 0; row < GetRowCount(); ++row)
            for (int col = std::min(count, m_fixedCols); col < std::max(count, m_fixedCols); ++col)
                MoveOverFixedEdge(row, col, GV_STATE_FIXEDCOL, count > m_fixedCols);
    m_fixedCols = count;
    ++m_structure;
    SizesChanged();
    return TRUE;
}

// A cell enters or leaves the fixed rows or columns (`side`). Its own colours belonged to where it was.
void CGridCtrl::MoveOverFixedEdge(int row, int col, UINT side, bool becomesFixed)
{
    CGridCellBase* cell = GetCell(row, col);
    if (!cell)
        return;
    constexpr UINT sides = GV_STATE_FIXEDROW | GV_STATE_FIXEDCOL;
    // A corner cell that leaves the fixed rows but not the fixed columns keeps GV_STATE_FIXED and
    // its colours. With no side left it loses GV_STATE_FIXED and takes the default colours.
    const UINT state = becomesFixed ? cell->GetState() | side | GV_STATE_FIXED : cell->GetState() & ~side;
    const bool staysFixed = !becomesFixed && (state & sides);
    cell->SetState(state & sides ? state : state & ~GV_STATE_FIXED);
    if (!staysFixed) {
        cell->SetBackClr(CLR_DEFAULT);
        cell->SetTextClr(CLR_DEFAULT);
    }
}

// --- one more, one less ---

int CGridCtrl::InsertRow(LPCSTR heading, int row)
{
    if (!FinishEdit())
        return -1;
    if (row == -1)
        row = GetRowCount();
    else if (row < m_fixedRows || row >= GetRowCount())
        return -1;
    // ResetSelectedRange takes the focus away, so it is kept for the end.
    CCellID focus = m_focus;
    ResetSelectedRange();
    if (GetColumnCount() == 0 && !SetColumnCount(1))
        return -1;
    // The row starts with height 0 and gets its real height once the heading can be measured.
    if (!WithMemory([&] { AddRow(row, 0); }, [] {}))
        return -1;
    const bool headed = heading && *heading;
    SetItemText(row, 0, heading);
    const Steady steady(*this);
    const int height = headed ? GetTextExtent(row, 0, heading).cy : m_defaults[1][0].GetHeight();
    if (!steady)
        return -1;
    m_rowAxis.SetLength(row, height);
    // A focus in row 5 moves to 6 when row 3 is inserted.
    if (focus.row >= row)
        ++focus.row;
    KeepPlaces(&CCellID::row, row, 1);
    SetFocusCell(focus);
    StructureChanged();
    return row;
}

int CGridCtrl::InsertColumn(LPCSTR heading, UINT format, int col)
{
    if (!FinishEdit())
        return -1;
    if (col == -1)
        col = GetColumnCount();
    else if (col < m_fixedCols || col > GetColumnCount())
        return -1;
    CCellID focus = m_focus;
    ResetSelectedRange();
    // The heading needs a cell to stand in, so a grid without rows gets one first.
    if (GetRowCount() == 0 && !SetRowCount(1))
        return -1;
    if (!WithMemory([&] { AddColumns(col, 1, 0); }, [] {}))
        return -1;
    SetItemText(0, col, heading);
    for (int row = 0; row < GetRowCount(); ++row)
        SetItemFormat(row, col, format);
    const Steady steady(*this);
    const int width = GetTextExtent(0, col, heading).cx;
    if (!steady)
        return -1;
    m_colAxis.SetLength(col, width);
    if (focus.col >= col)
        ++focus.col;
    KeepPlaces(&CCellID::col, col, 1);
    SetFocusCell(focus);
    StructureChanged();
    return col;
}

BOOL CGridCtrl::DeleteRow(int row)
{
    if (!FinishEdit() || row < 0 || row >= GetRowCount())
        return FALSE;
    CCellID focus = m_focus;
    ResetSelectedRange();
    if (!m_virtual) {
        for (int col = 0; col < GetColumnCount(); ++col)
            DestroyCell(row, col);
        m_rows.erase(m_rows.begin() + row);
    }
    m_rowAxis.Remove(row);
    KeepPlaces(&CCellID::row, row, -1);
    // One less if the row was fixed. SetFocusCell raises rows to m_fixedRows, so this has to be
    // right before the focus is set: with 2 fixed rows, deleting row 0 brings the focus from 2 to
    // 1, and the old value would push it back to 2.
    m_fixedRows -= row < m_fixedRows;
    OnRowsMoved();
    // If the focus was in the deleted row, there is none afterwards.
    if (focus.row != row)
        SetFocusCell(focus.row - (focus.row > row), focus.col);
    StructureChanged();
    return TRUE;
}

BOOL CGridCtrl::DeleteColumn(int col)
{
    if (!FinishEdit() || col < 0 || col >= GetColumnCount())
        return FALSE;
    CCellID focus = m_focus;
    ResetSelectedRange();
    RemoveColumns(col, 1);
    KeepPlaces(&CCellID::col, col, -1);
    m_fixedCols -= col < m_fixedCols;
    if (focus.col != col)
        SetFocusCell(focus.row, focus.col - (focus.col > col));
    StructureChanged();
    return TRUE;
}

BOOL CGridCtrl::DeleteNonFixedRows()
{
    ResetSelectedRange();
    return SetRowCount(m_fixedRows);
}

BOOL CGridCtrl::DeleteAllItems()
{
    if (!FinishEdit())
        return FALSE;
    m_colCompare.clear();
    ResetSelectedRange();
    // Cells go before the column axis, because DropRowsFrom counts on GetColumnCount to find those
    // to delete.
    DropRowsFrom(0);
    m_rowAxis.Resize(0, 0);
    m_colAxis.Resize(0, 0);
    m_fixedRows = m_fixedCols = 0;
    m_wrapping = false;
    StructureChanged();
    return TRUE;
}

// What is known by the place of cells goes along with them when a row or column has come (1) or gone (-1): those that
// the person has pressed, and selects from, merges, and what concerns a column.
void CGridCtrl::KeepPlaces(int CCellID::*side, int item, int change)
{
    const bool rows = side == &CCellID::row;
    // The axis has already grown here, so the last number means one added at the end, and nothing
    // has to move for it.
    if (change > 0 && item == (rows ? GetRowCount() : GetColumnCount()) - 1) // behind all others
        return;
    m_merges.Follow(rows, item, change);
    if (!rows) {
        const auto isGone = [&](int col) { return change < 0 && col == item; };
        std::map<int, GridCompare> compare;
        // With item 2, a function for column 4 goes to 5 on insertion and to 3 on deletion; that
        // of the deleted column is dropped.
        for (const auto& [col, function] : m_colCompare)
            if (!isGone(col))
                compare[col < item ? col : col + change] = function;
        m_colCompare = std::move(compare);
        // -1, for no sorted column, is below any item and stays.
        m_lastSorted = isGone(m_lastSorted) ? -1 : m_lastSorted < item ? m_lastSorted : m_lastSorted + change;
    }
    for (CCellID* cell : PlacesAtHand()) {
        // On deletion the gone item is tested first, so `>=` then meets just those behind it. An
        // empty place, at -1, is left alone.
        if (change < 0 && cell->*side == item)
            *cell = CCellID();
        else if (cell->*side >= item)
            cell->*side += change;
    }
}

void CGridCtrl::StructureChanged()
{
    ++m_structure;
    // KeepPlaces is not called when the counts are set, so places that were cut off are emptied
    // here.
    for (CCellID* cell : PlacesAtHand())
        if (!IsValid(*cell))
            *cell = CCellID();
    if (GetRowCount() <= m_fixedRows)
        m_lastSorted = -1;
    SetModified(TRUE, -1, -1);
    // Comes last, as the grid may be gone after it.
    SizesChanged();
}
