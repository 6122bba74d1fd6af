// The tree that a combo tree drops. Its items are named by paths, "沪深/金融/银行", and can have check boxes that agree
// with those above and below them. The combo offers what the owner needs of it.
#pragma once

#include "controls/combotree/ComboTreeTip.h"

class ComboTree;

class AFX_EXT_CLASS ComboTreeDropList : public CTreeCtrl
{
    friend class ComboTree;

protected:
    enum CheckType { Check, Uncheck, Toggle, Refresh };
    enum CheckState : UINT { NoBox, Unchecked, Checked, PartlyChecked }; // an item's state image

    void SetCombo(ComboTree* combo) { m_combo = combo; }
    ComboTree* GetCombo() const { return m_combo; }
    char GetPathDelimiter() const { return m_delimiter; }
    void SetPathDelimiter(char delimiter) { m_delimiter = delimiter; }

    // --- paths ---
    void SplitPath(const CString& path, CString& first, CString& rest) const;
    HTREEITEM MatchSibling(HTREEITEM start, const CString& text);
    // Also how far it came: the last item that matched, the segment that did not, and what follows it.
    HTREEITEM FindString(HTREEITEM start, const CString& path, HTREEITEM& last, CString& first, CString& rest);
    HTREEITEM FindString(const CString& path, HTREEITEM start); // among the start's siblings; null: from the top
    HTREEITEM SelectString(LPCSTR path, HTREEITEM start);
    HTREEITEM AddString(LPCSTR path); // null when it was there already
    HTREEITEM DropListAddItem(HTREEITEM start, const CString& path);
    CString GetTreePath(HTREEITEM) const;
    CString GetCurrentTreePath() const { return GetTreePath(GetSelectedItem()); }

    // --- walking; null at the end ---
    using CTreeCtrl::GetNextItem;
    HTREEITEM FindChildItemData(DWORD_PTR data, HTREEITEM parent) const; // null: among the root items
    HTREEITEM FindChildItem(LPCSTR text, HTREEITEM parent);
    HTREEITEM GetNextItem(HTREEITEM) const; // as they stand below each other, whether open or not
    HTREEITEM GetPrevItem(HTREEITEM) const;
    HTREEITEM GetLastItem(HTREEITEM branch) const;
    HTREEITEM GetLastSibling(HTREEITEM) const;
    void ExpandBranch(HTREEITEM);
    void CollapseBranch(HTREEITEM);
    void CollapseAllSiblings(HTREEITEM);

    // --- check boxes ---
    BOOL SetCheck(HTREEITEM, CheckType);
    void SetChildState(HTREEITEM branch, UINT state);
    void SetParentState(HTREEITEM);
    UINT GetCheckState(HTREEITEM item) const { return GetItemState(item, TVIS_STATEIMAGEMASK) >> 12; }
    BOOL IsItemChecked(HTREEITEM) const;
    HTREEITEM GetFirstCheckedItem() const;
    HTREEITEM GetNextCheckedItem(HTREEITEM) const; // what lies under an unchecked item is passed over
    HTREEITEM GetPrevCheckedItem(HTREEITEM) const;

    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
    int OnCreate(LPCREATESTRUCT);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint);
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnActivateApp(BOOL active, DWORD thread);
    UINT OnGetDlgCode() { return DLGC_WANTARROWS | DLGC_WANTALLKEYS | DLGC_WANTCHARS; }
    int OnMouseActivate(CWnd*, UINT, UINT) { return MA_NOACTIVATE; } // the combo stays the active one
    DECLARE_MESSAGE_MAP()

private:
    bool HasBoxes() const;
    HTREEITEM NextChecked(HTREEITEM from) const;
    HTREEITEM Insert(const CString& text, HTREEITEM parent);
    void UpdateParents(HTREEITEM parent);

    // What is known of an item's children, so that thousands of them are no walk each time. It follows what the tree is
    // told, whoever tells it.
    struct Level
    {
        std::unordered_map<std::string, HTREEITEM> byText; // the first one with it
        bool hasTwins = false;
        int count = 0, inState[PartlyChecked + 1] {};
    };
    Level& LevelOf(HTREEITEM parent);
    Level* KnownLevel(HTREEITEM parent);
    void Enter(Level&, HTREEITEM);
    void OnInserted(HTREEITEM);
    void OnDeleting(HTREEITEM);
    LRESULT ChangeItem(const TVITEM&, WPARAM, LPARAM);

    ComboTree* m_combo = nullptr;
    char m_delimiter = '/';
    std::unordered_map<HTREEITEM, Level> m_levels; // by their parent, null for the root items
    ComboTreeTip m_tip;
    CImageList m_checkImages;
};
