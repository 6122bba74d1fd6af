// A plug-in library for containers: its one kind of window draws a day's course of a price. It takes the values as the
// attribute "values" ("12.3,12.5,..."), the close of the day before as "close", and reports a click as ("clicked", the
// value there).
#include "container/PluginWnd.h"

#include <sstream>

namespace {

class Trend : public CWnd, public IPluginWnd
{
public:
    void SetNotify(IPluginNotify* notify) override { m_notify = notify; }
    bool Create(CWnd* parent, RECT rect, UINT id, int) override
    {
        return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE, rect, parent, id);
    }
    void Destroy() override { DestroyWindow(); }
    void Reset() override { m_values.clear(); }
    void Move(LPCRECT rect, BOOL repaint) override { MoveWindow(rect, repaint); }
    CWnd* GetWnd() override { return this; }
    bool SetAttribute(const std::string& name, const std::string& value) override
    {
        if (name == "close") {
            m_close = atof(value.c_str());
            return true;
        }
        if (name != "values")
            return false;
        m_values.clear();
        std::istringstream values(value);
        for (std::string figure; std::getline(values, figure, ',');)
            m_values.push_back(atof(figure.c_str()));
        Invalidate(FALSE);
        return true;
    }
    bool GetAttribute(const std::string&, std::string&) override { return false; }
    long GetPyObject() override { return 0; }

protected:
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnPaint();
    void OnLButtonDown(UINT, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    IPluginNotify* m_notify = nullptr;
    std::vector<double> m_values;
    double m_close = 0; // 0: not known, the first value stands for it
};

BEGIN_MESSAGE_MAP(Trend, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
END_MESSAGE_MAP()

void Trend::OnPaint()
{
    CPaintDC dc(this);
    CRect area;
    GetClientRect(area);
    dc.FillSolidRect(area, RGB(255, 255, 255));
    dc.Draw3dRect(area, RGB(205, 212, 224), RGB(205, 212, 224));
    if (m_values.size() < 2)
        return;
    area.DeflateRect(6, 8);
    const double close = m_close ? m_close : m_values.front();
    const double low = std::min(close, *std::min_element(m_values.begin(), m_values.end())),
                 high = std::max(close, *std::max_element(m_values.begin(), m_values.end())),
                 span = std::max(high - low, 0.01);
    const auto heightOf = [&](double value) {
        return area.bottom - static_cast<int>((value - low) / span * area.Height());
    };
    std::vector<POINT> line;
    for (size_t i = 0; i < m_values.size(); ++i)
        line.push_back({area.left + static_cast<int>(i * area.Width() / (m_values.size() - 1)), heightOf(m_values[i])});
    const COLORREF colour = m_values.back() >= close ? RGB(208, 36, 36) : RGB(20, 140, 70);
    CPen open(PS_DOT, 1, RGB(170, 178, 190)), course(PS_SOLID, 1, colour);
    CPen* old = dc.SelectObject(&open);
    dc.MoveTo(area.left, heightOf(close));
    dc.LineTo(area.right, heightOf(close));
    dc.SelectObject(&course);
    dc.Polyline(line.data(), static_cast<int>(line.size()));
    dc.SelectObject(old);
}

void Trend::OnLButtonDown(UINT, CPoint point)
{
    CRect area;
    GetClientRect(area);
    if (m_notify && !m_values.empty() && area.Width() > 0) {
        CString value;
        value.Format("%.2f", m_values[std::min(m_values.size() - 1, point.x * m_values.size() / area.Width())]);
        m_notify->PluginMessage(this, "clicked", std::string(value));
    }
}

}

extern "C" __attribute__((visibility("default"))) IPluginWnd* NewPluginInstance(int pluginType)
{
    return pluginType == 1 ? new Trend : nullptr;
}

extern "C" __attribute__((visibility("default"))) void DeletePluginInstance(IPluginWnd* window) { delete window; }
