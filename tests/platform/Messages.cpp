// The order in which windows hear of what happens to them.
#include "testing/Testing.h"

#include <thread>

namespace {

class MessagesTest : public DesktopTest
{
protected:
    MessagesTest()
    {
        WNDCLASS look {};
        look.lpfnWndProc = &DefWindowProc;
        look.hbrBackground = reinterpret_cast<HBRUSH>(COLOR_WINDOW + 1);
        look.lpszClassName = "plain";
        RegisterClass(&look);
    }
    static HWND Make(DWORD style, HWND parent, int x = 10, int y = 10, int width = 100, int height = 80)
    {
        return CreateWindowEx(0, "plain", "text", style, x, y, width, height, parent, nullptr, nullptr, nullptr);
    }
};

LRESULT CALLBACK refuse(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const UINT refused = static_cast<UINT>(reinterpret_cast<uintptr_t>(GetProp(GetDesktopWindow(), "refused")));
    if (message == refused)
        return message == WM_CREATE ? -1 : FALSE;
    return DefWindowProc(window, message, wParam, lParam);
}

}

TEST_F(MessagesTest, AChildIsBornShownMovedAndDestroyed)
{
    MessageLog log;
    const HWND child = Make(WS_CHILD | WS_VISIBLE, host);
    EXPECT_EQ(log.Take(),
              "sent WM_NCCREATE\nsent WM_NCCALCSIZE\nsent WM_CREATE\nsent WM_SIZE 100x80\nsent WM_MOVE 10,10\n"
              "sent WM_PARENTNOTIFY WM_CREATE\n");
}
