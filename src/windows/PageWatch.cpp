#include "windows/PageWatch.h"

#include "windows/SubclassWnd.h"

struct PageWatch::Watched
{
    HWND window;
    std::function<void()> isHidden;

    // A page that is let go keeps no size.
    bool IsSeen() const
    {
        bool isSeen = ::IsWindowVisible(window);
        CRect place;
        for (HWND each = window; isSeen && each; each = ::GetAncestor(each, GA_PARENT))
            isSeen = ::GetWindowRect(each, place) && !place.IsRectEmpty();
        return isSeen;
    }
};

class PageWatch::Link : public CSubclassWnd
{
public:
    explicit Link(const std::shared_ptr<const Watched>& watched) : m_watched(watched) {}

private:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        const std::weak_ptr<const Watched> mayEnd = m_watched; // and this with it
        const LRESULT result = CSubclassWnd::WindowProc(message, wParam, lParam);
        if (message != WM_WINDOWPOSCHANGED)
            return result;
        const auto watched = mayEnd.lock();
        if (watched && !watched->IsSeen())
            watched->isHidden();
        return result;
    }
    std::weak_ptr<const Watched> m_watched;
};

PageWatch::PageWatch(HWND window, std::function<void()> isHidden)
    : m_watched(std::make_shared<Watched>(window, std::move(isHidden)))
{
    for (HWND each = window; each && each != ::GetDesktopWindow(); each = ::GetAncestor(each, GA_PARENT))
        m_links.emplace_back(std::make_unique<Link>(m_watched))->HookWindow(each);
}

PageWatch::~PageWatch() = default;
