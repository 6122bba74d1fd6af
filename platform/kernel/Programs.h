// The programs outside that automation can start, by the names under which they are installed.
#pragma once

#include "oaidl.h"

#include <string_view>

namespace kernel {

// One for each program, alive as long as the process.
class Program
{
public:
    typedef HRESULT (*Start)(IDispatch** object); // the caller is the object's first user
    Program(const char* name, const CLSID& id, Start start);

    static const Program* Find(std::string_view name); // also its class as "{...}"; null when it is not installed
    static const Program* Find(const CLSID&);

    const char* const name; // "Excel.Application"
    const CLSID id;
    const Start start;

    static void SetInstalled(std::string_view name, bool); // a test's machine may lack it

private:
    bool m_isInstalled = true;
    Program* const m_next;
};
}
