// An order form, made and read through the container. What is sent shows beside it, below what is offered of the
// chosen security. F8 or the last button opens a quick order of it in a dialog.
#include "Colours.h"
#include "ContainerPage.h"
#include "OrderList.h"
#include "Page.h"
#include "controls/TextProgressCtrl.h"
#include "controls/colourpicker/ColourPicker.h"
#include "controls/combos/CheckComboBox.h"
#include "controls/numeric/NumericEdit.h"

namespace {

constexpr const char* kAccounts[] = {"普通账户", "融资融券", "港股通"};
constexpr int kMost = 10000; // lots

// Buys or sells at any price.
class QuickOrder : public CDialog
{
public:
    QuickOrder(CWnd* parent, Exchange& exchange, size_t security)
        : CDialog(120, parent), m_exchange(exchange), m_security(security)
    {
    }

private:
    enum { Side = 101, Count, Accounts, Mark, Share };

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
        const Security& s = m_exchange[m_security];
        SetWindowText("快速下单  " + CString(s.name.c_str()) + " " + s.code.c_str());
        for (const char* side : {"买入", "卖出"})
            SendDlgItemMessage(Side, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(side));
        SendDlgItemMessage(Side, CB_SETCURSEL, 0);

        constexpr DWORD kShown = WS_CHILD | WS_VISIBLE | WS_TABSTOP;
        m_count.Create(kShown | NUMEDIT_SPIN | NUMEDIT_POPUP | NUMEDIT_METER, Place(Count), this, Count);
        m_count.SetFont(GetFont());
        m_count.SetRange(1, kMost);
        m_count.SetPos(1, FALSE);
        CRect accounts = Place(Accounts);
        accounts.bottom += 120;
        m_accounts.Create(kShown | WS_VSCROLL | CBS_HASSTRINGS, accounts, this, Accounts);
        m_accounts.SetFont(GetFont());
        for (const char* account : kAccounts)
            m_accounts.AddString(account);
        m_mark.Create("", kShown, Place(Mark), this, Mark);
        m_mark.SetColour(RGB(255, 0, 0));
        m_share.Create(WS_CHILD | WS_VISIBLE, Place(Share), this, Share);
        m_share.SetPos(ShareOf(s));
        const CWnd* last = GetDlgItem(Side);
        for (CWnd* field : {static_cast<CWnd*>(&m_count), static_cast<CWnd*>(&m_accounts),
                            static_cast<CWnd*>(&m_mark)}) { // in the order of Tab
            field->SetWindowPos(last, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
            last = field;
        }
        m_count.SetFocus();
        return FALSE;
    }
    int ShareOf(const Security& s) // of all that the trader holds, in percent
    {
        double all = 1;
        for (const size_t security : m_exchange.Held())
            all += m_exchange[security].held * m_exchange[security].price;
        return static_cast<int>(100 * s.held * s.price / all);
    }
    void OnOK() override
    {
        const bool buys = SendDlgItemMessage(Side, CB_GETCURSEL) == 0;
        CString refusal;
        if (!m_count.ShowsPos())
            refusal.Format("数量须为 1 至 %d 手", kMost);
        else
            refusal = m_exchange.Send({m_security, buys, 0, m_count.GetPos() * Exchange::kLot}).c_str();
        if (refusal.IsEmpty())
            return CDialog::OnOK();
        MessageBox(refusal, "快速下单", MB_OK | MB_ICONEXCLAMATION);
        m_count.SetFocus();
        ::SendMessage(::GetFocus(), EM_SETSEL, 0, -1); // what is typed next replaces it
    }

    Exchange& m_exchange;
    const size_t m_security;
    CNumericEdit m_count;
    CCheckComboBox m_accounts;
    CColourPicker m_mark;
    CTextProgressCtrl m_share;
};

class OrderForm : public ContainerPage
{
    static constexpr int kLeft = 24, kFields = 100, kTop = 56, kRow = 36, kWidth = 220,
                         kRight = kFields + kWidth + kLeft, kGap = 12, kTitle = 28;

