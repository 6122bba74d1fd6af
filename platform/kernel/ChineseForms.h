// Simplified and traditional forms of GBK characters, one for one; a character without another form is itself.
#pragma once

#include "win/types.h"

namespace kernel {
WORD TraditionalForm(WORD character);
WORD SimplifiedForm(WORD character);
}
