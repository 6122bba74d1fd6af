/*
 * Brings the bytes of an address and tells a window when they are there. StartFetch goes by the
 * scheme: the empty page and files are finished on the calling thread, web addresses go to the one
 * Network. Its thread starts with the first request, takes jobs from m_waiting to m_running, lets
 * curl drive them and ends each in Finish. A Fetch is shared by both sides: the worker fills it
 * until it sets isDone, and its plain fields may be read by others only after that. GiveUp just
 * raises a flag that the worker looks at on its next round.
 */
#include "outside/browser/Fetch.h"

#include "win/kernel.h"
#include "win/user.h"

#include <condition_variable>
#include <curl/curl.h>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>
#include <thread>
#include <vector>

namespace outside {

FetchLimits g_fetchLimits;

namespace {

constexpr char kTooLarge[] = "内容过大，已停止下载。", kNotThere[] = "找不到该文件。",
               kUnknownKind[] = "不支持这种地址。";

// --- from the disk ---

std::string typeOf(const std::filesystem::path& file)
{
    static constexpr const char* kTypes[][2] = {{".htm", "text/html"},  {".html", "text/html"},  {".txt", "text/plain"},
                                                {".css", "text/css"},   {".png", "image/png"},   {".gif", "image/gif"},
                                                {".jpg", "image/jpeg"}, {".jpeg", "image/jpeg"}, {".bmp", "image/bmp"}};
    std::string extension = file.extension().string();
    // The table has small letters only, so ".HTM" has to become ".htm" before it is looked up.
    std::transform(extension.begin(), extension.end(), extension.begin(), tolower);
    for (const auto& [known, type] : kTypes)
        if (extension == known)
            return type;
    return "application/octet-stream";
}

// Only what has an end: neither a device nor a pipe.
void readFile(Fetch& fetch)
{
    const std::filesystem::path file = FileOf(fetch.address);
    std::error_code error;
    // The size is asked of regular files only; others get 0 here and are refused below.
    const auto size = std::filesystem::is_regular_file(file, error) ? std::filesystem::file_size(file, error) : 0;
    std::ifstream stream(file, std::ios::binary);
    if (error || !stream || !std::filesystem::is_regular_file(file, error)) {
        fetch.failure = kNotThere;
    } else if (size > g_fetchLimits.bytes) {
        fetch.failure = kTooLarge;
    } else {
        fetch.bytes.resize(size);
        stream.read(fetch.bytes.data(), std::streamsize(size));
        // The file may have shrunk since its size was asked: what wasn't read is cut off again. If
        // it grew, no more than the checked size is read.
        fetch.bytes.resize(size_t(stream.gcount()));
        fetch.type = typeOf(file);
    }
}

// --- from the web: one thread drives all transfers ---

class Network
{
public:
    static Network& The()
    {
        static auto* const instance = new Network; // outlives whatever still asks for a page
        return *instance;
    }
    // curl_multi_wakeup may be called from any thread; the other calls on m_transfers, after the
    // constructor, are left to the worker.
    void WakeUp() { curl_multi_wakeup(m_transfers); }
    void Get(FetchPtr fetch, HWND window, UINT message, Sending sending)
    {
        const std::lock_guard guard(m_lock);
        m_waiting.push_back({std::move(fetch), window, message, std::move(sending)});
        if (!m_isRunning) {
            // Set under the lock before the thread exists, so that a second caller doesn't start
            // another one.
            m_isRunning = true;
            std::thread([this] { Run(); }).detach();
        }
        // The worker may be asleep in its poll; without this a new job could wait there for up to
        // a minute.
        curl_multi_wakeup(m_transfers);
    }

private:
    // Takes the limits when it is made, so later changes of g_fetchLimits don't touch requests
    // already under way.
    struct Job
    {
        FetchPtr fetch;
        HWND window;
        UINT message;
        Sending sending;
        curl_slist* headers = nullptr;
        size_t limit = g_fetchLimits.bytes;
        int seconds = g_fetchLimits.seconds;
    };

    Network()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_transfers = curl_multi_init();
        std::atexit([] { The().End(); }); // before what the transfers use goes
    }

    void End()
    {
        std::unique_lock guard(m_lock);
        m_ends = true;
        curl_multi_wakeup(m_transfers);
        // Waiting gives the lock back, which Run needs to leave its loop. After a second the exit
        // goes on regardless, so a slow transfer can't hold it up.
        m_ended.wait_for(guard, std::chrono::seconds(1), [this] { return !m_isRunning; });
    }

    static size_t Take(char* bytes, size_t, size_t count, void* user)
    {
        // curl hands over each piece here and ends the transfer when fewer bytes are taken than it
        // offered. With a limit of 16777216 and 16777000 bytes there, a piece of 300 is refused
        // whole. The failure set here stays, as Finish puts curl's own text only where there is
        // none.
        Job& job = *static_cast<Job*>(user);
        if (job.fetch->bytes.size() + count > job.limit) {
            job.fetch->failure = kTooLarge;
            return 0;
        }
        job.fetch->bytes.append(bytes, count);
        return count;
    }

