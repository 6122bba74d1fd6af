// What an owner-drawn menu item is drawn from: each item of a CNewMenu carries the address of such a record.
#pragma once

#include "menus/MenuIcons.h"

class AFX_EXT_CLASS CNewMenuItemData : public CObject
{
    DECLARE_DYNAMIC(CNewMenuItemData)
public:
    // The text to show, with the command's keys behind a tab. (HACCEL)-1 stands for the table of the thread's main
    // frame; without a table the keys are left out.
    virtual CString GetString(HACCEL keys);
    virtual void SetString(LPCSTR text) { m_strText = text; }
    void SetIcon(CNewMenuIcons* icons, int image) // null or -1: none
    {
        m_pIcons = icons;
        m_nIconIndex = icons ? std::max(image, -1) : -1;
    }

    bool IsTitle() const { return m_nTitleFlags & 1; }
    bool IsSeparator() const { return m_nFlags & MF_SEPARATOR; }
    bool HasIcon() const { return m_nIconIndex != -1 && m_pIcons; }

    CString m_strText;
    UINT m_nTitleFlags = 0; // 1: a title, see CNewMenu::SetMenuTitle
    UINT m_nFlags = 0;      // MF_ flags
    UINT m_nID = 0;         // the command; 0 for a separator; a sub-menu's handle
    CNewMenuIconsRef m_pIcons;
    int m_nIconIndex = -1; // of the normal image
    DWORD_PTR m_dwUserData = 0;
};

class AFX_EXT_CLASS CNewMenuItemDataTitle : public CNewMenuItemData
{
    DECLARE_DYNAMIC(CNewMenuItemDataTitle)
public:
    static constexpr COLORREF kDefault = CLR_DEFAULT;
    COLORREF m_crTitleText = kDefault, m_crTitleEnd = kDefault,
             m_crTitleBack = kDefault; // a gradient begins at the back
};
