#include "testing/Testing.h"

#include "controls/colourpicker/ColourPicker.h"
#include "controls/colourpicker/ColourPopup.h"

namespace {
constexpr COLORREF kRed = RGB(255, 0, 0), kOrange = RGB(0xFF, 0x68, 0x20), kWhite = RGB(255, 255, 255);
enum { MoreBox = -2, AutomaticBox = -3 };

struct Cells : CColourPopup
{
    static constexpr auto Rect = &Cells::GetCellRect;
};

// Notes what it is told, a word a message.
struct Parent : CWnd
{
    std::string told;
    COLORREF colour = 0;
    std::function<void(UINT)> meanwhile;
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        static const std::map<UINT, const char*> names {{PICKER_SELCHANGE, "change "},
                                                        {PICKER_DROPDOWN, "open "},
                                                        {PICKER_CLOSEUP, "closed "},
                                                        {PICKER_SELENDOK, "ok "},
                                                        {PICKER_SELENDCANCEL, "cancel "}};
        const auto name = names.find(message);
        if (name == names.end())
            return CWnd::WindowProc(message, wParam, lParam);
        EXPECT_EQ(lParam, 7);
        told += name->second;
        colour = static_cast<COLORREF>(wParam);
        if (meanwhile)
            meanwhile(message);
        return 0;
    }
};

class ColourPickerTest : public DesktopTest
{
protected:
    ColourPickerTest()
    {
        parent.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 800, 600), &host, 1);
        Make();
    }
    void Make()
    {
        picker = std::make_unique<CColourPicker>();
        picker->Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(100, 100, 180, 110), &parent, 7);
        picker->SetColour(kRed);
        Pump();
    }
    HWND Open()
    {
        Click(*picker, 10, 10);
        EXPECT_EQ(Told(), "open ");
        EXPECT_EQ(GetFocus(), GetCapture());
        return GetCapture();
    }
    CPoint Middle(HWND popup, int cell)
    {
        CRect rect;
        (dynamic_cast<CColourPopup*>(CWnd::FromHandlePermanent(popup))->*Cells::Rect)(cell, rect);
        return rect.CenterPoint();
    }
    void ClickCell(HWND popup, int cell)
    {
        const CPoint point = Middle(popup, cell);
        Click(popup, point.x, point.y);
    }
    std::string Told() { return std::exchange(parent.told, {}); }

    Parent parent;
    std::unique_ptr<CColourPicker> picker;
};
}

TEST_F(ColourPickerTest, TakesTheColourThatIsClicked)
{
    const HWND popup = Open();
    ClickCell(popup, 9);
    EXPECT_EQ(Told(), "change closed ok ");
    EXPECT_EQ(parent.colour, kOrange);
    EXPECT_EQ(picker->GetColour(), kOrange);
    EXPECT_FALSE(IsWindow(popup));
    EXPECT_EQ(Pixel(*picker, 10, 10), kOrange);

    ClickCell(Open(), AutomaticBox);
    EXPECT_EQ(picker->GetColour(), CLR_DEFAULT);
    EXPECT_EQ(Pixel(*picker, 10, 10), GetSysColor(COLOR_3DFACE));
}

TEST_F(ColourPickerTest, OnlyAReleaseInsideConfirms)
{
    Click(Open(), 1, 1); // the margin: nothing was highlighted
    EXPECT_EQ(Told(), "closed ok ");
    EXPECT_EQ(parent.colour, kRed);

    picker->SetTrackSelection(TRUE);
    for (const auto& cancel : {std::function<void()>([] { Click({}, 700, 500); }), {[] { Press(VK_ESCAPE); }}, {[] {
                                   SendMessage(GetCapture(), WM_ACTIVATEAPP, FALSE, 0);
                               }}}) {
        const HWND popup = Open();
        const CPoint orange = Middle(popup, 9);
        MoveTo(popup, orange.x, orange.y);
        EXPECT_EQ(picker->GetColour(), kOrange);
        cancel();
        EXPECT_EQ(Told(), "change closed cancel ");
        EXPECT_EQ(picker->GetColour(), kRed);
        EXPECT_FALSE(IsWindow(popup));
    }
}

