#include "controls/DateTimePicker.h"

#include <algorithm>

namespace controls {

namespace {
constexpr int kTextMargin = 3;

SYSTEMTIME Now()
{
    SYSTEMTIME now;
    GetLocalTime(&now);
    return now;
}

SYSTEMTIME EndOf(Day day)
{
    SYSTEMTIME end = TimeOf(day);
    end.wHour = 23, end.wMinute = end.wSecond = 59;
    return end;
}
}

DateTimePicker::DateTimePicker(HWND window)
    : StandardControl(window, static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT))), m_time(Now()),
      m_maximum(EndOf(kLastDay))
{
}

LRESULT DateTimePicker::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const POINT at = PointOf(lParam);
    switch (message) {
    case WM_NCCREATE:
        if (!Has(WS_BORDER))
            SetWindowLong(m_window, GWL_EXSTYLE, GetWindowLong(m_window, GWL_EXSTYLE) | WS_EX_CLIENTEDGE);
        return StandardControl::Handle(message, wParam, lParam);
    case WM_CREATE: Create(); return 0;
    case WM_DESTROY:
        if (IsDropped())
            DestroyWindow(std::exchange(m_calendar, nullptr));
        return 0;
    case WM_SIZE:
        if (m_arrows) {
            const RECT place = ButtonRect();
            MoveWindow(m_arrows, place.left, place.top, Width(place), Height(place), TRUE);
        }
        return 0;
    case WM_ENABLE:
        EnableWindow(m_arrows, wParam != 0);
        Repaint();
        return 0;
    case WM_SETFONT:
        StandardControl::Handle(message, wParam, lParam);
        Repaint();
        return 0;
    case WM_SETTEXT: // it shows its time and nothing else
        return FALSE;
    case WM_GETTEXT:
        return wParam
                   ? lstrlen(lstrcpyn(reinterpret_cast<LPSTR>(lParam), WholeText().c_str(), static_cast<int>(wParam)))
                   : 0;
    case WM_GETTEXTLENGTH: return static_cast<LRESULT>(WholeText().size());

    case WM_GETDLGCODE: return DLGC_WANTARROWS | DLGC_WANTCHARS | (IsDropped() ? DLGC_WANTALLKEYS : 0);
    case WM_SETFOCUS:
        m_character.Forget();
        if (m_field < 0)
            MoveToField(1);
        Repaint();
        Notify(NM_SETFOCUS);
        return 0;
    case WM_KILLFOCUS:
        CloseUp();
        if (Lives() && Finish()) {
            Repaint();
            Notify(NM_KILLFOCUS);
        }
        return 0;
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        if (message == WM_SYSKEYDOWN ? wParam == VK_DOWN || wParam == VK_UP : wParam == VK_F4) {
            IsDropped() ? PickFromCalendar() : Drop();
            return 0;
        }
        return message == WM_KEYDOWN && Key(static_cast<int>(wParam))
                   ? 0
                   : StandardControl::Handle(message, wParam, lParam);
    case WM_CHAR:
        if (const std::string typed = m_character.Take(wParam); !typed.empty() && !IsDropped())
            Type(typed);
        return 0;

    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        if (!IsDropped() || !PassToCalendar(message, wParam, at))
            Press(at);
        return 0;
    case WM_MOUSEMOVE:
    case WM_LBUTTONUP:
        if (IsDropped())
            PassToCalendar(message, wParam, at);
        return 0;
    case WM_CAPTURECHANGED:
        if (IsDropped() && reinterpret_cast<HWND>(lParam) != m_calendar && reinterpret_cast<HWND>(lParam) != m_window)
            CloseUp();
        return 0;
    case WM_NOTIFY: {
        const auto& header = *reinterpret_cast<NMHDR*>(lParam);
        if (IsDropped() && header.hwndFrom == m_calendar) {
            CalendarNotice(header.code);
        } else if (m_arrows && header.hwndFrom == m_arrows && header.code == UDN_DELTAPOS) {
            const int by = reinterpret_cast<NMUPDOWN*>(lParam)->iDelta;
            if (!HasFocus())
                SetFocus(m_window);
            if (Lives())
                Step(by);
            return TRUE; // the arrows keep no position of their own
        }
        return 0;
    }
    default:
        return message >= DTM_GETSYSTEMTIME && message <= DTM_GETMONTHCAL
                   ? HandlePickerMessage(message, wParam, lParam)
                   : StandardControl::Handle(message, wParam, lParam);
    }
}

