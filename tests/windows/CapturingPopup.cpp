#include "testing/Testing.h"

#include "windows/CapturingPopup.h"

namespace {

std::string g_log;
std::function<void()> g_whenTold;

struct Slider : CapturingPopup
{
    ~Slider() override { g_log += " deleted"; }
    bool Create(CWnd* owner)
    {
        return CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP | WS_VISIBLE, CRect(100, 100, 200, 120), owner, 0)
               && HoldMouse(*owner);
    }
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        if (message != WM_LBUTTONUP)
            return CapturingPopup::WindowProc(message, wParam, lParam);
        Tell();
        return 0;
    }
    void OnMouseTaken() override { Tell(); }
    void Tell()
    {
        Close([] {
            g_log += "told";
            g_whenTold();
        });
    }
};

class CapturingPopupTest : public DesktopTest
{
protected:
    HWND Open()
    {
        g_log.clear();
        g_whenTold = [] {};
        if (!owner.m_hWnd)
            owner.CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 50, 50), &host, 0);
        auto slider = std::make_unique<Slider>();
        return slider->Create(&owner) ? slider.release()->m_hWnd : nullptr;
    }
    CWnd owner;
};
}

TEST_F(CapturingPopupTest, EndsWithTheReleaseWhereverThatIs)
{
    const HWND slider = Open();
    ASSERT_EQ(GetCapture(), slider);
    Hold({}, 400, 400);
    EXPECT_TRUE(IsWindow(slider));
    LetGo();
    EXPECT_EQ(g_log, "told deleted");
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(CapturingPopupTest, EndsOnceWhoeverEndsIt)
{
    const HWND taken = Open();
    host.SetCapture(); // the release will be the other window's
    EXPECT_EQ(g_log, "told deleted");
    EXPECT_FALSE(IsWindow(taken));
    ReleaseCapture();

    DestroyWindow(Open());
    EXPECT_EQ(g_log, " deleted");

    Open();
    owner.DestroyWindow();
    EXPECT_EQ(g_log, " deleted");

    Open();
    owner.ShowWindow(SW_HIDE);
    Pump();
    EXPECT_EQ(g_log, "told deleted");
    owner.ShowWindow(SW_SHOW);

    Open();
    g_whenTold = [&] { owner.DestroyWindow(); };
    Click({}, 400, 400);
    EXPECT_EQ(g_log, "told deleted");
}
