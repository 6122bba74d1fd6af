/*
 * Holds what cells share whatever their class: selection colours, alpha, tip, copying and the way
 * to the grid. Derived classes supply text, format and the grid pointer through virtual methods,
 * which the code here calls. The default cell and messages to the owner are both reached through
 * GetGrid, so a cell without a grid has neither.
 */
#include "grid/GridCellBase.h"

#include "grid/GridCtrl.h"

IMPLEMENT_DYNAMIC(CGridCellBase, CObject)

const CGridCellBase::Rare CGridCellBase::s_none;

void CGridCellBase::Reset()
{
    m_state = 0;
    m_textAlign = DT_CENTER;
    SetSelBkClr(CLR_DEFAULT);
    SetSelFgClr(CLR_DEFAULT);
    SetAlpha(100);
}

void CGridCellBase::SetSelBkClr(COLORREF colour) { Keep(&Rare::selectedBack, colour); }
void CGridCellBase::SetSelFgClr(COLORREF colour) { Keep(&Rare::selectedText, colour); }
void CGridCellBase::SetAlpha(int percent) { Keep(&Rare::alpha, percent); }

void CGridCellBase::SetTipText(LPCTSTR text)
{
    // From here on the tip no longer follows the text; null gives an empty tip.
    Keep(&Rare::tipText, CString(text));
    m_tipIsText = false;
}

LPCTSTR CGridCellBase::GetTipText() const
{
    // The tip may be the text itself, which a masked cell must not show.
    if (m_state & GV_STATE_MASKED)
        return "";
    return m_tipIsText ? GetText() : LPCTSTR(Extras().tipText);
}

COLORREF CGridCellBase::GetSelBkClr() const
{
    if (const COLORREF own = Extras().selectedBack; own != CLR_DEFAULT)
        return own;
    const CGridCellBase* standard = GetDefaultCell();
    return standard && standard != this ? standard->GetSelBkClr() : GetSysColor(COLOR_HIGHLIGHT);
}

COLORREF CGridCellBase::GetSelFgClr() const
{
    const COLORREF own = Extras().selectedText;
    return own == CLR_DEFAULT ? GetSysColor(COLOR_HIGHLIGHTTEXT) : own;
}

std::vector<CSize> CGridCellBase::GetTextExtentCache() const { return LineExtents(); }

void CGridCellBase::operator=(const CGridCellBase& other)
{
    if (this == &other)
        return;
    // The grid goes first: CGridCell::SetText asks it whether the tip follows the text, and the
    // default cell is found through it.
    SetGrid(other.GetGrid());
    SetText(other.GetText());
    SetImage(other.GetImage());
    SetData(other.GetData());
    SetState(other.GetState());
    SetFormat(other.GetFormat());
    SetTextClr(other.GetTextClr());
    SetBackClr(other.GetBackClr());
    // GetFont would return the default cell's font here and make it the copy's own; null lets the
    // copy go on following the default.
    SetFont(other.IsDefaultFont() ? nullptr : other.GetFont());
    SetMargin(other.GetMargin());
}

CGridCellBase* CGridCellBase::GetDefaultCell() const
{
    const CGridCtrl* grid = GetGrid();
    return grid ? grid->GetDefaultCell(IsFixedRow(), IsFixedCol()) : nullptr;
}

// A cell is not editable unless its class says how.
BOOL CGridCellBase::Edit(int, int, CRect, CPoint, UINT, UINT) { return FALSE; }

BOOL CGridCellBase::OnSetCursor()
{
    SetCursor(LoadCursor(nullptr, IDC_ARROW));
    return TRUE;
}

LRESULT CGridCellBase::SendMessageToParent(int row, int col, int code)
{
    const CGridCtrl* grid = GetGrid();
    // Nothing of this cell is touched after the call, since the owner may have replaced it by
    // then.
    return grid ? grid->SendMessageToParent(row, col, code) : 0;
}
