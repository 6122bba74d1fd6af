/*
 * Builds and runs the window around a quote grid: it makes the grid and two label bars as
 * children, places them with the scroll bars, and hands the host's calls on to them. A host gets
 * the frame from CreateHQGrid as an IHQGrid and gives it back through DeleteHQGrid. The children
 * live only from OnCreate to OnDestroy, while the frame object can be called before and after; so
 * the forwarding methods test their child first and answer 0, -1 or null without one. Sizes pass
 * through LayOut, which needs all three children and is reached from OnSize and
 * Frame_ResizeHScroll.
 */
#include "quote/HQGridFrame.h"

#include "windows/WindowHelpers.h"

// LayOut, the repainted strip and the count of visible rows all reckon with this one value; if one
// of them used another, rows would be counted that the layout leaves no room for.
static constexpr int kBar = 17; // a scroll bar's thickness, and a label bar's

IMPLEMENT_DYNAMIC(HQGridFrame, GridCustomScrollFrame)

BEGIN_MESSAGE_MAP(HQGridFrame, GridCustomScrollFrame)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
END_MESSAGE_MAP()

IHQGrid* CreateHQGrid(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    // Makes the application's MFC module state current until the function returns, so the window
    // is created and recorded there. DeleteHQGrid switches to the same state, so the window is
    // looked up where it was recorded.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    auto frame = new HQGridFrame;
    frame->Create(parent, rect, style, id);
    // The caller owns the frame from here on and ends it with DeleteHQGrid.
    return frame;
}

void DeleteHQGrid(IHQGrid* instance)
{
    // A null instance, or an IHQGrid of another class, fails the cast below and nothing happens.
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (auto frame = dynamic_cast<HQGridFrame*>(instance)) {
        // The window goes while the object is still a complete HQGridFrame, so WM_DESTROY reaches
        // OnDestroy and the children are released there, before the delete.
        frame->DestroyWindow();
        delete frame;
    }
}

// Called in this body because the members still exist here and the object still counts as an
// HQGridFrame; in a base class's destructor neither would hold.
HQGridFrame::~HQGridFrame() { EndWindow(*this); }

int HQGridFrame::OnCreate(LPCREATESTRUCT create)
{
    // An answer of -1 makes Windows give up the creation, so no child is made for a frame that
    // will not exist.
    if (GridCustomScrollFrame::OnCreate(create) == -1)
        return -1;
    m_quotes = std::make_unique<HQGridCtrl>();
    // The base gets a plain pointer, before the grid's window is made; ownership stays with
    // m_quotes, and OnDestroy takes the pointer back.
    SetChildGridCtrl(m_quotes.get());
    // Created with no size; LayOut gives the grid its place once the bars are there too.
    m_quotes->Create(CRect(0, 0, 0, 0), this, 10000, WS_CHILD | WS_VISIBLE | WS_TABSTOP);
    m_bottomSwitch = MakeSwitch(SWITCH_TAB);
    // From this line on IsWhole is true. A WM_SIZE that came earlier got only default handling,
    // since LayOut uses both bars without testing them.
    m_middleSwitch = MakeSwitch(SWITCH_BUTTON_FIT);
    SetStaticColor(RGB(0, 0, 0));
    HideScrollBar(SB_VERT, true);
    return 0;
}

