// Fetches pages and what belongs to them: from the disk at once, by http and https on a thread of its own.
#pragma once

#include "win/types.h"

#include <atomic>
#include <memory>
#include <optional>
#include <string>

namespace outside {

// One request. What it brought may be read once it is done.
struct Fetch
{
    std::string address; // in the end: where it led to
    std::string type;    // as the server says: "text/html; charset=gbk"; of a file as its name says
    std::string bytes;
    std::string failure; // why there is nothing, for the user, in GBK; empty: all is well
    std::atomic<bool> isDone {false}, isUnwanted {false}; // the second one by GiveUp
};
typedef std::shared_ptr<Fetch> FetchPtr;

struct Sending // what goes along with a request to the web
{
    std::string headers;               // lines
    std::optional<std::string> posted; // none: the page is only asked for
};

// The window gets the message when it is done, which may be before this returns.
FetchPtr StartFetch(const std::string& address, HWND, UINT message, Sending = {});
void GiveUp(Fetch&);                              // makes way for others at once
FetchPtr FetchOfData(const std::string& address); // done at once; not for whole pages, which may see more than others
FetchPtr FailedFetch(const std::string& address, HWND, UINT message, const char* why); // without trying

// What one request may take: a server may answer for ever.
struct FetchLimits
{
    int seconds = 30; // without a byte; all of it may take ten times as long
    size_t bytes = 16 << 20;
};
extern FetchLimits g_fetchLimits;

// --- addresses, in UTF-8 ---
constexpr char kNoPage[] = "about:blank";
std::string AddressOf(const std::string& typed); // a file's path or what a person would type, as a whole address
std::string Resolve(const std::string& base, const std::string& address); // its scheme in small letters
std::string FileOf(const std::string& address); // the machine's path; empty: it is no file's address
inline bool IsFile(const std::string& address) { return address.starts_with("file:"); }
inline bool IsData(const std::string& address) { return address.starts_with("data:"); }
std::string DataOf(const std::string& address); // what such an address itself holds
inline bool IsWeb(const std::string& address)
{
    return address.starts_with("http://") || address.starts_with("https://");
}
}
