// An order form, made and read through the container. What is sent shows beside it, below what is offered of the
// chosen security. F8 or the last button opens a quick order of it in a dialog.
#include "OrderList.h"

#include "controls/TextProgressCtrl.h"
#include "controls/combotree/ComboTree.h"
#include "controls/numeric/NumericEdit.h"

namespace {

// The form builds its fields row by row in the container and keeps their ids; the chosen security
// is held apart in m_security. A choice reaches it through Choose, either from the combo's
// messages or from FollowTree, which polls the tree on each trade and before each order. Both ways
// of ordering fill an Order and pass it to the free function Send, which adds the count and hands
// it to the exchange. An empty answer means that it was accepted, any other is the reason to show.
constexpr int kMost = 10000; // lots

// Why it is refused, or empty. The order is for what stands in the field of lots, also where that is none.
std::string Send(Exchange& exchange, Order& order, CWnd& lots)
{
    // The text is read from the edit itself, so that what was typed is judged as it stands and not
    // as a value the control has corrected.
    CString typed;
    FindInside<CEdit>(lots)->GetWindowText(typed);
    const double count = FigureIn(typed);
    if (count < 1 || count > kMost)
        return LPCSTR(Text("数量须为 1 至 %d 手", kMost));
    // The factor comes before the cast: 1.5 lots become one and a half times kLot, and only a
    // fraction of a share is cut off. A refused count leaves the order's own count as it was.
    order.count = static_cast<int>(count * Exchange::kLot);
    return exchange.Send(order);
}

// Buys or sells at any price.
class QuickOrder : public CDialog
{
public:
    // The order belongs to the caller and must outlive the dialog. OnOK writes side and count into
    // it, so the caller can report them after DoModal.
    QuickOrder(CWnd* parent, Exchange& exchange, Order& order) // its side may change
        : CDialog(120, parent), m_exchange(exchange), m_order(order)
    {
    }

private:
    enum { Side = 101, Count, Share };

    CRect Place(int id)
    {
        CRect place;
        CWnd* const holder = GetDlgItem(id);
        holder->GetWindowRect(place);
        ScreenToClient(place);
        holder->DestroyWindow();
        return place;
    }
    BOOL OnInitDialog() override
    {
        CDialog::OnInitDialog();
        const Security& s = m_exchange[m_order.security];
        SetWindowText(Text("快速下单  %s %s  %s", s.name.c_str(), s.code.c_str(), kAccounts[m_order.account]));
        for (const char* side : {"买入", "卖出"})
            SendDlgItemMessage(Side, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(side));
        SendDlgItemMessage(Side, CB_SETCURSEL, !m_order.buys);

        constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
        m_count.Create(kShown | WS_TABSTOP | NUMEDIT_SPIN | NUMEDIT_POPUP | NUMEDIT_METER, Place(Count), this, Count);
        m_count.SetWindowPos(GetDlgItem(Side), 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE); // in the order of Tab
        m_count.SetFont(GetFont());
        m_count.SetRange(1, kMost);
        m_count.SetPos(1, FALSE);
        m_share.Create(kShown, Place(Share), this, Share);
        m_share.SetPos(ShareOf(s));
        m_count.SetFocus();
        // FALSE tells the dialog manager that the focus is already set; with TRUE it would move it
        // to the first control.
        return FALSE;
    }
    int ShareOf(const Security& s) // of all that the trader holds, in percent
    {
        // Starting at 1 keeps the division valid when nothing is held. It also keeps the result
        // just below the full share: 100 shares at 10.00 as the only holding give 100 * 1000 /
        // 1001, cut to 99.
        double all = 1;
        for (const size_t security : m_exchange.Held())
            all += m_exchange[security].held * m_exchange[security].price;
        return static_cast<int>(100 * s.held * s.price / all);
    }
    void OnOK() override
    {
        // The side is stored before sending, because the exchange judges the whole order. After a
        // refusal the dialog stays open for another try.
        m_order.buys = SendDlgItemMessage(Side, CB_GETCURSEL) == 0;
        const std::string refusal = Send(m_exchange, m_order, m_count);
        if (refusal.empty())
            return CDialog::OnOK();
        MessageBox(refusal.c_str(), "快速下单", MB_OK | MB_ICONEXCLAMATION);
        m_count.SetFocus();
        ::SendMessage(::GetFocus(), EM_SETSEL, 0, -1); // what is typed next replaces it
    }

