#include "container/families/SwitchFamily.h"

#include "controls/SwitchEx.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(SwitchFamily, EditFamily)
    ON_MESSAGE(kLabelClicked, OnSwitchChanged)
END_MESSAGE_MAP()

SwitchFamily::SwitchFamily()
{
    Kind& bar = Of(WT_Switch);
    bar.add = &IZAMContainer::Switch_AddWnd;
    bar.flush = [this](int id) { Switch_Flush(id); };
    bar.forget = [this](int id) { m_mapSwitchMsg.erase(id); };
}

bool SwitchFamily::Switch_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto bar = std::make_unique<CSwitchEx>(m_hWnd, nullptr);
        CWnd& window = *bar;
        return window.Create("SwitchEx", "", WS_CHILD | WS_VISIBLE, rect, this, control) ? std::move(bar) : nullptr;
    };
    if (!Add<CSwitchEx>(WT_Switch, x, y, width, height, id, make))
        return false;
    m_mapSwitchMsg[id] = true;
    return true;
}

void SwitchFamily::Switch_Flush(int id)
{
    WithSwitch(id, [](CSwitchEx& bar) {
        bar.ClearAllLabel();
        bar.SetCurLabel(0);
        bar.SetStyle(SWITCH_TAB);
    });
    m_mapSwitchMsg.erase(id);
}

LRESULT SwitchFamily::OnSwitchChanged(WPARAM wParam, LPARAM label)
{
    const int id = static_cast<int>(wParam);
    const auto told = m_mapSwitchMsg.find(id);
    if (told != m_mapSwitchMsg.end() && !told->second)
        return 0;
    const StillThere here(this);
    const bool byKeys = GetFocus() == GetWnd(id); // they go on
    const LRESULT answer = TellPostedOf(id, &CContainerListener::OnSwitchChanged, static_cast<int>(label));
    if (answer == 0 && here && !byKeys)
        SetFocus();
    return answer;
}

bool SwitchFamily::Switch_SetStyle(int id, int style)
{
    const auto known = static_cast<SwitchStyle>(std::clamp<int>(style, SWITCH_TAB, SWITCH_SPECIAL_V));
    return WithSwitch(id, Pass(&CSwitchEx::SetStyle, known)) && LayOutAnew(id);
}

bool SwitchFamily::Switch_SetFontColorSchema(int id, COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4, COLORREF c5,
                                             COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, int fontHeight,
                                             const std::string& face)
{
    return WithSwitch(
        id, Pass(&CSwitchEx::SetFontColorSchema, c1, c2, c3, c4, c5, c6, c7, c8, c9, fontHeight, face.c_str()));
}

bool SwitchFamily::Switch_SetSpecialTextColor(int id, int index, COLORREF colour)
{
    return WithSwitch(id, Pass(&CSwitchEx::SetSpecialTextColor, index, colour));
}

// A label's number is how many stood before it came, wherever it was put.
bool SwitchFamily::Switch_InsertLabel(int id, int index, const std::string& caption, const std::string& tip)
{
    const auto insert = [&](CSwitchEx& bar) {
        const int number = bar.GetTabNum();
        if (tip.empty())
            bar.InsertSwitchLabel(index, caption.c_str(), kLabelClicked, id, number, FALSE, 1);
        else
            bar.InsertSwitchLabel(index, caption.c_str(), tip.c_str(), kLabelClicked, id, number, FALSE, 1);
    };
    return WithSwitch(id, insert) && LayOutAnew(id);
}

bool SwitchFamily::Switch_ModifyLabel(int id, int index, const std::string& caption, const std::string& tip)
{
    return WithSwitch(id, Pass(&CSwitchEx::ModifySwitchLabel, index, caption.c_str(), tip.c_str()));
}

bool SwitchFamily::Switch_EnableMsg(int id, bool enable)
{
    return WithSwitch(id, [&](CSwitchEx&) { m_mapSwitchMsg[id] = enable; });
}

bool SwitchFamily::Switch_ClearAllLabel(int id) { return WithSwitch(id, Pass(&CSwitchEx::ClearAllLabel)); }

int SwitchFamily::Switch_GetTabNum(int id) { return WithSwitch(id, Pass(&CSwitchEx::GetTabNum), -1); }

bool SwitchFamily::Switch_SetCurLabel(int id, int label)
{
    return WithSwitch(id, Pass(&CSwitchEx::SetCurLabel, label));
}

int SwitchFamily::Switch_GetCurLabel(int id) { return WithSwitch(id, Pass(&CSwitchEx::GetCurLabel), -1); }
