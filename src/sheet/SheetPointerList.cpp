/*
 * Hands out slot indexes as lasting numbers. Deleting only marks a slot free, so the other numbers
 * stay valid, and AddPointer fills the first free slot before the list grows.
 */
#include "sheet/SheetPointerList.h"

const CUGPtrList::Slot* CUGPtrList::Used(int index) const
{
    return index >= 0 && index < GetMaxCount() && m_slots[index].isUsed ? &m_slots[index] : nullptr;
}

int CUGPtrList::AddPointer(void* pointer, long param, const UGID* id)
{
    if (m_count == GetMaxCount() && AddMoreElements())
        return -1;
    // Always finds one: either a slot was free, or ten were just added. With 10 slots in use, the
    // new number is 10.
    const auto slot = std::find_if(m_slots.begin(), m_slots.end(), [](const Slot& s) { return !s.isUsed; });
    slot->isUsed = true;
    slot->pointer = pointer;
    slot->param = param;
    if (id)
        slot->id = *id;
    ++m_count;
    return static_cast<int>(slot - m_slots.begin());
}

int CUGPtrList::DeletePointer(int index)
{
    if (index < 0 || index >= GetMaxCount())
        return 1;
    if (!Used(index))
        return 0;
    // The param is left as it is, since GetParam also answers for freed numbers.
    m_slots[index].isUsed = false;
    m_slots[index].pointer = nullptr;
    --m_count;
    return 0;
}

void* CUGPtrList::GetPointer(int index) const
{
    const Slot* const slot = Used(index);
    return slot ? slot->pointer : nullptr;
}

int CUGPtrList::GetPointerIndex(const void* pointer) const
{
    // Free slots hold null as well, so without isUsed a search for null would find them.
    const auto slot =
        std::find_if(m_slots.begin(), m_slots.end(), [&](const Slot& s) { return s.isUsed && s.pointer == pointer; });
    return slot == m_slots.end() ? -1 : static_cast<int>(slot - m_slots.begin());
}

int CUGPtrList::UpdateParam(int index, long param)
{
    if (index < 0 || index >= GetMaxCount())
        return 1;
    if (!Used(index))
        return 2;
    m_slots[index].param = param;
    return 0;
}

long CUGPtrList::GetParam(int index) const { return index >= 0 && index < GetMaxCount() ? m_slots[index].param : 0; }

int CUGPtrList::EmptyList()
{
    m_slots.clear();
    m_count = 0;
    return 0;
}

int CUGPtrList::AddMoreElements()
try {
    // If this throws, the slots are as they were.
    m_slots.resize(m_slots.size() + 10);
    return 0;
} catch (const std::bad_alloc&) {
    return 1;
}
