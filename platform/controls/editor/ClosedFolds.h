// The folds that are closed. The line that one begins in shows, those below it are hidden.
#pragma once

#include <vector>

namespace editor {

struct Fold
{
    int line, end; // the first and the last one
};

class ClosedFolds
{
public:
    bool IsEmpty() const { return m_all.empty(); }
    bool Hides(int line) const { return !IsEmpty() && Hiding(line); }
    const Fold* Hiding(int line) const; // the outermost one; null: the line shows
    const Fold* At(int line) const;     // that begins there

    void Close(Fold);
    void Open(int line);
    Fold OpenAmong(int first, int last); // all that have any of these lines; returns where they were, to -1: nowhere
    void Shift(int from, int lines);     // the lines from there on

private:
    void FindOutermost();

    std::vector<Fold> m_all, m_outermost; // by line. One whose first line is hidden hides nothing now
};
}
