// Pop-up menus on a watch list: a right click on a security, or the menu key, opens what can be done with it, in the
// look that is chosen above. The mark at the left has a menu of its own, whose colours the page draws.
#include "GridLook.h"
#include "TabPage.h"

#include "controls/SwitchEx.h"
#include "menus/ThemedMenus.h"

namespace {

constexpr COLORREF kOdd = RGB(249, 250, 253), kSelected = RGB(216, 231, 250);

struct Mark
{
    const char* name;
    COLORREF colour;
};
// The position here is the value of Watched::mark and the offset of the command from kMark, so
// reordering changes which mark a security has.
constexpr Mark kMarks[] = {{"重点关注", RGB(222, 60, 52)}, {"准备买入", RGB(240, 150, 30)},
                           {"准备卖出", RGB(46, 158, 88)}, {"长期持有", RGB(38, 110, 210)},
                           {"观望", RGB(130, 84, 190)},    {"黑名单", RGB(70, 76, 88)}};

// clang-format off
enum Command : UINT {
    // Alarms, groups and marks are each a first number plus an index. OnChosen tells them apart by
    // range, so there is room for 10 alarms and 20 groups before the numbers meet. kUnmark closes
    // the range in the message map.
    kBuy = 101, kSell, kCancel, kDetails, kPin, kChart, kAlarm = 120, kGroup = 130, kMark = 150, kUnmark = 159
};
// clang-format on
constexpr ACCEL kKeys[] = {
    {FVIRTKEY, VK_F10, kDetails}, {FVIRTKEY, VK_F5, kChart}, {FVIRTKEY, VK_F1, kBuy}, {FVIRTKEY, VK_F2, kSell}};
// Entry i belongs to bit i of Watched::alarms.
constexpr const char* kAlarms[] = {"涨停", "跌停", "涨幅超过 5%", "跌破五日均线", "出现大单"};
constexpr const char* kGroups[] = {"自选一", "自选二", "银行", "消费", "新能源"};

// Colours to choose from. The system asks for the size of each item and has it drawn.
class MarkMenu : public CMenu
{
public:
    // Current is the index of the mark to tick; -1 ticks none.
    explicit MarkMenu(int current)
    {
        CreatePopupMenu();
        // The size must be filled in for Windows to accept the structure, and the mask limits the
        // change to the background. A stock brush needs no deleting.
        MENUINFO paper {sizeof paper, MIM_BACKGROUND};
        paper.hbrBack = static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH));
        ::SetMenuInfo(m_hMenu, &paper);
        // Item 3 starts a second column, which makes two columns of three. In place of a text each
        // item carries the address of its entry in kMarks, which outlives the menu and is what
        // DrawItem reads.
        for (int i = 0; i < int(std::size(kMarks)); ++i)
            AppendMenu(MF_OWNERDRAW | (i == current ? MF_CHECKED : 0) | (i == 3 ? MF_MENUBREAK : 0), kMark + i,
                       reinterpret_cast<LPCSTR>(&kMarks[i]));
    }

private:
    void MeasureItem(LPMEASUREITEMSTRUCT item) override
    {
        item->itemWidth = 96;
        item->itemHeight = 26;
    }
    // The background is filled first on each call, which also wipes the highlight when the
    // selection moves on.
    void DrawItem(LPDRAWITEMSTRUCT item) override
    {
        const auto& mark = *reinterpret_cast<const Mark*>(item->itemData);
        CDC& dc = *CDC::FromHandle(item->hDC);
        CRect place = item->rcItem;
        dc.FillSolidRect(place, item->itemState & ODS_SELECTED ? kSelected : kWhite);
        // 14 high with 6 above leaves 6 below in an item of 26.
        const CRect swatch(CPoint(place.left + 8, place.top + 6), CSize(14, 14));
        dc.FillSolidRect(swatch, mark.colour);
        // The tick of the current mark is a frame 3 pixels outside the swatch, in the same colour.
        if (item->itemState & ODS_CHECKED) {
            CRect frame = swatch;
            frame.InflateRect(3, 3);
            dc.Draw3dRect(frame, mark.colour, mark.colour);
        }
        place.left = swatch.right + 10;
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextColor(kInk);
        dc.DrawText(mark.name, -1, place, DT_SINGLELINE | DT_VCENTER);
    }
};

