// A page of the library's container, with several windows of any kinds.
#include "tests/hostile/HostileListener.h"

#include "container/Container.h"

// Cell types are drawn from 0 to 18. Removal starts at type 4 and goes up to 9, which spares those
// below and spans as many as the six that one sheet adds.
static constexpr int kCellTypes = 19, kBuiltIn = 4;

// What to put into a new window, by its kind. A kind without an entry stays empty, which is a case
// of its own. The functions get only the container and the id, as a host would.
static const std::map<int, std::function<void(IZAMContainer&, int id)>> kFill = {
    {WT_Grid,
     [](IZAMContainer& page, int id) {
         page.Grid_SetRowCount(id, 10);
         page.Grid_SetColumnCount(id, 3);
         page.Grid_SetFixedRowCount(id, 1);
         page.Grid_SetEditable(id, true);
     }},
    {WT_UGrid,
     [](IZAMContainer& page, int id) {
         page.UGrid_SetDefColWidth(id, 50);
         page.UGrid_SetNumberCols(id, 6, false);
         page.UGrid_SetNumberRows(id, 12, false);
         for (int col = 0; col < 6; ++col) {
             // The container gives back the number of the new type, and the cells below need that
             // number, so the type must be added before they are set.
             const int type = page.UGrid_AddCellType(id, Below(kCellTypes));
             for (int row = 0; row < 12; ++row) {
                 // Text, number and type are all set on each cell, whatever the type, so a cell
                 // type can meet data not meant for it.
                 page.UGrid_QuickSetLabelText(id, col, row, "买入\n卖出\n");
                 page.UGrid_QuickSetNumber(id, col, row, Below(100));
                 page.UGrid_QuickSetCellType(id, col, row, type);
             }
         }
         page.UGrid_QuickSetBorderColor(id, 0, -1, RGB(200, 0, 0), 1, PS_SOLID);
         page.UGrid_AdjustComponentSizes(id);
     }},
    {WT_Switch,
     [](IZAMContainer& page, int id) {
         for (const char* caption : {"自选", "沪深", "港股"})
             page.Switch_InsertLabel(id, 0, caption, "");
     }},
    {WT_Pie, [](IZAMContainer& page, int id) { page.Pie_InsertItem(id, "银行", "银行", 5, RGB(200, 0, 0)); }},
    {WT_Chart,
     [](IZAMContainer& page, int id) {
         for (const int side : {0, 1})
             page.Chart_CreateAxis(id, side, 0);
     }},
    {WT_VChart, [](IZAMContainer& page, int id) { page.VChart_AddItem(id, "银行", 5, RGB(200, 0, 0), 0, true); }},
    {WT_Edit,
     [](IZAMContainer& page, int id) {
         page.Edit_AddLink(id, "研究报告", "none", 0, 10, "宋体", false, false, false);
         page.Edit_AddText(id, "\r\n浦发银行 600000", 0, 10, "宋体", false, false, false);
         // Read-only in one case of four, so that typing mostly has an effect.
         page.Edit_SetReadOnly(id, Below(4) == 0);
         // The text added above contains a line break, so half the time a single-line field holds
         // more than one line.
         page.Edit_SetSingleLine(id, Below(2));
         page.Edit_ShowToolbar(id, Below(2));
         // Turns the notices on, so that the listener registered in Open has something to hear.
         page.Edit_EnableMessageNotify(id, true, true, true);
         page.Edit_EnableFocusMessageNotify(id, true, true);
     }},
    {WT_Combo, [](IZAMContainer& page, int id) { page.Combo_AddString(id, "限价"); }},
    {WT_CheckCombo,
     [](IZAMContainer& page, int id) {
         for (const char* account : {"普通账户", "港股通"})
             page.CheckCombo_AddString(id, account);
         page.CheckCombo_EnableUpDownMsg(id, true);
     }},
    {WT_ComboTree,
     [](IZAMContainer& page, int id) {
         for (const char* sector : {"沪深/金融/银行", "沪深/能源", "港股"})
             page.ComboTree_AddString(id, sector);
     }},
    {WT_Spin, [](IZAMContainer& page, int id) { page.Spin_SetRange(id, 0, 1000); }},
    {WT_Paging, [](IZAMContainer& page, int id) { page.Paging_SetTotalPageNum(id, 20); }},
    {WT_XPaging, [](IZAMContainer& page, int id) { page.XPaging_SetTotalPageNum(id, 20); }},
    {WT_ListTree, [](IZAMContainer& page,
                     int id) { page.ListTree_AddItem(id, "沪深", 0, page.ListTree_NewRootItem(id, "自选", 0)); }},
    {WT_CheckBoxList,
     [](IZAMContainer& page, int id) {
         // Twenty entries with the same text, so nothing may rely on names being different.
         for (int i = 0; i < 20; ++i)
             page.CheckBoxList_AddItem(id, "中信证券");
     }},
};

