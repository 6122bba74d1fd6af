// The lines of a text by their bytes, and the marks that they carry. It is told of each change before the document has
// it.
#pragma once

#include "controls/rich/Document.h"

namespace editor {

class LineTable
{
public:
    void Replace(const rich::Document&, rich::Replacements);

    int Count() const { return static_cast<int>(m_lines.size()); }
    unsigned& Marks(int line) { return m_lines[line].marks; } // a bit each
    unsigned Marks(int line) const { return m_lines[line].marks; }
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
    std::vector<Line> m_lines {{0, 0}};
};
}
