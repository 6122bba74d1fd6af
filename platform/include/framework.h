// The whole framework in one precompiled header, for the layer's own framework sources, hosts and tests.
#pragma once

#include "afxcmn.h"
#include "afxole.h"
#include "afxtempl.h"
#include "afxwin.h"