    void Build() override
    {
        m_page->SetBkClr(kPaper);
        m_page->AddBkRegion(CRect(12, 12, kRight, kTop + 12 * kRow), kWhite, kWhite, 0);
        m_page->AddLine(CPoint(12, 12), CPoint(kRight, 12), kBlue, 2, PS_SOLID);
        m_page->AddBkText("委托下单", CRect(kLeft, 20, kRight - 12, 46), "宋体", -16, kBlue, true, false, false, 0);

        m_page->ComboTree_AddWnd(kFields, Row("选自"), kWidth, 22, m_tree, false);
        for (const size_t security : m_exchange->Watched())
            m_page->ComboTree_AddString(m_tree, "自选股/" + NameOf(security));
        for (const size_t security : m_exchange->Held())
            m_page->ComboTree_AddString(m_tree, "持仓/" + NameOf(security));
        m_page->Combo_AddWnd(kFields, Row("证券"), kWidth, 16, m_name, false);
        for (const size_t security : m_exchange->Watched())
            m_page->Combo_AddString(m_name, NameOf(security));
        m_page->Combo_SetItemHeight(m_name, 0, 16);
        m_page->Combo_EnableEditChangeMsg(m_name, true);
        const int side = Row("方向");
        for (const bool buys : {true, false}) {
            int& button = buys ? m_buy : m_sell;
            m_page->Radio_AddWnd(buys ? kFields : kFields + kWidth / 2, side, 80, 22, button, buys ? "买入" : "卖出");
            m_page->Radio_SetGroupID(button, 1);
            m_page->Radio_SetBkColor(button, kWhite);
        }
        m_page->Radio_SetCheck(m_buy, true);
        m_page->Combo_AddWnd(kFields, Row("方式"), kWidth, 16, m_kind, true);
        for (const char* kind : {"限价委托", "市价委托"})
            m_page->Combo_AddString(m_kind, kind);
        m_page->Combo_SetItemHeight(m_kind, 0, 16);
        m_page->Combo_SetCurSel(m_kind, 0);
        m_page->Combo_AddWnd(kFields, Row("价格"), kWidth, 16, m_price, false);
        for (const char* price : {"对手价", "现价", "涨停价", "跌停价"}) // or what is typed
            m_page->Combo_AddString(m_price, price);
        m_page->Combo_SetItemHeight(m_price, 0, 16);
        m_page->Combo_SetCurSel(m_price, 0);
        m_page->Spin_AddWnd(kFields, Row("数量(手)"), kWidth, 26, m_count);
        m_page->Spin_SetRange(m_count, 1, kMost);
        m_page->Spin_SetValue(m_count, 1, false);
        m_page->CheckCombo_AddWnd(kFields, Row("账户"), kWidth, 16, m_accounts, "");
        for (const char* account : kAccounts)
            m_page->CheckCombo_AddString(m_accounts, account);
        m_page->CheckCombo_SetCurSel(m_accounts, 0);
        m_page->DateTime_AddWnd(kFields, Row("有效期"), kWidth, 22, m_until, 0, false);
        m_page->DateTime_AddWnd(kFields, Row("时间"), kWidth, 22, m_time, 2, true);
        const int buttons = Row("");
        m_page->Button_AddWnd(kFields, buttons, 104, 24, m_send, "下单");
        m_page->Button_AddWnd(kFields + kWidth - 104, buttons, 104, 24, m_quick, "快速下单(F8)");

        const int beside = kRight + kGap;
        m_today.Open(m_page, CPoint(beside, 12 + kTitle + OfferList::kHeight + kGap + kTitle), 12);
        const int width = m_today.Size().cx;
        Title(CRect(CPoint(beside, 12), CSize(width, kTitle)), "五档盘口");
        m_offers.Open(m_page, CPoint(beside, 12 + kTitle), width);
        Title(CRect(CPoint(beside, 12 + kTitle + OfferList::kHeight + kGap), CSize(width, kTitle)), "今日委托");
        m_page->RefreshScrollWnd();
        m_page->Combo_SetCurSel(m_name, 0);
        Choose(m_exchange->Watched().front());
        ShowToday();
        Say("请填写委托");
    }
    int Row(const char* label)
    {
        const int y = kTop + kRow * m_rows++;
        m_page->AddBkText(label, CRect(kLeft, y, kFields - 8, y + 22), "宋体", -12, kInk, false, false, false, 0);
        return y;
    }
    void Title(const CRect& place, const char* text)
    {
        m_page->AddBkRegion(place, kWhite, kWhite, 0);
        m_page->AddLine(place.TopLeft(), CPoint(place.right, place.top), kBlue, 2, PS_SOLID);
        m_page->AddBkText(text, CRect(place.left + 12, place.top + 6, place.right, place.bottom), "宋体", -12, kBlue,
                          true, false, false, 0);
    }
    void Say(const std::string& what)
    {
        if (m_said != -1)
            m_page->DeleteBkText(m_said);
        const CRect place(kLeft, kTop + kRow * m_rows + 6, kRight - 12, kTop + kRow * m_rows + 26);
        m_said = m_page->AddBkText(what, place, "宋体", -12, kBlue, false, false, false, 0);
        m_page->InvalidateWnd(false);
    }
    std::string NameOf(size_t security) { return (*m_exchange)[security].code + " " + (*m_exchange)[security].name; }

