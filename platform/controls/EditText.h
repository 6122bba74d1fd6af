// The text of an edit field by its characters: one byte or two, and a line break counting as one character.
// Positions count bytes. The text remembers what its last change replaced; typing in a row is one change.
#pragma once

#include <optional>
#include <string>

namespace controls {

struct TextRange
{
    int start = 0, end = 0; // the end is outside
    int Length() const { return end - start; }
    bool IsEmpty() const { return start == end; }
    bool operator==(const TextRange&) const = default;
};

class EditText
{
public:
    const std::string& String() const { return m_text; }
    int Length() const { return static_cast<int>(m_text.size()); }
    std::string Part(TextRange r) const { return m_text.substr(r.start, r.Length()); }

    // The start of the character that this byte belongs to. It is looked for no further back than where another one is
    // known to begin: in a long word each byte may be the second of a character.
    int Boundary(int at, int known = 0) const;
    int Next(int at) const;
    int Previous(int at) const { return at > 0 ? Boundary(at - 1) : 0; }
    int NextWord(int at) const;
    int PreviousWord(int at) const;
    TextRange ParagraphAt(int at) const; // without its break
    TextRange WordAt(int at) const;      // with the blanks behind it, in its line

    void Assign(std::string); // and forgets the last change
    void Replace(TextRange, const std::string& with);

    bool CanUndo() const { return m_change.has_value(); }
    TextRange Undo();                    // another one redoes it; returns the text that came back
    void EndRun() { m_running = false; } // what is typed from now on is a change of its own
    void ForgetChange() { m_change.reset(); }

private:
    enum class Sort { Blank, Narrow, Wide }; // a word is a run of one sort
    Sort SortAt(int at) const;

    struct Change
    {
        int start, end; // what stands there now
        std::string replaced;
    };
    bool Joins(TextRange) const;

    std::string m_text;
    std::optional<Change> m_change;
    bool m_running = false;
};
}
