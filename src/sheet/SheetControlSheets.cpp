// The sheets of an extended grid, the direction it runs in, and parts that a host puts in place of the grid's own.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetCorner.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetHint.h"
#include "sheet/SheetMultiSelect.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTabs.h"
#include "sheet/SheetTopHeading.h"

namespace {
constexpr int kMostSheets = 1024;
}

// --- sheets ---
int CUGCtrl::SetNumberSheets(int number)
{
    if (number < 1 || number > kMostSheets)
        return 1;
    const SheetThere there(this);
    for (int sheet = GetNumberSheets(); sheet < number; ++sheet) {
        AddSheet();
        if (!there)
            return 0;
    }
    if (m_sheetNumber >= number) {
        SetSheetNumber(number - 1);
        if (!there)
            return 0;
    }
    if (GetNumberSheets() <= number)
        return 0;
    m_removedSheets.reserve(m_removedSheets.size() + GetNumberSheets() - number); // else some would go half
    HandOut(m_sheets[m_sheetNumber].get());                                       // one that is being set up may go
    std::move(m_sheets.begin() + number, m_sheets.end(), std::back_inserter(m_removedSheets));
    m_sheets.resize(number);
    if (m_hWnd)
        PostMessage(kSheetsRemoved);
    return 0;
}

LRESULT CUGCtrl::OnSheetsRemoved(WPARAM, LPARAM)
{
    m_removedSheets.clear();
    return 0;
}

bool CUGCtrl::HasSheet(const CUGGridInfo* sheet) const
{
    return std::any_of(m_sheets.begin(), m_sheets.end(), [sheet](const auto& each) { return each.get() == sheet; });
}

// The host sets it up as it would any other: meanwhile it is the current one.
void CUGCtrl::AddSheet()
{
    const SheetThere there(this);
    CUGGridInfo* const sheet = m_sheets.emplace_back(std::make_unique<CUGGridInfo>()).get();
    sheet->m_multiSelect->SetGrid(this, sheet);
    sheet->m_ownSource.SetGrid(this);
    sheet->m_editCtrl = &m_edit;
    sheet->m_maskedEditCtrl = &m_maskedEdit;
    HandOut(sheet);
    OnSheetSetup(GetNumberSheets() - 1);
    if (!there)
        return;
    if (HasSheet(sheet))
        sheet->m_paintMode = 1;
    HandOut(m_sheets[m_sheetNumber].get());
    LayOutAnew(); // the other one may have been
}

// All parts work on this sheet from now on.
void CUGCtrl::HandOut(CUGGridInfo* sheet)
{
    m_sheet = sheet;
    const auto link = [this](auto& part) { Link(*part); };
    link(m_cellArea), link(m_topHeading), link(m_sideHeading), link(m_corner), link(m_vScroll), link(m_hScroll);
    link(m_tabs);
    Link(m_print);
    ShowTips();
}

int CUGCtrl::SetSheetNumber(int sheetNumber, BOOL update)
{
    if (sheetNumber < 0 || sheetNumber >= GetNumberSheets())
        return 1;
    const SheetThere there(this);
    if (m_cellArea->m_hWnd)
        m_cellArea->SetFocus(); // ends an edit
    if (there)
        EditCancel(); // one that did not want to end
    if (!there || sheetNumber >= GetNumberSheets())
        return 0;

    if (sheetNumber != m_sheetNumber)
        m_places.Clear();
    if (!there || sheetNumber >= GetNumberSheets())
        return 0;
    const int updates = m_updates;
    if (!update)
        m_updates = 0;
    CUGGridInfo* const sheet = m_sheets[sheetNumber].get();
    sheet->m_tabWidth = m_sheet->m_tabWidth;
    HandOut(sheet);
    m_sheetNumber = sheetNumber;
    sheet->m_lastTopRow = -1;
    sheet->m_lastLeftCol = -1;
    sheet->m_moveType = CUGGridInfo::MovedByKey; // it was left, perhaps, in a notice of another move
    AdjustComponentSizes();
    if (!there)
        return 0;
    m_updates = updates;
    if (!update)
        LayOutAnew();
    return 0;
}

// --- direction ---
int CUGCtrl::SetGridLayout(int layoutMode)
{
    const bool runsFromRight = GetExStyle() & WS_EX_LAYOUTRTL;
    if ((runsFromRight && layoutMode == 1) || (!runsFromRight && layoutMode == 0))
        return 1;
    for (CWnd* window : std::initializer_list<CWnd*> {this, m_cellArea.get(), m_topHeading.get(), m_sideHeading.get(),
                                                      m_corner.get(), m_tabs.get(), m_vScroll.get(), m_hScroll.get(),
                                                      m_hint.get(), &m_edit, &m_maskedEdit})
        ToggleLayout(window);
    const StillThere here(this);
    if (m_tabs->m_hWnd)
        m_tabs->SendMessage(WM_SIZE); // its arrows go to the other side, though it is as large as before
    SendMessage(WM_SIZE);
    if (here) {
        Invalidate();
        UpdateWindow();
    }
    return 0;
}

void CUGCtrl::ToggleLayout(CWnd* window)
{
    if (!window || !window->m_hWnd)
        return;
    const DWORD now = window->GetExStyle() & WS_EX_LAYOUTRTL;
    window->ModifyStyleEx(now, now ^ WS_EX_LAYOUTRTL);
    window->Invalidate();
}

// --- parts of the host's own ---
template <class Part> void CUGCtrl::Link(Part& part)
{
    part.m_ctrl = this;
    part.m_sheet = m_sheet;
}

template <class Part> int CUGCtrl::Replace(std::unique_ptr<Part>& part, Part* by)
{
    if (!by)
        return 1;
    part.reset(by);
    Link(*part);
    return 0;
}

int CUGCtrl::SetNewGridClass(CUGGrid* grid) { return Replace(m_cellArea, grid); }
int CUGCtrl::SetNewTopHeadingClass(CUGTopHdg* topHeading) { return Replace(m_topHeading, topHeading); }
int CUGCtrl::SetNewSideHeadingClass(CUGSideHdg* sideHeading) { return Replace(m_sideHeading, sideHeading); }
int CUGCtrl::SetNewVScrollClass(CUGVScroll* scroll) { return Replace(m_vScroll, scroll); }
int CUGCtrl::SetNewHScrollClass(CUGHScroll* scroll) { return Replace(m_hScroll, scroll); }
int CUGCtrl::SetNewTabClass(CUGTab* tab) { return Replace(m_tabs, tab); }

int CUGCtrl::SetNewMultiSelectClass(CUGMultiSelect* select)
{
    if (!select)
        return 1;
    m_sheet->m_multiSelect.reset(select);
    select->SetGrid(this, m_sheet);
    return 0;
}

int CUGCtrl::SetNewEditClass(CWnd* edit)
{
    m_sheet->m_editCtrl = edit;
    return 0;
}

int CUGCtrl::SetNewMaskedEditClass(CWnd* edit)
{
    m_sheet->m_maskedEditCtrl = edit;
    return 0;
}

CWnd* CUGCtrl::GetEditClass() { return m_sheet->m_editCtrl; }
CWnd* CUGCtrl::GetMaskedEditClass() { return m_sheet->m_maskedEditCtrl; }
