/*
 * Offers one picture as a PNG on the X clipboard and fetches one that another program has copied.
 * An Offer has a connection and a thread of its own: Give stores the PNG and claims the clipboard,
 * and Serve answers requests until a client message or a broken connection ends it. Take goes the
 * other way, with a Request that opens a second connection for the one exchange and waits in the
 * caller's thread. The PNG is shared between Give and the thread, under m_mutex.
 */
#include "screen/PictureClipboard.h"

#include "pictures/Formats.h"
#include "screen/ServerAnswer.h"

#include <algorithm>
#include <mutex>
#include <string>
#include <thread>

#include <poll.h>
#include <xcb/xcb.h>

namespace screen {
namespace {

// Counts for a single wait in Next, not for the whole transfer, so a large picture in many pieces
// may take longer.
constexpr int kPatience = 1000;              // milliseconds for another program to answer
constexpr uint32_t kLargest = 256u << 20;    // bytes of a picture that are still believed

std::optional<Picture> FromPng(const std::string& png)
{
    const auto read = pictures::ReadPng({reinterpret_cast<const BYTE*>(png.data()), png.size()});
    if (!read)
        return {};
    Picture picture {read->pixels.size.cx, read->pixels.size.cy, {read->begin(), read->end()}};
    // The copied pixels carry no alpha: they are laid on white, and the top byte is cleared.
    for (uint32_t& pixel : picture.pixels)
        pixel = pictures::OnWhite(pixel) & 0xFFFFFF;
    return picture;
}

// A line to the X server, with a window that selections can be sent to.
class Server
{
public:
    // xcb_connect gives an object even when it fails, and that too must be disconnected. Hence the
    // test of the error state here and none in the destructor.
    Server() : line(xcb_connect(nullptr, nullptr))
    {
        if (!Answers())
            return;
        const xcb_screen_t& root = *xcb_setup_roots_iterator(xcb_get_setup(line)).data;
        window = xcb_generate_id(line);
        // Request learns from these events that the next piece of a large picture has been
        // written.
        const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
        // The window is never shown; it serves as an address for selections and as the place of
        // the property they are put into.
        xcb_create_window(line, XCB_COPY_FROM_PARENT, window, root.root, 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY,
                          root.root_visual, XCB_CW_EVENT_MASK, &events);
        clipboard = Named("CLIPBOARD"), targets = Named("TARGETS"), png = Named("image/png"), pieces = Named("INCR"),
        room = Named("PICTURE");
    }
    ~Server() { xcb_disconnect(line); }
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    bool Answers() const { return !xcb_connection_has_error(line); }
    xcb_window_t Owner() const
    {
        const auto owner = Own(xcb_get_selection_owner_reply(line, xcb_get_selection_owner(line, clipboard), nullptr));
        // 0 stands for nobody as well as for a failed question.
        return owner ? owner->owner : 0;
    }

    xcb_connection_t* const line;
    xcb_window_t window = 0;
    xcb_atom_t clipboard = 0, targets = 0, png = 0, pieces = 0, room = 0;

private:
    xcb_atom_t Named(const std::string& name) const
    {
        const auto atom = Own(xcb_intern_atom_reply(
            line, xcb_intern_atom(line, 0, static_cast<uint16_t>(name.size()), name.data()), nullptr));
        return atom ? atom->atom : 0;
    }
};

// --- asking another program ---

class Request
{
public:
    std::string Run()
    {
        xcb_convert_selection(m_server.line, m_server.window, m_server.clipboard, m_server.png, m_server.room,
                              XCB_CURRENT_TIME);
        xcb_flush(m_server.line);
        const auto answer = Next(XCB_SELECTION_NOTIFY);
        // A notice without a property is the refusal of the owner.
        if (!answer || !reinterpret_cast<xcb_selection_notify_event_t*>(answer.get())->property)
            return {};
        bool inPieces = false;
        // Reading also deletes the property. For a large picture this is the sign to send the
        // first piece.
        std::string data = Read(inPieces);
        if (!inPieces)
            return data;
        // A large one comes bit by bit, each when the last has been taken away; an empty one ends it.
        data.clear();
        while (data.size() < kLargest) {
            // The event of the announcement itself came before the notice, and Next has dropped it
            // while looking for that one. So the first new value seen here is the first piece.
            const auto change = Next(XCB_PROPERTY_NOTIFY);
            if (!change)
                return {};
            // Deleting the property in Read raises an event too, which brings no data.
            if (reinterpret_cast<xcb_property_notify_event_t*>(change.get())->state != XCB_PROPERTY_NEW_VALUE)
                continue;
            const std::string piece = Read(inPieces);
            if (piece.empty())
                return data;
            data += piece;
        }
        // Too large to be believed: what has come so far is thrown away.
        return {};
    }

private:
    Owned<xcb_generic_event_t> Next(uint8_t kind)
    {
        for (;;) {
            // The queue is emptied before the poll, because xcb may already have read events from
            // the socket, and poll would then wait in vain. Events of other kinds are dropped.
            while (auto event = Own(xcb_poll_for_event(m_server.line)))
                if ((event->response_type & 0x7F) == kind)
                    return event;
            pollfd wait {xcb_get_file_descriptor(m_server.line), POLLIN, 0};
            // Zero is the end of the patience, a negative number a failure. After other events the
            // wait starts anew.
            if (!m_server.Answers() || poll(&wait, 1, kPatience) <= 0)
                return Own<xcb_generic_event_t>(nullptr);
        }
    }

