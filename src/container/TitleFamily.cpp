#include "container/Container.h"

#include "controls/ColorTitle.h"
#include "controls/SwitchEx.h"

static constexpr UINT kGoBack = WM_USER + 3;

CColorTitle* CZAMContainer::Title_GetWnd(const int& id) const { return Window<CColorTitle>(id, WT_Title); }

bool CZAMContainer::Title_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
{
    const CRect place(CPoint(x, y), CSize(width, height)), client = ClientRect(place);
    if (TakeFree(WT_Title, place, id)) {
        Title_GetWnd(id)->MoveWindow(client);
        for (NavInfo& entry : m_vecNavInfo)
            if (entry.id == id)
                entry.shown = true, entry.x = x, entry.y = y, entry.text = FormatStr(text, kNavigationText);
    } else {
        const int newID = ReserveWndID();
        auto title = std::make_unique<CColorTitle>();
        if (!title->Create(this, client, 15000 + newID)) {
            ReturnWndID(newID);
            return false;
        }
        title->RegisterGoBackMsg(m_hWnd, kGoBack, 0, 0);
        Enter(title.release(), WT_Title, place, newID);
        id = newID;
        AddNavInfo(id, place, text);
    }
    if (!text.empty())
        Title_GetWnd(id)->SetEditText(text.c_str());
    SaveWndIDAsQueue(id);
    return true;
}

bool CZAMContainer::Title_Flush(const int& id)
{
    CColorTitle* title = Title_GetWnd(id);
    if (!title)
        return false;
    title->SetEditText("");
    title->HideGoBack(FALSE);
    title->EnableBackGradient(FALSE);
    Release(id);
    Hide(title);
    for (NavInfo& entry : m_vecNavInfo) {
        if (entry.id == id) {
            entry.x = entry.y = 0;
            entry.shown = false;
            entry.text.Empty();
        }
    }
    return true;
}

bool CZAMContainer::Title_Resize(const int& id)
{
    CColorTitle* title = Title_GetWnd(id);
    LayOutAnew(title, ClientRect(GetCtrlRect(id)));
    return title != nullptr;
}

void CZAMContainer::Title_IsAppendNavigate(int id, bool append, bool)
{
    for (NavInfo& entry : m_vecNavInfo)
        if (entry.id == id)
            entry.shown = append;
}

bool CZAMContainer::Title_HideGoBack(int id, bool hide)
{
    CColorTitle* title = Title_GetWnd(id);
    if (title)
        title->HideGoBack(hide);
    return title != nullptr;
}

bool CZAMContainer::Title_SetBkColor(int id, COLORREF colour)
{
    CColorTitle* title = Title_GetWnd(id);
    if (title)
        title->SetBkClr(colour);
    return title != nullptr;
}

bool CZAMContainer::Title_SetTextColor(int id, COLORREF colour, bool remember)
{
    CColorTitle* title = Title_GetWnd(id);
    if (title)
        title->SetEditTextColor(colour, remember);
    return title != nullptr;
}

bool CZAMContainer::Title_SetTipText(int id, const std::string& text)
{
    CColorTitle* title = Title_GetWnd(id);
    if (!title)
        return false;
    title->SetEditText(text.c_str());
    for (NavInfo& entry : m_vecNavInfo) {
        if (entry.id != id)
            continue;
        entry.text = FormatStr(text, kNavigationText);
        if (m_pNavigate && entry.label != kNoLabel)
            m_pNavigate->ModifySwitchLabel(entry.label, text.c_str(), "");
        break;
    }
    return true;
}

bool CZAMContainer::Title_SetGoBackColor(int id, COLORREF normal, COLORREF hover)
{
    CColorTitle* title = Title_GetWnd(id);
    if (title)
        title->SetGoBackTextColor(normal, hover);
    return title != nullptr;
}

bool CZAMContainer::Title_SetFont(int id, int height, const std::string& face, bool bold)
{
    CColorTitle* title = Title_GetWnd(id);
    if (title)
        title->SetTitleFont(height, face.c_str(), bold);
    return title != nullptr;
}

bool CZAMContainer::Title_SetGradient(int id, bool enable, COLORREF colour, int type)
{
    CColorTitle* title = Title_GetWnd(id);
    if (!title)
        return false;
    title->SetBackGradient(colour, static_cast<EGradientType>(std::clamp(type, 0, 3)));
    title->EnableBackGradient(enable);
    return true;
}
