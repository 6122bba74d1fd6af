// Lets a test say that the next call of a kind fails, as it would on a machine in trouble.
#pragma once

namespace kernel {

enum class Fault { CreateWindow, Memory, MemoryContext, Clipboard, Bitmap, PrinterPage, File, Count };

void FailAt(Fault, int call = 1); // 1: the next call; 0: none
bool Fails(Fault);                // asked once by each call that can fail so
}