    std::string Read(bool& inPieces)
    {
        // The length is counted in units of four bytes, so kLargest / 4 = 67108864 units are 256
        // MiB.
        const auto value = Own(xcb_get_property_reply(m_server.line,
                                                      xcb_get_property(m_server.line, 1, m_server.window, m_server.room,
                                                                       XCB_GET_PROPERTY_TYPE_ANY, 0, kLargest / 4),
                                                      nullptr));
        if (!value)
            return {};
        // Once set it stays set, although the pieces themselves come with the type of the picture.
        inPieces = inPieces || value->type == m_server.pieces;
        return {static_cast<const char*>(xcb_get_property_value(value.get())),
                static_cast<size_t>(xcb_get_property_value_length(value.get()))};
    }

    Server m_server;
};
}

// --- answering other programs ---

class PictureClipboard::Offer
{
public:
    Offer()
    {
        if (m_server.Answers())
            m_thread = std::thread([this] { Serve(); });
    }
    ~Offer()
    {
        if (!m_thread.joinable())
            return;
        // Wakes the thread, which sleeps in xcb_wait_for_event. It must have ended before the
        // connection is closed with m_server.
        xcb_client_message_event_t end {};
        end.response_type = XCB_CLIENT_MESSAGE;
        end.format = 32;
        end.window = m_server.window;
        xcb_send_event(m_server.line, 0, m_server.window, 0, reinterpret_cast<char*>(&end));
        xcb_flush(m_server.line);
        m_thread.join();
    }

    void Give(std::string png)
    {
        // Without a thread nobody would answer, and an empty PNG is a picture that could not be
        // written; the former offer then stays.
        if (!m_thread.joinable() || png.empty())
            return;
        // Held until the clipboard is claimed, so that the thread answers no request between the
        // two steps.
        const std::lock_guard lock(m_mutex);
        m_png = std::move(png);
        xcb_set_selection_owner(m_server.line, m_server.window, m_server.clipboard, XCB_CURRENT_TIME);
        xcb_flush(m_server.line);
    }
    bool SomebodyElseOffers() const
    {
        const xcb_window_t owner = m_server.Answers() ? m_server.Owner() : 0;
        // Our own picture does not count, so Take never asks this program for it.
        return owner && owner != m_server.window;
    }

private:
    void Serve()
    {
        while (const auto event = Own(xcb_wait_for_event(m_server.line))) {
            const int kind = event->response_type & 0x7F;
            if (kind == XCB_CLIENT_MESSAGE)
                return;
            const std::lock_guard lock(m_mutex);
            // Somebody else has copied, and the picture is no longer asked for here.
            if (kind == XCB_SELECTION_CLEAR)
                m_png.clear();
            else if (kind == XCB_SELECTION_REQUEST)
                Answer(*reinterpret_cast<xcb_selection_request_event_t*>(event.get()));
        }
    }

    void Answer(const xcb_selection_request_event_t& request)
    {
        // Old programs name no property and expect the answer under the name of the target.
        const xcb_atom_t room = request.property ? request.property : request.target;
        // Four bytes a unit, less 64 for the head of the request: 4194303 units leave 16777148
        // bytes.
        const size_t most = size_t {xcb_get_maximum_request_length(m_server.line)} * 4 - 64;
        bool given = true;
        if (request.target == m_server.targets) {
            const xcb_atom_t kinds[] = {m_server.targets, m_server.png};
            xcb_change_property(m_server.line, XCB_PROP_MODE_REPLACE, request.requestor, room, XCB_ATOM_ATOM, 32,
                                std::size(kinds), kinds);
        } else if (request.target == m_server.png && !m_png.empty() && m_png.size() <= most) {
            xcb_change_property(m_server.line, XCB_PROP_MODE_REPLACE, request.requestor, room, m_server.png, 8,
                                static_cast<uint32_t>(m_png.size()), m_png.data());
        } else {
            given = false;
        }
        xcb_selection_notify_event_t answer {};
        answer.response_type = XCB_SELECTION_NOTIFY;
        answer.time = request.time;
        answer.requestor = request.requestor;
        answer.selection = request.selection;
        answer.target = request.target;
        // No property tells the other program that it gets nothing.
        answer.property = given ? room : xcb_atom_t {XCB_ATOM_NONE};
        xcb_send_event(m_server.line, 0, request.requestor, 0, reinterpret_cast<char*>(&answer));
        xcb_flush(m_server.line);
    }

    Server m_server;
    std::mutex m_mutex;
    std::string m_png;
    std::thread m_thread;
};

PictureClipboard::PictureClipboard() : m_offer(std::make_unique<Offer>()) {}
PictureClipboard::~PictureClipboard() = default;
void PictureClipboard::Give(const Picture& picture) { m_offer->Give(ToPng(picture)); }
std::optional<Picture> PictureClipboard::Take() const
{
    // The Request has a connection of its own, so its events do not mix with those the serving
    // thread waits for.
    return m_offer->SomebodyElseOffers() ? FromPng(Request().Run()) : std::nullopt;
}
}
