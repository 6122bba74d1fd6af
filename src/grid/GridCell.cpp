#include "grid/GridCell.h"

#include "grid/GridCtrl.h"
#include "grid/GridURLCell.h"
#include "grid/InPlaceEdit.h"
#include "grid/SharedFonts.h"

IMPLEMENT_SERIAL(CGridCell, CGridCellBase, 1)

CGridCell::CGridCell() = default;
CGridCell::~CGridCell() = default;

void CGridCell::operator=(const CGridCell& other) { CGridCellBase::operator=(other); }

void CGridCell::Reset()
{
    CGridCellBase::Reset();
    m_text.Empty();
    m_data = 0;
    m_image = -1;
    m_format = m_margin = UseDefault;
    m_textColour = m_backColour = CLR_DEFAULT;
    m_font.reset();
    m_grid = nullptr;
    m_editing = FALSE;
    m_editor = nullptr;
}

void CGridCell::SetText(LPCTSTR text)
{
    const bool tipFollows = m_grid && !m_grid->GetIndependentTitleTip();
    if (m_tipIsText && !tipFollows)
        SetTipText(m_text); // it stays as it was
    m_text = text;
    m_tipIsText = tipFollows;
    if (Wraps())
        MeasureLines();
}

void CGridCell::SetFormat(DWORD format)
{
    m_format = format;
    if (Wraps())
        MeasureLines();
}

void CGridCell::SetFont(const LOGFONT* font)
{
    if (!font)
        m_font.reset();
    else if (m_font)
        *m_font = *font;
    else
        m_font = std::make_unique<LOGFONT>(*font);
}

// --- what the default cell decides ---

DWORD CGridCell::GetFormat() const
{
    if (m_format != UseDefault)
        return m_format;
    const CGridCellBase* standard = GetDefaultCell();
    return standard && standard != this ? standard->GetFormat() : 0;
}

UINT CGridCell::GetMargin() const
{
    if (m_margin != UseDefault)
        return m_margin;
    const CGridCellBase* standard = GetDefaultCell();
    return standard && standard != this ? standard->GetMargin() : 0;
}

LOGFONT* CGridCell::GetFont() const
{
    if (m_font)
        return m_font.get();
    const CGridCellBase* standard = GetDefaultCell();
    return standard ? standard->GetFont() : nullptr;
}

CFont* CGridCell::GetFontObject() const
{
    if (m_font)
        return SharedFont(*m_font);
    const CGridCellBase* standard = GetDefaultCell();
    return standard ? standard->GetFontObject() : nullptr;
}

// --- editing ---

BOOL CGridCell::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
{
    const DWORD format = GetFormat();
    const DWORD side = format & DT_RIGHT ? ES_RIGHT : format & DT_CENTER ? ES_CENTER : ES_LEFT;
    return EditText(row, col, rect, GetState() & GV_STATE_MASKED ? side | ES_PASSWORD : side, id, start);
}

BOOL CGridCell::EditText(int row, int col, CRect rect, DWORD style, UINT id, UINT start)
{
    return OpenEditor(
        start, [&] { return new CInPlaceEdit(GetGrid(), rect, style, id, row, col, GetText(), start); });
}

BOOL CGridCell::OpenEditor(UINT start, const std::function<CWnd*()>& make)
{
    if (m_editing) {
        if (m_editor && !(start & GRID_KEY))
            m_editor->SendMessage(WM_CHAR, start);
        return TRUE;
    }
    m_editing = TRUE;
    CWnd* editor = make();
    if (!m_editing) // it lost the focus at once and is gone
        return TRUE;
    if (!editor->m_hWnd) {
        delete editor;
        m_editing = FALSE;
        return FALSE;
    }
    m_editor = editor;
    return TRUE;
}

void CGridCell::EndEdit()
{
    if (m_editor)
        static_cast<CInPlaceEdit*>(m_editor)->EndEdit();
}

void CGridCell::OnEndEdit()
{
    m_editing = FALSE;
    m_editor = nullptr;
}

BOOL CGridCell::OnSetCursor()
{
    const LOGFONT* font = m_font.get();
    const bool pointsSomewhere = (m_grid && m_grid->GetImageList() && GetImage() >= 0) || (font && font->lfUnderline);
    if (!pointsSomewhere)
        return CGridCellBase::OnSetCursor();
    SetCursor(CGridURLCell::GetHandCursor());
    return TRUE;
}
