// The editor's window and its parts, and what it tells the host.
#include "controls/richedit/RulerRichEditCtrl.h"

#include "windows/StillThere.h"
#include "windows/WindowClass.h"
#include "windows/WindowHelpers.h"

using namespace rich_edit;

IMPLEMENT_DYNAMIC(CRulerRichEditCtrl, CWnd)
BEGIN_MESSAGE_MAP(CRulerRichEditCtrl, CWnd)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SETFOCUS()
    ON_MESSAGE(WM_SETTEXT, OnSetText)
    ON_MESSAGE(WM_GETTEXT, OnGetText)
    ON_MESSAGE(WM_GETTEXTLENGTH, OnGetTextLength)
    ON_MESSAGE(kReturnToText, OnReturnToText)
    ON_COMMAND(kFont, DoFont)
    ON_COMMAND(kColour, DoColor)
    ON_COMMAND(kBold, DoBold)
    ON_COMMAND(kItalic, DoItalic)
    ON_COMMAND(kUnderline, DoUnderline)
    ON_COMMAND(kLeft, DoLeftAlign)
    ON_COMMAND(kCentre, DoCenterAlign)
    ON_COMMAND(kRight, DoRightAlign)
    ON_COMMAND(kIndent, DoIndent)
    ON_COMMAND(kOutdent, DoOutdent)
    ON_COMMAND(kBullet, DoBullet)
    ON_CONTROL_RANGE(CBN_CLOSEUP, kFontBox, kSizeBox, OnBoxClosed)
    ON_CONTROL_RANGE(CBN_CLOSEUP, kColour, kColour, OnBoxClosed)
    ON_CONTROL_RANGE(CBN_KILLFOCUS, kFontBox, kSizeBox, OnBoxLeft)
    ON_NOTIFY(EN_REQUESTRESIZE, kText, OnRequestResize)
    ON_NOTIFY(EN_LINK, kText, OnLinkRichEdit)
    ON_REGISTERED_MESSAGE(RICHEDIT_EN_CHANGE_TWO, OnRichEditChangeTwo)
    ON_REGISTERED_MESSAGE(RICHEDIT_EN_CHANGE, OnRichEditChange)
    ON_REGISTERED_MESSAGE(RICHEDIT_VK_RETURN, OnRichEditEnterKey)
    ON_REGISTERED_MESSAGE(RICHEDIT_EN_SETFOCUS, OnRichEditSetfocus)
    ON_REGISTERED_MESSAGE(RICHEDIT_EN_KILLFOCUS, OnRichEditKillfocus)
    ON_REGISTERED_MESSAGE(RULER_TRACK, OnTrackRuler)
    ON_REGISTERED_MESSAGE(RULER_GET_SCROLL_POS, OnGetScrollPos)
    ON_REGISTERED_MESSAGE(RULER_SET_FONT_NAME, OnSetCurrentFontName)
    ON_REGISTERED_MESSAGE(RULER_SET_FONT_SIZE, OnSetCurrentFontSize)
    ON_REGISTERED_MESSAGE(RULER_SET_FONT_COLOR, OnSetCurrentFontColor)
END_MESSAGE_MAP()

CRulerRichEditCtrl::CRulerRichEditCtrl() : m_library(::LoadLibrary("Riched20.dll"))
{
    RegisterControlClass("ZAMRichEdit", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, nullptr);
    m_edit.ReportChanges(false);
}

CRulerRichEditCtrl::~CRulerRichEditCtrl()
{
    EndWindow(*this);
    if (m_library)
        ::FreeLibrary(m_library);
}

// --- its parts ---

BOOL CRulerRichEditCtrl::Create(DWORD style, const RECT& rect, CWnd* parent, UINT id, BOOL autoHScroll)
{
    m_autoHScroll = autoHScroll;
    return CWnd::Create(nullptr, "", style, rect, parent, id);
}

// Where a part cannot be made, the editor does without the ones behind it.
int CRulerRichEditCtrl::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    m_pixelsPerInch = CClientDC(this).GetDeviceCaps(LOGPIXELSX);
    if (!CreateRTFControl())
        return 0;
    CreateMargins();
    CRect rect;
    GetClientRect(rect);
    rect.bottom = 28;
    if (!m_toolbar.Create(this, rect) || !m_ruler.Create(CRect(0, 28, rect.right, 54), this, kRuler))
        return 0;
    SetReadOnly(m_readOnly);
    UpdateToolbarButtons();
    return 0;
}

