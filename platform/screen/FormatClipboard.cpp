/*
 * Exchanges texts, formatted texts and pictures with other programs over the X clipboard.
 * FormatClipboard hands its calls to a Desk, whose thread waits for the server's events, answers
 * requests and notes who has copied. Callers and thread meet in the state below m_mutex, and
 * m_changed wakes a caller that waits for the thread. To fetch something, Take first lets NameOf
 * choose a name that the owner offers and then gets the data with AskOwner. What this program
 * gives stays with the Desk until somebody else copies.
 */
#include "screen/FormatClipboard.h"

#include "pictures/Formats.h"
#include "screen/Screen.h"
#include "screen/Selection.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include <sys/uio.h>
#include <xcb/xcbext.h>

using ole::Copied;
using ole::Form;
using Clock = std::chrono::steady_clock;

namespace screen {
namespace {

constexpr std::chrono::milliseconds kLongestWait(kPatience);

// By what names programs offer a form, the usual one first.
std::vector<const char*> namesOf(Form form)
{
    switch (form) {
    case Form::Text: return {"UTF8_STRING", "text/plain;charset=utf-8"};
    case Form::Formatted: return {"text/rtf", "application/rtf"};
    default: return {"image/png"};
    }
}

Copied fromPng(const std::string& png)
{
    const auto read = pictures::ReadPng({reinterpret_cast<const BYTE*>(png.data()), png.size()});
    if (!read)
        return {};
    Copied copied {.size = read->pixels.size, .pixels {read->begin(), read->end()}};
    // The top byte is cleared, since the copied pixels carry no alpha once they lie on white.
    for (uint32_t& pixel : copied.pixels)
        pixel = pictures::OnWhite(pixel) & 0xFFFFFF;
    return copied;
}

// --- who copies: an extension of the server, of which two requests are needed ---

struct OwnerChange // as the server sends it
{
    // Handle lays this struct over the raw event, so order and width of the fields must stay as
    // they are on the wire.
    uint8_t type, why; // 0: somebody has copied, or emptied it; else the owner has ended
    uint16_t sequence;
    xcb_window_t receiver, owner;
    xcb_atom_t selection;
    xcb_timestamp_t now, since;
};

// The event's number; 0: this server has none.
uint8_t watchOwners(const SelectionLine& at)
{
    // Static and not const, because xcb writes its own index for the extension into the second
    // field.
    static xcb_extension_t extension {"XFIXES", 0};
    const auto* known = xcb_get_extension_data(at.line, &extension);
    if (!known || !known->present)
        return 0;
    const auto send = [&](uint8_t request, auto fields, bool isAnswered) {
        struct
        {
            uint32_t head = 0; // filled in on the way
            decltype(fields) body;
        } message {.body = fields};
        const xcb_protocol_request_t kind {1, &extension, request, !isAnswered};
        // xcb uses the two entries before the pointer it gets for itself, hence the empty ones and
        // the + 2.
        iovec parts[3] {{}, {}, {&message, sizeof message}};
        const unsigned sent = xcb_send_request(at.line, 0, parts + 2, &kind);
        // Nobody reads the reply; without this it would stay stored with the connection.
        if (isAnswered)
            xcb_discard_reply(at.line, sent);
    };
    constexpr uint8_t kAgreeOnVersion = 0, kWatchSelection = 2;
    constexpr uint32_t kAllChanges = 7;
    // The extension wants the version agreed on before any other of its requests.
    send(kAgreeOnVersion, std::array<uint32_t, 2> {1, 0}, true);
    send(kWatchSelection, std::array<uint32_t, 3> {at.window, at.clipboard, kAllChanges}, false);
    // The server deals out event numbers when it starts, so this one is known only now; the change
    // of an owner is the extension's first event.
    return known->first_event;
}
}

// --- the thread that answers other programs ---

class FormatClipboard::Desk
{
public:
    // m_line is declared before m_ownerChange and so is ready when this initializer uses it.
    Desk() : m_ownerChange(m_line.Answers() ? watchOwners(m_line) : 0)
    {
        if (!m_ownerChange)
            return;
        // Asked after the watch has begun, so that no owner slips in between. The thread does not
        // run yet, and Note needs no lock here.
        if (const xcb_window_t owner = m_line.Owner())
            Note({.owner = owner}); // it has copied before this program came
        m_thread = std::thread([this] { Serve(); });
    }
    ~Desk()
    {
        if (!m_thread.joinable())
            return;
        // The thread sleeps in xcb_wait_for_event, and a message to its own window wakes it. If
        // the connection is broken, the wait ends by itself.
        Call(kEnd);
        m_thread.join();
    }
    bool IsOpen() const { return m_thread.joinable(); }

