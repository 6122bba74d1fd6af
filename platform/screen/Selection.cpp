#include "screen/Selection.h"

#include <atomic>

#include <poll.h>
#include <unistd.h>

namespace screen {
namespace {

constexpr uint32_t kLargest = 256u << 20; // bytes that are still believed

// The next event of a kind that is the wanted one; null: nothing has come for too long.
template <class Event, class Wanted> Owned<Event> next(const SelectionLine& at, uint8_t kind, Wanted isWanted)
{
    for (;;) {
        while (auto event = Own(xcb_poll_for_event(at.line)))
            if (auto known = Own(reinterpret_cast<Event*>(event.release()));
                (known->response_type & 0x7F) == kind && isWanted(*known))
                return known;
        pollfd wait {xcb_get_file_descriptor(at.line), POLLIN, 0};
        if (!at.Answers() || poll(&wait, 1, kPatience) <= 0)
            return Own<Event>(nullptr);
    }
}

// A large one comes bit by bit, each when the last has been taken away; an empty one ends it.
std::optional<std::string> readPieces(const SelectionLine& at)
{
    std::string data;
    const auto isNew = [&](const xcb_property_notify_event_t& change) {
        return change.atom == at.room && change.state == XCB_PROPERTY_NEW_VALUE;
    };
    while (next<xcb_property_notify_event_t>(at, XCB_PROPERTY_NOTIFY, isNew)) {
        xcb_atom_t kind = 0;
        const std::string piece = at.Read(kind);
        if (piece.empty())
            return data;
        data += piece;
        if (data.size() > kLargest)
            break;
    }
    return std::nullopt;
}
}

SelectionLine::SelectionLine() : line(xcb_connect(nullptr, nullptr))
{
    if (!Answers())
        return;
    const xcb_screen_t& root = *xcb_setup_roots_iterator(xcb_get_setup(line)).data;
    window = xcb_generate_id(line);
    const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
    xcb_create_window(line, XCB_COPY_FROM_PARENT, window, root.root, 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY,
                      root.root_visual, XCB_CW_EVENT_MASK, &events);
    clipboard = Named("CLIPBOARD"), targets = Named("TARGETS"), pieces = Named("INCR");
    // A window soon gets the number of one that has gone, and late answers to that one with it. They are told apart by
    // the property, of which there are not too many, since the server keeps their names for ever.
    static std::atomic<unsigned> count = static_cast<unsigned>(getpid());
    room = Named("COPIED" + std::to_string(count++ % 100));
}

xcb_window_t SelectionLine::Owner() const
{
    const auto owner = Own(xcb_get_selection_owner_reply(line, xcb_get_selection_owner(line, clipboard), nullptr));
    return owner ? owner->owner : 0;
}

xcb_atom_t SelectionLine::Named(const std::string& name) const
{
    const auto atom = Own(xcb_intern_atom_reply(
        line, xcb_intern_atom(line, 0, static_cast<uint16_t>(name.size()), name.data()), nullptr));
    return atom ? atom->atom : 0;
}

std::string SelectionLine::Read(xcb_atom_t& kind) const
{
    const auto value = Own(xcb_get_property_reply(
        line, xcb_get_property(line, 1, window, room, XCB_GET_PROPERTY_TYPE_ANY, 0, kLargest / 4), nullptr));
    if (!value)
        return {};
    kind = value->type;
    return {static_cast<const char*>(xcb_get_property_value(value.get())),
            static_cast<size_t>(xcb_get_property_value_length(value.get()))};
}

std::optional<std::string> AskOwner(const char* form)
{
    const SelectionLine own;
    if (!own.Answers())
        return std::nullopt;
    const xcb_atom_t asked = own.Named(form);
    xcb_convert_selection(own.line, own.window, own.clipboard, asked, own.room, XCB_CURRENT_TIME);
    xcb_flush(own.line);
    const auto isOurs = [&](const xcb_selection_notify_event_t& answer) {
        return answer.target == asked && (!answer.property || answer.property == own.room);
    };
    const auto answer = next<xcb_selection_notify_event_t>(own, XCB_SELECTION_NOTIFY, isOurs);
    if (!answer)
        return std::nullopt;
    if (!answer->property)
        return "";
    xcb_atom_t kind = 0;
    std::string data = own.Read(kind);
    return kind == own.pieces ? readPieces(own) : std::move(data);
}
}
