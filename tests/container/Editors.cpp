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

}