// Adds one window of the given kind at a varied place and fills it. Windows may overlap. If it
// cannot be made, nothing is filled and the caller is not told, since a container with fewer
// windows is still a useful one.
static void Add(IZAMContainer& container, int kind)
{
    int id = -1;
    const int x = Below(300), y = Below(500);
    // Width 100 to 349 and height 20 to 219, so a window is never without an area at first;
    // MoveWndRect in Open can change that later.
    const int width = 100 + Below(250), height = 20 + Below(200);
    // Sheets have a call of their own. Either call writes the new id into id.
    if (!(kind == WT_UGrid ? container.UGrid_AddWnd(x, y, width, height, id, "")
                           : container.AddWnd(kind, x, y, width, height, id, "买入")))
        return;
    if (const auto fill = kFill.find(kind); fill != kFill.end())
        fill->second(container, id);
}

// Looks at the windows there are at the moment of the call. With none it gives -1, which the
// callers pass on, so the container also meets an id that belongs to no window.
static int AnyId(IZAMContainer& container)
{
    const std::vector<int> ids = container.GetAllWndID();
    return ids.empty() ? -1 : ids[Below(static_cast<int>(ids.size()))];
}

// A bare window of the system's dialog class has no message loop of a dialog. Passing messages
// through IsDialogMessage gives it the handling of Tab, arrows and Alt letters that a real one
// has.
class Dialog : public CWnd
{
public:
    // Done here, while the object is still a Dialog and its own overrides are in force.
    ~Dialog() override { DestroyWindow(); }
    BOOL PreTranslateMessage(MSG* message) override { return ::IsDialogMessage(m_hWnd, message); }
};

// The page itself, a dialog on it, or another container's.
static CWnd& PlaceOn(Page& page)
{
    const CRect all(0, 0, 500, 400);
    CWnd* around = &page;
    // One case in four, drawn apart from the next choice, so another container can also stand
    // inside the dialog.
    if (Below(4) == 0) {
        around = page.Keep<Dialog>();
        around->Create("#32770", "", kShown, all, &page, kControl + 1);
        ::CreateWindowEx(0, "BUTTON", "确定(&S)", kShown | WS_TABSTOP, 0, 0, 60, 20, around->m_hWnd, nullptr, nullptr,
                         nullptr);
    }
    if (Below(4) == 0) {
        auto* const outer = page.Keep<CZAMContainer>(Below(2));
        outer->Create(around, all, kShown | WS_TABSTOP, kControl + 2);
        around = outer;
    }
    // If the last window could not be made, the page itself is used, even when a dialog below it
    // was made.
    return around->m_hWnd ? *around : page;
}

