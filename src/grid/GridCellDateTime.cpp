/*
 * Keeps a time beside the cell's text and edits it in a date and time control. SetTime writes the
 * text from the time; before an edit FollowText goes the other way, so that the control opens at
 * what the cell shows. The control points to the cell's time, which must outlive it, and Result
 * writes there only after a change.
 */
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
    // SetTime chooses the text by the style, so the style has to be set first.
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
    // Text without three numbers, such as an empty one, leaves the time as it is.
    if (sscanf(GetText(), isTime ? "%d:%d:%d" : "%d-%d-%d", &first, &second, &third) != 3)
        return;
    // The text gives only the date or only the time of day; the other half stays as it was.
    const CTime said = isTime ? CTime(m_time.GetYear(), m_time.GetMonth(), m_time.GetDay(), first, second, third)
                              : CTime(first, second, third, m_time.GetHour(), m_time.GetMinute(), m_time.GetSecond());
    // Padding lets 2024-2-5 pass as 2024-02-05. A day that does not exist moves on, 2023-02-31 to
    // 2023-03-03, and no longer matches.
    CString written;
    written.Format(isTime ? "%02d:%02d:%02d" : "%04d-%02d-%02d", first, second, third);
    if (TextOf(said, m_style) == written) // no 31 February
        m_time = said;
}

BOOL CGridCellDateTime::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
{
    return OpenEditor(start, [&] {
        FollowText();
        // DTS_UPDOWN is also one of the bits of DTS_TIMEFORMAT. IsTimeOfDay therefore compares
        // them all, and a date with this style added stays a date.
        return new CInPlaceDateTime(GetGrid(), rect, m_style | DTS_UPDOWN, id, row, col, &m_time, start);
    });
}

CSize CGridCellDateTime::GetCellExtent(CDC* dc)
{
    const CSize size = CGridCell::GetCellExtent(dc);
    return {size.cx + GetSystemMetrics(SM_CXVSCROLL), std::max<int>(size.cy, GetSystemMetrics(SM_CYHSCROLL))};
}

// --- the editor ---

BEGIN_MESSAGE_MAP(CInPlaceDateTime, InPlace<CDateTimeCtrl>)
    ON_WM_CHAR()
    ON_NOTIFY_REFLECT(DTN_DATETIMECHANGE, OnChanged)
END_MESSAGE_MAP()

static CString TextInGrid(CWnd* window, int row, int col)
{
    const auto* grid = DYNAMIC_DOWNCAST(CGridCtrl, window);
    return grid ? grid->GetItemText(row, col) : CString();
}

CInPlaceDateTime::CInPlaceDateTime(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CTime* time,
                                   UINT start)
    : InPlace("DATETIME", row, col, TextInGrid(grid, row, col), start), m_time(time), m_style(style)
{
    if (!Create(style | WS_CHILD | WS_VISIBLE | WS_BORDER, rect, grid, id))
        return;
    SetTime(time);
    SetFont(grid->GetFont());
    // A typed character that opened the editor is passed on as its first input, or it would be
    // lost. Clicks, Enter and keys with GRID_KEY are no input.
    const bool isCharacter = !(start & GRID_KEY) && start != VK_LBUTTON && start != VK_RETURN;
    if (TakeFocus() && isCharacter)
        SendMessage(WM_CHAR, start);
}

void CInPlaceDateTime::OnChar(UINT character, UINT, UINT)
{
    m_touched |= character >= '0' && character <= '9'; // also when they say what stood there
    Default();
}

// It takes over half-typed digits when it loses the focus, which leads back here.
void CInPlaceDateTime::EndEdit()
{
    const StillThere here(this);
    // The call that comes back finds the focus elsewhere, skips this step and ends the edit.
    if (::GetFocus() == m_hWnd)
        GetParent()->SetFocus();
    if (here) // the owner may have ended the whole grid
        InPlace::EndEdit();
}

bool CInPlaceDateTime::IsChanged(const CString&)
{
    // The new text is no help here: in an empty cell it differs from the initial one though nobody
    // touched it.
    return m_touched || (m_lastKey == VK_RETURN && m_initialText.IsEmpty());
}

CString CInPlaceDateTime::Result()
{
    CTime time;
    GetTime(time);
    const CString text = TextOf(time, m_style);
    if (IsChanged(text))
        *m_time = time;
    return text;
}
