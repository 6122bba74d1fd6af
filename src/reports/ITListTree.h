// What a host sees of the tree list and its items, and how it gets one. The tree owns its items; a pointer to one is
// good until the item is deleted.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS ITListTreeItem
{
public:
    virtual ~ITListTreeItem() = default;
    virtual void SetText(const char*) = 0;
    virtual void SetHight(int) = 0;                  // 10 to 999 pixels; else it stays
    virtual void SetImage(int open, int closed) = 0; // in the tree's list; -1: none, or for closed: the same
    virtual void SetUnFocusTextClr(COLORREF) = 0;    // of a selected item while the tree has not the focus
    virtual void SetUnFocusBackClr(COLORREF) = 0;
    virtual void SetFont(const LOGFONT*) = 0; // null: the device's
    virtual void SetData(long) = 0;           // the host's
    virtual CString GetText() const = 0;
    virtual int GetOpen() const = 0;
    virtual int GetHight() const = 0;
    virtual int GetSelect() const = 0;
    virtual int GetFocus() const = 0; // selected, and the tree has the focus
    virtual int GetHide() const = 0;  // its parent is closed
    virtual int GetImage(bool open) const = 0;
    virtual ITListTreeItem* GetChild() const = 0; // the first
    virtual ITListTreeItem* GetParent() const = 0;
    virtual ITListTreeItem* GetSibling() const = 0; // the next; a root has none
    virtual COLORREF GetUnFocusTextClr() const = 0;
    virtual COLORREF GetUnFocusBackClr() const = 0;
    virtual LOGFONT* GetFont() = 0;
    virtual CFont* GetFontObject() = 0; // good until another item is asked
    virtual HWND GetMessageHandle() const = 0;
    virtual long GetData() const = 0;
    virtual int GetDepth() const = 0; // 0 for a root
    virtual int GetWidth(CDC* = nullptr) = 0;
    virtual CRect GetCurRect() const = 0;                    // its row, in the document; empty while it is hidden
    virtual int InImageRect(CPoint) const = 0;               // on the marker that opens and closes it
    virtual void SetTextClr(COLORREF, int selected = 0) = 0; // selected: while the tree has the focus
    virtual void SetBackClr(COLORREF, int selected = 0) = 0; // unselected items are not filled
    virtual COLORREF GetTextClr(int selected = 0) const = 0;
    virtual COLORREF GetBackClr(int selected = 0) const = 0;
    virtual int SetBold(int) = 0; // 0 without a font
    virtual int IsParent() const = 0;
    virtual int IsRoot() const = 0;
};

class AFX_EXT_CLASS ITListTree
{
public:
    virtual ~ITListTree() = default;
    virtual void ReSize(const RECT*, int repaint) = 0;
    virtual ITListTreeItem* AddItem(ITListTreeItem* parent, int redraw) = 0; // the last below it; null: a root
    virtual int SetOpenList(ITListTreeItem*, int open, int recursive) = 0;   // repaints nothing
    virtual void DeleteItem(ITListTreeItem*, int redraw) = 0;                // with all below it
    virtual int GoToItem(ITListTreeItem*) = 0;                               // opens the way, scrolls there, selects it
    // The window gets WM_NOTIFY with the record below, and as item messages the item in wParam. Items made before keep
    // the window that they had.
    virtual void SetMessageHandle(HWND, UINT doubleClickMessage, UINT clickMessage) = 0;
    virtual void Clear(int redraw) = 0;
    virtual ITListTreeItem* GetSelectItem() = 0; // the last one; null where several may be selected
    virtual int SetSelectItem(ITListTreeItem*) = 0;
};

constexpr UINT LISTTREE_OPENED = 0U - 1100, LISTTREE_RIGHT_PRESSED = 0U - 1101, LISTTREE_CLOSED = 0U - 1102,
               LISTTREE_PRESSED = 0U - 1103; // with no item: beside them

struct NM_LISTTREE
{
    NMHDR hdr;
    ITListTreeItem* item;
};

extern "C" {
// singleOpen: one branch is open at a time, and there are two levels.
AFX_EXT_CLASS ITListTree* CreateTListTree(CWnd* parent, const RECT*, DWORD style, UINT id, int singleOpen);
AFX_EXT_CLASS void DeleteTListTree(ITListTree*);
}
