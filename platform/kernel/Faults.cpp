#include "kernel/Faults.h"

namespace kernel {
namespace {
int g_callsLeft[static_cast<int>(Fault::Count)];
}

void FailAt(Fault fault, int call) { g_callsLeft[static_cast<int>(fault)] = call; }

bool Fails(Fault fault)
{
    int& left = g_callsLeft[static_cast<int>(fault)];
    return left > 0 && --left == 0;
}
}
