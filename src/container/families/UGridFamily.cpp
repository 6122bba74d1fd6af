// Extended grids are made, kept for the next page and ended, with what the container makes for them.
#include "container/families/UGridFamily.h"
#include "sheet/SheetCellArea.h"

#include "container/families/PointFont.h"
#include "container/families/UGridBridge.h"
#include "sheet/cells/AdvProgressType.h"
#include "sheet/cells/CellTypes.h"
#include "windows/StillThere.h"

UGridFamily::UGridFamily()
{
    Kind& grid = Of(WT_UGrid); // AddWnd has no way to it
    grid.flush = [this](int id) { UGrid_Flush(id); };
    grid.forget = [this](int id) { UGrid_Forget(id); };
    grid.isEdited = [this](int id) { return ::IsChild(Window<MyCug>(id, WT_UGrid)->CellArea(), ::GetFocus()); };
    grid.reached = [this](int id) {
        MyCug& grid = *Window<MyCug>(id, WT_UGrid);
        CRect cell(0, 0, 0, 0);
        if (!grid.GetCellRect(grid.GetCurrentCol(), grid.GetCurrentRow(), cell)) // else it may have gone
            grid.CellArea().ClientToScreen(cell);
        return cell;
    };
}

UGridFamily::~UGridFamily()
{
    ForEachWnd([this](int id) { // grids outlive the report in which all this goes
        if (auto grid = Window<MyCug>(id, WT_UGrid))
            grid->ForgetContainer();
    });
    for (const tagUGridCellType& type : m_vecUGridCellType)
        Do(type.grid, &CUGCtrl::RemoveCellType, type.index);
    try {
        UGrid_DeleteBorderPen();
    } catch (const std::bad_alloc&) { // they may still draw with the pens
        for (auto& [look, pen] : m_borderPens)
            pen.release();
    }
}

// The grid has its id before its window: its host hears of it, and may fill it, while that is made.
bool UGridFamily::UGrid_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const CRect place(CPoint(x, y), CSize(width, height));
    const auto hasWindow = [](const ZAM_WNDCELL& cell) { return IsWindow(cell.m_pWnd->m_hWnd) != FALSE; };
    id = -1;
    if (TakeFree(WT_UGrid, place, id, hasWindow))
        return true;
    if (!m_hWnd) // the page has been closed
        return false;

    const StillThere here(this);
    const int newID = ReserveWndID();
    auto made = std::make_unique<MyCug>(this, TRUE);
    Enter(made.get(), WT_UGrid, place, newID);
    MyCug* const grid = made.release();
    const BOOL isMade = grid->CreateGrid(WS_CHILD | WS_VISIBLE | WS_GROUP, ClientRect(place), this, kControls + newID);
    if (!here)
        return false;
    if (!isMade) {
        DeleteWnd(newID);
        ReturnWndID(newID);
        return false;
    }
    if (!Cell(newID) || (!Cell(newID)->m_bUsing && !IsFillingPool())) // the host has let it go again
        return false;
    id = newID;
    return true;
}

// Fonts, tabs, headings, sizes and modes stay until the next user sets them.
void UGridFamily::UGrid_Flush(int id)
{
    WithUGrid(id, [&](CUGCtrl& grid) {
        const StillThere here(this), there(grid);
        grid.EmptyCells();
        if (here)
            UGrid_RemoveCellTypeByWndID(id);
        if (there)
            grid.SetNumberRows(0);
        if (there)
            grid.SetNumberCols(0);
    });
}

void UGridFamily::UGrid_Forget(int id)
{
    const StillThere here(this);
    UGrid_RemoveCellTypeByWndID(id);
    if (auto grid = here ? Window<MyCug>(id, WT_UGrid) : nullptr)
        grid->ForgetContainer();
}

void UGridFamily::ForgetPage()
{
    GridFamily::ForgetPage();
    UGrid_DeleteBorderPen();
}

// --- cell types ---

int UGridFamily::UGrid_AddCellType(int id, VS_UGCT kind)
{
    return WithUGrid(
        id,
        [&](CUGCtrl& grid) {
            if (kind >= NormalCellKind && kind <= ArrowCellKind)
                return kind;
            std::unique_ptr<CUGCellType, Later> type(MakeCellType(kind).release());
            const int index = type ? grid.AddCellType(type.get()) : -1;
            if (index >= 0)
                m_vecUGridCellType.push_back({id, index, kind, std::move(type)});
            return index;
        },
        -1);
}

