// What the sources of the report list share.
#pragma once

#include "reports/VList.h"

constexpr UINT kRenewSummaries = WM_USER + 3001; // the list posts it to itself

// Hosts may fill a field to its last byte.
template <size_t N> CString FieldText(const char (&field)[N]) { return {field, static_cast<int>(strnlen(field, N))}; }

// Gives the entries of a map new numbers.
template <class Value, class Place> void Renumber(std::map<int, Value>& map, Place place)
{
    std::map<int, Value> renumbered;
    while (!map.empty()) {
        auto node = map.extract(map.begin());
        node.key() = place(node.key());
        renumbered.insert(std::move(node));
    }
    map = std::move(renumbered);
}

class VList::Still
{
public:
    explicit Still(VList& list) : m_list(list), m_painted(std::exchange(list.m_redraw, FALSE)) {}
    ~Still()
    {
        try {
            if (m_painted)
                m_list.SetRedraw(TRUE, TRUE);
        } catch (const std::bad_alloc&) { // the scroll bars follow with the next change
        } catch (CMemoryException* failure) {
            failure->Delete();
        }
    }
    Still(const Still&) = delete;
    Still& operator=(const Still&) = delete;

private:
    VList& m_list;
    const BOOL m_painted;
};
