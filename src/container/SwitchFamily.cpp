#include "container/Container.h"

#include "controls/SwitchEx.h"

static constexpr UINT kLabelClicked = WM_USER + 2;

CSwitchEx* CZAMContainer::Switch_GetWnd(const int& id) const { return Window<CSwitchEx>(id, WT_Switch); }

bool CZAMContainer::Switch_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const CRect place(CPoint(x, y), CSize(width, height)), client = ClientRect(place);
    if (TakeFree(WT_Switch, place, id)) {
        Switch_GetWnd(id)->MoveWindow(client);
    } else {
        const int newID = ReserveWndID();
        auto bar = std::make_unique<CSwitchEx>(m_hWnd, nullptr);
        if (!static_cast<CWnd&>(*bar).Create("SwitchEx", "", WS_CHILD | WS_VISIBLE, client, this, 15000 + newID)) {
            ReturnWndID(newID);
            return false;
        }
        Enter(bar.release(), WT_Switch, place, newID);
        id = newID;
    }
    m_mapSwitchMsg[id] = true;
    SaveWndIDAsQueue(id);
    return true;
}

bool CZAMContainer::Switch_Flush(const int& id)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (!bar)
        return false;
    bar->ClearAllLabel();
    bar->SetCurLabel(0);
    Release(id);
    Hide(bar);
    bar->SetStyle(SWITCH_TAB);
    DeleteSwitchMsg(id);
    return true;
}

void CZAMContainer::DeleteSwitchMsg(const int& id) { m_mapSwitchMsg.erase(id); }

bool CZAMContainer::Switch_Resize(const int& id)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    LayOutAnew(bar, ClientRect(GetCtrlRect(id)));
    return bar != nullptr;
}

bool CZAMContainer::Switch_SetStyle(int id, int style)
{
    if (CSwitchEx* bar = Switch_GetWnd(id))
        bar->SetStyle(static_cast<SwitchStyle>(std::clamp<int>(style, SWITCH_TAB, SWITCH_SPECIAL_V)));
    return Switch_Resize(id);
}

bool CZAMContainer::Switch_SetFontColorSchema(int id, COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4, COLORREF c5,
                                              COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, int fontHeight,
                                              const std::string& face)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (bar)
        bar->SetFontColorSchema(c1, c2, c3, c4, c5, c6, c7, c8, c9, fontHeight, face.c_str());
    return bar != nullptr;
}

bool CZAMContainer::Switch_SetSpecialTextColor(int id, int index, COLORREF colour)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (bar)
        bar->SetSpecialTextColor(index, colour);
    return bar != nullptr;
}

// A label's number is how many stood before it came, wherever it was put.
bool CZAMContainer::Switch_InsertLabel(int id, int index, const std::string& caption, const std::string& tip)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (!bar)
        return false;
    const int number = bar->GetTabNum();
    if (tip.empty())
        bar->InsertSwitchLabel(index, caption.c_str(), kLabelClicked, id, number, FALSE, 1);
    else
        bar->InsertSwitchLabel(index, caption.c_str(), tip.c_str(), kLabelClicked, id, number, FALSE, 1);
    return Switch_Resize(id);
}

bool CZAMContainer::Switch_ModifyLabel(int id, int index, const std::string& caption, const std::string& tip)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (bar)
        bar->ModifySwitchLabel(index, caption.c_str(), tip.c_str());
    return bar != nullptr;
}

bool CZAMContainer::Switch_EnableMsg(int id, bool enable)
{
    if (!Switch_GetWnd(id))
        return false;
    m_mapSwitchMsg[id] = enable;
    return true;
}

bool CZAMContainer::Switch_ClearAllLabel(int id)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (bar)
        bar->ClearAllLabel();
    return bar != nullptr;
}

int CZAMContainer::Switch_GetTabNum(int id)
{
    const CSwitchEx* bar = Switch_GetWnd(id);
    return bar ? bar->GetTabNum() : -1;
}

bool CZAMContainer::Switch_SetCurLabel(int id, int label)
{
    CSwitchEx* bar = Switch_GetWnd(id);
    if (bar)
        bar->SetCurLabel(label);
    return bar != nullptr;
}

int CZAMContainer::Switch_GetCurLabel(int id)
{
    const CSwitchEx* bar = Switch_GetWnd(id);
    return bar ? bar->GetCurLabel() : -1;
}
