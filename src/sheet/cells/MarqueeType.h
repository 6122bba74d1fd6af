// A cell whose text runs through it from right to left, a pixel at a time. How far it has come is the cell's param. One
// timer moves all cells in view that name this type themselves.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGMarqueeType : public CUGCellType
{
public:
    CUGMarqueeType() { m_canOverLap = 0; }
    ~CUGMarqueeType() override;

    int SetScrollInterval(long milliseconds); // 1: below 1

    LPCSTR GetName() override { return "Marquee Text"; }
    const UGID* GetUGID() override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

protected:
    void StartUp();
    static void CALLBACK TimerProc(HWND grid, UINT message, UINT_PTR type, DWORD time);

private:
    static CUGMarqueeType* ServedBy(HWND grid, UINT_PTR timer);
    static bool Advance(CUGCtrl&, const CUGMarqueeType*); // whether any moved
    void Stop();

    HWND m_timerWindow = nullptr; // the grid's; null until a cell is drawn
    UINT_PTR m_timer = 0;
    long m_interval = 50;
};
