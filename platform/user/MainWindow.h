// The program's main window: it fills the machine's window, which has its title and closes it.
#pragma once

#include "win/types.h"

namespace user {

using MainWindowFinder = HWND (*)();
void SetMainWindowFinder(MainWindowFinder); // by the framework, which knows it
HWND MainWindow();                          // null: there is none yet
}
