#include "ZAMCommon.h"
