#include "controls/TextProgressCtrl.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"

BEGIN_MESSAGE_MAP(CTextProgressCtrl, CProgressCtrl)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_MESSAGE(WM_SETTEXT, OnSetText)
END_MESSAGE_MAP()

CTextProgressCtrl::CTextProgressCtrl()
{
    m_font.CreateFont(15, 0, 0, 0, FW_NORMAL, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "Arial");
}

int CTextProgressCtrl::Done(int of) const
{
    if (m_nMin >= m_nMax)
        return 0;
    const int64_t done = int64_t(m_nPos) - m_nMin, range = int64_t(m_nMax) - m_nMin;
    return static_cast<int>(std::clamp<int64_t>(done * of / range, INT_MIN, INT_MAX));
}

// Painted anew only when that shows.
int CTextProgressCtrl::SetPos(int position)
{
    if (!m_hWnd)
        return -1;
    const int before = std::exchange(m_nPos, position);
    CRect client;
    GetClientRect(client);
    const int width = Done(client.Width()), percent = m_showText ? Done(100) : m_shownPercent;
    if (width != m_shownWidth || percent != m_shownPercent)
        RedrawWindow();
    return before;
}

LRESULT CTextProgressCtrl::OnSetText(WPARAM, LPARAM)
{
    CString before, now;
    GetWindowText(before);
    const LRESULT result = Default();
    GetWindowText(now);
    if (now != before)
        Repaint(*this);
    return result;
}

CString CTextProgressCtrl::Text() const
{
    CString text;
    GetWindowText(text);
    if (text.IsEmpty())
        text.Format("%d%%", Done(100));
    return text;
}

void CTextProgressCtrl::OnPaint()
{
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    const Selected font(&dc, &m_font);
    m_shownWidth = Done(client.Width());
    m_shownPercent = Done(100);
    CRect done = client, left = client;
    left.left = done.right = client.left + std::clamp<int>(m_shownWidth, 0, client.Width());
    dc.FillSolidRect(done, m_foreColour);
    dc.FillSolidRect(left, m_backColour);
    if (!m_showText || m_nMin >= m_nMax)
        return;
    const CString text = Text();
    for (const auto& [part, colour] : {std::pair(done, m_textBackColour), {left, m_textForeColour}}) {
        const ContextScope scope(&dc, part);
        dc.SetTextColor(colour);
        dc.DrawText(text, client, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_END_ELLIPSIS);
    }
}
