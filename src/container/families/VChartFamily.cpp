#include "container/families/VChartFamily.h"

VChartFamily::VChartFamily() { Of(WT_VChart).add = &IZAMContainer::VChart_AddWnd; }
