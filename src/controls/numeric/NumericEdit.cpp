#include "controls/numeric/NumericEdit.h"

#include "RegisteredMessages.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

static constexpr int kMeterHeight = 3;

IMPLEMENT_DYNAMIC(CNumericEdit, CWnd)

BEGIN_MESSAGE_MAP(CNumericEdit, CWnd)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_STYLECHANGED()
    ON_WM_ENABLE()
    ON_WM_SETFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_VSCROLL()
    ON_WM_LBUTTONDOWN()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONUP()
    ON_WM_CAPTURECHANGED()
    ON_EN_CHANGE(FieldId, OnTyped)
    ON_EN_KILLFOCUS(FieldId, OnFieldLeft)
    ON_REGISTERED_MESSAGE(NEM_GETPOS, OnGetPos)
    ON_REGISTERED_MESSAGE(NEM_SETPOS, OnSetPos)
    ON_REGISTERED_MESSAGE(NEM_GETRANGE, OnGetRange)
    ON_REGISTERED_MESSAGE(NEM_SETRANGE, OnSetRange)
    ON_REGISTERED_MESSAGE(NEM_GETREADONLY, OnGetReadOnly)
    ON_REGISTERED_MESSAGE(NEM_SETREADONLY, OnSetReadOnly)
    ON_REGISTERED_MESSAGE(NEM_SHOWPOPUP, OnShowPopup)
    ON_REGISTERED_MESSAGE(NEM_POPUPSTATECHANGE, OnPopupStateChange)
END_MESSAGE_MAP()

BOOL CNumericEdit::Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
{
    const LPCSTR name = AfxRegisterWndClass(CS_HREDRAW | CS_VREDRAW, LoadCursor(nullptr, IDC_ARROW));
    return CreateEx(WS_EX_CLIENTEDGE, name, "", style | WS_CHILD, rect, parent, id);
}

int CNumericEdit::OnCreate(LPCREATESTRUCT create)
{
    const CRect nowhere(0, 0, 0, 0);
    constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE;
    if (CWnd::OnCreate(create) == -1 || !m_button.Create("↓", kStyle, nowhere, this, ButtonId)
        || !m_edit.Create(kStyle | ES_AUTOHSCROLL, nowhere, this, FieldId)
        || !m_spin.Create(kStyle | UDS_ARROWKEYS, nowhere, this, SpinId))
        return -1;
    m_spin.SetRange32(m_min, m_max);
    Write(m_value);
    return 0;
}

void CNumericEdit::SetFont(CFont* font, BOOL redraw)
{
    if (!font)
        return;
    for (CWnd* part : {static_cast<CWnd*>(&m_edit), static_cast<CWnd*>(&m_button), static_cast<CWnd*>(&m_spin),
                       static_cast<CWnd*>(this)})
        if (part->m_hWnd)
            part->CWnd::SetFont(font, redraw);
}

void CNumericEdit::OnEnable(BOOL on)
{
    const StillThere here(this);
    CWnd::OnEnable(on);
    for (CWnd* part : {static_cast<CWnd*>(&m_edit), static_cast<CWnd*>(&m_button), static_cast<CWnd*>(&m_spin)})
        if (here) // the one that loses the focus tells the host
            part->EnableWindow(on);
}

// --- the value ---

void CNumericEdit::Tell()
{
    const StillThere here(this);
    const bool wasTelling = std::exchange(m_telling, true);
    ::SendMessage(::GetParent(m_hWnd), NEN_CHANGED, m_value, reinterpret_cast<LPARAM>(m_hWnd));
    if (here)
        m_telling = wasTelling;
}

void CNumericEdit::Write(int value)
{
    CString text, now;
    text.Format("%d", value);
    m_edit.GetWindowText(now);
    m_writing = true;
    if (text != now) {
        m_edit.SetWindowText(text);
        m_edit.SetSel(text.GetLength(), text.GetLength());
    }
    m_writing = false;
    m_edit.Mark(!IsInRange(value));
}

void CNumericEdit::Take(int value)
{
    m_value = std::clamp(value, m_min, m_max);
    m_spin.SendMessage(UDM_SETPOS32, 0, m_value);
    InvalidateRect(MeterRect(), FALSE);
}

