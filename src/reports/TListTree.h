// A tree of texts in a scrolling window: markers open and close its branches, items have images, colours and fonts of
// their own, and one or several can be selected. See ITListTree for what it tells. The arrow keys go through it as
// clicks do, left and right close and open a branch, and Return is a double click. One with check boxes is in
// controls/tree/XHtmlTree.h.
#pragma once

#include "drawing/Gradient.h"
#include "reports/TListTreeMgr.h"
#include "scrolling/ScrollWnd.h"
#include "windows/PressedArea.h"
#include "windows/StillThere.h"

class AFX_EXT_CLASS TListTree : public CScrollWnd, public ITListTree
{
public:
    explicit TListTree(int singleOpen = 0);
    ~TListTree() override;
    static TListTree* CreatTListTree(CWnd* parent, const RECT&, DWORD style, UINT id, int singleOpen);
    static void DeleteTListTree(TListTree*);

    void ReSize(const RECT*, int repaint) override;
    void SetMessageHandle(HWND, UINT doubleClickMessage, UINT clickMessage) override;
    void Clear(int redraw) override;

    // --- items ---
    ITListTreeItem* AddItem(ITListTreeItem* parent, int redraw) override;
    int SetOpenList(ITListTreeItem*, int open, int recursive) override;
    void DeleteItem(ITListTreeItem*, int redraw) override;
    int GoToItem(ITListTreeItem*) override;
    int SetSelectItem(ITListTreeItem*) override;
    ITListTreeItem* GetSelectItem() override;
    TListTreeItem* AddItem(TListTreeItem* parent, int redraw);
    int SetOpenList(TListTreeItem*, int open, int recursive);
    void DeleteItem(TListTreeItem*, int redraw);
    int GoToItem(TListTreeItem*);
    int SetSelectItem(TListTreeItem*);
    std::vector<TListTreeItem*> GetMultSelected() const { return m_selection; }     // in the order of selecting
    TListTreeItem* FindItem(const char* text, TListTreeItem* start, int matchCase); // start or below; null: anywhere
    TListTreeMgr* GetTreeMgr() const { return m_items.get(); }
    int GetTreeHigh() const { return m_items->Height(); }
    int GetTreeWidth() const { return m_items->Width(); }

    // --- looks; those without an answer do not repaint ---
    // Square images side by side, from a resource or a file. The old ones go in any case.
    bool SetImageList(UINT bitmapId, int size, int grow, COLORREF mask);
    bool SetImageList(const std::string& path, int size, int count, COLORREF mask);
    void SetBackColor(COLORREF first, COLORREF second, EGradientType);
    void SetIconType(int type) { m_markerType = type; } // 0 plus and minus, 1 triangles
    void SetbMultSelect(bool several) { m_several = several; }

    BOOL PreTranslateMessage(MSG*) override;
    virtual int HideLine(bool hide);

protected:
    void PreSubclassWindow() override;
    void OnDraw(CDC*) override;
    void OnInitialUpdate() override;

    long SendNotify(int code, ITListTreeItem*);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnPaint();
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint);
    void OnRButtonDown(UINT keys, CPoint);
    UINT OnGetDlgCode() { return DLGC_WANTARROWS; }
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnSetFocus(CWnd*) { ShowFocus(true); }
    void OnKillFocus(CWnd*);
    DECLARE_MESSAGE_MAP()

private:
    friend class TListTreeItem;
    friend class TListTreeMgr;
    bool IsGradient() const { return m_backColours[0] != m_backColours[1]; }
    int RowWidth() const;
    int WidthSeen() const;             // what nobody has seen yet is not measured
    void Forget(const TListTreeItem*); // it goes with all below it; null: all do
    void AdjustScroll();
    bool TakeImages(CBitmap&, int size, int grow, COLORREF mask);

    void SetSelection(std::vector<TListTreeItem*>);
    void ShowFocus(bool here);
    std::vector<TListTreeItem*> Range(TListTreeItem* from, TListTreeItem* to) const;
    std::vector<TListTreeItem*> Selected(TListTreeItem* hit, bool shift, bool control) const;
    bool NotePress(CPoint); // whether it is on a marker
    bool Toggle(const TListTreeItem::Watch&, bool toggles, const StillThere&);
    void Press(TListTreeItem*, bool toggles, UINT keys, CPoint);
    void PressTwice(TListTreeItem*, UINT keys, CPoint);
    const TListTreeMgr::Row* FocusRow() const; // null: nothing is shown
    TListTreeItem* ItemAfter(UINT key) const;
    void BringIntoSight(const TListTreeItem&);

    CImageList m_markers; // pairs: closed, open
    CImageList m_images;
    int m_imageSize = 0;
    std::unique_ptr<TListTreeMgr> m_items = std::make_unique<TListTreeMgr>(this);
    TListTreeItem* m_openItem = nullptr; // the one branch of a single-open tree
    HWND m_messageWindow = nullptr;
    UINT m_doubleClickMessage = ~0U, m_clickMessage = ~0U;
    const int m_singleOpen;
    int m_markerType = 0;
    bool m_hidesLines = false;
    bool m_several = false; // may be selected
    bool m_shiftDown = false, m_controlDown = false;
    std::vector<TListTreeItem*> m_selection; // in the order of selecting
    TListTreeItem* m_marked = nullptr;       // looks selected since a double click, and may not be
    TListTreeItem* m_pressed = nullptr;
    PressedArea m_pressedArea;
    COLORREF m_backColours[2] = {0xFFFFFF, 0xFFFFFF};
    EGradientType m_gradient = GRADIENT_HORIZONTAL;
    CPoint m_paintedAt {0, 0}; // where the page stood then
};
