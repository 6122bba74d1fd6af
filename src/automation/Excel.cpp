#include "automation/Excel.h"
