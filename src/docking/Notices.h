// What an object tells its host, which may do anything meanwhile: delete the object, or parts of it.
//
//     if (!m_notices.Give([&] { m_notify->OnTabSelected(this, tab); }))
//         return; // this object is gone
#pragma once

#include "ZAMCommon.h"

namespace docking {

template <class Part> class Notices
{
    struct State
    {
        bool gone = false;
        int underWay = 0;
        std::vector<std::unique_ptr<Part>> parts; // given up meanwhile
    };

public:
    Notices() = default;
    ~Notices() { m_state->gone = true; }
    Notices(const Notices&) = delete;
    Notices& operator=(const Notices&) = delete;

    // Whether the object is still there afterwards.
    template <class Call> bool Give(Call call)
    {
        const std::shared_ptr<const State> state = m_state;
        const UnderWay underWay {m_state};
        call();
        return !state->gone;
    }

    // A part that the object has done with lives on until the host has been told all: it may be looking at it. Without
    // memory for that it stays the object's.
    void GiveUp(std::unique_ptr<Part>&& part)
    {
        if (m_state->underWay)
            m_state->parts.push_back(std::move(part));
        else
            part.reset();
    }
    const std::vector<std::unique_ptr<Part>>& GivenUp() const { return m_state->parts; }

private:
    struct UnderWay
    {
        std::shared_ptr<State> state;
        explicit UnderWay(std::shared_ptr<State> s) : state(std::move(s)) { ++state->underWay; }
        ~UnderWay()
        {
            if (!--state->underWay)
                std::exchange(state->parts, {}).clear();
        }
        UnderWay(const UnderWay&) = delete;
        UnderWay& operator=(const UnderWay&) = delete;
    };

    std::shared_ptr<State> m_state = std::make_shared<State>();
};
}
