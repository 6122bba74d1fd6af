// The texts that automation passes: UTF-16 with the count of their bytes in front.
#include "kernel/Faults.h"
#include "win/kernel.h"

#include <cstdlib>
#include <string>

namespace {
constexpr size_t kPrefix = 8; // keeps the text aligned
// The count sits in the four bytes right before the text, not at the start of the block.
DWORD& bytesOf(BSTR text) { return *reinterpret_cast<DWORD*>(reinterpret_cast<char*>(text) - sizeof(DWORD)); }
}

BSTR SysAllocStringLen(LPCWSTR text, UINT length)
{
    // Three characters take 8 + 6 + 2 = 16 bytes; the count says 6, without the ending zero.
    const size_t bytes = length * sizeof(WCHAR);
    auto* const block =
        kernel::Fails(kernel::Fault::Memory) ? nullptr : static_cast<char*>(malloc(kPrefix + bytes + sizeof(WCHAR)));
    if (!block)
        return nullptr;
    const BSTR copy = reinterpret_cast<BSTR>(block + kPrefix);
    bytesOf(copy) = static_cast<DWORD>(bytes);
    if (text)
        memcpy(copy, text, bytes);
    else
        memset(copy, 0, bytes);
    copy[length] = 0;
    return copy;
}

BSTR SysAllocString(LPCWSTR text)
{
    return text ? SysAllocStringLen(text, static_cast<UINT>(std::char_traits<WCHAR>::length(text))) : nullptr;
}

void SysFreeString(BSTR text)
{
    // Steps back to the start of the block, which is what malloc gave.
    if (text)
        free(reinterpret_cast<char*>(text) - kPrefix);
}

// Taken from the count, so zeros within the text do not end it.
UINT SysStringLen(BSTR text) { return text ? bytesOf(text) / sizeof(WCHAR) : 0; }
