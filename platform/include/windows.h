// The window system, whole.
#pragma once

#include "win/crt.h"
#include "win/gdi.h"
#include "win/kernel.h"
#include "win/user.h"