// As they stand in the picture.
enum Icon { BuyIcon, SellIcon, CancelIcon, DetailsIcon, AlarmIcon, GroupIcon, PinIcon, ChartIcon };
// A bitmap resource, not a command, though kGroup has the same number.
constexpr UINT kIcons = 130;

// Not a drawing mode but a sign for the plain Windows menu. OpenMenu must test for it before
// adding the frame's number, which could wrap it round to 0.
constexpr UINT kSystemLook = UINT_MAX;
constexpr struct
{
    const char* name;
    UINT mode;
} kLooks[] = {{"XP", CNewMenu::STYLE_XP},   {"2003", CNewMenu::STYLE_2003},    {"XP 2003", CNewMenu::STYLE_XP_2003},
              {"Icy", CNewMenu::STYLE_ICY}, {"经典", CNewMenu::STYLE_CLASSIC}, {"特殊", CNewMenu::STYLE_SPECIAL},
              {"系统菜单", kSystemLook}};
constexpr struct
{
    const char* name;
    UINT next; // to the look's mode without a frame of its own
} kFrames[] = {{"带阴影", 0}, {"系统边框", 1}};
// Flags of 0 mean that BuildMenu sets no title at all.
constexpr struct
{
    const char* name;
    UINT flags;
} kTitles[] = {{"横标题", TITLE_GRADIENT | TITLE_CENTERED},
               {"竖标题", TITLE_GRADIENT | TITLE_CENTERED | TITLE_VERTICAL},
               {"无标题", 0}};

// The order of kColumns. Marked and Group are also used as the two ends of a whole-row selection,
// so they must stay first and last.
enum Column { Marked, Code, Name, Price, Percent, Alarms, Group, Columns };
constexpr struct
{
    const char* title;
    int width;
    UINT align;
} kColumns[Columns] = {{"标记", 92, DT_LEFT},   {"代码", 80, DT_CENTER}, {"名称", 110, DT_LEFT}, {"现价", 90, DT_RIGHT},
                       {"涨幅%", 80, DT_RIGHT}, {"提醒", 320, DT_LEFT},  {"分组", 110, DT_LEFT}};

// Mark is an index into kMarks, or -1 for none; group is an index into kGroups; alarms has one bit
// for each entry of kAlarms. So {"600036", 0, 2, 5} has the first mark, the third group, and
// alarms 0 and 2, as 5 = 1 + 4.
struct Watched
{
    const char* code;
    int mark = -1, group = 0;
    unsigned alarms = 0;
    bool pinned = false;
};

constexpr Watched kSecurities[] = {{"600519", 3, 3},     {"601318"},        {"600036", 0, 2, 5},  {"000858", -1, 3},
                                   {"300750", 1, 4, 4},  {"002594", -1, 4}, {"600276"},           {"601012", 2, 4, 8},
                                   {"000333", -1, 3},    {"600900", 3},     {"601888", 5, 3},     {"002415"},
                                   {"601398", -1, 2},    {"601288", -1, 2}, {"601988", -1, 2},    {"600030", -1, 0, 16},
                                   {"600887", -1, 3},    {"000651", -1, 3}, {"002475"},           {"300059", 4},
                                   {"603288", -1, 3},    {"600309"},        {"601899", 1, 1},     {"600585"},
                                   {"002714", -1, 1},    {"300760", 3, 1},  {"688981", -1, 1, 1}, {"601668", -1, 1},
                                   {"600028", -1, 1},    {"601857", -1, 1}, {"600050"},           {"000002", 5},
                                   {"601127", -1, 4, 17}};

