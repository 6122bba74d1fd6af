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
    COleDataSource();
    ~COleDataSource() override;
    void Empty();
    void CacheGlobalData(CLIPFORMAT, HGLOBAL, FORMATETC* = nullptr); // takes the memory over
    void DelayRenderData(CLIPFORMAT, FORMATETC* = nullptr);
    virtual BOOL OnRenderGlobalData(FORMATETC*, HGLOBAL*);
    void SetClipboard(); // the clipboard owns this object from now on
    static void FlushClipboard();
    static COleDataSource* GetClipboardOwner();
    // Runs until the button is let go; what the target did with the data.
    DROPEFFECT DoDragDrop(DWORD effects = DROPEFFECT_COPY | DROPEFFECT_MOVE | DROPEFFECT_LINK, LPCRECT start = nullptr);

private:
    friend class COleDataObject;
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
    BOOL AttachClipboard();
    void Attach(COleDataSource*);
    void Release();
    BOOL IsDataAvailable(CLIPFORMAT, FORMATETC* = nullptr);
    HGLOBAL GetGlobalData(CLIPFORMAT, FORMATETC* = nullptr); // a copy, the caller's
    CFile* GetFileData(CLIPFORMAT, FORMATETC* = nullptr);

private:
    COleDataSource* m_source = nullptr;
    BOOL m_clipboard = FALSE;
};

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
