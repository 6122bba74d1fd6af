// An industry with those that supply it and those that it supplies.
#pragma once

#include "container/families/TradeQuoteFamily.h"

class CUpDownStreamCtrl;

class UpDownStreamFamily : public TradeQuoteFamily
{
public:
    bool UpDownStream_AddWnd(int x, int y, int width, int height, int& id) override;
    bool UpDownStream_GetReqSize(int id, int& width, int& height) override;
    bool UpDownStream_SetStreamItemNum(int id, int up, int down) override;
    bool UpDownStream_SetCurSelItem(int id, const std::string& name) override;
    bool UpDownStream_AddUpStreamItem(int id, const std::string& name, bool redraw) override;
    bool UpDownStream_AddDownStreamItem(int id, const std::string& name, bool redraw) override;
    bool UpDownStream_RemoveAllItemInfo(int id) override;
    bool UpDownStream_Redraw(int id, bool erase) override;

protected:
    UpDownStreamFamily();
    LRESULT OnUpDownStreamSelChanged(WPARAM window, LPARAM box);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call> bool WithStream(int id, Call call) const
    {
        return With<CUpDownStreamCtrl>(id, WT_UpDownStream, call);
    }

    long m_lastStreamValue = 0; // of a box; none is given twice, since a click may arrive when its box has gone
};
