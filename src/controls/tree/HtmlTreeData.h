// What the styled tree keeps of each item. A host fills one in and hands it to InsertItem as a template.
#pragma once

#include "ZAMCommon.h"

constexpr COLORREF kNoTreeColour = 0xFFFFFFFF; // the tree's own one

struct AFX_EXT_CLASS XHTMLTREEDATA
{
    virtual ~XHTMLTREEDATA() = default;

    BOOL m_bChecked = FALSE;
    BOOL m_bEnabled = TRUE; // else grey, and it cannot be selected or checked
    BOOL m_bSeparator = FALSE;
    HWND m_hWnd = nullptr; // the tree's
    BOOL m_bExpanded = FALSE, m_bHasBeenExpanded = FALSE;

    // Of all that is under it, however deep.
    int m_nChildren = 0; // separators too
    int m_nCheckedChildren = 0, m_nSeparators = 0;

    std::string m_strNote; // shown as a tool tip
    int m_nTipWidth = 0;   // of the note; 0: the tree's

    COLORREF m_crText = kNoTreeColour;
    COLORREF m_crBackground = kNoTreeColour;     // of the row
    COLORREF m_crTextBackground = kNoTreeColour; // behind the letters; none: the row's
    COLORREF m_crAnchorText = RGB(0, 0, 255);    // for the host
    BOOL m_bBold = FALSE, m_bItalic = FALSE, m_bUnderline = FALSE, m_bStrikeOut = FALSE;

    // A part of the text that is a link: the host says from where to where, in client points.
    BOOL m_bAnchor = FALSE;
    CRect m_rectAnchor {0, 0, 0, 0};

    std::string m_strText;   // for the host
    int m_nRight = 0;        // where the text ended when it was last drawn
    BOOL m_bStateColours = FALSE; // it was drawn selected or disabled
};
