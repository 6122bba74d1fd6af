// A container's host that reacts to whatever it hears.
#pragma once

#include "container/QuietListener.h"
#include "tests/hostile/Hostile.h"

class IZAMContainer;
// Takes the container by reference, so the declaration above is enough here and a source that uses
// this header need not know the whole class.
void CallAnyOperation(IZAMContainer&); // with any arguments; mostly one for a window that there is

// Each callback ignores its arguments and calls Hear(), which counts down the host's patience and
// at times lets the page act before the callback returns. So whoever calls one of these must
// expect that the window, the container or the page has gone meanwhile. The bodies use nothing of
// this object after Hear(). With override, a signature that changes in the base stops the build
// instead of leaving a callback that nobody calls; a callback that is not listed here keeps what
// QuietListener does.
class HostileListener : public QuietListener
{
public:
    void OnSize(UINT, int, int) override { Hear(); }
    void OnSwitchChanged(int, int) override { Hear(); }
    // Here a window is told by numbers, where GridListener in Grids.cpp gets a pointer to the
    // grid. The two interfaces share names but not signatures.
    void SelectChangedNotify(int, int, int) override { Hear(); }
    void LButtonClkNotify(int, int, int) override { Hear(); }
    void CheckCellClicked(int, int, int) override { Hear(); }
    void ComboCellSelChange(int, int, int, const std::string&) override { Hear(); }
    void CellEndEdit(int, const std::string&, int, int, const std::string&) override { Hear(); }
    void LButtonDblClkNotify(int, int, int) override { Hear(); }
    // The strings are references to what the caller holds. If they belong to something the host
    // ends in Hear(), the caller cannot read them afterwards.
    void PluginMessage(int, const std::string&, const std::string&) override { Hear(); }
    void OnRButtonUp(int, int, int) override { Hear(); }
    void OnCheckBoxListClk(int, int, bool) override { Hear(); }
    void OnSplitterPos(int) override { Hear(); }
    void OnPieSelChanged(int, int, const std::string&) override { Hear(); }
    void OnComboSelChanged(int, int, const std::string&) override { Hear(); }
    void OnComboFocus(int, int) override { Hear(); }
    void OnComboEditChange(int) override { Hear(); }
    void OnCheckComboItemClick(int, int, const std::string&, bool) override { Hear(); }
    void OnCheckComboItemUp(int) override { Hear(); }
    void OnCheckComboItemDown(int) override { Hear(); }
    void OnRadioClicked(int, bool) override { Hear(); }
    void OnCheckClicked(int, bool) override { Hear(); }
    void OnSpinPosChanged(int, int) override { Hear(); }
    void OnButtonClicked(int) override { Hear(); }
    void OnDateTimeChanged(int, const std::string&, const std::string&) override { Hear(); }
    void OnRichEditTextChangedTwo(int, const std::string&) override { Hear(); }
    // The notice goes to Hear() like the others and the LPARAM is not looked at, so nothing here
    // depends on what it points to.
    void OnRichEditTextChanged(int, LPARAM) override { Hear(); }
    void OnRichEditEnterKeyDown(int) override { Hear(); }
    void OnRichEditSetfocus(int) override { Hear(); }
    void OnRichEditKillfocus(int) override { Hear(); }
    void OnPagingIndexChanged(int, int) override { Hear(); }
    void OnXPagingItemClicked(int, int) override { Hear(); }
    void OnMonthCalSelChanged(int, const std::string&) override { Hear(); }
    void OnUpDownStreamSelChanged(int, const std::string&) override { Hear(); }
    void OnPictureBtnClick(int) override { Hear(); }
    // Such events may come in quick succession. Each one takes one from the patience of 1 to 60,
    // so the host acts in the midst of a series and not at each event.
    void OnMouseEventSeries(int, int, MouseEvent, CPoint, UINT) override { Hear(); }
    void OnKeyEventPlotArea(int, KeyEvent, char) override { Hear(); }
    // The bool is not used to decide anything: the host may end the control at this moment
    // whichever value comes.
    void OnWebWindowClosing(int, bool) override { Hear(); }
    void OnWebNavigate(int, const std::string&) override { Hear(); }
    void OnWebNewWindow2Explorer(int) override { Hear(); }
    void OnMenuRClick(int) override { Hear(); }
    void OnSetup(int) override { Hear(); }
    void OnReset(int) override { Hear(); }
    void OnSheetSetup(int, int) override { Hear(); }
    void OnLClicked(int, int, long, int, bool) override { Hear(); }
    void OnRClicked(int, int, long, int, bool) override { Hear(); }
    void OnDClicked(int, int, long, bool) override { Hear(); }
    // Returns nothing, so the caller learns of no change by an answer and has to look for itself
    // whether its window is still there.
    void OnMouseMove(int, int, long, UINT, bool) override { Hear(); }
    void OnTH_LClicked(int, int, long, int, bool) override { Hear(); }
    void OnTH_RClicked(int, int, long, int, bool) override { Hear(); }
    void OnTH_DClicked(int, int, long, bool) override { Hear(); }
    void OnSH_LClicked(int, int, long, int, bool) override { Hear(); }
    void OnSH_RClicked(int, int, long, int, bool) override { Hear(); }
    void OnSH_DClicked(int, int, long, bool) override { Hear(); }
    void OnCB_LClicked(int, int, bool) override { Hear(); }
    void OnCB_RClicked(int, int, bool) override { Hear(); }
    void OnCB_DClicked(int, bool) override { Hear(); }
    void OnKeyDown(int, UINT, bool) override { Hear(); }
    void OnKeyUp(int, UINT, bool) override { Hear(); }
    void OnCharDown(int, UINT, bool) override { Hear(); }
    void OnTabSelected(int, int) override { Hear(); }
    void OnSetFocus(int, int) override { Hear(); }
    // The host may answer by giving its own field the focus, which can bring the next focus notice
    // while this one still runs. MayAct() stops that at the third level.
    void OnKillFocus(int, int) override { Hear(); }
    // This and the cell notices below carry only numbers, so a row or column in them may be out of
    // date as soon as Hear() has returned.
    void OnDropListCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnCheckBoxCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnDateTimeCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnButtonCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnRadioCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnEllipsisCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnSpinCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnSliderCellNotify(int, long, int, long, long, long) override { Hear(); }
    void OnComboTreeDblClk(int, const std::string&) override { Hear(); }
    void OnComboTreeCheck(int, const std::string&, bool) override { Hear(); }
    // The host may clear or end the tree in here, so an item that the caller held before the call
    // need not exist after it.
    void OnListTreeButtonDbl(int, int, const std::string&) override { Hear(); }
    void OnListTreeButtonClk(int, int, const std::string&) override { Hear(); }
};