    void Begin(Job waiting)
    {
        // On the heap, because curl keeps this pointer for Take until Finish deletes the job.
        auto* const job = new Job(std::move(waiting));
        CURL* const transfer = curl_easy_init();
        // curl_easy_setopt is variadic and converts nothing: numbers must arrive as long or
        // curl_off_t, hence the suffixes and casts below.
        const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(transfer, option, value); };
        set(CURLOPT_URL, job->fetch->address.c_str());
        set(CURLOPT_WRITEFUNCTION, &Take);
        set(CURLOPT_WRITEDATA, job);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_CONNECTTIMEOUT, 10L);
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, long(job->seconds));
        set(CURLOPT_TIMEOUT, 10L * job->seconds);
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_USERAGENT, "Mozilla/5.0 (compatible)");
        std::istringstream lines(job->sending.headers);
        for (std::string line; std::getline(lines, line);) {
            // In a line of blanks nothing is found, and npos + 1 is 0, so the whole line goes.
            line.erase(line.find_last_not_of("\r ") + 1);
            if (!line.empty())
                job->headers = curl_slist_append(job->headers, line.c_str());
        }
        set(CURLOPT_HTTPHEADER, job->headers);
        // curl doesn't copy the posted bytes; they stay in the job, which outlives the transfer.
        // An empty text is still posted, unlike none.
        if (job->sending.posted) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(job->sending.posted->size()));
            set(CURLOPT_POSTFIELDS, job->sending.posted->data());
        }
        curl_multi_add_handle(m_transfers, transfer);
        m_running[transfer] = job;
    }

    void Finish(CURL* transfer, CURLcode result)
    {
        const auto running = m_running.extract(transfer);
        Job* const job = running.mapped();
        const char* text = nullptr;
        Fetch& fetch = *job->fetch;
        if (curl_easy_getinfo(transfer, CURLINFO_EFFECTIVE_URL, &text) == CURLE_OK && text && IsWeb(AddressOf(text)))
            fetch.address = AddressOf(text); // where it was led to, not where it may not go
        if (curl_easy_getinfo(transfer, CURLINFO_CONTENT_TYPE, &text) == CURLE_OK && text)
            fetch.type = text;
        if (result != CURLE_OK && fetch.failure.empty())
            fetch.failure = curl_easy_strerror(result);
        // The texts asked for above belong to the transfer, so they were copied before it goes.
        // The headers are freed after it, as it refers to them until then.
        curl_multi_remove_handle(m_transfers, transfer);
        curl_easy_cleanup(transfer);
        curl_slist_free_all(job->headers);
        // The last write to the fetch: from here on another thread may read it. The message
        // follows, so that the window finds it done.
        fetch.isDone = true;
        PostMessage(job->window, job->message, 0, 0);
        delete job;
    }

    void Run()
    {
        std::unique_lock guard(m_lock);
        while (!m_ends) {
            std::vector<Job> waiting;
            waiting.swap(m_waiting);
            // Unlocked while curl works, so that Get needn't wait for a transfer. m_running needs
            // no lock, as this thread alone uses it.
            guard.unlock();
            for (Job& job : waiting)
                Begin(std::move(job));
            // The iterator moves on before Finish takes the entry out of the map, which would make
            // it invalid.
            for (auto next = m_running.begin(); next != m_running.end();)
                if (const auto [transfer, job] = *next++; job->fetch->isUnwanted)
                    Finish(transfer, CURLE_ABORTED_BY_CALLBACK);
            int running = 0, left = 0;
            curl_multi_perform(m_transfers, &running);
            // Finish removes the transfer, after which the message may no longer be read; both
            // values are taken from it before the call.
            while (const CURLMsg* message = curl_multi_info_read(m_transfers, &left))
                if (message->msg == CURLMSG_DONE)
                    Finish(message->easy_handle, message->data.result);
            // Sleeps until something arrives or someone wakes it: 200 ms at most while transfers
            // run, else a minute.
            curl_multi_poll(m_transfers, nullptr, 0, running ? 200 : 60'000, nullptr);
            guard.lock();
        }
        // Changed under the lock that End waits with, so End can't miss it.
        m_isRunning = false;
        m_ended.notify_all();
    }

    std::mutex m_lock; // of all but the transfers
    std::map<CURL*, Job*> m_running;
    std::condition_variable m_ended;
    std::vector<Job> m_waiting;
    bool m_isRunning = false, m_ends = false;
    CURLM* m_transfers;
};

}

static FetchPtr fetchOf(const std::string& address)
{
    auto fetch = std::make_shared<Fetch>();
    // The part after # is for the page, not for the server: "page.htm#part" becomes "page.htm".
    // Without a # the whole address stays.
    fetch->address = address.substr(0, address.find('#'));
    return fetch;
}

static FetchPtr done(FetchPtr fetch, HWND window, UINT message)
{
    fetch->isDone = true;
    PostMessage(window, message, 0, 0);
    return fetch;
}

FetchPtr StartFetch(const std::string& address, HWND window, UINT message, Sending sending)
{
    if (address == kNoPage)
        return done(fetchOf(address), window, message);
    if (!IsWeb(address) && !IsFile(address))
        return FailedFetch(address, window, message, kUnknownKind);
    FetchPtr fetch = fetchOf(address);
    if (IsWeb(address)) {
        Network::The().Get(fetch, window, message, std::move(sending));
        return fetch;
    }
    readFile(*fetch);
    return done(fetch, window, message);
}

FetchPtr FetchOfData(const std::string& address)
{
    auto fetch = std::make_shared<Fetch>();
    fetch->bytes = DataOf(address);
    fetch->isDone = true;
    return fetch;
}

void GiveUp(Fetch& fetch)
{
    // The flag comes before the wake-up, else the worker could look, find nothing and go back to
    // sleep. A finished fetch needs no waking.
    fetch.isUnwanted = true;
    if (!fetch.isDone)
        Network::The().WakeUp();
}

FetchPtr FailedFetch(const std::string& address, HWND window, UINT message, const char* why)
{
    FetchPtr fetch = fetchOf(address);
    fetch->failure = why;
    return done(fetch, window, message);
}
}
