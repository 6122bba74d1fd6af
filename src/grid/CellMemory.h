// Memory for cells. Grids make and end them by the hundred thousand; side by side they are found sooner than where the
// general heap would scatter them. All of it goes back to the heap with the last cell.
#pragma once

#include <cstddef>

namespace cellmemory {
void* Take(size_t bytes);
void Give(void*, size_t bytes);
}
