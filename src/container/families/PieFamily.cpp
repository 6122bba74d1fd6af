#include "container/families/PieFamily.h"

BEGIN_MESSAGE_MAP(PieFamily, VChartFamily)
    ON_MESSAGE(kPieSelected, OnPieSelChanged)
END_MESSAGE_MAP()

PieFamily::PieFamily() { Of(WT_Pie).add = &IZAMContainer::Pie_AddWnd; }

LRESULT PieFamily::OnPieSelChanged(WPARAM, LPARAM) { return -1; }
