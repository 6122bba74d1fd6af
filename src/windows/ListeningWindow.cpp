#include "windows/ListeningWindow.h"

static bool Belongs(HWND window, const CWnd* object) { return CWnd::FromHandlePermanent(window) == object; }

ListeningWindow& ListeningWindow::operator=(const CWnd* window)
{
    m_window = window ? window->m_hWnd : nullptr;
    m_object = m_window && !Belongs(m_window, window) ? nullptr : window;
    return *this;
}

HWND ListeningWindow::Window() const
{
    if (!m_object || (m_window && Belongs(m_window, m_object)))
        return m_window;
    struct Search
    {
        const CWnd* object;
        HWND found = nullptr;
        static BOOL CALLBACK Look(HWND window, LPARAM search)
        {
            auto& self = *reinterpret_cast<Search*>(search);
            if (Belongs(window, self.object))
                self.found = window;
            return !self.found;
        }
        static BOOL CALLBACK LookWithin(HWND window, LPARAM search)
        {
            if (Look(window, search))
                EnumChildWindows(window, Look, search);
            return !reinterpret_cast<Search*>(search)->found;
        }
    } search {m_object};
    EnumWindows(Search::LookWithin, reinterpret_cast<LPARAM>(&search));
    return m_window = search.found;
}
