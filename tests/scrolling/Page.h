// A scrolling page whose pixels tell where in the document they stand.
#pragma once

#include "testing/Testing.h"

#include "scrolling/ScrollWnd.h"

class Page : public CScrollWnd
{
public:
    static constexpr int kBand = 50; // height of a stripe of one colour
    static COLORREF ColourAt(int y) { return RGB(40 + y / kBand * 7 % 200, 90, 160); }

    CSize total {0, 0}, line {0, 0}, page {0, 0};

    // In the host's corner, without a border.
    void Show(CWnd& host, CSize window, CSize document, DWORD style = 0)
    {
        total = document;
        ASSERT_TRUE(Create(&host, CRect(CPoint(0, 0), window), WS_CHILD | WS_VISIBLE | style, 100));
        Pump();
    }
    bool Shows(DWORD bar) const { return GetStyle() & bar; }

protected:
    void OnInitialUpdate() override { SetScrollSizes(MM_TEXT, total, page, line); }
    void OnDraw(CDC* dc) override
    {
        for (int y = 0; y < total.cy; y += kBand)
            dc->FillSolidRect(0, y, total.cx, kBand, ColourAt(y));
    }
};
