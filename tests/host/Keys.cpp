// Every page by keys alone: Tab comes around, and it can be seen where it is.
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "Terminal.h"

namespace {

class ByKeys : public DesktopTest, public testing::WithParamInterface<const Page*>
{
protected:
    ByKeys()
    {
        AfxGetApp()->m_strProfile = folder / "terminal.ini";
        terminal->Create(*GetParam());
        Pump();
    }
    ~ByKeys() override
    {
        terminal->DestroyWindow();
        AfxGetApp()->m_strProfile.Empty();
    }

    // Whatever has the focus looks otherwise, or what is beside it, than without it.
    static bool ShowsFocus()
    {
        CRect place;
        GetWindowRect(GetFocus(), place);
        place.InflateRect(4, 4);
        const HWND focus = GetFocus();
        const auto with = screen::Read(place).pixels;
        SetFocus(nullptr);
        Pump();
        const auto without = screen::Read(place).pixels;
        SetFocus(focus);
        Pump();
        return with != without;
    }

    const ScratchFolder folder;
    Terminal* const terminal = new Terminal; // ends with its window
};

TEST_P(ByKeys, TabShowsWhereItIsAndComesAround)
{
    const_cast<PageList&>(terminal->List()).SetFocus();
    std::vector<HWND> stops;
    std::string unseen;
    for (Press(VK_TAB); std::ranges::find(stops, GetFocus()) == stops.end(); Press(VK_TAB)) {
        stops.push_back(GetFocus());
        char kind[80] = "";
        GetClassName(GetFocus(), kind, sizeof kind);
        if (!ShowsFocus())
            unseen += std::to_string(stops.size()) + ": " + kind + "\n";
    }
    EXPECT_EQ(GetFocus(), stops.front());
    if (stops.size() == 1) // there is nowhere else
        return;
    EXPECT_EQ(unseen, "");
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(GetFocus(), stops.back());
}

INSTANTIATE_TEST_SUITE_P(Pages, ByKeys, testing::ValuesIn(Page::All()),
                         [](const auto& page) { return std::string(page.param->name); });

}
