#include "foundation/StdAfx.h"
