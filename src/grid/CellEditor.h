// What opens over a cell to edit it: a control of any class that is a CellEditor too. A cell type brings an editor of
// its own like this:
//
//     class CInPlaceGrade : public InPlace<CComboBox>
//     {
//     public:
//         CInPlaceGrade(CWnd* grid, const CRect& rect, UINT id, int row, int col, const CString& text, UINT start)
//             : InPlace("GRADE", row, col, text, start)
//         {
//             Create(CBS_DROPDOWNLIST | WS_CHILD | WS_VISIBLE, rect, grid, id); // and fill it
//             TakeFocus();
//         }
//
//     protected:
//         CString Result() override; // the text that it leaves in the cell
//     };
//
//     BOOL GradeCell::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
//     {
//         return OpenEditor(start, [&] { return new CInPlaceGrade(GetGrid(), rect, id, row, col, GetText(), start); });
//     }
#pragma once

#include "windows/StillThere.h"
#include "ZAMCommon.h"

// The keys that lead to another cell. An editor that needs them itself is left with Control held.
inline bool IsMoveKey(UINT key) { return (key >= VK_LEFT && key <= VK_DOWN) || key == VK_PRIOR || key == VK_NEXT; }
inline bool IsEndKey(UINT key) { return key == VK_TAB || key == VK_RETURN || key == VK_ESCAPE; }

// Reports once to its grid when it ends, then closes.
class AFX_EXT_CLASS CellEditor
{
public:
    virtual ~CellEditor() = default;

    virtual CWnd* Window() = 0;
    virtual void EndEdit(); // the editor may be gone afterwards
    void Abandon();         // closes without a word: there is no cell any more
    int GetRow() const { return m_row; }
    int GetCol() const { return m_col; }

protected:
    // kind: how IGridNotifyMsg::CellEndEdit names it; start: what started the edit, as CGridCellBase::Edit gets it
    CellEditor(const char* kind, int row, int col, const CString& text, UINT start);

    virtual CString Result() = 0;
    // Else the cell keeps what it holds, which may have changed meanwhile.
    virtual bool IsChanged(const CString& result) { return result != m_initialText; }
    // The grid takes the focus, which ends the edit: nothing of the editor may be used after it.
    void LeaveBy(UINT key);
    bool IsReleaseOfStart(UINT key); // the key that opened an editor may still be down, and its release ends nothing

    const CString m_initialText;
    UINT m_lastKey = 0;          // the key that ended the edit
    bool m_closesAtOnce = false; // else its own notices may have led to the end: it closes after them

private:
    const char* m_kind;
    int m_row, m_col;
    UINT m_startKey; // as long as it is down
    bool m_ended = false;
};

// An editor made of a control. It ends when it loses the focus, with Tab, Enter or Escape, and with the keys that lead
// to another cell while Control is held; then it deletes itself.
template <class Control> class InPlace : public Control, public CellEditor
{
public:
    CWnd* Window() override { return this; }

protected:
    using CellEditor::CellEditor;

    // The last step of opening. Whoever loses the focus may end the edit: false, and there is no window any more. An
    // editor without a window is left to whoever made it.
    bool TakeFocus()
    {
        const HWND window = this->m_hWnd;
        if (window)
            this->SetFocus();
        return m_ownsItself = IsWindow(window);
    }
    void PostNcDestroy() override
    {
        Control::PostNcDestroy();
        if (m_ownsItself)
            delete this;
    }

    void OnKillFocus(CWnd* next)
    {
        const StillThere here(this);
        this->Default();
        if (here && next != this)
            EndEdit();
    }
    void OnKeyDown(UINT key, UINT, UINT)
    {
        if (IsMoveKey(key) && GetKeyState(VK_CONTROL) < 0)
            LeaveBy(key);
        else
            this->Default();
    }
    void OnKeyUp(UINT key, UINT, UINT)
    {
        if (IsEndKey(key) && !IsReleaseOfStart(key))
            LeaveBy(key);
        else
            this->Default();
    }
    UINT OnGetDlgCode() { return DLGC_WANTALLKEYS; }
    DECLARE_MESSAGE_MAP()

private:
    bool m_ownsItself = false;
};

BEGIN_TEMPLATE_MESSAGE_MAP(InPlace, Control, Control)
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_KEYUP()
    ON_WM_GETDLGCODE()
END_MESSAGE_MAP()