// Makes a container on the page, fills it and lists what may happen to it. kind is asked anew for
// each window, so one container can mix kinds. Returns null if the container could not be made;
// otherwise the page owns it and the caller only borrows it.
static CZAMContainer* Open(Page& page, const std::function<int()>& kind)
{
    CWnd& around = PlaceOn(page);
    MayRunShort();
    // Kept by the page, because the container gets only a plain pointer.
    auto* const listener = page.Keep<HostileListener>();
    CZAMContainer* made;
    if (Below(2)) { // the host's own: it ends at once
        made = &page.Add<CZAMContainer>(Below(2));
        if (!made->Create(&around, kPlace, kShown | WS_TABSTOP, kControl))
            return nullptr;
    } else {
        // A failed creation gives null, and the cast passes null on, so one check is enough.
        made = dynamic_cast<CZAMContainer*>(CreateZAMContainerInstance(&around, &kPlace, Below(2)));
        if (!made)
            return nullptr;
        // An instance from the library's function must go back through the library's own, so the
        // shared pointer carries that as its deleter.
        page.Add(std::shared_ptr<IZAMContainer>(made, DeleteZAMContainerInstance));
    }
    CZAMContainer& container = *made;
    container.RegisterContainerListener(listener);
    // Two to seven windows.
    for (int windows = 2 + Below(6); windows > 0; --windows)
        Add(container, kind());
    container.RefreshScrollWnd();
    // The id is drawn inside the call, from the windows that exist then; one drawn here could long
    // be gone.
    page.May([&] { container.DeleteWnd(AnyId(container)); });
    page.May([&] { container.RecycleWnd(AnyId(container)); });
    page.May([&] { container.RecycleWndPool(Below(2)); });
    page.May([&] { container.DeleteWndPool(); });
    // kind is copied because it is a parameter and ends with this function, while the container is
    // held by the page.
    page.May([&container, kind] { Add(container, kind()); });
    page.May([&] { container.SetFocusWnd(AnyId(container)); });
    page.May([&] {
        container.AddContainerSplitterWndDrag(AnyId(container), Below(4));
        container.SetContainerSplitterPos(Below(300));
    });
    page.May([&] {
        // The tooltip is a grid or an edit, and && places it only if it was made. The grid's call
        // is used for both, so it also meets an edit's id.
        int tip = -1;
        (Below(2) ? container.Grid_AddAsTooltip(tip) : container.Edit_AddAsTooltip(tip))
            && container.Grid_SetPosTooltip(tip, Below(300), Below(300), 100, 50, false);
    });
    page.May([&] { container.EnableContainerWindow(AnyId(container), Below(2)); });
    page.May([&] { container.SetScrollPos32(0, Below(400)); });
    page.May([&] { container.UGrid_RemoveCellType(AnyId(container), kBuiltIn + Below(6)); });
    page.May([&] { container.Edit_AddText(AnyId(container), "news", 0, 10, "宋体", false, false, false); });
    // AnyId does not look at the kind, so this and the other calls for one kind also reach windows
    // of another.
    page.May([&] { container.UGrid_StartEdit(AnyId(container)); });
    // Zero is among all four numbers, so a window may be left without width or height.
    page.May([&] { container.MoveWndRect(AnyId(container), Below(300), Below(400), Below(300), Below(200), true); });
    return made;
}

static const Joins container("container", [](Page& page) { Open(page, [] { return Below(WT_Count); }); });
// Only fields, lists and pagers, so these meet each other far more often than among all kinds.
static const Joins boxes("container boxes", [](Page& page) {
    static constexpr int kKinds[] = {WT_Combo,  WT_CheckCombo, WT_Spin,     WT_DateTime,
                                     WT_Paging, WT_XPaging,    WT_MonthCal, WT_ComboTree};
    Open(page, [] { return kKinds[Below(std::size(kKinds))]; });
});
static const Joins sheets("container sheets", [](Page& page) { Open(page, [] { return int(WT_UGrid); }); });
// Runs up to 39 operations while the page is being made, then offers more through May.
static const Joins operations("container operations", [](Page& page) {
    IZAMContainer* const container = Open(page, [] { return Below(WT_Count); });
    if (!container)
        return;
    for (int count = Below(40); count > 0; --count)
        CallAnyOperation(*container);
    // Forty entries beside the fourteen that Open lists, about three in four of all. The pointer
    // is captured by value, since the local variable ends with this function.
    for (int count = 0; count < 40; ++count) // much oftener than what is listed above
        page.May([=] { CallAnyOperation(*container); });
});
