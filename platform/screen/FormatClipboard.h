// The clipboard of an X server: two programs that ask and answer each other. It speaks to the server itself, on a
// thread of its own, since other programs may ask at any time, and since that thread alone learns at once when one of
// them copies something.
#pragma once

#include "ole/HostClipboard.h"

#include <chrono>
#include <memory>

namespace screen {

class FormatClipboard : public ole::HostClipboard
{
public:
    FormatClipboard();
    ~FormatClipboard() override;
    bool Works() const; // there is an X server that tells who copies

    void Give(const ole::Copied&) override;
    bool HasNews() override;
    bool Offers(ole::Form) override;
    ole::Copied Take(ole::Form) override; // waits as long as something comes; nothing for a second ends it

private:
    class Desk;
    std::unique_ptr<Desk> m_desk;
    std::chrono::steady_clock::time_point m_silentUntil {}; // as far as the other program is known
};
}
