// On the clipboard a source promises its data: a hidden window owns the clipboard in its name, and asks it when
// somebody pastes.

#include "ole/DragLoop.h"

#include "afxdisp.h"
#include "afxole.h"

namespace {

// Owned by the clipboard while it is set here, so a source put there must come from new.
COleDataSource* g_onClipboard; // deleted when something else is copied

// The copy belongs to the caller and the original stays as it was. Null when the block is empty or
// memory runs out.
HGLOBAL CopyOf(HGLOBAL memory)
{
    const SIZE_T size = GlobalSize(memory);
    const HGLOBAL copy = size ? GlobalAlloc(GMEM_MOVEABLE, size) : nullptr;
    if (!copy)
        return nullptr;
    memcpy(GlobalLock(copy), GlobalLock(memory), size);
    GlobalUnlock(memory);
    GlobalUnlock(copy);
    return copy;
}
}

COleDataSource::~COleDataSource()
{
    // Otherwise the window would go on asking a source that no longer exists.
    if (g_onClipboard == this)
        g_onClipboard = nullptr;
    Empty();
}

void COleDataSource::Empty()
{
    for (int i = 0; i < m_entries.GetSize(); ++i)
        GlobalFree(m_entries[i].data);
    m_entries.RemoveAll();
}

void COleDataSource::CacheGlobalData(CLIPFORMAT format, HGLOBAL data, FORMATETC*) { Put(format, data); }
void COleDataSource::DelayRenderData(CLIPFORMAT format, FORMATETC*) { Put(format, nullptr); }

// Takes ownership of the data. Each format has one entry, so a second Put replaces the first; null
// data marks a promise to be kept by OnRenderGlobalData.
void COleDataSource::Put(CLIPFORMAT format, HGLOBAL data)
{
    for (int i = 0; i < m_entries.GetSize(); ++i) {
        if (m_entries[i].format == format) {
            GlobalFree(m_entries[i].data);
            m_entries[i].data = data;
            return;
        }
    }
    try {
        m_entries.Add({format, data});
    } catch (...) { // the data is this object's
        GlobalFree(data);
        throw;
    }
}

BOOL COleDataSource::Offers(CLIPFORMAT format) const
{
    for (int i = 0; i < m_entries.GetSize(); ++i)
        if (m_entries[i].format == format)
            return TRUE;
    return FALSE;
}

// Cached data is handed out as a copy, so that the entry can serve again. A promised format is
// made anew at each request, and one that was never offered is not asked for.
HGLOBAL COleDataSource::Render(CLIPFORMAT format)
{
    for (int i = 0; i < m_entries.GetSize(); ++i)
        if (m_entries[i].format == format && m_entries[i].data)
            return CopyOf(m_entries[i].data);
    HGLOBAL made = nullptr;
    FORMATETC wanted {format};
    return Offers(format) && OnRenderGlobalData(&wanted, &made) ? made : nullptr;
}

// --- on the clipboard ---

LRESULT CALLBACK COleDataSource::ClipboardWindowProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_RENDERFORMAT:
        if (const HGLOBAL data = g_onClipboard ? g_onClipboard->Render(static_cast<CLIPFORMAT>(wParam)) : nullptr)
            ::SetClipboardData(static_cast<UINT>(wParam), data);
        return 0;
    // The pointer is cleared before the delete, so the destructor finds nothing left to clear.
    case WM_DESTROYCLIPBOARD: delete std::exchange(g_onClipboard, nullptr); return 0;
    default: return ::DefWindowProc(window, message, wParam, lParam);
    }
}

HWND COleDataSource::ClipboardWindow()
{
    static HWND window;
    // Made at first use, and again if the window has been destroyed since.
    if (!::IsWindow(window)) {
        WNDCLASS wc {};
        wc.lpfnWndProc = &ClipboardWindowProc;
        wc.lpszClassName = "DataTransfer";
        ::RegisterClass(&wc);
        window = ::CreateWindowEx(0, wc.lpszClassName, "", 0, 0, 0, 0, 0, HWND_MESSAGE, nullptr, nullptr, nullptr);
    }
    return window;
}

// On success the clipboard owns this object and deletes it later; if opening fails, the exception
// leaves it with the caller.
void COleDataSource::SetClipboard()
{
    COleDataSource* const before = g_onClipboard;
    // EmptyClipboard sends WM_DESTROYCLIPBOARD to the window, which would delete this very object.
    // Another source is meant to be deleted that way.
    if (before == this)
        g_onClipboard = nullptr; // it replaces itself
    if (!::OpenClipboard(ClipboardWindow())) {
        g_onClipboard = before;
        AfxThrowOleException(CLIPBRD_E_CANT_OPEN);
    }
    ::EmptyClipboard();
    // Set only after emptying, since the handler for that message clears the pointer. The formats
    // then go in with null data, as promises.
    g_onClipboard = this;
    for (int i = 0; i < m_entries.GetSize(); ++i)
        ::SetClipboardData(m_entries[i].format, nullptr);
    ::CloseClipboard();
}

// Turns promises into data that can outlive the source. Each GetClipboardData makes the window
// render that format, so the source may be deleted only after the loop.
void COleDataSource::FlushClipboard()
{
    if (!g_onClipboard)
        return;
    if (!::OpenClipboard(ClipboardWindow()))
        AfxThrowOleException(CLIPBRD_E_CANT_OPEN);
    for (UINT format = ::EnumClipboardFormats(0); format && g_onClipboard; format = ::EnumClipboardFormats(format))
        ::GetClipboardData(format); // unless another program has copied something meanwhile
    ::CloseClipboard();
    delete std::exchange(g_onClipboard, nullptr);
}

COleDataSource* COleDataSource::GetClipboardOwner() { return g_onClipboard; }

// --- under the pointer ---

DROPEFFECT COleDataSource::DoDragDrop(DWORD effects, LPCRECT start)
{
    // Lives on the stack and borrows this source, so a target must not keep it after the drag.
    COleDataObject data;
    data.Attach(this);
    return ole::Drag(data, effects, start);
}

// --- taking it ---

BOOL COleDataObject::AttachClipboard()
{
    Release();
    // Opened just to learn whether it can be had. Nothing is read yet, so later calls see what
    // lies there at that time.
    if (!::OpenClipboard(nullptr))
        return FALSE;
    ::CloseClipboard();
    return m_clipboard = TRUE;
}

void COleDataObject::Attach(COleDataSource* source)
{
    // Source and clipboard exclude each other. The source is borrowed and must outlive this
    // object's use of it.
    Release();
    m_source = source;
}

void COleDataObject::Release()
{
    m_source = nullptr;
    m_clipboard = FALSE;
}

BOOL COleDataObject::IsDataAvailable(CLIPFORMAT format, FORMATETC*)
{
    return m_source ? m_source->Offers(format) : m_clipboard && ::IsClipboardFormatAvailable(format);
}

HGLOBAL COleDataObject::GetGlobalData(CLIPFORMAT format, FORMATETC*)
{
    if (m_source)
        return m_source->Render(format);
    if (!m_clipboard || !::OpenClipboard(nullptr))
        return nullptr;
    // The clipboard keeps its own block, so the copy has to be made before closing. The caller
    // owns the result.
    const HGLOBAL data = ::GetClipboardData(format), copy = data ? CopyOf(data) : nullptr;
    ::CloseClipboard();
    return copy;
}
