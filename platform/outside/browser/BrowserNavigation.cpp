// From page to page.
#include "outside/browser/Browser.h"
#include "outside/browser/BrowserMessages.h"
#include "outside/browser/PageText.h"

#include "kernel/Text.h"
#include "shellapi.h"

namespace outside {
namespace {

// Takes the browser from one page to the next and gathers the parts a page needs. Ask() notes the
// wish and posts kAsked; OnAsked() lets the host object and starts the fetch; OnFetched() hands
// the finished page to Show(), which records the visit and has it read and laid out. While a page
// is read it calls Part() and Picture(), which queue what is not there yet, and a timer reads the
// page anew once such parts have come. Host code runs inside Raise() and may end the window or ask
// for another page, so state must be checked again after it.
constexpr size_t kMostParts = 300, kMostPartBytes = size_t(64) << 20;
constexpr size_t kAtOnce = 16, kPicturesAtOnce = 8; // so styles never wait for pictures
// Checked before each picture is made, so the last one may carry the sum past this limit.
constexpr int64_t kMostForPictures = int64_t(1) << 26;

// A page may close its window; no other script is understood.
bool closesWindow(const std::string& address)
{
    std::string script;
    // Drops blanks and semicolons and ignores case, so "JavaScript: window.close();" compares as
    // "javascript:window.close()".
    for (const char c : address)
        if (c != ' ' && c != ';')
            script += char(tolower(BYTE(c)));
    return script == "javascript:window.close()" || script == "javascript:close()";
}

bool hasCome(const FetchPtr& part) { return part && part->isDone; }

std::string markOf(const std::string& address)
{
    const size_t mark = address.find('#');
    return mark == std::string::npos ? "" : address.substr(mark + 1);
}

}

void Browser::Navigate(const std::string& address, Sending sending)
{
    if (!address.empty())
        Ask({AddressOf(address), {}, std::move(sending)}, kNew);
}

void Browser::GoBy(int steps)
{
    // One step back from place 0 wraps round to a huge size_t, so the single comparison catches
    // both ends of the list, and an empty list too.
    const size_t place = m_place + steps;
    if (place < m_visits.size())
        Ask(m_visits[place], place);
}

void Browser::Refresh()
{
    if (m_shown)
        Ask({m_visits[m_place].address, m_scrolled}, m_place);
}

void Browser::Stop()
{
    // A kAsked message may still be in the queue; OnAsked() finds the flag cleared and does
    // nothing.
    m_isAsked = false;
    if (m_coming)
        GiveUp(*m_coming);
    m_coming.reset();
    StopParts();
}

void Browser::StopParts()
{
    for (const auto& [address, part] : m_parts)
        if (part)
            GiveUp(*part);
    m_waiting.clear();
    m_lacking.clear();
}

void Browser::Ask(Visit visit, size_t place)
{
    if (m_coming)
        GiveUp(*m_coming);
    m_coming.reset();
    m_asked = std::move(visit);
    m_askedPlace = place;
    // Only the first wish posts a message. Asked for A and then B before it arrives, the browser
    // goes to B alone, as m_asked has been overwritten.
    if (!std::exchange(m_isAsked, true))
        PostMessage(m_window, kAsked, 0, 0);
}

// Tells the host of an event, with the arguments last one first, and returns whether the window
// still exists afterwards. A caller must not touch the window or the page if this is false.
bool Browser::Raise(DISPID event, VARIANT* lastArgument, UINT count)
{
    if (IDispatch* const listener = m_listener) {
        listener->AddRef(); // it may go in there
        DISPPARAMS parameters {lastArgument, nullptr, count, 0};
        listener->Invoke(event, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_METHOD, &parameters, nullptr, nullptr, nullptr);
        listener->Release();
    }
    return m_window;
}

void Browser::OnAsked()
{
    if (!std::exchange(m_isAsked, false))
        return;
    // A copy, because the host may call Navigate() during the event and so overwrite m_asked.
    const Visit asked = m_asked;

    COleVariant address, frame, flags, posted, headers;
    const auto put = [](COleVariant& value, const std::string& text) {
        value.bstrVal = SysAllocString(kernel::Widen(text, CP_UTF8).c_str());
        value.vt = VT_BSTR;
    };
    put(address, asked.address);
    if (!asked.sending.headers.empty())
        put(headers, asked.sending.headers);
    if (asked.sending.posted) {
        CByteArray bytes;
        bytes.SetSize(INT_PTR(asked.sending.posted->size()));
        std::ranges::copy(*asked.sending.posted, bytes.GetData());
        posted = COleVariant(bytes);
    }
    VARIANT_BOOL isCancelled = VARIANT_FALSE;
    VARIANT arguments[7] {}; // the last one first
    arguments[0].vt = VT_BYREF | VT_BOOL;
    arguments[0].pboolVal = &isCancelled;
    // In the order of slots 1 to 5, so read backwards: the address lands in slot 5, just before
    // the browser itself in slot 6, which is the event's first argument.
    VARIANT* const values[] {&headers, &posted, &frame, &flags, &address};
    for (int i = 0; i < 5; ++i) {
        arguments[i + 1].vt = VT_BYREF | VT_VARIANT;
        arguments[i + 1].pvarVal = values[i];
    }
    arguments[6].vt = VT_DISPATCH;
    arguments[6].pdispVal = this;
    const bool isHere = Raise(DISPID_BEFORENAVIGATE2, arguments, 7);
    if (!isHere || isCancelled || m_isAsked) // a host that went elsewhere in there has its way
        return;

    if (asked.address.starts_with("mailto:"))
        return OpenOutside(asked.address);
    const size_t mark = asked.address.find('#');
    // Only a new visit with nothing posted takes this short way. From a.htm, a link to a.htm#end
    // shows the page already fetched; a refresh has a place of its own and fetches again.
    if (mark != std::string::npos && m_askedPlace == kNew && m_shown && !asked.sending.posted
        && m_shown->address == asked.address.substr(0, mark))
        return Show(m_shown); // another place on the same page
    m_coming = Start(asked.address, kFetched, asked.sending);
}

void Browser::OnFetched()
{
    if (m_coming && m_coming->isDone) {
        const FetchPtr fetch = std::exchange(m_coming, nullptr);
        // Only a link the user followed may lead outside when its content can't be shown here; an
        // address the host asked for goes to Show() whatever it holds.
        const bool isChosen = m_document && m_document->usedLink == m_asked.address && !m_asked.sending.posted;
        return isChosen && IsWeb(fetch->address) && !IsShown(*fetch) ? OpenOutside(fetch->address) : Show(fetch);
    }
    StartParts();
    if (std::ranges::any_of(m_lacking, [&](const std::string& address) { return hasCome(m_parts[address]); }))
        SetTimer(m_window, kReadAnew, std::max<DWORD>(50, 10 * m_readingTime), nullptr);
}

void Browser::Show(FetchPtr fetch)
{
    const std::string mark = markOf(m_asked.address);
    // What was posted is forgotten before the visit is stored, so going back or refreshing does
    // not post it a second time.
    m_asked.sending = {};
    m_asked.address = fetch->address + (mark.empty() ? "" : "#" + mark); // it may have led elsewhere
    if (m_shown)
        m_visits[m_place].scrolled = m_scrolled;
    if (m_askedPlace == kNew) {
        // A new page cuts off the visits ahead. With five visits and m_place 2, places 0 to 2 stay
        // and the new one becomes 3. Going back or forward keeps the list and only moves m_place.
        m_visits.resize(m_shown ? m_place + 1 : 0);
        m_askedPlace = m_visits.size();
        m_visits.emplace_back();
    }
    m_place = m_askedPlace;
    m_visits[m_place] = m_asked;
    StopParts();
    m_parts.clear();
    m_pictures.clear();
    m_pictureCost = 0;
    m_document = std::make_shared<PageState>();
    m_shown = std::move(fetch);
    m_page.reset();
    m_scrolled = {};
    ReadAnew();
    // Laying out can make the host end the window, which takes the page with it.
    if (!m_page)
        return;
    const POINT before = m_asked.scrolled;
    // A remembered position wins over the mark, so going back returns to where the reader had
    // scrolled.
    const int at = mark.empty() || before.x || before.y ? -1 : m_page->PlaceOf(mark);
    ScrollTo(at < 0 ? before : POINT {0, at});
}

void Browser::ReadAnew()
{
    const DWORD begun = GetTickCount();
    KillTimer(m_window, kReadAnew);
    // The old page lives until the end of this function, because its selection is carried over to
    // the new one after the layout.
    const std::unique_ptr<Page> before = std::move(m_page);
    // Reading calls Part(), which fills this set again with whatever is still lacking.
    m_lacking.clear();
    try {
        Read(*m_shown);
    } catch (const std::exception&) { // refused, or the library's own
        GivePageUp();
    }
    LayOut();
    if (before && m_page)
        m_page->Selection().SelectAs(before->Selection());
    m_readingTime = GetTickCount() - begun;
}

void Browser::Read(const Fetch& fetch)
{
    PageParts& parts = *this;
    m_page = std::make_unique<Page>(fetch, parts, View());
}

void Browser::GivePageUp()
{
    Fetch apology;
    apology.address = m_shown->address;
    apology.failure = "网页过于复杂，无法显示。";
    Read(apology);
}

// --- a page's pictures and styles ---

bool Browser::Allows(const std::string& address) const
{
    // A page from the web gets no files of this machine; a local page may have both.
    return IsWeb(address) || IsData(address) || (IsFile(address) && m_shown && !IsWeb(m_shown->address));
}

FetchPtr Browser::Start(const std::string& address, UINT message, Sending sending)
{
    const auto offline = m_kept.find(kBrowserOffline);
    if (IsWeb(address) && offline != m_kept.end() && offline->second.lVal)
        return FailedFetch(address, m_window, message, "当前处于脱机状态。");
    return StartFetch(address, m_window, message, std::move(sending));
}

const Fetch* Browser::Part(const std::string& address)
{
    if (!m_parts.count(address)) {
        if (m_parts.size() >= kMostParts || !Allows(address))
            return nullptr;
        // The empty entry marks the address as known, so a page that names it twice queues it
        // once.
        m_parts[address] = nullptr;
        // The queue is served from its back: styles go there and start first, while pictures enter
        // at the front and follow in the order they were found.
        m_waiting.insert(IsPicture(address) ? m_waiting.begin() : m_waiting.end(), address);
        StartParts(); // from the disk it comes at once
    }
    const FetchPtr& part = m_parts[address];
    if (hasCome(part))
        return part.get();
    m_lacking.insert(address);
    return nullptr;
}

const PagePicture* Browser::Picture(const std::string& address)
{
    std::unique_ptr<PagePicture>& picture = m_pictures[address];
    // A picture made once is kept even if it proved unusable, so its bytes are not decoded at each
    // reading. Past the cost limit no new ones are made, but those at hand are still given out.
    const Fetch* const part = picture || m_pictureCost > kMostForPictures ? nullptr : Part(address);
    if (part) {
        const Patience::Rest rest; // pictures have limits of their own
        picture = std::make_unique<PagePicture>(part->bytes);
        m_pictureCost += picture->Cost();
    }
    return picture && picture->IsThere() ? picture.get() : nullptr;
}

void Browser::StartParts()
{
    size_t running = 0, bytes = 0;
    for (const auto& [address, part] : m_parts)
        if (part)
            part->isDone ? bytes += part->bytes.size() : ++running;
    // Pictures start only while fewer than 8 parts run, others up to 16. With 8 pictures on the
    // way, a style found later still starts at once. The byte limit counts finished parts, so
    // those running may exceed it.
    while (!m_waiting.empty() && running < (IsPicture(m_waiting.back()) ? kPicturesAtOnce : kAtOnce)
           && bytes < kMostPartBytes) {
        const std::string address = m_waiting.back();
        m_waiting.pop_back();
        const FetchPtr part = m_parts[address] =
            IsData(address) ? FetchOfData(address) : Start(address, IsWeb(address) ? kFetched : WM_NULL);
        part->isDone ? bytes += part->bytes.size() : ++running;
    }
}

// --- links ---

static void NavigateOther(IDispatch& browser, const std::string& to)
{
    VARIANT address;
    VariantInit(&address);
    address.vt = VT_BSTR;
    address.bstrVal = SysAllocString(kernel::Widen(to, CP_UTF8).c_str());
    DISPPARAMS parameters {&address, nullptr, 1, 0};
    browser.Invoke(kBrowserNavigate, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_METHOD, &parameters, nullptr, nullptr,
                   nullptr);
    VariantClear(&address);
}

void Browser::OpenOutside(const std::string& address)
{
    ShellExecute(m_window, "open", kernel::Convert(address, CP_UTF8, kernel::kGbk).c_str(), nullptr, nullptr, SW_SHOW);
}

void Browser::Follow(const Link& link)
{
    if (link.address.empty())
        return;
    // Noted before anything is asked for, since OnFetched() compares it with the address to tell a
    // followed link from a host's wish.
    m_document->usedLink = link.address;
    if (closesWindow(link.address))
        return Close(false);
    if (link.address.starts_with("javascript:"))
        return;
    if (IsFile(link.address) && !Allows(link.address))
        return;
    if (!link.inNewWindow)
        return Ask({link.address}, kNew);

    IDispatch* other = nullptr;
    VARIANT_BOOL isCancelled = VARIANT_FALSE;
    VARIANT arguments[2] {};
    arguments[0].vt = VT_BYREF | VT_BOOL;
    arguments[0].pboolVal = &isCancelled;
    arguments[1].vt = VT_BYREF | VT_DISPATCH;
    arguments[1].ppdispVal = &other;
    const bool isHere = Raise(DISPID_NEWWINDOW2, arguments, 2);
    // The host hands over a reference with its browser, so it is released here even if the host
    // cancelled.
    if (other) { // the host has a browser for it
        if (!isCancelled)
            NavigateOther(*other, link.address);
        other->Release();
        return;
    }
    if (!isHere || isCancelled)
        return;
    if (IsWeb(link.address)) // the machine's own browser has windows
        OpenOutside(link.address);
    else
        Ask({link.address}, kNew);
}

void Browser::Close(bool isChild)
{
    VARIANT_BOOL isCancelled = VARIANT_FALSE;
    VARIANT arguments[2] {};
    arguments[0].vt = VT_BYREF | VT_BOOL;
    arguments[0].pboolVal = &isCancelled;
    arguments[1].vt = VT_BOOL;
    arguments[1].boolVal = isChild ? VARIANT_TRUE : VARIANT_FALSE;
    // Raise() comes first in the test: the host may have destroyed the window in there, and then
    // there is nothing left to destroy.
    if (Raise(DISPID_WINDOWCLOSING, arguments, 2) && !isCancelled)
        DestroyWindow(m_window);
}
}
