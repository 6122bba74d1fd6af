// What can be undone, step by step, and redone. A step is what a person did at once; typing in a row is one.
#pragma once

#include "controls/rich/Document.h"

#include <deque>
#include <functional>

namespace rich {

class History
{
public:
    // Called before the document changes: `added` characters come in place of the range, or its formats change.
    void Note(const Document&, TextRange, int added, bool isTyped);
    void Note(const Document&, Replacements); // a step
    void EndRun() { m_runs = false; }         // what is typed from now on is a step of its own
    void Clear();

    bool CanUndo() const { return !m_past.empty(); }
    bool CanRedo() const { return !m_future.empty(); }

    // What the next step back or forward would change first, and whether it only gives other looks to what is protected
    // there.
    TextRange Next(bool redo) const { return (redo ? m_future : m_past).back().back().range; }
    bool KeepsProtected(const Document&, bool redo) const;

    // Tells what to put where, and returns where the first of it stands then.
    using Replace = std::function<void(Replacements)>;
    TextRange Undo(const Document& document, const Replace& replace)
    {
        return Step(document, m_past, m_future, replace);
    }
    TextRange Redo(const Document& document, const Replace& replace)
    {
        return Step(document, m_future, m_past, replace);
    }

private:
    using Changes = std::vector<Replacement>; // what takes a step back
    using Steps = std::deque<Changes>;
    void Add(Changes);
    bool GoesOn(const Document&, TextRange, int added); // with the last step
    TextRange Step(const Document&, Steps& from, Steps& to, const Replace&);

    Steps m_past, m_future;
    bool m_runs = false;
};
}
