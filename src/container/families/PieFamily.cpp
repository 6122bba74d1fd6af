#include "container/families/PieFamily.h"

#include "container/families/PointFont.h"
#include "diagrams/PieChartWnd.h"

BEGIN_MESSAGE_MAP(PieFamily, VChartFamily)
    ON_MESSAGE(kPieSelected, OnPieSelChanged)
END_MESSAGE_MAP()

PieFamily::PieFamily()
{
    Kind& pie = Of(WT_Pie);
    pie.add = &IZAMContainer::Pie_AddWnd;
    pie.isTabStop = false;
    pie.flush = [this](int id) {
        Ask(id, &CPieChartWnd::RemoveAllItem);
        Ask(id, &CPieChartWnd::EnableBkColorGradient, false);
    };
}

template <class Answer, class... Parameters, class... Values>
bool PieFamily::Ask(int id, Answer (CPieChartWnd::*call)(Parameters...), const Values&... values) const
{
    return With<CPieChartWnd>(id, WT_Pie, [&](CPieChartWnd& pie) { return (pie.*call)(values...); });
}

template <class... Parameters, class... Values>
bool PieFamily::AskSlice(int id, const std::string& name, int (CPieChartWnd::*call)(pie_chart_element*, Parameters...),
                         const Values&... values) const
{
    return With<CPieChartWnd>(
        id, WT_Pie, [&](CPieChartWnd& pie) { return (pie.*call)(pie.GetPieChartItem(name.c_str()), values...); });
}

bool PieFamily::Pie_AddWnd(int x, int y, int width, int height, int& id, const std::string& title)
{
    const auto make = [&](const CRect& rect, UINT control) {
        auto pie = std::make_unique<CPieChartWnd>();
        return pie->Create(title.c_str(), rect, this, control) ? std::move(pie) : nullptr;
    };
    CPieChartWnd* pie = Add<CPieChartWnd>(WT_Pie, x, y, width, height, id, make);
    if (!pie)
        return false;
    pie->RegisterSelChangedNotify(this, kPieSelected, id, 0);
    pie->EnableBkColorGradient(false);
    pie->SetPieChartTitle(title.c_str());
    return true;
}

// Numbers can repeat once a slice was removed: the selected slice comes first.
LRESULT PieFamily::OnPieSelChanged(WPARAM wParam, LPARAM slice)
{
    const int id = int(wParam);
    std::string name;
    With<CPieChartWnd>(id, WT_Pie, [&](CPieChartWnd& pie) {
        const pie_chart_element* element = pie.GetSelectedElement();
        if (!element || element->id != slice)
            element = pie.FindElement(int(slice));
        if (element)
            name = element->name;
    });
    return TellPostedOf(id, &CContainerListener::OnPieSelChanged, int(slice), name);
}

// --- slices ---

bool PieFamily::Pie_InsertItem(int id, const std::string& name, const std::string& label, double value, COLORREF colour)
{
    return Ask(id, &CPieChartWnd::InsertItem, name.c_str(), label.c_str(), value, CPieChartWnd::ColorConvert(colour));
}

bool PieFamily::Pie_RemoveItem(int id, const std::string& name)
{
    return With<CPieChartWnd>(id, WT_Pie, [&](CPieChartWnd& pie) { return pie.RemoveItem(CString(name.c_str())); });
}

int PieFamily::Pie_GetElementID(int id, const std::string& name)
{
    const auto find = [&](CPieChartWnd& pie) { return pie.GetElementID(name.c_str()); };
    return With<CPieChartWnd>(id, WT_Pie, find, -1);
}

bool PieFamily::Pie_GetSelectedElement(int id, std::string& name)
{
    return With<CPieChartWnd>(id, WT_Pie, [&](CPieChartWnd& pie) {
        const pie_chart_element* element = pie.GetSelectedElement();
        name = element ? LPCTSTR(element->name) : "";
    });
}

