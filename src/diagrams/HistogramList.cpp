#include "diagrams/HistogramList.h"

#include "text/Figures.h"
#include "windows/WindowClass.h"

static constexpr char kClassName[] = "ZAMHistogramList";

BEGIN_MESSAGE_MAP(ZAMHistogramList, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_MESSAGE(kCellChosen, OnListCrossSelectChanged)
    ON_MESSAGE(kItemChosen, OnHistogramSelectChanged)
    ON_MESSAGE(kListChanged, OnListChanged)
END_MESSAGE_MAP()

ZAMHistogramList::ZAMHistogramList()
{
    RegisterControlClass(kClassName, CS_GLOBALCLASS, IDC_ARROW, static_cast<HBRUSH>(GetStockObject(NULL_BRUSH)));
}

BOOL ZAMHistogramList::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CWnd::Create(kClassName, "", style, rect, parent, id);
}

int ZAMHistogramList::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    constexpr UINT kSplitter = 0xE900;
    constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
    m_splitter.CreateHorizonal(this, kShown, kSplitter);
    m_list.Create(CRect(), &m_splitter, 0, kShown | WS_TABSTOP);
    m_histogram.Create(&m_splitter, CRect(), kShown | WS_TABSTOP, 0);
    m_splitter.SetSplitterPanes(&m_list, &m_histogram);
    m_list.SetCrossSelected(TRUE);
    m_list.SetCrossSelectChangeMessage(m_hWnd, kCellChosen);
    m_list.SetSelectedNoChangeTextClr(TRUE);
    m_histogram.SetSelectChangeMsg(m_hWnd, kItemChosen);
    return 0;
}

void ZAMHistogramList::OnDestroy()
{
    CWnd::OnDestroy();
    m_list.DestroyWindow();
    m_histogram.DestroyWindow();
    m_splitter.DestroyWindow();
    m_isStale = false; // the message went with the window
}

void ZAMHistogramList::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    if (!m_splitter.m_hWnd)
        return;
    m_splitter.MoveWindow(0, 0, width, height);
    m_splitter.SetSplitterPos(height / 4 * 3);
}

LRESULT ZAMHistogramList::OnListCrossSelectChanged(WPARAM row, LPARAM column)
{
    m_column = int(column);
    ShowColumn(int(row));
    return -1;
}

void ZAMHistogramList::RenewLater()
{
    if (m_column >= 0 && !m_isStale)
        m_isStale = PostMessage(kListChanged);
}

LRESULT ZAMHistogramList::OnListChanged(WPARAM, LPARAM)
{
    if (std::exchange(m_isStale, false))
        ShowColumn(m_list.GetFocusCell().row);
    return 0;
}

// Values are read as they are written in the list.
void ZAMHistogramList::ShowColumn(int chosenRow)
{
    const int heads = m_list.GetFixColNum(), col = m_column;
    const int rows = col < m_list.GetColumnCount() ? m_list.GetRowCount() : 0; // the host may have other columns now
    m_histogram.Clear();
    double highest = 0;
    int decimals = 0;
    for (int r = heads; r < rows; ++r) {
        CString text = m_list.GetItemText(r, col);
        text.Remove(',');
        if (const int point = text.Find('.'); point >= 0)
            decimals = int(strspn(LPCSTR(text) + point + 1, "0123456789"));
        const double value = ReadFigure(text);
        highest = std::max(highest, value);
        m_histogram.AddItem({m_list.GetItemText(r, 0), value});
    }
    m_histogram.SetSelect(chosenRow - heads);
    m_histogram.SetShowBottomStr(FALSE);
    m_histogram.SetScale(highest >= 100'000'000 ? 1'000'000 : highest > 10'000 ? 10'000 : 1);
    m_histogram.SetDecimalBit(decimals);
    CString title;
    if (sg_head head; m_list.GetHeadData(head, col))
        title = head.title;
    title.Remove('&');
    title.Remove('|');
    m_histogram.SetTitle(title);
    m_histogram.Invalidate();
}

LRESULT ZAMHistogramList::OnHistogramSelectChanged(WPARAM item, LPARAM)
{
    const int row = int(item) + m_list.GetFixColNum(), col = m_column;
    if (m_list.GetColumnCount() < 2 || col < 1 || row >= m_list.GetRowCount())
        return -1;
    int above = 0;
    for (int r = m_list.GetFixedRowCount(); r < row; ++r)
        above += m_list.GetRowHeight(r);
    m_list.SetScrollPos32(SB_VERT, above);
    m_list.SetCrossSelectedRange(CCellID(row, col), FALSE);
    m_list.Invalidate();
    m_list.SetFocus();
    return -1;
}
