// The words that host and container share.
#pragma once

#include "ZAMCommon.h"

// The kinds of windows that a container creates.
// clang-format off
enum ZAM_WndType : int {
    WT_Title = 0, WT_Grid = 1, WT_UGrid = 2, WT_Chart = 3, WT_VChart = 4, WT_Pie = 5, WT_Switch = 6, WT_Edit = 7,
    WT_Web = 8, WT_Combo = 9, WT_CheckCombo = 10, WT_Check = 11, WT_Radio = 12, WT_Button = 13, WT_Spin = 14,
    WT_Reserved = 15, WT_DateTime = 16, WT_MonthCal = 17, WT_Paging = 18, WT_XPaging = 19, WT_UpDownStream = 20,
    WT_PictureBtn = 21, WT_PictureEx = 22, WT_ComboTree = 23, WT_ListTree = 24, WT_CheckBoxList = 25,
    WT_Trade_Quote = 26, WT_Plugin = 27, WT_None = 28,
    WT_Count // stays the last one
};

// What a grid column holds: it decides how the column sorts and how a workbook shows it.
enum VSL_GridColType : int {
    VSL_GRIDCOL_INT = 0, VSL_GRIDCOL_FLOAT = 1, VSL_GRIDCOL_TEXT = 2, VSL_GRIDCOL_DATE = 3, VSL_GRIDCOL_RATING = 4
};
// clang-format on

typedef int VSL_Gradient;        // as EGradientType
typedef int VSL_VChart_GridLine; // as the vertical chart's grid lines

// Of the extended grid, whose operations take the column before the row; headings have negative ones from -1.
// VS_UGCT: the kinds of cells. 0 text, 1 drop-down list, 2 check box and 3 arrow are in every grid, under these
// indexes;
//   UGrid_AddCellType adds 4 date, 5 button, 6 radio buttons, 7 "..." button, 8 spin button, 9 slider, 10 sort arrow,
//   11 progress, 12 progress in sections, 13 several fonts, 14 font that fits, 15 note, 16 with a label, 17 marquee,
//   18 pie.
// VS_UGCT_ALIGN: 0 left, 1 right, 2 centre. VS_UGCT_VALIGN: 0 top, 1 bottom, 2 centre.
// VS_UGCT_BDR: 0 left, 1 top, 2 right, 3 bottom; the same 4 higher for 2 pixels, 8 higher for 3; 12 sunken, 13 raised.
// VS_UGCT_COMMON: 1 one line, 2 wrapped, 3 cut off with "...". VS_UGCT_CHECK: 2 sunken, 3 raised, 4 round.
typedef int VS_UGCT, VS_UGCT_ALIGN, VS_UGCT_VALIGN, VS_UGCT_BDR, VS_UGCT_COMMON, VS_UGCT_CHECK, VS_UGCT_ARROW;
