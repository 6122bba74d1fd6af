// Hosts without manners, against every control of the library.
//
// A run opens a page with one control, and lets a person click, drag, type, turn the wheel, size and wait. Whenever the
// page is told something, it may end the control, its window or itself, make the control anew, open a message box, let
// the message loop run, or change rows. Nothing may touch what is gone: the sanitizers watch. One run again, with all
// that happens in it, and many runs by hand:
//
//     build/sanitize/bin/test_hostile --control grid --seed 17 --tell
//     build/sanitize/bin/test_hostile --runs 20000 [--control grid] [--seed 1000]
//
// A control joins with a few lines in any source of this folder:
//
//     static const Joins clock("clock", [](Page& page) {
//         auto& clock = page.Add<CClock>();                  // the page's, which ends it when it likes
//         clock.Create(kShown, kPlace, &page, kControl);
//         clock.OnTick([] { Hear(); });                      // in each callback; messages reach the page by themselves
//         page.May([&] { clock.SetHour(Below(24)); });       // one call, which a host may make as long as there is a
//         clock
//     });
//
// Listeners live as long as the page: page.Keep<MyListener>(). A kind of window of the container joins without a line;
// what it is filled with stands in Container.cpp.
#pragma once

#include "testing/Testing.h"

namespace hostile {

int Below(int end);                      // at random, from 0
void Note(const std::string& happening); // for --tell, and for the report of a run that ends badly
void Hear();                             // the host is told something, and does what it likes
int FailNew(int call);                   // the next is 1; 0: none; answers what was set and is still to come
void MayRunShort();                      // one of the next windows, bitmaps, blocks ... may not be had

constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
constexpr UINT kControl = 2;
const CRect kPlace(0, 30, 400, 300); // on the page

class Page : public CWnd
{
public:
    explicit Page(const std::function<void(Page&)>& make);
    ~Page() override;

    template <class Control, class... Arguments> Control& Add(Arguments&&... arguments)
    {
        return *Add(std::make_shared<Control>(std::forward<Arguments>(arguments)...));
    }
    template <class Control> Control* Add(std::shared_ptr<Control> control) // with a way of its own to end it
    {
        m_window = dynamic_cast<CWnd*>(control.get());
        m_control = control;
        return control.get();
    }
    template <class Listener, class... Arguments> Listener* Keep(Arguments&&... arguments)
    {
        auto kept = std::make_shared<Listener>(std::forward<Arguments>(arguments)...);
        m_kept.push_back(kept);
        return kept.get();
    }
    void May(std::function<void()> change) { m_changes.push_back(std::move(change)); }

    CWnd* Control() const { return m_control && m_window->m_hWnd ? m_window : nullptr; } // null: it has no window
    void DoAnything();

private:
    void Make();
    void EndControl();
    void Change();
    LRESULT WindowProc(UINT message, WPARAM, LPARAM) override;
    void PostNcDestroy() override {}

    const std::function<void(Page&)> m_make;
    std::vector<std::shared_ptr<void>> m_kept;
    std::shared_ptr<void> m_control;
    CWnd* m_window = nullptr;
    std::vector<std::function<void()>> m_changes;
    CEdit m_field; // has the focus at first
};

struct Joins
{
    Joins(const char* control, std::function<void(Page&)> make);
};
}

using namespace hostile;
