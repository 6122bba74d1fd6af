// The lines of a text by their bytes, and the marks that they carry.
#pragma once

#include "controls/rich/Document.h"

namespace editor {

class LineTable
{
public:
    LineTable();

    // What becomes of the lines is found while the document is as before, and kept when it has changed.
    struct Change;
    Change Find(const rich::Document&, rich::Replacements);
    void Keep(const Change&);

    int Count() const { return m_lines.Count(); }
    unsigned Marks(int line) const { return m_lines[line].marks; } // a bit each
    void SetMarks(int line, unsigned marks) { m_lines.Set(line, {m_lines[line].start, marks}); }
    void ForgetMarks();

    // Positions count bytes, with so many for each line's end.
    int ByteAt(const rich::Document&, int character, int lineEnd) const;
    int CharacterAt(const rich::Document&, int byte, int lineEnd) const; // the one that the byte belongs to

private:
    struct Line
    {
        int start; // bytes before it, line ends left out
        unsigned marks;
    };
    rich::GapList<Line, &Line::start> m_lines;
};

struct LineTable::Change
{
    int first, end; // the lines that go
    std::vector<Line> lines;
    int bytes; // more than before
};
}
