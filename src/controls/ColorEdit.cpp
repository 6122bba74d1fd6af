/*
 * Paints an edit in its own text and ground colours by answering the reflected WM_CTLCOLOR, and
 * puts a tip into it as real window text when it loses the focus empty. Text equal to the tip is
 * taken for the tip and cleared when the focus comes. One remembered text colour is shared by all
 * these edits and comes back when a tip goes. A transparent edit has no ground of its own, so the
 * parent is asked to paint behind it after a change.
 */
#include "controls/ColorEdit.h"

#include "windows/StillThere.h"

static constexpr COLORREF kTipColour = 0x808080;
COLORREF CColorEdit::s_rememberedText;

BEGIN_MESSAGE_MAP(CColorEdit, CEdit)
    ON_WM_CREATE()
    ON_WM_CTLCOLOR_REFLECT()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_LBUTTONDOWN()
    ON_CONTROL_REFLECT_EX(EN_CHANGE, OnChange)
END_MESSAGE_MAP()

CColorEdit::CColorEdit()
{
    m_background.CreateSolidBrush(m_backColour);
    s_rememberedText = m_textColour;
}
CColorEdit::~CColorEdit() = default;

int CColorEdit::OnCreate(LPCREATESTRUCT create)
{
    if (CEdit::OnCreate(create) == -1)
        return -1;
    EndTip();
    SetEditFont(13, "宋体", TRUE);
    if (!m_tip.IsEmpty())
        ShowTip();
    return 0;
}

void CColorEdit::SetTextColor(COLORREF colour, BOOL remember)
{
    m_textColour = colour;
    m_showsTip = FALSE;
    if (remember)
        s_rememberedText = colour;
    Redraw();
}

void CColorEdit::SetBkColor(COLORREF colour)
{
    m_backColour = colour;
    m_background.DeleteObject();
    m_background.CreateSolidBrush(colour);
    Redraw();
}

void CColorEdit::SetEditFont(int height, const CString& face, BOOL bold)
{
    m_font.DeleteObject();
    m_font.CreateFont(height, 0, 0, 0, bold ? FW_BOLD : FW_NORMAL, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, 0, 0,
                      face);
    if (m_hWnd)
        SetFont(&m_font);
}

BOOL CColorEdit::SetReadOnly(BOOL readOnly)
{
    SetBkColor(readOnly == 1 ? m_backColour : 0xFFFFFF);
    return CEdit::SetReadOnly(readOnly);
}

void CColorEdit::Redraw()
{
    if (!m_hWnd)
        return;
    RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
    if (m_transparent)
        UpdateCtrl();
}

HBRUSH CColorEdit::CtlColor(CDC* dc, UINT)
{
    dc->SetTextColor(m_textColour);
    if (m_transparent) {
        // A null brush erases nothing, so what the parent has painted stays behind the letters.
        dc->SetBkMode(TRANSPARENT);
        return static_cast<HBRUSH>(GetStockObject(NULL_BRUSH));
    }
    dc->SetBkColor(m_backColour);
    return m_background;
}

// --- the tip ---

void CColorEdit::SetTipText(const CString& tip)
{
    m_tip = tip;
    if (m_hWnd)
        SetWindowText(tip);
}

void CColorEdit::ShowTip()
{
    // SetTextColor clears m_showsTip, so the flag can only be set after it. The text then passes
    // through WindowProc, which leaves the flag alone because it equals m_tip.
    SetTextColor(kTipColour, FALSE);
    m_showsTip = TRUE;
    SetWindowText(m_tip);
}

void CColorEdit::EndTip()
{
    // The flag falls in the same step, so a second call changes nothing. A colour set by the owner
    // while the tip showed stays too, as SetTextColor has already cleared the flag.
    if (std::exchange(m_showsTip, FALSE))
        m_textColour = s_rememberedText;
}

void CColorEdit::OnSetFocus(CWnd* from)
{
    const StillThere here(this);
    CEdit::OnSetFocus(from);
    if (!here) // the owner may end it on hearing of the focus
        return;
    if (GetStyle() & ES_READONLY || m_tip.IsEmpty())
        return;
    CString text;
    GetWindowText(text);
    if (text != m_tip)
        return;
    SetTextColor(s_rememberedText, TRUE);
    SetWindowText("");
}

void CColorEdit::OnKillFocus(CWnd* to)
{
    const StillThere here(this);
    CEdit::OnKillFocus(to);
    if (here && !(GetStyle() & ES_READONLY) && !m_tip.IsEmpty() && !GetWindowTextLength())
        ShowTip();
}

// --- what shows through ---

void CColorEdit::OnLButtonDown(UINT keys, CPoint p)
{
    if (m_transparent)
        UpdateCtrl();
    CEdit::OnLButtonDown(keys, p);
}

// An edit that is going to look different needs what is behind it anew: else the old text would stay below the new one.
LRESULT CColorEdit::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message == WM_SETTEXT && (m_tip.IsEmpty() || m_tip != CString(reinterpret_cast<LPCSTR>(lParam))))
        EndTip(); // its owner has put a text of his own there
    // With an area already waiting to be painted there is nothing to detect. Otherwise the parent
    // is asked only if this very message has left something to paint.
    if (!m_transparent || GetUpdateRect(nullptr))
        return CEdit::WindowProc(message, wParam, lParam);
    const StillThere here(this);
    const LRESULT result = CEdit::WindowProc(message, wParam, lParam);
    if (here && GetUpdateRect(nullptr)) // it may have ended
        UpdateCtrl();
    return result;
}

BOOL CColorEdit::OnChange()
{
    if (m_transparent)
        UpdateCtrl(); // what is typed has been painted already
    return FALSE;     // the parent hears of it too
}

void CColorEdit::UpdateCtrl()
{
    CWnd* parent = GetParent();
    if (!parent)
        return;
    CRect window;
    GetWindowRect(window);
    // InvalidateRect counts from the parent's client corner, not from the screen's.
    parent->ScreenToClient(window);
    parent->InvalidateRect(window, FALSE);
}
