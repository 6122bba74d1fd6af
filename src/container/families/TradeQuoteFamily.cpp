#include "container/families/TradeQuoteFamily.h"
