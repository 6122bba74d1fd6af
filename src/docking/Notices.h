// What an object tells its host, which may do anything meanwhile: delete the object, or parts of it.
//
//     if (!m_notices.Give([&] { m_notify->OnTabSelected(this, tab); }))
//         return; // this object is gone
//
// Whoever asks afterwards whether a part is still there keeps the parts: one that goes would leave its address to the
// next one that comes.
//
//     const auto here = m_notices.Keep();
//     HidePage(page);
//     if (here && IsExist(tab))
#pragma once

#include "ZAMCommon.h"

namespace docking {

// A part has a field for the one that was given up before it: what ends needs no memory.
template <class Part> struct GivenUpBefore
{
    std::unique_ptr<Part> givenUpBefore;
};

template <class Part> class Notices
{
    struct Ending // what a part's end tells the host may end others
    {
        const Part* part;
        const Ending* outer;
    };
    struct State
    {
        bool gone = false;
        int underWay = 0;
        std::unique_ptr<Part> last; // that was given up meanwhile
        const Ending* ending = nullptr;
    };

public:
    // While one of these lives, so do the parts that the object gives up. It answers whether the object is there.
    class Keeper
    {
    public:
        explicit operator bool() const { return !m_state->gone; }
        ~Keeper()
        {
            if (--m_state->underWay)
                return;
            while (auto part = std::move(m_state->last)) {
                m_state->last = std::move(part->givenUpBefore);
                const Ending here {part.get(), m_state->ending};
                m_state->ending = &here;
                part.reset();
                m_state->ending = here.outer;
            }
        }
        Keeper(const Keeper&) = delete;
        Keeper& operator=(const Keeper&) = delete;

    private:
        friend Notices;
        explicit Keeper(std::shared_ptr<State> state) : m_state(std::move(state)) { ++m_state->underWay; }
        template <class Call> Keeper(std::shared_ptr<State> state, Call call) : Keeper(std::move(state)) { call(); }
        std::shared_ptr<State> m_state;
    };

    Notices() = default;
    ~Notices() { m_state->gone = true; }
    Notices(const Notices&) = delete;
    Notices& operator=(const Notices&) = delete;

    Keeper Keep() const
    {
        return KeepAfter([] {});
    }
    template <class Call> Keeper KeepAfter(Call call) const { return Keeper(m_state, call); }

    // Whether the object is still there afterwards.
    template <class Call> bool Give(Call call) const { return static_cast<bool>(KeepAfter(call)); }

    // A part that the object has done with lives on until the host has been told all: it may be looking at it. Its end
    // may end the object.
    void GiveUp(std::unique_ptr<Part> part)
    {
        const Keeper kept = Keep();
        part->givenUpBefore = std::move(m_state->last);
        m_state->last = std::move(part);
    }
    template <class Call> void EachGivenUp(Call call) const // also those that are just ending
    {
        for (const Ending* each = m_state->ending; each; each = each->outer)
            call(*each->part);
        for (const Part* part = m_state->last.get(); part; part = part->givenUpBefore.get())
            call(*part);
    }

private:
    std::shared_ptr<State> m_state = std::make_shared<State>();
};
}
