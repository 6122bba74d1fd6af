#include "screen/FormatClipboard.h"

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

constexpr int kPatience = 1000;           // milliseconds for another program to answer
constexpr uint32_t kLargest = 256u << 20; // bytes that are still believed

std::optional<Picture> FromPng(const std::string& png)
{
    const auto read = pictures::ReadPng({reinterpret_cast<const BYTE*>(png.data()), png.size()});
    if (!read)
        return {};
    Picture picture {read->pixels.size.cx, read->pixels.size.cy, {read->begin(), read->end()}};
    for (uint32_t& pixel : picture.pixels)
        pixel = pictures::OnWhite(pixel) & 0xFFFFFF;
    return picture;
}

// A line to the X server, with a window that selections can be sent to.
class Server
{
public:
    Server() : line(xcb_connect(nullptr, nullptr))
    {
        if (!Answers())
            return;
        const xcb_screen_t& root = *xcb_setup_roots_iterator(xcb_get_setup(line)).data;
        window = xcb_generate_id(line);
        const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
        xcb_create_window(line, XCB_COPY_FROM_PARENT, window, root.root, 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY,
                          root.root_visual, XCB_CW_EVENT_MASK, &events);
        clipboard = Named("CLIPBOARD"), targets = Named("TARGETS"), pieces = Named("INCR"), room = Named("COPIED");
    }
    ~Server() { xcb_disconnect(line); }
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    bool Answers() const { return !xcb_connection_has_error(line); }
    xcb_window_t Owner() const
    {
        const auto owner = Own(xcb_get_selection_owner_reply(line, xcb_get_selection_owner(line, clipboard), nullptr));
        return owner ? owner->owner : 0;
    }

    xcb_connection_t* const line;
    xcb_window_t window = 0;
    xcb_atom_t clipboard = 0, targets = 0, pieces = 0, room = 0;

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
    std::string Run(const char* kind)
    {
        xcb_convert_selection(m_server.line, m_server.window, m_server.clipboard, m_server.Named(kind), m_server.room,
                              XCB_CURRENT_TIME);
        xcb_flush(m_server.line);
        const auto answer = Next(XCB_SELECTION_NOTIFY);
        if (!answer || !reinterpret_cast<xcb_selection_notify_event_t*>(answer.get())->property)
            return {};
        bool inPieces = false;
        std::string data = Read(inPieces);
        if (!inPieces)
            return data;
        // A large one comes bit by bit, each when the last has been taken away; an empty one ends it.
        data.clear();
        while (data.size() < kLargest) {
            const auto change = Next(XCB_PROPERTY_NOTIFY);
            if (!change)
                return {};
            if (reinterpret_cast<xcb_property_notify_event_t*>(change.get())->state != XCB_PROPERTY_NEW_VALUE)
                continue;
            const std::string piece = Read(inPieces);
            if (piece.empty())
                return data;
            data += piece;
        }
        return {};
    }

private:
    Owned<xcb_generic_event_t> Next(uint8_t kind)
    {
        for (;;) {
            while (auto event = Own(xcb_poll_for_event(m_server.line)))
                if ((event->response_type & 0x7F) == kind)
                    return event;
            pollfd wait {xcb_get_file_descriptor(m_server.line), POLLIN, 0};
            if (!m_server.Answers() || poll(&wait, 1, kPatience) <= 0)
                return Own<xcb_generic_event_t>(nullptr);
        }
    }

    std::string Read(bool& inPieces)
    {
        const auto value = Own(xcb_get_property_reply(m_server.line,
                                                      xcb_get_property(m_server.line, 1, m_server.window, m_server.room,
                                                                       XCB_GET_PROPERTY_TYPE_ANY, 0, kLargest / 4),
                                                      nullptr));
        if (!value)
            return {};
        inPieces = inPieces || value->type == m_server.pieces;
        return {static_cast<const char*>(xcb_get_property_value(value.get())),
                static_cast<size_t>(xcb_get_property_value_length(value.get()))};
    }

    Server m_server;
};
}

// --- answering other programs ---

