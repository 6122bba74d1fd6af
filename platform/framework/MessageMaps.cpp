/*
 * Finds the entry for a message or command by walking message maps from the derived class to its
 * bases. Window messages go through a table kept per thread, while commands and registered
 * messages are searched afresh. A season number shared by all threads makes every remembered entry
 * stale at once.
 */
#include "framework/MessageMaps.h"

#include <atomic>

namespace framework {
namespace {

constexpr UINT kRegisteredMessages = 0xC000; // from here on, numbers belong to names

template <class Matches> const AFX_MSGMAP_ENTRY* search(const AFX_MSGMAP* map, Matches matches)
{
    while (map) {
        for (const AFX_MSGMAP_ENTRY* entry = map->lpEntries; entry->nMessage; ++entry)
            if (matches(*entry))
                return entry;
        map = map->pfnGetBaseMap ? map->pfnGetBaseMap() : nullptr;
    }
    return nullptr;
}

struct Remembered
{
    const AFX_MSGMAP* map;
    const AFX_MSGMAP_ENTRY* entry; // null: none has it
    UINT message;
    UINT season;
};
constexpr size_t kRemembered = 1024;
thread_local Remembered t_remembered[kRemembered];
std::atomic<UINT> g_season = 1;

}

const AFX_MSGMAP_ENTRY* FindMessage(const AFX_MSGMAP* map, UINT message)
{
    // Such a number is handed out at run time, so the entry points to the variable that holds it.
    if (message >= kRegisteredMessages)
        return search(map, [=](const AFX_MSGMAP_ENTRY& e) { return e.pRegistered && *e.pRegistered == message; });

    const UINT season = g_season.load(std::memory_order_relaxed);
    const size_t place = reinterpret_cast<uintptr_t>(map) / sizeof(AFX_MSGMAP) * 31 + message;
    Remembered& known = t_remembered[place % kRemembered];
    // Slots start with season 0 and the count starts at 1, so an unused slot does not pass for a
    // remembered miss.
    if (known.map != map || known.message != message || known.season != season)
        known = {map, search(map, [=](const AFX_MSGMAP_ENTRY& e) { return e.nMessage == message; }), message, season};
    return known.entry;
}

const AFX_MSGMAP_ENTRY* FindCommand(const AFX_MSGMAP* map, UINT message, UINT code, UINT id)
{
    // Codes travel as 16 bits; only the request for an update is wider.
    const auto sameCode = [=](UINT other) {
        // A notification code of -2 may arrive as 0xFFFE and must still match an entry that holds
        // 0xFFFFFFFE.
        return message == WM_COMMAND && (code == WM_COMMAND_UPDATE || other == WM_COMMAND_UPDATE)
                   ? other == code
                   : LOWORD(other) == LOWORD(code);
    };
    return search(map, [=](const AFX_MSGMAP_ENTRY& e) {
        return e.nMessage == message && sameCode(e.nCode) && id >= e.nID && id <= e.nLastID;
    });
}

void ForgetMessageMaps() { ++g_season; }
}
