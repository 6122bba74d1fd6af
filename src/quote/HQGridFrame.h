// The window around a quote grid: the grid with its scroll bars, and two label bars at the bottom.
#pragma once

#include "controls/SwitchEx.h"
#include "grid/GridCustomScrollFrame.h"
#include "quote/HQGridCtrl.h"
#include "quote/IHQGrid.h"

// The window and the host's interface in one object. The MFC base has to come first, as MFC
// requires of a class with several bases. Grid_ calls go to m_quotes and Switch_ calls to one of
// the two bars, while Frame_ and Warp_ calls mostly concern the frame and its layout. Since the
// children come and go with the window, a new forwarding method must test its child before using
// it.
class AFX_EXT_CLASS HQGridFrame : public GridCustomScrollFrame, public IHQGrid
{
    DECLARE_DYNAMIC(HQGridFrame)
public:
    ~HQGridFrame() override;

    // The nine colours all have one type, so the compiler cannot catch a swap. Their order is
    // back, current, label, hot, frame, text, current text, hot text, arrow.
    void Switch_SetFontColorSchema(COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
                                   COLORREF, int fontHeight, char* face, bool bottom) override;
    void Switch_SetMenuCallBack(void (*)(CWnd*, CWnd*, int, int, int, int, UINT, UINT, LPARAM), bool bottom) override;
    void Switch_InsertLabel(int index, const char* caption, const char* tip, UINT message, UINT wParam, LPARAM lParam,
                            int menu, long renotify, bool bottom) override;
    void Switch_InsertLabel(int index, const char* caption, UINT message, UINT wParam, LPARAM lParam, int menu,
                            long renotify, bool bottom) override;
    void Switch_ModifyLabel(int index, const char* caption, const char* tip, bool bottom) override;
    int Switch_GetCurLabel(bool bottom) override;
    int Switch_GetTabNum(bool bottom) override;
    void Switch_SetWindowHandle(HWND, bool bottom) override;
    RgnInfoEx* Switch_aRgnAt(int index, bool bottom) override;
    void Switch_ClearAllLabel(bool bottom) override;
    int Switch_GetWindowRect(bool bottom, RECT*) override;
    void Grid_SetScheme(tag_OP_Scheme_Color, tag_OP_Scheme_Font, int) override;
    void Grid_Clean() override;
    int Grid_InsertHead(hq_head*, int) override;
    int Grid_GetHeadPos(const std::string& title) override;
    int Grid_GetHeadData(hq_head&, const std::string& title) override;
    int Grid_GetHeadData(hq_head&, int position) override;
    int Grid_SetCellData(hq_cell, const std::string& title, int row, double reference, HQ_SIGN_TYPE,
                         const std::string& info, const std::string& content, bool flash) override;
    int Grid_SetCellData(hq_cell, int position, int row, double reference, HQ_SIGN_TYPE, const std::string& info,
                         const std::string& content, bool flash) override;
    int Grid_UpdateCellData(const std::string& title, int row, HQ_SIGN_TYPE, const std::string& info,
                            const std::string& content, bool flash) override;
    int Grid_UpdateCellData(int position, int row, HQ_SIGN_TYPE, const std::string& info, const std::string& content,
                            bool flash) override;
    int Grid_UpdateCellData(hq_cell, const std::string& title, int row, double reference) override;
    int Grid_UpdateCellData(hq_cell, int position, int row, double reference) override;
    int Grid_GetCellAsStr(const std::string& title, int row, std::string&) override;
    int Grid_GetCellAsStr(int position, int row, std::string&) override;
    int Grid_GetHideStr(const std::string& title, int row, std::string&) override;
    int Grid_GetHideStr(int position, int row, std::string&) override;
    int Grid_GetRowSeq(const std::string& title, const std::string& key) override;
    int Grid_GetRowSeq(int position, const std::string& key) override;
    void Grid_SetBigV(double) override;
    void Grid_SetFirstDisplayIcon(bool) override;
    void Grid_ShowGridLine(bool) override;
    void Grid_SetSelUnderLine(bool) override;
    void Grid_FlickerTime(int seconds) override;
    void Grid_ClearFlickerQueue() override;
    void Grid_SetArrowColor(COLORREF) override;
    void Grid_SetSelBkColor(COLORREF) override;
    void Grid_SetGridLineColor(COLORREF) override;
    void Grid_SetHeadBkColor(COLORREF) override;
    void Grid_SetNonHeadBkColor(COLORREF) override;
    void Grid_SetNonHeadTextFont(CString face, UINT height) override;
    void Grid_SetNonHeadTextFont(const LOGFONT*) override;
    void Grid_SetNonHeadTextFont(CFont*) override;
    void Grid_SetHeadTextFont(CString face, UINT height, bool bold) override;
    void Grid_SetHeadTextFont(const LOGFONT*) override;
    void Grid_SetHeadTextFont(CFont*) override;
    void Grid_ResizeZeroWidthCol() override;
    void Grid_SetFixedColumnCount(int) override;
    void Grid_SetFixedRowCount(int) override;
    // Here, and in the calls below that take or give a row, the numbers are the grid's own with
    // the headings included, unlike in Grid_SetCellData: with 2 fixed rows, its row 3 is row 5
    // here.
    int Grid_InsertRow(int row) override;
    int Grid_DeleteRow(int row) override;
    void Grid_SetSelectRow(int row) override;
    int Grid_GetSelectRow() override;
    void Grid_SetFocus() override;
    int Grid_GetCellRect(int row, int col, RECT*) override;
    void Grid_ClearNonHeadCell() override;
    int Grid_GetHeadRowCount() override;
    int Grid_GetRowCount() override;
    int Grid_GetFixedRowCount() override;
    int Grid_GetColumnCount() override;
    int Grid_GetFixedColumnCount() override;
    void Grid_SetHeaderSort(bool) override;
    void Grid_SetEnableShiftColumn(bool) override;
    void Grid_Save(const std::string&) override;
    void Warp_Invalidate() override;
    void Warp_MoveWindow(int x, int y, int width, int height, BOOL repaint) override;
    void Warp_HideScrollBar(int bar, bool hide) override;
    int Frame_GetVisibleNonHeadRow(int height) override;
    void Frame_InvalidateSwitchRect() override;
    void Frame_ResizeHScroll() override;
    void Frame_SetMsgHandle(CWnd*, UINT left, UINT right, UINT doubleClick, UINT, UINT sort, UINT page) override;

protected:
    // These are not overrides; the message map in the source finds them, so another handler needs
    // its entry there as well.
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    DECLARE_MESSAGE_MAP()

private:
    // True from the end of the making in OnCreate until OnDestroy. It looks at the objects only
    // and does not tell whether their windows exist.
    bool IsWhole() const { return m_quotes && m_bottomSwitch && m_middleSwitch; }
    // Uses the middle bar without a test, so ask IsWhole first, as the callers do, directly or
    // before LayOut.
    bool HasLabelStrip() const { return m_middleSwitch->GetTabNum() > 0; }
    // Needs the frame's window to exist, as the bar becomes its child.
    std::unique_ptr<CSwitchEx> MakeSwitch(SwitchStyle);
    // Null while the window is not there, so test the result before use.
    CSwitchEx* Switch(bool bottom) const { return (bottom ? m_bottomSwitch : m_middleSwitch).get(); }
    // Takes the size of the client area and expects IsWhole to hold.
    void LayOut(CSize);
    bool FocusGrid(); // false: whoever lost the focus has ended it, and maybe this frame

    // The owner of the grid. The base class holds the same pointer without owning it, so whoever
    // resets this must clear that one first.
    std::unique_ptr<HQGridCtrl> m_quotes;
    // The bottom bar shares its line with the horizontal scroll bar; the middle one has a line of
    // its own above it, but only while it has labels.
    std::unique_ptr<CSwitchEx> m_bottomSwitch, m_middleSwitch;
};
