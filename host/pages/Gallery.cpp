// Every basic control in its states. What they tell their parent appears in the list at the lower right.
#include "Page.h"

#include "afxcmn.h"

namespace {

// kInput differs from kChild only by the tab stop. Labels, frames and the later radio buttons of a
// group take kChild, so Tab passes over them.
constexpr DWORD kChild = WS_CHILD | WS_VISIBLE, kInput = kChild | WS_TABSTOP;

struct Item
{
    // The window class name that Make hands to CreateWindowEx; case does not matter there.
    const char* type;
    const char* text;
    DWORD style;
    int x, y, width, height;
    // The default id is for controls that no code here looks up. Several of them share it, so
    // GetDlgItem cannot tell them apart.
    UINT id = 0xFFFF;
    DWORD exStyle = 0;
};

// clang-format off
enum : UINT {
    // Say prints these numbers: a click on kCheck is 124, so it reads "124  BN_CLICKED". Inserting
    // a name shifts the numbers after it, up to the next one that is set explicitly.
    kPlain = 101, kNumber, kPassword, kUpper, kReadOnly, kDisabledEdit, kLines,
    kButton = 121, kDefault, kDisabledButton, kCheck, kThird, kDisabledCheck, kLikePush, kDay, kWeek, kMonth, kBuy,
    kSell, kColourButton,
    kStocks = 141, kSeveral, kTyped, kChosen, kColours, kDisabledCombo,
    kAcross = 161, kDown, kValue, kPicture, kSaid, kTree
};
// clang-format on

constexpr int kLeft = 16, kMiddle = 432, kRight = 848, kLower = 348;

// The order of a table is the order of creation, and so the Tab order. Each label stands directly
// before its field, because the mnemonic of a static control moves to the next control that
// accepts the focus: Alt+P leads to kPlain.
constexpr Item kEdits[] = {
    {"BUTTON", "编辑框", kChild | BS_GROUPBOX, kLeft, 12, 400, 320},
    {"STATIC", "普通(&P):", kChild, kLeft + 16, 42, 76, 16},
    {"EDIT", "600000 浦发银行", kInput | ES_AUTOHSCROLL, kLeft + 96, 39, 288, 18, kPlain, WS_EX_CLIENTEDGE},
    {"STATIC", "数字, 靠右:", kChild, kLeft + 16, 68, 76, 16},
    {"EDIT", "10000", kInput | ES_AUTOHSCROLL | ES_NUMBER | ES_RIGHT, kLeft + 96, 65, 288, 18, kNumber,
     WS_EX_CLIENTEDGE},
    {"STATIC", "密码:", kChild, kLeft + 16, 94, 76, 16},
    {"EDIT", "12345678", kInput | ES_AUTOHSCROLL | ES_PASSWORD, kLeft + 96, 91, 288, 18, kPassword, WS_EX_CLIENTEDGE},
    {"STATIC", "大写, 居中:", kChild, kLeft + 16, 120, 76, 16},
    {"EDIT", "PFYH", kInput | ES_AUTOHSCROLL | ES_UPPERCASE | ES_CENTER, kLeft + 96, 117, 288, 18, kUpper,
     WS_EX_CLIENTEDGE},
    {"STATIC", "只读:", kChild, kLeft + 16, 146, 76, 16},
    {"EDIT", "可以选择和复制", kInput | ES_AUTOHSCROLL | ES_READONLY, kLeft + 96, 143, 288, 18, kReadOnly,
     WS_EX_CLIENTEDGE},
    {"STATIC", "禁用:", kChild, kLeft + 16, 172, 76, 16},
    {"EDIT", "不可输入", kInput | WS_DISABLED | ES_AUTOHSCROLL, kLeft + 96, 169, 288, 18, kDisabledEdit,
     WS_EX_CLIENTEDGE},
    {"STATIC", "多行:", kChild, kLeft + 16, 198, 76, 16},
    {"EDIT",
     "双字节字符按整字输入、选择和删除。\r\n长行在行末自动换到下一行。\r\n\r\n成交量放大, 指数震荡上行。\r\n"
     "两市成交额突破万亿元, 银行与券商板块领涨。\r\n北向资金净流入。\r\n\r\n收盘",
     kInput | WS_VSCROLL | ES_MULTILINE | ES_AUTOVSCROLL | ES_WANTRETURN, kLeft + 96, 194, 288, 122, kLines,
     WS_EX_CLIENTEDGE},
};

// WS_GROUP starts a group that lasts until the next control with that style, and an automatic
// radio button clears the others in its group. The period group runs from kDay to kMonth and ends
// at the next group box; kBuy and kSell end at the check box after them. Without those marks,
// choosing kBuy would clear kDay.
constexpr Item kButtons[] = {
    {"BUTTON", "按钮", kChild | BS_GROUPBOX, kMiddle, 12, 400, 320},
    {"BUTTON", "普通(&B)", kInput, kMiddle + 16, 38, 80, 24, kButton},
    {"BUTTON", "默认", kInput | BS_DEFPUSHBUTTON, kMiddle + 108, 38, 80, 24, kDefault},
    {"BUTTON", "禁用", kInput | WS_DISABLED, kMiddle + 200, 38, 80, 24, kDisabledButton},
    {"BUTTON", "按下保持", kInput | BS_AUTOCHECKBOX | BS_PUSHLIKE, kMiddle + 292, 38, 92, 24, kLikePush},
    {"BUTTON", "自动刷新(&A)", kInput | BS_AUTOCHECKBOX, kMiddle + 16, 78, 120, 18, kCheck},
    {"BUTTON", "三种状态", kInput | BS_AUTO3STATE, kMiddle + 146, 78, 110, 18, kThird},
    {"BUTTON", "禁用", kInput | WS_DISABLED | BS_AUTOCHECKBOX, kMiddle + 276, 78, 100, 18, kDisabledCheck},
    {"BUTTON", "周期", kChild | BS_GROUPBOX, kMiddle + 16, 108, 178, 96},
    {"BUTTON", "日线(&D)", kInput | WS_GROUP | BS_AUTORADIOBUTTON, kMiddle + 30, 128, 120, 18, kDay},
    {"BUTTON", "周线(&W)", kChild | BS_AUTORADIOBUTTON, kMiddle + 30, 152, 120, 18, kWeek},
    {"BUTTON", "月线(&M)", kChild | BS_AUTORADIOBUTTON, kMiddle + 30, 176, 120, 18, kMonth},
    {"BUTTON", "方向", kChild | WS_GROUP | BS_GROUPBOX, kMiddle + 206, 108, 178, 96},
    {"BUTTON", "买入", kInput | WS_GROUP | BS_AUTORADIOBUTTON, kMiddle + 220, 128, 120, 18, kBuy},
    {"BUTTON", "卖出", kChild | BS_AUTORADIOBUTTON, kMiddle + 220, 152, 120, 18, kSell},
    {"BUTTON", "位置在左的文字", kInput | WS_GROUP | BS_AUTOCHECKBOX | BS_LEFTTEXT, kMiddle + 16, 216, 178, 18},
    {"BUTTON", "文字分为\n两行的按钮", kInput | BS_MULTILINE, kMiddle + 206, 216, 110, 40},
};

// The height of a combo box, 160, includes its open list; the closed field takes its height from
// the font. No combo box follows the colour label here, as OnCreate puts m_colours into that gap.
// LBS_NOTIFY is what makes a list box report selections and double clicks.
constexpr Item kLists[] = {
    {"BUTTON", "列表框与组合框", kChild | WS_GROUP | BS_GROUPBOX, kRight, 12, 456, 320},
    {"STATIC", "单选(&L):", kChild, kRight + 16, 36, 100, 16},
    {"LISTBOX", "", kInput | WS_VSCROLL | LBS_NOTIFY, kRight + 16, 54, 130, 268, kStocks, WS_EX_CLIENTEDGE},
    {"STATIC", "多选 (Shift, Ctrl):", kChild, kRight + 158, 36, 120, 16},
    {"LISTBOX", "", kInput | WS_VSCROLL | LBS_NOTIFY | LBS_EXTENDEDSEL | LBS_SORT, kRight + 158, 54, 130, 268, kSeveral,
     WS_EX_CLIENTEDGE},
    {"STATIC", "可输入:", kChild, kRight + 304, 36, 130, 16},
    {"COMBOBOX", "", kInput | WS_VSCROLL | CBS_DROPDOWN | CBS_AUTOHSCROLL, kRight + 304, 54, 136, 160, kTyped},
    {"STATIC", "只能选择:", kChild, kRight + 304, 90, 130, 16},
    {"COMBOBOX", "", kInput | WS_VSCROLL | CBS_DROPDOWNLIST, kRight + 304, 108, 136, 160, kChosen},
    {"STATIC", "颜色:", kChild, kRight + 304, 144, 130, 16},
    {"STATIC", "禁用:", kChild, kRight + 304, 198, 130, 16},
    {"COMBOBOX", "", kInput | WS_DISABLED | CBS_DROPDOWNLIST, kRight + 304, 216, 136, 160, kDisabledCombo},
};

// kSaid has no LBS_SORT, so its lines stay in the order they were added. The last two group boxes
// only frame an area: the tree and the progress bar come from MakeTree.
constexpr Item kRest[] = {
    {"BUTTON", "静态控件与滚动条", kChild | WS_GROUP | BS_GROUPBOX, kLeft, kLower, 520, 250},
    {"STATIC", "靠左, 超过一行的文字在词与词之间换行", kChild | SS_LEFT, kLeft + 16, kLower + 26, 180, 34},
    {"STATIC", "居中", kChild | SS_CENTER, kLeft + 16, kLower + 66, 180, 16},
    {"STATIC", "靠右", kChild | SS_RIGHT, kLeft + 16, kLower + 88, 180, 16},
    {"STATIC", "下沉, 垂直居中", kChild | SS_CENTER | SS_CENTERIMAGE | SS_SUNKEN, kLeft + 16, kLower + 112, 180, 24},
    {"STATIC", "禁用的文字", kChild | WS_DISABLED, kLeft + 16, kLower + 146, 180, 16},
    {"STATIC", "", kChild | SS_ETCHEDHORZ, kLeft + 16, kLower + 172, 180, 2},
    {"STATIC", "", kChild | SS_ETCHEDVERT, kLeft + 212, kLower + 26, 2, 148},
    {"STATIC", "", kChild | SS_BLACKFRAME, kLeft + 232, kLower + 26, 60, 30},
    {"STATIC", "", kChild | SS_GRAYFRAME, kLeft + 300, kLower + 26, 60, 30},
    {"STATIC", "", kChild | SS_ETCHEDFRAME, kLeft + 368, kLower + 26, 60, 30},
    {"STATIC", "", kChild | SS_BLACKRECT, kLeft + 232, kLower + 66, 60, 30},
    {"STATIC", "", kChild | SS_GRAYRECT, kLeft + 300, kLower + 66, 60, 30},
    {"STATIC", "", kChild | SS_WHITERECT, kLeft + 368, kLower + 66, 60, 30},
    {"STATIC", "", kChild | SS_ICON, kLeft + 232, kLower + 112, 32, 32, kPicture},
    {"STATIC", "仓位:", kChild, kLeft + 16, kLower + 200, 40, 16},
    {"SCROLLBAR", "", kInput | SBS_HORZ, kLeft + 60, kLower + 198, 368, 16, kAcross},
    {"STATIC", "", kChild | SS_RIGHT, kLeft + 436, kLower + 200, 40, 16, kValue},
    {"SCROLLBAR", "", kInput | SBS_VERT, kLeft + 484, kLower + 26, 16, 188, kDown},
    {"BUTTON", "树形视图与进度条", kChild | WS_GROUP | BS_GROUPBOX, kLeft + 536, kLower, 360, 250},
    {"BUTTON", "控件发出的通知", kChild | WS_GROUP | BS_GROUPBOX, kLeft + 912, kLower, 376, 250},
    {"LISTBOX", "", kInput | WS_VSCROLL | LBS_NOINTEGRALHEIGHT, kLeft + 928, kLower + 26, 344, 208, kSaid,
     WS_EX_CLIENTEDGE},
};

// clang-format off
constexpr const char* kNames[] = {"浦发银行", "白云机场", "武钢股份", "东风汽车", "中国国贸", "首创股份", "上海机场", "包钢股份", "华能国际", "皖通高速",
                                  "华夏银行", "民生银行", "日照港",   "上港集团", "宝钢股份", "中原高速", "上海电力", "山东钢铁", "浙能电力", "中海发展",
                                  "中国石化", "南方航空", "中信证券", "三一重工", "福建高速", "楚天高速", "招商银行", "歌华有线", "中直股份", "四川路桥"};
// clang-format on

constexpr COLORREF kColourValues[] = {RGB(255, 0, 0), RGB(0, 128, 0), RGB(0, 0, 255), RGB(255, 165, 0),
                                      RGB(128, 0, 128)};
// Runs parallel to kColourValues: DrawItem reads both with one index, so they need the same length
// and order.
constexpr const char* kColourNames[] = {"红色", "绿色", "蓝色", "橙色", "紫色"};

// A colour beside its name, in the open list and in the field.
class ColourCombo : public CComboBox
{
    // With CBS_OWNERDRAWFIXED one height serves all rows of the list.
    void MeasureItem(LPMEASUREITEMSTRUCT item) override { item->itemHeight = 16; }
    void DrawItem(LPDRAWITEMSTRUCT item) override
    {
        // The whole row is painted on every call, whatever action was asked for, so a change of
        // selection needs no case of its own.
        const bool selected = item->itemState & ODS_SELECTED;
        CDC* dc = CDC::FromHandle(item->hDC);
        CRect row(item->rcItem);
        dc->FillSolidRect(row, GetSysColor(selected ? COLOR_HIGHLIGHT : COLOR_WINDOW));
        // An empty field arrives with itemID -1, held in a UINT. The background is already painted
        // by then; going on would index past both arrays.
        if (static_cast<int>(item->itemID) < 0)
            return;
        // In a row 16 pixels high the sample is 24 by 12, and the text starts 6 pixels to the
        // right of it.
        const CRect sample(row.left + 2, row.top + 2, row.left + 26, row.bottom - 2);
        dc->FillSolidRect(sample, kColourValues[item->itemID]);
        // FillSolidRect leaves its colour behind as the background colour of the DC. In opaque
        // mode the name would stand on a patch of the sample's colour.
        dc->SetBkMode(TRANSPARENT);
        dc->SetTextColor(GetSysColor(selected ? COLOR_HIGHLIGHTTEXT : COLOR_WINDOWTEXT));
        row.left += 32;
        dc->DrawText(kColourNames[item->itemID], -1, row, DT_SINGLELINE | DT_VCENTER);
    }
};

// With BS_OWNERDRAW the system draws nothing of the button itself, so the face, the text and the
// focus mark all come from DrawItem. The caption is fixed here; the window text stays empty.
class ColourButton : public CButton
{
    void DrawItem(LPDRAWITEMSTRUCT item) override
    {
        // For a button, ODS_SELECTED means that it is held down.
        const bool pressed = item->itemState & ODS_SELECTED;
        CDC* dc = CDC::FromHandle(item->hDC);
        CRect box(item->rcItem);
        dc->FillSolidRect(box, pressed ? RGB(160, 30, 30) : RGB(200, 50, 50));
        dc->SetTextColor(RGB(255, 255, 255));
        dc->SetBkMode(TRANSPARENT);
        dc->DrawText("自绘按钮", -1, box, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
        // DrawFocusRect inverts pixels, so a second call at the same place would erase the mark.
        // That cannot happen here, because the face is repainted first each time.
        if (item->itemState & ODS_FOCUS) {
            box.DeflateRect(3, 3);
            dc->DrawFocusRect(box);
        }
    }
};

// The class belongs to the key because the codes overlap: 4 is LBN_SETFOCUS from a list box but
// CBN_KILLFOCUS from a combo box. The names are spelled as GetClassName returns them, since
// OnCommand compares them with case.
constexpr struct
{
    const char* type;
    int code;
    const char* name;
} kNotifications[] = {
    {"Edit", EN_SETFOCUS, "EN_SETFOCUS"},
    {"Edit", EN_KILLFOCUS, "EN_KILLFOCUS"},
    {"Edit", EN_UPDATE, "EN_UPDATE"},
    {"Edit", EN_CHANGE, "EN_CHANGE"},
    {"Edit", EN_MAXTEXT, "EN_MAXTEXT"},
    {"Edit", EN_VSCROLL, "EN_VSCROLL"},
    {"Button", BN_CLICKED, "BN_CLICKED"},
    {"Button", BN_DOUBLECLICKED, "BN_DOUBLECLICKED"},
    {"ListBox", LBN_SETFOCUS, "LBN_SETFOCUS"},
    {"ListBox", LBN_KILLFOCUS, "LBN_KILLFOCUS"},
    {"ListBox", LBN_SELCHANGE, "LBN_SELCHANGE"},
    {"ListBox", LBN_DBLCLK, "LBN_DBLCLK"},
    {"ComboBox", CBN_SETFOCUS, "CBN_SETFOCUS"},
    {"ComboBox", CBN_KILLFOCUS, "CBN_KILLFOCUS"},
    {"ComboBox", CBN_DROPDOWN, "CBN_DROPDOWN"},
    {"ComboBox", CBN_CLOSEUP, "CBN_CLOSEUP"},
    {"ComboBox", CBN_SELENDOK, "CBN_SELENDOK"},
    {"ComboBox", CBN_SELENDCANCEL, "CBN_SELENDCANCEL"},
    {"ComboBox", CBN_SELCHANGE, "CBN_SELCHANGE"},
    {"ComboBox", CBN_EDITUPDATE, "CBN_EDITUPDATE"},
    {"ComboBox", CBN_EDITCHANGE, "CBN_EDITCHANGE"},
};

// A line of the tree: "/" before its text stands for a level.
// clang-format off
constexpr const char* kBranches[] = {
    "沪深市场", "/上海证券交易所", "//主板", "///600000 浦发银行", "///600019 宝钢股份", "///600036 招商银行", "//科创板",
    "///688981 中芯国际", "/深圳证券交易所", "//主板", "///000001 平安银行", "//创业板", "///300750 宁德时代", "港股市场",
    "/主板", "//00700 腾讯控股", "/创业板", "期货市场", "/上海期货交易所", "//沪铜", "//螺纹钢"};
// clang-format on

constexpr struct
{
    // Common controls number their notifications downwards from zero in an unsigned type. UINT
    // matches NMHDR::code, so the two compare without a cast.
    UINT code;
    const char* name;
} kTreeNotifications[] = {{NM_CLICK, "NM_CLICK"},
                          {NM_DBLCLK, "NM_DBLCLK"},
                          {NM_RCLICK, "NM_RCLICK"},
                          {NM_RETURN, "NM_RETURN"},
                          {TVN_SELCHANGED, "TVN_SELCHANGED"},
                          {TVN_ITEMEXPANDED, "TVN_ITEMEXPANDED"},
                          {TVN_BEGINLABELEDIT, "TVN_BEGINLABELEDIT"},
                          {TVN_ENDLABELEDIT, "TVN_ENDLABELEDIT"}};

// OnCreate builds and fills the controls; after that the page only reacts. Notifications reach
// OnCommand or OnNotify and end in Say, while both scroll bars end in Scroll. Controls from the
// tables have no C++ object and are addressed by id; the others are members.
class Gallery : public DialogPage
{
    // The order of the calls sets the Tab order, which is why the two owner-drawn controls are
    // created between the tables. MakeTree needs kDown from kRest, and Fill needs everything, so
    // it comes last.
    int OnCreate(LPCREATESTRUCT create)
    {
        if (DialogPage::OnCreate(create) == -1)
            return -1;
        Make(kEdits);
        Make(kButtons);
        m_colourButton.Create("", kInput | BS_OWNERDRAW, CRect(CPoint(kMiddle + 16, 272), CSize(178, 40)), this,
                              kColourButton);
        Make(kLists);
        // CBS_HASSTRINGS makes the box keep the texts that Fill adds; without it, AddString would
        // store bare pointers as item data. There is no sorting style, so the item index stays the
        // index into the colour arrays.
        m_colours.Create(kInput | WS_VSCROLL | CBS_DROPDOWNLIST | CBS_OWNERDRAWFIXED | CBS_HASSTRINGS,
                         CRect(CPoint(kRight + 304, 162), CSize(136, 160)), this, kColours);
        Make(kRest);
        MakeTree();
        Fill();
        return 0;
    }

