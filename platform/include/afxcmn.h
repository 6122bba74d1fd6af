// The common controls as classes.
#pragma once

#include "afxwin.h"

class CImageList : public CObject
{
    DECLARE_DYNCREATE(CImageList)
public:
    HIMAGELIST m_hImageList = nullptr;
    CImageList() = default;
    ~CImageList() override { DeleteImageList(); }
    CImageList(const CImageList&) = delete;
    CImageList& operator=(const CImageList&) = delete;
    operator HIMAGELIST() const { return m_hImageList; }
    HIMAGELIST GetSafeHandle() const { return m_hImageList; }
    static CImageList* FromHandle(HIMAGELIST);
    static void DeleteTempMap();
    BOOL Attach(HIMAGELIST);
    HIMAGELIST Detach();
    BOOL DeleteImageList();

    BOOL Create(int width, int height, UINT flags, int count, int grow)
    {
        return Attach(ImageList_Create(width, height, flags, count, grow));
    }
    BOOL Create(UINT bitmapId, int width, int grow, COLORREF mask);
    BOOL Create(CImageList* copyOf) { return Attach(ImageList_Duplicate(copyOf->m_hImageList)); }
    int GetImageCount() const { return ImageList_GetImageCount(m_hImageList); }
    BOOL SetImageCount(UINT count) { return ImageList_SetImageCount(m_hImageList, count); }
    int Add(CBitmap* image, CBitmap* mask)
    {
        return ImageList_Add(m_hImageList, *image, mask ? HBITMAP(*mask) : nullptr);
    }
    int Add(CBitmap* image, COLORREF mask) { return ImageList_AddMasked(m_hImageList, *image, mask); }
    int Add(HICON icon) { return ImageList_AddIcon(m_hImageList, icon); }
    BOOL Remove(int image) { return ImageList_Remove(m_hImageList, image); }
    BOOL Replace(int image, CBitmap* bitmap, CBitmap* mask)
    {
        return ImageList_Replace(m_hImageList, image, *bitmap, mask ? HBITMAP(*mask) : nullptr);
    }
    int Replace(int image, HICON icon) { return ImageList_ReplaceIcon(m_hImageList, image, icon); }
    HICON ExtractIcon(int image) { return ImageList_GetIcon(m_hImageList, image, ILD_NORMAL); }
    BOOL Draw(CDC* dc, int image, POINT p, UINT style)
    {
        return ImageList_Draw(m_hImageList, image, *dc, p.x, p.y, style);
    }
    BOOL DrawEx(CDC* dc, int image, POINT p, SIZE s, COLORREF back, COLORREF fore, UINT style)
    {
        return ImageList_DrawEx(m_hImageList, image, *dc, p.x, p.y, s.cx, s.cy, back, fore, style);
    }
    BOOL GetImageInfo(int image, IMAGEINFO* info) const { return ImageList_GetImageInfo(m_hImageList, image, info); }
    COLORREF SetBkColor(COLORREF colour) { return ImageList_SetBkColor(m_hImageList, colour); }
    COLORREF GetBkColor() const { return ImageList_GetBkColor(m_hImageList); }
};

class CToolTipCtrl : public CWnd
{
    DECLARE_DYNAMIC(CToolTipCtrl)
public:
    virtual BOOL Create(CWnd* parent, DWORD style = 0);
    BOOL AddTool(CWnd*, LPCSTR text = LPSTR_TEXTCALLBACK, LPCRECT rect = nullptr, UINT_PTR id = 0);
    BOOL AddTool(CWnd*, UINT textId, LPCRECT rect = nullptr, UINT_PTR id = 0);
    void DelTool(CWnd*, UINT_PTR id = 0);
    void SetToolRect(CWnd*, UINT_PTR id, LPCRECT);
    void UpdateTipText(LPCSTR text, CWnd*, UINT_PTR id = 0);
    void RelayEvent(MSG* message) { SendMessage(TTM_RELAYEVENT, 0, (LPARAM)message); }
    void Activate(BOOL on) { SendMessage(TTM_ACTIVATE, on); }
    int GetToolCount() const { return static_cast<int>(SendMessage(TTM_GETTOOLCOUNT)); }
    void SetDelayTime(UINT which, int milliseconds)
    {
        SendMessage(TTM_SETDELAYTIME, which, MAKELPARAM(milliseconds, 0));
    }
    void SetDelayTime(UINT milliseconds) { SetDelayTime(TTDT_AUTOMATIC, milliseconds); }
    int SetMaxTipWidth(int width) { return static_cast<int>(SendMessage(TTM_SETMAXTIPWIDTH, 0, width)); }
    void SetMargin(LPCRECT margin) { SendMessage(TTM_SETMARGIN, 0, (LPARAM)margin); }
    void SetTipBkColor(COLORREF colour) { SendMessage(TTM_SETTIPBKCOLOR, colour); }
    void SetTipTextColor(COLORREF colour) { SendMessage(TTM_SETTIPTEXTCOLOR, colour); }
    void Pop() { SendMessage(TTM_POP); }
    void Update() { SendMessage(TTM_UPDATE); }

private:
    void FillTool(TOOLINFO&, CWnd*, UINT_PTR id) const;
};

class CSpinButtonCtrl : public CWnd
{
    DECLARE_DYNAMIC(CSpinButtonCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(UPDOWN_CLASS, nullptr, style, rect, parent, id);
    }
    void SetRange(int low, int high) { SendMessage(UDM_SETRANGE, 0, MAKELPARAM(high, low)); }
    void SetRange32(int low, int high) { SendMessage(UDM_SETRANGE32, low, high); }
    void GetRange(int& low, int& high) const { SendMessage(UDM_GETRANGE32, (WPARAM)&low, (LPARAM)&high); }
    int SetPos(int position) { return static_cast<int>(SendMessage(UDM_SETPOS, 0, MAKELPARAM(position, 0))); }
    int GetPos() const { return static_cast<int>(SendMessage(UDM_GETPOS)); }
    CWnd* SetBuddy(CWnd* buddy) { return FromHandle((HWND)SendMessage(UDM_SETBUDDY, (WPARAM)buddy->m_hWnd)); }
    CWnd* GetBuddy() const { return FromHandle((HWND)SendMessage(UDM_GETBUDDY)); }
};
