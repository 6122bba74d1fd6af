// Text editors of a page: what hosts write into them, and what people do there.
#include "ContainerFixture.h"

#include "controls/richedit/RulerRichEditCtrl.h"
#include "outside/Opener.h"

namespace {

class EditorsTest : public ContainerTest
{
protected:
    int id = -1;
    EditorsTest()
    {
        EXPECT_TRUE(page->Edit_AddWnd(10, 20, 300, 200, id, ""));
        Pump();
    }
    CRulerRichEditCtrl& Editor() // the only one on the page
    {
        CWnd* child = container->GetWindow(GW_CHILD);
        while (child && !dynamic_cast<CRulerRichEditCtrl*>(child))
            child = child->GetWindow(GW_HWNDNEXT);
        return dynamic_cast<CRulerRichEditCtrl&>(*child);
    }
    CRichEditCtrl& Text() { return Editor().GetRichEditCtrl(); }
    void Add(const char* text) { EXPECT_TRUE(page->Edit_AddText(id, text, 0, 10, "宋体", false, false, false)); }
    std::string Written()
    {
        std::string text;
        EXPECT_TRUE(page->Edit_GetWindowText(id, text));
        return text;
    }
};

TEST_F(EditorsTest, NewsLeavesTheFocusAndTheViewWhereTheyAre)
{
    CEdit order;
    order.Create(WS_CHILD | WS_VISIBLE, CRect(400, 0, 500, 20), container, 1);
    order.SetFocus();
    Add("news\r\n");
    page->Edit_AddLink(id, "more", "http://www.example.com", 0, 10, "宋体", true, false, false);
    page->Edit_DoExtraAttribute(id, 1, true, true);
    int width, height, tip = -1;
    page->Edit_GetReqSize(id, width, height);
    page->Edit_AddAsTooltip(tip);
    page->Edit_AddText(tip, "tip", 0, 10, "宋体", true, true, true);
    page->Edit_GetReqSize(tip, width, height);
    page->Edit_SetPosTooltip(tip, 0, 0, width, height, false);
    page->RecycleWnd(id);
    page->Edit_AddWnd(0, 0, 300, 200, id, "");
    Type("600000");
    CString typed;
    order.GetWindowText(typed);
    EXPECT_EQ(typed, "600000");
}

// The host writes thousands into the figure while it is typed.
TEST_F(EditorsTest, WhatAHostWritesLeavesTheCaretInItsPlace)
{
    const auto write = [&](std::string figure) {
        for (int at = static_cast<int>(figure.size()) - 3; at > 0; at -= 3)
            figure.insert(at, ",");
        page->Edit_SetWindowText(id, figure, 0, 9, "宋体");
    };
    page->Edit_SetReadOnly(id, false);
    Text().SetFocus();
    for (const char* digit : {"1", "2", "3", "4", "6", "7"}) {
        Type(digit);
        std::string text = Written();
        std::erase(text, ',');
        write(text);
    }
    Press(VK_LEFT);
    Press(VK_LEFT);
    Type("5");
    write("1234567");
    Type("0");
    EXPECT_EQ(Written(), "1,234,5067");
    Press(VK_CONTROL, 'A');
    write("1702000"); // a live price
    Type("9");
    EXPECT_EQ(Written(), "9");
}

TEST_F(EditorsTest, ATipEndsWithItsPage)
{
    HWND window = nullptr;
    int tip = -1;
    page->Edit_AddAsTooltip(tip);
    const auto show = [&] {
        MoveTo({}, 300, 300);
        page->Edit_SetPosTooltip(tip, 0, 0, 100, 50, false); // also when the pointer has hidden it
        window = ::WindowFromPoint(CPoint(50, 25));
        EXPECT_TRUE(::IsWindow(window) && !::IsChild(host, window));
    };
    show();
    MoveTo({}, 310, 300);
    EXPECT_FALSE(::IsWindowVisible(window));
    show();
    page->RecycleWndPool(true);
    EXPECT_FALSE(::IsWindowVisible(window));
    show();
    host.ShowWindow(SW_HIDE); // and the page in it
    EXPECT_FALSE(::IsWindowVisible(window));
}

TEST_F(EditorsTest, ANewPageHearsNothingOfWhatItsPredecessorsFieldLost)
{
    struct : QuietListener
    {
        std::string heard;
        void OnRichEditSetfocus(int) override { heard += "set "; }
        void OnRichEditKillfocus(int) override { heard += "lost "; }
    } ears;
    container->RegisterContainerListener(&ears);
    page->Edit_EnableFocusMessageNotify(id, true, true);
    page->SetFocusWnd(id);
    Pump();
    page->RecycleWndPool(true);
    const int before = id;
    while (page->Edit_AddWnd(0, 0, 100, 20, id, "") && id != before) {}
    page->Edit_EnableFocusMessageNotify(id, true, true);
    Pump();
    EXPECT_EQ(ears.heard, "set ");
    page->SetFocusWnd(id);
    Pump();
    EXPECT_EQ(ears.heard, "set set ");
}

TEST_F(EditorsTest, AnEditorFromThePoolIsLikeNew)
{
    page->Edit_AddText(id, "old", RGB(255, 0, 0), 20, "Arial", true, true, true);
    page->Edit_DoExtraAttribute(id, 1, true, true);
    page->Edit_SetBkColor(id, RGB(0, 255, 0));
    page->Edit_SetLimitText(id, 2);
    page->Edit_SetReadOnly(id, false);
    page->Edit_ShowToolbar(id, true);
    page->Edit_SetDigitalOnly(id, true);
    page->Edit_ShowBorder(id, true);
    page->RecycleWnd(id);
    int again = -1;
    ASSERT_TRUE(page->Edit_AddWnd(10, 20, 300, 200, again, ""));
    EXPECT_EQ(again, id);
    EXPECT_TRUE(Editor().GetReadOnly());
    page->Edit_SetReadOnly(id, false);
    Text().SetFocus();
    Type("new");
    EXPECT_EQ(Written(), "new");
    CRRECCharFormat characters;
    CRRECParaFormat paragraph(0);
    Text().GetSelectionCharFormat(characters);
    Text().GetParaFormat(paragraph);
    EXPECT_EQ(characters.dwEffects, CFE_AUTOCOLOR);
    EXPECT_EQ(characters.yHeight, 200);
    EXPECT_EQ(paragraph.wAlignment, PFA_LEFT);
    EXPECT_EQ(paragraph.dxStartIndent + paragraph.wNumbering, 0);
    EXPECT_EQ(Pixel(Text(), 200, 100), RGB(255, 255, 255));
    EXPECT_EQ(Pixel(&Editor(), 0, 0), RGB(255, 255, 255)) << "no tool bar, no border";
}

TEST_F(EditorsTest, OnlyEnterIsDroppedUntilTheHostWantsIt)
{
    page->Edit_SetReadOnly(id, false);
    Text().SetFocus();
    Type("a");
    Press(VK_RETURN);
    Type("b");
    EXPECT_EQ(Written(), "ab");
    page->Edit_SetSingleLine(id, false);
    Press(VK_RETURN);
    EXPECT_EQ(Written(), "ab\r\n");
    EXPECT_FALSE(page->Edit_SetAutoWrap(id, true));
}

class EditorLinksTest : public EditorsTest
{
protected:
    std::vector<std::string> opened;
    EditorLinksTest()
    {
        outside::SetOpener([this](const std::string& target) { return opened.push_back(target), true; });
        page->Edit_SetReadOnly(id, false);
        page->Edit_SetSingleLine(id, false);
        Text().SetFocus();
    }
    ~EditorLinksTest() override { outside::SetOpener(nullptr); }
    void Link(const char* text, const char* url)
    {
        EXPECT_TRUE(page->Edit_AddLink(id, text, url, RGB(0, 0, 255), 10, "宋体", false, false, false));
    }
    std::string Click(const char* link) // what it opens
    {
        const CString text = Written().c_str();
        const int at = text.Find(link);
        Text().SetSel(0, 0);
        const CPoint place = Text().GetCharPos(Position(at));
        opened.clear();
        levers::Click(Text(), place.x + 3, place.y + 5);
        return opened.empty() ? "" : opened.back();
    }
    long Position(int byte) // characters before it
    {
        const std::string before = Written().substr(0, byte);
        long count = 0;
        for (size_t i = 0; i < before.size(); i += IsDBCSLeadByte(before[i]) || before[i] == '\r' ? 2 : 1)
            ++count;
        return count;
    }
};

TEST_F(EditorLinksTest, ALinkGoesWithItsText)
{
    const char *const first = "http://a.cn/?q=\"浦发\"&p={1}\\2", *const second = "http://b.cn";
    Add("see ");
    Link("研究报告", first);
    Link("more", second);
    Add(" or not");
    const auto isWhole = [&] { return Click("研究报告") == first && Click("more") == second; };
    EXPECT_TRUE(isWhole());
    // clang-format off
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"typed", [] { Type("please "); }},
        {"undone", [] { Press(VK_CONTROL, 'Z'); }},
        {"deleted", [] { Press(VK_DELETE); }},
        {"replaced", [this] { Text().SetSel(0, 2), Type("浦发银行: "); }},
        {"copied", [this] { Text().SetSel(0, -1), Press(VK_CONTROL, 'C'), Text().SetSel(0, 0), Press(VK_CONTROL, 'V'); }},
        {"in a line of its own", [] { Press(VK_RETURN); }},
        {"saved and read", [this] { Editor().SetRTF(Editor().GetRTF()); }},
    };
    // clang-format on
    for (const auto& [name, change] : changes) {
        Text().SetSel(0, 0);
        change();
        EXPECT_TRUE(isWhole()) << name << ": " << Written();
    }

    Add(" www.c.cn "); // a link that the person makes leads where it says
    Text().SetSel(Position(CString(Written().c_str()).Find("www.c")), -1);
    Editor().SetLink();
    EXPECT_EQ(Click("www.c"), "http://www.c.cn");

    page->Edit_ClearText(id);
    Add("研究报告");
    EXPECT_EQ(Click("研究报告"), "");
}

