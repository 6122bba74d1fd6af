// Orders as a trader prepares them: a framed grid whose cells are ticked, chosen from lists, dated, counted and linked.
#include "CopyMenu.h"
#include "Page.h"

#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCellNumeric.h"
#include "grid/GridCtrl.h"
#include "grid/GridCustomScrollFrame.h"
#include "grid/GridURLCell.h"

namespace {

constexpr COLORREF kText = RGB(32, 40, 52), kBack = RGB(255, 255, 255), kBackOdd = RGB(245, 248, 252),
                   kHead = RGB(226, 232, 241), kLine = RGB(208, 215, 225), kSelected = RGB(190, 213, 245),
                   kBuy = RGB(200, 32, 40), kSell = RGB(0, 128, 72);

enum Column { Send, Security, Side, Kind, Price, Amount, Until, At, Notice, Remark, Columns };
constexpr struct
{
    const char* title;
    int width;
    UINT align;
} kColumns[Columns] = {{"发送", 60, DT_LEFT},      {"证券", 130, DT_LEFT},      {"方向", 80, DT_CENTER},
                       {"类型", 110, DT_CENTER},   {"价格", 80, DT_RIGHT},      {"数量", 90, DT_RIGHT},
                       {"有效至", 110, DT_CENTER}, {"触发时间", 96, DT_CENTER}, {"公告", 190, DT_LEFT},
                       {"说明", 520, DT_LEFT}};
constexpr int kOrders = 60, kRowHeight = 22;

// What is typed must be an order that an exchange takes: a price in cents, and whole lots of a hundred.
class Orders : public CGridCtrl
{
    static bool IsGood(int col, LPCSTR text)
    {
        char* end = nullptr;
        const double value = strspn(text, "0123456789.") == strlen(text) ? strtod(text, &end) : 0;
        const bool isFigure = value > 0 && !*end, isPrice = std::abs(value * 100 - std::round(value * 100)) < 1e-6,
                   isLots = std::fmod(value, 100) == 0;
        return (col != Price || (isFigure && isPrice)) && (col != Amount || (isFigure && isLots));
    }
    BOOL ValidateEdit(int row, int col, LPCSTR text) override
    {
        if (!IsGood(col, text))
            MessageBeep(MB_ICONWARNING);
        return IsGood(col, text) && CGridCtrl::ValidateEdit(row, col, text);
    }
    void OnEndEditCell(int row, int col, CString text) override
    {
        if (col == Price && IsGood(col, text))
            text.Format("%.2f", atof(text)); // "25.3" stands below "30.05"
        CGridCtrl::OnEndEditCell(row, col, text);
    }
    void OnContextMenu(CWnd* from, CPoint at)
    {
        if (from == this)
            OfferCellsToCopy(*this, at);
        else // a cell's editor has its own
            Default();
    }
    DECLARE_MESSAGE_MAP()
};

BEGIN_MESSAGE_MAP(Orders, CGridCtrl)
    ON_WM_CONTEXTMENU()
END_MESSAGE_MAP()

class OrderBook : public GridCustomScrollFrame
{
public:
    BOOL Open(CWnd* parent)
    {
        if (!Create(parent, CRect(), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 1)
            || !m_grid.Create(CRect(), this, 2, WS_CHILD | WS_VISIBLE | WS_TABSTOP))
            return FALSE;
        Dress();
        m_grid.SetRedraw(FALSE);
        m_grid.SetRowCount(1 + kOrders);
        m_grid.SetColumnCount(Columns);
        m_grid.SetFixedRowCount(1);
        for (int col = 0; col < Columns; ++col) {
            m_grid.SetColumnWidth(col, kColumns[col].width);
            m_grid.SetItemText(0, col, kColumns[col].title);
        }
        for (int row = 1; row <= kOrders; ++row)
            Write(row);
        m_grid.SetRedraw(TRUE, TRUE);
        SetChildGridCtrl(&m_grid);
        SetStaticColor(kHead);
        SetScrollColor(kBack);
        m_grid.SetFocusCell(3, Kind);
        return TRUE;
    }

private:
    void Dress()
    {
        m_grid.SetGridBkColor(kBack);
        m_grid.SetAllLineColors(kLine);
        m_grid.SetTextColor(kText);
        m_grid.SetFixedTextColor(kText);
        m_grid.SetFixedBkColor(kHead);
        m_grid.SetFlateHead(TRUE);
        m_grid.SetTrackFocusCell(FALSE);
        m_grid.SetAlternationNoFixedCellClr(kBackOdd, kBack);
        m_grid.SetSelectedNoChangeTextClr(TRUE);
        LOGFONT font {};
        font.lfHeight = -12;
        font.lfCharSet = GB2312_CHARSET;
        strcpy(font.lfFaceName, "宋体");
        for (const auto& [row, col] : {std::pair(0, 0), {0, 1}, {1, 0}, {1, 1}}) {
            CGridCellBase* standard = m_grid.GetDefaultCell(row, col);
            standard->SetFont(&font);
            standard->SetFormat(DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
            standard->SetMargin(3);
            standard->SetSelBkClr(kSelected);
        }
        m_grid.SetDefCellHeight(kRowHeight);
    }

    // Makes a cell of a kind, with its text along its column's side.
    template <class Cell> Cell& Put(int row, int col, const CString& text, COLORREF colour = CLR_DEFAULT)
    {
        m_grid.SetCellType(row, col, Cell().GetRuntimeClass());
        auto& cell = static_cast<Cell&>(*m_grid.GetCell(row, col));
        cell.SetTextAlign(kColumns[col].align);
        cell.SetTextClr(colour);
        cell.SetText(text);
        return cell;
    }
    void PutList(int row, int col, std::initializer_list<const char*> options, int chosen,
                 COLORREF colour = CLR_DEFAULT)
    {
        CStringArray list;
        for (const char* option : options)
            list.Add(option);
        auto& cell = Put<CGridCellCombo>(row, col, list[chosen], colour);
        cell.SetOptions(list);
        cell.SetStyle(CBS_DROPDOWNLIST);
    }

    void Write(int row)
    {
        static const char* const names[] = {"600000 浦发银行", "600004 白云机场", "600009 上海机场", "600015 华夏银行",
                                            "600016 民生银行", "600018 上港集团", "600028 中国石化"};
        const bool buys = row * 5 % 3 != 0;
        CString text;
        Put<CGridCellCheck>(row, Send, "").SetCheck(row % 4 == 1 || row % 7 == 3);
        const CString security = names[row * 3 % std::size(names)];
        Put<CGridCell>(row, Security, security);
        PutList(row, Side, {"买入", "卖出"}, buys ? 0 : 1, buys ? kBuy : kSell);
        PutList(row, Kind, {"限价", "市价", "限价止损", "集合竞价"}, row * 7 % 4);
        text.Format("%.2f", 6 + row * 37 % 211 * 0.13);
        Put<CGridCell>(row, Price, text);
        text.Format("%d", 100 * (1 + row * 13 % 90));
        Put<CGridCellNumeric>(row, Amount, text);
        Put<CGridCellDateTime>(row, Until, "").Init(DTS_SHORTDATEFORMAT);
        Put<CGridCellDateTime>(row, At, "").Init(DTS_TIMEFORMAT);
        Put<CGridURLCell>(row, Notice, "公告 www.sse.com.cn/" + security.Left(6));
        Put<CGridCell>(
            row, Remark,
            row % 3 == 1
                ? "开盘后十分钟内未成交则撤单并改为市价委托，收盘前五分钟仍未成交则全部撤销，次日不再继续，并通知客户经理确认是否重新委托"
                : "");
    }

    void PostNcDestroy() override { delete this; }

    Orders m_grid;
};

CWnd* create(CWnd* parent)
{
    auto* book = new OrderBook;
    return book->Open(parent) ? book : nullptr;
}
const Page page("Cells", "委托单", create);

}
