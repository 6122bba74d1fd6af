#include "kernel/Programs.h"

#include "win/kernel.h"

#include <string>

namespace kernel {
namespace {

Program* g_first;

std::string textOf(const CLSID& id)
{
    const BYTE* const end = id.Data4;
    char text[40];
    snprintf(text, sizeof text, "{%08X-%04X-%04X-%02X%02X-%02X%02X%02X%02X%02X%02X}", id.Data1, id.Data2, id.Data3,
             end[0], end[1], end[2], end[3], end[4], end[5], end[6], end[7]);
    return text;
}

}

Program::Program(const char* programName, const CLSID& classId, Start function)
    : name(programName), id(classId), start(function), m_next(g_first)
{
    g_first = this;
}

const Program* Program::Find(std::string_view wanted)
{
    const std::string text(wanted);
    for (const Program* program = g_first; program; program = program->m_next)
        if (!lstrcmpi(program->name, text.c_str()) || !lstrcmpi(textOf(program->id).c_str(), text.c_str()))
            return program->m_isInstalled ? program : nullptr;
    return nullptr;
}

void Program::SetInstalled(std::string_view wanted, bool isInstalled)
{
    for (Program* program = g_first; program; program = program->m_next)
        if (program->name == wanted)
            program->m_isInstalled = isInstalled;
}

const Program* Program::Find(const CLSID& wanted) { return Find(textOf(wanted)); }
}