class FormatClipboard::Offer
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
        xcb_client_message_event_t end {};
        end.response_type = XCB_CLIENT_MESSAGE;
        end.format = 32;
        end.window = m_server.window;
        xcb_send_event(m_server.line, 0, m_server.window, 0, reinterpret_cast<char*>(&end));
        xcb_flush(m_server.line);
        m_thread.join();
    }

    struct Kind
    {
        const char* name;
        std::string data;
    };
    void Give(const std::vector<Kind>& kinds)
    {
        if (!m_thread.joinable())
            return;
        std::vector<std::pair<xcb_atom_t, std::string>> given;
        for (const Kind& kind : kinds)
            given.emplace_back(m_server.Named(kind.name), kind.data);
        const std::lock_guard lock(m_mutex);
        m_given = std::move(given);
        xcb_set_selection_owner(m_server.line, m_server.window, m_server.clipboard, XCB_CURRENT_TIME);
        xcb_flush(m_server.line);
    }
    xcb_window_t Other() const // program's window that offers something; 0: none
    {
        const xcb_window_t owner = m_server.Answers() ? m_server.Owner() : 0;
        return owner == m_server.window ? 0 : owner;
    }

private:
    void Serve()
    {
        while (const auto event = Own(xcb_wait_for_event(m_server.line))) {
            const int kind = event->response_type & 0x7F;
            if (kind == XCB_CLIENT_MESSAGE)
                return;
            const std::lock_guard lock(m_mutex);
            if (kind == XCB_SELECTION_CLEAR)
                m_given.clear();
            else if (kind == XCB_SELECTION_REQUEST)
                Answer(*reinterpret_cast<xcb_selection_request_event_t*>(event.get()));
        }
    }

    void Answer(const xcb_selection_request_event_t& request)
    {
        const xcb_atom_t room = request.property ? request.property : request.target;
        const size_t most = size_t {xcb_get_maximum_request_length(m_server.line)} * 4 - 64;
        const auto asked = std::find_if(m_given.begin(), m_given.end(),
                                        [&](const auto& kind) { return kind.first == request.target; });
        bool given = true;
        if (request.target == m_server.targets) {
            std::vector<xcb_atom_t> kinds {m_server.targets};
            for (const auto& kind : m_given)
                kinds.push_back(kind.first);
            xcb_change_property(m_server.line, XCB_PROP_MODE_REPLACE, request.requestor, room, XCB_ATOM_ATOM, 32,
                                static_cast<uint32_t>(kinds.size()), kinds.data());
        } else if (asked != m_given.end() && asked->second.size() <= most) {
            xcb_change_property(m_server.line, XCB_PROP_MODE_REPLACE, request.requestor, room, request.target, 8,
                                static_cast<uint32_t>(asked->second.size()), asked->second.data());
        } else {
            given = false;
        }
        xcb_selection_notify_event_t answer {};
        answer.response_type = XCB_SELECTION_NOTIFY;
        answer.time = request.time;
        answer.requestor = request.requestor;
        answer.selection = request.selection;
        answer.target = request.target;
        answer.property = given ? room : xcb_atom_t {XCB_ATOM_NONE};
        xcb_send_event(m_server.line, 0, request.requestor, 0, reinterpret_cast<char*>(&answer));
        xcb_flush(m_server.line);
    }

    Server m_server;
    std::mutex m_mutex;
    std::vector<std::pair<xcb_atom_t, std::string>> m_given; // by kind
    std::thread m_thread;
};

FormatClipboard::FormatClipboard() : m_offer(std::make_unique<Offer>()) {}
FormatClipboard::~FormatClipboard() = default;

constexpr const char *kPng = "image/png", *kRtf = "text/rtf";

void FormatClipboard::Give(const Picture& picture)
{
    if (std::string png = ToPng(picture); !png.empty())
        m_offer->Give({{kPng, std::move(png)}});
}
void FormatClipboard::Give(const std::string& rtf, const std::string& text)
{
    m_offer->Give({{kRtf, rtf}, {"application/rtf", rtf}, {"UTF8_STRING", text}, {"text/plain;charset=utf-8", text}});
}
bool FormatClipboard::HasNews()
{
    const xcb_window_t owner = m_offer->Other();
    const std::string time = owner ? Request().Run("TIMESTAMP") : std::string();
    const std::string seen = std::exchange(m_seen, std::to_string(owner) + ' ' + time);
    return owner && (time.empty() || m_seen != seen); // not everybody can tell the time
}
std::optional<Picture> FormatClipboard::TakePicture() const
{
    return m_offer->Other() ? FromPng(Request().Run(kPng)) : std::nullopt;
}
std::string FormatClipboard::TakeRtf() const { return m_offer->Other() ? Request().Run(kRtf) : std::string(); }
}
