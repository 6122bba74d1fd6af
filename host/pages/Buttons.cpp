// Buttons of every kind in their states, and tool bars with pictures in true colour. What they tell the page appears at
// the bottom.
#include "Page.h"

#include "RegisteredMessages.h"
#include "buttons/HyperButtonEx.h"
#include "buttons/TrueColorToolBar.h"
#include "buttons/WinXPButtonST.h"
#include "buttons/XButton.h"
#include "buttons/XPStyleButtonST.h"
#include "drawing/Selected.h"
#include "drawing/ThemeHelper.h"

#include "afxdlgs.h"

namespace {

constexpr COLORREF kSky = RGB(216, 231, 250);

// Numbers in resources/resources.list.
constexpr UINT kTools = 100, kHotTools = 101, kDisabledTools = 102, kOrders = 120;
// Counts on from 110, so kHelp is 119. A new icon in the middle would shift those after it away
// from their numbers in the resource list.
enum Icon : int { kBuy = 110, kSell, kUndo, kStar, kChart, kSheet, kAlarm, kLock, kSettings, kHelp };

// One list in three roles: index 0 belongs to command 201 and index 13 to 214, and the same index
// is that of the picture. A name that is added or moved needs its picture and command at the same
// place.
constexpr const char* kToolNames[] = {"买入", "卖出", "撤单", "查询", "刷新", "自选", "K线",
                                      "报表", "打印", "预警", "锁定", "设置", "帮助", "标记颜色"};
constexpr UINT kFirstTool = 201, kMarkTool = 214;

// A frame that the page only paints. The controls are not its children; they are placed in the
// coordinates of the page, so moving a card means moving what stands on it.
struct Card
{
    const char* title;
    CRect place;
};
const Card kCards[] = {{"下单", {24, 52, 444, 292}},
                       {"图标和文字", {464, 52, 884, 292}},
                       {"外观", {904, 52, 1296, 292}},
                       {"链接和透明按钮", {24, 310, 444, 494}},
                       {"选项和分组", {464, 310, 884, 494}},
                       {"工具栏上的状态", {904, 310, 1296, 494}},
                       {"按钮告诉页面什么", {24, 512, 1296, 876}}};
constexpr int kBarHeight = 34;

// OnCreate makes all controls, and from then on the page only listens. Ordinary commands reach
// OnCommand, the registered messages of the buttons reach Tell, and both end in Say, which adds a
// line to the list at the bottom. The buttons made in the cards belong to m_buttons.
class Buttons : public DialogPage
{
    int OnCreate(LPCREATESTRUCT create)
    {
        // Returning -1 makes Windows give up the creation, so no control is made on a page that
        // failed.
        if (DialogPage::OnCreate(create) == -1)
            return -1;
        MakeToolBars();
        MakeOrderButtons();
        MakePictureButtons();
        MakeLooks();
        MakeLinks();
        MakeChoices();
        // Made after the buttons; anything they send while they are being set up finds no list
        // yet, and Say drops it. Its id 999 lies just outside the range of the message map.
        m_said.Create(WS_CHILD | WS_VISIBLE | WS_VSCROLL | LBS_NOINTEGRALHEIGHT, CRect(40, 546, 1280, 864), this, 999);
        m_said.SetFont(&m_font);
        m_said.SetItemHeight(0, 18);
        Say("点击任何一个按钮, 它发出的消息出现在这里。");
        return 0;
    }

    template <class Button> Button& Add(const char* text, UINT id, const CRect& place, DWORD style = 0)
    {
        auto made = std::make_unique<Button>();
        Button& button = *made;
        // Named with its class, because a button type can have a Create of its own that takes
        // other arguments and would hide this one.
        button.CButton::Create(text, WS_CHILD | WS_VISIBLE | WS_TABSTOP | style, place, this, id);
        button.SetFont(&m_font);
        // Moves only the pointer. The button stays where it is, so the returned reference remains
        // good when the vector grows, for as long as the page keeps the button.
        m_buttons.push_back(std::move(made));
        return button;
    }

    // Takes a position and a size, while the rectangles in kCards are given by their corners.
    static CRect At(int x, int y, int width, int height) { return {CPoint(x, y), CSize(width, height)}; }

