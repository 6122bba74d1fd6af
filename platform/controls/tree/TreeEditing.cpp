// A label's edit: a field over the label, which ends with Enter, Escape or the focus.
#include "controls/tree/TreeView.h"

namespace controls {

static WNDPROC g_editProcedure; // of every edit field

TreeView::Answer TreeView::OnEditing(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case TVM_EDITLABEL: {
        const auto handle = reinterpret_cast<HTREEITEM>(lParam);
        if (!Has(TVS_EDITLABELS) || !Item(handle) || !Select(Item(handle), TVC_UNKNOWN) || !Lives())
            return 0;
        TreeItem* const item = Item(handle);
        return reinterpret_cast<LRESULT>(item ? Edit(*item) : nullptr);
    }
    case TVM_GETEDITCONTROL: return reinterpret_cast<LRESULT>(m_editor);
    case TVM_ENDEDITLABELNOW: return EndEdit(!wParam);
    case WM_COMMAND:
        if (!m_editor || reinterpret_cast<HWND>(lParam) != m_editor)
            return {};
        if (HIWORD(wParam) == EN_UPDATE)
            FitEditor();
        if (HIWORD(wParam) == EN_KILLFOCUS)
            EndEdit(true);
        return 0;
    default: return {};
    }
}

HWND TreeView::Edit(TreeItem& item)
{
    if (!Has(TVS_EDITLABELS))
        return nullptr;
    const HTREEITEM handle = item.handle;
    EndEdit(true);
    if (!Item(handle))
        return nullptr;

    // The owner may change the field before it shows.
    std::string text = item.text;
    const HWND editor = CreateWindowEx(0, "Edit", text.c_str(), WS_CHILD | WS_BORDER | WS_CLIPSIBLINGS | ES_AUTOHSCROLL,
                                       0, 0, 0, 0, m_window, nullptr, nullptr, nullptr);
    if (!editor)
        return nullptr;
    g_editProcedure =
        reinterpret_cast<WNDPROC>(SetWindowLong(editor, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&EditorProcedure)));
    SendMessage(editor, WM_SETFONT, reinterpret_cast<WPARAM>(Font()), FALSE);
    m_editor = editor;
    NMTVDISPINFO question {{},
                           {TVIF_HANDLE | TVIF_STATE | TVIF_PARAM | TVIF_TEXT, handle, item.state, 0, text.data(),
                            static_cast<int>(text.size()) + 1, 0, 0, 0, item.data}};
    const bool isRefused = Notify(TVN_BEGINLABELEDIT, question) != 0;
    const auto isThere = [&] { return Lives() && m_editor == editor && IsWindow(editor) && Item(handle); };
    if (isRefused || !isThere()) {
        if (m_editor == editor)
            m_editor = nullptr;
        DestroyWindow(editor);
        return nullptr;
    }
    m_edited = handle;
    EnsureVisible(item);
    if (!isThere())
        return nullptr;
    PlaceEditor();
    SendMessage(editor, EM_SETSEL, 0, -1);
    ShowWindow(editor, SW_SHOWNA);
    SetFocus(editor);
    return isThere() ? editor : nullptr;
}

bool TreeView::EndEdit(bool keep)
{
    const HTREEITEM handle = std::exchange(m_edited, nullptr); // the field's end may come back here
    if (!handle)
        return false;
    const HWND editor = m_editor;
    std::string text(GetWindowTextLength(editor) + 1, '\0');
    text.resize(GetWindowText(editor, text.data(), static_cast<int>(text.size())));
    const TreeItem* const item = Item(handle);
    NMTVDISPINFO result {{},
                         {TVIF_HANDLE | TVIF_PARAM | TVIF_TEXT, handle, 0, 0, keep ? text.data() : nullptr,
                          static_cast<int>(text.size()) + 1, 0, 0, 0, item ? item->data : 0}};
    const bool isTaken = Notify(TVN_ENDLABELEDIT, result) != 0 && keep;
    if (!Lives())
        return true;
    if (isTaken)
        Change({TVIF_TEXT, handle, 0, 0, text.data(), 0, 0, 0, 0, 0});
    if (GetFocus() == editor)
        SetFocus(m_window);
    if (m_editor == editor) // else the owner began another edit
        m_editor = nullptr;
    DestroyWindow(editor);
    return true;
}

// --- its place ---

void TreeView::PlaceEditor()
{
    const TreeItem* const item = Item(m_edited);
    const RECT label = LabelArea(*item);
    m_editedAt = {label.left, label.top};
    SetWindowPos(m_editor, HWND_TOP, label.left, label.top, Width(label), Height(label), SWP_NOACTIVATE);
    FitEditor();
}

// By as much as the label: somebody else may have placed it.
void TreeView::MoveEditor()
{
    const TreeItem* const item = Item(m_edited);
    if (!item)
        return;
    if (!m_items.IsShown(*item)) { // its parent was closed
        EndEdit(true);
        return;
    }
    const RECT label = LabelArea(*item);
    const POINT by {label.left - m_editedAt.x, label.top - m_editedAt.y};
    if (!by.x && !by.y)
        return;
    m_editedAt = {label.left, label.top};
    RECT place;
    GetWindowRect(m_editor, &place);
    MapWindowPoints(nullptr, m_window, reinterpret_cast<POINT*>(&place), 2);
    SetWindowPos(m_editor, nullptr, place.left + by.x, place.top + by.y, 0, 0,
                 SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// It grows with its text as far as there is room, and one more character fits.
void TreeView::FitEditor() const
{
    RECT place;
    GetWindowRect(m_editor, &place);
    MapWindowPoints(nullptr, m_window, reinterpret_cast<POINT*>(&place), 2);
    std::string text(GetWindowTextLength(m_editor) + 1, '\0');
    text.resize(GetWindowText(m_editor, text.data(), static_cast<int>(text.size())));
    const int wish = LabelWidth(text + "M", false) + 2 * GetSystemMetrics(SM_CXBORDER);
    const int room = std::max(0, Width(Client()) - place.left);
    if (const int width = std::min(wish, room); width > Width(place))
        SetWindowPos(m_editor, nullptr, 0, 0, width, Height(place), SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

LRESULT CALLBACK TreeView::EditorProcedure(HWND editor, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND tree = GetParent(editor);
    const auto end = [&](bool keep) {
        SendMessage(tree, TVM_ENDEDITLABELNOW, !keep, 0);
        return 0;
    };
    switch (message) {
    case WM_GETDLGCODE: return DLGC_WANTALLKEYS | DLGC_WANTCHARS | DLGC_HASSETSEL;
    case WM_CLOSE: return end(true);
    case WM_KEYDOWN:
        if (wParam == VK_RETURN || wParam == VK_ESCAPE)
            return end(wParam == VK_RETURN);
        break;
    case WM_CHAR:
        if (wParam == VK_RETURN || wParam == VK_ESCAPE)
            return 0;
        break;
    }
    return CallWindowProc(g_editProcedure, editor, message, wParam, lParam);
}
}