void CNumericEdit::SetPos(int value, BOOL notify)
{
    const bool isNews = value != m_value;
    if (!isNews && (ShowsPos() || m_telling))
        return;
    Take(value);
    Write(value);
    if (isNews && notify && (!m_tracking || Has(NUMEDIT_LIVEUPDATE)))
        Tell();
}

void CNumericEdit::SetRange(int min, int max)
{
    max = std::max(min, max);
    if (min == m_min && max == m_max)
        return;
    m_min = min, m_max = max;
    m_spin.SetRange32(min, max);
    const bool isTyping = m_edit.GetModify();
    Take(isTyping && !m_edit.IsUnfinished() ? ReadTyped() : m_value);
    if (!isTyping)
        Write(m_value);
}

void CNumericEdit::Reset()
{
    if (std::exchange(m_tracking, false)) { // the slider or the meter has the mouse
        m_dragging = false;
        ReleaseCapture();
    }
    m_min = m_max = 0;
    m_spin.SetRange32(0, 0);
    Take(0);
    Write(0);
    SetReadOnly(FALSE);
    ModifyStyle(0, NUMEDIT_SPIN | NUMEDIT_POPUP | NUMEDIT_METER | NUMEDIT_LIVEUPDATE);
}

LRESULT CNumericEdit::OnGetRange(WPARAM min, LPARAM max)
{
    if (min)
        *reinterpret_cast<int*>(min) = m_min;
    if (max)
        *reinterpret_cast<int*>(max) = m_max;
    return 0;
}

int CNumericEdit::ReadTyped()
{
    long long typed;
    const bool isNumber = m_edit.Read(typed);
    m_edit.Mark(!m_edit.IsUnfinished() && (!isNumber || !IsInRange(typed)));
    return static_cast<int>(std::clamp<long long>(typed, INT_MIN, INT_MAX));
}

// What the person has typed stays as it is; only its value is taken.
void CNumericEdit::OnTyped()
{
    if (m_writing)
        return;
    const int value = ReadTyped();
    CString text;
    m_edit.GetWindowText(text);
    if (text == "-" || value == m_value)
        return;
    Take(value);
    Tell();
}

void CNumericEdit::OnFieldLeft()
{
    m_edit.SetModify(FALSE); // nobody is typing any more
    if (m_edit.IsUnfinished())
        Write(m_value);
}

// --- keys and arrows ---

// What is typed after the Tab key replaces the number, as in any field.
void CNumericEdit::OnSetFocus(CWnd* before)
{
    const bool comesFromOutside = !before || before->m_hWnd != m_edit.m_hWnd;
    const StillThere here(this);
    CWnd::OnSetFocus(before);
    if (here)
        m_edit.SetFocus();
    if (here && comesFromOutside)
        m_edit.SetSel(0, -1);
}

void CNumericEdit::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_UP && m_value < m_max)
        SetPos(m_value + 1, TRUE);
    else if (key == VK_DOWN && m_value > m_min)
        SetPos(m_value - 1, TRUE);
    else
        CWnd::OnKeyDown(key, repeat, flags);
}

// The keys are for this number from now on. The position in the message has 16 bits.
void CNumericEdit::OnVScroll(UINT code, UINT position, CScrollBar* bar)
{
    const StillThere here(this);
    m_edit.SetFocus();
    if (here)
        SetPos(static_cast<int>(m_spin.SendMessage(UDM_GETPOS32)), TRUE);
    if (here)
        CWnd::OnVScroll(code, position, bar);
}

// --- layout and the meter ---

void CNumericEdit::RecalcLayout(int cx, int cy)
{
    if (!m_spin.m_hWnd)
        return;
    const int side = GetSystemMetrics(SM_CXHSCROLL);
    int right = cx;
    for (const auto& [part, style] : {std::pair<CWnd*, DWORD>(&m_button, NUMEDIT_POPUP), {&m_spin, NUMEDIT_SPIN}}) {
        right -= Has(style) ? side : 0;
        part->MoveWindow(Has(style) ? CRect(right, 0, right + side, cy) : CRect(0, 0, 0, 0));
    }
    m_edit.MoveWindow(0, 0, right, Has(NUMEDIT_METER) ? cy - kMeterHeight - 1 : cy);
}

void CNumericEdit::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    RecalcLayout(width, height);
}

