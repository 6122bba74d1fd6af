#include "grid/GridCellBase.h"

#include "grid/GridCtrl.h"

IMPLEMENT_DYNAMIC(CGridCellBase, CObject)

void CGridCellBase::Reset()
{
    m_state = 0;
    m_textAlign = DT_CENTER;
    m_selectedBack = m_selectedText = CLR_DEFAULT;
    m_alpha = 100;
}

void CGridCellBase::SetTipText(LPCTSTR text)
{
    m_tipText = text && *text ? std::make_unique<CString>(text) : nullptr;
    m_tipIsText = false;
}

LPCTSTR CGridCellBase::GetTipText() const
{
    if (m_state & GV_STATE_MASKED)
        return "";
    return m_tipIsText ? GetText() : m_tipText ? LPCTSTR(*m_tipText) : "";
}

COLORREF CGridCellBase::GetSelBkClr() const
{
    return m_selectedBack == CLR_DEFAULT ? GetSysColor(COLOR_HIGHLIGHT) : m_selectedBack;
}

COLORREF CGridCellBase::GetSelFgClr() const
{
    return m_selectedText == CLR_DEFAULT ? GetSysColor(COLOR_HIGHLIGHTTEXT) : m_selectedText;
}

std::vector<CSize> CGridCellBase::GetTextExtentCache() const
{
    return m_lineExtents ? *m_lineExtents : std::vector<CSize>();
}

void CGridCellBase::operator=(const CGridCellBase& other)
{
    if (this == &other)
        return;
    SetGrid(other.GetGrid());
    SetText(other.GetText());
    SetImage(other.GetImage());
    SetData(other.GetData());
    SetState(other.GetState());
    SetFormat(other.GetFormat());
    SetTextClr(other.GetTextClr());
    SetBackClr(other.GetBackClr());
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
    return grid ? grid->SendMessageToParent(row, col, code) : 0;
}
