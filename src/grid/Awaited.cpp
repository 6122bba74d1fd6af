// Members that are still to be built. Each fails as it would without anything to work on, and gives way to the real one
// as soon as that is there; this file goes with the last.

#include "grid/GridCtrl.h"

#define AWAITED __attribute__((weak))

AWAITED void CGridCtrl::CutSelectedText() {}
AWAITED COleDataSource* CGridCtrl::CopyTextFromGrid() { return nullptr; }
AWAITED BOOL CGridCtrl::PasteTextToGrid(CCellID, COleDataObject*, BOOL) { return FALSE; }
AWAITED void CGridCtrl::OnBeginDrag() {}
AWAITED DROPEFFECT CGridCtrl::OnDragEnter(COleDataObject*, DWORD, CPoint) { return DROPEFFECT_NONE; }
AWAITED DROPEFFECT CGridCtrl::OnDragOver(COleDataObject*, DWORD, CPoint) { return DROPEFFECT_NONE; }
AWAITED void CGridCtrl::OnDragLeave() {}
AWAITED BOOL CGridCtrl::OnDrop(COleDataObject*, DROPEFFECT, CPoint) { return FALSE; }
AWAITED CImageList* CGridCtrl::CreateDragImage(CPoint*) { return nullptr; }
AWAITED void CGridCtrl::OnEditCut() {}
AWAITED void CGridCtrl::OnEditCopy() {}
AWAITED void CGridCtrl::OnEditPaste() {}
AWAITED void CGridCtrl::OnUpdateEditCut(CCmdUI* command) { command->Enable(FALSE); }
AWAITED void CGridCtrl::OnUpdateEditCopy(CCmdUI* command) { command->Enable(FALSE); }
AWAITED void CGridCtrl::OnUpdateEditPaste(CCmdUI* command) { command->Enable(FALSE); }

AWAITED BOOL CGridCtrl::SortItems(int, BOOL, LPARAM) { return FALSE; }

AWAITED void CGridCtrl::OnBeginPrinting(CDC*, CPrintInfo*) {}
AWAITED void CGridCtrl::OnPrint(CDC*, CPrintInfo*) {}
AWAITED void CGridCtrl::OnEndPrinting(CDC*, CPrintInfo*) {}
AWAITED void CGridCtrl::PrintFixedRowCells(int, int, int&, CRect&, CDC*, BOOL&) {}
AWAITED void CGridCtrl::PrintColumnHeadings(CDC*, CPrintInfo*) {}
AWAITED void CGridCtrl::PrintHeader(CDC*, CPrintInfo*) {}
AWAITED void CGridCtrl::PrintFooter(CDC*, CPrintInfo*) {}
AWAITED void CGridCtrl::PrintRowButtons(CDC*, CPrintInfo*) {}

