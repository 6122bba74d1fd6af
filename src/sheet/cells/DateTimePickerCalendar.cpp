// The calendar of a date cell: a pop-up with a message loop of its own, until a day is picked or the person goes
// elsewhere. The press that closes it still reaches its window.
#include "sheet/cells/DateTimePicker.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"

namespace {
constexpr long kPicked = 200, kOpening = 201; // what the grid hears
constexpr DWORD kStyles = MCS_WEEKNUMBERS | MCS_NOTODAYCIRCLE | MCS_NOTODAY;
constexpr int kMostMonths = 12, kBetweenMonths = 6;

constexpr std::pair<int, COLORREF _tagUGCTMONTHCALSETTINGS::*> kColours[] = {
    {MCSC_BACKGROUND, &_tagUGCTMONTHCALSETTINGS::background},
    {MCSC_TEXT, &_tagUGCTMONTHCALSETTINGS::text},
    {MCSC_MONTHBK, &_tagUGCTMONTHCALSETTINGS::monthBackground},
    {MCSC_TITLETEXT, &_tagUGCTMONTHCALSETTINGS::titleText},
    {MCSC_TITLEBK, &_tagUGCTMONTHCALSETTINGS::titleBackground},
    {MCSC_TRAILINGTEXT, &_tagUGCTMONTHCALSETTINGS::trailingText},
};

bool IsPress(UINT message)
{
    switch (message) {
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
    case WM_RBUTTONDBLCLK:
    case WM_MBUTTONDBLCLK:
    case WM_NCLBUTTONDOWN:
    case WM_NCRBUTTONDOWN:
    case WM_NCMBUTTONDOWN: return true;
    default: return false;
    }
}

// The day or the link to today under the point.
bool DayAt(CMonthCalCtrl& calendar, LPARAM point, COleDateTime& day)
{
    MCHITTESTINFO hit {};
    hit.cbSize = sizeof hit;
    hit.pt = {static_cast<short>(LOWORD(point)), static_cast<short>(HIWORD(point))};
    switch (calendar.HitTest(&hit)) {
    case MCHT_CALENDARDATE:
    case MCHT_CALENDARDATENEXT:
    case MCHT_CALENDARDATEPREV: break;
    case MCHT_TODAYLINK: calendar.GetToday(&hit.st); break;
    default: return false;
    }
    day = COleDateTime(hit.st);
    return true;
}

_tagUGCTMONTHCALSETTINGS SettingsOf(CMonthCalCtrl& calendar, const COleDateTime& date)
{
    _tagUGCTMONTHCALSETTINGS settings {};
    settings.style = calendar.GetStyle() & kStyles;
    settings.firstDayOfWeek = calendar.GetFirstDayOfWeek();
    settings.monthDelta = calendar.GetMonthDelta();
    settings.dimension = CSize(1, 1);
    if (CFont* font = calendar.GetFont())
        font->GetLogFont(&settings.font);
    for (const auto& [region, colour] : kColours)
        settings.*colour = calendar.GetColor(region);
    settings.date = date;
    return settings;
}
}

int CUGCTDateTimePicker::DisplayMonthCalendar()
{
    return OpenCalendar(m_ctrl->GetCurrentCol(), m_ctrl->GetCurrentRow());
}

