// A page is the host's code, too: it hears when it is moved, comes, goes and loses the focus.
#pragma once

#include "testing/Testing.h"

class HostPage : public CWnd
{
public:
    explicit HostPage(const std::function<void(const std::string&)>& react) : m_react(react) {}

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        const LRESULT result = CWnd::WindowProc(message, wParam, lParam);
        if (message == WM_SIZE || message == WM_SHOWWINDOW || message == WM_KILLFOCUS)
            m_react("page hears " + NameOf(message));
        return result;
    }

private:
    const std::function<void(const std::string&)>& m_react;
};