void CNumericEdit::OnStyleChanged(int which, STYLESTRUCT* style)
{
    CWnd::OnStyleChanged(which, style);
    if (which != GWL_STYLE)
        return;
    CRect client;
    GetClientRect(client);
    RecalcLayout(client.Width(), client.Height());
    Invalidate(FALSE);
}

CRect CNumericEdit::MeterRect() const
{
    CRect client;
    GetClientRect(client);
    const int parts = (Has(NUMEDIT_POPUP) ? 1 : 0) + (Has(NUMEDIT_SPIN) ? 1 : 0);
    return {0, client.bottom - kMeterHeight, std::max(0, client.Width() - parts * GetSystemMetrics(SM_CXHSCROLL)),
            client.bottom};
}

void CNumericEdit::OnPaint()
{
    CPaintDC dc(this);
    if (!Has(NUMEDIT_METER))
        return;
    const CRect meter = MeterRect();
    CRect filled = meter, left = meter;
    filled.right = left.left = Meter().PixelOf(m_value);
    dc.FillSolidRect(CRect(0, meter.top - 1, meter.right, meter.top), 0);
    dc.FillSolidRect(filled, GetSysColor(COLOR_ACTIVECAPTION));
    dc.FillSolidRect(left, GetSysColor(COLOR_BTNFACE));
}

void CNumericEdit::OnLButtonDown(UINT keys, CPoint point)
{
    const StillThere here(this);
    if (Has(NUMEDIT_METER) && MeterRect().PtInRect(point)) {
        m_edit.SetFocus();
        if (here)
            SetPos(Meter().ValueAt(point.x), TRUE);
        if (!here)
            return;
        SetCapture();
        m_dragging = m_tracking = true;
    }
    CWnd::OnLButtonDown(keys, point);
}

void CNumericEdit::OnMouseMove(UINT keys, CPoint point)
{
    const StillThere here(this);
    if (m_dragging)
        SetPos(Meter().ValueAt(point.x), TRUE);
    if (here)
        CWnd::OnMouseMove(keys, point);
}

void CNumericEdit::OnLButtonUp(UINT keys, CPoint point)
{
    const StillThere here(this);
    if (m_dragging)
        ReleaseCapture();
    if (here)
        CWnd::OnLButtonUp(keys, point);
}

// By the release, or because another window took the mouse.
void CNumericEdit::OnCaptureChanged(CWnd*)
{
    if (!std::exchange(m_dragging, false))
        return;
    m_tracking = false;
    Tell();
}

// --- the slider ---

LRESULT CNumericEdit::OnShowPopup(WPARAM, LPARAM)
{
    if (m_tracking)
        return 0;
    CPoint pointer;
    GetCursorPos(&pointer);
    CRect button;
    m_button.GetWindowRect(button);
    constexpr int kGap = 4;
    const int height = GetSystemMetrics(SM_CYHSCROLL);
    const bool hasRoom = button.bottom + kGap + height <= GetSystemMetrics(SM_CYSCREEN);
    const int y = hasRoom ? button.bottom + kGap : button.top - kGap - height;
    const StillThere here(this);
    auto slider = std::make_unique<CMyTrackPopup>();
    if (slider->Create(pointer.x, y, m_min, m_max, m_value, this))
        slider.release(); // deletes itself
    if (here && m_tracking)
        m_button.SetState(TRUE); // it lost the mouse, and stays pressed
    return 0;
}

LRESULT CNumericEdit::OnPopupStateChange(WPARAM closed, LPARAM)
{
    const bool wasOpen = std::exchange(m_tracking, !closed);
    if (!closed)
        return 0;
    m_button.SetState(FALSE);
    if (!wasOpen) // it was reset meanwhile
        return 0;
    const StillThere here(this);
    Tell();
    if (here && IsWndInSubtree(m_hWnd, ::GetFocus())) // else its host wants the keys elsewhere
        m_edit.SetFocus();
    return 0;
}

void DDX_NumericEdit(CDataExchange* exchange, int id, int& value)
{
    const HWND control = exchange->PrepareCtrl(id);
    if (exchange->m_bSaveAndValidate)
        value = static_cast<int>(::SendMessage(control, NEM_GETPOS, 0, 0));
    else
        ::SendMessage(control, NEM_SETPOS, 1, value);
}
