/*
 * Holds the one shared set of facts, built with its defaults at the first call.
 */
#include "kernel/SystemFacts.h"

namespace kernel {

SystemFacts& Facts()
{
    static SystemFacts facts;
    return facts;
}
}
