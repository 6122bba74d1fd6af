// A tree whose items have colours, letters and notes of their own, can be disabled, and can have check boxes. With
// smart check boxes a parent is checked when all under it is.
//
//     tree.Create(WS_CHILD | WS_VISIBLE | TVS_HASBUTTONS | TVS_LINESATROOT, rect, this, kTree);
//     tree.Initialize(TRUE, TRUE).SetSmartCheckBox(TRUE); // check boxes, tool tips
//     const HTREEITEM banks = tree.InsertItem("银行");
//     tree.SetCheck(tree.InsertItem("浦发银行", banks), TRUE);
//
// It sends its parent, or without one its owner, WM_XHTMLTREE_... (RegisteredMessages.h) with an XHTMLTREENOTIFY in
// wParam, also of a check that the host sets. A branch may be filled in WM_XHTMLTREE_ITEM_EXPANDED: it opens, or
// closes, right after that.
#pragma once

#include "controls/tree/HtmlTreeData.h"
#include "scrolling/SkinScrollBar.h"

struct XHTMLTREENOTIFY
{
    HWND hwndFrom;
    UINT nCtrlId;
    HTREEITEM hItem;
};

// The pictures of check boxes, in the order of the state images.
AFX_EXT_CLASS BOOL CreateCheckboxImageList(CDC*, CImageList*, int size, COLORREF background);

class AFX_EXT_CLASS CXHtmlTree : public CTreeCtrl
{
    DECLARE_DYNAMIC(CXHtmlTree)
public:
    CXHtmlTree();
    ~CXHtmlTree() override;
    CXHtmlTree& Initialize(BOOL checkBoxes, BOOL toolTips); // empties it; once it has a window

    // --- items; one that is not there answers FALSE, 0 or nothing ---
    HTREEITEM InsertItem(LPTVINSERTSTRUCT, XHTMLTREEDATA* looks = nullptr); // its flags and colours, not its texts
    HTREEITEM InsertItem(UINT mask, LPCTSTR text, int image, int selectedImage, UINT state, UINT stateMask, LPARAM data,
                         HTREEITEM parent, HTREEITEM after);
    HTREEITEM InsertItem(LPCTSTR text, HTREEITEM parent = TVI_ROOT, HTREEITEM after = TVI_LAST);
    HTREEITEM InsertItem(LPCTSTR text, int image, int selectedImage, HTREEITEM parent = TVI_ROOT,
                         HTREEITEM after = TVI_LAST);
    HTREEITEM InsertSeparator(HTREEITEM after); // in an open item: as its first child; null: above all
    BOOL DeleteItem(HTREEITEM);                 // with all under it
    BOOL DeleteAllItems();
    XHTMLTREEDATA* GetItemDataStruct(HTREEITEM) const; // good as long as the item is
    CString GetItemText(HTREEITEM, BOOL strip = FALSE) const;
    BOOL SetItemText(HTREEITEM, LPCTSTR);
    COLORREF GetItemTextColor(HTREEITEM) const;
    COLORREF SetItemTextColor(HTREEITEM, COLORREF);
    COLORREF GetItemTextBkColor(HTREEITEM) const;
    COLORREF SetItemTextBkColor(HTREEITEM, COLORREF);
    BOOL GetItemBold(HTREEITEM) const;
    BOOL SetItemBold(HTREEITEM, BOOL);
    CXHtmlTree& SetItemNote(HTREEITEM, LPCTSTR note, int width = 0);
    CString GetItemNote(HTREEITEM, BOOL strip = FALSE) const;
    int GetItemNoteWidth(HTREEITEM) const;
    BOOL IsEnabled(HTREEITEM) const;
    BOOL EnableItem(HTREEITEM, BOOL);
    BOOL EnableBranch(HTREEITEM, BOOL);
    BOOL IsSeparator(HTREEITEM) const;
    BOOL GetItemRect(HTREEITEM, LPRECT, BOOL textOnly) const;
    void RedrawItem(HTREEITEM);

