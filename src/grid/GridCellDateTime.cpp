#include "grid/GridCellDateTime.h"

#include "grid/GridCtrl.h"

IMPLEMENT_DYNCREATE(CGridCellDateTime, CGridCell)

static bool IsTimeOfDay(DWORD style) { return (style & DTS_TIMEFORMAT) == DTS_TIMEFORMAT; }
static CString TextOf(const CTime& time, DWORD style)
{
    return time.Format(IsTimeOfDay(style) ? "%H:%M:%S" : "%Y-%m-%d");
}

CGridCellDateTime::CGridCellDateTime() : m_time(CTime::GetCurrentTime()) {}

CGridCellDateTime::CGridCellDateTime(DWORD style) { Init(style); }

void CGridCellDateTime::operator=(const CGridCellDateTime& other)
{
    if (this == &other)
        return;
    CGridCell::operator=(other);
    m_time = other.m_time;
    m_style = other.m_style;
}

void CGridCellDateTime::Init(DWORD style)
{
    m_style = style;
    SetTime(CTime::GetCurrentTime());
    SetFormat(DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void CGridCellDateTime::SetTime(CTime time)
{
    m_time = time;
    if (m_style == DTS_TIMEFORMAT || m_style == DTS_SHORTDATEFORMAT) // else the text is the host's
        SetText(TextOf(time, m_style));
}

// A text that the cell got as any other cell would is its value too: the editor must not begin elsewhere.
void CGridCellDateTime::FollowText()
{
    const bool isTime = IsTimeOfDay(m_style);
    int first, second, third;
    if (sscanf(GetText(), isTime ? "%d:%d:%d" : "%d-%d-%d", &first, &second, &third) != 3)
        return;
    const CTime said = isTime ? CTime(m_time.GetYear(), m_time.GetMonth(), m_time.GetDay(), first, second, third)
                              : CTime(first, second, third, m_time.GetHour(), m_time.GetMinute(), m_time.GetSecond());
    CString written;
    written.Format(isTime ? "%02d:%02d:%02d" : "%04d-%02d-%02d", first, second, third);
    if (TextOf(said, m_style) == written) // no 31 February
        m_time = said;
}

BOOL CGridCellDateTime::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
{
    return OpenEditor(start, [&] {
        FollowText();
        return new CInPlaceDateTime(GetGrid(), rect, m_style | DTS_UPDOWN, id, row, col, &m_time, start);
    });
}

void CGridCellDateTime::EndEdit()
{
    if (m_editor)
        static_cast<CInPlaceDateTime*>(m_editor)->EndEdit();
}

CSize CGridCellDateTime::GetCellExtent(CDC* dc)
{
    const CSize size = CGridCell::GetCellExtent(dc);
    return {size.cx + GetSystemMetrics(SM_CXVSCROLL), std::max<int>(size.cy, GetSystemMetrics(SM_CYHSCROLL))};
}

// --- the editor ---

BEGIN_MESSAGE_MAP(CInPlaceDateTime, CDateTimeCtrl)
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_KEYUP()
    ON_WM_GETDLGCODE()
END_MESSAGE_MAP()

CInPlaceDateTime::CInPlaceDateTime(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CTime* time,
                                   UINT start)
    : m_time(time), m_style(style), m_row(row), m_col(col), m_keys(start)
{
    m_open = Create(style | WS_CHILD | WS_VISIBLE | WS_BORDER, rect, grid, id);
    if (!m_open)
        return;
    SetTime(time);
    SetFont(grid->GetFont());
    const HWND window = m_hWnd;
    SetFocus();
    const bool isCharacter = !(start & GRID_KEY) && start != VK_LBUTTON && start != VK_RETURN;
    if (isCharacter)
        ::SendMessage(window, WM_CHAR, start, 0);
}

void CInPlaceDateTime::OnKeyDown(UINT key, UINT, UINT)
{
    if (IsMoveKey(key) && GetKeyState(VK_CONTROL) < 0)
        LeaveBy(key);
    else
        Default();
}

void CInPlaceDateTime::OnKeyUp(UINT key, UINT, UINT)
{
    if (m_keys.Ends(key))
        LeaveBy(key);
    else
        Default();
}

// The grid takes the focus, which ends the edit.
void CInPlaceDateTime::LeaveBy(UINT key)
{
    m_lastKey = key;
    GetParent()->SetFocus();
}

void CInPlaceDateTime::OnKillFocus(CWnd* next)
{
    Default();
    if (next != this)
        EndEdit();
}

void CInPlaceDateTime::EndEdit()
{
    const HWND window = m_hWnd;
    if (::GetFocus() == window) // it takes over half-typed digits when it loses the focus, which leads back here
        GetParent()->SetFocus();
    if (!IsWindow(window) || std::exchange(m_ending, true)) // the owner may have ended the whole grid
        return;
    GetTime(*m_time);
    ReportEndOfEdit(*this, "DATETIME", m_row, m_col, TextOf(*m_time, m_style), m_lastKey);
    ::PostMessage(window, WM_CLOSE, 0, 0); // a notice of its own may have led here
}

void CInPlaceDateTime::PostNcDestroy()
{
    CDateTimeCtrl::PostNcDestroy();
    if (m_open) // else whoever made it still holds it
        delete this;
}