std::unique_ptr<CSwitchEx> HQGridFrame::MakeSwitch(SwitchStyle style)
{
    auto bar = std::make_unique<CSwitchEx>(m_hWnd, this);
    bar->SetStyle(style);
    // The cast starts the name lookup in CWnd, so a Create declared in CSwitchEx cannot hide the
    // form that takes a window class name. That class must be registered by now, or no window is
    // made.
    static_cast<CWnd&>(*bar).Create("SwitchEx", "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(0, 0, 0, 0), this, 0);
    return bar;
}

void HQGridFrame::OnDestroy()
{
    GridCustomScrollFrame::OnDestroy();
    // The base must let go of the grid before the next line deletes it, else it would hold a
    // dangling pointer. WM_DESTROY reaches a parent before its children, so their windows can
    // still exist here.
    SetChildGridCtrl(nullptr);
    m_quotes.reset();
    m_middleSwitch.reset();
    m_bottomSwitch.reset();
}

// --- the layout, from top to bottom: the grid, the middle labels while there are any, the bottom line ---

void HQGridFrame::OnSize(UINT, int cx, int cy)
{
    // Passes the message to the window procedure in place of the base class's OnSize, so the
    // layout below is the one that counts.
    Default();
    if (!IsWhole())
        return;
    LayOut({cx, cy});
    Invalidate();
}

void HQGridFrame::LayOut(CSize frame)
{
    // A hidden vertical bar leaves right at the frame's edge, so that bar and the corner get no
    // width. Example: a frame of 400 by 300 with only the vertical bar hidden, middle labels
    // present and 120 needed for the bottom ones gives right 400, bottom 283 and middle 266. The
    // grid ends at 266, the middle bar at 283, and the horizontal bar runs from 120 to 400.
    const int right = m_verticalHidden ? frame.cx : frame.cx - kBar;
    // The bottom labels share the line of the horizontal scroll bar: with that bar hidden, bottom
    // is the frame's height and the labels get no height either.
    const int bottom = m_horizontalHidden ? frame.cy : frame.cy - kBar;
    // Without middle labels this equals bottom, so the middle bar is flat and the grid takes its
    // line.
    const int middle = HasLabelStrip() ? bottom - kBar : bottom;
    const int labels = m_bottomSwitch->GetNeedWidth();
    // The grid's window can be gone while m_quotes still stands, which IsWhole does not notice.
    if (IsWindow(m_quotes->m_hWnd))
        m_quotes->MoveWindow(CRect(0, 0, right, middle));
    m_middleSwitch->MoveWindow(CRect(0, middle, right, bottom));
    m_bottomSwitch->MoveWindow(CRect(0, bottom, labels, frame.cy));
    m_horizontal.MoveWindow(CRect(labels, bottom, right, frame.cy));
    m_vertical.MoveWindow(CRect(right, 0, frame.cx, bottom));
    m_corner.MoveWindow(CRect(right, bottom, frame.cx, frame.cy));
}

void HQGridFrame::Frame_ResizeHScroll()
{
    if (!IsWhole())
        return;
    CRect client;
    GetClientRect(client);
    // Lays out again at an unchanged size. The Switch_ methods here do not do so, yet a changed
    // label can alter the width the bottom bar needs or whether the middle strip is there at all.
    LayOut(client.Size());
    Frame_InvalidateSwitchRect();
}

void HQGridFrame::Frame_InvalidateSwitchRect()
{
    if (!IsWhole())
        return;
    CRect strip;
    GetClientRect(strip);
    // With a client height of 300 the strip starts at 266 when there are middle labels and at 283
    // when there are none.
    strip.top = strip.bottom - (HasLabelStrip() ? 2 : 1) * kBar;
    InvalidateRect(strip);
}

int HQGridFrame::Frame_GetVisibleNonHeadRow(int height)
{
    if (!IsWhole())
        return 0;
    // Counts for the height passed in, not the present one, so a host can ask before it resizes.
    // Example: height 300, one heading of 18, the horizontal bar shown and rows of 18 leave 265,
    // which is 14 rows; middle labels make it 248 and 13 rows.
    int room = height;
    for (int head = 0; head < m_quotes->GetHeadRowCount(); ++head) // one with a title of two lines is higher
        room -= std::max(m_quotes->GetHeadRowHigh(), m_quotes->GetRowHeight(head));
    if (!m_horizontalHidden)
        room -= kBar;
    if (HasLabelStrip())
        room -= kBar;
    const int row = m_quotes->GetNonHeadRowHigh();
    // The division drops a row that would show only in part. The tests keep a row height of 0 from
    // dividing, and a frame lower than its headings from giving a negative count.
    return room > 0 && row > 0 ? room / row : 0;
}

void HQGridFrame::Frame_SetMsgHandle(CWnd* window, UINT left, UINT right, UINT doubleClick, UINT fourth, UINT sort,
                                     UINT page)
{
    // Nothing is remembered here: without a grid the call is lost, so it has to come after the
    // window is made.
    if (m_quotes)
        m_quotes->SetMsgHandle(window, left, right, doubleClick, fourth, sort, page);
}

// This and the next two act on the frame's own window, so they do not ask for a grid. A move that
// changes the size comes back through OnSize.
void HQGridFrame::Warp_Invalidate() { Invalidate(); }
void HQGridFrame::Warp_HideScrollBar(int bar, bool hide) { HideScrollBar(bar, hide); }
void HQGridFrame::Warp_MoveWindow(int x, int y, int width, int height, BOOL repaint)
{
    MoveWindow(x, y, width, height, repaint);
}

// --- rows of the grid ---

int HQGridFrame::Grid_InsertRow(int row)
{
    // The row must already exist below the fixed ones, so this inserts before a row and cannot
    // append. With 1 fixed row and 5 in all, 1 to 4 are taken, while 0 and 5 give -1.
    if (!m_quotes || row < m_quotes->GetFixedRowCount() || row >= m_quotes->GetRowCount())
        return -1;
    const int inserted = m_quotes->InsertRow("", row);
    if (inserted < 1)
        return -1;
    // The same height that Frame_GetVisibleNonHeadRow divides by; a row of another height would
    // upset its count.
    m_quotes->SetRowHeight(inserted, m_quotes->GetNonHeadRowHigh());
    return inserted;
}

// Uses DropRow rather than the base grid's own deletion, because HQGridCtrl keeps records tied to
// cells, such as flickers and hidden texts.
int HQGridFrame::Grid_DeleteRow(int row) { return m_quotes ? m_quotes->DropRow(row) : 0; }

bool HQGridFrame::FocusGrid()
{
    // Taken before the focus moves and kept on the stack: SetFocus runs the loser's handler before
    // it returns, and that can end this frame. The return below therefore reads no member. Callers
    // make sure that m_quotes is set.
    const StillThere grid(*m_quotes);
    m_quotes->SetFocus();
    return static_cast<bool>(grid);
}

void HQGridFrame::Grid_SetSelectRow(int row)
{
    // Reads m_quotes only when called, so the null test in the next condition has to stay in front
    // of it.
    const auto isRow = [&] { return row >= m_quotes->GetFixedRowCount() && row < m_quotes->GetRowCount(); };
    // The row is checked again after the focus has moved, since a handler may have dropped rows
    // meanwhile. The order matters: when FocusGrid says false, not even m_quotes may be read.
    if (!m_quotes || !isRow() || !FocusGrid() || !isRow())
        return;
    m_quotes->SelectRows(row);
    m_quotes->EnsureVisible(row, 0);
}

void HQGridFrame::Grid_SetFocus()
{
    if (!m_quotes || !FocusGrid())
        return;
    const CCellID focus = m_quotes->GetFocusCell();
    // Without a focus cell the first visible row below the fixed ones is taken. In a grid with no
    // such row the test below stops the selection.
    const int row = focus.IsValid() ? focus.row : m_quotes->GetVisibleNonFixedCellRange().GetMinRow();
    if (row >= m_quotes->GetFixedRowCount() && row < m_quotes->GetRowCount())
        m_quotes->SelectRows(row);
}

int HQGridFrame::Grid_GetCellRect(int row, int col, RECT* rect)
{
    if (!m_quotes || !m_quotes->GetCellRect(row, col, rect))
        return 0;
    // Turns the grid's client coordinates into screen ones, so the host can place a window there
    // without knowing the grid's.
    m_quotes->ClientToScreen(rect);
    return 1;
}

void HQGridFrame::Grid_SetFixedRowCount(int count)
{
    // Keeps at least one heading and one row that scrolls: of 3 rows, 1 or 2 can be fixed, while 0
    // and 3 are ignored. Methods that count rows from below the headings shift with it: going from
    // 1 to 2 fixed rows, their row 0 moves from grid row 1 to 2.
    if (m_quotes && count >= 1 && count < m_quotes->GetRowCount())
        m_quotes->SetFixedRowCount(count);
}

void HQGridFrame::Grid_SetEnableShiftColumn(bool) {}
void HQGridFrame::Grid_Save(const std::string&) {}

// --- what the grid does itself ---

void HQGridFrame::Grid_SetScheme(tag_OP_Scheme_Color c, tag_OP_Scheme_Font f, int n)
{
    if (m_quotes)
        m_quotes->SetScheme(c, f, n);
}

// Both arms of the conditional must have type void; void() is one that does nothing.
void HQGridFrame::Grid_Clean() { m_quotes ? m_quotes->Clean() : void(); }
void HQGridFrame::Grid_ClearNonHeadCell() { m_quotes ? m_quotes->ClearNonHeadCell() : void(); }
void HQGridFrame::Grid_SetBigV(double volume) { m_quotes ? m_quotes->SetBigV(volume) : void(); }
void HQGridFrame::Grid_SetFirstDisplayIcon(bool on) { m_quotes ? m_quotes->SetFirstDisplayIcon(on) : void(); }
void HQGridFrame::Grid_ShowGridLine(bool on) { m_quotes ? m_quotes->SetGridLines(on ? 3 : 0) : void(); }
void HQGridFrame::Grid_SetSelUnderLine(bool on) { m_quotes ? m_quotes->SetSelUnderLine(on) : void(); }
void HQGridFrame::Grid_FlickerTime(int seconds) { m_quotes ? m_quotes->FlickerTime(seconds) : void(); }
void HQGridFrame::Grid_ClearFlickerQueue() { m_quotes ? m_quotes->ClearFlickerQueue() : void(); }
void HQGridFrame::Grid_SetArrowColor(COLORREF colour) { m_quotes ? m_quotes->SetArrowColor(colour) : void(); }
void HQGridFrame::Grid_SetSelBkColor(COLORREF colour) { m_quotes ? m_quotes->SetSelBkColor(colour) : void(); }
void HQGridFrame::Grid_SetGridLineColor(COLORREF colour) { m_quotes ? m_quotes->SetGridLineColor(colour) : void(); }
void HQGridFrame::Grid_SetHeadBkColor(COLORREF colour) { m_quotes ? m_quotes->SetHeadBkColor(colour) : void(); }
void HQGridFrame::Grid_SetNonHeadBkColor(COLORREF colour) { m_quotes ? m_quotes->SetNonHeadBkColor(colour) : void(); }

void HQGridFrame::Grid_SetNonHeadTextFont(CString face, UINT height)
{
    if (m_quotes)
        m_quotes->SetNonHeadTextFont(face, height);
}

void HQGridFrame::Grid_SetNonHeadTextFont(const LOGFONT* font)
{
    if (m_quotes)
        m_quotes->SetNonHeadTextFont(font);
}

void HQGridFrame::Grid_SetNonHeadTextFont(CFont* font) { m_quotes ? m_quotes->SetNonHeadTextFont(font) : void(); }

void HQGridFrame::Grid_SetHeadTextFont(CString face, UINT height, bool bold)
{
    if (m_quotes)
        m_quotes->SetHeadTextFont(face, height, bold);
}

void HQGridFrame::Grid_SetHeadTextFont(const LOGFONT* font) { m_quotes ? m_quotes->SetHeadTextFont(font) : void(); }
void HQGridFrame::Grid_SetHeadTextFont(CFont* font) { m_quotes ? m_quotes->SetHeadTextFont(font) : void(); }
void HQGridFrame::Grid_ResizeZeroWidthCol() { m_quotes ? m_quotes->ResizeZeroWidthCol() : void(); }

void HQGridFrame::Grid_SetFixedColumnCount(int count)
{
    if (m_quotes)
        m_quotes->SetFixedColumnCount(count);
}

void HQGridFrame::Grid_SetHeaderSort(bool on)
{
    if (m_quotes)
        m_quotes->SetHeaderSort(on);
}

int HQGridFrame::Grid_InsertHead(hq_head* head, int n) { return m_quotes ? m_quotes->InsertHead(head, n) : -1; }
// 0 is a real position, the first column, so a missing grid has to answer -1; where the result is
// only yes or no, as in Grid_GetHeadData, it is 0.
int HQGridFrame::Grid_GetHeadPos(const std::string& title) { return m_quotes ? m_quotes->GetHeadPos(title) : -1; }

int HQGridFrame::Grid_GetHeadData(hq_head& head, const std::string& title)
{
    return m_quotes ? m_quotes->GetHeadData(head, title) : 0;
}

int HQGridFrame::Grid_GetHeadData(hq_head& head, int position)
{
    return m_quotes ? m_quotes->GetHeadData(head, position) : 0;
}

int HQGridFrame::Grid_GetCellAsStr(const std::string& title, int row, std::string& text)
{
    return m_quotes ? m_quotes->GetCellAsStr(title, row, text) : 0;
}

int HQGridFrame::Grid_GetCellAsStr(int position, int row, std::string& text)
{
    return m_quotes ? m_quotes->GetCellAsStr(position, row, text) : 0;
}

int HQGridFrame::Grid_GetHideStr(const std::string& title, int row, std::string& text)
{
    return m_quotes ? m_quotes->GetHideStr(title, row, text) : 0;
}

int HQGridFrame::Grid_GetHideStr(int position, int row, std::string& text)
{
    return m_quotes ? m_quotes->GetHideStr(position, row, text) : 0;
}

int HQGridFrame::Grid_GetRowSeq(const std::string& title, const std::string& key)
{
    // The answer counts from below the fixed rows, so it can go straight into Grid_SetCellData
    // once it is known not to be -1.
    return m_quotes ? m_quotes->GetRowSeqByKey(title, key) : -1;
}

int HQGridFrame::Grid_GetRowSeq(int position, const std::string& key)
{
    return m_quotes ? m_quotes->GetRowSeqByKey(position, key) : -1;
}

// Of several selected rows the last one counts, as a row of the grid: 3 to 5 gives 5, which with 1
// fixed row is row 4 for Grid_SetCellData.
int HQGridFrame::Grid_GetSelectRow() { return m_quotes ? m_quotes->GetSelectedCellRange().GetMaxRow() : -1; }
int HQGridFrame::Grid_GetHeadRowCount() { return m_quotes ? m_quotes->GetHeadRowCount() : 0; }
int HQGridFrame::Grid_GetRowCount() { return m_quotes ? m_quotes->GetRowCount() : 0; }
int HQGridFrame::Grid_GetFixedRowCount() { return m_quotes ? m_quotes->GetFixedRowCount() : 0; }
int HQGridFrame::Grid_GetColumnCount() { return m_quotes ? m_quotes->GetColumnCount() : 0; }
int HQGridFrame::Grid_GetFixedColumnCount() { return m_quotes ? m_quotes->GetFixedColumnCount() : 0; }

int HQGridFrame::Grid_SetCellData(hq_cell value, const std::string& title, int row, double reference, HQ_SIGN_TYPE sign,
                                  const std::string& info, const std::string& content, bool flash)
{
    return m_quotes ? m_quotes->SetCellData(value, title, row, reference, sign, info, content, flash) : 0;
}

int HQGridFrame::Grid_SetCellData(hq_cell value, int position, int row, double reference, HQ_SIGN_TYPE sign,
                                  const std::string& info, const std::string& content, bool flash)
{
    return m_quotes ? m_quotes->SetCellData(value, position, row, reference, sign, info, content, flash) : 0;
}

// These tell only whether there is a grid.
int HQGridFrame::Grid_UpdateCellData(const std::string& title, int row, HQ_SIGN_TYPE sign, const std::string& info,
                                     const std::string& content, bool flash)
{
    // The comma drops the cell pointer and yields 1, even when no such cell was there to change.
    return m_quotes ? m_quotes->UpdateCellData(title, row, sign, info, content, flash), 1 : 0;
}

int HQGridFrame::Grid_UpdateCellData(int position, int row, HQ_SIGN_TYPE sign, const std::string& info,
                                     const std::string& content, bool flash)
{
    return m_quotes ? m_quotes->UpdateCellData(position, row, sign, info, content, flash), 1 : 0;
}

int HQGridFrame::Grid_UpdateCellData(hq_cell value, const std::string& title, int row, double reference)
{
    return m_quotes ? m_quotes->UpdateCellData(value, title, row, reference), 1 : 0;
}

int HQGridFrame::Grid_UpdateCellData(hq_cell value, int position, int row, double reference)
{
    return m_quotes ? m_quotes->UpdateCellData(value, position, row, reference), 1 : 0;
}

// --- the label bars ---

void HQGridFrame::Switch_SetFontColorSchema(COLORREF back, COLORREF current, COLORREF label, COLORREF hot,
                                            COLORREF frame, COLORREF text, COLORREF currentText, COLORREF hotText,
                                            COLORREF arrow, int fontHeight, char* face, bool bottom)
{
    if (CSwitchEx* bar = Switch(bottom))
        bar->SetFontColorSchema(back, current, label, hot, frame, text, currentText, hotText, arrow, fontHeight, face);
}

void HQGridFrame::Switch_SetMenuCallBack(void (*call)(CWnd*, CWnd*, int, int, int, int, UINT, UINT, LPARAM),
                                         bool bottom)
{
    if (CSwitchEx* bar = Switch(bottom))
        bar->SetMenuCallBack(call);
}

void HQGridFrame::Switch_InsertLabel(int index, const char* caption, const char* tip, UINT message, UINT wParam,
                                     LPARAM lParam, int menu, long renotify, bool bottom)
{
    // The first label in the middle bar makes HasLabelStrip true, but the bar gets its line only
    // at the next layout; a host calls Frame_ResizeHScroll after adding labels.
    if (CSwitchEx* bar = Switch(bottom))
        bar->InsertSwitchLabel(index, caption, tip, message, wParam, lParam, menu, renotify);
}

void HQGridFrame::Switch_InsertLabel(int index, const char* caption, UINT message, UINT wParam, LPARAM lParam, int menu,
                                     long renotify, bool bottom)
{
    if (CSwitchEx* bar = Switch(bottom))
        bar->InsertSwitchLabel(index, caption, message, wParam, lParam, menu, renotify);
}

void HQGridFrame::Switch_ModifyLabel(int index, const char* caption, const char* tip, bool bottom)
{
    if (CSwitchEx* bar = Switch(bottom))
        bar->ModifySwitchLabel(index, caption, tip);
}

int HQGridFrame::Switch_GetCurLabel(bool bottom) { return Switch(bottom) ? Switch(bottom)->GetCurLabel() : -1; }
int HQGridFrame::Switch_GetTabNum(bool bottom) { return Switch(bottom) ? Switch(bottom)->GetTabNum() : -1; }

void HQGridFrame::Switch_SetWindowHandle(HWND window, bool bottom)
{
    if (CSwitchEx* bar = Switch(bottom))
        bar->SetWindowHandle(window);
}

RgnInfoEx* HQGridFrame::Switch_aRgnAt(int index, bool bottom)
{
    // Without a bar the number of tabs is -1, so no index passes and Switch is not dereferenced.
    // The pointer is not to a copy made here, so do not keep it past a change of the labels or the
    // end of the bar.
    return index >= 0 && index < Switch_GetTabNum(bottom) ? &Switch(bottom)->aRgnAt(index) : nullptr;
}

void HQGridFrame::Switch_ClearAllLabel(bool bottom)
{
    // Once the middle bar is empty, the next layout gives its 17 pixels back to the grid.
    if (CSwitchEx* bar = Switch(bottom))
        bar->ClearAllLabel();
}

int HQGridFrame::Switch_GetWindowRect(bool bottom, RECT* rect)
{
    // In screen coordinates. Without a bar the rectangle stays as it was and the answer is 0.
    if (CSwitchEx* bar = Switch(bottom))
        bar->GetWindowRect(rect);
    return Switch(bottom) != nullptr;
}
