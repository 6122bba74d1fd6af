// How long themed menus take: adding items with icons, and opening a large menu with its sub-menus.
#include "menus/NewMenu.h"

#include "win/module.h"

#include <benchmark/benchmark.h>

namespace {

// Items take 1000 to 1499 and those of the sub-menus 1500 to 1999, so no command occurs twice in
// the large menu.
constexpr UINT kFirst = 1000; // command
constexpr int kItems = 500, kSubMenus = 20, kIcon = 16;

// A window that shows themed menus.
class Owner : public CWnd
{
public:
    Owner() { CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1440, 900), nullptr, 0); }
    ~Owner() override { DestroyWindow(); }

    // Shows it, the picture included, and closes it at the first key.
    void Open(CNewMenu& menu)
    {
        // Posted before the menu opens, because TrackPopupMenu runs its own message loop and
        // returns only when the menu is closed. The key waits in the queue until that loop takes
        // it.
        PostMessage(WM_KEYDOWN, VK_ESCAPE);
        menu.TrackPopupMenu(TPM_RIGHTBUTTON, 100, 100, this);
    }

private:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        // The menu's handler wants a whole MSG, so one is put together; it matters for
        // WM_MEASUREITEM alone.
        const MSG sent {m_hWnd, message, wParam, lParam, 0, {}};
        if (message == WM_MEASUREITEM && CNewMenu::OnMeasureItem(&sent))
            return TRUE;
        // CWnd handles WM_INITMENUPOPUP before the menu class does, so its own updating of the
        // items is over by then. The low word of lParam is the position of the sub-menu, the high
        // word tells a window menu.
        const LRESULT result = CWnd::WindowProc(message, wParam, lParam);
        if (message == WM_INITMENUPOPUP)
            CNewMenu::OnInitMenuPopup(m_hWnd, CMenu::FromHandle(reinterpret_cast<HMENU>(wParam)), LOWORD(lParam),
                                      HIWORD(lParam));
        return result;
    }
};

CString TextOf(int item)
{
    CString text;
    // Item 27 becomes IF0027(&B) with F4 after the tab: 27 % 26 = 1 and 1 + 27 % 12 = 4. The
    // letters start again after 26 items.
    text.Format("合约 IF%04d(&%c)\tF%d", item, 'A' + item % 26, 1 + item % 12);
    return text;
}

// As many icons in a row as there are items.
class Icons
{
public:
    explicit Icons(int count)
    {
        CClientDC screen(nullptr);
        CBitmap strip;
        // Made from the screen DC for its colours; a new memory DC would give a monochrome strip.
        strip.CreateCompatibleBitmap(&screen, kIcon * count, kIcon);
        CDC dc;
        dc.CreateCompatibleDC(&screen);
        CBitmap* const before = dc.SelectObject(&strip);
        // Icon 250 is RGB(50, 90, 150). Green is 90 throughout, so no icon has the colour RGB(255,
        // 0, 255), which Add turns into transparency.
        for (int i = 0; i < count; ++i)
            dc.FillSolidRect(CRect(CPoint(i * kIcon, 0), CSize(kIcon, kIcon)), RGB(i % 200, 90, 200 - i % 200));
        // An image list cannot take a bitmap that is still selected into a DC.
        dc.SelectObject(before);
        list.Create(kIcon, kIcon, ILC_COLOR24 | ILC_MASK, count, 1);
        // Cuts the strip into pieces of kIcon width, so picture i belongs to item i.
        list.Add(&strip, RGB(255, 0, 255));
    }
    CImageList list;
};

// 500 items and 20 sub-menus of 25 items each.
void Fill(CNewMenu& menu, CImageList* icons)
{
    // Every seventh item is checked, from 0 to 497: 72 in all.
    for (int i = 0; i < kItems; ++i)
        menu.AppendMenuA(MF_STRING | (i % 7 ? 0 : MF_CHECKED), kFirst + i, TextOf(i), icons, i);
    for (int i = 0; i < kSubMenus; ++i) {
        CNewMenu& sub = *menu.AppendODPopupMenu("月份");
        // Fourth sub-menu, fifth item: 1000 + 500 + 3 * 500 / 20 + 4 = 1579.
        for (int j = 0; j < kItems / kSubMenus; ++j)
            sub.AppendMenuA(MF_STRING, kFirst + kItems + i * kItems / kSubMenus + j, TextOf(j));
    }
}

