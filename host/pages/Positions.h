// A trader's positions in an extended grid that a host fills through its container, by ids alone: headings over several
// columns, bars, ticks, lists and buttons in cells, live prices, and notes to write on a double click.
#pragma once

#include "container/IZAMContainer.h"

#include <random>

class Positions
{
public:
    void Open(IZAMContainer* page, const CRect& place);
    int Id() const { return m_grid; }
    void MovePrices();

    // --- what the container tells of the grid ---
    void OnDoubleClick(int col);
    void OnButton(int col, long row, long code);

private:
    void ShowHeadings();
    void ShowRow(int row);
    void ShowPrice(int row);
    void Put(int col, int row, const char* format, ...);

    IZAMContainer* m_page = nullptr;
    int m_grid = -1;
    std::vector<double> m_prices;
    std::mt19937 m_random {2};
};
