#pragma once

#include "testing/Testing.h"

#include "container/Container.h"
#include "container/QuietListener.h"

// Notes what a host is told, a line a call.
class Listener : public QuietListener
{
public:
    std::string Take() { return std::exchange(m_told, {}); }
    std::function<void()> meanwhile; // what the host does in the middle of a report, once

    void OnSize(UINT, int cx, int cy) override { Tell("OnSize", cx, cy); }
    void OnSwitchChanged(int id, int label) override { Tell("OnSwitchChanged", id, label); }
    void SelectChangedNotify(int id, int row, int col) override { Tell("SelectChangedNotify", id, row, col); }
    void LButtonClkNotify(int id, int row, int col) override { Tell("LButtonClkNotify", id, row, col); }
    void CheckCellClicked(int id, int row, int col) override { Tell("CheckCellClicked", id, row, col); }
    void ComboCellSelChange(int id, int row, int col, const std::string& t) override
    {
        Tell("ComboCellSelChange", id, row, col, t);
    }
    void CellEndEdit(int id, const std::string& e, int row, int col, const std::string& t) override
    {
        Tell("CellEndEdit", id, e, row, col, t);
    }
    void LButtonDblClkNotify(int id, int row, int col) override { Tell("LButtonDblClkNotify", id, row, col); }
    void PluginMessage(int id, const std::string& a, const std::string& b) override { Tell("PluginMessage", id, a, b); }
    void OnRButtonUp(int id, int x, int y) override { Tell("OnRButtonUp", id, x, y); }
    void OnCheckBoxListClk(int id, int item, bool selected) override { Tell("OnCheckBoxListClk", id, item, selected); }
    void OnRadioClicked(int id, bool checked) override { Tell("OnRadioClicked", id, checked); }
    void OnCheckClicked(int id, bool checked) override { Tell("OnCheckClicked", id, checked); }
    void OnButtonClicked(int id) override { Tell("OnButtonClicked", id); }
    void OnSpinPosChanged(int id, int value) override { Tell("OnSpinPosChanged", id, value); }
    void OnPictureBtnClick(int id) override { Tell("OnPictureBtnClick", id); }
    void OnPagingIndexChanged(int id, int number) override { Tell("OnPagingIndexChanged", id, number); }
    void OnXPagingItemClicked(int id, int number) override { Tell("OnXPagingItemClicked", id, number); }
    void OnMonthCalSelChanged(int id, const std::string& date) override { Tell("OnMonthCalSelChanged", id, date); }
    void OnComboSelChanged(int id, int item, const std::string& t) override { Tell("OnComboSelChanged", id, item, t); }
    void OnListTreeButtonClk(int id, int n, const std::string& t) override { Tell("OnListTreeButtonClk", id, n, t); }
    void OnListTreeButtonDbl(int id, int n, const std::string& t) override { Tell("OnListTreeButtonDbl", id, n, t); }
    void OnWebWindowClosing(int id, bool isChild) override { Tell("OnWebWindowClosing", id, isChild); }
    void OnWebNavigate(int id, const std::string& url) override { Tell("OnWebNavigate", id, url); }
    void OnWebNewWindow2Explorer(int id) override { Tell("OnWebNewWindow2Explorer", id); }
    void OnMenuRClick(int item) override { Tell("OnMenuRClick", item); }
    void OnSplitterPos(int position) override { Tell("OnSplitterPos", position); }
    void OnPieSelChanged(int id, int element, const std::string& name) override
    {
        Tell("OnPieSelChanged", id, element, name);
    }
    void OnUpDownStreamSelChanged(int id, const std::string& name) override
    {
        Tell("OnUpDownStreamSelChanged", id, name);
    }

