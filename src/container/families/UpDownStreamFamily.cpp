#include "container/families/UpDownStreamFamily.h"

#include "diagrams/UpDownStreamCtrl.h"

BEGIN_MESSAGE_MAP(UpDownStreamFamily, TradeQuoteFamily)
    ON_MESSAGE(kStreamSelected, OnUpDownStreamSelChanged)
END_MESSAGE_MAP()

UpDownStreamFamily::UpDownStreamFamily()
{
    Kind& stream = Of(WT_UpDownStream);
    stream.add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->UpDownStream_AddWnd(x, y, width, height, id);
    };
    stream.isTabStop = false;
    stream.flush = [this](int id) { UpDownStream_RemoveAllItemInfo(id); };
}

bool UpDownStreamFamily::UpDownStream_AddWnd(int x, int y, int width, int height, int& id)
{
    const auto make = [this](const CRect& rect, UINT control) {
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
        auto stream = std::make_unique<CUpDownStreamCtrl>();
        return stream->Create(this, rect, control, kStyle) ? std::move(stream) : nullptr;
    };
    CUpDownStreamCtrl* stream = Add<CUpDownStreamCtrl>(WT_UpDownStream, x, y, width, height, id, make);
    if (stream)
        stream->SetMessageHandle(m_hWnd, kStreamSelected);
    return stream;
}

LRESULT UpDownStreamFamily::OnUpDownStreamSelChanged(WPARAM window, LPARAM box)
{
    const int id = GetWndIDByHwnd(LPARAM(window));
    const auto stream = Window<CUpDownStreamCtrl>(id, WT_UpDownStream);
    const std::string* name = stream ? stream->FindName(box) : nullptr;
    return name ? TellPostedOf(id, &CContainerListener::OnUpDownStreamSelChanged, std::string(*name)) : -1;
}

bool UpDownStreamFamily::UpDownStream_GetReqSize(int id, int& width, int& height)
{
    return WithStream(id, [&](CUpDownStreamCtrl& stream) {
        width = stream.GetWndSize().cx;
        height = stream.GetWndSize().cy;
    });
}

bool UpDownStreamFamily::UpDownStream_SetStreamItemNum(int id, int up, int down)
{
    return WithStream(id, [&](CUpDownStreamCtrl& stream) {
        stream.SetUpStreamNum(up);
        stream.SetDownStreamNum(down);
    });
}

bool UpDownStreamFamily::UpDownStream_SetCurSelItem(int id, const std::string& name)
{
    return WithStream(id, [&](CUpDownStreamCtrl& stream) { stream.SetCurHyInfo(name, ++m_lastStreamValue); });
}

bool UpDownStreamFamily::UpDownStream_AddUpStreamItem(int id, const std::string& name, bool redraw)
{
    return WithStream(id, [&](CUpDownStreamCtrl& stream) {
        stream.AddUpStreamInfo(name, ++m_lastStreamValue);
        if (redraw)
            stream.RedrawInfo(TRUE);
    });
}

bool UpDownStreamFamily::UpDownStream_AddDownStreamItem(int id, const std::string& name, bool redraw)
{
    return WithStream(id, [&](CUpDownStreamCtrl& stream) {
        stream.AddDownStreamInfo(name, ++m_lastStreamValue);
        if (redraw)
            stream.RedrawInfo(TRUE);
    });
}

bool UpDownStreamFamily::UpDownStream_RemoveAllItemInfo(int id)
{
    return WithStream(id, Pass(&CUpDownStreamCtrl::ClearAllInfo));
}

bool UpDownStreamFamily::UpDownStream_Redraw(int id, bool erase)
{
    return WithStream(id, Pass(&CUpDownStreamCtrl::RedrawInfo, erase));
}
