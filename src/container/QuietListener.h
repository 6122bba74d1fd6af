// A listener that hears nothing: a host derives from it and takes what it needs.
#pragma once

#include "container/ContainerListener.h"

class QuietListener : public CContainerListener
{
public:
    void OnSize(UINT, int, int) override {}
    void OnSwitchChanged(int, int) override {}
    void SelectChangedNotify(int, int, int) override {}
    void LButtonClkNotify(int, int, int) override {}
    void CheckCellClicked(int, int, int) override {}
    void ComboCellSelChange(int, int, int, const std::string&) override {}
    void CellEndEdit(int, const std::string&, int, int, const std::string&) override {}
    void LButtonDblClkNotify(int, int, int) override {}
    void PluginMessage(int, const std::string&, const std::string&) override {}
    void OnRButtonUp(int, int, int) override {}
    void OnCheckBoxListClk(int, int, bool) override {}
    void OnSplitterPos(int) override {}
    void OnPieSelChanged(int, int, const std::string&) override {}
    void OnComboSelChanged(int, int, const std::string&) override {}
    void OnComboFocus(int, int) override {}
    void OnComboEditChange(int) override {}
    void OnCheckComboItemClick(int, int, const std::string&, bool) override {}
    void OnCheckComboItemUp(int) override {}
    void OnCheckComboItemDown(int) override {}
    void OnRadioClicked(int, bool) override {}
    void OnCheckClicked(int, bool) override {}
    void OnSpinPosChanged(int, int) override {}
    void OnButtonClicked(int) override {}
    void OnDateTimeChanged(int, const std::string&, const std::string&) override {}
    void OnRichEditTextChangedTwo(int, const std::string&) override {}
    void OnRichEditTextChanged(int, LPARAM) override {}
    void OnRichEditEnterKeyDown(int) override {}
    void OnRichEditSetfocus(int) override {}
    void OnRichEditKillfocus(int) override {}
    void OnPagingIndexChanged(int, int) override {}
    void OnXPagingItemClicked(int, int) override {}
    void OnMonthCalSelChanged(int, const std::string&) override {}
    void OnUpDownStreamSelChanged(int, const std::string&) override {}
    void OnPictureBtnClick(int) override {}
    void OnMouseEventSeries(int, int, MouseEvent, CPoint, UINT) override {}
    void OnKeyEventPlotArea(int, KeyEvent, char) override {}
    void OnWebWindowClosing(int, bool) override {}
    void OnWebNavigate(int, const std::string&) override {}
    void OnWebNewWindow2Explorer(int) override {}
    void OnMenuRClick(int) override {}
    void OnSetup(int) override {}
    void OnReset(int) override {}
    void OnSheetSetup(int, int) override {}
    void OnLClicked(int, int, long, int, bool) override {}
    void OnRClicked(int, int, long, int, bool) override {}
    void OnDClicked(int, int, long, bool) override {}
    void OnMouseMove(int, int, long, UINT, bool) override {}
    void OnTH_LClicked(int, int, long, int, bool) override {}
    void OnTH_RClicked(int, int, long, int, bool) override {}
    void OnTH_DClicked(int, int, long, bool) override {}
    void OnSH_LClicked(int, int, long, int, bool) override {}
    void OnSH_RClicked(int, int, long, int, bool) override {}
    void OnSH_DClicked(int, int, long, bool) override {}
    void OnCB_LClicked(int, int, bool) override {}
    void OnCB_RClicked(int, int, bool) override {}
    void OnCB_DClicked(int, bool) override {}
    void OnKeyDown(int, UINT, bool) override {}
    void OnKeyUp(int, UINT, bool) override {}
    void OnCharDown(int, UINT, bool) override {}
    void OnTabSelected(int, int) override {}
    void OnSetFocus(int, int) override {}
    void OnKillFocus(int, int) override {}
    void OnDropListCellNotify(int, long, int, long, long, long) override {}
    void OnCheckBoxCellNotify(int, long, int, long, long, long) override {}
    void OnDateTimeCellNotify(int, long, int, long, long, long) override {}
    void OnButtonCellNotify(int, long, int, long, long, long) override {}
    void OnRadioCellNotify(int, long, int, long, long, long) override {}
    void OnEllipsisCellNotify(int, long, int, long, long, long) override {}
    void OnSpinCellNotify(int, long, int, long, long, long) override {}
    void OnSliderCellNotify(int, long, int, long, long, long) override {}
    void OnComboTreeDblClk(int, const std::string&) override {}
    void OnComboTreeCheck(int, const std::string&, bool) override {}
    void OnListTreeButtonDbl(int, int, const std::string&) override {}
    void OnListTreeButtonClk(int, int, const std::string&) override {}
};