float PieFamily::Pie_GetElementGrLight(int id, const std::string& name)
{
    const auto get = [&](CPieChartWnd& pie) { return pie.GetElementGrLight(pie.GetPieChartItem(name.c_str())); };
    return With<CPieChartWnd>(id, WT_Pie, get, -1.0f);
}

float PieFamily::Pie_GetElementGrDark(int id, const std::string& name)
{
    const auto get = [&](CPieChartWnd& pie) { return pie.GetElementGrDark(pie.GetPieChartItem(name.c_str())); };
    return With<CPieChartWnd>(id, WT_Pie, get, -1.0f);
}

bool PieFamily::Pie_RemoveAllItem(int id) { return Ask(id, &CPieChartWnd::RemoveAllItem); }
bool PieFamily::Pie_SetSelectedElement(int id, const std::string& name)
{
    return Ask(id, &CPieChartWnd::SetSelectedPieElement, name.c_str());
}
bool PieFamily::Pie_SortElements(int id, bool descending)
{
    return Ask(id, &CPieChartWnd::sortPiechartElements, descending);
}
bool PieFamily::Pie_SortToOrginalOrder(int id) { return Ask(id, &CPieChartWnd::SortToOrginalOrder); }
bool PieFamily::Pie_UpdateItemValue(int id, const std::string& name, double value)
{
    return AskSlice(id, name, &CPieChartWnd::UpdateItemValue, value);
}
bool PieFamily::Pie_UpdateItemLabel(int id, const std::string& name, const std::string& label)
{
    return AskSlice(id, name, &CPieChartWnd::UpdateItemLabel, label.c_str());
}
bool PieFamily::Pie_UpdateItemColor(int id, const std::string& name, COLORREF colour)
{
    return AskSlice(id, name, &CPieChartWnd::UpdateItemColor, CPieChartWnd::ColorConvert(colour));
}
bool PieFamily::Pie_SetDistanceIndex(int id, const std::string& name, int distance)
{
    return AskSlice(id, name, &CPieChartWnd::SetDistanceIndex, distance);
}
bool PieFamily::Pie_SetDistanceIndexAll(int id, int distance)
{
    return Ask(id, &CPieChartWnd::SetDistanceIndexAll, distance);
}
bool PieFamily::Pie_SetElementTransparency(int id, const std::string& name, float percent)
{
    return AskSlice(id, name, &CPieChartWnd::SetElementTransparency, percent);
}
bool PieFamily::Pie_SetElementTransparencyAll(int id, float percent)
{
    return Ask(id, &CPieChartWnd::SetElementTransparencyAll, percent);
}
bool PieFamily::Pie_SetElementGradientLight(int id, const std::string& name, float factor)
{
    return AskSlice(id, name, &CPieChartWnd::SetPieElementGradientLight, factor);
}
bool PieFamily::Pie_SetElementGradientDark(int id, const std::string& name, float factor)
{
    return AskSlice(id, name, &CPieChartWnd::SetPieElementGradientDark, factor);
}
bool PieFamily::Pie_SetElementGradientLightAll(int id, float factor)
{
    return Ask(id, &CPieChartWnd::SetPieElementGradientLightAll, factor);
}
bool PieFamily::Pie_SetElementGradientDarkAll(int id, float factor)
{
    return Ask(id, &CPieChartWnd::SetPieElementGradientDarkAll, factor);
}

// --- the pie ---

bool PieFamily::Pie_SaveAsBmp(int id, const std::string& path)
{
    return With<CPieChartWnd>(id, WT_Pie, [&](CPieChartWnd& pie) { return pie.SaveImage(path.c_str()); });
}

bool PieFamily::Pie_SetBackgrndColor(int id, COLORREF colour)
{
    return Ask(id, &CPieChartWnd::SetBackgrndColor, CPieChartWnd::ColorConvert(colour))
           && Ask(id, &CPieChartWnd::SetParentWindowColor, colour);
}

