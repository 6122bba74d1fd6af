// A cell that holds a date or a time, and its editor.
#pragma once

#include "grid/EditorEnd.h"
#include "grid/GridCell.h"

#include "afxdtctl.h"

class AFX_EXT_CLASS CGridCellDateTime : public CGridCell
{
    DECLARE_DYNCREATE(CGridCellDateTime)
public:
    CGridCellDateTime();                      // now, as a date
    explicit CGridCellDateTime(DWORD style);  // see Init
    void operator=(const CGridCellDateTime&);
    using CGridCell::operator=;

    void Init(DWORD style); // DTS_SHORTDATEFORMAT or DTS_TIMEFORMAT, from now
    void SetTime(CTime);
    CTime* GetTime() { return &m_time; }

    BOOL Edit(int row, int col, CRect rect, CPoint point, UINT id, UINT start) override;
    void EndEdit() override;
    CWnd* GetEditWnd() const override { return m_editor; }
    CSize GetCellExtent(CDC*) override;

protected:
    void FollowText();

    CTime m_time;
    DWORD m_style = DTS_SHORTDATEFORMAT;
};

// Reports once to its grid when it ends, then closes and deletes itself.
class AFX_EXT_CLASS CInPlaceDateTime : public CDateTimeCtrl
{
public:
    // start: what started the edit, as CGridCellBase::Edit gets it
    CInPlaceDateTime(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CTime* time, UINT start);

    void EndEdit();

protected:
    void PostNcDestroy() override;
    void OnKillFocus(CWnd*);
    void OnKeyDown(UINT, UINT, UINT);
    void OnKeyUp(UINT, UINT, UINT);
    UINT OnGetDlgCode() { return DLGC_WANTALLKEYS; }
    DECLARE_MESSAGE_MAP()

private:
    void LeaveBy(UINT key);

    CTime* m_time; // the cell's
    DWORD m_style;
    int m_row, m_col;
    ReleasedKeys m_keys;
    UINT m_lastKey = 0; // the key that ended the edit
    BOOL m_open = FALSE;
    bool m_ending = false;
};