int CUGCTDateTimePicker::OpenCalendar(int col, long row)
{
    if (IsOpen())
        return 1;
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    SheetPlace at(grid.Places(), col, row);
    CUGCell cell;
    grid.GetCellIndirect(col, row, &cell);
    if (!there || !at.IsThere())
        return 1;
    CString text = cell.GetText();
    COleDateTime day;
    ConvertStringToDate(text, day);
    if (cell.GetParam() != 0) {
        CUGCell stored;
        grid.GetCell(at.col, at.row, &stored);
        stored.SetParam(0);
        grid.SetCell(at.col, at.row, &stored);
        if (there)
            grid.RedrawCell(at.col, at.row);
    }
    if (!there || !at.IsThere())
        return 1;

    CRect place = PlaceInCells(grid, at.col, at.row);
    if (!there || !at.IsThere())
        return 1;
    grid.CellArea().ClientToScreen(place);
    CFont font; // the calendar's, which goes first
    CMonthCalCtrl calendar;
    if (!calendar.CreateEx(WS_EX_DLGMODALFRAME, MONTHCAL_CLASS, "", WS_POPUP, place.left, place.bottom + 1, 0, 0, grid,
                           nullptr))
        return 1;
    m_calendar = calendar;
    m_lastCol = at.col, m_lastRow = at.row;
    at.follow = [&] {
        if (there)
            Follow(at, calendar);
    };
    at.whenAllGo = [&] {
        if (there)
            Close(calendar);
    };
    MSG heldBack {};
    const bool isPicked = ShowCalendar(at, calendar, font, day) && PickDay(calendar, day, heldBack);
    at.follow = at.whenAllGo = nullptr;
    if (!there)
        return 0;
    m_calendar = nullptr;
    m_press.End();

    if (isPicked && at.IsThere() && !cell.GetReadOnly())
        Store(at, day);
    if (there && at.IsThere())
        grid.RedrawCell(at.col, at.row);
    const bool hadFocus = calendar.m_hWnd && ::GetFocus() == calendar.m_hWnd;
    calendar.DestroyWindow();
    if (there && (hadFocus || !::GetFocus()))
        grid.CellArea().SetFocus();
    if (!heldBack.message)
        return 0;
    if (there)
        m_isClosing = true;
    DispatchMessage(&heldBack);
    if (there)
        m_isClosing = false;
    return 0;
}

