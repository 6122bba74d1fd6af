// Pies. Still to come.
#pragma once

#include "container/families/VChartFamily.h"

class PieFamily : public VChartFamily
{
public:
    bool Pie_AddWnd(int x, int y, int width, int height, int& id, const std::string& title) override { return false; }
    bool Pie_InsertItem(int id, const std::string& name, const std::string& label, double value,
                        COLORREF colour) override
    {
        return false;
    }
    bool Pie_RemoveItem(int id, const std::string& name) override { return false; }
    bool Pie_RemoveAllItem(int id) override { return false; }
    int Pie_GetElementID(int id, const std::string& name) override { return -1; }
    bool Pie_GetSelectedElement(int id, std::string& name) override { return false; }
    bool Pie_SetSelectedElement(int id, const std::string& name) override { return false; }
    bool Pie_SaveAsBmp(int id, const std::string& path) override { return false; }
    bool Pie_SetBackgrndColor(int id, COLORREF colour) override { return false; }
    bool Pie_EnableBkColorGradient(int id, bool) override { return false; }
    bool Pie_SetLabelColor(int id, COLORREF colour) override { return false; }
    bool Pie_SetLabelBoxColor(int id, COLORREF colour) override { return false; }
    bool Pie_SetItemHighlightColor(int id, COLORREF colour) override { return false; }
    bool Pie_EnableTooltip(int id, bool) override { return false; }
    bool Pie_SetToolTipColor(int id, COLORREF, COLORREF) override { return false; }
    bool Pie_ShowPercentages(int id, bool) override { return false; }
    bool Pie_ShowPieLable(int id, bool) override { return false; }
    bool Pie_ShowPieTitle(int id, bool) override { return false; }
    bool Pie_SetTitleColor(int id, COLORREF colour) override { return false; }
    bool Pie_DockTitle(int id, int side) override { return false; }
    bool Pie_UnDockTitle(int id, int x, int y) override { return false; }
    bool Pie_SetLabelFont(int id, int pointSize, const std::string& face) override { return false; }
    bool Pie_SetTitleFont(int id, int pointSize, const std::string& face, bool bold) override { return false; }
    bool Pie_SetPieChartStyle(int id, int style) override { return false; }
    bool Pie_SetPieChartTitle(int id, const std::string& title) override { return false; }
    bool Pie_UpdateItemValue(int id, const std::string& name, double value) override { return false; }
    bool Pie_UpdateItemLabel(int id, const std::string& name, const std::string& label) override { return false; }
    bool Pie_UpdateItemColor(int id, const std::string& name, COLORREF colour) override { return false; }
    bool Pie_SetStartAngle(int id, float degrees) override { return false; }
    bool Pie_SetInclineAngle(int id, float degrees) override { return false; }
    bool Pie_SetDepth(int id, float depth) override { return false; }
    bool Pie_SetDistanceIndex(int id, const std::string& name, int distance) override { return false; }
    bool Pie_SetDistanceIndexAll(int id, int distance) override { return false; }
    bool Pie_SetElementTransparency(int id, const std::string& name, float percent) override { return false; }
    bool Pie_SetElementTransparencyAll(int id, float percent) override { return false; }
    bool Pie_SetHorizontalOffset(int id, int offset) override { return false; }
    bool Pie_SortElements(int id, bool) override { return false; }
    bool Pie_SortToOrginalOrder(int id) override { return false; }
    bool Pie_SetElementGradientLight(int id, const std::string& name, float) override { return false; }
    bool Pie_SetElementGradientDark(int id, const std::string& name, float) override { return false; }
    bool Pie_SetElementGradientLightAll(int id, float) override { return false; }
    bool Pie_SetElementGradientDarkAll(int id, float) override { return false; }
    bool Pie_SetBackGroundGradientLight(int id, float) override { return false; }
    bool Pie_SetBackGroundGradientDark(int id, float) override { return false; }
    float Pie_GetElementGrLight(int id, const std::string& name) override { return -1; }
    float Pie_GetElementGrDark(int id, const std::string& name) override { return -1; }

protected:
    PieFamily();
    LRESULT OnPieSelChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