LRESULT DateTimePicker::HandlePickerMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto times = reinterpret_cast<SYSTEMTIME*>(lParam);
    switch (message) {
    case DTM_GETSYSTEMTIME: { // a dialog's Enter asks while a number is being typed
        *times = Typed().value_or(m_time);
        return GDT_VALID;
    }
    case DTM_SETSYSTEMTIME: return SetTime(wParam, times);
    case DTM_GETRANGE:
        times[0] = m_limits & GDTR_MIN ? m_minimum : SYSTEMTIME {};
        times[1] = m_limits & GDTR_MAX ? m_maximum : SYSTEMTIME {};
        return m_limits;
    case DTM_SETRANGE: return SetRange(static_cast<UINT>(wParam), times);
    case DTM_SETFORMAT: SetPicture(reinterpret_cast<LPCSTR>(lParam)); return TRUE;
    case DTM_GETMONTHCAL: return reinterpret_cast<LRESULT>(m_calendar);
    default: return 0;
    }
}

void DateTimePicker::Create()
{
    SetPicture(nullptr);
    if (!Has(DTS_UPDOWN))
        return;
    const RECT place = ButtonRect();
    m_arrows = CreateWindowEx(0, UPDOWN_CLASS, "", WS_CHILD | WS_VISIBLE, place.left, place.top, Width(place),
                              Height(place), m_window, nullptr, nullptr, nullptr);
    // A range that both arrows can step in; the picker takes every step itself.
    SendMessage(m_arrows, UDM_SETRANGE32, 0, 2);
    SendMessage(m_arrows, UDM_SETPOS32, 0, 1);
}

// --- the value ---

SYSTEMTIME DateTimePicker::NearestAllowed(const SYSTEMTIME& time) const
{
    return Seconds(time) < Seconds(m_minimum) ? m_minimum : Seconds(time) > Seconds(m_maximum) ? m_maximum : time;
}

BOOL DateTimePicker::SetTime(WPARAM kind, const SYSTEMTIME* time)
{
    if (kind != GDT_VALID || !time || !IsTime(*time) || !IsAllowed(*time))
        return FALSE;
    m_time = *time;
    m_time.wDayOfWeek = TimeOf(DayOf(m_time)).wDayOfWeek;
    m_typed.clear();
    Repaint();
    return TRUE;
}

BOOL DateTimePicker::SetRange(UINT which, const SYSTEMTIME* limits)
{
    if ((which && !limits) || (which & GDTR_MIN && !IsTime(limits[0])) || (which & GDTR_MAX && !IsTime(limits[1])))
        return FALSE;
    SYSTEMTIME minimum = which & GDTR_MIN ? limits[0] : TimeOf(kFirstDay);
    SYSTEMTIME maximum = which & GDTR_MAX ? limits[1] : EndOf(kLastDay);
    if (Seconds(minimum) > Seconds(maximum))
        std::swap(minimum, maximum);
    m_minimum = minimum, m_maximum = maximum, m_limits = which;
    m_time = NearestAllowed(m_time);
    Repaint();
    return TRUE;
}

void DateTimePicker::SetPicture(LPCSTR picture)
{
    const DWORD style = static_cast<DWORD>(GetWindowLong(m_window, GWL_STYLE));
    m_pieces = PiecesOf(picture                                              ? picture
                        : (style & DTS_TIMEFORMAT) == DTS_TIMEFORMAT         ? kTimePicture
                        : (style & DTS_LONGDATEFORMAT) == DTS_LONGDATEFORMAT ? kLongDatePicture
                                                                             : ShortDatePicture());
    m_field = -1;
    m_typed.clear();
    if (HasFocus())
        MoveToField(1);
    Repaint();
}

