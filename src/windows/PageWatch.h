// Tells when a window no longer shows, as it was hidden or a page that it stands on. What floats over that page closes
// then: a palette, a dialog that searches it.
//
//     m_page = std::make_unique<PageWatch>(owner, [palette] { ::PostMessage(palette, WM_CLOSE, 0, 0); });
#pragma once

#include "ZAMCommon.h"

class PageWatch
{
public:
    // Told in the middle of a message of whatever was hidden, perhaps several times.
    PageWatch(HWND window, std::function<void()> isHidden);
    ~PageWatch();

private:
    struct Watched;
    class Link;
    std::shared_ptr<const Watched> m_watched;
    std::vector<std::unique_ptr<Link>> m_links; // to the window and all that hold it
};
