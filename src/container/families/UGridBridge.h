// A container's extended grid: whatever it tells, its container hears, with the grid's window first.
#pragma once

#include "sheet/SheetControl.h"

class UGridFamily;

class MyCug : public CUGCtrl
{
public:
    MyCug(UGridFamily* container, BOOL notify) : m_pContainer(container), m_bNotify(notify) {}
    void ForgetContainer() { m_pContainer = nullptr; } // before that goes

    void OnSetFocus(int section) override;
    void OnSetup() override;
    void OnReset() override;
    void OnSheetSetup(int sheet) override;
    void OnLClicked(int col, long row, int updn, RECT*, POINT*, int processed) override;
    void OnRClicked(int col, long row, int updn, RECT*, POINT*, int processed) override;
    void OnDClicked(int col, long row, RECT*, POINT*, int processed) override;
    void OnMouseMove(int col, long row, POINT*, UINT flags, int processed) override;
    void OnTH_LClicked(int col, long row, int updn, RECT*, POINT*, int processed) override;
    void OnTH_RClicked(int col, long row, int updn, RECT*, POINT*, int processed) override;
    void OnTH_DClicked(int col, long row, RECT*, POINT*, int processed) override;
    void OnSH_LClicked(int col, long row, int updn, RECT*, POINT*, int processed) override;
    void OnSH_RClicked(int col, long row, int updn, RECT*, POINT*, int processed) override;
    void OnSH_DClicked(int col, long row, RECT*, POINT*, int processed) override;
    void OnCB_LClicked(int updn, RECT*, POINT*, int processed) override;
    void OnCB_RClicked(int updn, RECT*, POINT*, int processed) override;
    void OnCB_DClicked(RECT*, POINT*, int processed) override;
    void OnKeyDown(UINT* key, int processed) override;
    void OnKeyUp(UINT* key, int processed) override;
    void OnCharDown(UINT* key, int processed) override;
    void OnGetCell(int col, long row, CUGCell*) override;
    void OnSetCell(int col, long row, CUGCell*) override;
    int OnCellTypeNotify(long cellType, int col, long row, long code, long param) override;
    int OnEditStart(int col, long row, CWnd** edit) override;
    int OnEditVerify(int col, long row, CWnd* edit, UINT* key) override;
    int OnEditFinish(int col, long row, CWnd* edit, LPCSTR text, BOOL cancel) override;
    int OnEditContinue(int oldCol, long oldRow, int* newCol, long* newRow) override;
    void OnTabSelected(int tab) override;
    COLORREF OnGetDefBackColor(int section) override;
    void OnKillFocus(int section, CWnd* newWnd) override;
    void OnKillFocus(int section) override;

private:
    template <class... Parameters, class... Values>
    void Tell(void (UGridFamily::*notice)(HWND, Parameters...), const Values&... values);
    template <class... Parameters, class... Values>
    int Ask(int own, int (UGridFamily::*notice)(HWND, Parameters...),
            const Values&... values); // own: the grid's answer

    UGridFamily* m_pContainer; // null: it is a grid of its own
    BOOL m_bNotify;
};
