// Text editors of a page: what hosts write into them, and what people do there.
#include "ContainerFixture.h"

#include "controls/richedit/RulerRichEditCtrl.h"

#include <fstream>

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

TEST_F(EditorsTest, Look)
{
    page->Edit_AddText(id, "央行今日开展逆回购操作\r\n", RGB(200, 0, 0), 12, "宋体", true, false, false);
    Add("Second line\r\n");
    page->Edit_AddLink(id, "http://x.com", "http://x.com", RGB(0, 0, 255), 10, "宋体", false, false, false);
    Add("\r\nlast");
    Pump();
    SavePicture("/tmp/editor-f.png", container);
    int tip = -1, w, h;
    EXPECT_TRUE(page->Edit_AddAsTooltip(tip));
    page->Edit_AddText(tip, "央行今日开展逆回购操作\r\nshort line", RGB(200, 0, 0), 12, "宋体", true, false, false);
    page->Edit_GetReqSize(tip, w, h);
    printf("%d %d\n", w, h);
    page->Edit_SetPosTooltip(tip, 100, 100, w, h, false);
    Pump();
    SavePicture("/tmp/editor-g.png", container);
}
}
