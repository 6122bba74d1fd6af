// The windows on the desk. Each shows its part of the exchange, and most of them one security.
#pragma once

#include "desk/Exchange.h"
#include "grid/GridCtrl.h"

#include <string>

class DeskWindow
{
public:
    virtual ~DeskWindow() = default;
    virtual bool Open(CWnd* parent, UINT id) = 0;
    virtual void Show(Exchange&, size_t chosen) = 0; // again and again, as it trades
    virtual CWnd& Window() = 0;
};

// These two tell their owner with GRIDN_SELCHANGED that another security is chosen.
std::unique_ptr<DeskWindow> MakeQuotes();
std::unique_ptr<DeskWindow> MakePositions();
size_t SecurityInRow(DeskWindow& table, int row);
std::unique_ptr<DeskWindow> MakeTrades();
std::unique_ptr<DeskWindow> MakeNews();
std::unique_ptr<DeskWindow> MakeChart();
std::unique_ptr<DeskWindow> MakeCandles();
std::unique_ptr<DeskWindow> MakeOrderBook();
std::unique_ptr<DeskWindow> MakeNotes();

// --- what they have in common ---

constexpr COLORREF kDeskBack = RGB(13, 15, 19), kDeskLine = RGB(38, 43, 52), kDeskText = RGB(204, 208, 216),
                   kDeskQuiet = RGB(128, 134, 146), kDeskName = RGB(240, 205, 110), kDeskUp = RGB(255, 84, 84),
                   kDeskDown = RGB(44, 200, 110), kDeskHead = RGB(26, 30, 37), kDeskChosen = RGB(32, 56, 92);

inline COLORREF ColourOf(double change)
{
    constexpr COLORREF colours[] = {kDeskDown, kDeskText, kDeskUp};
    return colours[1 + Trend(change)];
}
