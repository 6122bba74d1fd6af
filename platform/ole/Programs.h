// Starting programs for automation.
#pragma once

#include "kernel/Programs.h"

namespace ole {

int Initialisations(); // of this thread: CoInitialize less CoUninitialize

HRESULT Start(const kernel::Program*, IDispatch**); // null: it is not installed
}