TEST_F(ColourPickerTest, ThePaletteGoesWhenTheKeysLeaveIt)
{
    CButton other;
    other.Create("", WS_CHILD | WS_VISIBLE, CRect(300, 10, 400, 30), &parent, 2);
    const HWND popup = Open();
    other.SetFocus();
    Pump();
    EXPECT_FALSE(IsWindow(popup));
    EXPECT_EQ(Told(), "closed cancel ");
    EXPECT_EQ(GetFocus(), other.m_hWnd);

    const HWND hidden = Open();
    parent.ShowWindow(SW_HIDE);
    Pump();
    EXPECT_FALSE(IsWindow(hidden)) << "it went with its page";
    EXPECT_EQ(Told(), "closed cancel ");
    parent.ShowWindow(SW_SHOW);

    const HWND again = Open();
    Meanwhile([] { Press(VK_RETURN); });
    MessageBox(host, "委托已成交", "提示", MB_OK);
    ASSERT_TRUE(IsWindow(again)) << "it waits for a message box";
    ClickCell(again, 9);
    EXPECT_EQ(picker->GetColour(), kOrange);
}

TEST_F(ColourPickerTest, AsksForAnyOtherColour)
{
    AnswerColour(RGB(1, 2, 3));
    ClickCell(Open(), MoreBox);
    EXPECT_EQ(Told(), "change closed ok ");
    EXPECT_EQ(picker->GetColour(), RGB(1, 2, 3));
    Answer(IDCANCEL);
    ClickCell(Open(), MoreBox);
    EXPECT_EQ(Told(), "change closed cancel ");
    EXPECT_EQ(picker->GetColour(), RGB(1, 2, 3));

    Meanwhile([this] {
        EXPECT_FALSE(host.IsWindowEnabled()) << "nothing else can be done meanwhile";
        Press(VK_ESCAPE);
    });
    ClickCell(Open(), MoreBox);
    EXPECT_TRUE(host.IsWindowEnabled());
}

TEST_F(ColourPickerTest, TheArrowKeysGoAroundTheBoxes)
{
    picker->SetFocus();
    Press(VK_SPACE);
    EXPECT_EQ(Told(), "open ");
    const auto shows = [&](int key) {
        Press(key);
        return parent.colour;
    };
    EXPECT_EQ(shows(VK_DOWN), kRed) << "the box for more stands for the colour until now";
    EXPECT_EQ(shows(VK_DOWN), CLR_DEFAULT);
    EXPECT_EQ(shows(VK_DOWN), RGB(0, 0, 0));
    EXPECT_EQ(shows(VK_DOWN), RGB(0x8B, 0, 0));
    EXPECT_EQ(shows(VK_RIGHT), kOrange);
    EXPECT_EQ(shows(VK_UP), RGB(0xA5, 0x2A, 0));
    EXPECT_EQ(shows(VK_UP), CLR_DEFAULT);
    EXPECT_EQ(shows(VK_LEFT), kRed);
    EXPECT_EQ(shows(VK_LEFT), kWhite);
    Told();
    Press(VK_SPACE);
    EXPECT_EQ(Told(), "closed ok ") << "and its release opens nothing again";
    EXPECT_EQ(picker->GetColour(), kWhite);
    EXPECT_EQ(GetFocus(), picker->m_hWnd);
}

TEST_F(ColourPickerTest, OpensWhereTheScreenHasRoom)
{
    picker->SetDefaultText(nullptr);
    picker->SetCustomText(nullptr);
    CRect popup;
    GetWindowRect(Open(), popup);
    EXPECT_EQ(popup, CRect(CPoint(100, 120), CSize(8 * 18 + 4, 5 * 18 + 4)));
    Press(VK_ESCAPE);

    host.MoveWindow(1300, 770, 800, 600);
    Pump();
    Click(*picker, 10, 10);
    GetWindowRect(GetCapture(), popup);
    EXPECT_EQ(popup.right, 1440);
    EXPECT_EQ(popup.bottom, 870);
}

TEST_F(ColourPickerTest, MayBeDeletedByWhoeverHearsOfIt)
{
    for (const UINT last : {PICKER_DROPDOWN, PICKER_SELCHANGE, PICKER_CLOSEUP, PICKER_SELENDOK}) {
        parent.meanwhile = [&](UINT message) {
            if (message == last)
                picker.reset();
        };
        Click(*picker, 10, 10);
        if (const HWND popup = GetCapture())
            ClickCell(popup, 9);
        EXPECT_EQ(picker, nullptr);
        EXPECT_EQ(GetCapture(), nullptr);
        Make();
    }
}
