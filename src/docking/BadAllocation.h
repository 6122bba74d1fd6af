// Memory ran out while a tab or a pane was made; what was half made is gone again.
#pragma once

#include "ZAMCommon.h"

#include <new>

namespace docking {

class AFX_EXT_CLASS BadAllocation : public std::bad_alloc
{
public:
    const char* what() const noexcept override { return "bad allocation"; }
};

// Whatever the framework or the language throws when memory runs out leaves as a BadAllocation.
template <class Call> auto Allocating(Call call)
{
    try {
        return call();
    } catch (CMemoryException* failure) {
        failure->Delete();
    } catch (const std::bad_alloc&) {
    }
    throw BadAllocation();
}
}
