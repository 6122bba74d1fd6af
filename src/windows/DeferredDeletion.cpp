#include "windows/DeferredDeletion.h"

int EventReport::s_underWay;

static std::vector<std::function<void()>> g_discarded;

static void Destroy(CWnd* window)
{
    if (IsWindow(window->m_hWnd))
        window->DestroyWindow();
    delete window;
}

static void CALLBACK DeleteDiscarded(HWND, UINT, UINT_PTR timer, DWORD)
{
    if (EventReport::IsUnderWay()) // a message loop inside a report
        return;
    KillTimer(nullptr, timer);
    for (const auto& discard : std::exchange(g_discarded, {}))
        discard();
}

void DiscardLater(std::function<void()> discard)
{
    if (!EventReport::IsUnderWay())
        return discard();
    try {
        g_discarded.push_back(std::move(discard));
        if (g_discarded.size() == 1)
            SetTimer(nullptr, 0, 0, DeleteDiscarded);
    } catch (const std::bad_alloc&) { // destructors call this; what may still be in use is rather lost than deleted
    }
}

void DiscardWindow(CWnd* window)
{
    if (!window)
        return;
    if (EventReport::IsUnderWay() && IsWindow(window->m_hWnd))
        window->ShowWindow(SW_HIDE);
    DiscardLater([window] { Destroy(window); });
}