    // --- check boxes ---
    BOOL GetCheck(HTREEITEM) const;
    BOOL IsChecked(HTREEITEM item) const { return GetCheck(item); }
    CXHtmlTree& SetCheck(HTREEITEM, BOOL = TRUE);
    CXHtmlTree& SetCheckChildren(HTREEITEM, BOOL);     // all that is enabled under it, and nobody is told
    CXHtmlTree& SetItemStateChildren(HTREEITEM, BOOL); // only itself, as if all under it were so too
    void CheckAll(BOOL);
    HTREEITEM GetFirstCheckedItem() const;
    HTREEITEM GetNextCheckedItem(HTREEITEM) const;
    HTREEITEM GetPrevCheckedItem(HTREEITEM) const;
    int GetCheckedCount() const;
    int GetChildrenCheckedCount(HTREEITEM) const; // null: the first item
    int GetChildrenCount(HTREEITEM) const;
    int GetChildrenDisabledCount(HTREEITEM) const;
    int GetSeparatorCount(HTREEITEM) const;
    int IncrementChildren(HTREEITEM, int more); // these two: of its record alone; the new count
    int IncrementSeparators(HTREEITEM, int more);
    int GetStateImage(HTREEITEM) const;
    BOOL CreateCheckboxImages();

    // --- selection and walking; the order is that of the rows when all is open ---
    BOOL SelectItem(HTREEITEM);
    BOOL IsSelected(HTREEITEM item) const { return item && GetSelectedItem() == item; }
    HTREEITEM GetNextItem(HTREEITEM) const;
    HTREEITEM GetNextItem(HTREEITEM item, UINT code) const { return CTreeCtrl::GetNextItem(item, code); }
    HTREEITEM GetPrevItem(HTREEITEM) const;
    HTREEITEM GetLastItem(HTREEITEM) const; // the last under it; null: of the tree
    int GetIndentLevel(HTREEITEM) const;
    BOOL GetItemPath(HTREEITEM, CStringArray& texts, CPtrArray& items) const;
    HTREEITEM IsOverItem(LPPOINT = nullptr) const; // none: where the pointer is
    virtual HTREEITEM FindItem(CString& text, BOOL matchCase, BOOL down, BOOL wholeWord, BOOL wrap, HTREEITEM start);
    virtual BOOL IsFindValid(HTREEITEM) { return TRUE; }
    virtual BOOL OnToolTipText(UINT id, NMHDR*, LRESULT*);

    // --- open and closed ---
    BOOL Expand(HTREEITEM, UINT code);
    void ExpandBranch(HTREEITEM);
    void CollapseBranch(HTREEITEM);
    void ExpandAll();
    void CollapseAll();
    BOOL IsExpanded(HTREEITEM) const;
    BOOL GetHasBeenExpanded(HTREEITEM) const;

    // --- options ---
    CXHtmlTree& SetReadOnly(BOOL on) { return m_bReadOnly = on, *this; }
    BOOL GetReadOnly() const { return m_bReadOnly; }
    CXHtmlTree& SetSmartCheckBox(BOOL);
    BOOL GetSmartCheckBox() const { return m_bSmartCheckBox; }
    CXHtmlTree& SetHasCheckBoxes(BOOL on) { return m_bCheckBoxes = on, *this; }
    BOOL GetHasCheckBoxes() const { return m_bCheckBoxes; }
    CXHtmlTree& SetSelectFollowsCheck(BOOL on) { return m_bSelectFollowsCheck = on, *this; }
    BOOL GetSelectFollowsCheck() const { return m_bSelectFollowsCheck; }
    CXHtmlTree& SetImages(BOOL on) { return m_bImages = on, *this; }
    BOOL GetImages() const { return m_bImages; }
    CXHtmlTree& SetDisplayToolTips(BOOL on) { return m_bToolTips = on, *this; }
    BOOL GetDisplayToolTips() const { return m_bToolTips; }
    CXHtmlTree& SetDefaultTipWidth(int width) { return m_nDefaultTipWidth = width, *this; }
    int GetDefaultTipWidth() const;
    CToolTipCtrl* GetToolTips() const { return m_pToolTip.get(); }
    CToolTipCtrl* SetToolTips(CToolTipCtrl* tips) // the tree's from now on; the one before is the caller's
    {
        CToolTipCtrl* const before = m_pToolTip.release();
        m_pToolTip.reset(tips);
        return before;
    }
    void CreateToolTipsForTree();