    // --- tool bars ---
    static void AttachPictures(CXTrueColorToolBar& bar)
    {
        // As many pictures as names in each of the three strips. OnCommand counts on this when it
        // uses the number of a picture to find a name.
        const int count = int(std::size(kToolNames));
        bar.SetImageDimensions(24, 24);
        bar.AttachToolbarImages(kTools, count, CXTrueColorToolBar::kNormal);
        bar.AttachToolbarImages(kHotTools, count, CXTrueColorToolBar::kHot);
        bar.AttachToolbarImages(kDisabledTools, count, CXTrueColorToolBar::kDisabled);
    }

    void MakeToolBars()
    {
        m_tools.CreateEx(this);
        m_tools.LoadToolBar(kTools);
        AttachPictures(m_tools);
        m_tools.CreateTemplate(0x010000);
        m_tools.SetColorButton(kMarkTool, kRise);
        m_tools.MoveWindow(8, 2, 1300, kBarHeight - 4);

        m_tips.Create(this, TTS_ALWAYSTIP);
        // A tip belongs to a rectangle of the bar, not to a button, so this must come after the
        // bar has its buttons and its place; if they move later, the tips have to be set again.
        // CommandToIndex is asked because a separator would take up an index as well.
        for (int i = 0; i < int(std::size(kToolNames)); ++i) {
            CRect area;
            m_tools.GetItemRect(m_tools.CommandToIndex(kFirstTool + i), area);
            m_tips.AddTool(&m_tools, kToolNames[i], area, kFirstTool + i);
        }

        // The second call passes no style, and that is how MakeStates knows on which bar to put
        // the list.
        MakeStates(m_flat, TBSTYLE_FLAT, 350);
        MakeStates(m_raised, 0, 414);
    }

    // Usable and not, marked, and three of which one is marked; a list stands on the last gap.
    void MakeStates(CXTrueColorToolBar& bar, DWORD style, int y)
    {
        bar.CreateEx(this, style, WS_CHILD | WS_VISIBLE, CRect(), y);
        AttachPictures(bar);
        // Picture, command, state and style. For a separator the first number is its width, which
        // makes the last gap 104 wide. The three buttons of the CHECKGROUP style stand next to
        // each other between separators, so pressing one releases the others.
        const TBBUTTON buttons[] = {{0, 401, TBSTATE_ENABLED, TBSTYLE_BUTTON},
                                    {1, 402, 0, TBSTYLE_BUTTON},
                                    {0, 0, 0, TBSTYLE_SEP},
                                    {5, 403, TBSTATE_ENABLED | TBSTATE_CHECKED, TBSTYLE_CHECK},
                                    {9, 404, TBSTATE_ENABLED, TBSTYLE_CHECK},
                                    {0, 0, 0, TBSTYLE_SEP},
                                    {6, 405, TBSTATE_ENABLED | TBSTATE_CHECKED, TBSTYLE_CHECKGROUP},
                                    {7, 406, TBSTATE_ENABLED, TBSTYLE_CHECKGROUP},
                                    {3, 407, TBSTATE_ENABLED, TBSTYLE_CHECKGROUP},
                                    {104, 0, 0, TBSTYLE_SEP}};
        bar.AddButtons(int(std::size(buttons)), buttons);
        bar.MoveWindow(920, y, 360, 32);
        // There is only one m_period, so only the bar without a style goes on to create it.
        if (style)
            return;
        CRect gap;
        // Index 9 is the wide separator at the end of the array. Any button added before it
        // changes this number.
        bar.GetItemRect(9, gap);
        // In by 8 at the left and 5 at the top, and 120 further down: the height given to a
        // drop-down list includes the part that opens.
        gap.DeflateRect(8, 5, 0, -120);
        m_period.Create(WS_CHILD | WS_VISIBLE | CBS_DROPDOWNLIST, gap, &bar, 408);
        m_period.SetFont(&m_font);
        for (const char* period : {"日线", "周线", "月线"})
            m_period.AddString(period);
        m_period.SetCurSel(0);
    }

