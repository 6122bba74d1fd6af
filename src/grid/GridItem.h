// What travels between a grid and its callers: the item record with its masks and states, and the records and
// codes of the notifications.
#pragma once

#include "grid/CellRange.h"

// --- the state of a cell ---
constexpr UINT GV_STATE_FOCUSED = 0x0001, GV_STATE_SELECTED = 0x0002,
               GV_STATE_DROPHILITED = 0x0004, // a drop would land here
    GV_STATE_READONLY = 0x0008,               // not editable even when the grid is
    GV_STATE_FIXED = 0x0010, GV_STATE_FIXEDROW = 0x0020, GV_STATE_FIXEDCOL = 0x0040,
               GV_STATE_MODIFIED = 0x0080, // changed since the flags were last cleared
    GV_STATE_MASKED = 0x0100;              // shown and copied as GRID_MASKED_TEXT
constexpr char GRID_MASKED_TEXT[] = "******";

// --- which fields of an item count ---
constexpr UINT GV_MASK_TEXT = 0x0001, GV_MASK_IMAGE = 0x0002, GV_MASK_PARAM = 0x0004, GV_MASK_STATE = 0x0008,
               GV_MASK_BKCLR = 0x0010, GV_MASK_FGCLR = 0x0020, GV_MASK_FORMAT = 0x0040, GV_MASK_FONT = 0x0080,
               GV_MASK_MARGIN = 0x0100, GV_MASK_ALIGN = 0x0200, GV_MASK_SELBKCLR = 0x0400, GV_MASK_SELFGCLR = 0x0800,
               GV_MASK_ALPHA = 0x1000, GV_MASK_TIPTEXT = 0x2000, GV_MASK_ALL = 0xFFFFFFFF;

struct _GV_ITEM
{
    int row = 0, col = 0; // always read
    UINT mask = 0;
    UINT state = 0;
    DWORD format = 0; // DrawText flags; textAlign places the text sideways
    int image = 0;    // in the grid's image list
    COLORREF backColour = 0, textColour = 0;
    LPARAM data = 0; // the caller's
    LOGFONT font {};
    UINT margin = 0; // pixels
    CString text, tipText;
    DWORD textAlign = 0; // DrawText flags added to the format: 0 as the format says, 1 centred, as cells begin, 2 right
    COLORREF selectedBackColour = 0, selectedTextColour = 0;
    int alpha = 0; // percent
};
typedef _GV_ITEM GV_ITEM;

// Fixed cells drawn as one.
struct tagGV_MERGE
{
    CCellRange range;
    CCellID cell; // the one that draws
    RECT area {}; // of the last painting, while it lasts
};
typedef tagGV_MERGE GV_MERGE;

// --- what a grid tells its owner: WM_NOTIFY with these codes and records ---
constexpr UINT GRIDN_SELCHANGING = 0U - 100, GRIDN_SELCHANGED = 0U - 101,
               GRIDN_BEGINEDIT = 0U - 105, // a negative answer refuses
    GRIDN_ENDEDIT = 0U - 106,              // the cell holds the new text already; a negative answer takes it back
    GRIDN_BEGINDRAG = 0U - 109,
               GRIDN_CACHEHINT = 0U - 113, // these cells are about to be asked for; all -1: no longer
    GRIDN_GETDISPINFO = 0U - 150,          // fill the item: the grid holds no cells of its own
    GRIDN_KEYUP = 0U - 199, GRIDN_HEADERSORT = 0U - 200;

struct tagGV_NOTIFY
{
    NMHDR hdr;
    int row, col;
};
typedef tagGV_NOTIFY GV_NOTIFY;

struct tagGV_KEYNOTIFY // NM_KEYDOWN and GRIDN_KEYUP
{
    NMHDR hdr;
    UINT key;
};
typedef tagGV_KEYNOTIFY GV_KEYNOTIFY;

// GRIDN_GETDISPINFO; also what an editor hands to its grid at its end: row, column, text, and in `data` the key
// that ended it.
struct tagGV_DISPINFO
{
    NMHDR hdr {};
    GV_ITEM item;
};
typedef tagGV_DISPINFO GV_DISPINFO;

struct tagGV_CACHERANGE
{
    NMHDR hdr;
    CCellRange range;
};
typedef tagGV_CACHERANGE GV_CACHERANGE;

// --- editing ---
constexpr UINT GRID_EDITOR_ID = 8;                    // the control id of every in-place editor
constexpr UINT GRID_COMBO_SELCHANGE = WM_USER + 3000; // a drop-down editor posts it to its grid; wParam: its window
// What starts an edit is a typed character, VK_LBUTTON for a click or F2, or a navigation key, which comes with
// this bit: "%" and the Left key are both 37.
constexpr UINT GRID_KEY = 0x10000;

// --- CGridCtrl::GetNextItem: states, any of which counts, and where to look ---
constexpr int GV_NEXT_FOCUSED = 0x0001, GV_NEXT_SELECTED = 0x0002, GV_NEXT_DROPHILITED = 0x0004,
              GV_NEXT_READONLY = 0x0008, GV_NEXT_FIXED = 0x0010, GV_NEXT_MODIFIED = 0x0020, GV_NEXT_ABOVE = 0x0100,
              GV_NEXT_BELOW = 0x0200, GV_NEXT_TOLEFT = 0x0400, GV_NEXT_TORIGHT = 0x0800,
              GV_NEXT_ALL = GV_NEXT_BELOW | GV_NEXT_TOLEFT | GV_NEXT_TORIGHT;
