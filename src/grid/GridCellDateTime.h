// A cell that holds a date or a time, and its editor.
#pragma once

#include "grid/CellEditor.h"
#include "grid/GridCell.h"

#include "afxdtctl.h"

class AFX_EXT_CLASS CGridCellDateTime : public CGridCell
{
    DECLARE_DYNCREATE(CGridCellDateTime)
public:
    CGridCellDateTime();                     // now, as a date
    explicit CGridCellDateTime(DWORD style); // see Init
    void operator=(const CGridCellDateTime&);
    using CGridCell::operator=;

    void Init(DWORD style); // DTS_SHORTDATEFORMAT or DTS_TIMEFORMAT, from now
    void SetTime(CTime);
    CTime* GetTime() { return &m_time; }

    BOOL Edit(int row, int col, CRect rect, CPoint point, UINT id, UINT start) override;
    CSize GetCellExtent(CDC*) override;

protected:
    void FollowText();

    CTime m_time;
    DWORD m_style = DTS_SHORTDATEFORMAT;
};

// A date left as it stands changes nothing; so an empty cell shows today's date in its editor, and stays empty unless
// the person takes it with Enter.
class AFX_EXT_CLASS CInPlaceDateTime : public InPlace<CDateTimeCtrl>
{
public:
    // start: what started the edit, as CGridCellBase::Edit gets it
    CInPlaceDateTime(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CTime* time, UINT start);

    void EndEdit() override;

protected:
    CString Result() override;
    bool IsChanged(const CString&) override;
    void OnChar(UINT, UINT, UINT);
    void OnChanged(NMHDR*, LRESULT*) { m_touched = true; }
    DECLARE_MESSAGE_MAP()

private:
    CTime* m_time; // the cell's
    DWORD m_style;
    bool m_touched = false;
};
