/*
 * Stores an ordinary cell's text, data and looks, and asks the grid's default cell for a format,
 * margin or font it lacks. Editing goes through OpenEditor, which keeps the editor's window handle
 * in a shared holder; the cell counts as editing once the holder exists, even before the window
 * does. OnEndEdit drops the holder, which also tells an editor still opening that it is no longer
 * wanted.
 */
#include "grid/GridCell.h"

#include "grid/CellEditor.h"
#include "grid/GridCtrl.h"
#include "grid/GridURLCell.h"
#include "grid/InPlaceEdit.h"
#include "drawing/SharedFonts.h"

IMPLEMENT_SERIAL(CGridCell, CGridCellBase, 1)

CGridCell::CGridCell() = default;

CGridCell::~CGridCell()
{
    if (CellEditor* editor = Editor())
        editor->Abandon();
}

void CGridCell::operator=(const CGridCell& other) { CGridCellBase::operator=(other); }

void CGridCell::Reset()
{
    CGridCellBase::Reset();
    m_text = "";
    SetData(0);
    SetImage(-1);
    m_format = UseDefault;
    m_margin = DefaultMargin;
    m_textColour = m_backColour = CLR_DEFAULT;
    SetFont(nullptr);
    m_grid = nullptr;
    CGridCell::OnEndEdit();
}

void CGridCell::SetText(LPCTSTR text)
{
    // With no grid, or with independent tips, the old text must be saved as the tip before m_text
    // is overwritten. Otherwise the tip follows the new text, even if it had been set separately.
    const bool tipFollows = m_grid && !m_grid->GetIndependentTitleTip();
    if (m_tipIsText && !tipFollows)
        SetTipText(m_text); // it stays as it was
    CellWatch::TextChanges(*this);
    m_text = text;
    m_tipIsText = tipFollows;
    if (Wraps())
        MeasureLines();
}

void CGridCell::SetData(LPARAM data)
{
    m_data = static_cast<int>(data);
    // What an int cannot hold: 5 leaves 0 here, while a 64-bit 0x100000002 leaves 2 in m_data and
    // 0x100000000 here. GetData joins the two by XOR.
    Keep(&Rare::farData, data ^ m_data);
}

void CGridCell::SetFormat(DWORD format)
{
    m_format = format;
    if (Wraps())
        MeasureLines();
}

void CGridCell::SetFont(const LOGFONT* font)
{
    if (font || OwnFont())
        OwnExtras().font = font ? SharedLook(*font) : nullptr;
    if (Wraps())
        MeasureLines();
}

// --- what the default cell decides ---

DWORD CGridCell::GetFormat() const
{
    if (m_format != UseDefault)
        return m_format;
    // The default cell may be asked as well; without the second test it would call itself forever.
    const CGridCellBase* standard = GetDefaultCell();
    return standard && standard != this ? standard->GetFormat() : 0;
}

UINT CGridCell::GetMargin() const
{
    if (m_margin != DefaultMargin)
        return m_margin;
    const CGridCellBase* standard = GetDefaultCell();
    return standard && standard != this ? standard->GetMargin() : 0;
}

LOGFONT* CGridCell::GetFont() const
{
    if (LOGFONT* own = OwnFont())
        return own;
    const CGridCellBase* standard = GetDefaultCell();
    return standard ? standard->GetFont() : nullptr;
}

CFont* CGridCell::GetFontObject() const
{
    if (const LOGFONT* own = OwnFont())
        return SharedFont(*own);
    const CGridCellBase* standard = GetDefaultCell();
    return standard ? standard->GetFontObject() : nullptr;
}

// --- editing ---

BOOL CGridCell::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
{
    const DWORD format = DrawingFormat();
    const DWORD side = format & DT_RIGHT ? ES_RIGHT : format & DT_CENTER ? ES_CENTER : ES_LEFT;
    return EditText(row, col, rect, GetState() & GV_STATE_MASKED ? side | ES_PASSWORD : side, id, start);
}

BOOL CGridCell::EditText(int row, int col, CRect rect, DWORD style, UINT id, UINT start)
{
    const CRect text = TextArea(rect);
    return OpenEditor(start, [&] {
        auto* editor = new CInPlaceEdit(GetGrid(), rect, style, id, row, col, GetText(), start);
        editor->KeepTextIn(text);
        return editor;
    });
}

// Whoever loses the focus to an editor may end the edit, the cell and the whole grid before the editor is there.
BOOL CGridCell::OpenEditor(UINT start, const std::function<CellEditor*()>& make)
{
    if (IsEditing()) {
        if (!(start & GRID_KEY))
            ::SendMessage(*Extras().editor, WM_CHAR, start, 0);
        return TRUE;
    }
    // The second reference, held locally, outlives the cell: a count of 1 after make() shows that
    // the cell's own is gone.
    const auto window = OwnExtras().editor = std::make_shared<HWND>();
    std::unique_ptr<CellEditor> editor(make());
    const bool isOpen = editor->Window()->m_hWnd;
    const bool isWanted = window.use_count() > 1; // else the cell has let go of it, or is gone
    // When isWanted is false, `this` may be destroyed, so only locals are used then. The
    // unique_ptr deletes just an editor that got no window.
    if (isOpen && isWanted)
        *window = editor.release()->Window()->m_hWnd;
    else if (isOpen)
        editor.release()->Abandon();
    else if (isWanted)
        CGridCell::OnEndEdit();
    // FALSE only when the window failed to open although the cell still wanted it.
    return isOpen || !isWanted;
}

CellEditor* CGridCell::Editor() const { return dynamic_cast<CellEditor*>(CGridCell::GetEditWnd()); }

CWnd* CGridCell::GetEditWnd() const { return IsEditing() ? CWnd::FromHandlePermanent(*Extras().editor) : nullptr; }

void CGridCell::EndEdit()
{
    if (CellEditor* editor = Editor())
        editor->EndEdit();
    else
        CGridCell::OnEndEdit();
}

void CGridCell::OnEndEdit()
{
    if (IsEditing())
        OwnExtras().editor.reset();
}

BOOL CGridCell::OnSetCursor()
{
    const LOGFONT* font = OwnFont();
    // An underline counts only in the cell's own font, not in the default cell's.
    const bool pointsSomewhere = (m_grid && m_grid->GetImageList() && GetImage() >= 0) || (font && font->lfUnderline);
    if (!pointsSomewhere)
        return CGridCellBase::OnSetCursor();
    SetCursor(CGridURLCell::GetHandCursor());
    return TRUE;
}
