// All that belongs to one sheet of an extended grid: its columns and rows, where the view and the current cell are, its
// options, its own cells and what is selected. The grid holds one of them for each sheet and hands the current one to
// all its parts, which read it while they paint and follow the mouse; hosts use the grid's members instead.
//
// Sizes are pixels. Columns and rows count from 0; headings from -1, the nearest to the cells, downwards.
#pragma once

#include "sheet/SheetCell.h"
#include "sheet/SheetChange.h"
#include "sheet/SheetMemory.h"
#include "sheet/SheetMultiSelect.h"

// A column of the sheet.
struct SheetColumn
{
    int width = 0;
    CUGDataSource* dataSource = nullptr;  // the caller's; null: the sheet's default one
    std::unique_ptr<CUGCell> defaultCell; // may be null
    int translation = 0;                  // which of the source's columns it shows
};

class AFX_EXT_CLASS CUGGridInfo : public CObject
{
public:
    CUGGridInfo();
    ~CUGGridInfo() override;

    // The current cell, what is selected and the sizes go along with their rows and columns. Without its cell there is
    // no current one, and the keys go on from where it was.
    void RowsChanged(const SheetChange&);
    void ColsChanged(const SheetChange&);
    bool HasCurrentCell() const { return m_currentCol >= 0 || m_currentRow >= 0; } // in a heading, perhaps
    void EndMove(); // the keys go on from the current cell

    // --- columns ---
    int m_numberCols = 0;
    int m_currentCol = -1, m_lastCol = -1;                  // last: as the host was last told, here and below
    int m_leftCol = 0, m_lastLeftCol = 0, m_maxLeftCol = 0; // max: the last one that still fills the view
    int m_rightCol = 0;
    int m_targetCol = -1; // where a move goes that is not done yet
    int m_defColWidth = 75;
    std::vector<SheetColumn> m_columns; // one for each column
    std::vector<int> m_savedColWidths;  // to go back to; empty: none were saved

    // --- rows ---
    long m_numberRows = 0;
    long m_currentRow = -1, m_lastRow = -1;
    long m_topRow = 0, m_lastTopRow = 0, m_maxTopRow = 0;
    long m_bottomRow = 0;
    long m_targetRow = -1;
    int m_defRowHeight = 20;
    int m_uniformRowHeight = 0;    // 1: all rows have the default height
    std::vector<int> m_rowHeights; // one for each row, unless they are uniform
    std::vector<int> m_savedRowHeights;
    std::map<long, int> m_hiddenRowHeights; // how high those of closed groups were

    // --- headings ---
    std::vector<int> m_topRowHeights {20}; // the first is that of row -1
    std::vector<int> m_sideColWidths {25}; // the first is that of column -1
    int m_topHeight = 20, m_sideWidth = 40;
    int NumberTopRows() const { return static_cast<int>(m_topRowHeights.size()); }
    int NumberSideCols() const { return static_cast<int>(m_sideColWidths.size()); }

    // --- what cells start from ---
    CUGCell m_gridDefault; // goes to the columns that come
    CUGCell m_headingDefault;

    // --- layout ---
    int m_vScrollWidth, m_hScrollHeight; // as set, also while no bar is shown
    int m_tabWidth = 0;
    int m_gridWidth = 0, m_gridHeight = 0; // inside the cell area
    RECT m_gridRect {}, m_topRect {}, m_sideRect {}, m_cornerRect {}, m_tabRect {}, m_vScrollRect {}, m_hScrollRect {};

    // --- options, as the grid's setters of the same names describe them ---
    int m_highlightRow = 0, m_highlightRowExtended = 1; // extended: the setter's second argument
    int m_multiSelectMode = 0;
    int m_currentCellMode = 1;
    int m_threeDHeight = 1;
    int m_paintMode = 0; // the grid switches it on when its windows are there
    int m_enableMenu = 0;
    int m_enableHints = 0, m_enableVScrollHints = 0, m_enableHScrollHints = 0;
    int m_userSizingMode = 1;
    int m_bestFitOnDoubleClick = 1;
    int m_enableJoins = 1;
    int m_enableColSwapping = 0;
    int m_enableCellOverLap = 1;
    int m_enableExcelBorders = 1;
    int m_vScrollMode = 0, m_hScrollMode = 0;
    int m_enableScrollOnPartialCells = 1;
    int m_ballisticMode = 0, m_ballisticDelay = 200;
    int m_ballisticKeyMode = 0, m_ballisticKeyDelay = 0;
    int m_margin = 4; // beside a cell's text
    int m_trackingWindowMode = 0;
    int m_cancelMode = 0;

    // --- locked columns and rows: the first ones, which do not scroll ---
    int m_numLockCols = 0, m_lockColWidth = 0;
    int m_numLockRows = 0, m_lockRowHeight = 0;

    // --- cells and selection ---
    CUGMem m_ownSource; // number 0
    int m_defDataSourceIndex = 0;
    CUGDataSource* m_defDataSource = &m_ownSource;
    std::unique_ptr<CUGMultiSelect> m_multiSelect; // the grid may put another one here

    // --- moving ---
    enum MoveCause { MovedByKey, MovedByLeftButton, MovedByRightButton, MovedByDrag, MovedByScrolling };
    int m_moveType = MovedByKey; // of the move that is not done yet
    UINT m_moveFlags = 0;        // the MK_ flags of the last press or drag over the cells

    // --- drawing and editing ---
    CFont* m_defFont = nullptr; // these stay their owner's
    CWnd* m_editCtrl = nullptr;
    CWnd* m_maskedEditCtrl = nullptr;
    HCURSOR m_arrowCursor, m_WEResizeCursor, m_NSResizeCursor;
    CPen m_defBorderPen; // of the lines between cells
};
