// Where the library lies that tests load while they run.
#pragma once

#include "framework.h"

inline CString SamplePath()
{
    char program[MAX_PATH];
    GetModuleFileName(nullptr, program, sizeof program);
    return CString(program).Left(CString(program).ReverseFind('/')) + "\\..\\lib\\libsample_module.so";
}
