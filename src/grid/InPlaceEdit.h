// The text editor that a cell opens over itself. It grows while the person types.
#pragma once

#include "grid/CellEditor.h"

class AFX_EXT_CLASS CInPlaceEdit : public InPlace<CEdit>
{
public:
    // start: what started the edit, as CGridCellBase::Edit gets it. A character replaces the text.
    CInPlaceEdit(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CString text, UINT start);

    void KeepTextIn(const CRect& area); // where the cell shows it, in the grid

    BOOL PreTranslateMessage(MSG*) override;

protected:
    CString Result() override;
    void OnChar(UINT, UINT, UINT);
    void OnKeyDown(UINT, UINT, UINT);
    void OnKeyUp(UINT, UINT, UINT) { Default(); } // the characters end it: an input method uses Enter and Escape itself
    DECLARE_MESSAGE_MAP()

private:
    void PlaceCaret(UINT start);
    void WidenToText();

    bool m_exitOnArrows; // not after a click: then they move the caret
    CRect m_rect;
};
