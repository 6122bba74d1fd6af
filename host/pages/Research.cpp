// Research: the morning's report as a web page. Its links are commands that show a security's chart at the side, above
// the market's pulse, an animated picture.
#include "Colours.h"
#include "ContainerPage.h"
#include "Page.h"
#include "controls/pictures/PictureEx.h"
#include "controls/web/WebCommands.h"

namespace {

constexpr COLORREF kTitleEnd = RGB(104, 152, 214);
constexpr int kMargin = 12, kSide = 360, kTitle = 24, kChart = 240, kPulse = 110;

class Research : public ContainerPage
{
    void Build() override
    {
        dynamic_cast<CWnd*>(m_page)->ModifyStyle(0, WS_CLIPSIBLINGS); // the pulse stands before it
        m_page->SetBkClr(kPaper);
        m_page->Web_AddWnd(0, 0, 700, 900, m_report, "");
        m_page->Web_EnablePopNoIEWindow(m_report, true);
        m_page->Web_Navigate(m_report, BesideTheProgram("research/report.htm"));
        Title(m_chartTitle, "走势");
        m_page->PictureEx_AddWnd(0, 0, kSide, kChart, m_chart);
        ShowChart("600519");
        Title(m_pulseTitle, "市场脉搏");
        m_pulse.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, kSide, kPulse), this);
        if (m_pulse.Load(BesideTheProgram("research/pulse.gif").c_str()))
            m_pulse.Draw();
    }
    void Title(int& id, const char* text)
    {
        m_page->Title_AddWnd(0, 0, kSide, kTitle, id, text);
        m_page->Title_HideGoBack(id, true);
        m_page->Title_SetTextColor(id, kWhite, true);
        m_page->Title_SetBkColor(id, kBlue);
        m_page->Title_SetGradient(id, true, kTitleEnd, 0);
    }

    void OnWebNavigate(int, const std::string& address) override
    {
        const std::string chart = std::string(kWebCommandAddress) + "chart?";
        if (address.starts_with(chart))
            ShowChart(address.substr(chart.size()));
    }
    // Only what is written in figures names a chart.
    void ShowChart(const std::string& code)
    {
        if (code.find_first_not_of("0123456789") == std::string::npos)
            m_page->PictureEx_Load(m_chart, BesideTheProgram("research/" + code + ".png"));
    }

    void OnSize(UINT, int, int) override // the page's own, and what the container tells of itself
    {
        CWnd* const container = dynamic_cast<CWnd*>(m_page);
        if (!container)
            return;
        CRect room;
        GetClientRect(room);
        const int width = room.Width(), height = room.Height();
        const int side = width - kMargin - kSide;
        int y = kMargin;
        const auto place = [&](int id, int tall) {
            m_page->MoveWndRect(id, side, y, kSide, tall, true);
            y += tall;
        };
        container->MoveWindow(0, 0, width, height);
        m_page->MoveWndRect(m_report, 0, 0, std::max(side - kMargin, 0), height, true);
        place(m_chartTitle, kTitle);
        place(m_chart, kChart);
        y += kMargin;
        place(m_pulseTitle, kTitle);
        m_pulse.SetWindowPos(&wndTop, side, y, 0, 0, SWP_NOSIZE);
        m_page->RefreshScrollWnd();
    }
    int First() override { return m_report; }

    CPictureEx m_pulse;
    int m_report = -1, m_chartTitle = -1, m_chart = -1, m_pulseTitle = -1;
};

const Page page("Research", "研究报告", OpenPage<Research>, {960, 420});
}