    // --- the cards, from left to right ---
    static void SetPicture(CButtonST& button, Icon icon, int side, int atRest = CButtonST::kNone)
    {
        // The same icon serves both states unless atRest says otherwise; with kGrey the button has
        // its colours only under the pointer. The side is both width and height.
        button.SetIcon(icon, side, side, atRest, side, side);
    }

    static void LieOnCard(CButtonST& flat)
    {
        // The same white with which Draw fills the cards, so that the button has no visible ground
        // until the pointer is on it.
        flat.SetColor(CButtonST::kBack, kWhite);
        flat.SetColor(CButtonST::kBackFocus, kWhite);
        flat.SetColor(CButtonST::kBackHot, kSky);
        flat.DrawFlatFocus(); // the keys reach it, too
    }

    void MakeOrderButtons()
    {
        const auto order = [&](const char* text, UINT id, int x, Icon icon, COLORREF colour) {
            auto& button = Add<CButtonST>(text, id, At(x, 92, 184, 56));
            button.SetFlat(FALSE);
            SetPicture(button, icon, 32);
            // Counts on the constants of CButtonST standing in pairs, with the text colour of a
            // state right after its background. All three states get the same colours, so that an
            // order button stays red or green under the pointer, too.
            for (const BYTE back : {CButtonST::kBack, CButtonST::kBackFocus, CButtonST::kBackHot}) {
                button.SetColor(back, colour);
                button.SetColor(back + 1, kWhite);
            }
        };
        order("买入 浦发银行", 501, 44, kBuy, kRise);
        order("卖出 浦发银行", 502, 240, kSell, kFall);

        auto& cancel = Add<CButtonST>("撤单", 503, At(44, 168, 88, 32));
        SetPicture(cancel, kUndo, 24);
        LieOnCard(cancel);
        cancel.SetTooltipText("撤销最后一笔委托");

        // The automatic check box style lets the button change its own state at each click; the
        // page sets only the first one.
        auto& price = Add<CButtonST>("锁定价格", 504, At(140, 168, 112, 32), BS_AUTOCHECKBOX);
        SetPicture(price, kLock, 24, CButtonST::kGrey);
        price.SetCheck(1);
        LieOnCard(price);
        price.EnableBalloonTooltip();
        price.SetTooltipText("按下后, 行情变化时委托价格不变。再点一次取消。");

        auto& more = Add<CButtonST>("委托方式...", 505, At(260, 168, 164, 32));
        SetPicture(more, kSettings, 24);
        // With the window of the page as the target, the chosen item arrives in OnCommand. It has
        // no button of its own there and is therefore reported under the general word for a menu.
        more.SetMenu(kOrders, m_hWnd);
        more.SetFlat(FALSE);

        auto& closed = Add<CButtonST>("休市", 506, At(44, 216, 184, 56), WS_DISABLED);
        closed.SetFlat(FALSE);
        SetPicture(closed, kBuy, 32);
        auto& first = Add<CButtonST>("确认委托", 507, At(240, 216, 184, 56), BS_DEFPUSHBUTTON);
        first.SetFlat(FALSE);
        SetPicture(first, kChart, 32);
    }

    void MakePictureButtons()
    {
        constexpr const char* kWhere[] = {"图标在左", "图标在上", "图标在右"};
        // The remainder gives the column and the quotient the row: button 4 stands at 588, 156, in
        // the second row, which is disabled.
        for (int i = 0; i < 6; ++i) {
            auto& button = Add<CButtonST>(kWhere[i % 3], 510 + i, At(484 + i % 3 * 104, 92 + i / 3 * 64, 96, 56),
                                          i < 3 ? 0 : WS_DISABLED);
            button.SetFlat(FALSE);
            LieOnCard(button);
            SetPicture(button, kAlarm, 24);
            // The index is used directly as the alignment, so the order of kWhere must follow the
            // numbers for left, above and right.
            button.SetAlign(BYTE(i % 3));
        }
        for (int i = 0; i < 2; ++i) { // a button that is all picture, with its number on it
            // Created without a size. SizeToContent comes after the picture and the alignment,
            // because these decide how large the content is.
            auto& count = Add<CButtonST>("3", 516 + i, At(820, 104 + i * 64, 0, 0), i ? WS_DISABLED : 0);
            LieOnCard(count);
            SetPicture(count, kAlarm, 32);
            count.SetAlign(CButtonST::kOver);
            count.SizeToContent();
            count.SetTooltipText("3 条预警");
        }
        constexpr Icon kIcons[] = {kStar, kAlarm, kChart, kSheet, kSettings, kHelp};
        for (int i = 0; i < 6; ++i) { // grey until the pointer comes
            auto& flat = Add<CButtonST>("", 520 + i, At(484 + i * 64, 228, 56, 48));
            SetPicture(flat, kIcons[i], 32, CButtonST::kGrey);
            LieOnCard(flat);
            flat.SetTooltipText("鼠标移到按钮上时显示彩色");
        }
    }

