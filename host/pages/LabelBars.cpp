// The label bar in its nine styles on light and dark pages, and the check-box list with one and with many checks.
#include "TabPage.h"

#include "controls/CheckBoxList.h"
#include "StartUp.h"
#include "controls/SwitchEx.h"

namespace {

// Bars are numbered 0 to 17: index % 9 is the style, and from 9 on the bar is a dark one. Bar 12
// is style 3 on dark.
constexpr int kStyles = 9;
constexpr UINT kPicked = WM_USER + 1, kChecked = WM_USER + 2;

// The schemes below are filled by position, so the order of these fields must match the order of
// their colours.
struct Scheme
{
    COLORREF back, currentTab, label, hot, frame, text, currentText, hotText, arrow;
};
constexpr Scheme kLight = {RGB(255, 255, 255), RGB(196, 218, 245), RGB(238, 243, 250),
                           RGB(216, 231, 250), RGB(142, 168, 202), RGB(50, 70, 100),
                           RGB(16, 60, 130),   RGB(200, 80, 0),    RGB(70, 110, 165)};
constexpr Scheme kDark = {RGB(12, 14, 17),    RGB(128, 88, 20),   RGB(44, 50, 58),
                          RGB(70, 78, 90),    RGB(90, 98, 110),   RGB(190, 198, 208),
                          RGB(255, 236, 190), RGB(255, 255, 255), RGB(200, 150, 60)};

class LabelBars : public TabPage
{
public:
    LabelBars() : TabPage(kLight.back) {}
    BOOL Open(CWnd* parent)
    {
        if (!TabPage::Open(parent))
            return FALSE;
        // Siblings created earlier come earlier in the tab order. This takes the light rows, the
        // dark rows, the light columns and then the dark columns.
        for (const int i : {0, 1, 2, 3, 4, 9, 10, 11, 12, 13, 5, 6, 7, 8, 14, 15, 16, 17}) // as they are read
            MakeBar(i);
        // The scroll bar type is set ahead of both lists and put to 0 after them, so what is
        // created later does not get type 2.
        ZAMSetScrollBarType(2);
        MakeList(m_single, true, CRect(640, 40, 860, 250));
        MakeList(m_many, false, CRect(880, 40, 1100, 250));
        ZAMSetScrollBarType(0);
        return TRUE;
    }

private:
    static bool IsVertical(int style) { return style >= SWITCH_TAB_V; }
    // Both MakeBar and Draw take places from here, so captions and backgrounds keep to the bars.
    // Light style 4 lies at y = 40 + 4 * 34 = 176 and its dark twin 180 lower, at 356. Columns
    // stand 60 apart, the dark ones 290 further right.
    static CRect PlaceOf(int style, bool dark)
    {
        if (!IsVertical(style))
            return CRect(CPoint(100, 40 + style * 34 + (dark ? 180 : 0)), CSize(500, 22));
        return CRect(CPoint(30 + (style - SWITCH_TAB_V) * 60 + (dark ? 290 : 0), 430), CSize(26, 320));
    }

