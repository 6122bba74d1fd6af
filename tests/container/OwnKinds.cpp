#include "ContainerFixture.h"

// A page with a kind of window that the library does not have: notes, each with an editor inside.
class NotePage : public CZAMContainer
{
public:
    NotePage() : CZAMContainer(0)
    {
        Kind& note = Of(WT_Reserved);
        note.add = [this](IZAMContainer*, int x, int y, int width, int height, int& id, const std::string& text) {
            return Note_AddWnd(x, y, width, height, id, text);
        };
        note.flush = [this](int id) { WithNote(id, [](CStatic& note) { note.SetWindowText(""); }); };
        note.forget = [this](int id) { forgotten.push_back(id); };
        note.hearsInside = true;
    }

    bool Note_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
    {
        const auto make = [&](const CRect& rect, UINT control) {
            auto note = std::make_unique<CStatic>();
            return note->Create("", WS_CHILD | WS_VISIBLE | SS_NOTIFY, rect, this, control) ? std::move(note) : nullptr;
        };
        CStatic* note = Add<CStatic>(WT_Reserved, x, y, width, height, id, make);
        if (note)
            note->SetWindowText(text.c_str());
        return note;
    }
    std::string Note_GetText(int id)
    {
        const auto text = [](CStatic& note) {
            CString text;
            note.GetWindowText(text);
            return std::string(text);
        };
        return WithNote(id, text, std::string("none"));
    }
    using ContainerCore::GetWnd;

    std::vector<int> forgotten;

private:
    template <class Call, class Answer = bool> Answer WithNote(int id, Call call, Answer otherwise = false)
    {
        return With<CStatic>(id, WT_Reserved, call, otherwise);
    }
};

class OwnKindTest : public DesktopTest
{
protected:
    OwnKindTest()
    {
        page.RegisterContainerListener(&listener);
        page.Create(&host, CRect(0, 0, 700, 500), WS_CHILD | WS_VISIBLE, 0);
    }
    ~OwnKindTest() override { page.DestroyWindow(); }

    Listener listener;
    NotePage page;
};

TEST_F(OwnKindTest, TheContainerTreatsItLikeItsOwn)
{
    int first = -1, second = -1, again = -1;
    ASSERT_TRUE(page.AddWnd(WT_Reserved, 10, 20, 200, 100, first, "买入"));
    ASSERT_TRUE(page.AddWnd(WT_Reserved, 10, 200, 200, 100, second, "卖出"));
    EXPECT_EQ(page.Note_GetText(first), "买入");
    EXPECT_EQ(page.Note_GetText(12345), "none");

    CEdit inner;
    inner.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 50), page.GetWnd(first), 1);
    Pump();
    listener.Take();
    Meanwhile([] { Press(VK_ESCAPE); }); // the field's own menu
    RightClick(&inner, 10, 10);
    EXPECT_EQ(listener.Take().find("OnRButtonUp " + std::to_string(first) + " "), 0u);
    inner.DestroyWindow();

    page.RecycleWnd(first);
    EXPECT_EQ(page.Note_GetText(first), "");
    ASSERT_TRUE(page.AddWnd(WT_Reserved, 30, 40, 100, 50, again, "撤单"));
    EXPECT_EQ(again, first);
    CRect rect;
    page.GetWnd(again)->GetWindowRect(rect);
    static_cast<CWnd&>(page).ScreenToClient(rect);
    EXPECT_EQ(rect, CRect(30, 40, 130, 90));

    page.DeleteWnd(second);
    EXPECT_EQ(page.forgotten, std::vector<int> {second});
}
