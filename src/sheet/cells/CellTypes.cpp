/*
 * Makes a new cell type object from its number, through a table of functions that stands in the
 * order of SheetCellKind.
 */
#include "sheet/cells/CellTypes.h"

#include "sheet/cells/AdvProgressType.h"
#include "sheet/cells/AutoFontType.h"
#include "sheet/cells/ButtonType.h"
#include "sheet/cells/DateTimePicker.h"
#include "sheet/cells/EllipsisType.h"
#include "sheet/cells/LabeledType.h"
#include "sheet/cells/MarqueeType.h"
#include "sheet/cells/MultiFontType.h"
#include "sheet/cells/NoteType.h"
#include "sheet/cells/PieChartType.h"
#include "sheet/cells/ProgressType.h"
#include "sheet/cells/RadioType.h"
#include "sheet/cells/SliderType.h"
#include "sheet/cells/SortArrowType.h"
#include "sheet/cells/SpinButtonType.h"

template <class Type> static std::unique_ptr<CUGCellType> Make() { return std::make_unique<Type>(); }

std::unique_ptr<CUGCellType> MakeCellType(int kind)
{
    // The position in the table is the kind less DateTimeCellKind, so ButtonCellKind finds entry
    // 1. A new kind needs its entry at the same place in both lists.
    static constexpr std::unique_ptr<CUGCellType> (*kMakers[])() = {
        Make<CUGCTDateTimePicker>, Make<CUGButtonType>,    Make<CUGRadioType>,     Make<CUGEllipsisType>,
        Make<CUGSpinButtonType>,   Make<CUGSliderType>,    Make<CUGSortArrowType>, Make<CUGProgressType>,
        Make<CUGAdvProgressType>,  Make<CUGMultiFontType>, Make<CUGAutoFontType>,  Make<CUGNoteType>,
        Make<CUGLabeledType>,      Make<CUGMarqueeType>,   Make<CUGPieChartType>,
    };
    // Catches a missing or surplus entry, but not two that are swapped.
    static_assert(std::size(kMakers) == CellKindCount - DateTimeCellKind);
    // The range is tested before the table is read; the first four kinds and numbers outside the
    // enum give null.
    return kind >= DateTimeCellKind && kind < CellKindCount ? kMakers[kind - DateTimeCellKind]() : nullptr;
}
