// Where the parts of an extended grid lie, and when they paint.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetCorner.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTabs.h"
#include "sheet/SheetTopHeading.h"

void CUGCtrl::AdjustComponentSizes()
{
    const SheetThere there(this);
    PlaceParts();
    CUGGridInfo& sheet = *m_sheet;
    OnAdjustComponentSizes(&sheet.m_gridRect, &sheet.m_topRect, &sheet.m_sideRect, &sheet.m_cornerRect,
                           &sheet.m_vScrollRect, &sheet.m_hScrollRect, &sheet.m_tabRect);
    if (!there)
        return;
    if (m_sheet->m_paintMode)
        m_isSizingTabs ? MoveBottomParts() : MoveAllParts();
    if (!there)
        return;
    m_sheet->m_lastLeftCol = m_sheet->m_leftCol;
    m_sheet->m_lastTopRow = m_sheet->m_topRow;
}

// The strip at the bottom is there for tabs, or when the columns do not fit; the bar at the right when the rows do not.
void CUGCtrl::PlaceParts()
{
    CUGGridInfo& sheet = *m_sheet;
    CRect client;
    GetClientRect(client);
    const int width = client.Width(), height = client.Height(), top = sheet.m_topHeight, side = sheet.m_sideWidth;
    int vScroll = sheet.m_vScrollWidth, hScroll = sheet.m_hScrollHeight, tabs = sheet.m_tabWidth;

    int free = width - side, freeHeight = height - top;
    const int columns = WidthUpTo(free), rows = HeightUpTo(freeHeight);
    if (tabs > 0 || columns > free)
        freeHeight -= hScroll;
    if (rows > freeHeight)
        free -= vScroll;
    if (columns <= free && tabs <= 0)
        hScroll = 0;
    if (rows <= freeHeight)
        vScroll = 0;
    if (tabs > 0)
        tabs = columns <= free ? width + 6 : std::min(tabs, free - vScroll);

    const int right = width - vScroll, bottom = height - hScroll;
    sheet.m_vScrollRect = {right, 0, width, bottom};
    sheet.m_hScrollRect = {tabs, bottom, right, height};
    sheet.m_tabRect = {0, bottom, tabs, height};
    sheet.m_topRect = {side, 0, right, top};
    sheet.m_sideRect = {0, top, side, bottom};
    sheet.m_cornerRect = {0, 0, side, top};
    sheet.m_gridRect = {side, top, right, bottom};
    sheet.m_gridWidth = right - side;
    sheet.m_gridHeight = bottom - top;
}

// How much room the columns take; no further than it takes to see that they do not fit.
int CUGCtrl::WidthUpTo(int room)
{
    int width = 0;
    for (int col = 0; col < m_sheet->m_numberCols && width <= room; ++col)
        width += GetColWidth(col);
    return width;
}

int CUGCtrl::HeightUpTo(int room)
{
    int height = 0;
    for (long row = 0; row < m_sheet->m_numberRows && height <= room; ++row)
        height += GetRowHeight(row);
    return height;
}

void CUGCtrl::MoveAllParts()
{
    const SheetThere there(this);
    m_cellArea->MoveWindow(&m_sheet->m_gridRect);
    m_topHeading->MoveWindow(&m_sheet->m_topRect);
    m_sideHeading->MoveWindow(&m_sheet->m_sideRect);
    m_corner->MoveWindow(&m_sheet->m_cornerRect);
    m_vScroll->MoveWindow(&m_sheet->m_vScrollRect);
    m_hScroll->MoveWindow(&m_sheet->m_hScrollRect);
    m_tabs->MoveWindow(&m_sheet->m_tabRect);
    CalcTopRow();
    if (!there)
        return;
    CalcLeftCol();
    if (there)
        Update();
}

// While the tabs' splitter is dragged nothing else is painted.
void CUGCtrl::MoveBottomParts()
{
    m_hScroll->MoveWindow(&m_sheet->m_hScrollRect);
    m_tabs->MoveWindow(&m_sheet->m_tabRect);
    m_tabs->Update();
    m_hScroll->Update();
    if (m_hWnd)
        ValidateRect(nullptr);
}

void CUGCtrl::SizeTabs()
{
    const SheetThere there(this);
    m_isSizingTabs = true;
    AdjustComponentSizes();
    if (there)
        m_isSizingTabs = false;
}

// When there is time, and painted with it, unless the host does not wait.
void CUGCtrl::LayOutAnew()
{
    if (m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

// --- painting ---
// What lies in cells and headings looks different now.
void CUGCtrl::ShowAnew()
{
    for (CWnd* part :
         std::initializer_list<CWnd*> {m_cellArea.get(), m_topHeading.get(), m_sideHeading.get(), m_corner.get()}) {
        if (part->m_hWnd)
            part->Invalidate(FALSE);
    }
}

void CUGCtrl::Update()
{
    if (!m_updates || !m_hWnd)
        return;
    const StillThere here(this);
    const auto update = [&](auto& part) {
        if (here)
            part->Update();
    };
    update(m_cellArea);
    update(m_corner);
    update(m_vScroll);
    update(m_hScroll);
    update(m_tabs);
    update(m_topHeading);
    update(m_sideHeading);
    if (here)
        FollowCells();
}

int CUGCtrl::EnableUpdate(int enable)
{
    m_updates = enable;
    return 0;
}

// What changed while nothing was painted is painted now.
int CUGCtrl::SetPaintMode(int mode)
{
    const bool wasOff = !std::exchange(m_sheet->m_paintMode, mode != 0);
    if (!mode)
        return 0;
    if (wasOff && m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
    AdjustComponentSizes();
    return 0;
}

int CUGCtrl::GetPaintMode() { return m_sheet->m_paintMode; }

int CUGCtrl::SetDoubleBufferMode(int mode)
{
    m_cellArea->SetDoubleBufferMode(mode);
    return 0;
}

// The parts are painted once, as they are invalid by now; only the bars have to hear how much shows.
void CUGCtrl::OnSize(UINT, int, int)
{
    const StillThere here(this);
    Invalidate();
    EnableUpdate(0);
    AdjustComponentSizes();
    if (!here)
        return;
    EnableUpdate(1);
    m_vScroll->Update();
    if (here)
        m_hScroll->Update();
}

// The grid itself shows only in the corner between the scroll bars.
void CUGCtrl::OnPaint()
{
    ValidateRect(nullptr);
    if (!m_sheet->m_paintMode)
        return;
    {
        CClientDC dc(this);
        CRect box;
        GetClientRect(box);
        box.left = box.right - m_sheet->m_vScrollWidth;
        box.top = box.bottom - m_sheet->m_hScrollHeight;
        if (!UGXPThemes::IsThemed() || !UGXPThemes::DrawBackground(nullptr, dc, ugxpHeading, ugxpStateNormal, box))
            dc.FillSolidRect(box, GetSysColor(COLOR_BTNFACE));
    }
    AdjustComponentSizes();
}

BOOL CUGCtrl::OnEraseBkgnd(CDC*) { return TRUE; }
