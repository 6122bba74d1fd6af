/*
 * Builds the field from an edit and a button, with a tree that drops from it, and joins the three.
 * The tree holds the items and the selection; the edit only shows the text of the selected item.
 * SelectString and DeleteString change the tree first, then the edit, and tell the parent last, so
 * that its handler finds both up to date. Double clicks and checks are posted to registered
 * windows instead. As the tree is a child of the desktop, it does not go with the field and has to
 * be destroyed separately.
 */
#include "controls/combotree/ComboTree.h"

#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

static constexpr int kButtonId = 4317, kEditId = 4318, kTreeId = 4319;

BEGIN_MESSAGE_MAP(ComboTree, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_MOVE()
    ON_WM_SHOWWINDOW()
    ON_WM_ENABLE()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_MOUSEWHEEL()
    ON_WM_GETDLGCODE()
    ON_BN_CLICKED(kButtonId, OnDropdownButton)
END_MESSAGE_MAP()

ComboTree::ComboTree() { m_tree.SetCombo(this); }

ComboTree::~ComboTree()
{
    // Takes the tree's window if OnDestroy has not done so, while m_tree still exists.
    if (m_tree.m_hWnd)
        m_tree.DestroyWindow();
}

BOOL ComboTree::SetHasCheckboxes(BOOL boxes)
{
    if (boxes != m_hasBoxes && m_tree.m_hWnd)
        return FALSE;
    m_hasBoxes = boxes;
    return TRUE;
}

BOOL ComboTree::Create(const RECT& rect, int droppedWidth, int droppedHeight, CWnd* parent, UINT id)
{
    if (!parent)
        return FALSE;
    // Kept before CreateEx, because OnCreate runs within it and gives the tree this size.
    m_droppedWidth = droppedWidth;
    m_droppedHeight = droppedHeight;
    const LPCSTR name = AfxRegisterWndClass(CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, LoadCursor(nullptr, IDC_ARROW),
                                            static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    return CreateEx(WS_EX_CLIENTEDGE, name, "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, rect, parent, id);
}

BOOL ComboTree::SubclassDlgItem(UINT id, CWnd* parent)
{
    const HWND old = parent ? ::GetDlgItem(parent->m_hWnd, id) : nullptr;
    if (!old)
        return FALSE;
    CRect dropped, place;
    ::SendMessage(old, CB_GETDROPPEDCONTROLRECT, 0, reinterpret_cast<LPARAM>(static_cast<LPRECT>(dropped)));
    ::GetWindowRect(old, place);
    parent->ScreenToClient(place);
    // The old combo box is destroyed only once the new one stands, so a failure leaves the dialog
    // as it was. Until then it also marks the place in the window order, and with it the place in
    // the tab order.
    if (!Create(place, dropped.Width(), dropped.Height(), parent, id))
        return FALSE;
    ::SetWindowPos(m_hWnd, old, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE | SWP_SHOWWINDOW);
    ::DestroyWindow(old);
    return TRUE;
}

// The tree is a child of the desktop: it may reach beyond the combo's page.
int ComboTree::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1
        || !m_tree.CreateEx(WS_EX_TOOLWINDOW, WC_TREEVIEW, "",
                            WS_CHILD | WS_BORDER | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT,
                            CRect(0, 0, m_droppedWidth, m_droppedHeight), GetDesktopWindow(), kTreeId))
        return -1;
    const HWND parent = ::GetParent(m_hWnd), frame = ::GetAncestor(m_hWnd, GA_ROOT);
    m_parentHook.Init(parent, this, FALSE);
    // Where the parent is itself the top window, the second hook gets null, so that one window is
    // not hooked twice.
    m_frameHook.Init(frame != parent ? frame : nullptr, this, FALSE);
    if (!m_button.Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP | BS_NOTIFY | BS_OWNERDRAW, ButtonRect(), this,
                         kButtonId)
        || !m_edit.Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP, EditRect(), this, kEditId))
        return -1;
    m_edit.SetFont(GetParent()->GetFont());
    return 0;
}

void ComboTree::OnDestroy()
{
    // What runs during HideTree or the base call may end the object, and m_tree is a member of it.
    const StillThere here(this);
    HideTree();
    CWnd::OnDestroy();
    if (here && m_tree.m_hWnd)
        m_tree.DestroyWindow();
}

// --- the field and its parts ---

CRect ComboTree::ButtonRect() const
{
    CRect client;
    GetClientRect(client);
    // The button is as wide as a scroll bar, and the edit gets the rest: of 120 pixels with a bar
    // of 17, the edit has 0 to 103. In a field narrower than the bar the button takes all and the
    // edit has no width.
    client.left = std::max<int>(0, client.right - GetSystemMetrics(SM_CXVSCROLL));
    return client;
}

CRect ComboTree::EditRect() const
{
    CRect client;
    GetClientRect(client);
    client.right = ButtonRect().left;
    return client;
}

void ComboTree::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    // The edit is created last, so once it has a window the button has one too.
    if (!m_edit.m_hWnd)
        return;
    m_button.MoveWindow(ButtonRect());
    m_edit.MoveWindow(EditRect());
}

void ComboTree::OnEnable(BOOL on)
{
    CWnd::OnEnable(on);
    m_edit.EnableWindow(on);
    m_button.EnableWindow(on);
}