bool DateTimePicker::Change(const SYSTEMTIME& time)
{
    Repaint();
    if (Seconds(time) == Seconds(m_time))
        return true;
    m_time = time;
    return Report();
}

bool DateTimePicker::Report()
{
    NMDATETIMECHANGE change {};
    change.dwFlags = GDT_VALID;
    change.st = m_time;
    Notify(DTN_DATETIMECHANGE, change);
    return Lives();
}

std::string DateTimePicker::WholeText() const
{
    std::string text;
    for (const PicturePiece& piece : m_pieces)
        text += Written(piece, m_time);
    return text;
}

// --- looks ---

RECT DateTimePicker::ButtonRect() const
{
    RECT button = Client();
    button.left = std::max(button.left, button.right - GetSystemMetrics(SM_CXVSCROLL));
    return button;
}

std::string DateTimePicker::Shown(int piece) const
{
    return piece == m_field && !m_typed.empty() ? m_typed : Written(m_pieces[piece], m_time);
}

RECT DateTimePicker::FieldRect(int piece) const
{
    const RECT client = Client();
    const Measuring measure(Font());
    int x = client.left + kTextMargin;
    for (int before = 0; before < piece; ++before)
        x += measure.Extent(Shown(before).c_str()).cx;
    const int height = measure.Height(), y = (client.top + client.bottom - height) / 2;
    return {x, y, x + measure.Extent(Shown(piece).c_str()).cx, y + height};
}

// The editable field nearest to the point.
int DateTimePicker::FieldAt(POINT at) const
{
    int nearest = -1, distance = INT_MAX;
    for (int piece = 0; piece < static_cast<int>(m_pieces.size()); ++piece) {
        const RECT field = FieldRect(piece);
        const int away = std::max({0, field.left - at.x, at.x - field.right + 1});
        if (IsEditable(piece) && away < distance)
            nearest = piece, distance = away;
    }
    return nearest;
}

void DateTimePicker::Press(POINT at)
{
    const RECT button = ButtonRect();
    const bool onButton = !Has(DTS_UPDOWN) && PtInRect(&button, at), wasDropped = IsDropped();
    CloseUp();
    if (!Lives())
        return;
    const RECT client = Client();
    if (!PtInRect(&client, at))
        return;
    if (!HasFocus())
        SetFocus(m_window);
    if (!Lives())
        return;
    if (!onButton)
        SelectField(FieldAt(at));
    else if (!wasDropped)
        Drop();
}

void DateTimePicker::Paint(HDC dc) const
{
    const bool enabled = IsEnabled(), focused = HasFocus();
    const RECT client = Client();
    Fill(dc, client, GetSysColor(enabled ? COLOR_WINDOW : COLOR_BTNFACE));
    {
        const Selected font(dc, Font());
        SetBkMode(dc, TRANSPARENT);
        for (int piece = 0; piece < static_cast<int>(m_pieces.size()); ++piece) {
            const RECT field = FieldRect(piece);
            const bool selected = focused && piece == m_field;
            if (selected)
                Fill(dc, field, GetSysColor(COLOR_HIGHLIGHT));
            SetTextColor(dc, GetSysColor(!enabled   ? COLOR_GRAYTEXT
                                         : selected ? COLOR_HIGHLIGHTTEXT
                                                    : COLOR_WINDOWTEXT));
            const std::string text = Shown(piece);
            TextOut(dc, field.left, field.top, text.c_str(), static_cast<int>(text.size()));
        }
    }
    if (m_arrows)
        return;
    RECT button = ButtonRect();
    DrawFrameControl(dc, &button, DFC_SCROLL,
                     DFCS_SCROLLCOMBOBOX | (IsDropped() ? DFCS_PUSHED : 0) | (enabled ? 0 : DFCS_INACTIVE));
}

namespace {
[[maybe_unused]] const ATOM g_class =
    Control::RegisterAs<DateTimePicker>(DATETIMEPICK_CLASS, CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS);
}
}
