// Things that are known by their number: a grid's cell types, fonts and pictures. Each keeps its number for life; freed
// numbers are given again, the lowest first. The list owns none of them.
#pragma once

#include "ZAMCommon.h"

// Tells one kind of cell type from all others, laid out as a GUID.
struct UGID
{
    DWORD Data1;
    WORD Data2, Data3;
    BYTE Data4[8];
};

class AFX_EXT_CLASS CUGPtrList : public CObject
{
public:
    int AddPointer(void* pointer, long param = 0, const UGID* id = nullptr); // its number; -1: there is no room
    int DeletePointer(int index);                                            // 1: no such number
    void* GetPointer(int index) const;                                       // null: none
    int GetPointerIndex(const void* pointer) const;                          // -1: not here
    int UpdateParam(int index, long param);                                  // 1: no such number, 2: a free one
    long GetParam(int index) const;                                          // also of a freed one
    int GetCount() const { return m_count; }
    int GetMaxCount() const { return static_cast<int>(m_slots.size()); }
    int EmptyList();

protected:
    int AddMoreElements(); // 1: there is no room

private:
    struct Slot
    {
        bool isUsed = false;
        void* pointer = nullptr;
        long param = 0;
        UGID id {};
    };
    const Slot* Used(int index) const; // null: free, or no such number

    std::vector<Slot> m_slots;
    int m_count = 0;
};
