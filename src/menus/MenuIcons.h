// Stores of menu icons. Each icon has three images, normal, dimmed and grey. The copies are made when they are first
// drawn: most menus are closed before anybody has seen a grey icon.
//
// Menus share the stores of CNewMenu::m_pSharedMenuIcons, and count who uses them. A store begins with no references
// and ends with its last one.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CNewMenuIcons : public CObject
{
    DECLARE_DYNAMIC(CNewMenuIcons)
public:
    CNewMenuIcons() = default;
    DWORD AddRef() { return ++m_dwRefCount; }
    DWORD Release(); // the last one deletes the store
    DWORD GetRefCount() const { return m_dwRefCount; }

    BOOL GetIconSize(int* cx, int* cy) const;
    CSize GetIconSize() const; // 0 by 0: no icons yet
    void SetResourceName(LPCSTR);

    // The normal image of a command's icon, a multiple of 3; -1: it has none here.
    virtual int FindIndex(UINT id);
    enum Copy { Normal, Dimmed, Grey };
    int GetImage(int normal, Copy); // of m_IconsList, ready to be drawn
    virtual void OnSysColorChange();

    // Filling it. A tool-info array holds the bitmap's number, the icons' width and height, command ids and a 0.
    virtual BOOL LoadToolBar(HBITMAP bitmap, CSize size, UINT* ids, COLORREF transparent);
    virtual BOOL LoadToolBar(WORD* toolInfo, COLORREF transparent);
    virtual BOOL LoadToolBar(LPCSTR name, HINSTANCE); // a tool-bar resource with the bitmap of the same name
    // Whether it was filled from just that.
    virtual BOOL DoMatch(HBITMAP bitmap, CSize size, UINT* ids);
    virtual BOOL DoMatch(WORD* toolInfo, COLORREF transparent);
    virtual BOOL DoMatch(LPCSTR name, HINSTANCE);

    virtual BOOL LoadBitmapA(int cx, int cy, LPCSTR name, HINSTANCE); // not yet in threes
    // Copies of an icon in other colours, added with index -1 or put in the place of one. The image, or -1.
    virtual int AddGloomIcon(HICON, int index);
    virtual int AddGrayIcon(HICON, int index);
    virtual BOOL MakeImages(); // makes room for three of each image

    COLORREF m_crTransparent = CLR_NONE; // of the bitmaps that are loaded
    CImageList m_IconsList;              // ask GetImage for the copies in it
    CArray<UINT, UINT> m_IDs;            // the command of each icon; 0 for none

protected:
    int AddIcon(HICON);            // with room for its copies
    void ForgetCopies(int normal); // they are made anew when drawn

private:
    bool TakeBitmap(HBITMAP, CSize); // in place of what is there
    template <class ID> bool TakeIDs(const ID* ids);
    template <class ID> bool HasIDs(const ID* ids) const;
    template <class Change> int AddChanged(HICON, int index, Change);

    LPCSTR m_pszResource = nullptr; // that it was loaded from: a number, or the name below
    CString m_resourceName;
    HINSTANCE m_hInstance = nullptr;
    bool m_isWholeToolBar = false; // else only the commands that an array named
    std::vector<bool> m_isMade;    // of each image, whether it is a copy that was made
    DWORD m_dwRefCount = 0;
};

// A tool-bar resource: its buttons' pictures stand in the bitmap of the same name.
struct ToolBarResource
{
    WORD version, width, height, count;
    WORD commands[1]; // as many as `count`; 0 for a separator

    // In the module, or in the first one that has it; `module` then says which. Null: there is none.
    static const ToolBarResource* Find(LPCSTR name, HINSTANCE& module);
    int FindImage(UINT command) const; // -1: no such button
};

// Icons that came one by one, all of one size.
class AFX_EXT_CLASS CNewMenuBitmaps : public CNewMenuIcons
{
    DECLARE_DYNAMIC(CNewMenuBitmaps)
public:
    // Each answers the icon's normal image, or -1: unreadable, or of another size.
    int Add(UINT bitmapId, COLORREF transparent); // one that is there stays as it is
    int Add(HICON, UINT id = 0);                  // takes the place of the one with this id
    int Add(CBitmap*, COLORREF transparent);

    void OnSysColorChange() override;

private:
    bool Fits(CSize); // the first icon decides
    int AddBitmap(CBitmap&, COLORREF transparent, UINT id);
    int Complete(int image, UINT id, COLORREF transparent); // an icon that was just added

    CArray<COLORREF, COLORREF> m_TranspColors; // of each icon; CLR_NONE for one that was an icon already
};

// Holds one reference on a store.
class CNewMenuIconsRef
{
public:
    CNewMenuIconsRef(CNewMenuIcons* icons = nullptr) : m_icons(icons)
    {
        if (m_icons)
            m_icons->AddRef();
    }
    CNewMenuIconsRef(const CNewMenuIconsRef& other) : CNewMenuIconsRef(other.m_icons) {}
    ~CNewMenuIconsRef()
    {
        if (m_icons)
            m_icons->Release();
    }
    CNewMenuIconsRef& operator=(CNewMenuIconsRef other)
    {
        std::swap(m_icons, other.m_icons);
        return *this;
    }
    operator CNewMenuIcons*() const { return m_icons; }
    CNewMenuIcons* operator->() const { return m_icons; }
    CNewMenuIcons& operator*() const { return *m_icons; }

private:
    CNewMenuIcons* m_icons;
};