    Exchange& m_exchange;
    Order& m_order;
    CNumericEdit m_count;
    CTextProgressCtrl m_share;
};

class OrderForm : public ContainerPage
{
    // kRight comes to 100 + 220 + 24 = 344, and the list of dealings begins 12 beyond it.
    static constexpr int kLeft = 24, kFields = 100, kTop = 56, kRow = 36, kWidth = 220,
                         kRight = kFields + kWidth + kLeft;

    void Build() override
    {
        AddCard(*m_page, CRect(12, 12, kRight, kTop + 11 * kRow), "");
        m_page->AddBkText("委托下单", CRect(kLeft, 20, kRight - 12, 46), "宋体", -16, kBlue, true, false, false, 0);

        std::vector<std::string> watched;
        m_page->ComboTree_AddWnd(kFields, Row("选自"), kWidth, 22, m_tree, false);
        // emplace_back returns the new string, so one pass fills the tree and also the list for
        // the combo below. The part before the slash names the branch, which FollowTree cuts off
        // again.
        for (const size_t security : m_exchange->Watched())
            m_page->ComboTree_AddString(m_tree, "自选股/" + watched.emplace_back(NameOf(security)));
        for (const size_t security : m_exchange->Held())
            m_page->ComboTree_AddString(m_tree, "持仓/" + NameOf(security));
        Choice(m_name, "证券", watched, false);
        m_page->Combo_EnableEditChangeMsg(m_name, true);
        const int side = Row("方向");
        for (const bool buys : {true, false}) {
            int& button = buys ? m_buy : m_sell;
            m_page->Radio_AddWnd(buys ? kFields : kFields + kWidth / 2, side, 80, 22, button, buys ? "买入" : "卖出");
            // Sharing one group makes the two buttons exclude each other, so asking m_buy alone is
            // enough to know the side.
            m_page->Radio_SetGroupID(button, 1);
            m_page->Radio_SetBkColor(button, kWhite);
        }
        m_page->Radio_SetCheck(m_buy, true);
        // Price compares these texts literally. A wording changed here must be changed there too,
        // or it would be read as a typed figure.
        Choice(m_price, "价格", {"对手价", "现价", "涨停价", "跌停价", "市价"}, false); // or what is typed
        m_page->Spin_AddWnd(kFields, Row("数量(手)"), kWidth, 26, m_count);
        m_page->Spin_SetRange(m_count, 1, kMost);
        m_page->Spin_SetValue(m_count, 1, false);
        // The position in the list is the account's index in kAccounts, so the order of the lines
        // matters.
        Choice(m_account, "账户", {std::begin(kAccounts), std::end(kAccounts)}, true);
        m_page->DateTime_AddWnd(kFields, Row("有效期"), kWidth, 22, m_until, 0, false);
        m_page->DateTime_AddWnd(kFields, Row("时间"), kWidth, 22, m_time, 2, true);
        const int buttons = Row("");
        m_page->Button_AddWnd(kFields, buttons, 104, 24, m_send, "下单");
        m_page->Button_AddWnd(kFields + kWidth - 104, buttons, 104, 24, m_quick, "快速下单(F8)");
        m_dealings.Open(m_page, CPoint(kRight + 12, 12));
        m_page->RefreshScrollWnd();
        Show();
        Say("请填写委托");
    }
    // Each call takes the next row: the first is at y = 56, the fourth at 56 + 3 * 36 = 164. The
    // calls in Build thus decide the layout.
    int Row(const char* label)
    {
        const int y = kTop + kRow * m_rows++;
        AddText(*m_page, label, CRect(kLeft, y, kFields - 8, y + 22), kInk);
        return y;
    }
    void Choice(int& id, const char* label, const std::vector<std::string>& choices, bool only)
    {
        m_page->Combo_AddWnd(kFields, Row(label), kWidth, 16, id, only);
        for (const std::string& choice : choices)
            m_page->Combo_AddString(id, choice);
        m_page->Combo_SetItemHeight(id, 0, 16);
        m_page->Combo_SetCurSel(id, 0);
    }
    void Say(const std::string& what)
    {
        // The line stands below the rows counted so far, so nothing may be said before Build has
        // made them all. With nine rows it is at 56 + 324 + 6 = 386.
        const CPoint below(kLeft, kTop + kRow * m_rows + 6);
        ContainerPage::Say(m_said, what, CRect(below, CPoint(kRight - 12, below.y + 20)));
    }
    std::string NameOf(size_t security) { return (*m_exchange)[security].code + " " + (*m_exchange)[security].name; }
    std::string TextOf(int combo)
    {
        std::string text;
        m_page->Combo_GetWindowText(combo, text);
        return text;
    }

