// What a host sees of a quote grid and its frame. The order of the operations is fixed. The order book beside it is
// another window: MiniQuoteControl.h.
//
//     IHQGrid* quotes = CreateHQGrid(page, rect, WS_CHILD | WS_VISIBLE, 100);
//     quotes->Grid_SetFirstDisplayIcon(false);                    // see there
//     for (hq_head* head : {&rowNumber, &code, &name, &price})    // the first column stays put: it is for row numbers
//         quotes->Grid_InsertHead(head, 0);
//     quotes->Grid_SetCellData(value, "现价", row, lastClose, 0, "", "", false); // writes the cell, for a new row
//
// Fonts come before the heads, and Grid_SetFixedColumnCount after them: a new head takes it back to one. Then come the
// values, which have the colours of the last Grid_SetScheme.
//
// A click on a heading sorts the rows. So a live value asks first where its security is now:
//
//     quotes->Grid_UpdateCellData(value, "现价", quotes->Grid_GetRowSeq("代码", "600519"), lastClose);
//
// HQGridCtrl.h says what the Grid_ operations do. Two label bars stand at the bottom: `bottom` chooses the one beside
// the scroll bar, false the one above it, which has room while it has labels. Call Frame_ResizeHScroll after changing
// labels, scroll bars or fonts.
#pragma once

#include "quote/QuoteRecords.h"

struct RgnInfoEx;

class AFX_EXT_CLASS IHQGrid
{
public:
    virtual ~IHQGrid() = default;

    // --- the label bars ---
    virtual void Switch_SetFontColorSchema(COLORREF back, COLORREF currentLabel, COLORREF label, COLORREF hotLabel,
                                           COLORREF frame, COLORREF text, COLORREF currentText, COLORREF hotText,
                                           COLORREF arrows, int fontHeight, char* face, bool bottom) = 0;
    virtual void Switch_SetMenuCallBack(void (*)(CWnd*, CWnd*, int, int, int, int, UINT, UINT, LPARAM),
                                        bool bottom) = 0; // see SwitchEx.h
    virtual void Switch_InsertLabel(int index, const char* caption, const char* tip, UINT message, UINT wParam,
                                    LPARAM lParam, int menu, long renotify, bool bottom) = 0;
    virtual void Switch_InsertLabel(int index, const char* caption, UINT message, UINT wParam, LPARAM lParam, int menu,
                                    long renotify, bool bottom) = 0;
    virtual void Switch_ModifyLabel(int index, const char* caption, const char* tip, bool bottom) = 0;
    virtual int Switch_GetCurLabel(bool bottom) = 0;
    virtual int Switch_GetTabNum(bool bottom) = 0;
    virtual void Switch_SetWindowHandle(HWND, bool bottom) = 0; // whom the labels tell
    virtual RgnInfoEx* Switch_aRgnAt(int index, bool bottom) = 0;
    virtual void Switch_ClearAllLabel(bool bottom) = 0;
    virtual int Switch_GetWindowRect(bool bottom, RECT*) = 0; // on the screen

