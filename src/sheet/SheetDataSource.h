// Where an extended grid gets its cells from and puts them. A source derives from this class and overrides what it has;
// the grid asks for everything else in vain. A source may serve several columns, sheets and, one after the other,
// grids.
//
// Members answer 0 for success and 1 for failure; -1: this source cannot do that.
#pragma once

#include "ZAMCommon.h"

class CUGCell;
class CUGCtrl;
class SheetOwner;

class AFX_EXT_CLASS CUGDataSource
{
public:
    CUGDataSource() = default;
    virtual ~CUGDataSource() = default;

    // --- the whole of it; the grid's own source in memory has none of this ---
    virtual int Open(LPCSTR name, LPCSTR option) { return -1; }
    virtual int IsOpen() { return 0; }
    virtual int SetPassword(LPCSTR name, LPCSTR password) { return -1; }
    virtual int Close() { return -1; }
    virtual int Save() { return -1; }
    virtual int SaveAs(LPCSTR name, LPCSTR option) { return -1; }

    // --- rows and columns ---
    virtual long GetNumRows() { return -1; }
    virtual int GetNumCols() { return -1; }
    virtual int GetColName(int col, CString* name) { return -1; }
    virtual int GetColType(int col, int* type) { return -1; }
    virtual int GetColFromName(LPCSTR name, int* col) { return -1; }
    virtual int AppendRow(CUGCell** cells, int count) { return -1; }
    virtual int AppendRow() { return -1; }
    virtual int InsertRow(long row) { return -1; }
    virtual int AppendCol() { return -1; }
    virtual int InsertCol(int col) { return -1; }
    virtual int DeleteRow(long row) { return -1; }
    virtual int DeleteCol(int col) { return -1; }
    virtual int DeleteCell(int col, long row) { return -1; }
    virtual int Empty() { return -1; }

    // --- cells; headings have negative columns and rows ---
    virtual int GetCell(int col, long row, CUGCell*) { return -1; } // adds what is set to the given cell
    virtual int SetCell(int col, long row, CUGCell*) { return -1; }

    // --- finding: flags 1 a part is enough, 2 ignoring case, 4 backwards, 8 in all columns ---
    virtual int FindFirst(CString* text, int* col, long* row, long flags) { return -1; }
    virtual int FindNext(CString* text, int* col, long* row, int flags) { return -1; } // from there on

    // --- sorting; the flags go to the grid's OnSortEvaluate. Who then tells m_ctrl->RowsSorted of the new order keeps
    //     the person's record chosen ---
    virtual int SortBy(int* cols, int count, int flags) { return -1; }
    virtual int SortBy(int col, int flags) { return -1; }

    virtual int SetOption(int option, long first, long second) { return -1; }
    virtual int GetOption(int option, long& first, long& second) { return -1; }

    // --- what the grid tells; the Can, Start, Verify, Finish and Continue ones refuse with 0 ---
    virtual int OnHitTop(long rows, long rowsPast, long* rowsFound) { return -1; }
    virtual int OnHitBottom(long rows, long rowsPast, long* rowsFound) { return -1; }
    virtual void OnRowChange(long oldRow, long newRow) {}
    virtual void OnColChange(int oldCol, int newCol) {}
    virtual int OnCanMove(int oldCol, long oldRow, int newCol, long newRow) { return 1; }

    virtual int StartTransaction() { return -1; }
    virtual int CancelTransaction() { return -1; }
    virtual int FinishTransaction() { return -1; }

    virtual int OnEditStart(int col, long row, CWnd** edit) { return 1; }
    virtual int OnEditVerify(int col, long row, CWnd* edit, UINT* key) { return 1; }
    virtual int OnEditFinish(int col, long row, CWnd* edit, LPCSTR text, int cancelled) { return 1; }
    virtual int OnEditContinue(int oldCol, long oldRow, int* newCol, long* newRow) { return 1; }

    virtual int GetPrevNonBlankCol(int* col, long row) { return -1; } // the nearest text further left

    // --- the grid's to call ---
    template <class Grid> void SetGrid(Grid* grid) { m_ctrl = grid, m_owner = grid; }
    void SetOwner(SheetOwner* owner) { m_owner = owner; } // something else that has cells, without windows
    void SetID(long id) { m_ID = id; }
    long GetID() { return m_ID; } // under which the grid knows it

protected:
    CUGCtrl* m_ctrl = nullptr;
    SheetOwner* m_owner = nullptr; // the same grid, as the model sees it
    long m_ID = -1;
};