    void MakeLooks()
    {
        const auto outlined = [&](const char* text, UINT id, const CRect& place, BOOL rounded, DWORD style = 0) {
            auto& button = Add<CWinXPButtonST>(text, id, place, style);
            button.SetRounded(kBlue, rounded);
            SetPicture(button, kStar, 24);
            LieOnCard(button);
        };
        outlined("圆角边框", 530, At(924, 92, 112, 36), TRUE);
        outlined("直角边框", 531, At(1044, 92, 112, 36), FALSE);
        outlined("禁用", 532, At(1164, 92, 112, 36), TRUE, WS_DISABLED);

        auto& themed = Add<CXPStyleButtonST>("系统样式", 533, At(924, 144, 112, 36));
        // The helper is handed over by address. It is a member declared before m_buttons, so it is
        // destroyed after the button that uses it.
        themed.SetThemeHelper(&m_styles);
        themed.SetFlat(FALSE);
        auto& framed = Add<CButtonST>("带焦点框", 534, At(1044, 144, 112, 36));
        LieOnCard(framed);
        auto& down = Add<CButtonST>("向下移动", 535, At(1164, 144, 112, 36));
        down.SetPressedStyle(1);
        down.SetFlat(FALSE);

        constexpr COLORREF kShades[] = {RGB(31, 86, 160), RGB(120, 80, 170), RGB(190, 110, 20)};
        constexpr const char* kNames[] = {"沪深", "港股", "期货"};
        for (int i = 0; i < 3; ++i) { // each state a little lighter
            auto& tinted = Add<CButtonST>(kNames[i], 536 + i, At(924 + i * 120, 200, 112, 40));
            for (const BYTE back : {CButtonST::kBack, CButtonST::kBackFocus, CButtonST::kBackHot}) {
                tinted.SetColor(back, kShades[i]);
                tinted.SetColor(back + 1, kWhite);
            }
            // Only the background under the pointer is shifted; at rest and with the focus the
            // button keeps its plain shade.
            tinted.OffsetColor(CButtonST::kBackHot, 40);
            tinted.DrawFlatFocus();
        }
    }

    void MakeLinks()
    {
        auto& site = Add<CHyperButtonEx>("交易所网站", 540, At(44, 348, 120, 24));
        site.SetUnderline(TRUE);
        site.SetHoverText(kRise);
        auto& back = Add<CHyperButtonEx>("返回", 541, At(180, 348, 90, 24));
        back.SetBitmap(4014, 4014, TRUE, 0xC0C0C0, 0);
        back.IsTransparent(TRUE);
        auto& disabled = Add<CHyperButtonEx>("暂无公告", 542, At(290, 348, 120, 24), WS_DISABLED);
        disabled.SetBitmap(10012, 10012, TRUE, 0xC0C0C0, 0);
        disabled.IsTransparent(TRUE);

        // What the page paints shines through these.
        constexpr Icon kIcons[] = {kChart, kStar, kAlarm, kHelp};
        constexpr const char* kNames[] = {"走势", "自选", "预警", "帮助"};
        // The four stand from x 52 to 418 and y 390 to 462, inside the coloured band that Draw
        // paints from 44, 384 to 424, 468. Outside it their white text would lie on a white card.
        for (int i = 0; i < 4; ++i) {
            auto& clear = Add<CButtonST>(kNames[i], 543 + i, At(52 + i * 94, 390, 84, 72));
            SetPicture(clear, kIcons[i], 32);
            clear.SetAlign(CButtonST::kAbove);
            clear.DrawTransparent();
            clear.DrawFlatFocus();
            clear.SetColor(CButtonST::kText, kWhite);
            clear.SetColor(CButtonST::kTextHot, RGB(255, 230, 120));
            clear.SetColor(CButtonST::kTextFocus, kWhite);
            // Only the last of the four opens an address; the others just report their click.
            if (kIcons[i] != kHelp)
                continue;
            clear.SetURL("https://www.sse.com.cn/");
            clear.SetTooltipText("在浏览器中打开上交所网站");
        }
    }