    // The length is deduced from the array, so a table can grow without a change here.
    template <size_t count> void Make(const Item (&items)[count])
    {
        for (const Item& item : items) {
            // For a child window the menu parameter carries the id. A control created this way
            // starts with the system font, hence the WM_SETFONT that follows.
            const HWND control = ::CreateWindowEx(
                item.exStyle, item.type, item.text, item.style, item.x, item.y, item.width, item.height, m_hWnd,
                reinterpret_cast<HMENU>(static_cast<UINT_PTR>(item.id)), nullptr, nullptr);
            ::SendMessage(control, WM_SETFONT, reinterpret_cast<WPARAM>(m_font.m_hObject), FALSE);
        }
    }

    // Needs kDown to exist, as the tree is put directly behind it in the Tab order.
    void MakeTree()
    {
        m_tree.CreateEx(WS_EX_CLIENTEDGE, WC_TREEVIEW, nullptr,
                        kInput | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT | TVS_EDITLABELS | TVS_SHOWSELALWAYS,
                        CRect(CPoint(kLeft + 552, kLower + 26), CSize(328, 176)), this, kTree);
        m_tree.SetFont(&m_font);
        m_tree.SetWindowPos(GetDlgItem(kDown), 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE); // before what stands beside it
        m_images.Create(16, 16, ILC_COLOR32 | ILC_MASK, 2, 1);
        // The order gives the image numbers: 0 for a branch, 1 for a security. The flag isStock is
        // passed to InsertItem as that number.
        for (const LPCSTR icon : {IDI_APPLICATION, IDI_ASTERISK})
            m_images.Add(::LoadIcon(nullptr, icon));
        m_tree.SetImageList(&m_images, TVSIL_NORMAL);
        // parents[n] is the item under which a line of level n goes. For "///600000 浦发银行" the
        // level is 3 and parents[3] is "//主板". The later "//科创板" cuts the vector back to three
        // entries, so it goes under parents[2], the Shanghai exchange. A line may be at most one
        // level deeper than the line before it; otherwise resize would fill the gap with null
        // handles.
        std::vector<HTREEITEM> parents {TVI_ROOT};
        for (const char* line : kBranches) {
            const size_t level = strspn(line, "/");
            parents.resize(level + 1);
            // The first byte of a Chinese character is negative as a plain char, which isdigit
            // does not accept; the cast brings it into range.
            const bool isStock = isdigit(static_cast<BYTE>(line[level]));
            parents.push_back(m_tree.InsertItem(line + level, isStock, isStock, parents[level]));
        }
        // Three steps down from the first root: Shanghai exchange, main board, 600000. Selecting
        // it also expands the branches above it.
        m_tree.SelectItem(m_tree.GetChildItem(m_tree.GetChildItem(m_tree.GetChildItem(m_tree.GetRootItem()))));
        m_progress.Create(kChild, CRect(CPoint(kLeft + 552, kLower + 214), CSize(328, 16)), this, 0xFFFF);
        // The same starting value as nPos and the "30%" in Fill; change all three together. The
        // control's default range of 0 to 100 fits the percentage.
        m_progress.SetPos(30);
    }