    void MakeBar(int index)
    {
        static const char* const captions[] = {"沪深行情", "板块", "自选股", "A股", "期货行情", "更多"};
        const int style = index % kStyles;
        const bool dark = index >= kStyles;
        const Scheme& s = dark ? kDark : kLight;
        m_bars[index] = std::make_unique<CSwitchEx>(m_hWnd, this);
        CSwitchEx& bar = *m_bars[index];
        bar.SetStyle(SwitchStyle(style));
        bar.SetFontColorSchema(s.back, s.currentTab, s.label, s.hot, s.frame, s.text, s.currentText, s.hotText, s.arrow,
                               12, "宋体");
        // Each label carries kPicked and the bar's index, which OnPicked gets back as its first
        // parameter. The comparison is of pointers, and it is true just for the last caption.
        for (const char* caption : captions)
            bar.InsertSwitchLabel(bar.GetTabNum(), caption, caption, kPicked, index, 0, caption == captions[5], 1);
        bar.Create("SwitchEx", "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, PlaceOf(style, dark), this, 200 + index);
    }

    void MakeList(CZAMCheckBoxList& list, bool single, const CRect& place)
    {
        static const char* const names[] = {"收盘价", "成交量", "五日均线", "十日均线", "换手率", "市盈率", "KDJ",
                                            "MACD",   "RSI",    "布林线",   "资金流向", "持仓量", "涨跌幅"};
        list.SetSingleMode(single);
        list.SetMessageHandle(m_hWnd, kChecked);
        list.SetTitle(single ? "单选" : "多选", !single, 0xFFCDA5, 0xFFF6EC);
        list.SetShowTitle(true);
        list.Create(this, place, single ? 301 : 302, WS_CHILD | WS_VISIBLE | WS_BORDER | WS_TABSTOP);
        for (const char* name : names)
            list.AddItem(name);
        // The first item can be selected only now that the items are in.
        list.SelectItem(0, true);
    }

    // The parameter indexes m_bars directly, so it has to be the index given in MakeBar. The text
    // shows the style, so bars 3 and 12 both read as 3.
    LRESULT OnPicked(WPARAM bar, LPARAM)
    {
        m_said.Format("标签栏 %d：%s", int(bar) % kStyles, (LPCSTR)m_bars[bar]->GetCaption(m_bars[bar]->GetCurLabel()));
        Invalidate();
        return 0;
    }
    // One handler serves both lists: the second parameter is the address of the list that sent the
    // message, the first its item.
    LRESULT OnChecked(WPARAM item, LPARAM list)
    {
        const auto* from = reinterpret_cast<CZAMCheckBoxList*>(list);
        m_said.Format("%s：%s", (LPCSTR)from->GetItemText(int(item)), from->IsItemSelect(int(item)) ? "选中" : "取消");
        Invalidate();
        return 0;
    }

    void Draw(CDC& dc, CRect client) override
    {
        // Painted before the names, which would otherwise be covered. The first area spans y 212
        // to 396, around dark rows from 220 to 378; the second spans x 290 to 620, around dark
        // columns from 320 to 526. Moving bars in PlaceOf means moving these too.
        dc.FillSolidRect(0, 212, 620, 184, kDark.back);
        dc.FillSolidRect(290, 412, 330, 358, kDark.back);
        dc.SetBkMode(TRANSPARENT);
        for (int i = 0; i < 2 * kStyles; ++i) {
            const bool dark = i >= kStyles;
            const CRect bar = PlaceOf(i % kStyles, dark);
            CString name;
            name.Format("样式 %d", i % kStyles);
            dc.SetTextColor(dark ? kDark.text : kLight.text);
            dc.TextOut(IsVertical(i % kStyles) ? bar.left - 6 : 30,
                       IsVertical(i % kStyles) ? bar.top - 14 : bar.top + 5, name);
        }
        dc.SetTextColor(kLight.text);
        dc.TextOut(640, 270, m_said);
        // A hidden window keeps its rectangle, so the hint is drawn exactly where the list was,
        // and OnLButtonDown tests the same place.
        for (const CWnd* list : {&m_single, &m_many})
            if (!list->IsWindowVisible())
                dc.TextOut(PlaceOf(*list).left, PlaceOf(*list).top, "选项已关闭，点此重新打开");
        TabPage::Draw(dc, client);
    }
    CRect PlaceOf(const CWnd& list) const
    {
        CRect place;
        list.GetWindowRect(place);
        ScreenToClient(place);
        return place;
    }
    // Clicks count just inside the place of a hidden list. Shown again, the list covers the hint,
    // so nothing needs repainting here.
    void OnLButtonDown(UINT, CPoint point)
    {
        for (CWnd* list : {&m_single, &m_many})
            if (!list->IsWindowVisible() && PlaceOf(*list).PtInRect(point)) {
                list->ShowWindow(SW_SHOW);
                list->SetFocus();
            }
    }
    // The page itself has no use for the keyboard and hands the focus to its first child window.
    void OnSetFocus(CWnd*) { GetTopWindow()->SetFocus(); }
    DECLARE_MESSAGE_MAP()

    std::unique_ptr<CSwitchEx> m_bars[2 * kStyles];
    CZAMCheckBoxList m_single, m_many;
    CString m_said = "点击标签或选项";
};

BEGIN_MESSAGE_MAP(LabelBars, TabPage)
    ON_WM_LBUTTONDOWN()
    ON_WM_SETFOCUS()
    ON_MESSAGE(kPicked, OnPicked)
    ON_MESSAGE(kChecked, OnChecked)
END_MESSAGE_MAP()

const Page page("LabelBars", "标签栏与选项", OpenPage<LabelBars>, {1120, 780});
}