TEST_F(EditorLinksTest, ALinkLooksAsTheHostSaysAndKeepsTheLinesAsTheyAre)
{
    Link("one\r\n", "http://a.cn");
    Link("two", "http://b.cn");
    EXPECT_EQ(Written(), "one\r\ntwo");
    EXPECT_EQ(Text().GetCharPos(4).y - Text().GetCharPos(0).y, 21) << "16 points";
    Text().SetSel(0, 2);
    CRRECCharFormat format;
    Text().GetSelectionCharFormat(format);
    EXPECT_EQ(format.dwEffects, CFE_LINK | CFE_PROTECTED);
    EXPECT_EQ(format.crTextColor, RGB(0, 0, 255));
    Type("x");
    EXPECT_EQ(Written(), "one\r\ntwo") << "people do not change the host's links";
    Press(VK_CONTROL, VK_END);
    Type(" x");
    EXPECT_EQ(Written(), "one\r\ntwo x");
}

TEST_F(EditorsTest, TheViewGoesToALineByItsTextOrACharacter)
{
    for (int i = 0; i < 60; ++i)
        Add(("line " + std::to_string(i) + "\r\n").c_str());
    EXPECT_EQ(Text().GetFirstVisibleLine(), 0);
    EXPECT_TRUE(page->Edit_SetVScollPos(id, "line 30"));
    Pump();
    EXPECT_EQ(Text().GetFirstVisibleLine(), 30);
    EXPECT_FALSE(page->Edit_SetVScollPos(id, "none"));
    EXPECT_TRUE(page->Edit_SetVScrollToTextPos(id, Text().LineIndex(20) + 3));
    EXPECT_EQ(Text().GetFirstVisibleLine(), 20);
}
}
