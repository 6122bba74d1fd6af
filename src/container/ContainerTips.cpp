// Pop-up windows of the kinds grid, chart and editor that a host shows beside the pointer. They hide by themselves and
// are used again.
#include "container/ContainerCore.h"

#include "windows/StillThere.h"

// Lends pop-up windows from m_mapTooltip and takes them back for later use. TakeFreeTooltip marks
// a window of the wanted kind as used and gives its id, and PlaceTooltip then shows it at a point
// of the page and starts a PageWatch. The callback of that watch is HideTooltip, which clears the
// marks but leaves the windows in the map, so that the next request finds them.
CWnd* ContainerCore::TakeFreeTooltip(ZAM_WndType kind, int& id)
{
    id = -1;
    for (auto tip = m_mapTooltip.begin(); tip != m_mapTooltip.end();) {
        auto& [number, record] = *tip;
        const bool free = !record.m_bUsing && record.m_eType == kind;
        if (free && IsWindow(record.m_pWnd->m_hWnd)) {
            record.m_bUsing = true;
            id = number;
            return record.m_pWnd;
        }
        // A free window that no longer exists is dropped on the way, so its id is not handed out.
        if (free)
            DiscardWindow(record.m_pWnd);
        tip = free ? m_mapTooltip.erase(tip) : std::next(tip);
    }
    return nullptr;
}

bool ContainerCore::PlaceTooltip(ZAM_WndType kind, int id, int x, int y, int width, int height, bool hide)
{
    const auto found = m_mapTooltip.find(id);
    if (found == m_mapTooltip.end())
        return false;
    CWnd* window = found->second.m_pWnd;
    // A known id gives true even when nothing can be placed; false means that the map has no such
    // id.
    if (found->second.m_eType != kind || !IsWindow(window->m_hWnd))
        return true;
    CPoint corner(x, y);
    ClientToScreen(&corner);
    if (hide) {
        window->ShowWindow(SW_HIDE);
        return true;
    }
    found->second.m_bUsing = true; // again, when the pointer has hidden it meanwhile
    window->SetWindowPos(&wndTop, corner.x, corner.y, width, height, SWP_NOACTIVATE | SWP_SHOWWINDOW);
    if (!m_tipWatch)
        m_tipWatch = std::make_unique<PageWatch>(m_hWnd, [this] { HideTooltip(); });
    return true;
}

void ContainerCore::ClearTooltipMap()
{
    // The map is emptied first, so code that runs while the windows go finds no entries.
    for (const auto& [id, tip] : std::exchange(m_mapTooltip, {}))
        DiscardWindow(tip.m_pWnd);
}

void ContainerCore::HideTooltip()
{
    const StillThere here(this);
    m_tipWatch.reset();
    for (auto& [id, tip] : m_mapTooltip) {
        if (!tip.m_bUsing)
            continue;
        tip.m_bUsing = false;
        if (IsWindow(tip.m_pWnd->m_hWnd))
            tip.m_pWnd->SetWindowPos(&wndTop, 0, 0, 0, 0, SWP_HIDEWINDOW | SWP_NOACTIVATE);
        if (const auto& flush = m_kinds[tip.m_eType].flush)
            flush(id);
        // The flush may have ended the container, and the loop would then go on in a map that is
        // gone.
        if (!here)
            return;
    }
}

bool ContainerCore::IsTooltipUsing() const
{
    return std::any_of(m_mapTooltip.begin(), m_mapTooltip.end(), [](const auto& entry) {
        return entry.second.m_bUsing && IsWindow(entry.second.m_pWnd->m_hWnd);
    });
}
