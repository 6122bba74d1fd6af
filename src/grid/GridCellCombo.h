// A cell that is edited by a drop-down list, and that list.
#pragma once

#include "grid/CellEditor.h"
#include "grid/GridCell.h"

class AFX_EXT_CLASS CGridCellCombo : public CGridCell
{
    DECLARE_DYNCREATE(CGridCellCombo)
public:
    void SetOptions(const CStringArray&);
    std::vector<CString> GetOptions();
    void SetStyle(DWORD style) { m_style = style; }
    DWORD GetStyle() { return m_style; }

    BOOL Edit(int row, int col, CRect rect, CPoint point, UINT id, UINT start) override;
    CWnd* GetEditWnd() const override; // the list's text box, where it has one
    CSize GetCellExtent(CDC*) override;
    BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE) override;

protected:
    CStringArray m_options;
    DWORD m_style = CBS_DROPDOWN; // or CBS_DROPDOWNLIST: choose only
};

// The text box inside the list; it hands the keys that end an edit, and the loss of the focus, to the list.
class AFX_EXT_CLASS CComboEdit : public CEdit
{
public:
    BOOL PreTranslateMessage(MSG*) override;

protected:
    void OnKillFocus(CWnd*);
    void OnKeyDown(UINT, UINT, UINT);
    void OnKeyUp(UINT, UINT, UINT);
    DECLARE_MESSAGE_MAP()
};

class AFX_EXT_CLASS CInPlaceList : public InPlace<CComboBox>
{
public:
    static constexpr int EditId = 1001; // of the text box

    // start: what started the edit, as CGridCellBase::Edit gets it
    CInPlaceList(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CStringArray& options, CString text,
                 UINT start);

protected:
    CString Result() override;
    int GetDropWidth();
    void OnKillFocus(CWnd*);
    void OnDropDown();
    void OnSelChange();
    HBRUSH CtlColor(CDC*, UINT) { return nullptr; }
    DECLARE_MESSAGE_MAP()

private:
    void ShowInitialText();
    void PlaceCaret(UINT start);

    CComboEdit m_edit;
    bool m_choosesOnly; // no text box
    bool m_chosen = false;
};
