#include "container/families/ChartFamily.h"

ChartFamily::ChartFamily()
{
    Of(WT_Chart).add = &IZAMContainer::Chart_AddWnd;
    Of(WT_Chart).hearsInside = true;
}