    void Give(const Copied& copied)
    {
        std::vector<Given> given;
        const auto add = [&](Form form, std::string data) {
            // All names of a form share one string, and a transfer under way keeps it alive when
            // the next Give replaces the list.
            const auto shared = std::make_shared<const std::string>(std::move(data));
            for (const char* name : namesOf(form))
                if (!shared->empty())
                    given.push_back({m_line.Named(name), shared});
        };
        add(Form::Text, copied.text);
        add(Form::Formatted, copied.rtf);
        add(Form::Picture, ToPng({copied.size.cx, copied.size.cy, copied.pixels}));
        // The list is made before the lock is taken. List and ownership then change under one
        // lock, so the thread cannot answer a request for the new copy from the old list.
        const std::lock_guard lock(m_mutex);
        m_given = std::move(given);
        const auto done =
            xcb_set_selection_owner_checked(m_line.line, m_line.window, m_line.clipboard, XCB_CURRENT_TIME);
        // Waits until the server has dealt with the request; an error is dropped.
        free(xcb_request_check(m_line.line, done)); // now everybody else has news
    }

    // What has been copied until now is known once the server has come round to this call.
    bool HasNews()
    {
        std::unique_lock lock(m_mutex);
        // Counting starts at 1, as 0 is kEnd. The message travels through the server and arrives
        // behind the owner changes that came before it: once m_heard is 3, all that preceded call
        // 3 has been noted.
        const unsigned call = ++m_calls;
        Call(call);
        // When the time runs out, the answer rests on what is known so far.
        m_changed.wait_for(lock, kLongestWait, [&] { return m_heard == call || m_isOver; });
        if (!m_hasNews)
            return false;
        // News is told once. The clipboard is another's now, so the forms given from here are
        // dropped.
        m_hasNews = false;
        m_given.clear();
        return true;
    }

    // By what name the other program has the form; null: not at all. One that does not answer may have a text.
    const char* NameOf(Form form)
    {
        const auto names = namesOf(form);
        std::vector<xcb_atom_t> known;
        for (const char* name : names)
            known.push_back(m_line.Named(name));
        std::unique_lock lock(m_mutex);
        // The time counts from the copying, not from this call: a silent owner costs one wait, and
        // later questions return at once.
        m_changed.wait_until(lock, m_since + kLongestWait, [&] { return m_hasOffers || m_isOver; });
        if (!m_hasOffers)
            return form == Form::Text ? names[0] : nullptr;
        // Our order decides, not that of the other program: if it lists the plain text type before
        // UTF8_STRING, UTF8_STRING still wins. Both lists have the same order, so the position in
        // known also finds the name.
        const auto offered = std::find_first_of(known.begin(), known.end(), m_offers.begin(), m_offers.end());
        return offered == known.end() ? nullptr : names[offered - known.begin()];
    }

private:
    static constexpr uint32_t kEnd = 0;

    struct Given
    {
        xcb_atom_t form;
        std::shared_ptr<const std::string> data;
    };

    void Call(uint32_t number)
    {
        xcb_client_message_event_t call {};
        call.response_type = XCB_CLIENT_MESSAGE;
        call.format = 32;
        call.window = m_line.window;
        call.data.data32[0] = number;
        Send(m_line.window, call);
    }

    template <class Event> void Send(xcb_window_t to, const Event& event)
    {
        // xcb_send_event reads 32 bytes, while a selection notice has only 24; the copy fills the
        // rest with zeros.
        char bytes[32] {}; // whatever it is
        memcpy(bytes, &event, sizeof event);
        xcb_send_event(m_line.line, 0, to, 0, bytes);
        xcb_flush(m_line.line);
    }

    void Serve()
    {
        bool goesOn = true;
        while (goesOn) {
            // Waits without the lock, which is held just while an event is handled. No event means
            // that the connection is gone.
            const auto event = Own(xcb_wait_for_event(m_line.line));
            const std::lock_guard lock(m_mutex);
            goesOn = event && Handle(*event);
            // Set in the same locked step as the notice, so that callers waiting for an answer
            // give up at once when the thread ends.
            m_isOver = !goesOn;
            m_changed.notify_all();
        }
    }

