// Data transfer: the clipboard, and dragging from one window to another.
#pragma once

#include "afxadv.h"
#include "afxwin.h"

typedef WORD CLIPFORMAT;
typedef DWORD DROPEFFECT;
constexpr DROPEFFECT DROPEFFECT_NONE = 0, DROPEFFECT_COPY = 1, DROPEFFECT_MOVE = 2, DROPEFFECT_LINK = 4,
                     DROPEFFECT_SCROLL = 0x80000000;
struct FORMATETC
{
    CLIPFORMAT cfFormat;
    void* ptd;
    DWORD dwAspect;
    LONG lindex;
    DWORD tymed;
};

// Offers data: on the clipboard, or under the pointer while dragging.
class COleDataSource : public CCmdTarget
{
public:
    COleDataSource() = default;
    ~COleDataSource() override;
    void Empty();
    void CacheGlobalData(CLIPFORMAT, HGLOBAL, FORMATETC* = nullptr); // takes the memory over
    void DelayRenderData(CLIPFORMAT, FORMATETC* = nullptr);          // OnRenderGlobalData makes it when it is wanted
    virtual BOOL OnRenderGlobalData(FORMATETC*, HGLOBAL*) { return FALSE; }

    // The clipboard owns this object from now on. Throws a COleException when another program holds the
    // clipboard; the object stays the caller's then.
    void SetClipboard();
    static void FlushClipboard();               // what lies there no longer needs its source
    static COleDataSource* GetClipboardOwner(); // null unless a source of this program lies there

    // Runs until the button is let go, and answers what the target did with the data. With a rectangle the
    // dragging begins when the pointer leaves it.
    DROPEFFECT DoDragDrop(DWORD effects = DROPEFFECT_COPY | DROPEFFECT_MOVE | DROPEFFECT_LINK, LPCRECT start = nullptr);

private:
    friend class COleDataObject;
    static LRESULT CALLBACK ClipboardWindowProc(HWND, UINT, WPARAM, LPARAM);
    static HWND ClipboardWindow();
    BOOL Offers(CLIPFORMAT) const;
    HGLOBAL Render(CLIPFORMAT); // a new copy; null when it cannot be made
    void Put(CLIPFORMAT, HGLOBAL);

    struct Entry
    {
        CLIPFORMAT format;
        HGLOBAL data; // null until it is asked for
    };
    CArray<Entry> m_entries;
};

// Takes data from wherever it is offered.
class COleDataObject
{
public:
    BOOL AttachClipboard(); // FALSE while another program holds the clipboard
    void Attach(COleDataSource*);
    void Release();
    BOOL IsDataAvailable(CLIPFORMAT, FORMATETC* = nullptr);
    HGLOBAL GetGlobalData(CLIPFORMAT, FORMATETC* = nullptr); // a copy, the caller's

private:
    COleDataSource* m_source = nullptr;
    BOOL m_clipboard = FALSE;
};

// Lets a window take what is dragged over it. The events for its children come here too, unless they have a
// target of their own.
class COleDropTarget : public CCmdTarget
{
public:
    COleDropTarget() = default;
    ~COleDropTarget() override { Revoke(); }
    BOOL Register(CWnd*);
    virtual void Revoke();
    virtual DROPEFFECT OnDragEnter(CWnd*, COleDataObject*, DWORD keys, CPoint);
    virtual DROPEFFECT OnDragOver(CWnd*, COleDataObject*, DWORD keys, CPoint);
    virtual BOOL OnDrop(CWnd*, COleDataObject*, DROPEFFECT, CPoint);
    virtual DROPEFFECT OnDropEx(CWnd*, COleDataObject*, DROPEFFECT, DROPEFFECT list, CPoint); // -1: OnDrop decides
    virtual void OnDragLeave(CWnd*);
    virtual DROPEFFECT OnDragScroll(CWnd*, DWORD keys, CPoint);

protected:
    HWND m_hWnd = nullptr;
};