    // The date fields are reset only when the exchange's day differs from the last one seen.
    // Within a day this can run on every trade without undoing an end the user has set. The first
    // call finds m_day still at its default and so fills them.
    void Show()
    {
        m_dealings.Show(m_security);
        const COleDateTime day = m_exchange->Date();
        if (std::exchange(m_day, day) == day)
            return;
        for (const int field : {m_until, m_time}) // orders are good until the close
            m_page->DateTime_SetDateTime(field, LPCSTR(day.Format("%Y%m%d")), "150000");
    }

    // --- the security ---

    bool Choose(const std::string& text) // its code, and what stands behind it
    {
        // "600000 name" is cut to "600000"; a text without a blank is looked up whole, so a bare
        // code may be typed. If it is unknown, m_security keeps the former security.
        const size_t security = m_exchange->Find(text.substr(0, text.find(' ')));
        if (security == Exchange::kNone)
            return Say("没有这只证券: " + text), false;
        m_security = security;
        Show();
        Say("证券: " + NameOf(security));
        return true;
    }
    void OnComboSelChanged(int id, int, const std::string& text) override
    {
        if (id != m_name)
            return Say("选择: " + text);
        // A path left in the tree would differ from the combo's new text, and the next FollowTree
        // would put the old choice back.
        m_page->ComboTree_SelectString(m_tree, ""); // what was chosen there can be chosen again
        Choose(text);
    }
    void OnComboEditChange(int id) override { OnComboSelChanged(id, -1, TextOf(id)); }
    // The tree tells of no choice but a double click.
    void FollowTree()
    {
        std::string path;
        m_page->ComboTree_GetCurrentTreePath(m_tree, path);
        // Without a slash, find returns npos and npos + 1 is 0, so the name equals the path: that
        // is a branch or no choice at all. While the list is still dropped down the user is only
        // looking, and nothing is taken over.
        const std::string name = path.substr(path.find('/') + 1);
        if (path == name || name == TextOf(m_name) || FindInside<ComboTree>(*this)->GetDroppedState())
            return; // a branch, or nothing new
        // The combo starts with the watched securities only, so one that is merely held has to be
        // added before it can be selected.
        if (m_page->Combo_FindString(m_name, -1, name) < 0)
            m_page->Combo_AddString(m_name, name);
        m_page->Combo_SelectString(m_name, -1, name);
        Choose(name);
    }
    // The tree comes first because a choice there may not have been noticed yet. Then the combo's
    // text decides, and Choose itself tells the user if it is unknown.
    bool HasSecurity() // that the form shows now
    {
        FollowTree();
        return Choose(TextOf(m_name));
    }

    // --- sending ---

