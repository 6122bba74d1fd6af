#include "controls/dates/XMonthCalCtrl.h"

#include "RegisteredMessages.h"
#include "windows/StillThere.h"
#include "windows/WindowClass.h"

BEGIN_MESSAGE_MAP(CXMonthCalCtrl, CMonthCalCtrl)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_NOTIFY_REFLECT(MCN_GETDAYSTATE, OnGetDayState)
    ON_NOTIFY_REFLECT(MCN_SELCHANGE, OnSelChange)
END_MESSAGE_MAP()

CXMonthCalCtrl::CXMonthCalCtrl()
{
    if (!RegisterControlClass("XMonthCalCtrl", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW,
                              GetSysColorBrush(COLOR_BTNFACE)))
        AfxThrowResourceException();
}

int CXMonthCalCtrl::OnCreate(LPCREATESTRUCT create)
{
    if (CMonthCalCtrl::OnCreate(create) == -1)
        return -1;
    for (int part = 0; part < kColours; ++part)
        m_colours[part] = GetColor(part);
    return 0;
}

void CXMonthCalCtrl::OnSize(UINT type, int width, int height)
{
    const StillThere here(this);
    CMonthCalCtrl::OnSize(type, width, height);
    if (here)
        RefreshBoldDays();
}

void CXMonthCalCtrl::Flush()
{
    m_boldDays.clear();
    m_selected = {0, 0, 0};
    if (!m_hWnd)
        return;
    const StillThere here(this);
    for (int part = 0; part < kColours; ++part)
        SetColor(part, m_colours[part]);
    SYSTEMTIME today {};
    GetToday(&today);
    SetRange(&today, &today); // its month comes first, whatever was paged; the parent hears when other months show
    if (here)
        SetRange(static_cast<const SYSTEMTIME*>(nullptr), nullptr);
    if (here)
        SelToday();
    if (here)
        m_selected = {0, 0, 0};
}

// --- days in bold ---

void CXMonthCalCtrl::AddBoldDay(int year, int month, int day, BOOL refresh)
{
    if (month < 1 || month > 12 || day < 0 || day > 31)
        return;
    m_boldDays.push_back({year, month, day});
    if (refresh)
        RefreshBoldDays();
}

// A word a month, a bit a day.
std::vector<MONTHDAYSTATE> CXMonthCalCtrl::BoldDays(const SYSTEMTIME& first, int months) const
{
    std::vector<MONTHDAYSTATE> states(std::max(0, months));
    for (const Day& bold : m_boldDays) {
        const long month = (bold.year - first.wYear) * 12L + bold.month - first.wMonth;
        if (month >= 0 && month < months && bold.day > 0)
            states[month] |= 1u << (bold.day - 1);
    }
    return states;
}

void CXMonthCalCtrl::RefreshBoldDays()
{
    if (!m_hWnd)
        return;
    SYSTEMTIME first {}, last {};
    const int months = GetMonthRange(&first, &last, GMR_DAYSTATE);
    auto states = BoldDays(first, months);
    if (!states.empty())
        SetDayState(months, states.data());
}

void CXMonthCalCtrl::OnGetDayState(NMHDR* notice, LRESULT* result)
{
    auto question = reinterpret_cast<NMDAYSTATE*>(notice);
    const auto states = BoldDays(question->stStart, question->cDayState);
    std::copy(states.begin(), states.end(), question->prgDayState);
    *result = 0;
}

// --- the selection ---

void CXMonthCalCtrl::SelToday()
{
    SYSTEMTIME today {};
    const StillThere here(this);
    if (!GetToday(&today))
        return;
    m_selected = {today.wYear, today.wMonth, today.wDay}; // first: what the system tells is no news then
    SetCurSel(&today);
    if (here)
        RefreshBoldDays();
}

void CXMonthCalCtrl::OnSelChange(NMHDR*, LRESULT* result)
{
    *result = 0;
    SYSTEMTIME now {};
    GetCurSel(&now);
    if (now.wYear == m_selected.year && now.wMonth == m_selected.month && now.wDay == m_selected.day)
        return;
    m_selected = {now.wYear, now.wMonth, now.wDay};
    if (const HWND parent = ::GetParent(m_hWnd))
        ::PostMessage(parent, MONTHCAL_SELCHANGED, 0, reinterpret_cast<LPARAM>(m_hWnd));
    RefreshBoldDays();
}