    // --- kept for the host, and no more ---
    CXHtmlTree& SetHtml(BOOL on) { return m_bHtml = on, *this; }
    BOOL GetHtml() const { return m_bHtml; }
    CXHtmlTree& SetStripHtml(BOOL on) { return m_bStripHtml = on, *this; }
    BOOL GetStripHtml() const { return m_bStripHtml; }
    CXHtmlTree& SetUseLogfont(BOOL on) { return m_bLogfont = on, *this; }
    BOOL GetUseLogfont() const { return m_bLogfont; }
    CXHtmlTree& SetLogfont(const LOGFONT* font) { return m_lf = font ? *font : m_lf, *this; }
    LOGFONT* GetLogfont() { return &m_lf; }
    CXHtmlTree& SetDragOps(DWORD operations) { return m_dwDragOps = operations, *this; }
    DWORD GetDragOps() const { return m_dwDragOps; }
    CXHtmlTree& SetDropCursors(UINT first, UINT second, UINT third) // their resources
    {
        m_nDropCursors[0] = first;
        m_nDropCursors[1] = second;
        m_nDropCursors[2] = third;
        return *this;
    }
    int GetXmlCount() const { return m_nXmlCount; }

    // --- helpers for hosts that drag items ---
    HCURSOR SetCursor(HCURSOR); // the one before
    static BOOL GetBit(DWORD value, DWORD bit) { return (value & bit) != 0; }
    static void SetBit(DWORD& value, DWORD bit, BOOL on) { value = on ? value | bit : value & ~bit; }