void ComboTree::RepaintParts()
{
    for (CWnd* part : {static_cast<CWnd*>(&m_edit), static_cast<CWnd*>(&m_button), static_cast<CWnd*>(this)})
        if (part->m_hWnd)
            part->Invalidate();
}

void ComboTree::SetWindowTextA(LPCSTR text)
{
    m_edit.SetWindowText(text);
    Invalidate();
}

CString ComboTree::GetWindowTextA() const
{
    CString text;
    m_edit.GetWindowText(text);
    return text;
}

bool ComboTree::IsPart(HWND window) const
{
    // The tree is compared by itself, since IsChild does not find a child of the desktop.
    return window && (window == m_hWnd || window == m_tree.m_hWnd || ::IsChild(m_hWnd, window));
}

BOOL ComboTree::IsEditHighlightOn() const { return HoldsFocus(m_hWnd); }

void ComboTree::OnSetFocus(CWnd* before)
{
    CWnd::OnSetFocus(before);
    m_edit.Invalidate();
}

void ComboTree::OnKillFocus(CWnd* next)
{
    const StillThere here(this);
    CWnd::OnKillFocus(next);
    if (here)
        m_edit.Invalidate();
}

BOOL ComboTree::OnCommand(WPARAM wParam, LPARAM lParam)
{
    // The button sends this because it has BS_NOTIFY. The edit's highlight depends on the focus,
    // so it is repainted when the button loses it too.
    if (HIWORD(wParam) == BN_KILLFOCUS)
        m_edit.Invalidate();
    return CWnd::OnCommand(wParam, lParam);
}

UINT ComboTree::OnGetDlgCode() { return CWnd::OnGetDlgCode() | KeysWanted(); }

// --- items ---

HTREEITEM ComboTree::SelectString(LPCSTR path, HTREEITEM start)
{
    const HTREEITEM item = m_tree.SelectString(path, start);
    if (!item)
        m_tree.SelectItem(nullptr);
    m_beginPath = GetCurrentTreePath(); // also if the tree is open, and is left without a choice
    m_edit.SetWindowText(item ? m_tree.GetItemText(item) : CString());
    // Sent also when nothing was found; GetCurSel is null then. After it only the local item is
    // used, whatever the handler did to the combo.
    SendParentComboMessage(CBN_SELCHANGE);
    return item;
}

int ComboTree::DeleteString(HTREEITEM item)
{
    // Deleting an item takes its branch along, so the selection may change though another item was
    // named: with 金融/银行 selected, deleting 金融 removes both. The old handle is only compared, never
    // used.
    const HTREEITEM before = GetCurSel();
    if (!item || !m_tree.DeleteItem(item))
        return CB_ERR;
    const HTREEITEM now = GetCurSel();
    if (now == before)
        return 0;
    m_edit.SetWindowText(now ? m_tree.GetItemText(now) : CString());
    // When no selection is left the field is emptied, but the parent is not told.
    if (now)
        SendParentComboMessage(CBN_SELCHANGE);
    return 0;
}

void ComboTree::ResetContent()
{
    m_tree.DeleteAllItems();
    m_edit.SetWindowText("");
}

int ComboTree::GetLBText(HTREEITEM item, CString& text) const
{
    text = item ? m_tree.GetItemText(item) : CString();
    // An item with an empty text also counts as having none.
    return text.IsEmpty() ? CB_ERR : 0;
}

BOOL ComboTree::SetCheck(HTREEITEM item, BOOL check)
{
    const auto wanted = check ? ComboTreeDropList::Checked : ComboTreeDropList::Unchecked;
    // An item that is already as wanted is refreshed, not checked or unchecked again.
    if (item && m_tree.GetCheckState(item) == wanted)
        return m_tree.SetCheck(item, ComboTreeDropList::Refresh);
    return m_tree.SetCheck(item, check ? ComboTreeDropList::Check : ComboTreeDropList::Uncheck);
}

// --- telling the owner ---

void ComboTree::RegisterLListTreeDblClkMsg(HWND window, UINT message, UINT wParam, LPARAM lParam)
{
    m_dblClick = {window, message, wParam, lParam};
}

void ComboTree::RegisterListTreeCheckMsg(HWND window, UINT message, UINT wParam, LPARAM lParam)
{
    m_check = {window, message, wParam, lParam};
}

void ComboTree::PostDblClick() const
{
    if (m_dblClick.window)
        ::PostMessage(m_dblClick.window, m_dblClick.message, m_dblClick.wParam, m_dblClick.lParam);
}

void ComboTree::PostCheck(HTREEITEM item) const
{
    // The item takes the place of the registered lParam. The message is posted, so the item may
    // have been deleted by the time it is read.
    if (m_check.window)
        ::PostMessage(m_check.window, m_check.message, m_check.wParam, reinterpret_cast<LPARAM>(item));
}

LRESULT ComboTree::SendParentComboMessage(UINT code) const
{
    // Without a window there is nobody to tell, and the answer is 0. Otherwise the parent's
    // handler is done before this returns.
    const HWND parent = m_hWnd ? ::GetParent(m_hWnd) : nullptr;
    return parent
               ? ::SendMessage(parent, WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(), code), reinterpret_cast<LPARAM>(m_hWnd))
               : 0;
}
