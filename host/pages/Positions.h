// A trader's positions in an extended grid that a host fills through its container, by ids alone: headings over several
// columns, bars, ticks, lists and buttons in cells, live prices, and notes to write on a double click.
#pragma once

#include "container/IZAMContainer.h"
#include "Kept.h"
#include "desk/Exchange.h"

class Positions
{
public:
    explicit Positions(Exchange& exchange) : m_exchange(exchange) {}
    void Open(IZAMContainer* page, const CRect& place);
    int Id() const { return m_grid; }
    void Show(const Feed::Traded&);
    void KeepNotes(); // before the page goes

    // --- what the container tells of the grid ---
    void OnDoubleClick(int col);
    void OnButton(int col, long row, long code);

private:
    void ShowHeadings();
    void ShowRows();
    void ShowPrice(int row);
    void Put(int col, int row, const std::string& text);
    int WaitingSale(int row) const; // its order's number, or 0

    Exchange& m_exchange;
    IZAMContainer* m_page = nullptr;
    int m_grid = -1, m_button = 0, m_progress = 0; // types of cells
    std::vector<size_t> m_held;                    // in each row
    KeptNotes m_notes {"Positions", "000333\t放量再加\t市价\t1\n600519\t分红后再看\n600900\t长期持有\n"};
};