    // --- colours; 0xFFFFFFFF: the system's ---
    COLORREF SetBkColor(COLORREF);
    COLORREF GetBkColor() const { return m_crCustomWindow; }
    COLORREF SetTextColor(COLORREF);
    COLORREF GetTextColor() const { return m_crCustomText; }
    COLORREF SetInsertMarkColor(COLORREF colour)
    {
        m_crInsertMark = colour == kNoTreeColour ? GetSysColor(COLOR_HIGHLIGHT) : colour;
        return CTreeCtrl::SetInsertMarkColor(m_crInsertMark);
    }
    COLORREF GetInsertMarkColor() const { return m_crInsertMark; }
    CXHtmlTree& SetSeparatorColor(COLORREF);
    COLORREF GetSeparatorColor() const { return m_crSeparator; }
    BOOL EnableWindow(BOOL = TRUE);
    static COLORREF GetDisabledColor(COLORREF);

protected:
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    void PreSubclassWindow() override;
    BOOL PreTranslateMessage(MSG*) override;
    BOOL OnCommand(WPARAM, LPARAM) override;
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    void OnSysColorChange();
    BOOL OnEraseBkgnd(CDC*);
    void OnLButtonDown(UINT, CPoint);
    void OnMouseMove(UINT, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    LRESULT OnMakeToolTips(WPARAM, LPARAM);
    BOOL OnItemExpanding(NMHDR*, LRESULT*);
    BOOL OnCustomDraw(NMHDR*, LRESULT*);
    BOOL OnClick(NMHDR*, LRESULT*);
    BOOL OnDblclk(NMHDR*, LRESULT*);
    BOOL OnSelchanging(NMHDR*, LRESULT*);
    BOOL OnSelchanged(NMHDR*, LRESULT*);
    BOOL OnBeginlabeledit(NMHDR*, LRESULT*);
    BOOL OnEndlabeledit(NMHDR*, LRESULT*);
    DECLARE_MESSAGE_MAP()

    // --- for derived classes ---
    void SetColors(); // from the system's and those that the host chose
    int DrawItemText(CDC*, HTREEITEM, const CString&, COLORREF text, COLORREF textBack, COLORREF back,
                     CRect&); // its end
    int DrawSeparator(CDC*, HTREEITEM, COLORREF line, COLORREF back, CRect&);
    void SetHotItem(HTREEITEM, UINT hitFlags); // whose check box is under the pointer
    BOOL IsOverAnchor(HTREEITEM, CPoint, CRect* area = nullptr) const;
    int SetCheckParent(HTREEITEM, int delta); // more are checked under it; how many more that are for its own parent
    void AdjustEditRect();
    BOOL PreDisplayToolTip(BOOL display, CString& text); // whether there is something to say
    LRESULT SendRegisteredMessage(UINT message, HTREEITEM, LPARAM);

    UINT m_nDropCursors[3] {};
    HCURSOR m_hDropCursors[3] {}; // those that are loaded end with the tree
    int m_nXmlCount = 0;

private:
    static constexpr int kNoImage = 65534;               // past all images
    static constexpr UINT kMakeToolTips = WM_USER + 100; // posted by a paint: the host hears of them

    bool HasRecord(HTREEITEM item) const { return GetItemDataStruct(item) != nullptr; }
    std::vector<HTREEITEM> Branch(HTREEITEM) const; // the item and all under it, parents first; null: all items
    std::vector<HTREEITEM> TopLevel() const;
    void SetWindowColors(); // as it is enabled or not
    void ShowBackground();
    void ShowState(HTREEITEM);
    void SetLinkItem(HTREEITEM);
    struct Counts
    {
        int children = 0, checked = 0, separators = 0;
    };
    Counts CountsOf(HTREEITEM) const;               // with itself
    void FollowChildren(HTREEITEM, XHTMLTREEDATA&); // a parent is checked when all under it is
    void Recount(const std::vector<HTREEITEM>& branch);
    void Add(const Counts&, HTREEITEM parent); // and to all above it
    BOOL NextCheck(HTREEITEM) const;           // what a click makes of it
    bool MoveSelection(UINT key);
    void RepaintItem(HTREEITEM);
    template <class T> T Change(HTREEITEM, T XHTMLTREEDATA::*, T value); // answers the value before
    void DrawItem(CDC*, HTREEITEM);

    std::unordered_map<HTREEITEM, std::unique_ptr<XHTMLTREEDATA>> m_records;
    BOOL m_bReadOnly = FALSE, m_bSmartCheckBox = FALSE, m_bCheckBoxes = FALSE, m_bSelectFollowsCheck = TRUE,
         m_bImages = TRUE, m_bToolTips = FALSE, m_bTipsPending = TRUE;
    HTREEITEM m_hHotItem = nullptr, m_hLinkItem = nullptr; // whose check box or link is under the pointer
    HTREEITEM m_hLastSelected = nullptr;                   // that the parent was told of
    CImageList m_stateImages;
    std::unique_ptr<CToolTipCtrl> m_pToolTip;
    int m_nToolCount = 0, m_nDefaultTipWidth = 0, m_nScrollAtEdit = 0;
    COLORREF m_crCustomWindow = kNoTreeColour, m_crCustomText = kNoTreeColour;
    COLORREF m_crWindow = 0, m_crWindowText = 0, m_crGrayText = 0, m_crHighlight = 0, m_crHighlightText = 0,
             m_crSeparator = 0;
    COLORREF m_crInsertMark = 0;
    BOOL m_bHtml = TRUE, m_bStripHtml = FALSE, m_bLogfont = FALSE;
    LOGFONT m_lf {};
    DWORD m_dwDragOps = 0x27;
    HCURSOR m_hCursor = nullptr; // the last one set
    ScrollBarSkin m_skin;
};