    void MakeChoices()
    {
        // Add does not serve here, since the Create of CXButton also wants the kind. All of them
        // get the id 0, so they can be told apart only by the window that comes with their
        // messages.
        const auto choice = [&](const char* text, XButtonType kind, DWORD style, const CRect& place, COLORREF colour) {
            auto made = std::make_unique<CXButton>();
            made->Create(text, WS_CHILD | WS_VISIBLE | WS_TABSTOP | style, place, this, 0, kind);
            made->SetFont(&m_font);
            made->SetBkColor(kWhite);
            made->SetTextColor(colour);
            m_buttons.push_back(std::move(made));
            // The local pointer is empty after the move, so the button is fetched from the vector,
            // which owns it now.
            return m_buttons.back().get();
        };
        constexpr const char* kChecks[] = {"自动刷新", "声音提示", "大单提示"};
        constexpr const char* kSides[] = {"买入", "卖出", "融资买入"};
        constexpr COLORREF kColours[] = {kRise, kFall, kBlue};
        // Each check box starts a group, as none depends on another. The first and the third are
        // checked, and the third is disabled as well, to show that state.
        for (int i = 0; i < 3; ++i)
            choice(kChecks[i], XBUTTON_CHECK, BS_AUTOCHECKBOX | WS_GROUP | (i == 2 ? WS_DISABLED : 0),
                   At(484, 350 + i * 28, 120, 20), kInk)
                ->SendMessage(BM_SETCHECK, i != 1);
        // Only the first one has WS_GROUP. It opens the group within which the automatic radio
        // buttons release each other.
        for (int i = 0; i < 3; ++i) // one after the other, so that the arrow keys go from one to the next
            choice(kSides[i], XBUTTON_RADIO, BS_AUTORADIOBUTTON | (i ? 0 : WS_GROUP), At(624, 350 + i * 28, 120, 20),
                   kColours[i])
                ->SendMessage(BM_SETCHECK, i == 0);
        // WS_GROUP here closes the group of the radio buttons; without it, this button would still
        // belong to them.
        choice("普通按钮", XBUTTON_PUSH, WS_GROUP, At(764, 348, 100, 26), kInk);
        choice("彩色文字", XBUTTON_PUSH, 0, At(764, 384, 100, 26), kRise);
        choice("禁用", XBUTTON_PUSH, WS_DISABLED, At(764, 418, 100, 26), kInk);
    }

    // --- what they tell ---
    void Say(const CString& line)
    {
        // AddString gives the index of the new line, and scrolling to it keeps the latest message
        // in view. Before the list exists, lines are dropped.
        if (m_said.m_hWnd)
            m_said.SetTopIndex(m_said.AddString(line));
    }

    void OnCommand(UINT id)
    {
        CString text = "菜单", line;
        TBBUTTON tool;
        // From the most definite to the least: a tool by its number, a button of the two smaller
        // bars by its picture, a control by its text, and what is left is the menu. Both smaller
        // bars have the same commands, so asking m_flat is enough: 406 has picture 7, which is the
        // name 报表.
        if (id >= kFirstTool && id <= kMarkTool)
            text = kToolNames[id - kFirstTool];
        else if (m_flat.GetButton(m_flat.CommandToIndex(id), &tool))
            text = kToolNames[tool.iBitmap];
        else if (const CWnd* button = GetDlgItem(id))
            button->GetWindowText(text);
        line.Format("WM_COMMAND %u  %s", id, LPCSTR(text));
        // Written before the colour dialog opens, so that the line can be read while the dialog
        // waits.
        Say(line);
        if (id == kMarkTool)
            ChooseMark();
    }

