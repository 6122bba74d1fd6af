// The parts of an extended grid, as its notices name them.
#pragma once

enum SheetSection {
    CellSection = 1,
    TopHeadingSection,
    SideHeadingSection,
    CornerSection,
    HScrollSection,
    VScrollSection,
    TabSection,
};

// How far the current cell or the view moves.
enum SheetStep { StepBack, StepOn, PageBack, PageOn, ToFirst, ToLast };