std::vector<UGridFamily::tagUGridCellType>::iterator UGridFamily::FindCellType(int id, int index)
{
    return std::find_if(m_vecUGridCellType.begin(), m_vecUGridCellType.end(),
                        [&](const tagUGridCellType& type) { return type.grid == id && type.index == index; });
}

VS_UGCT UGridFamily::UGrid_GetCellType(int id, int index)
{
    if (index >= NormalCellKind && index <= ArrowCellKind)
        return index;
    const auto type = FindCellType(id, index);
    return type == m_vecUGridCellType.end() ? -1 : type->kind;
}

bool UGridFamily::UGrid_RemoveCellType(int id, int index)
{
    const StillThere here(this); // an editor that ends with its type tells the host
    if (FindCellType(id, index) == m_vecUGridCellType.end() || !Do(id, &CUGCtrl::RemoveCellType, index))
        return false;
    if (!here)
        return true;
    if (const auto type = FindCellType(id, index); type != m_vecUGridCellType.end())
        m_vecUGridCellType.erase(type);
    return true;
}

void UGridFamily::UGrid_RemoveCellTypeByWndID(int id)
{
    std::vector<int> indices;
    for (const tagUGridCellType& type : m_vecUGridCellType)
        if (type.grid == id)
            indices.push_back(type.index);
    const StillThere here(this);
    for (const int index : indices)
        if (here)
            UGrid_RemoveCellType(id, index);
}

template <class... Parameters, class... Values>
bool UGridFamily::AskProgress(int id, int index, int (CUGAdvProgressType::*set)(Parameters...), const Values&... values)
{
    const auto found = FindCellType(id, index);
    const auto type =
        found == m_vecUGridCellType.end() ? nullptr : dynamic_cast<CUGAdvProgressType*>(found->type.get());
    return type && (type->*set)(values...) != 1;
}

bool UGridFamily::UGrid_AdvProgress_SetCanAdjust(int id, int index, bool can)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetCanAdjust, can);
}

bool UGridFamily::UGrid_AdvProgress_SetNumberSections(int id, int index, int count)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetNumberSections, count);
}

bool UGridFamily::UGrid_AdvProgress_SetSectionPercent(int id, int index, int section, int percent)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetSectionPercent, section, percent);
}

bool UGridFamily::UGrid_AdvProgress_SetSectionColor(int id, int index, int section, COLORREF colour)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetSectionColor, section, colour);
}

bool UGridFamily::UGrid_AdvProgress_SetGraduationLinePercent(int id, int index, int percent)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetGraduationLinePercent, percent);
}

bool UGridFamily::UGrid_AdvProgress_SetDirection(int id, int index, int direction)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetDirection, direction);
}

bool UGridFamily::UGrid_AdvProgress_SetMargin(int id, int index, int pixels)
{
    return AskProgress(id, index, &CUGAdvProgressType::SetMargin, pixels);
}

// --- fonts, each grid's own ---

bool UGridFamily::UGrid_ClearAllFonts(int id) { return Do(id, &CUGCtrl::ClearAllFonts); }
bool UGridFamily::UGrid_RemoveFont(int id, int index) { return Do(id, &CUGCtrl::RemoveFont, index); }

int UGridFamily::UGrid_AddFont(int id, int size, const std::string& face, int weight)
{
    return WithUGrid(
        id,
        [&](CUGCtrl& grid) {
            LOGFONT font = PointFont(size, face);
            font.lfWeight = weight;
            return grid.AddFontIndirect(font);
        },
        0);
}

bool UGridFamily::UGrid_SetDefFont(int id, int index)
{
    return WithUGrid(id, [&](CUGCtrl& grid) { return grid.SetDefFont(index) != 1; });
}

// --- pens of borders: one for all that look alike, until the page goes ---

bool UGridFamily::UGrid_QuickSetBorderColor(int id, int col, long row, COLORREF colour, int width, int style)
{
    return WithUGrid(id, [&](CUGCtrl& grid) {
        auto& pen = m_borderPens[{style, width, colour}];
        if (!pen)
            pen.reset(new CPen(style, width, colour));
        return grid.QuickSetBorderColor(col, row, pen.get()) != 1;
    });
}

// Headings keep their looks for the grid's next user, but not these.
void UGridFamily::UGrid_DeleteBorderPen()
{
    std::vector<CGdiObject*> pens;
    for (const auto& [look, pen] : m_borderPens)
        pens.push_back(pen.get());
    for (const int id : GetAllWndID())
        WithUGrid(id, Pass(&CUGCtrl::LetGo, pens));
    m_borderPens.clear();
}
