// An order form, made and read through the container. F8 or the last button opens a quick order in a dialog.
#include "Colours.h"
#include "ContainerPage.h"
#include "Page.h"
#include "controls/TextProgressCtrl.h"
#include "controls/colourpicker/ColourPicker.h"
#include "controls/combos/CheckComboBox.h"
#include "controls/combotree/ComboTree.h"
#include "controls/numeric/NumericEdit.h"

namespace {

constexpr const char* kSectors[] = {"沪深/金融/银行", "沪深/金融/券商", "沪深/金融/保险", "沪深/能源/煤炭",
                                    "沪深/能源/电力", "沪深/医药",      "港股/科技",      "港股/地产"};
constexpr int kLot = 100, kMost = 1000000;

class QuickOrder : public CDialog
{
public:
    explicit QuickOrder(CWnd* parent) : CDialog(120, parent) {}
    CString said;

private:
    enum { Sector = 101, Count, Accounts, Mark, Quota };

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
        SetWindowText("快速下单");
        m_sector.SetHasCheckboxes(TRUE);
        m_sector.SubclassDlgItem(Sector, this);
        for (const char* sector : kSectors)
            m_sector.AddString(sector);
        m_sector.SetDroppedHeight(160);
        m_sector.SelectString("沪深/医药", nullptr);

        constexpr DWORD kShown = WS_CHILD | WS_VISIBLE | WS_TABSTOP;
        m_count.Create(kShown | NUMEDIT_SPIN | NUMEDIT_POPUP | NUMEDIT_METER, Place(Count), this, Count);
        m_count.SetFont(GetFont());
        m_count.SetRange(0, kMost);
        m_count.SetPos(kLot, FALSE);
        CRect accounts = Place(Accounts);
        accounts.bottom += 120;
        m_accounts.Create(kShown | WS_VSCROLL | CBS_HASSTRINGS, accounts, this, Accounts);
        m_accounts.SetFont(GetFont());
        for (const char* account : {"普通账户", "融资融券", "港股通"})
            m_accounts.AddString(account);
        m_mark.Create("", kShown, Place(Mark), this, Mark);
        m_mark.SetColour(RGB(255, 0, 0));
        m_quota.Create(WS_CHILD | WS_VISIBLE, Place(Quota), this, Quota);
        m_quota.SetPos(29);
        const CWnd* last = GetDlgItem(-1);
        for (CWnd* field : {static_cast<CWnd*>(&m_sector), static_cast<CWnd*>(&m_count),
                            static_cast<CWnd*>(&m_accounts), static_cast<CWnd*>(&m_mark)}) { // in the order of Tab
            field->SetWindowPos(last, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
            last = field;
        }
        m_count.SetFocus();
        return FALSE;
    }
    void OnOK() override
    {
        if (!m_count.ShowsPos() || m_count.GetPos() < kLot || m_count.GetPos() % kLot) {
            CString refusal;
            refusal.Format("数量须为 %d 股的整数倍，最多 %d 股。", kLot, kMost);
            MessageBox(refusal, "快速下单", MB_OK | MB_ICONEXCLAMATION);
            m_count.SetFocus();
            ::SendMessage(::GetFocus(), EM_SETSEL, 0, -1); // what is typed next replaces it
            return;
        }
        said.Format("快速下单: %s %d 股", static_cast<LPCSTR>(m_sector.GetCurrentTreePath()), m_count.GetPos());
        CDialog::OnOK();
    }

    ComboTree m_sector;
    CNumericEdit m_count;
    CCheckComboBox m_accounts;
    CColourPicker m_mark;
    CTextProgressCtrl m_quota;
};

class OrderForm : public ContainerPage
{
    static constexpr int kLeft = 24, kFields = 100, kTop = 56, kRow = 36, kWidth = 220;

