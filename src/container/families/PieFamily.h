// Pies. Slices go by their names.
#pragma once

#include "container/families/VChartFamily.h"

class CPieChartWnd;
struct pie_chart_element;

class PieFamily : public VChartFamily
{
public:
    bool Pie_AddWnd(int x, int y, int width, int height, int& id, const std::string& title) override;
    bool Pie_InsertItem(int id, const std::string& name, const std::string& label, double value,
                        COLORREF colour) override;
    bool Pie_RemoveItem(int id, const std::string& name) override;
    bool Pie_RemoveAllItem(int id) override;
    int Pie_GetElementID(int id, const std::string& name) override;
    bool Pie_GetSelectedElement(int id, std::string& name) override;
    bool Pie_SetSelectedElement(int id, const std::string& name) override;
    bool Pie_SaveAsBmp(int id, const std::string& path) override;
    bool Pie_SetBackgrndColor(int id, COLORREF colour) override;
    bool Pie_EnableBkColorGradient(int id, bool) override;
    bool Pie_SetLabelColor(int id, COLORREF colour) override;
    bool Pie_SetLabelBoxColor(int id, COLORREF colour) override;
    bool Pie_SetItemHighlightColor(int id, COLORREF colour) override;
    bool Pie_EnableTooltip(int id, bool) override;
    bool Pie_SetToolTipColor(int id, COLORREF, COLORREF) override;
    bool Pie_ShowPercentages(int id, bool) override;
    bool Pie_ShowPieLable(int id, bool) override;
    bool Pie_ShowPieTitle(int id, bool) override;
    bool Pie_SetTitleColor(int id, COLORREF colour) override;
    bool Pie_DockTitle(int id, int side) override;
    bool Pie_UnDockTitle(int id, int x, int y) override;
    bool Pie_SetLabelFont(int id, int pointSize, const std::string& face) override;
    bool Pie_SetTitleFont(int id, int pointSize, const std::string& face, bool bold) override;
    bool Pie_SetPieChartStyle(int id, int style) override;
    bool Pie_SetPieChartTitle(int id, const std::string& title) override;
    bool Pie_UpdateItemValue(int id, const std::string& name, double value) override;
    bool Pie_UpdateItemLabel(int id, const std::string& name, const std::string& label) override;
    bool Pie_UpdateItemColor(int id, const std::string& name, COLORREF colour) override;
    bool Pie_SetStartAngle(int id, float degrees) override;
    bool Pie_SetInclineAngle(int id, float degrees) override;
    bool Pie_SetDepth(int id, float depth) override;
    bool Pie_SetDistanceIndex(int id, const std::string& name, int distance) override;
    bool Pie_SetDistanceIndexAll(int id, int distance) override;
    bool Pie_SetElementTransparency(int id, const std::string& name, float percent) override;
    bool Pie_SetElementTransparencyAll(int id, float percent) override;
    bool Pie_SetHorizontalOffset(int id, int offset) override;
    bool Pie_SortElements(int id, bool) override;
    bool Pie_SortToOrginalOrder(int id) override;
    bool Pie_SetElementGradientLight(int id, const std::string& name, float) override;
    bool Pie_SetElementGradientDark(int id, const std::string& name, float) override;
    bool Pie_SetElementGradientLightAll(int id, float) override;
    bool Pie_SetElementGradientDarkAll(int id, float) override;
    bool Pie_SetBackGroundGradientLight(int id, float) override;
    bool Pie_SetBackGroundGradientDark(int id, float) override;
    float Pie_GetElementGrLight(int id, const std::string& name) override;
    float Pie_GetElementGrDark(int id, const std::string& name) override;

protected:
    PieFamily();
    LRESULT OnPieSelChanged(WPARAM id, LPARAM slice);
    DECLARE_MESSAGE_MAP()

private:
    // Whether the pie is there and took it.
    template <class Answer, class... Parameters, class... Values>
    bool Ask(int id, Answer (CPieChartWnd::*call)(Parameters...), const Values&... values) const;
    template <class... Parameters, class... Values>
    bool AskSlice(int id, const std::string& name, int (CPieChartWnd::*call)(pie_chart_element*, Parameters...),
                  const Values&... values) const;
};