    // --- the security ---

    void Choose(size_t security)
    {
        m_security = security;
        m_offers.Show((*m_exchange)[security]);
    }
    void ChooseBy(const std::string& text) // its code, and what stands behind it
    {
        const size_t security = m_exchange->Find(text.substr(0, 6));
        if (security == Exchange::kNone)
            return Say("没有这只证券: " + text);
        Choose(security);
        Say("证券: " + NameOf(security));
    }
    void OnComboSelChanged(int id, int, const std::string& text) override
    {
        id == m_name ? ChooseBy(text) : Say("选择: " + text);
    }
    void OnComboEditChange(int id) override
    {
        std::string text;
        m_page->Combo_GetWindowText(id, text);
        if (id == m_name)
            ChooseBy(text);
    }
    void OnComboTreeDblClk(int, const std::string& path) override
    {
        const std::string name = path.substr(path.find('/') + 1);
        if (m_exchange->Find(name.substr(0, 6)) == Exchange::kNone)
            return; // a branch
        if (m_page->Combo_FindString(m_name, -1, name) < 0)
            m_page->Combo_AddString(m_name, name);
        m_page->Combo_SelectString(m_name, -1, name);
        ChooseBy(name);
    }

    // --- sending ---

    void Send()
    {
        std::string name;
        m_page->Combo_GetWindowText(m_name, name);
        const size_t security = m_exchange->Find(name.substr(0, 6));
        if (security == Exchange::kNone)
            return Say("没有这只证券: " + name);
        const bool isMarket = m_page->Combo_GetCurSel(m_kind) == 1;
        const Order order {security, m_page->Radio_GetCheck(m_buy), isMarket ? 0 : Price((*m_exchange)[security]),
                           m_page->Spin_GetValue(m_count) * Exchange::kLot};
        if (!isMarket && !order.price)
            return Say("请填写价格");
        const std::string refusal = m_exchange->Send(order);
        Say(refusal.empty() ? "已报: " + std::string(order.buys ? "买入 " : "卖出 ") + NameOf(order.security) + " "
                                  + std::to_string(order.count) + " 股"
                            : refusal);
        ShowToday();
    }
    double Price(const Security& s) // 0: none
    {
        std::string text;
        m_page->Combo_GetWindowText(m_price, text);
        for (const auto& [name, price] :
             {std::pair("对手价", (m_page->Radio_GetCheck(m_buy) ? s.Ask(0) : s.Bid(0)).price),
              {"现价", s.price},
              {"涨停价", s.Highest()},
              {"跌停价", s.Lowest()}})
            if (text == name)
                return price;
        char* end = nullptr;
        const double typed = strtod(text.c_str(), &end);
        return *end || typed < 0 ? 0 : std::round(typed * 100) / 100;
    }
    void ShowToday()
    {
        std::vector<Order> today = m_exchange->Orders();
        std::ranges::reverse(today); // the newest on top
        m_today.Show(today);
        m_offers.Show((*m_exchange)[m_security]);
    }
    void OnButtonClicked(int id) override { id == m_send ? Send() : OpenQuickOrder(); }
    void OpenQuickOrder()
    {
        if (QuickOrder(this, *m_exchange, m_security).DoModal() == IDOK)
            Say("已报: " + NameOf(m_security));
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        if (message->message != WM_KEYDOWN || message->wParam != VK_F8)
            return CWnd::PreTranslateMessage(message);
        OpenQuickOrder();
        return TRUE;
    }
    int First() override { return m_name; }

    Feed m_exchange {*this, [this](const Feed::Traded&) { ShowToday(); }};
    size_t m_security = 0;
    OrderList m_today {*m_exchange, OrderList::Whole};
    OfferList m_offers;
    int m_rows = 0, m_said = -1;
    int m_tree = -1, m_name = -1, m_buy = -1, m_sell = -1, m_kind = -1, m_price = -1, m_count = -1, m_accounts = -1,
        m_until = -1, m_time = -1, m_send = -1, m_quick = -1;
};

CWnd* create(CWnd* parent)
{
    auto* page = new OrderForm;
    return page->Open(parent) ? page : nullptr;
}
const Page page("OrderForm", "委托下单", create);

}
