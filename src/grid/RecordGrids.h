// What the grids that show a host's records share, quote grids and report lists: how the description of a column makes
// its cells stand, look and sort.
#pragma once

#include "grid/GridCtrl.h"

LOGFONT GridFont(LPCSTR face, int height, int weight, bool underline = false); // height in pixels
UINT ColumnAlignment(int align);               // 0 left, 1 right, 2 centre, as DrawText flags
GridCompare ColumnCompare(int kind, int code); // a ValueKind and a ValueCode
