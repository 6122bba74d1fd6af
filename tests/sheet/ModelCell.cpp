#include "sheet/SheetState.h"
#include <gtest/gtest.h>
TEST(X, Y) {}