// A right click or the menu key leads to OpenMenu, which selects the row and shows one of three
// menus. Their commands and the shortcut keys all arrive in OnChosen, which takes the row from the
// selection, changes its entry in m_watched and redraws it.
class WatchList : public WithThemedMenus<TabPage>
{
public:
    // The table comes from CreateAcceleratorTable, so the program has to release it.
    ~WatchList() override { DestroyAcceleratorTable(m_keys); }
    BOOL Open(CWnd* parent)
    {
        if (!TabPage::Open(parent))
            return FALSE;
        // Pictures 16 pixels wide are cut from one bitmap, in the order of Icon. Magenta is the
        // mask colour and becomes transparent.
        m_icons.Create(kIcons, 16, 1, RGB(255, 0, 255));
        Offer(m_looks, kLooksBar, kLooks);
        Offer(m_frames, kFramesBar, kFrames);
        Offer(m_titles, kTitlesBar, kTitles);
        // Created without a size, like the three bars: OnSize gives them their places.
        if (!m_list.Create(CRect(), this, kList, WS_CHILD | WS_VISIBLE | WS_TABSTOP))
            return FALSE;
        Dress(m_list, {kWhite, kLine, kInk, kHead, kQuiet, kSelected, 24, 6});
        m_list.SetFrameFocusCell(FALSE);
        m_list.SetEditable(FALSE);
        m_list.SetListMode(TRUE);
        m_list.SetSingleRowSelection(TRUE);
        m_list.SetRowCount(1 + int(m_watched.size()));
        m_list.SetColumnCount(Columns);
        m_list.SetFixedRowCount(1);
        for (int col = 0; col < Columns; ++col) {
            m_list.SetColumnWidth(col, kColumns[col].width);
            PutCell(m_list, 0, col, kColumns[col].title, kQuiet, DT_CENTER, kHead);
        }
        for (int row = 1; row < m_list.GetRowCount(); ++row)
            Show(row);
        // The first security is selected from the start, so the shortcut keys have a row to act on
        // before any click.
        m_list.SetFocusCell(1, Marked);
        m_list.SetSelectedRange(1, Marked, 1, Group);
        return TRUE;
    }

private:
    static constexpr UINT kList = 1, kLooksBar = 2, kFramesBar = 3, kTitlesBar = 4;
    static constexpr int kTop = 44;

