// A combo box that drops a tree, with check boxes if you like. Its items are named by their paths:
//
//     m_sector.SetHasCheckboxes(TRUE);
//     m_sector.Create(rect, 200, 300, this, kSector);
//     m_sector.AddString("沪深/金融/银行"); // makes what is missing
//
// The parent hears of it as of a combo box, by WM_COMMAND with the codes CBN_..., and of check boxes with
// CheckNotification. The focus stays in the field while the tree is open.
#pragma once

#include "controls/combotree/ComboTreeDropList.h"
#include "controls/combotree/ComboTreeParts.h"

class AFX_EXT_CLASS ComboTree : public CWnd
{
    friend class ComboTreeDropList;
    friend class ComboTreeEdit;
    friend class ComboTreeButton;
    friend class ComboTreeHook;

public:
    static constexpr UINT CheckNotification = 0x88F3;
    ComboTree();
    ~ComboTree() override;
    BOOL SetHasCheckboxes(BOOL); // before Create; FALSE: too late
    BOOL GetHasCheckboxes() const { return m_hasBoxes; }
    BOOL Create(const RECT&, int droppedWidth, int droppedHeight, CWnd* parent, UINT id);
    BOOL SubclassDlgItem(UINT id, CWnd* parent); // takes the place of a dialog's combo box

    // Posted on a double click, with these two values, and on a click on a check box, with the item in lParam.
    void RegisterLListTreeDblClkMsg(HWND, UINT message, UINT wParam, LPARAM lParam);
    void RegisterListTreeCheckMsg(HWND, UINT message, UINT wParam, LPARAM lParam);

    // --- the field ---
    void SetWindowTextA(LPCSTR);
    CString GetWindowTextA() const;

    // --- items ---
    char GetPathDelimiter() const { return m_tree.GetPathDelimiter(); }
    void SetPathDelimiter(char delimiter) { m_tree.SetPathDelimiter(delimiter); }
    HTREEITEM AddString(LPCSTR path) { return m_tree.AddString(path); } // null when it was there already
    HTREEITEM FindString(LPCSTR path, HTREEITEM start) { return m_tree.FindString(path, start); }
    HTREEITEM SelectString(LPCSTR path, HTREEITEM start); // the field shows the item's text, or none
    int DeleteString(HTREEITEM);                          // -1: there is none
    void ResetContent();
    HTREEITEM GetCurSel() const { return m_tree.GetSelectedItem(); }
    int GetLBText(HTREEITEM, CString&) const; // -1: it has none
    int SetItemData(HTREEITEM item, DWORD_PTR data) { return m_tree.SetItemData(item, data) ? 0 : CB_ERR; }
    DWORD_PTR GetItemData(HTREEITEM item) const { return m_tree.GetItemData(item); }
    CString GetTreePath(HTREEITEM item) const { return m_tree.GetTreePath(item); }
    CString GetCurrentTreePath() const { return m_tree.GetCurrentTreePath(); }

    // --- walking the tree; null at the end ---
    HTREEITEM FindChildItemData(DWORD_PTR data, HTREEITEM parent) { return m_tree.FindChildItemData(data, parent); }
    HTREEITEM FindChildItem(LPCSTR text, HTREEITEM parent) { return m_tree.FindChildItem(text, parent); }
    HTREEITEM GetLastItem(HTREEITEM item) const { return m_tree.GetLastItem(item); }
    HTREEITEM GetNextItem(HTREEITEM item) const { return m_tree.GetNextItem(item); }
    HTREEITEM GetPrevItem(HTREEITEM item) const { return m_tree.GetPrevItem(item); }
    HTREEITEM GetLastSibling(HTREEITEM item) const { return m_tree.GetLastSibling(item); }
    void CollapseBranch(HTREEITEM item) { m_tree.CollapseBranch(item); }
    void ExpandBranch(HTREEITEM item) { m_tree.ExpandBranch(item); }
    void CollapseAllSiblings(HTREEITEM item) { m_tree.CollapseAllSiblings(item); }

    // --- check boxes ---
    BOOL SetCheck(HTREEITEM, BOOL check);                                           // the whole branch
    BOOL IsItemChecked(HTREEITEM item) const { return m_tree.IsItemChecked(item); } // not when only partly
    HTREEITEM GetFirstCheckedItem() const { return m_tree.GetFirstCheckedItem(); }
    HTREEITEM GetNextCheckedItem(HTREEITEM item) const { return m_tree.GetNextCheckedItem(item); }
    HTREEITEM GetPrevCheckedItem(HTREEITEM item) const { return m_tree.GetPrevCheckedItem(item); }

    // --- opening and closing ---
    void ShowDropDown(BOOL show);
    void ShowTree();
    void HideTree();
    BOOL GetDroppedState() const { return m_dropped; }
    int SetDroppedWidth(UINT);
    int SetDroppedHeight(UINT);
    int GetDroppedWidth() const { return m_droppedWidth; }
    int GetDroppedHeight() const { return m_droppedHeight; }
    void GetDroppedControlRect(LPRECT) const; // on the screen

    ComboTreeDropList& GetTree() { return m_tree; }
    ComboTreeEdit& GetEdit() { return m_edit; }
    ComboTreeButton& GetDropDownButton() { return m_button; }

    BOOL PreTranslateMessage(MSG*) override;

protected:
    BOOL OnCommand(WPARAM, LPARAM) override;
    LRESULT SendParentComboMessage(UINT code) const;
    CRect CalculateDroppedRect() const;
    void OnDropdownButton();
    void OnSelection(); // the person takes the selected item
    void OnCancel();    // the person leaves it as it was
    void OnKeyDropdownInactive(const MSG&);
    void OnKeyDropdownActive(const MSG&);
    BOOL IsEditHighlightOn() const;

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    void OnMove(int x, int y);
    void OnShowWindow(BOOL show, UINT why);
    void OnEnable(BOOL);
    void OnSetFocus(CWnd*);
    void OnKillFocus(CWnd*);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    BOOL OnMouseWheel(UINT keys, short delta, CPoint);
    UINT OnGetDlgCode();
    DECLARE_MESSAGE_MAP()

private:
    struct Notice
    {
        HWND window = nullptr;
        UINT message = 0;
        WPARAM wParam = 0;
        LPARAM lParam = 0;
    };
    CRect ButtonRect() const;
    CRect EditRect() const;
    void DisplayTree();
    void RepaintParts();
    bool IsPart(HWND) const;
    void Leave();            // something else happens: closes without a choice
    void MoveOn();           // by the Tab key
    UINT KeysWanted() const; // of a dialog that it stands in
    void PostDblClick() const;
    void PostCheck(HTREEITEM) const;

    Notice m_dblClick, m_check;
    ComboTreeDropList m_tree;
    ComboTreeEdit m_edit;
    ComboTreeButton m_button;
    ComboTreeHook m_parentHook, m_frameHook;
    CString m_beginPath; // of the selection when the tree was opened
    int m_droppedWidth = 200, m_droppedHeight = 200;
    BOOL m_dropped = FALSE, m_hasBoxes = FALSE;
    bool m_ending = false;    // the parent is being told
    bool m_leavesKey = false; // the present one is the dialog's
};
