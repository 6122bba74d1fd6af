// The text editor that a cell opens over itself. It grows while the person types, reports once to its grid when it
// ends, and then destroys and deletes itself.
#pragma once

#include "grid/GridItem.h"

class AFX_EXT_CLASS CInPlaceEdit : public CEdit
{
public:
    // start: what started the edit, as CGridCellBase::Edit gets it. A character replaces the text.
    // Without a window it could not open, and stays the caller's.
    CInPlaceEdit(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CString text, UINT start);

    void EndEdit();

    BOOL PreTranslateMessage(MSG*) override;

protected:
    void PostNcDestroy() override;
    void OnKillFocus(CWnd*);
    void OnChar(UINT, UINT, UINT);
    void OnKeyDown(UINT, UINT, UINT);
    UINT OnGetDlgCode() { return DLGC_WANTALLKEYS; }
    DECLARE_MESSAGE_MAP()

private:
    void PlaceCaret(UINT start);
    void LeaveBy(UINT key);
    void WidenToText();

    int m_row, m_col;
    CString m_initialText; // Escape brings it back
    UINT m_lastKey = 0;    // the key that ended the edit
    bool m_exitOnArrows;   // not after a click: then they move the caret
    CRect m_rect;
    BOOL m_open = FALSE;
    bool m_ending = false;
};