BOOL CRulerRichEditCtrl::CreateRTFControl()
{
    CRect rect;
    GetClientRect(rect);
    rect.top = 54;
    DWORD style = WS_CHILD | WS_VISIBLE | WS_VSCROLL | ES_MULTILINE | ES_NOHIDESEL | ES_WANTRETURN;
    if (!m_fixedStyle)
        style |= WS_BORDER;
    if (m_autoHScroll)
        style |= ES_AUTOHSCROLL;
    if (!m_edit.Create(style, rect, this))
        return FALSE;
    ResetFormats();
    m_edit.SetEventMask(m_edit.GetEventMask() | ENM_SELCHANGE | ENM_CHANGE | ENM_SCROLL | ENM_LINK);
    SetReadOnly(m_readOnly);
    return TRUE;
}

void CRulerRichEditCtrl::ResetFormats()
{
    constexpr int kTabDistance = 640;
    CRRECParaFormat paragraph(PFM_TABSTOPS | PFM_STARTINDENT | PFM_OFFSET | PFM_ALIGNMENT | PFM_NUMBERING);
    paragraph.wAlignment = PFA_LEFT;
    paragraph.cTabCount = MAX_TAB_STOPS;
    for (int i = 0; i < MAX_TAB_STOPS; ++i)
        paragraph.rgxTabs[i] = (i + 1) * kTabDistance;
    m_edit.SetParaFormat(paragraph);
    SetTabStops(paragraph);

    CRRECCharFormat character(CFM_SIZE | CFM_FACE | CFM_BOLD | CFM_ITALIC | CFM_UNDERLINE | CFM_COLOR | CFM_LINK
                                  | CFM_PROTECTED,
                              CFE_AUTOCOLOR);
    character.yHeight = 10 * CRRECCharFormat::kTwipsAPoint;
    character.SetFace("Times New Roman");
    m_edit.SetDefaultCharFormat(character);
}

void CRulerRichEditCtrl::CreateMargins()
{
    constexpr int kMargin = 4;
    CRect area, window;
    m_edit.GetClientRect(area);
    m_edit.SetRect(CRect(2 * kMargin, kMargin, area.right - 2 * kMargin, area.bottom));
    m_edit.GetWindowRect(window);
    m_edit.ClientToScreen(area);
    m_margin = area.left - window.left + 2 * kMargin;
    m_ruler.SetMargin(m_margin);
}

void CRulerRichEditCtrl::OnSize(UINT type, int width, int height)
{
    const StillThere here(this);
    CWnd::OnSize(type, width, height);
    if (here)
        LayoutControls(width, height);
}

void CRulerRichEditCtrl::LayoutControls(int width, int height)
{
    if (!m_edit.m_hWnd)
        return;
    const int toolbar = ToolbarHeight(), top = toolbar + RulerHeight();
    if (m_toolbar.m_hWnd)
        m_toolbar.MoveWindow(0, 0, width, toolbar);
    if (m_ruler.m_hWnd)
        m_ruler.MoveWindow(0, toolbar, width, top - toolbar);
    m_edit.MoveWindow(0, top, width, std::max(0, height - top));
}

void CRulerRichEditCtrl::LayOut()
{
    CRect client;
    GetClientRect(client);
    LayoutControls(client.Width(), client.Height());
}

void CRulerRichEditCtrl::ShowToolbar(BOOL show)
{
    m_showToolbar = show;
    if (!m_hWnd)
        return;
    const StillThere here(this); // the focus may have been there
    m_toolbar.ShowWindow(show ? SW_SHOW : SW_HIDE);
    if (!here)
        return;
    LayOut();
    UpdateToolbarButtons();
}

void CRulerRichEditCtrl::ShowRuler(BOOL show)
{
    m_showRuler = show;
    if (!m_hWnd)
        return;
    m_ruler.ShowWindow(show ? SW_SHOW : SW_HIDE);
    LayOut();
    UpdateRuler();
}

