#include "container/families/UpDownStreamFamily.h"

BEGIN_MESSAGE_MAP(UpDownStreamFamily, TradeQuoteFamily)
    ON_MESSAGE(kStreamSelected, OnUpDownStreamSelChanged)
END_MESSAGE_MAP()

UpDownStreamFamily::UpDownStreamFamily()
{
    Of(WT_UpDownStream).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id,
                                 const std::string&) { return page->UpDownStream_AddWnd(x, y, width, height, id); };
}

LRESULT UpDownStreamFamily::OnUpDownStreamSelChanged(WPARAM, LPARAM) { return -1; }