    // --- the grid ---
    virtual void Grid_SetScheme(tag_OP_Scheme_Color, tag_OP_Scheme_Font, int unused) = 0; // QuoteRecords.h
    virtual void Grid_Clean() = 0;
    virtual int Grid_InsertHead(hq_head*, int unused) = 0;
    virtual int Grid_GetHeadPos(const std::string& title) = 0;
    virtual int Grid_GetHeadData(hq_head&, const std::string& title) = 0;
    virtual int Grid_GetHeadData(hq_head&, int position) = 0;
    virtual int Grid_SetCellData(hq_cell, const std::string& title, int row, double reference, HQ_SIGN_TYPE,
                                 const std::string& info, const std::string& content, bool flash) = 0;
    virtual int Grid_SetCellData(hq_cell, int position, int row, double reference, HQ_SIGN_TYPE,
                                 const std::string& info, const std::string& content, bool flash) = 0;
    // These four answer 1 whatever they did: ask Grid_GetRowSeq whether the row is there.
    virtual int Grid_UpdateCellData(const std::string& title, int row, HQ_SIGN_TYPE, const std::string& info,
                                    const std::string& content, bool flash) = 0;
    virtual int Grid_UpdateCellData(int position, int row, HQ_SIGN_TYPE, const std::string& info,
                                    const std::string& content, bool flash) = 0;
    virtual int Grid_UpdateCellData(hq_cell, const std::string& title, int row, double reference) = 0;
    virtual int Grid_UpdateCellData(hq_cell, int position, int row, double reference) = 0;
    virtual int Grid_GetCellAsStr(const std::string& title, int row, std::string&) = 0;
    virtual int Grid_GetCellAsStr(int position, int row, std::string&) = 0;
    virtual int Grid_GetHideStr(const std::string& title, int row, std::string&) = 0;
    virtual int Grid_GetHideStr(int position, int row, std::string&) = 0;
    virtual int Grid_GetRowSeq(const std::string& title, const std::string& key) = 0;
    virtual int Grid_GetRowSeq(int position, const std::string& key) = 0;
    virtual void Grid_SetBigV(double) = 0;
    virtual void Grid_SetFirstDisplayIcon(bool) = 0; // a picture in place of the first column's title, which is lost
                                                     // then. Begins on; say false before the first head
    virtual void Grid_ShowGridLine(bool) = 0;
    virtual void Grid_SetSelUnderLine(bool) = 0;
    virtual void Grid_FlickerTime(int seconds) = 0;
    virtual void Grid_ClearFlickerQueue() = 0;
    virtual void Grid_SetArrowColor(COLORREF) = 0;
    virtual void Grid_SetSelBkColor(COLORREF) = 0;
    virtual void Grid_SetGridLineColor(COLORREF) = 0;
    virtual void Grid_SetHeadBkColor(COLORREF) = 0;
    virtual void Grid_SetNonHeadBkColor(COLORREF) = 0;
    virtual void Grid_SetNonHeadTextFont(CString face, UINT height) = 0;
    virtual void Grid_SetNonHeadTextFont(const LOGFONT*) = 0;
    virtual void Grid_SetNonHeadTextFont(CFont*) = 0;
    virtual void Grid_SetHeadTextFont(CString face, UINT height, bool bold) = 0;
    virtual void Grid_SetHeadTextFont(const LOGFONT*) = 0;
    virtual void Grid_SetHeadTextFont(CFont*) = 0;
    virtual void Grid_ResizeZeroWidthCol() = 0;
    virtual void Grid_SetFixedColumnCount(int) = 0;
    // Headings included. Rows that are fixed below them keep their values: none reaches them until they are free again.
    virtual void Grid_SetFixedRowCount(int) = 0;

    // Rows of the grid here, headings included.
    virtual int Grid_InsertRow(int row) = 0; // its number; -1: not there
    virtual int Grid_DeleteRow(int row) = 0;
    virtual void Grid_SetSelectRow(int row) = 0;
    virtual int Grid_GetSelectRow() = 0;                       // -1: none
    virtual void Grid_SetFocus() = 0;                          // and selects a row, for the keys
    virtual int Grid_GetCellRect(int row, int col, RECT*) = 0; // on the screen

    virtual void Grid_ClearNonHeadCell() = 0;
    virtual int Grid_GetHeadRowCount() = 0;
    virtual int Grid_GetRowCount() = 0;
    virtual int Grid_GetFixedRowCount() = 0;
    virtual int Grid_GetColumnCount() = 0;
    virtual int Grid_GetFixedColumnCount() = 0;
    virtual void Grid_SetHeaderSort(bool) = 0;        // false: the grid asks the host to sort
    virtual void Grid_SetEnableShiftColumn(bool) = 0; // not used
    virtual void Grid_Save(const std::string&) = 0;   // not used

    // --- the frame ---
    virtual void Warp_Invalidate() = 0;
    virtual void Warp_MoveWindow(int x, int y, int width, int height, BOOL repaint) = 0;
    virtual void Warp_HideScrollBar(int bar, bool hide) = 0; // from the next layout on; the vertical one is at first
    virtual int Frame_GetVisibleNonHeadRow(int height) = 0;  // how many rows a frame of that height shows
    virtual void Frame_InvalidateSwitchRect() = 0;
    virtual void Frame_ResizeHScroll() = 0; // lays everything out anew
    virtual void Frame_SetMsgHandle(CWnd*, UINT left, UINT right, UINT doubleClick, UINT unused, UINT sort,
                                    UINT page) = 0;
};

extern "C" {
AFX_EXT_CLASS IHQGrid* CreateHQGrid(CWnd* parent, const RECT& rect, DWORD style, UINT id);
AFX_EXT_CLASS void DeleteHQGrid(IHQGrid*); // only what CreateHQGrid made
}
