// Who handles commands, and the small services that every command target has.
#include "framework/MessageMaps.h"
#include "framework/ThreadState.h"

IMPLEMENT_DYNAMIC(CCmdTarget, CObject)

const AFX_MSGMAP* CCmdTarget::GetThisMessageMap()
{
    static const AFX_MSGMAP_ENTRY none[] = {{}};
    static const AFX_MSGMAP map = {nullptr, none};
    return &map;
}

const AFX_MSGMAP* CCmdTarget::GetMessageMap() const { return GetThisMessageMap(); }

BOOL CCmdTarget::OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info)
{
    const bool update = static_cast<UINT>(code) == WM_COMMAND_UPDATE;
    const UINT message = update || !HIWORD(code) ? WM_COMMAND : HIWORD(code);
    const AFX_MSGMAP_ENTRY* entry =
        framework::FindCommand(GetMessageMap(), message, update ? WM_COMMAND_UPDATE : LOWORD(code), id);
    if (!entry)
        return FALSE;
    if (info) {
        *info = {this, entry->pfn};
        return TRUE;
    }
    if (update) {
        auto* ui = static_cast<CCmdUI*>(extra);
        const BOOL handled = static_cast<BOOL>(entry->pfn(this, id, 0, ui));
        return handled && !std::exchange(ui->m_bContinueRouting, FALSE);
    }
    if (message == WM_NOTIFY || message == WM_REFLECT_BASE + WM_NOTIFY) {
        const auto* notify = static_cast<AFX_NOTIFY*>(extra);
        return static_cast<BOOL>(entry->pfn(this, id, reinterpret_cast<LPARAM>(notify->pNMHDR), notify->pResult));
    }
    return static_cast<BOOL>(entry->pfn(this, id, 0, extra));
}

// --- the wait cursor ---

CWaitCursor::CWaitCursor() : m_previous(::SetCursor(::LoadCursor(nullptr, IDC_WAIT))) {}
CWaitCursor::~CWaitCursor() { ::SetCursor(m_previous); }
void CWaitCursor::Restore() { ::SetCursor(::LoadCursor(nullptr, IDC_WAIT)); }

// --- the look of a menu item or a control ---
void CCmdUI::Enable(BOOL on)
{
    m_bEnableChanged = TRUE;
    if (m_pMenu && !m_pSubMenu)
        m_pMenu->EnableMenuItem(m_nIndex, MF_BYPOSITION | (on ? MF_ENABLED : MF_DISABLED | MF_GRAYED));
    else if (m_pOther)
        m_pOther->EnableWindow(on);
}

void CCmdUI::SetCheck(int check)
{
    if (m_pMenu && !m_pSubMenu)
        m_pMenu->CheckMenuItem(m_nIndex, MF_BYPOSITION | (check ? MF_CHECKED : MF_UNCHECKED));
    else if (m_pOther && m_pOther->SendMessage(WM_GETDLGCODE) & DLGC_BUTTON)
        m_pOther->SendMessage(BM_SETCHECK, check);
}

void CCmdUI::SetRadio(BOOL on)
{
    if (on && m_pMenu && !m_pSubMenu)
        m_pMenu->CheckMenuRadioItem(m_nIndex, m_nIndex, m_nIndex, MF_BYPOSITION);
    else
        SetCheck(on);
}

void CCmdUI::SetText(LPCSTR text)
{
    if (!m_pMenu) {
        if (m_pOther)
            m_pOther->SetWindowText(text);
        return;
    }
    if (m_pSubMenu)
        return;
    const UINT state = m_pMenu->GetMenuState(m_nIndex, MF_BYPOSITION) & ~(MF_BITMAP | MF_OWNERDRAW | MF_SEPARATOR);
    m_pMenu->ModifyMenu(m_nIndex, MF_BYPOSITION | MF_STRING | state, m_nID, text);
}

BOOL CCmdUI::DoUpdate(CCmdTarget* target, BOOL disableIfNoHandler)
{
    if (m_nID == 0 || LOWORD(m_nID) == 0xFFFF)
        return TRUE;
    m_bEnableChanged = FALSE;
    const BOOL handled = target->OnCmdMsg(m_nID, static_cast<int>(WM_COMMAND_UPDATE), this, nullptr);
    if (disableIfNoHandler && !m_bEnableChanged) {
        AFX_CMDHANDLERINFO info {};
        Enable(target->OnCmdMsg(m_nID, 0, this, &info));
    }
    return handled;
}
