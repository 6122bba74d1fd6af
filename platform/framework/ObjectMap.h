// Which object stands for a handle: the one that somebody made, or a passing one made on demand.
#pragma once

#include <memory>
#include <unordered_map>

namespace framework {

template <class Object, auto handleMember> class ObjectMap
{
public:
    using Handle = std::remove_reference_t<decltype(std::declval<Object>().*handleMember)>;

    Object* Permanent(Handle handle) const
    {
        const auto found = m_permanent.find(handle);
        return found == m_permanent.end() ? nullptr : found->second;
    }

    // A permanent object wins over a passing one. A pointer to a passing object holds only until
    // DropPassing, so callers must not keep it.
    Object* Find(Handle handle)
    {
        return Find(handle, [](Handle) { return new Object; });
    }
    template <class Make> Object* Find(Handle handle, Make make) // for kinds of their own
    {
        if (!handle)
            return nullptr;
        if (Object* object = Permanent(handle))
            return object;
        if (const auto found = m_passing.find(handle); found != m_passing.end()) {
            // The object's handle may have been changed since it was made.
            found->second.get()->*handleMember = handle;
            return found->second.get();
        }
        // Should storing it fail, the object is freed before this function has given it the
        // handle.
        std::unique_ptr<Object> made(make(handle));
        Object* const object = made.get();
        m_passing.emplace(handle, std::move(made));
        object->*handleMember = handle;
        return object;
    }

    void Attach(Handle handle, Object* object) { m_permanent[handle] = object; }
    void Detach(Handle handle, const Object* object)
    {
        // Another object may have been attached to the handle since, and its entry must stay.
        const auto found = m_permanent.find(handle);
        if (found != m_permanent.end() && found->second == object)
            m_permanent.erase(found);
    }

    // Passing objects end without ending what they stand for.
    void DropPassing()
    {
        // The objects die with this local map at the end of the function. By then their handles
        // are null, and a destructor that calls Find meets an empty m_passing, not one being torn
        // down.
        const auto passing = std::move(m_passing);
        m_passing.clear();
        for (const auto& [handle, object] : passing)
            object.get()->*handleMember = nullptr;
    }

private:
    std::unordered_map<Handle, Object*> m_permanent;
    std::unordered_map<Handle, std::unique_ptr<Object>> m_passing;
};
}