    bool Handle(const xcb_generic_event_t& event)
    {
        // The top bit marks events that another program has sent, as it does with a selection
        // notice; the kind is in the rest.
        const int kind = event.response_type & 0x7F;
        // This number is known only at run time and so cannot be a case below.
        if (kind == m_ownerChange)
            Note(reinterpret_cast<const OwnerChange&>(event));
        switch (kind) {
        case 0: // there is no such window
            // Requests here are mostly unchecked, so their errors arrive as events of kind 0, with
            // the number of the request that failed.
            Forget(reinterpret_cast<const xcb_generic_error_t&>(event).resource_id, event.full_sequence);
            break;
        case XCB_CLIENT_MESSAGE:
            m_heard = reinterpret_cast<const xcb_client_message_event_t&>(event).data.data32[0];
            return m_heard != kEnd;
        case XCB_SELECTION_REQUEST: Answer(reinterpret_cast<const xcb_selection_request_event_t&>(event)); break;
        case XCB_SELECTION_NOTIFY: Learn(reinterpret_cast<const xcb_selection_notify_event_t&>(event)); break;
        case XCB_PROPERTY_NOTIFY: GoOn(reinterpret_cast<const xcb_property_notify_event_t&>(event)); break;
        case XCB_DESTROY_NOTIFY:
            Forget(reinterpret_cast<const xcb_destroy_notify_event_t&>(event).window, event.full_sequence);
            break;
        }
        return true;
    }

    // --- what others copy ---

    void Note(const OwnerChange& change)
    {
        if (change.why)
            return; // the owner has ended, and nobody has copied anything
        // Our own copying is no news, and it also cancels news that nobody has fetched yet.
        m_hasNews = change.owner != m_line.window;
        if (!m_hasNews)
            return;
        m_since = Clock::now();
        // Sent along with the question and returned in the answer, by which Learn knows whose
        // answer it is.
        m_asked = change.since;
        m_offers.clear();
        // With no owner there is nothing to ask: the empty list is already the answer, and NameOf
        // need not wait.
        m_hasOffers = !change.owner; // somebody has emptied it
        if (change.owner)
            xcb_convert_selection(m_line.line, m_line.window, m_line.clipboard, m_line.targets, m_line.room, m_asked);
        xcb_flush(m_line.line);
    }

    void Learn(const xcb_selection_notify_event_t& answer)
    {
        if (answer.time != m_asked)
            return; // of one who has been followed by another
        xcb_atom_t kind = 0;
        // An answer without a property is a refusal; it counts as an empty list, so that NameOf
        // stops waiting.
        const std::string offers = answer.property ? m_line.Read(kind) : "";
        if (answer.property && !kind)
            return; // it was read with the answer before
        // Bytes that make no whole atom are left out: 12 bytes are three atoms, and so are 14.
        m_offers.resize(offers.size() / sizeof(xcb_atom_t));
        memcpy(m_offers.data(), offers.data(), m_offers.size() * sizeof(xcb_atom_t));
        m_hasOffers = true;
    }

    // --- what they ask for ---

    void Answer(const xcb_selection_request_event_t& request)
    {
        // Old programs name no property; by convention the target's name then serves as one.
        const xcb_atom_t room = request.property ? request.property : request.target;
        const auto asked = std::find_if(m_given.begin(), m_given.end(),
                                        [&](const Given& given) { return given.form == request.target; });
        if (request.target == m_line.targets) {
            std::vector<xcb_atom_t> forms {m_line.targets};
            for (const Given& given : m_given)
                forms.push_back(given.form);
            xcb_change_property(m_line.line, XCB_PROP_MODE_REPLACE, request.requestor, room, XCB_ATOM_ATOM, 32,
                                static_cast<uint32_t>(forms.size()), forms.data());
        } else if (asked != m_given.end()) {
            Begin({request.requestor, room, asked->form, asked->data});
        }
        xcb_selection_notify_event_t answer {};
        answer.response_type = XCB_SELECTION_NOTIFY;
        answer.time = request.time;
        answer.requestor = request.requestor;
        answer.selection = request.selection;
        answer.target = request.target;
        answer.property =
            request.target == m_line.targets || asked != m_given.end() ? room : xcb_atom_t {XCB_ATOM_NONE};
        // Goes out after the property has been written, because the receiver reads it as soon as
        // this arrives.
        Send(request.requestor, answer);
    }

    // Something too large for one message, on its way.
    struct Transfer
    {
        xcb_window_t to;
        xcb_atom_t room, form;
        std::shared_ptr<const std::string> data;
        size_t sent = 0;
        uint32_t begun = 0; // the number of its first request
    };

    size_t LargestPiece() const
    {
        constexpr size_t kUsual = 256 << 10;
        // The server counts in units of four bytes, and 64 bytes are kept for the head of the
        // request. With 65535 units that leaves 262076 bytes, a little less than the usual 262144.
        return std::min(kUsual, size_t {xcb_get_maximum_request_length(m_line.line)} * 4 - 64);
    }