    void Build() override
    {
        m_page->SetBkClr(kPaper);
        constexpr int kRight = kFields + kWidth + kLeft;
        m_page->AddBkRegion(CRect(12, 12, kRight, kTop + 9 * kRow + 4), kWhite, kWhite, 0);
        m_page->AddLine(CPoint(12, 12), CPoint(kRight, 12), kBlue, 2, PS_SOLID);
        m_page->AddBkText("委托下单", CRect(kLeft, 20, kRight - 12, 46), "宋体", -16, kBlue, true, false, false, 0);

        m_page->Combo_AddWnd(kFields, Row("方式"), kWidth, 16, m_kind, true);
        for (const char* kind : {"限价委托", "市价委托", "止损委托"})
            m_page->Combo_AddString(m_kind, kind);
        m_page->Combo_SetItemHeight(m_kind, 0, 16);
        m_page->Combo_SetCurSel(m_kind, 0);
        m_page->Combo_AddWnd(kFields, Row("证券"), kWidth, 16, m_security, false);
        for (const char* security : {"600000 浦发银行", "600519 贵州茅台", "000001 平安银行"})
            m_page->Combo_AddString(m_security, security);
        m_page->Combo_SetItemHeight(m_security, 0, 16);
        m_page->Combo_EnableEditChangeMsg(m_security, true);
        m_page->ComboTree_AddWnd(kFields, Row("板块"), kWidth, 22, m_sector, true);
        for (const char* sector : kSectors)
            m_page->ComboTree_AddString(m_sector, sector);
        m_page->CheckCombo_AddWnd(kFields, Row("账户"), kWidth, 16, m_accounts, "");
        for (const char* account : {"普通账户", "融资融券", "港股通"})
            m_page->CheckCombo_AddString(m_accounts, account);
        m_page->CheckCombo_SetCurSel(m_accounts, 0);
        m_page->Spin_AddWnd(kFields, Row("数量"), kWidth, 26, m_count);
        m_page->Spin_SetRange(m_count, 0, kMost);
        m_page->Spin_SetValue(m_count, kLot, false);
        m_page->DateTime_AddWnd(kFields, Row("有效期"), kWidth, 22, m_until, 0, false);
        m_page->DateTime_AddWnd(kFields, Row("时间"), kWidth, 22, m_time, 2, true);
        m_page->Button_AddWnd(kFields, Row(""), 104, 24, m_quick, "快速下单(F8)");
        m_page->RefreshScrollWnd();
        Say("请填写委托");
    }
    int Row(const char* label)
    {
        const int y = kTop + kRow * m_rows++;
        m_page->AddBkText(label, CRect(kLeft, y, kFields - 8, y + 22), "宋体", -12, kInk, false, false, false, 0);
        return y;
    }
    void Say(const std::string& what)
    {
        if (m_said != -1)
            m_page->DeleteBkText(m_said);
        m_said =
            m_page->AddBkText(what, CRect(kLeft, kTop + kRow * m_rows + 6, kFields + kWidth, kTop + kRow * m_rows + 26),
                              "宋体", -12, kBlue, false, false, false, 0);
        m_page->InvalidateWnd(false);
    }

    void OnComboSelChanged(int, int, const std::string& text) override { Say("选择: " + text); }
    void OnComboEditChange(int id) override
    {
        std::string text;
        m_page->Combo_GetWindowText(id, text);
        Say("证券: " + text);
    }
    void OnCheckComboItemClick(int, int, const std::string& text, bool on) override
    {
        Say((on ? "使用: " : "不用: ") + text);
    }
    void OnComboTreeCheck(int, const std::string& path, bool on) override { Say((on ? "选中: " : "取消: ") + path); }
    void OnComboTreeDblClk(int, const std::string& path) override { Say("板块: " + path); }
    void OnSpinPosChanged(int, int value) override { Say("数量: " + std::to_string(value) + " 股"); }
    void OnDateTimeChanged(int id, const std::string& date, const std::string& time) override // 20240628, 093000
    {
        Say(id == m_until ? "有效期: " + date.substr(0, 4) + "-" + date.substr(4, 2) + "-" + date.substr(6)
                          : "时间: " + time.substr(0, 2) + ":" + time.substr(2, 2) + ":" + time.substr(4));
    }
    void OnButtonClicked(int) override { OpenQuickOrder(); }
    void OpenQuickOrder()
    {
        QuickOrder order(this);
        if (order.DoModal() == IDOK)
            Say(std::string(order.said));
    }

    BOOL PreTranslateMessage(MSG* message) override
    {
        if (message->message != WM_KEYDOWN || message->wParam != VK_F8)
            return CWnd::PreTranslateMessage(message);
        OpenQuickOrder();
        return TRUE;
    }
    int First() override { return m_kind; }

    int m_rows = 0, m_said = -1;
    int m_kind = -1, m_security = -1, m_sector = -1, m_accounts = -1, m_count = -1, m_until = -1, m_time = -1,
        m_quick = -1;
};

CWnd* create(CWnd* parent)
{
    auto* page = new OrderForm;
    return page->Open(parent) ? page : nullptr;
}
const Page page("OrderForm", "委托下单", create);

}