// What a person may not change, the tools do not change either.
void CRulerRichEditCtrl::SetReadOnly(BOOL readOnly)
{
    m_readOnly = readOnly;
    if (!m_edit.m_hWnd)
        return;
    m_edit.SetReadOnly(readOnly);
    const StillThere here(this);
    for (CWnd* tools : {static_cast<CWnd*>(&m_toolbar), static_cast<CWnd*>(&m_ruler)})
        if (here && tools->m_hWnd)
            tools->EnableWindow(!readOnly);
}

void CRulerRichEditCtrl::OnPaint()
{
    const CPaintDC paint(this);
    UpdateRuler();
}

void CRulerRichEditCtrl::OnSetFocus(CWnd* before)
{
    const StillThere here(this);
    CWnd::OnSetFocus(before);
    if (here)
        FocusText();
}

void CRulerRichEditCtrl::FocusText()
{
    if (m_edit.m_hWnd)
        m_edit.SetFocus();
}

// A list of the tool bar has closed, and will say yet what was chosen. The next key is for the text again, unless the
// person has gone elsewhere.
void CRulerRichEditCtrl::OnBoxClosed(UINT) { PostMessage(kReturnToText); }

LRESULT CRulerRichEditCtrl::OnReturnToText(WPARAM, LPARAM)
{
    if (IsWndInSubtree(m_hWnd, ::GetFocus()))
        FocusText();
    return 0;
}

// --- what the text tells ---

BOOL CRulerRichEditCtrl::OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    if (reinterpret_cast<const NMHDR*>(lParam)->idFrom == kText) {
        UpdateToolbarButtons();
        UpdateRuler();
    }
    return CWnd::OnNotify(wParam, lParam, result);
}

void CRulerRichEditCtrl::OnRequestResize(NMHDR* header, LRESULT* result)
{
    m_requested = CRect(reinterpret_cast<const REQRESIZE*>(header)->rc).Size();
    *result = 0;
}

void CRulerRichEditCtrl::OnLinkRichEdit(NMHDR* header, LRESULT* result)
{
    const ENLINK link = *reinterpret_cast<const ENLINK*>(header);
    *result = 0;
    if (link.msg != WM_LBUTTONDOWN)
        return;
    const StillThere here(this);
    m_clickedLink = link.chrg;
    m_edit.SetSel(m_clickedLink);
    if (!here)
        return;
    m_clickedAddress = SelectedAddress();
    m_notify.Post(m_linkMessage, reinterpret_cast<LPARAM>(&m_clickedLink));
}

// --- and what the host hears of it ---

void CRulerRichEditCtrl::RegisterNotifyMessage(HWND window, UINT linkMessage, UINT wParam, LPARAM, UINT changeMessage,
                                               UINT enterMessage, UINT changeTwoMessage)
{
    m_notify = {window, wParam};
    m_linkMessage = linkMessage;
    m_changeMessage = changeMessage;
    m_enterMessage = enterMessage;
    m_changeTwoMessage = changeTwoMessage;
    m_edit.ReportChanges(window && changeTwoMessage);
}

void CRulerRichEditCtrl::RegisterFocusNotifyMessage(HWND window, UINT wParam, LPARAM, UINT setFocusMessage,
                                                    UINT killFocusMessage)
{
    m_focus = {window, wParam};
    m_setFocusMessage = setFocusMessage;
    m_killFocusMessage = killFocusMessage;
}

LRESULT CRulerRichEditCtrl::Posted::Post(UINT message, LPARAM lParam) const
{
    if (window && message)
        ::PostMessage(window, message, wParam, lParam);
    return 0;
}

LRESULT CRulerRichEditCtrl::OnRichEditChangeTwo(WPARAM, LPARAM lParam)
{
    return m_notify.Post(m_changeTwoMessage, lParam);
}
LRESULT CRulerRichEditCtrl::OnRichEditChange(WPARAM, LPARAM key) { return m_notify.Post(m_changeMessage, key); }
LRESULT CRulerRichEditCtrl::OnRichEditEnterKey(WPARAM, LPARAM key) { return m_notify.Post(m_enterMessage, key); }
LRESULT CRulerRichEditCtrl::OnRichEditSetfocus(WPARAM, LPARAM lParam)
{
    return m_focus.Post(m_setFocusMessage, lParam);
}
LRESULT CRulerRichEditCtrl::OnRichEditKillfocus(WPARAM, LPARAM lParam)
{
    return m_focus.Post(m_killFocusMessage, lParam);
}