void OpenMenu(benchmark::State& state, UINT look)
{
    Owner owner;
    // Declared before the menu, whose items refer to this list, and so destroyed after it.
    Icons icons(kItems);
    CNewMenu menu;
    menu.CreatePopupMenu();
    Fill(menu, &icons.list);
    // Set for the class and not for one menu, so it would carry over to the next benchmark; each
    // variant sets its own before the timing.
    CNewMenu::SetMenuDrawMode(look);
    for (auto _ : state)
        owner.Open(menu);
}
BENCHMARK_CAPTURE(OpenMenu, XP, CNewMenu::STYLE_XP)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenMenu, Office, CNewMenu::STYLE_2003)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenMenu, Icy, CNewMenu::STYLE_ICY)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenMenu, Classic, CNewMenu::STYLE_CLASSIC)->Unit(benchmark::kMillisecond);

// Built by plain calls, so that every item gets its record as the menu opens.
void OpenPlainMenu(benchmark::State& state)
{
    Owner owner;
    for (auto _ : state) {
        // Only the opening is timed. The menu is new each round, as one opened before would have
        // its records already, and its end is kept out as well.
        state.PauseTiming();
        auto menu = std::make_unique<CNewMenu>();
        menu->CreatePopupMenu();
        for (int i = 0; i < kItems; ++i)
            menu->AppendMenu(MF_STRING, kFirst + i, TextOf(i));
        state.ResumeTiming();
        owner.Open(*menu);
        state.PauseTiming();
        menu.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenPlainMenu)->Unit(benchmark::kMillisecond);

// The price of an item does not grow with their number.
void AddItems(benchmark::State& state)
{
    const int count = static_cast<int>(state.range(0));
    Icons icons(count);
    for (auto _ : state) {
        // The menu ends with the round, so freeing its items is part of the price.
        CNewMenu menu;
        menu.CreatePopupMenu();
        for (int i = 0; i < count; ++i)
            menu.AppendMenuA(MF_STRING, kFirst + i, "买入(&B)", &icons.list, i);
    }
    // Turns the time into items a second, which can be compared between 50, 500 and 2000.
    state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK(AddItems)->Arg(50)->Arg(500)->Arg(2000)->Unit(benchmark::kMillisecond);

// An icon number names a tool bar that has the command. Appended items would show no icon: these are inserted.
class ToolBar
{
public:
    explicit ToolBar(int count)
    {
        m_buttons = "size 16 15\n";
        for (int i = 0; i < count; ++i)
            m_buttons += std::to_string(kFirst + i) + "\n";
        // The fields left out are zero, which means uncompressed pixels and no palette.
        const BITMAPINFOHEADER header {sizeof header, kIcon * count, 15, 1, 24};
        // 14 bytes, the length of a BITMAPFILEHEADER, with only its two letters filled in.
        m_pictures = "BM" + std::string(12, '\0');
        m_pictures.append(reinterpret_cast<const char*>(&header), sizeof header);
        // A row is 48 * count bytes, already a multiple of four, so it needs no padding: 500
        // buttons give 24,000 * 15 = 360,000 bytes.
        m_pictures.resize(m_pictures.size() + static_cast<size_t>(kIcon * count * 15 * 3), '\x50');
        // The table points into the two strings, so it is filled after they are complete; they
        // must not change, nor this object move, from here on.
        m_table[0] = {"toolbar", kNumber, m_buttons.data(), m_buttons.data() + m_buttons.size()};
        m_table[1] = {"bitmap", kNumber, m_pictures.data(), m_pictures.data() + m_pictures.size()};
        RegisterResources(m_table, 2);
    }
    static constexpr UINT kNumber = 700;

private:
    std::string m_buttons, m_pictures;
    EmbeddedResource m_table[2];
};

void InsertItemsOfAToolBar(benchmark::State& state)
{
    // Static, so it is built and registered once although the function runs many times, and its
    // texts last as long as the program. It has 500 buttons, enough for the largest count below.
    static const ToolBar bar(kItems);
    const int count = static_cast<int>(state.range(0));
    for (auto _ : state) {
        CNewMenu menu;
        menu.CreatePopupMenu();
        // UINT_MAX as a position puts the item at the end, so these too stand in the order of
        // their commands.
        for (int i = 0; i < count; ++i)
            menu.InsertMenuA(UINT_MAX, MF_BYPOSITION | MF_STRING, kFirst + i, "买入(&B)", ToolBar::kNumber);
    }
    state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK(InsertItemsOfAToolBar)->Arg(50)->Arg(500)->Unit(benchmark::kMillisecond);

}

BENCHMARK_MAIN();
