#include "container/families/UGridBridge.h"

#include "container/families/UGridFamily.h"

template <class... Parameters, class... Values>
void MyCug::Tell(void (UGridFamily::*notice)(HWND, Parameters...), const Values&... values)
{
    if (m_pContainer && m_bNotify)
        (m_pContainer->*notice)(m_hWnd, values...);
}

template <class... Parameters, class... Values>
int MyCug::Ask(int own, int (UGridFamily::*notice)(HWND, Parameters...), const Values&... values)
{
    return m_pContainer && m_bNotify ? (m_pContainer->*notice)(m_hWnd, values...) : own;
}

// --- setting up, and the focus ---

void MyCug::OnSetup()
{
    CUGCtrl::OnSetup();
    Tell(&UGridFamily::OnSetup);
}

void MyCug::OnReset()
{
    CUGCtrl::OnReset();
    Tell(&UGridFamily::OnReset);
}

void MyCug::OnSheetSetup(int sheet)
{
    CUGCtrl::OnSheetSetup(sheet);
    Tell(&UGridFamily::OnSheetSetup, sheet);
}

void MyCug::OnTabSelected(int tab)
{
    CUGCtrl::OnTabSelected(tab);
    Tell(&UGridFamily::OnTabSelected, tab);
}

void MyCug::OnSetFocus(int section)
{
    CUGCtrl::OnSetFocus(section);
    Tell(&UGridFamily::OnSetFocus, section);
}

// It leads to the other one, which tells the host.
void MyCug::OnKillFocus(int section, CWnd* newWnd)
{
    CUGCtrl::OnKillFocus(section, newWnd);
    if (m_pContainer && m_bNotify)
        m_pContainer->OnKillFocus(m_hWnd, section, newWnd);
}

void MyCug::OnKillFocus(int section)
{
    CUGCtrl::OnKillFocus(section);
    if (m_pContainer && m_bNotify)
        m_pContainer->OnKillFocus(m_hWnd, section);
}

// --- mouse and keys ---

void MyCug::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnLClicked(col, row, updn, rect, point, processed);
    Tell(&UGridFamily::OnLClicked, col, row, updn, rect, point, processed);
}

void MyCug::OnRClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnRClicked(col, row, updn, rect, point, processed);
    Tell(&UGridFamily::OnRClicked, col, row, updn, rect, point, processed);
}

void MyCug::OnDClicked(int col, long row, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnDClicked(col, row, rect, point, processed);
    Tell(&UGridFamily::OnDClicked, col, row, rect, point, processed);
}

void MyCug::OnMouseMove(int col, long row, POINT* point, UINT flags, int processed)
{
    CUGCtrl::OnMouseMove(col, row, point, flags, processed);
    Tell(&UGridFamily::OnMouseMove, col, row, point, flags, processed);
}

void MyCug::OnTH_LClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnTH_LClicked(col, row, updn, rect, point, processed);
    Tell(&UGridFamily::OnTH_LClicked, col, row, updn, rect, point, processed);
}

void MyCug::OnTH_RClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnTH_RClicked(col, row, updn, rect, point, processed);
    Tell(&UGridFamily::OnTH_RClicked, col, row, updn, rect, point, processed);
}

void MyCug::OnTH_DClicked(int col, long row, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnTH_DClicked(col, row, rect, point, processed);
    Tell(&UGridFamily::OnTH_DClicked, col, row, rect, point, processed);
}

void MyCug::OnSH_LClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnSH_LClicked(col, row, updn, rect, point, processed);
    Tell(&UGridFamily::OnSH_LClicked, col, row, updn, rect, point, processed);
}

void MyCug::OnSH_RClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnSH_RClicked(col, row, updn, rect, point, processed);
    Tell(&UGridFamily::OnSH_RClicked, col, row, updn, rect, point, processed);
}

void MyCug::OnSH_DClicked(int col, long row, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnSH_DClicked(col, row, rect, point, processed);
    Tell(&UGridFamily::OnSH_DClicked, col, row, rect, point, processed);
}

void MyCug::OnCB_LClicked(int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnCB_LClicked(updn, rect, point, processed);
    Tell(&UGridFamily::OnCB_LClicked, updn, rect, point, processed);
}

void MyCug::OnCB_RClicked(int updn, RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnCB_RClicked(updn, rect, point, processed);
    Tell(&UGridFamily::OnCB_RClicked, updn, rect, point, processed);
}

void MyCug::OnCB_DClicked(RECT* rect, POINT* point, int processed)
{
    CUGCtrl::OnCB_DClicked(rect, point, processed);
    Tell(&UGridFamily::OnCB_DClicked, rect, point, processed);
}

void MyCug::OnKeyDown(UINT* key, int processed)
{
    CUGCtrl::OnKeyDown(key, processed);
    Tell(&UGridFamily::OnKeyDown, key, processed);
}

void MyCug::OnKeyUp(UINT* key, int processed)
{
    CUGCtrl::OnKeyUp(key, processed);
    Tell(&UGridFamily::OnKeyUp, key, processed);
}

void MyCug::OnCharDown(UINT* key, int processed)
{
    CUGCtrl::OnCharDown(key, processed);
    Tell(&UGridFamily::OnCharDown, key, processed);
}

// --- cells and editing ---

void MyCug::OnGetCell(int col, long row, CUGCell* cell)
{
    CUGCtrl::OnGetCell(col, row, cell);
    Tell(&UGridFamily::OnGetCell, col, row, cell);
}

void MyCug::OnSetCell(int col, long row, CUGCell* cell)
{
    CUGCtrl::OnSetCell(col, row, cell);
    Tell(&UGridFamily::OnSetCell, col, row, cell);
}

int MyCug::OnCellTypeNotify(long cellType, int col, long row, long code, long param)
{
    const int own = CUGCtrl::OnCellTypeNotify(cellType, col, row, code, param);
    return Ask(own, &UGridFamily::OnCellTypeNotify, cellType, col, row, code, param);
}

int MyCug::OnEditStart(int col, long row, CWnd** edit)
{
    const int own = CUGCtrl::OnEditStart(col, row, edit);
    return Ask(own, &UGridFamily::OnEditStart, col, row, edit);
}

int MyCug::OnEditVerify(int col, long row, CWnd* edit, UINT* key)
{
    const int own = CUGCtrl::OnEditVerify(col, row, edit, key);
    return Ask(own, &UGridFamily::OnEditVerify, col, row, edit, key);
}

int MyCug::OnEditFinish(int col, long row, CWnd* edit, LPCSTR text, BOOL cancel)
{
    const int own = CUGCtrl::OnEditFinish(col, row, edit, text, cancel);
    return Ask(own, &UGridFamily::OnEditFinish, col, row, edit, text, cancel);
}

int MyCug::OnEditContinue(int oldCol, long oldRow, int* newCol, long* newRow)
{
    const int own = CUGCtrl::OnEditContinue(oldCol, oldRow, newCol, newRow);
    return Ask(own, &UGridFamily::OnEditContinue, oldCol, oldRow, newCol, newRow);
}

COLORREF MyCug::OnGetDefBackColor(int section)
{
    return m_pContainer && m_bNotify ? m_pContainer->OnGetDefBackColor(m_hWnd, section)
                                     : CUGCtrl::OnGetDefBackColor(section);
}
