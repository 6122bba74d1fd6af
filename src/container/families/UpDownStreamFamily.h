// An industry with those that supply it and those that it supplies. Still to come.
#pragma once

#include "container/families/TradeQuoteFamily.h"

class UpDownStreamFamily : public TradeQuoteFamily
{
public:
    bool UpDownStream_AddWnd(int x, int y, int width, int height, int& id) override { return false; }
    bool UpDownStream_GetReqSize(int id, int& width, int& height) override { return false; }
    bool UpDownStream_SetStreamItemNum(int id, int up, int down) override { return false; }
    bool UpDownStream_SetCurSelItem(int id, const std::string& name) override { return false; }
    bool UpDownStream_AddUpStreamItem(int id, const std::string& name, bool redraw) override { return false; }
    bool UpDownStream_AddDownStreamItem(int id, const std::string& name, bool redraw) override { return false; }
    bool UpDownStream_RemoveAllItemInfo(int id) override { return false; }
    bool UpDownStream_Redraw(int id, bool erase) override { return false; }

protected:
    UpDownStreamFamily();
    LRESULT OnUpDownStreamSelChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