    // What was typed over a label is taken.
    BOOL OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* result) override
    {
        // The end of a label edit stops here: TRUE in *result makes the tree keep the new text,
        // and the returned TRUE marks the message as handled. Everything else is passed on after
        // it has been listed.
        const auto& header = *reinterpret_cast<NMHDR*>(lParam);
        for (const auto& each : kTreeNotifications)
            if (header.idFrom == kTree && header.code == each.code)
                Say(kTree, each.name);
        if (header.code != TVN_ENDLABELEDIT)
            return DialogPage::OnNotify(wParam, lParam, result);
        *result = TRUE;
        return TRUE;
    }

    void Say(UINT id, const char* notification)
    {
        // Controls created before kSaid may already send notifications; those are dropped.
        auto said = static_cast<CListBox*>(GetDlgItem(kSaid));
        if (!said)
            return;
        CString line;
        line.Format("%d  %s", id, notification);
        // AddString returns the index of the new line, and scrolling to it keeps the latest one in
        // view.
        said->SetTopIndex(said->AddString(line));
    }

    void Fill()
    {
        // Make sends the font only to controls from the tables, so these two get it here.
        m_colours.SetFont(&m_font);
        m_colourButton.SetFont(&m_font);
        for (const char* name : kNames) {
            SendDlgItemMessage(kStocks, LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(name));
            SendDlgItemMessage(kSeveral, LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(name));
            for (const UINT combo : {kTyped, kChosen, kDisabledCombo})
                SendDlgItemMessage(combo, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(name));
        }
        for (const char* name : kColourNames)
            m_colours.AddString(name);
        m_colours.SetCurSel(0);
        // A selection set by message sends no CBN_SELCHANGE, so this does not show up in the list
        // of notifications.
        for (const UINT combo : {kTyped, kChosen, kDisabledCombo})
            SendDlgItemMessage(combo, CB_SETCURSEL, 0, 0);
        // kStocks is not sorted, so index 2 is kNames[2]. In kSeveral LBS_SORT decides which names
        // stand at 1 and 3. A list with multiple selection needs LB_SETSEL, as LB_SETCURSEL works
        // only for single selection.
        SendDlgItemMessage(kStocks, LB_SETCURSEL, 2, 0);
        SendDlgItemMessage(kSeveral, LB_SETSEL, TRUE, 1);
        SendDlgItemMessage(kSeveral, LB_SETSEL, TRUE, 3);
        // 1 is checked and 2 is the undetermined third state. Each radio group gets exactly one
        // checked button.
        for (const auto& [button, check] :
             {std::pair {kCheck, 1u}, {kThird, 2u}, {kDisabledCheck, 1u}, {kDay, 1u}, {kBuy, 1u}})
            CheckDlgButton(button, check);
        SendDlgItemMessage(kPicture, STM_SETICON, reinterpret_cast<WPARAM>(::LoadIcon(nullptr, IDI_ASTERISK)));
        for (const UINT bar : {kAcross, kDown}) {
            // A scroll bar's highest position is nMax - nPage + 1, here 109 - 10 + 1 = 100. The
            // page of 10 and the limit of 100 appear again in Scroll and must agree with it.
            const SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE | SIF_POS, 0, 109, 10, 30, 0};
            ::SetScrollInfo(::GetDlgItem(m_hWnd, bar), SB_CTL, &info, TRUE);
        }
        SetDlgItemText(kValue, "30%");
        // BS_DEFPUSHBUTTON gives only the look; this message names the button that Enter presses.
        SendMessage(DM_SETDEFID, kDefault);
    }

