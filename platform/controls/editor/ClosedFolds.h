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
    const Fold* Hiding(int line) const;           // the outermost one; null: the line shows
    const Fold* At(int line) const;               // that begins there
    const Fold* Among(int first, int last) const; // one that has any of these lines

    void Close(Fold);
    void Open(int line);
    void Shift(int from, int lines); // the lines from there on
    void Clear();

private:
    void FindOutermost();

    std::vector<Fold> m_all, m_outermost; // by line. One whose first line is hidden hides nothing now
};
}
