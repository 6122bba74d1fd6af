/*
 * Clicks real buttons beneath a parent window that writes down what they tell it. A click reaches
 * Parent::WindowProc as one of three messages; it adds the kind and the wParam to heard and then
 * runs onClick, if one is set. The tests of clicks compare heard or act from onClick, the others
 * look at the pixels of the drawn button.
 */
#include "testing/Testing.h"

#include "RegisteredMessages.h"
#include "buttons/XButton.h"

namespace {

constexpr DWORD kShown = WS_CHILD | WS_VISIBLE | WS_TABSTOP;

class XButtonTest : public DesktopTest
{
protected:
    class Parent : public CWnd
    {
    public:
        std::string heard;
        std::function<void()> onClick;

    private:
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            const char* name = message == BUTTON_CLICKED  ? "button"
                               : message == CHECK_CLICKED ? "check"
                               : message == RADIO_CLICKED ? "radio"
                                                          : nullptr;
            if (!name)
                return CWnd::WindowProc(message, wParam, lParam);
            heard += std::string(name) + " " + std::to_string(wParam) + " ";
            if (onClick)
                onClick();
            return 0;
        }
    } page;

    XButtonTest() { page.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 200, 200), &host, 1); }
    // Destroyed here, while page is still a whole Parent and the host in the base class still
    // exists.
    ~XButtonTest() override { page.DestroyWindow(); }
};

TEST_F(XButtonTest, TellsOfAClickByItsKind)
{
    const struct
    {
        XButtonType kind;
        DWORD style;
        const char* heard; // of two clicks
    } cases[] = {{XBUTTON_PUSH, 0, "button 0 button 0 "},
                 {XBUTTON_CHECK, BS_AUTOCHECKBOX, "check 1 check 0 "},
                 {XBUTTON_RADIO, BS_AUTORADIOBUTTON | WS_GROUP, "radio 1 radio 1 "},
                 {XBUTTON_NONE, 0, ""}};
    for (const auto& c : cases) {
        CXButton button;
        button.Create("确定", kShown | c.style, CRect(10, 10, 90, 35), &page, 2, c.kind);
        page.heard.clear();
        // Clicked from outside, then through its own method: a check box goes on and off again, 1
        // then 0, while a radio button stays at 1.
        Click(button);
        button.Click();
        Pump();
        EXPECT_EQ(page.heard, c.heard);
        button.DestroyWindow();
    }
}

TEST_F(XButtonTest, HasItsOwnColours)
{
    CXButton check;
    check.Create("融资", kShown | BS_AUTOCHECKBOX, CRect(10, 10, 90, 35), &page, 2, XBUTTON_CHECK);
    check.SetTextColor(RGB(200, 0, 0));
    check.SetBkColor(RGB(10, 20, 30));
    // The button is 80 x 25, so this is its top right pixel, clear of the text.
    EXPECT_EQ(Pixel(check, 79, 0), RGB(10, 20, 30));
    EXPECT_GT(Count(check, CRect(0, 0, 80, 25), RGB(200, 0, 0)), 10);
    check.DestroyWindow();
}

TEST_F(XButtonTest, MayBeDeletedByWhoHearsOfIt)
{
    auto* const button = new CXButton;
    button->Create("关闭", kShown, CRect(10, 10, 90, 35), &page, 2, XBUTTON_PUSH);
    // The button dies within its own click, so its code must not touch a member once the parent
    // has been told.
    page.onClick = [&] { delete button; };
    Click(*button);
    EXPECT_EQ(::GetWindow(page, GW_CHILD), nullptr);
}

TEST_F(XButtonTest, APushButtonShowsItsColourWithinItsFrame)
{
    CXButton button;
    button.Create("买入", kShown, CRect(10, 10, 90, 35), &page, 2, XBUTTON_PUSH);
    const Colour frame = Pixel(button, 0, 0);
    button.SetBkColor(RGB(200, 30, 30));
    // Of 80 x 25 = 2000 pixels, this leaves fewer than 800 to the frame and the text.
    EXPECT_GT(Count(button, CRect(0, 0, 80, 25), RGB(200, 30, 30)), 1200);
    EXPECT_EQ(Pixel(button, 0, 0), frame);
    button.DestroyWindow();
}
}
