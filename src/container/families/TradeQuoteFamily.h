// Quote panels: five bids and five asks.
#pragma once

#include "container/families/PictureExFamily.h"

class TradeQuoteFamily : public PictureExFamily
{
public:
    bool Trade_Quote_AddWnd(int x, int y, int width, int height, int& id, bool wide) override;
    bool Trade_Quote_GetReqSize(int id, int& width, int& height) override;

protected:
    TradeQuoteFamily();
};
