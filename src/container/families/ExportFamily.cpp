#include "container/families/ExportFamily.h"
