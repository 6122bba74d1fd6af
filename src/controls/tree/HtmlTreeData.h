// What the styled tree keeps of each item. A host fills one in and hands it to InsertItem as a template.
#pragma once

#include "ZAMCommon.h"

constexpr COLORREF kNoTreeColour = 0xFFFFFFFF; // the tree's own one

// A picture of the item for whoever draws it himself. It ends with its record, and copies of the record have none.
struct AFX_EXT_CLASS XHTMLTREEPICTURE
{
    XHTMLTREEPICTURE() = default;
    XHTMLTREEPICTURE(const XHTMLTREEPICTURE&) {}
    XHTMLTREEPICTURE& operator=(const XHTMLTREEPICTURE&);
    ~XHTMLTREEPICTURE() { Delete(); }
    void Delete();

    HDC m_hDC = nullptr;
    HBITMAP m_hBitmap = nullptr;
    HBITMAP m_hOldBitmap = nullptr; // that was selected before
};

struct AFX_EXT_CLASS XHTMLTREEDATA
{
    virtual ~XHTMLTREEDATA() = default;

    BOOL m_bChecked = FALSE;
    BOOL m_bEnabled = TRUE; // else grey, and it cannot be selected or checked
    BOOL m_bSeparator = FALSE;
    HWND m_hWnd = nullptr; // the tree's
    BOOL m_bExpanded = FALSE, m_bHasBeenExpanded = FALSE;
    DWORD m_dwReserved1 = 0; // this and the others: room for the host

    // Of all that is under it, however deep.
    int m_nChildren = 0; // separators too
    int m_nCheckedChildren = 0, m_nSeparators = 0;

    std::string m_strNote; // shown as a tool tip
    int m_nTipWidth = 0;   // of the note; 0: the tree's

    COLORREF m_crText = kNoTreeColour;
    COLORREF m_crAnchorText = RGB(0, 0, 255);    // for the host
    COLORREF m_crBackground = kNoTreeColour;     // of the row
    COLORREF m_crTextBackground = kNoTreeColour; // behind the letters; none: the row's
    XHTMLTREEPICTURE m_picture;

    // Templates hand these on too, and m_dwReserved5.
    BOOL m_bStateColours = FALSE; // it was drawn selected or disabled
    DWORD m_dwReserved2 = 0;
    BOOL m_bBold = FALSE, m_bItalic = FALSE, m_bUnderline = FALSE, m_bStrikeOut = FALSE;
    DWORD m_dwReserved3[2] {};

    BOOL m_bAnchor = FALSE; // a part of the text is a link: m_rectAnchor
    DWORD m_dwReserved4 = 0;
    UINT m_nFormat = DT_NOPREFIX | DT_SINGLELINE | DT_VCENTER; // for the host, as is the next
    std::string m_strText;
    int m_nRight = 0; // where the text ended when it was last drawn
    DWORD m_dwReserved5[15] {}, m_dwReserved6[4] {};
    CRect m_rectAnchor {0, 0, 0, 0}; // the host says from where to where, in client points
    DWORD m_dwReserved7 = 0;
};
