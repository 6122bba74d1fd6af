// What extended grids tell, handed on to the listener by their ids.
#include "container/families/UGridFamily.h"

#include "windows/StillThere.h"

void UGridFamily::OnSetup(HWND grid) { TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnSetup); }

void UGridFamily::OnReset(HWND grid) { TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnReset); }

void UGridFamily::OnSheetSetup(HWND grid, int sheet)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnSheetSetup, sheet);
}

void UGridFamily::OnLClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnLClicked, col, row, updn, processed != 0);
}

void UGridFamily::OnRClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnRClicked, col, row, updn, processed != 0);
}

void UGridFamily::OnDClicked(HWND grid, int col, long row, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnDClicked, col, row, processed != 0);
}

void UGridFamily::OnMouseMove(HWND grid, int col, long row, POINT*, UINT flags, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnMouseMove, col, row, flags, processed != 0);
}

void UGridFamily::OnTH_LClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnTH_LClicked, col, row, updn, processed != 0);
}

void UGridFamily::OnTH_RClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnTH_RClicked, col, row, updn, processed != 0);
}

void UGridFamily::OnTH_DClicked(HWND grid, int col, long row, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnTH_DClicked, col, row, processed != 0);
}

void UGridFamily::OnSH_LClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnSH_LClicked, col, row, updn, processed != 0);
}

void UGridFamily::OnSH_RClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnSH_RClicked, col, row, updn, processed != 0);
}

void UGridFamily::OnSH_DClicked(HWND grid, int col, long row, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnSH_DClicked, col, row, processed != 0);
}

void UGridFamily::OnCB_LClicked(HWND grid, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnCB_LClicked, updn, processed != 0);
}

void UGridFamily::OnCB_RClicked(HWND grid, int updn, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnCB_RClicked, updn, processed != 0);
}

void UGridFamily::OnCB_DClicked(HWND grid, RECT*, POINT*, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnCB_DClicked, processed != 0);
}

void UGridFamily::OnKeyDown(HWND grid, UINT* key, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnKeyDown, *key, processed != 0);
}

void UGridFamily::OnKeyUp(HWND grid, UINT* key, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnKeyUp, *key, processed != 0);
}

void UGridFamily::OnCharDown(HWND grid, UINT* key, int processed)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnCharDown, *key, processed != 0);
}

void UGridFamily::OnTabSelected(HWND grid, int tab)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnTabSelected, tab);
}

void UGridFamily::OnSetFocus(HWND grid, int section)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnSetFocus, section);
}

void UGridFamily::OnKillFocus(HWND grid, int section)
{
    TellOf(GetWndIDByHwnd(grid), &CContainerListener::OnKillFocus, section);
}

int UGridFamily::OnCellTypeNotify(HWND grid, long cellType, int col, long row, long code, long param)
{
    typedef void (CContainerListener::*Event)(int id, long cellType, int col, long row, long code, long param);
    static constexpr Event kEvents[19] = {
        // by the kind of the cell; null: not told
        nullptr,
        &CContainerListener::OnDropListCellNotify,
        &CContainerListener::OnCheckBoxCellNotify,
        nullptr,
        &CContainerListener::OnDateTimeCellNotify,
        &CContainerListener::OnButtonCellNotify,
        &CContainerListener::OnRadioCellNotify,
        &CContainerListener::OnEllipsisCellNotify,
        &CContainerListener::OnSpinCellNotify,
        &CContainerListener::OnSliderCellNotify,
    };
    const StillThere here(this);
    const int id = GetWndIDByHwnd(grid);
    const int kind = id == -1 || !HasListener() ? -1 : UGrid_GetCellType(id, cellType);
    if (kind < 0 || kind >= static_cast<int>(std::size(kEvents)))
        return 0;
    if (kEvents[kind])
        TellOf(id, kEvents[kind], cellType, col, row, code, param);
    return here && Cell(id) && Cell(id)->m_bUsing; // else the type does not go on
}