    void Send()
    {
        // Every click restarts the interval, even one that is ignored: with 500 ms, clicks at
        // 1000, 1400 and 1800 send one order. The unsigned difference stays right when the tick
        // count wraps to 0.
        const DWORD now = GetTickCount(), before = std::exchange(m_clicked, now);
        if (now - before <= GetDoubleClickTime() || !HasSecurity()) // a double click is one order
            return;
        const double price = Price((*m_exchange)[m_security]);
        const int account = m_page->Combo_GetCurSel(m_account);
        Order order {m_security, m_page->Radio_GetCheck(m_buy), price, 0, account, Until()};
        // The count of 0 above is filled in by this call. The :: is needed because the member of
        // the same name hides the function. The form must hold no other CNumericEdit, as the field
        // is found by its type.
        const std::string refusal = ::Send(*m_exchange, order, *FindInside<CNumericEdit>(*this));
        refusal.empty() ? TellSent(order) : Say(refusal);
    }
    void TellSent(const Order& order)
    {
        Show();
        Say(LPCSTR(Text("已报: %s %s %d 股 %s %s", order.buys ? "买入" : "卖出",
                        (*m_exchange)[order.security].name.c_str(), order.count,
                        order.price ? LPCSTR(Text("%.2f", order.price)) : "市价", kAccounts[order.account])));
    }
    double Price(const Security& s) // 0: any; -1: there is none
    {
        const std::string text = TextOf(m_price);
        // A buyer meets the best ask, a seller the best bid. If that side is empty its price is 0,
        // which would mean any price, so it is turned into -1.
        const Offer offer = m_page->Radio_GetCheck(m_buy) ? s.Ask(0) : s.Bid(0);
        for (const auto& [name, price] : {std::pair("对手价", offer.price ? offer.price : -1),
                                          {"现价", s.price},
                                          {"涨停价", s.Highest()},
                                          {"跌停价", s.Lowest()},
                                          {"市价", 0}})
            if (text == name)
                return price;
        return FigureIn(text.c_str());
    }
    // Each field returns both a date and a time, and one half is dropped. 20240628 splits into
    // 2024, 6 and 28, and 150000 into 15, 0 and 0. atoi reads decimal despite a leading zero, so
    // 090500 gives 9, 5 and 0.
    COleDateTime Until()
    {
        std::string date, time, unused;
        m_page->DateTime_GetDateTime(m_until, date, unused); // 20240628
        m_page->DateTime_GetDateTime(m_time, unused, time);  // 150000
        const int day = atoi(date.c_str()), second = atoi(time.c_str());
        return {day / 10000, day / 100 % 100, day % 100, second / 10000, second / 100 % 100, second % 100};
    }
    // Any id but m_send opens the dialog, so a further button needs a branch of its own.
    void OnButtonClicked(int id) override { id == m_send ? Send() : OpenQuickOrder(); }
    void OpenQuickOrder()
    {
        if (!HasSecurity())
            return;
        // Price 0 stands for any price, the count is filled in by the dialog, and the end is left
        // at its default.
        Order order {m_security, m_page->Radio_GetCheck(m_buy), 0, 0, m_page->Combo_GetCurSel(m_account)};
        if (QuickOrder(this, *m_exchange, order).DoModal() == IDOK)
            TellSent(order);
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        // The key is caught before it reaches the field that has the focus, so it works from
        // anywhere in the form.
        if (message->message != WM_KEYDOWN || message->wParam != VK_F8)
            return ContainerPage::PreTranslateMessage(message);
        OpenQuickOrder();
        return TRUE;
    }
    int First() override { return m_name; }

    // m_security and m_dealings are initialised from this member, and members are initialised in
    // the order of declaration, so it has to stay above them.
    Feed m_exchange {*this, [this](const Feed::Traded&) {
                         FollowTree();
                         Show();
                     }};
    // The watch list must not be empty here, since front() needs a first entry.
    size_t m_security = m_exchange->Watched().front();
    DWORD m_clicked = 0; // when it was last to be sent
    COleDateTime m_day;
    Dealings m_dealings {*m_exchange, OrderList::Whole};
    int m_rows = 0, m_said = -1;
    int m_tree = -1, m_name = -1, m_buy = -1, m_sell = -1, m_price = -1, m_count = -1, m_account = -1, m_until = -1,
        m_time = -1, m_send = -1, m_quick = -1;
};

const Page page("OrderForm", "委托下单", OpenPage<OrderForm>);

}
