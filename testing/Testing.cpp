#include "testing/Testing.h"