bool PieFamily::Pie_SetLabelFont(int id, int size, const std::string& face)
{
    return Ask(id, &CPieChartWnd::SetLabelFont, PointFont(size, face));
}

bool PieFamily::Pie_SetTitleFont(int id, int size, const std::string& face, bool bold)
{
    LOGFONT font = PointFont(size, face);
    font.lfWeight = bold ? FW_BOLD : FW_NORMAL;
    return Ask(id, &CPieChartWnd::SetTitleFont, font);
}

bool PieFamily::Pie_SetPieChartStyle(int id, int style)
{
    return Ask(id, &CPieChartWnd::SetPieChartStyle, pie_chart_style(std::clamp<int>(style, PIE_DOUGHNUT, PIE_TILTED)));
}

bool PieFamily::Pie_EnableBkColorGradient(int id, bool on) { return Ask(id, &CPieChartWnd::EnableBkColorGradient, on); }
bool PieFamily::Pie_SetBackGroundGradientLight(int id, float factor)
{
    return Ask(id, &CPieChartWnd::SetBackGroundGradientLight, factor);
}
bool PieFamily::Pie_SetBackGroundGradientDark(int id, float factor)
{
    return Ask(id, &CPieChartWnd::SetBackGroundGradientDark, factor);
}
bool PieFamily::Pie_SetLabelColor(int id, COLORREF colour)
{
    return Ask(id, &CPieChartWnd::SetLabelColor, CPieChartWnd::ColorConvert(colour));
}
bool PieFamily::Pie_SetLabelBoxColor(int id, COLORREF colour)
{
    return Ask(id, &CPieChartWnd::SetLabelBoxColor, CPieChartWnd::ColorConvert(colour));
}
bool PieFamily::Pie_SetItemHighlightColor(int id, COLORREF colour)
{
    return Ask(id, &CPieChartWnd::SetItemHighlightColor, CPieChartWnd::ColorConvert(colour));
}
bool PieFamily::Pie_SetTitleColor(int id, COLORREF colour)
{
    return Ask(id, &CPieChartWnd::SetTitleColor, CPieChartWnd::ColorConvert(colour));
}
bool PieFamily::Pie_EnableTooltip(int id, bool on) { return Ask(id, &CPieChartWnd::EnableTooltip, on); }
bool PieFamily::Pie_SetToolTipColor(int id, COLORREF back, COLORREF text)
{
    return Ask(id, &CPieChartWnd::SetToolTipColor, back, text);
}
bool PieFamily::Pie_ShowPercentages(int id, bool show) { return Ask(id, &CPieChartWnd::ShowPercentagesOnPie, show); }
bool PieFamily::Pie_ShowPieLable(int id, bool show) { return Ask(id, &CPieChartWnd::ShowPieLable, show); }
bool PieFamily::Pie_ShowPieTitle(int id, bool show) { return Ask(id, &CPieChartWnd::ShowPieTitle, show); }
bool PieFamily::Pie_SetPieChartTitle(int id, const std::string& title)
{
    return Ask(id, &CPieChartWnd::SetPieChartTitle, title.c_str());
}
bool PieFamily::Pie_DockTitle(int id, int side) { return Ask(id, &CPieChartWnd::DockTitle, pie_dock_style(side)); }
bool PieFamily::Pie_UnDockTitle(int id, int x, int y) { return Ask(id, &CPieChartWnd::UndockTitle, x, y); }
bool PieFamily::Pie_SetStartAngle(int id, float degrees) { return Ask(id, &CPieChartWnd::SetStartAngle, degrees); }
bool PieFamily::Pie_SetInclineAngle(int id, float degrees) { return Ask(id, &CPieChartWnd::SetInclineAngle, degrees); }
bool PieFamily::Pie_SetDepth(int id, float depth) { return Ask(id, &CPieChartWnd::SetDepth, depth); }
bool PieFamily::Pie_SetHorizontalOffset(int id, int offset)
{
    return Ask(id, &CPieChartWnd::SetHorizontalOffset, offset);
}
