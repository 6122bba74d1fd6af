#include "tests/hostile/Hostile.h"

#include "controls/colourpicker/ColourPicker.h"

static const Joins picker("colour picker", [](Page& page) {
    auto& picker = page.Add<CColourPicker>();
    picker.SetTrackSelection(Below(2));
    picker.SetSelectionMode(1 + Below(2));
    picker.Create("", kShown | WS_TABSTOP, kPlace, &page, kControl);
    page.May([&] { picker.SetColour(Below(2) ? CLR_DEFAULT : RGB(255, 0, 0)); });
});
