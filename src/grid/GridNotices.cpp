// What the grid tells its owner and the notify interface.

#include "grid/CellEditor.h"
#include "grid/GridCtrl.h"

// The message window takes the owner's place, also when it is gone.
HWND CGridCtrl::Listener() const
{
    const CWnd* owner = m_messageWindow ? nullptr : GetOwner();
    const HWND window = owner ? owner->m_hWnd : m_messageWindow.Window();
    return IsWindow(window) ? window : nullptr;
}

// Nobody there: 0.
template <class Record> LRESULT CGridCtrl::Notify(Record& record, UINT code) const
{
    const HWND target = IsWindow(m_hWnd) ? Listener() : nullptr;
    if (!target)
        return 0;
    const int id = GetDlgCtrlID();
    record.hdr = {m_hWnd, static_cast<UINT_PTR>(id), code};
    return ::SendMessage(target, WM_NOTIFY, id, reinterpret_cast<LPARAM>(&record));
}

LRESULT CGridCtrl::SendMessageToParent(int row, int col, int code) const
{
    GV_NOTIFY record {{}, row, col};
    return Notify(record, code);
}

LRESULT CGridCtrl::SendKeyDownMessageToParent(UINT key) const
{
    GV_KEYNOTIFY record {{}, key};
    return Notify(record, NM_KEYDOWN);
}

LRESULT CGridCtrl::SendKeyUpMessageToParent(UINT key) const
{
    GV_KEYNOTIFY record {{}, key};
    return Notify(record, GRIDN_KEYUP);
}

LRESULT CGridCtrl::SendDisplayRequestToParent(tagGV_DISPINFO* request) const
{
    return Notify(*request, GRIDN_GETDISPINFO);
}

LRESULT CGridCtrl::SendCacheHintToParent(const CCellRange& range) const
{
    GV_CACHERANGE record {{}, range};
    return Notify(record, GRIDN_CACHEHINT);
}

void CGridCtrl::SelectionChanged(CCellID cell)
{
    const StillThere here(this);
    SendMessageToParent(cell.row, cell.col, GRIDN_SELCHANGED);
    if (here && m_notify)
        m_notify->SelectChangedNotify(this, cell.row, cell.col);
}

LRESULT CGridCtrl::OnComboCellSelChange(WPARAM window, LPARAM)
{
    auto* editor = dynamic_cast<CellEditor*>(FromHandlePermanent(reinterpret_cast<HWND>(window)));
    if (editor && m_notify && ::GetParent(editor->Window()->m_hWnd) == m_hWnd) {
        CString text;
        editor->Window()->GetWindowText(text);
        m_notify->ComboCellSelChange(this, editor->GetRow(), editor->GetCol(), LPCSTR(text));
    }
    return -1;
}