    BOOL OnCommand(WPARAM wParam, LPARAM lParam) override
    {
        // Stays empty when a command comes without a control handle, and then matches no row of
        // the table.
        char type[32] = "";
        ::GetClassName(reinterpret_cast<HWND>(lParam), type, sizeof type);
        // kSaid is left out so that the list does not report on itself. The base class gets the
        // command in either case.
        for (const auto& each : kNotifications)
            if (LOWORD(wParam) != kSaid && each.code == HIWORD(wParam) && !strcmp(each.type, type))
                Say(LOWORD(wParam), each.name);
        return DialogPage::OnCommand(wParam, lParam);
    }

    // Both bars and the progress bar show the same value.
    void OnHScroll(UINT code, UINT, CScrollBar* from) { Scroll(code, from); }
    void OnVScroll(UINT code, UINT, CScrollBar* from) { Scroll(code, from); }
    // A scroll bar control does not move its own thumb: until SetScrollPos is called, it falls
    // back to the old position.
    void Scroll(UINT code, CScrollBar* from)
    {
        // SIF_ALL also fetches nTrackPos, the position of the thumb while it is dragged. A null
        // pointer means that the message came from a scroll bar of the window itself.
        SCROLLINFO info {sizeof info, SIF_ALL};
        if (!from || !::GetScrollInfo(from->m_hWnd, SB_CTL, &info))
            return;
        int to = info.nPos;
        switch (code) {
        // The horizontal codes have the same values, SB_LINELEFT being SB_LINEUP and so on, so one
        // switch serves both directions. A code not listed, such as SB_ENDSCROLL, leaves the
        // position as it is.
        case SB_LINEUP: --to; break;
        case SB_LINEDOWN: ++to; break;
        case SB_PAGEUP: to -= 10; break;
        case SB_PAGEDOWN: to += 10; break;
        case SB_TOP: to = 0; break;
        case SB_BOTTOM: to = 100; break;
        case SB_THUMBTRACK: to = info.nTrackPos; break;
        }
        // A page down from 95 gives 105 and ends at 100.
        to = std::clamp(to, 0, 100);
        for (const UINT bar : {kAcross, kDown})
            ::SetScrollPos(::GetDlgItem(m_hWnd, bar), SB_CTL, to, TRUE);
        CString text;
        text.Format("%d%%", to);
        SetDlgItemText(kValue, text);
        m_progress.SetPos(to);
    }

    DECLARE_MESSAGE_MAP()

    ColourCombo m_colours;
    ColourButton m_colourButton;
    CTreeCtrl m_tree;
    // The tree only refers to the image list and does not own it, so it has to live as long as the
    // page.
    CImageList m_images;
    CProgressCtrl m_progress;
};

// Only the message handlers need entries; OnCommand and OnNotify are virtual and are reached
// without one.
BEGIN_MESSAGE_MAP(Gallery, DialogPage)
    ON_WM_CREATE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
END_MESSAGE_MAP()

const Page page("Gallery", "基本控件", OpenPage<Gallery>, {1320, 612});
}
