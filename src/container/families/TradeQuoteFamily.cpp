#include "container/families/TradeQuoteFamily.h"

#include "quote/MiniQuoteControl.h"

TradeQuoteFamily::TradeQuoteFamily()
{
    Of(WT_Trade_Quote).flush = [](int) {}; // it keeps its quotes until the next ones
    Of(WT_Trade_Quote).isTabStop = false;
}

// A panel keeps its layout for life.
bool TradeQuoteFamily::Trade_Quote_AddWnd(int x, int y, int width, int height, int& id, bool wide)
{
    const auto make = [=, this](const CRect& rect, UINT control) {
        auto panel = std::make_unique<CMiniQuoteControl>(wide, this);
        if (!panel->Create(panel->GetTemplate(), this))
            return std::unique_ptr<CMiniQuoteControl>();
        panel->SetDlgCtrlID(int(control)); // by which the host finds it
        MiniQuoteData none;
        none.m_nStatus = 1;
        panel->SetQuote(none); // nobody may trade by the example that it starts with
        panel->MoveWindow(rect);
        return panel;
    };
    return Add<CMiniQuoteControl>(WT_Trade_Quote, x, y, width, height, id, make,
                                  [wide](const CMiniQuoteControl& panel) { return !panel.IsWide() == !wide; });
}

bool TradeQuoteFamily::Trade_Quote_GetReqSize(int id, int& width, int& height)
{
    return With<CMiniQuoteControl>(id, WT_Trade_Quote, [&](const CMiniQuoteControl& panel) {
        width = panel.GetReqSize().cx;
        height = panel.GetReqSize().cy;
    });
}
