// What every source of the library may count on. Precompiled.
#pragma once

#include "afxcmn.h"
#include "afxole.h"
#include "afxtempl.h"
#include "afxwin.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>
