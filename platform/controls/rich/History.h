// What can be undone, step by step, and redone. A step is what a person did at once; typing in a row is one.
#pragma once

#include "controls/rich/Document.h"

#include <deque>
#include <exception>
#include <functional>

namespace rich {

class History
{
public:
    // Called before the document changes, with what is selected then: `added` characters come in place of the range, or
    // its formats change.
    void Note(const Document&, TextRange selected, TextRange, int added, bool isTyped);
    void Note(const Document&, TextRange selected, Replacements); // a step
    void EndRun() { m_runs = false; }                             // what is typed from now on is a step of its own
    void Clear();

    // Around what changes the document: when memory runs out in the middle, the steps do not fit any more.
    class Fits
    {
    public:
        explicit Fits(History& history) : m_history(history) {}
        ~Fits()
        {
            if (std::uncaught_exceptions() > m_failures)
                m_history.Clear();
        }
        Fits(const Fits&) = delete;
        Fits& operator=(const Fits&) = delete;

    private:
        History& m_history;
        const int m_failures = std::uncaught_exceptions();
    };

    bool CanUndo() const { return !m_past.empty(); }
    bool CanRedo() const { return !m_future.empty(); }

    // What the next step back or forward would change first, and whether it only gives other looks to what is protected
    // there.
    TextRange Next(bool redo) const { return (redo ? m_future : m_past).back().back().range; }
    bool KeepsProtected(const Document&, bool redo) const;

    // Tells what to put where, and returns what is selected then: as before the step, or the caret behind what it
    // wrote.
    using Replace = std::function<void(Replacements)>;
    TextRange Undo(const Document& document, const Replace& replace)
    {
        const TextRange selected = m_past.back().selected;
        Step(document, m_past, m_future, replace);
        return selected;
    }
    TextRange Redo(const Document& document, const Replace& replace)
    {
        const bool isOfLooks = document.Copy(Next(true)).text == m_future.back().back().by.text;
        const TextRange written = Step(document, m_future, m_past, replace);
        return isOfLooks ? m_past.back().selected : TextRange {written.end, written.end};
    }

private:
    struct Changes : std::vector<Replacement> // what takes a step back
    {
        TextRange selected; // before the step
    };
    using Steps = std::deque<Changes>;
    void Add(std::vector<Replacement>, TextRange selected);
    bool GoesOn(const Document&, TextRange, int added); // with the last step
    TextRange Step(const Document&, Steps& from, Steps& to, const Replace&);

    Steps m_past, m_future;
    bool m_runs = false;
};
}
