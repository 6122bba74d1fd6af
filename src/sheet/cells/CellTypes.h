// The cell types that hosts ask for by number, in the order of their numbers.
#pragma once

#include "sheet/SheetCellType.h"

enum SheetCellKind {
    NormalCellKind, // the first four are in every grid from the start, under these numbers
    DropListCellKind,
    CheckBoxCellKind,
    ArrowCellKind,
    DateTimeCellKind,
    ButtonCellKind,
    RadioCellKind,
    EllipsisCellKind,
    SpinButtonCellKind,
    SliderCellKind,
    SortArrowCellKind,
    ProgressCellKind,
    AdvProgressCellKind,
    MultiFontCellKind,
    AutoFontCellKind,
    NoteCellKind,
    LabeledCellKind,
    MarqueeCellKind,
    PieChartCellKind,

    CellKindCount,
};

// A new one for CUGCtrl::AddCellType. Null: it is there already, or there is no such kind.
std::unique_ptr<CUGCellType> MakeCellType(int kind);
