#include "container/families/TitleFamily.h"

#include "controls/ColorTitle.h"
#include "controls/SwitchEx.h"

BEGIN_MESSAGE_MAP(TitleFamily, PluginFamily)
    ON_MESSAGE(kNavigate, OnNavChanged)
    ON_MESSAGE(kGoBack, OnGoBack)
END_MESSAGE_MAP()

TitleFamily::TitleFamily()
{
    Kind& title = Of(WT_Title);
    title.add = &IZAMContainer::Title_AddWnd;
    title.flush = [this](int id) { Title_Flush(id); };
    title.forget = [this](int id) { DeleteNavInfo(id); };
    title.outlivesCap = true;
    title.isTabStop = false;
}

bool TitleFamily::Title_AddWnd(int x, int y, int width, int height, int& id, const std::string& text)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto title = std::make_unique<CColorTitle>();
        return title->Create(this, rect, control) ? std::move(title) : nullptr;
    };
    CColorTitle* title = Add<CColorTitle>(WT_Title, x, y, width, height, id, make);
    if (!title)
        return false;
    title->RegisterGoBackMsg(m_hWnd, kGoBack, 0, 0);
    if (NavInfo* entry = FindNavInfo(id))
        entry->shown = true, entry->text = NavText(text);
    else
        AddNavInfo(id, text);
    if (!text.empty())
        title->SetEditText(text.c_str());
    return true;
}

void TitleFamily::Title_Flush(int id)
{
    WithTitle(id, [](CColorTitle& title) {
        title.SetEditText("");
        title.HideGoBack(FALSE);
        title.EnableBackGradient(FALSE);
    });
    if (NavInfo* entry = FindNavInfo(id))
        entry->shown = false, entry->text.Empty();
}

void TitleFamily::Title_IsAppendNavigate(int id, bool append, bool)
{
    if (NavInfo* entry = FindNavInfo(id))
        entry->shown = append;
}

bool TitleFamily::Title_HideGoBack(int id, bool hide) { return WithTitle(id, Pass(&CColorTitle::HideGoBack, hide)); }

bool TitleFamily::Title_SetBkColor(int id, COLORREF colour)
{
    return WithTitle(id, Pass(&CColorTitle::SetBkClr, colour));
}

bool TitleFamily::Title_SetTextColor(int id, COLORREF colour, bool remember)
{
    return WithTitle(id, Pass(&CColorTitle::SetEditTextColor, colour, remember));
}

bool TitleFamily::Title_SetTipText(int id, const std::string& text)
{
    return WithTitle(id, [&](CColorTitle& title) {
        title.SetEditText(text.c_str());
        NavInfo* entry = FindNavInfo(id);
        if (!entry)
            return;
        entry->text = NavText(text);
        if (m_pNavigate && entry->label != kNoLabel)
            m_pNavigate->ModifySwitchLabel(entry->label, text.c_str(), "");
    });
}

bool TitleFamily::Title_SetGoBackColor(int id, COLORREF normal, COLORREF hover)
{
    return WithTitle(id, Pass(&CColorTitle::SetGoBackTextColor, normal, hover));
}

bool TitleFamily::Title_SetFont(int id, int height, const std::string& face, bool bold)
{
    return WithTitle(id, Pass(&CColorTitle::SetTitleFont, height, face.c_str(), bold));
}

bool TitleFamily::Title_SetGradient(int id, bool enable, COLORREF colour, int type)
{
    return WithTitle(id, [&](CColorTitle& title) {
        title.SetBackGradient(colour, static_cast<EGradientType>(std::clamp(type, 0, 3)));
        title.EnableBackGradient(enable);
    });
}