    void ChooseMark()
    {
        CColorDialog dialog(m_tools.GetColorButton(), CC_FULLOPEN, this);
        // After a cancel the button keeps its colour.
        if (dialog.DoModal() == IDOK)
            m_tools.SetColorButton(kMarkTool, dialog.GetColor());
    }

    LRESULT Tell(const char* message, WPARAM checked, LPARAM window)
    {
        CString text, line;
        // The handle is the only key to the sender, since the check boxes and radio buttons share
        // the id 0.
        CWnd::FromHandle(reinterpret_cast<HWND>(window))->GetWindowText(text);
        line.Format("%s  %s  %s", message, LPCSTR(text), checked ? "选中" : "");
        Say(line);
        return 0;
    }
    // A plain button has no state to report, so 0 is passed and the end of the line stays empty.
    LRESULT OnButton(WPARAM, LPARAM window) { return Tell("BUTTON_CLICKED", 0, window); }
    LRESULT OnCheck(WPARAM checked, LPARAM window) { return Tell("CHECK_CLICKED", checked, window); }
    LRESULT OnRadio(WPARAM checked, LPARAM window) { return Tell("RADIO_CLICKED", checked, window); }

    // --- the page itself ---
    void Draw(CDC& dc, CRect client) override
    {
        // From back to front: the paper over everything, the strip behind the tool bar, the cards,
        // and at last the band on one of them.
        dc.FillSolidRect(client, kPaper);
        dc.FillSolidRect(0, 0, client.right, kBarHeight, GetSysColor(COLOR_BTNFACE));
        {
            CPen line(PS_SOLID, 1, kLine);
            CBrush card(kWhite);
            // Declared after the pen and the brush, so these selections end first at the closing
            // brace. GDI must not lose a pen or a brush while it is still selected.
            const Selected pen(&dc, &line), brush(&dc, &card);
            dc.SetBkMode(TRANSPARENT);
            dc.SetTextColor(kQuiet);
            for (const Card& each : kCards) {
                dc.RoundRect(each.place, CPoint(12, 12));
                dc.TextOut(each.place.left + 16, each.place.top + 12, each.title);
            }
        }
        // Two opposite corners with 16 bits for each colour, so the usual value stands in the
        // upper byte: 0x1F00, 0x5600, 0xA000 is RGB 31, 86, 160. The colour runs from the left
        // corner to the right one.
        TRIVERTEX corners[] = {{44, 384, 0x1F00, 0x5600, 0xA000, 0}, {424, 468, 0x7800, 0x5000, 0xAA00, 0}};
        GRADIENT_RECT band {0, 1};
        GradientFill(dc, corners, 2, &band, 1, GRADIENT_FILL_RECT_H);
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        // The tip control sees the mouse over the tool bar only through the messages passed on
        // here, before the page handles them.
        m_tips.RelayEvent(message);
        return DialogPage::PreTranslateMessage(message);
    }
    DECLARE_MESSAGE_MAP()

    CThemeHelperST m_styles;
    CXTrueColorToolBar m_tools, m_flat, m_raised;
    CToolTipCtrl m_tips;
    CComboBox m_period;
    // Pointers to the common base keep all kinds in one list; the virtual destructor of CObject
    // lets each be deleted as what it is.
    std::vector<std::unique_ptr<CButton>> m_buttons;
    CListBox m_said;
};

// The range begins with the first tool and ends at 998. The list with 999 and the buttons with id
// 0 stay outside it; the latter are heard through the registered messages.
BEGIN_MESSAGE_MAP(Buttons, DialogPage)
    ON_WM_CREATE()
    ON_COMMAND_RANGE(kFirstTool, 998, OnCommand)
    ON_REGISTERED_MESSAGE(BUTTON_CLICKED, OnButton)
    ON_REGISTERED_MESSAGE(CHECK_CLICKED, OnCheck)
    ON_REGISTERED_MESSAGE(RADIO_CLICKED, OnRadio)
END_MESSAGE_MAP()

const Page page("Buttons", "按钮与工具栏", OpenPage<Buttons>, {1304, 700});
}