    void Put(Transfer& transfer)
    {
        // At the end of the data the size is 0, and the empty property that this writes is the
        // sign of the end. 600000 bytes go as 262144, 262144, 75712 and 0.
        const size_t size = std::min(LargestPiece(), transfer.data->size() - transfer.sent);
        xcb_change_property(m_line.line, XCB_PROP_MODE_REPLACE, transfer.to, transfer.room, transfer.form, 8,
                            static_cast<uint32_t>(size), transfer.data->data() + transfer.sent);
        xcb_flush(m_line.line);
        transfer.sent += size;
    }

    void Begin(Transfer transfer)
    {
        if (transfer.data->size() <= LargestPiece())
            return Put(transfer);
        // A new request for the same window and property takes the place of the old one; two
        // transfers there would overwrite each other.
        std::erase_if(m_transfers,
                      [&](const Transfer& each) { return each.to == transfer.to && each.room == transfer.room; });
        const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE | XCB_EVENT_MASK_STRUCTURE_NOTIFY,
                       size = static_cast<uint32_t>(transfer.data->size());
        // The events must be ordered before the property is written, or its first removal could be
        // missed. The sequence number is kept for Forget.
        transfer.begun = xcb_change_window_attributes(m_line.line, transfer.to, XCB_CW_EVENT_MASK, &events).sequence;
        // Only the announcement: type INCR with the total size. The data starts when the receiver
        // deletes this.
        xcb_change_property(m_line.line, XCB_PROP_MODE_REPLACE, transfer.to, transfer.room, m_line.pieces, 32, 1,
                            &size);
        m_transfers.push_back(std::move(transfer));
    }

    // The next piece is due when the last has been taken away; an empty one is the end.
    void GoOn(const xcb_property_notify_event_t& change)
    {
        const auto transfer = std::find_if(m_transfers.begin(), m_transfers.end(), [&](const Transfer& each) {
            return each.to == change.window && each.room == change.atom;
        });
        // Our own writing raises this event too, with another state, and must not send the next
        // piece.
        if (change.state != XCB_PROPERTY_DELETE || transfer == m_transfers.end())
            return;
        // Found out before Put moves the count on: the transfer ends after the empty piece, not
        // after the last full one.
        const bool isLast = transfer->sent == transfer->data->size();
        Put(*transfer);
        if (isLast)
            m_transfers.erase(transfer);
    }

    // The next program gets the numbers of one that has ended, whose end may be told only now.
    void Forget(xcb_window_t gone, uint32_t when)
    {
        std::erase_if(m_transfers, [&](const Transfer& each) {
            // The signed difference survives the wrap of the numbers: 5 against 0xFFFFFFFE gives
            // 7, and the transfer goes. 90 against 100 gives -10: the news is older than the
            // transfer, which stays.
            return each.to == gone && static_cast<int32_t>(when - each.begun) >= 0;
        });
    }

    const SelectionLine m_line;
    const uint8_t m_ownerChange;
    mutable std::mutex m_mutex; // for all below
    std::condition_variable m_changed;
    bool m_isOver = false;
    uint32_t m_calls = 0, m_heard = 0;

    std::vector<Given> m_given;
    std::vector<Transfer> m_transfers;

    bool m_hasNews = false, m_hasOffers = false;
    std::vector<xcb_atom_t> m_offers;
    Clock::time_point m_since {}; // when the other program copied
    xcb_timestamp_t m_asked = 0;  // by the server's clock

    std::thread m_thread;
};

FormatClipboard::FormatClipboard() : m_desk(std::make_unique<Desk>()) {}
FormatClipboard::~FormatClipboard() = default;
bool FormatClipboard::Works() const { return m_desk->IsOpen(); }

void FormatClipboard::Give(const Copied& copied) { m_desk->Give(copied); }
bool FormatClipboard::HasNews()
{
    const bool hasNews = m_desk->HasNews();
    // Another owner may well answer, so the silence of the last one no longer counts.
    if (hasNews)
        m_silentUntil = {};
    return hasNews;
}
bool FormatClipboard::Offers(Form form) { return m_desk->NameOf(form) != nullptr; }

Copied FormatClipboard::Take(Form form)
{
    const char* const name = m_desk->NameOf(form);
    if (!name || Clock::now() < m_silentUntil) // who is asked for a second form need not wait for it again
        return {};
    // Asked without the lock of the Desk, whose thread goes on answering meanwhile. The name is a
    // literal and outlives the call.
    std::optional<std::string> data = AskOwner(name);
    // Just a missing answer starts the pause; an empty one is an answer.
    if (!data)
        m_silentUntil = Clock::now() + kLongestWait;
    if (!data || data->empty())
        return {};
    switch (form) {
    case Form::Text: return {.text = std::move(*data)};
    case Form::Formatted: return {.rtf = std::move(*data)};
    default: return fromPng(*data);
    }
}
}
