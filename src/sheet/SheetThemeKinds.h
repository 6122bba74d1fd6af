// What the extended grid draws in the system's visual styles, and in which state. A kind and a state join into one key.
#pragma once

// clang-format off
enum UGXPCellType {
    ugxpNormal = 0x10, // every ordinary cell
    ugxpTopHeading = 0x20, // the outermost heading row's
    ugxpSideHeading = 0x40, // the outermost heading column's
    ugxpHeading = 0x80, // other heading cells
    ugxpDropButton = 0x100,
    ugxpCheckOff = 0x200,
    ugxpCheckOn = 0x400,
    ugxpCheckMixed = 0x800,
    ugxpRadioOff = 0x1000,
    ugxpRadioOn = 0x2000,
    ugxpRadioMixed = 0x4000,
    ugxpPushButton = 0x8000,
    ugxpSpinUp = 0x10000, // or the first button
    ugxpSpinDown = 0x20000,
    ugxpProgressChunk = 0x40000, // the filled part
    ugxpProgressBar = 0x80000,
};
// clang-format on

enum UGXPThemeState {
    ugxpStateNormal = 1,
    ugxpStateCurrent = 2,
    ugxpStateSelected = 4,
    ugxpStateSelectedCurrent = 6,
    ugxpStateDisabled = 8,
    ugxpStatePressed = 0x10,
};

enum UGXPThemeStyles { ugxpStyleStandard = 0, ugxpStyleExplorer = 1 };