    // Works for the three tables of choices because their entries all have a name. The labels ask
    // for no message: OpenMenu and BuildMenu read the current label when a menu is opened.
    template <size_t count, class Choice> void Offer(CSwitchEx& bar, UINT id, const Choice (&choices)[count])
    {
        bar.SetStyle(SWITCH_BUTTON);
        bar.SetFontColorSchema(kWhite, kBlue, kWhite, kBlue, kLine, kInk, kWhite, kBlue, kBlue, 12, "宋体");
        for (const Choice& each : choices)
            bar.InsertSwitchLabel(bar.GetTabNum(), each.name, 0, 0, 0, FALSE, 0);
        CWnd& window = bar;
        window.Create("SwitchEx", "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(), this, id);
    }

    // Row 0 is the heading, so entry 0 is in row 1. The row must be at least 1, since row 0 would
    // wrap to a huge index.
    Watched& WatchedIn(int row) { return m_watched[size_t(row - 1)]; }
    const Security& SecurityIn(int row) { return (*m_exchange)[m_exchange->Find(WatchedIn(row).code)]; }

    void Show(int row)
    {
        const Watched& w = WatchedIn(row);
        const Security& s = SecurityIn(row);
        const COLORREF back = row % 2 ? kWhite : kOdd;
        CString alarms;
        // Joins the names of the set bits, with a separator before all but the first: 5 gives
        // "涨停、涨幅超过 5%".
        for (size_t i = 0; i < std::size(kAlarms); ++i)
            if (w.alarms & 1u << i)
                alarms += CString(alarms.IsEmpty() ? "" : "、") + kAlarms[i];
        const auto put = [&](Column col, COLORREF colour, const char* text) {
            PutCell(m_list, row, col, text, colour, kColumns[col].align, back);
        };
        // The sign of the mark is tested before kMarks is indexed. Unmarked rows still show a pale
        // dot, so the place of the mark's menu can be seen.
        put(Marked, w.mark < 0 ? kLine : kMarks[w.mark].colour, w.mark < 0 ? "●" : CString("● ") + kMarks[w.mark].name);
        put(Code, kQuiet, w.code);
        put(Name, kInk, s.name.c_str());
        put(Price, TrendColour(s.Change()), Text("%.2f", s.price));
        put(Percent, TrendColour(s.Percent()), Signed(s.Percent()));
        put(Alarms, kInk, alarms);
        put(Group, kQuiet, kGroups[w.group]);
    }
    // The search needs traded in ascending order. Just the rows whose security is in it are
    // written again.
    void ShowTraded(const Feed::Traded& traded)
    {
        for (int row = 1; row < m_list.GetRowCount(); ++row)
            if (std::ranges::binary_search(traded, m_exchange->Find(WatchedIn(row).code)))
                Show(row);
    }

    // --- the menus ---
    void BuildSystemMenu(CMenu& menu, const Watched& s)
    {
        // Once appended as pop-ups, both belong to the menu and are destroyed with it, so they are
        // not released here.
        const HMENU alarms = ::CreatePopupMenu(), groups = ::CreatePopupMenu();
        for (UINT i = 0; i < std::size(kAlarms); ++i)
            ::AppendMenu(alarms, MF_STRING | (s.alarms & 1u << i ? MF_CHECKED : 0), kAlarm + i, kAlarms[i]);
        for (UINT i = 0; i < std::size(kGroups); ++i)
            ::AppendMenu(groups, MF_STRING, kGroup + i, kGroups[i]);
        ::CheckMenuRadioItem(groups, kGroup, kGroup + std::size(kGroups) - 1, kGroup + s.group, MF_BYCOMMAND);

        menu.CreatePopupMenu();
        // The key names after the tab are mere text. What makes F10, F1 and F2 work is kKeys, so
        // the two must be changed together.
        menu.AppendMenu(MF_STRING, kDetails, "详细资料(&D)\tF10");
        menu.AppendMenu(MF_SEPARATOR);
        menu.AppendMenu(MF_STRING, kBuy, "买入(&B)\tF1");
        menu.AppendMenu(MF_STRING, kSell, "卖出(&S)\tF2");
        menu.AppendMenu(MF_STRING | MF_GRAYED, kCancel, "撤单(&C)\tF3");
        menu.AppendMenu(MF_SEPARATOR);
        menu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(alarms), "提醒(&A)");
        menu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(groups), "移到分组(&G)");
        menu.AppendMenu(MF_STRING | (s.pinned ? MF_CHECKED : 0), kPin, "固定在最上(&P)");
        menu.SetDefaultItem(kDetails);
    }

    // Offers the commands of BuildSystemMenu with pictures, and the chart besides. A command added
    // to one has to be added to the other as well.
    void BuildMenu(CNewMenu& menu, const Watched& s)
    {
        menu.CreatePopupMenu();
        menu.SetAccelerator(m_keys); // whose names stand behind the texts
        menu.AppendMenuA(MF_STRING, kDetails, "详细资料(&D)", &m_icons, DetailsIcon);
        menu.AppendMenuA(MF_STRING, kChart, "走势图(&K)", &m_icons, ChartIcon);
        menu.AppendMenuA(MF_SEPARATOR, 0, nullptr);
        menu.AppendMenuA(MF_STRING, kBuy, "买入(&B)", &m_icons, BuyIcon);
        menu.AppendMenuA(MF_STRING, kSell, "卖出(&S)", &m_icons, SellIcon);
        menu.AppendMenuA(MF_STRING | MF_GRAYED | MF_DISABLED, kCancel, "撤单(&C)\tF3", &m_icons, CancelIcon);
        menu.AppendMenuA(MF_SEPARATOR, 0, nullptr);
        // The submenu is appended first and filled afterwards, the reverse of the system menu.
        CNewMenu& alarms = *menu.AppendODPopupMenu("提醒(&A)");
        for (UINT i = 0; i < std::size(kAlarms); ++i)
            alarms.AppendMenuA(MF_STRING | (s.alarms & 1u << i ? MF_CHECKED : 0), kAlarm + i, kAlarms[i]);
        CNewMenu& groups = *menu.AppendODPopupMenu("移到分组(&G)");
        for (UINT i = 0; i < std::size(kGroups); ++i)
            groups.AppendMenuA(MF_STRING, kGroup + i, kGroups[i]);
        groups.SetRadio(kGroup + s.group, TRUE);
        menu.AppendMenuA(MF_STRING | (s.pinned ? MF_CHECKED : 0), kPin, "固定在最上(&P)", &m_icons, PinIcon);
        menu.SetDefaultItem(kDetails);
        if (const UINT flags = kTitles[m_titles.GetCurLabel()].flags) {
            menu.SetMenuTitle((*m_exchange)[m_exchange->Find(s.code)].name.c_str(), flags);
            menu.SetMenuTitleColor(kWhite, RGB(150, 186, 230), kBlue);
        }
    }

    void OpenMenu(int row, int col, CPoint at)
    {
        // Must come first: the command arrives without a row, and OnChosen finds it by this
        // selection.
        m_list.SetSelectedRange(row, Marked, row, Group);
        if (col == Marked) {
            // The temporary menu lives to the end of the statement, and TrackPopupMenu returns
            // only when the menu has closed, so it is there as long as items are drawn.
            MarkMenu(WatchedIn(row).mark).TrackPopupMenu(TPM_RIGHTBUTTON, at.x, at.y, this);
            return;
        }
        const UINT look = kLooks[m_looks.GetCurLabel()].mode;
        if (look == kSystemLook) {
            CMenu menu;
            BuildSystemMenu(menu, WatchedIn(row));
            menu.TrackPopupMenu(TPM_RIGHTBUTTON, at.x, at.y, this);
        } else {
            // The mode is set for the class, not for one menu, so it is chosen again before each
            // menu is built.
            CNewMenu::SetMenuDrawMode(look + kFrames[m_frames.GetCurLabel()].next);
            CNewMenu menu;
            BuildMenu(menu, WatchedIn(row));
            menu.TrackPopupMenu(TPM_RIGHTBUTTON, at.x, at.y, this);
        }
    }

    // The place is asked of the cursor because TrackPopupMenu needs screen coordinates. Clicks on
    // the heading or outside the rows open nothing.
    void OnListClick(NMHDR* header, LRESULT*)
    {
        const auto& click = *reinterpret_cast<const GV_NOTIFY*>(header);
        CPoint at;
        GetCursorPos(&at);
        if (click.row > 0)
            OpenMenu(click.row, click.col, at);
    }

    // The menu key opens it below the selected security.
    void OnContextMenu(CWnd*, CPoint at)
    {
        const CCellID cell = m_list.GetFocusCell();
        CRect place;
        // Mouse clicks come with a real position and are left out, as OnListClick answers them;
        // otherwise the menu would open twice. The focus column counts too: on the mark it opens
        // the mark's menu, as it does right after opening, when the focus is there.
        if (at != CPoint(-1, -1) || cell.row < 1 || !m_list.GetCellRect(cell.row, cell.col, place))
            return;
        m_list.ClientToScreen(place);
        OpenMenu(cell.row, cell.col, CPoint(place.left, place.bottom));
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        // The shortcuts are tried first, and a match ends the handling. It reaches OnChosen as a
        // command, just like a menu item.
        return TranslateAccelerator(m_hWnd, m_keys, message) || WithThemedMenus::PreTranslateMessage(message);
    }

    void OnChosen(UINT command)
    {
        const int row = m_list.GetSelectedCellRange().GetMinRow();
        if (row < 1)
            return;
        // A reference, so the changes below go into m_watched itself.
        Watched& s = WatchedIn(row);
        const CString name = SecurityIn(row).name.c_str();
        // Commands that change the entry leave this empty, and m_said then reports an update in
        // place of an action.
        const char* const done = command == kBuy       ? "买入"
                                 : command == kSell    ? "卖出"
                                 : command == kDetails ? "详细资料"
                                 : command == kChart   ? "走势图"
                                                       : "";
        // Tested from the highest range down, since each test has just a lower bound. Command 152
        // sets mark 2, and given again takes it off (-1). Command 122 flips bit 2, so alarms 5
        // become 1.
        if (command >= kMark)
            s.mark = s.mark == int(command - kMark) ? -1 : int(command - kMark);
        else if (command >= kGroup)
            s.group = int(command - kGroup);
        else if (command >= kAlarm)
            s.alarms ^= 1u << (command - kAlarm);
        else if (command == kPin)
            s.pinned = !s.pinned;
        m_said = *done ? CString(done) + "：" + name + " " + s.code : name + " 已更新";
        Show(row);
        // The message stands in the strip above the list, outside the grid, so it needs a repaint
        // of its own.
        InvalidateRect(CRect(0, 0, 2000, kTop));
    }

    void Draw(CDC& dc, CRect client) override
    {
        dc.SetTextColor(kBlue);
        CRect looks;
        m_looks.GetWindowRect(looks);
        ScreenToClient(looks);
        // The text ends before m_looks, the leftmost bar, and is shortened with dots if it is too
        // long.
        dc.DrawText(m_said, -1, CRect(16, 0, looks.left - 8, kTop), DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS);
        TabPage::Draw(dc, client);
    }
    void OnSize(UINT, int width, int height)
    {
        // The size can change while the base class is still opening the page, before the list
        // exists.
        if (!m_list.m_hWnd)
            return;
        constexpr int kBarTop = 11, kBarHeight = 22, kLabel = 60, kGap = 12;
        int right = width - kGap;
        // Laid out from the right edge inwards, 60 for each label. At a width of 1090 the titles
        // span 898 to 1078, the frames 766 to 886 and the looks 334 to 754.
        for (CSwitchEx* bar : {&m_titles, &m_frames, &m_looks}) {
            const int left = right - bar->GetTabNum() * kLabel;
            bar->MoveWindow(left, kBarTop, right - left, kBarHeight);
            right = left - kGap;
        }
        InvalidateRect(CRect(0, 0, width, kTop));
        m_list.MoveWindow(12, kTop, width - 24, height - kTop - 12);
        // Set back first, because expanding can only widen the column. Otherwise it would stay too
        // wide after the window has shrunk.
        m_list.SetColumnWidth(Group, kColumns[Group].width);
        m_list.ExpandLastColumn();
    }
    void OnSetFocus(CWnd*) { m_list.SetFocus(); }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this, [this](const Feed::Traded& traded) { ShowTraded(traded); }};
    // A copy of the constant table, so that the menus can change marks, groups and alarms. Row n
    // of the grid shows entry n - 1, so the order must not change without redrawing the rows.
    std::vector<Watched> m_watched {std::begin(kSecurities), std::end(kSecurities)};
    CGridCtrl m_list;
    CSwitchEx m_looks {nullptr, this}, m_frames {nullptr, this}, m_titles {nullptr, this};
    CImageList m_icons;
    CString m_said = "右键点击一只证券, 或按菜单键; 左侧的标记另有菜单";
    const HACCEL m_keys = CreateAcceleratorTable(kKeys, int(std::size(kKeys)));
};

// The command range runs from 101 to 159 and so takes in every value of Command. Commands beyond
// kUnmark would not reach OnChosen.
BEGIN_MESSAGE_MAP(WatchList, WithThemedMenus<TabPage>)
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_CONTEXTMENU()
    ON_NOTIFY(NM_RCLICK, kList, OnListClick)
    ON_COMMAND_RANGE(kBuy, kUnmark, OnChosen)
END_MESSAGE_MAP()

const Page page("Menus", "右键菜单", OpenPage<WatchList>, {1090, 300});

}
