// The three operations that every object with counted users shares.
#pragma once

#include "objidl.h"

#include <atomic>

namespace kernel {

// Made with `new`, it belongs to its first user.
template <class Interface, const IID& id> class Counted : public Interface
{
public:
    HRESULT QueryInterface(REFIID asked, void** object) override
    {
        if (!object)
            return E_POINTER;
        const bool isKnown = asked == id || asked == IID_IUnknown;
        *object = isKnown ? static_cast<Interface*>(this) : nullptr;
        if (isKnown)
            AddRef();
        return isKnown ? S_OK : E_NOINTERFACE;
    }
    ULONG AddRef() override { return ++m_users; }
    ULONG Release() override
    {
        const ULONG left = --m_users;
        if (!left)
            delete this;
        return left;
    }

protected:
    virtual ~Counted() = default;

private:
    std::atomic<ULONG> m_users = 1;
};
}