    // --- extended grids ---
    void OnSetup(int id) override { Tell("OnSetup", id); }
    void OnReset(int id) override { Tell("OnReset", id); }
    void OnSheetSetup(int id, int sheet) override { Tell("OnSheetSetup", id, sheet); }
    void OnLClicked(int id, int col, long row, int updn, bool) override { Tell("OnLClicked", id, col, row, updn); }
    void OnDClicked(int id, int col, long row, bool) override { Tell("OnDClicked", id, col, row); }
    void OnTH_LClicked(int id, int col, long row, int updn, bool) override
    {
        Tell("OnTH_LClicked", id, col, row, updn);
    }
    void OnKeyDown(int id, UINT key, bool) override { Tell("OnKeyDown", id, key); }
    void OnTabSelected(int id, int tab) override { Tell("OnTabSelected", id, tab); }
    void OnSetFocus(int id, int section) override { Tell("OnSetFocus", id, section); }
    void OnKillFocus(int id, int section) override { Tell("OnKillFocus", id, section); }
    void OnButtonCellNotify(int id, long type, int col, long row, long code, long) override
    {
        Tell("OnButtonCellNotify", id, type, col, row, code);
    }
    void OnDropListCellNotify(int id, long type, int col, long row, long code, long) override
    {
        Tell("OnDropListCellNotify", id, type, col, row, code);
    }
    void OnCheckBoxCellNotify(int id, long, int, long, long code, long) override { Tell("OnCheckBox", id, code); }
    void OnDateTimeCellNotify(int id, long, int, long, long code, long) override { Tell("OnDateTime", id, code); }
    void OnRadioCellNotify(int id, long, int, long, long code, long) override { Tell("OnRadio", id, code); }
    void OnEllipsisCellNotify(int id, long, int, long, long code, long) override { Tell("OnEllipsis", id, code); }
    void OnSpinCellNotify(int id, long, int, long, long code, long) override { Tell("OnSpin", id, code); }
    void OnSliderCellNotify(int id, long, int, long, long code, long) override { Tell("OnSlider", id, code); }

private:
    static std::string Word(const std::string& text) { return text; }
    static std::string Word(const char* text) { return text; }
    static std::string Word(long n) { return std::to_string(n); }
    template <class... Arguments> void Tell(const char* name, const Arguments&... arguments)
    {
        m_told += name;
        ((m_told += " " + Word(arguments)), ...);
        m_told += "\n";
        if (auto step = std::exchange(meanwhile, nullptr))
            step();
    }
    std::string m_told;
};

class ContainerTest : public DesktopTest
{
protected:
    ContainerTest() { Open(); }
    void Open()
    {
        const CRect rect(0, 0, 700, 500);
        page = CreateZAMContainerInstance(&host, &rect, 1);
        container = dynamic_cast<CZAMContainer*>(page);
        container->RegisterContainerListener(&listener);
    }
    ~ContainerTest() override
    {
        if (page)
            DeleteZAMContainerInstance(page);
    }

    int AddGrid(int x, int y, int width = 300, int height = 100) // three columns and ten rows, the first ones fixed
    {
        int id = -1;
        EXPECT_TRUE(page->Grid_AddWnd(x, y, width, height, id, ""));
        page->Grid_SetRowCount(id, 10);
        page->Grid_SetColumnCount(id, 3);
        page->Grid_SetFixedRowCount(id, 1);
        Pump();
        listener.Take();
        return id;
    }
    int AddSwitch(int x, int y)
    {
        int id = -1;
        EXPECT_TRUE(page->Switch_AddWnd(x, y, 300, 20, id, ""));
        for (const char* caption : {"自选", "沪深", "港股"})
            page->Switch_InsertLabel(id, page->Switch_GetTabNum(id), caption, "");
        Pump();
        return id;
    }
    CWnd* Child(int id) { return CWnd::FromHandle(FindControl(container->m_hWnd, 15000 + id)); }

    IZAMContainer* page = nullptr;
    CZAMContainer* container = nullptr;
    Listener listener;

private:
    static HWND FindControl(HWND parent, int id)
    {
        for (HWND child = GetWindow(parent, GW_CHILD); child; child = GetWindow(child, GW_HWNDNEXT)) {
            if (GetDlgCtrlID(child) == id)
                return child;
            if (HWND inner = FindControl(child, id))
                return inner;
        }
        return nullptr;
    }
};
