#include "testing/Testing.h"

#include "controls/ColorEdit.h"
#include "controls/ColorStatic.h"

namespace {
constexpr COLORREF kGrey = 0x808080;

class ColorEditTest : public DesktopTest
{
protected:
    ColorEditTest()
    {
        edit.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 150, 20), &host, 1);
        other.Create(WS_CHILD | WS_VISIBLE, CRect(0, 40, 150, 60), &host, 2);
    }
    static CString TextOf(const CWnd& window)
    {
        CString text;
        window.GetWindowText(text);
        return text;
    }
    bool Shows(COLORREF colour) { return Count(edit, {0, 0, 150, 20}, colour) > 0; }

    CColorEdit edit, other;
};
}

TEST_F(ColorEditTest, ShowsATipWhileItIsEmptyAndNotInUse)
{
    edit.SetTipText("请输入代码");
    edit.SetTextColor(RGB(200, 0, 0), TRUE);
    Click(edit);
    EXPECT_EQ(TextOf(edit), "");
    Click(other);
    EXPECT_EQ(TextOf(edit), "请输入代码");
    EXPECT_TRUE(Shows(kGrey));
    Click(edit);
    Type("600000");
    EXPECT_TRUE(Shows(RGB(200, 0, 0)));
    Click(other);
    EXPECT_EQ(TextOf(edit), "600000");
    EXPECT_FALSE(Shows(kGrey));

    edit.SetWindowText("请输入代码");
    edit.SetReadOnly(TRUE);
    Click(edit);
    EXPECT_EQ(TextOf(edit), "请输入代码");
}

TEST_F(ColorEditTest, WhatItsOwnerPutsInPlaceOfTheTipIsNotGrey)
{
    edit.SetTipText("请输入代码");
    Click(edit);
    Click(other);
    EXPECT_TRUE(Shows(kGrey));
    edit.SetWindowText("600000");
    Pump();
    EXPECT_FALSE(Shows(kGrey));
    EXPECT_TRUE(Shows(0));
}

TEST_F(ColorEditTest, BecomingEditableTurnsItWhiteForGood)
{
    edit.SetBkColor(RGB(0, 0, 90));
    EXPECT_EQ(Pixel(edit, 140, 10), RGB(0, 0, 90));
    EXPECT_TRUE(edit.SetReadOnly(TRUE));
    EXPECT_EQ(Pixel(edit, 140, 10), RGB(0, 0, 90));
    edit.SetReadOnly(FALSE);
    EXPECT_EQ(Pixel(edit, 140, 10), RGB(255, 255, 255));
    edit.SetReadOnly(TRUE);
    EXPECT_EQ(Pixel(edit, 140, 10), RGB(255, 255, 255));
}

namespace {
constexpr COLORREF kPanel = RGB(200, 220, 250);

// Paints its own background, as a title bar does.
class Panel : public CWnd
{
    void OnPaint()
    {
        CPaintDC dc(this);
        dc.FillSolidRect(&dc.m_ps.rcPaint, kPanel);
    }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Panel, CWnd)
    ON_WM_PAINT()
END_MESSAGE_MAP()
}

TEST_F(ColorEditTest, ATransparentOneShowsItsParentAndNoOldText)
{
    Panel panel;
    panel.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(200, 0, 400, 100), &host, 9);
    edit.SetParent(&panel);
    edit.SetTransParent(TRUE);
    edit.SetWindowText("融资融券");
    Pump();
    EXPECT_EQ(Pixel(edit, 140, 10), kPanel);
    EXPECT_TRUE(Shows(0));
    edit.SetTextColor(RGB(200, 0, 0), FALSE);
    Pump();
    EXPECT_TRUE(Shows(RGB(200, 0, 0)));
    edit.SetTextColor(0, FALSE);
    edit.SetWindowText("");
    Pump();
    EXPECT_EQ(Count(edit, {0, 0, 150, 20}, kPanel), 150 * 20);
    Click(edit);
    Type("600000");
    EXPECT_TRUE(Shows(0));
    for (int i = 0; i < 6; ++i)
        Press(VK_BACK);
    Click(other);
    EXPECT_EQ(Count(edit, {0, 0, 150, 20}, kPanel), 150 * 20);
}

namespace {
// Ends its field when the person leaves it, as lists with an editor in place do.
class FieldOwner : public CWnd
{
public:
    std::unique_ptr<CColorEdit> field = std::make_unique<CColorEdit>();

protected:
    BOOL OnCommand(WPARAM wParam, LPARAM) override
    {
        if (HIWORD(wParam) == EN_KILLFOCUS)
            field.reset();
        return TRUE;
    }
};
}

TEST_F(ColorEditTest, ItsOwnerMayEndItWhenTheFocusLeaves)
{
    FieldOwner owner;
    owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(200, 0, 400, 100), &host, 9);
    owner.field->SetTipText("请输入代码");
    owner.field->Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 150, 20), &owner, 1);
    Click(*owner.field);
    Click(other);
    EXPECT_FALSE(owner.field);
    EXPECT_EQ(GetFocus(), other.m_hWnd);
}

namespace {
struct SelfDeletingEdit : CColorEdit
{
    void PostNcDestroy() override { delete this; }
};
}

TEST_F(ColorEditTest, ATransparentOneMayDeleteItself)
{
    auto* own = new SelfDeletingEdit;
    own->SetTransParent(TRUE);
    own->Create(WS_CHILD | WS_VISIBLE, CRect(200, 0, 350, 20), &host, 3);
    const HWND window = *own;
    Click(window);
    DestroyWindow(window);
    EXPECT_EQ(GetFocus(), host.m_hWnd);
}

TEST_F(DesktopTest, AColouredStaticShowsItsColours)
{
    CColorStatic label;
    label.Create("融资融券", WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 20), &host);
    label.SetBkColor(RGB(0, 0, 90));
    label.SetTextColor(RGB(250, 250, 0));
    EXPECT_EQ(Pixel(label, 95, 18), RGB(0, 0, 90));
    EXPECT_GT(Count(label, {0, 0, 100, 20}, RGB(250, 250, 0)), 30);
}
