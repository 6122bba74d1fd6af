// What the windows of a container send it. The messages of buttons and fields are registered by name, see
// RegisteredMessages.h.
#pragma once

#include "ZAMCommon.h"

// In brackets: wParam, lParam. A window named by its handle stands in lParam unless said otherwise.
// clang-format off
enum ContainerMessage : UINT {
    kNavigate = WM_USER + 1, // (the label's number)
    kLabelClicked,           // (id, label)
    kGoBack,
    kPieSelected,            // (id, slice; -1: none)
    kEditLink,               // (id, the link's range of characters)
    kEditChanged,            // (id, character)
    kEditEnter,              // (id)
    kEditFocus,              // (id)
    kEditFocusLost,          // (id)
    kComboSelected,          // (id, selection)
    kCheckComboClicked,      // (item, window)
    kStreamSelected,         // (window, entry)
    kPictureBtnClicked,      // (id)
    kWebClosing,             // (whether it is a child window, window)
    kWebNavigating,          // (address, window)
    kWebNewWindow,           // (0, window)
    kComboFocus,             // (id, 0 gained, 1 lost)
    kComboTreeDblClicked,    // (id)
    kComboTreeChecked,       // (id, tree item)
    kListTreeDblClicked,     // (tree item)
    kListTreeClicked,        // (tree item)
    kCheckComboDown,         // (0, window)
    kCheckComboUp,           // (0, window)
    kComboEdited,            // (0, window)
    kCheckBoxListClicked,    // (item, the list object)
    kSplitterMoved,          // (position)
    kEditChangedTwo,         // (id)
    kHandedOut,              // (id, comes once more) the container to itself: what the window posted before was for its last page
    kEnteredByTab,           // the container to itself: the focus came to the page from outside
    kKeyLed,                 // the same: a key that leads somewhere has been handled
};
// clang-format on