void CUGCTDateTimePicker::Follow(const SheetPlace& at, CMonthCalCtrl& calendar)
{
    const SheetTypeThere there(this);
    CRect cell = at.IsThere() ? PlaceInCells(*m_ctrl, at.col, at.row) : CRect();
    if (!there || !calendar.m_hWnd)
        return;
    if (!IsInView(*m_ctrl, cell)) {
        Close(calendar);
        return;
    }
    m_lastCol = at.col, m_lastRow = at.row;
    m_ctrl->CellArea().ClientToScreen(cell);
    CRect now;
    calendar.GetWindowRect(now);
    CRect place(CPoint(cell.left, cell.bottom + 1), now.Size());
    AdjustMonthCalPosition(place);
    if (place != now)
        calendar.SetWindowPos(nullptr, place.left, place.top, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void CUGCTDateTimePicker::Close(CMonthCalCtrl& calendar)
{
    if (calendar.m_hWnd && ::GetFocus() == calendar.m_hWnd)
        m_ctrl->CellArea().SetFocus();
    calendar.DestroyWindow();
}

void CUGCTDateTimePicker::Store(const SheetPlace& at, const COleDateTime& day)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    _tagUGCTCONVERTDATE picked {day, ""};
    ConvertDateToString(picked.date, picked.text);
    OnCellTypeNotify(m_ID, at.col, at.row, kPicked, reinterpret_cast<LPARAM>(&picked));
    if (there && at.IsThere())
        grid.QuickSetText(at.col, at.row, picked.text);
}

// The grid may change every setting. What has no room for its months has no size, and shows nothing.
bool CUGCTDateTimePicker::ShowCalendar(const SheetPlace& at, CMonthCalCtrl& calendar, CFont& font,
                                       const COleDateTime& date)
{
    const SheetTypeThere there(this);
    _tagUGCTMONTHCALSETTINGS settings = SettingsOf(calendar, date);
    OnCellTypeNotify(m_ID, at.col, at.row, kOpening, reinterpret_cast<LPARAM>(&settings));
    if (!there || !calendar.m_hWnd)
        return false;
    for (const auto& [region, colour] : kColours)
        calendar.SetColor(region, settings.*colour);
    calendar.SetFirstDayOfWeek(settings.firstDayOfWeek);
    calendar.ModifyStyle(kStyles, settings.style);
    calendar.SetMonthDelta(settings.monthDelta);
    font.CreateFontIndirect(&settings.font);
    calendar.SetFont(&font);
    SetMonthCalDimension(&calendar, settings.dimension, CSize(0, 0));
    CRect place;
    calendar.GetWindowRect(place);
    AdjustMonthCalPosition(place);
    calendar.SetWindowPos(nullptr, place.left, place.top, place.Width(), place.Height(), SWP_NOZORDER);
    calendar.SetCurSel(settings.date);
    ReleaseCapture();
    calendar.ShowWindow(SW_SHOWNA);
    calendar.SetFocus();
    return there && calendar.m_hWnd;
}

// Until a day is picked, or something else has the focus. A press elsewhere is held back for whoever it is meant for.
// Touches nothing of the type: it may go meanwhile, and the grid with it.
bool CUGCTDateTimePicker::PickDay(CMonthCalCtrl& calendar, COleDateTime& day, MSG& heldBack)
{
    const SheetTypeThere there(this);
    MSG message;
    const auto isLeft = [&] { return ::GetFocus() && ::GetFocus() != calendar.m_hWnd; };
    while (calendar.m_hWnd && there && !isLeft()) {
        if (!GetMessage(&message, nullptr, 0, 0)) {
            PostQuitMessage(static_cast<int>(message.wParam)); // the application's loop ends, too
            return false;
        }
        const bool isOwn = message.hwnd == calendar.m_hWnd;
        if (!isOwn && IsPress(message.message)) {
            heldBack = message;
            return false;
        }
        const bool isKey = isOwn && message.message == WM_KEYDOWN;
        if (isKey && message.wParam == VK_ESCAPE)
            return false;
        if (isKey && message.wParam == VK_RETURN)
            return calendar.GetCurSel(day);
        const bool isPicked = isOwn && message.message == WM_LBUTTONUP && DayAt(calendar, message.lParam, day);
        DispatchMessage(&message);
        if (isPicked)
            return true;
    }
    return false;
}

// --- size and place ---
int CUGCTDateTimePicker::SetMonthCalDimension(CMonthCalCtrl* cal, CSize dimension, CSize margin)
{
    if (dimension.cx * dimension.cy > kMostMonths)
        return 0;
    CRect place, size;
    cal->GetWindowRect(place);
    if (!GetMonthCalReqRect(cal, size, dimension.cx, dimension.cy))
        return 0;
    size.right += 2 * margin.cx;
    size.bottom += 2 * margin.cy;
    cal->CalcWindowRect(size);
    return cal->SetWindowPos(&CWnd::wndTop, place.left, place.top, size.Width(), size.Height(), SWP_NOACTIVATE) != 0;
}

int CUGCTDateTimePicker::GetMonthCalReqRect(CMonthCalCtrl* cal, RECT* rect, int cols, int rows)
{
    CMonthCalCtrl one;
    const DWORD style = cal->GetStyle() & ~(WS_POPUP | MCS_NOTODAY);
    if (!one.Create(style | WS_CHILD, CRect(0, 0, 0, 0), cal, 100) || !one.GetMinReqRect(rect))
        return 0;
    LOGFONT font {};
    if (cal->GetFont())
        cal->GetFont()->GetLogFont(&font);
    rect->right = rect->right * cols + kBetweenMonths * (cols - 1);
    rect->bottom = rect->bottom * rows - std::abs(font.lfHeight) * (rows - 1); // today is named once
    cal->CalcWindowRect(rect);
    *rect = {0, 0, rect->right - rect->left, rect->bottom - rect->top};
    return 1;
}

void CUGCTDateTimePicker::AdjustMonthCalPosition(RECT* rect)
{
    CWnd* const top = m_ctrl->GetTopLevelParent();
    const bool isTopmost = top && top->GetExStyle() & WS_EX_TOPMOST;
    CPoint pointer;
    GetCursorPos(&pointer);
    MONITORINFO monitor {};
    monitor.cbSize = sizeof monitor;
    if (!GetMonitorInfo(MonitorFromPoint(pointer, MONITOR_DEFAULTTONEAREST), &monitor))
        return;
    const CRect area(isTopmost ? monitor.rcMonitor : monitor.rcWork);
    CRect place(*rect);
    place.OffsetRect(std::min<int>(0, area.right - place.right), std::min<int>(0, area.bottom - place.bottom));
    place.OffsetRect(std::max<int>(0, area.left - place.left), std::max<int>(0, area.top - place.top));
    *rect = place;
}
