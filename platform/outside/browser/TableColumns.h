// How wide the columns of a table are: its width is shared out as browsers do it.
#pragma once

#include <vector>

namespace outside {

struct TableColumn
{
    int least = 0, wished = 0; // what its cells take with every line broken, and with none
    int pixels = 0;            // that the page gives it; 0: it says nothing
    double share = 0;          // or how much of the table, where 1 is all
};
typedef std::vector<TableColumn> TableColumns;

// A cell that reaches across several columns: together they are wide enough for it.
void Widen(TableColumns&, size_t first, size_t count, int least, int wished);

enum class TableWidth {
    AsFilled, // by what stands in it, up to the room that there is
    AsNeeded, // and large enough for the shares of its columns
    Given,
    Fixed // and what stands in the cells does not count
};
std::vector<int> WidthsOf(TableColumns, int room, TableWidth);
}
