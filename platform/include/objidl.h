// Objects that count their users and tell what they can do, and streams of bytes.
#pragma once

#include "win/types.h"

constexpr HRESULT S_OK = 0, S_FALSE = 1, E_NOTIMPL = HRESULT(0x80004001), E_NOINTERFACE = HRESULT(0x80004002),
                  E_POINTER = HRESULT(0x80004003), E_FAIL = HRESULT(0x80004005), E_OUTOFMEMORY = HRESULT(0x8007000E),
                  E_INVALIDARG = HRESULT(0x80070057);
#define SUCCEEDED(result) ((HRESULT)(result) >= 0)
#define FAILED(result) ((HRESULT)(result) < 0)

struct IUnknown
{
    virtual HRESULT QueryInterface(REFIID, void** object) = 0; // adds a user; E_NOINTERFACE: it cannot do that
    virtual ULONG AddRef() = 0;
    virtual ULONG Release() = 0; // the last user's ends the object

protected:
    ~IUnknown() = default;
};
constexpr IID IID_IUnknown {0x00000000, 0, 0, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};

enum STREAM_SEEK : DWORD { STREAM_SEEK_SET, STREAM_SEEK_CUR, STREAM_SEEK_END };
struct IStream : IUnknown
{
    virtual HRESULT Read(void* bytes, ULONG count, ULONG* read) = 0; // fewer at the end
    virtual HRESULT Write(const void* bytes, ULONG count, ULONG* written) = 0;
    virtual HRESULT Seek(LONGLONG move, DWORD from, ULONGLONG* position) = 0;
};
constexpr IID IID_IStream {0x0000000C, 0, 0, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};

// A stream over global memory, which grows as it is written to. With `owns` the last Release frees the block. Null
// makes a new one.
HRESULT CreateStreamOnHGlobal(HGLOBAL, BOOL owns, IStream**);
HRESULT GetHGlobalFromStream(IStream*, HGLOBAL*);
